/*
 * Checks the rules for items: how pieces are made, saved, stacked, paid with, used, worn, worn
 * out, thrown away, forged and merged. Each test first builds a fresh state with newGame, often
 * with a race, a bag and changed attributes. It then acts either through the returned play object,
 * as a player would, or by calling the item functions directly. Results are read back from
 * play.data and from the recorded messages and questions. Random draws and answers to questions
 * are queued on play before the act that consumes them, so the order of those calls matters.
 * Several tests also write their own rows into the item or monster tables, to calculate with known
 * numbers.
 */
import { describe, expect, test } from 'vitest';
import { battleEnd } from '../src/battle/end';
import { createRace } from '../src/character/race';
import { grantSkill } from '../src/core/builders';
import { data, type GameData } from '../src/core/record';
import { elementCfgs, monsterCfgs } from '../src/core/tables';
import { equipAttrFloat } from '../src/home/forge';
import { resolveItem } from '../src/home/machines';
import { temperEquip } from '../src/home/rooms';
import { depositItem, getStorable, storeAll, takeAllFromStore } from '../src/home/storage';
import {
  addItem,
  getBagItemById,
  getNumByBag,
  isOverloaded,
  reduceItem,
  reduceItemById,
  weigh,
} from '../src/items/bag';
import { clearBag, destroyClutter } from '../src/items/clutter';
import { autoDropRubbish, discardItem, pickUpLosts, rubbish, unRubbish } from '../src/items/discard';
import { getLuck, rollDrop } from '../src/items/drops';
import { changePiece, getWorn, putOn, selectEquip, takeOffAbove, toggleWorn } from '../src/items/equip';
import { toggleItemLock } from '../src/items/locks';
import { canPay, countAffordable, pay } from '../src/items/pay';
import { createPiece, getAllSkillRecipes, getAtk, getAtkNum, getShowName, toPiece } from '../src/items/piece';
import { equipAttachSoul, getEquipQuality, getFix, getQualityRate } from '../src/items/quality';
import { piece as readPiece } from '../src/items/saved';
import { filterPieces, skillMerge, sortBag } from '../src/items/tidy';
import type { ElementInstance } from '../src/items/types';
import { getUseButtons, whyUseless } from '../src/items/use';
import {
  reduceArmorEndurance,
  reduceEndurance,
  reduceItemEndurance,
  reduceWeaponEndurance,
} from '../src/items/wear';
import { renderMonster } from '../src/monsters/scaling';
import { customStone } from '../src/races/design';
import { sellExchangeItem } from '../src/trade/exchange';
import { timeLapses } from '../src/world/clock';
import { newGame } from './game';

/**
 * Writes a list as name and quantity in list order, such as 木材5 石矛1, so one string comparison
 * checks the contents, the stacking and the order together.
 */
const content = (pieces: { name: string; quantity: number }[]) =>
  pieces.map(({ name, quantity }) => name + quantity).join(' ');

test('a piece stores what its row stated, owns its lists, and comes back from a save the same', () => {
  newGame();
  // The row states hole as the number 4, while a piece holds a list of four empty sockets. The
  // func is there because a row may carry behaviour, which must not end up among the keys of a
  // stored piece.
  elementCfgs.fill({
    试炼剑: {
      isWeapon: true,
      onlyOne: true,
      endurance: 30,
      atk: 5,
      hole: 4,
      atkTags: [{ tag: '龙', rate: 1 }],
      func: () => true,
    },
  });
  // Two pieces come from one row on purpose. If createPiece handed out the row's own atkTags, or
  // one socket list for both, the changes made to the sword below would show up in the other
  // piece.
  const [sword, other] = [createPiece({ name: '试炼剑' }), createPiece({ name: '试炼剑' })];
  sword.hole[0] = 'la';
  sword.atkTags[0].rate = 2;
  sword.endurance = 12;
  expect(other).toMatchObject({ hole: [null, null, null, null], atkTags: [{ rate: 1 }] });
  const stored = JSON.parse(JSON.stringify(sword));
  // The exact set of keys is compared, so a default that slips into the save fails here. Quantity
  // is not among them, and toPiece has to supply the 1 expected further down. maxEndurance is
  // stored although the row names only endurance: without it, a sword worn down to 12 could not
  // tell that it began at 30.
  expect(Object.keys(stored).sort()).toEqual(
    ['atk', 'atkTags', 'endurance', 'hole', 'id', 'isWeapon', 'maxEndurance', 'name', 'onlyOne'].sort(),
  );
  const loaded = toPiece(stored);
  expect(loaded).toMatchObject({
    id: sword.id,
    endurance: 12,
    maxEndurance: 30,
    quantity: 1,
    hole: ['la', null, null, null],
  });
});

test('all that was made of a piece is read from its save', () => {
  newGame();
  const work: Partial<ElementInstance> = {
    quality: 3,
    showName: '利刃之石矛',
    hole: ['la', null],
    enhancements: { name: '震动', atk: 5, skills: grantSkill('震击') },
    attachSoulAttrs: { name: '3级狼', atk: 7 },
    warpSmelter: [
      { attr: 'atk', nums: { value: 3, min: 1, max: 5 } },
      { attr: 'def', num: 2 },
    ],
    temperAttr: { endurance: 20, atk: 2, def: 0 },
  };
  // The piece goes through real JSON text, so what JSON can't carry would be lost, and readPiece
  // has to accept each nested part again. The two warpSmelter entries differ in shape, one with a
  // range in nums and one with a single num, and both must survive.
  const stored = JSON.stringify(createPiece({ name: '石矛', ...work }));
  expect(readPiece(JSON.parse(stored))).toMatchObject(work);
});

describe('attack', () => {
  // The rate is added to 1 and multiplies the attack if the tag fits the monster: 100 × (1 + 2) =
  // 300, while -3 would give -200 and stops at 0. The thrown piece of a 地球人 gains another full 100
  // on top of its 150, which makes 250 and not 300. Against 克系神 a human's weapon does nothing in
  // the hand but keeps its 100 when thrown.
  test.each([
    ['龙', 2, ['龙'], '人类', false, 300],
    ['龙', 2, ['野兽'], '人类', false, 100],
    ['龙', -3, ['龙'], '人类', false, 0],
    ['龙', 0.5, ['龙'], '地球人', true, 250],
    ['龙', 0, ['克系神'], '人类', false, 0],
    ['龙', 0, ['克系神'], '人类', true, 100],
  ])(
    '100 with a rate for %s of %d, against %o, as %s, thrown: %s, is %d',
    (tag, rate, tags, race, isThrow, atk) => {
      newGame({ race, is: { battleMonster: { tags } as never } });
      // The monster here is nothing but its tags, and the cast to never lets such a fragment pass
      // the type check. It must stand in the state before getAtk runs, since getAtk is given the
      // piece alone.
      expect(getAtk(createPiece({ name: '石矛', atk: 100, isThrow, atkTags: [{ tag, rate }] }))).toBe(atk);
    },
  );

  test('an arrow hits twice for a ranger, and an enchantment has the last word on a recipe', () => {
    newGame({ race: '精灵-游侠将军' });
    // Two recipes for the same skill differ only in level, so the result shows which source won.
    // The enhancement's level 2 replaces the piece's own level 1; the two are not added up.
    const recipe = (level: number) => ({ items: {}, level, need: null, getNum: 1 });
    const arrow = createPiece({
      name: '石矛',
      isArrow: true,
      skills: { 冲锋: recipe(1) },
      enhancements: { name: '', skills: { 冲锋: recipe(2) } },
    });
    expect(getAtkNum(arrow)).toBe(2);
    expect(getAllSkillRecipes(arrow)).toEqual({ 冲锋: recipe(2) });
  });
});

