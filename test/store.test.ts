/*
 * Plays through how games, worlds, settings and backups reach the device and come back, across
 * reloads, killed pages, full devices, cut connections and save files from another phone. A test
 * changes `play.data` or `play.conf`, asks for a write, lets time pass, and then reloads or reads
 * the stored record. Asking and writing are apart in time, so the waiting and settling between
 * them belong to what is tested. Complaints are read from `session.alertText` and questions from
 * `play.asked`; both keep their old content until something replaces it, which is why several
 * loops empty them first.
 */
import { gzipSync } from 'node:zlib';
import { deleteDB } from 'idb';
import { describe, expect, onTestFinished, test, vi } from 'vitest';
import { database, inBits, readRecord, unpack, writeRecords } from '../src/core/device';
import { host, setHost } from '../src/core/host';
import { reportError } from '../src/core/messages';
import { type Difficulty, setConf, setDiff } from '../src/core/record';
import { isOpen, open } from '../src/core/screen';
import { session } from '../src/core/session';
import { blankConf } from '../src/core/settings';
import { getSlotRace, loadDiff } from '../src/core/slots';
import { backupSaved, handSave, openStore, save, saveConf, saveWorlds } from '../src/core/store';
import { openSlot } from '../src/core/thisPage';
import { delAllSavedFile } from '../src/core/wholeSlots';
import { die } from '../src/death/death';
import { selectFestival } from '../src/festivals/calendar';
import { depositItem, openRunesStore, withdrawItem } from '../src/home/storage';
import { addItem, getNumByBag } from '../src/items/bag';
import { createPiece } from '../src/items/piece';
import { changeBody } from '../src/races/awakening';
import { chooseDifficulty } from '../src/start/begin';
import { initGameData } from '../src/start/newGame';
import { startGuard } from '../src/start/play';
import { uploadSaves } from '../src/system/saveFile';
import {
  clearCache,
  delSaved,
  fillSlot,
  openSaves,
  previewSlot,
  restart,
  restoreSaved,
  safeExit,
  saveByHand,
  slots,
  switchDifficulty,
  switchSlot,
} from '../src/system/slots';
import { timeLapses } from '../src/world/clock';
import { freshWorld } from '../src/world/generate';
import { blankWorld } from '../src/world/saved';
import { toWorld } from '../src/world/travel';
import { newGame } from './game';
import { lateGame } from './lateGame';

/**
 * The key of the first slot's game. Its companions add an ending (`-worlds`, `-backup`,
 * `-backup-worlds`, `-starts`), and a game of 简单难度 has the difficulty in front of the key, while
 * one of 正常难度 has nothing there.
 */
const first = 'mirenstride-1';

/** Looks again at once, not only 50 ms later. */
const soon = <T>(look: () => T) => expect.poll(look, { interval: 1 });

/** The device writes or reads nothing, until the test gives it back. */
function refuse(act: 'put' | 'get', why: string) {
  // Set on the prototype, so it strikes whichever store or connection the code uses next, one
  // opened later included.
  const refusal = vi.spyOn(IDBObjectStore.prototype, act).mockImplementation(() => {
    throw new Error(why);
  });
  // Also runs when an expectation fails before the test has lifted the refusal itself, so the next
  // test can write again.
  onTestFinished(() => refusal.mockRestore());
  return refusal;
}

test('a saved game comes back as it was, each thing once', async () => {
  const play = newGame({ race: '史莱姆', level: 12, is: { gold: 345 } });
  await play.save();
  await play.reload();
  expect(play.asked).toEqual([]);
  expect(play.data).toMatchObject({ level: 12, gold: 345, race: { name: '史莱姆' } });
  // The same object must be reached both ways. Two equal copies would pass a comparison by
  // content, but a change to `data.world` would then miss the list that is saved.
  expect(play.data.world).toBe(play.data.worlds[0]);
  expect(play.data.map).toBe(play.data.world.map);
});

test('worlds that nobody looked at since the start are written as they were', async () => {
  const play = lateGame();
  const cellsOf = (worlds: { mapElements: object }[]) =>
    JSON.stringify(worlds.slice(0, 8).map(({ mapElements }) => mapElements));
  const before = cellsOf(play.data.worlds);
  // The first save and the reload bring the worlds back from the device; the second save then
  // writes them without anything having used them. That second record is compared with the text
  // taken before the first.
  await play.save();
  await play.reload();
  await play.save();
  const written = (await unpack((await readRecord(`${first}-worlds`))!)) as { mapElements: object }[];
  // Compared before `expect` sees it, so that a failure prints one short message and not two huge
  // maps.
  expect(cellsOf(written) === before, 'the same cells').toBe(true);
});

test('a gem on its way between bag and inlay store is there once after a kill', async () => {
  const play = newGame();
  addItem('la', 1, { isInlay: true });
  await play.save();
  openRunesStore();
  depositItem(play.held('la').id);
  // Waits until the settings on the device hold `count` gems and kills the page right then, so
  // whatever else was still unwritten is lost. A gem that got lost on the way would show as two
  // empty lists, a doubled one as two filled lists.
  const killOnceStored = async (count: number) => {
    play.wait(1);
    const stored = async () => (await unpack((await readRecord('conf'))!)) as { runesStore: unknown[] };
    await soon(async () => (await stored()).runesStore).toHaveLength(count);
    await play.reload({ killed: true });
    return [play.data.bag, play.conf.runesStore].map((list) => list.map(({ name }) => name));
  };
  expect(await killOnceStored(1)).toEqual([[], ['la']]);
  await play.settle(3000);
  // Whoever saves by hand may still take out.
  play.data.dlcHandSave = true;
  openRunesStore();
  withdrawItem(play.conf.runesStore[0].id);
  // `save` alone writes nothing under hand-save, yet both sides of the withdrawal must have
  // survived the kill.
  expect(await killOnceStored(0)).toEqual([['la'], []]);
});

test('the game is written at most once in two seconds, and at once when the page is left', async () => {
  const play = newGame();
  await play.save();
  play.wait(2000);
  play.data.gold = 1;
  save();
  await play.settle();
  expect((await play.stored()).gold).toBe(1);
  // The last write has only just happened, so this request waits out the two seconds. The game is
  // taken as it is at the time of writing, hence gold 2 and not the 1 it had when the save was
  // asked for.
  save();
  play.wait(1000);
  // Written by now, it would hold the game as it was before.
  play.data.gold = 2;
  play.wait(1000);
  await play.settle();
  expect((await play.stored()).gold).toBe(2);
  // The spy lets the calls through and keeps their promises, so that the test can wait further
  // down for packing that began before the page was left.
  const packing = vi.spyOn(Response.prototype, 'arrayBuffer');
  onTestFinished(() => packing.mockRestore());
  save();
  // Packing begins here with gold 2. Gold 3 is asked for while it runs, and leaving must write
  // that at once. If the older pack were still stored when it is done, it would put the 2 back.
  play.wait(2000);
  play.data.gold = 3;
  save();
  play.leave();
  expect((await play.stored()).gold).toBe(3);
  // What was still being packed then comes too late.
  await Promise.all(packing.mock.results.map(({ value }) => value));
  await play.settle();
  expect((await play.stored()).gold).toBe(3);
});

