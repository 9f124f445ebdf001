/*
 * Defines the angel races, whose skills live on good and evil points. Both share the single number
 * `data.evil`: below zero is good, above zero is evil, and zero is neutral. 混沌审判 picks a status by
 * that sign, and the status then eats up the points until its `getKeep` fails. 阵营转换 flips the
 * sign.
 */
import { hasStatus } from '../../battle/status';
import { getPlayerCamp } from '../../character/camp';
import { stone } from '../../core/builders';
import { addBattleLog, refuse } from '../../core/messages';
import { data } from '../../core/record';
import { formatNumber } from '../../core/texts';
import { announce, gain } from '../../skills/shared';
import type { RacePack } from '../pack';

/** Good or evil points that 混沌审判 needs at least. */
const minFaith = 10;

export const angels: RacePack = {
  races: {
    天使: {
      text: '天使翅膀的颜色会随着善恶的变化而变化，所以一眼就能看出所属阵营，当你和NPC接触时，NPC不会消耗阵营卷轴，会立即获取你的阵营，并根据你所属阵营给出反应。天使对阵营的感知同样很强，能感知到同阵营的人物所在，在地图上同阵营的NPC会以褐色标注所在位置',
      get: '拥有1000善良值或1000邪恶值时解锁',
    },
    '天使-混沌': {
      attrPoint: 2,
      godRace: '天使-伪神',
      campFactor: 2,
      text: '天使一次觉醒种族，天使只有这一个一次觉醒种族。获得的善良值或邪恶值翻倍；获得另一阵营的点数时，不会增加，而是直接转换阵营。例如拥有100邪恶值，获得任意善良值后变为100善良值；再获得5点善良值，翻倍后为110善良值。',
      skills: { 混沌审判: stone('纤维', 1000) },
    },
    '天使-伪神': {
      attrPoint: 2,
      text: '天使-混沌二次觉醒种族，可以自由转换阵营。保留天使-混沌的特性，并且当获取善良值或者邪恶值时，获取的值变为3倍',
      campFactor: 3,
      skills: { 混沌审判: stone('纤维', 1000), 阵营转换: stone('纤维', 1000) },
    },
  },
  hooks: {
    // A note that is already there wins. Good points are stored as negative numbers, hence
    // `Math.abs`.
    battleNote: (mount) => mount ?? `[${getPlayerCamp()}：${formatNumber(Math.abs(data.evil))}]`,
  },
  stones: {
    混沌审判: {
      battleUse: true,
      gold: 0,
      text: '善良阵营获得不灭，生命值最低降到1；邪恶阵营获得杀欲，攻击力提高等级*3。每回合消耗10点善良值或邪恶值，不足20点时消失。至少需要10点。',
      func() {
        if (Math.abs(data.evil) < minFaith) return refuse('你的善良值/邪恶值不足');
        const name = data.evil < 0 ? '不灭' : '杀欲';
        if (hasStatus(data, name)) return refuse(`你已经拥有${name}状态`);
        // Added straight to the attack, 60 at level 20, so `lost` of 杀欲 has to take it off again
        // by the same formula.
        if (name === '杀欲') data.atk += data.level * 3;
        addBattleLog(`你使用了混沌审判，获得了${name === '不灭' ? '不灭状态' : `${data.level * 3}攻击力`}`);
        gain(name);
        return true;
      },
    },
    阵营转换: {
      battleUse: true,
      canUse: true,
      gold: 0,
      text: '善良值变为等量的邪恶值，或邪恶值变为等量的善良值。',
      func() {
        if (!data.evil) return refuse('你当前为中立阵营，无法转换阵营');
        // 120 good points, stored as -120, become 120 evil ones. A running 不灭 then no longer meets
        // its `getKeep`.
        data.evil = -data.evil;
        announce(`你的阵营转为了${getPlayerCamp()}`);
        return true;
      },
    },
  },
  statuses: {
    不灭: {
      type: 'buff',
      noDie: true,
      text: '每回合减少10点善良值，善良值不足时该状态自动消失',
      // Taking 10 from at least 20 points leaves 10 or more, so the deduction can't carry the
      // value across zero into the other camp.
      getKeep: () => data.evil <= -20,
      onReduce() {
        data.evil += 10;
      },
    },
    杀欲: {
      type: 'buff',
      text: '每回合减少10点邪恶值，邪恶值不足时该状态自动消失',
      getKeep: () => data.evil >= 20,
      onReduce() {
        data.evil -= 10;
      },
      lost() {
        data.atk -= data.level * 3;
      },
    },
  },
};
