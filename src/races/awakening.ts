import { initAttr } from '../character/attributes';
import { initRaces } from '../character/race';
import { host } from '../core/host';
import { refuse, winMsg } from '../core/messages';
import { conf, data, diff, getLevelNow, getMinLevel } from '../core/record';
import { close, open } from '../core/screen';
import { save } from '../core/store';
import { races } from '../core/tables';
import { distinct, getFirstName } from '../core/texts';
import { standing } from '../deities/temples';
import { addItem, reduceItem } from '../items/bag';
import { takeAllOff, takeOffAbove } from '../items/equip';
import { loseEnchantments, tellEnchantmentLoss } from './ancestors';
import { takeRace, tellDesignLoss } from './transcend';

/** What a question says of anything that leads back to a low level, which is deadly among stronger monsters. */
export function tellStartOver(race = '', level = getMinLevel()): string {
  const map = data.maps[data.worldIndex];
  const lowest = getLevelNow(map.level[0]);
  const danger = lowest > level ? `，而${map.name}的怪物大多在${lowest}级以上` : '';
  return `你会变为${level}级${race}，经验清零${danger}`;
}

/** Back to the level where this playthrough begins; a new life begins at level 1. */
export function startOver(level = getMinLevel()): void {
  data.level = level;
  data.exp = 0;
}

/** Whether 超级转生卷轴 opened the list of races: then the choice uses it up. */
const rebirth = { byScroll: false };

const firstAwakeningLevel = 60;
const rebirthScroll = '超级转生卷轴';
/** What a change of race costs for good, by whatever item. */
export const changeCost = '此后无法使用登神长阶和超脱之门';
/** Refuses 登神长阶 and 超脱之门 to whoever has paid that. */
export const mayRise = (gate: string): boolean =>
  !data.changeRace || refuse(`使用“超维入侵”技能之外的方式使种族发生过变化后，无法再使用${gate}`);

/** The character becomes another race, and takes off what is above the level of a first awakening. */
export function talentAwakening(name: string): void {
  takeRace(name);
  races.row(name).onToRace?.();
  takeOffAbove(firstAwakeningLevel);
  initAttr();
}

/** First awakening, for characters of the base race from level 60 on. */
export function checkRaceOnceAwaken(name: string): boolean {
  const base = getFirstName(name);
  if (data.level < firstAwakeningLevel) return refuse('至少60级才可以使用！');
  if (data.dlcLastMagic) return refuse('末法时代无法觉醒！');
  if (data.race.name !== base) return refuse(`只有${base}才能使用！`);
  talentAwakening(name);
  winMsg('恭喜你觉醒了天赋！');
  return true;
}

/** Lets the player choose another race. If the scroll opened this, the choice uses it up. */
export function openRebirth({ byScroll = false } = {}): void {
  rebirth.byScroll = byScroll;
  open('super-select-race');
}

/** Unlocked base races; with the scroll on the hardest difficulty, all base races. */
export function getRebirthRaces(): string[] {
  const isFree = rebirth.byScroll && diff === '扩展难度';
  const names = isFree
    ? [...races.keys()].filter((name) => !name.includes('-'))
    : distinct([...initRaces, ...conf.races]);
  return names.filter((name) => !races.row(name).challenge && name !== '教学种族');
}

/** Changes the race. Equipment, enchantments, bonuses and the essence that a succubus has absorbed don't stay. */
export function changeBody(race: string): void {
  takeAllOff();
  loseEnchantments();
  Object.assign(data, { reduceHart: 0, suck: 0, spd: 0, blood: [] });
  takeRace(race);
}

/** The character starts over as that race, at level 1; what is in the bag stays. */
export function superRebirthSelectRace(name: string): void {
  const last = rebirth.byScroll ? `，${changeCost}` : '';
  const essence = data.blood.length ? '，吸收过的精气消失' : '';
  const losses = `${tellEnchantmentLoss()}${essence}${tellDesignLoss(name)}${last}`;
  if (!host.confirm(`是否确认变为${name}？${tellStartOver('', 1)}${losses}`)) return;
  changeBody(name);
  const { onCreate, initItems, deity } = races.row(name);
  onCreate?.();
  startOver(1);
  for (const item of initItems) addItem(item.name, item.num);
  if (deity) {
    const held = standing(deity.name);
    held.godFavor = Math.max(held.godFavor, deity.godFavor);
    held.belief = Math.max(held.belief, deity.belief);
  }
  initAttr();
  winMsg(`你变成${name}了！`);
  if (rebirth.byScroll) {
    reduceItem(rebirthScroll);
    data.changeRace = true;
  }
  close('super-select-race');
  save();
}