// One tap: gold is 1 at the tap and 2 once the 50 ms are over, and the 2 is stored. Ten taps, 50
// ms apart: after the sixth wait 300 ms have passed and gold is 6, so 6 is stored although the
// taps go on to 10 and one more is added at the end.
test.each([
  ['waits until the page has answered it', 1, 2],
  ['waits no longer than 300 ms, however fast the taps come', 10, 6],
])('a save that a tap asks for %s, after a rest, too', async (_, taps, saved) => {
  const play = newGame();
  await play.save();
  // Long enough that the gap of two seconds between writes no longer plays a part; what delays the
  // save now is the tapping alone.
  play.wait(10_000);
  save();
  for (let tap = 1; tap <= taps; tap++) {
    play.touch();
    play.data.gold = tap;
    play.wait(50);
  }
  // Written before, it would hold the game as it was at the tap.
  play.data.gold++;
  await play.settle();
  expect((await play.stored()).gold).toBe(saved);
});

test('only a write of many worlds brings up the loading cover, which goes with it', async () => {
  const play = newGame();
  await play.save();
  // The first wait lets the gap since the last write run out, so that the request is taken up at
  // once. The cover is looked for 1 ms later, while the write is under way, and the settling then
  // finishes it before the next call.
  const isCovered = async (ask: () => void) => {
    play.wait(2000);
    ask();
    play.wait(1);
    const isShown = isOpen('loading');
    await play.settle();
    return isShown;
  };
  expect(await isCovered(saveWorlds)).toBe(false);
  // With three worlds both conditions can be told apart: `save` still shows no cover, `saveWorlds`
  // does.
  play.data.worlds.push(freshWorld(1), freshWorld(2));
  expect(await isCovered(save)).toBe(false);
  expect(await isCovered(saveWorlds)).toBe(true);
  expect(isOpen('loading')).toBe(false);
});

test('a clock that is set back holds up no save', async () => {
  const play = newGame();
  await play.save();
  // Measured against this clock, the last write lies far in the future, and two seconds after it
  // would be a very long time to wait.
  setHost({ ...host, now: () => 0 });
  play.data.gold = 1;
  save();
  await play.settle();
  expect((await play.stored()).gold).toBe(1);
});

test('what cannot be written is told, and no exit is called safe until it is', async () => {
  const play = newGame();
  await play.save();
  // JSON.stringify throws on a bigint, so the game cannot be turned into text although the device
  // itself works. Object.assign gets round the declared type of `gold`.
  Object.assign(play.data, { gold: 1n });
  safeExit();
  // Goes on second by second with a turn of the event loop in between, so that promises that have
  // become due can run before the clock moves again.
  for (let second = 0; second < 4; second++) {
    play.wait(1000);
    await new Promise((done) => setTimeout(done));
  }
  expect(session.alertText).toContain('存档写入失败');
  play.wait(2000);
  expect(session.alertText).toContain('还没有写入成功');
  // A number again, so the same exit can now write. The earlier failure must not stand in the way
  // of the second attempt.
  play.data.gold = 2;
  safeExit();
  await play.settle();
  play.wait(50);
  expect(session.alertText).toContain('可以安全关闭');
  expect((await play.stored()).gold).toBe(2);
});

test.each<[string, () => Promise<unknown>]>([
  [
    'could not be deleted',
    async () => {
      // Called twice: the first call shows that the refusal reaches the caller as an error, the
      // second passes it on to reportError, which makes the alert that is checked for all three
      // cases.
      await expect(restart()).rejects.toThrow('full');
      await restart().catch(reportError);
    },
  ],
  ['could not go back to his backup', () => restoreSaved().catch(reportError)],
  [
    'has chosen a difficulty',
    async () => {
      open('select-diff');
      chooseDifficulty('正常难度');
      // Play has begun.
      await soon(() => session.systemLock).toBe(true);
    },
  ],
])('who %s on a full device is told so, and saved once there is room', async (_, act) => {
  const play = newGame({ level: 30 });
  await play.save();
  // The backup must lie on the device before that is full, and level 30 is what a readable game
  // needs for a restore. Otherwise the second case would end before it tried to write.
  backupSaved();
  await play.settle();
  const full = refuse('put', 'full');
  await act();
  expect(session.alertText).toContain('请先在手机上清理出一些存储空间');
  full.mockRestore();
  play.data.gold = 8;
  save();
  await play.settle(2000);
  expect((await play.stored()).gold).toBe(8);
});

test('a full device loses nothing to a change of the slot, which comes once there is room', async () => {
  const play = newGame();
  await play.save();
  const reload = vi.fn();
  setHost({ ...host, reload });
  const full = refuse('put', 'full');
  // `play.wait` returns nothing, so `??` goes on to the alert text. Each look therefore moves the
  // clock on by a second, until the complaint appears.
  const complaint = () => soon(() => play.wait(1000) ?? session.alertText).toContain('存档写入失败');
  play.data.gold = 8;
  save();
  await complaint();
  await previewSlot('mirenstride-7');
  switchSlot();
  expect(session.alertText).toContain('3秒后将切换存档');
  await complaint();
  // The three seconds that were announced are long over, but gold 8 is still not on the device,
  // and the reload has to wait for it.
  play.wait(20_000);
  expect(reload).not.toHaveBeenCalled();
  full.mockRestore();
  await play.settle();
  play.wait(50);
  expect(reload).toHaveBeenCalled();
  expect(await unpack((await readRecord(first))!)).toMatchObject({ gold: 8 });
});

test.each([true, false])('a browser is asked to keep the saves only until it does: %s', async (isKept) => {
  const persist = vi.fn(async () => true);
  // `persisted` keeps giving the same answer, whatever `persist` has said. The count of 1
  // therefore means that saving, reloading and settling ask once altogether.
  vi.stubGlobal('navigator', { storage: { persisted: async () => isKept, persist } });
  onTestFinished(() => void vi.unstubAllGlobals());
  const play = newGame();
  await play.save();
  await play.reload();
  await play.settle();
  expect(persist).toHaveBeenCalledTimes(isKept ? 0 : 1);
});

test('where the browser cannot pack, the game is stored as it is', async () => {
  for (const stream of ['CompressionStream', 'DecompressionStream']) vi.stubGlobal(stream, undefined);
  onTestFinished(() => void vi.unstubAllGlobals());
  const play = newGame({ level: 12 });
  await play.save();
  // Parsed directly, without `unpack`: the record has to be plain JSON.
  expect(JSON.parse((await readRecord(first))!)).toMatchObject({ level: 12 });
  await play.reload();
  expect(play.data.level).toBe(12);
});

test('the bits of a record make up its JSON', () => {
  // The entries are places where JSON.stringify does more than copy: it drops undefined values
  // with their keys, turns a Date into a string and NaN into null, and escapes quotes and line
  // breaks. A dropped entry must not leave its comma behind.
  const record = {
    'a"b': { date: new Date(0), 空: {}, none: undefined, deep: { list: [1, { 木: null }], text: '\n"' } },
    worlds: undefined,
    number: Number.NaN,
  };
  // 0 takes the record as one piece, and 9 goes deeper than it is nested.
  for (const levels of [0, 1, 2, 3, 9]) {
    expect(inBits(record, levels).join('')).toBe(JSON.stringify(record));
  }
});

