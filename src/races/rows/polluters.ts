/*
 * Defines the polluter race, which pays with sanity for bonuses within a battle. Its main skill
 * counts its own uses in the 扭曲形态 status: the count raises both the price and the number of random
 * attribute points handed out by twist. A second skill trades a fixed amount of sanity for attack
 * speed, and steps slowly restore what was spent.
 */
import { getStatuNum } from '../../battle/status';
import { buffLayers } from '../../battle/statusKinds';
import { addObjSan, reduceObjSan } from '../../character/vitals';
import { stone } from '../../core/builders';
import { getRandom } from '../../core/chance';
import { addBattleLog, refuse } from '../../core/messages';
import { data } from '../../core/record';
import { session } from '../../core/session';
import { getCthulhuScholarship, ndx } from '../../oldgods/checks';
import { gain } from '../../skills/shared';
import type { RacePack } from '../pack';

/** Attributes that 自我扭曲 may raise; each entry is equally likely. */
const twists = ['atk', 'atk', 'atk', 'atk', 'def', 'def', 'def', 'hp', 'hp', 'suck'] as const;

/**
 * Hands out points one at a time; the repeats in twists make attack 40% likely and suck 10%. An HP
 * point is worth 1% of maximum HP, at least 1, measured once before the loop so that gains don't
 * compound: with 500 maximum HP each gives 5 to both hp and maxHp.
 */
function twist(points: number): void {
  const hp = Math.max(Math.trunc(data.maxHp * 0.01), 1);
  for (let i = 0; i < points; i++) {
    const attr = getRandom(twists) ?? 'atk';
    data[attr] += attr === 'hp' ? hp : 1;
    if (attr === 'hp') data.maxHp += hp;
  }
}

export const polluters: RacePack = {
  races: {
    污染者: {
      text: '无法觉醒。因克系神的力量而生，初始拥有20点克苏鲁学识。战斗中不会因为理智过低而陷入疯狂，理智减少时最低降到1点，但理智上限降到0仍会陷入永恒的疯狂（删除存档）。每15分钟恢复1点理智。',
      initItems: [{ name: '技能石：自我扭曲', num: 1000 }],
      skills: { 自我扭曲: stone('纤维', 1000), 无智狂暴: stone('纤维', 1000) },
      get: '使用10个古神血液解锁',
      // Passes on fractions too: 30 restores 2 points, 5 a third of one.
      onStep: () => addObjSan(session.statusMin / 15),
      onCreate() {
        if (data.maxSan <= 80) return;
        data.maxSan = 80;
        // Called with 0 once the limit is down, so that addObjSan works with the new maximum.
        addObjSan(0);
      },
      battleNote: () => `[理智：${data.san}/${data.maxSan}]`,
      staysSane: true,
    },
  },
  stones: {
    自我扭曲: {
      battleUse: true,
      gold: 0,
      text: '消耗5d4*(已使用次数+1)点理智，随机提高攻击力、防御力、生命值和吸血，持续到战斗结束，总点数为使用次数*克苏鲁学识。',
      func() {
        // The dice give 5 to 20, times the number of this use: the third one costs 15 to 60.
        const price = ndx(5, 4) * (getStatuNum(data, '扭曲形态') + 1);
        if (data.san < price) {
          addBattleLog('你试图让自己更加扭曲，但是你的理智不足以控制你的身体');
          // Too little sanity still counts as a use, since this returns true, yet nothing is paid
          // and no stack is gained.
          return true;
        }
        reduceObjSan(price);
        gain('扭曲形态');
        // Reads the count after gain, so the present use is included. With a scholarship of 20,
        // the first use hands out 20 points and the third 60.
        twist(getStatuNum(data, '扭曲形态') * getCthulhuScholarship());
        addBattleLog(`你消耗了${price}理智，并且变得更加扭曲了`);
        return true;
      },
    },
    无智狂暴: {
      battleUse: true,
      gold: 0,
      text: '消耗10点理智，攻速提高1点，持续到战斗结束。',
      func() {
        // Exactly 10 is refused as well, so paying can't bring sanity down to 0.
        if (data.san <= 10) return refuse('理智不足');
        reduceObjSan(10);
        data.atkSpd++;
        addBattleLog('你失去了10理智，获得1点攻速加成');
        return true;
      },
    },
  },
  statuses: {
    扭曲形态: { ...buffLayers, text: '你的身体越发扭曲' },
  },
};
