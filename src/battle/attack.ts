import { getAtkSpd, raceRow, unlockRace } from '../character/race';
import { randomNum } from '../core/chance';
import { addBattleLog } from '../core/messages';
import { data, isRace } from '../core/record';
import { elementCfgs } from '../core/tables';
import { getNumByBag } from '../items/bag';
import { getAtk, getAtkNum, getShowName, isSkillStone } from '../items/piece';
import type { ElementInstance } from '../items/types';
import { reduceWeaponEndurance } from '../items/wear';
import type { BattleMonster } from '../monsters/types';
import { getSanAtk } from '../oldgods/checks';
import { battleAddHp, getSpread, reduceShield, rollBlow } from './damage';
import { fightsOn, settleDeaths } from './deaths';
import { enemyName, renderBattlePage } from './state';
import { addStatus, eachHeld, gatherStacks, getStatus, hasStatus, removeAllDebuff } from './status';
import { monsterAtk } from './turn';
import { mayWin } from './win';

/** Life steal, in percent, that unlocks the vampires. */
const vampireSteal = 200;

/** An attack with the worn weapon or with an attack stone. */
export function useWeaponAtk(weapon: ElementInstance): void {
  if (!mayWin()) return;
  const isStone = isSkillStone(weapon);
  const atk = getAtk(weapon) + (isStone ? 0 : data.atk);
  const { preFunc } = elementCfgs.row(weapon.name);
  if (preFunc && !preFunc(weapon)) return;
  if (!fightsOn()) return;
  const worn = data.weapon;
  reduceWeaponEndurance(weapon.id);
  if (isStone && !weapon.isArrow && worn && worn.id !== weapon.id) reduceWeaponEndurance(worn.id);
  playerAtk(getShowName(weapon), atk, weapon);
}

export function strikeBareHanded(): void {
  if (mayWin()) playerAtk('空手', data.atk);
}

/** One attack of the player, with a piece or with the bare hand, and the enemy's answer. */
function playerAtk(name: string, atk: number, weapon: ElementInstance | null = null): void {
  const enemy = data.battleMonster;
  if (!enemy) return;
  gatherStacks(data, getAtkSpd(), enemy.atkSpd);
  showGoblin();
  const strength = getSanAtk(atk);
  if (getNumByBag('护身符：秩序真理')) removeAllDebuff(data);
  const hits = !misses();
  checkWeaponBinder(weapon);
  if (hits) {
    strike(enemy, name, strength, weapon);
    if (!settleDeaths()) return;
  }
  if (suffersThorns(enemy)) monsterAtk();
}

/** Ends the damage reduction that goblins have until their first attack or throw. */
export function showGoblin(): void {
  data.otherReduceHart = 0;
}

/** Rolls for each status that lowers the player's hit rate, until one makes the attack miss. */
function misses(): boolean {
  for (const { reduceHitRate } of data.status) {
    if (!reduceHitRate || randomNum() >= reduceHitRate) continue;
    addBattleLog(`你没有击中${enemyName()}。`);
    return true;
  }
  return false;
}

/** The coating of a weapon may take effect, and loses one of its uses. */
function checkWeaponBinder(weapon: ElementInstance | null): void {
  const binder = weapon?.binder;
  if (!weapon || !binder) return;
  if (binder.name === '麻痹毒药' && randomNum() <= 30) {
    addStatus(data.battleMonster, getStatus('麻痹'));
    addBattleLog(`你武器上的附着合剂【麻痹毒药】使得${enemyName()}被麻痹了`);
  }
  binder.num--;
  if (binder.num <= 0) weapon.binder = null;
}

function strike(enemy: BattleMonster, name: string, atk: number, weapon: ElementInstance | null): void {
  const steal = getSteal(weapon);
  const hits = weapon ? getAtkNum(weapon) : 1;
  for (let i = 0; i < hits; i++) {
    const harm = rollAtk(atk, enemy) - enemy.def;
    if (harm <= 0) {
      addBattleLog(`你使用[${name}]进行攻击，无法击破${enemyName()}的防御。`);
      continue;
    }
    const stolen = steal > 0 ? stealLife(harm, steal) : '';
    addBattleLog(`你使用[${name}]进行攻击，对${enemyName()}造成${harm}点伤害。${stolen}`);
    enemy.hp = Math.min(enemy.hp - reduceShield(enemy, harm), enemy.maxHp);
  }
  if (weapon) elementCfgs.row(weapon.name).atkAfter?.(weapon);
  renderBattlePage();
}

function rollAtk(atk: number, enemy: BattleMonster): number {
  const [low, high] = raceRow().blow?.(enemy) ?? getSpread();
  // A race whose damage doesn't vary keeps that in the fate months, which widen the range.
  return rollBlow(atk, low, high, hasStatus(data, '飞龙在天') || low === high);
}

/** Life steal in percent: of the piece that attacks, of the worn weapon and armour, and the player's own. */
function getSteal(weapon: ElementInstance | null): number {
  if (weapon?.noSuck) return 0;
  const ofWorn = weapon && isSkillStone(weapon) ? (data.weapon?.suck ?? 0) : 0;
  return (weapon?.suck ?? 0) + (data.armor?.suck ?? 0) + data.suck + ofWorn;
}

/** Only vampires steal without harm to themselves: others pay with maximum hit points until the battle ends. */
function stealLife(harm: number, steal: number): string {
  let amount = Math.trunc(harm * (steal / 100));
  if (!isRace('吸血鬼')) {
    amount = Math.min(amount, data.maxHp - data.hp);
    data.maxHp -= Math.ceil(amount / 20);
  }
  const healed = battleAddHp(data, amount);
  if (steal >= vampireSteal) unlockRace('吸血鬼', '恭喜你解锁了吸血鬼！');
  return `你吸取了${healed}HP。`;
}

/** The enemy's thorns hurt the player after each attack, hit or miss. Answers whether the battle goes on. */
function suffersThorns(enemy: BattleMonster): boolean {
  for (const { name, returnHarm } of eachHeld(enemy)) {
    if (!returnHarm) continue;
    addBattleLog(`${enemyName()}的${name}状态让你受到${returnHarm}点伤害。`);
    data.hp -= returnHarm;
    if (!settleDeaths()) return false;
  }
  return fightsOn(enemy);
}

/** Spends the turn on a dodge: the enemy's next attack may miss. */
export function dodge(): void {
  addBattleLog('你试图闪避');
  addStatus(data.battleMonster, getStatus('闪避', { num: 1 }));
  monsterAtk();
}
