/*
 * Follows pieces of equipment through all that can be built into them: sockets, runes and gems,
 * the words that runes spell, a bow made from a blank, and affixes. Most tests put one piece in
 * the bag and keep hold of it, because the actions find it by id and change it in place. Chance
 * and the answers to questions are scripted before the action that uses them. Refusals are tested
 * as carefully as successes: the message, the materials and the piece itself must show that
 * nothing was taken.
 */
import { describe, expect, test } from 'vitest';
import { elementCfgs, runeWord, variations } from '../src/core/tables';
import { attach, getAttachable } from '../src/items/attachment';
import { addItem } from '../src/items/bag';
import { startEnchant } from '../src/items/enchant';
import { getInlayText } from '../src/items/inlays';
import { createPiece } from '../src/items/piece';
import {
  checkHasAllRunes,
  getCirclePieces,
  getRuneWordOf,
  getRuneWords,
  getRuneWordText,
  inlayEquip,
  renderRuneCircle,
  selectRuneCircleEquip,
  transferRuneWord,
} from '../src/items/runeWords';
import {
  addHoleByCrystal,
  addHoleByStone,
  addHoleByUniversalStone,
  getPunchable,
} from '../src/items/sockets';
import type { ElementInstance } from '../src/items/types';
import { createBattleMonster } from '../src/monsters/factory';
import { newGame } from './game';

/**
 * An empty socket is null and a filled one holds the name of its inlay, in order. Each call builds
 * a new array, so two pieces never share their sockets.
 */
const sockets = (count: number) => Array<string | null>(count).fill(null);

/** A game with a piece in the bag. */
function withPiece(own: Partial<ElementInstance> = {}, bag: Record<string, number> = {}) {
  const play = newGame({ level: 20, bag });
  const piece = createPiece({ name: '利齿匕首', ...own });
  // The piece is added after the supplies, so it stands last in the bag.
  play.data.bag.push(piece);
  return { play, piece };
}

