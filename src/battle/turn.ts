import { getAtkSpd, raceRow } from '../character/race';
import { lowSan } from '../character/vitals';
import { checkAchievement } from '../codex/achievements';
import { hasAmulet } from '../companion/companion';
import { randomNum } from '../core/chance';
import { addBattleLog } from '../core/messages';
import { data } from '../core/record';
import { session } from '../core/session';
import { save } from '../core/store';
import { parseFloat2Fiexd } from '../core/texts';
import { reallyDie } from '../death/death';
import { getNumByBag } from '../items/bag';
import { reduceArmorEndurance } from '../items/wear';
import { checkUseSkill, useEveryMonsterSkill } from '../monsters/skills';
import type { BattleMonster, MonsterSkillChoice } from '../monsters/types';
import { isCthulhuGod, verification } from '../oldgods/checks';
import { battleAddHp, getReduceCap, getSpread, reduceShield, rollBlow } from './damage';
import { fightsOn, settleDeaths } from './deaths';
import { enemyName, renderBattlePage } from './state';
import {
  addStatus,
  eachHeld,
  gatherStacks,
  getStatuNum,
  getStatus,
  getStatusHarm,
  hasStatus,
  reduceStatusNum,
  removeAllDebuff,
  removeStatus,
  spendStacks,
} from './status';
import type { StatusEntry } from './types';

/** The most enemy actions that can follow one action of the player; after that he moves in any case. */
const maxActions = 200;
/** With 护身符：大脑改造 the test for madness counts lower sanity as this much. */
const leastSanWithAmulet = 60;

interface Turn {
  enemy: BattleMonster;
  /** The enemy's name as the turn began; a distorted form gets another. */
  name: string;
  /** The chain of attacks ends with this one. */
  stopLianji: boolean;
  canAct: boolean;
  misses: boolean;
  /** Lines about statuses, which are written to the log together. */
  lines: string[];
}

/** What follows a step: the next one (undefined), the end of the turn, or another action of the enemy. */
type Outcome = undefined | 'over' | 'again' | 'again, last of the chain';

/** The enemy's turn, in its order. */
const steps: ((turn: Turn) => Outcome)[] = [
  letPlayerActAgain,
  gatherEnemyStacks,
  hesitate,
  sufferStatuses,
  act,
  returnDamage,
  strikeOnInChain,
  actAgain,
  clearDebuffs,
  sufferPlayerStatuses,
  healEnemy,
  closeTurn,
];

let depth = 0;
let actions = 0;

/** The enemy's turn and the end of the turn. Hooks may call it. */
export function monsterAtk(): void {
  if (depth === 0) actions = 0;
  depth++;
  try {
    let outcome = takeTurn();
    while (outcome !== 'over') outcome = takeTurn(outcome === 'again, last of the chain');
  } finally {
    depth--;
  }
}

function takeTurn(stopLianji = false): Outcome {
  data.hp = Math.min(data.hp, data.maxHp);
  if (!data.battleMonster || !settleDeaths()) return 'over';
  if (++actions > maxActions) return giveUpMove();
  const enemy = data.battleMonster as BattleMonster;
  const turn: Turn = { enemy, name: enemyName(), stopLianji, canAct: true, misses: false, lines: [] };
  for (const step of steps) {
    const outcome = step(turn);
    if (outcome) return outcome;
    if (!fightsOn(enemy)) break;
  }
  return 'over';
}

/** Skips the rest of the enemy's turn: the player moves next, and no status counts down. */
function giveUpMove(): Outcome {
  renderBattlePage();
  save();
  return 'over';
}

/** Writes the gathered lines to the log, as one entry. */
function write(turn: Turn): void {
  addBattleLog(turn.lines.join('\n'));
  turn.lines = [];
}

function letPlayerActAgain(): Outcome {
  if (getStatuNum(data, '攻速积累') < 10) return;
  addBattleLog('攻速积累达到10层，可以再次行动');
  spendStacks(data);
  return giveUpMove();
}

function gatherEnemyStacks({ enemy }: Turn): Outcome {
  gatherStacks(enemy, enemy.atkSpd, getAtkSpd());
  return;
}

/** The companion's grass ring may make the enemy lose its turn. */
function hesitate({ enemy }: Turn): Outcome {
  if (!isCthulhuGod() && hasAmulet('草编戒指') && randomNum() <= 10) {
    addBattleLog('怪物突然愣了一下，你乘机追击');
    return giveUpMove();
  }
  enemy.seePlayer = true;
  return;
}

