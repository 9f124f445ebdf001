import { getNoHunger, lacksBody, raceRow } from '../character/race';
import { lowSan } from '../character/vitals';
import { isLost } from '../companion/companion';
import { getRandom } from '../core/chance';
import { addMin } from '../core/dates';
import { host } from '../core/host';
import { refuse, speak } from '../core/messages';
import { data, inBattle } from '../core/record';
import { close, open, redraw, type ViewName } from '../core/screen';
import { session } from '../core/session';
import { elementCfgs, monsterCfgs, terrainElements } from '../core/tables';
import { getBagItemById, getNumByBag, getNumById, reduceItem } from '../items/bag';
import { getHp, isSkillStone } from '../items/piece';
import type { ElementInstance } from '../items/types';
import { useItem } from '../items/use';
import { getIntruder } from '../monsters/factory';
import type { BattleMonster } from '../monsters/types';
import { timeLapses } from '../world/clock';
import { getPeril, getShockRisk, mayRiskBody } from '../world/forecast';
import { searchMin } from '../world/gather';
import { contentsHere, terrainHere, withoutLevel } from '../world/grid';
import { countTorches, getDarkCost } from '../world/hazards';
import { fitsLevels } from '../world/spawn';
import { dodge, strikeBareHanded, useWeaponAtk } from './attack';
import { isDeadlyMount } from './damage';
import { isDoomNear } from './deaths';
import { battleRun } from './flight';
import { battleUseItem } from './items';
import { isMove } from './moves';
import { startBattle } from './start';
import { isWorldBoss, stopAutomation, worldBossName } from './state';
import { isSeal } from './status';
import { canStrike } from './tiles';
import type { AutoKillMonsterCfg } from './types';
import { battleWinMin, couldMadden } from './win';
import { qyjz } from './worldBoss';

const worldBossChoice = '世界BOSS';
const plainAttack = '普通攻击';
const runAtOnce = '立即逃跑';
/** Milliseconds between two steps. */
export const speeds = { 慢: 200, 中: 100, 快: 50 };
/** Hunger and water below which the loop stops. */
const lowFood = 20;
/** Without a torch the loop stops once the player wouldn't outlive so many minutes in the dark: he has to find light. */
const wayToLight = 120;
/** The companion's friendliness below which the loop stops: it falls by 1 a day, and at 0 she leaves. */
const lowFriendliness = 5;
const scroll = '牵引卷轴';
/** How long the page of the fights stays after one, in ms: it would flicker if it closed between two. */
const calm = 500;
const windows: ViewName[] = ['auto-kill-monster-win', 'plus-auto-kill-monster-win'];

/** What is marked in the window: at first the choices with which the loop last ran. */
export const plan = { choice: {} as AutoKillMonsterCfg };

/** Opens the window of the automatic fights; `withFood` opens the one that also chooses food and medicine. */
export function openAutoKill({ withFood = false } = {}): true {
  plan.choice = { ...data.autoKillMonsterCfg };
  close(...windows);
  open(windows[withFood ? 1 : 0]);
  return true;
}

/** Monsters that can be chosen here: those of the terrain within this world's levels, and the world boss. */
export function getCanRenderMonster(): string[] {
  const rows = Object.entries(terrainElements.get(terrainHere())?.monster ?? {});
  const fitting = rows.filter(([, monster]) => fitsLevels(monster, data.world.level));
  return [worldBossChoice, ...fitting.map(([name]) => name)];
}

/** Whether a piece can be used in fights; its own rules may still refuse a single use. */
function canFight(piece: ElementInstance): boolean {
  const { fitsRace, battleUse } = elementCfgs.row(piece.name);
  return (battleUse || canStrike(piece)) && (fitsRace?.() ?? true);
}

/** The actions that the loop can repeat: a plain attack, running away, or using a piece of the bag, by id. */
export const getAttackModes = (): string[] => [
  ...(raceRow().cantStrike ? [] : [plainAttack]),
  runAtOnce,
  ...data.bag.filter(canFight).map(({ id }) => id),
];