describe('punching', () => {
  test('crystals come from bag and home, and may leave fewer sockets', () => {
    const { play, piece } = withPiece({ quality: 4, hole: sockets(2) }, { 神性结晶: 3 });
    // A piece of quality 4 costs ten crystals. Three in the bag and six at home make 9, which is
    // refused; with eight at home one is left over.
    play.data.world.home.store = [createPiece({ name: '神性结晶', quantity: 6 })];
    addHoleByCrystal(piece.id);
    expect(play.floating).toEqual(['神性结晶不足']);
    play.data.world.home.store[0].quantity = 8;
    play.deal(65, 1);
    addHoleByCrystal(piece.id);
    expect(piece.hole).toEqual([null]);
    // The bag is emptied before the store at home is touched.
    expect(play.data.bag).toEqual([piece]);
    expect(play.data.world.home.store[0].quantity).toBe(1);

    // A filled socket stops the whole action, so that new sockets cannot wipe out an inlay, and no
    // crystal is spent.
    piece.hole = ['la'];
    play.data.world.home.store[0].quantity = 99;
    addHoleByCrystal(piece.id);
    expect([piece.hole, play.data.world.home.store[0].quantity]).toEqual([['la'], 99]);
  });

  test('crystals give one socket to six, and six with a notice', () => {
    const { play, piece } = withPiece({}, { 神性结晶: 9 });
    // The first number picks a band, up to 65, up to 90 or above; the second picks within it. So
    // 66 with 1 gives three sockets, and 90 with 100 gives four.
    const counts = [
      [65, 1],
      [66, 1],
      [90, 100],
      [91, 1],
      [91, 100],
    ].map((draws) => {
      play.deal(...draws);
      addHoleByCrystal(piece.id);
      return piece.hole.length;
    });
    // The one question belongs to the six sockets of the last row.
    expect([counts, play.asked.length]).toEqual([[1, 3, 4, 5, 6], 1]);
  });

  test('crystals ask before they take sockets that they could never give back', () => {
    const { play, piece } = withPiece({ hole: sockets(9) }, { 神性结晶: 2 });
    // Crystals give six sockets at most, so nine could not be won back by them. The first answer
    // keeps all nine and costs nothing; the second gives them up.
    play.answer(false, true);
    addHoleByCrystal(piece.id);
    expect([piece.hole.length, play.held('神性结晶').quantity]).toEqual([9, 2]);
    play.deal(1, 1);
    addHoleByCrystal(piece.id);
    expect([piece.hole.length, play.held('神性结晶').quantity]).toEqual([1, 1]);
    addHoleByCrystal(piece.id);
    // The last run starts from one socket, where nothing rare can be lost, and adds no question to
    // the two.
    expect(play.asked).toHaveLength(2);
  });

  // The border of the chance is 60: that draw fails and 61 succeeds. In the last row the stone
  // works without any draw.
  test.each([
    { stone: 30, order: 1, draw: 60, count: 0 },
    { stone: 30, order: 1, draw: 61, count: 1 },
    { stone: 30, order: 2, draw: null, count: 1 },
  ])('a level $stone stone on a level 50 piece', ({ stone, order, draw, count }) => {
    const { play, piece } = withPiece({ level: 50 }, { [`${stone}级武器打孔石`]: 1 });
    play.data.order = order;
    if (draw) play.deal(draw);
    addHoleByStone(piece.id);
    expect(piece.hole).toHaveLength(count);
    // No scripted number may be left over, which proves that the draw was really asked for.
    expect(play.undrawn).toBe(0);
    // The stone is gone after a failure just as after a success.
    expect(play.data.bag).toEqual([piece]);
  });

  // No draw is scripted, because the outcome must not depend on one.
  test('a stone far below the piece always fails, and is spent', () => {
    const { play, piece } = withPiece({ level: 50 }, { '10级武器打孔石': 1 });
    addHoleByStone(piece.id);
    expect([play.floating, play.data.bag]).toEqual([['打孔失败'], [piece]]);
  });

  test('nine sockets by stones, twelve by universal ones; the best stone goes first', () => {
    const bag = { '10级武器打孔石': 2, '50级武器打孔石': 1, 万能武器打孔石: 9 };
    // One filled and seven empty sockets make eight, one short of the limit for ordinary stones.
    const { play, piece } = withPiece({ hole: ['la', ...sockets(7)] }, bag);
    addHoleByStone(piece.id);
    addHoleByStone(piece.id);
    // New sockets are added at the end and leave the rune in place. The second call finds nine and
    // changes nothing.
    expect(piece.hole).toEqual(['la', ...sockets(8)]);
    expect(play.data.bag.map(({ name }) => name)).not.toContain('50级武器打孔石');
    for (let i = 0; i < 4; i++) addHoleByUniversalStone(piece.id);
    expect(piece.hole).toHaveLength(12);
    // Four calls but three stones: they take the piece from 9 to 12, and the fourth call is
    // refused without cost.
    expect(play.held('万能武器打孔石').quantity).toBe(6);
  });

  test('without a stone for its kind a piece stays as it is, and a washed one is not offered', () => {
    // The only stone here is for armour, which must not serve for a weapon.
    const { play, piece } = withPiece({}, { '10级护甲打孔石': 1 });
    addHoleByStone(piece.id);
    addHoleByUniversalStone(piece.id);
    expect([piece.hole, play.floating]).toEqual([[], ['武器打孔石不足', '万能武器打孔石不足']]);
    expect(getPunchable()).toEqual([piece]);
    // Sets the mark by hand; with it the piece drops out of the offer although its sockets are
    // unchanged.
    piece.washing = true;
    expect(getPunchable()).toEqual([]);
  });
});

