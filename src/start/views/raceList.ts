import { html } from 'lit-html';
import { isUnlocked } from '../../character/race';
import { host } from '../../core/host';
import { conf, diff } from '../../core/record';
import { close, isOpen, open } from '../../core/screen';
import { getSlotRace } from '../../core/slots';
import { races } from '../../core/tables';
import { button, confirmChoice, empty, foot } from '../../page/parts';
import type { View } from '../../page/view';
import { raceName } from '../../races/views/names';
import { getRaceText } from '../../races/views/text';
import { openSaves, slotNames, switchDifficulty } from '../../system/slots';
import { initGameData } from '../newGame';

let read = '';
let chosen = '';

/** Base races, the unlocked ones first. The two easy difficulties leave out the challenge races. */
function candidates(): string[] {
  const easy = diff === '新人难度' || diff === '简单难度';
  const names = [...races.keys()].filter(
    (name) => !name.includes('-') && !(easy && races.row(name).challenge),
  );
  return [...names.filter(isUnlocked), ...names.filter((name) => !isUnlocked(name))];
}

/** A locked race can be read about, not chosen. */
function tap(name: string): void {
  read = name;
  chosen = isUnlocked(name) ? name : '';
  document.querySelector('.race-info')?.scrollTo(0, 0);
}

function begin(): void {
  if (!chosen || !isOpen('init-plot')) return;
  const useSuper =
    Boolean(conf.superRaceCfg[chosen]) &&
    host.confirm('点击确认即使用超脱种族开始，点击取消则使用非超脱种族开始');
  void initGameData(chosen, useSuper);
  close('init-plot');
  open('plot-create');
}

const item = (name: string) => html`<button
  type="button"
  class="race ${isUnlocked(name) ? '' : 'locked'} ${name === read ? 'read' : ''} ${name === chosen ? 'active' : ''}"
  aria-pressed=${name === chosen}
  @click=${() => tap(name)}
>${isUnlocked(name) ? raceName(name) : html`${name}<small>(未解锁)</small>`}</button>`;

const namedAtMost = 3;

/** The number of the slot holds for all difficulties: who comes back to one may find it empty, and miss his game. */
function tellOthers(): string {
  const others = slotNames.flatMap((name, i) => {
    const race = name === conf.savedName ? undefined : getSlotRace(name);
    return race ? [`存档${i + 1}（${race}）`] : [];
  });
  if (!others.length) return '';
  const named = others.slice(0, namedAtMost).join('、') + (others.length > namedAtMost ? '等' : '');
  return `\n\n这个存档是空的。你在${diff}还有角色：${named}，点“切换存档”继续`;
}

/** The choice of a race for a new game. It also leads to the other slots, since only this one may be empty. */
export const raceList: View = {
  name: 'init-plot',
  kind: 'window',
  noBack: true,
  draw: () => html`<header class="win-head">
      <h1>选择种族</h1>
      ${button('切换存档', openSaves, { kind: 'text' })} ${button('切换难度', switchDifficulty, { kind: 'text' })}
    </header>
    <div class="panels">
      <nav class="race-list" aria-label="种族">${candidates().map(item)}</nav>
      <div class="race-info">${read ? getRaceText(read) : empty(`点击种族，查看它的能力、技能和配方${tellOthers()}`)}</div>
    </div>
    ${foot(confirmChoice('确认', '请先选择种族', Boolean(chosen), begin))}`,
};
