import { randomNum } from '../core/chance';
import { hint, msg, refuse } from '../core/messages';
import { data, here } from '../core/record';
import { save } from '../core/store';
import { getBagItemById, reduceItem } from '../items/bag';
import { lookAgain } from './cell';

/** Monsters may set off buried explosives, on any cell of any world: one percent for each piece there. */
export function checkBuriedExplosives(): void {
  for (const [world, cells] of Object.entries(data.buryExplosive)) {
    for (const [cell, explosives] of Object.entries(cells)) {
      const count = Object.values(explosives).reduce((sum, num) => sum + num, 0);
      if (!count || randomNum() > count) continue;
      msg(`你埋藏在${world}[${cell}]的炸药被怪物无意间触发了`);
      cells[cell] = {};
    }
  }
}

/** What can be buried. */
export const isExplosive = ({ name }: { name: string }) => name.endsWith('炸药');

/** Buries so many pieces of a bag entry on the player's cell, or as many as there are. */
export function selectExplosive(id: string, num: number): void {
  const piece = getBagItemById(id);
  if (!piece) {
    refuse('请先选择炸药');
    return;
  }
  const { name } = piece;
  const count = Math.min(num, piece.quantity);
  data.buryExplosive[data.world.name] ??= {};
  const cells = data.buryExplosive[data.world.name];
  cells[here()] ??= {};
  const buried = cells[here()];
  buried[name] = (buried[name] ?? 0) + count;
  reduceItem(name, count);
  hint(`你在这里埋藏了${count}个${name}`);
  lookAgain();
  save();
}
