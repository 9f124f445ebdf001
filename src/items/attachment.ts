import { refuse, winMsg } from '../core/messages';
import { data } from '../core/record';
import { save } from '../core/store';
import { getBagItemById, reduceItemById } from './bag';
import { takeOff } from './equip';
import { getShowName, isSkillStone } from './piece';
import type { ElementInstance } from './types';

const added = ['atk', 'atkSpd', 'def', 'defProp', 'suck', 'hp'] as const;

/** Bow blanks, and the weapons that can be attached to them; a finished bow is neither. */
export const getAttachable = (): ElementInstance[] =>
  data.bag.filter((piece) => !isSkillStone(piece) && piece.isWeapon !== piece.isBow);

/** Makes a bow: the blank takes over the weapon's values, and the weapon is used up. */
export function attach(blankId: string, weaponId: string): void {
  const blank = getBagItemById(blankId);
  const weapon = getBagItemById(weaponId);
  if (!blank || !weapon) {
    refuse('请选择参与转移的装备');
    return;
  }
  if (data.weapon?.id === weapon.id) takeOff('weapon');
  for (const attr of added) blank[attr] += weapon[attr];
  const tags = structuredClone(blank.atkTags);
  for (const { tag, rate } of weapon.atkTags) {
    const own = tags.find((entry) => entry.tag === tag);
    if (own) own.rate += rate;
    else tags.push({ tag, rate });
  }
  const { quality, noWear, hole, enhancements, temperAttr, warpSmelter } = weapon;
  Object.assign(blank, {
    isWeapon: true,
    showName: `弓:${getShowName(weapon)}`,
    level: Math.max(blank.level, weapon.level),
    atkTags: tags,
    ...structuredClone({ quality, noWear, hole, enhancements, temperAttr, warpSmelter }),
  });
  reduceItemById(weapon.id);
  winMsg('自然附着已完成');
  save();
}