test('a slot chosen while a write is pending gets nothing of the running game', async () => {
  const play = newGame();
  await play.save();
  await previewSlot('mirenstride-7');
  switchSlot();
  // One millisecond before the change of slot a save is asked for, and its write is still pending
  // when the slot changes. Slot 7 must open as an empty one, and gold 5 must be found in the first
  // slot when the test goes back there.
  play.wait(2999);
  play.data.gold = 5;
  save();
  play.wait(1);
  await play.reload();
  expect(isOpen('init-plot')).toBe(true);

  play.conf.savedName = first;
  saveConf({ alone: true });
  await play.reload();
  expect(play.data.gold).toBe(5);
  expect(play.conf.saveListNames[first]).toBe('人类');

  play.wait(2000);
  switchDifficulty();
  expect(play.asked).toEqual([expect.stringContaining('是否确认要切换难度')]);
  play.data.gold = 6;
  save();
  play.wait(3000);
  await play.reload();
  expect(play.data.gold).toBe(6);
});

test('what the browser dropped while the page was left comes back from a flag, and never an older game', async () => {
  const play = newGame();
  await play.save();
  const before = await readRecord(first);
  const left: string[] = [];
  // Taken out before the host is replaced; the new function can then hand the flag on to the old
  // one without calling itself.
  const { setFlag } = host;
  setHost({
    ...host,
    dropsLastWrite: () => true,
    // Keeps each `lastWrite` text that is set, so that the test can lay it down again later. The
    // clearing of the flag has no text and is passed on without being kept.
    setFlag(key, value) {
      if (key === 'lastWrite' && value) left.push(value);
      setFlag(key, value);
    },
  });
  const leaveWith = async (gold: number) => {
    play.data.gold = gold;
    save();
    await play.reload();
    expect(play.flags.has('lastWrite')).toBe(false);
  };
  await leaveWith(1);

  // Puts the device into the state after a dropped write: the record is that of the game before
  // gold 1, and the newer game exists in the flag alone.
  play.flags.set('lastWrite', left[0]);
  await writeRecords({ [first]: before!, lastWrite: null });
  await play.reload({ killed: true });
  expect(play.data.gold).toBe(1);

  // Flags reach the device late: one may still lie there after later games were written and left.
  await leaveWith(2);
  await leaveWith(3);
  // The flags of gold 1 and 2 are older than the stored game, and the last text is broken off. Any
  // of them, if believed, would cost the player gold 3. The second reload shows that the start
  // itself has not written an older game either.
  for (const flag of [...left, 'cut o']) {
    play.flags.set('lastWrite', flag);
    await play.reload({ killed: true });
    expect(play.flags.has('lastWrite')).toBe(false);
    await play.reload({ killed: true });
    expect(play.data.gold).toBe(3);
  }
});

describe('a record that cannot be read', () => {
  test('is never overwritten, and its backup can be restored at any level, uncounted', async () => {
    const play = newGame({ is: { gold: 70 } });
    await play.save();
    backupSaved();
    await play.settle();
    await writeRecords({ [first]: 'H4sIAAAAAAAAA6tWSk' });
    await play.reload();
    expect(isOpen('start-warning')).toBe(true);
    // Four ways of writing are tried, and then the broken text must still be there letter by
    // letter, since what is on the device may be all that is left of the game.
    save();
    saveConf();
    saveWorlds();
    backupSaved();
    await play.reload();
    expect(await readRecord(first)).toBe('H4sIAAAAAAAAA6tWSk');

    await restoreSaved();
    await play.reload();
    // `restoreNum` stays 0, whereas a restore of a readable game adds one to it and is refused
    // below level 30.
    expect(play.data).toMatchObject({ gold: 70, restoreNum: 0 });
  });

  test('of the worlds stops the start, and nothing is written', async () => {
    const play = newGame();
    play.data.world.home.location = [1, 2];
    await play.save();
    await writeRecords({ [`${first}-worlds`]: '[{"name":"孤' });
    await play.reload();
    expect(play.asked.at(-1)).toContain('你的地图文件已损坏');
    // The system screen is open and `systemLock` is not set, so play has not begun.
    expect([isOpen('system'), session.systemLock]).toEqual([true, false]);
    saveWorlds();
    backupSaved();
    await play.reload();
    expect(await readRecord(`${first}-worlds`)).toBe('[{"name":"孤');
  });

  test.each(['x', null])('of the settings gives way to their last good copy: %s', async (text) => {
    const play = newGame();
    play.conf.races = ['龙裔'];
    await play.save();
    saveConf();
    await play.settle();
    await writeRecords({ conf: text });
    await play.reload();
    expect(play.conf.races).toEqual(['龙裔']);
  });

  test('of the settings is not replaced by a page that could not read it', async () => {
    const play = newGame();
    play.conf.races = ['龙裔'];
    await play.save();
    // Stands for a page whose start got no settings: the store is opened anew, and blank settings
    // lie in memory. If they were written, the unlocked race would be gone.
    openStore();
    setConf(blankConf());
    saveConf({ alone: true });
    await play.reload();
    expect(play.conf.races).toEqual(['龙裔']);
  });

  test('that vanished is not taken for an empty slot', async () => {
    const play = newGame();
    await play.save();
    await writeRecords({ [first]: null });
    await play.reload();
    // The intro is what an empty slot opens. Shown here, it would let a new game begin where one
    // is merely missing.
    expect([isOpen('start-warning'), isOpen('init-plot')]).toEqual([true, false]);
  });
});

test('a game that the page never bears keeps nobody from his others', async () => {
  const play = newGame({ is: { gold: 70 } });
  await play.save();
  // Starts the page anew after a kill and counts the questions about failed starts. A start that
  // is borne gets some seconds to live; one that is not ends with the kill in the next call,
  // before the page has stood for long.
  const start = async (isBorne: boolean) => {
    play.asked.length = 0;
    await play.reload({ killed: true });
    if (isBorne) {
      await play.settle(3000);
      play.wait(50);
    }
    return play.asked.filter((text) => text.includes('连续几次没能打开')).length;
  };
  // Three good starts count for nothing. The two cut ones are not yet enough for a question in
  // their own run, but the start after them asks.
  for (const isBorne of [true, true, true, false, false]) expect(await start(isBorne)).toBe(0);
  for (let times = 0; times < 2; times++) {
    // Whoever says no gets the system screen without a running game, and the refusal does not
    // clear the count: the next start asks again.
    play.answer(false);
    expect(await start(true)).toBe(1);
    expect([isOpen('system'), isOpen('start-warning'), session.playing]).toEqual([true, false, false]);
  }
  openSaves();
  await previewSlot('mirenstride-2');
  switchSlot();
  await play.settle(3000);
  expect(await start(true)).toBe(0);
  expect(isOpen('init-plot')).toBe(true);

  play.conf.savedName = first;
  saveConf({ alone: true });
  await play.settle();
  // Back in the first slot the question is still due. This time it is agreed to, the game loads
  // and is borne, and the start after it no longer asks.
  expect(await start(true)).toBe(1);
  expect(play.data.gold).toBe(70);
  expect(await start(true)).toBe(0);
});

