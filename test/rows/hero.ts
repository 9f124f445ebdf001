import { startBattle } from '../../src/battle/start';
import { addStatus, getStatus } from '../../src/battle/status';
import { stone } from '../../src/core/builders';
import { data, type GameData, isRace } from '../../src/core/record';
import {
  achievements,
  elementCfgs,
  monsterCfgs,
  monsterSkillMapping,
  races,
  tasks,
} from '../../src/core/tables';
import { getFirstName } from '../../src/core/texts';
import { couplet } from '../../src/festivals/shop';
import { createBattleMonster } from '../../src/monsters/factory';
import { newGame } from '../game';
import { watch } from './changes';

type Step = () => void;

export const times = (count: number, step: Step): Step[] => Array(count).fill(step);

const noTask = { type: 'get', item: '', name: '', num: 1, godFavor: 0, belief: 0 } as const;

/** A character who can pay for everything, and is hurt and hungry enough for every gain to show. */
export function hero(race = '人类', bag: Record<string, number> = {}) {
  const play = newGame({ race, bag, terrain: '湖泊', keepTables: true });
  const vitals = { hp: 50_000, hunger: 50_000, water: 50_000, san: 100 };
  const most = { maxHp: 100_000, maxHunger: 100_000, maxWater: 100_000, maxWeight: 1e9, maxSan: 200 };
  const means = {
    spi: 5000,
    soul: 5000,
    mucus: 5000,
    divinity: 5000,
    merit: 5000,
    karma: 5000,
    gold: 1e9,
  };
  Object.assign(play.data, vitals, most, means, { level: 400, atk: 100, def: 20, attrPoint: 1000 });
  const favour = () => ({ godFavor: 5000, belief: 5000 });
  Object.assign(play.data, { deitys: { 水之女神: favour(), 狩猎之神: favour() }, dlcMonsterAllSkill: true });
  play.data.world.home.location = [3, 4];
  const temple = (deity: string) => ({ id: '', name: '', deity, divinity: 0, task: noTask });
  play.data.temples = { 0: { '10,10': temple('水之女神'), '5,5': temple('狩猎之神') } };
  if (isRace('操脑蛛')) play.data.control = createBattleMonster('狼', { isControl: true });
  // Guide tasks and achievements would speak in between.
  play.data.overTask = [...tasks.keys()];
  play.conf.achievement = [...achievements.keys()];
  return play;
}

export const enemy = () => data.battleMonster!;

/** Fights a monster of average strength that has only these skills. The steps end with the fight. */
export function fight(skills: string[], ...steps: Step[]): string {
  const isOwner = ([name, list]: [string, string[]]) => monsterCfgs.has(name) && list.includes(skills[0]);
  const [monster, known] = [...monsterSkillMapping].find(isOwner) ?? ['狼', monsterSkillMapping.get('狼')!];
  const row = monsterCfgs.row(monster);
  monsterCfgs.fill({ [monster]: { ...row, level: 20, hp: 1000, atk: 100, def: 10, suck: 0, atkSpd: 3 } });
  monsterSkillMapping.set(monster, skills);
  const inFight = steps.map((step) => () => void (data.battleMonster && step()));
  const changes = watch(() => startBattle(monster, { isPlayerFirst: true }), ...inFight);
  monsterCfgs.set(monster, row);
  monsterSkillMapping.set(monster, known);
  return changes;
}

/** Lets the enemy act, with so much of its life left. */
export function suffer(play: ReturnType<typeof hero>, share: number): void {
  play.data.atk = 0;
  enemy().hp = Math.ceil(enemy().maxHp * share);
  play.hit();
}

/** What skills are paid with. */
const purse = {
  ...Object.fromEntries(
    '冰霜结晶 神性结晶 命运硬币 机械碎片 机械核心 神格 哥布林心脉精华 碎裂的红宝石 碎裂的黄宝石 碎裂的紫宝石 碎裂的绿宝石 碎裂的橙色宝石 劣质炸药 会裂开的炸药'
      .split(' ')
      .map((name) => [name, 1000]),
  ),
  ...Object.fromEntries(
    [...'天剑 雷剑 昊天镜 日金轮 月金轮'.split(' '), ...couplet].map((name) => [name, 1]),
  ),
};

interface Need {
  race?: string;
  /** Statuses. */
  holds?: string[];
  enemyHolds?: string[];
  rides?: string;
  /** The robot that is ridden carries its bomb. */
  isLoaded?: boolean;
  is?: Partial<GameData>;
}

const stacks = (name: string): string[] => Array(10).fill(name);
const gems = (colors: string) => ['碎裂阵', ...[...colors].map((color) => `${color}宝石`)];
const drunkard = { race: '地球人-酒剑仙' };
const atNight = { is: { date: new Date('1000-03-01T23:00Z') } };
const bomber = { rides: '坐骑：载弹机器人' };

