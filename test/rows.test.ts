import { expect, test } from 'vitest';
import { battleClickWeapon } from '../src/battle/automatic';
import { battleUseItem, throwAtk } from '../src/battle/items';
import { startBattle } from '../src/battle/start';
import { addStatus, getStatus, removeStatus } from '../src/battle/status';
import { battleWin } from '../src/battle/win';
import { addExp, level } from '../src/character/level';
import { stone } from '../src/core/builders';
import { addMin } from '../src/core/dates';
import { data, type GameData, isRace } from '../src/core/record';
import {
  achievements,
  cthulhuGodCfg,
  elementCfgs,
  facilityFunction,
  festivals,
  monsterCfgs,
  monsterItemDlcSkills,
  monsterSkillMapping,
  monsterSkills,
  npcCfg,
  races,
  rituals,
  runeWord,
  status,
  tasks,
  terrainElements,
} from '../src/core/tables';
import { getFirstName } from '../src/core/texts';
import { couplet } from '../src/festivals/shop';
import { getAtk, getAtkNum, getHp } from '../src/items/piece';
import { inlayEquip } from '../src/items/runeWords';
import type { ElementCfg } from '../src/items/types';
import { useItem } from '../src/items/use';
import { createBattleMonster } from '../src/monsters/factory';
import { cthulhuGodGrace, startRitual } from '../src/oldgods/rituals';
import { talentAwakening } from '../src/races/awakening';
import { createNewNpc } from '../src/residents/people';
import { giveStartItems, setAttributes, takeDeity } from '../src/start/newGame';
import { renderMapElements } from '../src/world/cell';
import { passSteps } from '../src/world/survival';
import { deal, watch } from './changes';
import { newGame } from './game';

type Step = () => void;

const times = (count: number, step: Step): Step[] => Array(count).fill(step);

const noTask = { type: 'get', item: '', name: '', num: 1, godFavor: 0, belief: 0 } as const;

/** Somebody who can afford everything, and is hurt and hungry enough for all to show. */
function hero(race = '人类', bag: Record<string, number> = {}) {
  const play = newGame({ race, bag, terrain: '湖泊', keepTables: true });
  const vitals = { hp: 50_000, hunger: 50_000, water: 50_000, san: 100 };
  const most = { maxHp: 100_000, maxHunger: 100_000, maxWater: 100_000, maxWeight: 1e9, maxSan: 200 };
  const means = { spi: 5000, soul: 5000, mucus: 5000, divinity: 5000, merit: 5000, karma: 5000, gold: 1e9 };
  Object.assign(play.data, vitals, most, means, { level: 400, atk: 100, def: 20, attrPoint: 1000 });
  const favour = () => ({ godFavor: 5000, belief: 5000 });
  Object.assign(play.data, { deitys: { 水之女神: favour(), 狩猎之神: favour() }, dlcMonsterAllSkill: true });
  play.data.world.home.location = [3, 4];
  const temple = (deity: string) => ({ id: '', name: '', deity, divinity: 0, task: noTask });
  play.data.temples = { 0: { '10,10': temple('水之女神'), '5,5': temple('狩猎之神') } };
  if (isRace('操脑蛛')) play.data.control = createBattleMonster('狼', true);
  // Guide tasks and achievements would speak in between.
  play.data.overTask = [...tasks.keys()];
  play.conf.achievement = [...achievements.keys()];
  return play;
}

const enemy = () => data.battleMonster!;

