/*
 * Checks what a player can do at home: settle and upgrade, move things between bag and stores,
 * sleep, light the fire, break down and repair items, and travel by portal. Most tests begin with
 * atHome, which starts a game, settles the player and fills the home store, then call the home
 * functions and read the result from play.data. Costs are often split between bag and store, so
 * both sides are compared. The storage and extractor objects are shared by all tests, and whatever
 * a test depends on in them has to be set first.
 */
import { expect, test } from 'vitest';
import { addMin } from '../src/core/dates';
import { isOpen } from '../src/core/screen';
import { session } from '../src/core/session';
import {
  canUpgradeHome,
  getLevelUpBill,
  getTiles,
  openFacility,
  openHome,
  settleHome,
  upgradeHome,
} from '../src/home/home';
import {
  extractExp,
  extractor,
  getRepairable,
  getRepairCost,
  getResolvable,
  maintainEquip,
  repairEquip,
  resolveItem,
} from '../src/home/machines';
import { getDestinations, portalToHome } from '../src/home/portal';
import { getFireTime, getSleepEffects, lightKitchenFire, sleepInBed } from '../src/home/rest';
import {
  depositItem,
  getStorable,
  getStored,
  openRunesStore,
  openStore,
  sortStore,
  storage,
  storeAll,
  storeExisting,
  takeAllFromStore,
  withdrawItem,
} from '../src/home/storage';
import { addItem, getNumByAll, getNumByBag } from '../src/items/bag';
import { createPiece } from '../src/items/piece';
import type { ElementInstance } from '../src/items/types';
import { leaveDungeon } from '../src/monsters/dungeons';
import { newGame } from './game';

/**
 * Taken from the parameter of newGame, so the scenes accepted here follow that function when it
 * changes. The parameter is optional, hence NonNullable.
 */
type Scene = NonNullable<Parameters<typeof newGame>[0]>;

/** A game whose player stands at home. */
function atHome(scene: Scene = {}, level = 0, store: Record<string, number> = {}) {
  // The home has to be settled before its level and store are set. The stored pieces are created
  // directly, without passing through the bag, so they do not affect its weight or its locks.
  const play = newGame(scene);
  settleHome();
  const { home } = play.data.world;
  home.level = level;
  home.store = Object.entries(store).map(([name, quantity]) => createPiece({ name, quantity }));
  // Filters, the amount per tap and the choice of store would otherwise carry over from the test
  // before.
  Object.assign(storage, { isRunesStore: false, moveNum: 1, type: null, search: '' });
  return play;
}

/** What was said beside the guide's praise. */
const said = (play: ReturnType<typeof newGame>) =>
  play.floating.filter((line) => !line.startsWith('引导任务'));

/**
 * Entries with the same name would overwrite each other, so a stack split into 10 and 2 shows up
 * as 2 and not as 12. Comparisons with a full total therefore also prove that there is a single
 * entry.
 */
const count = (list: ElementInstance[]) =>
  Object.fromEntries(list.map(({ name, quantity }) => [name, quantity]));

test('a world has one home, settled on any cell after a question', () => {
  const play = newGame();
  play.answer(false);
  settleHome();
  expect(play.data.world.home.location).toEqual([]);
  settleHome();
  expect(play.asked).toEqual(['是否确认在这里安家？', '是否确认在这里安家？']);
  expect(play.data.world.home).toMatchObject({ location: [10, 10], level: 0, store: [] });
  // Settling again from another cell must leave the first home where it is.
  play.data.location = [3, 3];
  settleHome();
  expect(play.data.world.home.location).toEqual([10, 10]);
});

test('the home shows what its level, the character and the rule sets give', () => {
  const play = atHome();
  expect(getTiles()).toEqual(['床', '仓库', '镶嵌物仓库']);
  // At level 0 there are three tiles; the five expected after them depend on the character's
  // values and on the gem in the bag. Both are taken back below, before the tiles of level 1 are
  // looked at.
  Object.assign(play.data, { order: 2, orderPoint: 1 });
  addItem('欺诈宝石');
  expect(getTiles().slice(3)).toEqual(['欺诈工作台', '种族周目商店', '古神祭坛', '扭曲熔炉', '仪式台']);
  Object.assign(play.data, { order: 1, orderPoint: 0, bag: [] });
  play.data.world.home.level = 1;
  expect(getTiles()).toContain('工作台');
  // Under this rule set the inlay store is missing from the list.
  play.data.dlcOriginal = true;
  expect(getTiles()).toEqual(['床', '仓库', '工作台', '熔炉', '厨房', '锻造台', '炼金室']);
});

