import 'fake-indexeddb/auto';
import { openDB } from 'idb';
import type { Page } from 'playwright-core';
import { afterAll } from 'vitest';
import { battleClickWeapon } from '../src/battle/moves';
import { startBattle } from '../src/battle/start';
import { createRace } from '../src/character/race';
import { setChance } from '../src/core/chance';
import * as records from '../src/core/device';
import { game } from '../src/core/game';
import { type Host, setHost } from '../src/core/host';
import {
  conf,
  type Difficulty,
  data,
  diff,
  type GameData,
  setConf,
  setData,
  setDiff,
} from '../src/core/record';
import { resetScreen } from '../src/core/screen';
import { resetSession, session } from '../src/core/session';
import { blankConf } from '../src/core/settings';
import { handSave, openStore, saveConf, saveWorlds } from '../src/core/store';
import { mapConfig, missingRows, races } from '../src/core/tables';
import { openSlot } from '../src/core/thisPage';
import { die } from '../src/death/death';
import { fillTables } from '../src/fillTables';
import { addItem, getBagItemByName } from '../src/items/bag';
import { isWorn } from '../src/items/equip';
import type { ElementInstance } from '../src/items/types';
import { useItem } from '../src/items/use';
import { createBattleMonster } from '../src/monsters/factory';
import type { BattleMonster } from '../src/monsters/types';
import { blankRecord } from '../src/start/blank';
import { startSelectRace } from '../src/start/load';
import { blankWorld, emptyContents } from '../src/world/saved';

// biome-ignore lint/suspicious/noExplicitAny: a stored record may hold anything.
type Stored = Record<string, any>;

/** A day without a festival. */
export const plainDay = '2027-01-15';

/** Names that something asked for and no table knows: each is a gap, or a test's own invention. */
afterAll(() => {
  if (missingRows.size) console.log(`without a row: ${[...missingRows].join('、')}`);
});

interface Scene {
  race?: string;
  diff?: Difficulty;
  level?: number;
  /** Terrain of every cell. */
  terrain?: string;
  /** What the bag holds: name → count. */
  bag?: Record<string, number>;
  /** The player's own values, whatever else the scene gives. */
  is?: Partial<GameData>;
  /** The monsters that wait on the player's cell. */
  here?: string[];
  /** Day of the real world, "yyyy-MM-dd", which decides on the festival. */
  today?: string;
  /** The festival that is held whatever the day. */
  festival?: string;
  /** Leaves the tables as the last game left them: filling them takes longest. */
  keepTables?: boolean;
}

