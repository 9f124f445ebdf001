/*
 * Maps each dungeon name to its map and a numeric type from 1 to 3, without any logic.
 */
import type { DungeonCfg } from '../types';

export const dungeonRows: Record<string, DungeonCfg> = {
  深渊: { map: '血战', type: 1 },
  后院: { map: '花园', type: 2 },
  精英: { map: '巢穴', type: 3 },
  传说: { map: '领地', type: 3 },
  宝石: { map: '晶脉', type: 1 },
  粘液: { map: '果冻', type: 3 },
  旧日: { map: '族地', type: 3 },
  古神: { map: '密室', type: 3 },
  外神: { map: '星域', type: 3 },
  自制: { map: '舞台', type: 2 },
};
