import { getStatus } from '../battle/status';
import { randomNum } from '../core/chance';
import { monsterDefaults } from '../core/defaults';
import { data, getMinLevel, isRace, levelsPerOrder } from '../core/record';
import { session } from '../core/session';
import { elementCfgs, monsterCfgs } from '../core/tables';
import { getMonsterRunes } from '../items/inlays';
import { createPiece } from '../items/piece';
import { getEquipQuality } from '../items/quality';
import type { DropEntry, ElementCfg } from '../items/types';
import { getCthulhuGodBelief, getCthulhuGodInterest, getCthulhuGodSummoned } from '../oldgods/checks';
import { distort, mutate } from './distortion';
import { prefixName } from './names';
import { addAttrs, inEndlessDungeon, orderUp } from './scaling';
import type { BattleMonster, MonsterCfg, MonsterType } from './types';

/** Favour at which a deity comes to every fight itself, instead of the monster. */
export const godBattle = -10_000;
export const godWar = '此后你遇到的每一场战斗都会变成无法逃跑的神战';
/** Favour from which on a deity strengthens all monsters, and by how much for each 100 below it. */
export const minGodFavorMonster = -1000;
export const godMonsterAddAttr = { hp: 50, atk: 2, def: 1 };
/** Comes for the companion himself: no deity takes his place, and no distortion his form. */
const creator = '创世神';
/** Percent of monsters that hold a weapon, and that wear armour, if the rule set `dlcMonsterEquip` is on. */
const armsRate = 10;

/** What every monster may drop besides its own. */
export function getCommItems(type: MonsterType, level: number, { isNpc = false } = {}): DropEntry[] {
  const machine = isRace('机械族');
  const items = [
    ...getMonsterRunes(type, level),
    { name: '机械碎片', minNum: machine ? -3 : -18, maxNum: 1 },
    { name: '机械核心', minNum: machine ? -100 : -200, maxNum: 1 },
    { name: '牵引卷轴', minNum: -18, maxNum: 1 },
  ];
  if (data.mythCurse && !data.inDungeon && !isNpc) items.push({ name: '神话之力', minNum: 1, maxNum: 1 });
  return items.concat(session.festival?.monsterItems ?? []);
}

/**
 * The row as a living enemy, before anything has made it stronger. The row comes last: written the
 * other way round, a copy takes a hundred times as long.
 */
export const fromRow = (name: string, row: MonsterCfg): BattleMonster => ({
  name,
  showName: null,
  maxHp: row.hp,
  shield: 0,
  status: [],
  startAttrs: null,
  distorted: false,
  distortedObjs: null,
  affixes: null,
  variation: false,
  weapon: null,
  armor: null,
  npcId: null,
  playerAtkMonster: false,
  hasItems: null,
  seePlayer: false,
  runFail: 0,
  used: {},
  marks: {},
  customUsed: {},
  oldAttrs: {},
  ...monsterDefaults,
  ...row,
});

/** The deities that hate the player enough to fight in person. */
const getHaters = (): string[] =>
  Object.keys(data.deitys).filter((name) => data.deitys[name].godFavor <= godBattle);
/** Those that come: none while an Old God stands in their way. */
export const getAngryDeities = (): string[] =>
  getCthulhuGodSummoned() || getCthulhuGodBelief() ? [] : getHaters();

/** The deity that comes in place of a monster, and lets nobody flee. */
export const getIntruder = (monster = ''): string | undefined =>
  inEndlessDungeon() || monster === creator ? undefined : getAngryDeities()[0];

function multiply(
  monster: BattleMonster,
  rate: number,
  fields: ('hp' | 'atk' | 'def' | 'suck' | 'exp')[],
): void {
  for (const field of fields) monster[field] = Math.trunc(monster[field] * rate);
}

/** Each level of an endless dungeon makes its monster stronger by half. It drops only when the player leaves. */
function growInDungeon(monster: BattleMonster, order: number): void {
  orderUp(monster, order);
  monster.items = [];
  const step = order === data.order ? 0.5 : 0;
  multiply(monster, 1 + (data.dungeonLevel - 1) * step, ['hp', 'atk', 'def', 'suck', 'exp']);
}

/** Against a player of the race 栖鸦, monsters of a higher level are stronger, by 5% for each level. */
function faceCrow(monster: BattleMonster, row: MonsterCfg): void {
  const gap = row.level - data.level;
  if (isRace('栖鸦') && gap > 0 && !row.keepAttr) multiply(monster, 1 + 0.05 * gap, ['atk', 'def', 'hp']);
}

