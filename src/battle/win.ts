import { addEvil } from '../character/camp';
import { addExp, level } from '../character/level';
import { raceRow, unlockRace } from '../character/race';
import { randomNum } from '../core/chance';
import { host } from '../core/host';
import { addBattleLog, msg, says } from '../core/messages';
import { conf, data, diff } from '../core/record';
import { open } from '../core/screen';
import { session } from '../core/session';
import { deitys } from '../core/tables';
import { die, outliveBlow, wouldOutliveMadness } from '../death/death';
import { countTempleKill } from '../deities/temples';
import { addItem, getNumByBag } from '../items/bag';
import type { DropEntry } from '../items/types';
import { getDistortedItems, getDistortedMonster, getMostShock } from '../monsters/distortion';
import { inEndlessDungeon } from '../monsters/scaling';
import type { BattleMonster } from '../monsters/types';
import { countNpcKill } from '../residents/tasks';
import { taskOver } from '../tasks/guide';
import { timeLapses } from '../world/clock';
import { mayEnd } from '../world/forecast';
import { isAt, setTerrain } from '../world/grid';
import { preDie } from './damage';
import { battleEnd } from './end';
import { addKillMonsterItems, countKill, getBattleWinItems } from './loot';
import { enemyName, isWorldBoss, stopAttacking, stopAutomation } from './state';

/** Game minutes of one victory. */
export const battleWinMin = 20;

/** Whether the player strikes what may be the last blow: he is asked where he wouldn't outlive the time of the victory. */
export const mayWin = (): boolean => mayEnd(battleWinMin, `获胜后的${battleWinMin}分钟`);

/** Called after every victory, even if the enemy lives on, with the enemy's name if there was one. */
export const onBattleWon: ((name: string | undefined) => void)[] = [];

const clockDelay = 10;
/** Levels that an enemy may be below the player and still distort. */
const weakBy = 10;

interface Victory {
  /** The undead gain no soul. */
  noSoul?: boolean;
  /** Minutes that the fight took. */
  passTime?: number;
  /** The dying enemy may take another form. */
  canDistort?: boolean;
}

/** Settles a victory over the enemy, which may still revive or distort: `inBattle()` tells. */
export function battleWin(victory: Victory = {}): void {
  const name = data.battleMonster?.name;
  settle(victory);
  for (const handler of onBattleWon) handler(name);
}

function settle({ noSoul = false, passTime = battleWinMin, canDistort = true }: Victory): void {
  const enemy = data.battleMonster;
  if (!data.inDungeon) data.mythCurse = false;
  const killer = enemyName();
  if (enemy) {
    if (creatorRevives(enemy) || (canDistort && distorts(enemy))) return;
    outliveEnemy();
    reap(enemy, noSoul);
  }
  battleEnd();
  if (enemy) level();
  // No time passes for one who fell together with the enemy: he may have been revived without his gear.
  if (data.hp <= 0) {
    die(`${killer}杀死了你`);
    return;
  }
  host.later(() => {
    // What paid for the victory may have cost him his life.
    if (!session.isDie) timeLapses(passTime);
  }, clockDelay);
}

/** Saves a player who dies together with the enemy, if anything can: some of it only works until the battle ends. */
function outliveEnemy(): void {
  if (data.hp <= 0) preDie(data);
  if (data.hp > 0) return;
  stopAutomation('因为死亡停止自动打怪');
  outliveBlow();
}

/** All that a kill brings: loot, experience, progress of tasks… */
function reap(enemy: BattleMonster, noSoul: boolean): void {
  const mutation = gainMutation(enemy);
  countKill(enemy.name);
  unlockGiants(enemy);
  const won = addKillMonsterItems(getLoot(enemy));
  tellVictory(enemy, mutation, won);
  raceRow().onWin?.(enemy, !noSoul);
  endGodWar(enemy);
  countTempleKill(enemy.name);
  countNpcKill(enemy.name);
  passGate(enemy);
  passEnd(enemy);
  if (data.inDungeon) recordInDungeon(enemy);
  else recordMyth(enemy);
  countAutoKill(enemy);
}

const creatorSays = [
  '我即是世界',
  '我是世界的支柱',
  '你只是我创造的世界中的一缕尘埃',
  '我是不死不灭的存在',
  '愚蠢的凡人，你以为你在做什么？',
  '你还活着是因为我的仁慈',
  '但我的仁慈总有耗尽的时候',
];

/** The creator god is never beaten. */
function creatorRevives(enemy: BattleMonster): boolean {
  if (enemy.name !== '创世神') return false;
  unlockRace('星灵', '恭喜你解锁了星灵！');
  enemy.maxHp = enemy.startAttrs?.maxHp ?? enemy.maxHp;
  enemy.hp = enemy.maxHp;
  addBattleLog(`${enemyName()}在一瞬间恢复了所有生命值`);
  if (!enemy.marks.reLife) {
    enemy.marks.reLife = 1;
    says(creatorSays);
  }
  return true;
}

/** From the second playthrough on, a dying enemy may take another form and fight on. */
const mayDistort = (enemy: BattleMonster): boolean =>
  data.order > 1 &&
  !enemy.distorted &&
  !enemy.cthulhuMonster &&
  enemy.level + weakBy >= data.level &&
  !isWorldBoss() &&
  !getNumByBag('旧印');

/** Whether the form that the enemy may take as it dies could end a player who has so much sanity left. */
export const couldMadden = (san = data.san): boolean => {
  const enemy = data.battleMonster;
  return (
    enemy !== null &&
    mayDistort(enemy) &&
    san <= getMostShock(enemy) &&
    !raceRow().staysSane &&
    !wouldOutliveMadness()
  );
};

