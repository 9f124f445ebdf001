/*
 * Checks the item table: its order, its completeness against recipes and monsters, and what items
 * do when used, refused or spent. A test builds a small game with a given bag, uses an item by its
 * name, and then looks at the player's data, the floating messages and what is left in the bag.
 * Random draws and answers to questions are laid out beforehand; a question without a prepared
 * answer counts as agreed.
 */
import { describe, expect, test } from 'vitest';
import { battleUseItem } from '../src/battle/items';
import { isOpen } from '../src/core/screen';
import { session } from '../src/core/session';
import { elementCfgs, monsterCfgs, recipes } from '../src/core/tables';
import { getFirstName } from '../src/core/texts';
import { setReviveMark } from '../src/death/revival';
import { getNumByBag } from '../src/items/bag';
import { layAside } from '../src/items/equip';
import { getAtk } from '../src/items/piece';
import { newGame, type Play } from './game';

test('the sections of the item table stand in the order that sorts the bag', () => {
  newGame();
  const order =
    '草丛 观音土 珍珠 藤壶 蓝水晶 永恒粘液 10级武器打孔石 世界之力：1点 世界之力：2点 世界之力：256点 次元移动 巨龙血脉 人类-战士 神灵之力 图纸：软皮甲 木斧 布 石矛 冰皇剑 黄昏盾牌 草编戒指 力量药剂 巫毒药剂 背篓 草药膏 微效治疗药剂 烤肉 位面坐标：深渊 冰霜结晶 折叠床 硫磺 一包饼干 金色龙蛋 捕捉缰绳 坐骑：金龙 飞升石 火把 永恒珠宝(赠)';
  const names = order.split(' ');
  // Sorts a copy, because `sort` works in place and the list would otherwise be compared with
  // itself.
  expect([...names].sort((a, b) => elementCfgs.place(a) - elementCfgs.place(b))).toEqual(names);
  expect(elementCfgs.place('草丛')).toBe(0);
  // Gathered from rocks and dropped by monsters: one item, with the drop's values.
  expect(elementCfgs.row('藤壶')).toMatchObject({ fromMonster: true, gold: 150 });
});

test('whatever is gathered, dropped, made or needed for it has a row', () => {
  newGame();
  const names = new Set<string>();
  for (const [key, { items }] of recipes) {
    // A key ending in a hyphen and digits is cut down to the item's name. One like 人类-战士 has no
    // digits there and is taken whole.
    names.add(/-\d+$/.test(key) ? getFirstName(key) : key);
    for (const name of Object.keys(items)) names.add(name);
  }
  for (const row of elementCfgs.values()) for (const name of row.needItem) names.add(name);
  // What a row yields and what monsters drop are objects with a name, unlike `needItem`, which
  // holds bare names; hence the separate list.
  const drops = [...elementCfgs.values()].flatMap((row) => row.getItem);
  for (const row of monsterCfgs.values()) drops.push(...row.items, ...row.reallyItems);
  for (const { name } of drops) names.add(name);
  // Collected into a list, so that a failure shows the names of the items without a row.
  const missing = [...names].filter((name) => !elementCfgs.has(name));
  expect(missing, 'in no table of items').toEqual([]);
});

