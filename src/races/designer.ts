/*
 * Lets a player spend points on a race of their own and publish the result. The draft lives in
 * `data.customRole`; edits change it in place and save it, while publishing puts a copy into
 * `conf.superRaceCfg` under the name of the base race. Prices, steps and defaults come from the
 * tables in the design module. Two counters run along with the values: `usedAttrNum` for
 * attributes, and `usedSkillNum`, which has to stay the sum of `useNum` over all skills. So a
 * value may change only together with its payment or refund.
 */
import { host } from '../core/host';
import { refuse, says, winMsg } from '../core/messages';
import { conf, data } from '../core/record';
import { close, open } from '../core/screen';
import { getNewId, save, saveConf } from '../core/store';
import { races } from '../core/tables';
import { getFirstName, parseFloat2Fiexd } from '../core/texts';
import { canChangeAttr, canChangSkill, needsBonus, needsBoth, newSkill } from './design';
import { emptyDesign } from './saved';
import { isCatalogueStone } from './transcend';
import type { CustomRole, CustomSkillCfg, DesignAttr, SkillOptionCfg } from './types';

/** Points of one design: for attributes, for all its skills, and for any one of them. */
export const customAttrPoint = 100;
export const customSkillPoint = 200;
const onceMaxSkillPoint = 100;
const maxNameLength = 4;

/** The unpublished design of this save. */
export const getDesign = (): CustomRole => data.customRole ?? emptyDesign();
export const getDesignedRace = (): string => getFirstName(data.race.name);

/** The page that the designer's window shows; it isn't saved. */
export const designing = { page: '属性修改' as '属性修改' | '创建技能' };

/** Opens the designer, which always begins with the attributes. */
export function showCustomRace(): void {
  designing.page = '属性修改';
  open('custom-race-win');
}

/**
 * Creates the draft on the first edit. It saves even if `work` was refused, so `work` has to leave
 * the draft consistent whenever it returns early.
 */
function change(work: (design: CustomRole) => void): void {
  data.customRole ??= emptyDesign();
  work(data.customRole);
  save();
}

const noAttrPoints = '可用的属性修改点数不足';
const notRaised = '这一项你并没有增加过点数';

function payAttr(design: CustomRole, need: number): boolean {
  // With 90 points used, a step for 10 still passes and one for 20 is refused. Nothing is charged
  // on refusal.
  if (customAttrPoint - design.usedAttrNum < need) return refuse(noAttrPoints);
  design.usedAttrNum += need;
  return true;
}

/** One step up or down. */
export function clickAddOrReduce(field: DesignAttr, isAdd: boolean): void {
  const { need } = canChangeAttr[field];
  change((design) => {
    // `attrChange` counts steps, not the attribute itself: two steps of 初始生命 are stored as 2, not
    // as 40.
    const steps = design.attrChange[field] ?? 0;
    if (isAdd) {
      if (payAttr(design, need)) design.attrChange[field] = steps + 1;
    } else if (steps) {
      design.attrChange[field] = steps - 1;
      design.usedAttrNum -= need;
    } else refuse(notRaised);
  });
}

/** Whether the race has that by nature. */
export const isInborn = (field: DesignAttr): boolean => races.row(getDesignedRace())[field] === true;

export function selectAttrRadio(field: DesignAttr, value: boolean): void {
  const isOn = Boolean(getDesign().attrChange[field]);
  // Only switching on is refused, so a switch that is already on can still be turned off for its
  // refund.
  if (!isOn && isInborn(field)) {
    refuse('这个种族生来如此，不需要花费点数');
    return;
  }
  // Choosing the current value again must not charge or refund a second time.
  if (isOn === value) return;
  const { need } = canChangeAttr[field];
  change((design) => {
    if (!value) design.usedAttrNum -= need;
    else if (!payAttr(design, need)) return;
    // Stored as 1 or 0, so that switches share the step counts of the numeric attributes.
    design.attrChange[field] = value ? 1 : 0;
  });
}

type Values = Record<string, number | boolean>;
/**
 * The same object under a looser type, not a copy: writing to the result changes the skill. It is
 * needed because fields are picked here by a string.
 */
const valuesOf = (skill: CustomSkillCfg) => skill as unknown as Values;
const optionsOf = ({ type }: CustomSkillCfg): Record<string, SkillOptionCfg> =>
  type ? canChangSkill[type] : {};

export function addCustomSkill(): void {
  change(({ skills }) => skills.push(newSkill(null)));
}

export function removeCustomSkill(index: number): void {
  change((design) => {
    const [skill] = design.skills.splice(index, 1);
    // Gives back everything that the skill has cost. An index outside the list removes nothing and
    // refunds nothing.
    if (skill) design.usedSkillNum -= skill.useNum;
  });
}

export function changeCustomSkillName(index: number, name: string): void {
  const skill = getDesign().skills[index];
  if (!skill) return;
  skill.name = name;
  save();
}

/** A skill of another kind begins anew. */
export function selectSkillType(index: number, type: '攻击类' | '效果类'): void {
  // Tapping the current kind again would otherwise wipe the values that were chosen.
  if (getDesign().skills[index]?.type === type) return;
  change((design) => {
    // The old skill's points must be returned before it is replaced, since its `useNum` goes with
    // it.
    design.usedSkillNum -= design.skills[index].useNum;
    design.skills[index] = newSkill(type);
  });
}

function paySkill(design: CustomRole, skill: CustomSkillCfg, need: number): boolean {
  // Both limits must hold: a skill that has used 90 can't take a step for 20, even if the design
  // has 110 points left.
  if (customSkillPoint - design.usedSkillNum < need) return refuse('可用的技能制作点数不足');
  if (onceMaxSkillPoint - skill.useNum < need) return refuse('单个技能不能消耗超过100点');
  // A negative refund is a charge, so both counters rise by `need` in one place.
  refund(design, skill, -need);
  return true;
}

