/*
 * Plays through a companion's life by way of the game's own functions: arrival, meals and
 * presents, needs over time, following, amulets, and the endings of her story. Each case builds a
 * game with `newGame`, usually through `withCompanion`, and then changes `play.data` and the role
 * object directly, because they are the live state those functions work on. What she says waits in
 * `session.say` until `readOn` turns the pages and confirms, and fights or farewells start only
 * from that confirmation. Chance and the player's answers are queued with `play.draw` and
 * `play.answer` before the act that uses them.
 */
import { expect, test } from 'vitest';
import { createEduRole, hasAmulet, passCompanionTime } from '../src/companion/companion';
import { canRefine, refineEdu } from '../src/companion/ending';
import {
  canRecite,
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
import type { GameData } from '../src/core/record';
import { isOpen } from '../src/core/screen';
import { session } from '../src/core/session';
import { eduSays, elementCfgs } from '../src/core/tables';
import { die } from '../src/death/death';
import { addItem, getNumByBag } from '../src/items/bag';
import { renderMapElements } from '../src/world/cell';
import { timeLapses } from '../src/world/clock';
import { mayPass } from '../src/world/forecast';
import { newGame } from './game';

type Scene = Parameters<typeof newGame>[0];

/** A game in which she lives at the player's home and knows him already. */
function withCompanion(her: Partial<EduRole> = {}, scene: Scene = {}) {
  const play = newGame(scene);
  // Cases that send the player to [3, 3] bring him back to [10, 10] to meet her, so home has to
  // stay there.
  play.data.world.home.location = [10, 10];
  // Fixed tastes override those of `createEduRole`, so that a case knows beforehand which meal is
  // liked or hated. Three and five names, none in both lists, keep to the eight distinct foods
  // expected of a new companion.
  const likeFood = ['浆果', '烤肉', '鱼汤'];
  const hateFood = ['鱼', '肉', '蘑菇', '羊肉', '螃蟹'];
  // `her` is spread last, so a case can replace even these defaults, as the one with `isInit:
  // true` does.
  const edu = { ...createEduRole(), isInit: false, likeFood, hateFood, ...her };
  // The game holds the very object that is returned, so a change through `edu` reaches the game.
  // After a reload, `play.data.edu` has to be read instead.
  play.data.edu = edu;
  return { play, edu };
}

const said = () => session.say.pages;
/** Reads the open dialogue to its end, with whatever follows from that. */
function readOn() {
  // Taken before confirming, because the confirmation may open another dialogue. The result is the
  // dialogue just read, and a second call reads the one that followed.
  const pages = said();
  while (session.say.page < pages.length - 1) nextPage();
  confirmSay();
  return pages;
}

function feed(edu: EduRole, name: string) {
  openEduFoodChoice(edu);
  // The choice must be open by now, since the piece is looked up by name among what it offers.
  present.id = getPresents().find((piece) => piece.name === name)?.id ?? '';
  giveFood(edu);
}
function give(edu: EduRole, name: string) {
  // Adding only what the bag lacks keeps counts telling: a present she accepts leaves 0, one she
  // refuses leaves 1.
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
  // For a stranger this starts her introduction instead of showing her window, which opens once
  // `readOn` has confirmed the last page.
  renderEdu();
  expect(isOpen('edu-win')).toBe(false);
  expect(said()[0]).toBe(`你……你好，我叫${edu!.name}`);
  readOn();
  expect(isOpen('edu-win')).toBe(true);
  play.use('神秘印记');
  expect(play.floating).toContain('你无法使用这件物品');
  // Of two seals the first was spent on bringing her; the refused second use must cost nothing.
  expect(getNumByBag('神秘印记')).toBe(1);
});