describe('clay', () => {
  test('feeds, shrinks its eater, and five meals without harm teach the brain spider', () => {
    const play = newGame({ bag: { 观音土: 7 }, is: { hunger: 10 } });
    // The draw of 50 is the harmful meal that costs hit points, and the five of 51 are harmless.
    // `eatGyt` counts only those five, which is what unlocks the race.
    play.deal(50, 51, 51, 51, 51, 51);
    for (let meal = 0; meal < 6; meal++) play.use('观音土');
    expect(play.data).toMatchObject({ maxHp: 180, hp: 180, maxHunger: 70, hunger: 70, eatGyt: 5 });
    expect(play.conf.races).toEqual(['操脑蛛']);
  });

  test('kills once when no hunger is left to shrink', () => {
    // A meal takes 5 from the maximum hunger, so the first one brings it to 0, which is survived,
    // and only the second kills. Both draws are harmless, so nothing else can be the cause.
    const play = newGame({ bag: { 观音土: 2 }, is: { maxHunger: 5 } });
    play.deal(51, 51);
    play.use('观音土');
    expect(play.conf.dieLog).toEqual([]);
    play.use('观音土');
    expect(play.conf.dieLog).toHaveLength(1);
    expect(play.conf.dieLog[0]).toContain('吃观音土');
  });

  test('asks a rider whose own hit points run out, however many his mount lends him', () => {
    // Of the rider's own 40 hit points a harmful meal takes 20, and the mount lends 400. After the
    // first meal the maximum is 20 + 400 = 420; the second would use up his own, so it asks, and
    // the refusal leaves 420.
    const play = newGame({ bag: { 观音土: 9, '坐骑：荒龙': 1 }, is: { maxHp: 40 } });
    play.equip('坐骑：荒龙');
    play.deal(1);
    play.use('观音土');
    play.answer(false);
    play.use('观音土');
    expect([play.asked.length, play.data.maxHp]).toEqual([1, 420]);
    layAside('mount');
    expect(play.data.hp).toBe(20);
    play.equip('坐骑：荒龙');
    // This time the question has no prepared answer and the meal goes ahead: nothing of his own is
    // left, but the 400 of the mount keep him alive.
    play.deal(1);
    play.use('观音土');
    expect([play.data.maxHp, play.conf.dieLog], 'lives by his mount').toEqual([400, []]);
  });

  test('gives back what its deadly meal took to those who are revived', () => {
    const play = newGame({ bag: { 观音土: 1 }, is: { maxHunger: 4, hunger: 1, maxHp: 20 } });
    setReviveMark('神力庇佑');
    // The harmful draw takes all 20 hit points, while the hunger of 4 cannot cover the 5 of a meal
    // either. The revival uses up the mark and must restore both maxima, or the player would come
    // back with nothing to live on.
    play.deal(1);
    play.use('观音土');
    expect(play.data).toMatchObject({ bind: null, maxHunger: 4, hunger: 4, maxHp: 20, hp: 20 });
  });
});

// Item, how many are in the bag, the state before and the state after. Effects add to what is
// there: 3 left on 经验药剂 and two more at 10 each make 23.
test.each<[string, number, Partial<Play['data']>, Partial<Play['data']>]>([
  ['力量药剂', 7, {}, { runStatus: { 力量药剂: 280 } }],
  ['经验药剂', 2, { runStatus: { 经验药剂: 3 } }, { runStatus: { 经验药剂: 23 } }],
  ['神话之力', 5, {}, { attrPoint: 15, consumePoint: -15 }],
  ['神恩赐福', 1, {}, { attrPoint: 1, consumePoint: -1 }],
  ['锻造笔记', 3, {}, { forgeExp: 3000 }],
  ['经验祝福', 3, {}, { expAddition: 150 }],
])('one use of %s spends all %d of them', (name, num, before, after) => {
  const play = newGame({ bag: { [name]: num }, is: before });
  play.use(name);
  expect(play.data).toMatchObject(after);
  expect(getNumByBag(name)).toBe(0);
});

test('all world power in the bag turns into points at once', () => {
  // 2 × 1 + 3 × 256 = 770. The stone between them shows that only world power is swept up, of
  // whatever size.
  const play = newGame({ bag: { '世界之力：1点': 2, 石头: 1, '世界之力：256点': 3 } });
  play.use('世界之力：1点');
  expect(play.data.worldPower).toBe(770);
  expect(play.data.bag.map((piece) => piece.name)).toEqual(['石头']);
});

/**
 * Returns a function that fits `Change`, so a row of the table below can name it directly. The
 * temple stands at 10,10, where a new game puts the player.
 */
const temple = (favor: number) => (play: Play) => {
  play.data.temples = { 0: { '10,10': { deity: '水之女神' } as never } };
  play.data.deitys.水之女神 = { godFavor: favor, belief: 0 };
};

type Change = Partial<Play['data']> | ((play: Play) => void);