/** Angered deities strengthen whatever the player meets; so do all of them once the last god is beaten. */
function bringPunishment(monster: BattleMonster): void {
  if (monster.keepAttr || getCthulhuGodSummoned() || getCthulhuGodInterest()) return;
  let times = data.passAll ? 1000 * data.order - 9 : 0;
  for (const { godFavor } of getCthulhuGodBelief() ? [] : Object.values(data.deitys)) {
    if (godFavor <= minGodFavorMonster) times += Math.trunc((godFavor - minGodFavorMonster) / -100) + 1;
  }
  if (!times) return;
  const { hp, atk, def } = godMonsterAddAttr;
  addAttrs(monster, { hp: hp * times, atk: atk * times, def: def * times });
  prefixName(monster, '神罚·');
}

/** After the use of 神话诅咒 the next monster is harder, and drops more of its own items. */
function bringCurse(monster: BattleMonster, row: MonsterCfg): void {
  if (!data.mythCurse || data.inDungeon || row.keepAttr) return;
  multiply(monster, 5, ['hp']);
  multiply(monster, 2, ['atk', 'def']);
  const own = new Set(row.items.map((item) => item.name));
  monster.items = monster.items.map((item) =>
    own.has(item.name) ? { ...item, minNum: Math.max(item.minNum + 5, 5), maxNum: item.maxNum + 5 } : item,
  );
  prefixName(monster, '诅咒·');
  data.mythCurse = false;
}

/** Forges the first piece of the catalogue that fits, and gives it to the monster. */
function equipMonster(
  monster: BattleMonster,
  slot: 'weapon' | 'armor',
  fits: (row: ElementCfg, name: string) => boolean,
) {
  if (randomNum() > armsRate) return;
  for (const [name, row] of elementCfgs) {
    if (!fits(row, name)) continue;
    const piece = getEquipQuality(createPiece({ name, quantity: 1 }), true);
    addAttrs(monster, piece);
    monster[slot] = piece;
    monster.status.push(getStatus(slot === 'weapon' ? '持有武器' : '穿戴护甲'));
    return;
  }
}

function takeArms(monster: BattleMonster): void {
  const level = monster.level - getMinLevel();
  equipMonster(
    monster,
    'weapon',
    (row, name) =>
      row.isWeapon && !/盾|技能石/.test(name) && row.level >= level - 11 && row.level <= level - 1,
  );
  // Armour is chosen by the full level, which no armour has in later playthroughs.
  equipMonster(
    monster,
    'armor',
    (row) => row.isArmor && row.level >= monster.level - 10 && row.level <= monster.level,
  );
}

/**
 * A monster as an enemy, made stronger by the state of the game, step by step. With `isControl` gods and
 * curses don't change it; `isPart` is for monsters that are merged into a distorted one; an earlier `order`
 * gives it the strength of that playthrough.
 */
export function createBattleMonster(
  name: string,
  {
    isControl = false,
    isPart = false,
    order = data.order,
  }: { isControl?: boolean; isPart?: boolean; order?: number } = {},
): BattleMonster {
  const row = monsterCfgs.get(name);
  if (!row) throw new Error(`没有这种怪物：${name}`);
  const monster = fromRow(name, row);
  monster.items = [
    ...row.items.map(({ name, minNum, maxNum }) => ({ name, minNum, maxNum })),
    ...getCommItems(row.type, row.level),
  ];
  if (order < data.order) monster.level -= levelsPerOrder * (data.order - order);

  if (inEndlessDungeon()) {
    growInDungeon(monster, order);
  } else {
    const deity = isControl ? undefined : getIntruder(name);
    if (deity) return fromRow(deity, monsterCfgs.row(deity));
    orderUp(monster, order);
    if (!isControl && randomNum() <= data.worldReallyNum && name !== creator) distort(monster, order);
    mutate(monster);
    if (order === data.order && !isPart) faceCrow(monster, row);
    if (!isControl) bringPunishment(monster);
    if (!isControl) bringCurse(monster, row);
  }
  if (data.dlcMonsterEquip) takeArms(monster);

  const { hp, atk, def, atkSpd } = monster;
  monster.maxHp = hp;
  monster.startAttrs = { maxHp: hp, atk, def, atkSpd };
  return monster;
}
