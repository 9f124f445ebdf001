import { expect, test } from 'vitest';
import { recordPlayerAttr } from '../src/battle/state';
import { monsterCfgs, monsterSkills } from '../src/core/tables';
import { getDistortedMonster } from '../src/monsters/distortion';
import { createBattleMonster } from '../src/monsters/factory';
import { renderMonster } from '../src/monsters/scaling';
import { checkUseSkill, getMonsterSkillList } from '../src/monsters/skills';
import { newGame } from './game';

const nobody = 100;
const dropOf = (monster: ReturnType<typeof createBattleMonster>, name: string) => {
  const found = monster.items.find((item) => item.name === name);
  return found && [found.minNum, found.maxNum];
};

test('a mutation, angry deities and the armed curse strengthen a monster one after another', () => {
  const play = newGame();
  play.data.deitys = { 水之女神: { godFavor: -1000, belief: 0 }, 狩猎之神: { godFavor: -1100, belief: 0 } };
  play.data.mythCurse = true;
  play.deal(nobody, 10); // no distortion, but a mutation
  play.draw(0, 0); // 锋利, as weak as can be
  const wolf = createBattleMonster('狼');
  expect(wolf.showName).toBe('诅咒·神罚·锋利·狼');
  expect(wolf).toMatchObject({ hp: (20 + 150) * 5, atk: (5 + 2 + 6) * 2, def: (1 + 3) * 2, variation: true });
  expect(wolf.startAttrs).toEqual({ maxHp: 850, atk: 26, def: 8, atkSpd: 3 });
  expect(dropOf(wolf, '肉')).toEqual([6, 7]);
  expect(dropOf(wolf, '图纸：兽皮甲')).toEqual([5, 6]);
  expect(dropOf(wolf, '牵引卷轴')).toEqual([-18, 1]);
  expect(dropOf(wolf, '神话之力')).toEqual([1, 1]);

  play.deal(nobody, nobody);
  expect(createBattleMonster('狼')).toMatchObject({ showName: '神罚·狼', hp: 170 });
});

test('a deity that hates the player comes itself, but not to a controlled monster', () => {
  const play = newGame();
  play.data.deitys = { 水之女神: { godFavor: -10_000, belief: 0 } };
  expect(createBattleMonster('狼')).toMatchObject({ name: '水之女神', maxHp: 500_000_000, startAttrs: null });
  play.deal(nobody);
  expect(createBattleMonster('狼', true)).toMatchObject({ name: '狼', hp: 20 });
});

test('later playthroughs add the strongest monster of the tier and an affix each', () => {
  const play = newGame();
  play.data.order = 2;
  renderMonster();
  expect(monsterCfgs.row('狼')).toMatchObject({ level: 93, exp: 10 + 930 });
  expect(monsterCfgs.row('哥布林巨人')).toMatchObject({ level: 100, exp: 60 + 5000 });
  expect(monsterCfgs.row('无害小动物').level).toBe(90);
  expect(monsterCfgs.row('剑士').level).toBe(9 * 90);

  play.deal(nobody); // 黑暗亚龙 as it was before doesn't mutate
  play.draw(0, 0); // 锋利: 65 to 120 at level 93
  play.deal(nobody, nobody);
  const wolf = createBattleMonster('狼');
  expect(wolf).toMatchObject({ showName: '狼[+1]', affixes: { 锋利: 1 }, level: 93 });
  expect(wolf).toMatchObject({ hp: 20 + 30_000, atk: 5 + 600 + 65, def: 1 + 300 });

  play.deal(nobody);
  expect(createBattleMonster('狼', true, 1)).toMatchObject({ showName: null, level: 3, hp: 20 });
});

test('an endless dungeon adds half a monster for each of its levels, and nothing else', () => {
  const play = newGame();
  play.data.deitys = { 水之女神: { godFavor: -10_000, belief: 0 } };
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
  const play = newGame();
  play.data.worldReallyNum = 100;
  play.deal(1);
  const monster = createBattleMonster('哥布林巨人');
  expect(monster.distorted).toBe(true);
  const parts = monster.distortedObjs ?? [];
  expect(parts[0]).toBe('哥布林巨人');
  expect(new Set(monster.tags).size).toBe(monster.tags.length);
  for (const part of parts) {
    expect(monster.tags).toEqual(expect.arrayContaining(monsterCfgs.row(part).tags));
    expect(getMonsterSkillList(monster)).toEqual(expect.arrayContaining(getMonsterSkillList(part)));
  }
  expect(monster.hp).toBeGreaterThanOrEqual(250 + 2);
});

test('the distorted form starts from what the monster was before the fight', () => {
  const play = newGame();
  play.deal(nobody, nobody);
  const monster = createBattleMonster('哥布林英雄');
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
});

function face(name: string) {
  const play = newGame();
  play.deal(nobody, nobody);
  play.data.battleMonster = createBattleMonster(name);
  recordPlayerAttr();
  return { play, enemy: play.data.battleMonster };
}

test('asking what a monster would do spends nothing', () => {
  face('哨塔射手');
  expect(checkUseSkill()?.name).toBe('狙击');
  expect(checkUseSkill(true)).toMatchObject({ name: '狙击', num: 450 * 3 });
  expect(checkUseSkill(true)).toBeNull();
});

test('higher priorities are tried first, and skills of later playthroughs wait', () => {
  const { play, enemy } = face('死亡骑士');
  enemy.hp = 100;
  expect(checkUseSkill(true)?.name).toBe('绝命冲锋');
  monsterSkills.row('绝命冲锋').order = 2;
  expect(checkUseSkill(true)).toBeNull();
  play.data.dlcMonsterAllSkill = true;
  expect(checkUseSkill(true)?.name).toBe('绝命冲锋');
});
