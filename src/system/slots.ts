import { host } from '../core/host';
import { alertWin, hint, refuse } from '../core/messages';
import { conf, data, type GameData } from '../core/record';
import { open, redraw } from '../core/screen';
import { session } from '../core/session';
import { isFree, loadOther, saveDiff, storageName } from '../core/slots';
import { finishBackup, handSave, mayLeave, saveConf, saveWorlds, whenSafe, whenSaved } from '../core/store';
import { holdsGame } from '../core/thisPage';
import { delAllSavedFile, restoreBackup } from '../core/wholeSlots';
import { taskOver } from '../tasks/guide';
import { takeSave } from './saveFile';

/** Actions that end in a reload: another slot, another difficulty, a restored backup, a new beginning. */

const slotCount = 300;
const restoreLimit = 3;
const restoreLevel = 30;
const restoreMaps = 3;

const unwritten = '存档还没有写入成功，请勿关闭游戏，并检查手机的存储空间是否充足！';

export const slotNames = Array.from({ length: slotCount }, (_, i) => `mirenstride-${i + 1}`);

interface Preview extends Pick<GameData, 'level' | 'order' | 'superRaceCfg'> {
  race: string;
}

/** The slot marked in the list, what was read of its game, and whether the device holds nothing of it. */
export const slots: { marked: string; preview: Preview | null; isFree: boolean } = {
  marked: '',
  preview: null,
  isFree: false,
};

const reloadIn = (ms: number, before: () => unknown = () => {}) =>
  host.later(async () => {
    await before();
    whenSafe(host.reload);
  }, ms);

/** Says which game is meant: several people may share the device, and their slots. */
const describe = (name: string, { race, level, order }: Omit<Preview, 'superRaceCfg'>) =>
  `（存档${slotNames.indexOf(name) + 1}：${race}，${level}级，${order}周目）`;

/** Deletes the running character, whose slot then offers the races for a new one. */
export async function restart(): Promise<void> {
  const { race, level, order } = data;
  const whose = session.playing ? describe(conf.savedName, { race: race.name, level, order }) : '';
  if (!holdsGame() || !host.confirm(`该操作无法恢复，是否确认删除当前角色${whose}重新开始游戏？`)) return;
  session.isDie = true;
  try {
    await delAllSavedFile();
  } catch (error) {
    // On a full device nothing can be deleted: the character lives on, and is saved again once there is room.
    session.isDie = false;
    throw error;
  }
  host.setFlag('myFestival', null);
  alertWin('为了保护你的存档，请勿操作游戏，2秒后将进入选择种族页面');
  reloadIn(2000);
}

export function switchDifficulty(): void {
  if (session.systemLock) {
    alertWin('为了保护你的存档，开局后2秒内不允许切换难度');
    return;
  }
  if (!mayLeave('是否确认要切换难度？点击确认3秒后进入难度选择页面')) return;
  reloadIn(3000, () => {
    host.setFlag('myFestival', null);
    return saveDiff('');
  });
}

/** Reloads the page under a new address, which no cache knows. */
export function clearCache(): void {
  if (!mayLeave()) return;
  const address = new URL(host.address());
  address.searchParams.set('time', String(host.now()));
  alertWin('系统正在清除缓存，请稍等……');
  host.later(() => whenSafe(() => host.goTo(address.href)), 500);
}

export function openSaves(): void {
  if (session.systemLock) {
    alertWin('为了保护你的存档，开局后2秒内不允许切换存档');
    return;
  }
  renderSavedList();
}

function renderSavedList(): void {
  Object.assign(slots, { marked: '', preview: null, isFree: false });
  open('saves');
}

/** Marks a slot and looks into it. */
export async function previewSlot(name: string): Promise<void> {
  if (name === conf.savedName) return;
  Object.assign(slots, { marked: name, preview: null, isFree: false });
  const free = await isFree(name).catch(() => false);
  const record = free ? null : await loadOther(name).catch(() => null);
  if (slots.marked !== name) return;
  slots.isFree = free;
  redraw();
  if (!record || record === 'unreadable' || !('version' in record)) return;
  const { race, level, order, superRaceCfg } = record as Partial<GameData>;
  slots.preview = {
    race: String(race?.name),
    level: Number(level) || 1,
    order: Number(order) || 1,
    superRaceCfg: superRaceCfg ?? null,
  };
  // An earlier version may have called it by the race of another difficulty.
  conf.saveListNames[storageName(name)] = slots.preview.race;
}

/** Fills the marked slot with the game of a file. */
export async function fillSlot(): Promise<void> {
  const name = slots.marked;
  if (holdsGame() && (await takeSave(name))) await previewSlot(name);
}

export async function delSaved(): Promise<void> {
  const { marked: name, preview } = slots;
  const whose = preview ? describe(name, preview) : '';
  if (!name || !holdsGame() || !host.confirm(`是否确认删除该存档${whose}？存档删除后无法恢复！`)) return;
  await delAllSavedFile(name);
  renderSavedList();
}

export function switchSlot(): void {
  const name = slots.marked;
  if (!name || !holdsGame() || !mayLeave()) return;
  alertWin('为了保护你的存档，请勿操作游戏，3秒后将切换存档');
  reloadIn(3000, () => {
    host.setFlag('myFestival', null);
    conf.savedName = name;
    saveConf({ alone: true });
  });
}

/** A damaged game may always be restored from its backup; a sound one only after some progress, and a few times. */
function mayRestore(): boolean {
  if (session.damaged) return true;
  const hasComeFar = data.level >= restoreLevel || data.order > 1 || data.worlds.length >= restoreMaps;
  if (!hasComeFar) return refuse(`${restoreLevel}级、2周目或到达第三张地图后才能还原存档`);
  return data.restoreNum < restoreLimit || refuse(`每个存档最多只能还原${restoreLimit}次`);
}

export async function restoreSaved(): Promise<void> {
  taskOver('110');
  if (!holdsGame() || !mayRestore()) return;
  const rest = session.damaged ? '' : `，本存档还可以还原${restoreLimit - data.restoreNum}次`;
  if (!host.confirm(`是否确认将存档还原到上一次自动备份？备份之后的进度会丢失${rest}`)) return;
  if (!(await finishBackup())) {
    alertWin(unwritten);
    return;
  }
  if (!(await restoreBackup(session.damaged ? undefined : data.restoreNum + 1))) {
    alertWin('当前存档没有可用的备份');
    return;
  }
  alertWin('为了保护你的存档，请勿操作游戏，2秒后将进入还原后的存档');
  reloadIn(2000);
}

/** Writes the game, even under 手动存档, and tells the player if that fails. */
function saveNow(done: () => void): void {
  if (!handSave()) return;
  whenSaved((isSaved) => {
    if (isSaved) done();
    else alertWin(unwritten);
  });
}

/** The button 保存 on the main screen, which only 手动存档 shows. */
export const saveByHand = () => saveNow(() => hint('游戏已保存'));

export function safeExit(): void {
  saveWorlds();
  saveNow(() => leaveGame('存档已保存，现在可以安全关闭游戏了'));
}

/** A page without a shell can't close itself: it says what the player can do. */
export function leaveGame(text: string): void {
  const shell = host.shell();
  if (shell?.exit) shell.exit();
  else alertWin(text);
}
