import { addEvil } from '../character/camp';
import { addExp, changePoints, level } from '../character/level';
import { raceRow, unlockRace } from '../character/race';
import { getRandom, randomNum } from '../core/chance';
import { host } from '../core/host';
import { msg, refuse, speak, winMsg } from '../core/messages';
import { data, isRace } from '../core/record';
import { close } from '../core/screen';
import { save } from '../core/store';
import { monsterCfgs, npcCfg } from '../core/tables';
import { addItem, reduceItem, reduceItemByAll } from '../items/bag';
import { getHeld } from '../items/pay';
import { addGold } from '../trade/gold';
import { renderMapElements } from '../world/cell';
import { setShowMap, terrainHere } from '../world/grid';
import type { Location } from '../world/types';
import { getNpc } from './people';
import { npcAtkPlayer, renderNpc } from './talk';
import { createNpcTask, getTargetName, isFulfilled, isReal, type RealTask } from './tasks';
import type { Npc } from './types';

/** Item that brings one to a resident. */
const circle = '小型传送阵';

/** A resident and his task; null if he has none, or it is over. */
function getErrand(id: string): { npc: Npc; task: RealTask } | null {
  const npc = getNpc(id);
  return npc && isReal(npc.task) && !npc.task.over ? { npc, task: npc.task } : null;
}

export function acceptNpcTask(id: string): void {
  const errand = getErrand(id);
  if (!errand) return;
  errand.task.geted = true;
  speak(`领取了任务[${errand.task.type}${getTargetName(errand.task)}]`);
  save();
}

/** A refused task never comes again. A resident who wanted somebody killed attacks the player. */
export function refuseNpcTask(id: string): void {
  const errand = getErrand(id);
  if (!errand?.task.geted) return;
  const { npc, task } = errand;
  const question = '任务拒绝后无法再领取，拒绝刺杀任务后还会导致NPC攻击你，确认拒绝吗？';
  if (!host.confirm(question)) return;
  Object.assign(task, { geted: false, over: true });
  save();
  if (task.type === '刺杀' && !isRace('赏金猎人')) npcAtkPlayer(npc);
  else renderNpc(id);
}

export const canChangeTask = () => isRace('赏金猎人-');

export function changeNpcTask(id: string): void {
  const errand = getErrand(id);
  if (!errand || !canChangeTask()) return;
  if (!host.confirm('是否确认变更任务？')) return;
  const task = createNpcTask(errand.npc, { must: true });
  // If nothing else can be asked for, the old task stays.
  if (task.over) return;
  errand.npc.task = { ...task, geted: true };
  save();
}

export const canMakeLoop = ({ camp, task }: Npc) =>
  isRace('赏金猎人-传奇猎人') && camp !== '邪恶' && !task.isLoopTask;

export function setNpcLoopTask(id: string): void {
  const errand = getErrand(id);
  if (!errand || !canMakeLoop(errand.npc)) return;
  if (data.attrPoint < 1) return void refuse('属性点不足');
  if (!host.confirm('是否确认将该任务变为跑环任务？你会因此永久减少1点属性点')) return;
  changePoints(-1);
  Object.assign(errand.task, { isLoopTask: true, index: 1 });
  save();
}

/** The level against which an errand's experience is measured: later playthroughs raise only that of monsters. */
const getMeasure = (task: RealTask): number =>
  task.type === '狩猎' ? monsterCfgs.row(task.target).level : data.maps[data.worldIndex].level[1];

/** Takes what was asked for and gives the reward; answers both in words. */
function settle(npc: Npc, task: RealTask): string[] {
  const notes: string[] = [];
  if (task.type === '收集') {
    reduceItem(task.target, task.need);
    notes.push(`交出了${task.target}*${task.need}`);
  }
  if (task.exp) notes.push(`获得了${addExp(task.exp, getMeasure(task))}经验`);
  if (task.gold) {
    addGold(task.gold);
    notes.push(`获得了${task.gold}金币`);
  }
  if (task.evil) {
    const gained = addEvil(task.evil);
    if (task.evil < 0) npc.evil += task.evil;
    notes.push(`获得了${Math.abs(gained)}${gained > 0 ? '邪恶' : '善良'}阵营值`);
  }
  return notes;
}

export function finishNpcTask(id: string): void {
  const errand = getErrand(id);
  if (!errand || !isFulfilled(errand.task)) return;
  const { npc, task } = errand;
  const notes = settle(npc, task);
  const next = task.isLoopTask && task.index < npcCfg.loopTaskMax ? createNpcTask(npc) : null;
  if (next && !next.over) npc.task = { ...next, geted: true };
  else Object.assign(task, { geted: false, over: true });
  winMsg(`你完成了任务[${task.type}${getTargetName(task)}]，${notes.join('，')}`);
  level();
  if (task.index % npcCfg.loopTaskPower === 0) rewardEffort(task.index / npcCfg.loopTaskPower);
  if (task.index >= npcCfg.loopTaskMax) rewardLoop();
  renderNpc(id);
  save();
}

/** Each time the rewards of a loop rise, a prize may come with them. */
function rewardEffort(steps: number): void {
  if (randomNum() > (data.worldIndex + 1) * steps) return;
  const prize = getRandom(npcCfg.loopTaskOnceItems)!;
  addItem(prize);
  winMsg(`看在你努力的份上，任务委托人给了你一个${prize}`);
}

function rewardLoop(): void {
  const prize = getRandom(npcCfg.loopTaskOverItems)!;
  addItem(prize);
  winMsg(`你完成了一轮跑环任务，获得了一个${prize}`);
  const tier = data.worldIndex + 1;
  const blessings = randomNum(Math.trunc(tier / 4), Math.trunc(tier / 2));
  if (blessings > 0) {
    addItem('神恩赐福', blessings);
    winMsg(`你的善良让神感受到了，你额外获得了${blessings}个神恩赐福`);
  }
  unlockRace('赏金猎人', '恭喜你解锁了赏金猎人！');
}

/** Teleports to a resident, or to one who is to be killed. Star spirits need no 小型传送阵 for it. */
export function teleportToNpc(cell: Location): void {
  const isFree = raceRow().teleports;
  if (!isFree && !getHeld(circle)) return void refuse(`需要消耗1个${circle}`);
  if (!host.confirm('是否确认要传送到该NPC所在位置？')) return;
  if (!isFree) reduceItemByAll(circle);
  data.location = [...cell];
  msg(`传送到了[${terrainHere()}]`);
  setShowMap();
  renderMapElements();
  close('task-data');
  save();
}