const doesHarm = (entry: StatusEntry) => entry.harm !== 0 || entry.type === 'rise';

function sufferStatuses(turn: Turn): Outcome {
  const { enemy, name } = turn;
  for (const entry of eachHeld(enemy)) {
    if (doesHarm(entry)) {
      const harm = getStatusHarm(entry);
      turn.lines.push(`${name}正处于${entry.name}状态，受到${harm}点伤害。`);
      enemy.hp = Math.min(enemy.hp - harm, enemy.maxHp);
      if (!settleDeaths(() => write(turn))) return 'over';
    }
    if (!turn.canAct) continue;
    if (entry.sleep && isCthulhuGod()) {
      turn.lines.push(`${name}正处于${entry.name}状态，但是克系神不会受到无法行动状态的影响。`);
    } else if (entry.sleep) {
      removeStatus(enemy, '攻速积累');
      turn.lines.push(`${name}正处于${entry.name}状态，无法行动。`);
      turn.canAct = false;
    } else if (entry.reduceHitRate && !isCthulhuGod() && randomNum() < entry.reduceHitRate) {
      turn.lines.push(`${name}没有击中你。`);
      turn.misses = true;
    }
  }
  write(turn);
  return;
}

/** A miss stops blows of every kind, but neither healing nor a transformation. */
function act(turn: Turn): Outcome {
  if (!turn.canAct) return;
  const choice = checkUseSkill({ isUsed: true });
  if (choice?.skill.type === 'recover') recover(turn, choice);
  else if (choice?.skill.type === 'berserk') transform(turn, choice);
  else if (!turn.misses) strike(turn, choice);
  return settleDeaths() ? undefined : 'over';
}

const fails = ({ skill }: MonsterSkillChoice) => skill.atr !== 0 && randomNum() > skill.atr;

function recover({ enemy, name }: Turn, choice: MonsterSkillChoice): void {
  if (fails(choice)) addBattleLog(`${name}使用${choice.name}失败了`);
  else {
    const healed = battleAddHp(enemy, Math.min(choice.num, enemy.maxHp - enemy.hp));
    addBattleLog(`${name}使用了${choice.name}，恢复${healed}点HP。`);
  }
  giveStatus(choice);
}

function transform({ name }: Turn, choice: MonsterSkillChoice): void {
  if (fails(choice)) addBattleLog(`${name}使用${choice.name}失败了`);
  else choice.skill.use?.(choice);
  if (settleDeaths()) giveStatus(choice);
}

function strike(turn: Turn, choice: MonsterSkillChoice | null): void {
  let blow: number | null = null;
  if (choice && fails(choice)) addBattleLog(`${turn.name}使用了${choice.name}，但是打偏了`);
  else if (choice) blow = land(turn, choice.num, `对你使用了${choice.name}`);
  else blow = land(turn, turn.enemy.atk, '对你发起了攻击');
  giveStatus(choice);
  if (!settleDeaths() || blow === null || !data.armor) return;
  if (blow * 2 > data.armor.def) reduceArmorEndurance(data.armor.id);
}

/** Rolls an attack and takes its damage off the player; answers its strength before his defence. */
function land({ enemy, name }: Turn, base: number, deed: string): number {
  const [low, high] = raceRow().suffers ?? getSpread();
  const blow = reduceBlow(rollBlow(base, low, high));
  const harm = blow - data.def;
  if (harm <= 0) {
    addBattleLog(`${name}${deed}，无法击破你的防御。`);
    return blow;
  }
  const steal = Math.trunc((harm * enemy.suck) / 100);
  const stolen = steal > 0 ? `，并吸取了${battleAddHp(enemy, steal)}点HP` : '';
  addBattleLog(`${name}${deed}，造成${harm}点伤害${stolen}。`);
  // Not in one line: a mount that breaks in `reduceShield` may change `data.hp` as well.
  const rest = reduceShield(data, harm);
  data.hp -= rest;
  return blow;
}

/** Damage reduction works on blows alone, and less with each playthrough. */
function reduceBlow(blow: number): number {
  if (!data.reduceHart && !data.otherReduceHart) return blow;
  const reduced = parseFloat2Fiexd(data.reduceHart + data.otherReduceHart);
  return Math.trunc(blow * (1 - Math.min(reduced, getReduceCap())));
}

function giveStatus(choice: MonsterSkillChoice | null): void {
  const entry = choice?.skill.getStatus?.(choice);
  if (!entry || !fightsOn()) return;
  addBattleLog(`你被附加了${entry.name}状态。`);
  addStatus(data, entry);
}

