import { counts, isObject, location, number, oneOf, type Read, record, text } from '../core/reading';
import { getNewId } from '../core/store';
import { npcCfg } from '../core/tables';
import { isInGrid } from '../world/grid';
import type { Npc, NpcTarget, NpcTask } from './types';

const npcTarget = record<NpcTarget>(() => ({ id: '', name: '', location: [0, 0] }), { location });
const errand = record(
  () => ({
    type: '收集',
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
  }),
  {},
);
function npcTask(stored: unknown): NpcTask | undefined {
  if (!isObject(stored)) return undefined;
  if (stored.type === undefined) return { over: true };
  const target = stored.type === '刺杀' ? npcTarget(stored.target) : text(stored.target);
  return target ? ({ ...errand(stored), target } as NpcTask) : undefined;
}
/** Whoever has no place is gone. What older records don't say of a resident is drawn where he is met. */
export const resident: Read<Npc> = (stored) => {
  if (!isObject(stored)) return undefined;
  const place = location(stored.location);
  if (!place || !isInGrid(...place)) return undefined;
  const { id, name, type, camp, character, gold, initGold, rank, profession, items, task, evil } = stored;
  return {
    ...stored,
    id: text(id) || getNewId(),
    name: text(name) ?? '',
    type: text(type) ?? '',
    camp: oneOf(...npcCfg.camps)(camp),
    character: oneOf(...Object.keys(npcCfg.characters))(character),
    gold: number(gold),
    initGold: number(initGold),
    rank: text(rank),
    text: text(stored.text) ?? '',
    profession: text(profession),
    location: place,
    items: counts(items) ?? {},
    task: npcTask(task),
    evil: number(evil) ?? 0,
  } as Npc;
};
