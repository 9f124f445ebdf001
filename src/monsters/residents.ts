import { addEvil } from '../character/camp';
import { randomNum } from '../core/chance';
import { data } from '../core/record';
import { monsterCfgs } from '../core/tables';
import type { Camp } from '../residents/types';
import { fromRow, getCommItems } from './factory';
import { getNpcRandomMonster } from './pick';
import { orderUp } from './scaling';
import type { BattleMonster } from './types';

const isOpposed = (camp: Camp) => (camp === '善良' ? data.evil > 0 : camp === '邪恶' && data.evil < 0);

/** The least share of his strength with which a resident of the opposite camp fights, in percent: the good gather it against the evil. */
const getLeastStrength = () => 50 + Math.max(data.evil, 0);

/** Residents of the opposite camp are weaker, but the good the less so the more evil the player is. */
function weaken(value: number, camp: Camp): number {
  if (!isOpposed(camp)) return value;
  const least = getLeastStrength();
  return Math.trunc((value * randomNum(least, least + 30)) / 100);
}

/**
 * A resident as an enemy: its profession's skills, with the strength of a monster of this map. Neither gods
 * nor curses reach it. Null when there is nobody of that id, or no monster to be measured by.
 */
export function createBattleNpc(id: string, playerAtkMonster: boolean): BattleMonster | null {
  const npc = data.world.npcs?.find((resident) => resident.id === id);
  const model = npc && getNpcRandomMonster(npc);
  if (!model) return null;
  const { level, hp, atk, def, suck, exp } = monsterCfgs.row(model);
  if (playerAtkMonster) addEvil(data.worldIndex + 1);
  const template = monsterCfgs.row(npc.profession);
  const enemy: BattleMonster = {
    ...fromRow(npc.profession, template),
    showName: npc.name,
    npcId: id,
    playerAtkMonster,
    level,
    hp: weaken(hp, npc.camp),
    atk: weaken(atk, npc.camp),
    def: weaken(def, npc.camp),
    suck: weaken(suck, npc.camp),
    exp: weaken(exp, npc.camp),
    items: getCommItems(template.type, template.level, { isNpc: true }),
  };
  orderUp(enemy);
  enemy.maxHp = enemy.hp;
  enemy.startAttrs = { maxHp: enemy.hp, atk: enemy.atk, def: enemy.def, atkSpd: enemy.atkSpd };
  return enemy;
}