test('who leaves before his game stands there has not waited for it in vain', async () => {
  const play = newGame();
  await play.save();
  const ask = vi.fn(() => true);
  const starts = `${first}-starts`;
  for (let times = 0; times < 3; times++) {
    openStore();
    // Not awaited yet, so the page is left while the slot is still being opened. Three rounds are
    // more than the two cut starts that bring up the question in the test above.
    const opening = openSlot(ask);
    play.leave();
    await opening;
  }
  for (let times = 0; times < 3; times++) {
    openStore();
    await openSlot(ask);
    // Read while the start still counts as open, and put back after leaving, as if the closing
    // write had been lost.
    const counted = await readRecord(starts);
    play.leave();
    // Some browsers drop what a page writes while it is being left.
    await writeRecords({ [starts]: counted! });
  }
  expect(ask).not.toHaveBeenCalled();
});

test('every few minutes of play are backed up, and the backup outlives a record that vanished', async () => {
  const play = newGame();
  await play.save();
  await play.reload();
  for (const gold of [1, 2]) {
    play.data.gold = gold;
    save();
    await play.settle(2000);
    // Ten minutes after each save are enough for a backup to fall due. Gold 2 at the end means
    // that the second backup took the place of the first.
    await play.settle(10 * 60_000);
  }
  await writeRecords({ [first]: null });
  // There is no game to copy any more. A backup made from nothing here would destroy the one that
  // is needed three lines on.
  backupSaved();
  await play.settle();
  await play.reload({ killed: true });
  await restoreSaved();
  expect((await play.stored()).gold).toBe(2);
});

test('who never plays for five minutes at a time has a backup, too', async () => {
  const play = newGame();
  await play.save();
  // Whether a short session gets a backup hangs on chance, so the draw is fixed. The four minutes
  // below stay under the five of the title.
  const chance = vi.spyOn(Math, 'random').mockReturnValue(0.2);
  onTestFinished(() => chance.mockRestore());
  await play.reload();
  await play.settle(3000);
  play.wait(4 * 60_000);
  await play.settle();
  expect(await readRecord(`${first}-backup`)).toBeDefined();
});

test('a backup is restored with its worlds, three times at most, from level 30 on', async () => {
  const play = newGame();
  await play.save();
  await restoreSaved();
  expect(play.floating.at(-1)).toContain('后才能还原存档');
  play.data.level = 30;
  play.data.worlds[1] = { ...freshWorld(1), mapFlags: { '1,2': '矿' } };
  await play.save();
  backupSaved();
  await play.settle();
  // The mark on the map is removed after the backup; finding it again shows that the worlds came
  // back along with the game.
  play.data.worlds[1].mapFlags = {};
  await play.save();
  // The fourth try is refused and the count stays at 3. The count has to outlive the restore,
  // because the backup was made when it was still 0.
  for (const count of [1, 2, 3, 3]) {
    await restoreSaved();
    await play.reload();
    expect(play.data).toMatchObject({ restoreNum: count, worlds: [{}, { mapFlags: { '1,2': '矿' } }] });
  }
});

test('a backup that is not whole never takes the place of a game', async () => {
  const play = newGame({ level: 30 });
  await play.save();
  const game = (await readRecord(first))!;
  const backup = `${first}-backup`;
  // Each entry spoils one part of a pair that is otherwise whole: the game is cut off, the worlds
  // are cut off, or the worlds are missing. Being spread last, it replaces the good value.
  for (const half of [
    { [backup]: '[{"na' },
    { [`${backup}-worlds`]: '[{"na' },
    { [`${backup}-worlds`]: null },
  ]) {
    await writeRecords({ [backup]: game, [`${backup}-worlds`]: '[]', ...half });
    session.alertText = '';
    await restoreSaved();
    expect(session.alertText).toBe('当前存档没有可用的备份');
  }
  expect(await readRecord(first)).toBe(game);
});

test.each<[string, (play: ReturnType<typeof newGame>) => Promise<unknown>]>([
  ['the page lives on', (play) => play.settle()],
  ['he restores at once', async () => {}],
  [
    'the page is killed before it could renew the backup',
    async (play) => {
      // With reading refused, the backup cannot be brought up to date after the withdrawal, and
      // the kill then leaves the old one behind, in which the bag has no gem yet.
      const cut = refuse('get', 'killed');
      await soon(() => play.wait(1000) ?? session.alertText).toContain('存档写入失败');
      cut.mockRestore();
      await play.reload({ killed: true });
      await play.settle(3000);
    },
  ],
])(
  'what was taken out of the store that all slots share is there once after a restore: %s',
  async (_, goOn) => {
    const play = newGame({ level: 30 });
    play.conf.runesStore = [createPiece({ name: '龙魂宝石' })];
    await play.save();
    backupSaved();
    await play.settle();
    openRunesStore();
    withdrawItem(play.conf.runesStore[0].id);
    await goOn(play);
    // Not awaited at once, because it may need time to pass before it can finish; the next line
    // moves the clock until the running game counts as ended.
    const restored = restoreSaved();
    await soon(() => play.wait(50) ?? session.isDie).toBe(true);
    await restored;
    await play.reload();
    // The backup knows the bag without the gem, and the shared store has already given it away.
    // Restoring the bag alone would lose the gem; refilling the store as well could double it.
    expect([getNumByBag('龙魂宝石'), play.conf.runesStore]).toEqual([1, []]);
  },
);

test('while such a move cannot be written, nothing is restored', async () => {
  const play = newGame({ level: 30 });
  play.conf.runesStore = [createPiece({ name: '龙魂宝石' })];
  await play.save();
  backupSaved();
  await play.settle();
  const full = refuse('put', 'full');
  openRunesStore();
  withdrawItem(play.conf.runesStore[0].id);
  const restored = restoreSaved();
  // The move exists in memory alone. A restore now would bring back the old bag while the device
  // still has the old store, so it has to give up and say why.
  await soon(() => play.wait(500) ?? session.alertText).toContain('还没有写入成功');
  await restored;
  full.mockRestore();
  await play.settle();
  await play.reload();
  expect([getNumByBag('龙魂宝石'), play.conf.runesStore]).toEqual([1, []]);
});

test('a backup that is made during a restore never mixes its worlds with the game of the one before', async () => {
  const play = newGame({ level: 30 });
  play.data.worlds[1] = freshWorld(1);
  await play.save();
  backupSaved();
  await play.settle();
  play.data.worlds[1].mapFlags = { '1,2': '矿' };
  play.data.gold = 8;
  await play.save();
  // Taken before the spy is set, so that the replacement can carry on with the real read.
  const { read } = ReadableStreamDefaultReader.prototype;
  const unpacking = vi.spyOn(ReadableStreamDefaultReader.prototype, 'read');
  onTestFinished(() => unpacking.mockRestore());
  // Strikes once, at the first read of the restore. By then the restore has begun with the old
  // backup, and a new one with gold 8 and a marked map is written before the reading goes on.
  unpacking.mockImplementationOnce(async function (this: ReadableStreamDefaultReader) {
    backupSaved();
    await play.settle();
    return read.call(this);
  });
  await restoreSaved();
  await play.reload();
  // Both values belong to the first backup. Gold 0 with the marked map would be a game from one
  // backup in the worlds of the other.
  expect([play.data.gold, play.data.worlds[1].mapFlags]).toEqual([0, {}]);
});

