import { addObjHp, addObjHunger } from '../character/vitals';
import { checkAchievement } from '../codex/achievements';
import { says } from '../core/messages';
import { data } from '../core/record';
import { close } from '../core/screen';
import { session } from '../core/session';
import { takeOffAbove } from '../items/equip';
import { isWorldBoss, stopAttacking } from './state';

/** A resident who has fought leaves the world, beaten or not. */
function sendResidentAway(): void {
  const id = data.battleMonster?.npcId;
  if (!id || !data.world.npcs) return;
  data.world.npcs = data.world.npcs.filter((npc) => npc.id !== id);
}

/** The world boss doesn't heal between battles: its hit points are kept. */
function rememberBoss(): void {
  if (isWorldBoss()) data.world.bossHp = Math.max(data.battleMonster?.hp ?? 0, 0);
}

/** Gives the player's own attributes back, and as many hit points as the battle had taken off the maximum. */
function restorePlayerAttr(): void {
  const before = data.selfAttrs;
  if (!before) return;
  const { level, maxHunger, maxHp, ...rest } = before;
  const lost = Math.max(maxHp - data.maxHp, 0);
  Object.assign(data, rest, { maxHp });
  addObjHp(data, lost);
  if (maxHunger) {
    data.maxHunger = maxHunger;
    addObjHunger(data, 0);
  }
  if (level) data.level = level;
  data.selfAttrs = null;
}

/** Ends a battle, however it went, even one that broke off while it began. */
export function battleEnd(): void {
  if (!data.battleMonster && !data.selfAttrs) return;
  // Some are earned by what the enemy has been through, which nobody can tell once it is gone.
  checkAchievement();
  sendResidentAway();
  rememberBoss();
  data.battleMonster = null;
  stopAttacking();
  data.status = [];
  restorePlayerAttr();
  close('battle');
  session.newBattleLog = session.battleLog;
  // The battle may have raised the level, which is restored by now.
  if (takeOffAbove(data.level)) says('你的装备因为你的等级不足，被强制脱下了');
}
