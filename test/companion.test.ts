import { expect, test } from 'vitest';
import { createEduRole, hasAmulet, passCompanionTime } from '../src/companion/companion';
import { refineEdu } from '../src/companion/ending';
import {
  driveEduAway,
  getPresents,
  giveFood,
  giveItem,
  openEduFoodChoice,
  openEduGiftChoice,
  present,
  qixiRecite,
  renderEdu,
  talkToEdu,
  toggleEduFollow,
} from '../src/companion/talk';
import type { EduRole } from '../src/companion/types';
import { addMin } from '../src/core/dates';
import { confirmSay, nextPage } from '../src/core/messages';
import { isOpen } from '../src/core/screen';
import { session } from '../src/core/session';
import { eduSays } from '../src/core/tables';
import { die } from '../src/death/death';
import { addItem, getNumByBag } from '../src/items/bag';
import { renderMapElements } from '../src/world/cell';
import { timeLapses } from '../src/world/clock';
import { newGame } from './game';

type Scene = Parameters<typeof newGame>[0];

/** A game in which she lives at the player's home and knows him already. */
function withCompanion(her: Partial<EduRole> = {}, scene: Scene = {}) {
  const play = newGame(scene);
  play.data.world.home.location = [10, 10];
  const likeFood = ['浆果', '烤肉', '鱼汤'];
  const hateFood = ['鱼', '肉', '蘑菇', '羊肉', '螃蟹'];
  const edu = { ...createEduRole(), isInit: false, likeFood, hateFood, ...her };
  play.data.edu = edu;
  return { play, edu };
}

const said = () => session.say.pages;
/** Reads the open dialogue to its end, with whatever follows from that. */
function readOn() {
  const pages = said();
  while (session.say.page < pages.length - 1) nextPage();
  confirmSay();
  return pages;
}

function feed(edu: EduRole, name: string) {
  openEduFoodChoice(edu);
  present.id = getPresents().find((piece) => piece.name === name)?.id ?? '';
  giveFood(edu);
}
function give(edu: EduRole, name: string) {
  if (!getNumByBag(name)) addItem(name);
  openEduGiftChoice();
  present.id = getPresents().find((piece) => piece.name === name)?.id ?? '';
  giveItem(edu);
}

test('the seal brings a stranger, who stays once she has been heard out', () => {
  const play = newGame({ bag: { 神秘印记: 2 } });
  play.data.world.home.location = [10, 10];
  play.use('神秘印记');
  const { edu } = play.data;
  expect(new Set([...edu!.likeFood, ...edu!.hateFood]).size).toBe(8);
  renderEdu();
  expect(isOpen('edu-win')).toBe(false);
  expect(said()[0]).toBe(`你……你好，我叫${edu!.name}`);
  readOn();
  expect(isOpen('edu-win')).toBe(true);
  play.use('神秘印记');
  expect(play.floating).toContain('你无法使用这件物品');
  expect(getNumByBag('神秘印记')).toBe(1);
});

test.each([
  ['no more than she needs', '肉干', { hunger: 80, water: 50 }, { hunger: 80, friendliness: 498 }, 'notFood'],
  ['no more than she can drink', '水', { hunger: 50, water: 80 }, { water: 80 }, 'notWater'],
  [
    'a soup fills both, and is liked',
    '鱼汤',
    { hunger: 80, water: 50 },
    { hunger: 100, water: 100, friendliness: 503, knowLike: ['鱼汤'] },
    'likeFood',
  ],
  [
    'what she hates costs more than it is worth',
    '肉',
    { hunger: 9, water: 50, friendliness: 105 },
    { hunger: 100, water: 50, friendliness: 95, knowHate: ['肉'] },
    'hateFood',
  ],
] as const)('%s', (_, food, her, after, occasion) => {
  const { edu } = withCompanion({ friendliness: 498, ...her }, { bag: { [food]: 1 } });
  feed(edu, food);
  expect(edu).toMatchObject(after);
  const band = edu.friendliness > 500 ? '友好' : edu.friendliness > 100 ? '一般' : '冷漠';
  expect(eduSays.get(band)![occasion]).toContain(said()[0]);
  expect(getNumByBag(food)).toBe(occasion.startsWith('not') ? 1 : 0);
});