test.each(['半岛', '山地'])('who has come to %s may go back to his backup', async (third) => {
  const play = newGame();
  await play.save();
  const [island] = play.data.worlds;
  // The level stays as newGame gives it, where a restore is otherwise turned down with a short
  // message. Being asked at all shows that the third world opens the way, so a no is answer
  // enough.
  play.data.worlds.push({ ...blankWorld(), name: '地底' }, { ...island, name: third });
  play.answer(false);
  await restoreSaved();
  expect(play.asked).toEqual([expect.stringContaining('是否确认将存档还原')]);
});

test('a game that could not be begun is not written over the good one', async () => {
  const play = newGame({ is: { gold: 7 } });
  await play.save();
  // Stands for what a repair that broke off halfway has left in memory.
  play.data.gold = 0;
  await startGuard(() => {
    throw new Error('half repaired');
  });
  for (const write of [save, saveConf, saveWorlds, handSave]) write();
  await play.reload();
  expect(play.data.gold).toBe(7);
});

test('who dies while his game is being packed is dead after a reload', async () => {
  const play = newGame();
  await play.save();
  save();
  // The write has begun and the packing is under way when the game is deleted. When the packing is
  // done, it must not put the record back.
  play.wait(2000);
  session.isDie = true;
  await delAllSavedFile();
  await play.settle();
  await play.reload({ killed: true });
  expect(isOpen('init-plot')).toBe(true);
});

test('the dead do not return, whatever is saved after them', async () => {
  const play = newGame();
  await play.save();
  play.data.gold = 9;
  save();
  session.isDie = true;
  const gone = delAllSavedFile();
  // The deletion is still running while all kinds of writes are asked for. The settings have to
  // arrive, as they belong to the player and not to the dead game; the game, its worlds and its
  // backup must not.
  play.conf.dieLog = ['饿死'];
  saveConf();
  saveWorlds();
  backupSaved();
  await gone;
  await play.reload();
  expect(isOpen('init-plot')).toBe(true);
  expect(play.conf.dieLog).toEqual(['饿死']);
});

test('under hand-save nothing but the save button writes, and worlds go with their game', async () => {
  const play = newGame({ is: { dlcHandSave: true } });
  play.data.worlds.push(freshWorld(1));
  await play.save();
  play.data.gold = 8;
  play.data.worlds[1].mapFlags = { '1,1': '矿' };
  save();
  saveWorlds();
  saveConf({ alone: true });
  await play.reload();
  expect([play.data.gold, play.data.worlds[1].mapFlags]).toEqual([0, {}]);
  play.data.gold = 8;
  play.data.worlds[1].mapFlags = { '1,1': '矿' };
  // By itself this has just written nothing, as the reload above showed. Followed by `handSave`,
  // the changed worlds reach the device together with the game.
  saveWorlds();
  handSave();
  await play.reload();
  expect([play.data.gold, play.data.worlds[1].mapFlags]).toEqual([8, { '1,1': '矿' }]);
});

test('who saves by hand and takes the safe exit finds everything', async () => {
  const play = newGame({ is: { dlcHandSave: true } });
  await play.save();
  play.data.gold = 8;
  play.data.worlds[0].home.location = [2, 3];
  // Nobody has called `saveWorlds`, so the exit itself must notice the moved home, and the kill
  // afterwards leaves it no second chance.
  safeExit();
  await play.settle();
  await play.reload({ killed: true });
  expect(play.data).toMatchObject({ gold: 8, worlds: [{ home: { location: [2, 3] } }] });
});

test('a write that never ends holds up no later one', async () => {
  const play = newGame();
  await play.save();
  const { put } = IDBObjectStore.prototype;
  let stuck: IDBDatabase | undefined;
  const writing = vi.spyOn(IDBObjectStore.prototype, 'put');
  onTestFinished(() => writing.mockRestore());
  // The first connection that writes is remembered, and whatever is put through it gets a promise
  // that stays pending. Writes through another connection pass, so a later save can succeed only
  // if a new connection has been opened.
  writing.mockImplementation(function (this: IDBObjectStore, ...given) {
    stuck ??= this.transaction.db;
    return this.transaction.db === stuck ? (new Promise(() => {}) as never) : put.apply(this, given);
  });
  play.data.gold = 7;
  save();
  play.wait(2000);
  await soon(() => stuck).toBeDefined();
  // A slow phone gets its time.
  for (let saves = 0; saves < 14; saves++) {
    save();
    play.wait(2000);
  }
  expect(session.alertText).toBe('');
  play.wait(2000);
  play.data.gold = 8;
  save();
  play.wait(2000);
  await soon(async () => (await play.stored()).gold).toBe(8);
});

/**
 * Closes the connection at the next transaction and throws, as a closed one would. A page that
 * closes its own connection gets no event about it, so the code learns of it from the error alone.
 * It strikes once, and the second attempt goes through.
 */
function cutUnnoticed() {
  const next = vi.spyOn(IDBDatabase.prototype, 'transaction');
  onTestFinished(() => next.mockRestore());
  next.mockImplementationOnce(function (this: IDBDatabase) {
    this.close();
    throw new Error('cut');
  });
}

// `deleteDB` announces itself to open connections with a `versionchange` event and also takes the
// records along; the save must create what it needs again.
test.each<[string, () => unknown]>([
  ['and says so', () => deleteDB(database)],
  ['without a word', cutUnnoticed],
])('the next save arrives although the phone has cut the connection to the device %s', async (_, cut) => {
  const play = newGame();
  await play.save();
  await cut();
  play.data.gold = 8;
  handSave();
  await play.settle();
  expect((await play.stored()).gold).toBe(8);
});

test('whoever clears the browser while he plays loses nothing of what the page holds', async () => {
  const play = newGame({ diff: '简单难度' });
  play.conf.races = ['龙裔'];
  play.conf.saveListNames = { [`简单难度${first}`]: '人类', 'mirenstride-2': '史莱姆' };
  await play.save();
  await play.settle(3000);
  // Records and flags are both gone, so game, settings and difficulty can come back only from what
  // the page holds in memory. Just `save` is called below, and it has to bring the settings and
  // the difficulty along.
  await deleteDB(database);
  play.flags.clear();
  play.data.gold = 8;
  save();
  await play.settle(2000);
  await play.reload({ killed: true });
  expect(play.asked).toEqual([]);
  expect(play.data.gold).toBe(8);
  expect(play.conf.races).toEqual(['龙裔']);
  // The other slot is empty now.
  expect(Object.keys(play.conf.saveListNames)).toEqual([`简单难度${first}`]);
  expect(await loadDiff()).toBe('简单难度');
});

