/*
 * Defines the human races and the stones behind their skills as rows of data with callbacks. The
 * warrior branch works from hit points: its formulas read data.hp and data.maxHp, so they change
 * as a fight goes on. The mage branch works from spirit, which comes back through onStep and is
 * spent in cast, called first by the preFunc of both spells. A spell rolls for its status only
 * after cast has returned true.
 */
import { battleAddHp } from '../../battle/damage';
import { enemyName } from '../../battle/state';
import { removeStatus } from '../../battle/status';
import { addSpi } from '../../character/vitals';
import { stone } from '../../core/builders';
import { addBattleLog, refuse } from '../../core/messages';
import { data } from '../../core/record';
import { session } from '../../core/session';
import { formatNumber } from '../../core/texts';
import { chance } from '../../monsters/casting';
import { afflict, announce, chant, strike } from '../../skills/shared';
import type { RacePack } from '../pack';
import type { RaceHooks } from '../types';

const warriorSkills = { 血气斩: stone('肉'), 浴血奋战: stone('肉') };

const mageSkills = { 寒冰箭: stone('魔晶石'), 火球术: stone('魔晶石') };

/** Casts a spell for its price in spirit. Mages have to chant for a turn first, elementalists don't. */
function cast(spirit: number): boolean {
  // Checked before chanting, so a mage who can't pay doesn't begin a chant.
  if (data.spi < spirit) return refuse('精神不足');
  // An elementalist skips chant() altogether; a 念咒 status that is still there is removed.
  if (data.race.name === '人类-元素师') removeStatus(data, '念咒');
  else if (!chant()) return false;
  // Reached only when the spell really goes off: a turn on which chant() returns false costs no
  // spirit.
  data.spi -= spirit;
  return true;
}

/** Regains spirit as time passes, five times as fast in bed. */
const gatherSpirit = (inBed: boolean, times = 1) =>
  addSpi((session.statusMin / 15) * (inBed ? 5 : 1) * times);

/**
 * Spread into both mage rows, so their spirit shows on the sheet and in battle alike.
 */
const spirit: RaceHooks = {
  sheetNote: () => `(精神：${formatNumber(data.spi)})`,
  battleNote: () => `[精神：${formatNumber(data.spi)}]`,
};

/**
 * With 400 of 1000 hit points, 600 are missing and this gives 120; at full health it gives 0.
 */
const getRage = () => Math.trunc((data.maxHp - data.hp) * 0.2);

/**
 * Used for the hit and again for the burn, so both follow one formula.
 */
const getFireball = () => strike() + data.level * 50;

export const humans: RacePack = {
  races: {
    人类: {
      text: '多加生命上限：它的5%会加进种族技能“血气斩”的伤害。',
      initItems: [
        { name: '技能石：血气斩', num: 1 },
        { name: '浆果', num: 10 },
        { name: '水', num: 10 },
      ],
      skills: { 血气斩: stone('肉') },
    },
    '人类-战士': {
      attrPoint: 3,
      godRace: '人类-神孽',
      text: '人类一次觉醒种族，每级比其他一次觉醒种族多获得1点属性点。“浴血奋战”每损失1%生命值，伤害提高3%：战斗越久，战士越强。',
      skills: warriorSkills,
    },
    '人类-神孽': {
      attrPoint: 3,
      text: '人类-战士二次觉醒种族，“狂暴治疗”恢复已损失生命值的20%：伤得越重，恢复越多。',
      skills: { ...warriorSkills, 狂暴治疗: stone('肉', 1000) },
    },
    '人类-法师': {
      hpUp: 8,
      weightUp: 4,
      attrPoint: 2,
      godRace: '人类-元素师',
      text: '人类一次觉醒种族，用精神施展法术。精神上限为等级*10，睡觉时每15分钟恢复5点，清醒时每15分钟恢复1点，与饥饿和水分无关。',
      skills: mageSkills,
      // Sets 600 whatever the level is; the limit from getMaxSpi reaches that number at level 60.
      onToRace() {
        data.spi = 600;
      },
      // Thirty minutes give 10 in bed and 2 awake.
      onStep: (inBed) => gatherSpirit(inBed),
      getMaxSpi: () => data.level * 10,
      ...spirit,
    },
    '人类-元素师': {
      hpUp: 8,
      weightUp: 4,
      attrPoint: 2,
      text: '人类-法师二次觉醒种族，施法不再需要念咒。精神上限提高为等级*30，恢复速度翻倍。',
      skills: mageSkills,
      // The factor 2 doubles both rates: thirty minutes give 20 in bed and 4 awake.
      onStep: (inBed) => gatherSpirit(inBed, 2),
      getMaxSpi: () => data.level * 30,
      ...spirit,
    },
  },
  stones: {
    血气斩: {
      gold: 0,
      text: '造成攻击力（包含武器）+生命上限5%的伤害。',
      myAtk: () => Math.trunc(data.maxHp / 20) + strike(),
    },
    浴血奋战: {
      gold: 0,
      text: '造成等同于攻击力（包含武器）的伤害，每损失1%生命值，伤害提高3%。',
      // strike() is called once and kept, so the base and the bonus rest on the same number. With
      // an attack of 200 and 250 of 1000 hit points, the bonus is 200 * 0.75 * 3 = 450 and the
      // total 650.
      myAtk() {
        const atk = strike();
        return atk + Math.trunc(atk * (1 - data.hp / data.maxHp) * 3);
      },
    },
    狂暴治疗: {
      canUse: true,
      battleUse: true,
      gold: 0,
      text: '恢复已损失生命值的20%。',
      myHp: getRage,
      // The healing happens while the message is being built, and the message shows what
      // battleAddHp returns.
      func() {
        announce(`使用了狂暴治疗，恢复${battleAddHp(data, getRage())}HP`);
        return true;
      },
    },
    寒冰箭: {
      noSuck: true,
      text: '消耗3点精神，造成攻击力（包含武器）+等级*30的伤害，35%概率使敌人冰冻1回合。需要先念咒1回合。不可吸血。',
      myAtk: () => strike() + data.level * 30,
      // Returning false calls the spell off, so neither the roll nor the log entry happens.
      preFunc() {
        if (!cast(3)) return false;
        if (chance(35)) {
          afflict('冰冻');
          addBattleLog(`${enemyName()}被附加了冰冻状态。`);
        }
        return true;
      },
    },
    火球术: {
      noSuck: true,
      text: '消耗5点精神，造成攻击力（包含武器）+等级*50的伤害，50%概率使敌人燃烧3回合，每回合受到该伤害的30%。需要先念咒1回合。不可吸血。',
      myAtk: getFireball,
      preFunc() {
        if (!cast(5)) return false;
        if (chance(50)) {
          // At level 10 with a strike of 100, the fireball is 600 and the burn does 180. strike()
          // is called anew here, not taken over from the hit.
          afflict('燃烧', { harm: Math.trunc(getFireball() * 0.3) });
          addBattleLog(`${enemyName()}被附加了燃烧状态。`);
        }
        return true;
      },
    },
  },
};
