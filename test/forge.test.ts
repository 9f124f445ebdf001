/*
 * Checks forging, reforging, the equipment rooms and the laboratory by calling their functions on
 * a small staged game and reading what they leave behind: bag, home store, counters, stored
 * recipes, floating messages and questions asked. A scene comes from newGame, which makes its game
 * the running one, so the functions under test need just a name or a piece's id. Dealt draws are
 * taken in the order in which the code asks for chance, and a dealt list is therefore tied to the
 * number and order of those draws. Questions are answered with yes unless a test queues other
 * answers. The menu switches and the laboratory's filter, target and mixture are module state that
 * tests set directly.
 */
import { describe, expect, test } from 'vitest';
import { session } from '../src/core/session';
import { elementCfgs, forgeRecipes, monsterCfgs, prefixs } from '../src/core/tables';
import {
  changeAutoDestroyEquip,
  equipAttrFloat,
  forge2Menu,
  forgeItem,
  getReforgeable,
  reforgeEquip,
  renderForgeList,
} from '../src/home/forge';
import {
  addElementalMaterial,
  countElemental,
  deleteElementalMixture,
  getMaterials,
  harmoniseElements,
  laboratory,
  loadElementalMixture,
  makeAllElemental,
  reduceElementalMaterial,
  renderElemental,
  researchElemental,
} from '../src/home/laboratory';
import {
  dissolveEquip,
  getRenamable,
  getWashable,
  renameEquip,
  temperEquip,
  washEquip,
} from '../src/home/rooms';
import { addItem } from '../src/items/bag';
import { createPiece } from '../src/items/piece';
import type { ElementInstance } from '../src/items/types';
import { renderMonster } from '../src/monsters/scaling';
import { newGame } from './game';

/** Draws for a plain piece: none of four qualities, and no socket. */
const plainPiece = [0.999, 0.999, 0.999, 0.999, 0.999];

/**
 * The piece goes straight into the bag behind whatever the scene put there, and the same object is
 * returned, so tests see changes made to it in place. Both arguments override the defaults: a
 * scene may replace level 20, and own values may replace even the name.
 */
function withPiece(own: Partial<ElementInstance> = {}, scene: Parameters<typeof newGame>[0] = {}) {
  const play = newGame({ level: 20, ...scene });
  const piece = createPiece({ name: '利齿匕首', ...own });
  play.data.bag.push(piece);
  return { play, piece };
}

describe('forging', () => {
  test('takes the bag first, then the home store, times the playthrough', () => {
    // One dagger costs 5 fangs, 5 iron pieces and 1 copper ingot, so the third playthrough asks
    // for 15, 15 and 3. The bag has 10 fangs and the store 7: the bag is emptied first, the store
    // gives 5 and keeps 2.
    const play = newGame({ bag: { 尖牙: 10, 铁片: 15, 铜锭: 3 } });
    const { data } = play;
    data.order = 3;
    data.forgeRecipes = ['利齿匕首'];
    data.world.home = {
      ...data.world.home,
      location: [10, 10],
      store: [createPiece({ name: '尖牙', quantity: 7 })],
    };
    forgeItem('利齿匕首');
    expect(data.bag).toMatchObject([{ name: '利齿匕首', level: 181 }]);
    expect(data.world.home.store[0].quantity).toBe(2);
    expect(data.weight).toBe(data.bag[0].weight);
    // With 2 fangs left and no iron or copper, a second call must change nothing.
    forgeItem('利齿匕首');
    expect(data.bag).toHaveLength(1);
  });

  test('destroys at once what nobody wants, and leaves the lucky scroll for the next', () => {
    const play = newGame({
      bag: { 尖牙: 5, 铁片: 5, 铜锭: 1 },
      is: { forgeRecipes: ['利齿匕首'], usedXyjz: true },
    });
    // The same call adds a quality to the list and takes it off again: 1 goes in, 0 joins it, and
    // the second 1 leaves just 0, the quality that the dealt draws then produce.
    changeAutoDestroyEquip('1');
    changeAutoDestroyEquip('0');
    expect(play.data.autoDestroyEquip).toEqual(['0', '1']);
    changeAutoDestroyEquip('1');
    expect(play.data.autoDestroyEquip).toEqual(['0']);
    play.draw(...plainPiece);
    forgeItem('利齿匕首');
    // The destroyed piece still earns its experience and its place in the count, but it doesn't
    // use up the scroll.
    expect(play.data).toMatchObject({ bag: [], weight: 0, forgeExp: 5, usedXyjz: true });
    expect(play.data.forgeCount.利齿匕首).toEqual({ 0: 1 });
    expect(play.floating.at(-1)).toBe('【已自动销毁】锻造获得[利齿匕首]，锻造熟练度+5');
  });

  test('spirits of space forge with whatever is there, but only what can be forged', () => {
    const bag = { 尖牙: 2, 石矛: 1 };
    // Two of the five fangs and neither iron nor copper are enough for this race. The fangs are
    // spent all the same, as the two remaining entries show.
    const play = newGame({ race: '星灵-宇', bag, is: { forgeRecipes: ['利齿匕首'] } });
    forgeItem('利齿匕首');
    reforgeEquip(play.held('石矛').id);
    expect(play.data.bag).toMatchObject([{ name: '石矛' }, { name: '利齿匕首' }]);
  });

  test('the best blueprints stand first', () => {
    const { data } = newGame();
    data.forgeRecipes = ['软皮甲', '熔火剑', '利齿匕首'];
    renderForgeList();
    // Rendering sorts the game's own list in place, which is why the order is read from the data
    // and not from the page.
    expect(data.forgeRecipes).toEqual(['熔火剑', '软皮甲', '利齿匕首']);
  });
});