/** The tests' way into the game: set the scene in a line, act as a player would, look at what shows. */
export function newGame({
  race = '人类',
  diff: difficulty = '正常难度',
  level = 1,
  terrain = '草原',
  bag = {},
  is = {},
  here,
  today = plainDay,
  festival,
  keepTables = false,
}: Scene = {}) {
  const dealt: number[] = [];
  const timers: { run: () => void; at: number; every: number; id: number }[] = [];
  const flags = new Map(festival ? [['myFestival', festival]] : []);
  let clock = new Date(`${today}T12:00`).getTime();
  let timerIds = 0;
  const answers: (boolean | string | null)[] = [];
  const asked: string[] = [];

  const host: Host = {
    now: () => clock,
    uptime: () => clock,
    confirm: (text) => {
      asked.push(text);
      return Boolean(answers.length ? answers.shift() : true);
    },
    prompt: (text, offered = '') => {
      asked.push(text);
      return answers.length ? (answers.shift() as string | null) : offered;
    },
    alert: (text) => void asked.push(text),
    later: (run, ms) => timers.push({ run, at: clock + ms, every: 0, id: ++timerIds }) && timerIds,
    every: (run, ms) => timers.push({ run, at: clock + ms, every: ms, id: ++timerIds }) && timerIds,
    cancel: (id) => {
      const place = timers.findIndex((timer) => timer.id === id);
      if (place >= 0) timers.splice(place, 1);
    },
    flag: (key) => flags.get(key) ?? null,
    setFlag: (key, value) => void (value === null ? flags.delete(key) : flags.set(key, value)),
    flags: () => [...flags.keys()],
    get: () => Promise.reject(new Error('no network')),
    shell: () => null,
    isDark: () => false,
    reload: () => {},
    address: () => 'http://localhost/',
    goTo: () => {},
    watch: (touched, left) => {
      touch = touched;
      leavePage = left;
    },
    isInSafari: () => false,
    dropsLastWrite: () => false,
    giveFile: async (name, content) => Boolean(Object.assign(play.file, { name, content })),
    takeFile: async () => new Blob([play.file.content]),
  };
  let touch = () => {};
  let leavePage = () => false;
  let hasStore = false;
  let isAltered = false;

  async function openDevice() {
    if (hasStore) return;
    hasStore = true;
    await emptyDevice();
    openStore();
    await openSlot(() => true);
    // Ends this start, so that the next one isn't taken for one after a start that hung.
    leavePage();
  }

  /** Lets timers and the device do their work until nothing is left to write. */
  async function settle(step = 50) {
    do {
      play.wait(step);
      await new Promise((done) => setTimeout(done));
    } while (!session.canSaveExit);
  }

  Object.assign(game, { startBattle, die, createBattleMonster });
  setHost(host);
  resetSession();
  resetScreen();
  setConf(blankConf());
  if (!keepTables) fillTables();
  // Draws that the test doesn't deal are spread evenly, and the same in each run.
  let seed = 1;
  setChance(() => {
    if (dealt.length) return dealt.shift() as number;
    seed = (seed * 16_807) % 2_147_483_647;
    return seed / 2_147_483_647;
  });

  setDiff(difficulty);
  const record = blankRecord();
  const row = races.row(race);
  const map = Array.from({ length: 20 }, () => Array(20).fill(terrain));
  const world = { ...blankWorld(), name: '孤岛', map };
  Object.assign(record, {
    race: createRace(race),
    level,
    world,
    worlds: [world],
    maps: [mapConfig[0][0]],
    // A world without temples: the clock places them where the table is missing.
    temples: { 0: {} },
    map,
    location: [10, 10],
    hp: row.hp,
    maxHp: row.hp,
    hunger: row.hunger,
    maxHunger: row.hunger,
    water: row.water,
    maxWater: row.water,
    maxWeight: row.weight,
    atk: row.atk,
    def: row.def,
  });
  setData(record);
  session.playing = true;
  for (const [name, num] of Object.entries(bag)) addItem(name, num);
  if (here) world.mapElements['10,10'] = { ...emptyContents(), monsterList: here };
  Object.assign(data, is);

  /** The first bag entry of that name. */
  const held = (name: string): ElementInstance => {
    const piece = getBagItemByName(name);
    if (!piece) throw new Error(`${name} is not in the bag`);
    return piece;
  };

  const play = {
    get data() {
      return data;
    },
    get conf() {
      return conf;
    },
    held,
    /** Uses items as the item window does: eats, reads, puts on or takes off. */
    use: (name: string, num = 1) => useItem(held(name).id, num),
    /** Puts a piece on and answers it. */
    equip(name: string) {
      const piece = held(name);
      if (!isWorn(piece)) useItem(piece.id);
      return piece;
    },
    /** Attacks a monster, and answers the enemy, with the values that the test gives it. */
    fight(name: string, is: Partial<BattleMonster> = {}) {
      startBattle(name, { isPlayerFirst: true });
      if (data.battleMonster) Object.assign(data.battleMonster, is);
      return data.battleMonster as BattleMonster;
    },
    /** Strikes with what is worn, or with the bare hand. */
    hit: () => battleClickWeapon(data.weapon?.id ?? 'hand'),
    /** Taps another tile of the battle page: "run", "dodge", "auto". */
    tap: battleClickWeapon,
    /** Dealt draws that nobody has taken. */
    get undrawn() {
      return dealt.length;
    },
    /** The next draws of `randomNum(1, 100)` give these numbers. */
    deal(...numbers: number[]) {
      dealt.push(...numbers.map((number) => (number - 0.5) / 100));
    },
    /** The next draws, as fractions from 0 to 1, whatever the range. */
    draw(...fractions: number[]) {
      dealt.push(...fractions);
    },
    /** How the next questions of the system's dialogues are answered; yes, or what they offer, by default. */
    answer(...next: (boolean | string | null)[]) {
      answers.push(...next);
    },
    /** What the system's dialogues have said so far. */
    asked,
    /** Lets real time pass, with its timers. */
    wait(ms: number) {
      const until = clock + ms;
      for (;;) {
        const next = timers.filter((timer) => timer.at <= until).sort((a, b) => a.at - b.at)[0];
        if (!next) break;
        // As in browsers, a wait of less than nothing is none.
        clock = Math.max(clock, next.at);
        if (next.every) next.at += next.every;
        else timers.splice(timers.indexOf(next), 1);
        next.run();
      }
      clock = until;
    },
    settle,
    /** A finger on the glass, as the store notices it. */
    touch: () => touch(),
    /** The file that was last handed to the player, and the one that he chooses. */
    file: { name: '', content: '' },
    /** Small flags of this device. */
    flags,
    /** The running slot's game record as it is stored. */
    async stored() {
      return (await records.unpack((await records.readRecord(slotName()))!)) as Stored;
    },
    /** Saves to the device, as the game does. */
    async save() {
      await openDevice();
      saveWorlds();
      handSave();
      saveConf();
      await settle();
    },
    /** Changes what is stored of the running slot, as an older version or a fault would have. */
    async alter(change: (game: Stored, worlds: Stored[]) => void) {
      if (hasStore) await settle();
      else await play.save();
      const name = slotName();
      const game = await play.stored();
      const worlds = await records.unpack((await records.readRecord(`${name}-worlds`))!);
      change(game, worlds as Stored[]);
      isAltered = true;
      // Nobody plays on: what a timer unlocks would be saved, and the change with it undone.
      timers.length = 0;
      await records.writeRecords({
        [name]: JSON.stringify(game),
        [`${name}-worlds`]: JSON.stringify(worlds),
      });
    },
    /** Leaves the page, or only hides it: it may go on, or be killed. */
    leave: () => leavePage(),
    /** Leaves the page, or is killed, and opens it again: what was saved comes back. */
    async reload({ killed = false } = {}) {
      await openDevice();
      if (!killed) {
        leavePage();
        await settle();
      }
      timers.length = 0;
      resetSession();
      resetScreen();
      setConf(blankConf());
      fillTables();
      setData(blankRecord());
      openStore();
      await startSelectRace();
    },
    /** Opens this very scene in the browser; after `alter`, what is stored. */
    async toPage(page: Page) {
      // On the page chance is real, and an ambush would come at any tap.
      data.safeRun = true;
      if (!isAltered) await play.save();
      isAltered = false;
      const scene = {
        ...records,
        stored: { ...(await readDevice()), diff },
        flags: { isOk4Install: '1', giveGrantMsg: 'true', page: '' },
      };
      await page.evaluate(putOnDevice, JSON.parse(JSON.stringify(scene)) as typeof scene);
      await page.reload();
    },
    /** Texts on the screen without their markup. */
    get log() {
      return session.bodyLog.map(plain);
    },
    get floating() {
      return session.floating.map((message) => plain(message.html));
    },
    get battleLog() {
      return session.battleLog.map(plain);
    },
  };
  return play;
}

