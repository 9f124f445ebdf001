/*
 * Draws the editor for a player's own race and hands each tap to the functions of the designer
 * module. Nothing of the design is kept here: every draw reads it again through getDesign. The
 * page stored in designing decides between the attribute list, built from canChangeAttr, and the
 * skill cards, built from the design's own list. Points left are shown as the budget minus the
 * points used, and a tap isn't checked here against that budget.
 */
import { html, nothing } from 'lit-html';
import { repeat } from 'lit-html/directives/repeat.js';
import { open } from '../../core/screen';
import { races } from '../../core/tables';
import { parseFloat2Fiexd } from '../../core/texts';
import { bringIntoView, button, buttons, empty, section, show, tabs } from '../../page/parts';
import type { View } from '../../page/view';
import { canChangeAttr, canChangSkill, getSkillText } from '../design';
import {
  addCustomSkill,
  changeCustomSkillName,
  clickAddOrReduce,
  clickAddOrReduceSkill,
  customAttrPoint,
  customRaceOk,
  customSkillPoint,
  designing,
  getDesign,
  getDesignedRace,
  isInborn,
  removeCustomSkill,
  selectAttrRadio,
  selectSkillRadio,
  selectSkillType,
} from '../designer';
import type { AttrOptionCfg, CustomSkillCfg, DesignAttr, SkillOptionCfg } from '../types';
import { getRaceText } from './text';

const pages = ['属性修改', '创建技能'] as const;

const small = (label: string, tap: () => void, active?: boolean) =>
  button(label, tap, { kind: 'small', active });
const steps = (tap: (isAdd: boolean) => void) =>
  html`${small('-', () => tap(false))}${small('+', () => tap(true))}`;
const choice = (isOn: boolean, choose: (value: boolean) => void) =>
  html`${small('是', () => choose(true), isOn)}${small('否', () => choose(false), !isOn)}`;

/**
 * The design stores how often an option was bought, not what it adds. With a need of 2, a step of
 * 10 and a count of 3, the line shows a cost of 6 and "+ 30" after the race's own value. A field
 * that was never touched counts as 0. For a yes-or-no option an inborn trait lights 是 even at a
 * count of 0, so its cost still reads 0.
 */
function attrOption(field: DesignAttr, option: AttrOptionCfg) {
  const count = getDesign().attrChange[field] ?? 0;
  const isNumber = option.type === 'number';
  const cost = `消耗点数：${count * option.need}`;
  const facts = isNumber
    ? [
        `加点次数：${count}，`,
        `${cost}，`,
        `当前值：${Number(races.row(getDesignedRace())[field])}${count ? ` + ${count * option.step}` : ''}`,
      ]
    : [cost];
  return html`<div class="design-option">
    <div>
      <b>${option.name}</b> (每次${option.need}点)
      <p>${facts.map((fact) => html`<span>${fact}</span>`)}</p>
    </div>
    <span
      >${
        isNumber
          ? steps((isAdd) => clickAddOrReduce(field, isAdd))
          : choice(Boolean(count) || isInborn(field), (value) => selectAttrRadio(field, value))
      }</span
    >
  </div>`;
}

function skillOption(index: number, field: string, option: SkillOptionCfg, value: number | boolean) {
  if (option.type === 'switch') {
    return html`<div class="design-option">
      <div>${option.name}[${option.need}点]：</div>
      <span>${choice(Boolean(value), (next) => selectSkillRadio(index, field, next))}</span>
    </div>`;
  }
  // What was bought is the distance from the default. The difference goes through the helper
  // before it is compared and shown, since plain subtraction leaves tails: 0.3 - 0.1 gives
  // 0.19999999999999998. At the default nothing is added to the line.
  const more = parseFloat2Fiexd(Number(value) - option.default);
  return html`<div class="design-option">
    <div>${option.name}[${option.need}点]：${option.default}${more > 0 ? ` (+${more})` : ''}</div>
    <span>${steps((isAdd) => clickAddOrReduceSkill(index, field, isAdd))}</span>
  </div>`;
}

function skillBox(skill: CustomSkillCfg, index: number) {
  const { name, type, useNum } = skill;
  // The keys of canChangSkill are used as field names of the skill, which the compiler can't
  // follow, hence the cast. It changes nothing at run time, so each key must name a real field.
  const values = skill as unknown as Record<string, number | boolean>;
  return html`<section class="card">
    <div class="design-option">
      <label
        >技能名：<input
          type="text"
          enterkeyhint="done"
          autocomplete="off"
          .value=${name}
          @input=${(event: Event) => changeCustomSkillName(index, (event.target as HTMLInputElement).value)}
      /></label>
      ${button('删除', () => removeCustomSkill(index), { kind: 'small' })}
    </div>
    ${buttons(
      ...(['攻击类', '效果类'] as const).map((kind) =>
        button(kind, () => selectSkillType(index, kind), { active: kind === type }),
      ),
    )}
    ${
      type
        ? Object.entries(canChangSkill[type]).map(([field, option]) =>
            skillOption(index, field, option, values[field]),
          )
        : nothing
    }
    <p>消耗点数：${useNum}</p>
    <p>${show(getSkillText(skill))}</p>
  </section>`;
}

/** The new skill lies below the others, out of sight on every phone. */
function add() {
  addCustomSkill();
  bringIntoView('.custom-race-win .card:last-of-type');
}

const drawAttrs = () => html`${section(
  `可使用属性修改点数：${customAttrPoint - getDesign().usedAttrNum}`,
  button('预览', () => open('see-custom-attr-win'), { kind: 'small' }),
)}
<div class="list">${(Object.entries(canChangeAttr) as [DesignAttr, AttrOptionCfg][]).map(([field, option]) =>
  attrOption(field, option),
)}</div>`;

/**
 * Each card is keyed by its skill object. Deleting one therefore removes just its own card, and
 * the others keep their inputs while their index is updated. A skill replaced by a copy would get
 * a new card, and its input would lose the focus.
 */
const drawSkills = () => html`${section(
  `可使用的技能制作点数：${customSkillPoint - getDesign().usedSkillNum}`,
  button('添加', add, { kind: 'small' }),
)}
${
  getDesign().skills.length
    ? repeat(getDesign().skills, (skill) => skill, skillBox)
    : empty('还没有技能。点“添加”，为这个种族设计一个')
}`;

/** The window in which the player designs a transcended race. */
export const designer: View = {
  name: 'custom-race-win',
  kind: 'window',
  title: () => `种族：${getDesignedRace()}`,
  draw: () => (designing.page === '属性修改' ? drawAttrs() : drawSkills()),
  foot: () =>
    html`${button('发布', customRaceOk, { kind: 'main' })}${tabs(pages, designing.page, (name) => {
      designing.page = name;
    })}`,
};

export const designPreview: View = {
  name: 'see-custom-attr-win',
  kind: 'window',
  title: '预览',
  // Both arguments are passed even when nothing was changed: an empty object or list still counts
  // as a design, so the preview doesn't fall back to the published one.
  draw: () => getRaceText(getDesignedRace(), getDesign().attrChange, getDesign().skills),
};