test.each<[string, string, () => unknown]>([
  ['another slot', '', switchSlot],
  ['another difficulty', '是否确认要切换难度', switchDifficulty],
  ['a fresh cache', '', clearCache],
  ['a festival of his choice', '是否确认要开始', () => selectFestival('端午节活动')],
])(
  '%s costs nobody unsaved play unasked, and asks nobody else more than before',
  async (_, question, act) => {
    const play = newGame({ is: { dlcHandSave: true } });
    await play.save();
    const leave = vi.fn();
    setHost({ ...host, reload: leave, goTo: leave });
    await previewSlot('mirenstride-7');
    // The settling is longer than the three seconds of a change of slot, so a leave that is going
    // to happen has time for it. `splice(0)` returns the questions and empties the same list for
    // the next call.
    const isAsked = async (...answers: boolean[]) => {
      play.asked.length = 0;
      play.answer(...answers);
      act();
      await play.settle(5000);
      return play.asked.splice(0);
    };
    timeLapses(30);
    // One question, not two: it begins with what the act asks anyway and adds the warning about
    // unsaved play. `[^]*` also matches across line breaks.
    expect(await isAsked(false)).toEqual([
      expect.stringMatching(`^${question}[^]*上次保存之后的进度还没有保存`),
    ]);
    expect(leave).not.toHaveBeenCalled();
    saveByHand();
    await play.settle(500);
    // Nothing is unsaved now. Here `.*$` does not reach beyond a line break, so a warning in a
    // further paragraph would make the match fail. Acts that have no question of their own must
    // ask nothing.
    expect(await isAsked()).toEqual(question ? [expect.stringMatching(`^${question}.*$`)] : []);
    await soon(() => play.wait(50) ?? leave.mock.calls.length).toBe(1);
  },
);

test('who saves by hand is told that his file holds the last save', async () => {
  const play = newGame({ is: { dlcHandSave: true } });
  await play.save();
  for (const isSaved of [true, false]) {
    // The first round follows directly on a save and must bring no remark; half an hour of play
    // before the second makes the remark due.
    if (!isSaved) timeLapses(30);
    uploadSaves();
    await soon(() => play.wait(50) ?? play.file.name).not.toBe('');
    expect(session.alertText.includes('不包括之后的进度')).toBe(!isSaved);
    play.file.name = '';
  }
});

test('who saves by hand is told whether it worked', async () => {
  const play = newGame({ is: { dlcHandSave: true } });
  await play.save();
  saveByHand();
  await play.settle();
  play.wait(50);
  expect(play.floating).toEqual(['游戏已保存']);
  Object.assign(play.data, { gold: 1n });
  saveByHand();
  play.wait(5000);
  expect(session.alertText).toContain('还没有写入成功');
  // The game still cannot be written, but now a newer page is the reason, and the message has to
  // name that one instead of the earlier one.
  play.flags.set('page', 'newer');
  saveByHand();
  play.wait(5000);
  expect(session.alertText).toContain('另一个页面');
});

test('a world that was left for a dungeon is written as it was left', async () => {
  const play = newGame();
  await play.save();
  await play.reload();
  // The start itself asks for the worlds.
  await play.settle(3000);
  play.data.world.home.location = [2, 3];
  // `data.world` now points at the dungeon, while the moved home lies in the first entry of
  // `worlds`. Only `save` is called, so it must find the change there by itself.
  Object.assign(play.data, { inDungeon: true, world: { ...blankWorld(), name: '无限副本' } });
  save();
  await play.reload();
  expect(play.data).toMatchObject({ world: { name: '无限副本' }, worlds: [{ home: { location: [2, 3] } }] });
});

test('a mark that leads far beyond the known worlds leaves no gap among them', async () => {
  const play = newGame();
  play.data.world.home.location = [2, 3];
  toWorld(3);
  await play.save();
  await play.reload();
  expect(play.asked).toEqual([]);
  // Worlds 1 and 2 have to be filled in along with 3. A hole in the list would be written by JSON
  // as null and come back as a broken world.
  expect(play.data).toMatchObject({ worldIndex: 3, worlds: [{ home: { location: [2, 3] } }, {}, {}, {}] });
});

test('slots are previewed and deleted without harm to the running one', async () => {
  const play = newGame({ level: 3 });
  await play.save();
  const text = await readRecord(first);
  // A copy of the first game becomes the second slot, with its list of worlds, its hash flag and
  // its name, so that the deletion finds all of them.
  await writeRecords({ 'mirenstride-2': text!, 'mirenstride-2-worlds': '[]' });
  play.flags.set('mirenstride-2-hash', '1');
  play.conf.saveListNames['mirenstride-2'] = '人类';
  openSaves();
  await previewSlot(first);
  // The running slot can be looked at but is not marked, and so the acts on a chosen slot have no
  // hold on it.
  expect(slots.marked).toBe('');
  await previewSlot('mirenstride-2');
  expect(slots.preview).toMatchObject({ race: '人类', level: 3, order: 1 });
  await delSaved();
  await previewSlot('mirenstride-2');
  expect([slots.preview, getSlotRace('mirenstride-2')]).toEqual([null, undefined]);
  await play.reload();
  expect(play.data.level).toBe(3);

  await restart();
  expect(play.asked).toEqual([
    expect.stringContaining('存档2：人类，3级，1周目'),
    expect.stringContaining('存档1：人类，3级，1周目'),
  ]);
  await play.reload();
  expect(isOpen('init-plot')).toBe(true);
});

test('each difficulty lists its own characters, also where an earlier version gave them one name', async () => {
  const play = newGame({ race: '史莱姆', diff: '简单难度' });
  await play.save();
  play.conf.saveListNames = { [first]: '史莱姆', 'mirenstride-2': '哥布林', 'mirenstride-3': '精灵' };
  // The names above carry no difficulty. The hash flags tell where they belong: the second slot to
  // 简单难度, the third to 正常难度; the first is the running game, begun under 简单难度.
  play.flags.set('简单难度mirenstride-2-hash', '1').set('mirenstride-3-hash', '1');
  await play.save();
  await play.reload();
  const slotNames = [first, 'mirenstride-2', 'mirenstride-3'];
  const listed = (difficulty: Difficulty) => {
    setDiff(difficulty);
    return slotNames.map(getSlotRace);
  };
  expect(listed('简单难度')).toEqual(['史莱姆', '哥布林', undefined]);
  expect(listed('正常难度')).toEqual([undefined, undefined, '精灵']);

  // A new game there, and the end of another one, change nothing here.
  await play.reload();
  // `listed` was last called for 正常难度, and that is where the new game and the deletion show. The
  // list of 简单难度 must stay as it was.
  await initGameData('人类', false);
  await previewSlot('mirenstride-3');
  await delSaved();
  await play.settle(3000);
  expect(listed('正常难度')).toEqual(['人类', undefined, undefined]);
  expect(listed('简单难度')).toEqual(['史莱姆', '哥布林', undefined]);
});

test('a page that a newer one has replaced says so, writes nothing, and fights no further by itself', async () => {
  const play = newGame();
  await play.save();
  play.flags.set('page', 'newer');
  play.data.gold = 4;
  session.stopAutoKillMonster = false;
  save();
  await play.settle();
  expect(session.alertText).toContain('另一个页面');
  expect(session.stopAutoKillMonster).toBe(true);
  expect((await play.stored()).gold).toBe(0);
});

