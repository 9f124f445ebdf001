/*
 * Holds the price list of a designed race and its skills, and turns a designed skill into readable
 * text. The two tables give an option its label, its price in points, a step if it is a number
 * and, for skills, a default; the designer looks options up by field name and charges what it
 * finds here. `newSkill` fills a skill from those defaults, and `getSkillText` describes whatever
 * values it has by now. A skill that can't work yet yields a warning as its text or within it.
 * Nothing here keeps state or changes a design.
 */
import { colored, join, type Text } from '../core/markup';
import type {
  AttrOptionCfg,
  CustomAttackSkill,
  CustomEffectSkill,
  CustomSkillCfg,
  DesignAttr,
  EmptyCustomSkill,
  SkillOptionCfg,
} from './types';

/** The row of every attack stone that a player designed; each shows a name of its own. */
export const customStone = '技能石：超脱攻击技能';

/** What a design may raise, in the designer's order. */
export const canChangeAttr: Record<DesignAttr, AttrOptionCfg> = {
  hp: { name: '初始生命', type: 'number', step: 20, need: 1 },
  hunger: { name: '初始饥饿', type: 'number', step: 10, need: 1 },
  water: { name: '初始水份', type: 'number', step: 10, need: 1 },
  weight: { name: '初始重量', type: 'number', step: 10, need: 1 },
  atk: { name: '初始攻击', type: 'number', step: 1, need: 2 },
  def: { name: '初始防御', type: 'number', step: 1, need: 2 },
  hpUp: { name: '升级提升生命值', type: 'number', step: 10, need: 10 },
  hungerUp: { name: '升级提升饥饿', type: 'number', step: 1, need: 5 },
  waterUp: { name: '升级提升水份', type: 'number', step: 1, need: 5 },
  weightUp: { name: '升级提升负重', type: 'number', step: 2, need: 5 },
  atkUp: { name: '升级提升攻击', type: 'number', step: 1, need: 20 },
  defUp: { name: '升级提升防御', type: 'number', step: 1, need: 20 },
  attrPoint: { name: '升级获得属性点', type: 'number', step: 1, need: 30 },
  atkSpd: { name: '攻击速度', type: 'number', step: 1, need: 50 },
  noHunger: { name: '是否无饥饿种族', type: 'switch', default: false, need: 50 },
};

/** What a designed skill can do, by its kind, in the designer's order. */
export const canChangSkill: Record<'攻击类' | '效果类', Record<string, SkillOptionCfg>> = {
  攻击类: {
    noSuck: { name: '是否可吸血', type: 'switch', default: false, need: 30 },
    atkNum: { name: '攻击次数', type: 'number', default: 1, step: 1, need: 30 },
    playerAtk: { name: '玩家攻击加成', type: 'switch', default: false, need: 10 },
    weaponAtk: { name: '武器攻击加成', type: 'switch', default: false, need: 10 },
    dd: { name: '无视防御', type: 'switch', default: false, need: 20 },
    rate: { name: '伤害倍率', type: 'number', default: 1, step: 0.25, need: 10 },
  },
  效果类: {
    onlyOne: { name: '限用一次', type: 'switch', default: true, need: 30 },
    atkUpRate: { name: '攻击提高倍率', type: 'number', default: 0, step: 0.5, need: 20, lock: 'onlyOne' },
    defUpRate: { name: '防御提高倍率', type: 'number', default: 0, step: 0.5, need: 30, lock: 'onlyOne' },
    levelUpAtk: { name: '每级提高攻击', type: 'number', default: 0, step: 2, need: 10, lock: 'onlyOne' },
    levelUpDef: { name: '每级提高防御', type: 'number', default: 0, step: 2, need: 15, lock: 'onlyOne' },
    atkAddHp: { name: '攻击比例恢复生命', type: 'number', default: 0, step: 0.5, need: 10, canUse: true },
    levelAddHp: { name: '等级倍数恢复生命', type: 'number', default: 0, step: 5, need: 10, canUse: true },
    addReduceHarm: { name: '增加减伤(%)', type: 'number', default: 0, step: 5, need: 35, lock: 'onlyOne' },
    addAtkSpd: { name: '增加攻速', type: 'number', default: 0, step: 1, need: 35, lock: 'onlyOne' },
    stopPer: { name: '眩晕概率(%)', type: 'number', default: 0, step: 10, need: 10 },
    stopNum: { name: '眩晕回合', type: 'number', default: 0, step: 1, need: 30 },
    shutUpPer: { name: '封印概率(%)', type: 'number', default: 0, step: 5, need: 10 },
    shutUpNum: { name: '封印回合', type: 'number', default: 0, step: 2, need: 30 },
    monsterDefDown: { name: '怪物减防(%)', type: 'number', default: 0, step: 10, need: 20, lock: 'onlyOne' },
    levelMonsterDefDown: { name: '等级倍数怪物减防', type: 'number', default: 0, step: 0.2, need: 20 },
  },
} satisfies {
  /**
   * Ties both tables to the skill types: a field that a kind adds to the empty skill must have an
   * option here, and a key that is no such field doesn't compile. The annotation above would
   * accept any string as a key.
   */
  攻击类: Record<Exclude<keyof CustomAttackSkill, keyof EmptyCustomSkill>, SkillOptionCfg>;
  效果类: Record<Exclude<keyof CustomEffectSkill, keyof EmptyCustomSkill>, SkillOptionCfg>;
};

