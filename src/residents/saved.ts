/*
 * Turns stored data of unknown shape back into residents and their tasks, field by field.
 * `residentsWorld` reads the list through `resident`, which hands the task to `npcTask`, and that
 * picks the reader by the task's type. Fields marked `drawnLater` are left to `initNpc`, so it has
 * to run before residents are used.
 */
import {
  counts,
  drawnLater,
  fields,
  isObject,
  keyOf,
  list,
  location,
  number,
  oneOf,
  type Read,
  record,
  type Share,
  text,
} from '../core/reading';
import { getNewId } from '../core/store';
import { npcCfg } from '../core/tables';
import type { MonsterType } from '../monsters/types';
import { isInGrid } from '../world/grid';
import type { Npc, NpcItemTask, NpcKillTask, NpcTarget, NpcTask, ResidentsWorld } from './types';

/**
 * A function, so that tasks don't share one object. Rounds start at 1 because `finishNpcTask`
 * tests `index % loopTaskPower`, and 0 would count as a step where rewards rise.
 */
const terms = () => ({
  isLoopTask: false,
  index: 1,
  over: false,
  geted: false,
  need: 1,
  now: 0,
  exp: 0,
  gold: 0,
  evil: 0,
  text: '',
});
const errand = record<NpcItemTask>(() => ({ type: '收集', ...terms(), target: '' }), {
  type: oneOf('收集', '狩猎'),
});
const noTarget = (): NpcTarget => ({ id: '', name: '', location: [0, 0] });
const murder = record<NpcKillTask>(() => ({ type: '刺杀', ...terms(), target: noTarget() }), {
  target: record(noTarget, { location }),
});
/** A task without a target is dropped, and another one drawn. */
const npcTask: Read<NpcTask> = (stored) => {
  if (!isObject(stored)) return undefined;
  // Having no task is a valid state and is kept; undefined would make `complete` draw a new one.
  if (stored.type === undefined) return { over: true };
  if (stored.type === '刺杀') return isObject(stored.target) ? murder(stored) : undefined;
  return text(stored.target) ? errand(stored) : undefined;
};

/** A resident without a place is dropped. What older records don't say of one, `initNpc` draws. */
const resident: Read<Npc> = (stored) => {
  if (!isObject(stored)) return undefined;
  const place = location(stored.location);
  if (!place || !isInGrid(...place)) return undefined;
  return fields<Npc>(
    stored,
    {
      id: getNewId(),
      name: '',
      type: '',
      camp: drawnLater,
      character: drawnLater,
      gold: drawnLater,
      initGold: drawnLater,
      rank: drawnLater,
      text: '',
      profession: drawnLater,
      location: place,
      items: {},
      task: drawnLater,
      evil: 0,
    },
    {
      // An empty id counts as unreadable, since `getNpc` and kill targets find a resident by id
      // alone.
      id: (id) => text(id) || undefined,
      camp: (camp) => npcCfg.camps.find((known) => known === camp),
      character: keyOf(npcCfg.characters),
      gold: number,
      initGold: number,
      rank: oneOf<MonsterType>('', '精英', '传说', '神话'),
      profession: text,
      location,
      items: counts,
      task: npcTask,
    },
  );
};

/**
 * Null and an empty list differ: `initNpc` populates a world only on null, while an empty list
 * gets just the residents of `sole`.
 */
export const residentsWorld: Share<ResidentsWorld> = {
  blank: () => ({ npcs: null, npcDate: null }),
  readers: { npcs: list(resident), npcDate: text },
};