export type Play = ReturnType<typeof newGame>;

const slotName = () => (diff === '正常难度' ? '' : diff) + (conf.savedName ?? 'mirenstride-1');

const readDevice = async (): Promise<Record<string, string>> => {
  const db = await openDB(records.database);
  const names = (await db.getAllKeys(records.table)) as string[];
  const texts = await Promise.all(names.map((name) => db.get(records.table, name)));
  db.close();
  return Object.fromEntries(names.map((name, i) => [name, texts[i]]));
};

async function emptyDevice() {
  await records.readRecord('');
  const db = await openDB(records.database);
  await db.clear(records.table);
  db.close();
}

/** Runs in the browser. */
function putOnDevice({
  database,
  table,
  stored,
  flags,
}: {
  database: string;
  table: string;
  stored: Record<string, string>;
  flags: Record<string, string>;
}) {
  for (const [name, value] of Object.entries(flags)) localStorage.setItem(name, value);
  return new Promise<void>((done, failed) => {
    const opening = indexedDB.open(database, 1);
    opening.onupgradeneeded = () => void opening.result.createObjectStore(table);
    opening.onerror = () => failed(opening.error);
    opening.onsuccess = () => {
      const transaction = opening.result.transaction(table, 'readwrite');
      transaction.objectStore(table).clear();
      for (const [name, text] of Object.entries(stored)) transaction.objectStore(table).put(text, name);
      transaction.onabort = () => failed(transaction.error);
      transaction.oncomplete = () => {
        opening.result.close();
        done();
      };
    };
  });
}

export const plain = (html: string) =>
  html
    .replace(/<br\s*\/?>/g, '\n')
    .replace(/<[^>]*>/g, '')
    .replace(/&lt;/g, '<')
    .replace(/&gt;/g, '>')
    .replace(/&quot;/g, '"')
    .replace(/&#39;/g, "'")
    .replace(/&amp;/g, '&');
