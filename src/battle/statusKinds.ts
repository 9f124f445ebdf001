import type { StatusCfg } from './types';

// The words in which the rows of statuses are written.

type Row = Partial<StatusCfg>;

/** Layers that never run out by themselves; skills read how many there are. */
export const layers: Row = { canAddNum: true, keep: true };
export const buffLayers: Row = { ...layers, type: 'buff' };

// What many statuses do, each under a name of its own.

export const stunned: Row = { sleep: true, text: '无法行动' };
export const burning: Row = { num: 3, canAddNum: true, text: '每回合造成伤害' };
export const spiked: Row = { num: 3, type: 'buff', canAddNum: true, text: '受到攻击时，攻击方也会受到伤害' };
export const blinded: Row = { num: 3, canAddNum: true, reduceHitRate: 30, text: '降低命中率，默认降低30%' };
export const bleeding: Row = {
  num: 3,
  canAddNum: true,
  reduceRecover: 0.75,
  text: '减少战斗中所有治疗能力，默认75%',
};
export const healing: Row = { num: 5, type: 'buff', text: '每回合恢复生命值' };
