import { raceRow } from '../character/race';
import { host } from '../core/host';
import { winMsg } from '../core/messages';
import { data } from '../core/record';
import { createBattleMonster } from '../monsters/factory';
import { taskOver } from '../tasks/guide';
import { mayFight, onBattleStarted, showPage } from './start';
import { clearForBattle, isWorldBoss, worldBossName } from './state';

/** Calls the boss of this world, which never strikes first. Answers whether the battle began. */
export function qyjz({ asks = true } = {}): boolean {
  const boss = worldBossName();
  if (!boss) {
    winMsg('当前地图没有世界BOSS');
    return false;
  }
  if (asks && !(mayFight(boss) && host.confirm('是否确认使用牵引卷轴？'))) return false;
  const enemy = createBattleMonster(boss);
  data.battleMonster = enemy;
  // An angry god may have come instead of the boss, with hit points of its own.
  if (isWorldBoss() && data.world.bossHp) enemy.hp = Math.min(data.world.bossHp, enemy.hp);
  clearForBattle();
  raceRow().feelTheNight?.();
  for (const handler of onBattleStarted) handler(boss);
  showPage();
  taskOver('501');
  return true;
}
