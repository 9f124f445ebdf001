import { host } from '../core/host';
import { msg } from '../core/messages';
import { conf, data } from '../core/record';
import { close, open } from '../core/screen';
import { session } from '../core/session';
import { save } from '../core/store';
import { facilityFunction, homeLevelFacility } from '../core/tables';
import { getNumByAll } from '../items/bag';
import { type Bill, canPay, pay } from '../items/pay';
import { taskOver } from '../tasks/guide';
import { renderMapElements } from '../world/cell';
import { noHome } from './saved';
import type { FacilityEntry } from './types';

/** Home level → what the next one takes. */
export const upLevelNeedItems: readonly Bill[] = [
  { 木材: 10, 纤维: 5, 石头: 5 },
  { 铁锭: 20, 铜锭: 20, 纯净水晶: 5, 魔晶石: 20, 哥布林之心: 3 },
  { 魔力水晶: 5, 魔力之源: 1, 时空碎片: 1 },
  { 赐福神力: 3, 神性结晶: 10 },
  { 弑神之证: 1 },
];

/** Guide tasks for a home of a level. */
const levelTasks: [level: number, task: string][] = [
  [2, '402'],
  [3, '408'],
  [5, '506'],
];

const toEntries = (names: readonly string[]): FacilityEntry[] => names.map((name) => ({ name, level: 1 }));

/** Makes the player's cell the home of this world, which can have only one. */
export function settleHome(): void {
  const { world, location, inDungeon } = data;
  if (inDungeon || world.home.location.length || !host.confirm('是否确认在这里安家？')) return;
  world.home = { ...noHome(), location: [...location], facilitys: toEntries(homeLevelFacility[0]) };
  taskOver('207');
  renderMapElements();
  save();
}

export function openHome(): void {
  arrangeFacilities();
  open('home');
}

/** Facilities that come and go, whatever the level of the home. */
const extraFacilities: [name: string, isThere: () => boolean][] = [
  ['节日商店', () => Object.keys(session.festival?.shop ?? {}).length > 0],
  ['欺诈工作台', () => getNumByAll('欺诈宝石') > 0],
  ['种族周目商店', () => data.orderPoint > 0 && !data.race.challenge],
  ['古神祭坛', () => data.order > 1],
  ['扭曲熔炉', () => data.order > 1],
  ['仪式台', () => data.order > 1],
];

/** All that the home has now, level by level. */
function getFacilities(): string[] {
  const [basic, ...higher] = homeLevelFacility;
  const extra = extraFacilities.filter(([name, isThere]) => !basic.includes(name) && isThere());
  return [...basic, ...extra.map(([name]) => name), ...higher.slice(0, data.world.home.level).flat()];
}

/** The player's order: the last used first, what is new at the end. */
function getOwnOrder(): string[] {
  const offered = getFacilities();
  const known = (data.world.myFacilitys ?? []).map(({ name }) => name);
  return [...new Set([...known, ...offered])].filter((name) => offered.includes(name));
}

function arrangeFacilities(): void {
  data.world.myFacilitys = toEntries(getOwnOrder());
}

const hiddenByOriginal = new Set([
  '镶嵌物仓库',
  '镶嵌台',
  '符文法阵',
  '附魔台',
  '纳米机器',
  '元素实验室',
  '次元金融所',
  '装备打孔器',
  '溶解室',
  '洗涤室',
]);

const isHidden = (name: string) =>
  (data.dlcWorldEnd && name === '次元交易所') || (data.dlcOriginal && hiddenByOriginal.has(name));

/** What the home shows, in the order that the player wants. */
export const getTiles = (): string[] =>
  (conf.homeOrder ? getOwnOrder() : getFacilities()).filter((name) => !isHidden(name));

export function openFacility(name: string): void {
  const others = getOwnOrder().filter((other) => other !== name);
  data.world.myFacilitys = toEntries([name, ...others]);
  facilityFunction.get(name)?.();
}

/** What the next level takes; none for the highest home. */
export const getLevelUpBill = (): Bill | undefined => upLevelNeedItems[data.world.home.level];
export const canUpgradeHome = (): boolean => {
  const bill = getLevelUpBill();
  return bill !== undefined && canPay(bill);
};

export function upgradeHome(): void {
  const { home } = data.world;
  const bill = getLevelUpBill();
  if (!bill || !pay(bill)) return;
  close('home-level-up');
  taskOver('302');
  msg('家升级了！');
  home.level++;
  home.facilitys.push(...toEntries(homeLevelFacility[home.level]));
  for (const [level, task] of levelTasks) if (home.level >= level) taskOver(task);
  arrangeFacilities();
  save();
}