test('the meal that drives her away closes her window', () => {
  const { play, edu } = withCompanion({ friendliness: 9, hunger: 50 }, { bag: { 肉: 1 } });
  renderEdu();
  feed(edu, '肉');
  expect(said()[0]).toContain('不见了');
  expect([play.data.edu, isOpen('edu-win')]).toEqual([null, false]);
});

test('who needs neither is offered nothing; an empty hand is pointed out', () => {
  const { play, edu } = withCompanion({ hunger: 80, water: 80 });
  openEduFoodChoice(edu);
  expect(isOpen('edu-items-win')).toBe(false);
  edu.hunger = 79;
  openEduFoodChoice(edu);
  expect(getPresents()).toEqual([]);
  giveFood(edu);
  expect(play.floating).toContain('请选择要赠送的食物');
});

test('she takes one ring, and keeps what is locked or worn out of reach', () => {
  const { play, edu } = withCompanion({}, { bag: { 石矛: 1, 纤维: 5 } });
  play.equip('石矛');
  play.held('纤维').isLock = true;
  openEduGiftChoice();
  expect(getPresents()).toEqual([]);
  edu.items = ['草编戒指'];
  give(edu, '草编戒指');
  expect(said()).toEqual(['你已经送过草编戒指给我了']);
  expect(getNumByBag('草编戒指')).toBe(1);
});

test.each([
  [801, 1801],
  [800, 800],
])('chocolate at a friendliness of %i makes it %i, once', (before, after) => {
  const { edu } = withCompanion({ friendliness: before });
  give(edu, '巧克力');
  expect(edu.friendliness).toBe(after);
  edu.friendliness = 900;
  give(edu, '巧克力');
  expect(edu.friendliness).toBe(900);
});

test('the poem makes a mind whole', () => {
  const { play, edu } = withCompanion({ over: true }, { is: { maxSan: 60 } });
  qixiRecite(edu);
  expect([edu.qixiGet, play.data.maxSan]).toEqual([true, 100]);
});

test('hours make her hungry, in summer thirsty twice as fast; days without a word cost friendliness', () => {
  const { play, edu } = withCompanion();
  const start = new Date(Date.UTC(1000, 6, 1, 8));
  Object.assign(edu, { eatDay: start, sayDay: start });
  const at = (minutes: number) => {
    play.data.date = addMin(start, minutes);
    passCompanionTime();
    return [edu.hunger, edu.water, edu.friendliness];
  };
  expect(at(59)).toEqual([100, 100, 200]);
  expect(at(120)).toEqual([98, 96, 200]);
  expect(at(24 * 60)).toEqual([76, 52, 200]);
  expect(at(24 * 60 + 1)).toEqual([76, 52, 199]);
  expect(at(30 * 60)[2]).toBe(199);
  talkToEdu(edu);
  expect(at(49 * 60)[2]).toBe(199);
});

test('she asks once for food and for water, never into a dialogue, and is found dead when nobody came', () => {
  const { play, edu } = withCompanion({ hunger: 40, water: 40 });
  renderMapElements();
  expect(said()).toEqual(['肚子饿了……']);
  renderMapElements();
  expect(edu.saidNeedWater).toBe(false);
  readOn();
  renderMapElements();
  expect(said()).toEqual(['好渴……']);
  readOn();
  addItem('烤肉');
  feed(edu, '烤肉');
  readOn();
  edu.hunger = 40;
  renderMapElements();
  expect(said()).toEqual(['肚子饿了……']);
  play.data.location = [3, 3];
  edu.hunger = 0;
  renderMapElements();
  expect(play.data.edu).toBe(edu);
  play.data.location = [10, 10];
  renderMapElements();
  expect(said()).toEqual([`你发现了${edu.name}的尸体，她似乎已经饿死了`]);
  expect(play.data.edu).toBeNull();
});

