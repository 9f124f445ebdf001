import { getNoHunger } from '../character/race';
import { getRandom } from '../core/chance';
import { host } from '../core/host';
import { refuse, winMsg } from '../core/messages';
import { data, inBattle, isRace } from '../core/record';
import { close, open } from '../core/screen';
import { searchMin, session } from '../core/session';
import { elementCfgs, monsterCfgs, terrainElements } from '../core/tables';
import { getBagItemById, getNumByBag, getNumById, reduceItem } from '../items/bag';
import { getHp, isSkillStone } from '../items/piece';
import type { ElementInstance } from '../items/types';
import { useItem } from '../items/use';
import { timeLapses } from '../world/clock';
import { contentsHere, terrainHere, withoutLevel } from '../world/grid';
import { strikeBareHanded, useWeaponAtk } from './attack';
import { battleRun } from './flight';
import { battleUseItem } from './items';
import { startBattle } from './start';
import { isWorldBoss, worldBossName } from './state';
import { isSeal } from './status';
import type { AutoKillMonsterCfg } from './types';
import { qyjz } from './worldBoss';

const worldBossChoice = '世界BOSS';
const plainAttack = '普通攻击';
const runAtOnce = '立即逃跑';
/** Milliseconds between two steps. */
export const speeds = { 慢: 200, 中: 100, 快: 50 };
/** Hunger and water below which the loop stops. */
const lowFood = 20;
const scroll = '牵引卷轴';
const windows = ['auto-kill-monster-win', 'plus-auto-kill-monster-win'];

/** Opens its window; the fuller one also chooses food and medicine. */
export function openAutoKill(withFood = false): true {
  close(...windows);
  open(windows[withFood ? 1 : 0]);
  return true;
}

/** What may be fought on a terrain, within this world's levels; those of a tier may lie a little lower. */
export function getCanRenderMonster(terrain = terrainHere()): string[] {
  const [least, most] = data.world.level;
  const fits = ([, { level, type }]: [string, { level: number; type: string }]) =>
    level >= least - (type ? 10 : 0) && level <= most;
  const rows = Object.entries(terrainElements.get(terrain)?.monster ?? {});
  return [worldBossChoice, ...rows.filter(fits).map(([name]) => name)];
}

const canFight = (piece: ElementInstance) =>
  piece.battleUse || (isSkillStone(piece) && (piece.endurance ?? 0) > 0);

/** How the player may fight: with what is worn, by running, or with what the bag holds for it, by id. */
export const getAttackModes = (): string[] => [
  ...(isRace('戏命师') ? [] : [plainAttack]),
  runAtOnce,
  ...data.bag.filter(canFight).map(({ id }) => id),
];

/** Begins to fight as chosen, until something stops it. False when something is still to be chosen. */
export function startAutoKillMonster(choice: AutoKillMonsterCfg): boolean {
  // What was chosen elsewhere or is used up by now isn't on offer any more.
  const selectMonster = getCanRenderMonster().filter((name) => choice.selectMonster?.includes(name));
  if (!selectMonster.length) return refuse('请选择怪物');
  if (!getAttackModes().includes(choice.selectSkill ?? '')) return refuse('请选择攻击方式');
  data.autoKillMonsterCfg = { ...choice, selectMonster, run: true };
  session.stopAutoKillMonster = false;
  session.autoKillMonsterCount = {};
  close('item-use-win', 'bag', 'home');
  autoKillMonster();
  close(...windows);
  return true;
}

function stop(reason = ''): void {
  session.stopAutoKillMonster = true;
  if (reason) winMsg(reason);
}

/** A loop that was started anew leaves the old one behind. */
let loop = 0;

/** One step; each asks for the next one itself. */
function autoKillMonster(): void {
  if (session.stopAutoKillMonster) return;
  if (isInDanger()) {
    const percent = Math.round(data.dlcAutoKillMonsterHpPer * 100);
    stop(`因为生命值小于${percent}%，或饥饿和水分小于20停止自动打怪`);
    return;
  }
  const mine = ++loop;
  host.later(() => {
    if (mine !== loop || session.stopAutoKillMonster || !data.autoKillMonsterCfg.run) return;
    if (inBattle() ? fight() : prepare()) autoKillMonster();
    else session.stopAutoKillMonster = true;
  }, data.autoKillMonsterSpd);
}