describe('inlays', () => {
  test.each([
    ['one after the other', [['bel'], [null, 'ta']]],
    ['at once', [['bel', 'ta']]],
  ])('runes in order form a word, set %s', (_, steps) => {
    const { play, piece } = withPiece({ hole: sockets(2) }, { bel: 1, ta: 1 });
    play.equip('利齿匕首');
    // The values are read before the runes go in, since the piece is changed in place.
    const { atk, endurance } = piece;
    for (const step of steps) expect(inlayEquip(piece.id, step)).toBe(true);
    expect(piece).toMatchObject({ atk: atk + 3, showName: '利齿匕首：力量' });
    // The two runes alone give 2 attack and 20 endurance, as the next test shows. The word adds 1
    // and 20 more, which makes 3 and 40.
    expect([piece.endurance, piece.maxEndurance]).toEqual([endurance! + 40, endurance! + 40]);
    expect(play.asked).toEqual([]);
    expect(play.data.weapon).toBe(piece);
    // A worn piece stays listed in the bag, so only the used runes have disappeared.
    expect(play.data.bag).toEqual([piece]);
  });

  // A word needs three things at once: the right order, a plain piece and no socket left over.
  // Each row breaks exactly one of them.
  test.each([
    { why: 'in another order', own: { hole: sockets(2) }, runes: ['ta', 'bel'] },
    { why: 'in a better piece', own: { hole: sockets(2), quality: 1 }, runes: ['bel', 'ta'] },
    { why: 'with a socket left', own: { hole: sockets(3) }, runes: ['bel', 'ta'] },
  ])('runes $why give only their own values', ({ own, runes }) => {
    const { piece } = withPiece(own, { bel: 1, ta: 1 });
    const { atk, endurance } = piece;
    inlayEquip(piece.id, runes);
    expect(piece).toMatchObject({ atk: atk + 2, endurance: endurance! + 20, showName: null });
  });

  test('a rune too high for the wearer takes the piece off, if he agrees', () => {
    const { play, piece } = withPiece({ hole: sockets(2) }, { cal: 1, la: 1 });
    play.equip('利齿匕首');
    // Read while the piece is worn but still empty. The same value afterwards shows that none of
    // the 220 health it gains stayed with the player.
    const { maxHp } = play.data;
    play.answer(false, true);
    expect(inlayEquip(piece.id, ['cal', 'la'])).toBe(false);
    expect(play.data.weapon).toBe(piece);
    inlayEquip(piece.id, ['cal', 'la']);
    expect(play.data).toMatchObject({ weapon: null, maxHp });
    // The piece now needs level 31 against the player's 20, which is why it could not stay on.
    expect(piece).toMatchObject({ level: 31, hp: 220, hole: ['cal', 'la'] });
  });

  test('what is not held, what finds its socket filled, and a second gem against the same kind stay out', () => {
    const bag = { la: 1, 普通的龙宝石: 1, 优秀的龙宝石: 1, 普通的神宝石: 1 };
    const { play, piece } = withPiece({ hole: sockets(3) }, bag);
    // Each list is taken whole or not at all. With one "la" in the bag, asking for two sets none,
    // so the later calls still find all sockets empty.
    expect(inlayEquip(piece.id, ['la', 'la'])).toBe(false);
    expect(inlayEquip(piece.id, ['la', 'ta'])).toBe(false);
    expect(inlayEquip(piece.id, ['普通的龙宝石', '优秀的龙宝石'])).toBe(false);
    expect(inlayEquip(piece.id, ['普通的龙宝石', '普通的神宝石'])).toBe(true);
    expect(inlayEquip(piece.id, ['la'])).toBe(false);
    // The rule against a second gem of one kind also looks at what was set earlier, not only at
    // the gems of the same call.
    expect(inlayEquip(piece.id, [null, null, '优秀的龙宝石'])).toBe(false);
    expect(play.floating.at(-1)).toBe('一件装备上不能镶嵌多个针对同一个怪物标签的宝石');
    expect(piece.hole).toEqual(['普通的龙宝石', '普通的神宝石', null]);
  });

  test('a piece in the bag gets all that its inlays have, and its owner nothing yet', () => {
    const { play, piece } = withPiece({ hole: sockets(4) }, { la: 1, 永恒珠宝: 1, 普通的龙宝石: 1 });
    const { maxHp } = play.data;
    inlayEquip(piece.id, ['la']);
    // Read between the two steps, to show that the protection from wear comes from the second set
    // and not from the first rune.
    expect(piece).toMatchObject({ hp: 20, noWear: false });
    inlayEquip(piece.id, [null, '永恒珠宝', '普通的龙宝石']);
    expect(piece).toMatchObject({ noWear: true, atkTags: [{ tag: '龙', rate: 0.05 }] });
    // The piece has gained health, but the player gets such gains only from what he wears.
    expect(play.data.maxHp).toBe(maxHp);
  });

  test('a word can be chosen for an empty piece with as many sockets, while the bag holds all its runes', () => {
    const { piece } = withPiece({ hole: sockets(4) }, { lu: 2, la: 1 });
    const canChoose = () => {
      const words = getRuneWords(piece);
      // Words of another length are filtered out by getRuneWords itself; checkHasAllRunes then
      // only has to compare the runes with the bag.
      expect(words.every(([, { runes }]) => runes.length === 4)).toBe(true);
      return words.filter(([, word]) => checkHasAllRunes(piece, word)).map(([, { name }]) => name);
    };
    expect(canChoose()).toEqual([]);
    addItem('la');
    // The word takes "lu" twice and "la" twice. Repeated runes are counted, so one "la" was not
    // enough before.
    expect(canChoose()).toEqual(['防守者']);
    // A single filled socket removes the piece from the choice, even though the rune would fit the
    // word.
    piece.hole[0] = 'la';
    expect(canChoose()).toEqual([]);
    expect(getRuneWords()).toHaveLength(runeWord.size);
  });

  test('inlays and words tell what they add', () => {
    newGame();
    expect(['龙魂宝石', 'fail', 'ta', '永恒珠宝', '普通的龙宝石'].map(getInlayText)).toEqual([
      ['HP+1000', '攻击：30', '防御：20'],
      ['吸血：2%'],
      ['耐久度+20'],
      ['永不磨损'],
      ['对[龙]增加0.05倍伤害'],
    ]);
    // Words are looked up by the names of their runes run together, as "tin", "lo" and "ben" give
    // "tinloben".
    expect(['tinloben', 'naloxi'].map(getRuneWordText)).toEqual([
      ['攻击：15', '吸血：5%', '耐久度+80'],
      ['HP+80', '攻击：11', '防御：8', '耐久度+50'],
    ]);
  });

  test('under 原初体验 monsters drop none', () => {
    const play = newGame();
    // A new monster is made for each look, because the loot is settled when it is created and a
    // later switch would not reach an existing one.
    const drops = () => createBattleMonster('狼').items.map(({ name }) => name);
    // Inlays have to drop at first; otherwise the empty list at the end would prove nothing.
    expect(drops()).toEqual(expect.arrayContaining(['la', '碎裂的红宝石']));
    play.data.dlcOriginal = true;
    expect(drops().filter((name) => elementCfgs.row(name).isInlay)).toEqual([]);
  });
});

