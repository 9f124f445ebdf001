/*
 * Replaces a bag piece's mutation affix with a randomly drawn one, paid for in variation points.
 * Every check and the player's consent come before the first change, so an early return costs
 * nothing. The new values are rolled apart from the piece, then swapped in as a difference from
 * the old enchantment, whose recorded amounts must therefore match what the piece really got from
 * it.
 */
import { raceRow } from '../character/race';
import { getRandom, randomNum } from '../core/chance';
import { host } from '../core/host';
import { refuse, winMsg } from '../core/messages';
import { data } from '../core/record';
import { save } from '../core/store';
import { variations } from '../core/tables';
import { taskOver } from '../tasks/guide';
import { fitsAffix, getAffixBounds } from './affixes';
import { getBagItemById } from './bag';
import { openBench } from './bench';
import { changePiece } from './equip';
import { countCores } from './inlays';
import { getShowName } from './piece';
import type { ElementInstance, Enhancement, Variation } from './types';

const attrs = ['hp', 'atk', 'def', 'suck'] as const;
/** The share by which each 强效附魔 core raises the level that the enchantment is worked out for. */
const coreShare = 0.3;
/**
 * Core kinds as `countCores` expects them, without the prefix that it adds itself.
 */
const fullCores = { hp: '附魔生命', atk: '附魔攻击', def: '附魔防御', suck: '附魔吸血' };

export const renderEnhancements = () => openBench('enhancements');

/** Variation points for one enchantment. */
export const getEnchantCost = () => (raceRow().enchantsFree ? 0 : data.level ** 2);

function rollEnchantment({ name, attrs }: Variation, piece: ElementInstance): Enhancement {
  const rolled: Enhancement = { name };
  // The character's level counts here, not the piece's: level 10 with one such core gives trunc(10
  // * 1.3) = 13.
  const level = Math.trunc(data.level * (1 + coreShare * countCores(piece, '强效附魔')));
  for (const entry of attrs) {
    if (entry.attr === 'skill') {
      // Cloned, so that a change to this piece's recipes can't reach the shared table.
      rolled.skills = { ...rolled.skills, [entry.name]: structuredClone(entry.recipes) };
      continue;
    }
    const { attr } = entry;
    const [min, max] = getAffixBounds(entry, level);
    // One matching core is enough for the maximum; more of them add nothing here.
    const amount = countCores(piece, fullCores[attr]) ? max : randomNum(min, max);
    rolled[attr] = (rolled[attr] ?? 0) + amount;
    rolled[`${attr}Min`] = (rolled[`${attr}Min`] ?? 0) + min;
    rolled[`${attr}Max`] = (rolled[`${attr}Max`] ?? 0) + max;
  }
  return rolled;
}

/** Gives the piece a mutation affix in place of the one that it had. */
export function startEnchant(id: string): void {
  const piece = getBagItemById(id);
  const cost = getEnchantCost();
  if (!piece) {
    refuse('请选择要附魔的装备');
    return;
  }
  if (data.variationNum < cost) {
    refuse('变异点不足');
    return;
  }
  const question = `这件装备洗涤过，附魔后等级会重新提高到${data.level}级，确定附魔吗？`;
  if (piece.washing && piece.level < data.level && !host.confirm(question)) return;
  const affix = getRandom([...variations.values()].filter((row) => fitsAffix(row, piece)));
  if (!affix) return;
  changePiece(piece, () => {
    const before = piece.enhancements;
    const rolled = rollEnchantment(affix, piece);
    // An old atk of 12 and a new one of 8 change the piece by -4. A value that either side lacks
    // counts as 0.
    for (const attr of attrs) piece[attr] += (rolled[attr] ?? 0) - (before?.[attr] ?? 0);
    piece.enhancements = rolled;
    piece.level = Math.max(piece.level, data.level);
  });
  data.variationNum -= cost;
  taskOver('307');
  winMsg(`附魔成功，[${getShowName(piece)}]获得变异词条[${affix.name}]`);
  save();
}