/** Starts the loop with these choices. False when no monster or no action is chosen. */
export function startAutoKillMonster(choice: AutoKillMonsterCfg): boolean {
  // Saved choices may hold monsters of other terrains, and pieces that are used up.
  const selectMonster = getCanRenderMonster().filter((name) => choice.selectMonster?.includes(name));
  if (!selectMonster.length) return refuse('请选择怪物');
  if (!getAttackModes().includes(choice.selectSkill ?? '')) return refuse('请选择攻击方式');
  if (!selectMonster.every(mayRiskBody)) return false;
  data.autoKillMonsterCfg = { ...choice, selectMonster, run: true };
  speak('自动打怪开始，按Esc键或点任意按钮停止');
  session.stopAutoKillMonster = false;
  session.autoKillMonsterCount = {};
  close('item-use-win', 'bag', 'home', ...windows);
  Object.assign(latest, { enemy: null, at: host.uptime() });
  firstSan = data.san;
  autoKillMonster();
  return true;
}

/** A copy of the enemy that the loop fought last, to be shown after the fight, and when that was. */
export const latest: { enemy: BattleMonster | null; at: number } = { enemy: null, at: 0 };

function keepLatest(): void {
  if (!data.battleMonster) return;
  latest.enemy = { ...data.battleMonster };
  latest.at = host.uptime();
}

/** Whether the loop is fighting, or was a moment ago; false while it waits for a monster to appear. */
export const fightsByItself = (): boolean => !session.stopAutoKillMonster && host.uptime() - latest.at < calm;

/** The player's sanity when the loop began. */
let firstSan = 0;

/** The number of the latest step: when the loop is restarted, a step of the old one may still be waiting. */
let loop = 0;

/** Takes a step and schedules the next one. The first comes at once: where it is refused, no page of the fights shows. */
function autoKillMonster(): void {
  takeStep();
  keepLatest();
  if (session.stopAutoKillMonster) return;
  const mine = ++loop;
  host.later(() => {
    if (mine !== loop || session.stopAutoKillMonster || !data.autoKillMonsterCfg.run) return;
    redraw();
    autoKillMonster();
  }, data.autoKillMonsterSpd);
}

/** Fights on, or takes what was chosen for between the battles and looks for the next enemy, unless that is too dangerous. */
function takeStep(): void {
  const danger = getDanger();
  if (danger) stopAutomation(danger);
  else if (inBattle()) fight();
  else {
    refresh();
    // Some of these items take time, in which the player may have died, or a monster attacked.
    if (!session.stopAutoKillMonster && !inBattle()) findEnemy();
  }
}

/** Why the loop has to stop now (health, food, sanity, sleep, the companion…); empty if it may go on. */
function getDanger(): string {
  const { edu } = data;
  const starves = data.hungerStopAutoKill && data.hunger < lowFood;
  const thirsts = data.waterStopAutoKill && data.water < lowFood;
  if (data.hp < data.maxHp * data.dlcAutoKillMonsterHpPer || (!getNoHunger() && (starves || thirsts))) {
    const percent = Math.round(data.dlcAutoKillMonsterHpPer * 100);
    return `因为生命值小于${percent}%，或饥饿和水分小于20停止自动打怪`;
  }
  const deity = inBattle() ? undefined : getIntruder();
  if (deity) return `因为${deity}会亲自降临停止自动打怪`;
  // If sanity was this low when the loop began, only a further loss stops it.
  if (data.san < Math.min(lowSan, firstSan) && !raceRow().staysSane) {
    return `因为理智小于${lowSan}停止自动打怪`;
  }
  if (isDoomNear()) return '因为旧日即将成形停止自动打怪';
  if (isDeadlyMount()) return '因为坐骑快要损坏停止自动打怪';
  if (data.mount?.yzd) return '因为载弹机器人随时可能爆炸停止自动打怪，请先卸弹';
  if (inBattle() && couldMadden()) return '因为怪物扭曲时可能会耗尽你的理智停止自动打怪';
  // A battle takes no time but that of the victory.
  const peril = getPeril(inBattle() ? battleWinMin : searchMin + battleWinMin);
  if (peril) return `因为${peril.why}停止自动打怪`;
  if (!inBattle() && getDarkCost(addMin(data.date, wayToLight)) >= data.hp && !countTorches()) {
    return '因为没有火把停止自动打怪';
  }
  // To stop wouldn't save a companion who is lost already.
  if (!edu || isLost(edu)) return '';
  if (edu.hunger < lowFood) return `因为${edu.name}快饿死了停止自动打怪`;
  if (edu.water < lowFood) return `因为${edu.name}快渴死了停止自动打怪`;
  return edu.friendliness < lowFriendliness ? `因为${edu.name}快要离开你了停止自动打怪` : '';
}

