/*
 * Plays out fights that the character is meant to lose and checks what death costs, what prevents
 * it and what remains. Most cases build a scene with dying, which arms a mark and starts a fight
 * with an overwhelming wolf, then strike with play.hit and compare the game data, the session and
 * the logs. Marks, mounts and statuses must be in place before the blow, and some effects show
 * only after play.wait. The game data belong to one character, while play.conf keeps the death
 * log, the achievements and the races beyond his end.
 */
import { expect, test } from 'vitest';
import { battleEnd } from '../src/battle/end';
import { throwAtk } from '../src/battle/items';
import { battleClickWeapon } from '../src/battle/moves';
import { addStatus, getStatus } from '../src/battle/status';
import { initAttr } from '../src/character/attributes';
import { readRecord } from '../src/core/device';
import type { Difficulty, GameData } from '../src/core/record';
import { isOpen } from '../src/core/screen';
import { session } from '../src/core/session';
import { backupSaved, load } from '../src/core/store';
import { mapConfig } from '../src/core/tables';
import { die } from '../src/death/death';
import { setReviveMark } from '../src/death/revival';
import { getNumByBag } from '../src/items/bag';
import { putOn } from '../src/items/equip';
import { createPiece } from '../src/items/piece';
import { useItem } from '../src/items/use';
import { toDungeon } from '../src/monsters/dungeons';
import { newGame, type Play } from './game';

/**
 * What differs from the plain scene. Race, difficulty, level and bag go into newGame, whereas the
 * fields of is are written over the finished data and so win over computed values.
 */
interface Scene {
  race?: string;
  diff?: Difficulty;
  level?: number;
  bag?: Record<string, number>;
  is?: Partial<GameData>;
  /** The revival that is armed. */
  mark?: string;
  /** The wolf is the boss of this world. */
  byBoss?: boolean;
}

/**
 * An attack of a million is far beyond the life of these characters, so one exchange of blows
 * decides, unless something saves the player. The 1000 life lets the wolf outlast an ordinary
 * blow.
 */
const deadly = { hp: 1000, maxHp: 1000, atk: 1e6 };

/** A character about to die in a fight with a wolf. */
function dying({ race, diff, level = 5, bag, is, mark, byBoss }: Scene = {}) {
  const play = newGame({ race, diff, level, bag });
  // Attributes are computed before the scene's own fields are assigned. The other way round, a
  // given hp or atk could be overwritten by the computation.
  initAttr();
  Object.assign(play.data, { exp: 7, ...is });
  if (mark) setReviveMark(mark);
  // Without byBoss the final boss is set to another monster, so that the wolf can't be it by
  // chance.
  play.data.world.finalBoss = byBoss ? '狼' : '巨鼠';
  const wolf = play.fight('狼', deadly);
  return { play, wolf };
}

/**
 * Another death within a running game. It needs a new wolf each time, because a death that is
 * survived by a mark or a mount ends the battle.
 */
function fallToWolf(play: Play) {
  play.fight('狼', deadly);
  play.hit();
}

test.each<[Difficulty, boolean]>([
  ['正常难度', true],
  ['硬核难度', true],
  ['扩展难度', true],
  ['简单难度', false],
  ['新人难度', false],
])('%s: dying ends the character: %s', (diff, isEnd) => {
  // Fate wants its price first, which he can't pay.
  const { play } = dying({ diff, level: 5, mark: '命运挽歌' });
  // Taken before the blow, since the easy difficulty is later measured against it.
  const points = play.data.attrPoint;
  play.hit();
  expect(session.isDie).toBe(isEnd);
  expect(isOpen('die')).toBe(isEnd);
  expect(play.data.battleMonster).toBe(null);
  // The death is logged on every difficulty, also when the character lives on.
  expect(play.conf.dieLog[0]).toMatch(/^<h5>.*存档1 人类LV.*<\/h5>狼杀死了你$/);
  if (isEnd) {
    // The window of the dead shows both logs.
    expect(play.battleLog[0]).toBe('你死了，死得毫无荣誉可言');
    // The cause comes first. The newest line stands on top.
    expect(play.log.slice(0, 2)).toEqual(['你死了，死得毫无荣誉可言', '狼杀死了你']);
    return;
  }
  const { hp, maxHp, level, exp, attrPoint, consumePoint } = play.data;
  expect(hp).toBe(maxHp);
  expect(play.data.bind).toBe(null);
  // On the easy difficulty level and experience stay, and one point moves from attrPoint to
  // consumePoint. The beginner falls from level 5 to 4 and loses his experience, but no point.
  if (diff === '简单难度') expect([level, exp, attrPoint, consumePoint]).toEqual([5, 7, points - 1, 1]);
  else expect([level, exp, consumePoint]).toEqual([4, 0, 0]);
});

