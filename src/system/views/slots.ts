import { html, nothing } from 'lit-html';
import { conf } from '../../core/record';
import { getSlotRace } from '../../core/slots';
import { longList } from '../../page/lists';
import { button, confirmChoice, facts, field } from '../../page/parts';
import type { View } from '../../page/view';
import { getPreName, raceName } from '../../races/views/names';
import { delSaved, fillSlot, previewSlot, slotNames, slots, switchSlot } from '../slots';

function line(name: string, place: number) {
  const race = getSlotRace(name);
  const isCurrent = name === conf.savedName;
  return html`<button
    type="button"
    class="save ${isCurrent ? 'now-saved' : ''} ${name === slots.marked ? 'active' : ''}"
    aria-pressed=${name === slots.marked}
    aria-current=${isCurrent || nothing}
    @click=${() => void previewSlot(name)}
  >${
    race
      ? html`<small>${place + 1}</small>${raceName(race)}`
      : html`<span class="unused">存档${place + 1}</span>`
  }</button>`;
}

/** What is known of the marked game. Without one its place stays: coming up, it would lie over the slot just tapped. */
function drawGame(game: typeof slots.preview) {
  const race = game ? html`${getPreName(game.race, game)}<wbr />${raceName(game.race)}` : '\u00a0';
  // Away from the button that everybody presses who shares the phone.
  return html`<div class=${game ? '' : 'gone'}>
    ${button('删除存档', delSaved, { kind: 'danger' })}
    ${facts(field('种族', race), field('等级', game?.level ?? ''), field('周目', game?.order ?? ''))}
  </div>`;
}

function drawHelp() {
  if (!slots.marked) return html`<p class="hint-text">点一个空存档，可以读取存档文件</p>`;
  return slots.isFree ? button('读取存档文件', fillSlot) : nothing;
}

/** The slots of this difficulty. */
export const saves: View = {
  name: 'saves',
  kind: 'window',
  title: '切换存档',
  draw: () => html`<div class="save-list">${longList('saves', slotNames, line)}</div>`,
  foot: () => html`<div class="save-preview">${drawGame(slots.preview)}${drawHelp()}</div>
    ${confirmChoice('确认切换', '请先选择存档', Boolean(slots.marked), switchSlot)}`,
};
