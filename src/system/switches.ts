/*
 * A table of on/off settings in titled groups, with the two functions that read and change a row.
 * A row names a boolean key and may bring its own reading, its own change or a follow-up.
 * isSwitchedOn turns the stored boolean into the state that the player sees, and flipSwitch either
 * hands over to the row's flip or inverts the key itself, runs the follow-up and saves. The state
 * lives in the shared records conf and data, so nothing is cached here and each call reads the
 * present value.
 */
import { toggleKeepAtk } from '../battle/moves';
import { says } from '../core/messages';
import { conf, data } from '../core/record';
import type { Conf } from '../core/settings';
import { saveConf } from '../core/store';
import { taskOver } from '../tasks/guide';
import { lookAgain } from '../world/cell';
import { askHpShare } from './askHpShare';
import { isNight, toggleNight } from './display';
import { mayChooseRules } from './ruleSets';

/**
 * Maps each key with a boolean value to its own name and the others to never; indexing by keyof
 * then leaves a union of just the boolean keys. A number such as hpWarningHpPer drops out, so a
 * table row that names it doesn't compile.
 */
type FlagOf<Source> = {
  [Key in keyof Source]: Source[Key] extends boolean ? Key : never;
}[keyof Source];
type Settings = Record<FlagOf<Conf>, boolean>;

/**
 * Flags kept in data, the record of the character, instead of conf. A name added here also needs
 * its case in keeper, which otherwise looks in conf.
 */
type OwnFlag = 'hideLeipiAlert';

export interface SwitchCfg {
  label: string;
  /** A setting of the device, or of the character alone. */
  key: keyof Settings | OwnFlag;
  /** The switch is on while its key is false: the label says what is shown, the key what is hidden. */
  isNegated?: boolean;
  /** Whether the switch is on, if more than its key decides that. */
  isOn?(): boolean;
  /** Replaces the usual change of the key, for instance to ask something first. */
  flip?(): void;
  /** Runs after the key was changed. */
  after?(): void;
  /** Whether it is offered. */
  isOffered?(): boolean;
}

interface SwitchGroup {
  title: string;
  switches: SwitchCfg[];
}

/** Everything that the player may set, in groups. */
export const switchGroups: readonly SwitchGroup[] = [
  {
    title: '怪物/资源提醒',
    switches: [
      { label: '神话怪提醒', key: 'mythMsg' },
      { label: '传说怪提醒', key: 'legendMsg' },
      { label: '精英怪提醒', key: 'eliteMsg' },
      { label: '灵感提醒', key: 'insMsg' },
      { label: 'NPC提醒', key: 'npcAlert' },
    ],
  },
  {
    title: '状态提醒',
    switches: [
      { label: '血量提醒', key: 'hpWarning', flip: toggleHpWarning },
      { label: '饥饿提醒', key: 'hungerWarning' },
      { label: '水分提醒', key: 'waterWarning' },
      { label: '负重提醒', key: 'weightWarning' },
      { label: '被雷劈不弹窗', key: 'hideLeipiAlert', isOffered: () => mayChooseRules() },
    ],
  },
  {
    title: '战斗设置',
    switches: [
      { label: '自动攻击', key: 'showAutoBattle' },
      { label: '连续攻击', key: 'keepAtk', flip: toggleKeepAtk },
      { label: '闪避按钮', key: 'showDodgeBtn' },
      { label: '逃跑提示', key: 'runConfirm' },
      { label: '显示已使用', key: 'showUsed' },
      { label: '扭曲继续自动', key: 'distortedKeepAutoBattle' },
      { label: '隐藏装备颜色', key: 'hideEquipColor' },
    ],
  },
  {
    title: '显示设置',
    switches: [
      { label: '夜间模式', key: 'darkModel', isOn: isNight, flip: toggleNight },
      { label: '季节日夜', key: 'showSeasonDayNight' },
      { label: '日夜背景', key: 'showDayNightBack' },
      { label: '神话存活提醒', key: 'showMythStatus' },
      { label: '页面元素过滤', key: 'showEleFilter', after: lookAgain },
      { label: '怪物等级', key: 'showMonsterLevel' },
      { label: '检定记录', key: 'showVerification' },
      { label: '命运之月弹窗', key: 'showFateMonth' },
      { label: '物品弹窗增高', key: 'itemWinHeight' },
      {
        label: '关闭节日',
        key: 'closeFestival',
        // Runs whichever way the switch was turned, so the notice about restarting appears for on
        // and for off.
        after: () => says('关闭节日开关，修改后需要重新启动游戏才会生效'),
      },
      { label: '不启用幸运值', key: 'closeLuck' },
      { label: '关闭经验加成', key: 'closeExp' },
      { label: '养成人物靠前', key: 'eduFirst' },
      { label: '制造栏持有数', key: 'makeShowBugNum' },
      { label: '丢垃圾不提示', key: 'autoLostNoMsg' },
      { label: '显示自定图片', key: 'showItemImg' },
      { label: '隐藏宝藏', key: 'hideTreasure' },
      { label: '禁用全部使用', key: 'hideUseAll' },
      { label: '禁用背包搜索', key: 'hideBagSearch' },
      { label: '自动打怪统计', key: 'noAutoKillMonsterCount', isNegated: true },
      { label: '关闭灵感触动', key: 'closeSanSee' },
      { label: '隐藏登神前缀', key: 'hideGodPreName' },
      { label: '隐藏超脱字体', key: 'godColorFirst' },
      { label: '数字格式化', key: 'numberFormat' },
      { label: '成就领取提示', key: 'hideNoGetAchievement', isNegated: true },
      { label: '拆分属性栏', key: 'splitAttrBar', after: () => taskOver('112') },
    ],
  },
  {
    title: '排序设置',
    switches: [
      { label: '家设施排序', key: 'homeOrder' },
      { label: '怪物排序', key: 'monsterSort' },
    ],
  },
  {
    title: '附加功能开关',
    switches: [
      { label: '锁定物品数量', key: 'lockItemNum' },
      { label: '移动键盘', key: 'hideMapBtnBox', isNegated: true },
      { label: '死亡日志', key: 'hideDieLog', isNegated: true },
      { label: '登神也要吃喝', key: 'godNeedEat' },
      { label: '自动续用复活', key: 'autoUseFuhuo', after: onAutoUseFuhuo },
      { label: '打出6孔提醒', key: 'noAlert6Hole', isNegated: true },
    ],
  },
];