describe('the spread of a new piece', () => {
  // A value of 0 takes no draw. Attack, defence and hp use one each, in that order, so the third
  // dealt fraction belongs to hp although suck stands before it.
  const values = { atk: 50, def: -30, suck: 0, hp: 100, level: 10 };

  // The spread runs from 80 % to 120 %: an attack of 50 becomes 40 or 60, and a middle draw leaves
  // hp at 100. When all three roll high, attack gets 10 and hp 100 on top, hence 70 and 220. Two
  // low rolls with nothing to roll for hp don't set the flag that three low ones set.
  test.each([
    {
      luck: 'high',
      draws: [0.999, 0.999, 0.999],
      atk: 70,
      hp: 220,
      flags: { isOuHuang: true, isFeiQiu: false },
    },
    { luck: 'low', draws: [0, 0, 0], atk: 40, hp: 80, flags: { isOuHuang: false, isFeiQiu: true } },
    { luck: 'mixed', draws: [0.999, 0, 0.5], atk: 60, hp: 100, flags: { isOuHuang: false, isFeiQiu: false } },
    {
      luck: 'only two low',
      own: { hp: 0 },
      draws: [0, 0],
      atk: 40,
      hp: 0,
      flags: { isOuHuang: false, isFeiQiu: false },
    },
  ])('with $luck rolls', ({ own, draws, atk, hp, flags }) => {
    const { play, piece } = withPiece({ ...values, ...own });
    play.data.forgeCount.利齿匕首 = { 0: 1 };
    play.draw(...draws);
    equipAttrFloat(piece);
    expect(piece).toMatchObject({ atk, hp, suck: 0, jp: atk === 70 });
    expect(play.data).toMatchObject(flags);
  });

  test('the lucky scroll makes one top roll without the fame, and the first of a name earns a point', () => {
    const { play, piece } = withPiece(values, { bag: { '护身符：铁匠': 1 } });
    const { data } = play;
    Object.assign(data, { usedXyjz: true, attrPoint: 0, consumePoint: 0 });
    data.forgeCount.利齿匕首 = { 0: 1 };
    equipAttrFloat(piece);
    // A penalty shrinks on a good roll instead of growing: the defence goes from -30 to -24.
    expect(piece).toMatchObject({ jp: true, floatNum: { atk: 115, def: 115, hp: 115 }, def: -24 });
    expect(data).toMatchObject({ usedXyjz: false, isOuHuang: false, attrPoint: 1, consumePoint: -1 });
    data.usedXyjz = true;
    equipAttrFloat(createPiece({ name: '利齿匕首' }));
    // Top pieces are counted under 99, beside the qualities. The attribute point comes when that
    // count starts; the second top dagger raises it to 2 and leaves the points at 1.
    expect(data).toMatchObject({ attrPoint: 1, forgeCount: { 利齿匕首: { 0: 1, 99: 2 } } });
  });

  test('pieces of a fixed quality count their top rolls apart', () => {
    const play = newGame({
      bag: { 哥布林魔晶: 3, 哥布林之心: 5, 铁锭: 5, 兽皮: 10 },
      is: { forgeRecipes: ['哥布林杀手'], usedXyjz: true },
    });
    forgeItem('哥布林杀手');
    // For this recipe the count is a plain number and top rolls have a key of their own, whereas
    // the dagger keeps an object of counts by quality. Code that reads forgeCount has to expect
    // both shapes.
    expect(play.data.forgeCount).toEqual({ 哥布林杀手: 1, '哥布林杀手-jp': 1 });
    expect(play.data.bag).toMatchObject([{ quality: 3, hole: [null, null, null, null] }]);
  });
});

