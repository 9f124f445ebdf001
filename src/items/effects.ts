import { battleAddHp } from '../battle/damage';
import { battleEnd } from '../battle/end';
import { battleRunMin } from '../battle/flight';
import { removeAllDebuff } from '../battle/status';
import { host } from '../core/host';
import { addBattleLog, msg, refuse, winMsg } from '../core/messages';
import { data, inBattle } from '../core/record';
import { close } from '../core/screen';
import { session } from '../core/session';
import { renderMapElements } from '../world/cell';
import { timeLapses } from '../world/clock';
import { mayEnd } from '../world/forecast';
import type { Location } from '../world/types';
import { getNumByBag, reduceItem } from './bag';
import { getHp } from './piece';
import type { ElementCfg, ElementInstance } from './types';

/** What the use hooks of several items share. */

/** To the game log and the battle log, in battle and outside. */
export function report(text: string): void {
  msg(text);
  addBattleLog(text);
}

/** A refusal that the log keeps. */
export function decline(text: string): false {
  winMsg(text);
  return false;
}

/** The use of what does nothing but cleanse, told by that line. */
export function cleanse(line: string): true {
  addBattleLog(line);
  removeAllDebuff(data);
  return true;
}

/** Heals the player by what the piece heals; answers the amount to report, which the cap doesn't cut. */
export const heal = (piece: ElementInstance): number => battleAddHp(data, getHp(piece));

/** Takes all but one of the kind, which the use itself spends; answers how many there were. */
export function useAll(piece: ElementInstance): number {
  const count = getNumByBag(piece.name);
  if (count > 1) reduceItem(piece.name, count - 1);
  return count;
}

/** What a coordinate does: the home's portal leads to that plane from then on. */
export const leadsTo = (plane: string, place = `${plane}位面`): Partial<ElementCfg> => ({
  func() {
    if (data.dungeon.includes(plane)) return refuse('你已经记录了该坐标');
    data.dungeon.push(plane);
    winMsg(`你发现了${place}的坐标`);
    return true;
  },
});

/** Whether the player leaves a battle in which he could still save himself from what `leaveBattle` would cost. */
export const mayLeaveBattle = (): boolean => mayEnd(battleRunMin, '离开战斗');

/** Ends the battle without a win. The time that a flight takes passes a moment later. */
export function leaveBattle(): void {
  battleEnd();
  host.later(() => {
    if (!inBattle() && !session.isDie) timeLapses(battleRunMin);
  }, 100);
}

/** Moves the player to another cell of this world; no time passes. */
export function teleport([x, y]: Location): void {
  data.location = [x, y];
  renderMapElements();
  close('item-use-win', 'bag', 'home');
}