test.each<[string, () => unknown]>([
  ['a new beginning', restart],
  ['another slot', switchSlot],
  ['the end of another slot', delSaved],
  ['the way back to the backup', restoreSaved],
])('there, %s is refused, and said to be', async (_, act) => {
  const play = newGame({ level: 30 });
  await play.save();
  play.conf.saveListNames['mirenstride-2'] = '人类';
  openSaves();
  await previewSlot('mirenstride-2');
  play.flags.set('page', 'newer');
  // Asked twice, with the alert emptied in between: the second refusal must be told as well, not
  // just the first.
  for (const _ of ['once', 'again']) {
    session.alertText = '';
    await act();
    expect(session.alertText).toContain('另一个页面');
  }
  expect([play.asked, session.isDie, play.conf]).toMatchObject([
    [],
    false,
    { savedName: first, saveListNames: { 'mirenstride-2': '人类' } },
  ]);
});

test('where the device gave nothing at the start, no act on a save claims to be done', async () => {
  const play = newGame({ level: 30 });
  await play.save();
  const cut = refuse('get', 'cut');
  await play.reload({ killed: true });
  // Reading works again from here on, but the page has started without its data. The five acts
  // must still be refused, since what it holds does not match the device.
  cut.mockRestore();
  expect(isOpen('system')).toBe(true);
  openSaves();
  await previewSlot('mirenstride-2');
  for (const act of [uploadSaves, restoreSaved, restart, switchSlot, delSaved]) {
    session.alertText = '';
    await act();
    expect(session.alertText).toContain('请先关闭游戏，再重新打开');
  }
  expect(play.asked).toEqual([]);
});

test('who dies in a page that a newer one has replaced lives on there', async () => {
  const play = newGame();
  await play.save();
  play.flags.set('page', 'newer');
  play.data.hp = 0;
  die('狼杀死了你');
  await play.settle();
  expect(session.isDie).toBe(true);
  await play.reload();
  // `isDie` ended the game in this page alone. The record belongs to the newer page, so the
  // character is found alive after the reload, without warning or intro.
  expect([isOpen('start-warning'), isOpen('init-plot'), play.data.race.name]).toEqual([false, false, '人类']);
});

