import { pieceDefaults } from '../core/defaults';
import { getNewId } from '../core/store';
import type { ElementInstance, RecipeCfg } from './types';

/** A stored or partial piece as a piece: what it lacks reads the class defaults. */
export const toPiece = (own: Partial<ElementInstance> & { name: string }): ElementInstance =>
  Object.assign(Object.create(pieceDefaults), { id: getNewId(), hole: [] }, own);

/** A new piece of that name, in no container yet. */
export const createPiece = (own: Partial<ElementInstance> & { name: string }): ElementInstance =>
  toPiece(own);

export const getAtk = (piece: ElementInstance): number => piece.atk;
export const getHp = (piece: ElementInstance): number => piece.hp;
export const getAtkNum = (piece: ElementInstance): number => piece.atkNum;
export const getAllSkill = (_piece: ElementInstance): string[] => [];
export const getAllSkillRecipes = (_piece: ElementInstance): Record<string, RecipeCfg> => ({});
