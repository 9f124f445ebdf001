/*
 * Checks how monsters are built for a fight, how they grow with playthroughs, curses and deities,
 * which skills and goods they use and what they leave behind. Most tests start a new game, line up
 * the outcomes of chance with `deal` and `draw`, then build a monster and compare exact numbers.
 * The numbers are used in the order in which the code rolls, so an added or moved roll in the code
 * shifts those after it. `face` and `suffer` prepare a fight for the skill tests, where monsterAtk
 * plays the enemy's turn and checkUseSkill tells what it would choose.
 */
import { describe, expect, test } from 'vitest';
import { clearForBattle } from '../src/battle/state';
import { addStatus, getStatuNum, getStatus, hasStatus } from '../src/battle/status';
import { monsterAtk } from '../src/battle/turn';
import { battleWin } from '../src/battle/win';
import type { Difficulty } from '../src/core/record';
import { session } from '../src/core/session';
import {
  allMapList,
  mapConfig,
  monsterCfgs,
  monsterSkillMapping,
  monsterSkills,
  terrainArray,
  terrainElements,
} from '../src/core/tables';
import { addItem, getNumByBag } from '../src/items/bag';
import { selectEquip } from '../src/items/equip';
import { getDistortedMonster } from '../src/monsters/distortion';
import { createBattleMonster } from '../src/monsters/factory';
import { getNpcRandomMonster } from '../src/monsters/pick';
import { createBattleNpc } from '../src/monsters/residents';
import { renderMonster } from '../src/monsters/scaling';
import { checkUseSkill, getMonsterSkillList, useStartMonsterSkill } from '../src/monsters/skills';
import type { RegionPack } from '../src/regions/types';
import type { Npc } from '../src/residents/types';
import { terrains } from '../src/world/rows/terrains';
import { fitsLevels } from '../src/world/spawn';
import type { TerrainRow } from '../src/world/types';
import { newGame } from './game';

/**
 * Loads each module in the folder and gathers all its exports, so a new region file is checked
 * without being listed here.
 */
const regions = Object.values(
  import.meta.glob<Record<string, RegionPack>>('../src/regions/rows/*.ts', { eager: true }),
).flatMap((file) => Object.values(file));

test('what prowls on a terrain has a row, and whatever monsters use is a skill', () => {
  newGame();
  const places = [terrains, ...regions.map(({ terrainElements }) => terrainElements)].flatMap(Object.values);
  const prowling = places.flatMap(({ monster }: TerrainRow) => Object.keys(monster));
  // Offenders are collected before the comparison, so that a failure names all of them and not
  // just the first.
  const unknown = prowling.filter((name) => !monsterCfgs.has(name));
  expect(unknown, 'on a terrain, but in no table of monsters').toEqual([]);
  const skills = [...monsterSkillMapping].flatMap(([monster, names]) =>
    names.filter((name) => !monsterSkills.has(name)).map((name) => `${monster}: ${name}`),
  );
  expect(skills, 'skills without a row').toEqual([]);
});

test('each monster can be met: on a terrain of a map that has its level, or where something calls it', () => {
  newGame().wait(1000);
  // The terrain table is left out of the text because it lists monsters by name, and each of them
  // would then seem to be called from somewhere.
  const sources = import.meta.glob<string>(['../src/**/*.ts', '!../src/world/rows/terrains.ts'], {
    query: '?raw',
    import: 'default',
    eager: true,
  });
  const game = Object.values(sources).join('\n');
  const met = new Set<string>();
  for (const [terrain, { monster }] of terrainElements) {
    // Maps on which this terrain occurs. An empty list means that no level can rule a monster out.
    const maps = [...allMapList.values()].filter(({ name }) => terrainArray.get(name)?.includes(terrain));
    for (const [name, row] of Object.entries(monster)) {
      // Dungeons lie on no map, and take whoever is there.
      if (!maps.length || maps.some(({ level }) => fitsLevels(row, level))) met.add(name);
    }
  }
  // Splitting gives one piece more than there are occurrences, so more than 2 pieces means at
  // least two mentions: one for the monster's own row and one for a place that uses it.
  const isCalled = (name: string) => game.split(name).length > 2;
  const unmet = [...monsterCfgs].filter(([name, { isNpc }]) => !isNpc && !met.has(name) && !isCalled(name));
  expect(
    unmet.map(([name]) => name),
    'nobody ever meets them: `world/rows/terrains.ts` puts them on no terrain of a map of their level',
  ).toEqual([]);
});

/**
 * Dealt where a chance has to fail, as 1 is dealt where it has to succeed.
 */
const nobody = 100;
/**
 * Gives the least and greatest number of a drop, or undefined when the monster doesn't carry it,
 * which tests also use to prove that a reward is absent.
 */