describe('the bag', () => {
  test('units join their kind, single pieces stay apart and go together by name, alone by id', () => {
    const play = newGame({ bag: { 木材: 3, 石矛: 3 } });
    // The two units come with quality 4 but join a stack that has quality 0. The stack keeps its
    // own value, so whatever is passed along with joining units is lost.
    addItem('木材', 2, { quality: 4 });
    expect(content(play.data.bag)).toBe('木材5 石矛1 石矛1 石矛1');
    expect(play.held('木材').quality).toBe(0);
    const weight = play.data.bag.reduce((sum, piece) => sum + piece.weight * piece.quantity, 0);
    expect(play.data.weight).toBe(weight);
    expect(reduceItemById(play.data.bag[2].id)).toBe(true);
    // Two spears are still in the bag, yet the count is 1: getNumByBag does not add up single
    // pieces of one name. Whoever needs their number can't rely on it. The next line shows that
    // reduceItem does reach across entries, as it takes both by name.
    expect(getNumByBag('石矛')).toBe(1);
    expect(reduceItem('石矛', 2)).toBe(true);
    expect(content(play.data.bag)).toBe('木材5');
  });

  test.each<[string, (play: ReturnType<typeof newGame>) => void]>([
    ['merged stones', skillMerge],
    ['an emptied bag', clearBag],
    [
      'things put down and taken up',
      ({ held }) => {
        discardItem(held('石头').id, 9);
        pickUpLosts();
      },
    ],
    [
      'a moved store',
      () => {
        storeAll();
        takeAllFromStore();
      },
    ],
    ['a giant who ate', ({ use }) => use('浆果', 100)],
  ])('the load is right at once after %s', (_, change) => {
    // The action has to keep data.weight right by itself. The test notes the weight straight after
    // the change, sets the field to 0 and lets weigh count everything anew. Without the reset, a
    // weigh that did nothing would compare the stale number with itself and pass.
    const play = newGame({ race: '山岭巨人', bag: { 石头: 9, '技能石：重拳': 2, 浆果: 200 } });
    change(play);
    const { weight } = play.data;
    play.data.weight = 0;
    weigh();
    expect(weight).toBe(play.data.weight);
  });

  test('entries are found however others have changed the bag', () => {
    const play = newGame({ bag: { 木材: 1, 石头: 1, 纤维: 1 } });
    const stone = play.held('石头');
    // From here the bag is changed behind the back of the item functions: reversed, shifted,
    // pushed to and at last replaced by a new array. A lookup that remembered positions or held on
    // to the old array would fail. After the reversal 纤维 stands first, so the shift removes it,
    // and its count must be 0.
    play.data.bag.reverse();
    expect(play.held('木材').name).toBe('木材');
    play.data.bag.shift();
    const twig = createPiece({ name: '树枝' });
    play.data.bag.push(twig);
    expect(getBagItemById(twig.id)).toBe(twig);
    expect([getNumByBag('纤维'), getNumByBag('树枝')]).toEqual([0, 1]);
    play.data.bag = play.data.bag.filter((piece) => piece !== stone);
    expect(getBagItemById(stone.id)).toBeUndefined();
  });

  test('a bill takes all or nothing, from the bag first and at home from the store', () => {
    const play = newGame({ bag: { 木材: 4, 纤维: 10 } });
    const { home } = play.data.world;
    home.store = [createPiece({ name: '木材', quantity: 20 })];
    // The bag has only 4 of the 5 wood, and the 20 in the store don't count while the home is
    // elsewhere. The fibre comes first in the bill and would suffice, so a pay that took things
    // before checking the whole bill would leave 8 fibre here.
    expect(pay({ 纤维: 2, 木材: 5 })).toBe(false);
    expect(content(play.data.bag)).toBe('木材4 纤维10');
    // This puts the home where the player stands, which opens the store to pay. The 5 wood are
    // then 4 from the bag and 1 from the store, leaving 19. Later, 8 fibre at 3 apiece cover a
    // bill twice and 19 wood at 2 apiece nine times; the scarcer one decides, hence 2.
    home.location = [10, 10];
    expect(pay({ 纤维: 2, 木材: 5 })).toBe(true);
    expect(content([...play.data.bag, ...home.store])).toBe('纤维8 木材19');
    expect(canPay({ 纤维: 1 }, 9)).toBe(false);
    expect(pay({ 纤维: 1 }, -5), 'less than nothing').toBe(false);
    expect([countAffordable({ 纤维: 3, 木材: 2 }), countAffordable({ 纤维: 3, 石头: 1 })]).toEqual([2, 0]);
  });

  test('sorting puts the worn and the locked first, each in the order of the item table', () => {
    const play = newGame({ bag: { 草甲: 1, 石矛: 1, 纤维: 1, 木材: 1, 树枝: 1 } });
    play.equip('石矛');
    play.held('木材').isLock = true;
    // The locked 木材 and the worn 石矛 form one leading group, ordered by the item table and not by
    // which of the two marks they bear. The rest follow in table order again. In the filters
    // below, the search text ' 石 ' finds 石矛, so blanks around it don't count.
    sortBag();
    expect(content(play.data.bag)).toBe('木材1 石矛1 纤维1 树枝1 草甲1');
    expect(content(filterPieces(play.data.bag, '装备', ''))).toBe('石矛1 草甲1');
    expect(content(filterPieces(play.data.bag, '装备', ' 石 '))).toBe('石矛1');
    expect(filterPieces(play.data.bag, '其他', '')).toHaveLength(3);
  });

  test('skill stones of one kind become one, as heavy as what it has left; other pieces stay apart', () => {
    const play = newGame();
    elementCfgs.fill({ '技能石：试炼': { onlyOne: true, isWeapon: true, endurance: 100, weight: 2 } });
    // Endurance adds up to 40 + 50 + 60 = 150. The weight follows from what is left, in whole
    // stones: 150 out of 100 a stone counts as two, so 2 × 2 = 4 and not 3. Worn down to 100 it is
    // one stone again and weighs 2, but that is reckoned when skillMerge runs, hence the second
    // call.
    for (const endurance of [40, 50, 60]) addItem('技能石：试炼', 1, { endurance });
    const names = ['怒斩', '连斩'];
    for (const showName of names) addItem(customStone, 1, { showName, endurance: 10 });
    addItem('石矛', 2);
    skillMerge();
    const [merged, ...others] = play.data.bag;
    expect([merged.endurance, merged.weight]).toEqual([150, 4]);
    expect(others.map(getShowName)).toEqual([...names, '石矛', '石矛']);
    merged.endurance = 100;
    skillMerge();
    expect(merged.weight, 'worn down').toBe(2);
  });

  // Each point lifts the minimum by one until it meets the maximum; the next lifts the maximum,
  // the one after that the minimum again. So 0 to 1 with three points becomes 1 to 1, then 1 to 2,
  // then 2 to 2. With -8 to 1, nine points are used up in making the drop certain, and only the
  // tenth allows a 2.
  test.each([
    [-8, 1, 9, [1, 1]],
    [-8, 1, 10, [1, 2]],
    [-3, 2, 3, [0, 2]],
    [0, 1, 3, [2, 2]],
  ])('luck raises a drop of %d to %d by %d points', (minNum, maxNum, luck, bounds) => {
    const play = newGame();
    // The lowest and nearly the highest draw make the two rolls land on both ends of the range, so
    // the pair of results is the range itself.
    play.draw(0, 0.9999);
    const drop = { name: '', minNum, maxNum };
    expect([rollDrop(drop, luck), rollDrop(drop, luck)]).toEqual(bounds);
  });

  test('a player may let less of his luck count', () => {
    const play = newGame({ is: { luck: 40 } });
    expect(getLuck()).toBe(40);
    play.data.effectiveLuck = 10;
    expect(getLuck()).toBe(10);
  });
});

