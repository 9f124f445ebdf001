/*
 * Carries a mercenary order from the form to the bag. The form's type, target, number and rate
 * give a commission; paying it rolls for a grade and adds the order to the current world's list.
 * Each daily update then moves the orders of all worlds forward, and the player collects a
 * finished order or ends one early, which takes it off the list and hands over its items. The form
 * and the saved record are shared state, so the window has to be opened through
 * createMercenaryGuildTask, which prepares both.
 */
import { randomNum } from '../core/chance';
import { host } from '../core/host';
import { winMsg } from '../core/messages';
import { data, getLevelNow } from '../core/record';
import { close, open } from '../core/screen';
import { save } from '../core/store';
import { allMapList, elementCfgs, monsterCfgs, terrainArray, terrainElements } from '../core/tables';
import { distinct, formatNumber, parseFloat2Fiexd, percentage } from '../core/texts';
import { addItem } from '../items/bag';
import { getMonsterListByMapName, isCommon } from '../monsters/pick';
import { addGold } from '../trade/gold';
import { getStep } from '../trade/steps';
import { checkdMercenaryGuild, payMonthlyFee, renderOldMercenaryGuildWin } from './membership';
import { mercenaryGuildCfg } from './settings';
import type { HuntRank, MercenaryLevel, MercenaryTask } from './types';

/** The best mercenaries choose first. */
const grades: MercenaryLevel[] = ['S', 'A', 'B', 'C', 'D'];
export const taskTypes = ['狩猎', '采集'] as const;
type TaskType = MercenaryTask['taskType'];
/**
 * The offered rate stays between what the D and the S grade ask for.
 */
const lowestRate = mercenaryGuildCfg.mercenaryLevels.D.goldRate;
const highestRate = mercenaryGuildCfg.mercenaryLevels.S.goldRate;

/** The order that the player is writing; the form keeps what it showed last, but for the target. */
export const form = { type: null as TaskType | null, target: '', num: 1, rate: 1 };

/**
 * Gives the live array, so pushing and splicing change the record. For a world without an entry it
 * gives a fresh array that is stored nowhere, which is why checkdMercenaryGuild has to run before
 * an order is added.
 */
export const getOrders = (): MercenaryTask[] => data.mercenaryGuild.tasks[data.worldIndex] ?? [];
/** The lowest membership that may order on this world. */
export const getNeedLevel = (): number => data.worldIndex + 1;

export function createMercenaryGuildTask(): void {
  checkdMercenaryGuild();
  if (getOrders().length >= mercenaryGuildCfg.maxTask(data.mercenaryGuild.level)) {
    winMsg('你发布的任务数量已达到上限');
    return;
  }
  form.target = '';
  // Adds nothing, but clamps the kept number again, since the membership level may have changed. A
  // 30 left in the form becomes 20 if the limit is now 20.
  changeMercenaryGuildTaskNum(0);
  open('mercenary-guild-task-win');
}

/**
 * A monster without a type counts as 普通. Price and daily pace both look up their rank here, so
 * they agree.
 */
const getRank = (monster: string): HuntRank => monsterCfgs.row(monster).type || '普通';

/** What lives on this map and fits its level, and the myth monsters that roam it. */
function getHuntTargets(): string[] {
  const map = allMapList.get(data.world.name);
  if (!map) return [];
  const [low, high] = data.maps[data.worldIndex].level.map(getLevelNow);
  const fits = (name: string) => {
    const { level } = monsterCfgs.row(name);
    // One level below the map's range still fits: for 10 to 15, monsters of level 9 to 15 are
    // offered.
    return isCommon(name) && level >= low - 1 && level <= high;
  };
  // Myth monsters skip the level test; only the tag 污染 keeps them out.
  const myths = map.mythMonster.filter((name) => !monsterCfgs.row(name).tags.includes('污染'));
  return distinct([...getMonsterListByMapName().filter(fits), ...myths]);
}