const dropOf = (monster: ReturnType<typeof createBattleMonster>, name: string) => {
  const found = monster.items.find((item) => item.name === name);
  return found && [found.minNum, found.maxNum];
};

test('a mutation, angry deities and the armed curse strengthen a monster one after another', () => {
  const play = newGame({
    is: {
      deitys: { 水之女神: { godFavor: -1000, belief: 0 }, 狩猎之神: { godFavor: -1100, belief: 0 } },
      mythCurse: true,
    },
  });
  play.deal(nobody, 10); // no distortion, but a mutation
  play.draw(0, 0); // 锋利, as weak as can be
  const wolf = createBattleMonster('狼');
  expect(wolf.showName).toBe('诅咒·神罚·锋利·狼');
  // The additions come before the curse multiplies. The deities add 150 hit points, 6 attack and 3
  // defence, the affix adds 2 attack; then hit points are multiplied by 5 and the rest by 2: 170 *
  // 5 = 850, 13 * 2 = 26, 4 * 2 = 8. Each step also puts its word in front of the name, so the
  // curse, which comes last, is read first.
  expect(wolf).toMatchObject({ hp: (20 + 150) * 5, atk: (5 + 2 + 6) * 2, def: (1 + 3) * 2, variation: true });
  expect(wolf.startAttrs).toEqual({ maxHp: 850, atk: 26, def: 8, atkSpd: 3 });
  expect(dropOf(wolf, '肉')).toEqual([6, 7]);
  expect(dropOf(wolf, '图纸：兽皮甲')).toEqual([5, 6]);
  expect(dropOf(wolf, '牵引卷轴')).toEqual([-18, 1]);
  expect(dropOf(wolf, '神话之力')).toEqual([1, 1]);

  // The first wolf has used up the curse, though it was never fought. What remains is the anger of
  // the deities: 20 + 150 = 170.
  play.deal(nobody, nobody);
  expect(createBattleMonster('狼')).toMatchObject({ showName: '神罚·狼', hp: 170 });
  play.data.world.finalBoss = '狼';
  // The same roll of 10 made the first wolf mutate. As the final boss of the world it doesn't.
  play.deal(nobody, 10);
  expect(createBattleMonster('狼')).toMatchObject({ showName: '神罚·狼', variation: false });
});

test('once the last god is beaten, all monsters are stronger, unless an Old God takes an interest', () => {
  const play = newGame({ is: { order: 2 } });
  const { data } = play;
  // Lines up the same rolls before each wolf, so that a difference between two results can come
  // only from the changed data.
  const meet = () => {
    play.draw(0, 0);
    play.deal(nobody, nobody);
    const { hp, atk, def } = createBattleMonster('狼');
    return { hp, atk, def };
  };
  // The first one builds what strengthens all others.
  meet();
  const { hp, atk, def } = meet();
  data.passAll = true;
  expect(meet()).toEqual({ hp: hp + 50 * 1991, atk: atk + 2 * 1991, def: def + 1991 });
  // Interest without belief is enough to cancel the whole bonus: the wolf is back at the numbers
  // from before passAll.
  data.cthulhuData.gods.克苏鲁 = { interest: 20, belief: false, summon: null };
  expect(meet()).toEqual({ hp, atk, def });
});

test('a deity that hates the player comes itself, but no deity or curse reaches a controlled monster', () => {
  const play = newGame({ is: { deitys: { 水之女神: { godFavor: -10_000, belief: 0 } }, mythCurse: true } });
  // At -10,000 the deity takes the wolf's place, where -1000 in the test above only made the wolf
  // stronger. It has no startAttrs.
  expect(createBattleMonster('狼')).toMatchObject({ name: '水之女神', maxHp: 500_000_000, startAttrs: null });
  play.deal(nobody);
  expect(createBattleMonster('狼', { isControl: true })).toMatchObject({ name: '狼', hp: 20 });
  // Neither the deity nor the controlled wolf has used up the curse, so it still waits for a
  // monster that it can strike.
  expect(play.data.mythCurse).toBe(true);
});