// Level 6 falls to 5. Level 1 is the floor: there the price text is empty and only the experience
// goes.
test.each<[string, Scene, string, Partial<GameData>]>([
  ['a level', { diff: '新人难度', level: 6 }, '等级降低1级，', { level: 5, exp: 0, attrPoint: 12 }],
  ['no level where there is none', { diff: '新人难度', level: 1 }, '', { level: 1, exp: 0 }],
])('a beginner pays with %s, and wears nothing above what is left', (_, scene, price, after) => {
  const { play } = dying({ ...scene, bag: { 石矛: 1, 草甲: 1 } });
  // The spear needs exactly the present level. After a fall from 6 to 5 it is one too high and
  // comes off, while at level 1 nothing falls and it stays. The armour needs level 1 and stays in
  // both cases.
  play.held('石矛').level = play.data.level;
  play.held('草甲').level = 1;
  for (const name of ['石矛', '草甲']) play.equip(name);
  play.hit();
  expect(session.alertText).toBe(`你死亡了，${price}并自动进行了1次洗点，请重新加点`);
  expect(play.data).toMatchObject(after);
  expect(play.data.weapon === null).toBe(price !== '');
  expect(play.data.armor?.name).toBe('草甲');
});

test('the battle log tells what killed before it tells the death', () => {
  const { play, wolf } = dying();
  // The wolf must not harm him, so that the poison alone is the cause of death.
  wolf.atk = 0;
  addStatus(play.data, getStatus('中毒', { harm: 1e6 }));
  play.hit();
  // The newest line stands first, so the poison below the death means that it was told earlier.
  expect(play.battleLog.slice(0, 2)).toEqual([
    '你死了，死得毫无荣誉可言',
    '你正处于中毒状态，受到1000000点伤害。',
  ]);
});

test('nothing is written for a dead character, its backup neither', async () => {
  const { play } = dying();
  await play.save();
  backupSaved();
  await play.settle();
  // The backup has to exist at this point, or its absence after the death would prove nothing.
  expect(await readRecord('mirenstride-1-backup')).toBeDefined();
  play.hit();
  // This save comes after the death and must not bring the record back: load finds nothing once
  // the game is reloaded.
  await play.save();
  await play.reload();
  expect(await load()).toBe(null);
  expect(await readRecord('mirenstride-1-backup')).toBeUndefined();
});

test('with the last of the mind gone, no difficulty and no mark helps', () => {
  // A maxSan of 0 outweighs both the easy difficulty and the armed mark, each of which saves a
  // life in the tests above and below.
  const { play } = dying({ diff: '简单难度', mark: '神力庇佑', is: { maxSan: 0 } });
  play.hit();
  expect(session.isDie).toBe(true);
  expect(play.log.join()).toContain('你永远地死亡了');
});

/**
 * These lie in the bag in each of the following cases without being armed.
 */
const unused = { 重生十字章: 1, 世界庇佑: 1 };

