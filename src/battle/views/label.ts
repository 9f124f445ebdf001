import { html, nothing } from 'lit-html';
import { raceRow } from '../../character/race';
import { data } from '../../core/record';
import { formatNumber } from '../../core/texts';
import { getShowName } from '../../items/piece';
import { bar } from '../../page/parts';
import type { Combatant } from '../types';

/** What the race lives on besides hit points (souls, water…), or the durability of a mount that protects. */
function getSuffix(): string {
  const { mount } = data;
  const shield = mount?.tdi
    ? `[${getShowName(mount).replace('坐骑：', '')}：${mount.endurance ?? 0}]`
    : undefined;
  return raceRow().battleNote?.(shield) ?? shield ?? '';
}

/** The player's name in this battle, or that of the monster that he controls, and what is shown behind it. */
export function getPlayerLabel(): { name: string; suffix: string } {
  const body = raceRow().control ? data.control : null;
  if (body) return { name: `${body.showName ?? body.name}，理智：${data.san}/${data.maxSan}`, suffix: '' };
  const isShaken = data.san < 100 && !raceRow().staysSane;
  return { name: isShaken ? `我，理智：${data.san}/${data.maxSan}` : '我', suffix: getSuffix() };
}

/** Draws the “技能石：” before a stone's name small, so that the name itself stands out. */
export function drawPieceName(name: string) {
  const [, kind, own] = name.match(/^(技能石：)(.+)/) ?? [];
  return kind ? html`<small>${kind}</small>${own}` : name;
}

/** The hit points and shield of one side, as a number and as a bar. */
export const drawHp = (
  { hp, maxHp, shield }: Combatant,
  label: string,
  isLow = false,
) => html`<div class="battle-hp">
  <span
    class="hp-num ${isLow ? 'red' : ''}"
    role="img"
    aria-label="${label} ${formatNumber(hp)}/${formatNumber(maxHp)}${shield > 0 ? `，护盾 ${formatNumber(shield)}` : ''}"
    >${formatNumber(hp)}${shield > 0 ? html`<b class="shield">(${formatNumber(shield)})</b>` : nothing}/<wbr />${formatNumber(maxHp)}</span
  >
  ${bar(hp, maxHp, 'hp')}
</div>`;