// Item, race, what is changed beforehand, and the message of the refusal. The index in the title
// tells apart rows that share an item and a race.
test.each<[string, string, Change, string]>([
  ['木铲', '栖鸦', {}, '栖鸦不能使用木铲'],
  ['10级武器打孔石', '人类', {}, '请在装备打孔器使用'],
  ['神赐徽章', '人类', {}, '只能在神殿使用'],
  ['神赐徽章', '人类', temple(999), '神眷不足'],
  [
    '神赐徽章',
    '人类',
    (play) => {
      // There is enough favour here, so the dungeon alone is the reason for the refusal.
      temple(1000)(play);
      // In a dungeon one stands on its only cell, whatever lies there in the real world.
      play.data.inDungeon = true;
    },
    '只能在神殿使用',
  ],
  ['登神长阶', '人类', (play) => play.conf.godRaces.push('人类'), '人类已经神化了'],
  [
    '登神长阶',
    '人类',
    { changeRace: true },
    '使用“超维入侵”技能之外的方式使种族发生过变化后，无法再使用登神长阶',
  ],
  ['灵魂标记：巫妖', '人类', { order: 2 }, '该物品只能在1周目使用。'],
  ['灵魂标记：亡灵族', '人类', (play) => play.use('世界庇佑'), '你已经设置了复活标记了。'],
  ['史莱姆进化石', '神性史莱姆', {}, '只有史莱姆能使用'],
  ['神灵之力', '人类-战士', { level: 89 }, '至少90级才可以使用！'],
  ['神灵之力', '人类', { level: 90 }, '该种族无法二次觉醒！'],
  ['空间撕裂器', '人类', { inDungeon: true }, '不能在副本中使用'],
  ['地图出口感应器', '人类', {}, '只能在扩展难度使用'],
  ['醉红尘', '地球人-蜀山', {}, '只有酒剑仙才能饮用'],
  ['武器固化卷轴', '人类', {}, '你没有装备武器'],
  ['史莱姆之心', '史莱姆', {}, '该物品只有史莱姆-巨化和史莱姆-王者种族可以使用'],
])('%s stays in the hands of a %s (%#)', (name, race, before, message) => {
  // 世界庇佑 is in the bag for the row that first sets a revival mark with it.
  const play = newGame({ race, bag: { 世界庇佑: 1, [name]: 1 } });
  if (typeof before === 'function') before(play);
  else Object.assign(play.data, before);
  play.use(name);
  expect(play.floating.at(-1)).toBe(message);
  expect(getNumByBag(name)).toBe(1);
});

test.each([
  ['史莱姆进化石', '史莱姆'],
  ['巫妖生态研究笔记', '亡灵族'],
  ['时光砂砾', '人类'],
  ['扭曲怀表', '人类'],
])('%s takes no level from a %s who thinks better of it', (name, race) => {
  const play = newGame({ race, level: 89, bag: { [name]: 1 } });
  // The refusal covers only the first use. The second finds no prepared answer, goes through, and
  // takes the player from level 89 to 1.
  play.answer(false);
  play.use(name);
  expect(play.asked).toHaveLength(1);
  expect(play.data).toMatchObject({ level: 89, race: { name: race } });
  expect(getNumByBag(name)).toBe(1);
  play.use(name);
  expect(play.data.level).toBe(1);
});

test('a badge turns exactly 1000 favour into belief', () => {
  const play = newGame({ bag: { 神赐徽章: 1 } });
  // 1000 is the lowest favour that works, as 999 is refused in the table above, and nothing is
  // left over.
  temple(1000)(play);
  play.use('神赐徽章');
  expect(play.data.deitys.水之女神).toEqual({ godFavor: 0, belief: 1000 });
});

test('a soul mark that is refused in a later playthrough has unlocked its races all the same', () => {
  const play = newGame({ bag: { '灵魂标记：巫妖': 1 }, is: { order: 2 } });
  play.use('灵魂标记：巫妖');
  expect(play.conf.races).toEqual(['亡灵族', '巫妖']);
  expect(play.data.bind).toBeNull();
});

