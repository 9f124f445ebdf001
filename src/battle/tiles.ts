import { raceRow } from '../character/race';
import { conf, data } from '../core/record';
import { elementCfgs } from '../core/tables';
import { formatNumber } from '../core/texts';
import { getNumByBag } from '../items/bag';
import { getAtk, getHp, getShowName, isSkillStone } from '../items/piece';
import { qualityAttr } from '../items/quality';
import type { ElementInstance } from '../items/types';
import { getSanAtk, isCthulhuGod } from '../oldgods/checks';
import { getRunRate } from './flight';
import { isUsedUp } from './items';
import { isSeal } from './status';

export const battleTabs = ['全部', '技能', '物品', '投掷'] as const;
export type BattleTab = (typeof battleTabs)[number];

/** A tile of the battle window: an action, or something that is only shown. */
export interface BattleTile {
  kind: 'weapon' | 'drug' | 'throw' | 'only-show' | 'kill-player';
  id: string;
  name: string;
  /** Durability, or how many there are. */
  mark?: string;
  note: string;
  /** Classes that colour it. */
  look?: string;
}

/** Called with the tiles once they are worked out; handlers may change them. */
export const onBattlePageRendered: ((tiles: BattleTile[]) => void)[] = [];

export function getTiles(tab: BattleTab): BattleTile[] {
  const sealed = isSeal(data);
  const tiles = [getArmorTile(), getWeaponTile(sealed), ...getMoves(sealed), ...getBagTiles(tab, sealed)];
  for (const handler of onBattlePageRendered) handler(tiles);
  return tiles;
}

/** The tiles for what is in the bag, found in one pass: it may be large, and is read for each turn. */
function getBagTiles(tab: BattleTab, sealed: boolean): BattleTile[] {
  const stones: BattleTile[] = [];
  const thrown: BattleTile[] = [];
  const used: BattleTile[] = [];
  for (const piece of data.bag) {
    if (sealed && isSkillStone(piece)) continue;
    if (isReadyStone(piece)) stones.push(getStoneTile(piece));
    if (piece.isThrow) thrown.push(getThrowTile(piece));
    if (isOffered(piece)) used.push(getItemTile(piece));
  }
  return { 全部: [...stones, ...thrown, ...used], 技能: stones, 投掷: thrown, 物品: used }[tab];
}

/** Empty for 0: most stones have an effect instead of a number, and "0" would say that they do nothing. */
const effectNote = (kind: 'atk' | 'hp', amount: number) => (amount ? `${kind}：${formatNumber(amount)}` : '');

function getArmorTile(): BattleTile {
  const { armor } = data;
  const kind = 'only-show';
  if (!armor) return { kind, id: 'armor', name: '无护甲', note: `防御力：${formatNumber(data.def)}` };
  return {
    kind,
    id: 'armor',
    name: getShowName(armor),
    mark: formatNumber(armor.endurance ?? 0),
    note: `防御力：${formatNumber(armor.def)}`,
    look: 'armor',
  };
}

function getWeaponTile(sealed: boolean): BattleTile {
  const { weapon } = data;
  if (raceRow().cantStrike) return { kind: 'only-show', id: 'hand', name: '无法攻击', note: '' };
  if (!weapon || (sealed && isSkillStone(weapon))) {
    return {
      kind: 'weapon',
      id: 'hand',
      name: '空手',
      note: `atk：${formatNumber(getSanAtk(data.atk))}`,
      look: 'hand',
    };
  }
  const own = isSkillStone(weapon) ? 0 : data.atk;
  return {
    kind: 'weapon',
    id: weapon.id,
    name: getShowName(weapon),
    mark: String(weapon.endurance),
    note: effectNote('atk', getSanAtk(getAtk(weapon) + own)),
    look: 'hand',
  };
}

/** Actions that need no piece: dodging, running, giving up, automatic attacks. */
function getMoves(sealed: boolean): BattleTile[] {
  const enemy = data.battleMonster;
  const moves: BattleTile[] = [];
  // Who can neither strike nor flee may have no move while he is sealed, and then no turn would end the seal.
  const isStuck = sealed && raceRow().cantStrike && enemy?.notRun;
  if (conf.showDodgeBtn || isStuck) {
    moves.push({ kind: 'weapon', id: 'dodge', name: '闪避', note: '30%概率闪避' });
  }
  // Old Gods bar flight in their own rows: a monster that was merged with one can be fled like any other.
  if (raceRow().escapes || !enemy?.notRun) {
    moves.push({ kind: 'weapon', id: 'run', name: '逃跑', note: `成功率：${getRunRate()}/100` });
  }
  if (enemy?.notRun) moves.push({ kind: 'kill-player', id: 'give-up', name: '放弃抵抗', note: 'HP变为0' });
  if (conf.showAutoBattle && !raceRow().cantStrike) {
    moves.push({ kind: 'weapon', id: 'auto', name: '自动攻击', note: '点击屏幕停止' });
  }
  return moves;
}

const getLook = (piece: ElementInstance) =>
  `${qualityAttr[piece.quality]?.color ?? ''} ${piece.jp ? 'jp-name' : ''}`;

/** Whether the player can strike with that stone. */
export const canStrike = (piece: ElementInstance): boolean =>
  piece.isWeapon && isSkillStone(piece) && (piece.endurance ?? 0) > 0 && piece.level <= data.level;

const isReadyStone = (piece: ElementInstance) => canStrike(piece) && piece.id !== data.weapon?.id;

const getStoneTile = (piece: ElementInstance): BattleTile => ({
  kind: 'weapon',
  id: piece.id,
  name: getShowName(piece),
  mark: formatNumber(piece.endurance ?? 0),
  note: effectNote('atk', getSanAtk(getAtk(piece))),
  look: getLook(piece),
});

const getThrowTile = (piece: ElementInstance): BattleTile => ({
  kind: 'throw',
  id: piece.id,
  name: getShowName(piece),
  mark: String(piece.quantity),
  note: effectNote('atk', getAtk(piece)),
  look: getLook(piece),
});

function isOffered(piece: ElementInstance): boolean {
  if (!elementCfgs.row(piece.name).battleUse || (isUsedUp(piece) && !conf.showUsed)) return false;
  if (piece.name !== '短程传送卷轴') return true;
  return data.battleMonster?.name !== '创世神' && (!isCthulhuGod() || getNumByBag('旧印') > 0);
}

function getItemTile(piece: ElementInstance): BattleTile {
  return {
    kind: 'drug',
    id: piece.id,
    name: getShowName(piece),
    mark: String(piece.quantity),
    note: effectNote('hp', getHp(piece)),
    look: getLook(piece),
  };
}
