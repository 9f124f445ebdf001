/*
 * Draws three windows: the bench that sets gems and runes into a piece, the list of rune words,
 * and the circle that moves a rune word between pieces. The first two share `preview`, a plan with
 * one place per socket; taps on inlays or a chosen rune word fill it, and nothing reaches the
 * piece until `inlayEquip` gets it. Both windows take their piece from the choice under 'inlay',
 * so that choice comes first. The circle keeps its own pair in `runeCircle`.
 */
import { html, nothing } from 'lit-html';
import { codexLink } from '../../core/markup';
import { data } from '../../core/record';
import { close, open } from '../../core/screen';
import { keepPlaces, longList } from '../../page/lists';
import { button, buttons, empty, section, show, tile } from '../../page/parts';
import type { View } from '../../page/view';
import { getBagItemById } from '../bag';
import { choosePiece, getChosenPiece } from '../bench';
import { getInlayText, runes } from '../inlays';
import { getShowName } from '../piece';
import {
  checkHasAllRunes,
  getCanUseNum,
  getCirclePieces,
  getInlayable,
  getRuneWords,
  getRuneWordText,
  inlayEquip,
  type Preview,
  runeCircle,
  selectRuneCircleEquip,
  transferRuneWord,
} from '../runeWords';
import type { ElementInstance, RuneWord } from '../types';
import { bench, pairBench } from './bench';
import { getItemInfo } from './info';

/** What is about to be set into the chosen piece, and the socket that gets the next inlay. */
let preview: Preview = [];
/**
 * Counts from 0, and -1 means that no socket is picked. A tap on the second tile makes it 1, and
 * the heading then says 第2个孔.
 */
let socket = -1;

/**
 * The plan is tied to the socket places of one piece, so it has to be dropped when the choice
 * changes; otherwise the next piece would start with inlays planned for the last one.
 */
function clearPreview(): void {
  preview = [];
  socket = -1;
}

function leavePiece(): void {
  clearPreview();
  choosePiece('inlay', '');
}

function socketTile(filled: string | null, index: number) {
  // What is already set goes before what is planned. A planned inlay can still be exchanged, since
  // the tile is disabled just for a socket that is filled on the piece itself.
  const inlay = filled ?? preview[index];
  const text = inlay ? getInlayText(inlay).join('，') : '点这镶嵌';
  return tile(
    html`${inlay ? `▲ ${inlay}` : '△ 未镶嵌'}<small>${text}</small>`,
    () => {
      socket = index;
    },
    {
      name: filled ? 'hole' : 'uninlay',
      disabled: filled !== null,
      active: index === socket,
    },
  );
}

/**
 * Returns a handler that reads `socket` at the time of the tap, not of the drawing. It needs a
 * picked socket: the inlay tiles are disabled below 0, and the cancel tile is disabled as long as
 * the picked place has no plan.
 */
const plan = (inlay: string | null) => () => {
  preview[socket] = inlay;
};

function inlayTile(piece: ElementInstance | null) {
  // An entry that is gone leaves a blank tile, which holds its place in the grid.
  if (!piece) return html`<i class="tile gone"></i>`;
  const label = html`${getShowName(piece)}(${piece.level})<small>${getInlayText(piece.name).join('，')}</small>`;
  return tile(label, plan(piece.name), {
    mark: `x${getCanUseNum(piece.name, preview)}`,
    disabled: socket < 0,
  });
}

function inlayTable(piece: ElementInstance) {
  // The count takes the plan into account, so an inlay with none left to use beside the planned
  // ones drops out of the list.
  const inlays = data.bag.filter(({ isInlay, name }) => isInlay && getCanUseNum(name, preview) > 0);
  const placed = keepPlaces('inlay', inlays, ({ id }) => id, piece.id);
  return html`<div class="bench">
    <div class="bench-piece short">${getItemInfo(piece, { title: true, sockets: false })}</div>
    <div class="bag-grid sockets">${piece.hole.map(socketTile)}</div>
    ${section(
      socket < 0 ? '点一个空孔来镶嵌' : `镶嵌到第${socket + 1}个孔`,
      button('更换装备', leavePiece, { kind: 'small' }),
    )}
    <div class="bench-list"><div class="bag-grid">
      ${tile('取消', plan(null), { disabled: !preview[socket] })}
      ${longList('inlay', placed, inlayTile, { key: '镶嵌物' })}
    </div>${inlays.length ? nothing : empty('背包中没有可以镶嵌的宝石和符文')}</div>
  </div>`;
}

