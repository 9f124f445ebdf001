import { host } from '../core/host';
import { refuse, winMsg } from '../core/messages';
import { data, here } from '../core/record';
import { close, open, type ViewName } from '../core/screen';
import { save } from '../core/store';
import { deitys } from '../core/tables';
import { addItem, getNumByBag } from '../items/bag';
import { decline, teleport } from '../items/effects';
import { getHeld, pay } from '../items/pay';
import { getCthulhuGodBelief } from '../oldgods/checks';
import { renderMapElements } from '../world/cell';
import { setShowMap, setTerrain } from '../world/grid';
import { findTemple, getTask, standing } from './temples';
import type { DeityGood, OracleTask, Temple } from './types';

/** Attack that it takes to tear down a temple. */
const destroyingAtk = 1000;
/** Favour and belief that a refusal costs, and each point of divinity of a destroyed temple. */
const refusalCost = 10;
const divinityCost = 100;

/** What every temple sells besides its deity's goods. */
const commonGoods: DeityGood[] = [
  { name: '心灵净化卷轴', godFavor: 0, belief: 10 },
  { name: '心灵洗涤泉水', godFavor: 1000, belief: 500 },
];

/** The temple on the player's cell. */
export const getTempleHere = (): Temple | null =>
  data.inDungeon ? null : (data.temples[data.worldIndex]?.[here()] ?? null);

function changeStanding({ deity }: Temple, godFavor: number, belief = godFavor): void {
  const held = standing(deity);
  held.godFavor += godFavor;
  held.belief += belief;
}

export const openTemple = (): void => open('temple');

/** Opens a window of the temple; players who believe in an Old God are sent away. */
function enter(window: ViewName): void {
  if (getCthulhuGodBelief()) winMsg('滚开，异端！');
  else open(window);
}
export const showOracleTask = (): void => enter('task-win');
export const openDeityShop = (): void => enter('deity-shop');

/** How much of it is done; at home, what lies in the store counts. */
export const getOracleProgress = (task: OracleTask): number =>
  task.type === 'kill' ? task.killed : getHeld(task.item);
/** The same without the home store. */
export const getCarriedProgress = (task: OracleTask): number =>
  task.type === 'kill' ? task.killed : getNumByBag(task.item);

function endTask(temple: Temple): void {
  temple.task = getTask(temple.deity, data.worldIndex);
  close('task-win');
  save();
}

export function submitOracleTask(): void {
  const temple = getTempleHere();
  if (!temple) return;
  const { task } = temple;
  const isDone = task.type === 'kill' ? task.killed >= task.num : pay({ [task.item]: task.num });
  if (!isDone) {
    winMsg('你还未完成任务');
    return;
  }
  changeStanding(temple, task.godFavor, task.belief);
  winMsg(`完成任务${task.name}，获得神眷(${task.godFavor})，信仰(${task.belief})`);
  temple.divinity++;
  endTask(temple);
}

export function refuseOracleTask(): void {
  const temple = getTempleHere();
  if (!temple || !host.confirm('拒绝任务将扣除10神眷和10信仰，是否确认拒绝？')) return;
  const { deity } = temple;
  changeStanding(temple, -refusalCost);
  winMsg(`你拒绝了${deity}的神谕，${deity}对你的神眷减少${refusalCost}，信仰减少${refusalCost}。`);
  endTask(temple);
}

/** Crystals that a temple breaks into. */
export const getCrystals = ({ divinity }: Temple): number => Math.trunc(divinity / 10);

/** Turns a temple into a ruin, for good, and its deity against the player. */
export function destroyTemple(): void {
  const temple = getTempleHere();
  if (!temple) return;
  if (data.atk < destroyingAtk) {
    refuse(`需要至少${destroyingAtk}攻击才能摧毁神殿`);
    return;
  }
  const { deity, divinity } = temple;
  const crystals = getCrystals(temple);
  const anger = divinity * divinityCost;
  if (!host.confirm('该操作无法恢复，是否确认摧毁该神殿？')) return;
  addItem('神性结晶', crystals);
  data.deitys[deity] = { godFavor: -anger, belief: -anger };
  winMsg(
    `你摧毁了${deity}神殿，获得神性结晶*${crystals}。${deity}对你的神眷和信仰全部清空，并且减少${anger}神眷和信仰值。`,
  );
  setTerrain(...data.location, '遗址');
  data.temples[data.worldIndex][here()] = null;
  close('task-win', 'deity-shop', 'temple');
  renderMapElements();
  save();
}

export const getDeityGoods = ({ deity }: Temple): DeityGood[] => [
  ...(deitys.get(deity)?.sells ?? []),
  ...commonGoods,
];

/** Buys from a temple: favour has to be high enough, belief is spent. */
export function buyDeityGood({ name, godFavor, belief }: DeityGood, num: number): void {
  const temple = getTempleHere();
  if (!temple) return;
  const held = standing(temple.deity);
  const price = belief * num;
  if (held.godFavor < godFavor) refuse('神眷不足');
  else if (held.belief < price) refuse('信仰不足');
  else {
    winMsg(`购买了${name}*${num}，消耗${price}信仰`);
    held.belief -= price;
    addItem(name, num);
    save();
  }
}

/** Teleports to that deity's temple on this world. If that can't be, says why and answers false. */
export function deityBack(deity: string): boolean {
  if (data.inDungeon) return decline('在副本中不可返回神殿');
  const temple = findTemple(deity);
  if (!temple) return decline(`当前地图没有${deity}神殿`);
  teleport(temple);
  setShowMap();
  return true;
}