describe('the rune circle', () => {
  // Three runes that really spell the word, with the name to match. Level 21 is one above the
  // player of withPiece, so tests that wear it raise him first.
  const berserk = { hole: ['tin', 'lo', 'ben'], showName: '利齿匕首：狂战士', level: 21 };

  test('moves the word to a fresh piece and destroys the old one', () => {
    const { play, piece } = withPiece(berserk);
    play.data.level = 30;
    const fresh = createPiece({ name: '重锤', hole: sockets(3) });
    // The second hammer has four sockets and stands after the first, so the first two pieces of
    // the circle are the old one and its proper target.
    play.data.bag.push(fresh, createPiece({ name: '重锤', hole: sockets(4) }));
    play.equip('重锤');
    const { atk } = fresh;
    renderRuneCircle();
    getCirclePieces().slice(0, 2).forEach(selectRuneCircleEquip);
    transferRuneWord();
    // The runes themselves move along with the word, and with them the higher level. Attack rises
    // by the 15 that the word gives.
    expect(fresh).toMatchObject({ atk: atk + 15, showName: '重锤：狂战士', hole: berserk.hole, level: 21 });
    expect(play.data.weapon).toBe(fresh);
    expect(play.data.bag).not.toContain(piece);
  });

  test('asks before the old piece goes, which comes off then, and wants as many sockets', () => {
    const { play, piece } = withPiece({ ...berserk, def: 9 });
    play.data.level = 30;
    // Defence is read before the piece with its 9 points is put on, so the end of the test can
    // show that they were taken off again.
    const { def } = play.data;
    play.equip('利齿匕首');
    const [fresh, wider] = [3, 4].map((count) => createPiece({ name: '重锤', hole: sockets(count) }));
    play.data.bag.push(fresh, wider);
    renderRuneCircle();
    for (const chosen of [piece, wider]) selectRuneCircleEquip(chosen);
    transferRuneWord();
    expect(play.floating.at(-1)).toBe('两件装备孔数不一致');
    // The old piece stays chosen after the refusal, and this hammer takes the place of the wider
    // one.
    selectRuneCircleEquip(fresh);
    play.answer(false, true);
    transferRuneWord();
    // A refusal leaves everything as it was: the old piece is still worn and nothing has left the
    // bag.
    expect(play.data).toMatchObject({ weapon: piece, bag: [piece, fresh, wider] });
    transferRuneWord();
    expect(play.data).toMatchObject({ weapon: null, def, bag: [fresh, wider] });
  });

  test('takes no name for a word that the sockets do not spell', () => {
    // The shown name alone claims a word here, while all the sockets are empty. The word must be
    // read from the runes.
    const { play, piece } = withPiece({ hole: sockets(6), showName: '末日征兆' });
    expect(getRuneWordOf(piece)).toBeUndefined();
    renderRuneCircle();
    selectRuneCircleEquip(piece);
    transferRuneWord();
    expect(play.floating).toEqual(['请选择参与转移的装备']);
    // The beginning of a word is not enough either; the remaining sockets are still empty.
    piece.hole[0] = 'ur';
    expect(getRuneWordOf(piece), 'with its first rune').toBeUndefined();
  });

  test('leaves out a piece that got another socket since', () => {
    const { piece } = withPiece({ ...berserk, hole: [...berserk.hole, null] });
    // The word is still recognised, as the very entry of the table, but the extra empty socket
    // keeps the piece out of the circle.
    expect(getRuneWordOf(piece)).toBe(runeWord.get('tinloben'));
    expect(getCirclePieces()).toEqual([]);
  });

  test('wants a plain piece with several sockets, all of them empty', () => {
    const { play, piece } = withPiece({ hole: sockets(2) });
    // Each of these fails for one reason only: a filled socket, too few sockets, or a better
    // quality.
    const others = [{ hole: ['la', null] }, { hole: sockets(1) }, { hole: sockets(2), quality: 1 }];
    play.data.bag.push(...others.map((own) => createPiece({ name: '重锤', ...own })));
    expect(getCirclePieces()).toEqual([piece]);
  });
});