// At level 5 there are 4 points. 神力庇佑 leaves them alone, 世界庇佑 moves three to consumePoint, giving
// 1 and 3, and costs nothing when the killer is the boss of the world. 命运挽歌 takes coins instead
// and raises reviveNum.
test.each<[string, Scene, Partial<GameData>, string]>([
  ['神力庇佑', {}, { attrPoint: 4 }, '神力保护了你'],
  ['神力庇佑', { race: '墨岩翁' }, {}, '神力保护了你'],
  ['世界庇佑', {}, { attrPoint: 1, consumePoint: 3 }, '但也受到了世界的反噬'],
  ['世界庇佑', { byBoss: true }, { attrPoint: 4, consumePoint: 0 }, '没有被发现'],
  ['世界庇佑', { byBoss: true, race: '墨岩翁' }, { consumePoint: 0 }, '没有被发现'],
  ['命运挽歌', { bag: { 命运硬币: 30 } }, { reviveNum: 1 }, '你成功扭转了自己的命运'],
])('%s gives the life back where it was lost, but no common mount: %o', (mark, scene, after, text) => {
  const { play } = dying({ ...scene, bag: { 石矛: 1, '坐骑：独角兽': 1, ...unused, ...scene.bag }, mark });
  play.equip('坐骑：独角兽');
  const spear = play.equip('石矛');
  play.hit();
  play.wait(1000);
  expect(session.isDie).toBe(false);
  expect(play.data).toMatchObject({
    ...after,
    hp: play.data.maxHp,
    bind: null,
    level: 5,
    battleMonster: null,
    mount: null,
  });
  // The very same piece has to be in hand, not an equal one, so the weapon was neither lost nor
  // replaced.
  expect(play.data.weapon).toBe(spear);
  expect(session.alertText).toContain(text);
});

test('who masters beasts keeps his mount', () => {
  const { play } = dying({ race: '收藏家-御兽宗师', mark: '神力庇佑', bag: { '坐骑：独角兽': 1 } });
  const mount = play.equip('坐骑：独角兽');
  play.hit();
  // The mount, too, is compared by identity. The same unicorn is lost under the same mark in the
  // test above.
  expect([session.isDie, play.data.mount]).toEqual([false, mount]);
});

test('fate wants more each time, and takes nothing in its place', () => {
  // The price rises with each revival: 149 - 25 = 124, then 124 - 50 = 74. The third price is more
  // than 74, so the coins stay untouched and he dies, although he began the game on a dragon that
  // could save a life.
  const play = newGame({ level: 5, bag: { 命运硬币: 149, '坐骑：金龙': 1 } });
  putOn('mount', play.held('坐骑：金龙'));
  const left = [1, 2, 3].map(() => {
    setReviveMark('命运挽歌');
    fallToWolf(play);
    return getNumByBag('命运硬币');
  });
  expect([left, session.isDie]).toEqual([[124, 74, 74], true]);
});

// The first item arms a mark of another name than its own, hence the second column.
test.each([
  ['重生十字章', '神力庇佑'],
  ['世界庇佑', '世界庇佑'],
])('the next %s is used after the armed one is gone, until none is left', (item, mark) => {
  const play = newGame({ bag: { [item]: 3 } });
  // One of the three is used up by hand, which leaves two for the loop: 1, then 0.
  play.use(item);
  play.conf.autoUseFuhuo = true;
  for (const left of [1, 0]) {
    fallToWolf(play);
    // The mark is gone directly after the fall. The next one is armed only while time passes, so
    // both moments are checked.
    expect(play.data.bind).toBe(null);
    play.wait(200);
    expect([play.data.bind?.race, getNumByBag(item), play.asked]).toEqual([mark, left, []]);
  }
  fallToWolf(play);
  play.wait(200);
  expect([play.data.bind, play.asked]).toEqual([null, [`你的背包里没有${item}可以使用了`]]);
});

test('the next myth mount of the kind is ridden where the player wants it, until none is left', () => {
  const name = '坐骑：金龙';
  const play = newGame({ bag: { 石矛: 1, [name]: 3 } });
  // Three dragons for three deaths. The first dies before autoUseFuhuo is set and nothing follows
  // it. The second dies with the option on and the third is mounted by itself. When that one dies
  // too, only the message is left.
  putOn('mount', play.held(name));
  fallToWolf(play);
  expect(play.data.mount).toBe(null);
  putOn('mount', play.held(name));
  play.conf.autoUseFuhuo = true;
  fallToWolf(play);
  expect([play.data.mount, play.asked]).toEqual([play.held(name), []]);
  fallToWolf(play);
  expect([play.data.mount, play.asked]).toEqual([null, [`你的背包里没有${name}可以乘骑了`]]);
});