test('later playthroughs add the strongest monster of the tier and an affix each', () => {
  const play = newGame({ is: { order: 2 } });
  // Rewrites the rows of monsterCfgs themselves, so the rows have to be read after this call.
  renderMonster();
  // The level rises by 90, from 3 to 93, and the added experience is ten for each level: 930. The
  // elite below gets fifty for each of its 100 levels: 5000.
  expect(monsterCfgs.row('狼')).toMatchObject({ level: 93, exp: 10 + 930 });
  expect(monsterCfgs.row('哥布林巨人')).toMatchObject({ level: 100, exp: 60 + 5000 });
  expect(monsterCfgs.row('无害小动物').level).toBe(90);
  expect(monsterCfgs.row('剑士').level).toBe(9 * 90);

  play.deal(nobody); // 黑暗亚龙 as it was before doesn't mutate
  play.draw(0, 0); // 锋利: 65 to 120 at level 93
  play.deal(nobody, nobody);
  const wolf = createBattleMonster('狼');
  expect(wolf).toMatchObject({ showName: '狼[+1]', affixes: { 锋利: 1 }, level: 93 });
  // Three sources add up: the wolf's own numbers, the strongest monster of the tier with 30,000,
  // 600 and 300, and the affix with 65, which goes to attack alone.
  expect(wolf).toMatchObject({ hp: 20 + 30_000, atk: 5 + 600 + 65, def: 1 + 300 });

  play.deal(nobody);
  // With order 1 the wolf is as it was before renderMonster: level 3, 20 hit points and no affix
  // in its name.
  expect(createBattleMonster('狼', { isControl: true, order: 1 })).toMatchObject({
    showName: null,
    level: 3,
    hp: 20,
  });
});

// On the harder settings experience follows the level instead of the row: 3 * 5 = 15 for the wolf,
// and 10 * 5 = 50, times 5 again, for the elite. In the second playthrough the raised levels 93
// and 100 count.
test.each<[Difficulty, number, number, number]>([
  ['正常难度', 1, 10, 60],
  ['扩展难度', 1, 3 * 5, 10 * 5 * 5],
  ['硬核难度', 2, 93 * 15, 100 * 15 * 5],
])('on %s, playthrough %i, a wolf gives %i experience and an elite %i', (diff, order, ...exp) => {
  newGame({ diff, is: { order } });
  renderMonster();
  expect(['狼', '哥布林巨人'].map((name) => monsterCfgs.row(name).exp)).toEqual(exp);
});

test("in the logs too, a tap on an enemy's mark lists its affixes", () => {
  const play = newGame({ is: { atk: 1000 } });
  // The number in the mark is the sum of the affix levels: 1 + 2 = 3. One hit point makes the
  // first blow the last, so the line of victory is written too.
  play.fight('狼', { showName: '狼[+3]', affixes: { 锋利: 1, 坚韧: 2 }, hp: 1 });
  play.hit();
  const mark = 'data-list="锋利1·坚韧2">[+3]</a>';
  // Both stored logs keep the link with its list, while play.log below shows the same name as bare
  // text.
  expect(session.bodyLog.join()).toContain(mark);
  expect(session.newBattleLog?.join()).toContain(mark);
  expect(play.log.join()).toContain('你战胜了狼[+3]，');
});

// At 0.05 for each level, the rate of the next test, 1.1 means a wolf two levels above the crow.
// Against a crow of level 373 the rate stays at 1.
test.each([
  [361, 1.1],
  [373, 1],
])('a crow of level %i meets wolves %f times as strong, in whatever playthrough', (level, rate) => {
  const meet = (race: string) => {
    newGame({ race, level, is: { order: 5 } });
    renderMonster();
    return createBattleMonster('狼').hp;
  };
  expect(meet('栖鸦')).toBe(Math.trunc(meet('人类') * rate));
});

test('a distorted monster rises against a crow as a whole, not in its parts', () => {
  const meet = (race: string) => {
    const play = newGame({ race, level: 1, is: { worldReallyNum: 100 } });
    play.deal(1);
    return createBattleMonster('哥布林巨人');
  };
  const [facesCrow, usual] = [meet('栖鸦'), meet('人类')];
  // The comparison below makes sense only if both games merged the same monsters, so this is
  // checked first.
  expect(facesCrow.distortedObjs).toEqual(usual.distortedObjs);
  // Uses the level of the merged monster, and rounds down once at the end. Strengthening each part
  // by its own level, or rounding each, could give another sum.
  const rate = 1 + 0.05 * (usual.level - 1);
  expect([facesCrow.hp, facesCrow.atk]).toEqual([Math.trunc(usual.hp * rate), Math.trunc(usual.atk * rate)]);
});

// At level 3 the wolf counts twice: 20 becomes 40, 5 becomes 10, 1 becomes 2, and 10 experience
// becomes 20. The deity hates the player enough to come itself elsewhere, but here the wolf keeps
// its place, and it drops nothing.
test('an endless dungeon adds half a monster for each of its levels, and nothing else', () => {
  const play = newGame({ is: { deitys: { 水之女神: { godFavor: -10_000, belief: 0 } } } });
  play.data.world.name = '后院';
  play.data.dungeonLevel = 3;
  expect(createBattleMonster('狼')).toMatchObject({
    name: '狼',
    hp: 40,
    atk: 10,
    def: 2,
    exp: 20,
    items: [],
  });
});

