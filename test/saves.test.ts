/*
 * Checks that what a player does reaches storage without a further tap. The table-driven test acts
 * in a saved and reloaded game, waits, kills the page, and expects the reloaded game to show what
 * was seen right after the act. The two longer tests share expectStored, which runs a chain of
 * acts in one game and compares the record in memory with the stored one after each. Both ways
 * first make sure that the act changed something, since an idle act would otherwise pass.
 */
import { expect, test } from 'vitest';
import { addSerf, cancelFarmGrid, plantFarmGrid, renderPlantSelect } from '../src/areas/farms';
import { safeAreaAttrs } from '../src/areas/land';
import { emptyFarm } from '../src/areas/saved';
import { depositToWarehouse, transferToBag } from '../src/areas/warehouse';
import { addAttrPoint } from '../src/character/level';
import { unlockRace } from '../src/character/race';
import { checkAchievement, claimAchievement } from '../src/codex/achievements';
import { createEduRole } from '../src/companion/companion';
import { driveEduAway, giveFood, giveItem, present, qixiRecite } from '../src/companion/talk';
import type { EduRole } from '../src/companion/types';
import { here } from '../src/core/record';
import { session } from '../src/core/session';
import { rituals, tasks } from '../src/core/tables';
import { createTemple } from '../src/deities/temples';
import { buyDeityGood, getDeityGoods, refuseOracleTask } from '../src/deities/worship';
import { leaveMercenaryGuild, toMercenaryGuildMember } from '../src/guilds/membership';
import {
  cancelMercenaryTask,
  chooseTarget,
  createMercenaryGuildTask,
  getOrders,
  renderTargetByTaskType,
  sendTask,
} from '../src/guilds/orders';
import { buyMerchantGuildItem } from '../src/guilds/shops';
import { make } from '../src/home/crafting';
import { forgeItem } from '../src/home/forge';
import { settleHome, upgradeHome } from '../src/home/home';
import { addElementalMaterial, harmoniseElements, laboratory } from '../src/home/laboratory';
import { extractExp, extractor, repairEquip, resolveItem } from '../src/home/machines';
import { sleepInBed } from '../src/home/rest';
import { dissolveEquip, renameEquip, temperEquip, washEquip } from '../src/home/rooms';
import { depositItem, openRunesStore, openStore, storage } from '../src/home/storage';
import { addItem } from '../src/items/bag';
import { destroyClutter } from '../src/items/clutter';
import { discardItem, pickUpLosts, rubbish } from '../src/items/discard';
import { startEnchant } from '../src/items/enchant';
import { selectEquip } from '../src/items/equip';
import { toggleItemLock } from '../src/items/locks';
import { setQuickSlot } from '../src/items/quickSlots';
import { inlayEquip } from '../src/items/runeWords';
import { addHoleByCrystal } from '../src/items/sockets';
import { sortBag } from '../src/items/tidy';
import { sacrificeAtAltar } from '../src/oldgods/altar';
import { inspirationStruck } from '../src/oldgods/inspiration';
import { atkCthulhuGod, cthulhuGodBelief, cthulhuGodGrace, startRitual } from '../src/oldgods/rituals';
import { acceptNpcTask, finishNpcTask, refuseNpcTask } from '../src/residents/errands';
import { createNewNpc } from '../src/residents/people';
import { sellNpcItem } from '../src/residents/trade';
import { toggleNight } from '../src/system/display';
import { getGuideTaskAward } from '../src/tasks/guide';
import { buyExchangeGood, openExchange, sellExchangeItem } from '../src/trade/exchange';
import { buyWanderingMerchantGood } from '../src/trade/pointShops';
import { changeStockDealCount, confirmStockDeal, openStockDeal } from '../src/trade/stock';
import { addMapFlag } from '../src/world/atlas';
import { selectExplosive } from '../src/world/explosives';
import { exploreCell } from '../src/world/gather';
import { newGame, type Play } from './game';

/**
 * Serves the cases of the table test, each in its own game, so the amounts have to cover one case
 * at a time: brew uses 10 of the 20 石头, both 红水晶 and the one 魔晶石.
 */
const bag = {
  烤肉: 2,
  石矛: 2,
  木材: 50,
  纤维: 5,
  石头: 20,
  红水晶: 2,
  魔晶石: 1,
  碎裂的红宝石: 1,
  魔晶炸药: 1,
  尖牙: 5,
  铁片: 5,
  铜锭: 1,
  神性结晶: 9,
  神圣重锤: 1,
  la: 1,
  肉: 9,
  虚空粉尘: 999,
};