// Each row gives the food, her state before and after, and the occasion whose lines she picks
// from. An ordinary meal or drink adds 1 to friendliness (498 to 499), a liked one 5 (498 to 503),
// and a hated one takes 10 (105 to 95). Needs stop at 100, and at 80 she turns down what would
// fill only that need.
test.each([
  ['no more than she needs', '肉干', { hunger: 80, water: 50 }, { hunger: 80, friendliness: 498 }, 'notFood'],
  ['no more than she can drink', '水', { hunger: 50, water: 80 }, { water: 80 }, 'notWater'],
  [
    'a drink stills her thirst alone',
    '水',
    { hunger: 50, water: 40, saidNeedWater: true },
    { hunger: 50, water: 100, saidNeedWater: false, friendliness: 499, knowLike: [], knowHate: [] },
    'giveFood',
  ],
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
  // The band follows from friendliness after the meal, not before: 498 + 5 = 503 already speaks as
  // 友好, and 105 - 10 = 95 as 冷漠, though both began as 一般.
  const band = edu.friendliness > 500 ? '友好' : edu.friendliness > 100 ? '一般' : '冷漠';
  expect(eduSays.get(band)![occasion]).toContain(said()[0]);
  // A refusal keeps the food in the bag and the choice open for another try; an accepted meal uses
  // up the piece and closes the choice.
  const isRefused = occasion.startsWith('not');
  expect([getNumByBag(food), isOpen('edu-items-win')]).toEqual([isRefused ? 1 : 0, isRefused]);
});

test('the meal that drives her away closes her window', () => {
  // The hated meal costs 10 and she has only 9, so nothing is left to keep her.
  const { play, edu } = withCompanion({ friendliness: 9, hunger: 50 }, { bag: { 肉: 1 } });
  renderEdu();
  feed(edu, '肉');
  expect(said()[0]).toContain('不见了');
  expect([play.data.edu, isOpen('edu-win')]).toEqual([null, false]);
});

test('who needs neither is offered nothing, and nobody what is no food; an empty hand is pointed out', () => {
  const { play, edu } = withCompanion({ hunger: 80, water: 80 }, { bag: { 石头: 1, 草药膏: 1 } });
  openEduFoodChoice(edu);
  expect(isOpen('edu-items-win')).toBe(false);
  // One point below 80 is enough for the choice to open, but neither the stone nor the ointment
  // counts as food, so it opens empty.
  edu.hunger = 79;
  openEduFoodChoice(edu);
  expect(getPresents()).toEqual([]);
  giveFood(edu);
  // A stone can be given, yet opening the choice selects nothing by itself, so `giveItem` has to
  // ask for a selection.
  openEduGiftChoice();
  giveItem(edu);
  expect(play.floating).toEqual(['请选择要赠送的食物', '请选择要赠送的礼物']);
});

test('she takes one ring among her presents, and keeps what is locked or worn out of reach', () => {
  const { play, edu } = withCompanion({}, { bag: { 石矛: 1, 纤维: 5 } });
  play.equip('石矛');
  play.held('纤维').isLock = true;
  openEduGiftChoice();
  expect(getPresents()).toEqual([]);
  // The second ring is refused: it doesn't enter `items`, and it stays in the bag as the single
  // ring counted below.
  for (const name of ['石头', '草编戒指', '木材', '草编戒指']) give(edu, name);
  expect(edu.items).toEqual(['石头', '草编戒指', '木材']);
  expect(said()).toEqual(['你已经送过草编戒指给我了']);
  expect(['石头', '木材', '草编戒指'].map(getNumByBag)).toEqual([0, 0, 1]);
});

test.each([
  [801, 1801],
  [800, 800],
])('chocolate at a friendliness of %i makes it %i, once', (before, after) => {
  const { edu } = withCompanion({ friendliness: before });
  give(edu, '巧克力');
  expect(edu.friendliness).toBe(after);
  // 900 alone would qualify for the bonus of 1000, so an unchanged value shows that the first
  // chocolate used up the chance, even when it was given at 800 and did nothing.
  edu.friendliness = 900;
  give(edu, '巧克力');
  expect(edu.friendliness).toBe(900);
});