test('a real world merges monsters: their strength, tags and skills', () => {
  const play = newGame({ is: { worldReallyNum: 100 } });
  play.deal(1);
  const monster = createBattleMonster('哥布林巨人');
  expect(monster.distorted).toBe(true);
  const parts = monster.distortedObjs ?? [];
  expect(parts[0]).toBe('哥布林巨人');
  // Parts may share tags; the merged list must hold each of them once.
  expect(new Set(monster.tags).size).toBe(monster.tags.length);
  for (const part of parts) {
    expect(monster.tags).toEqual(expect.arrayContaining(monsterCfgs.row(part).tags));
    expect(getMonsterSkillList(monster)).toEqual(expect.arrayContaining(getMonsterSkillList(part)));
  }
  // Only a lower bound: what the merged monster gains depends on the partners it got.
  expect(monster.hp).toBeGreaterThanOrEqual(250 + 2);
  // The name is put together from 3 to 6 characters, none of which comes from outside the names of
  // the parts.
  expect(monster.showName).toMatch(new RegExp(`^[${parts.join('')}]{3,6}$`));
});

test('the distorted form starts from what the monster was before the fight, and shocks no scholar', () => {
  const play = newGame();
  play.deal(nobody, nobody);
  const monster = createBattleMonster('哥布林英雄');
  // Ruins the current numbers on purpose. Had the new form been worked out from these, 375 hit
  // points and 55 attack would be out of reach.
  Object.assign(monster, { hp: 0, atk: 1, def: 0, maxHp: 10 });
  play.data.battleMonster = monster;
  play.data.san = 100;
  play.draw(0, 0, 0);
  play.deal(nobody);
  getDistortedMonster();
  expect(monster).toMatchObject({
    showName: '扭曲的哥布林英雄',
    hp: 375,
    maxHp: 375,
    atk: 25 + 30,
    def: 5 + 15,
  });
  expect(play.data.san).toBe(97);
  // With a greatest sanity of 0 the sight costs nothing, while the first change took 3 points.
  play.data.maxSan = 0;
  getDistortedMonster();
  expect(play.data.san).toBe(97);
});

// In the second playthrough a roll of 5 still wins and 6 doesn't; in the fifth 20 wins as well.
// This fits a chance of 5 for each playthrough after the first.
test.each([
  [2, 5, 1],
  [2, 6, 0],
  [5, 20, 1],
])('in playthrough %i, at a draw of %i, a distorted monster drops %i notes', (order, draw, notes) => {
  const play = newGame({ is: { order } });
  play.fight('狼', { distorted: true, items: [] });
  play.deal(draw);
  battleWin();
  expect(getNumByBag('旧日笔记')).toBe(notes);
});

// The weapon is rolled for before the armor, so the armor case has to fail one more chance first.
test.each([
  ['weapon', '持有武器', [1], 31, 41],
  ['armor', '穿戴护甲', [nobody, 1], 33, 43],
] as const)(
  'the %s of an armed monster is near its level and strengthens it',
  (slot, status, draws, least, most) => {
    const play = newGame({ level: 90, is: { dlcMonsterEquip: true } });
    play.deal(nobody, ...draws);
    const monster = createBattleMonster('幽魂');
    const { atk, def } = monsterCfgs.row('幽魂');
    const piece = monster[slot]!;
    // The status list is compared as a whole: a monster armed in one slot has the one status that
    // belongs to it.
    expect(monster).toMatchObject({ atk: atk + piece.atk, def: def + piece.def, status: [{ name: status }] });
    expect(piece.level).toBeGreaterThanOrEqual(least);
    expect(piece.level).toBeLessThanOrEqual(most);
  },
);

/**
 * Puts the player before an unchanged monster: both chances fail, so its numbers and skills are
 * those of its row.
 */
function face(name: string) {
  const play = newGame();
  play.deal(nobody, nobody);
  play.data.battleMonster = createBattleMonster(name);
  clearForBattle();
  return { play, enemy: play.data.battleMonster };
}

test('asking what a monster would do spends nothing', () => {
  face('哨塔射手');
  // Without isUsed the call only looks. The next one still finds the skill and uses it up, and the
  // third gets null. The strength of the shot is three times the attack of 450.
  expect(checkUseSkill()?.name).toBe('狙击');
  expect(checkUseSkill({ isUsed: true })).toMatchObject({ name: '狙击', num: 450 * 3 });
  expect(checkUseSkill({ isUsed: true })).toBeNull();
});