/** What some items need besides, and some skills of monsters. */
const needs: Record<string, Need> = {
  撼地击: { holds: ['巨熊形态'] },
  双爪撕裂: { holds: ['猎豹形态'] },
  解除神速: { holds: ['神速'] },
  摄取: { holds: ['扎根'] },
  抽取: { holds: ['扎根'] },
  癫狂: { holds: ['心悸'] },
  悲怨: { is: { soulName: '泷' } },
  痴念: { is: { soulName: '鸳' } },
  混沌审判: { is: { evil: 1000 } },
  阵营转换: { is: { evil: 1000 } },
  招雷: { enemyHolds: ['风雨交加'] },
  红宝石镶嵌: { holds: gems('') },
  黄宝石镶嵌: { holds: gems('') },
  紫宝石镶嵌: { holds: gems('') },
  绿宝石镶嵌: { holds: gems('') },
  橙宝石镶嵌: { holds: gems('') },
  火焰魔术: { holds: gems('红黄橙') },
  冰霜魔术: { holds: gems('紫绿橙') },
  爆炸魔术: { holds: gems('红红红黄黄紫绿橙橙') },
  彩虹魔术: { holds: gems('红黄紫绿橙') },
  恶魔变身: atNight,
  暗影融合: atNight,
  后悔药: { is: { order: 2 } },
  命运干扰: { is: { dlcFateMonth: true } },
  青果酿: drunkard,
  女儿红: drunkard,
  竹叶青: drunkard,
  醉红尘: drunkard,
  引诱: { is: { buryExplosive: { 孤岛: { '10,10': { 劣质炸药: 9 } } } } },
  启动备用模式: { rides: '坐骑：伐木机器人' },
  装弹: bomber,
  卸弹: { ...bomber, isLoaded: true },
  地精万岁: { ...bomber, isLoaded: true },

  闷棍: { holds: ['目标隐匿'] },
  断筋: { holds: ['闷棍'] },
  割喉: { holds: ['断筋'] },
  背刺: { holds: ['割喉'] },
  山岭爆发: { holds: stacks('山岭') },
  强酸刑罚: { holds: stacks('粘液') },
  极星凝聚: { enemyHolds: stacks('星辰') },
};
const needsOf = (name: string) => needs[name.replace('技能石：', '')] ?? {};

/** Gives both sides the statuses that a skill needs. */
export const prepare = (name: string) => () => {
  const { holds = [], enemyHolds = [] } = needsOf(name);
  for (const status of holds) addStatus(data, getStatus(status));
  for (const status of enemyHolds) addStatus(enemy(), getStatus(status));
  if (isRace('扑克人')) enemy().marks.poker = 8;
};

/** Skill → the first race, and the first piece, that grants it. */
const grantors = { races: new Map<string, string>(), pieces: new Map<string, string>() };

export function findGrantors(): void {
  for (const [found, rows] of [
    [grantors.races, races],
    [grantors.pieces, elementCfgs],
  ] as const) {
    for (const [name, { skills }] of rows) {
      for (const skill of Object.keys(skills ?? {}).map(getFirstName)) {
        if (!found.has(skill)) found.set(skill, name);
      }
    }
  }
}

/** Who can use an item: of its race, armed, with what grants it, and able to pay for what it does. */
export function owner(item: string) {
  const skill = item.replace('技能石：', '');
  const { race = grantors.races.get(skill), rides, isLoaded, is } = needsOf(item);
  const { func, preFunc } = elementCfgs.row(item);
  const bearer = rides ?? grantors.pieces.get(skill);
  const bag = {
    石矛: 1,
    草甲: 1,
    ...((func || preFunc) && purse),
    ...(bearer && { [bearer]: 1 }),
    [item]: 20,
  };
  const play = hero(race ?? (races.has(item) ? getFirstName(item) : '人类'), bag);
  // A spear that shoots as well, and was enchanted.
  const enhancements = { name: '震击', skills: { 震击: stone('纤维') } };
  Object.assign(play.equip('石矛'), { isBow: true, level: 100, enhancements });
  play.equip('草甲');
  if (bearer) play.equip(bearer).yzd = isLoaded ?? false;
  Object.assign(play.data, is);
  return { play, piece: play.held(item) };
}

/** Uses an item in a fight, once with each face of the dice. */
export function useInFight(item: string, use: (id: string) => void): string {
  const { piece } = owner(item);
  const begin = () => {
    prepare(item)();
    // Outlives every blow, so that what comes after it shows as well.
    Object.assign(enemy(), { hp: 1e6, maxHp: 1e6 });
  };
  const useAgain = () => {
    enemy().used = {};
    use(piece.id);
  };
  return fight([], begin, ...times(6, useAgain));
}