test('what was used last comes first; what went away comes back last', () => {
  const play = atHome({ bag: { 欺诈宝石: 1 } }, 1);
  openHome();
  // Use is remembered even while homeOrder is off. Switching it on later therefore puts the bed
  // first and the kitchen second, ahead of the store.
  openFacility('厨房');
  openFacility('床');
  expect(getTiles().slice(0, 3)).toEqual(['床', '仓库', '镶嵌物仓库']);
  play.conf.homeOrder = true;
  expect(getTiles().slice(0, 3)).toEqual(['床', '厨房', '仓库']);
  play.data.bag = [];
  openHome();
  expect(getTiles()).not.toContain('欺诈工作台');
  // The tile comes back at the end and not at its former place, so its old position must not be
  // remembered after the gem is gone.
  addItem('欺诈宝石');
  expect(getTiles().at(-1)).toBe('欺诈工作台');
});

test('a level takes its materials from the bag first, then from the store, and never without them', () => {
  const play = atHome({ bag: { 木材: 4, 纤维: 5, 石头: 4 } }, 0, { 木材: 9 });
  // One stone is missing, so nothing may happen, not even a partial payment.
  upgradeHome();
  expect([canUpgradeHome(), play.data.world.home.level]).toEqual([false, 0]);
  addItem('石头');
  expect(canUpgradeHome()).toBe(true);
  upgradeHome();
  expect(play.data.world.home.level).toBe(1);
  expect(play.data.world.home.facilitys.map(({ name }) => name)).toContain('工作台');
  // The level costs 10 wood, 5 fibres and 5 stones. The bag gives its 4 pieces of wood first and
  // the store the other 6, which leaves 3 of its 9.
  expect([play.data.bag, count(play.data.world.home.store)]).toEqual([[], { 木材: 3 }]);
  expect(play.log[0]).toContain('家升级了！');
  // Level 5 is the last: there is no bill for a next one, and canUpgradeHome has to cope with
  // that.
  play.data.world.home.level = 5;
  expect([canUpgradeHome(), getLevelUpBill()]).toEqual([false, undefined]);
});

test('a tap moves as many as chosen; the rest stays, and both sides keep one entry of a kind', () => {
  const play = atHome({ bag: { 燧石: 12 } });
  const { weight } = play.data;
  openStore();
  storage.moveNum = 10;
  depositItem(play.held('燧石').id);
  expect({ bag: count(play.data.bag), store: count(getStored()) }).toEqual({
    bag: { 燧石: 2 },
    store: { 燧石: 10 },
  });
  // A split stack becomes two pieces, and they need different ids because deposit and withdrawal
  // find their piece by id.
  expect(getStored()[0].id).not.toBe(play.held('燧石').id);
  // Only 2 are left although 10 are chosen, so a tap moves what there is. They join the 10 already
  // stored instead of forming a second entry.
  depositItem(play.held('燧石').id);
  expect([play.data.bag, count(getStored())]).toEqual([[], { 燧石: 12 }]);
  expect(play.data.weight).toBeLessThan(weight);
  // It takes two taps, 10 and then 2, and the weight has to return to exactly what it was at the
  // start.
  withdrawItem(getStored()[0].id);
  withdrawItem(getStored()[0].id);
  expect({ bag: count(play.data.bag), store: getStored() }).toEqual({ bag: { 燧石: 12 }, store: [] });
  expect(play.data.weight).toBe(weight);
});

