import { getMonthShift } from '../core/calendar';
import { msg, speak, winMsg } from '../core/messages';
import { conf, data, diff, isRace } from '../core/record';
import { save } from '../core/store';
import { formatNumber } from '../core/texts';
import { getLevelUpExp } from './race';

/** Points that one tap on "+" spends. */
export const spending = { atOnce: 1 };

/** Levels that one call raises at most; the rest waits for the next. */
const maxLevelUps = 100;
/** Experience can be hoarded up to so many times the next level's need. */
const hoard = 10;
/** Levels above the character's that still raise the gain. */
const countedGap = 10;
export const newbiePoints = 2;

/** Hit points grow faster every ten levels, up to five times. */
export const getLevelHpFactor = (level: number) => Math.min(Math.trunc(level / 10) + 1, 5);
const getPointHpFactor = () => Math.min(Math.trunc(data.addHpPoint / 20) + 1, 5);

/** Spends a charge of a drunk potion; false when none is left. */
export function spendDrug(name: string): boolean {
  if (!(data.runStatus[name] > 0)) return false;
  data.runStatus[name]--;
  msg(`${name}剩余：${data.runStatus[name]}`);
  return true;
}

/** The factor on a monster's experience: more for a stronger one than the player, less for a weaker one. */
function getGapFactor(monsterLevel: number, isLearning: boolean): number {
  const own = isRace('魅魔') ? Math.max(data.level, monsterLevel) : data.level;
  const gap = Math.min(monsterLevel - own, countedGap);
  if (gap > 0) return 1 + gap * 0.1;
  const cut = isLearning ? 0.025 : 0.05;
  return Math.max(0, 1 + gap * cut);
}

/** The experience bonus in effect, in percent. */
function getExpBonus(): number {
  if (conf.closeExp) return 0;
  return data.effectiveExp > 0 ? data.effectiveExp : data.expAddition;
}

/**
 * Experience for a kill, or an errand that is worth one; answers what was gained. Each takes a charge of the potions,
 * whatever it brings.
 */
export function addExp(exp: number, monsterLevel: number): number {
  const factor = getGapFactor(monsterLevel, spendDrug('学习药剂'));
  let gain = spendDrug('笨拙药剂') ? 0 : Math.round(exp * factor);
  if (data.exp >= getLevelUpExp() * hoard) {
    msg('你的当前经验已达升级经验的10倍，无法获取经验');
    gain = 0;
  }
  const month = getMonthShift('exp');
  if (month) gain = Math.trunc(gain * (1 + month));
  if (spendDrug('经验药剂')) gain *= 2;
  const bonus = getExpBonus();
  if (bonus) gain = Math.trunc(gain * (1 + bonus / 100));
  data.exp += gain;
  return gain;
}

function levelUp(): void {
  const { race, selfAttrs } = data;
  const need = getLevelUpExp();
  const grown = {
    level: 1,
    maxHunger: race.hungerUp,
    maxHp: race.hpUp * getLevelHpFactor(data.level),
    atk: race.atkUp,
    def: race.defUp,
  };
  for (const attr of ['level', 'maxHunger', 'maxHp', 'atk', 'def'] as const) {
    data[attr] += grown[attr];
    if (selfAttrs) selfAttrs[attr] += grown[attr];
  }
  data.maxWater += race.waterUp;
  data.maxWeight += race.weightUp;
  data.attrPoint += race.attrPoint + (diff === '新人难度' ? newbiePoints : 0);
  data.exp -= need;
}

/** Levels up while the experience suffices. A lich rises only by hand, one level at a time. */
export function level({ showWin = false, byHand = false } = {}): void {
  if (isRace('巫妖') && !byHand) return;
  let raised = 0;
  const most = byHand ? 1 : maxLevelUps;
  for (; raised < most && data.exp >= getLevelUpExp(); raised++) levelUp();
  if (!raised) return;
  (showWin ? winMsg : msg)('等级提升！');
}

/** The attributes that points can raise, each with its label and its current value. */
export const pointAttrs = {
  hp: { label: 'HP', read: () => data.maxHp },
  hunger: { label: '饥饿', read: () => data.maxHunger },
  water: { label: '水分', read: () => data.maxWater },
  weight: { label: '负重', read: () => data.maxWeight },
  atk: { label: '攻击', read: () => data.atk },
  def: { label: '防御', read: () => data.def },
};
export type PointAttr = keyof typeof pointAttrs;

function buy(attr: PointAttr): void {
  if (attr === 'hp') {
    const hp = data.race.hpUp * getPointHpFactor();
    data.hp += hp;
    data.maxHp += hp;
    data.addHpPoint++;
  } else if (attr === 'hunger') {
    data.hunger += 10;
    data.maxHunger += 10;
  } else if (attr === 'water') {
    data.water += 10;
    data.maxWater += 10;
  } else if (attr === 'weight') data.maxWeight += 10;
  else data[attr]++;
}

/** Gives or takes attribute points for good: they stay so when all points are spread anew. True, as an item's use answers. */
export function changePoints(points: number): true {
  data.attrPoint += points;
  data.consumePoint -= points;
  return true;
}

/** Spends attribute points, as many as the player has chosen for one tap. */
export function addAttrPoint(attr: PointAttr | 'level'): void {
  if (attr === 'level') {
    level({ byHand: true });
    return;
  }
  if (data.attrPoint <= 0) return;
  const points = Math.min(spending.atOnce, data.attrPoint);
  data.attrPoint -= points;
  for (let i = 0; i < points; i++) buy(attr);
  const { label, read } = pointAttrs[attr];
  speak(`${label} ${formatNumber(read())}，属性点 ${formatNumber(data.attrPoint)}`);
  save();
}

/** Switches how many points one tap spends: 1, 10, 100… */
export function changeAddAttrPointNum(): void {
  const next = spending.atOnce * 10;
  spending.atOnce = next > 1_000_000 ? 1 : next;
}
