/*
 * Draws the guide as a row of chapters, one task in full and a button for each task of the
 * chapter. Tapping a task stores its id in `selected`, which the next drawing looks up in the
 * chapter's list. Changing the chapter or claiming a reward empties it, so the detail falls back
 * to what `getNextTask` returns.
 */
import { html, nothing } from 'lit-html';
import { bringIntoView, button, prose } from '../../page/parts';
import {
  getAwards,
  getGuideTaskAward,
  getNextTask,
  getSection,
  getTasks,
  hasAward,
  isAwarded,
  isDone,
  taskSections,
  toTaskSection,
} from '../guide';
import type { GuideTask } from '../types';

/** Id of the task that the player has tapped; if empty, the next one to do is shown. */
let selected = '';

/**
 * The index counts from 0 and goes to `toTaskSection` as it is, while the label adds 1, so index 0
 * reads 第1章. Behind the name stand the tasks done out of all, such as 2/5.
 */
function chapter(name: string, index: number) {
  const list = getTasks(index);
  const isActive = index === getSection();
  const waits = list.some(hasAward);
  return html`<button
    type="button"
    class="chapter ${isActive ? 'active' : ''}"
    role="tab"
    aria-selected=${isActive}
    @click=${() => {
      selected = '';
      toTaskSection(index);
    }}
  >第${index + 1}章：${name}<small>${list.filter(isDone).length}/${list.length}</small>${
    waits ? html`<i class="dot" aria-label="有奖励"></i>` : nothing
  }</button>`;
}

/**
 * The choice is dropped first, so the detail moves on to the next task instead of staying on the
 * one just claimed.
 */
function claim(task: GuideTask): void {
  selected = '';
  getGuideTaskAward(task);
}

/** A task with its rewards and its text. */
function detail(task: GuideTask) {
  const waits = hasAward(task);
  // Compares objects, not ids, so the mark depends on `getNextTask` returning the very object that
  // the list holds.
  const isNext = !waits && task === getNextTask();
  return html`<article class="guide-detail">
    <header>
      <h3>${task.name}${isNext ? html`<small>进行中</small>` : nothing}</h3>
      ${waits ? button('领取奖励', () => claim(task), { kind: 'main', name: 'guide-task-over' }) : nothing}
    </header>
    ${prose(task.text)}
    <p class="awards">奖励${getAwards(task).map((award) => html`<b>${award}</b>`)}</p>
  </article>`;
}

/**
 * `isAwarded` is asked before `hasAward`, so a reward already taken wins if both hold. Without a
 * task on show, no button is marked as pressed.
 */
function task(one: GuideTask, shown?: GuideTask) {
  const look = isAwarded(one) ? 'guide-task-geted-award' : hasAward(one) ? 'guide-task-over' : '';
  const state = isAwarded(one) ? '已领取' : hasAward(one) ? '可领取' : '';
  return html`<button
    type="button"
    class="guide-task ${look} ${one === shown ? 'active' : ''}"
    aria-pressed=${one === shown}
    @click=${() => {
      selected = one.id;
      // On a small phone it may stand out of sight.
      bringIntoView('.guide-detail');
    }}
  >${one.name}<small>${state}</small></button>`;
}

/** The guide: its chapters, the task on show, and all tasks of the chapter. */
export function drawGuide() {
  const list = getTasks();
  // An id that isn't in this chapter's list finds nothing and counts as no choice.
  const shown = list.find(({ id }) => id === selected) ?? getNextTask();
  return html`<div class="guide">
    <div class="chapters" role="tablist">${taskSections.map(chapter)}</div>
    ${shown ? detail(shown) : html`<p class="guide-done">这一章已经全部完成。点击任务，可以重读它的说明</p>`}
    <div class="guide-tasks">${list.map((one) => task(one, shown))}</div>
  </div>`;
}