test('at the festival of lovers she comforts once a day, and after her story one poem makes a mind whole', () => {
  const { play, edu } = withCompanion({}, { festival: '七夕活动', is: { san: 50, maxSan: 60 } });
  // Three talks fall on two days, so san rises by 1 twice, from 50 to 52; the second talk of the
  // first day adds nothing.
  for (const day of [0, 0, 1]) {
    play.data.date = addMin(play.data.date, day * 24 * 60);
    talkToEdu(edu);
  }
  expect([play.data.san, canRecite(edu)]).toEqual([52, false]);
  edu.over = true;
  // The first recital is declined and must leave both maxSan and the chance as they were; the
  // second is accepted, lifts maxSan from 60 to 100 and uses the chance up.
  play.answer(false, true);
  qixiRecite(edu);
  expect([play.data.maxSan, canRecite(edu)]).toEqual([60, true]);
  qixiRecite(edu);
  expect([play.data.maxSan, canRecite(edu)]).toEqual([100, false]);

  const other = withCompanion({ over: true }, { is: { san: 50 } });
  talkToEdu(other.edu);
  expect([other.play.data.san, canRecite(other.edu)]).toEqual([50, false]);
});

test('what she says fits the time of day, and she says more while she waits at home', () => {
  const { play, edu } = withCompanion({ friendliness: 801 });
  const { tell } = eduSays.get('亲密')!;
  // A draw of 0 takes the first line of the pool and 0.999 the last, so the two ends reveal its
  // make-up: common lines lead, and the `noFollow` lines for the hour close it only while she
  // waits at home.
  const hear = (choice: number) => {
    play.draw(choice);
    talkToEdu(edu);
    return said();
  };
  expect([hear(0), hear(0.999)]).toEqual([[tell.common[0]], [tell.noFollow.日.at(-1)]]);
  edu.follow = true;
  expect(hear(0.999)).toEqual([tell.日.at(-1)]);
});

test('hours make her hungry, in summer thirsty twice as fast; days without a word cost friendliness', () => {
  const { play, edu } = withCompanion();
  const start = new Date(Date.UTC(1000, 6, 1, 8));
  // Hunger and thirst count from `eatDay`, the days without a word from `sayDay`; both must start
  // together for the sums below.
  Object.assign(edu, { eatDay: start, sayDay: start });
  // Minutes count from `start`, not from the previous call. In July, 59 minutes cost nothing, 2
  // hours cost 2 hunger and 4 water, and 24 hours cost 24 and 48.
  const at = (minutes: number) => {
    play.data.date = addMin(start, minutes);
    passCompanionTime();
    return [edu.hunger, edu.water, edu.friendliness];
  };
  expect(at(59)).toEqual([100, 100, 200]);
  expect(at(120)).toEqual([98, 96, 200]);
  expect(at(24 * 60)).toEqual([76, 52, 200]);
  // A full day without a word is still free; the minute after it costs one point, and 30 hours
  // cost no second one.
  expect(at(24 * 60 + 1)).toEqual([76, 52, 199]);
  expect(at(30 * 60)[2]).toBe(199);
  // The talk at 30 hours restarts the count, so at 49 hours only 19 have passed in silence.
  talkToEdu(edu);
  expect(at(49 * 60)[2]).toBe(199);
});

test('whoever would leave her alone until she goes away is asked first', () => {
  const { play } = withCompanion({ friendliness: 1 });
  play.answer(false);
  // Exactly 24 hours leave her last point alone, so nothing is asked; one more minute would take
  // it. The single queued answer is therefore meant for the second call.
  expect([mayPass(24 * 60), mayPass(24 * 60 + 1)]).toEqual([true, false]);
  expect(play.asked).toEqual([expect.stringContaining('会离开你')]);
});