test('nobody reforges a good piece unasked', () => {
  // The pairs mark the borders: quality 4 asks and 3 doesn't, six sockets ask and five don't. Six
  // sockets stop counting once the piece has a quality of 1, while a single inlay is enough for a
  // question.
  const goods: [Partial<ElementInstance>, string[]][] = [
    [{ quality: 3 }, []],
    [{ quality: 4 }, ['这是一件神话品质的装备，确定重铸吗？']],
    [{ hole: Array(5).fill(null) }, []],
    [{ hole: Array(6).fill(null) }, ['这是一件6孔的底材，确定重铸吗？']],
    [{ hole: Array(6).fill(null), quality: 1 }, []],
    [{ hole: [null, 'la'] }, ['这件装备已经镶嵌过物品了，确定重铸吗？']],
    [{ jp: true }, ['这是一件极品装备，确定重铸吗？']],
  ];
  const play = newGame({ bag: { 尖牙: 99, 铁片: 99, 铜锭: 99 } });
  for (const [own, questions] of goods) {
    const piece = createPiece({ name: '利齿匕首', ...own });
    play.data.bag.push(piece);
    reforgeEquip(piece.id);
    // Taking the questions out of the shared list lets the next piece start with an empty one. The
    // own values serve as the message, so that a failure names the piece.
    expect(play.asked.splice(0), JSON.stringify(own)).toEqual(questions);
  }
});

test('reforging asks for what would be lost, and keeps nothing but the place', () => {
  const bag = { 尖牙: 10, 铁片: 10, 铜锭: 2 };
  const old = { quality: 4, jp: true, hole: ['la'], isLock: true, showName: '宝贝', endurance: 3 };
  const { play, piece } = withPiece(old, { bag });
  // Mythic quality, top roll and inlay each raise their own question, and a no to the last one
  // must still leave everything as it was. The fangs confirm it further down: of 10, only the 5 of
  // the later, accepted reforging are gone.
  play.answer(true, true, false);
  reforgeEquip(piece.id);
  expect(play.asked).toHaveLength(3);
  expect(piece).toMatchObject(old);

  // These switches silence two of the three warnings; the one about inlays has none here and still
  // comes. They outlive the call, so they are set back before any expectation can fail and leave
  // them off for later tests.
  Object.assign(forge2Menu, { 神话提醒: false, 极品提醒: false });
  const { id } = piece;
  // Five draws settle quality and sockets, and the sixth, 0, gives the attack its lowest roll.
  play.draw(...plainPiece, 0);
  reforgeEquip(id);
  Object.assign(forge2Menu, { 神话提醒: true, 极品提醒: true });
  expect(play.asked.slice(3)).toEqual(['这件装备已经镶嵌过物品了，确定重铸吗？']);
  expect(piece).toMatchObject({ id, quality: 0, atk: 4, hole: [], isLock: false });
  expect(piece.endurance).toBeGreaterThanOrEqual(50);
  // Reforging rewrites the object itself, so id and place in the bag survive while lock, inlays
  // and wear don't.
  expect(play.data.bag.at(-1)).toBe(piece);
  expect(play.held('尖牙').quantity).toBe(5);

  expect(getReforgeable()).toEqual([piece]);
  play.equip('利齿匕首');
  expect(getReforgeable()).toEqual([]);
  // Materials for one more reforging are still there, so it is the wearing that stops this call
  // and not a shortage.
  reforgeEquip(id);
  expect(play.held('尖牙').quantity).toBe(5);
});

