import { raceRow } from '../character/race';
import { randomNum } from '../core/chance';
import { host } from '../core/host';
import { addBattleLog, msg } from '../core/messages';
import { conf, data } from '../core/record';
import { session } from '../core/session';
import { getNumByBag } from '../items/bag';
import { timeLapses } from '../world/clock';
import { mayEnd } from '../world/forecast';
import { settleDeaths } from './deaths';
import { battleEnd } from './end';
import { renderBattlePage } from './state';
import { monsterAtk } from './turn';

/** The chance to flee from an enemy who has seen the player, in percent. */
const runSuccessRate = () => session.runSuccessRate + (getNumByBag('护身符：逃离') ? 10 : 0);

/** Game minutes of one flight. */
export const battleRunMin = 5;

/** The chance to get away, in percent. */
export const getRunRate = (): number =>
  raceRow().escapes || !data.battleMonster?.seePlayer ? 100 : runSuccessRate();

/** Tries to run away. */
export function battleRun(): void {
  const enemy = data.battleMonster;
  if (!enemy) return;
  if (!mayEnd(battleRunMin, '逃跑')) return;
  const { marks } = enemy;
  if (conf.runConfirm && enemy.seePlayer && !marks.confirmRun) {
    if (!host.confirm('是否确定要逃跑？确定后本次战斗不再弹出该提示')) return;
  }
  marks.confirmRun = 1;
  if (randomNum() <= getRunRate()) {
    msg('逃跑成功');
    battleEnd();
    timeLapses(battleRunMin);
    return;
  }
  enemy.runFail++;
  addBattleLog('逃跑失败。');
  monsterAtk();
}

/** Gives up: hit points drop to 0. A player who is saved from that death moves next. */
export function killPlayer(): void {
  if (!host.confirm('你确定要放弃抵抗吗？放弃抵抗会直接让你的血量归0')) return;
  data.hp = 0;
  settleDeaths();
  renderBattlePage();
}
