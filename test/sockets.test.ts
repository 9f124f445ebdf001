import { describe, expect, test } from 'vitest';
import { runeWord, variations } from '../src/core/tables';
import { startEnchant } from '../src/items/enchant';
import { createPiece } from '../src/items/piece';
import {
  getCirclePieces,
  getRuneWordOf,
  inlayEquip,
  renderRuneCircle,
  selectRuneCircleEquip,
  transferRuneWord,
} from '../src/items/runeWords';
import { addHoleByCrystal, addHoleByStone, addHoleByUniversalStone } from '../src/items/sockets';
import type { ElementInstance } from '../src/items/types';
import { newGame } from './game';

const sockets = (count: number) => Array<string | null>(count).fill(null);

/** A game with a piece in the bag. */
function withPiece(own: Partial<ElementInstance> = {}, bag: Record<string, number> = {}) {
  const play = newGame({ level: 20, bag });
  const piece = createPiece({ name: '利齿匕首', ...own });
  play.data.bag.push(piece);
  return { play, piece };
}

describe('punching', () => {
  test('crystals come from bag and home, and may leave fewer sockets', () => {
    const { play, piece } = withPiece({ quality: 4, hole: sockets(2) }, { 神性结晶: 3 });
    play.data.world.home.store = [createPiece({ name: '神性结晶', quantity: 6 })];
    addHoleByCrystal(piece.id);
    expect(play.floating).toEqual(['神性结晶不足']);
    play.data.world.home.store[0].quantity = 8;
    play.deal(65, 1);
    addHoleByCrystal(piece.id);
    expect(piece.hole).toEqual([null]);
    expect(play.data.bag).toEqual([piece]);
    expect(play.data.world.home.store[0].quantity).toBe(1);

    piece.hole = ['la'];
    play.data.world.home.store[0].quantity = 99;
    addHoleByCrystal(piece.id);
    expect([piece.hole, play.data.world.home.store[0].quantity]).toEqual([['la'], 99]);
  });

  test('crystals ask before they take sockets that they could never give back', () => {
    const { play, piece } = withPiece({ hole: sockets(9) }, { 神性结晶: 2 });
    play.answer(false, true);
    addHoleByCrystal(piece.id);
    expect([piece.hole.length, play.held('神性结晶').quantity]).toEqual([9, 2]);
    play.deal(1, 1);
    addHoleByCrystal(piece.id);
    expect([piece.hole.length, play.held('神性结晶').quantity]).toEqual([1, 1]);
    addHoleByCrystal(piece.id);
    expect(play.asked).toHaveLength(2);
  });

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
    expect(play.undrawn).toBe(0);
    expect(play.data.bag).toEqual([piece]);
  });

  test('a stone far below the piece always fails, and is spent', () => {
    const { play, piece } = withPiece({ level: 50 }, { '10级武器打孔石': 1 });
    addHoleByStone(piece.id);
    expect([play.floating, play.data.bag]).toEqual([['打孔失败'], [piece]]);
  });

  test('nine sockets by stones, twelve by universal ones; the best stone goes first', () => {
    const bag = { '10级武器打孔石': 2, '50级武器打孔石': 1, 万能武器打孔石: 9 };
    const { play, piece } = withPiece({ hole: ['la', ...sockets(7)] }, bag);
    addHoleByStone(piece.id);
    addHoleByStone(piece.id);
    expect(piece.hole).toEqual(['la', ...sockets(8)]);
    expect(play.data.bag.map(({ name }) => name)).not.toContain('50级武器打孔石');
    for (let i = 0; i < 4; i++) addHoleByUniversalStone(piece.id);
    expect(piece.hole).toHaveLength(12);
    expect(play.held('万能武器打孔石').quantity).toBe(6);
  });
});