function isInDanger(): boolean {
  if (data.hp < data.maxHp * data.dlcAutoKillMonsterHpPer) return true;
  if (getNoHunger()) return false;
  return (
    (data.hungerStopAutoKill && data.hunger < lowFood) || (data.waterStopAutoKill && data.water < lowFood)
  );
}

const isChosen = (name: string) => data.autoKillMonsterCfg.selectMonster?.includes(name) ?? false;

/** One action against the enemy. False ends the loop. */
function fight(): boolean {
  const enemy = data.battleMonster?.name ?? '';
  if (!isChosen(enemy) && !(isChosen(worldBossChoice) && isWorldBoss())) {
    stop('因为遇到了未选中自动打怪的怪物而停止自动打怪');
    return false;
  }
  const { selectSkill = '' } = data.autoKillMonsterCfg;
  if (selectSkill === runAtOnce) battleRun();
  else if (selectSkill === plainAttack) attack();
  else return useChosen(getBagItemById(selectSkill));
  return true;
}

function attack(): void {
  if (data.weapon) useWeaponAtk(data.weapon);
  else strikeBareHanded();
}

function useChosen(piece: ElementInstance | undefined): boolean {
  if (!piece) return false;
  if (isSkillStone(piece) && isSeal(data)) attack();
  else if (piece.isWeapon) {
    if (piece.level > data.level || (piece.endurance ?? 0) <= 0) return false;
    useWeaponAtk(piece);
  } else if (piece.battleUse) battleUseItem(piece.id);
  return true;
}

/** Between two battles: eats, then looks for the next enemy. False ends the loop. */
function prepare(): boolean {
  const { selectHpItem, selectHungerItem, selectWaterItem } = data.autoKillMonsterCfg;
  eat(selectHpItem, getHp, data.maxHp - data.hp);
  eat(selectHungerItem, ({ hunger }) => hunger, data.maxHunger - data.hunger);
  eat(selectWaterItem, ({ water }) => water, data.maxWater - data.water);
  if (session.isDie) return false;
  // What takes time to heal leaves time for an ambush.
  if (inBattle()) return true;
  if (isChosen(worldBossChoice)) {
    const isOnlyChoice = data.autoKillMonsterCfg.selectMonster?.length === 1;
    if (getNumByBag(scroll) && (worldBossName() || isOnlyChoice)) {
      // What called nobody isn't spent.
      if (!qyjz(true)) return !isOnlyChoice;
      reduceItem(scroll);
      return true;
    }
    if (isOnlyChoice) {
      stop('只选了世界BOSS，但是没有牵引卷轴了，停止自动打怪');
      return false;
    }
  }
  return meetMonster();
}

/** Uses so many of an item as fit into what is missing. */
function eat(id: string | undefined, getGain: (piece: ElementInstance) => number, missing: number): void {
  const piece = id ? getBagItemById(id) : undefined;
  if (!piece || inBattle()) return;
  const gain = getGain(piece);
  if (gain <= 0 || missing < gain) return;
  const count = Math.min(Math.trunc(missing / gain), piece.quantity);
  if (!elementCfgs.row(piece.name).func) {
    useItem(piece.id, count);
    return;
  }
  // An effect of its own happens once for each.
  for (let used = 0; used < count && !inBattle(); used++) {
    const before = getNumById(piece.id);
    useItem(piece.id);
    if (getNumById(piece.id) >= before) return;
  }
}

function meetMonster(): boolean {
  const name = getRandom((contentsHere()?.monsterList ?? []).map(withoutLevel).filter(isChosen));
  if (!name || !monsterCfgs.has(name)) {
    timeLapses(searchMin);
    return true;
  }
  startBattle(name, true);
  // A brain spider without a body was only asked whether it wants this one: once is enough.
  return !isRace('操脑蛛') || data.control !== null;
}
