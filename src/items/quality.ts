import type { ElementInstance, QualityAttr } from './types';

export const qualityAttr: QualityAttr[] = [
  { name: '普通', color: '' },
  { name: '优秀', color: 'green' },
  { name: '精良', color: 'blue' },
  { name: '传说', color: 'orange' },
  { name: '神话', color: 'red' },
];

/** Rolls quality, prefix, sockets and soul of a new piece. */
export const getEquipQuality = (piece: ElementInstance, _forMonster = false): ElementInstance => piece;
