import { createRace } from '../character/race';
import { host } from '../core/host';
import type { Text } from '../core/markup';
import { conf, data } from '../core/record';
import { session } from '../core/session';
import { saveConf } from '../core/store';
import { elementCfgs } from '../core/tables';
import { getFirstName } from '../core/texts';
import { canChangeAttr, getSkillText } from './design';
import type { DesignAttr } from './types';

/** Row of which every designed effect skill is a copy. */
const effectStone = '技能石：超脱效果技能';

/** The id of a design that came with a game from a file. It is published on another device, and stays all the same. */
export const broughtDesign = 'brought';

/** The word that stands before the names of transcended races: the player's own for this character's race. */
export const getSuperName = (): string =>
  session.playing ? conf.superRaceCfg[getFirstName(data.race.name)]?.superName || '超' : '超脱';

/** A design is made for one race and its branches: no other keeps it. */
const fitsDesign = (race: string) => getFirstName(race) === getFirstName(data.race.name);

/** What becoming one of that race costs a character with a design, as the end of a question. */
export const tellDesignLoss = (race: string) =>
  data.superRaceCfg && !fitsDesign(race) ? '，失去超脱设计' : '';

/** The character becomes one of that race. */
export function takeRace(name: string): void {
  if (!fitsDesign(name)) loseDesign();
  data.race = createRace(name);
  setSuperRace();
}

function loseDesign(): void {
  if (!data.superRaceCfg) return;
  data.superRaceCfg = null;
  host.alert('这个角色使用的超脱配置已经被重置，当前角色已变为普通角色');
}

/** Applies the character's design to its race. With `useSuper` one without a design takes the published one. */
export function setSuperRace(useSuper = false): void {
  const base = getFirstName(data.race.name);
  if (conf.superRaceCfg[base] && !conf.superRaces.includes(base)) {
    delete conf.superRaceCfg[base];
    saveConf();
  }
  const published = conf.superRaceCfg[base];
  if (useSuper && published) data.superRaceCfg ??= structuredClone(published);
  const id = data.superRaceCfg?.id;
  if (id !== published?.id && id !== broughtDesign) loseDesign();
  applyDesign();
}

/** Applies the design once to each race object, which is created anew at every load and change of race. */
function applyDesign(): void {
  const { race, superRaceCfg } = data;
  if (!superRaceCfg || race.usedSuperCfg) return;
  race.usedSuperCfg = superRaceCfg.id;
  for (const [attr, steps] of Object.entries(superRaceCfg.attrChange) as [DesignAttr, number][]) {
    const option = canChangeAttr[attr];
    if (attr === 'noHunger') race.noHunger ||= Boolean(steps);
    else if (option?.type === 'number') race[attr] += steps * option.step;
  }
  for (const skill of superRaceCfg.skills) {
    if (skill.type === '效果类') addEffectStone(`技能石：${skill.name}`, getSkillText(skill));
  }
}

/** Whether the game has a stone of that name. Stones that players designed don't count: they copy one row. */
export function isCatalogueStone(name: string): boolean {
  const row = elementCfgs.get(name);
  return row !== undefined && row.func !== elementCfgs.row(effectStone).func;
}

/** A player's skill never takes the place of a stone of the catalogue. */
function addEffectStone(name: string, text: Text): void {
  if (!isCatalogueStone(name)) elementCfgs.fill({ [name]: { ...elementCfgs.row(effectStone), text } });
}
