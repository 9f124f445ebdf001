import type { Festival } from '../festivals/types';
import type { BattleMonster } from '../monsters/types';

/** What lives as long as the page and is never saved. */
export interface Session {
  /** The page was opened on a slot without a game, and a new one began. */
  isInit: boolean;
  /** Play has begun: taps act, and the game record may be written. */
  playing: boolean;
  /** The character is gone for good; its record is never written again. */
  isDie: boolean;
  /** A death is being decided: no battle begins, and nobody dies twice. */
  dying: boolean;
  /** The start failed; the record may be half repaired. */
  isBug: boolean;
  /** The slot's game can't be played, so its backup may be restored without the usual limits. */
  damaged: boolean;
  canSaveExit: boolean;
  /** Slots and difficulty can't be changed for now. */
  systemLock: boolean;
  festival: Festival | null;

  /** On-screen log, newest first, as markup. */
  bodyLog: string[];
  /** Lines ever written to it while the page lives: the log itself forgets the oldest. */
  bodyLines: number;
  /** The short messages above everything, and since when each stands there; no text twice. */
  floating: { html: string; at: number }[];
  /** Lines that screen readers have yet to read out, oldest first. */
  unspoken: string[];
  /** Warnings that the player has had and that still hold; `state` stands for the red edge, which the map hides. */
  alarms: { hp: boolean; hunger: boolean; water: boolean; state: boolean };
  /** What the player has said yes to, and isn't asked again: questions that each fight may bring, small risks of death. */
  agreed: string[];
  /** Names of the low values that were read out, until they recover. */
  toldLow: string[];
  /** The player was told what to do about a crowded bag. */
  toldOfClutter: boolean;
  /** The hint at the first tasks was read out once. */
  heardOfTasks: boolean;
  /** 灵感触动 is offered on the player's cell. */
  inspired: boolean;
  say: { pages: string[]; page: number; done: () => void };
  alertText: string;
  /** What the general text window shows. */
  commonText: string;
  commonTitle: string;
  battleLog: string[];
  /** Lines ever written to the battle log. */
  battleLines: number;
  /** The log of the last battle; null before the first one. */
  newBattleLog: string[] | null;

  stopAutoKillMonster: boolean;
  autoKillMonsterCount: Record<string, number>;
  /** Playthrough and rank → the strongest monster of the playthrough before, by which this one's are made stronger. */
  orderUpMonsterTemp: Map<string, BattleMonster>;
  /** Timer of 自动攻击. */
  autoBattle: number | null;
  /** Timer of 连续攻击, which a held tile runs. */
  autoBattleId: number | null;

  /** Game minutes after which hunger and water fall once. */
  statusMin: number;
  runSuccessRate: number;
  /** No achievement can be earned by this character. */
  noAchievement: boolean;
}

const fresh = (): Session => ({
  isInit: false,
  playing: false,
  isDie: false,
  dying: false,
  isBug: false,
  damaged: false,
  canSaveExit: true,
  systemLock: false,
  festival: null,
  bodyLog: [],
  bodyLines: 0,
  floating: [],
  unspoken: [],
  alarms: { hp: false, hunger: false, water: false, state: false },
  agreed: [],
  toldLow: [],
  toldOfClutter: false,
  heardOfTasks: false,
  inspired: false,
  say: { pages: [], page: 0, done: () => {} },
  alertText: '',
  commonText: '',
  commonTitle: '',
  battleLog: [],
  battleLines: 0,
  newBattleLog: null,
  stopAutoKillMonster: true,
  autoKillMonsterCount: {},
  orderUpMonsterTemp: new Map(),
  autoBattle: null,
  autoBattleId: null,
  statusMin: 15,
  runSuccessRate: 50,
  noAchievement: false,
});

export const session: Session = fresh();

export function resetSession(): void {
  Object.assign(session, fresh());
}