test('who reforges again and again sees what the piece became, not all that was said before', () => {
  const { play, piece } = withPiece({}, { bag: { 尖牙: 10, 铁片: 10, 铜锭: 2 } });
  play.draw(...plainPiece);
  reforgeEquip(piece.id);
  play.wait(1500);
  // Three qualities are missed and the fourth is hit, unlike in the first round. The list must
  // then hold one message, with that of the first reforging no longer beside it.
  play.draw(0.999, 0.999, 0.999, 0);
  reforgeEquip(piece.id);
  expect(play.floating).toMatchObject([expect.stringContaining('变为[')]);
});

describe('equipment rooms', () => {
  test.each<[string, string, (id: string) => void]>([
    ['renamed', '欺诈宝石', (id) => renameEquip(id, '小刀')],
    ['dissolved', '溶解药水', dissolveEquip],
    ['washed', '洗涤灵泉', washEquip],
  ])('a piece is %s only with %s and a yes', (_, price, act) => {
    const { play, piece } = withPiece();
    // The copy is needed because the rooms change a piece in place; compared with itself, the
    // piece would match whatever happened to it.
    const before = structuredClone(piece);
    act(piece.id);
    // Without the price the call ends before any question. With it, a no must leave both the piece
    // and the single price item in the bag.
    expect(play.asked).toEqual([]);
    addItem(price);
    play.answer(false);
    act(piece.id);
    expect(play.asked).toHaveLength(1);
    expect(play.data.bag).toEqual([before, play.held(price)]);
  });

  test('whatever can be worn can have a name, but for skill stones', () => {
    newGame({ bag: { 木材: 1, 石矛: 1, 草甲: 1, '坐骑：伐木机器人': 1, 背篓: 1, '技能石：重拳': 1 } });
    expect(getRenamable().map(({ name }) => name)).toEqual(['石矛', '草甲', '坐骑：伐木机器人', '背篓']);
  });

  // What follows the ： of the shown name is kept and put behind the new one, unless the text
  // brings its own. An empty text falls back to the table's name if there is such an ending, and
  // otherwise clears the name. Wide spaces count as empty, and six characters are refused without
  // spending the gem.
  test.each([
    { text: '小刀', showName: '利齿匕首：力量', becomes: '小刀：力量' },
    { text: '刀：力量', showName: '利齿匕首：力量', becomes: '刀：力量' },
    { text: '', showName: '利齿匕首：力量', becomes: '利齿匕首：力量' },
    { text: '', showName: '旧名', becomes: '' },
    { text: '六个字的名字', showName: '旧名', becomes: '旧名' },
    { text: '　 ', showName: null, becomes: '' },
  ])('"$text" for $showName', ({ text, showName, becomes }) => {
    const { play, piece } = withPiece({ showName, hole: ['bel', 'ta'] }, { bag: { 欺诈宝石: 1 } });
    const isDone = renameEquip(piece.id, text);
    expect(piece.showName).toBe(becomes);
    expect(play.data.bag).toHaveLength(isDone ? 1 : 2);
  });

  test('dissolving what is worn takes it off and returns the inlays; what else is worn stays on', () => {
    const own = { name: '软皮甲', hole: ['la', null, 'la'] };
    const { play, piece } = withPiece(own, { bag: { 溶解药水: 2, 石矛: 1, 熔火剑: 1 } });
    const spear = play.equip('石矛');
    // Defence is read with the spear on and the armour still off, so the final comparison shows
    // that dissolving took the armour's share away again.
    const { def } = play.data;
    play.equip('软皮甲');
    dissolveEquip(piece.id);
    // This sword would go where the spear is worn, but isn't worn itself; dissolving it must not
    // empty that slot.
    dissolveEquip(play.held('熔火剑').id);
    expect(play.data).toMatchObject({
      def,
      armor: null,
      weapon: spear,
      bag: [spear, { name: 'la', quantity: 2 }],
    });
  });

  test.each([200, 90])('washing brings a piece of level %i to the playthrough, once', (level) => {
    const { play, piece } = withPiece({ level }, { level: 200, bag: { 洗涤灵泉: 2 } });
    play.data.order = 3;
    // Level 201 is one above the player's 200 and stays off the list, while a piece of level 200
    // is on it.
    play.data.bag.push(createPiece({ name: '利齿匕首', level: 201 }));
    expect(getWashable()).toEqual([piece]);
    washEquip(piece.id);
    expect(piece).toMatchObject({ level: 181, washing: true });
    // One spring is left over, so the list is empty because the piece has been washed and not for
    // want of the price.
    expect([getWashable(), play.held('洗涤灵泉').quantity]).toEqual([[], 1]);
  });

  test('tempering doubles its price and replaces the last one, on the worn piece as well', () => {
    // Three temperings cost 1, 2 and 4 hammers: exactly the 2 in the bag and the 5 in the store.
    // The fourth attempt finds none and leaves the count at 3.
    const { play, piece } = withPiece({ name: '软皮甲', endurance: 7 }, { bag: { 神圣重锤: 2 } });
    play.data.world.home.store = [createPiece({ name: '神圣重锤', quantity: 5 })];
    play.equip('软皮甲');
    const { def, maxEndurance } = piece;
    const worn = play.data.def;
    for (let time = 0; time < 3; time++) {
      // 精良, with a prefix for defence and durability.
      play.draw(0.999, 0.999, 0, 0.5);
      temperEquip(piece.id);
    }
    expect(piece).toMatchObject({ quality: 2, temperNum: 3, temperAttr: { atk: 0, def: 1, endurance: 10 } });
    // Three rounds gave the same bonus, yet it counts once: 7 + 10 = 17 and not 37, because the
    // previous bonus is taken off before the new one is added.
    expect(piece).toMatchObject({ def: def + 1, endurance: 17, maxEndurance: maxEndurance! + 10 });
    expect(play.data).toMatchObject({ armor: piece, def: worn + 1, bag: [piece] });
    expect(play.data.world.home.store).toEqual([]);
    temperEquip(piece.id);
    expect(piece.temperNum).toBe(3);
  });

  test('a traveller in time pays one hammer for each tempering', () => {
    const { play, piece } = withPiece({}, { race: '星灵-时间旅者', bag: { 神圣重锤: 2 } });
    // At the doubling price two temperings would cost 3 hammers, and the 2 in the bag would not
    // pay for the second.
    for (let time = 0; time < 2; time++) temperEquip(piece.id);
    expect(play.data.bag).toEqual([piece]);
  });

  test.each([
    // Of its own, the dagger has an attack of 10.
    { rate: 80, temperNum: 0, atk: 80, left: -10 },
    { rate: 120, temperNum: 0, atk: 120, left: 30 },
    // The table gave this soul, but no prefix with it.
    { rate: 80, temperNum: 1, atk: 98, left: 8 },
  ])('tempering takes what a soul gave: forged at $rate %, tempered $temperNum times', (scene) => {
    const { rate, temperNum, atk, left } = scene;
    const soul = { name: '91级史莱姆', atk: 90 };
    const own = { atk, temperNum, floatNum: { atk: rate }, attachSoulAttrs: soul };
    const { piece } = withPiece(own, { bag: { 神圣重锤: 2 } });
    temperEquip(piece.id);
    // The new tempering's own share is subtracted first, since its draws aren't dealt. What
    // remains has lost the soul's full 90 at either rate, as in 80 - 90 = -10, and may fall below
    // zero.
    expect(piece.atk - piece.temperAttr!.atk).toBe(left);
  });

  test('tempering asks before it takes what only an earlier playthrough gave, and not once that is gone', () => {
    const [strong] = [...prefixs].find(([, { level }]) => level > 50)!;
    const { play, piece } = withPiece({ temperFixName: strong }, { bag: { 神圣重锤: 3 } });
    play.data.order = 2;
    renderMonster(1);
    temperEquip(piece.id);
    temperEquip(piece.id);
    expect(piece.temperNum).toBe(2);
    // The first tempering replaces the strong prefix, so the second, for 2 more hammers, has
    // nothing of that kind left to ask about.
    expect(play.asked.filter((question) => question.includes('这么好的词缀'))).toHaveLength(1);
  });

  const attachSoulAttrs = { name: '1级史莱姆', atk: 2 };
  const tooOld = '这件装备的等级太低，锤炼后得不到现在这么好的词缀和附灵，确定锤炼吗？';

  test.each<[string, Partial<ElementInstance>, string[]]>([
    ['a plain piece', {}, []],
    ['a prefix that can come again', { temperFixName: '锋利的' }, []],
    ['a soul from before', { attachSoulAttrs }, [tooOld]],
    ['a soul of this playthrough', { attachSoulAttrs, level: 91 }, []],
  ])('in later playthroughs the table takes %s, and asks %j', (_, own, questions) => {
    const { play, piece } = withPiece(own, { bag: { 神圣重锤: 1 }, is: { order: 2 } });
    renderMonster(1);
    temperEquip(piece.id);
    expect([piece.temperNum, play.asked]).toEqual([1, questions]);
    // A piece of an earlier playthrough gets no new soul.
    expect(piece.attachSoulAttrs !== null).toBe(own.level === 91);
  });

  test('back in the first playthrough the table takes no soul without a question', () => {
    const own = { attachSoulAttrs };
    const { play, piece } = withPiece(own, { bag: { 后悔药: 2, 神圣重锤: 1 }, is: { order: 2 } });
    // The answers are used up in order: no to the first potion, yes to the second, which leads
    // back to playthrough 1, and no to the tempering, which must leave the soul in place.
    play.answer(false, true, false);
    play.use('后悔药');
    expect(play.data.order).toBe(2);
    play.use('后悔药');
    expect(play.data.order).toBe(1);
    temperEquip(piece.id);
    expect(piece).toMatchObject(own);
    expect(play.asked.at(-1)).toContain('附灵会消失');
  });
});