test('a mark takes the place of another only after a question', () => {
  const play = newGame({ bag: { 重生十字章: 1, 世界庇佑: 1 } });
  play.use('世界庇佑');
  expect(play.asked).toEqual([]);
  // The refusal is lined up for the second item only: the first mark met an empty place and raised
  // no question. After the no, the old mark stays and the cross is not used up.
  play.answer(false);
  play.use('重生十字章');
  expect(play.asked).toHaveLength(1);
  expect([play.data.bind?.race, play.held('重生十字章').quantity]).toEqual(['世界庇佑', 1]);
});

test('under 手动存档 neither mark nor mount, neither her soul nor an easy difficulty saves a life', () => {
  // Four rescues are combined here, each of which saves a life elsewhere in these tests. Only
  // dlcHandSave makes the difference.
  const { play } = dying({
    diff: '简单难度',
    mark: '神力庇佑',
    bag: { '坐骑：金龙': 1 },
    is: { dlcHandSave: true },
  });
  putOn('mount', play.held('坐骑：金龙'));
  addStatus(play.data, getStatus('灵魂守护'));
  play.hit();
  expect(session.isDie).toBe(true);
});

test('a marked soul rises as one of the undead, at level 1 and with what they begin with', () => {
  const { play } = dying({ level: 40, mark: '亡灵族', bag: { 石矛: 1, '坐骑：狮鹫': 1 } });
  play.equip('石矛');
  play.equip('坐骑：狮鹫');
  // A defProp left from the old life must not reach the new one: reduceHart is expected to be 0
  // below.
  play.data.patriarchEnchantArmor = createPiece({ name: '石矛', defProp: 0.2 });
  // A place other than [10, 10], so that the return to it can be seen.
  play.data.location = [3, 3];
  play.hit();
  play.wait(100);
  const { race, level, exp, weapon, location, changeRace, hp, maxHp } = play.data;
  expect([race.name, level, exp, weapon, changeRace]).toEqual(['亡灵族', 1, 0, null, true]);
  expect(location).toEqual([10, 10]);
  expect(hp).toBe(maxHp);
  expect(play.data.reduceHart).toBe(0);
  expect(play.data.bag.some((piece) => piece.name === '石矛')).toBe(false);
  expect(play.conf.races).toContain('亡灵族');
  expect(session.alertText).toMatch(/重新站了起来。$/);
});

// Both end as a 巫妖. The human starts again at level 1 with a soul shard in place of his things,
// whereas the one who already was a 巫妖 keeps level 5 and his spear.
test.each([
  ['a soul', '巫妖', '人类', 1, ['灵魂碎片']],
  ['a lich', '巫妖命匣', '巫妖', 5, ['石矛']],
])('%s wakes where it was marked, in whatever world', (_, mark, race, level, bag) => {
  const { play } = dying({ race, mark, bag: { 石矛: 1 } });
  const { data } = play;
  // The mark points to a second world, which has to exist before the blow, along with a map for
  // each tier.
  data.worlds.push({ ...data.world, name: '地底', prePoint: [0, 0] });
  data.maps = mapConfig.map(([map]) => map);
  // Replaces the mark set by dying, which was made in the first world, with one at [3, 3] in the
  // second.
  data.bind = { index: 1, location: [3, 3], race: mark };
  play.hit();
  expect(data).toMatchObject({ race: { name: '巫妖' }, level, worldIndex: 1, location: [3, 3] });
  expect(data.bag.map(({ name }) => name)).toEqual(bag);
});

test('what the last blow has earned outlives the character', () => {
  const { play } = dying();
  // The fortune is set after the fight has begun, so the achievement for it can only come with the
  // fatal exchange. It is read from conf, because the character is dead by then.
  play.data.gold = 100_000_000;
  play.hit();
  expect(session.isDie).toBe(true);
  expect(play.conf.achievement).toHaveLength(1);
});