describe('natural attachment', () => {
  test('makes a bow of a blank and a weapon, which is used up with all that it was', () => {
    const own = {
      showName: '利刃之匕首',
      quality: 2,
      level: 15,
      def: 4,
      hole: ['la', null],
      atkTags: [
        { tag: '龙', rate: 1 },
        { tag: '幽灵', rate: 0.5 },
      ],
    };
    const { play, piece } = withPiece(own, { '弓胚：灵魂': 1, 石矛: 1, '技能石：重拳': 1, 木材: 1 });
    // Taken before the dagger is put on, so that its 4 defence must be gone again once it is used
    // up.
    const { def } = play.data;
    play.equip('利齿匕首');
    const blank = play.held('弓胚：灵魂');
    // The skill stone and the wood are left out; only the blank and real weapons can take part.
    expect(getAttachable()).toEqual([blank, play.held('石矛'), piece]);
    attach(blank.id, '');
    expect([play.floating.at(-1), blank.isWeapon]).toEqual(['请选择参与转移的装备', false]);
    attach(blank.id, piece.id);
    // The blank keeps its identity and takes over level, quality, sockets and defence. Tags are
    // joined without doubles: 幽灵 appears once, at 1 and not at the weapon's 0.5.
    expect(blank).toMatchObject({
      ...own,
      isWeapon: true,
      showName: '弓:利刃之匕首',
      atk: 5,
      atkSpd: 1,
      endurance: 10,
      atkTags: [
        { tag: '不死族', rate: 1 },
        { tag: '幽灵', rate: 1 },
        { tag: '龙', rate: 1 },
      ],
    });
    expect(play.data).toMatchObject({ weapon: null, def });
    // The finished bow is no longer offered, so it cannot take in a second weapon.
    expect(getAttachable()).toEqual([play.held('石矛')]);
  });
});

