/*
 * Draws the temple window, the oracle and shop windows inside it, and a summary of the player's
 * standing with the deities. The windows keep no state: each drawing looks up the temple on the
 * player's cell again, so a new task or a changed standing shows at the next draw. Buttons hand
 * over to the worship functions, which make the checks and changes themselves. The summary depends
 * on no cell and goes through the temples of all worlds.
 */
import { html, nothing, svg } from 'lit-html';
import { codexLink, markup } from '../../core/markup';
import { data } from '../../core/record';
import {
  bar,
  button,
  buttons,
  empty,
  enough,
  entry,
  facts,
  field,
  lot,
  offer,
  section,
  show,
} from '../../page/parts';
import type { View } from '../../page/view';
import type { DeityGood, DeityStanding, OracleTask } from '../types';
import {
  buyDeityGood,
  destroyTemple,
  getCarriedProgress,
  getCrystals,
  getDeityGoods,
  getOracleProgress,
  getTempleHere,
  openDeityShop,
  refuseOracleTask,
  showOracleTask,
  submitOracleTask,
} from '../worship';

/** Deity → its sign, and what one notices in its temple. */
const faces: Record<string, [sign: string, air: string]> = {
  水之女神: [
    'M12 3c4 5 6 7 6 10a6 6 0 0 1-12 0c0-3 2-5 6-10M3 21c3-2 6-2 9 0s6 2 9 0',
    '池水很静，水面上是你来时的天空',
  ],
  狩猎之神: [
    'M5 3c10 1 15 6 16 16M5 3l16 16M3 21 14 10M3 16v5h5',
    '弓挂在墙上，弦是松的，今天没有人急着出门',
  ],
};

/**
 * The path needs its own svg template: a nested html template would create it outside the SVG
 * namespace, and it would not be drawn. A deity without a face gets an empty path.
 */
const drawSign = (deity: string) =>
  html`<i class="deity-sign ${deity}"><svg viewBox="0 0 24 24" aria-hidden="true">${svg`<path d=${faces[deity]?.[0] ?? ''} />`}</svg></i>`;

const targetOf = (task: OracleTask) => (task.type === 'kill' ? task.monster : task.item);

const drawStanding = ({ godFavor, belief }: DeityStanding) =>
  facts(field('神眷：', godFavor), field('信仰：', belief));

export const temple: View = {
  name: 'temple',
  kind: 'window',
  form: 'sheet',
  title: () => getTempleHere()?.name ?? '',
  draw: () => {
    const here = getTempleHere();
    // There is no temple in a dungeon, on a cell without one, or once destroyTemple has set the
    // cell to null.
    if (!here) return nothing;
    return html`<div class="temple-hall">
        ${drawSign(here.deity)}
        <p>${faces[here.deity]?.[1]}<small>神性：${here.divinity}</small></p>
      </div>
      <div class="list">
        ${entry('神谕任务', showOracleTask, { name: 'task' })}
        ${entry('神恩商店', openDeityShop, { name: 'shop' })}
      </div>
      ${button(`摧毁神殿(获得${getCrystals(here)}神性结晶)`, destroyTemple, { kind: 'danger', name: 'destroy' })}`;
  },
};

/** What the oracle wants. */
export const oracleTask: View = {
  name: 'task-win',
  kind: 'window',
  form: 'sheet',
  inside: 'temple',
  title: () => {
    const task = getTempleHere()?.task;
    return task ? markup`<span class="task-name">${task.name}${codexLink(targetOf(task))}</span>` : '';
  },
  draw: () => {
    const task = getTempleHere()?.task;
    if (!task) return nothing;
    const done = getOracleProgress(task);
    return html`<div class="oracle">
      <p class="task-num">数量：${enough(`${done}/${task.num}`, done >= task.num)}</p>
      ${bar(done, task.num)}
      <p class="task-award">奖励：神眷(${task.godFavor})，信仰(${task.belief})</p>
    </div>`;
  },
  foot: () => {
    const task = getTempleHere()?.task;
    // Decides only how the button looks. With 7 of 10 done it is plain but can still be pressed,
    // and submitOracleTask then turns the player away.
    const isDone = task && getOracleProgress(task) >= task.num;
    return buttons(
      button('拒绝', refuseOracleTask, { name: 'refuse' }),
      button('提交', submitOracleTask, { kind: isDone ? 'main' : 'plain', name: 'submit-task' }),
    );
  },
};

/**
 * Favour is a threshold, while belief is paid for each piece. With enough favour, 250 belief and a
 * price of 10, the lot of 100 costs 1000 and is beyond reach, while those of 10 and 1 cost 100 and
 * 10. Without the favour, all three lots are beyond.
 */
function drawGood(good: DeityGood, standing: DeityStanding) {
  const { name, godFavor, belief } = good;
  const isFavoured = standing.godFavor >= godFavor;
  const needed = `要求神眷：${godFavor}`;
  return offer(
    markup`${name}${codexLink(name)}`,
    html`单价：<b>${belief}</b>信仰`,
    [100, 10, 1].map((num) =>
      lot(`买${num}个`, num, () => buyDeityGood(good, num), {
        beyond: !isFavoured || standing.belief < belief * num,
      }),
    ),
    { aside: isFavoured ? needed : enough(needed, false) },
  );
}

export const deityShop: View = {
  name: 'deity-shop',
  kind: 'window',
  inside: 'temple',
  title: '神恩商店',
  draw: () => {
    const here = getTempleHere();
    if (!here) return nothing;
    const standing = data.deitys[here.deity];
    return html`${drawStanding(standing)}
      <p class="shop-note">如果商店看不到物品，请点击系统里的清除缓存</p>
      <div class="list">${getDeityGoods(here).map((good) => drawGood(good, standing))}</div>`;
  },
};

/** A deity's oracles, world by world. */
function drawOracles(deity: string) {
  // The place of a map in the list is also the key of its temples. Worlds without temples and
  // cells whose temple was destroyed add no line.
  const lines = data.maps.flatMap(({ name }, tier) =>
    Object.values(data.temples[tier] ?? {}).flatMap((temple) =>
      temple?.deity === deity ? [{ name, task: temple.task }] : [],
    ),
  );
  return lines.map(({ name, task }) => {
    // Counts items in the bag only, so the number can differ from the one in the oracle's window.
    const done = getCarriedProgress(task);
    return html`<p>
      <span>${name}：${task.name}${show(codexLink(targetOf(task)))}</span>${enough(`(${done}/${task.num})`, done >= task.num)}
    </p>`;
  });
}

/** Where the player stands with each deity, the kindest first, and what their oracles wait for. */
export function drawDeityTasks() {
  // Object.entries makes a new array, so sorting leaves the saved record in its order. Deities
  // angered by a destroyed temple have negative favour and sink to the end: 20, 0, -1000.
  const deities = Object.entries(data.deitys).sort(([, a], [, b]) => b.godFavor - a.godFavor);
  if (!deities.length) return empty('还没有神灵认识你');
  return deities.map(
    ([deity, standing]) => html`<article class="deity-tasks">
      <header>${drawSign(deity)}<h3>${deity}</h3></header>
      ${drawStanding(standing)} ${section('神谕任务')}
      <div class="oracles">${drawOracles(deity)}</div>
    </article>`,
  );
}
