/*
 * Plays skill stones in whole games and checks what they do to the player, the enemy, the bag and
 * the messages. Most tests set up a duel, script chance and answers in advance, cast once or more,
 * and then read the same live objects that the cast has changed. The path of a cast depends on the
 * state at that moment: the bag outside battle, a weapon blow or a battle item inside. Order
 * therefore matters: statuses, draws, answers and hand-set fields must be in place before the cast
 * that meets them, and old values must be read before it.
 */
import { expect, test } from 'vitest';
import { useWeaponAtk } from '../src/battle/attack';
import { startAutoKillMonster } from '../src/battle/autoKill';
import { battleUseItem } from '../src/battle/items';
import { getStatuNum, getStatus, hasStatus } from '../src/battle/status';
import { readDate } from '../src/core/dates';
import { type GameData, inBattle } from '../src/core/record';
import { elementCfgs, monsterCfgs, races } from '../src/core/tables';
import { addItem, getNumByBag } from '../src/items/bag';
import { putOn } from '../src/items/equip';
import { getAtk, getHp } from '../src/items/piece';
import type { BattleMonster } from '../src/monsters/types';
import { selectExplosive } from '../src/world/explosives';
import { newGame, type Play } from './game';

/** Makes a stone and taps it, in battle or in the bag. */
function cast(play: Play, skill: string) {
  const name = `技能石：${skill}`;
  // A stone is added only when the bag has none of that name, so quantities chosen by a test stay
  // exact, and a test can cast again after the last stone was spent.
  if (!play.data.bag.some((piece) => piece.name === name)) addItem(name);
  const stone = play.held(name);
  // The current fight, not the kind of stone, is looked at first. A stone usable both ways goes
  // through the bag as soon as the battle is over, which matters for tests that cast again after a
  // win.
  if (!play.data.battleMonster) play.use(name);
  else if (stone.isWeapon) useWeaponAtk(stone);
  else battleUseItem(stone.id);
}

/** A fight that neither side wins by accident. */
function duel(scene: Parameters<typeof newGame>[0], enemy = '狼') {
  // The scene's own values come last in the merge and win over these defaults. Health begins at
  // half of its maximum, so that both a loss and a healing would show.
  const play = newGame({ ...scene, is: { hp: 5000, maxHp: 10_000, atk: 100, def: 0, ...scene?.is } });
  const monster = play.fight(enemy, { hp: 100_000, maxHp: 100_000, atk: 0, def: 0, atkSpd: 3 });
  return { play, monster };
}

const supplies = {
  命运硬币: 99,
  神性结晶: 99,
  冰霜结晶: 999,
  机械碎片: 999,
  机械核心: 99,
  粘液: 9,
  神性液体: 9,
  哥布林心脉精华: 99,
  神格: 9,
  天剑: 1,
  雷剑: 1,
  昊天镜: 1,
  日金轮: 1,
  月金轮: 1,
  碎裂的红宝石: 99,
};

/** Can pay for every skill. */
const rich = {
  hp: 5000,
  maxHp: 9000,
  hunger: 999,
  maxHunger: 999,
  water: 999,
  maxWater: 999,
  spi: 999,
  mucus: 999,
  divinity: 999,
  soul: 999,
  merit: 999,
  evil: 50,
};

