import { changePoints } from '../character/level';
import { getRandom, randomNum } from '../core/chance';
import { game } from '../core/game';
import { winMsg } from '../core/messages';
import { data, getLevelNow, getMinLevel } from '../core/record';
import { elementCfgs, monsterCfgs, prefixs } from '../core/tables';
import type { AttachSoulAttrs, ElementInstance, QualityAttr } from './types';

/** Forge experience that adds one per mille to the chance of each better quality. */
export const forgeQualityExp = 200;

export const qualityAttr: QualityAttr[] = [
  { name: '普通', color: '' },
  { name: '优秀', color: 'green' },
  { name: '精良', color: 'blue' },
  { name: '传说', color: 'orange' },
  { name: '神话', color: 'red' },
];

/** Forge experience for a piece of each quality. */
export const qualityAddForgeExp = [5, 10, 20, 50, 100];

/** Chance of each quality, per mille, without forge experience and at most. */
export const qualityRate = [0, 100, 50, 10, 1];
export const qualityRateMax = [0, 300, 200, 100, 50];
/** Chance of at least so many sockets, per mille. */
const holeRate: [number, number][] = [
  [6, 10],
  [5, 25],
  [4, 50],
  [3, 100],
  [2, 300],
  [1, 500],
];
/** The share of a monster's values that its soul gives a piece, at least and at most. */
export const attachSoulAttrRang = [0.9, 1.2] as const;

/** Prefixes lie up to so many levels below the piece. */
const prefixSpan = 10;
const maxPrefixLevel = 80;

/** Chance of each quality from 1 on, per mille. */
export function getQualityRate(): Record<number, number> {
  const skill = Math.trunc(data.forgeExp / forgeQualityExp);
  return Object.fromEntries(
    [1, 2, 3, 4].map((quality) => [quality, Math.min(qualityRate[quality] + skill, qualityRateMax[quality])]),
  );
}

/** The level by which prefixes are chosen: a shield's own, for everything else two below that of its row. */
export function getPrefixLevel({ name, level }: ElementInstance): number {
  const isOwn = elementCfgs.row(name).isDunpai && level <= maxPrefixLevel;
  const counted = isOwn ? level : level - (getMinLevel() + 1);
  return Math.max(1, Math.min(maxPrefixLevel, counted));
}

/** Rolls the quality into the piece and answers a prefix of it; its values are the caller's to add. */
export function getFix(piece: ElementInstance, fixRate = 1): string | null {
  const rates = getQualityRate();
  piece.quality =
    [4, 3, 2, 1].find((quality) => randomNum(1, 1000) <= rates[quality] * fixRate) ?? piece.quality;
  const level = getPrefixLevel(piece);
  const fitting = [...prefixs.keys()].filter((name) => {
    const prefix = prefixs.get(name)!;
    return prefix.quality === piece.quality && prefix.level >= level - prefixSpan && prefix.level <= level;
  });
  return getRandom(fitting) ?? null;
}

function addPrefix(piece: ElementInstance, name: string): void {
  const { atk = 0, def = 0, endurance = 0 } = prefixs.get(name)!.attrs;
  piece.showName = name + piece.name;
  piece.atk += atk;
  piece.def += def;
  piece.endurance = (piece.endurance ?? 0) + endurance;
  piece.maxEndurance = Math.max(piece.maxEndurance ?? 0, piece.endurance);
}

/** Whether a piece would lose its soul for none: 后悔药 leads back to the first playthrough, which has no souls. */
export const losesSoul = ({ attachSoulAttrs }: ElementInstance): boolean =>
  data.order === 1 && attachSoulAttrs !== null;

/** Gives the piece the soul of a monster of the playthrough before; there is none in the first. */
export function equipAttachSoul(piece: ElementInstance): void {
  piece.attachSoulAttrs = null;
  if (data.order === 1) return;
  const fitting = [...monsterCfgs.keys()].filter((name) => {
    const { type, level } = monsterCfgs.row(name);
    return !type && level <= piece.level && name !== '无害小动物';
  });
  const name = getRandom(fitting);
  const monster = name && game.createBattleMonster(name, { isControl: true, order: data.order - 1 });
  if (!monster || monster.level <= 0) return;

  const soul: AttachSoulAttrs = { name: `${monster.level}级${monster.showName || monster.name}` };
  const [least, most] = attachSoulAttrRang;
  for (const attr of ['hp', 'atk', 'def', 'suck'] as const) {
    if (piece[attr] <= 0 || (attr === 'suck' && monster.suck <= 0)) continue;
    const share = attr === 'hp' ? 10 : 1;
    const gain = randomNum(
      Math.trunc((monster[attr] * least) / share),
      Math.trunc((monster[attr] * most) / share),
    );
    soul[attr] = gain;
    piece[attr] += gain;
  }
  piece.attachSoulAttrs = soul;
}

/** Whether each such piece that the player forges is a top roll. */
export const isAlwaysTop = ({ isArmor }: ElementInstance): boolean =>
  isArmor && data.race.name === '狩猎神裔-铠甲神匠';

/** Gives an attribute point: for the first piece of a name in the highest quality, and for its first top roll. */
export function rewardSmith(made: string): void {
  changePoints(1);
  winMsg(`你首次锻造出了${made}，奖励1点属性点`);
}

function countForged({ name, quality }: ElementInstance): void {
  const counts = data.forgeCount[name];
  const record = typeof counts === 'object' ? counts : {};
  data.forgeCount[name] = record;
  if (!record[quality] && quality === 4) rewardSmith(`神话品质的${name}`);
  record[quality] = (record[quality] ?? 0) + 1;
}

/** Rolls quality, prefix, sockets and soul of a new piece; only the player's own are counted. */
export function getEquipQuality(piece: ElementInstance, forMonster = false): ElementInstance {
  piece.level = getLevelNow(piece.level);
  if (piece.quality > 0) {
    if (!forMonster) data.forgeCount[piece.name] = (Number(data.forgeCount[piece.name]) || 0) + 1;
    return piece;
  }
  const prefix = getFix(piece);
  if (prefix) addPrefix(piece, prefix);
  const roll = randomNum(1, 1000);
  const holes = holeRate.find(([, rate]) => roll <= rate)?.[0] ?? 0;
  piece.hole = Array(holes).fill(null);
  if (!forMonster) countForged(piece);
  equipAttachSoul(piece);
  return piece;
}