describe('using', () => {
  test('eating stops where it should', () => {
    const play = newGame();
    elementCfgs.fill({ 果子: { canUse: true, hunger: 5 } });
    addItem('果子', 30);
    // Twelve points are lacking and a fruit gives 5, so three are eaten, the last partly wasted,
    // and 27 of 30 stay however many were asked for. The second use finds the stomach full and
    // must spend nothing.
    play.data.hunger = play.data.maxHunger - 12;
    play.use('果子', 999_999);
    expect(play.held('果子').quantity).toBe(27);
    play.use('果子');
    expect(play.floating.at(-1)).toBe('你不需要使用这个');
    expect(play.held('果子').quantity).toBe(27);
  });

  test('of medicine and water no more is used than is lacking', () => {
    const play = newGame({ bag: { 草药膏: 20, 水: 20 }, is: { hp: 15, maxHp: 100, water: 75 } });
    // Three of each fill the gaps of 25 water and 85 health, although ten are asked for. The
    // second round expects the same numbers, because with both values full nothing more may be
    // spent.
    for (const left of ['草药膏17 水17', '草药膏17 水17']) {
      play.use('水', 10);
      play.use('草药膏', 10);
      expect(content(play.data.bag)).toBe(left);
      expect(play.data).toMatchObject({ hp: 100, water: 100 });
    }
  });

  test('the newest message answers the tap', () => {
    const play = newGame({ bag: { 烤肉: 1, 水: 1, 影魔传说: 1 }, is: { hunger: 1, water: 1 } });
    play.use('烤肉');
    expect(play.floating).toEqual(['引导任务[恢复状态]已完成', '使用了[烤肉]*1']);
    play.use('水');
    expect(play.floating.at(-1)).toBe('使用了[水]*1');
    play.use('影魔传说');
    expect(play.floating.at(-1)).toBe('使用后解锁影魔种族');
  });

  test.each([
    ['神性药剂', '人类', {}],
    ['神性液体', '人类', {}],
    ['次元移动', '人类', { safeRun: true }],
    ['溶解药水', '人类', {}],
    ['敌对感知卷轴', '人类', {}],
    ['洗涤灵泉', '人类', {}],
    ['潮湿的爆炸物', '地精', {}],
    ['醉红尘', '地球人-酒剑仙', { zhc: true }],
    ['飞升石', '人类', {}],
    ['我既是正义', '人类', {}],
  ])('%s is used up, though it brings this %s nothing', (name, race, is) => {
    const play = newGame({ race, bag: { [name]: 2 }, is });
    play.conf.races.push('地精');
    play.use(name);
    expect(getNumByBag(name)).toBe(1);
  });

  test.each([
    ['技能石：扎根', '树人', 'date'],
    ['技能石：巫妖学识', '巫妖', 'exp'],
    ['技能石：无尽暴食', '食人魔-暴食', 'hunger'],
    ['技能石：风月情浓', '断肠人-花魂', 'san'],
  ] as const)('%s can be used by a %s who is not hurt, for what it costs', (name, race, cost) => {
    const play = newGame({ race, bag: { [name]: 2 } });
    // The cost may sit in a value that is changed in place. Without a deep copy, before would then
    // be the same object as the later value, and the comparison could not see a difference.
    const before = structuredClone(play.data[cost]);
    play.use(name);
    expect(play.data[cost]).not.toEqual(before);
  });

  test('a mountain giant grows fat on what its stomach can not hold', () => {
    const play = newGame({ race: '山岭巨人-吞噬者' });
    elementCfgs.fill({ 果子: { canUse: true, hunger: 5 } });
    addItem('果子', 2);
    play.data.maxWeight = 1000;
    // Room for one point is left, so of the fruit's 5 points 4 are too many, and they turn into
    // body weight. Time burns it off at one for three minutes: 30 minutes take 12 down to 2, and
    // the 15 minutes further below take 9 down to 4.
    play.data.hunger = play.data.maxHunger - 1;
    play.use('果子');
    expect(play.data.bodyWeight).toBe(12);
    timeLapses(30);
    expect(play.data.bodyWeight).toBe(2);
    // Once deified he burns nothing, unless he eats and drinks all the same.
    play.conf.godRaces = ['山岭巨人'];
    for (const [godNeedEat, left] of [
      [false, 9],
      [true, 4],
    ] as const) {
      Object.assign(play.data, { bodyWeight: 9 });
      play.conf.godNeedEat = godNeedEat;
      timeLapses(15);
      expect(play.data.bodyWeight).toBe(left);
    }
  });

  test('a mountain giant eats until he is as heavy as can be', () => {
    const play = newGame({ race: '山岭巨人', bag: { 烤肉: 99 }, is: { maxWeight: 200 } });
    // In the first round exactly two portions fit below the limit of 1000, so 97 of 99 remain
    // though 50 were asked for. The second round starts far above the limit: the weight is brought
    // back to 1000, nothing is eaten, and the player is told so.
    for (const bodyWeight of [1000 - 2 * play.held('烤肉').hunger, 1e9]) {
      Object.assign(play.data, { bodyWeight });
      play.use('烤肉', 50);
      expect([play.data.bodyWeight, play.held('烤肉').quantity]).toEqual([1000, 97]);
    }
    expect(play.floating.at(-1)).toBe('你不需要使用这个');
  });

  test('a merged skill stone is the last to be destroyed, and locked if one of its parts was', () => {
    const play = newGame();
    addItem('技能石：重拳', 3);
    skillMerge();
    addItem('技能石：重拳', 2);
    // The three merged stones hold 3000, beside two new ones of 1000 each. Destroying one must hit
    // a fresh stone, or the player would lose three at once. The lock is then set on the small
    // stone, to show that merging carries it over to the whole.
    destroyClutter('背包', '技能石：重拳', 1);
    expect(play.data.bag.map(({ endurance }) => endurance)).toEqual([3000, 1000]);
    toggleItemLock(play.data.bag[1].id);
    skillMerge();
    expect(play.held('技能石：重拳')).toMatchObject({ endurance: 4000, isLock: true });
  });

  test.each<[Partial<GameData>, Partial<GameData>]>([
    [{ maxHp: 20 }, { maxHp: 200 }],
    [{ maxHunger: 4 }, { maxHunger: 100 }],
  ])('观音土 asks where it may be the end, and only there (%#)', (weak, strong) => {
    for (const [is, questions] of [
      [weak, 1],
      [strong, 0],
    ] as const) {
      const play = newGame({ bag: { 观音土: 99 }, is });
      // The one question is answered with no, so the weak character keeps all 99. For the strong
      // one the queued answer is not needed: no question may come up, and some must have been
      // used.
      play.answer(false);
      play.use('观音土', 99);
      expect([play.asked.length, getNumByBag('观音土') === 99]).toEqual([questions, questions === 1]);
    }
  });

  test('an effect happens once and spends one; a refused one spends nothing', () => {
    const play = newGame();
    let isReady = false;
    // What func returns decides about the price: false means refused and costs nothing, true costs
    // one piece. Ten are asked for both times, so the 9 left at the end show that the effect isn't
    // repeated for the number asked.
    elementCfgs.fill({ 铃铛: { canUse: true, func: () => isReady } });
    addItem('铃铛', 10);
    play.use('铃铛', 10);
    expect(play.held('铃铛').quantity).toBe(10);
    isReady = true;
    play.use('铃铛', 10);
    expect(play.held('铃铛').quantity).toBe(9);
  });

  test('a blueprint is read once', () => {
    const play = newGame({ bag: { '图纸：软皮甲': 2 } });
    play.use('图纸：软皮甲');
    play.use('图纸：软皮甲');
    expect(play.data.forgeRecipes).toEqual(['软皮甲']);
    expect(play.held('图纸：软皮甲').quantity).toBe(1);
    expect(play.floating).toEqual(expect.arrayContaining(['你学会了打造[软皮甲]', '你已经会打造[软皮甲]了']));
  });

  test('the item window offers only what the race and the piece allow', () => {
    // Every call starts a new game, so races and pieces don't mix, and own replaces values of the
    // row, as with the broken spear. A single 烤肉 still gets all three buttons: they don't depend
    // on how many are held, whereas a blueprint offers one at a time.
    const labels = (race: string, name: string, own = {}) => {
      const play = newGame({ race });
      addItem(name, 1, own);
      return getUseButtons(play.held(name)).map(({ label }) => label);
    };
    expect(labels('人类', '石矛')).toEqual(['装备']);
    expect(labels('人类', '石矛', { endurance: 0 })).toEqual([]);
    expect(labels('蜥蜴人', '草甲')).toEqual([]);
    expect(labels('地球人', '石矛')).toEqual([]);
    expect(labels('地球人', '草甲')).toEqual(['装备']);
    expect(labels('人类', '烤肉')).toEqual(['使用(1)', '使用10个', '使用全部']);
    expect(labels('食人魔', '烤肉')).toHaveLength(3);
    expect(labels('食人魔', '仙人掌肉')).toEqual([]);
    expect(labels('人类', '图纸：软皮甲')).toEqual(['使用(1)']);
    expect(labels('人类', '木材')).toEqual([]);
  });

  // An empty reason does not mean that the item can be used. It stands as well for things like 木材,
  // about which there is nothing to explain.
  test.each([
    ['食人魔', '浆果', '你的种族只吃肉'],
    ['机械族', '浆果', '你不需要吃喝'],
    ['机械族', '烤肉', '你不需要吃喝'],
    ['机械族', '草药膏', ''],
    ['机械族', '图纸：软皮甲', ''],
    ['地球人', '石矛', '你的种族不能装备[石矛]'],
    ['地球人', '灵魂威慑', ''],
    ['地球人', '技能石：重拳', ''],
    ['蜥蜴人', '石矛', '你的种族不能装备[石矛]，可以用来先祖附魔'],
    ['蜥蜴人', '木材', ''],
    ['操脑蛛', '背篓', '操纵怪物后才能装备背包'],
    ['操脑蛛', '石矛', '你的种族不能装备[石矛]'],
    ['人类', '石矛', ''],
  ])('the item window tells %s about %s: “%s”', (race, name, reason) => {
    expect(whyUseless(newGame({ race, bag: { [name]: 1 } }).held(name))).toBe(reason);
  });

  test('what a set put on comes off again, broken or not', () => {
    const play = newGame({ bag: { 石矛: 1 } });
    const spear = play.equip('石矛');
    selectEquip(1);
    // The spear breaks while its set is not the chosen one. Choosing set 0 again puts it on all
    // the same, though a broken spear in the bag has no button to wear it. So the button to take
    // it off must not depend on endurance, or the player could not get rid of it.
    spear.endurance = 0;
    selectEquip(0);
    expect(getUseButtons(spear)).toEqual([{ label: '卸下', num: 1 }]);
    play.use('石矛');
    expect(play.data.weapon).toBeNull();
  });
});

