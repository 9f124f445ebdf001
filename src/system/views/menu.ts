/*
 * Draws the row of main menu buttons, each with an icon, a label and a keyboard key, and holds
 * what a tap does beyond opening a window. Some taps first update or save a record, so the windows
 * should be opened through these functions and not directly. The task button also carries a dot
 * that depends on a flag in conf, which the first tap sets.
 */
import { html, nothing, svg } from 'lit-html';
import { conf, data } from '../../core/record';
import { close, open } from '../../core/screen';
import { save, saveConf } from '../../core/store';
import { openWork } from '../../home/crafting';
import type { View } from '../../page/view';
import { openWorldMap } from '../../world/atlas';

/**
 * The keys are also the button texts. item accepts only these keys, so a new button without an
 * icon doesn't compile.
 */
const icons = {
  任务: svg`<path d="M6 4h12v16H6zM9 9h6M9 13h6M9 17h3" />`,
  物品: svg`<path d="M5 9h14l-1 11H6zM9 9V7a3 3 0 0 1 6 0v2M9 14h6" />`,
  制作: svg`<path d="m13 7 4 4M4 20l9-9M11 5l3-2 7 7-2 3z" />`,
  地图: svg`<path d="m3 6 6-2 6 2 6-2v14l-6 2-6-2-6 2zM9 4v14M15 6v14" />`,
  系统: svg`<path d="M4 7h9M19 7h1M4 17h1M11 17h9" /><circle cx="16" cy="7" r="3" /><circle cx="8" cy="17" r="3" />`,
};

/**
 * Opening the tasks once clears the dot for good, as the flag is never set back here.
 */
function openTasks(): void {
  // The check limits the write to the first tap; later ones go straight to the window.
  if (!conf.seedTask) {
    conf.seedTask = true;
    saveConf();
  }
  open('task-data');
}

/**
 * The bag takes the place of the store, so that the two windows aren't open together.
 */
function openBag(): void {
  open('bag');
  close('store');
}

/** Saves first, as the player may be about to leave. Under 手动存档 `save()` would only mark play as unsaved. */
function openSystem(): void {
  if (!data.dlcHandSave) save();
  open('system');
}

/**
 * The key is given once and used twice: in the pc-click attribute and in the visible kbd hint,
 * which therefore can't drift apart.
 */
const item = (label: keyof typeof icons, name: string, key: string, tap: () => void) => html`<button
  type="button"
  class="menu-item ${name}"
  pc-click=${key}
  @click=${tap}
><svg viewBox="0 0 24 24" aria-hidden="true">${icons[label]}</svg>${label}<kbd class="only-pc">${key}</kbd>${
  label === '任务' && !conf.seedTask ? html`<i class="dot" aria-label="有新内容"></i>` : nothing
}</button>`;

/** What is always at hand, at the foot of the main screen. */
export const menu: View = {
  name: 'menu',
  kind: 'block',
  label: '菜单',
  // Keys must differ from each other, as each stands for one button.
  draw: () => html`${item('任务', 'show-task', 'Q', openTasks)}
    ${item('物品', 'show-bag', 'B', openBag)}
    ${item('制作', 'show-work', 'W', () => openWork(0))}
    ${item('地图', 'map-menu-btn', 'M', openWorldMap)}
    ${item('系统', 'show-system', 'S', openSystem)}`,
};
