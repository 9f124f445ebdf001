import { gameDate } from '../core/calendar';
import { getRandom, randomNum } from '../core/chance';
import { data } from '../core/record';
import { getNewId } from '../core/store';
import { npcCfg } from '../core/tables';
import type { MonsterType } from '../monsters/types';
import { isAt, randomLocation } from '../world/grid';
import { createNpcTask } from './tasks';
import type { Camp, Npc, NpcCharacter } from './types';

/** The first world without residents. */
export const emptyWorld = 8;
const amuletRate = 5;
/** The item that reveals somebody's camp. */
export const scroll = '阵营检测卷轴';

/** Whether each world has only one such resident, like the keeper of the camp shop. */
export const isSole = ({ type }: Npc) => type in npcCfg.sole;
export const residentsHere = (): Npc[] => (data.world.npcs ?? []).filter(({ location }) => isAt(location));
export const getNpc = (id: string): Npc | undefined => data.world.npcs?.find((npc) => npc.id === id);

/** Makes sure that this world has its residents, each with all that residents have. */
export function initNpc(): void {
  const { world, worldIndex, inDungeon } = data;
  if (inDungeon) return;
  if (worldIndex >= emptyWorld) {
    world.npcs = null;
    return;
  }
  const npcs = world.npcs ?? populate();
  for (const npc of npcs) complete(npc);
  for (const type of Object.keys(npcCfg.sole)) {
    if (!npcs.some((npc) => npc.type === type)) npcs.push(createNewNpc(type));
  }
}

/** Adds them one after the other: a new resident may want one of the earlier ones killed. */
function populate(): Npc[] {
  const npcs: Npc[] = [];
  Object.assign(data.world, { npcs, npcDate: gameDate() });
  for (let count = randomNum(npcCfg.minNum, npcCfg.maxNum); count > 0; count--) npcs.push(createAnyNpc());
  return npcs;
}

/** Draws what residents of older records don't have yet. */
function complete(npc: Partial<Npc> & Pick<Npc, 'type'>): void {
  npc.rank ??= drawRank();
  npc.gold ??= drawGold(npc.type);
  npc.profession ??= getRandom(getKind(npc.type).profession)!;
  npc.camp ??= drawCamp();
  npc.initGold ??= npc.gold;
  if (!npc.character) {
    npc.character = drawCharacter();
    giveScrolls(npc as Npc);
  }
  npc.task ??= createNpcTask(npc as Npc);
}

const getKind = (type: string) => npcCfg.types[type] ?? npcCfg.types.行人;
const drawType = () => getRandom(Object.keys(npcCfg.types))!;
const drawCamp = (): Camp => getRandom(npcCfg.camps)!;
const drawCharacter = () => getRandom(Object.keys(npcCfg.characters) as NpcCharacter[])!;
const drawGold = (type: string) => randomNum(...getKind(type).gold) * (data.worldIndex + 1) ** 2;

function drawRank(): MonsterType {
  const rank = randomNum();
  if (rank === 1) return '神话';
  if (rank <= 10) return '传说';
  return rank <= 30 ? '精英' : '';
}

function giveScrolls({ character, items }: Npc): void {
  const count = randomNum(...npcCfg.characters[character].hasCampDetection);
  if (count > 0) items[scroll] = count;
}

/** Only residents of the type 玩家： bear names of players; one who draws another name gets another type. */
function drawIdentity(type: string): [type: string, name: string] {
  const { npcNames, playerNames } = npcCfg;
  const isPlayer = (name: string) => playerNames.includes(name);
  let name = getRandom(npcNames)!;
  while (type === '玩家：' && !isPlayer(name)) type = drawType();
  while (type !== '玩家：' && isPlayer(name)) name = getRandom(npcNames)!;
  return [type, name];
}

/** With a loop task, the resident is good, stands on the player's cell, and the task is already accepted. */
export function createNewNpc(type: string, { hasLoopTask = false } = {}): Npc {
  const drawPlace = () => (hasLoopTask ? [...data.location] : randomLocation()) as Npc['location'];
  if (type in npcCfg.sole) return createSoleNpc(type, drawPlace);
  const rank = drawRank();
  const [kind, name] = drawIdentity(type);
  const { textList, profession } = getKind(kind);
  const camp = hasLoopTask ? '善良' : drawCamp();
  const character = drawCharacter();
  const gold = drawGold(kind);
  const npc: Npc = {
    id: getNewId(),
    name: kind + name,
    type: kind,
    camp,
    character,
    gold,
    initGold: gold,
    rank,
    text: getRandom(textList)!,
    profession: getRandom(profession)!,
    location: drawPlace(),
    items: {},
    task: { over: true },
    evil: 0,
  };
  if (randomNum() <= amuletRate) npc.items[getRandom(npcCfg.initItems)!] = 1;
  npc.task = createNpcTask(npc, { must: hasLoopTask, hasLoopTask });
  giveScrolls(npc);
  return npc;
}

export const createAnyNpc = (how?: { hasLoopTask: boolean }) => createNewNpc(drawType(), how);

function createSoleNpc(type: string, drawPlace: () => Npc['location']): Npc {
  const { name, camp, text, profession } = npcCfg.sole[type];
  return {
    id: getNewId(),
    name,
    type,
    camp,
    character: drawCharacter(),
    gold: 0,
    initGold: 0,
    rank: '神话',
    text,
    profession,
    location: drawPlace(),
    items: {},
    task: { over: true },
    evil: 0,
  };
}

/** A 悬赏令 brings a resident with a loop task. */
export function bringTaskNpc(): void {
  data.world.npcs?.push(createAnyNpc({ hasLoopTask: true }));
}
