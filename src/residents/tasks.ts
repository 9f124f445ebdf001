import { getRandom, randomNum } from '../core/chance';
import { winMsg } from '../core/messages';
import { data, isRace } from '../core/record';
import { elementCfgs, goods, monsterCfgs, npcCfg } from '../core/tables';
import { getNumByBag } from '../items/bag';
import { getNpcRandomMonster } from '../monsters/pick';
import type { Npc, NpcItemTask, NpcKillTask, NpcTask, NpcTaskType } from './types';

/** A task that asks for something, done or not. */
export type RealTask = NpcItemTask | NpcKillTask;

type Asker = Omit<Npc, 'task'> & { task?: NpcTask };
type Goal<Task> = Pick<Task, Extract<keyof Task, 'type' | 'target' | 'need' | 'exp' | 'gold' | 'evil'>>;

/** Monsters that a hunt takes in the first world; every further one adds as many. */
const huntNeed = 5;

const tier = () => data.worldIndex + 1;
const getWealth = ({ initGold, gold }: Asker) => initGold || gold;

/** A rare good of this map, but none whose pieces each take a bag entry of their own. */
function askForGoods(power: number): Goal<NpcItemTask> | null {
  const rare = goods.get(data.world.name)?.稀有物品 ?? [];
  const target = getRandom(
    rare.filter((name) => !name.startsWith('技能石') && !elementCfgs.row(name).onlyOne),
  );
  if (!target) return null;
  const exp = Math.trunc(elementCfgs.row(target).gold / 2) * power;
  return { type: '收集', target, need: tier(), exp, gold: 0, evil: -tier() * power };
}

function askForHunt(npc: Asker, power: number): Goal<NpcItemTask> | null {
  const target = getNpcRandomMonster(npc, { isPrey: true });
  if (!target) return null;
  const need = tier() * huntNeed;
  const exp = monsterCfgs.row(target).exp * need * power;
  return { type: '狩猎', target, need, exp, gold: Math.trunc(getWealth(npc) / 2), evil: 0 };
}

function askForDeath(npc: Asker, power: number): Goal<NpcKillTask> | null {
  const others = (data.world.npcs ?? []).filter(({ id, type }) => id !== npc.id && !(type in npcCfg.sole));
  const victim = getRandom(others);
  if (!victim) return null;
  const { id, name, location } = victim;
  return {
    type: '刺杀',
    target: { id, name, location: [...location] },
    need: 1,
    exp: 0,
    gold: getWealth(npc) * 5,
    evil: tier() * power * 2,
  };
}

const asks = {
  收集: (_npc: Asker, power: number) => askForGoods(power),
  狩猎: askForHunt,
  刺杀: askForDeath,
};

function getKinds({ camp, type }: Asker, isLoopTask: boolean): NpcTaskType[] {
  const kinds = Object.keys(npcCfg.npcTaskCfg) as NpcTaskType[];
  return kinds.filter((kind) => {
    const row = npcCfg.npcTaskCfg[kind];
    return row.camp.includes(camp) && row.type.includes(type) && !(isLoopTask && kind === '刺杀');
  });
}

/**
 * What a resident asks for now: often nothing. After a loop's round comes the next one. `must` asks for
 * another task in the place of the present one, `hasLoopTask` for a loop that is accepted already.
 */
export function createNpcTask(npc: Asker, { must = false, hasLoopTask = false } = {}): NpcTask {
  const present = npc.task;
  const isInLoop = Boolean(present?.isLoopTask);
  if (!must && !isInLoop && randomNum() > npcCfg.taskRate) return { over: true };
  const isLoopTask = hasLoopTask || isInLoop || (!must && randomNum() <= npcCfg.loopTaskRate);
  const type = getRandom(getKinds(npc, isLoopTask));
  if (!type) return { over: true };
  const index = present?.index ? present.index + (must ? 0 : 1) : 1;
  const power = 1 + Math.trunc(index / npcCfg.loopTaskPower);
  const common = { isLoopTask, index, over: false, geted: hasLoopTask || isRace('赏金猎人'), now: 0 };
  const goal = asks[type](npc, power);
  if (!goal) return { over: true };
  const text = getRandom(npcCfg.npcTaskCfg[goal.type].texts)!.replace('{name}', () => getTargetName(goal));
  return { ...common, ...goal, text };
}

export const isReal = (task: NpcTask): task is RealTask => task.type !== undefined;
/** The player has agreed to it, and it isn't settled yet. */
export const isRunning = (task: NpcTask): task is RealTask => isReal(task) && task.geted && !task.over;
/** Whether a task is to kill the resident with this id, accepted or not. */
export const aimsAt = (task: NpcTask, id: string): task is NpcKillTask =>
  task.type === '刺杀' && task.target.id === id;

export const getTargetName = ({ target }: Pick<RealTask, 'target'>) =>
  typeof target === 'string' ? target : target.name;
/** What is to be collected counts while it is in the bag. */
export const getProgress = (task: RealTask) => (task.type === '收集' ? getNumByBag(task.target) : task.now);
export const isFulfilled = (task: NpcTask): task is RealTask =>
  isRunning(task) && getProgress(task) >= task.need;

/** Counts a kill towards what this world's residents have asked for. */
export function countNpcKill(monster: string, { isTold = true } = {}): void {
  for (const { task } of data.world.npcs ?? []) {
    if (!isRunning(task) || task.target !== monster) continue;
    task.now++;
    if (isTold && task.now >= task.need) winMsg(`完成任务：${task.type}${monster}`);
  }
}