/** A skill of that kind in which nothing was chosen yet. */
export function newSkill(type: CustomSkillCfg['type']): CustomSkillCfg {
  // Without a kind there are no options, so the skill gets just a name, its spent points and the
  // type null.
  const options = Object.entries(type ? canChangSkill[type] : {});
  // Defaults aren't all 0 or false: 攻击次数 and 伤害倍率 begin at 1, 限用一次 at true. Only departures from
  // them cost points, which is why `useNum` begins at 0.
  const values = Object.fromEntries(options.map(([field, option]) => [field, option.default]));
  return { name: '', useNum: 0, ...values, type } as CustomSkillCfg;
}

export const needsBonus = '至少需要选择一项加成（玩家攻击加成或武器攻击加成）';
/**
 * Shared with the checks before publishing, so that the player reads the same reason in both
 * places.
 */
export const needsBoth = (effect: string) => `${effect}概率和${effect}回合必须同时存在才能生效`;

/** A designed skill, described by its values. */
export function getSkillText(skill: CustomSkillCfg): Text {
  if (skill.type === '攻击类') {
    // Without a bonus there is no attack value to multiply, so the reason replaces the whole
    // description.
    if (!skill.playerAtk && !skill.weaponAtk) return needsBonus;
    const hits = skill.atkNum > 1 ? `${skill.atkNum}次` : '';
    const bonuses = [skill.playerAtk && '玩家攻击力', skill.weaponAtk && '武器攻击力']
      .filter(Boolean)
      .join('+');
    const times = skill.rate > 1 ? `${skill.rate}倍` : '';
    // A single hit and a rate of 1 go unmentioned. Both bonuses, 2 hits and a rate of 1.5 read
    // 对怪物造成2次等同于【玩家攻击力+武器攻击力】1.5倍的伤害，不可吸血. Mind that `noSuck` works against its name: true means
    // that the skill does drain life.
    return `对怪物造成${hits}等同于【${bonuses}】${times}的${skill.dd ? '无视防御' : ''}伤害，${skill.noSuck ? '可以吸血' : '不可吸血'}`;
  }
  if (skill.type !== '效果类') return '';
  // 20 and 1 give a sentence, 0 and 0 give nothing, and 20 and 0 give the red warning.
  const chance = (per: number, turns: number, effect: string): Text => {
    if (per && turns) return `${per}%的概率使怪物${effect}${turns}回合`;
    return per || turns ? colored('red', needsBoth(effect)) : '';
  };
  // Values of 0 are falsy and drop out in the filter, so only what was raised is told. A new skill
  // of this kind therefore reads just 该技能每场战斗只能使用一次, since `onlyOne` begins as true.
  const pieces: Text[] = [
    skill.atkUpRate && `攻击力提高${skill.atkUpRate}倍`,
    skill.defUpRate && `防御力提高${skill.defUpRate}倍`,
    skill.levelUpAtk && `攻击力提高玩家等级*${skill.levelUpAtk}`,
    skill.levelUpDef && `防御力提高玩家等级*${skill.levelUpDef}`,
    skill.atkAddHp && `恢复玩家自身攻击力*${skill.atkAddHp}点生命值`,
    skill.levelAddHp && `恢复玩家等级*${skill.levelAddHp}点生命值`,
    skill.addReduceHarm && `增加${skill.addReduceHarm}%减伤`,
    skill.addAtkSpd && `增加${skill.addAtkSpd}点攻击速度`,
    chance(skill.stopPer, skill.stopNum, '眩晕'),
    chance(skill.shutUpPer, skill.shutUpNum, '封印'),
    skill.monsterDefDown && `怪物防御力降低${skill.monsterDefDown}%`,
    skill.levelMonsterDefDown && `怪物防御力降低玩家等级*${skill.levelMonsterDefDown}点`,
    skill.onlyOne && '该技能每场战斗只能使用一次',
  ].filter((piece): piece is Text => Boolean(piece));
  return join(pieces, '，');
}