/** A distorted monster may be the end of anybody: it ends automatic fights, unless the player wants them to go on. */
export function heedDistortion(): void {
  if (data.cthulhuStopAutoKill && !conf.distortedKeepAutoBattle) stopAutomation('因为怪物扭曲停止自动打怪');
}

function distorts(enemy: BattleMonster): boolean {
  if (!mayDistort(enemy) || randomNum() >= data.order) return false;
  addBattleLog(`${enemyName()}扭曲为不可描述的状态`);
  stopAttacking();
  heedDistortion();
  getDistortedMonster();
  return true;
}

function gainMutation(enemy: BattleMonster): number {
  const gained =
    (enemy.variation ? enemy.level * 10 : 0) + (enemy.tags.includes('污染') ? enemy.level * 100 : 0);
  data.variationNum += gained;
  return gained;
}

function unlockGiants(enemy: BattleMonster): void {
  const { weapon, armor } = data;
  if (enemy.name !== '山脉之神') return;
  if (weapon?.name !== '山岭重锤' || weapon.level !== 30) return;
  if (armor?.name !== '山脉之心' || armor.level !== 40) return;
  unlockRace('山岭巨人', '恭喜你解锁了山岭巨人种族！');
}

const one = (name: string): DropEntry => ({ name, minNum: 1, maxNum: 1 });

function getLoot(enemy: BattleMonster): DropEntry[] {
  const loot = getBattleWinItems();
  if (enemy.npcId && data.world.npcs) loot.push(...robResident(enemy));
  if (enemy.distorted) loot.push(...getDistortedItems());
  // In a dungeon, what the enemy carried and did not use stays behind.
  if (!data.inDungeon) {
    for (const item of enemy.hasItems ?? []) if (!enemy.marks[`${item}_mk`]) loot.push(one(item));
  }
  return loot;
}

/** A killed resident drops a pouch. Assassination tasks that were aimed at it are settled. */
function robResident(enemy: BattleMonster): DropEntry[] {
  const npcs = data.world.npcs ?? [];
  const dead = npcs.find((npc) => npc.id === enemy.npcId);
  const loot: DropEntry[] = [];
  if (dead) {
    loot.push({ ...one('神恩口袋'), attr: { hasGold: dead.gold, hasItems: { ...dead.items } } });
    for (const { task } of npcs) if (task.type === '刺杀' && task.target.id === dead.id) task.now = 1;
    if (dead.evil < 0) {
      addEvil(-2 * dead.evil);
      msg(`你从${dead.name}处获得了${-dead.evil}点善良值，现在你杀死了他，获得了双倍的邪恶值`);
    }
  }
  if (!enemy.playerAtkMonster) addEvil(data.worldIndex + 1);
  return loot;
}

function tellVictory(enemy: BattleMonster, mutation: number, won: string[]): void {
  let text = `你战胜了${enemyName()}，`;
  if (mutation) text += `变异点+${mutation}，`;
  text += `EXP+${addExp(enemy.exp, enemy.level)}`;
  if (data.expAddition > 0 && conf.closeExp) {
    text += '(当前的设置是“关闭经验加成”，可以在首页的功能按钮中关闭这个开关来启用经验加成)';
  }
  if (won.length) {
    text += `，获得：${won.join()}`;
    if (data.luck > 0 && conf.closeLuck) {
      text += '(当前的设置是“不启用幸运值”，可以在首页的功能按钮中关闭这个开关来启用幸运值)';
    }
  }
  msg(text);
}

function endGodWar({ name }: BattleMonster): void {
  if (!deitys.has(name)) return;
  data.deitys[name] = { godFavor: 0, belief: 0 };
  msg(`你完成了一次弑神，${name}失去了记忆，忘记了你做过的一切，你可以重新进入其神殿了。`);
}

/** The gatekeeper opens the way only where it stands: on the exit to the next world. */
function passGate({ name }: BattleMonster): void {
  const { world, nextPoint } = data;
  if (name !== world.worldBoss || !isAt(nextPoint) || world.pass) return;
  world.pass = true;
  open('plot');
}

function passEnd({ name }: BattleMonster): void {
  if (name !== data.maps[data.worldIndex]?.endBoss) return;
  taskOver('505');
  open('plot');
  setTerrain(data.location[0], data.location[1], '破碎');
  data.passAll = true;
}

function recordInDungeon({ name }: BattleMonster): void {
  if (!data.dungeonKilled.includes(name)) data.dungeonKilled.push(name);
  if (inEndlessDungeon()) data.dungeonLevel++;
}

function recordMyth(enemy: BattleMonster): void {
  const roaming = data.world.mythMonster.find((myth) => myth.name === enemy.name);
  if (roaming) {
    taskOver('407');
    roaming.deathTime = data.date.getTime();
  }
  if (enemy.type !== '神话' || data.killedMyth.includes(enemy.name)) return;
  data.killedMyth.push(enemy.name);
  if (diff === '硬核难度' || diff === '扩展难度' || data.race.challenge) return;
  addItem('神话诅咒');
  msg(`你首次击杀了${enemyName()}，获得1个神话诅咒`);
}

function countAutoKill({ name }: BattleMonster): void {
  if (session.stopAutoKillMonster || conf.noAutoKillMonsterCount) return;
  session.autoKillMonsterCount[name] = (session.autoKillMonsterCount[name] ?? 0) + 1;
}