test('what is worn or locked stays in the bag, of a stack as much as the lock names', () => {
  const play = atHome({ bag: { 石矛: 2, 木材: 30, 石头: 5, 纤维: 3 } }, 0, { 纤维: 1 });
  const spear = play.equip('石矛');
  // A lock with a number holds back that many, so 20 of the 30 pieces of wood may go. The stone
  // below is locked without a number and stays whole.
  Object.assign(play.held('木材'), { isLock: true, lockNum: 10 });
  Object.assign(play.held('石头'), { isLock: true });
  openStore();
  expect(getStorable().map(({ name }) => name)).toEqual(['石矛', '木材', '纤维']);
  // Moves only what the store already has a kind of, here the 3 fibres that join the 1 in store.
  // Spear and wood wait for storeAll.
  storeExisting();
  expect(count(getStored())).toEqual({ 纤维: 4 });
  const { weight } = play.data;
  storeAll();
  expect(play.data.weight).toBeLessThan(weight);
  expect(count(getStored())).toEqual({ 纤维: 4, 石矛: 1, 木材: 20 });
  expect(play.data.bag.map(({ name, quantity }) => [name, quantity])).toEqual([
    ['石矛', 1],
    ['木材', 10],
    ['石头', 5],
  ]);
  // The worn spear must remain the same object; the one that goes into the store is the spare.
  // What arrives there must not bring the lock along either.
  expect(play.data.bag[0]).toBe(spear);
  expect(getStored().some(({ isLock }) => isLock)).toBe(false);
});

test('the store is searched, sorted as the item table is, and emptied whole', () => {
  const play = atHome({}, 0, { 石矛: 1, 微效治疗药剂: 2, 不存在的东西: 1, 木材: 3 });
  openStore();
  storage.type = '可使用';
  expect(count(getStored())).toEqual({ 微效治疗药剂: 2 });
  storage.type = '装备';
  expect(count(getStored())).toEqual({ 石矛: 1 });
  storage.type = null;
  // The trailing space must not prevent a match.
  storage.search = '木 ';
  expect(count(getStored())).toEqual({ 木材: 3 });
  openStore();
  // Reopening has cleared the search, so the whole store is listed. The item that the table does
  // not know is gone after sorting.
  sortStore();
  expect(getStored().map(({ name }) => name)).toEqual(['木材', '石矛', '微效治疗药剂']);
  // The search narrows only what is shown: everything is taken, not just the wood. The second tap
  // finds an empty store and must not add anything twice.
  storage.search = '木';
  for (let tap = 0; tap < 2; tap++) takeAllFromStore();
  expect([play.data.world.home.store, count(play.data.bag)]).toEqual([
    [],
    { 木材: 3, 石矛: 1, 微效治疗药剂: 2 },
  ]);
});

test('the inlay store takes inlays only, none while the game is saved by hand, and serves every slot', () => {
  const play = atHome({ bag: { 碎裂的红宝石: 3, 木材: 5 } });
  openRunesStore();
  expect(getStorable().map(({ name }) => name)).toEqual(['碎裂的红宝石']);
  storeAll();
  // This store lives in the settings and not in the world's home, whose own store stays empty. The
  // wood is no inlay and stays in the bag.
  expect(count(play.conf.runesStore)).toEqual({ 碎裂的红宝石: 3 });
  expect(play.data.world.home.store).toEqual([]);
  // From here on only taking out is allowed. One inlay comes back to the bag, and both attempts to
  // store it are refused with a single message.
  play.data.dlcHandSave = true;
  withdrawItem(getStored()[0].id);
  depositItem(play.held('碎裂的红宝石').id);
  storeAll();
  expect(said(play)).toEqual(['手动存档DLC开启后不允许将物品存入镶嵌物仓库']);
  expect([getNumByBag('碎裂的红宝石'), count(getStored())]).toEqual([1, { 碎裂的红宝石: 2 }]);
});

test('while the game is saved by hand, what goes into the home store is not saved by itself', async () => {
  const play = atHome({ bag: { 木材: 5 }, is: { dlcHandSave: true } });
  // Puts the full bag on record first. Had storing the wood triggered a save, the record would
  // show an empty bag afterwards.
  await play.save();
  openStore();
  storeAll();
  await play.settle();
  expect(count((await play.stored()).bag)).toEqual({ 木材: 5 });
});

test('a key opens the store from afar, and is spent by then', () => {
  const play = newGame({ bag: { 次元钥匙: 3 } });
  settleHome();
  play.data.location = [1, 1];
  play.use('次元钥匙');
  expect(isOpen('store')).toBe(true);
  // Two of the three keys are left when the store lists the bag, so the key in use can no longer
  // be deposited.
  expect(count(getStorable())).toEqual({ 次元钥匙: 2 });
});