test('higher priorities are tried first, and skills of later playthroughs wait', () => {
  const { play, enemy } = face('死亡骑士');
  enemy.hp = 100;
  expect(checkUseSkill({ isUsed: true })?.name).toBe('绝命冲锋');
  // The skill now belongs to the second playthrough while the game is in the first, so it is
  // passed over. The switch below lifts that limit without changing the row.
  monsterSkills.row('绝命冲锋').order = 2;
  expect(checkUseSkill({ isUsed: true })).toBeNull();
  play.data.dlcMonsterAllSkill = true;
  expect(checkUseSkill({ isUsed: true })?.name).toBe('绝命冲锋');
});

/** A fight in which the enemy moves next; nothing but its skills can happen. */
function suffer(name: string, enemyHp = 1) {
  const { play, enemy } = face(name);
  // No defence and a million hit points let the player survive even the heaviest blow, and let the
  // tests read damage straight from what is missing.
  Object.assign(play.data, { hp: 1_000_000, maxHp: 1_000_000, san: 100, def: 0 });
  // enemyHp is a share of the maximum, so that a test can bring the enemy below the point at which
  // a skill wakes. It is rounded down because hit points are whole numbers.
  enemy.hp = Math.trunc(enemy.maxHp * enemyHp);
  return { play, enemy, player: play.data };
}
const first = 0; // the lowest number of any roll: every chance is taken
const middle = 0.5;

test('skills strike, heal and change both sides', () => {
  const titan = suffer('血肉幽灵船');
  titan.play.draw(first, middle);
  monsterAtk();
  expect(titan.player.maxHp).toBe(1_000_000 - 70);

  // The fight starts at 40 percent of 180,000. Doubling the maximum gives 360,000, and the healing
  // fills all of it.
  const lord = suffer('深渊领主', 0.4);
  monsterAtk();
  expect(lord.enemy).toMatchObject({ showName: '深渊降临·深渊领主', hp: 360_000, maxHp: 360_000 });
  expect(lord.play.battleLog.join()).toContain(
    '深渊降临·深渊领主使用了深渊降临，生命上限翻倍，并恢复所有生命值。',
  );

  const fish = suffer('巨神飞鱼');
  fish.play.draw(0.99, middle);
  monsterAtk();
  expect(fish.enemy).toMatchObject({ atk: 25, def: 13 });
  expect(fish.play.battleLog.join()).toContain('巨神飞鱼对你使用了世界之力，造成15点伤害');

  const earth = suffer('大地之神', 0.5);
  // Added to see it removed: the same turn heals 80,000, a fifth of the maximum of 400,000, and
  // ends this status long before its 99 run out.
  addStatus(earth.player, getStatus('丢失目标', { num: 99 }));
  monsterAtk();
  expect(earth.enemy.hp).toBe(200_000 + 80_000);
  expect(hasStatus(earth.player, '丢失目标')).toBe(false);

  const god = suffer('创世神');
  monsterAtk();
  monsterAtk();
  // The second blow is twice as strong as the first, so the two turns take 50,000 and then
  // 100,000.
  expect(god.player.hp).toBe(1_000_000 - 50_000 - 100_000);

  const sleeper = suffer('旧日支配者·克苏鲁');
  sleeper.player.level = 300;
  monsterAtk();
  expect(sleeper.player.level).toBe(100);
});

test('a thief hides, strikes three times while its victim is down, and finishes the game', () => {
  const { play, enemy } = suffer('盗贼');
  Object.assign(enemy, { hp: 10, maxHp: 10, atk: 100 });
  // The log has its newest line first, so the lists below read backwards in time. The pattern
  // takes names of exactly two characters; other lines give undefined and are filtered out.
  const skills = () => play.battleLog.map((line) => /使用了(..)，/.exec(line)?.[1]).filter(Boolean);
  monsterAtk();
  expect(skills()).toEqual(['隐匿']);
  monsterAtk();
  // A single turn added three skills here: 闷棍 first, then 断筋 and 割喉.
  expect(skills()).toEqual(['割喉', '断筋', '闷棍', '隐匿']);
  monsterAtk();
  monsterAtk();
  // The third turn brought 背刺, and the fourth began the round again with 隐匿.
  expect(skills().slice(0, 2)).toEqual(['隐匿', '背刺']);
});

test('a seal leaves only what stands for the plain attack', () => {
  const { enemy } = suffer('草木之神');
  // The seal is laid on the enemy, not on the player. Null, as for the second god below, means
  // that no skill is left to choose.
  addStatus(enemy, getStatus('封印'));
  expect(checkUseSkill({ isUsed: true })?.name).toBe('根系缠绕');
  const { enemy: god } = suffer('创世神');
  addStatus(god, getStatus('封印'));
  expect(checkUseSkill({ isUsed: true })).toBeNull();
});

