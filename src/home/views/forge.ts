/*
 * Draws the forge window with its two tabs, one making equipment from learned blueprints and one
 * making an owned piece anew. `draw` and `foot` both read `forge.tab` to pick their part. What a
 * blueprint takes and what reforging takes both come from `getForgeBill`, and taps pass a name to
 * `forgeItem` or an id to `reforgeEquip`. The piece to reforge is chosen in `bench('forge')` and
 * read back with `getChosenPiece('forge')`, so the two keys must stay the same.
 */
import { html, nothing } from 'lit-html';
import { codexLink } from '../../core/markup';
import { data, getLevelNow } from '../../core/record';
import { elementCfgs } from '../../core/tables';
import { parseFloat2Fiexd } from '../../core/texts';
import { getChosenPiece } from '../../items/bench';
import { getQualityRate, qualityAttr } from '../../items/quality';
import { bench } from '../../items/views/bench';
import { longList } from '../../page/lists';
import { button, empty, section, show, tabs } from '../../page/parts';
import type { View } from '../../page/view';
import {
  canForge,
  changeAutoDestroyEquip,
  destroyable,
  forge,
  forge2Menu,
  forgeItem,
  forgeTabs,
  getForgeBill,
  getReforgeable,
  reforgeEquip,
  renderForgeList,
  renderForgeReset,
} from '../forge';
import { drawBill } from './work';

/**
 * Rates are divided by 10 to give percentages, so a rate of 25 becomes 2.5%. The first place is 0,
 * which is falsy, so no slash stands before it.
 */
const odds = () =>
  html`<p class="forge-odds">锻造概率： ${Object.entries(getQualityRate()).map(([quality, rate], place) => {
    const { name, color } = qualityAttr[Number(quality)];
    return html`${place ? '/ ' : ''}<span class=${color}>${name}（${parseFloat2Fiexd(rate / 10)}%）</span>`;
  })}</p>`;

/**
 * Qualities are stored as strings, so `includes` compares strings; `Number` is needed just for the
 * lookup of the name.
 */
const destruction = () => html`<div class="choices" role="group" aria-label="自动销毁">
  <span>自动销毁：</span>${destroyable.map((quality) =>
    button(qualityAttr[Number(quality)].name, () => changeAutoDestroyEquip(quality), {
      kind: 'small',
      active: data.autoDestroyEquip.includes(quality),
    }),
  )}
</div>`;

/** One blueprint: all that it takes, and the button that makes it. */
function blueprint(name: string) {
  const { quality, level } = elementCfgs.row(name);
  const { name: qualityName, color } = qualityAttr[quality];
  // Quality 0 hides the quality in the header, and from `data.order` 2 on it changes the label
  // too: quality 0 at order 2 reads 附灵锻造, quality 3 reads 锻造. The action behind both labels is the
  // same `forgeItem` call.
  const label = !quality && data.order > 1 ? '附灵锻造' : '锻造';
  return html`<article class="blueprint">
    <header>
      <h3><span class=${color}>${name}</span>${show(codexLink(name))}</h3>
      <p>等级${getLevelNow(level)}${quality ? html` · 品质：<span class=${color}>${qualityName}</span>` : nothing}</p>
      ${button(label, () => forgeItem(name), { kind: 'main', disabled: !canForge(name), name: 'forge-can-make' })}
    </header>
    ${drawBill(getForgeBill(name)!)}
  </article>`;
}

function forging() {
  // Names without a bill are dropped here, which is what lets `blueprint` use
  // `getForgeBill(name)!`. `filter` also passes the index as a second argument, so a second
  // parameter added to `getForgeBill` would receive it.
  const names = data.forgeRecipes.filter(getForgeBill);
  return html`${section(`锻造熟练度：${data.forgeExp}`)}${odds()}${destruction()}
    ${
      names.length
        ? html`<div class="blueprints">${longList('forge', names, blueprint)}</div>`
        : empty('还没有学会图纸。击败怪物可以得到图纸，使用后就能在这里锻造')
    }`;
}

/**
 * A tap writes the opposite of the value that was drawn, not of the current one.
 */
const reminders = () =>
  html`<div class="choices">${Object.entries(forge2Menu).map(([label, isOn]) =>
    button(
      label,
      () => {
        forge2Menu[label as keyof typeof forge2Menu] = !isOn;
      },
      { kind: 'small', active: isOn },
    ),
  )}</div>`;

function reforging() {
  return bench('forge', {
    facility: '锻造台',
    pieces: getReforgeable(),
    about:
      '用锻造的材料把一件装备重新锻造一次，品质、孔数、附灵和波动都会重新随机。原来的镶嵌物、附魔、锤炼和扭曲词条会全部失去。',
    tools: reminders(),
  });
}

/** What it takes to make the chosen piece anew, and the button that does it. */
function reforgingFoot() {
  // Without a choice `items` is empty and the button is disabled, which `piece!.id` relies on. A
  // chosen piece that has no bill gets the name "gone" instead.
  const piece = getChosenPiece('forge');
  const items = piece && getForgeBill(piece.name);
  // The button always has its place: coming with the choice, it would slip under the thumb that chooses.
  return html`${items ? drawBill(items) : nothing}${button('重铸', () => reforgeEquip(piece!.id), {
    kind: 'main',
    disabled: !piece || !canForge(piece.name),
    name: piece && !items ? 'gone' : '',
  })}`;
}

/** Makes equipment from blueprints, and makes it anew. */
export const forgeWindow: View = {
  name: 'forge',
  kind: 'window',
  title: '锻造台',
  // Whatever is not 锻造 draws the reforging bench, while `foot` tests for 重铸 by name; a third tab
  // would need a case in both.
  draw: () => (forge.tab === '锻造' ? forging() : reforging()),
  foot: () =>
    html`${forge.tab === '重铸' ? reforgingFoot() : nothing}${tabs(forgeTabs, forge.tab, (tab) =>
      tab === '锻造' ? renderForgeList() : renderForgeReset(),
    )}`,
};
