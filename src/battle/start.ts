import { lacksBody, raceRow } from '../character/race';
import { hasAmulet } from '../companion/companion';
import { randomNum } from '../core/chance';
import { addBattleLog, agrees, alertWin, guarded, msg } from '../core/messages';
import { data, inBattle, isRace } from '../core/record';
import { close, open } from '../core/screen';
import { session } from '../core/session';
import { elementCfgs } from '../core/tables';
import { addTempStatusToBattle } from '../guilds/potions';
import { getNumByBag } from '../items/bag';
import { takeOff } from '../items/equip';
import { getShowName } from '../items/piece';
import { reduceWeaponEndurance } from '../items/wear';
import { createBattleMonster, getIntruder } from '../monsters/factory';
import { createBattleNpc } from '../monsters/residents';
import { checkUseSkill, useStartMonsterSkill } from '../monsters/skills';
import type { BattleMonster } from '../monsters/types';
import { getCthulhuGodInterest, getCthulhuGodSummoned } from '../oldgods/checks';
import { taskOver } from '../tasks/guide';
import { getPeril, mayPass, mayRiskBody } from '../world/forecast';
import { isAt } from '../world/grid';
import { isDeadlyMount, rollPlayerAtk, tellDeadlyMount } from './damage';
import { fightsOn } from './deaths';
import { battleEnd } from './end';
import { clearForBattle, renderBattlePage } from './state';
import { monsterAtk } from './turn';
import type { BattleStart } from './types';
import { battleWin, battleWinMin, heedDistortion } from './win';

/** Called with the enemy's name after a battle has opened, the enemy's first strike included. */
export const onBattleStarted: ((name: string) => void)[] = [];

type Start = BattleStart & { name: string };

/** How a battle begins, in its order. Each step may end it. */
const steps: ((start: Start) => void)[] = [
  preparePlayer,
  createEnemy,
  wakeEnemy,
  wakeRace,
  wakeEquipment,
  feelTheNight,
  overwhelmByWeapon,
  overwhelmByRace,
  heedNecklace,
  showPage,
  letEnemyStrike,
];

/**
 * Whether the player begins a fight, with `foe` if he knows whom he will meet: he is asked about all that may end him,
 * however strong he is.
 */
export function mayFight(foe?: string, { id, isControl }: Partial<BattleStart> = {}): boolean {
  if (!mayPass(battleWinMin, { foe })) return false;
  if (isDeadlyMount() && !agrees(`${tellDeadlyMount()}，是否继续？`)) return false;
  // Who has no body takes that monster over instead.
  if (lacksBody()) return true;
  if (foe && !mayRiskBody(foe)) return false;
  // No deity takes the place of a resident, nor of what comes by a spell.
  return Boolean(id || isControl) || mayMeetDeity(foe);
}

/** Whoever attacks a rabbit expects no deity, however long ago he was told that she would come. */
function mayMeetDeity(foe?: string): boolean {
  const deity = getIntruder(foe);
  return (
    !deity || agrees(`${deity}对你的神眷太低，来的不会是怪物，而是${deity}本尊，并且无法逃跑，是否继续？`)
  );
}

/** What the death of that monster would bring upon the world; empty for all but the last. Only an Old God's eye averts it, not belief. */
export const tellWrath = (name: string): string =>
  name === data.world.endBoss && !data.passAll && !getCthulhuGodSummoned() && !getCthulhuGodInterest()
    ? '打死生命之神后所有怪都会变成神罚状态，其他几个神几乎不可能打赢了，而要通关必须打其他几个神'
    : '';

/** Turns a monster's name into a running battle. */
export function startBattle(name: string, how: Partial<BattleStart> = {}): void {
  if (session.dying) return;
  guarded(() => begin({ name, isPlayerFirst: false, mustAtk: false, id: null, isControl: false, ...how }));
  if (!data.battleMonster) return;
  if (data.battleMonster.distorted) heedDistortion();
  for (const handler of onBattleStarted) handler(name);
}