describe('what is worn', () => {
  const attrs = ['atk', 'def', 'hp', 'maxHp', 'maxWeight', 'reduceHart', 'spd'] as const;
  // Turns the attributes into a plain list, a snapshot that later changes to the character can't
  // touch. The parameter hides the imported data, so that any set of attributes can be read.
  const read = (data: Record<(typeof attrs)[number], number>) => attrs.map((attr) => data[attr]);

  // Puts one piece for each kind of slot into the bag, plus a second armour, with easy numbers and
  // nothing worn yet. The character has level 10, just enough for 重甲, so one level more on a piece
  // is enough to have it refused.
  function withEquipment(race = '人类') {
    const play = newGame({ race, level: 10 });
    elementCfgs.fill({
      剑: { isWeapon: true, onlyOne: true, endurance: 9, atk: 8, def: 3, defProp: 0.1, hp: 20 },
      甲: { isArmor: true, onlyOne: true, endurance: 9, atk: 2, def: 105, defProp: 0.2, hp: 50 },
      重甲: { isArmor: true, onlyOne: true, endurance: 9, def: 200, hp: 70, level: 10 },
      袋: { onlyOne: true, addWeight: 30 },
      马: { isMount: true, onlyOne: true, weightUp: 100, spd: 20, hp: 5 },
    });
    for (const name of ['剑', '甲', '重甲', '袋', '马']) addItem(name);
    return play;
  }

  test('putting on and taking off in any order leaves the character as it was', () => {
    const play = withEquipment();
    const before = read(play.data);
    const { atk, def, maxHp, maxWeight } = play.data;
    for (const name of ['剑', '甲', '袋', '马']) play.equip(name);
    // The sword's 8 attack is not added to the character; only the armour's 2 is. The others are
    // sums: defence 3 + 105, health 20 + 50 + 5, load 30 + 100. The 0.3 must be exact, while 0.1 +
    // 0.2 in floating point is 0.30000000000000004, so the sum has to be rounded; otherwise a tiny
    // remainder could also stay behind after taking off.
    expect(play.data).toMatchObject({
      atk: atk + 2,
      def: def + 108,
      maxHp: maxHp + 75,
      maxWeight: maxWeight + 130,
      reduceHart: 0.3,
      spd: 20,
    });
    play.equip('重甲');
    expect(play.data.armor?.name).toBe('重甲');
    for (const name of ['剑', '重甲', '袋', '马']) play.use(name);
    expect(read(play.data)).toEqual(before);
  });

  test('what is put on or off in a fight counts after it, too', () => {
    const play = withEquipment();
    const { data } = play;
    const change = () => {
      for (const name of ['剑', '甲', '马']) play.use(name);
      return read(data);
    };
    // The first change puts all three on and the second takes them off, which gives the two states
    // to expect. The loop then makes the same changes inside fights, beginning bare. The end of a
    // battle must not bring back the attributes from before it. The wolf has no attack, so that
    // lost health can't blur the comparison.
    const [worn, bare] = [change(), change()];
    for (const after of [worn, bare]) {
      play.fight('狼', { atk: 0 });
      change();
      battleEnd();
      expect(read(data)).toEqual(after);
    }
  });

  // The race scales what armour gives: 105 × 0.8 = 84, and 105 × 1.5 = 157.5, of which the
  // fraction is dropped.
  test.each([
    ['魅魔', 84],
    ['狩猎神裔-铠甲神匠', 157],
  ])('%s gets %d defence out of 105', (race, gain) => {
    const play = withEquipment(race);
    const { def } = play.data;
    play.equip('甲');
    expect(play.data.def - def).toBe(gain);
  });

  test('a level too low refuses; sets change what is worn and skip what is gone', () => {
    const play = withEquipment();
    play.held('重甲').level = 11;
    play.held('马').level = 11;
    play.equip('重甲');
    expect([play.data.armor, play.floating.at(-1)]).toEqual([null, '未达到装备等级']);
    const before = read(play.data);
    play.equip('剑');
    play.equip('马');
    expect(play.data.mount?.name, 'asks for no level').toBe('马');
    selectEquip(1);
    expect(read(play.data)).toEqual(before);
    play.equip('甲');
    // The horse leaves the bag while set 1 is chosen, though set 0 still remembers it. Coming back
    // to set 0 must skip it, without keeping the sword off. The armour belongs to set 1 alone, so
    // it goes off here and comes back with that set.
    reduceItemById(play.held('马').id);
    selectEquip(0);
    expect([play.data.weapon?.name, play.data.armor, play.data.mount]).toEqual(['剑', null, null]);
    selectEquip(1);
    expect(play.data.armor?.name).toBe('甲');
  });

  test('what a lost level keeps off stays in its set, until the player takes it off himself', () => {
    const play = newGame({ level: 10, bag: { 石矛: 1, 草甲: 1 } });
    for (const name of ['石矛', '草甲']) play.equip(name).level = 10;
    const getNames = () => [play.data.weapon?.name, play.data.armor?.name];
    play.data.level = 9;
    takeOffAbove(9);
    // Going through both sets at level 9 must neither put the pieces on nor make the set forget
    // them. Regaining level 10 alone changes nothing; the next choice of the set puts them on.
    // Taking 草甲 off by hand is different: that removes it from the set for good.
    for (const set of [1, 0]) selectEquip(set);
    play.data.level = 10;
    expect(getNames()).toEqual([undefined, undefined]);
    for (const set of [1, 0]) selectEquip(set);
    expect(getNames()).toEqual(['石矛', '草甲']);
    play.use('草甲');
    for (const set of [1, 0]) selectEquip(set);
    expect(getNames()).toEqual(['石矛', undefined]);
  });

  test('a robot weighs nothing while it is ridden, and 神力背包 carries any weight', () => {
    const play = newGame({ bag: { '坐骑：伐木机器人': 1, 神力背包: 1 } });
    const { weight } = play.data;
    play.equip('坐骑：伐木机器人');
    expect(play.data.weight).toBe(weight - 12_000);
    play.use('坐骑：伐木机器人');
    expect([play.data.weight, isOverloaded()]).toEqual([weight, true]);
    play.equip('神力背包');
    expect(isOverloaded()).toBe(false);
  });

  test('under 加速腐朽 a piece decays only while it is worn', () => {
    const play = newGame({ bag: { 草甲: 1 }, is: { dlcAccDecay: true, safeRun: true } });
    const armor = play.equip('草甲');
    // The armour is worn at first, and each use toggles it: two hours on, three off, one on. That
    // makes three hours of wear at one point an hour, from 30 down to 27. The three hours in the
    // bag cost nothing.
    for (const hours of [2, 3, 1]) {
      timeLapses(hours * 60);
      play.use('草甲');
    }
    expect(armor.endurance).toBe(27);
  });

  test('a skill that equipment brings works only while that is worn', () => {
    const play = newGame({ bag: { 石矛: 1, '技能石：震击': 1 } });
    const spear = play.held('石矛');
    spear.enhancements = { name: '震动', skills: grantSkill('震击') };
    const wolf = play.fight('狼', { hp: 1000, maxHp: 1000, atk: 0 });
    const strike = () => play.tap(play.held('技能石：震击').id);
    strike();
    expect([wolf.hp, play.floating.at(-1)]).toEqual([1000, '你没有穿戴携带了【震击】技能的装备']);
    play.equip('石矛');
    strike();
    expect(wolf.hp).toBeLessThan(1000);
  });

  test('no set puts on what the race has no use for', () => {
    const play = newGame({ race: '地球人', bag: { 石矛: 1, 草甲: 1 } });
    const none = { armor: null, bagEquip: null, mount: null };
    // The set is written straight into the state, past the check that equipping makes. So choosing
    // a set has to ask again whether the race can use each piece, and it must still put on the
    // others.
    play.data.equipList[1] = { ...none, weapon: play.held('石矛'), armor: play.held('草甲') };
    selectEquip(1);
    expect([play.data.weapon, play.data.armor?.name]).toEqual([null, '草甲']);
    expect(play.floating).toContain('你的种族不能装备[石矛]');
  });

  test('what comes off and goes on again in one go costs no health', () => {
    const play = withEquipment();
    for (const name of ['甲', '马']) play.equip(name);
    addItem('马', 1, { hp: 40 });
    const { maxHp } = play.data;
    play.data.hp = maxHp;
    // changePiece has to take the gear's attributes off, make the change and put them on again. If
    // health were cut to the lower maximum in between, a full character would come out of it hurt.
    changePiece(play.held('甲'), () => {
      play.held('甲').atk++;
    });
    expect(play.data.hp).toBe(maxHp);
    play.data.equipList[1] = getWorn();
    selectEquip(1);
    expect(play.data.hp).toBe(maxHp);
    // The new horse gives 40 health instead of 5, so the maximum rises by 35 while health stays as
    // it was. The armour then loses 45, which puts the maximum 10 below the first one. Here health
    // must follow, since it may not exceed the maximum once all is done.
    putOn('mount', play.data.bag.at(-1)!);
    expect(play.data).toMatchObject({ hp: maxHp, maxHp: maxHp + 35 });
    changePiece(play.held('甲'), () => {
      play.held('甲').hp -= 45;
    });
    expect(play.data.hp).toBe(maxHp - 10);
  });

  test('what breaks in battle is off after it, and automation ends', () => {
    const play = withEquipment();
    const armor = play.equip('甲');
    armor.endurance = 1;
    const { def, maxHp } = play.data;
    const before = { ...play.data };
    // In a battle selfAttrs holds the attributes that the character goes back to afterwards.
    // Armour that breaks must be subtracted from both sets of values, or its 105 defence and 50
    // health would return after the fight without the armour.
    play.data.selfAttrs = before;
    reduceArmorEndurance(armor.id);
    expect([play.data.armor, armor.endurance]).toEqual([null, 0]);
    expect([before.def, before.maxHp], 'after the battle').toEqual([def - 105, maxHp - 50]);
    expect(getUseButtons(armor)).toEqual([]);
    expect(play.battleLog[0]).toBe('甲损坏了');
  });

  test('tools wear out and go, what never wears stays, stones always wear', () => {
    const play = newGame({ bag: { 木斧: 1, 石矛: 1 } });
    const axe = play.held('木斧');
    axe.endurance = 1;
    reduceEndurance('木斧');
    expect([getNumByBag('木斧'), play.log[0]]).toEqual([0, '木斧损坏了']);
    addItem('木斧', 1, { noWear: true, endurance: 1 });
    reduceEndurance('木斧');
    expect(play.held('木斧').endurance).toBe(1);
    const spear = play.held('石矛');
    // An ordinary weapon marked noWear loses nothing until must is passed. The skill stone below
    // loses its last point without must, so for stones the mark doesn't count. Worn out, it leaves
    // both the bag and the weapon slot, whereas the broken armour in the test before stays in the
    // bag.
    Object.assign(spear, { noWear: true, endurance: 5 });
    reduceWeaponEndurance(spear.id);
    expect(spear.endurance).toBe(5);
    reduceWeaponEndurance(spear.id, { must: true });
    expect(spear.endurance).toBe(4);
    addItem('技能石：试炼', 1, { isWeapon: true, onlyOne: true, noWear: true, endurance: 1 });
    const stone = play.held('技能石：试炼');
    putOn('weapon', stone);
    reduceWeaponEndurance(stone.id);
    expect([getNumByBag('技能石：试炼'), play.data.weapon]).toEqual([0, null]);
  });

  test('灵魂威慑 always wears, and what a skill spends is gone when it is worn out', () => {
    const play = newGame({ bag: { 灵魂威慑: 1, 天剑: 1 } });
    const awe = Object.assign(play.held('灵魂威慑'), { noWear: true, endurance: 5 });
    reduceWeaponEndurance(awe.id);
    expect(awe.endurance).toBe(4);
    play.held('天剑').endurance = 2;
    for (const left of [1, 0]) {
      reduceItemEndurance(play.held('天剑'));
      expect(getNumByBag('天剑')).toBe(left);
    }
  });

  test('a blow may take more of the armour in 腐蚀之月, and nothing in 牢固之月', () => {
    const play = newGame({ bag: { 草甲: 1 }, is: { dlcFateMonth: true } });
    const armor = play.held('草甲');
    // The draws 50 and 51 stand on either side of the limit: up to and including 50 the month has
    // its effect, above it a blow costs the usual one point. Endurance is set back to 30 in each
    // round, so every loss is counted on its own.
    for (const [name, draw, loss] of [
      ['腐蚀之月', 50, 2],
      ['腐蚀之月', 51, 1],
      ['牢固之月', 50, 0],
      ['牢固之月', 51, 1],
    ] as const) {
      Object.assign(play.data, { monthType: { name, text: '', month: '01' } });
      armor.endurance = 30;
      play.deal(draw);
      reduceArmorEndurance(armor.id);
      expect(armor.endurance, `${name} ${draw}`).toBe(30 - loss);
    }
  });

  test('nothing wears that a 星灵-宙 fights in, nor armour that is made to last', () => {
    const play = newGame({ race: '星灵-宙', bag: { 草甲: 1, 石矛: 1 } });
    const [armor, spear] = play.data.bag;
    const wear = () => {
      reduceArmorEndurance(armor.id);
      reduceWeaponEndurance(spear.id, { must: true });
      return [armor.endurance, spear.endurance];
    };
    expect(wear()).toEqual([30, 30]);
    play.data.race = createRace('人类');
    armor.noWear = true;
    expect(wear()).toEqual([30, 29]);
  });
});