const brew = (play: Play) => {
  // The mixture is kept in a module and not in the game's record, so whatever lies in it has to go
  // first.
  laboratory.mixture = [];
  for (const [name, num] of Object.entries({ 石头: 10, 红水晶: 2, 魔晶石: 1 })) {
    for (let i = 0; i < num; i++) addElementalMaterial(play.held(name).id);
  }
  harmoniseElements();
};

/**
 * Which store takes the piece isn't said here: the cases open the one or the other in their last
 * entry. depositItem gets no number either, and relies on `moveNum`.
 */
const store = (play: Play, name: string) => {
  storage.moveNum = 1;
  depositItem(play.held(name).id);
};

/**
 * The three calls share the open deal: only the first names the firm, and confirmStockDeal takes
 * no arguments, so the count has to be raised between them.
 */
const buyCoupon = () => {
  openStockDeal('购买', '海产商会');
  changeStockDealCount('+1');
  confirmStockDeal();
};

/**
 * Looked up at every use and not kept, because the game is reloaded between the act and the last
 * look.
 */
const spear = (play: Play) => play.held('石矛');
/**
 * Boils a bag down to entries such as 木材*50. The order of the list still counts in the comparison.
 */
const names = (list: { name: string; quantity: number }[]) =>
  list.map(({ name, quantity }) => `${name}*${quantity}`);

/** What is done, how, where it shows, and what went before. */
test.each<[string, (play: Play) => unknown, (play: Play) => unknown, ((play: Play) => unknown)?]>([
  ['time', exploreCell, ({ data }) => data.date],
  ['a meal', (play) => play.use('烤肉'), ({ data }) => [data.hunger, names(data.bag)]],
  ['what is worn', (play) => play.use('石矛'), ({ data }) => data.weapon?.name],
  ['another set of equipment', () => selectEquip(1), ({ data }) => data.weapon, (play) => play.use('石矛')],
  ['a spent point', () => addAttrPoint('atk'), ({ data }) => [data.atk, data.attrPoint]],
  [
    'the turn of a fight',
    (play) => play.hit(),
    ({ data }) => data.battleMonster?.hp,
    (play) => play.fight('狼'),
  ],
  ['an unlocked race', () => unlockRace('精灵', ''), ({ conf }) => conf.races],
  ['a learnt mixture', brew, ({ conf }) => conf.elementalRecipes],
  ['an enchantment', (play) => startEnchant(spear(play).id), (play) => spear(play).enhancements],
  ['a socket', (play) => addHoleByCrystal(spear(play).id), (play) => spear(play).hole],
  [
    'an inlaid rune',
    (play) => inlayEquip(spear(play).id, ['la']),
    (play) => spear(play).hole,
    (play) => {
      spear(play).hole = [null];
    },
  ],
  ['a tempered piece', (play) => temperEquip(spear(play).id), (play) => spear(play).temperNum],
  [
    'a repair',
    (play) => repairEquip(spear(play).id),
    (play) => spear(play).endurance,
    (play) => Object.assign(spear(play), { endurance: 20 }),
  ],
  [
    'what was turned into experience',
    (play) => {
      // extractExp is told just the number; the piece it works on comes from `chosen`.
      extractor.chosen = play.held('木材').id;
      extractExp(9);
    },
    ({ data }) => [data.exp, names(data.bag)],
  ],
  ['what was ground to dust', (play) => resolveItem(spear(play).id, 1), ({ data }) => names(data.bag)],
  ['a cooked meal', () => make('烤肉', { level: -1, need: '厨房' }), ({ data }) => names(data.bag)],
  ['a forged piece', () => forgeItem('利齿匕首'), ({ data }) => names(data.bag)],
  [
    'a stored gem',
    (play) => store(play, '碎裂的红宝石'),
    ({ conf, data }) => [names(conf.runesStore), names(data.bag)],
    openRunesStore,
  ],
  [
    'what is put into the store',
    (play) => store(play, '木材'),
    ({ data }) => data.world.home.store,
    openStore,
  ],
  ['a home', settleHome, ({ data }) => data.world.home.location],
  ['a better home', upgradeHome, ({ data }) => data.world.home.level, settleHome],
  ['a night in bed', () => sleepInBed(8), ({ data }) => data.date, settleHome],
  ['what is laid down', (play) => discardItem(play.held('木材').id, 9), ({ data }) => data.world.mapElements],
  [
    'a buried explosive',
    (play) => selectExplosive(play.held('魔晶炸药').id, 1),
    ({ data }) => data.buryExplosive,
  ],
  [
    'what is picked up',
    pickUpLosts,
    ({ data }) => names(data.bag),
    (play) => discardItem(play.held('木材').id, 9),
  ],
  [
    'what is bought',
    ({ data }) => {
      // Relies on openExchange having run as the preparation, which has to leave at least one
      // offer.
      const { merchant, name } = data.world.exchange!.buyList[0];
      buyExchangeGood(merchant, name, 1);
    },
    ({ data }) => [names(data.bag), data.gold],
    openExchange,
  ],
  ['what is sold', (play) => sellExchangeItem(play.held('木材').id, 9), ({ data }) => data.gold],
  ['a coupon', buyCoupon, ({ data }) => [data.stock, data.gold]],
  [
    'a deal with a resident',
    (play) => sellNpcItem(play.data.world.npcs![0].id, play.held('木材').id, 9),
    ({ data }) => [data.gold, data.world.npcs![0].gold],
    (play) => {
      play.data.world.npcs![0].gold = 100;
    },
  ],
  ['the award of a task', () => getGuideTaskAward(tasks.get('204')!), ({ data }) => data.getAwardTask],
  [
    'a lock',
    (play) => toggleItemLock(play.held('木材').id),
    ({ data }) => data.bag.map(({ isLock }) => isLock),
  ],
  ['a mark as rubbish', () => rubbish('木材'), ({ data }) => data.rubbish],
  ['a quick slot', () => setQuickSlot(0, '烤肉'), ({ data }) => data.ks],
  [
    'a note on the map',
    (play) => {
      play.answer('矿');
      addMapFlag(here());
    },
    ({ data }) => data.world.mapFlags,
  ],
  [
    'a poem',
    ({ data }) => qixiRecite(data.edu!),
    ({ data }) => [data.maxSan, data.edu!.qixiGet],
    ({ data }) => Object.assign(data, { maxSan: 90, edu: createEduRole() }),
  ],
  ['a setting', toggleNight, ({ conf }) => conf.darkModel],
])('%s is kept when the page is killed two seconds later', async (_what, act, look, prepare) => {
  const play = newGame({ terrain: '海洋', bag });
  // A guide task would save on its own.
  Object.assign(play.data, {
    attrPoint: 5,
    hunger: 50,
    gold: 1e6,
    variationNum: 1,
    forgeRecipes: ['利齿匕首'],
    overTask: [...tasks.keys()],
  });
  await play.save();
  await play.reload();
  prepare?.(play);
  // Lets a save that the preparation set off pass; otherwise it might write the act along with it
  // and hide a missing save.
  await play.settle(3000);
  // look may return live parts of the game. Without copies the act could change `before` as well,
  // and the comparison would hold an object against itself.
  const before = structuredClone(look(play));
  // Nothing is awaited, so the change has to show as soon as the act returns.
  act(play);
  const after = structuredClone(look(play));
  expect(after).not.toEqual(before);
  await play.settle(2500);
  // Nothing more is to be written on the way out: what comes back was stored during the wait
  // above.
  await play.reload({ killed: true });
  expect(look(play)).toEqual(after);
});

