import { expect, test } from 'vitest';
import { addAttrPoint } from '../src/character/level';
import { unlockRace } from '../src/character/race';
import { tasks } from '../src/core/tables';
import { forgeItem } from '../src/home/forge';
import { settleHome, upgradeHome } from '../src/home/home';
import { addElementalMaterial, harmoniseElements, laboratory } from '../src/home/laboratory';
import { sleepInBed } from '../src/home/rest';
import { depositItem, openRunesStore, openStore, storage } from '../src/home/storage';
import { discardItem, toggleItemLock } from '../src/items/discard';
import { selectEquip } from '../src/items/equip';
import { setQuickSlot } from '../src/items/quickSlots';
import { rubbish } from '../src/items/tidy';
import { toggleNight } from '../src/system/display';
import { sellExchangeItem } from '../src/trade/exchange';
import { addMapFlag } from '../src/world/atlas';
import { selectExplosive } from '../src/world/explosives';
import { exploreCell } from '../src/world/gather';
import { newGame } from './game';

type Play = ReturnType<typeof newGame>;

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
};

const brew = (play: Play) => {
  laboratory.mixture = [];
  for (const [name, num] of Object.entries({ 石头: 10, 红水晶: 2, 魔晶石: 1 })) {
    for (let i = 0; i < num; i++) addElementalMaterial(play.held(name).id);
  }
  harmoniseElements();
};

const store = (play: Play, name: string) => {
  storage.moveNum = 1;
  depositItem(play.held(name).id);
};

const names = (list: { name: string }[]) => list.map(({ name }) => name);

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
  ['what is sold', (play) => sellExchangeItem(play.held('木材').id, 9), ({ data }) => data.gold],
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
      addMapFlag(true);
    },
    ({ data }) => data.world.mapFlags,
  ],
  ['a setting', toggleNight, ({ conf }) => conf.darkModel],
])('%s is kept when the page is killed two seconds later', async (_what, act, look, prepare) => {
  const play = newGame({ terrain: '海洋', bag });
  // A guide task would save on its own.
  Object.assign(play.data, {
    attrPoint: 5,
    hunger: 50,
    forgeRecipes: ['利齿匕首'],
    overTask: [...tasks.keys()],
  });
  await play.save();
  await play.reload();
  prepare?.(play);
  await play.settle(3000);
  const before = JSON.stringify(look(play));
  act(play);
  const after = JSON.stringify(look(play));
  expect(after).not.toBe(before);
  await play.settle(2500);
  await play.reload({ killed: true });
  expect(JSON.stringify(look(play))).toBe(after);
});