test('the cross protects first, then heals old wounds one by one, and is kept when there are none', () => {
  const play = newGame({ bag: { 重生十字章: 4 }, is: { consumePoint: 2 } });
  // The first cross sets the mark, the next two each turn one consumed point back into a free one,
  // and the fourth finds nothing to do. So one of the four remains.
  for (let use = 0; use < 4; use++) play.use('重生十字章');
  expect(play.data.bind).toEqual({ index: 0, location: [10, 10], race: '神力庇佑' });
  expect(play.data).toMatchObject({ consumePoint: 0, attrPoint: 2 });
  expect(getNumByBag('重生十字章')).toBe(1);
});

test('the watch turns a warrior of the third playthrough back into a naked human of its first level', () => {
  const play = newGame({
    race: '人类-战士',
    level: 200,
    bag: { 扭曲怀表: 1, 石矛: 1, 草甲: 1 },
    is: { order: 3 },
  });
  // Both are put on first, since the empty slots at the end would prove nothing otherwise.
  play.equip('石矛');
  play.equip('草甲');
  play.use('扭曲怀表');
  expect(play.data.race.name).toBe('人类');
  // In the third playthrough the way back ends at 181, not at 1 as in the first.
  expect(play.data).toMatchObject({ level: 181, exp: 0, weapon: null, armor: null });
});

test.each([
  ['半人马-重骑兵', 50],
  ['半人马-西凉铁骑', 0],
])('the watch leaves %s a speed bonus of %d', (race, spd) => {
  const play = newGame({ race, bag: { 扭曲怀表: 1 } });
  play.use('扭曲怀表');
  expect(play.data).toMatchObject({ race: { name: '半人马' }, spd });
});

test('dissolving gives back every inlay and destroys what is worn', () => {
  const play = newGame({ bag: { 溶解药水: 1, 石矛: 1 } });
  // The empty hole in the middle must be skipped, and the two equal stones come back as one pile
  // of two. The spear itself must not return to the bag.
  play.equip('石矛').hole = ['璀璨的红宝石', null, '璀璨的红宝石'];
  play.use('溶解药水');
  expect(play.data.weapon).toBeNull();
  expect(play.data.bag.map(({ name, quantity }) => name + quantity)).toEqual(['璀璨的红宝石2']);
});

test('a scroll home fails five times in a hundred and is kept then, as it is without a home', () => {
  const play = newGame({ bag: { 回城卷轴: 2 } });
  // A draw of 6 would succeed, so it is the missing home that stops this use.
  play.deal(6);
  play.use('回城卷轴');
  expect(play.floating).toContain('当前地图还没有安家');
  play.data.world.home.location = [3, 4];
  // 5 is the highest draw that still fails. The failure keeps the scroll, but unlocks a race.
  play.deal(5);
  play.use('回城卷轴');
  expect(play.conf.races).toEqual(['地球人']);
  expect(getNumByBag('回城卷轴')).toBe(2);
  play.deal(6);
  play.use('回城卷轴');
  expect(play.data.location).toEqual([3, 4]);
  expect(getNumByBag('回城卷轴')).toBe(1);
});

test('a pot for one meal opens the kitchen anywhere and is spent by then', () => {
  const play = newGame({ bag: { 一次性烹饪锅: 1 } });
  play.use('一次性烹饪锅');
  expect(isOpen('kitchen')).toBe(true);
  expect(getNumByBag('一次性烹饪锅')).toBe(0);
});

test('the recall finds the temple of its deity, and is kept where there is none', () => {
  const play = newGame({
    bag: { 水之女神回城卷: 1, 狩猎之神回城卷: 1 },
    is: { temples: { 0: { '1,1': null, '3,4': { deity: '水之女神' } as never } } },
  });
  play.use('狩猎之神回城卷');
  expect(play.floating).toContain('当前地图没有狩猎之神神殿');
  play.use('水之女神回城卷');
  expect(play.data.location).toEqual([3, 4]);
  expect(play.data.bag.map((piece) => piece.name)).toEqual(['狩猎之神回城卷']);
});

test('who dies of the time that an item takes was not killed by the item', () => {
  // With one hit point and neither food nor water, any time that passes is deadly.
  const play = newGame({ bag: { 次元信标: 1 }, is: { hp: 1, hunger: 0, water: 0 } });
  play.data.world.home.location = [3, 4];
  // Refusing first shows that no time passes and the home stays put until the player agrees; the
  // second use then goes ahead.
  play.answer(false);
  play.use('次元信标');
  expect(play.data.world.home.location).toEqual([3, 4]);
  play.use('次元信标');
  expect(session.isDie).toBe(true);
  expect(play.conf.dieLog[0]).toContain('时间流逝时血量归0');
});

