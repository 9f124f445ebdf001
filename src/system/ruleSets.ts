import { initAttr } from '../character/attributes';
import { drawFateMonth, gameDate, tellFateMonth } from '../core/calendar';
import { initDate } from '../core/dates';
import { host } from '../core/host';
import { refuse } from '../core/messages';
import { conf, data, diff } from '../core/record';
import { handSave, save, saveConf } from '../core/store';
import { races } from '../core/tables';
import { getFirstName } from '../core/texts';
import { getWorn, putAllOn, takeAllOff } from '../items/equip';
import { loseEnchantment } from '../races/ancestors';
import { takeRace } from '../races/transcend';
import { giveTorches } from '../world/hazards';
import { askHpShare } from './askHpShare';
import type { RuleSetCfg } from './types';

/** From this level on, no rule set can be switched on. */
const settledLevel = 10;

export const ruleSets: readonly RuleSetCfg[] = [
  { label: '怪物武装', flag: 'dlcMonsterEquip', text: '怪物可能穿戴武器和护甲' },
  { label: '怪物物品', flag: 'dlcMonsterItem', text: '怪物可能携带并使用药剂和投掷品' },
  { label: '命运之月', flag: 'dlcFateMonth', text: '每个月有一个随机主题', open: beginFateMonth },
  { label: '世界末日', flag: 'dlcWorldEnd', text: '每天有一处资源地形变成末地', open: beginWorldEnd },
  { label: '末法时代', flag: 'dlcLastMagic', text: '无法觉醒，已觉醒的会变回原种族', open: endMagic },
  { label: '原初体验', flag: 'dlcOriginal', text: '没有镶嵌、附魔等10种设施' },
  { label: '龙骑士', flag: 'dlcDragonKnight', text: '时间流逝时有落雷，被击中可能获得龙蛋' },
  { label: '作息时间', flag: 'dlcSleepTime', text: '怪物只在自己的活动时间出现，不要和黑暗侵蚀同时开启' },
  {
    label: '黑暗侵蚀',
    flag: 'dlcKeepDark',
    text: '永远是黑夜，没有火把会受到袭击，不要和作息时间同时开启',
    open: beginDarkness,
  },
  { label: '寒冬凛冽', flag: 'dlcKeepWinter', text: '永远是冬天，资源不再生长' },
  { label: '加速腐朽', flag: 'dlcAccDecay', text: '穿戴的武器和护甲随时间磨损' },
  {
    label: '手动存档',
    flag: 'dlcHandSave',
    text: '不再自动存档，任何难度死亡都会删档，开启后无法关闭',
    // Writes the game a last time by itself, so that the choice can't be undone by reloading.
    open: handSave,
  },
  { label: '自动打怪', flag: 'dlcAutoKillMonster', text: '可以随时开启或关闭', open: askLeastHp },
  { label: '完全体', flag: 'dlcMonsterAllSkill', text: '怪物拥有后续周目的全部技能' },
];

/** Whether this character may choose its rules. */
export const mayChooseRules = () => diff === '扩展难度' || data.dlcExperience;

function maySwitch(flag: RuleSetCfg['flag']): boolean {
  const isOn = data[flag];
  if (flag === 'dlcHandSave' && isOn) {
    return refuse('手动存档DLC开启后不允许关闭，若确实不想使用，请删档重开');
  }
  if (flag === 'dlcAutoKillMonster') return true;
  if (data.order > 1) return refuse('DLC只能在1周目开启或关闭');
  if (!isOn && data.level >= settledLevel) return refuse(`DLC只能在${settledLevel}级之前开启`);
  if (isOn && !isNewborn()) return refuse('DLC只有刚创建的角色才能关闭');
  return true;
}

const isNewborn = () => data.date.getTime() === initDate.getTime();

const question = '是否确认开启DLC？开启前请先在图鉴-说明-DLC中了解要开启的DLC的相关内容';

export function toggleDlc({ flag, open }: RuleSetCfg): void {
  if (!maySwitch(flag)) return;
  if (!data[flag] && !host.confirm(question)) return;
  data[flag] = !data[flag];
  open?.();
  save();
}

function beginFateMonth(): void {
  conf.showFateMonth = true;
  saveConf();
  if (!data.dlcFateMonth || data.monthType) return;
  drawFateMonth();
  tellFateMonth();
}

/** Notes the day on which the world begins to end: the first cell is lost on the next one. */
function beginWorldEnd(): void {
  if (data.dlcWorldEnd) data.doomsday = gameDate();
}

/** Turns an awakened character back into its base race; it keeps its equipment on. */
function endMagic(): void {
  if (!data.dlcLastMagic || !data.race.name.includes('-')) return;
  const worn = getWorn();
  takeAllOff();
  const base = getFirstName(data.race.name);
  takeRace(base);
  races.row(base).onCreate?.();
  // Only awakened lizardmen can have the power of a weapon in their scales.
  if (data.patriarchEnchantArmor?.isWeapon) loseEnchantment('鳞片');
  putAllOn(worn);
  initAttr();
}

function beginDarkness(): void {
  data.darkTime = data.date.getTime();
  if (isNewborn() && !data.getHuoba) giveTorches();
}

/** The automatic fight needs to know when to stop; without an answer it stays off. */
function askLeastHp(): void {
  if (!data.dlcAutoKillMonster) return;
  const share = askHpShare(
    '请输入血量降低到百分之多少时，停止自动打怪（只能输入1~80）。开启自动打怪前请先在图鉴-说明-DLC中了解要开启的DLC的相关内容。',
    20,
  );
  if (share === null) data.dlcAutoKillMonster = false;
  else data.dlcAutoKillMonsterHpPer = share;
}