describe('what a player would miss', () => {
  test.each<[string, () => void]>([
    ['emptied', clearBag],
    ['destroyed by its name', () => destroyClutter('背包', '石矛', 9)],
    ['thrown away as rubbish', () => data.bag.forEach(autoDropRubbish)],
  ])('when the bag is %s, only what is worn stays', (_, act) => {
    newGame({ bag: { 石矛: 3 } });
    // The first spear is worn in set 0 and the second in set 1, which is the chosen one at the
    // end. Belonging to another set does not protect a piece against these three ways of losing
    // it; being worn at the moment does.
    const [resting, worn] = data.bag;
    toggleWorn(resting);
    selectEquip(1);
    toggleWorn(worn);
    act();
    expect(data.bag.filter(({ name }) => name === '石矛')).toEqual([worn]);
  });

  test('the store loses the plain piece of a name first, and the bag none', () => {
    const play = newGame({ bag: { 石矛: 1 } });
    const { home } = play.data.world;
    const armor = createPiece({ name: '草甲' });
    const [precious, plain] = ['la', null].map((inlay) => createPiece({ name: '石矛', hole: [inlay] }));
    // The spear with a rune in its socket stands before the empty one, so simply taking the first
    // match would destroy the wrong piece. The spear in the bag shows that the place named in the
    // call is respected.
    home.store = [armor, precious, plain];
    destroyClutter('仓库', '石矛', 1);
    expect([home.store, content(play.data.bag)]).toEqual([[armor, precious], '石矛1']);
  });

  // The list of answers is also the number of questions expected. Marking 石矛 asks twice, and the
  // yes to the first question must not have changed anything by the time the second is refused.
  test.each<[string, () => void, boolean[]]>([
    ['emptying the bag', clearBag, [false]],
    ['destroying pieces', () => destroyClutter('背包', '石矛', 1), [false]],
    ['marking something as rubbish', () => rubbish('木材'), [false]],
    ['marking what could not be picked up again', () => rubbish('石矛'), [true, false]],
    ['taking such a mark away', () => unRubbish('石头'), [false]],
  ])('a no to %s changes nothing', (_, act, answers) => {
    const play = newGame({ bag: { 木材: 1, 石矛: 1 }, is: { rubbish: ['石头'] } });
    play.answer(...answers);
    act();
    expect(play.asked).toHaveLength(answers.length);
    expect([content(play.data.bag), play.data.rubbish]).toEqual(['木材1 石矛1', ['石头']]);
  });

  test.each<[string, (id: string) => void]>([
    ['thrown away', (id) => discardItem(id, 1)],
    ['put away', (id) => getStorable().some((piece) => piece.id === id) && depositItem(id)],
    ['melted down', (id) => resolveItem(id, 1)],
    ['sold', (id) => sellExchangeItem(id, 1)],
  ])('a piece of another set is %s where the player says so, and the set goes on without it', (_, act) => {
    const play = newGame({ bag: { 石矛: 1 } });
    const { id } = play.equip('石矛');
    // The same act is tried twice. While the spear is worn it must have no effect; after the
    // change to set 1 it must work, although set 0 still refers to the spear. Choosing set 0 again
    // then finds it gone and leaves the hand empty.
    act(id);
    expect(getNumByBag('石矛')).toBe(1);
    selectEquip(1);
    act(id);
    selectEquip(0);
    expect([getNumByBag('石矛'), play.data.weapon]).toEqual([0, null]);
  });
});

