import { randomNum } from '../core/chance';
import { msg } from '../core/messages';
import { data } from '../core/record';

/** Monsters may stumble over what lies buried, anywhere: one percent for each piece. */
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
