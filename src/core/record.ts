import type { AreasRecord } from '../areas/types';
import type { BattleRecord } from '../battle/types';
import type { CharacterRecord } from '../character/types';
import type { CodexRecord } from '../codex/types';
import type { CompanionRecord } from '../companion/types';
import type { DeitiesRecord } from '../deities/types';
import type { FestivalsRecord } from '../festivals/types';
import type { GuildsRecord } from '../guilds/types';
import type { HomeRecord } from '../home/types';
import type { ItemsRecord } from '../items/types';
import type { MonstersRecord } from '../monsters/types';
import type { OldGodsRecord } from '../oldgods/types';
import type { RacesRecord } from '../races/types';
import type { SystemRecord } from '../system/types';
import type { TasksRecord } from '../tasks/types';
import type { TradeRecord } from '../trade/types';
import type { CellKey, Location, WorldRecord } from '../world/types';
import type { Conf } from './settings';

/** The whole state of one character: plain data, names and numbers, no functions. */
export interface GameData
  extends SystemRecord,
    CharacterRecord,
    ItemsRecord,
    WorldRecord,
    BattleRecord,
    MonstersRecord,
    RacesRecord,
    HomeRecord,
    TasksRecord,
    CompanionRecord,
    GuildsRecord,
    AreasRecord,
    TradeRecord,
    DeitiesRecord,
    OldGodsRecord,
    FestivalsRecord,
    CodexRecord {}

export type Difficulty = '新人难度' | '简单难度' | '正常难度' | '硬核难度' | '扩展难度';

/** The running game. Empty until one is loaded or begun; whole from then on. */
export let data = {} as GameData;
export let conf = {} as Conf;
/** Empty while none is chosen. */
export let diff: Difficulty | '' = '';

export function setData(record: GameData): void {
  data = record;
}
export function setConf(record: Conf): void {
  conf = record;
}
export function setDiff(difficulty: Difficulty | ''): void {
  diff = difficulty;
}

/** Whether another player's game was loaded from a file: until its next playthrough it unlocks nothing here. */
export const isLent = () => data.order <= data.lentOrder;

export const inBattle = () => Boolean(data.selfAttrs && data.battleMonster);

export const cellKey = (x: number, y: number): CellKey => `${x},${y}`;
export const readCell = (cell: CellKey) => cell.split(',').map(Number) as Location;
/** The cell on which the player stands. */
export const here = () => data.location.join();

export const isInHome = () =>
  data.world.home.location.length > 0 && data.world.home.location.join() === here();

/** Levels between one playthrough and the next. */
export const levelsPerOrder = 90;

/** The lowest level of monsters in this playthrough: 1, 91, 181… */
export const getMinLevel = () => (data.order - 1) * levelsPerOrder + 1;

/** Turns a level of the first playthrough into that of the current one. */
export const getLevelNow = (level: number) => level + getMinLevel() - 1;

/** Branches of a race share its rules: "人类" covers "人类-战士". */
export const isRace = (...names: string[]) => names.some((name) => data.race.name.startsWith(name));