// Each skill is played in a new game per place of use, hence the long time limit. The check is
// broad rather than exact: it looks for broken numbers and broken text, not for the right effect.
test('every stone of every race can be used, in battle and outside, and leaves a sane character', () => {
  newGame();
  const seen = new Set<string>();
  const all = [...races].flatMap(([race, { skills }]) =>
    Object.keys(skills).flatMap((key) => {
      // A key may end in a hyphen and a number, which the stone's name lacks. A key such as "X-2"
      // has to become "X" before the row of its stone can be looked up.
      const skill = key.split('-')[0];
      // A skill shared by several races is played once, by the race that comes first in the table.
      if (seen.has(skill)) return [];
      seen.add(skill);
      const { canUse, battleUse, isWeapon } = elementCfgs.row(`技能石：${skill}`);
      const inBag = canUse ? [{ race, skill, inBattle: false }] : [];
      // One skill gives two entries if its stone works in both places, one if it works in a single
      // place, and none if no flag is set.
      return battleUse || isWeapon ? [...inBag, { race, skill, inBattle: true }] : inBag;
    }),
  );
  // Faults are gathered over the whole sweep and compared at the end, so that one run names all
  // the faulty skills instead of stopping at the first.
  const strange: string[] = [];
  for (const { race, skill, inBattle } of all) {
    const play = newGame({
      race,
      level: 90,
      bag: supplies,
      keepTables: true,
      is: { ...rich, soulName: '泷', date: readDate('1000-03-02 23:00') },
    });
    if (inBattle) play.fight('狼', { hp: 9000, maxHp: 9000 });
    cast(play, skill);
    // Time passes before anything is read, so that what a cast sets going for later also shows in
    // the logs and numbers.
    play.wait(100);
    const told = [...play.battleLog, ...play.log, ...play.floating].join('\n');
    // Only numbers directly on the player's data are looked at; those inside nested objects are
    // not.
    const numbers = Object.entries(play.data).filter(([, value]) => typeof value === 'number');
    // Besides NaN this also catches both infinities, which a division by zero would leave behind.
    const broken = numbers.filter(([, value]) => !Number.isFinite(value)).map(([field]) => field);
    // The pattern takes the whole line around a bad word, so that the report shows its context.
    // With no hit, match returns null, hence the empty list in its place.
    const faults = [...broken, ...(told.match(/.*(?:undefined|NaN|null|\[object|报错).*/g) ?? [])];
    if (faults.length) strange.push(`${race}: ${skill}: ${faults.join()}`);
  }
  // Guards the sweep itself: were the list of stones empty, the loop would find no faults and the
  // next check would pass without having tested anything.
  expect(all.length).toBeGreaterThan(200);
  expect(strange).toEqual([]);
}, 120_000);

/** What the player is and holds, and what the enemy is, as far as a stone asks for it. */
interface Scene {
  data?: Partial<GameData>;
  enemy?: Partial<BattleMonster>;
  statuses?: string[];
  bag?: Record<string, number>;
}

// Columns are race, skill, expected attack and scene. The first two rows belong together: the same
// stone is worth 120 to a 山岭巨人 and 0 to a 人类.
test.each<[string, string, number, Scene]>([
  ['山岭巨人', '重拳', 120, { data: { bodyWeight: 101 } }],
  ['人类', '重拳', 0, {}],
  ['食人魔-暴食', '掠食', 260, { data: { hunger: 50, maxHunger: 200 } }],
  ['狐族-狐仙', '招雷', 7600, { enemy: { hp: 25_000 } }],
  ['巫妖', '灵魂打击', 270, { enemy: { def: 70 } }],
  ['断肠人', '癫狂', 300, { data: { san: 80, maxSan: 100 }, enemy: { def: 50 } }],
  ['魔术师', '冰霜魔术', 90, { statuses: ['完整阵', '紫宝石', '绿宝石', '橙宝石'] }],
  ['收藏家-宝石骑士', '兴奋打击', 122, { bag: { 碎裂的红宝石: 9, 石头: 1 } }],
])('%s strikes with %s for %i', (race, skill, atk, scene) => {
  const { play, monster } = duel({
    race,
    level: 10,
    bag: { [`技能石：${skill}`]: 1, ...scene.bag },
    is: scene.data,
  });
  // The enemy's values are set once the fight has begun, so they replace those given by the duel.
  // Nothing is cast here: getAtk is read directly, which keeps the spread of a real blow out of
  // the result.
  Object.assign(monster, scene.enemy);
  play.data.status = (scene.statuses ?? []).map((name) => getStatus(name));
  expect(getAtk(play.held(`技能石：${skill}`))).toBe(atk);
});

test('the bomb for robots lures nobody, and stays buried', () => {
  const { play } = duel({ race: '地精', bag: { 会裂开的炸药: 1 } });
  selectExplosive(play.held('会裂开的炸药').id, 1);
  cast(play, '引诱');
  expect(play.floating.at(-1)).toBe('这里没有埋藏炸药或炸药总伤害小于等于0');
  // Bombs are kept by map and position. The count of 1 shows that the refused lure has not used up
  // the buried one.
  expect(play.data.buryExplosive.孤岛['10,10']).toEqual({ 会裂开的炸药: 1 });
});

// The border lies ten levels below the monk: 40 against 50 earns nothing, 41 earns the first
// point.
test.each([
  [40, 0],
  [41, 1],
  [50, 3],
])('the release of a monster of level %i earns a monk of level 50 %i merit', (level, merit) => {
  const { play, monster } = duel({ race: '地球人-佛门', level: 50 });
  Object.assign(monster, { level, hp: 100, maxHp: 100 });
  cast(play, '超度');
  expect([inBattle(), play.data.merit]).toEqual([false, merit]);
  // The fight ends in all three rows, but the success line is logged only where merit was earned.
  expect(play.log.includes('你超度了狼')).toBe(merit > 0);
});

test('gems strengthen their knight; what he has locked stays', () => {
  const bag = { 碎裂的红宝石: 9, 龙魂宝石: 1, 欺诈宝石: 1, '技能石：宝石强化': 1 };
  const { play } = duel({ race: '收藏家-宝石骑士', level: 10, bag });
  play.held('龙魂宝石').isLock = true;
  const { atk } = play.data;
  cast(play, '宝石强化');
  // Attack is read before the cast and the gain is cut to a whole number: 100 becomes 104.
  expect(play.data.atk).toBe(Math.trunc(atk * 1.04));
  // The unlocked gems and the stone are gone together; the locked gem neither leaves the bag nor
  // stops the cast.
  expect(play.data.bag.map(({ name }) => name)).toEqual(['龙魂宝石']);
});

test('a bomb robot says whether it is loaded, and gives its bomb back', () => {
  const play = newGame({ bag: { '坐骑：载弹机器人': 1, 会裂开的炸药: 1 } });
  const robot = play.equip('坐骑：载弹机器人');
  cast(play, '装弹');
  // The bomb moves out of the bag while it is loaded, so the count falls to 0. Unloading brings it
  // back and resets the shown name to null.
  expect([robot.showName, getNumByBag('会裂开的炸药')]).toEqual(['载弹机器人-已装弹', 0]);
  cast(play, '卸弹');
  expect([robot.showName, getNumByBag('会裂开的炸药')]).toEqual([null, 1]);
});

test('the dreams of nightmares are stolen, also of the ridden one, but for those that are locked', () => {
  const play = newGame({ bag: { '坐骑：虚无梦魇': 4 }, is: { order: 2 } });
  // The four mounts are separate pieces in the bag, so each can be locked or ridden by itself.
  const [locked, ridden] = play.data.bag;
  locked.isLock = true;
  putOn('mount', ridden);
  cast(play, '窃梦');
  // Three unlocked mounts bring 180 points, 60 each. A speed of 0 shows that the ridden one was
  // taken off properly and left no bonus behind.
  expect(play.data).toMatchObject({ attrPoint: 180, mount: null, spd: 0 });
  expect(play.data.bag).toEqual([locked]);
  putOn('mount', locked);
  cast(play, '窃梦');
  // Now the locked mount is the ridden one: it earns nothing and stays under its rider.
  expect([play.data.attrPoint, play.data.mount]).toEqual([180, locked]);
});

test('the last of his own flesh is no meal for an ogre', () => {
  const { play } = duel({ race: '食人魔', is: { hp: 2000 } });
  cast(play, '自食');
  // At 2000 of 10,000 health the meal is refused, and a refusal costs neither health nor the
  // stone.
  expect([play.data.hp, play.held('技能石：自食').quantity]).toEqual([2000, 1]);
});

// Columns are skill, race, expected line, stones used and, where given, a status the player
// already has.
test.each<[string, string, string, number, string?]>([
  ['偷窃', '哥布林', '你使用了偷窃，但是什么也没偷到', 5],
  ['龙威', '巨龙-三头龙', '你使用了龙威，狼没有受到影响', 1],
  ['灾厄化身', '戏命师-厄兆', '你使用了灾厄化身，获得了天灾状态', 1, '天灾'],
  ['抽取', '树人-血枝', '你使用了抽取，恢复0HP，防御力增加了1%', 1, '扎根'],
  ['洗涤', '人类', '你使用了洗涤，清除了所有负面状态', 1],
])('%s takes its stones and the turn, though it comes to nothing', (skill, race, line, num, status) => {
  const stone = `技能石：${skill}`;
  const { play, monster } = duel({ race, bag: { [stone]: 9, 命运硬币: 20 } });
  // Without loot there is nothing for 偷窃 to find, so the cast has to end empty-handed.
  Object.assign(monster, { type: '神话', items: [] });
  // Holding the status beforehand makes the gain pointless: 灾厄化身 grants 天灾 to someone who has it
  // already.
  if (status) play.data.status = [getStatus(status)];
  cast(play, skill);
  // A failed cast still pays in full: 偷窃 takes 5 of the 9 stones and leaves 4.
  expect(play.held(stone).quantity).toBe(9 - num);
  // The second entry is a line about the wolf acting on the player, which proves that the turn
  // passed. Other lines may stand around the two, in any order.
  expect(play.battleLog).toEqual(expect.arrayContaining([line, expect.stringContaining('狼对你')]));
});

test('where fate is played with, blows stray further', () => {
  const { play, monster } = duel({ race: '戏命师', level: 10 });
  // The draw must be scripted before the cast. The lowest draw gives 65, half of the 130 that
  // getAtk reports for this stone at level 10 further down.
  play.draw(0);
  cast(play, '重击');
  expect(monster.hp).toBe(100_000 - 65);
});

test('a seed of who has no defence neither hurts nor feeds', () => {
  const { play, monster } = duel({ race: '树人-寄生', level: 10, is: { def: -100 } });
  // At half health the enemy could go either way, so an unchanged value rules out both damage and
  // an accidental healing through the negative defence.
  monster.hp = 50_000;
  cast(play, '寄生种子');
  expect(monster.hp).toBe(50_000);
});

test('whoever is surprised while rooted has a fight, in the loop as well', () => {
  const play = newGame({
    race: '树人',
    level: 5,
    bag: { '技能石：扎根': 9 },
    is: { def: 50, hp: 2000, maxHp: 9000 },
  });
  // Each row of the monster table is changed to appear at any hour with a probability of 100,
  // which makes the surprise certain instead of a matter of luck.
  for (const monster of monsterCfgs.values()) Object.assign(monster, { atkTime: '全天', atkProb: 100 });
  const selectHpItem = play.held('技能石：扎根').id;
  // The rooting stone is chosen as the loop's healing item, so the loop itself roots the player
  // and must then cope with being attacked.
  startAutoKillMonster({ selectMonster: ['狼'], selectSkill: '普通攻击', selectHpItem });
  play.wait(50);
  expect(play.data.battleMonster).not.toBe(null);
  // One stone of nine is gone: the loop rooted once and then went over to the fight instead of
  // rooting on.
  expect(play.held('技能石：扎根').quantity).toBe(8);
});

test("another race's stone is refused, kept as it is and strikes for nothing", () => {
  const { play, monster } = duel({ race: '史莱姆', level: 10 });
  cast(play, '寒冰箭');
  expect(play.floating).toContain('你的种族不能使用该技能');
  // The refusal comes before any wear, so endurance stays at its full 1000.
  expect(play.held('技能石：寒冰箭').endurance).toBe(1000);
  expect(getAtk(play.held('技能石：寒冰箭'))).toBe(0);
  cast(play, '血气斩');
  expect(monster.hp).toBe(100_000);
  // The same rule is checked for a stone used as a battle item: the one that cast adds is still
  // there, and no status was gained.
  cast(play, '扎根');
  expect([play.held('技能石：扎根').quantity, play.data.status]).toEqual([1, []]);
});

// The skills of a race may be keyed with a number after a hyphen, while the stone carries the
// plain name. The race check has to accept that plain name.
test('the number behind a stone of a race is only another way to make it', () => {
  const { play, monster } = duel({ race: '精灵-游侠将军', level: 50, bag: { 弓胚: 1 } });
  const bow = play.held('弓胚');
  // The blank is made into a bow by hand, which spares this test the attachment of a real weapon.
  Object.assign(bow, { isWeapon: true, level: 50, atk: 100 });
  play.data.weapon = bow;
  play.draw(0.5, 0.5);
  cast(play, '穿甲箭');
  // 100 + 100 + 200, twice, the arrow being spent.
  expect(monster.hp).toBeLessThanOrEqual(100_000 - 2 * 320);
  // The bound above is two hits of at least 320, 80% of 400. The arrow stone has left the bag,
  // while the bow remains.
  expect(play.data.bag.map(({ name }) => name)).toEqual(['弓胚']);
});

test('a mage says the words first, while the enemy acts; spirit is paid with the spell', () => {
  const { play, monster } = duel({ race: '人类-法师', level: 10 });
  // Three points pay for exactly one spell, so the third cast below must fail for want of spirit.
  play.data.spi = 3;
  cast(play, '寒冰箭');
  // The first cast only sets the status: no spirit is paid and the enemy is unhurt. The second one
  // clears the status, pays and hits.
  expect(hasStatus(play.data, '念咒')).toBe(true);
  expect(play.data.spi).toBe(3);
  expect(monster.hp).toBe(100_000);
  cast(play, '寒冰箭');
  expect(hasStatus(play.data, '念咒')).toBe(false);
  expect(play.data.spi).toBe(0);
  expect(monster.hp).toBeLessThan(100_000);
  cast(play, '寒冰箭');
  expect(play.floating).toContain('精神不足');
  // Spirit is checked before the words are begun; otherwise the mage would be left chanting a
  // spell that he cannot pay for.
  expect(hasStatus(play.data, '念咒')).toBe(false);
});

test('a slime eats its mucus and heals with it, as far as it goes', () => {
  const play = newGame({ race: '史莱姆', level: 50, bag: { 粘液: 4, 史莱姆精华: 2 } });
  cast(play, '吞噬');
  expect(play.data.mucus).toBe(14);
  play.data.hp = 10;
  play.data.mucus = 3;
  // Only the name is needed for the answer, hence the bare object. Three points of mucus are worth
  // 30 health, ten each, which takes 10 to 40 in the next step.
  expect(getHp({ name: '技能石：消化' } as never)).toBe(30);
  cast(play, '消化');
  expect(play.data).toMatchObject({ hp: 40, mucus: 0 });
  // With the mucus at 0 there is nothing left to convert, so this cast ends in a message.
  cast(play, '消化');
  expect(play.floating).toContain('你没有粘液值了');
});

test('guards cost defence each time and hurt more; the next battle starts anew', () => {
  const { play } = duel({ race: '史莱姆-王者', level: 10 });
  cast(play, '王者护卫');
  cast(play, '王者护卫');
  // Two casts take 10 defence each, from 0 to -20. Defence may thus fall below zero.
  expect(play.data.def).toBe(-20);
  expect(play.data.status.find(({ name }) => name === '护卫')?.returnHarm).toBe(100);
  // Health is set to 0 by hand so that the fight ends around the next cast; the guard status must
  // not survive it.
  play.data.battleMonster!.hp = 0;
  cast(play, '王者护卫');
  play.wait(100);
  expect(play.data.status).toEqual([]);
});

test('intimidation wears off, whatever it achieved', () => {
  const { play, monster } = duel({ level: 10 });
  // Attack is raised 50 above its starting value, and the cast brings it back to exactly that
  // value.
  monster.atk = monster.startAttrs!.atk + 50;
  play.deal(100);
  cast(play, '威吓');
  expect(monster.atk).toBe(monster.startAttrs!.atk);
  monster.marks.wh = 100;
  cast(play, '威吓');
  expect(play.floating).toContain('对方已经习惯了你的威吓');
});

test('what the goblin stole is gone from the loot, and never from the table', () => {
  const { play, monster } = duel({ race: '哥布林', level: 10 });
  // The row is kept as text, because a kept reference would change along with the table and the
  // last comparison would prove nothing.
  const row = JSON.stringify(monsterCfgs.row('狼'));
  monster.items = monster.items
    .filter(({ name }) => name === '肉')
    .map((drop) => ({ ...drop, minNum: 1, maxNum: 3 }));
  play.draw(0, 0.99);
  cast(play, '神之手指');
  expect(play.held('肉').quantity).toBe(3);
  // Both bounds fall by the 3 pieces taken: 1 becomes -2 and 3 becomes 0. With no more than 0
  // left, the second cast finds nothing.
  expect(monster.items).toEqual([{ name: '肉', minNum: -2, maxNum: 0 }]);
  cast(play, '神之手指');
  expect(play.floating).toContain('目标身上已经没有任何物品了');
  expect(JSON.stringify(monsterCfgs.row('狼'))).toBe(row);
});

test('a word of death costs by the kind of monster, and wins at once', () => {
  const { play, monster } = duel({ race: '神性史莱姆-神化', level: 60 });
  monster.type = '传说';
  // One point short of the price for this type. The refusal comes first, then 50 points pay
  // exactly and leave 0.
  play.data.divinity = 49;
  cast(play, '律令死亡');
  expect(play.floating).toContain('神性不足，需要50点神性');
  play.data.divinity = 50;
  play.deal(100, 100, 100);
  cast(play, '律令死亡');
  expect(play.data).toMatchObject({ divinity: 0, battleMonster: null });
});

test('a trick needs its gems in the right measure, and wears them out for good', () => {
  const { play, monster } = duel({
    race: '魔术师',
    level: 10,
    bag: { 碎裂的红宝石: 9, 碎裂的黄宝石: 9, 碎裂的橙色宝石: 9 },
  });
  cast(play, '火焰魔术');
  expect(play.floating).toContain('请先设定一个宝石阵');
  cast(play, '宝石阵_碎裂');
  // Two red, two yellow and one orange make 2:2:1. The next cast is refused for that, and a third
  // kind of gem set once more completes 2:2:2, which counts as 1:1:1.
  for (const color of ['红', '红', '黄', '黄', '橙']) cast(play, `${color}宝石镶嵌`);
  cast(play, '火焰魔术');
  expect(play.floating).toContain('宝石镶嵌错误，需要【红:黄:橙=1:1:1】');
  cast(play, '橙宝石镶嵌');
  expect(getAtk(play.held('技能石：火焰魔术'))).toBe(200);
  cast(play, '火焰魔术');
  expect(monster.hp).toBeLessThan(100_000);
  // The gems are counted by quality and colour, two of each.
  expect(play.data.usedGems).toEqual({ 碎裂红: 2, 碎裂黄: 2, 碎裂橙: 2 });
  // The trick also removes the circle and its gems from the statuses, so the next one has to be
  // laid out anew.
  expect(play.data.status.filter(({ name }) => /阵|宝石/.test(name))).toEqual([]);
});

test('star killing costs five cores, and a level that outlasts the battle', () => {
  const { play } = duel({ race: '机械族-补全机', level: 20, bag: { 机械核心: 5 } });
  // The values are read from selfAttrs because the loss has to outlast the battle; a change to the
  // fighting values alone would not show here.
  const before = play.data.selfAttrs!.def;
  cast(play, '歼星');
  cast(play, '歼星');
  expect(play.floating.at(-1)).toBe('机械核心不足');
  // The level falls from 20 to 19 and defence by 2, once only: the second cast was refused, as the
  // first had used all five cores.
  expect(play.data.selfAttrs).toMatchObject({ level: 19, def: before - 2 });
});

test('the wheels pay for each monster, and for the angry deities that come in place of the first ones', () => {
  const play = newGame({
    race: '地球人-蜀山',
    bag: { '技能石：月金轮': 9, 月金轮: 1 },
    // Its festival is over.
    here: ['狼', '狼', '50级年兽', '狼'],
  });
  const wheel = play.held('月金轮');
  const pay = () => {
    // Endurance is refilled for each use to a number far above the cost, so the wheel cannot break
    // and the difference is the exact price.
    wheel.endurance = 1e9;
    play.data.zhc = true;
    play.use('技能石：月金轮');
    expect(play.data.zhc).toBe(false);
    return 1e9 - wheel.endurance;
  };
  // Monsters marked noOneKill count with ten times their health.
  const hpOf = (name: string) => monsterCfgs.row(name).hp * (monsterCfgs.row(name).noOneKill ? 10 : 1);
  // Only the three wolves are charged. The sum is divided by 100 first and rounded up once, not
  // per monster.
  expect(pay()).toBe(Math.ceil((3 * hpOf('狼')) / 100));
  for (const name of ['水之女神', '狩猎之神']) play.data.deitys[name] = { godFavor: -10_000, belief: 0 };
  // The list is filled again because the first use emptied the place. Two angry deities then take
  // the places of two wolves, so the price is both gods plus one wolf.
  play.data.world.mapElements['10,10'].monsterList = ['狼', '狼', '狼'];
  const gods = monsterCfgs.row('水之女神').hp + monsterCfgs.row('狩猎之神').hp;
  expect(pay()).toBe(Math.ceil((gods + hpOf('狼')) / 100));
});

test('the wheels ask before they kill the last god, and end who was a 剑仙, whatever they find', () => {
  const bag = { '技能石：月金轮': 9, 月金轮: 1 };
  const play = newGame({ race: '地球人-蜀山', terrain: '神座', bag, is: { zhc: true } });
  play.held('月金轮').endurance = 1e9;
  play.use('技能石：月金轮');
  // Where no last god is due, no question is asked, and the flag is cleared even though nothing
  // was killed.
  expect([play.asked, play.data.zhc]).toEqual([[], false]);
  play.data.zhc = true;
  Object.assign(play.data.world, { endTerrain: '神座', endBoss: '生命之神' });
  // A deep copy is needed, since the data is changed in place. The comparison shows that a refusal
  // costs nothing: no stone, no endurance and not the flag either.
  const before = structuredClone(play.data);
  play.answer(false);
  play.use('技能石：月金轮');
  expect(play.asked).toEqual([expect.stringMatching(/^打死生命之神后所有怪都会变成神罚状态/)]);
  expect(play.data).toEqual(before);
});

test('who begs for his life is asked each time', () => {
  const { play } = duel({ race: '哥布林' });
  play.answer(false);
  for (let fight = 0; fight < 3; fight++) {
    // A new fight is begun only if the last cast ended the one before, so each round begs exactly
    // once.
    if (!inBattle()) play.fight('狼');
    cast(play, '伪装求饶');
  }
  expect(play.asked).toHaveLength(3);
  expect(inBattle()).toBe(false);
});

test.each(['断肠人-红煞', '断肠人-黑邪'])(
  '%s is asked before her last sanity goes where a dying enemy may distort',
  (race) => {
    const skill = race === '断肠人-红煞' ? '疯魔' : '崩灵';
    const { play, monster } = duel({ race, level: 95, is: { order: 2, san: 99, maxSan: 99 } });
    monster.level = 91;
    play.answer(false);
    cast(play, skill);
    expect([play.data.san, play.asked.length]).toEqual([99, 1]);
    // The single refusal has been used up, so the second question is agreed to and sanity drops
    // from 99 to 1.
    cast(play, skill);
    expect([play.data.san, play.asked.length]).toEqual([1, 2]);
  },
);

test.each([
  [7, 1],
  [8, 0],
])(
  'who pays a point of %i sanity is asked %i times, for the rest may go with a dying enemy',
  (san, times) => {
    const { play, monster } = duel({ race: '断肠人-独竹', level: 95, is: { order: 2, san, maxSan: 99 } });
    monster.level = 91;
    play.answer(false);
    cast(play, '心茫然');
    // Both rows end at 7 for different reasons: from 7 the question is refused and nothing is
    // paid, while from 8 one point is paid without a question.
    expect([play.asked.length, play.data.san]).toEqual([times, 7]);
  },
);

test('the succubus pays with levels for an essence that stays', () => {
  const { play, monster } = duel({ race: '魅魔', level: 60 });
  // Name and level are taken out now, because the fight is over by the time they are compared.
  const { name, level } = monster;
  play.deal(1);
  cast(play, '魅惑');
  play.wait(100);
  expect(play.data.blood).toEqual([{ name, num: 10 }]);
  expect(play.data).toMatchObject({ level: 60 - level, exp: 0, battleMonster: null });
});

test('an old save may wear an attack stone: it counts nothing, and nothing asks itself for ever', () => {
  const { play } = duel({ level: 10, bag: { '技能石：重击': 1 } });
  // The stone is put on directly, past the usual way of wearing a piece, as a loaded game might
  // have it. The attack must still come to an end and not count the stone a second time.
  play.data.weapon = play.held('技能石：重击');
  expect(getAtk(play.data.weapon)).toBe(130);
});

test("a player's own skill bears any name, once a battle", () => {
  const { play, monster } = duel({ level: 10 });
  // The name equals a field of the characters. The enemy's health is checked below to prove that
  // the name is only shown and not used to change that field.
  const cfg = { type: '效果类', name: 'hp', onlyOne: true, levelUpAtk: 2, levelMonsterDefDown: 0.5 } as never;
  play.data.superRaceCfg = {
    id: 'one',
    superName: null,
    attrChange: {},
    skills: [cfg],
    usedAttrNum: 0,
    usedSkillNum: 0,
  };
  // Two stones carry this cfg, so that the second cast meets the once-a-battle rule and not a
  // stone without it.
  addItem('技能石：超脱效果技能', 2, { cfg });
  cast(play, '超脱效果技能');
  // At level 10 attack gains 2 * 10, from 100 to 120, and the enemy's defence loses 0.5 * 10, from
  // 0 to -5.
  expect([play.data.atk, monster.def, monster.hp]).toEqual([120, -5, 100_000]);
  expect(play.battleLog).toContain('你使用了hp，攻击提高20(等级*2)点，之后怪物防御下降5(等级*0.5)点');
  cast(play, '超脱效果技能');
  expect(play.floating).toContain('你本次战斗无法再使用【hp】技能了');
});

test('ten turns of a sword in the air, however often it is drawn', () => {
  const { play, monster } = duel({ race: '地球人-蜀山', level: 60, bag: { 天剑: 1 } });
  monster.status.push(getStatus('天剑', { num: 7 }));
  cast(play, '天剑');
  // The 7 turns left are not added to: the count is set to ten again, and the turn of the cast
  // takes one off. Adding would have given 16.
  expect(getStatuNum(monster, '天剑')).toBe(9);
  expect(play.held('天剑').endurance).toBe(999);
});

test('the divine cure heals a tenth less each time, and nothing more at last', () => {
  const { play } = duel({ race: '神性史莱姆', bag: { '技能石：神疗术': 20 }, is: { divinity: 100 } });
  const healed = Array.from({ length: 11 }, () => {
    // Health is put back to 1 each time, so that even the largest healing of 9000 stays below the
    // maximum and is not cut off.
    play.data.hp = 1;
    cast(play, '神疗术');
    return play.data.hp - 1;
  });
  expect(healed).toEqual([9000, 8000, 7000, 6000, 5000, 4000, 3000, 2000, 1000, 0, 0]);
  // Eleven casts, but ten payments of 5: the tenth heals nothing and still costs, the eleventh is
  // free.
  expect(play.data.divinity).toBe(100 - 10 * 5);
});
