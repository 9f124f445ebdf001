/*
 * Draws the mercenary guild's hall and, inside it, the window for a new order. The hall shows one
 * of three pages, picked by a variable of this module that the tabs in its foot change. The order
 * window draws from the shared form, and its buttons hand each choice to the functions of the
 * orders module, which also work out the commission and the chances. A sent order appears as a
 * card in the hall.
 */
import { html, nothing } from 'lit-html';
import { data } from '../../core/record';
import { formatNumber } from '../../core/texts';
import { keepCards } from '../../page/lists';
import {
  bar,
  bringIntoView,
  button,
  buttons,
  empty,
  enough,
  section,
  steps,
  tabs,
  tile,
} from '../../page/parts';
import type { View } from '../../page/view';
import { leaveMercenaryGuild, toMercenaryGuildMember } from '../membership';
import {
  cancelMercenaryTask,
  changeMercenaryGuildTaskGoldRate,
  chooseTarget,
  createMercenaryGuildTask,
  form,
  getCommission,
  getMercenaryTaskAward,
  getNeedLevel,
  getOrders,
  getTargets,
  isComplete,
  listLoot,
  numSteps,
  renderMercenaryGuildTaskRate,
  renderTargetByTaskType,
  sendTask,
  stepNum,
  taskTypes,
} from '../orders';
import { mercenaryGuildCfg } from '../settings';
import type { MercenaryLevel, MercenaryTask } from '../types';

const drawPurse = () => html`<p class="purse">当前持有金币：<b>${formatNumber(data.gold)}G</b></p>`;

/** What ends an order early, without its commission, never stands where its loot is collected. */
function drawOrder(order: MercenaryTask) {
  const { taskName, mercenaryLevel, getedNum, num } = order;
  const isDone = isComplete(order);
  // Compared by identity: a card may still be drawn after its order has left the list, and then
  // its button stays in place, disabled, and tells what became of the order.
  const disabled = !getOrders().includes(order);
  const collect = button(disabled ? '已领取' : '领取收获', () => getMercenaryTaskAward(order), {
    kind: 'main',
    disabled,
  });
  // Shared by no finished order: isDone decides between collecting in the header and cancelling at
  // the foot of the card.
  const cancel = () => cancelMercenaryTask(order);
  return html`<article class="card ${isDone && !disabled ? 'done' : ''}">
    <header><h3>${taskName}</h3>${isDone ? collect : nothing}</header>
    <p>领取的佣兵：${mercenaryLevel}级</p>
    <p>任务进度：${getedNum}/${num} (${isDone ? '已完成' : '进行中'})</p>
    ${bar(getedNum, Number(num))}
    <p><small>当前收获</small> ${listLoot(order) || '无'}</p>
    ${isDone ? nothing : button(disabled ? '已终止' : '提前终止', cancel, { kind: 'text', name: 'cancels', disabled })}
  </article>`;
}

/** Why the guild takes no orders from the player here. */
function getRefusal() {
  // An empty answer means that orders are taken. Level 0 is no member; a member below the needed
  // level is told which level this world asks for. Both the order page and the foot of the hall
  // depend on this answer.
  const { level } = data.mercenaryGuild;
  if (level >= getNeedLevel()) return '';
  return level ? `在本地图发布任务至少需要成为${getNeedLevel()}级会员` : '你还不是会员';
}

function drawOrders() {
  const refusal = getRefusal();
  if (refusal) return empty(refusal);
  // The list goes through keepCards under the window's name, so what is drawn can differ from
  // getOrders, which drawOrder asks again for each card.
  const orders = keepCards('mercenary-guild-win', getOrders());
  return html`${drawPurse()}${section('任务列表')}
    ${orders.length ? orders.map(drawOrder) : empty('还没有发布任务。佣兵会替你狩猎或采集，每天结算一次')}`;
}

/**
 * Everything here follows from the level: level 3 pays 9 * 10000 / 5 = 18000G a month and may have
 * 3 orders open, for up to 45 kills or 450 items each.
 */
const drawRights = (level: number) => html`<span>每月会员费：${mercenaryGuildCfg.monthNeedGold(level)}G</span>
  <span>可同时发布任务：${mercenaryGuildCfg.maxTask(level)}个</span>
  <span>狩猎数量上限：${mercenaryGuildCfg.maxHuntTarget(level)}</span>
  <span>采集数量上限：${mercenaryGuildCfg.maxCollectTarget(level)}</span>`;

/**
 * The whole card is the button. The fee is the full one for that level, 90000G for level 3,
 * whatever level the player has now.
 */
const drawLevel = (level: number) => html`<button
  type="button"
  class="card membership"
  @click=${() => toMercenaryGuildMember(level)}
>
  <b>成为${level}级会员</b><span>注册费：${mercenaryGuildCfg.needGold(level)}G</span>${drawRights(level)}
</button>`;

