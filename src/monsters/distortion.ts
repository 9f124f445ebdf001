import { reduceObjSan } from '../character/vitals';
import { derangedArray, getRandom, getRandoms, randomNum } from '../core/chance';
import { game } from '../core/game';
import { addBattleLog } from '../core/messages';
import { data } from '../core/record';
import { monsterCfgs } from '../core/tables';
import { type AffixSums, rollAffix } from '../items/affixes';
import type { DropEntry } from '../items/types';
import { verification } from '../oldgods/checks';
import { prefixName } from './names';
import { addAttrs } from './scaling';
import type { BattleMonster, MonsterType } from './types';

/** Percent of new monsters that mutate. */
export const variationRate = 10;
/** Levels by which the player may be ahead of a monster that mutates. */
const variationLevel = 10;
/** How many monsters an extreme distortion merges: at least, at most. */
export const superDistortedMonsterNum: [number, number] = [2, 5];
const tierRate: Record<MonsterType, number> = { '': 1, 精英: 2, 传说: 3, 神话: 5 };

/** A new monster may carry an affix, which gives mutation points when it is beaten. */
export function mutate(monster: BattleMonster): void {
  if (monster.name === data.world.finalBoss || monster.keepAttr) return;
  if (data.level - monster.level > variationLevel || randomNum() > variationRate) return;
  const sums: AffixSums = {};
  prefixName(monster, `${rollAffix(monster.level, sums)}·`);
  addAttrs(monster, sums);
  monster.variation = true;
}

/** Merges random monsters into this one: it gains their attributes, tags and skills, but not their drops. */
export function distort(monster: BattleMonster, order: number): void {
  const letter = (name: string) => getRandom([...name]) ?? '';
  const letters = [letter(monster.name)];
  const others = getRandoms([...monsterCfgs.keys()], randomNum(...superDistortedMonsterNum), true);
  for (const name of others) {
    letters.push(letter(name));
    const other = game.createBattleMonster(name, { isControl: true, isPart: true, order });
    addAttrs(monster, { atk: other.atk, def: other.def, hp: other.maxHp, suck: other.suck });
    monster.atkSpd = Math.max(monster.atkSpd, other.atkSpd);
    monster.tags = [...monster.tags, ...other.tags];
  }
  monster.distorted = true;
  monster.distortedObjs = [...new Set([monster.name, ...others])];
  monster.tags = [...new Set(monster.tags)];
  monster.showName = derangedArray(letters).join('');
}

/** Sanity that the sight of an enemy's distorted form costs at most. */
export const getMostShock = ({ type }: BattleMonster): number => tierRate[type] * 6;

/** The running enemy takes its distorted form, whole again and stronger; the sight costs sanity. */
export function getDistortedMonster(): void {
  const monster = data.battleMonster;
  if (!monster) return;
  const rate = tierRate[monster.type];
  let loss = 0;
  for (let i = 0; i < rate; i++) loss += randomNum(1, 6);

  Object.assign(monster, monster.startAttrs);
  monster.maxHp = Math.trunc(monster.maxHp * 0.5);
  monster.atk += monster.level * rate;
  monster.def += Math.trunc(monster.level * rate * 0.5);
  monster.distorted = true;
  monster.hp = monster.maxHp;
  monster.status = [];
  prefixName(monster, '扭曲的');

  if (verification({ isSecret: true })) {
    addBattleLog('你看见了不可名状的事物，但你的克苏鲁学识让你免于扣除理智');
    return;
  }
  addBattleLog(`你看见了不可名状的事物，你的理智减少了${loss}`);
  reduceObjSan(loss);
}

/** What a distorted monster drops besides: likelier with each playthrough. */
export function getDistortedItems(): DropEntry[] {
  if (!data.battleMonster || randomNum() > (data.order - 1) * 5) return [];
  return [{ name: '旧日笔记', minNum: 1, maxNum: tierRate[data.battleMonster.type] }];
}
