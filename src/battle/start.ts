import { initAttr } from '../character/attributes';
import { hasAmulet } from '../companion/companion';
import { getDayOrNight } from '../core/calendar';
import { randomNum } from '../core/chance';
import { getTime } from '../core/dates';
import { host } from '../core/host';
import { addBattleLog, alertWin, guarded, msg, refuse, winMsg } from '../core/messages';
import { data, getMinLevel, inBattle, isRace } from '../core/record';
import { close, open } from '../core/screen';
import { session } from '../core/session';
import { elementCfgs, monsterCfgs, races } from '../core/tables';
import { addTempStatusToBattle } from '../guilds/potions';
import { getBagItemById, getNumByBag } from '../items/bag';
import { putOn, takeOff } from '../items/equip';
import { getShowName } from '../items/piece';
import { reduceWeaponEndurance } from '../items/wear';
import { createBattleMonster } from '../monsters/factory';
import { createBattleNpc } from '../monsters/residents';
import { checkUseSkill, useStartMonsterSkill } from '../monsters/skills';
import type { BattleMonster } from '../monsters/types';
import { getCthulhuGodBelief } from '../oldgods/checks';
import { taskOver } from '../tasks/guide';
import { timeLapses } from '../world/clock';
import { isAt } from '../world/grid';
import { rollPlayerAtk } from './damage';
import { fightsOn } from './deaths';
import { battleEnd } from './end';
import { recordPlayerAttr, renderBattlePage } from './state';
import { addStatus, getStatus } from './status';
import { monsterAtk } from './turn';
import type { BattleStart } from './types';
import { battleWin } from './win';

/** After a battle has opened, the enemy's first strike included; get the enemy's name. */
export const onBattleStarted: ((name: string) => void)[] = [];

type Start = BattleStart & { name: string };

/** How a battle begins, in its order. Each step may end it. */
const steps: ((start: Start) => void)[] = [
  preparePlayer,
  createEnemy,
  wakeEnemy,
  sufferBackache,
  springTrap,
  hideGoblin,
  wakeEquipment,
  feelTheNight,
  sweep,
  overwhelm,
  heedNecklace,
  showPage,
  letEnemyStrike,
];

/** Turns a monster's name into a running battle. */
export function startBattle(name: string, how: Partial<BattleStart> = {}): void {
  if (session.dying) return;
  taskOver('204');
  guarded(() => begin({ name, isPlayerFirst: false, mustAtk: false, id: null, isControl: false, ...how }));
  if (!data.battleMonster) return;
  for (const handler of onBattleStarted) handler(name);
}

function begin(start: Start): void {
  if (inBattle()) {
    battleEnd();
    return;
  }
  close('alert-win', 'time-shuttle');
  data.safeRun = false;
  if (isRace('操脑蛛') && !data.control && !start.id) {
    offerControl(start.name);
    return;
  }
  if (start.name === '生命之神' && !getCthulhuGodBelief()) {
    alertWin(
      '警告：打死生命之神后所有怪都会变成神罚状态，其他几个神几乎不可能打赢了，而要通关必须打其他几个神，请确定好现在是否要和生命之神战斗',
    );
  }
  let isOpen = false;
  try {
    isOpen = steps.every((step) => {
      step(start);
      return step === preparePlayer || fightsOn();
    });
  } finally {
    // What was raised for a battle that never came about must not stay.
    if (!isOpen) battleEnd();
  }
}

/** A brain spider without a body takes over the monster instead of fighting it. */
function offerControl(name: string): void {
  const row = monsterCfgs.row(name);
  const canControl = !data.inDungeon && data.level >= row.level && !row.type;
  if (!canControl || !host.confirm(`你是否要操纵${name}？`)) {
    refuse('你不能操纵这只怪物');
    return;
  }
  const body = createBattleMonster(name, true);
  data.control = body;
  races.row(data.race.name).control?.();
  const least = getMinLevel();
  const lower = (level: number) => Math.max(level - (body.level - least + 1), least);
  data.level = lower(data.level);
  if (data.selfAttrs?.level) data.selfAttrs.level = lower(data.selfAttrs.level);
  initAttr();
  const bag = getBagItemById(data.preBag ?? '');
  if (bag) putOn('bagEquip', bag);
  const mount = getBagItemById(data.preMount ?? '');
  if (mount) putOn('mount', mount);
  winMsg(`你操控了${body.showName ?? body.name}`);
  timeLapses(5);
}