test('she comes along once she is close, asked with care the first time, and is left only at home', () => {
  const { play, edu } = withCompanion({ friendliness: 800 });
  toggleEduFollow(edu);
  expect(said()).toEqual(['抱歉，我太弱了，不想拖累你']);
  edu.friendliness = 801;
  play.answer(false, true);
  toggleEduFollow(edu);
  expect(edu.follow).toBeNull();
  toggleEduFollow(edu);
  expect(readOn()).toHaveLength(7);
  play.data.location = [3, 3];
  toggleEduFollow(edu);
  expect(play.floating).toContain('只能在家里取消跟随');
  play.data.location = [10, 10];
  toggleEduFollow(edu);
  expect(edu.follow).toBe(false);
  toggleEduFollow(edu);
  expect(readOn()).toEqual(['你来接我啦~', '今天开始也要一起努力哦~']);
  expect(play.asked).toHaveLength(2);
});

test('her amulets use up their presents, one at a talk, and work for nobody after her', () => {
  const { play, edu } = withCompanion({ friendliness: 1000 });
  for (const name of ['纯净水晶', '神性结晶', '纤维', '哥布林之心', '布']) give(edu, name);
  edu.maked = ['草编戒指'];
  addItem('草编戒指', 1, { roleId: edu.id });
  talkToEdu(edu);
  talkToEdu(edu);
  expect(edu.maked).toEqual(['草编戒指', '水晶徽章', '灵魂布偶']);
  expect(edu.items).toEqual([]);
  talkToEdu(edu);
  expect(said()).toHaveLength(1);
  expect(play.held('灵魂布偶').text).toContain(`——${edu.name}`);
  expect(hasAmulet('水晶徽章')).toBe(true);
  driveEduAway(edu);
  expect(hasAmulet('水晶徽章')).toBe(false);
  play.data.edu = { ...createEduRole(), name: edu.name };
  expect(hasAmulet('水晶徽章')).toBe(false);
});

test('whom the player has not met yet lacks nothing, however late he comes', async () => {
  const { play, edu } = withCompanion({ isInit: true });
  play.data.location = [3, 3];
  play.data.date = addMin(play.data.date, 40 * 24 * 60);
  passCompanionTime();
  expect(edu).toMatchObject({ hunger: 100, water: 100, friendliness: 200 });
  // In games of earlier versions she may be hungry, have asked for food, or have died of thirst meanwhile.
  await play.alter(({ edu }) => Object.assign(edu, { hunger: 30, saidNeedFood: true, water: -200 }));
  await play.reload();
  play.data.location = [10, 10];
  renderEdu();
  readOn();
  timeLapses(60);
  expect(play.data.edu).toMatchObject({ hunger: 99, saidNeedFood: false, water: 99, friendliness: 200 });
});

/** Talks to her, meets the creator god, and falls. */
function fallToCreator(hasDoll: boolean) {
  const { play, edu } = withCompanion({ friendliness: 1999, hunger: 40 });
  if (hasDoll) addItem('灵魂布偶', 1, { roleId: edu.id });
  talkToEdu(edu);
  expect(play.data.battleMonster).toBeNull();
  edu.friendliness++;
  talkToEdu(edu);
  expect(readOn()).toHaveLength(4);
  expect([play.data.battleMonster?.name, play.asked]).toEqual(['创世神', []]);
  expect(readOn()).toHaveLength(6);
  for (let turn = 0; turn < 9 && play.data.battleMonster; turn++) play.hit();
  expect(session.isDie).toBe(false);
  expect(play.data).toMatchObject({ battleMonster: null, hp: play.data.maxHp, eduOver: true });
  return { play, edu };
}

test('who carries her doll gets her back from the creator god', () => {
  const { play, edu } = fallToCreator(true);
  const farewell = readOn();
  expect(farewell).toHaveLength(18);
  expect(farewell.at(-1)).toBe('[这个世界你从此只能一个人生活了，永远一个人]');
  expect(readOn()).toHaveLength(15);
  expect(play.data.edu).toBe(edu);
  expect(play.conf.races).toContain('魅魔');
  expect(getNumByBag('灵魂布偶')).toBe(0);
  talkToEdu(edu);
  expect(said()).toHaveLength(1);
});

