import { html, type TemplateResult } from 'lit-html';
import { checkGodRaceName, checkSuperRaceName } from '../../character/race';
import { conf, data, type GameData } from '../../core/record';
import { getSuperName } from '../transcend';

/** The warning before the name of a character whose race is transcended, but who has no design. */
export const getPreName = (name: string, { superRaceCfg }: Pick<GameData, 'superRaceCfg'> = data): string =>
  checkSuperRaceName(name) && !superRaceCfg ? '无自定义·' : '';

function getPreNameClass(name: string): string {
  const isGod = checkGodRaceName(name) && !conf.hideGodPreName;
  if (checkSuperRaceName(name)) return isGod ? 'super-god-race-name' : 'super-race-name';
  return isGod ? 'god-race-name' : '';
}

const titles: Record<string, () => string> = {
  'super-god-race-name': () => `${getSuperName()}神·`,
  'super-race-name': () => `${getSuperName()}·`,
  'god-race-name': () => '神·',
};

/** A race's name with the titles that it has earned on this device. */
export function raceName(name: string): TemplateResult {
  const look = getPreNameClass(name);
  return html`<span class="${look} ${conf.godColorFirst ? 'god-color-first' : ''}"><span class="race-title">${titles[look]?.()}</span><wbr />${name}</span>`;
}