test('a sleep costs hunger and water, and asks before it hurts', () => {
  const play = atHome({ is: { hunger: 40, water: 40, hp: 20 } });
  const shown = (hours: number) =>
    getSleepEffects(hours).map(({ text, isShort }) => text + (isShort ? '!' : ''));
  // An hour costs 4 hunger and 4 water and heals 8 HP, so 8 hours make 32 and 64. In 24 hours the
  // need is 96 against 40 held, and healing turns into a loss, which is shown in full even though
  // it exceeds the 20 HP left.
  expect(shown(8)).toEqual(['-32/40饥饿', '-32/40水分', '+64HP']);
  expect(shown(24)).toEqual(['-96/40饥饿!', '-96/40水分!', '-224/20HP!']);
  const start = play.data.date;
  play.answer(false);
  sleepInBed(24);
  expect(play.asked.at(-1)).toContain('将导致死亡，是否要休息？');
  expect(play.data.date).toEqual(start);
  sleepInBed(1);
  expect(play.data.date).toEqual(addMin(start, 60));
  expect(play.data).toMatchObject({ hunger: 36, hp: 28 });
  expect(session.unspoken).toContain('休息了1小时');
  // Healing is shown only up to the maximum: 5 points are missing, so it is 5 and not 8.
  play.data.hp = play.data.maxHp - 5;
  expect(shown(1)).toContain('+5HP');
});

// The number after the HP is what must be left in the morning. 560 HP are lost in January, which
// leaves 440 of 1000 and exactly 0 of 560, hence the stronger warning. In the last row 100 would
// cover the 96 of an ordinary day, but the night runs into June and costs 920.
test.each([
  ['a hungry one', '2021-01-10', 68, 1000, 440, '可能会导致扣血'],
  ['a weak one', '2021-01-10', 68, 560, 0, '将导致死亡'],
  ['one whom summer finds asleep', '2021-05-31', 100, 1000, 80, '可能会导致扣血'],
])('the bed foretells what a day in it does to %s', (_, day, food, hp, left, warned) => {
  const date = new Date(`${day}T08:00Z`);
  const play = atHome({ is: { date, statusDate: date, maxHp: 1000, hp, hunger: food, water: food } });
  const [, , loss] = getSleepEffects(24);
  // The forecast and the sleep itself are held to the same figure, so a change to the hourly cost
  // has to reach both.
  expect(loss).toEqual({ text: `-${hp - left}/${hp}HP`, isShort: true });
  sleepInBed(24);
  expect(play.asked.at(-1)).toContain(warned);
  expect(play.data.hp).toBe(left);
});

test('who dies in his sleep and wakes up elsewhere has left the house', () => {
  const { data } = atHome();
  openHome();
  // An ordinary sleep comes first, to show that the home stays open unless the sleeper is moved
  // away.
  sleepInBed(1);
  expect(isOpen('home')).toBe(true);
  data.bind = { index: 0, location: [4, 4], race: '巫妖命匣' };
  data.world.nextPoint = [9, 9];
  Object.assign(data, { hp: 1, hunger: 0, water: 0 });
  sleepInBed(1);
  expect([data.location, isOpen('home')]).toEqual([[4, 4], false]);
});

test('who needs no food pays a sleep with health, and never sleeps himself to death', () => {
  const play = atHome({ race: '亡灵族' });
  // The race is copied before it is changed, so the object it came from stays as it was for other
  // readers.
  Object.assign(play.data, { hp: 50, race: { ...play.data.race, noHunger: true } });
  const start = play.data.date;
  expect(getSleepEffects(5)).toEqual([{ text: '-40/50HP', isShort: false }]);
  expect(getSleepEffects(8)).toEqual([{ text: '-64/50HP', isShort: true }]);
  // Without hunger a sleep costs 8 HP an hour, so 8 hours need 64 of the 50 held. This is refused
  // outright with a message, without a question, and no time passes.
  sleepInBed(8);
  expect([said(play), play.data.date]).toEqual([['你的血量不足，休息这么久将导致死亡'], start]);
});

