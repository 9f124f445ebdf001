import { host } from '../core/host';
import { addBattleLog } from '../core/messages';
import { conf, data } from '../core/record';
import { open, redraw } from '../core/screen';
import { session } from '../core/session';
import { saveConf } from '../core/store';
import { getBagItemById } from '../items/bag';
import { isSkillStone } from '../items/piece';
import { dodge, strikeBareHanded, useWeaponAtk } from './attack';
import { fightsOn, isDoomNear } from './deaths';
import { battleRun } from './flight';
import { renderBattlePage, stopAttacking, stopAutomation } from './state';
import { isSeal } from './status';

/** The player's moves: a tap on a tile does one, a held tile and 自动攻击 repeat theirs. */

/** Called with the tile's id before a tap on a tile does anything. */
export const onBattleButton: ((id: string) => void)[] = [];

const beat = 50;
/** A finger that has rested so many ms on a tile holds it: one that taps or scrolls the list has moved on by then. */
const holdTime = 250;
/** Share of the hit points at which the continuous attack stops. */
const leastHp = 0.2;

/** Flips the setting that lets a held tile repeat; its dangers are pointed out once a game. */
export function toggleKeepAtk(): void {
  if (!data.keepAtkLog && !conf.keepAtk) {
    if (!host.confirm('请仔细阅读图鉴-说明-连续攻击，否则造成一切严重后果不要骂娘')) return;
  }
  data.keepAtkLog = true;
  conf.keepAtk = !conf.keepAtk;
  saveConf();
}

/** Stops the repetition on an error, which would come twenty times a second. */
function actOrStop(act: () => void): void {
  redraw();
  try {
    act();
  } catch (error) {
    stopAttacking();
    throw error;
  }
}

/** Does a move. False when it was refused: the fight still runs, and its log has nothing new to tell. */
export function isMove(move: () => void): boolean {
  const enemy = data.battleMonster;
  const { battleLines } = session;
  move();
  return !fightsOn(enemy) || session.battleLines > battleLines;
}

/** Does what a tile stands for: attacks, dodges or runs. */
export function battleClickWeapon(id: string): void {
  for (const handler of onBattleButton) handler(id);
  if (id === 'run') battleRun();
  else if (id === 'dodge') dodge();
  else if (id === 'auto') startAutoBattle();
  else if (id === 'hand') strikeBareHanded();
  else {
    const piece = getBagItemById(id);
    if (piece) useWeaponAtk(piece);
    else renderBattlePage();
  }
}

/** Attacks by itself until the enemy is gone or the player in danger. */
function startAutoBattle(): void {
  stopAttacking();
  open('stop-auto-battle');
  session.autoBattle = host.every(() => actOrStop(attackOnce), beat);
}

function attackOnce(): void {
  const share = data.dlcAutoKillMonsterHpPer;
  const percent = Math.round(share * 100);
  if ((data.battleMonster?.hp ?? 0) <= 0) stopAutomation('停止自动攻击时也停止自动打怪');
  else if (isDoomNear()) {
    addBattleLog('旧日即将成形，停止自动攻击');
    stopAutomation('因为旧日即将成形停止自动打怪');
  } else if (data.hp <= data.maxHp * share) {
    addBattleLog(`少于${percent}%血量停止自动攻击`);
    stopAutomation(`自动攻击时血量少于${percent}%停止自动打怪`);
  } else if (!isMove(() => battleClickWeapon(data.weapon?.id ?? 'hand'))) {
    addBattleLog('攻击没有用出来，停止自动攻击');
    stopAutomation('自动攻击没有用出来，停止自动打怪');
  }
}

/** Whether the tile that was held last has struck by itself, or was refused. */
let isSpent = false;

/** A finger has come down on a tile, which is repeated for as long as it is held. */
export function callAutoBattle(id: string): void {
  isSpent = false;
  if (!conf.keepAtk || id === 'auto') return;
  stopAttacking();
  session.autoBattleId = host.later(() => {
    open('stop-auto-battle');
    session.autoBattleId = host.every(() => actOrStop(() => repeat(id)), beat);
  }, holdTime);
}

function repeat(id: string): void {
  const piece = getBagItemById(id);
  if ((data.battleMonster?.hp ?? 0) <= 0 || (piece && (piece.endurance ?? 0) <= 0)) stopRepeating();
  else if (piece && isSkillStone(piece) && isSeal(data)) {
    addBattleLog('被封印时停止技能连续攻击');
    stopRepeating();
  } else if (data.hp <= data.maxHp * leastHp) {
    addBattleLog('少于20%血量停止连续攻击');
    stopRepeating();
  } else {
    isSpent = true;
    if (!isMove(() => battleClickWeapon(id))) stopRepeating();
  }
}

function stopRepeating(): void {
  stopAttacking();
  renderBattlePage();
}

/** The finger leaves its tile. Answers whether that is a tap: a spent tile would strike, or ask, once more. */
export function letGo(): boolean {
  if (session.autoBattleId !== null) stopRepeating();
  return !isSpent;
}