/** The player's thorns hurt the enemy whether it hit, missed or couldn't act. */
function returnDamage(turn: Turn): Outcome {
  const { enemy, name } = turn;
  for (const entry of eachHeld(data)) {
    if (!entry.returnHarm) continue;
    turn.lines.push(`你的${entry.name}状态让${name}受到${entry.returnHarm}点伤害。`);
    enemy.hp = Math.min(enemy.hp - entry.returnHarm, enemy.maxHp);
    if (!settleDeaths(() => write(turn))) return 'over';
  }
  return;
}

function strikeOnInChain(turn: Turn): Outcome {
  const left = getStatuNum(data, '被连击');
  if (!left || turn.stopLianji) return;
  write(turn);
  addBattleLog(`${turn.name}正在连击`);
  reduceStatusNum(data, '被连击');
  return left === 1 ? 'again, last of the chain' : 'again';
}

function actAgain(turn: Turn): Outcome {
  if (getStatuNum(turn.enemy, '攻速积累') < 10) return;
  write(turn);
  addBattleLog(`${turn.name}攻速积累达到10层，可以再次行动`);
  spendStacks(turn.enemy);
  return 'again';
}

function clearDebuffs(): Outcome {
  if (getNumByBag('护身符：秩序真理')) removeAllDebuff(data);
  return;
}

function sufferPlayerStatuses(turn: Turn): Outcome {
  for (const entry of eachHeld(data)) {
    if (entry.addHp) {
      turn.lines.push(`你正处于${entry.name}状态，恢复${battleAddHp(data, entry.addHp)}点HP。`);
    }
    if (doesHarm(entry)) {
      const harm = getStatusHarm(entry);
      turn.lines.push(`你正处于${entry.name}状态，受到${harm}点伤害。`);
      data.hp -= harm;
      if (!settleDeaths(() => write(turn))) return 'over';
    }
    if (entry.sleep) {
      removeStatus(data, '攻速积累');
      turn.lines.push(`你正处于${entry.name}状态，无法行动。`);
      endOfTurn({ hasActed: false });
      write(turn);
      return fightsOn() ? 'again' : 'over';
    }
  }
  return;
}

function healEnemy(turn: Turn): Outcome {
  for (const entry of eachHeld(turn.enemy)) {
    if (!entry.addHp) continue;
    const healed = battleAddHp(turn.enemy, entry.addHp);
    turn.lines.push(`${turn.name}正处于${entry.name}状态，恢复${healed}点HP。`);
  }
  return;
}

function closeTurn(turn: Turn): Outcome {
  write(turn);
  return endOfTurn();
}

/** Counts statuses down and ends the turn; a player who couldn't act is spared the test for madness. */
function endOfTurn({ hasActed = true } = {}): Outcome {
  countDown();
  guardMind();
  if (hasActed && fightsOn() && goesMad()) {
    rave();
    return 'again';
  }
  useEveryMonsterSkill();
  settleDeaths();
  checkAchievement();
  renderBattlePage();
  save();
  if (data.maxSan <= 0 && !session.isDie) reallyDie();
  return 'over';
}

function countDown(): void {
  for (const { name } of [...data.status]) reduceStatusNum(data, name);
  for (const { name } of [...(data.battleMonster?.status ?? [])]) reduceStatusNum(data.battleMonster, name);
  // A dodge lasts for the enemy's next blow only.
  reduceStatusNum(data.battleMonster, '闪避');
}

/** The companion's crystal badge heals a badly hurt player, once a battle. */
function guardMind(): void {
  const enemy = data.battleMonster;
  if (!enemy || enemy.marks.xlsh || data.hp > Math.trunc(data.maxHp * 0.3) || !hasAmulet('水晶徽章')) return;
  enemy.marks.xlsh = 1;
  addStatus(data, getStatus('心灵守护', { addHp: enemy.atk * 2 }));
}

function goesMad(): boolean {
  if (data.san >= 100 || hasStatus(data, '冷静') || raceRow().staysSane) return false;
  const least = getNumByBag('护身符：大脑改造') ? leastSanWithAmulet : lowSan;
  return !verification({ attr: Math.max(data.san, least) });
}

function rave(): void {
  addBattleLog('你陷入了疯狂之中，无法行动，因为陷入疯狂，你身上的所有其他会导致无法行动的状态都被移除');
  data.status = data.status.filter((entry) => !entry.sleep);
  raceRow().changeSoul?.();
  renderBattlePage();
}