test('a challenger saved by the world loses all else, but can live on', () => {
  // He had been awake for long, of which a 墨岩翁 would die on the way to his bed; in the dark anybody would.
  const { play } = dying({
    race: '墨岩翁',
    mark: '世界庇佑',
    bag: { 石矛: 1 },
    is: { sleepTime: 0, dlcKeepDark: true },
  });
  const { data } = play;
  // He dies in the second world and has to come back in the first. world and worldIndex are
  // changed together, as they describe the same place.
  data.world.nextPoint = [1, 1];
  data.worlds.push({ ...data.world, name: '地底' });
  Object.assign(data, { worldIndex: 1, world: data.worlds[1] });
  play.hit();
  expect(data).toMatchObject({ weapon: null, level: 1, exp: 0, bind: null, worldIndex: 0 });
  // He gets five separate torches and nothing else. The spear is neither in his hand nor in the
  // bag.
  expect(data.bag.map(({ name }) => name)).toEqual(Array(5).fill('火把'));
  // The time of his last sleep moves up to the present game time. With the 0 from the scene he
  // would still count as awake for long.
  expect(data.sleepTime).toBe(data.date.getTime());
  expect(session.isDie).toBe(false);
});

test('a spider saved by the world has lost the monster that it lived in', () => {
  const play = newGame({ race: '操脑蛛', level: 9 });
  // Merely meeting the wolf gives the spider its body, without a blow. That is why the second wolf
  // is needed to kill it.
  play.fight('狼');
  expect(play.data.control?.name).toBe('狼');
  setReviveMark('世界庇佑');
  fallToWolf(play);
  // Without a body the values are those of the race itself, so life and attack are compared with
  // the race and not with fixed numbers.
  const { hp, atk } = play.data.race;
  expect(play.data).toMatchObject({ control: null, hp, maxHp: hp, atk, consumePoint: 3 });
  expect(session.alertText).toContain('你操控的怪物无法复活');
});

test('a box is set up for who can return to it: not under 手动存档, and at home rather than in a dungeon', () => {
  const play = newGame({
    race: '巫妖',
    bag: { '技能石：制造命匣': 2 },
    is: { attrPoint: 1, dlcHandSave: true },
  });
  play.use('技能石：制造命匣');
  // The refused use arms nothing and leaves the single point unspent, which the second use still
  // needs.
  expect([play.data.bind, play.data.attrPoint]).toEqual([null, 1]);
  play.data.dlcHandSave = false;
  // Home lies away from the place where he enters the dungeon, so [4, 4] can only be the home.
  play.data.world.home.location = [4, 4];
  toDungeon('深渊');
  play.use('技能石：制造命匣');
  expect(play.data.bind?.location).toEqual([4, 4]);
});

// Quality 4 is the lowest that gives its life for the rider. The mount is lost either way and
// doesn't return to the bag, which stays empty.
test.each([
  [3, false],
  [4, true],
])('a mount of quality %i dies; its rider lives: %s', (quality, lives) => {
  const { play } = dying({ bag: { '坐骑：独角兽': 1 } });
  const mount = play.held('坐骑：独角兽');
  mount.quality = quality;
  putOn('mount', mount);
  play.hit();
  expect(play.data.mount).toBe(null);
  expect(play.data.bag).toEqual([]);
  expect(session.isDie).toBe(!lives);
});

test('who goes up with the enemy dies once, and no time passes until he is on his feet', () => {
  const { play, wolf } = dying({ diff: '简单难度', bag: { 魔晶炸药: 1 }, is: { hp: 1, def: 0 } });
  const { date } = play.data;
  // Thrower and wolf both have one point of life and no defence, so the same explosion kills both.
  // A consumePoint of 1 and one line in the death log show that the price of the easy difficulty
  // was paid once.
  Object.assign(wolf, { hp: 1, def: 0 });
  throwAtk(play.held('魔晶炸药').id);
  play.wait(1000);
  expect(play.data).toMatchObject({ killedMonster: { 狼: 1 }, consumePoint: 1, date });
  expect(play.conf.dieLog).toHaveLength(1);
});

