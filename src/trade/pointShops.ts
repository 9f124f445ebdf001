import { gameDate } from '../core/calendar';
import { data } from '../core/record';
import type { PointGood } from './types';

/** The day of each game month on which the wandering merchant calls. */
export const wanderingMerchantDay = 10;
/** His goods and their price in world power. */
const wanderingMerchantGoods: Record<string, number> = {
  牵引卷轴: 1,
  世界药剂: 1,
  世界庇佑: 10,
  溶解药水: 10,
  藏宝图: 10,
  大灾变: 50,
  观察之眼: 100,
  洗涤灵泉: 500,
  时光砂砾: 500,
  扭曲怀表: 1000,
};

/** The wandering merchant comes, stays for his day and goes. */
export function updateWanderingMerchant(): void {
  const { world } = data;
  if (data.dlcOriginal || data.date.getUTCDate() !== wanderingMerchantDay) {
    world.WanderingMerchantShop = null;
    return;
  }
  const date = gameDate();
  if (world.WanderingMerchantShop?.date === date) return;
  const goods: PointGood[] = Object.entries(wanderingMerchantGoods).map(([name, point]) => ({ name, point }));
  world.WanderingMerchantShop = { date, goods };
}

export function renderWanderingMerchantShop(): void {}
