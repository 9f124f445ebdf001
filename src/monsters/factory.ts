import { monsterDefaults } from '../core/defaults';
import { monsterCfgs } from '../core/tables';
import type { DropEntry } from '../items/types';
import type { BattleMonster, MonsterType } from './types';

export function createBattleMonster(name: string, _isControl = false, _order?: number): BattleMonster {
  const row = monsterCfgs.row(name);
  return {
    ...monsterDefaults,
    ...row,
    name,
    showName: null,
    maxHp: row.hp,
    shield: 0,
    status: [],
    startAttrs: null,
    distorted: false,
    distortedObjs: null,
    variation: false,
    weapon: null,
    armor: null,
    npcId: null,
    playerAtkMonster: false,
    hasItems: null,
    seePlayer: false,
    runFail: 0,
    used: {},
    marks: {},
    customUsed: {},
    oldAttrs: {},
  };
}

/** What every monster may drop besides its own. */
export const getCommItems = (
  _type: MonsterType,
  _level: number,
  _isNpc: boolean,
  _tags: string[],
): DropEntry[] => [];