describe('laying down and picking up', () => {
  test('units join the pile, a piece keeps its id, and all comes back', () => {
    const play = newGame({ bag: { 木材: 25, 石矛: 1 } });
    const { id } = play.held('石矛');
    discardItem(play.held('木材').id, 10);
    // Only 15 are left, so asking for 100 takes those 15 and no more. They join the 10 already on
    // the ground, which is why the message names one pile of 25.
    discardItem(play.held('木材').id, 100);
    discardItem(id, 1);
    expect(play.asked).toEqual(['是否确认丢弃这件装备？']);
    expect(content(play.data.bag)).toBe('');
    pickUpLosts();
    expect(content(play.data.bag)).toBe('木材25 石矛1');
    expect(play.held('石矛').id).toBe(id);
    expect(play.log[0]).toBe('你拾取了：木材*25、石矛*1');
  });

  test('gear, mounts and myths are thrown away only after a question each; nothing else asks', () => {
    const play = newGame({ bag: { 石矛: 1, 草甲: 1, '坐骑：狮鹫': 1, 机械核心: 1, 牵引卷轴: 1 } });
    play.answer(false);
    // Discarding removes entries from the bag, so the loop runs over a copy; otherwise it would
    // skip pieces. The single no goes to the first question and the later ones are answered with
    // yes, so the spear is the one piece that stays. 牵引卷轴 goes without any question.
    for (const piece of [...play.data.bag]) discardItem(piece.id, 1);
    expect(play.asked).toEqual([
      '是否确认丢弃这件装备？',
      '是否确认丢弃这件装备？',
      '是否确认丢弃这个坐骑？',
      '是否确认丢弃这个神话品质的物品？',
    ]);
    expect(play.data.bag).toHaveLength(1);
  });

  test('a skill stone of an own design still knows its skill', () => {
    const cfg = { type: '效果类', name: '怒吼', levelUpAtk: 2 } as never;
    const play = newGame();
    addItem('技能石：超脱效果技能', 1000, { cfg });
    discardItem(play.held('技能石：超脱效果技能').id, 1000);
    pickUpLosts();
    expect(play.held('技能石：超脱效果技能')).toMatchObject({ quantity: 1000, cfg });
  });

  test('what is worn or locked stays in hand', () => {
    const play = newGame({ bag: { 木材: 5, 石矛: 1 } });
    play.equip('石矛');
    toggleItemLock(play.held('木材').id);
    for (const piece of [...play.data.bag]) discardItem(piece.id, 1);
    expect(content(play.data.bag)).toBe('木材5 石矛1');
  });

  // The answer is how many of the stack to lock: with 10 the other 20 may go. A cancelled,
  // unreadable or negative answer keeps the whole stack back, so nothing is dropped and no line
  // about dropping 0 may appear in the log.
  test.each([
    [null, 0],
    ['10', 20],
    ['x', 0],
    ['-5', 0],
  ])('a stack of 30 locked with the answer %s loses %d as rubbish', (answer, lost) => {
    const play = newGame({ bag: { 木材: 30 } });
    play.conf.lockItemNum = true;
    // What is dropped lands in losts of the place where the player stands, and pickUpLosts takes
    // it from there. That is how the last line gets back to 30.
    play.data.world.mapElements['10,10'] = { elementList: [], monsterList: [], renderDates: {}, losts: [] };
    play.answer(answer);
    toggleItemLock(play.held('木材').id);
    autoDropRubbish(play.held('木材'));
    expect(getNumByBag('木材')).toBe(30 - lost);
    expect(play.log.filter((line) => line.includes(`自动丢弃${lost}个[木材]`))).toHaveLength(lost ? 1 : 0);
    pickUpLosts();
    expect(getNumByBag('木材')).toBe(30);
  });
});