describe('in battle', () => {
  const useInBattle = (play: Play, name: string) => battleUseItem(play.held(name).id);

  test('a weak monster goes into the scroll, and its strength comes out of it in a later fight', () => {
    const play = newGame({ bag: { 封魔卷轴: 1 } });
    const wolf = play.fight('狼');
    // At a fifth of its health the wolf is still too strong and the scroll stays empty; at a tenth
    // it is caught.
    wolf.hp = wolf.maxHp * 0.2;
    useInBattle(play, '封魔卷轴');
    expect(play.held('封魔卷轴').monster).toBeNull();
    wolf.hp = wolf.maxHp * 0.1;
    // Keeps the old Date object. The comparison below works only because the clock puts a new one
    // in its place instead of changing this one.
    const { date } = play.data;
    useInBattle(play, '封魔卷轴');
    expect(play.data.battleMonster).toBeNull();
    play.wait(100);
    expect(play.data.date.getTime() - date.getTime()).toBe(5 * 60_000);
    play.fight('狼');
    // Read after the new fight has begun, so that the difference is the scroll's alone. What it
    // adds is the attack of the first wolf, the one caught in it.
    const { atk } = play.data;
    useInBattle(play, '封魔卷轴');
    expect(play.data.atk).toBe(atk + wolf.atk);
    expect(getNumByBag('封魔卷轴')).toBe(0);
  });

  test('each seal of the horn is a turn shorter, and the seventh is refused', () => {
    const play = newGame({ bag: { 风暴号角: 7 } });
    const wolf = play.fight('狼');
    const horn = play.held('风暴号角');
    const turns: number[] = [];
    for (let use = 0; use < 7; use++) {
      // Cleared each time, so that the first status is the one from this use. Calling the row's
      // function directly leaves out the spending of the item and the enemy's turn.
      wolf.status = [];
      elementCfgs.row('风暴号角').func?.(horn, { deathDecided: false });
      if (wolf.status[0]) turns.push(wolf.status[0].num);
    }
    expect(turns).toEqual([7, 6, 5, 4, 3, 2]);
  });

  // At half health a draw up to 40 catches and 41 does not, while at full health even a draw of 1
  // fails. The 收藏家-驯兽大师 catches at full health and is dealt no draw.
  test.each([
    ['捕捉缰绳', '人类', '狮鹫', 0.5, 40, true],
    ['捕捉缰绳', '人类', '狮鹫', 0.5, 41, false],
    ['捕捉缰绳', '人类', '狮鹫', 1, 1, false],
    ['捕捉缰绳', '收藏家-驯兽大师', '荒芜亚龙', 1, 100, true],
  ])(
    '%s of a %s on a %s at %d of its health, with a draw of %d: %s',
    (name, race, monster, share, draw, caught) => {
      const play = newGame({ race, bag: { [name]: 1 } });
      play.data.battleMonster = { ...play.fight(monster), hp: 100 * share, maxHp: 100, level: 10 };
      if (race === '人类') play.deal(draw);
      // True in each row, even when the monster gets away: a failed throw spends the reins too.
      expect(elementCfgs.row(name).func?.(play.held(name), { deathDecided: false }), 'is spent').toBe(true);
      expect(getNumByBag(`坐骑：${monster}`)).toBe(Number(caught));
    },
  );

  test('some weapons know their enemies, and the sceptre its waters', () => {
    const play = newGame({ level: 20, terrain: '沙漠', bag: { 哥布林杀手: 1, 潮汐权杖: 1 } });
    // The same piece is asked twice. Its 15 turn into 30 once a goblin is the enemy, so the attack
    // depends on the current battle and is not stored in the piece.
    const killer = play.held('哥布林杀手');
    expect([getAtk(killer), getAtk(play.held('潮汐权杖'))]).toEqual([15, 32]);
    play.fight('哥布林');
    expect(getAtk(killer)).toBe(30);
  });
});