/** What can be gathered on this map, but for equipment and inlays. */
function getCollectTargets(): string[] {
  const terrains = terrainArray.get(data.world.name) ?? [];
  const sources = terrains.flatMap((terrain) => Object.keys(terrainElements.row(terrain).elements));
  const rows = distinct(sources).map((name) => elementCfgs.row(name));
  // The target is what a source yields, not the source itself. canGather is asked of the source,
  // while the equipment and inlay test below looks at the yielded item's own row.
  const yields = rows.flatMap(({ canGather, getItem }) => (canGather ? getItem.map(({ name }) => name) : []));
  return distinct(yields).filter((name) => {
    const { isWeapon, isArmor, isInlay } = elementCfgs.row(name);
    return !isWeapon && !isArmor && !isInlay;
  });
}

/** What an order of the chosen type may ask for. */
export function getTargets(): string[] {
  if (!form.type) return [];
  return form.type === '狩猎' ? getHuntTargets() : getCollectTargets();
}

/**
 * The two types have different limits and targets, so both number and target start over; the rate
 * is kept.
 */
export const renderTargetByTaskType = (type: TaskType): void =>
  void Object.assign(form, { type, target: '', num: 1 });

/** A second tap on the target chooses none. */
export function chooseTarget(name: string): void {
  form.target = form.target === name ? '' : name;
}

function getMaxNum(): number {
  const { level } = data.mercenaryGuild;
  return form.type === '狩猎'
    ? mercenaryGuildCfg.maxHuntTarget(level)
    : mercenaryGuildCfg.maxCollectTarget(level);
}

export const numSteps = ['-10', '-1', '+1', '+10', '最小', '最大'];
/**
 * getStep's answer is used as a difference to add, not as the new number.
 */
export const stepNum = (step: string) => changeMercenaryGuildTaskNum(getStep(step, form.num, getMaxNum()));

export function changeMercenaryGuildTaskNum(delta: number): void {
  // The lower bound is applied last, so the number is at least 1 whatever the limit. From 5, a
  // step of -10 gives -5 and ends at 1.
  if (form.type) form.num = Math.max(1, Math.min(form.num + delta, getMaxNum()));
}

export function changeMercenaryGuildTaskGoldRate(delta: number): void {
  if (!form.type) return;
  // Rounding removes binary remainders, which would otherwise pile up with each step: 1.1 + 0.1
  // gives 1.2000000000000002 and becomes 1.2.
  const rate = Number((form.rate + delta).toFixed(1));
  form.rate = Math.max(lowestRate, Math.min(rate, highestRate));
}

/** What one of the target is worth to the guild. */
function getBaseGold(): number {
  const { type, target } = form;
  if (!target) return 0;
  if (type === '采集') return elementCfgs.row(target).gold * mercenaryGuildCfg.gatherRate;
  // A kill is priced at its largest possible drop: up to 2 items of 10 gold and 1 of 50 make 70,
  // before the rank's rate. Without a target the worth is 0, which also stops sendTask.
  const worth = monsterCfgs
    .row(target)
    .items.reduce((sum, { name, maxNum }) => sum + maxNum * elementCfgs.row(name).gold, 0);
  return worth * mercenaryGuildCfg.huntRate[getRank(target)];
}

export const getCommission = (): number => Math.trunc(getBaseGold() * form.num * form.rate);

/** Grade → how likely it takes the order, in percent; none while the order costs nothing. */
export function renderMercenaryGuildTaskRate(): Partial<Record<MercenaryLevel, number>> {
  const commission = getCommission();
  if (commission <= 0) return {};
  const base = Math.trunc(getBaseGold()) * form.num;
  // Compares the offer with what the grade asks. At a rate of 1, a grade asking 2 comes at about
  // 50 percent, and one asking less than 1 is capped at 100.
  const chance = (grade: MercenaryLevel) =>
    Math.min(percentage(commission, base * mercenaryGuildCfg.mercenaryLevels[grade].goldRate), 100);
  return Object.fromEntries(grades.map((grade) => [grade, chance(grade)]));
}