/** Each act changes the game, and is stored soon without another tap. */
async function expectStored(play: Play, acts: Record<string, () => unknown>) {
  // A guide task would save on its own.
  play.data.overTask = [...tasks.keys()];
  await play.save();
  // stringify drops keys that are undefined, so `worlds` is left out here, and the stored record
  // has to lack it too. As texts are compared, the order of the keys matters as well.
  const look = () => JSON.stringify({ ...play.data, worlds: undefined });
  let before = look();
  for (const [what, act] of Object.entries(acts)) {
    act();
    await play.settle(2000);
    // Read after the wait, so it includes what timers changed meanwhile. `what` names the act in a
    // failure.
    const after = look();
    expect(after, what).not.toBe(before);
    expect(JSON.stringify(await play.stored()), what).toBe(after);
    // The next act is measured against this state: the acts build on one another, and their order
    // matters.
    before = after;
  }
}

test('each deal with guilds, gods and merchants is written without another tap', async () => {
  const azan = '古神·阿赞';
  const play = newGame({ bag: { 魔虫胃袋: 1 }, is: { gold: 1e6, worldPower: 9 } });
  // So the altar's points are his own.
  play.data.race.challenge = true;
  play.data.cthulhuData.gods[azan] = { interest: 20, belief: false, summon: null };
  for (const [name, num] of Object.entries(rituals.get('阿赞的献祭仪式')!.need)) addItem(name, num);
  await expectStored(play, {
    // The order is placed between joining and leaving, and its end cancels the first one that
    // getOrders lists. The grace is asked for after belief and ritual have changed the god's
    // standing.
    membership: () => toMercenaryGuildMember(2),
    'an order': () => {
      // The four calls build up one order between them: sendTask gets no arguments and sends what
      // the others chose.
      createMercenaryGuildTask();
      renderTargetByTaskType('采集');
      chooseTarget('木材');
      sendTask();
    },
    'its end': () => cancelMercenaryTask(getOrders()[0]),
    'a purchase from a guild': () => buyMerchantGuildItem('牧草', 1),
    'the end of membership': leaveMercenaryGuild,
    'a new belief': () => cthulhuGodBelief(azan),
    'a ritual': () => startRitual('阿赞的献祭仪式'),
    'a grace': () => cthulhuGodGrace(azan),
    'a sacrifice': () => sacrificeAtAltar(play.held('魔虫胃袋').id),
    'the offers of the day': openExchange,
    'a purchase for points': () => buyWanderingMerchantGood({ name: '牵引卷轴', point: 1 }, 1),
    'an achievement': () => {
      play.data.luck = 20;
      checkAchievement();
    },
    'its reward': () => claimAchievement('背包不够用啊'),
    'an inspiration': () => {
      session.inspired = true;
      inspirationStruck();
    },
    'an attack on a god': () => atkCthulhuGod(azan),
  });
});

