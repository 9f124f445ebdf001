/*
 * Defines a single race without awakenings and its three stones. The stones change no character
 * data themselves: each hands over to a window or to automatic fighting that lives in another
 * module.
 */
import { openAutoKill } from '../../battle/autoKill';
import { stone } from '../../core/builders';
import { refuse } from '../../core/messages';
import { conf } from '../../core/record';
import { close, open } from '../../core/screen';
import { openRebirth } from '../awakening';
import type { RacePack } from '../pack';

export const hyperElf: RacePack = {
  races: {
    超维精灵: {
      text: '该种族没有一转和二转。超维精灵从更高维度直接修改时间，也可以入侵低维度世界，重新定义自己的种族。',
      skills: { 超维计时: stone('纤维', 1000), 超维入侵: stone('纤维', 1000), 自动战斗: stone('纤维', 1000) },
      get: '时间流逝时，检测到玩家至少拥有3个已登神的种族，则自动解锁该种族',
    },
  },
  stones: {
    超维计时: {
      canUse: true,
      gold: 0,
      text: '超维精灵种族技能，选择游戏中的任意节日并立即开始。选择的节日优先于现实时间，更换存档或难度后需要重新选择。',
      // With festivals switched off the stone refuses before touching any window. Otherwise the
      // item window closes first and the choice of festival takes its place.
      func() {
        if (conf.closeFestival) return refuse('你打开了“关闭节日”，关掉它并重新启动游戏后才能使用');
        close('item-use-win');
        open('select-festival-win');
        return true;
      },
    },
    超维入侵: {
      canUse: true,
      gold: 0,
      text: '超维精灵种族技能，使用后可以转变为其他已经解锁的种族（除了挑战种族和教学种族）。转变后等级变为1级，经验清空，并自动进行一次洗点。使用该技能转变为其他种族后，可以正常登神和超脱。',
      // Only starts the choice of a new race; what the change does to the character is up to
      // openRebirth.
      func() {
        openRebirth();
        close('item-use-win');
        return true;
      },
    },
    自动战斗: {
      canUse: true,
      gold: 0,
      text: '超维精灵种族技能，效果与自动打怪规则相同，并且在战斗外会自动使用恢复生命值、饥饿和水分的物品，按此顺序尝试。',
      // The result of openAutoKill is passed on as the result of the stone.
      func: () => openAutoKill({ withFood: true }),
    },
  },
};
