import { unpack } from '../core/device';
import { host } from '../core/host';
import { alertWin, winMsg } from '../core/messages';
import { isObject } from '../core/reading';
import { conf, diff } from '../core/record';
import type { Conf } from '../core/settings';
import { confName, isFree, storageName, worldsOf } from '../core/slots';
import { isUnsaved, saveConf, saveWorlds, whenSaved } from '../core/store';
import { races } from '../core/tables';
import { getFirstName } from '../core/texts';
import { holdsGame } from '../core/thisPage';
import { exportSlot, getFileName, importSlot } from '../core/wholeSlots';
import { keptDeaths } from '../death/log';
import { isSame } from '../home/laboratory';
import type { ElementInstance } from '../items/types';
import { broughtDesign } from '../races/transcend';
import type { SuperRaceCfg } from '../races/types';
import { areWorlds, getRace, isGame, wholeConf } from '../start/whole';

/** A slot as a file: the way to another phone. */

/** In bytes. No game comes near it, and a film chosen by mistake would fill the phone's memory. */
const largestFile = 100_000_000;
/** In characters of an unpacked record: ten times as many as a late game has. */
const longestRecord = 50_000_000;
/** In characters. The settings have to stay small, since every start of every slot reads them. */
const longestSettings = 3_000_000;
/** How a file begins: with the name of the game's record, which begins with the difficulty unless that is 正常难度. */
const slotInFile = /^\{"((..难度)?mirenstride-\d+)"/;

/** Hands the slot to the player as a file. */
export function uploadSaves(): void {
  if (!holdsGame()) return;
  saveWorlds();
  whenSaved(async (isSaved) => {
    if (!isSaved) alertWin('最近的进度没有写入，导出的是上一次存好的存档。请检查手机的存储空间是否充足！');
    else if (isUnsaved()) {
      alertWin('导出的是上次保存的存档，不包括之后的进度。想带上它，请先点主页面的“保存”，再重新上传存档。');
    }
    if (await host.giveFile(getFileName(), await exportSlot())) winMsg('存档已导出', { isKept: false });
  });
}

/** Puts the game of a file that the player chooses into a free slot. Answers whether it is there now. */
export async function takeSave(slot: string): Promise<boolean> {
  const file = await host.takeFile();
  if (!file) return false;
  const found = await readFile(file);
  if (typeof found === 'string') {
    alertWin(found);
    return false;
  }
  if (!(await isFree(slot))) return false;
  const isOwn = isOwnGame(found.settings);
  // Set in both cases, so that a player who gave the wrong answer can read the file again with the right one.
  const changes = () => ({
    ...(isOwn && joinEarned(conf, found.settings)),
    saveListNames: { ...conf.saveListNames, [storageName(slot)]: found.race },
  });
  const settings = { ...conf, ...changes() };
  const game = JSON.stringify({
    ...found.record,
    lentOrder: isOwn ? 0 : getOrder(found.record),
    ...keepDesign(found.record, settings.superRaceCfg[getFirstName(found.race)]),
  });
  const isTaken = await importSlot(slot, game, found.worlds, settings);
  if (!isTaken) return false;
  Object.assign(conf, changes());
  // Written again, since a write of the older settings may have been under way meanwhile.
  saveConf({ alone: true });
  winMsg('存档已读取，点击“确认切换”继续', { isKept: false });
  return true;
}

/**
 * Whether the game is the player's own: then its unlocks are taken over, and what it has reached counts here. Both
 * hold for all slots and for good, so another player's game would spoil his own goals.
 */
function isOwnGame(settings: Conf): boolean {
  if (JSON.stringify(joinEarned(conf, settings)).length > longestSettings) {
    alertWin('这个存档的解锁记录没有带过来：多得不像是玩出来的。');
    return false;
  }
  return host.confirm(
    '这是你自己的存档吗？\n\n点“确定”：是我的，解锁的种族、成就和镶嵌物仓库一起带过来。\n点“取消”：是别人的，只读取这个角色，我自己的都不变。',
  );
}

const unknown = '这不是本游戏的存档文件。请选择用“上传存档”导出的文件，它的名字以“.saved”结尾。';
const gone = '读不到这个文件：它可能已被移动或删除，或者还在网盘里。请先把它下载到手机上，再重新选择。';
const newer = '请先更新游戏，再读取这个存档：它的种族在你现在的版本里还没有。';
const damaged = '这个存档文件已损坏，没有读取。请在原来的手机上重新“上传存档”。';

/** What the file holds, or what to tell the player. */
async function readFile(file: Blob) {
  const text = file.size > largestFile ? '' : await file.text().catch(() => null);
  if (text === null) return gone;
  const [, name, prefix] = slotInFile.exec(text) ?? [];
  if (!name) return unknown;
  const difficulty = prefix ?? '正常难度';
  if (difficulty !== diff) return `这是${difficulty}的存档。请先用“切换难度”切换到${difficulty}，再读取它。`;
  try {
    const texts: Record<string, string> = JSON.parse(text);
    const [game, worlds] = [texts[name], texts[worldsOf(name)]];
    // Files of earlier versions hold no settings.
    const records = await Promise.all(
      [game, worlds, texts[confName] ?? '{}'].map((record) => unpack(record, longestRecord)),
    );
    if (!isGame(records[0]) || !areWorlds(records[1])) return damaged;
    const race = getRace(records[0]);
    if (!races.has(race)) return newer;
    return { record: records[0], worlds, race, settings: wholeConf(records[2]) };
  } catch {
    return damaged;
  }
}

/** The character's design stays with it, also where another one is published for its race, or none. */
const keepDesign = ({ superRaceCfg }: Record<string, unknown>, published?: SuperRaceCfg) =>
  isObject(superRaceCfg) &&
  superRaceCfg.id !== published?.id && { superRaceCfg: { ...superRaceCfg, id: broughtDesign } };

const getOrder = ({ order }: Record<string, unknown>) => Number(order) || 1;

const joinLists = (own: string[], other: string[]) => [...new Set([...own, ...other])];
const joinBest = (own: Record<string, number>, other: Record<string, number>, best: typeof Math.max) =>
  Object.fromEntries(
    joinLists(Object.keys(own), Object.keys(other)).map((name) => [
      name,
      best(...[own[name], other[name]].filter((value) => value !== undefined)),
    ]),
  );

/** Unlocks, records and stored inlays from both devices, joined. All other settings stay as they are on this device. */
const joinEarned = (own: Conf, other: Conf): Partial<Conf> => ({
  races: joinLists(own.races, other.races),
  godRaces: joinLists(own.godRaces, other.godRaces),
  superRaces: joinLists(own.superRaces, other.superRaces),
  superRaceCfg: { ...other.superRaceCfg, ...own.superRaceCfg },
  achievement: joinLists(own.achievement, other.achievement),
  elementalRecipes: joinMixtures(own.elementalRecipes, other.elementalRecipes),
  maxOrder: Math.max(own.maxOrder, other.maxOrder),
  raceMaxOrder: joinBest(own.raceMaxOrder, other.raceMaxOrder, Math.max),
  bestPassTime: joinBest(own.bestPassTime, other.bestPassTime, Math.min),
  drawNum: Math.max(own.drawNum, other.drawNum),
  // Each begins with its date.
  dieLog: joinLists(own.dieLog, other.dieLog).sort().reverse().slice(0, keptDeaths),
  runesStore: joinInlays(own.runesStore, other.runesStore),
});

/** The inlays of both devices. What came from one to the other before is there once, in its larger number. */
function joinInlays(own: ElementInstance[], other: ElementInstance[]): ElementInstance[] {
  const joined = new Map(own.map((piece) => [piece.id, piece]));
  for (const piece of other) {
    if (piece.quantity > (joined.get(piece.id)?.quantity ?? 0)) joined.set(piece.id, piece);
  }
  return [...joined.values()];
}

function joinMixtures(own: Conf['elementalRecipes'], other: Conf['elementalRecipes']) {
  const all = { ...own };
  for (const [potion, mixtures] of Object.entries(other)) {
    const known = own[potion] ?? [];
    all[potion] = [...known, ...mixtures.filter((mixture) => !known.some((one) => isSame(one, mixture)))];
  }
  return all;
}
