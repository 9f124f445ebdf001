/*
 * Builds the long description of a race and keeps the window that shows it. getRaceText settles
 * which design applies, gathers every race whose name begins with the given one, and lets longList
 * draw them through raceText, a few at first. raceText puts each article together from the race's
 * row, with the design's additions marked as super-text. The window has no argument of its own:
 * seeRace leaves the name in a module variable, which the title and the text then read.
 */
import { html, nothing, type TemplateResult } from 'lit-html';
import { initRaces } from '../../character/race';
import { raceDefaults } from '../../core/defaults';
import { codexLink, join, type Markup, markup } from '../../core/markup';
import { conf } from '../../core/record';
import { open } from '../../core/screen';
import { elementCfgs, races } from '../../core/tables';
import { getFirstName } from '../../core/texts';
import type { RecipeCfg } from '../../items/types';
import { longList } from '../../page/lists';
import { show } from '../../page/parts';
import type { View } from '../../page/view';
import { canChangeAttr, getSkillText } from '../design';
import type { CustomRole, CustomSkillCfg, DesignAttr, RaceCfg } from '../types';

const labels: [DesignAttr, string][] = [
  ['hp', '初始生命'],
  ['hunger', '初始饥饿'],
  ['water', '初始水分'],
  ['weight', '初始负重'],
  ['atk', '初始攻击'],
  ['def', '初始防御'],
  ['hpUp', '升级提升生命值'],
  ['hungerUp', '升级提升饥饿'],
  ['waterUp', '升级提升水分'],
  ['weightUp', '升级提升负重'],
  ['atkUp', '升级提升攻击'],
  ['defUp', '升级提升防御'],
  ['attrPoint', '升级获得属性点'],
  ['atkSpd', '攻击速度'],
];

/** How to get a race whose row doesn't say it. */
function getUnlockMethod(name: string): string {
  // The order matters: a challenge race is reported as such whatever its name, and a starting race
  // before its name is examined. After that a hyphen marks an awakened race, and godRace tells the
  // first awakening from the second. Others get an empty string.
  const race = races.row(name);
  if (race.challenge) return '挑战种族，无需解锁，在正常以上难度才能玩';
  if (initRaces.includes(name)) return '初始种族，无需解锁';
  if (!name.includes('-')) return '';
  return race.godRace
    ? '一转种族，无需解锁，需要使用基础种族进行一转（游戏内称之为第一次觉醒）'
    : '二转种族，无需解锁，需要使用一转种族进行二转（游戏内称之为第二次觉醒）';
}

/** Races drawn at first: so many fill the tallest phone. */
const atFirst = 2;

/** Describes a race and all its awakenings, with what a design adds: the published one by default. */
export function getRaceText(
  name: string,
  addAttr?: CustomRole['attrChange'],
  addSkill?: CustomSkillCfg[],
): TemplateResult {
  const published = conf.superRaceCfg[name];
  // One argument is enough to set the published design aside as a whole; the other then falls back
  // to empty and isn't filled from the published one. The heading for transcended skills still
  // depends on publication alone.
  const design = addAttr || addSkill ? { attrChange: addAttr, skills: addSkill } : published;
  const family = [...races.keys()].filter((race) => race.startsWith(name));
  return html`<div class="race-text">
    ${longList(
      'race-text',
      family,
      (race) => raceText(race, design?.attrChange ?? {}, design?.skills ?? [], Boolean(published)),
      { key: name, first: atFirst },
    )}
  </div>`;
}

const raceText = (
  name: string,
  steps: CustomRole['attrChange'],
  skills: CustomSkillCfg[],
  published: boolean,
) => {
  const race = races.row(name);
  return html`<article>
    ${hungerNotice(race, Boolean(steps.noHunger))}
    <h3>${name}</h3>
    <ul class="race-attrs">${labels.map(([attr, label]) => attrLine(race, attr, label, steps[attr] ?? 0))}</ul>
    <p class="race-get"><b>解锁方式：${race.get || getUnlockMethod(name)}</b></p>
    ${race.text ? html`<p>特性：${show(race.text)}</p>` : nothing}
    <p><b>初始携带物品：</b>${
      race.initItems.length
        ? show(
            join(
              race.initItems.map(({ name, num }) => amount(name, num)),
              '，',
            ),
          )
        : '无'
    }</p>
    <p><b>种族技能(制造材料)</b></p>
    ${recipeList(race.skills, (key) => `技能石：${getFirstName(key)}`)}
    <div class="super-text">
      ${published ? html`<p><b>超脱技能(制造材料)</b></p>` : nothing}
      ${skills.map(
        (skill) =>
          html`<p><b>${skill.name}</b>(${show(amount('纤维', 1))})：${show(getSkillText(skill))}</p>`,
      )}
    </div>
    <p><b>种族特有配方(制造材料)</b></p>
    ${recipeList(race.recipes, getFirstName)}
  </article>`;
};

const hungerNotice = (race: RaceCfg, added: boolean) => {
  // If the race has getNoHunger, its answer counts, even when it is false, because ?? passes on
  // only null and undefined. The plain field is read otherwise. A race warned about here never
  // gets the second notice, even if the design adds the same trait.
  if (!race.isTimeless && (race.getNoHunger?.() ?? race.noHunger)) {
    return html`<p class="race-warning"><b
      >重要提示：该种族为无饥饿种族，需要消耗饥饿和水分时，改为消耗生命值。例如在地图上移动一格，其他种族消耗4点饥饿和4点水分，该种族消耗8点生命值。其他种族的饥饿或水分不足时，每缺少1点，损失1%生命上限。</b
    ></p>`;
  }
  return added
    ? html`<p class="super-text"><b
      >超脱时该种族变为无饥饿种族：保留饥饿和水分，两者耗尽之后，像无饥饿种族一样改为消耗生命值。</b
    ></p>`
    : nothing;
};

const attrLine = (race: RaceCfg, attr: DesignAttr, label: string, steps: number) => {
  const value = Number(race[attr]);
  const usual = Number(raceDefaults[attr]);
  const option = canChangeAttr[attr];
  // A bought step outranks the comparison with the default, so a changed attribute is never marked
  // low or high. The value shown stays the race's own: 3 steps of 10 only append "+ 30".
  const look = steps ? 'super-text' : value < usual ? 'low' : value > usual ? 'high' : '';
  const added = steps && option.type === 'number' ? ` (超脱时 + ${steps * option.step})` : '';
  return html`<li class=${look}><span>${label}：</span><span>${value}${added}</span></li>`;
};

const amount = (name: string, num: number): Markup => markup`${name}${codexLink(getFirstName(name))}*${num}`;

/**
 * The key is printed as it stands, while product turns it into the name under which the codex link
 * and the description are looked up. That is how skills can point to their 技能石.
 */
const recipeList = (recipes: Record<string, RecipeCfg>, product: (key: string) => string) => {
  const lines = Object.entries(recipes).map(([key, recipe]) => {
    const name = product(key);
    const materials = Object.entries(recipe.items).map(([material, num]) => amount(material, num));
    return html`<p><b>${key}</b>${show(markup`${codexLink(name)}(${join(materials, '+')})：`)}${show(elementCfgs.row(name).text)}</p>`;
  });
  return lines.length ? lines : html`<p>无</p>`;
};

let seen = '人类';

/** Shows the family of a race. */
export function seeRace(name: string): void {
  // Set before opening, so that the first draw already shows this race.
  seen = getFirstName(name);
  open('see-race');
}

export const raceInfo: View = {
  name: 'see-race',
  kind: 'window',
  title: () => seen,
  draw: () => getRaceText(seen),
};