// A kill and a death fall together here. The lord of death begins with 300 souls and ends with 1:
// the rescue takes 300, as the later test with 700 souls shows, and the victory still counts.
test.each<[string, Scene, string, Partial<GameData>]>([
  ['a status that refuses death', {}, '不灭', { hp: 1 }],
  ['the guard of her soul', {}, '灵魂守护', {}],
  ['a lord of death', { race: '巫妖-死亡主宰', is: { soul: 300 } }, '', { soul: 1 }],
  ['an amulet', { bag: { '护身符：超越灵魂': 1 } }, '', {}],
])('who falls with his enemy has won, and lives by %s', (_, scene, status, after) => {
  const { play, wolf } = dying({ ...scene, bag: { ...scene.bag, 魔晶炸药: 1 } });
  if (status) addStatus(play.data, getStatus(status, { keep: true }));
  Object.assign(play.data, { hp: 1, def: 0 });
  Object.assign(wolf, { hp: 1, def: 0 });
  throwAtk(play.held('魔晶炸药').id);
  play.wait(1000);
  expect(play.asked).toEqual([]);
  expect(session.isDie).toBe(false);
  expect(play.data).toMatchObject({ battleMonster: null, killedMonster: { 狼: 1 }, ...after });
  expect(play.data.hp).toBeGreaterThan(0);
});

test.each<[string, string | null, string, number]>([
  ['技能石：启动备用模式', '坐骑：伐木机器人', '你自己会被炸死，是否确认引爆？', 6000],
  ['技能石：地精万岁', '坐骑：载弹机器人', '你自己会被炸死，是否确认引爆？', 1e7],
  ['技能石：月金轮', null, '月金轮的耐久不足，强行驱动将导致死亡，是否继续？', 100],
])('%s asks first where it would kill its user, and a no costs nothing', (item, mount, question, harm) => {
  // Each item needs its own race, and the first two also a certain mount. Spreading a null mount
  // into the bag adds nothing.
  const race = item.endsWith('月金轮') ? '地球人-蜀山' : '地精';
  const bag = { [item]: 1, 月金轮: 1, ...(mount && { [mount]: 1 }) };
  const { data, held, equip, fight, answer, asked } = newGame({ race, bag, here: Array(10).fill('狼') });
  if (mount) equip(mount).yzd = true;
  held('月金轮').endurance = 1;
  const { id, isWeapon } = held(item);
  // The weapon can only be used in a battle, so an enemy is needed. It has no attack and too much
  // life to fall, which leaves the user's own item as the only danger.
  if (isWeapon) fight('狼', { hp: 1e9, maxHp: 1e9, atk: 0 });
  const act = isWeapon ? battleClickWeapon : useItem;
  // Life equals the harm exactly, the highest value at which the act still kills. One point more,
  // set further down, leaves him at 1 and no question is asked.
  Object.assign(data, { hp: harm, maxHp: harm, def: 0 });
  // A deep copy, as the act changes data in place. Comparing the whole record shows that neither
  // item, mount nor endurance was spent after the no.
  const before = structuredClone(data);
  answer(false);
  act(id);
  expect(asked).toEqual([question]);
  expect(data).toEqual(before);
  Object.assign(data, { hp: harm + 1, maxHp: harm + 1 });
  act(id);
  expect(asked).toHaveLength(1);
  expect(session.isDie).toBe(false);
});

// The two values lie on either side of 300: with 301 the robot takes the blast for its rider, with
// 299 the rider, who has one point of life, dies.
test.each([
  [301, false],
  [299, true],
])('a robot with %i points keeps off what a bomb does to its thrower, who dies: %s', (endurance, dies) => {
  const { play, wolf } = dying({ bag: { 飓风炸药: 1, '坐骑：伐木机器人': 1 } });
  play.equip('坐骑：伐木机器人').endurance = endurance;
  Object.assign(play.data, { hp: 1, def: 0 });
  wolf.atk = 0;
  throwAtk(play.held('飓风炸药').id);
  expect(session.isDie).toBe(dies);
});