test('a star spirit sleeps for nothing, in the dark too, and is asked nothing', () => {
  const play = atHome({ race: '星灵', is: { hp: 90, maxHp: 100, def: 15, dlcKeepDark: true } });
  play.data.darkTime = play.data.date.getTime();
  // Settling has already asked its question, so the count is taken here and compared with the one
  // after the sleep.
  const asked = play.asked.length;
  expect(getSleepEffects(3)).toEqual([]);
  sleepInBed(3);
  expect(play.asked).toHaveLength(asked);
  // The list of effects is empty, yet the darkness still takes health while the hour count runs.
  expect(play.data.hp).toBeLessThan(90);
});

test('the kitchen fire takes fuel once and burns for an hour', () => {
  const play = atHome({ bag: { 燧石: 2, 树枝: 2, 木材: 5 } });
  // A fire takes 1 flint, 3 branches and 1 piece of wood. With only 2 branches it must take
  // nothing at all, so the flints are still there.
  lightKitchenFire();
  expect(said(play)).toEqual(['树枝不足']);
  expect({ flints: getNumByBag('燧石'), minutes: getFireTime() }).toEqual({ flints: 2, minutes: 0 });
  play.data.world.home.store = [createPiece({ name: '树枝', quantity: 4 })];
  // The second tap finds the fire burning and costs nothing. The 3 branches are the 2 from the bag
  // and 1 of the 4 in store.
  for (let tap = 0; tap < 2; tap++) lightKitchenFire();
  expect([count(play.data.bag), count(play.data.world.home.store)]).toEqual([
    { 燧石: 1, 木材: 4 },
    { 树枝: 3 },
  ]);
  const lit = play.data.date;
  const left = [0, 59, 60].map((minutes) => {
    play.data.date = addMin(lit, minutes);
    return getFireTime();
  });
  expect(left).toEqual([60, 1, 0]);
  // With the last flint.
  lightKitchenFire();
  // The clock stands at the minute the fire went out, so it can be lit again, with the last flint
  // and exactly the 3 branches still in store.
  expect(getFireTime()).toBe(60);
});

test('things become dust, as many as there are; what is locked, worn or worthless does not', () => {
  const play = atHome({ bag: { 微效治疗药剂: 7, 木材: 9, 石矛: 1, 虚空粉尘: 1, 水: 1 } });
  play.equip('石矛');
  // The 4 pieces of wood beyond the locked number are not offered either, unlike in the store,
  // where the surplus may go.
  Object.assign(play.held('木材'), { isLock: true, lockNum: 5 });
  expect(getResolvable().map(({ name }) => name)).toEqual(['微效治疗药剂']);
  // Ten are asked for and seven are there, so 7 give 70 dust, which joins the 1 already in the
  // bag.
  resolveItem(play.held('微效治疗药剂').id, 10);
  expect(getNumByBag('虚空粉尘')).toBe(71);
  expect(said(play)).toEqual(['分解[微效治疗药剂]*7，获得[虚空粉尘]*70']);
});

test('each repair doubles the price of the next, until the piece is oiled', () => {
  const play = atHome({ bag: { 石矛: 1, 草甲: 1, '技能石：重拳': 1, 虚空粉尘: 5 } }, 0, { 虚空粉尘: 10 });
  // Even a worn skill stone is not offered for repair, and neither is the armour, which has lost
  // nothing.
  play.held('技能石：重拳').endurance = 1;
  const spear = play.held('石矛');
  // 9 points are missing at 1 dust each, so the first repair costs 9: the 5 in the bag and 4 from
  // the store, which leaves 6.
  Object.assign(spear, { fixNeedDust: 1, endurance: 11, maxEndurance: 20 });
  expect(getRepairable()).toEqual([spear]);
  repairEquip(spear.id);
  expect(spear.endurance).toBe(20);
  expect({
    inBag: getNumByBag('虚空粉尘'),
    inAll: getNumByAll('虚空粉尘'),
    dearest: play.data.maxUseVoidDust,
  }).toEqual({ inBag: 0, inAll: 6, dearest: 9 });
  expect(said(play)).toEqual(['你消耗9个粉尘，修复了[石矛]9点耐久度']);
  spear.endurance = 11;
  // The same 9 points now cost 2 dust each. The 6 that are left do not pay for 18, so the spear
  // stays at 11.
  expect(getRepairCost(spear)).toBe(18);
  repairEquip(spear.id);
  maintainEquip(spear.id);
  expect(said(play).slice(1)).toEqual(['虚空粉尘数量不足', '装备保养油不足']);
  expect(spear.endurance).toBe(11);
  addItem('装备保养油');
  maintainEquip(spear.id);
  // The oil brings the price back to 1 dust a point. It does not mend anything: the 9 points are
  // still missing.
  expect({ price: getRepairCost(spear), oil: getNumByBag('装备保养油') }).toEqual({ price: 9, oil: 0 });
});