test('the great shatter breaks what is worn, and the broken stays in the bag, also after a change of sets', () => {
  const { play, player } = suffer('龙巫妖');
  addItem('石矛');
  play.equip('石矛');
  play.draw(first, middle);
  monsterAtk();
  expect(player.weapon).toBeNull();
  expect(player.bag.find((piece) => piece.name === '石矛')?.endurance).toBe(0);
  // Goes to the other set and back, because returning to a set puts on what it remembers. The
  // broken spear must not come back that way.
  selectEquip(1);
  selectEquip(0);
  expect(player.weapon).toBeNull();
});

test('a tag brings a skill behind the monster’s own; most wait for the second playthrough', () => {
  const { play, enemy } = suffer('雷角马');
  // The list can be asked for by name as well as for a built monster. The monster's own skills
  // come first, those from its tags after them.
  expect(getMonsterSkillList('扭曲邪物')).toEqual(['腐蚀', '生命污染']);
  expect(getMonsterSkillList('兽人酋长')).toEqual(['横扫', '战斗智慧', '狂化']);
  play.deal(1);
  expect(checkUseSkill({ isUsed: true })).toBeNull();
  play.data.dlcMonsterAllSkill = true;
  expect(checkUseSkill({ isUsed: true })).toMatchObject({ name: '魔法攻击', num: enemy.atk });
});

test('an orc goes wild once, a ghost drinks blood, and the undead rise again', () => {
  const orc = suffer('兽人酋长', 0.3);
  orc.play.data.dlcMonsterAllSkill = true;
  const { atk } = orc.enemy;
  // Two turns, but the attack is doubled once: a second outburst would give four times the value.
  monsterAtk();
  monsterAtk();
  expect(orc.enemy.atk).toBe(atk * 2);

  const play = newGame({ level: 90, is: { dlcMonsterAllSkill: true } });
  play.deal(nobody);
  const ghost = play.fight('幽魂');
  expect(ghost.suck).toBe(50);
  // At no hit points the ghost's turn is its return. It is looked up again through play.data, so
  // the check holds even if the risen one is another object.
  Object.assign(ghost, { hp: 0, atk: 0 });
  monsterAtk();
  expect(play.data.battleMonster).toMatchObject({ name: '幽魂', def: 0, hp: 1250 });
});

describe('what monsters carry', () => {
  function meet(name: string, ...items: string[]) {
    const play = newGame({ level: 90, is: { dlcMonsterItem: true, hp: 9000, maxHp: 9000 } });
    // The second chance is the one for goods. It fails here, which the check for an empty list
    // confirms, and the test then hands over exactly the items it wants.
    play.deal(nobody, nobody);
    const enemy = play.fight(name);
    expect(enemy.hasItems).toEqual([]);
    enemy.hasItems = items;
    return { play, enemy };
  }

  test('is what their level allows', () => {
    const play = newGame({ level: 90, is: { dlcMonsterItem: true } });
    play.deal(nobody, 1);
    // Joining a list of one gives just the name. Two items would be joined by a comma and match
    // neither.
    expect(['微效治疗药剂', '巫毒药剂']).toContain(play.fight('狼').hasItems?.join());
  });

  test('reads as theirs', () => {
    const { play, enemy } = meet('幽魂', '狂暴心脉精华');
    Object.assign(enemy, { hp: 1, maxHp: 10_000 });
    monsterAtk();
    // Looks for a whole line, so extra words before or after it would fail too.
    expect(play.battleLog).toContain('幽魂使用了狂暴心脉精华，恢复1500HP，获得狂暴状态');
  });

  test('is used once, unless they are sealed, and is the player’s when it is left', () => {
    const { play, enemy } = meet('幽魂', '火焰爆弹', '潮汐珠宝');
    // The seal lasts for one turn. In the first the marks stay empty, as nothing was used; in the
    // second the bomb is thrown and the player burns.
    addStatus(enemy, getStatus('封印', { num: 1 }));
    monsterAtk();
    expect(enemy.marks).toEqual({});
    monsterAtk();
    expect(hasStatus(play.data, '燃烧')).toBe(true);
    enemy.hp = 0;
    battleWin();
    // The bomb is spent and can't be won, while the jewel, which was never used, goes to the
    // winner.
    expect([getNumByBag('火焰爆弹'), getNumByBag('潮汐珠宝')]).toEqual([0, 1]);
  });

  // The rows lie on both sides of a tenth of the maximum plus 10: 50 + 10 = 60 and 500 + 10 = 510.
  // The healing is a tenth for 5000 hit points, but 100 and not 50 for the smaller monster.
  test.each([
    [500, 60, null],
    [500, 61, 100],
    [5000, 510, null],
    [5000, 511, 500],
  ])('of %d hit points %d are missing: the goblin’s essence gives %s', (maxHp, lack, healed) => {
    const { play, enemy } = meet('幽魂', '哥布林心脉精华');
    Object.assign(enemy, { maxHp, hp: maxHp - lack });
    monsterAtk();
    expect(play.battleLog.join().includes(`哥布林心脉精华，恢复${healed}HP`)).toBe(healed !== null);
  });
});