test('what is done with companion, residents, temple, farm and gear is written without another tap', async () => {
  // Several acts draw on the same stock, so the amounts have to last for the whole chain: of the
  // nine 草药 the errand needs 1, a plot is sown, and the warehouse still has to find some.
  const bag = { 烤肉: 1, 石头: 9, 草药: 9, 石矛: 3, 草甲: 1, 欺诈宝石: 1, 洗涤灵泉: 1, 溶解药水: 1 };
  const play = newGame({ bag, is: { serfs: 2 } });
  // Held for the whole test, which is possible because nothing here reloads the game.
  const { data } = play;
  data.temples = { 0: { '10,10': createTemple('水之女神', 0) } };
  data.deitys.水之女神 = { godFavor: 5000, belief: 5000 };
  data.edu = { ...createEduRole(), isInit: false, friendliness: 900, hunger: 50 };
  data.world.home.location = [10, 10];
  // Two residents, since the first one's errand is used up by its reward and the refusal needs
  // another.
  const [npc, other] = [1, 2].map(() => createNewNpc('猎人', { hasLoopTask: true }));
  // Replaces the errand's own goal by one that the bag meets at once: 1 草药 of 9.
  Object.assign(npc.task, { target: '草药', need: 1, geted: false });
  Object.assign(data.world, { npcs: [npc, other], npcDate: '1000-03-01' });
  const built = { buildedDay: 1, needDay: 1, buildEnd: true };
  // Stands there finished, with an empty farm, so that the serf and the sowing need no building
  // first.
  safeAreaAttrs().allBuild.农场 = { ...built, name: '农场', farmData: emptyFarm() };
  const give = (name: string, hand: (edu: EduRole) => void) => {
    // giveFood and giveItem get the companion alone; what is handed over is read from `present`.
    present.id = play.held(name).id;
    hand(data.edu!);
  };
  // The gifts and the farewell need `data.edu`, so she may not be driven away before the end.
  await expectStored(play, {
    'a meal for her': () => give('烤肉', giveFood),
    'a present': () => give('石头', giveItem),
    'an errand': () => acceptNpcTask(npc.id),
    'its reward': () => finishNpcTask(npc.id),
    'a refusal': () => refuseNpcTask(other.id),
    'a purchase in a temple': () => buyDeityGood(getDeityGoods(data.temples[0]['10,10']!)[0], 1),
    'a refused oracle': refuseOracleTask,
    'a serf at work': () => addSerf('农场'),
    'a sown plot': () => {
      // plantFarmGrid is told the crop and its source but no plot: it goes by the farm and plot
      // chosen just before, number 0, which the next act clears.
      renderPlantSelect('农场', 0);
      plantFarmGrid('草药', '背包');
    },
    'a cleared plot': () => cancelFarmGrid('农场', 0),
    'what the warehouse takes': () => depositToWarehouse('草药'),
    'what it gives': () => transferToBag('草药'),
    'a new name': () => renameEquip(spear(play).id, '小刀'),
    'a washed piece': () => washEquip(spear(play).id),
    'a dissolved piece': () => dissolveEquip(play.held('草甲').id),
    'what is destroyed': () => destroyClutter('背包', '石矛', 1),
    'a sorted bag': sortBag,
    'a farewell': () => driveEduAway(data.edu!),
  });
});
