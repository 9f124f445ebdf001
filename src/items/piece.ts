import { pieceDefaults } from '../core/defaults';
import { data, isRace } from '../core/record';
import { getNewId } from '../core/store';
import { elementCfgs } from '../core/tables';
import type { ElementInstance, RecipeCfg } from './types';

type Own = Partial<ElementInstance> & { name: string };

/** Fields of a row that, like its hooks, aren't copied to new pieces. */
const onRowOnly = new Set(['text', 'elemental', 'hole']);

/** A stored or partial piece as a piece: what it lacks reads the class defaults. */
export function toPiece(own: Own): ElementInstance {
  const piece: ElementInstance = Object.assign(
    Object.create(pieceDefaults),
    own.id ? null : { id: getNewId() },
    own,
  );
  piece.hole = [...(own.hole ?? [])];
  if ('endurance' in own && !own.maxEndurance) piece.maxEndurance = piece.endurance;
  return piece;
}

/** A new piece of that name, in no container yet: what its row states now, and what the caller adds. */
export function createPiece(own: Own): ElementInstance {
  const row = elementCfgs.row(own.name);
  const stated: Record<string, unknown> = {};
  for (const [field, value] of Object.entries(row)) {
    if (typeof value === 'function' || onRowOnly.has(field)) continue;
    stated[field] = value && typeof value === 'object' ? structuredClone(value) : value;
  }
  if ('endurance' in stated) stated.maxEndurance ||= stated.endurance;
  return toPiece({ ...stated, hole: Array(row.hole).fill(null), ...own, id: getNewId() });
}

/** The same piece for another container; it keeps its id. */
export const copyPiece = (piece: ElementInstance, changes: Partial<ElementInstance> = {}): ElementInstance =>
  toPiece({ ...piece, ...changes });

export const isSkillStone = (piece: { name: string }) => piece.name.startsWith('技能石');
/** The name that the player sees, which may be one of the player's own. */
export const getShowName = (piece: { name: string; showName?: string | null }) =>
  piece.showName || piece.name;

/** The attack that a piece deals or gives now; it may depend on the enemy and on the place. */
export function getAtk(piece: ElementInstance): number {
  if (!data.race) return piece.atk;
  const enemy = data.battleMonster;
  if (enemy?.tags.includes('克系神') && !piece.name.includes('技能石：') && !piece.isThrow) return 0;
  let bonus = piece.isThrow && isRace('地球人') ? 1 : 0;
  for (const { tag, rate } of piece.atkTags) if (enemy?.tags.includes(tag)) bonus += rate;
  const base = elementCfgs.row(piece.name).myAtk?.(piece) ?? piece.atk;
  return Math.trunc(base * (1 + Math.max(bonus, -1)));
}

/** What the worn weapon adds to an attack. Old saves may wear a skill stone, which adds nothing. */
export const getWeaponAtk = () => (data.weapon && !isSkillStone(data.weapon) ? getAtk(data.weapon) : 0);

export const getHp = (piece: ElementInstance): number =>
  elementCfgs.row(piece.name).myHp?.(piece) ?? piece.hp;

/** Hits of one attack. */
export function getAtkNum(piece: ElementInstance): number {
  const row = elementCfgs.row(piece.name);
  return row.getAtkNum?.(piece) ?? row.atkNum + (piece.isArrow && isRace('精灵-游侠将军') ? 1 : 0);
}

/** Skill → how its stone is made: the piece's own, and over them those of its enchantment. */
export const getAllSkillRecipes = (piece: ElementInstance): Record<string, RecipeCfg> => ({
  ...piece.skills,
  ...piece.enhancements?.skills,
});
export const getAllSkill = (piece: ElementInstance): string[] => Object.keys(getAllSkillRecipes(piece));
