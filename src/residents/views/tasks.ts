/*
 * Shows residents' tasks in two places: a window for the one person the player is talking to, and
 * a list of the running tasks in the current world. Both are put together from the same small
 * functions for target, progress and rewards, which take a task that isReal or isRunning has let
 * through. The buttons hand over to the errands module, and no state is kept here.
 */
import { html, nothing } from 'lit-html';
import { keyed } from 'lit-html/directives/keyed.js';
import { codexLink } from '../../core/markup';
import { data } from '../../core/record';
import { bar, button, buttons, empty, enough, show } from '../../page/parts';
import type { View } from '../../page/view';
import type { Location } from '../../world/types';
import {
  acceptNpcTask,
  canChangeTask,
  canMakeLoop,
  changeNpcTask,
  finishNpcTask,
  refuseNpcTask,
  setNpcLoopTask,
  teleportToNpc,
} from '../errands';
import { getPartner } from '../talk';
import { getProgress, getTargetName, isFulfilled, isReal, isRunning, type RealTask } from '../tasks';
import type { Npc } from '../types';
import { speech } from './portrait';

const getTitle = (task: RealTask) => `${task.type}${getTargetName(task)}`;

function drawRewards(task: RealTask) {
  const { exp, gold, evil } = task;
  // A reward of 0 or none is falsy and gets no row; it is tested again below because lit-html
  // would print a bare 0. The sign of evil picks the camp and the number is shown without it, so
  // -20 reads 善良+20.
  const rewards = [
    exp && `奖励经验值：${exp}`,
    gold && `奖励金币：${gold}`,
    evil && `奖励阵营值：${evil > 0 ? '邪恶' : '善良'}+${Math.abs(evil)}`,
  ];
  return html`<ul class="awards" aria-label="奖励">${rewards.map((reward) => (reward ? html`<li>${reward}</li>` : nothing))}</ul>`;
}

const drawLoop = ({ isLoopTask, index }: RealTask) =>
  isLoopTask ? html`<p class="npc-loop">跑环任务：第${index}环</p>` : nothing;

/** The target of a task; to a person `way` adds the button that leads there. */
function drawTarget(task: RealTask, way: (place: Location) => unknown = () => nothing) {
  const line = (after: unknown, link: unknown = nothing) =>
    html`<p class="npc-way"><span>任务目标：${getTargetName(task)}${after}</span>${link}</p>`;
  // Only a 刺杀 target is handled as somebody with a location; other targets are looked up with
  // codexLink.
  if (task.type !== '刺杀') return line(show(codexLink(task.target)));
  const { location } = task.target;
  return line(`[${location.join()}]`, way(location));
}

function drawProgress(task: RealTask) {
  const done = getProgress(task);
  const share = `${done}/${task.need}`;
  // Before the task is taken, the count is shown plainly, without a bar or the call to enough.
  return task.geted
    ? html`<p>完成情况：${enough(share, done >= task.need)}</p>${bar(done, task.need)}`
    : html`<p>完成情况：${share}(未领取)</p>`;
}

/** What the resident asks for. */
export const errand: View = {
  name: 'npc-task-win',
  kind: 'window',
  form: 'sheet',
  inside: 'npc-win',
  title: () => {
    const task = getPartner()?.task;
    return task && isReal(task) ? getTitle(task) : '';
  },
  draw: () => {
    const npc = getPartner();
    if (!npc || !isReal(npc.task)) return nothing;
    const { task } = npc;
    return html`${speech(npc, task.geted ? '你需要确认任务目标吗？自己看吧。' : task.text)}
      <div class="card">${drawLoop(task)}${drawTarget(task)}${drawProgress(task)}${drawRewards(task)}</div>`;
  },
  foot: () => {
    const npc = getPartner();
    return npc && isReal(npc.task) ? drawChoices(npc, npc.task) : nothing;
  },
};

function drawChoices(npc: Npc, task: RealTask) {
  const { id } = npc;
  const others = [
    canChangeTask() ? button('更换任务', () => changeNpcTask(id)) : null,
    canMakeLoop(npc) ? button('变为跑环', () => setNpcLoopTask(id)) : null,
    task.geted ? button('拒绝任务', () => refuseNpcTask(id)) : null,
  ].filter(Boolean);
  // No reward button appears until the task is fulfilled, and none at all before it is taken,
  // since next then offers 领取任务.
  const reward = isFulfilled(task) ? button('领取奖励', () => finishNpcTask(id), { kind: 'main' }) : nothing;
  const next = task.geted ? reward : button('领取任务', () => acceptNpcTask(id), { kind: 'main' });
  // Each has its own button, so that a quick second tap doesn't hand over at once what the task asks for.
  return html`<div class="npc-choices">${keyed(task.geted, next)}${buttons(others)}</div>`;
}

/**
 * Passed to drawTarget by the list alone; the window leaves it out, so no teleport is offered
 * there.
 */
const way = (place: Location) => button('传送', () => teleportToNpc(place), { kind: 'text' });

const drawErrand = ({ name, location }: Npc, task: RealTask) => html`<article
  class="card ${isFulfilled(task) ? 'done' : ''}"
>
  <h3>${getTitle(task)}</h3>
  ${drawLoop(task)}
  <p class="npc-way"><span>发布人：${name}[${location.join()}]</span>${way(location)}</p>
  ${drawTarget(task, way)}${drawProgress(task)}${drawRewards(task)}
</article>`;

/** All that the residents of this world wait for. */
export function drawNpcTasks() {
  // flatMap filters and maps at once, so that npc.task keeps the narrower type that isRunning has
  // proved.
  const running = (data.world.npcs ?? []).flatMap((npc) =>
    isRunning(npc.task) ? [drawErrand(npc, npc.task)] : [],
  );
  return running.length ? html`${running}` : empty('当前地图没有接受的居民委托');
}
