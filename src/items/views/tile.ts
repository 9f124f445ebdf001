import { html, nothing } from 'lit-html';
import { elementCfgs } from '../../core/tables';
import { sign } from '../../page/signs';
import { isWorn } from '../equip';
import { getShowName, isSkillStone } from '../piece';
import { qualityAttr } from '../quality';
import type { ElementInstance } from '../types';

type Kind = [sign: string, label: string, look: string];

/** The one-letter sign on a tile that tells the kind of a piece. */
function getKind(piece: ElementInstance): Kind | null {
  if (isSkillStone(piece)) return ['技', '技能石', 'magic'];
  if (piece.isWeapon)
    return elementCfgs.row(piece.name).isDunpai ? ['盾', '盾牌', 'worn'] : ['武', '武器', 'worn'];
  if (piece.isArmor) return ['甲', '护甲', 'worn'];
  if (piece.addWeight) return ['包', '背包', 'worn'];
  if (piece.isMount) return ['骑', '坐骑', 'worn'];
  if (piece.isThrow) return ['投', '投掷品', 'throw'];
  if (piece.isInlay) return ['嵌', '镶嵌物', 'magic'];
  if (piece.isAmulet) return ['符', '护身符', 'magic'];
  if (piece.canUse && (piece.hunger || piece.water)) return ['食', '食物', 'food'];
  if (piece.canUse && piece.hp) return ['药', '药品', 'heal'];
  if (piece.canUse || piece.battleUse) return ['用', '可使用', 'use'];
  return null;
}

export const getQualityClass = (piece: Pick<ElementInstance, 'quality'>) => qualityAttr[piece.quality].color;

/** Durability and sockets, as lists write them: "(500){4}". What is broken says so in red. */
export const drawWear = ({ onlyOne, endurance, hole }: ElementInstance) =>
  onlyOne || hole.length
    ? html`<small>${onlyOne ? html`<span class=${(endurance ?? 0) > 0 ? '' : 'lacks'}>${`(${endurance})`}</span>` : nothing}${
        hole.length ? `{${hole.length}}` : nothing
      }</small>`
    : nothing;

/** The name of a piece within a line, in the colours that it has in the bag. */
export const drawName = (piece: ElementInstance) =>
  html`<span class="${piece.jp ? 'jp-name' : ''} ${getQualityClass(piece)}">${getShowName(piece)}</span>`;

/** The name for screen readers, with the quality in words. */
export const speakName = (piece: ElementInstance) =>
  [getShowName(piece), piece.quality && qualityAttr[piece.quality].name].filter(Boolean).join('，');

/** A piece in a list, the same in every window: its name, and below it what it is, its wear and its count. */
export function pieceTile(
  piece: ElementInstance,
  tap: (piece: ElementInstance) => void,
  { active, note = '' }: { active?: boolean; note?: string } = {},
) {
  const kind = getKind(piece);
  // Shown by colours and a letter; screen readers get these words instead.
  const unseen = [piece.quality && qualityAttr[piece.quality].name, isWorn(piece) && '已装备'].filter(
    Boolean,
  );
  const name = getShowName(piece);
  const look = [
    'bag-item',
    piece.jp && 'jp-name',
    getQualityClass(piece),
    piece.canUse && 'can-use',
    isWorn(piece) && 'equiped',
    active && 'active',
  ];
  return html`<button type="button" class=${look.filter(Boolean).join(' ')} aria-pressed=${active ?? nothing} data-id=${piece.id} @click=${() => tap(piece)}
    ><span class="bag-item-name">${
      piece.isLock ? sign('lock', '上锁') : nothing
    }<span class="item-name ${name.includes('：') ? 'parted' : ''}">${name}</span>${
      unseen.length ? html`<span class="unseen" role="img" aria-label=${unseen.join('，')}></span>` : nothing
    }</span
    >${note ? html`<small class="bag-item-note">${note}</small>` : nothing}<span class="bag-item-foot">${
      kind ? html`<i class="kind ${kind[2]}" role="img" aria-label=${kind[1]}>${kind[0]}</i>` : nothing
    }${drawWear(piece)}<span>${`x${piece.quantity}`}</span></span></button>`;
}