test('she asks once for food and for water, never into a dialogue, and is found dead when nobody came', () => {
  const { play, edu } = withCompanion({ hunger: 41, water: 41 });
  renderMapElements();
  expect(isOpen('say-win')).toBe(false);
  // She asks at 40, not yet at 41. Both needs are due now, but only one request fits into a
  // dialogue.
  Object.assign(edu, { hunger: 40, water: 40 });
  renderMapElements();
  expect(said()).toEqual(['肚子饿了……']);
  renderMapElements();
  // The request for water must not be marked as made while the first dialogue is open, or she
  // would never voice it.
  expect(edu.saidNeedWater).toBe(false);
  readOn();
  renderMapElements();
  expect(said()).toEqual(['好渴……']);
  readOn();
  renderMapElements();
  expect(isOpen('say-win')).toBe(false);
  // A meal clears the mark that she has asked, so she may ask again when hunger returns to 40.
  addItem('烤肉');
  feed(edu, '烤肉');
  readOn();
  edu.hunger = 40;
  renderMapElements();
  expect(said()).toEqual(['肚子饿了……']);
  // While the player is away she stays in the data even at hunger 0; her death comes to light only
  // when the map is drawn at home.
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
  // `null` means she has never come along, `false` that she waits after having done so. Declining
  // keeps `null`, so the question and the long first dialogue are still to come.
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
  // Both questions belong to the first departure; fetching her again asks nothing.
  expect(play.asked).toHaveLength(2);
});

test('she makes amulets out of presents for those whom she likes, one at a talk; they work for nobody after her', () => {
  const { play, edu } = withCompanion({ friendliness: 800 });
  for (const name of ['纯净水晶', '神性结晶', '纤维', '哥布林之心', '布']) give(edu, name);
  talkToEdu(edu);
  expect(edu.maked).toEqual([]);
  // All materials for the ring are there already at 800, but only above that does she work, and
  // only on one amulet in a talk.
  edu.friendliness = 801;
  talkToEdu(edu);
  expect(edu.maked).toEqual(['草编戒指']);
  edu.friendliness = 1000;
  give(edu, '纤维');
  talkToEdu(edu);
  talkToEdu(edu);
  expect(edu.maked).toEqual(['草编戒指', '水晶徽章', '灵魂布偶']);
  // All six presents, the second fibre included, have gone into the three amulets, so the next
  // talk brings just a line of speech.
  expect(edu.items).toEqual([]);
  talkToEdu(edu);
  expect(said()).toHaveLength(1);
  expect(play.held('灵魂布偶').text).toContain(`——${edu.name}`);
  // The first attempt to drive her away is declined, so the amulets in the bag still work; after
  // the second they don't.
  play.answer(false, true);
  driveEduAway(edu);
  expect(['草编戒指', '水晶徽章', '灵魂布偶', '牙齿项链'].map(hasAmulet)).toEqual([true, true, true, false]);
  driveEduAway(edu);
  expect(hasAmulet('水晶徽章')).toBe(false);
  // A new companion of the same name doesn't revive them: they are tied to the one who made them,
  // not to her name.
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
  // An hour in spring takes one point of each need. It counts from the meeting, not from the 40
  // days before it.
  timeLapses(60);
  expect(play.data.edu).toMatchObject({ hunger: 99, saidNeedFood: false, water: 99, friendliness: 200 });
});

/** Talks to her, meets the creator god, and falls. */
function fallToCreator(hasDoll: boolean) {
  const { play, edu } = withCompanion({ friendliness: 1999, hunger: 40 });
  if (hasDoll) addItem('灵魂布偶', 1, { roleId: edu.id });
  talkToEdu(edu);
  expect(play.data.battleMonster).toBeNull();
  // 1999 is one short of what brings the creator god; at 2000 the talk turns into his story, and
  // the fight starts without a question.
  edu.friendliness++;
  talkToEdu(edu);
  expect(readOn()).toHaveLength(4);
  expect([play.data.battleMonster?.name, play.asked]).toEqual(['创世神', []]);
  expect(readOn()).toHaveLength(6);
  // The bound of nine turns makes an endless fight fail in the checks below instead of hanging.
  for (let turn = 0; turn < 9 && play.data.battleMonster; turn++) play.hit();
  // Losing to him is no death: the fight ends, hp is full again, and `eduOver` records the
  // outcome.
  expect(session.isDie).toBe(false);
  expect(play.data).toMatchObject({ battleMonster: null, hp: play.data.maxHp, eduOver: true });
  return { play, edu };
}

