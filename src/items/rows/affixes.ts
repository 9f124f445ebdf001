/*
 * Builds the table of affixes, each keyed by its name and stating which kinds of equipment may
 * carry it and what it grants. Four small helpers make the numeric grants, pairing the figure with
 * the text that describes it, and the table combines them. Nothing is rolled here: the entries are
 * plain data. The last entry grants a skill with a recipe in place of a number.
 */
import { createRecipesCfg } from '../../core/builders';
import { codexLink, markup } from '../../core/markup';
import type { Variation, VariationAttr } from '../types';

/**
 * The second argument changes the wording only, so it must say the same as perLevel: atk(0.7)
 * reads 等级*0.7, while atk(0.5, '(等级/2)') keeps 0.5 as its figure.
 */
const atk = (perLevel: number, level = `(等级*${perLevel})`): VariationAttr => ({
  attr: 'atk',
  perLevel,
  text: `增加【${level}±30%】的攻击力，最少增加1点`,
});
const def = (perLevel: number, level = `(等级*${perLevel})`): VariationAttr => ({
  attr: 'def',
  perLevel,
  text: `增加【${level}±30%】的防御力，最少增加1点`,
});
/**
 * Unlike attack and defence, this text promises no minimum of 1.
 */
const hp = (perLevel: number): VariationAttr => ({
  attr: 'hp',
  perLevel,
  text: `增加【(等级*${perLevel})±30%】的血量上限`,
});
/**
 * Carries a cap in place of a factor per level. By its text, suck(25) on a level 40 piece gives 1
 * to 25, and on a level 10 piece 1 to 10.
 */
const suck = (most: number): VariationAttr => ({
  attr: 'suck',
  most,
  text: `随机增加【1~等级(最大不超过${most})】%的吸血`,
});

/** Affixes of mutated monsters, of later playthroughs and of enchanted equipment. */
export const affixes: Record<string, Omit<Variation, 'name'>> = {
  锋利: { equipTypes: ['武器'], attrs: [atk(1, '等级')] },
  坚固: {
    equipTypes: ['护甲'],
    attrs: [{ attr: 'def', perLevel: 1, text: '增加【等级±30%】防御力，最少增加1点' }],
  },
  强壮: {
    equipTypes: ['武器', '护甲'],
    attrs: [{ attr: 'hp', perLevel: 10, text: '增加【（等级±30%）*10】的血量上限' }],
  },
  战斗: { equipTypes: ['武器', '护甲'], attrs: [atk(0.5, '(等级/2)'), def(0.5, '(等级/2)')] },
  剑士: { equipTypes: ['武器', '护甲'], attrs: [atk(0.7), def(0.3)] },
  卫兵: { equipTypes: ['武器', '护甲'], attrs: [atk(0.3), def(0.7)] },
  兽人: { equipTypes: ['武器', '护甲'], attrs: [atk(0.5), hp(5)] },
  猎豹: { equipTypes: ['武器', '护甲'], attrs: [atk(0.7), hp(3)] },
  巨象: { equipTypes: ['武器', '护甲'], attrs: [atk(0.3), hp(7)] },
  龙龟: { equipTypes: ['护甲'], attrs: [def(0.5), hp(5)] },
  金刚: { equipTypes: ['护甲'], attrs: [def(0.7), hp(3)] },
  肉山: { equipTypes: ['护甲'], attrs: [def(0.3), hp(7)] },
  渴血: { equipTypes: ['武器'], attrs: [suck(50)] },
  血族: { equipTypes: ['武器'], attrs: [atk(0.5), suck(25)] },
  猩红刺客: { equipTypes: ['武器'], attrs: [atk(0.7), suck(15)] },
  猩红贵族: { equipTypes: ['武器'], attrs: [atk(0.3), suck(35)] },
  食尸鬼: { equipTypes: ['武器', '护甲'], attrs: [def(0.5), suck(25)] },
  血战士: { equipTypes: ['武器', '护甲'], attrs: [def(0.7), suck(15)] },
  血蛭: { equipTypes: ['武器', '护甲'], attrs: [def(0.3), suck(35)] },
  血源: { equipTypes: ['武器', '护甲'], attrs: [hp(5), suck(25)] },
  血池: { equipTypes: ['武器', '护甲'], attrs: [hp(7), suck(15)] },
  血泵: { equipTypes: ['武器', '护甲'], attrs: [hp(3), suck(35)] },
  震动: {
    onlyEquip: true,
    equipTypes: ['武器'],
    attrs: [
      {
        attr: 'skill',
        name: '震击',
        recipes: createRecipesCfg({ 纤维: 1 }),
        text: markup`附带技能：震击${codexLink('技能石：震击')}`,
      },
    ],
  },
};