const isChosen = (name: string) => data.autoKillMonsterCfg.selectMonster?.includes(name) ?? false;

/** One action against the enemy. */
function fight(): void {
  const enemy = data.battleMonster?.name ?? '';
  if (!isChosen(enemy) && !(isChosen(worldBossChoice) && isWorldBoss())) {
    stopAutomation('因为遇到了未选中自动打怪的怪物而停止自动打怪');
  } else if (!isMove(act)) {
    stopAutomation('因为选中的攻击方式没有用出来停止自动打怪');
  }
}

function act(): void {
  const { selectSkill = '' } = data.autoKillMonsterCfg;
  if (selectSkill === runAtOnce) battleRun();
  else if (selectSkill === plainAttack) attack();
  else usePiece(getBagItemById(selectSkill));
}

/** Uses the chosen piece. The loop ends in silence when it is gone, or is a weapon that can't be used now. */
function usePiece(piece?: ElementInstance): void {
  if (piece && isSkillStone(piece) && isSeal(data)) attack();
  else if (piece && canStrike(piece)) useWeaponAtk(piece);
  else if (piece && !piece.isWeapon) battleUseItem(piece.id);
  else stopAutomation();
}

/** The plain attack; a race that has none lets the turn pass. */
function attack(): void {
  if (raceRow().cantStrike) dodge();
  else if (data.weapon) useWeaponAtk(data.weapon);
  else strikeBareHanded();
}

/** Heals, eats and drinks. */
function refresh(): void {
  const { selectHpItem, selectHungerItem, selectWaterItem } = data.autoKillMonsterCfg;
  eat(selectHpItem, getHp, data.maxHp - data.hp);
  eat(selectHungerItem, ({ hunger }) => hunger, data.maxHunger - data.hunger);
  eat(selectWaterItem, ({ water }) => water, data.maxWater - data.water);
}

/** Calls the chosen boss, or meets a chosen monster. */
function findEnemy(): void {
  const { selectMonster } = data.autoKillMonsterCfg;
  const canCall = isChosen(worldBossChoice) && getNumByBag(scroll) > 0;
  if (canCall && worldBossName()) {
    if (qyjz({ asks: false })) reduceItem(scroll);
  } else if (!isChosen(worldBossChoice) || selectMonster?.length !== 1) meetMonster();
  else if (canCall) stopAutomation('只选了世界BOSS，但是当前地图没有世界BOSS，停止自动打怪');
  else stopAutomation('只选了世界BOSS，但是没有牵引卷轴了，停止自动打怪');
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
  // An item with an effect of its own has to be used one by one.
  for (let used = 0; used < count && !inBattle(); used++) {
    const before = getNumById(piece.id);
    useItem(piece.id);
    if (getNumById(piece.id) >= before) return;
  }
}

function meetMonster(): void {
  const name = getRandom((contentsHere()?.monsterList ?? []).map(withoutLevel).filter(isChosen));
  if (!name || !monsterCfgs.has(name)) {
    timeLapses(searchMin);
    return;
  }
  if (getShockRisk(name)) {
    stopAutomation(`因为${name}可能会耗尽你的理智停止自动打怪`);
    return;
  }
  startBattle(name, { isPlayerFirst: true });
  // A race that lives in monsters was only asked whether to take this one over: once is enough.
  if (lacksBody()) stopAutomation('因为没有操纵怪物停止自动打怪');
}