function begin(start: Start): void {
  if (inBattle()) {
    battleEnd();
    return;
  }
  close('alert-win', 'time-shuttle');
  data.safeRun = false;
  if (!start.id && raceRow().onMeet?.(start.name)) return;
  taskOver('204');
  const wrath = tellWrath(start.name);
  if (wrath) alertWin(`警告：${wrath}，请确定好现在是否要和生命之神战斗`);
  let isOpen = false;
  try {
    isOpen = steps.every((step) => {
      step(start);
      return step === preparePlayer || fightsOn();
    });
  } finally {
    // If the battle ended while it began, the attributes that were raised for it have to be restored.
    if (!isOpen) battleEnd();
  }
}

function preparePlayer(): void {
  clearForBattle();
  addTempStatusToBattle();
}

function createEnemy({ name, id, isPlayerFirst, isControl }: Start): void {
  const enemy = id ? createBattleNpc(id, isPlayerFirst) : createBattleMonster(name, { isControl });
  data.battleMonster = enemy;
  // Who attacks has just been asked whether he outlives the victory.
  if (enemy && isPlayerFirst && getPeril(battleWinMin)?.risk === 'death') enemy.marks.acceptsDeath = 1;
}

function wakeEnemy(start: Start): void {
  useStartMonsterSkill();
  if (!data.battleMonster) return;
  if (data.battleMonster.firstAtk) start.isPlayerFirst = false;
  // Called for what it does besides: the first call rolls the items that the enemy carries.
  checkUseSkill();
}

function wakeRace(): void {
  raceRow().onStartBattle?.(data.battleMonster as BattleMonster);
}

function wakeEquipment(): void {
  for (const piece of [data.weapon, data.armor, data.mount]) {
    if (piece) elementCfgs.row(piece.name).onStartBattle?.(piece);
  }
}

function feelTheNight(): void {
  raceRow().feelTheNight?.();
}

/** The weapon 灵魂威慑 kills an enemy that can't hurt the player, without a fight. */
function overwhelmByWeapon({ isPlayerFirst, mustAtk }: Start): void {
  const enemy = data.battleMonster as BattleMonster;
  const { weapon, armor } = data;
  if (!isPlayerFirst || mustAtk || weapon?.name !== '灵魂威慑' || enemy.noOneKill) return;
  if (!data.inDungeon && isAt(data.nextPoint)) return;
  const atk = data.atk + weapon.atk;
  if (Math.trunc(enemy.atk * 1.2) > data.def || Math.trunc(atk * 1.2) <= enemy.def) return;
  if (armor && !armor.noWear) {
    const left = getArmorLeft(armor.endurance ?? 0, enemy, atk);
    armor.endurance = left ?? 0;
    if (left === null) {
      addBattleLog(`${getShowName(armor)}损坏了`);
      msg(`${getShowName(armor)}损坏了`);
      takeOff('armor');
      return;
    }
  }
  battleWin({ canDistort: false });
  reduceWeaponEndurance(weapon.id);
}

/** What the armour has left when the enemy falls; null when it breaks first. */
function getArmorLeft(endurance: number, enemy: BattleMonster, atk: number): number | null {
  let left = endurance;
  let { hp } = enemy;
  while (left > 0 && hp > 0) {
    hp -= Math.max(rollPlayerAtk(atk) - enemy.def, 0);
    if (hp > 0) left--;
  }
  return hp > 0 ? null : left;
}

/** Some races beat much weaker enemies at once. */
function overwhelmByRace({ isPlayerFirst, mustAtk }: Start): void {
  if (!isPlayerFirst || mustAtk) return;
  if (raceRow().overwhelms?.(data.battleMonster as BattleMonster)) {
    battleWin({ canDistort: false });
  }
}

function heedNecklace(start: Start): void {
  if (start.isPlayerFirst || !hasAmulet('牙齿项链') || randomNum() > 30) return;
  addBattleLog('你的项链传来一阵炙热感，你顿时提高警惕，发现了朝你偷袭的怪物');
  start.isPlayerFirst = true;
}

export function showPage(): void {
  renderBattlePage();
  open('battle');
  close('stop-auto-battle');
}

function letEnemyStrike({ isPlayerFirst }: Start): void {
  if (!isPlayerFirst && !isRace('蜥蜴人') && !getNumByBag('护身符：警惕')) monsterAtk();
}
