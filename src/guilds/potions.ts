import { addStatus, getStatus } from '../battle/status';
import { formatDate, getPassMin, readDate } from '../core/dates';
import { refuse, winMsg } from '../core/messages';
import { data } from '../core/record';
import { save } from '../core/store';

/** Timed potions: for a day, every battle begins with a status. */

const keepMin = 1440;
/** The statuses that potions give. */
const statuses = ['狂化', '钢铁皮肤'];

const hasStatus = (status: string, potions = data.tempStatus) => potions.some(({ name }) => name === status);

/** Drinks a potion. A second one of its kind has to wait until the first has worn off. */
export function drinkTimedPotion(potion: string, status: string, text: string): boolean {
  if (hasStatus(status)) return refuse(`已经拥有${status}状态，无法再次使用${potion}`);
  data.tempStatus.push({ name: status, attr: {}, useMin: formatDate(data.date), keepMin, text });
  winMsg(`使用${potion}，24小时内进入战斗将获得${status}状态`);
  return true;
}

const getAge = (useMin: string) => getPassMin(readDate(useMin), data.date);

/** Potions whose time is up wear off. */
export function checkTempStatus(): void {
  const { tempStatus } = data;
  if (!tempStatus.length) return;
  // The calendar begins anew with each playthrough, and so does the potion's day.
  for (const potion of tempStatus) if (getAge(potion.useMin) < 0) potion.useMin = formatDate(data.date);
  data.tempStatus = tempStatus.filter(({ useMin, keepMin }) => getAge(useMin) < keepMin);
  if (hasStatus('狂化', tempStatus) && !hasStatus('狂化')) winMsg('狂化药剂效果已消失');
  save();
}

export function getRemainingTime(useMin: string, keepMin: number): string {
  const rest = keepMin - getAge(useMin);
  if (rest <= 0) return '已过期';
  const hours = Math.trunc(rest / 60);
  return `${hours ? `${hours}小时` : ''}${rest % 60}分钟`;
}

/** Timed potions give their battle statuses. */
export function addTempStatusToBattle(): void {
  for (const { name } of data.tempStatus) {
    if (statuses.includes(name)) addStatus(data, getStatus(name, { num: 1 }));
  }
}
