import { isUnlocked } from '../character/race';
import { host } from '../core/host';
import { toHtml } from '../core/markup';
import { refuse } from '../core/messages';
import { data } from '../core/record';
import { close, isOpen, open } from '../core/screen';
import { elementCfgs, explains, monsterCfgs, races, terrainElements } from '../core/tables';
import { distinct } from '../core/texts';
import type { ElementCfg } from '../items/types';
import { taskOver } from '../tasks/guide';

/** What can be looked up, in the order of the codex's tabs. */
export const codexTypes = [
  '种族',
  '地形',
  '资源',
  '物品',
  '装备',
  '镶嵌物',
  '技能',
  '坐骑',
  '采集获得',
  '怪物掉落',
  '怪物',
  '说明',
] as const;
export type CodexType = (typeof codexTypes)[number];

/** The types in which a link looks for its name, in this order. No link leads to a race. */
const searchOrder: readonly CodexType[] = [
  '地形',
  '资源',
  '怪物',
  '物品',
  '装备',
  '镶嵌物',
  '技能',
  '采集获得',
  '坐骑',
  '怪物掉落',
  '说明',
];

/** What the codex shows: the list of a type, or the page of an entry. An empty `entry` means the first of the list. */
export const codex = {
  type: '种族' as CodexType,
  entry: '',
  search: '',
  isReading: false,
  /** How far its page was read, in px. */
  readTo: 0,
};

/** Where the player came from since he opened the codex, the last place at the end: the back key leads there. */
export const trail: (typeof codex)[] = [];
const longestTrail = 20;

/** Stands before the names of locked races. `\uFE0E` asks for a plain sign instead of an emoji. */
const lock = '🔒\uFE0E';
export const withoutLock = (name: string) => name.replace(lock, '');

const skillPrefix = '技能石';
const abandoned = '已废弃';

const namesOf = (test: (row: ElementCfg, name: string) => boolean) =>
  [...elementCfgs].filter(([name, row]) => test(row, name)).map(([name]) => name);

const isSkill = (name: string) => name.startsWith(skillPrefix);

/** What gathering yields. */
const getGathers = () =>
  distinct(
    [...elementCfgs.values()].flatMap((row) => (row.canGather ? row.getItem : [])).map(({ name }) => name),
  );

/** What monsters drop, but for blueprints. */
const getFromMonster = () =>
  distinct([...monsterCfgs.values()].flatMap(({ items }) => items).map(({ name }) => name)).filter(
    (name) => !name.startsWith('图纸'),
  );

/** Things that are no equipment, and that neither resources nor monsters give. */
function getOtherItems(): string[] {
  const found = new Set([...getGathers(), ...getFromMonster()]);
  return namesOf(
    (row, name) =>
      !(
        row.canGather ||
        row.isWeapon ||
        row.isArmor ||
        row.isInlay ||
        row.isMount ||
        isSkill(name) ||
        found.has(name)
      ),
  );
}

const lists: Record<CodexType, () => string[]> = {
  种族: () =>
    [...races.keys()]
      .filter((name) => !name.includes('-'))
      .map((name) => (isUnlocked(name) ? name : lock + name)),
  地形: () => [...terrainElements.keys()],
  资源: () => namesOf((row) => row.canGather),
  物品: getOtherItems,
  装备: () =>
    namesOf((row, name) => !row.canGather && (row.isArmor || row.isWeapon || row.isAmulet) && !isSkill(name)),
  镶嵌物: () => namesOf((row) => !row.canGather && row.isInlay && row.text !== abandoned),
  技能: () => namesOf((row, name) => !row.canGather && isSkill(name)),
  坐骑: () => namesOf((row) => row.isMount),
  采集获得: getGathers,
  怪物掉落: getFromMonster,
  怪物: () => [...monsterCfgs.keys()],
  说明: () => [...explains.keys()],
};

/** Names of one type, as the tables stand now. */
export const getCybernetList = (type: CodexType): string[] => lists[type]();

/** The entries of the chosen type that match the search. */
export const getShownEntries = (): string[] =>
  getCybernetList(codex.type).filter((name) => name.includes(codex.search));

/** Shows a list, from which the back key leads out of the codex. */
function showList(changes: Partial<typeof codex>): void {
  trail.length = 0;
  Object.assign(codex, { entry: '', isReading: false }, changes);
}

/** The search text stays, and filters the new list. */
export const selectCybernetType = (type: CodexType) => showList({ type });
export const searchCybernet = (search: string) => showList({ search });

function read(page: Partial<typeof codex>): void {
  if (isOpen('cybernet')) trail.push({ ...codex });
  else trail.length = 0;
  if (trail.length > longestTrail) trail.shift();
  Object.assign(codex, page, { isReading: true, readTo: 0 });
}

export const selectCybernetItem = (entry: string) => read({ entry });

/** From a page to the list in which it stands. */
export function returnToList(): void {
  trail.length = 0;
  codex.isReading = false;
}

export function stepBack(): void {
  const { entry } = codex;
  Object.assign(codex, trail.pop());
  // A list marks what was read last.
  if (!codex.isReading) codex.entry = entry;
}

/** Opens the codex as the player left it; the back key then closes it. */
export function openCybernet(): void {
  taskOver('102');
  trail.length = 0;
  open('cybernet');
}

export interface CodexEntry {
  type: CodexType;
  name: string;
}

/** Every entry whose name holds a text, and every topic that speaks of it. */
export function noAiAsk(text: string): { nameHas: CodexEntry[]; contentHas: CodexEntry[] } {
  const nameHas = codexTypes.flatMap((type) =>
    getCybernetList(type)
      .filter((name) => name.includes(text))
      .map((name) => ({ type, name })),
  );
  const contentHas = [...explains]
    .filter(([, page]) => toHtml(page()).includes(text))
    .map(([name]) => ({ type: '说明' as const, name }));
  return { nameHas, contentHas };
}

/** Opens the codex on an entry. Clears the search, so that the list behind the page is whole. */
export function openCybernetFromAnswer({ type, name }: CodexEntry): void {
  read({ type, entry: name, search: '' });
  close('common-win');
  open('cybernet');
}

/** The type under which a link finds that name. */
export const findCodexType = (name: string): CodexType | undefined =>
  searchOrder.find((type) => getCybernetList(type).includes(name));

export function renderCybernetByName(name: string): void {
  const type = findCodexType(name);
  if (type) openCybernetFromAnswer({ type, name });
  else refuse(`图鉴中未找到${name}，请试试手动查找`);
}

/** A tap on a codex link, in whatever text. */
export function openCybernetLink(name: string): void {
  if (data.version) renderCybernetByName(name);
  else host.alert('选择角色前不能查看图鉴');
}