function drawMembership() {
  const { level } = data.mercenaryGuild;
  // Only levels above the current one are offered; a player who is no member has level 0 and so
  // sees all nine.
  const higher = mercenaryGuildCfg.levels.filter((one) => one > level);
  return html`<section class="card membership own">
      <b>${level ? `你当前是${level}级会员` : '你当前不是会员'}</b>
      ${level ? drawRights(level) : nothing}
      <span>当前持有金币：${formatNumber(data.gold)}G</span>
      ${level ? button('注销会员资格', leaveMercenaryGuild, { kind: 'danger' }) : nothing}
    </section>
    ${higher.map(drawLevel)}`;
}

function drawLog() {
  const { logs } = data.mercenaryGuild;
  return logs.length
    ? html`<div class="lines">${logs.map((line) => html`<p>${line}</p>`)}</div>`
    : empty('暂无数据');
}

/**
 * The keys serve as tab labels as well, and their order here is the order of the tabs.
 */
const pages = { 任务: drawOrders, 会员: drawMembership, 记录: drawLog };
const pageNames = Object.keys(pages) as (keyof typeof pages)[];
/**
 * Kept outside the record, so the chosen tab outlasts a redraw but is not saved.
 */
let page: keyof typeof pages = '任务';

/** The hall of the mercenaries: orders, membership, and what the guild has written down. */
export const mercenaryGuild: View = {
  name: 'mercenary-guild-win',
  kind: 'window',
  title: '佣兵工会',
  // The page is looked up on each draw, so a tab only has to change the variable.
  draw: () => html`${pages[page]()}`,
  // The button for a new order stands only on the order page, and only where getRefusal has no
  // objection; the tabs are there in every case.
  foot: () =>
    html`${
      page === '任务' && !getRefusal()
        ? button('发布任务', createMercenaryGuildTask, { kind: 'main' })
        : nothing
    }${tabs(pageNames, page, (name) => {
      page = name;
    })}`,
};

/** Once a target is chosen, the others are out of the way; a tap on it brings them back. */
const drawTargets = () => {
  const targets = getTargets();
  // With a target chosen the grid has that one tile, marked active. The checks below still go by
  // the type and the full list, so a type without targets gets its own message.
  const shown = form.target ? [form.target] : targets;
  if (!form.type) return empty('先选择任务类型');
  if (!targets.length) return empty('这里没有可以委托的目标');
  return html`<div class="grid">${shown.map((name) =>
    tile(name, () => chooseTarget(name), { active: name === form.target }),
  )}</div>`;
};

const far = 9999;
/**
 * The outermost steps use the same handler as the small ones, with -9999 and 9999, so this view
 * needs no knowledge of the lowest and highest rate.
 */
const rates = { '-1倍': -1, '-0.1倍': -0.1, '+0.1倍': 0.1, '+1倍': 1, 最小: -far, 最大: far };

/**
 * Chances are drawn in the order of the keys that the orders module returns, one grade to a span.
 */
const drawChances = () => {
  const chances = renderMercenaryGuildTaskRate();
  const grades = Object.keys(chances) as MercenaryLevel[];
  return html`<p class="chances">${grades.map((grade) => html`<span>${grade}级(${chances[grade]}%)</span>`)}</p>`;
};

/** The new order, with the grade that took it, stands below all others. */
function send(): void {
  // Sent first, because the card to be brought into view does not exist before.
  sendTask();
  bringIntoView('.mercenary-guild-win .card:last-child');
}

/** An order for the mercenaries. */
export const mercenaryOrder: View = {
  name: 'mercenary-guild-task-win',
  kind: 'window',
  title: '发布任务',
  inside: 'mercenary-guild-win',
  draw: () => html`${section('任务类型')}
    ${buttons(
      taskTypes.map((type) =>
        button(type, () => renderTargetByTaskType(type), { active: type === form.type }),
      ),
    )}
    ${section('任务目标')}${drawTargets()}
    ${section('要求数量', html`<b>${form.num}</b>`)}${steps(numSteps, stepNum)}
    ${section('支付几倍佣金？', html`<b>${form.rate.toFixed(1)}</b>`)}${steps(Object.keys(rates) as (keyof typeof rates)[], (step) => changeMercenaryGuildTaskGoldRate(rates[step]))}
    ${section('确认支付佣金', enough(getCommission(), data.gold >= getCommission()))}
    ${section('各级佣兵接取概率')}${drawChances()}`,
  // A commission of zero or less leaves nothing to send. Lacking gold does not disable the button;
  // it is shown at the commission above.
  foot: () => button('发布任务', send, { kind: 'main', disabled: getCommission() <= 0 }),
};