test('no angry deity takes the place of the creator god, and no distortion his form', () => {
  const { play, edu } = withCompanion({ friendliness: 2000 });
  addItem('灵魂布偶', 1, { roleId: edu.id });
  Object.assign(play.data, { order: 2, worldReallyNum: 100 });
  play.data.deitys.水之女神 = { godFavor: -10_000, belief: 0 };
  talkToEdu(edu);
  readOn();
  expect(play.data.battleMonster).toMatchObject({ name: '创世神', distorted: false });
});

test('without it she is gone, and no seal brings another', () => {
  const { play } = fallToCreator(false);
  expect(readOn()).toHaveLength(18);
  expect(isOpen('say-win')).toBe(false);
  expect(play.data.edu).toBeNull();
  addItem('神秘印记');
  play.use('神秘印记');
  expect(play.floating).toContain('创世神已经收回了遗失的人性，这个印记已经不会再有效果了');
});

test('the doll takes a final death upon itself, but not where death has other rules', () => {
  const { play, edu } = withCompanion();
  for (const roleId of ['another', edu.id]) addItem('灵魂布偶', 1, { roleId });
  addItem('坐骑：狮鹫');
  play.equip('坐骑：狮鹫');
  play.fight('狼');
  play.data.hp = 0;
  die('狼杀死了你');
  expect(session.isDie).toBe(false);
  expect(play.data).toMatchObject({ hp: play.data.maxHp, battleMonster: null, edu: null, eduOver: false });
  expect(said().at(-1)).toBe(`(${edu.name}用自己的灵魂治愈了你)`);
  expect(play.data.bag).toMatchObject([{ name: '灵魂布偶', roleId: 'another' }, { name: '破烂的布偶' }]);
  expect(play.held('破烂的布偶').text).toContain(edu.name);

  const other = withCompanion();
  addItem('灵魂布偶', 1, { roleId: other.edu.id });
  other.play.data.dlcHandSave = true;
  other.play.data.hp = 0;
  die('狼杀死了你');
  expect(session.isDie).toBe(true);
});

test.each([
  ['and leaves room for the water of the next soup', 5, 4],
  ['also when the soup was the last', 1, 0],
])('set free, she feeds the player from the quick slots %s', (_, soups, left) => {
  const { play } = withCompanion(
    { over: true, follow: true },
    {
      bag: { 鱼汤: soups, 水: 9 },
      is: { ks: ['鱼汤', '水', '', '', '', '', ''], hunger: 21, maxHunger: 100, water: 0, maxWater: 100 },
    },
  );
  passCompanionTime();
  expect(play.data).toMatchObject({ hunger: 61, water: 70 });
  expect([getNumByBag('鱼汤'), getNumByBag('水')]).toEqual([left, 5]);
});

test('what she takes from the quick slots changes her friendliness, but tells nothing of her taste', () => {
  const { play, edu } = withCompanion(
    { over: true, follow: true, friendliness: 101, hunger: 60, likeFood: ['烤肉'], hateFood: ['鱼汤'] },
    { bag: { 鱼汤: 9 }, is: { ks: ['鱼汤', '', '', '', '', '', ''] } },
  );
  passCompanionTime();
  expect(edu).toMatchObject({ hunger: 100, friendliness: 91, knowHate: [] });
  expect(play.log.at(-1)).toBe(`${edu.name}自己吃了1个鱼汤`);
  expect(getNumByBag('鱼汤')).toBe(8);
});

test('her soul is not refined for an awakening that is refused', () => {
  const { play, edu } = withCompanion(
    {},
    {
      race: '断肠人',
      level: 60,
      is: { soulName: '泷', dcrRaceFlag: true, dcrNqhbFlag: true, dlcLastMagic: true },
    },
  );
  addItem('灵魂布偶', 1, { roleId: edu.id });
  refineEdu();
  expect(play.data.edu).toBe(edu);
  expect(getNumByBag('灵魂布偶')).toBe(1);
  play.data.dlcLastMagic = false;
  refineEdu();
  expect(play.data).toMatchObject({ edu: null, eduOver: true, race: { name: '断肠人-花魂' } });
  expect(getNumByBag('灵魂布偶')).toBe(0);
});