describe('inlays', () => {
  test.each([
    ['one after the other', [['bel'], [null, 'ta']]],
    ['at once', [['bel', 'ta']]],
  ])('runes in order form a word, set %s', (_, steps) => {
    const { play, piece } = withPiece({ hole: sockets(2) }, { bel: 1, ta: 1 });
    play.equip('利齿匕首');
    const { atk, endurance } = piece;
    for (const step of steps) expect(inlayEquip(piece.id, step)).toBe(true);
    expect(piece).toMatchObject({ atk: atk + 3, endurance: endurance! + 40, showName: '利齿匕首：力量' });
    expect(play.data.weapon).toBe(piece);
    expect(play.data.bag).toEqual([piece]);
  });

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
    const { play, piece } = withPiece({ hole: sockets(2) }, { cal: 1 });
    play.equip('利齿匕首');
    const { maxHp } = play.data;
    play.answer(false, true);
    expect(inlayEquip(piece.id, ['cal'])).toBe(false);
    expect(play.data.weapon).toBe(piece);
    inlayEquip(piece.id, ['cal']);
    expect(play.data).toMatchObject({ weapon: null, maxHp });
    expect(piece).toMatchObject({ level: 31, hp: 200, hole: ['cal', null] });
  });

  test('what is not held, and a second gem against the same kind, stay out', () => {
    const bag = { la: 1, 普通的龙宝石: 1, 优秀的龙宝石: 1 };
    const { play, piece } = withPiece({ hole: sockets(3) }, bag);
    expect(inlayEquip(piece.id, ['la', 'la'])).toBe(false);
    expect(inlayEquip(piece.id, ['普通的龙宝石', '优秀的龙宝石'])).toBe(false);
    expect(inlayEquip(piece.id, ['普通的龙宝石'])).toBe(true);
    expect(inlayEquip(piece.id, [null, '优秀的龙宝石'])).toBe(false);
    expect(play.floating.at(-1)).toBe('一件装备上不能镶嵌多个针对同一个怪物标签的宝石');
    expect(piece.hole).toEqual(['普通的龙宝石', null, null]);
  });
});

describe('the rune circle', () => {
  const berserk = { hole: ['tin', 'lo', 'ben'], showName: '利齿匕首：狂战士', level: 21 };

  test('moves the word to a fresh piece and destroys the old one', () => {
    const { play, piece } = withPiece(berserk);
    play.data.level = 30;
    const fresh = createPiece({ name: '重锤', hole: sockets(3) });
    play.data.bag.push(fresh, createPiece({ name: '重锤', hole: sockets(4) }));
    play.equip('重锤');
    const { atk } = fresh;
    renderRuneCircle();
    selectRuneCircleEquip(piece);
    selectRuneCircleEquip(fresh);
    transferRuneWord();
    expect(fresh).toMatchObject({ atk: atk + 15, showName: '重锤：狂战士', hole: berserk.hole, level: 21 });
    expect(play.data.weapon).toBe(fresh);
    expect(play.data.bag).not.toContain(piece);
  });

  test('takes no name for a word that the sockets do not spell', () => {
    const { play, piece } = withPiece({ hole: sockets(6), showName: '末日征兆' });
    expect(getRuneWordOf(piece)).toBeUndefined();
    renderRuneCircle();
    selectRuneCircleEquip(piece);
    transferRuneWord();
    expect(play.floating).toEqual(['请选择参与转移的装备']);
  });

  test('leaves out a piece that got another socket since', () => {
    const { piece } = withPiece({ ...berserk, hole: [...berserk.hole, null] });
    expect(getRuneWordOf(piece)).toBe(runeWord.get('tinloben'));
    expect(getCirclePieces()).toEqual([]);
  });
});

describe('enchanting', () => {
  /** Only this affix can be drawn. */
  function onlyAttack() {
    variations.clear();
    const attrs = [{ attr: 'atk' as const, perLevel: 1, text: '' }];
    variations.set('锋利', { name: '锋利', equipTypes: ['武器'], attrs });
  }

  test('replaces the last affix on what is worn, and costs the level squared', () => {
    const { play, piece } = withPiece();
    onlyAttack();
    play.equip('利齿匕首');
    play.data.variationNum = 800;
    const { atk } = piece;
    play.draw(0, 0, 0, 0.999);
    startEnchant(piece.id);
    expect(piece).toMatchObject({ atk: atk + 14, level: 20 });
    startEnchant(piece.id);
    expect(piece).toMatchObject({
      atk: atk + 26,
      enhancements: { name: '锋利', atk: 26, atkMin: 14, atkMax: 26 },
    });
    expect(play.data).toMatchObject({ weapon: piece, variationNum: 0 });
    startEnchant(piece.id);
    expect(play.floating.at(-1)).toBe('变异点不足');
  });

  test.each([
    [true, 5, 1],
    [true, 20, 0],
    [false, 5, 0],
  ])('asks only where it would lift what was washed down: washed %s, level %i', (washing, level, times) => {
    const { play, piece } = withPiece();
    Object.assign(piece, { washing, level });
    Object.assign(play.data, { level: 20, variationNum: 400 });
    startEnchant(piece.id);
    expect(play.asked).toHaveLength(times);
  });

  test('ancient cores raise the level that counts, and bring out the most', () => {
    const hole = ['远古核心：强效附魔', '远古核心：强效附魔', '远古核心：附魔攻击'];
    const { play, piece } = withPiece({ hole });
    onlyAttack();
    Object.assign(play.data, { level: 50, variationNum: 2500 });
    startEnchant(piece.id);
    expect(piece.enhancements).toMatchObject({ atk: 104, atkMin: 56, atkMax: 104 });
  });
});
