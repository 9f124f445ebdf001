import { addObjHunger, addObjWater } from '../character/vitals';
import { addBattleLog, refuse } from '../core/messages';
import { data } from '../core/record';
import { elementCfgs } from '../core/tables';
import { getBagItemById, reduceItemById } from '../items/bag';
import { getAtk, getHp, getShowName } from '../items/piece';
import type { ElementInstance } from '../items/types';
import type { BattleMonster } from '../monsters/types';
import { showGoblin } from './attack';
import { battleAddHp, reduceShield, rollPlayerAtk } from './damage';
import { fightsOn, settleDeaths } from './deaths';
import { enemyName, renderBattlePage } from './state';
import { monsterAtk } from './turn';
import { battleWin } from './win';

/** Whether the piece has been used as often as one battle allows. */
export function isUsedUp(piece: ElementInstance): boolean {
  const limit = piece.battleCanUseNum ?? elementCfgs.row(piece.name).battleCanUseNum;
  return limit !== null && (data.battleMonster?.used[piece.name] ?? 0) >= limit;
}

/** Spends the turn on a potion, a skill or anything else that is of use in a battle. */
export function battleUseItem(id: string): void {
  const enemy = data.battleMonster;
  const piece = getBagItemById(id);
  if (!enemy || !piece) {
    renderBattlePage();
    return;
  }
  if (isUsedUp(piece)) {
    refuse('每场战斗只能使用一次');
    return;
  }
  const { func } = elementCfgs.row(piece.name);
  const result = func ? func(piece, { deathDecided: false }) : restore(piece);
  if (!result) return;
  if (result === 'win') {
    reduceItemById(id);
    battleWin();
    if (!fightsOn(enemy)) return;
  }
  enemy.used[piece.name] = (enemy.used[piece.name] ?? 0) + 1;
  if (result !== 'win') reduceItemById(id);
  renderBattlePage();
  if (fightsOn(enemy)) monsterAtk();
}

/** Uses food and potions that have no `func` of their own. */
function restore(piece: ElementInstance): boolean {
  let text = `使用了[${piece.name}]`;
  const hp = getHp(piece);
  if (hp) text += `，HP恢复${battleAddHp(data, hp)}`;
  if (piece.hunger) {
    addObjHunger(data, piece.hunger);
    text += `，饥饿恢复${piece.hunger}`;
  }
  if (piece.water) {
    addObjWater(data, piece.water);
    text += `，水分恢复${piece.water}`;
  }
  addBattleLog(text);
  return true;
}

/** Throws one piece at the enemy. It gathers no speed stacks, never misses and steals no life. */
export function throwAtk(id: string): void {
  const enemy = data.battleMonster;
  const piece = getBagItemById(id);
  if (!enemy || !piece) {
    renderBattlePage();
    return;
  }
  showGoblin();
  const harm = rollPlayerAtk(getAtk(piece)) - enemy.def;
  reduceItemById(id);
  elementCfgs.row(piece.name).throwFunc?.(piece);
  if (!fightsOn(enemy)) return;
  land(enemy, getShowName(piece), harm);
  if (settleDeaths()) monsterAtk();
}

function land(enemy: BattleMonster, name: string, harm: number): void {
  if (harm <= 0) {
    addBattleLog(`你使用[${name}]进行攻击，无法击破${enemyName()}的防御。`);
    return;
  }
  addBattleLog(`你使用[${name}]进行攻击，对${enemyName()}造成${harm}点伤害。`);
  enemy.hp = Math.min(enemy.hp - reduceShield(enemy, harm), enemy.maxHp);
  renderBattlePage();
}
