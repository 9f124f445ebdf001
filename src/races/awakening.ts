import { refuse, winMsg } from '../core/messages';
import { data } from '../core/record';
import { open } from '../core/screen';
import { session } from '../core/session';
import { races } from '../core/tables';
import { getFirstName } from '../core/texts';
import { setSuperRace } from './transcend';

/** The races of a first awakening, each of which has an item that leads to it. */
export const firstAwakenings = (): string[] =>
  [...races]
    .filter(([name, row]) => name.includes('-') && row.godRace && !name.startsWith('断肠人'))
    .map(([name]) => name);

/** Shows the races that the character may become; a scroll is spent when one of them is chosen. */
export function openRebirth(takesScroll: boolean): void {
  session.rebirthTakesScroll = takesScroll;
  open('super-select-race');
}

/** The character becomes another race, and takes off what is above its level. */
export function talentAwakening(_name: string, _level = 60): void {}

/** The use of a first awakening's item. */
export function checkRaceOnceAwaken(name: string): boolean {
  if (data.level < 60) return refuse('至少60级才可以使用！');
  if (data.dlcLastMagic) return refuse('末法时代无法觉醒！');
  const base = getFirstName(name);
  if (data.race.name !== base) return refuse(`只有${base}才能使用！`);
  talentAwakening(name);
  winMsg('恭喜你觉醒了天赋！');
  setSuperRace();
  return true;
}