test('who blows himself up in an endless dungeon only ends the visit', () => {
  const { play } = dying({ bag: { 飓风炸药: 1 }, is: { inDungeon: true, hp: 1, def: 0 } });
  // Both are set for this visit: inDungeon in the scene and the world's name here. The name goes
  // into a copy, so the entry in the list of worlds keeps its own.
  play.data.world = { ...play.data.world, name: '自制' };
  throwAtk(play.held('飓风炸药').id);
  expect(session.isDie).toBe(false);
});

test('her soul guards also those to whom a curse has left hardly any life', () => {
  const { play, wolf } = dying();
  addStatus(play.data, getStatus('灵魂守护'));
  // Half of 1 is cut to 0, which would be death. The guard therefore leaves at least 1, and is
  // used up all the same.
  play.data.maxHp = 1;
  play.hit();
  expect(play.data).toMatchObject({ hp: 1, battleMonster: wolf, status: [] });
});

test('what saves within a battle lets it go on, once', () => {
  // Each rescue costs 300: 700 - 300 = 400. That would pay for a second one, yet the second blow
  // kills, because the rescue works once in a battle.
  const { play, wolf } = dying({ race: '巫妖-死亡主宰', is: { soul: 700 } });
  play.hit();
  expect(play.data.soul).toBe(400);
  expect(play.data.hp).toBe(play.data.maxHp);
  expect(play.conf.dieLog).toEqual([]);
  expect(play.data.battleMonster).toBe(wolf);
  play.hit();
  expect(session.isDie).toBe(true);
});

test('her soul protects once, and leaves half of the life', () => {
  const { play, wolf } = dying();
  addStatus(play.data, getStatus('灵魂守护'));
  play.hit();
  // Half of the maximum, cut to a whole number. The battle goes on against the same wolf.
  expect(play.data).toMatchObject({ hp: Math.trunc(play.data.maxHp / 2), battleMonster: wolf });
  play.hit();
  expect(session.isDie).toBe(true);
});

test('statuses refuse death on both sides', () => {
  const { play, wolf } = dying({ is: { atk: 1e6, evil: -50 } });
  addStatus(play.data, getStatus('不灭'));
  addStatus(wolf, getStatus('亡者之躯'));
  wolf.def = 10;
  play.hit();
  // The wolf returns with half of its 1000, loses its defence and the status with it. So the next
  // blow can end the fight.
  expect(wolf).toMatchObject({ hp: 500, def: 0, status: [] });
  expect(play.data.hp).toBe(1);
  expect(play.battleLog).toContain('不灭让你抗拒了死亡的到来');
  expect(play.battleLog).toContain('狼因为【亡者之躯】状态复活了，并恢复了500HP');
  play.hit();
  expect(play.data.battleMonster).toBe(null);
});

test('what kills while a death is decided kills nobody twice, and opens no battle', () => {
  const play = newGame();
  // Stands for a death that is still being decided. Meanwhile die reports true without doing more,
  // and a new fight isn't opened.
  session.dying = true;
  expect(die('狼杀死了你')).toBe(true);
  expect(play.fight('狼')).toBe(null);
  // session is shared with the tests that follow, so the flag has to be cleared. The battle end
  // then finds no death to carry out, and life is still full.
  session.dying = false;
  battleEnd();
  expect(play.data.hp).toBe(play.data.maxHp);
});

test('how he was revived is told last, and stands in the log when a fight has hidden it', () => {
  const { play } = dying({ mark: '世界庇佑' });
  play.conf.mythMsg = true;
  // A myth monster on the spot where he stands, with its message switched on, competes for the
  // same window. The text about the revival must be the one that is left.
  play.data.world.mythMonster = [{ name: '狼', location: [10, 10], day: '', deathTime: null }];
  play.hit();
  const text = '你窃取了世界之力，虽然完美复活了，但也受到了世界的反噬。';
  expect(session.alertText).toBe(text);
  play.fight('狼');
  // The new fight closes the window, so from then on the text can only be read in the log.
  expect(isOpen('alert-win')).toBe(false);
  expect(play.log).toContain(text);
});
