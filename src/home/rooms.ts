import { raceRow } from '../character/race';
import { host } from '../core/host';
import { refuse, winMsg } from '../core/messages';
import { data, getMinLevel } from '../core/record';
import { save } from '../core/store';
import { elementCfgs, prefixs } from '../core/tables';
import { addItem, getBagItemById, getNumByAll, reduceItemByAll, reduceItemById } from '../items/bag';
import { getGear, openBench } from '../items/bench';
import { changePiece, getSlot, isWorn, takeOff } from '../items/equip';
import { getShowName, isSkillStone } from '../items/piece';
import { equipAttachSoul, getFix, getPrefixLevel, losesSoul, qualityAttr } from '../items/quality';
import { getRuneWordOf } from '../items/runeWords';
import type { ElementInstance } from '../items/types';
import { taskOver } from '../tasks/guide';

/** What each room spends, from the bag and the home store. */
export const cheatGem = '欺诈宝石';
export const dissolvent = '溶解药水';
export const spring = '洗涤灵泉';
export const hammer = '神圣重锤';

const longestName = 5;
/** How much better the odds are than at the forge. */
const temperRate = 10;

export const renderCheat = () => openBench('cheat');
export const renderDissolutionRoom = () => openBench('dissolution-room');
export const renderWashingRoom = () => openBench('washing-room');
export const renderTemper = () => openBench('temper');

export const getRenamable = (): ElementInstance[] =>
  data.bag.filter((piece) => {
    const { isWeapon, isArmor, isMount, addWeight } = elementCfgs.row(piece.name);
    return (isWeapon || isArmor || isMount || addWeight) && !isSkillStone(piece);
  });

export const getWashable = (): ElementInstance[] =>
  getGear().filter(({ washing, level }) => !washing && level <= data.level);

/** Renames a piece, but for the ending that names its rune word. False if it keeps its old name. */
export function renameEquip(id: string, typed: string): boolean {
  const text = typed.trim();
  const piece = getBagItemById(id);
  if (!piece || !getNumByAll(cheatGem)) return false;
  if ([...text].length > longestName) {
    winMsg('名字不能超过5个字');
    return false;
  }
  const word = getRuneWordOf(piece);
  const ending = word ? `：${word.name}` : '';
  const showName = word ? (text.replace(ending, '') || piece.name) + ending : text;
  const name = getShowName({ name: piece.name, showName });
  if (!host.confirm(`是否确认将这件装备的名字改为[${name}]？`)) return false;
  reduceItemByAll(cheatGem);
  piece.showName = showName;
  save();
  return true;
}

/** Destroys the piece and gives back what was in its sockets. */
export function dissolveEquip(id: string): void {
  const piece = getBagItemById(id);
  if (!piece) return;
  if (!getNumByAll(dissolvent)) {
    refuse('溶解药水不足');
    return;
  }
  if (!host.confirm('是否确认溶解该装备？溶解后你的装备将被销毁')) return;
  reduceItemByAll(dissolvent);
  if (isWorn(piece)) takeOff(getSlot(piece));
  for (const inlay of piece.hole) if (inlay) addItem(inlay);
  reduceItemById(id);
  winMsg(`你溶解了${getShowName(piece)}，回收了所有镶嵌物`);
  save();
}

/** Brings the piece down to the lowest level of the playthrough; it never gets more sockets. */
export function washEquip(id: string): void {
  const piece = getBagItemById(id);
  if (!piece) return;
  if (!getNumByAll(spring)) {
    refuse('洗涤灵泉不足');
    return;
  }
  if (!host.confirm('是否确认洗涤该装备？')) return;
  reduceItemByAll(spring);
  piece.level = getMinLevel();
  piece.washing = true;
  winMsg(`你洗涤了${getShowName(piece)}`);
  save();
}

/** Hammers for the next tempering. */
export const getTemperCost = ({ temperNum }: ElementInstance): number => 2 ** temperNum;

function addTempering(piece: ElementInstance, sign: 1 | -1): void {
  const { atk = 0, def = 0, endurance = 0 } = piece.temperAttr ?? {};
  piece.atk += sign * atk;
  piece.def += sign * def;
  piece.endurance = (piece.endurance ?? 0) + sign * endurance;
  piece.maxEndurance = (piece.maxEndurance ?? 0) + sign * endurance;
}

function removeSoul(piece: ElementInstance): void {
  for (const attr of ['atk', 'def', 'hp', 'suck'] as const) piece[attr] -= piece.attachSoulAttrs?.[attr] ?? 0;
}

/** A new quality, with a prefix of it and a soul in place of those from before. */
function temper(piece: ElementInstance): void {
  addTempering(piece, -1);
  removeSoul(piece);
  const prefix = getFix(piece, temperRate);
  piece.temperFixName = prefix;
  piece.temperAttr = prefix ? { atk: 0, def: 0, endurance: 0, ...prefixs.get(prefix)!.attrs } : null;
  addTempering(piece, 1);
  // Durability that the last prefix lent may have been worn down already.
  piece.endurance = Math.max(piece.endurance ?? 0, 0);
  piece.maxEndurance = Math.max(piece.maxEndurance ?? 0, piece.endurance);
  equipAttachSoul(piece);
}

/** Whether a piece would lose what only an earlier playthrough gave: its soul, or a prefix for a higher level. */
function outgrows(piece: ElementInstance): boolean {
  if (piece.level >= getMinLevel()) return false;
  const affix = prefixs.get(piece.temperFixName ?? '');
  return piece.attachSoulAttrs !== null || (affix !== undefined && affix.level > getPrefixLevel(piece));
}

export function temperEquip(id: string): void {
  const piece = getBagItemById(id);
  if (!piece) return;
  const need = getTemperCost(piece);
  if (getNumByAll(hammer) < need) {
    refuse(`神圣重锤不足，需要${need}个神圣重锤`);
    return;
  }
  const risks = [
    losesSoul(piece) && '1周目没有附灵，锤炼后这件装备的附灵会消失',
    outgrows(piece) && '这件装备的等级太低，锤炼后得不到现在这么好的词缀和附灵',
  ].filter(Boolean);
  if (risks.length && !host.confirm(`${risks.join('；')}，确定锤炼吗？`)) return;
  reduceItemByAll(hammer, need);
  changePiece(piece, () => temper(piece));
  if (!raceRow().sparesEquipment) piece.temperNum++;
  winMsg(`锤炼完成，当前品质：${qualityAttr[piece.quality].name}`);
  taskOver('503');
  save();
}