function refund(design: CustomRole, skill: CustomSkillCfg, need: number): void {
  design.usedSkillNum -= need;
  skill.useNum -= need;
}

/** The option that is set and thereby locks `field` at its default. */
function findLock(skill: CustomSkillCfg, field: string): SkillOptionCfg | undefined {
  const values = valuesOf(skill);
  // For example, 攻击提高倍率 at 0.5 is off its default of 0 and names `onlyOne`, so 限用一次 can't be
  // switched off until it is back at 0.
  return Object.entries(optionsOf(skill)).find(
    ([key, option]) => 'lock' in option && option.lock === field && values[key] !== option.default,
  )?.[1];
}

export function selectSkillRadio(index: number, field: string, value: boolean): void {
  const skill = getDesign().skills[index];
  const values = valuesOf(skill);
  if (values[field] === value) return;
  const option = optionsOf(skill)[field];
  change((design) => {
    // The default is the free side, whichever value that is: 限用一次 costs 30 when set to false and
    // returns them when set to true. No lock is checked here, because a lock holds an option at
    // its default anyway.
    if (value === option.default) refund(design, skill, option.need);
    else {
      const lock = findLock(skill, field);
      if (lock) {
        refuse(`因为设置了【${lock.name}】，【${option.name}】已被锁定且无法修改`);
        return;
      }
      if (!paySkill(design, skill, option.need)) return;
    }
    values[field] = value;
  });
}

/** One step up or down; some options lock another one at its default. */
export function clickAddOrReduceSkill(index: number, field: string, isAdd: boolean): void {
  const skill = getDesign().skills[index];
  const values = valuesOf(skill);
  const options = optionsOf(skill);
  const option = options[field];
  // Passes over switches, and over fields that this kind of skill doesn't have.
  if (option?.type !== 'number') return;
  change((design) => {
    const value = Number(values[field] ?? 0);
    if (!isAdd) {
      // The default is the floor, not 0: 攻击次数 can't go below 1, and no points were paid for that
      // 1.
      if (value <= option.default) {
        refuse(notRaised);
        return;
      }
      values[field] = parseFloat2Fiexd(value - option.step);
      refund(design, skill, option.need);
      return;
    }
    if (!paySkill(design, skill, option.need)) return;
    // Plain sums of such steps drift: 0.4 + 0.2 is 0.6000000000000001 in floating point.
    values[field] = parseFloat2Fiexd(value + option.step);
    const locked = option.lock ? options[option.lock] : null;
    // Ends here unless the option locks another one that is off its default.
    if (!option.lock || !locked || values[option.lock] === locked.default) return;
    says(`设置【${option.name}】会将【${locked.name}】锁定为默认值且无法修改`);
    values[option.lock] = locked.default;
    // Paid back once, as the locked options are switches. With 限用一次 off (30 points), a first step
    // of 攻击提高倍率 charges 20 and returns 30, which leaves 20.
    refund(design, skill, locked.need);
  });
}

/** Why a skill can't be published; null if nothing is wrong here. */
function findFault(skill: CustomSkillCfg, place: number, earlier: string[]): string | null {
  const { name, useNum } = skill;
  if (!name) return `第${place}个技能没有填写技能名`;
  if (name.length > maxNameLength) return `第${place}个技能的技能名太长，不允许超过${maxNameLength}个字`;
  // Skills become stones named 技能石 plus their name, so a name must also differ from the stones
  // that the game already has.
  if (earlier.includes(name) || isCatalogueStone(`技能石：${name}`)) {
    return `技能名【${name}】重复，请勿重复填写`;
  }
  if (!useNum) return `第${place}个技能没有进行任何配置`;
  return skill.type === '攻击类' && !skill.playerAtk && !skill.weaponAtk ? `攻击类技能${needsBonus}` : null;
}

/** Finds an effect that has a chance but no turns, or turns but no chance. */
function findHalf(skill: CustomSkillCfg): string | null {
  if (skill.type !== '效果类') return null;
  if (Boolean(skill.stopPer) !== Boolean(skill.stopNum)) return needsBoth('眩晕');
  return Boolean(skill.shutUpPer) !== Boolean(skill.shutUpNum) ? needsBoth('封印') : null;
}

function isSound({ skills }: CustomRole): boolean {
  // Stops at the first skill with a problem, so the player gets one message at a time. Names are
  // compared with earlier skills only, so the second of two equal names is reported. A design
  // without skills passes.
  return skills.every((skill, i) => {
    const earlier = skills.slice(0, i).map(({ name }) => name);
    const fault = findFault(skill, i + 1, earlier);
    if (fault) return refuse(fault);
    const half = findHalf(skill);
    if (half) winMsg(half);
    return !half;
  });
}

/** Publishes the design for every character that begins with this race from now on. */
export function customRaceOk(): void {
  const design = getDesign();
  if (!isSound(design)) return;
  // Unspent points don't prevent publishing; they only change the question.
  const isSpent = design.usedAttrNum >= customAttrPoint && design.usedSkillNum >= customSkillPoint;
  const question = isSpent
    ? '超脱自定义内容发布后无法修改，只能通过取消超脱+重新超脱来重置，是否确认发布？'
    : '你没有使用完所有属性修改点或技能制作点，是否继续发布？';
  if (!host.confirm(question)) return;
  // A deep copy, so that later edits of the draft don't reach the published race. An earlier
  // design for the same base race is replaced.
  conf.superRaceCfg[getDesignedRace()] = { ...structuredClone(design), id: getNewId(), superName: null };
  saveConf();
  close('custom-race-win', 'see-custom-attr-win');
  host.alert('超脱种族发布成功！');
}