/** Sets gems and runes into sockets. */
export const inlay: View = {
  name: 'inlay',
  kind: 'window',
  title: '镶嵌台',
  draw() {
    const piece = getChosenPiece('inlay');
    if (piece) return inlayTable(piece);
    return bench('inlay', {
      facility: '镶嵌台',
      pieces: getInlayable(),
      about:
        '选择一件有孔的装备，把宝石和符文镶嵌进去。普通品质的装备按顺序镶满符文，可以组成符文之语。镶嵌后，只有溶解装备才能取回。',
      none: '背包中没有带孔的装备，可以先去装备打孔器打孔',
      chose: clearPreview,
    });
  },
  foot: () =>
    buttons(
      button('查询符文之语', () => open('rune-words')),
      button(
        '镶嵌',
        () => {
          // The bench is left when `inlayEquip` reports success. On a falsy result the piece and
          // the plan stay for another try.
          if (inlayEquip(getChosenPiece('inlay')?.id ?? '', preview)) leavePiece();
        },
        { kind: preview.some(Boolean) ? 'main' : 'plain' },
      ),
    ),
};

/**
 * Numbers runes from 1 by their order in `runes`. A name that is not found gives -1 + 1, so 0.
 */
const getNumber = (rune: string) => runes.findIndex(({ name }) => name === rune) + 1;

function wordPanel([key, word]: [string, RuneWord], piece?: ElementInstance) {
  const select = () => {
    // Replaces the whole plan. The copy matters because `plan` writes into `preview` by index and
    // would otherwise change the runes of the word itself.
    preview = [...word.runes];
    close('rune-words');
  };
  return html`<div class="rune-word">
    <h3>${word.name}(${word.runes.length}孔)</h3>
    <p>${word.runes.map((rune, i) => html`${i ? html`+<wbr />` : nothing}${rune}(${getNumber(rune)}#)`)}</p>
    <p class="values">${getRuneWordText(key).join('，')}</p>
    ${piece ? button('选择', select, { kind: 'small', disabled: !checkHasAllRunes(piece, word) }) : nothing}
  </div>`;
}

/** The rune words: which runes spell each, and what it gives. */
export const runeWords: View = {
  name: 'rune-words',
  kind: 'window',
  title: '符文之语',
  inside: 'inlay',
  draw() {
    const piece = getChosenPiece('inlay');
    // Needs a chosen piece whose quality is 0. Without that, `wordPanel` gets no piece and draws
    // no button for selecting, and the red warning appears.
    const canForm = piece && !piece.quality;
    const words = getRuneWords(piece);
    return html`<p>请仔细阅读[图鉴-说明-符文之语${show(codexLink('符文之语'))}]后，再使用该功能</p>
      ${
        canForm
          ? nothing
          : html`<p class="red">警告：你这件装备无法触发符文之语，可以使用符文之语的装备这里看不到这段话，而是会显示一个选择按钮</p>`
      }
      ${
        words.length
          ? html`<div class="list">${longList(
              'rune-words',
              words,
              (word) => wordPanel(word, canForm ? piece : undefined),
              { first: 12 },
            )}</div>`
          : empty('没有这个孔数的符文之语')
      }`;
  },
};

/** Moves a rune word to a better piece. */
export const circle: View = {
  name: 'rune-circle',
  kind: 'window',
  title: '符文法阵',
  draw: () =>
    pairBench(
      'rune-circle',
      [
        ['旧装备', getBagItemById(runeCircle.old), '点击列表中带有符文之语的装备'],
        ['新装备', getBagItemById(runeCircle.new), '点击列表中的空装备，\n孔数要相同'],
      ],
      getCirclePieces(),
      selectRuneCircleEquip,
      '背包中没有可以参与转移的装备',
    ),
  // The button gets its main look once both places of the circle are filled; this affects the look
  // alone.
  foot: () =>
    button('转移符文之语', transferRuneWord, {
      kind: runeCircle.old && runeCircle.new ? 'main' : 'plain',
    }),
};
