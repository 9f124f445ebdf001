/*
 * Checks crafting from the recipe list down to the finished piece. The cases set up a game with
 * newGame, pick a page, which is a pair of level and need, and then either list the recipes for
 * that page or call make and read the bag, the log or the counts afterwards. Recipes are addressed
 * by key, and a key can differ from the name of its product. The page on show and the chosen batch
 * live in the imported work object, not in the game data, so a test that changes them has to think
 * of the next one.
 */
import { expect, test } from 'vitest';
import { findCodexType } from '../src/codex/codex';
import {
  countMade,
  getBatch,
  getCanRecipes,
  getKitchenRecipes,
  getProduct,
  kitchenPage,
  make,
  type WorkPage,
  work,
} from '../src/home/crafting';
import { openFacility } from '../src/home/home';
import { getNumByBag } from '../src/items/bag';
import { createPiece } from '../src/items/piece';
import { setSuperRace } from '../src/races/transcend';
import { newGame } from './game';

const hands = { level: 0, need: null };
const workbench = { level: 1, need: null };
const furnace = { level: -1, need: '熔炉' };
const names = (page: WorkPage) => [...getCanRecipes(page).keys()];

test('each facility offers what is made there, and nothing else', () => {
  newGame({ level: 95 });
  for (const facility of '熔炉 炼金室 时空法阵 生命祭坛 神力窃取室 天赋祭坛 最终退路'.split(' ')) {
    openFacility(facility);
    // Comparing the distinct needs with a list of one name checks two things: a foreign recipe
    // would add a second name, and a facility without recipes would give an empty list.
    const needs = new Set([...getCanRecipes(work.page).values()].map(({ need }) => need));
    expect([...needs], facility).toEqual([facility]);
  }
});

test('a newcomer makes an axe and a spear by hand', () => {
  const play = newGame({ bag: { 树枝: 2, 纤维: 4, 木材: 2, 燧石: 1 } });
  make('木斧', hands);
  make('石矛', hands);
  make('石矛', hands);
  // No material is left over, and the spear has one entry although it was asked for twice.
  expect(play.data.bag.map(({ name }) => name)).toEqual(['木斧', '石矛']);
  expect(play.floating).toContain('制造了[石矛]*1');
  expect(play.equip('石矛')).toBe(play.data.weapon);
});

test('all that was made is counted, stones of an own design as well', () => {
  const play = newGame({ race: '人类-战士', bag: { 木斧: 3, 纤维: 9 } });
  const skill = { useNum: 0, playerAtk: true, rate: 1 };
  const skills = [
    { ...skill, name: '连斩', type: '攻击类' },
    { ...skill, name: '重斩', type: '攻击类', noSuck: false },
    { ...skill, name: '怒吼', type: '效果类' },
  ];
  play.conf.superRaces = ['人类'];
  play.conf.superRaceCfg.人类 = {
    id: '1',
    superName: null,
    usedAttrNum: 0,
    attrChange: {},
    usedSkillNum: 0,
    skills: skills as never,
  };
  setSuperRace(true);
  for (const { name } of skills) make(`超脱·技能石：${name}`, hands);
  make('超脱·技能石：连斩', hands);
  const made = ['木斧', ...skills.map(({ name }) => `超脱·技能石：${name}`)];
  // The three axes were never made here, so what lies in the bag counts. 连斩 was made twice and
  // gives 2, 重斩 once and gives 1, while a single make of the 效果类 stone gives 1000.
  expect(made.map(countMade)).toEqual([3, 2, 1, 1000]);
  expect(play.data.bag.filter(({ noSuck }) => noSuck)).toMatchObject([{ showName: '技能石：重斩' }]);
  expect(made.map((key) => findCodexType(getProduct(key)))).toEqual(['物品', '技能', '技能', '技能']);
});