describe('enchanting', () => {
  /** Only this affix can be drawn. */
  function onlyAttack() {
    // Empties the shared table of affixes, so the callers set up their game first and then narrow
    // the choice.
    variations.clear();
    const attrs = [{ attr: 'atk' as const, perLevel: 1, text: '' }];
    variations.set('锋利', { name: '锋利', equipTypes: ['武器'], attrs });
  }

  test('replaces the last affix on what is worn, and costs the level squared', () => {
    const { play, piece } = withPiece();
    onlyAttack();
    play.equip('利齿匕首');
    // Enough for two runs at level 20: 20 squared is 400. The third run finds 0 and is refused.
    play.data.variationNum = 800;
    const { atk } = piece;
    // Two draws for each run, the second of which sets the strength: 0 gives the least and 0.999
    // the most.
    play.draw(0, 0, 0, 0.999);
    startEnchant(piece.id);
    expect(piece).toMatchObject({ atk: atk + 14, level: 20 });
    startEnchant(piece.id);
    // The gain is 26 and not 14 + 26, because the first affix is taken off before the new one is
    // added. The range is 70% to 130% of level 20 times 1 per level.
    expect(piece).toMatchObject({
      atk: atk + 26,
      enhancements: { name: '锋利', atk: 26, atkMin: 14, atkMax: 26 },
    });
    expect(play.data).toMatchObject({ weapon: piece, variationNum: 0 });
    startEnchant(piece.id);
    expect(play.floating.at(-1)).toBe('变异点不足');
  });

  // Enchanting lifts a piece to the player's level. Only a washed piece below level 20 would lose
  // something by that, so only the first row asks.
  test.each([
    [true, 5, 1],
    [true, 20, 0],
    [false, 5, 0],
  ])('asks only where it would lift what was washed down: washed %s, level %i', (washing, level, times) => {
    const { play, piece } = withPiece();
    Object.assign(piece, { washing, level });
    Object.assign(play.data, { level: 20, variationNum: 400 });
    play.answer(false);
    startEnchant(piece.id);
    // The product covers both outcomes: asked and refused leaves the 400 points, not asked spends
    // them all.
    expect([play.asked.length, play.data.variationNum]).toEqual([times, times * 400]);
  });

  test('a piece takes only affixes for its kind', () => {
    const { play, piece } = withPiece({ name: '草甲' });
    onlyAttack();
    const attrs = [{ attr: 'def' as const, perLevel: 1, text: '' }];
    variations.set('坚韧', { name: '坚韧', equipTypes: ['武器', '护甲'], attrs });
    play.data.variationNum = 400;
    // The lowest draw would pick the first affix, which is for weapons only. Getting the second
    // shows that unfit ones are removed before the draw.
    play.draw(0);
    startEnchant(piece.id);
    expect(piece.enhancements?.name).toBe('坚韧');
  });

  test('ancient cores raise the level that counts, and bring out the most', () => {
    const hole = ['远古核心：强效附魔', '远古核心：强效附魔', '远古核心：附魔攻击'];
    const { play, piece } = withPiece({ hole });
    onlyAttack();
    Object.assign(play.data, { level: 50, variationNum: 2500 });
    startEnchant(piece.id);
    // The range of 56 to 104 is 70% and 130% of 80, so the cores add 30 to level 50. The maximum
    // comes without any scripted draw, and the cost is still 50 squared.
    expect(piece.enhancements).toMatchObject({ atk: 104, atkMin: 56, atkMax: 104 });
  });
});