describe('the file of a save', () => {
  const second = 'mirenstride-2';
  /** A game and settings that another phone has handed out. */
  async function handOut(is = {}) {
    const play = newGame({ race: '史莱姆', level: 12, diff: '简单难度', is });
    // A mixture of what was earned, such as races, best times and recipes, and of what concerns
    // that phone alone, such as the chosen slot and the dark display. The tests below tell the two
    // apart.
    Object.assign(play.conf, {
      races: ['龙裔', '魅魔'],
      maxOrder: 3,
      raceMaxOrder: { 史莱姆: 3 },
      bestPassTime: { 史莱姆: 50, 人类: 90 },
      elementalRecipes: { 宁神茶: [{ 浆果: 2 }, { 木头: 1 }] },
      savedName: 'mirenstride-9',
      drawNum: 900,
      darkModel: true,
    });
    addItem('浆果', 3);
    play.conf.runesStore = [play.held('浆果')];
    await play.save();
    uploadSaves();
    await play.settle();
    play.wait(50);
    await soon(() => play.file.name).toBe('简单难度mirenstride-9.saved');
    return play.file.content;
  }
  // Reads the file into the second slot, which must be free for it. The running game in the first
  // slot goes on; `enter` is what changes over.
  async function take(content: string, play: ReturnType<typeof newGame>) {
    play.file.content = content;
    openSaves();
    await previewSlot(second);
    expect(slots.isFree).toBe(true);
    await fillSlot();
  }
  /** Goes over to the game that was read. */
  async function enter(play: ReturnType<typeof newGame>) {
    switchSlot();
    await play.settle(3000);
    await play.reload();
  }

  test('brings the game to another phone, and of the settings what was earned', async () => {
    const content = await handOut();
    const play = newGame({ diff: '简单难度', level: 2 });
    Object.assign(play.conf, {
      races: ['魅魔', '死灵'],
      raceMaxOrder: { 史莱姆: 1, 哥布林: 2 },
      bestPassTime: { 史莱姆: 70, 人类: 80 },
      elementalRecipes: { 宁神茶: [{ 浆果: 2 }] },
    });
    await play.save();
    await take(content, play);
    expect(slots.preview).toMatchObject({ race: '史莱姆', level: 12 });
    // Both sides are joined by kind: lists without doubles, the higher order (3 over 1), the
    // shorter time (50 over 70 for 史莱姆, 80 over 90 for 人类). `darkModel` stays as it is on this
    // phone.
    const joined = {
      races: ['魅魔', '死灵', '龙裔'],
      maxOrder: 3,
      raceMaxOrder: { 史莱姆: 3, 哥布林: 2 },
      bestPassTime: { 史莱姆: 50, 人类: 80 },
      elementalRecipes: { 宁神茶: [{ 浆果: 2 }, { 木头: 1 }] },
      runesStore: [{ name: '浆果', quantity: 3 }],
      drawNum: 900,
      darkModel: false,
    };
    await play.reload();
    // Still the player's own game, as the file went into the other slot.
    expect(play.data.level).toBe(2);
    expect(play.conf).toMatchObject({ ...joined, savedName: first });
    expect(getSlotRace(second)).toBe('史莱姆');
    await previewSlot(second);
    switchSlot();
    play.wait(3000);
    await play.reload();
    expect(play.data).toMatchObject({ level: 12, race: { name: '史莱姆' } });
    expect(play.conf).toMatchObject({ ...joined, savedName: second });
  });

  test.each([
    ['his own', true, ['魅魔', '龙裔'], 3, { la: 7, 浆果: 3 }],
    ["somebody else's", false, ['魅魔'], 1, { la: 7 }],
  ])(
    'brings along what it unlocked only where the player says that it is %s',
    async (_, isOwn, races, maxOrder, inlays) => {
      const content = await handOut({ order: 2, killedMonster: { 史莱姆: 100 } });
      const play = newGame({ diff: '简单难度' });
      addItem('la', 7);
      Object.assign(play.conf, { races: ['魅魔'], runesStore: [play.held('la')] });
      await play.save();
      play.answer(isOwn);
      await take(content, play);
      expect(slots.preview).toMatchObject({ race: '史莱姆', level: 12 });
      await play.reload();
      expect(play.asked).toEqual([expect.stringContaining('这是你自己的存档吗')]);
      expect(play.conf).toMatchObject({
        races,
        maxOrder,
        saveListNames: { [`简单难度${second}`]: '史莱姆' },
      });
      const stored = play.conf.runesStore.map(({ name, quantity }) => [name, quantity]);
      expect(Object.fromEntries(stored)).toEqual(inlays);

      await previewSlot(second);
      await enter(play);
      // Time has to pass in the foreign game, so that it gets the chance to hand out achievements
      // and races for its order and its kills. The game keeps its order of 2, but the settings may
      // gain from it only if it is the player's own.
      timeLapses(30);
      expect(play.data).toMatchObject({ level: 12, order: 2 });
      expect(play.conf.raceMaxOrder.史莱姆 ?? 0).toBe(isOwn ? 3 : 0);
      expect(play.conf.achievement.includes('我爱吃果冻！')).toBe(isOwn);
      expect(play.conf.races.includes('蜥蜴人')).toBe(isOwn);
    },
  );

  test('brings inlays that have grown on the other phone, none twice, and takes none away', async () => {
    const content = await handOut();
    const play = newGame({ diff: '简单难度' });
    await play.save();
    await take(content, play);
    expect(play.conf.runesStore).toMatchObject([{ name: '浆果', quantity: 3 }]);
    // The larger number counts and not the sum: 2 here and 3 in the file make 3, and 9 here stays
    // 9. Adding them up would multiply inlays with each further reading of the same file.
    for (const [own, joined] of [
      [2, 3],
      [3, 3],
      [9, 9],
    ]) {
      play.conf.runesStore[0].quantity = own;
      await previewSlot(second);
      await delSaved();
      await take(content, play);
      expect(play.conf.runesStore).toMatchObject([{ name: '浆果', quantity: joined }]);
    }
  });

  test("asks also where nothing was unlocked, and again for a game that was somebody else's before", async () => {
    // Without the settings, the order of 2 inside the game is the one sign of something earned.
    const { conf: _, ...texts } = JSON.parse(await handOut({ order: 2 }));
    let content = JSON.stringify(texts);
    for (const isOwn of [false, true]) {
      const play = newGame({ diff: '简单难度' });
      await play.save();
      play.answer(isOwn);
      await take(content, play);
      await enter(play);
      expect(play.asked).toEqual([expect.stringContaining('这是你自己的存档吗')]);
      expect(play.data.order).toBe(2);
      expect([play.conf.maxOrder, play.conf.races]).toEqual(isOwn ? [2, ['蜥蜴人']] : [1, []]);
      play.file.name = '';
      uploadSaves();
      await play.settle();
      play.wait(50);
      await soon(() => play.file.name).not.toBe('');
      // The second round reads the file that the first phone has just handed out. The answer given
      // there, that the game is somebody else's, must not settle the question here.
      content = play.file.content;
    }
  });

  test.each([
    ["somebody else's", false],
    ['his own, which has another design here', true],
  ])('leaves a transcended character its design where the game is %s', async (_, isOwn) => {
    const design = { superName: null, usedAttrNum: 1, attrChange: { hp: 1 }, skills: [], usedSkillNum: 0 };
    const content = await handOut({ superRaceCfg: { id: 'there', ...design } });
    const play = newGame({ diff: '简单难度' });
    const here = { id: 'here', ...design, attrChange: { atk: 1 } };
    Object.assign(play.conf, { superRaces: ['史莱姆'], superRaceCfg: { 史莱姆: here } });
    await play.save();
    play.answer(isOwn);
    await take(content, play);
    await enter(play);
    // The game brought one design (hp) and the settings here hold another for the same race (atk).
    // The character keeps what it came with, and one question is enough. Once it changes its body,
    // the design goes.
    expect(play.data.superRaceCfg?.attrChange).toEqual({ hp: 1 });
    expect(play.asked).toHaveLength(1);
    changeBody('人类');
    expect(play.data.superRaceCfg).toBe(null);
  });

  test('leaves behind what would slow every start from then on', async () => {
    const texts = JSON.parse(await handOut());
    // The number of each entry is repeated 6,500 times, which makes about 3.2 million letters in
    // all. They would be read with the settings at every start, so the game is taken over without
    // them.
    const races = Array.from({ length: 200 }, (_, i) => `${i}`.repeat(6500));
    const play = newGame({ diff: '简单难度' });
    await play.save();
    await take(JSON.stringify({ ...texts, conf: JSON.stringify({ races }) }), play);
    expect(slots.preview).toMatchObject({ race: '史莱姆', level: 12 });
    expect(session.alertText).toContain('没有带过来');
    expect(play.conf.races).toEqual([]);
  });

  test('can be one without settings, and is read where the browser cannot unpack it', async () => {
    const { conf: _, ...texts } = JSON.parse(await handOut());
    const play = newGame({ diff: '简单难度' });
    await play.save();
    vi.stubGlobal('DecompressionStream', undefined);
    onTestFinished(() => void vi.unstubAllGlobals());
    await take(JSON.stringify(texts), play);
    expect(slots.preview).toMatchObject({ race: '史莱姆', level: 12 });
  });

  // Both replacements swap a letter for A, or an A for B, so that the text really changes. The
  // first hits the packed data early on. The second lies eleven letters before the end, in the
  // checksum, as gzip closes with eight bytes for checksum and length.
  test.each<[string, (content: string) => string, string]>([
    ['nothing of ours', () => 'GIF89a', '不是本游戏的存档文件'],
    ['cut off', (content) => content.slice(0, -99), '已损坏'],
    [
      'changed in one letter',
      (content) => content.replace(/(H4sI.{200})(.)/, (_, a, b) => a + (b === 'A' ? 'B' : 'A')),
      '已损坏',
    ],
    [
      'packed with another checksum',
      (content) => content.replace(/(H4sI[^"]+)(.)(.{10}")/, (_, a, b, c) => a + (b === 'A' ? 'B' : 'A') + c),
      '已损坏',
    ],
    ['without its worlds', (content) => content.replace('-worlds', '-world'), '已损坏'],
    ['of another difficulty', (content) => content.replaceAll('简单难度', ''), '这是正常难度的存档'],
    [
      'of a race that only a later version knows',
      (content) => {
        const texts = JSON.parse(content);
        texts['简单难度mirenstride-9'] = '{"version":"0.1","race":{"name":"月人"}}';
        return JSON.stringify(texts);
      },
      '请先更新游戏',
    ],
    [
      'unfolded to more than a phone can hold',
      (content) => {
        // Valid JSON of 50 million blanks between two braces. Repetition packs very well, so the
        // size of the file gives no warning, and the limit has to apply while it is being
        // unpacked.
        const conf = gzipSync(`{${' '.repeat(5e7)}}`, { level: 1 }).toString('base64');
        return JSON.stringify({ ...JSON.parse(content), conf });
      },
      '已损坏',
    ],
  ])('changes nothing when it is %s', async (_, spoil, told) => {
    const content = await handOut();
    const play = newGame({ diff: '简单难度' });
    await play.save();
    const spoilt = spoil(content);
    // Once with the browser's own unpacking and once without it. Both ways of reading must find
    // the same fault and say the same.
    for (const stream of [globalThis.DecompressionStream, undefined]) {
      vi.stubGlobal('DecompressionStream', stream);
      onTestFinished(() => void vi.unstubAllGlobals());
      await take(spoilt, play);
      expect(session.alertText).toContain(told);
    }
    expect(play.conf.races).toEqual([]);
    expect(await readRecord(`简单难度${second}`)).toBeUndefined();
  });

  test('never takes the place of a game that cannot be read', async () => {
    const play = newGame();
    await play.save();
    for (const name of [second, `${second}-backup`]) {
      // When `name` is the slot itself, the later key wins and its game is unreadable. Otherwise
      // the slot has no game but a damaged backup, and even that keeps it from counting as free.
      await writeRecords({ [second]: null, [name]: 'H4sIAAAAAAAAA6tWSk' });
      await previewSlot(second);
      expect(slots).toMatchObject({ preview: null, isFree: false });
    }
  });
});