test('rubbish goes without a word if the player wants none', () => {
  const play = newGame({ bag: { 木材: 1 } });
  play.conf.autoLostNoMsg = true;
  autoDropRubbish(play.held('木材'));
  expect([play.data.bag, play.log]).toEqual([[], []]);
});

test('one mark of rubbish is taken away, and no other', () => {
  const play = newGame();
  for (const name of ['石头', '木材', '石矛']) rubbish(name);
  unRubbish('木材');
  expect(play.data.rubbish).toEqual(['石头', '石矛']);
});

describe('a new piece', () => {
  test('rolls quality from the top, and its sockets', () => {
    const play = newGame({ level: 60 });
    // The forge experience adds 50 to each rate, but the top one stops at 50 where 1 + 50 would
    // make 51.
    expect(getQualityRate()).toEqual({ 1: 100, 2: 50, 3: 10, 4: 1 });
    play.data.forgeExp = 10_000;
    expect(getQualityRate()).toEqual({ 1: 150, 2: 100, 3: 60, 4: 50 });
    play.data.forgeExp = 0;
    // 神话 at the first draw, the first fitting prefix, six sockets.
    play.draw(0, 0, 0);
    const spear = getEquipQuality(createPiece({ name: '石矛' }));
    expect(spear).toMatchObject({ quality: 4, showName: '拉尔的石矛', hole: Array(6).fill(null) });
    expect(spear).toMatchObject({ atk: 5, def: 3, endurance: 30 });
    expect(play.data).toMatchObject({ attrPoint: 1, consumePoint: -1 });
    // The same quality with the last prefix instead of the first: this one doubles endurance and
    // its maximum to 60 and gives no defence. It raises the count for quality 4 to two, while
    // attrPoint stays at 1, so a second spear of that quality earns no further point.
    play.draw(0, 0.9999, 0);
    const other = getEquipQuality(createPiece({ name: '石矛' }));
    expect(other).toMatchObject({ showName: '奈尔之石矛', atk: 5, def: 0, endurance: 60, maxEndurance: 60 });
    expect(play.data.forgeCount).toEqual({ 石矛: { 4: 2 } });
    expect(play.data.attrPoint).toBe(1);
  });

  test('earns the player nothing when a monster bears it', () => {
    const play = newGame();
    play.draw(0, 0, 0);
    expect(getEquipQuality(createPiece({ name: '石矛' }), true).quality).toBe(4);
    expect([play.data.attrPoint, play.data.forgeCount]).toEqual([0, {}]);
  });

  test('gets a prefix of the ten levels below it, a shield also one of its own level', () => {
    const play = newGame();
    const roll = (name: string, place: number) => {
      // The second draw picks from the prefixes that fit. With 0 and 0.9999 it yields the first
      // and the last of them, so each pair marks both ends of the range for that piece.
      play.draw(0, place);
      return getFix(createPiece({ name }));
    };
    const bounds = ['兽爪拳刃', '黄昏盾牌', '狩猎神甲'].map((name) => [roll(name, 0), roll(name, 0.9999)]);
    expect(bounds).toEqual([
      ['拉尔的', '奈尔之'],
      ['西斯的', '艾拉之'],
      ['班德之', '奥尔之'],
    ]);
  });

  test('gets the soul of a plain monster of the playthrough before, from the second on', () => {
    const play = newGame({ level: 100, is: { mythCurse: true } });
    // Of these, one never gives its soul, one is a legend, and one is a level too high.
    for (const name of monsterCfgs.keys()) {
      if (!['无害小动物', '狼', '哥布林英雄', '大哥布林'].includes(name)) monsterCfgs.delete(name);
    }
    Object.assign(monsterCfgs.row('狼'), { hp: 1000, atk: 100, def: 50 });
    const getSoul = (...draws: number[]) => {
      const spear = createPiece({ name: '石矛', level: 100, hp: 1 });
      play.draw(...draws);
      equipAttachSoul(spear);
      const { hp, atk, def, attachSoulAttrs } = spear;
      return [attachSoulAttrs, hp, atk, def];
    };
    // In the first playthrough there is no soul, and the spear keeps its own 1, 2 and 0. From the
    // second on, the soul's values are added to the piece as well as noted in attachSoulAttrs: the
    // lowest draws give 1 + 90 and 2 + 90, the highest 1 + 120 and 2 + 120.
    expect(getSoul()).toEqual([null, 1, 2, 0]);
    play.data.order = 2;
    renderMonster();
    expect(getSoul(0, 0, 0)).toEqual([{ name: '3级狼', hp: 90, atk: 90 }, 91, 92, 0]);
    expect(getSoul(0.9999, 0.9999, 0.9999)).toEqual([{ name: '3级狼', hp: 120, atk: 120 }, 121, 122, 0]);
    expect(play.data.mythCurse, 'waits for the next fight').toBe(true);
    expect(getEquipQuality(createPiece({ name: '石矛', level: 10 })).attachSoulAttrs?.name).toBe('3级狼');
  });

  test('is always a top roll if it is armour and a 狩猎神裔-铠甲神匠 makes it', () => {
    const play = newGame();
    const isTop = (name: string) => {
      const piece = createPiece({ name });
      // The same draw of 0 is queued for every piece and gives a human no top roll. So the true
      // for 草甲 further down comes from the race alone, and 石矛 shows that it covers armour but not
      // weapons.
      play.draw(0);
      equipAttrFloat(piece);
      return piece.jp;
    };
    expect(['草甲', '石矛'].map(isTop)).toEqual([false, false]);
    play.data.race = createRace('狩猎神裔-铠甲神匠');
    expect(['草甲', '石矛'].map(isTop)).toEqual([true, false]);
  });

  test('is never common once it is tempered', () => {
    const play = newGame({ bag: { 石矛: 1, 神圣重锤: 1 } });
    const spear = play.held('石矛');
    // The high draws let the rolls for better qualities fail, which would leave a common piece.
    // Tempering still ends at quality 1, and the final 0 picks the first prefix.
    play.draw(0.9999, 0.9999, 0.9999, 0.9999, 0);
    temperEquip(spear.id);
    expect(spear).toMatchObject({ quality: 1, temperFixName: '锋利的', atk: 3 });
    expect(play.asked, 'no soul to lose').toEqual([]);
  });
});