test('who carries her doll gets her back from the creator god', () => {
  const { play, edu } = fallToCreator(true);
  const farewell = readOn();
  // These 18 pages come with or without the doll; only with it does confirming them open the 15
  // that bring her back.
  expect(farewell).toHaveLength(18);
  expect(farewell.at(-1)).toBe('[这个世界你从此只能一个人生活了，永远一个人]');
  expect(readOn()).toHaveLength(15);
  expect(play.data.edu).toBe(edu);
  expect(play.conf.races).toContain('魅魔');
  expect(getNumByBag('灵魂布偶')).toBe(0);
  // She is still at 2000, but a single page shows that the creator's story doesn't begin again.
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
  // No companion is there, just as before the seal of the first test, but after this ending it is
  // refused.
  addItem('神秘印记');
  play.use('神秘印记');
  expect(play.floating).toContain('创世神已经收回了遗失的人性，这个印记已经不会再有效果了');
});

test('her doll takes a final death upon itself', () => {
  const { play, edu } = withCompanion();
  // The foreign doll lies first in the bag, so hers has to be found by `roleId`, not by name.
  for (const roleId of ['another', edu.id]) addItem('灵魂布偶', 1, { roleId });
  addItem('坐骑：狮鹫');
  play.equip('坐骑：狮鹫');
  play.fight('狼');
  Object.assign(play.data, { hp: 0, san: 0 });
  die('狼杀死了你');
  expect(session.isDie).toBe(false);
  // Unlike the creator's story, this sacrifice leaves `eduOver` false.
  expect(play.data).toMatchObject({
    hp: play.data.maxHp,
    san: 1,
    battleMonster: null,
    edu: null,
    eduOver: false,
  });
  expect(said().at(-1)).toBe(`(${edu.name}用自己的灵魂治愈了你)`);
  // Matching an array also demands its length, so the bag holds these two pieces and nothing else.
  expect(play.data.bag).toMatchObject([{ name: '灵魂布偶', roleId: 'another' }, { name: '破烂的布偶' }]);
  expect(play.held('破烂的布偶').text).toContain(edu.name);
});

// The second row carries the right doll, so the rule of `dlcHandSave` alone decides there.
test.each([
  ['without her doll', false, {}],
  ['where death has other rules', true, { dlcHandSave: true }],
])('she saves nobody %s', (_, hasDoll, is) => {
  const { edu } = withCompanion({}, { is: { ...is, hp: 0 } });
  if (hasDoll) addItem('灵魂布偶', 1, { roleId: edu.id });
  die('狼杀死了你');
  expect(session.isDie).toBe(true);
});

/** A meal out of the first quick slots, once she is free and follows the player. */
function share(slots: Record<string, number>, her: Partial<EduRole> = {}, is: Partial<GameData> = {}) {
  const names = Object.keys(slots);
  // Names fill the slots in the order of the object's keys; the rest of the seven stay empty.
  const ks = Array.from({ length: 7 }, (_, slot) => names[slot] ?? '');
  const scene = withCompanion({ over: true, follow: true, ...her }, { bag: slots, is: { ks, ...is } });
  passCompanionTime();
  return { ...scene, left: names.map(getNumByBag) };
}