/** Fights a monster of average strength that can do only this. Whoever is beaten leaves the rest out. */
function fight(skills: string[], ...steps: Step[]): string {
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

/** Lets the enemy act while it has so much of its life, or of the player's, left. */
function suffer(play: ReturnType<typeof hero>, share: number): void {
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
  后悔药: { is: { order: 2 } },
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

/** Gives both sides the statuses that go before. */
const prepare = (name: string) => () => {
  const { holds = [], enemyHolds = [] } = needsOf(name);
  for (const status of holds) addStatus(data, getStatus(status));
  for (const status of enemyHolds) addStatus(enemy(), getStatus(status));
  if (isRace('扑克人')) enemy().marks.poker = 8;
};

/** Skill → the first race, and the first piece, that grants it. */
const grantors = { races: new Map<string, string>(), pieces: new Map<string, string>() };

function findGrantors(): void {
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
function owner(item: string) {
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
function useInFight(item: string, use: (id: string) => void): string {
  const { piece } = owner(item);
  const useAgain = () => {
    enemy().used = {};
    use(piece.id);
  };
  return fight([], prepare(item), ...times(6, useAgain));
}

/** Plays a row, and tells what changed. */
type Scene = (name: string) => string;
/** Only for rows that are so. */
const only =
  (fits: (row: ElementCfg) => unknown, scene: Scene): Scene =>
  (name) =>
    fits(elementCfgs.row(name)) ? scene(name) : '';

const monsterScenes: Record<string, Scene> = {
  'comes in the third playthrough'(name) {
    hero().data.order = 3;
    return watch(() => startBattle(name, { isPlayerFirst: true }));
  },
  'fights to its end'(name) {
    const play = hero();
    Object.assign(play.data, { hp: 1e7, maxHp: 1e7 });
    const shares = [1, 0.9, 0.7, 0.5, 0.4, 0.3, 0.2, 0.1, 0.05, 0.01];
    const turns = shares.map((share) => () => void (data.battleMonster && suffer(play, share)));
    return watch(() => startBattle(name, { isPlayerFirst: true }), ...turns);
  },
  'is beaten'(name) {
    hero();
    startBattle(name, { isPlayerFirst: true });
    return watch(() => battleWin());
  },
};

const skillScenes: Record<string, Scene> = {
  'six turns': (name) => fight([name], prepare(name), ...times(6, hero().hit)),
  'six turns near its end'(name) {
    const play = hero();
    play.data.hp = 10_000;
    const succeed = () => {
      // The player's blow, and whether the enemy uses the skill: the dice are left for what comes of it.
      deal(0.5, 0.005);
      suffer(play, 0.01);
    };
    return fight([name], prepare(name), ...times(6, succeed));
  },
};

/** Lets the enemy carry that item, and use it with so much of its life left. */
const carry =
  (share: number): Scene =>
  (name) => {
    const play = hero();
    play.data.dlcMonsterItem = true;
    const give = () => {
      Object.assign(enemy(), { hasItems: [name], maxHp: 10_000 });
    };
    return fight([], give, ...times(6, () => suffer(play, share)));
  };

const carriedScenes = { 'six turns': carry(0.5), 'six turns near its end': carry(0.01) };

const statusScenes: Record<string, Scene> = {
  'on the player'(name) {
    const { hit } = hero();
    const give = () => addStatus(data, getStatus(name));
    return fight([], give, ...times(3, hit), () => removeStatus(data, name));
  },
  'on the enemy'(name) {
    const { hit } = hero();
    const give = () => addStatus(enemy(), getStatus(name));
    return fight([], give, ...times(3, hit), () => removeStatus(enemy(), name));
  },
  'on a dying enemy'(name) {
    const play = hero();
    const give = () => addStatus(enemy(), getStatus(name));
    return status.row(name).revive ? fight([], give, () => suffer(play, 0)) : '';
  },
};

const itemScenes: Record<string, Scene> = {
  'is worth': only(
    ({ myAtk, myHp, getAtkNum, fitsRace }) => myAtk || myHp || getAtkNum || fitsRace,
    (name) => {
      const { play, piece } = owner(name);
      play.fight('狼');
      const user = (elementCfgs.row(name).fitsRace?.() ?? true) ? data.race.name : 'nobody';
      return `attack ${getAtk(piece)}, ${getAtkNum(piece)} times, hit points ${getHp(piece)}, for ${user}`;
    },
  ),
  'is used': only(
    ({ canUse, func, battleUse }) => canUse || (func && !battleUse),
    (name) => {
      const { piece } = owner(name);
      return watch(...times(6, () => useItem(piece.id)));
    },
  ),
  'is used in a fight': only(
    ({ battleUse }) => battleUse,
    (name) => useInFight(name, battleUseItem),
  ),
  'is thrown': only(
    ({ isThrow }) => isThrow,
    (name) => useInFight(name, throwAtk),
  ),
  strikes: only(
    ({ isWeapon }) => isWeapon,
    (name) => useInFight(name, battleClickWeapon),
  ),
  'is worn': only(
    ({ isArmor, isMount, addWeight }) => isArmor || isMount || addWeight,
    (name) => {
      const { play, piece } = owner(name);
      const toggle = () => useItem(piece.id);
      const wearOut = () => {
        if (piece.tdi) piece.endurance = 1;
        play.hit();
      };
      return `${watch(toggle)}; ${fight([], play.hit, wearOut, toggle)}`;
    },
  ),
  'is set': only(
    ({ isInlay }) => isInlay,
    (name) => setInlays([name]),
  ),
};

/** Sets inlays into a plain spear. */
function setInlays(names: string[]): string {
  const play = hero('人类', { 石矛: 1, ...Object.fromEntries(names.map((name) => [name, names.length])) });
  const spear = play.equip('石矛');
  spear.hole = names.map(() => null);
  return watch(() => inlayEquip(spear.id, names));
}

const raceScenes: Record<string, Scene> = {
  begins(name) {
    newGame({ race: name, keepTables: true });
    const begin = () => {
      races.row(name).onCreate?.();
      setAttributes();
      takeDeity();
      giveStartItems();
    };
    return watch(
      begin,
      () => addExp(10_000),
      () => level({ byHand: true }),
    );
  },
  'is awakened to'(name) {
    hero(getFirstName(name));
    return watch(() => talentAwakening(name));
  },
  fights(name) {
    const { hit } = hero(name);
    const rave = () => {
      data.san = 1;
      hit();
    };
    return fight([], ...times(5, hit), rave);
  },
  'wins, walks and sleeps'(name) {
    Object.assign(hero(name).data, { level: 20, spi: 0, bodyWeight: 1000 });
    startBattle('狼', { isPlayerFirst: true, mustAtk: true });
    Object.assign(data.battleMonster ?? {}, { level: 20, type: '神话' });
    const rest = (inBed: boolean) => () => {
      data.date = addMin(data.date, 60);
      passSteps(inBed);
    };
    return watch(() => battleWin(), rest(false), rest(true));
  },
};

/** A resident of that kind as an enemy. */
function meet(kind: string): string {
  hero();
  const npc = createNewNpc(kind);
  data.world.npcs = [npc];
  return watch(() => startBattle(npc.name, { isPlayerFirst: true, id: npc.id }));
}

function enter(terrain: string): string {
  newGame({ terrain, keepTables: true });
  const arrive = () => {
    data.world.mapElements = {};
    renderMapElements(true);
  };
  return watch(...times(6, arrive));
}

function perform(ritual: string): string {
  hero('人类', rituals.get(ritual)!.need);
  return watch(() => startRitual(ritual));
}

function pray(god: string): string {
  hero().data.cthulhuData.gods[god] = { interest: 100, belief: true, summon: null };
  return watch(...times(3, () => cthulhuGodGrace(god)));
}

function judge(achievement: string): string {
  hero();
  const { ask, check } = achievements.get(achievement)!;
  return `${check()} ${ask().replace(/\D+/g, ' ')}`.trim();
}

function tapFacility(name: string): string {
  hero();
  return watch(() => facilityFunction.get(name)!());
}

type Play = [title: string, rows: Map<string, unknown>, scenes: Record<string, Scene>];

/** How the rows of each table are played. */
const getPlays = (): Play[] => [
  ['怪物', monsterCfgs, monsterScenes],
  ['怪物技能', monsterSkills, skillScenes],
  ['怪物物品', monsterItemDlcSkills, carriedScenes],
  ['状态', status, statusScenes],
  ['物品', elementCfgs, itemScenes],
  ['符文之语', runeWord, { 'is spelled': (name) => setInlays(runeWord.get(name)!.runes) }],
  ['种族', races, raceScenes],
  ['居民', new Map(Object.entries({ ...npcCfg.types, ...npcCfg.sole })), { 'is attacked': meet }],
  ['地形', terrainElements, { 'is entered six times': enter }],
  ['仪式', rituals, { 'is held': perform }],
  ['克系神', cthulhuGodCfg, { 'is asked for grace': pray }],
  ['成就', achievements, { 'is judged': judge }],
  ['设施', facilityFunction, { 'is tapped': tapFacility }],
];

/** What a festival brings besides: of each kind of monster the first, and all their skills. */
function getFestivalPlays(festival: string): Play[] {
  const usual = new Set([...monsterCfgs.keys(), ...monsterSkills.keys()]);
  newGame({ festival });
  const isNew = ([name]: [string, unknown]) => !usual.has(name);
  const kinds = new Map<string, [string, unknown]>();
  for (const entry of [...monsterCfgs].filter(isNew)) {
    const kind = entry[0].replace(/^\d+级/, '');
    if (!kinds.has(kind)) kinds.set(kind, entry);
  }
  return [
    [`${festival}怪物`, new Map(kinds.values()), monsterScenes],
    [`${festival}怪物技能`, new Map([...monsterSkills].filter(isNew)), skillScenes],
  ];
}

/** Hooks that have not run yet. */
const silent = new Set<string>();

function listen(title: string, rows: Map<string, unknown>): void {
  for (const [name, row] of rows as Map<string, Record<string, unknown>>) {
    for (const [field, hook] of Object.entries(row)) {
      if (typeof hook !== 'function') continue;
      const place = `${title} ${name}.${field}`;
      silent.add(place);
      row[field] = (...given: unknown[]) => {
        silent.delete(place);
        return hook(...given);
      };
    }
  }
}

function* playAll(plays: Play[]): Generator<string> {
  for (const [title, rows] of plays) listen(title, rows);
  for (const [title, rows, scenes] of plays) {
    for (const name of [...rows.keys()]) {
      for (const [scene, play] of Object.entries(scenes)) {
        const changes = play(name);
        if (changes) yield `${title} ${name} ${scene}: ${changes}`;
      }
    }
  }
}

const renewal =
  'Rows play differently. If that is meant, `npx vitest run test/rows.test.ts -u` writes them down anew; then read the diff of test/rows.txt.';

test('every row of the tables plays as it did', async () => {
  newGame();
  findGrantors();
  const lines = [...playAll(getPlays())];
  for (const festival of [...festivals.keys()]) {
    newGame();
    lines.push(...playAll(getFestivalPlays(festival)));
  }
  lines.push('', 'Hooks that none of these scenes reaches:', ...silent, '');
  await expect(lines.join('\n'), renewal).toMatchFileSnapshot('rows.txt');
}, 60_000);
