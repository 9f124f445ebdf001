import { getPlayerCamp } from '../../character/camp';
import { data, isRace } from '../../core/record';
import { formatNumber } from '../../core/texts';
import { getNumByBag } from '../../items/bag';
import { getShowName } from '../../items/piece';

/** What a race fights with besides hit points: name's beginning → as it is written. */
const resources: [string, () => string][] = [
  ['扑克人', () => `[剩余牌数：${data.battleMonster?.marks.poker || 0}]`],
  ['史莱姆', () => `[粘液：${formatNumber(data.mucus)}]`],
  ['巫妖', () => `[灵魂：${formatNumber(data.soul)}]`],
  [
    '水之神裔',
    () => `[水分：${formatNumber(data.water)}(${Math.trunc((data.water / data.maxWater) * 100)}%)]`,
  ],
  ['神性史莱姆', () => `[神性：${formatNumber(data.divinity)}]`],
  ['戏命师', () => `[命运硬币：${formatNumber(getNumByBag('命运硬币'))}]`],
  [
    '机械族',
    () => `[碎片：${formatNumber(getNumByBag('机械碎片'))}；核心：${formatNumber(getNumByBag('机械核心'))}]`,
  ],
  ['人类-法师', () => `[精神：${formatNumber(data.spi)}]`],
  ['人类-元素师', () => `[精神：${formatNumber(data.spi)}]`],
  ['地球人-佛门', () => `[功德：${formatNumber(data.merit)}]`],
  ['地球人-活佛', () => `[功德：${formatNumber(data.merit)}]`],
  ['食人魔', () => `[饥饿：${formatNumber(data.hunger)}/${formatNumber(data.maxHunger)}]`],
  ['污染者', () => `[理智：${data.san}/${data.maxSan}]`],
  ['狐族-', () => `[饥饿：${formatNumber(data.hunger)}；水分：${formatNumber(data.water)}]`],
];
/** The same for races that come after a mount that takes the blows. */
const lastResources: [string, () => string][] = [
  ['断肠人', () => `(${data.soulName})[理智：${data.san}/${data.maxSan}]`],
  ['天使', () => `[${getPlayerCamp()}：${formatNumber(Math.abs(data.evil))}]`],
  ['山岭巨人', () => `[体重：${formatNumber(data.bodyWeight)}]`],
];

function getSuffix(): string {
  const own = (list: typeof resources) => list.find(([race]) => isRace(race))?.[1]();
  const { mount } = data;
  const shield = mount?.tdi
    ? `[${getShowName(mount).replace('坐骑：', '')}：${mount.endurance ?? 0}]`
    : undefined;
  return own(resources) ?? shield ?? own(lastResources) ?? '';
}

/** Who the player is in this battle, and what that body lives on. */
export function getPlayerLabel(): { name: string; suffix: string } {
  const body = isRace('操脑蛛') ? data.control : null;
  if (body) return { name: `${body.showName ?? body.name}，理智：${data.san}/${data.maxSan}`, suffix: '' };
  const isShaken = data.san < 100 && !isRace('污染者');
  return { name: isShaken ? `我，理智：${data.san}/${data.maxSan}` : '我', suffix: getSuffix() };
}