// Infinity stands for taking the whole stack. Having pieces left is not enough to keep the item
// chosen: 5 left after a tap for 10 and 1 left after a tap for 1 both clear it, while 14 left keep
// it.
test.each([
  [7, Number.POSITIVE_INFINITY, 7, false],
  [15, 10, 10, false],
  [15, 1, 1, true],
  [2, 1, 1, false],
])('of %d pieces, a tap for %d turns %d into experience', (held, num, spent, staysChosen) => {
  const play = atHome({ bag: { 木材: held } });
  extractor.chosen = play.held('木材').id;
  extractExp(num);
  expect(said(play)[0]).toBe(`分解木材*${spent}，获得经验${spent * 30}`);
  expect([getNumByBag('木材'), extractor.chosen !== '']).toEqual([held - spent, staysChosen]);
});

/** At a home with a portal, with another home at 7,7 of the next world. */
function withTwoHomes(dust: number) {
  const play = atHome({ bag: { 时空粉尘: dust } }, 3);
  const { data } = play;
  data.world.nextPoint = [9, 9];
  // Only the top level is copied here, so both homes share their store and facility lists; the
  // rest of the second world is a deep clone.
  const home = { ...data.world.home, location: [7, 7] as [number, number], level: 2 };
  data.worlds[1] = {
    ...structuredClone(data.world),
    name: '远方',
    home,
    nextPoint: [2, 2],
    prePoint: [1, 1],
  };
  data.maps[1] = { ...data.maps[0], name: '远方' };
  return play;
}

test('the portal leads to the homes of other worlds, for a fare', () => {
  const play = withTwoHomes(1);
  const { data } = play;
  expect(getDestinations().map(({ label }) => label)).toEqual(['传送：远方的2级家(时空粉尘：1/1)']);
  const start = data.date;
  // Travel takes 30 minutes and the single dust, so the way back fails and the player stays in
  // world 1.
  getDestinations()[0].go();
  expect(data).toMatchObject({ worldIndex: 1, location: [7, 7], date: addMin(start, 30) });
  portalToHome(0);
  expect(said(play).at(-1)).toBe('时空粉尘不足');
  expect(data.worldIndex).toBe(1);
});

test('the portal leads to a known dungeon, for a shard each time', () => {
  const play = atHome({ bag: { 时空碎片: 1 } }, 3);
  play.data.world.nextPoint = [9, 9];
  play.data.dungeon = ['深渊'];
  // The entry is kept and used twice. Its second use is refused, so the shard has to be checked on
  // each trip and not when the list is built.
  const [dungeon] = getDestinations();
  dungeon.go();
  expect([play.data.inDungeon, getNumByBag('时空碎片')]).toEqual([true, 0]);
  leaveDungeon();
  dungeon.go();
  expect([play.data.inDungeon, said(play).at(-1)]).toEqual([false, '时空碎片不足']);
});

test.each([0, 1])('who dies on arrival and returns to a box in world %d is not carried home', (index) => {
  const { data } = withTwoHomes(1);
  data.bind = { index, location: [4, 4], race: '巫妖命匣' };
  // With 1 HP and no food, the half hour of travel is deadly. The return to the box then decides
  // world and cell, even when it lies in the other world, and the portal must not move the player
  // to 7,7 afterwards.
  Object.assign(data, { hp: 1, hunger: 0, water: 0 });
  portalToHome(1);
  expect(data).toMatchObject({ worldIndex: index, location: [4, 4], bind: null });
});