test('gems merge by fives, runes by threes, and the best go no further', () => {
  const play = newGame({ bag: { 碎裂的紫宝石: 12, la: 2, mik: 3, 璀璨的橙色宝石: 4 } });
  // One use merges as many groups of five as there are: 12 gems give two better ones and leave 2.
  // Three mik would be enough for a merge but have nothing above them, so they get a message of
  // their own instead of the one about too few.
  play.use('碎裂的紫宝石');
  expect([getNumByBag('碎裂的紫宝石'), getNumByBag('裂开的紫宝石')]).toEqual([2, 2]);
  const refusal = (name: string) => {
    play.use(name);
    return play.floating.at(-1);
  };
  expect(['la', 'mik', '璀璨的橙色宝石'].map(refusal)).toEqual([
    '数量不足，无法合成',
    '没有更上级的符文了',
    '数量不足，无法合成',
  ]);
  addItem('la', 1);
  play.use('la');
  expect([getNumByBag('la'), getNumByBag('ta')]).toEqual([0, 1]);
});

test('a name that a player typed is shown to the letter wherever it appears', () => {
  const play = newGame({ bag: { 石矛: 1 } });
  const spear = play.held('石矛');
  spear.showName = '<b>矛</b>';
  // With one point left, the first blow breaks the spear, and the log must name it by showName and
  // not by 石矛. The angle brackets have to arrive in the log unchanged, neither stripped nor turned
  // into entities.
  spear.endurance = 1;
  toggleWorn(spear);
  reduceWeaponEndurance(spear.id);
  expect(play.log[0]).toBe('<b>矛</b>损坏了');
});
