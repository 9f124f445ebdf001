import { getRandom, randomNum } from '../core/chance';
import { variations } from '../core/tables';
import type { ElementInstance, Variation, VariationAttr } from './types';

const spread = 0.3;

/** The summed values of several affixes. */
export type AffixSums = Partial<Record<'atk' | 'def' | 'hp' | 'suck', number>>;
type AffixAmount = Exclude<VariationAttr, { attr: 'skill' }>;

/** Whether a weapon or a piece of armour may take the affix. */
export const fitsAffix = ({ equipTypes }: Variation, piece: Pick<ElementInstance, 'isWeapon' | 'isArmor'>) =>
  equipTypes.length > 1 || (equipTypes[0] === '武器' ? piece.isWeapon : piece.isArmor);

/** The least and the most that an affix adds at that level. */
export function getAffixBounds(amount: AffixAmount, level: number): [number, number] {
  if (amount.attr === 'suck') return [1, Math.min(level, amount.most)];
  const base = Math.trunc(level * amount.perLevel);
  return [Math.trunc(base * (1 - spread)) || 1, Math.trunc(base * (1 + spread)) || 1];
}

export const getMonsterAffixes = (): Variation[] => [...variations.values()].filter((row) => !row.onlyEquip);

/** Draws an affix for a monster of that level and adds what it gives to the sums; answers its name. */
export function rollAffix(level: number, sums: AffixSums): string {
  const affix = getRandom(getMonsterAffixes());
  if (!affix) return '';
  for (const amount of affix.attrs) {
    if (amount.attr === 'skill') continue;
    sums[amount.attr] = (sums[amount.attr] ?? 0) + randomNum(...getAffixBounds(amount, level));
  }
  return affix.name;
}