describe('on the stage', () => {
  test('the slime is whole again each time it splits, and sticks the more', () => {
    const { enemy, player } = suffer('永恒史莱姆', 0.5);
    monsterAtk();
    expect(enemy).toMatchObject({ hp: 100_000, maxHp: 100_000, atk: 500, def: 150 });
    // Brings the slime back to half of its new maximum, which is what makes it split again.
    enemy.hp = 50_000;
    monsterAtk();
    monsterAtk();
    // Three blows for two splits, each with 6 more layers of mucus.
    expect(getStatuNum(player, '粘液')).toBe(18);
  });

  test('the tycoon buys what the player’s health is worth, then lets money strike', () => {
    const { play, enemy, player } = suffer('财阀哥布林');
    Object.assign(player, { hp: 700, maxHp: 1000, atk: 1000, def: 500, level: 100, gold: 95_000 });
    useStartMonsterSkill();
    // With 700 of 1000 hit points, seven tenths change hands: 700 of 1000 attack and 350 of 500
    // defence. The enemy gains exactly what the player loses, and the gold isn't touched.
    expect(player).toMatchObject({ atk: 300, def: 150, maxHp: 700, gold: 95_000 });
    expect(enemy).toMatchObject({ atk: 500 + 700, def: 200 + 350 });
    // 200,000 counted of the million that he offers: five times his attack.
    play.deal(nobody);
    expect(checkUseSkill({ isUsed: true })).toMatchObject({ name: '财可通神', num: 1200 * 5 });
    player.gold = 0;
    // Wipes the marks so that nothing of the first cast weighs on the second. With no gold on the
    // player's side the whole million counts.
    enemy.marks = {};
    expect(checkUseSkill({ isUsed: true })?.num).toBe(1200 * 1_000_000);
  });

  // Three layers are added at a time, but never beyond 100: 96 becomes 99, while 98 and 99 both
  // stop at 100.
  test.each([
    [0, 3],
    [96, 99],
    [98, 100],
    [99, 100],
  ])('the god of time remembers once, and gathers dust from %d to %d layers', (before, after) => {
    const { enemy } = suffer('时间之神', 0.3);
    // Zero layers means having no such status, so nothing is added in that case.
    if (before) addStatus(enemy, getStatus('时间尘埃', { num: before }));
    monsterAtk();
    expect(getStatuNum(enemy, '时间尘埃')).toBe(after);
    expect(enemy.hp).toBe(enemy.maxHp);
    enemy.hp = 1;
    // One hit point would call for the healing again, but it has been spent in the turn above.
    expect(checkUseSkill({ isUsed: true })?.name).not.toBe('回忆');
  });

  test('the god of stars gathers ten stars for one blow that takes all', () => {
    const { enemy, player } = suffer('星辰之神', 0.7);
    const used: (string | undefined)[] = [];
    for (let turn = 0; turn < 12; turn++) {
      // Asked before the turn and without isUsed, so noting the name doesn't use the skill up.
      used.push(checkUseSkill()?.name);
      Object.assign(player, { hp: 1_000_000, maxHp: 1_000_000, status: [] });
      // Lets each turn begin alike: the player is whole and free of any status, and the enemy
      // loses this one status but keeps the others, which must last until the final blow.
      enemy.status = enemy.status.filter(({ name }) => name !== '攻速积累');
      monsterAtk();
    }
    expect(used).toEqual(['极光', ...Array(10).fill('集星'), '极星凝聚']);
  });
});

test('hardly a monster skill takes hit points, sanity, gold or goods without a line in the log', () => {
  const play = newGame();
  const { data } = play;
  const rich = { atk: 5000, def: 3000, san: 60, maxSan: 90, gold: 1000, exp: 500 };
  const owned = () => [data.hp, data.maxHp, data.san, data.maxSan, data.gold, data.exp, getNumByBag('石矛')];
  const silent = new Set<string>();
  for (const [monster, names] of monsterSkillMapping) {
    // The mapping also has keys without a row among the monsters; no enemy can be built from
    // those.
    if (!monsterCfgs.has(monster)) continue;
    for (const name of names) {
      // As a controlled monster it is out of reach of deities and curses, so the skill is the only
      // thing under test.
      const enemy = createBattleMonster(monster, { isControl: true });
      Object.assign(data, { ...rich, hp: 1e8, maxHp: 1e8, status: [], battleMonster: enemy });
      clearForBattle();
      const before = owned();
      const lines = session.battleLines;
      const skill = monsterSkills.row(name);
      // One object goes through all three steps, so what `check` writes into it is there for
      // `getStatus` and `use`. The answer of `check` is ignored: the effects follow even where the
      // skill would not have been chosen.
      const cast = { name, num: 0 };
      skill.check(cast, true);
      skill.getStatus?.(cast);
      skill.use?.(cast);
      const isLess = owned().some((left, i) => left < before[i]);
      // A loss counts as silent when the tally of lines is the same as before the cast. The set
      // names a skill once, however many monsters share it.
      if (isLess && session.battleLines === lines) silent.add(name);
    }
  }
  // The line of their blow has to do.
  expect([...silent]).toEqual(['血肉转移', '混沌低语', '钻地突袭']);
});

