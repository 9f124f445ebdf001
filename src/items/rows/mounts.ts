/*
 * Defines the bridles that catch monsters in battle and the mounts they yield. Using a bridle
 * first checks the monster's rank, then whether it can be ridden and the battle left, and then
 * rolls against a chance drawn from its state. A catch adds the mount with values scattered around
 * its row and ends the battle. The link between the two is the name: the monster's name behind the
 * prefix 坐骑： must be a row.
 */
import { grantSkill } from '../../core/builders';
import { randomNum } from '../../core/chance';
import { addBattleLog, refuse, winMsg } from '../../core/messages';
import { data, getMinLevel, isRace } from '../../core/record';
import { elementCfgs, mountList, type Rows } from '../../core/tables';
import { percentage } from '../../core/texts';
import type { MonsterType } from '../../monsters/types';
import { taskOver } from '../../tasks/guide';
import { addItem } from '../bag';
import { leaveBattle, mayLeaveBattle } from '../effects';
import type { ElementCfg } from '../types';

/**
 * This race skips both hurdles, the rank limit of the bridle and the roll.
 */
const isTamer = () => isRace('收藏家-驯兽大师');

/** The chance to catch the monster, in percent: higher the fewer hit points it has left, and while it can't act. */
function getCatchRate(): number {
  // The assertion holds because catchMonster has already found this monster's name among the
  // mounts.
  const monster = data.battleMonster!;
  const sleeps = monster.status.some((entry) => entry.sleep);
  const lost = Math.trunc(100 - percentage(monster.hp, monster.maxHp));
  // With a lowest level of 1, a level 12 monster at a quarter of its hit points gives 75 - 12 + 1
  // - 1 = 63, or 93 asleep. The result isn't clamped, so it may fall below 0 or pass 100.
  return lost - monster.level + getMinLevel() - 1 + (sleeps ? 30 : 0);
}

function catchMonster(): boolean {
  const name = data.battleMonster?.name ?? '';
  if (!mountList.includes(name)) return refuse('该怪物不能捕捉');
  // Asked before the roll, since a catch ends the battle.
  if (!mayLeaveBattle()) return false;
  // Counts whatever comes of it: who kills such monsters at one blow can't weaken them first.
  taskOver('210');
  if (!isTamer() && randomNum() > getCatchRate()) {
    addBattleLog('捕捉失败');
    // A failed try still counts as a use.
    return true;
  }
  winMsg(`捕捉${name}成功`);
  const mount = `坐骑：${name}`;
  const row = elementCfgs.row(mount);
  // Scatters a value by a fifth either way: 300 gives 240 to 360. Each value is rolled separately.
  const around = (value: number) => randomNum(Math.trunc(value * 0.8), Math.trunc(value * 1.2));
  addItem(mount, 1, { weightUp: around(row.weightUp), hp: around(row.hp), spd: around(row.spd) });
  leaveBattle();
  return true;
}

/** A bridle that can't catch monsters of the `refused` ranks; an animal tamer catches all ranks with any. */
const bridle = (quality: number, refused: MonsterType[], hint: string): Partial<ElementCfg> => ({
  battleUse: true,
  quality,
  text: `捕捉可以乘骑的怪物，成功率为它已损失生命值的百分比减去它的等级（后续周目按1周目的等级），它无法行动时再加30%${hint && `；${hint}`}`,
  // The rank is tested here, ahead of catchMonster, so a refused rank neither credits the task nor
  // rolls.
  func() {
    const rank = data.battleMonster?.type ?? '';
    return !isTamer() && refused.includes(rank) ? refuse(hint) : catchMonster();
  },
});

/**
 * The row's own fields come last and would win over these defaults.
 */
const mount = (own: Partial<ElementCfg>): Partial<ElementCfg> => ({
  isMount: true,
  onlyOne: true,
  weight: 0,
  ...own,
});

export const mounts: Rows<ElementCfg> = {
  捕捉缰绳: bridle(1, ['精英', '传说', '神话'], '该缰绳只能捕捉普通怪物'),
  精英缰绳: bridle(2, ['传说', '神话'], '该缰绳只能捕捉普通和精英怪物'),
  传说缰绳: bridle(3, ['神话'], '该缰绳不能捕捉神话怪物'),
  神话缰绳: bridle(4, [], ''),
  '坐骑：狮鹫': mount({ quality: 1, hp: 50, weightUp: 20, spd: 20, voidDust: 200, gold: 1000 }),
  '坐骑：蝎尾狮': mount({ quality: 1, hp: 300, weightUp: 100, spd: 25, voidDust: 500, gold: 2500 }),
  '坐骑：荒龙': mount({ quality: 1, hp: 400, weightUp: 150, spd: 30, voidDust: 800, gold: 4000 }),
  '坐骑：飓风龙兽': mount({ quality: 1, hp: 500, weightUp: 200, spd: 35, voidDust: 2000, gold: 10000 }),
  '坐骑：五彩魔蛟': mount({ quality: 2, hp: 800, weightUp: 100, spd: 30, voidDust: 2000, gold: 10000 }),
  '坐骑：沙暴地龙': mount({ quality: 3, hp: 1000, weightUp: 300, spd: 30, voidDust: 2000, gold: 10000 }),
  '坐骑：荒芜亚龙': mount({
    quality: 4,
    hp: 500,
    weightUp: 200,
    spd: 35,
    voidDust: 2000,
    gold: 10000,
    skills: grantSkill('撕咬冲锋'),
  }),
  '坐骑：皇家狮鹫': mount({ quality: 2, hp: 100, weightUp: 50, spd: 60, voidDust: 2000, gold: 10000 }),
  '坐骑：雷霆巨蜥': mount({ quality: 3, hp: 1000, weightUp: 500, spd: -30, voidDust: 2000, gold: 10000 }),
  '坐骑：独角兽': mount({ quality: 3, hp: 500, weightUp: 100, spd: 80, voidDust: 3000, gold: 15000 }),
  '坐骑：虚无梦魇': mount({
    quality: 4,
    hp: 100,
    weightUp: 50,
    spd: 50,
    voidDust: 5000,
    gold: 25000,
    skills: grantSkill('窃梦'),
  }),
};

/**
 * These four share the same numbers and differ only in the skill they grant.
 */
export const dragonMounts: Rows<ElementCfg> = {
  '坐骑：金龙': mount({
    quality: 4,
    hp: 2000,
    weightUp: 1000,
    spd: 150,
    voidDust: 200,
    gold: 1000,
    skills: grantSkill('烈火焚城'),
  }),
  '坐骑：银龙': mount({
    quality: 4,
    hp: 2000,
    weightUp: 1000,
    spd: 150,
    voidDust: 200,
    gold: 1000,
    skills: grantSkill('净化之光', 1000),
  }),
  '坐骑：青铜龙': mount({
    quality: 4,
    hp: 2000,
    weightUp: 1000,
    spd: 150,
    voidDust: 200,
    gold: 1000,
    skills: grantSkill('金属外壳', 1000),
  }),
  '坐骑：翡翠龙': mount({
    quality: 4,
    hp: 2000,
    weightUp: 1000,
    spd: 150,
    voidDust: 200,
    gold: 1000,
    skills: grantSkill('虚幻的现实', 1000),
  }),
};