function preparePlayer(): void {
  recordPlayerAttr();
  data.cnReduceHart = 0;
  data.shield = 0;
  addTempStatusToBattle();
  session.battleLog = [];
}

function createEnemy({ name, id, isPlayerFirst, isControl }: Start): void {
  data.battleMonster = id ? createBattleNpc(id, isPlayerFirst) : createBattleMonster(name, isControl);
}

function wakeEnemy(start: Start): void {
  useStartMonsterSkill();
  if (!data.battleMonster) return;
  if (data.battleMonster.firstAtk) start.isPlayerFirst = false;
  // Asked once before anybody acts: what the enemy carries is rolled then.
  checkUseSkill();
}

const scale = (who: { atk: number; def: number }, atk: number, def: number) => {
  who.atk = Math.trunc(who.atk * atk);
  who.def = Math.trunc(who.def * def);
};

/** Hours without sleep, and what they leave of attack and defence. */
const backaches = [
  {
    hours: 15,
    status: '崩溃',
    atk: 0.5,
    def: 0.2,
    text: '你的腰痛让你甚至无法正常站立，每几十秒一次的心脏早搏让你感觉自己随时会猝死。攻击力降低50%，防御力降低80%',
  },
  {
    hours: 8,
    status: '煎熬',
    atk: 0.7,
    def: 0.5,
    text: '你的腰痛让你感到煎熬，攻击力降低30%，防御力降低50%',
  },
  { hours: 3, status: '腰痛', atk: 0.9, def: 0.8, text: '你感到腰痛，攻击力降低10%，防御力降低20%' },
];

function sufferBackache(): void {
  if (!isRace('墨岩翁')) return;
  const awake = getTime(data.date.getTime() - data.sleepTime).hour;
  const ache = backaches.find(({ hours }) => awake >= hours);
  if (!ache) return;
  scale(data, ache.atk, ache.def);
  addBattleLog(ache.text);
  addStatus(data, getStatus(ache.status));
}

function springTrap(): void {
  const enemy = data.battleMonster as BattleMonster;
  if (data.race.name !== '狩猎神裔-陷阱大师') return;
  enemy.hp = Math.trunc(enemy.maxHp * 0.5);
  enemy.def = Math.trunc(enemy.def * 0.5);
  addStatus(enemy, getStatus('陷阱', { num: 3 }));
}

function hideGoblin(): void {
  data.otherReduceHart = isRace('哥布林') ? 0.3 : 0;
}

function wakeEquipment(): void {
  for (const piece of [data.weapon, data.armor, data.mount]) {
    if (piece) elementCfgs.row(piece.name).onStartBattle?.(piece);
  }
}

/** Shadow demons are weak by day, and hard to see and strong at night. */
export function feelTheNight(): void {
  if (!isRace('影魔')) return;
  if (getDayOrNight() === '日') {
    scale(data, 0.8, 0.8);
    return;
  }
  scale(data, 1.2, 1.2);
  addStatus(data.battleMonster, getStatus('难以观察', { num: 1, reduceHitRate: 20, keep: true }));
}

/** The soul deterrent kills what can't hurt its bearer, without a fight. */
function sweep({ isPlayerFirst, mustAtk }: Start): void {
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

/** A dragon wins against what is no match for it. */
function overwhelm({ isPlayerFirst, mustAtk }: Start): void {
  const enemy = data.battleMonster as BattleMonster;
  if (!isPlayerFirst || mustAtk || enemy.type || !isRace('巨龙')) return;
  if (Math.trunc(enemy.atk * 0.8) > data.def || Math.trunc(data.atk * 1.5) <= enemy.def) return;
  battleWin({ canDistort: false });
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