test.each([
  ['and leaves room for the water of the next soup', 5, 4],
  ['also when the soup was the last', 1, 0],
])('set free, she feeds the player from the quick slots %s', (_, soups, left) => {
  // One soup feeds 21 + 40 = 61, and a second would pass 100. Four waters and the soup make 70;
  // the other 30 stay free for a soup to come, even when none is left.
  const needs = { hunger: 21, maxHunger: 100, water: 0, maxWater: 100 };
  const meal = share({ 鱼汤: soups, 水: 9 }, {}, needs);
  expect(meal.play.data).toMatchObject({ hunger: 61, water: 70 });
  expect(meal.left).toEqual([left, 5]);
});

// The numbers are what remains in the first three slots. At hunger 60 she takes 烤肉 from the third
// although 肉干 lies in the first; 61 is still above her limit.
test.each<[string, Partial<EduRole>, number[]]>([
  ['takes what she needs out of her own', { hunger: 60 }, [9, 9, 8]],
  ['drinks out of the second if her own holds no drink', { water: 60 }, [9, 8, 9]],
  ['takes nothing before she needs it', { hunger: 61, water: 61 }, [9, 9, 9]],
  ['takes nothing while she waits at home', { hunger: 60, follow: false }, [9, 9, 9]],
  ['takes nothing before she is free', { hunger: 60, over: false }, [9, 9, 9]],
])('of the quick slots she %s', (_, her, left) => {
  expect(share({ 肉干: 9, 水: 9, 烤肉: 9 }, her).left).toEqual(left);
});

test('from the quick slots nobody eats what is no food, nor more than there is', () => {
  const tools = share({ 草药膏: 9, 纤维: 9, 石头: 9 }, { hunger: 60, water: 60 }, { hunger: 10, water: 10 });
  expect(tools.left).toEqual([9, 9, 9]);
  // With room for 1000 the stock sets the limit: both pieces are eaten and no more is credited.
  const { play, left } = share({ 肉干: 2 }, {}, { hunger: 0, maxHunger: 1000 });
  expect([play.data.hunger, left]).toEqual([2 * elementCfgs.row('肉干').hunger, [0]]);
});

test('what she takes from the quick slots changes her friendliness, but tells nothing of her taste', () => {
  const tastes = { likeFood: ['烤肉'], hateFood: ['鱼汤'] };
  const { play, edu, left } = share({ 鱼汤: 9 }, { friendliness: 101, hunger: 60, ...tastes });
  // The hated soup costs the usual 10, 101 to 91, but `knowHate` stays empty, whereas a meal
  // handed to her would fill it.
  expect(edu).toMatchObject({ hunger: 100, friendliness: 91, knowHate: [] });
  expect(play.log.at(-1)).toBe(`${edu.name}自己吃了1个鱼汤`);
  expect(left).toEqual([8]);
});

test('only 泷 refines her soul, from level 60 on and after both stories, but for no awakening that is refused', () => {
  const ripe = { level: 60, soulName: '泷', dcrRaceFlag: true, dcrNqhbFlag: true };
  const { play, edu } = withCompanion({}, { race: '断肠人', is: { ...ripe, dlcLastMagic: true } });
  addItem('灵魂布偶', 1, { roleId: edu.id });
  for (const lack of [{ level: 59 }, { soulName: '鸳' }, { dcrRaceFlag: false }, { dcrNqhbFlag: false }]) {
    // `ripe` goes first to restore what the previous round took away, so each round lacks exactly
    // one condition.
    Object.assign(play.data, ripe, lack);
    expect(canRefine(), JSON.stringify(lack)).toBe(false);
  }
  Object.assign(play.data, ripe);
  // Of three calls the first is stopped by `dlcLastMagic` and the second is declined; both must
  // leave her and the doll untouched, and only the third goes through.
  refineEdu();
  play.data.dlcLastMagic = false;
  play.answer(false);
  refineEdu();
  expect(play.data.edu).toBe(edu);
  expect(getNumByBag('灵魂布偶')).toBe(1);
  refineEdu();
  expect(play.data).toMatchObject({ edu: null, eduOver: true, race: { name: '断肠人-花魂' } });
  expect(getNumByBag('灵魂布偶')).toBe(0);
});