test('a monster that no curse can strike gives its reward once', () => {
  const play = newGame({ is: { mythCurse: true } });
  monsterCfgs.row('狼').keepAttr = true;
  for (let i = 0; i < 2; i++) {
    const wolf = play.fight('狼');
    // The hit points stay those of the row both times, so the curse strengthens nothing. The first
    // wolf carries its reward all the same, and the second no longer does.
    expect([wolf.maxHp, dropOf(wolf, '神话之力') !== undefined]).toEqual([monsterCfgs.row('狼').hp, i === 0]);
    battleWin();
  }
});

test.each([
  [0, '10级年兽', false],
  [5, '神选战士', true],
  [8, '山脉之神', true],
])('on map %i a resident may be as strong as %s: %s; none wants it hunted', (tier, monster, lends) => {
  const play = newGame({ today: '2026-02-17' });
  const { data } = play;
  data.maps[tier] = mapConfig[tier][0];
  data.world.name = data.maps[tier].name;
  data.worldIndex = tier;
  const { type } = monsterCfgs.row(monster);
  const isPicked = (isPrey: boolean) => {
    // A hundred evenly spaced draws from 0 to 0.99 walk through the whole range of the choice, so
    // a monster with at least one percent of it is found without relying on luck.
    const draws = Array.from({ length: 100 }, (_, i) => i / 100);
    play.draw(...draws);
    return draws.map(() => getNpcRandomMonster({ rank: type }, { isPrey })).includes(monster);
  };
  // The first answer is for lending strength, the second for being named as prey.
  expect([false, true].map(isPicked)).toEqual([lends, false]);
});

// For a good resident the shares of 0.65 at 15 and 5.5 at 500 both fit 0.5 plus a hundredth for
// each point. At -15 he has full strength again.
test.each<[Npc['camp'], number, number, number]>([
  ['中立', 15, 15, 1],
  ['善良', 15, 15, 0.65],
  ['善良', -15, -15, 1],
  ['中立', -15, -15, 1],
  // The first blow is a deed of its own.
  ['邪恶', -1, 0, 1],
  // The good gather strength against the evil. The evil don't against a saint, who may meet one at any talk.
  ['善良', 500, 500, 5.5],
  ['邪恶', -5000, -5000, 0.5],
])(
  'a %s resident has the strength of a monster of his map, less against a player at %d',
  (camp, evil, after, share) => {
    const play = newGame({ is: { evil, mythCurse: true } });
    const resident = { id: 'n', name: '阿泷', profession: '剑士', camp, rank: '精英', task: {} } as Npc;
    // Another resident stands before the wanted one, so he has to be found by id and not by his
    // place in the list.
    play.data.world.npcs = [{ ...resident, id: 'm', name: '阿木' }, resident];
    play.draw(0.5, 0, 0, 0, 0, 0);
    // The second argument is true just in the row where the value changes, from -1 to 0. In all
    // others it must stay as it was.
    const enemy = createBattleNpc('n', after !== evil)!;
    const model = monsterCfgs.row('哥布林巨人');
    expect(play.data).toMatchObject({ evil: after, mythCurse: true });
    // The profession serves as the name and the resident's own name is the one shown. The level is
    // that of the model, whatever the share.
    expect(enemy).toMatchObject({ name: '剑士', showName: '阿泷', npcId: 'n', type: '', level: model.level });
    expect(enemy).toMatchObject({
      maxHp: Math.trunc(model.hp * share),
      atk: Math.trunc(model.atk * share),
      exp: Math.trunc(model.exp * share),
    });
    // A resident carries no reward of the curse, and building him leaves it in force. The victory
    // below still ends it.
    expect(dropOf(enemy, '神话之力')).toBeUndefined();
    clearForBattle();
    play.data.battleMonster = enemy;
    battleWin();
    expect(play.data.mythCurse).toBe(false);
  },
);