/** Pays the commission, and the best grade that will have it takes the order. */
export function sendTask(): void {
  const gold = getCommission();
  if (gold > data.gold) {
    winMsg(`金币不足，当前持有金币：${formatNumber(data.gold)}，还差：${parseFloat2Fiexd(gold - data.gold)}`);
    return;
  }
  const { type, target, num } = form;
  if (gold <= 0 || !type) return;
  if (!host.confirm('是否确认发布任务？')) return;
  addGold(-gold);
  // The chances come from the form and not from the purse, so paying first doesn't change them.
  const chances = renderMercenaryGuildTaskRate();
  // Each grade from S down makes its own roll, so a lower grade gets only what the higher ones
  // left. With 50 for S and 80 for A, A takes about 40 percent of such orders. If all rolls fail,
  // D takes it, so a paid order is never without a mercenary.
  getOrders().push({
    taskName: `${type}：${target}x${num}`,
    taskType: type,
    targetName: target,
    num: String(num),
    mercenaryLevel: grades.find((grade) => randomNum() <= chances[grade]!) ?? 'D',
    getedNum: 0,
    items: {},
  });
  save();
  close('mercenary-guild-task-win');
  renderOldMercenaryGuildWin();
}

export const isComplete = ({ getedNum, num }: MercenaryTask) => getedNum >= Number(num);

/** A day's work of the mercenaries on every world, and the guild's fee. */
export function mercenaryGuildWorkUpdate(): void {
  // Work doesn't look at the membership level, so orders go on after an unpaid fee has set it to
  // 0.
  for (const orders of Object.values(data.mercenaryGuild.tasks)) orders.forEach(work);
  payMonthlyFee();
}

function work(order: MercenaryTask): void {
  const { taskType, targetName, num, getedNum, items } = order;
  const { effHunt, effCollect } = mercenaryGuildCfg.mercenaryLevels[order.mercenaryLevel];
  const isHunt = taskType === '狩猎';
  // Below 1 the day was in vain.
  const pace = isHunt ? effHunt[getRank(targetName)] : effCollect;
  // Never goes past what is still owed: with 8 of 10 done, a roll of 5 counts as 2. A complete
  // order has 0 left and stays untouched until it is collected.
  const done = Math.min(randomNum(...pace), Number(num) - getedNum);
  if (done <= 0) return;
  const bring = (name: string, count: number) => {
    // Drops of zero leave no entry, so the loot list shows no empty items.
    if (count > 0) items[name] = (items[name] ?? 0) + count;
  };
  if (!isHunt) bring(targetName, done);
  for (const { name, minNum, maxNum } of isHunt ? monsterCfgs.row(targetName).items : []) {
    // Every kill rolls anew: three kills with a drop of 0 to 2 bring between 0 and 6.
    for (let kill = 0; kill < done; kill++) bring(name, randomNum(minNum, maxNum));
  }
  // For a hunt this counts kills, not the items they brought.
  order.getedNum += done;
}

/**
 * Empty when nothing was brought; both callers use that to leave out the sentence about loot.
 */
export const listLoot = ({ items }: MercenaryTask): string =>
  Object.entries(items)
    .map(([name, count]) => `${name}*${count}`)
    .join('、');

/** Takes an order off the list and puts what it brought into the bag. */
function handOver(order: MercenaryTask, text: string): void {
  const orders = getOrders();
  // The order must be in this world's list, which both callers check. For a missing one indexOf
  // gives -1, and splice would remove the last order instead.
  orders.splice(orders.indexOf(order), 1);
  for (const [name, count] of Object.entries(order.items)) addItem(name, count);
  winMsg(text);
  save();
}

export function getMercenaryTaskAward(order: MercenaryTask): void {
  // Once handed over, an order is no longer in the list, so asking again gives nothing.
  if (!isComplete(order) || !getOrders().includes(order)) return;
  const loot = listLoot(order);
  handOver(order, `你发布的【${order.taskName}】任务已被完成，${loot && `你获得了：${loot}`}`);
}

export function cancelMercenaryTask(order: MercenaryTask): void {
  if (!getOrders().includes(order)) return;
  const question = '确定吗？提前终止任务可以领取当前所有收获，但是不会退还佣金';
  if (!host.confirm(question)) return;
  const loot = listLoot(order);
  handOver(order, `你提前终止了发布的【${order.taskName}】任务${loot && `，你获得了：${loot}`}`);
}