describe('the laboratory', () => {
  /** Puts so many of each material of the bag into a new mixture. */
  function mix(bag: Record<string, number>, held = bag) {
    const play = newGame({ bag: held });
    renderElemental();
    for (const [name, num] of Object.entries(bag)) {
      // One call adds one unit. Added materials stay in the bag until the mixture is used, so they
      // can still be looked up by name here.
      for (let i = 0; i < num; i++) addElementalMaterial(play.held(name).id);
    }
    return play;
  }
  const strength = { 石头: 10, 红水晶: 2, 魔晶石: 1 };

  test('materials are what has elements, or one of those that are asked for', () => {
    newGame({ bag: { 石矛: 1, 石头: 1, 纤维: 1, 木炭: 1 } });
    const listed = (...filter: typeof laboratory.filter) => {
      laboratory.filter = filter;
      return getMaterials().map(({ name }) => name);
    };
    expect(listed('木')).toEqual(['纤维', '木炭']);
    expect(listed('金', '火')).toEqual(['石头', '木炭']);
    expect(listed()).toEqual(['石头', '纤维', '木炭']);
  });

  test('a mixture that fits becomes the potion, and is remembered', () => {
    const play = mix(strength, { 石头: 40, 红水晶: 10, 魔晶石: 6 });
    expect(countElemental()).toEqual({ 金: 20, 土: 10, 火: 10, 极: 2 });
    harmoniseElements();
    expect(play.held('力量药剂').quantity).toBe(1);
    expect(laboratory.mixture).toEqual([]);
    expect(play.conf.elementalRecipes).toEqual({ 力量药剂: [strength] });
    play.answer(false);
    makeAllElemental('力量药剂', strength);
    expect(play.asked).toEqual(['是否按照该配方全部制造？']);
    // The mixture is loaded before everything is made, to show what becomes of it. After the first
    // potion 30, 8 and 5 are left, enough for 3 more: the stones run out and drop from the
    // mixture, while the other two keep their amounts.
    loadElementalMixture(strength);
    makeAllElemental('力量药剂', strength);
    expect(laboratory.mixture).toEqual([
      { id: play.held('红水晶').id, num: 2 },
      { id: play.held('魔晶石').id, num: 1 },
    ]);
    expect(play.data.bag.map(({ name, quantity }) => [name, quantity])).toEqual([
      ['红水晶', 2],
      ['魔晶石', 2],
      ['力量药剂', 4],
    ]);
    expect(loadElementalMixture(strength)).toBe(false);
    makeAllElemental('力量药剂', strength);
    expect([play.held('力量药剂').quantity, play.floating.at(-1)]).toEqual([4, '材料不足']);
  });

  test('each mixture is remembered once, and only the one that is deleted is forgotten', () => {
    const stronger = { ...strength, 红水晶: 3 };
    const play = mix(strength, { 石头: 30, 红水晶: 7, 魔晶石: 3 });
    harmoniseElements();
    for (const mixture of [strength, stronger]) {
      loadElementalMixture(mixture);
      harmoniseElements();
    }
    expect(play.conf.elementalRecipes).toEqual({ 力量药剂: [strength, stronger] });
    play.answer(false);
    // A copy is passed, so the recipe has to be found by its contents and not as the same object.
    // The first call is answered with no and forgets nothing.
    deleteElementalMixture('力量药剂', { ...strength });
    expect(play.conf.elementalRecipes.力量药剂).toHaveLength(2);
    deleteElementalMixture('力量药剂', { ...strength });
    expect(play.conf.elementalRecipes.力量药剂).toEqual([stronger]);
  });

  test('a mixture that fits nothing is gone', () => {
    const play = mix({ 石头: 1, 纤维: 2 });
    harmoniseElements();
    expect([play.data.bag, play.conf.elementalRecipes]).toEqual([[], {}]);
  });

  test.each<{ potion: string; mixture: Record<string, number>; hints: string | RegExp | null }>([
    { potion: '力量药剂', mixture: { 石头: 9, 红水晶: 2, 魔晶石: 1 }, hints: '金元素反应过于微弱' },
    { potion: '香甜药水', mixture: { 宓兰香精: 1, 纤维: 5 }, hints: '似乎需要水元素' },
    { potion: '香甜药水', mixture: { 宓兰香精: 1, 纤维: 4, 浆果: 1 }, hints: null },
    {
      potion: '敏捷药剂',
      mixture: { 石头: 1 },
      hints: /^金元素反应过于剧烈，似乎需要水元素，似乎需要火元素，土元素反应过于微弱/,
    },
  ])('research on $potion with $mixture', ({ potion, mixture, hints }) => {
    const play = mix(mixture);
    laboratory.target = potion;
    researchElemental();
    if (hints) expect(session.alertText).toMatch(hints);
    // Failed research costs the materials as well: the bag is empty whenever there are hints, and
    // holds the potion when there are none.
    expect(play.data.bag).toMatchObject(hints ? [] : [{ name: potion }]);
  });

  test('five kinds, ten of each, and no more than there are', () => {
    const play = mix(
      { 石头: 11, 纤维: 1, 木材: 1, 树枝: 1, 浆果: 1, 燧石: 1 },
      { 石头: 20, 纤维: 1, 木材: 1, 树枝: 1, 浆果: 1, 燧石: 1 },
    );
    expect(play.floating).toEqual(['每种素材最多只能放入10个', '最多只能放入5种素材']);
    // The one fibre in the bag is already in the mixture, so its amount stays at 1. Taking that
    // one out removes the whole entry.
    addElementalMaterial(play.held('纤维').id);
    expect(laboratory.mixture.map(({ num }) => num)).toEqual([10, 1, 1, 1, 1]);
    reduceElementalMaterial(play.held('纤维').id);
    expect(laboratory.mixture).toHaveLength(4);
  });
});

test('whoever drops a blueprint drops materials for it, and all of them stack', () => {
  newGame();
  const faults = [...forgeRecipes].flatMap(([name, { items }]) => {
    // An item without a row counts as a fault too, since undefined is not false.
    const single = Object.keys(items).filter((item) => elementCfgs.get(item)?.onlyOne !== false);
    const idle = [...monsterCfgs].filter(([, { items: drops }]) => {
      const has = (wanted: (drop: string) => boolean) => drops.some((drop) => wanted(drop.name));
      return has((drop) => drop === `图纸：${name}`) && !has((drop) => drop in items);
    });
    return [...single, ...idle.map(([monster]) => `${monster}：${name}`)];
  });
  // Faults are gathered by name over all recipes, so a failure lists every item and monster
  // concerned at once.
  expect(faults).toEqual([]);
});