/** The record that keeps a flag. */
const keeper = (key: SwitchCfg['key']) =>
  (key === 'hideLeipiAlert' ? data : conf) as unknown as Record<SwitchCfg['key'], boolean>;

/**
 * Comparing with isNegated inverts the value only for negated rows. For 死亡日志, hideDieLog false
 * gives false !== true, so the switch is on; for a plain row, false !== false is off.
 */
export const isSwitchedOn = ({ key, isNegated = false, isOn }: SwitchCfg): boolean =>
  isOn ? isOn() : keeper(key)[key] !== isNegated;

export function flipSwitch({ key, flip, after }: SwitchCfg): void {
  // A flip takes over completely: after and saveConf below are not reached, so it has to save what
  // it changes, as toggleHpWarning does.
  if (flip) {
    flip();
    return;
  }
  const record = keeper(key);
  // Inverts the raw value. Negated rows need no special case, since inverting the key also inverts
  // the state shown.
  record[key] = !record[key];
  // The key already has its new value here, which onAutoUseFuhuo relies on. It also comes before
  // the save, so a change that a follow-up makes to conf is stored along with the key.
  after?.();
  saveConf();
}

/**
 * Asks for the threshold only on the way to on; switching off keeps the last one, which is offered
 * again the next time.
 */
function toggleHpWarning(): void {
  if (!conf.hpWarning) {
    // The threshold is stored as a fraction but asked for as a percentage. Rounding clears
    // floating-point remains: 0.29 * 100 is 28.999999999999996 and is offered as 29.
    const share = askHpShare(
      '请输入血量降低到百分之多少时提醒（只能输入1~80）。',
      Math.round(conf.hpWarningHpPer * 100),
    );
    // Without an answer both the threshold and the switch stay as they were, and nothing is saved.
    if (share === null) return;
    conf.hpWarningHpPer = share;
  }
  conf.hpWarning = !conf.hpWarning;
  saveConf();
}

/**
 * Called after the key was inverted, so a false value means that the switch has just been turned
 * off and the long warning isn't needed.
 */
function onAutoUseFuhuo(): void {
  if (!conf.autoUseFuhuo) return;
  says(
    '警告：该功能只会自动续用“重生十字章”和“世界庇佑”，以及神话坐骑。当因为“重生十字章”或“世界庇佑”的效果复活时，如果背包里有“重生十字章”或“世界庇佑”，将自动续用“重生十字章”或“世界庇佑”。如果是因为“重生十字章”复活，则只会尝试使用“重生十字章”，而不会尝试使用“世界庇佑”。因为“世界庇佑”复活时同理，不会自动续用“重生十字章”。神话坐骑和复活道具同理，坐骑替死时自动乘骑另一只同名坐骑，没有则不乘骑。当打开了“自动续用复活”功能并触发以上3种复活时，如果背包里没有对应的复活道具或坐骑，会额外弹一个弹窗提示玩家，并记录日志，避免玩家不知道自己下次死亡没复活是因为没有复活道具，还以为是这个功能没触发',
  );
}