test('a batch is made whole or not at all', () => {
  newGame({ bag: { 木材: 19 } });
  // One 木材 becomes three 树枝, as the batch of 10 below shows: 19 - 10 = 9 left and 30 made. Twenty
  // would take 20 of the 19, so nothing is spent, not even for the part that could be paid.
  make('树枝', hands, 20);
  expect(getNumByBag('木材')).toBe(19);
  make('树枝', hands, 10);
  expect([getNumByBag('木材'), getNumByBag('树枝')]).toEqual([9, 30]);
});

test('a batch meant for potions makes no million axes', () => {
  newGame();
  work.batch = 1_000_000;
  // The same setting is cut down per recipe: the salve keeps the full million, the axe stops at
  // 1000.
  expect(['草药膏', '石斧'].map(getBatch)).toEqual([1_000_000, 1000]);
  // work outlives this test, so the million must not stay in it.
  work.batch = 10;
});

test('a numbered recipe makes the thing itself, at home from the store too', () => {
  const play = newGame();
  const recipe = getCanRecipes(furnace).get('铁锭-2')!;
  play.data.world.home.location = [10, 10];
  // The store gets exactly the ingredients of the recipe and the bag none, so an empty store
  // afterwards proves that the store paid.
  play.data.world.home.store = Object.entries(recipe.items).map(([name, quantity]) =>
    createPiece({ name, quantity }),
  );
  make('铁锭-2', furnace);
  expect([getNumByBag('铁锭'), play.data.world.home.store]).toEqual([1, []]);
});

test('what only the own race can make stands first', () => {
  const play = newGame({ race: '墨岩翁', bag: { 木材: 3, 粘液: 10 } });
  expect(names(hands).slice(0, 3)).toEqual(['折叠床', '木罐', '果汁']);
  make('木罐', hands);
  expect(play.data.bag).toMatchObject([{ name: '木罐' }]);
});

test('the guide wants each thing made in its own place', () => {
  const { data } = newGame({ bag: { 肉: 9, 草药: 99, 粘液: 99, 蛇胆: 99, 碎布片: 5, 纤维: 2, 尖牙: 1 } });
  const done = (name: string, page: WorkPage) => {
    // Emptied before each make, so the returned list holds only the tasks which that one make has
    // finished.
    data.overTask = [];
    make(name, page);
    return data.overTask;
  };
  expect(done('烤肉', kitchenPage)).toEqual(['303']);
  expect(done('微效治疗药剂', { level: -1, need: '炼金室' })).toEqual(['306']);
  expect(done('布', workbench)).toEqual(['106', '304']);
});

test('each page offers its own; stones of race and equipment only where no facility is needed', () => {
  const play = newGame({ race: '史莱姆', bag: { 石矛: 1 } });
  // The equipped spear carries a recipe of its own, which has to appear among those made by hand.
  play.equip('石矛').skills = { 试炼: { items: { 纤维: 1 }, level: 0, need: null, getNum: 2 } };
  const lastStone = () => names(hands).findLast((name) => name.startsWith('技能石'));
  expect(lastStone()).toBe('技能石：试炼');
  play.conf.godRaces = ['史莱姆'];
  // The stone of a god race is listed behind that of the equipment. The list is built anew on each
  // call, so the change of conf shows at once.
  expect(lastStone()).toBe('技能石：神力爆发');
  expect(names(hands)).not.toContain('布');
  expect(names(workbench)).toEqual(expect.arrayContaining(['木斧', '布']));
  expect(names(furnace)).toContain('铁锭-1');
  expect(names(furnace).some((name) => name.startsWith('技能石') || name === '木斧')).toBe(false);
  play.data.dlcKeepDark = true;
  // With dlcKeepDark the torch leads even the furnace page, yet it must stay out of the kitchen
  // list below.
  expect(names(furnace)[0]).toBe('火把');
  const cooked = getKitchenRecipes().map(([name]) => name);
  expect([cooked.includes('烤肉'), cooked.includes('火把')]).toEqual([true, false]);
});
