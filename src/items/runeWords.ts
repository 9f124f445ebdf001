import { host } from '../core/host';
import { refuse, winMsg } from '../core/messages';
import { save } from '../core/store';
import { elementCfgs, runeWord } from '../core/tables';
import { taskOver } from '../tasks/guide';
import { getBagItemById, getNumByBag, reduceItem, reduceItemById } from './bag';
import { getGear, openBench } from './bench';
import { changePiece, getSlot, isWorn, takeOff } from './equip';
import { createPiece, getAtk, getHp } from './piece';
import type { ElementInstance, InlayValues, RuneWord } from './types';

/** Socket → the inlay that the player has chosen for it, before it is set. */
export type Preview = (string | null)[];

export const renderInlay = () => openBench('inlay');

const isFull = ({ hole }: ElementInstance) => hole.every(Boolean);
const isEmpty = ({ hole }: ElementInstance) => !hole.some(Boolean);

/**
 * The rune word that a piece carries. Both its shown name and its sockets have to match, since players may name
 * their pieces as they like.
 */
export const getRuneWordOf = ({ showName, hole }: ElementInstance): RuneWord | undefined =>
  [...runeWord.values()].find(
    ({ name, runes }) => showName?.endsWith(name) && runes.every((rune, socket) => hole[socket] === rune),
  );

/** What a word gives, a line for each value. */
export function getRuneWordText(key: string): string[] {
  const { hp, atk, def, suck, noWear, endurance } = runeWord.get(key)!;
  return [
    hp ? `HP+${hp}` : '',
    atk ? `攻击：${atk}` : '',
    def ? `防御：${def}` : '',
    suck ? `吸血：${suck}%` : '',
    noWear ? '永不磨损' : '',
    endurance && endurance > 1 ? `耐久度+${endurance}` : '',
  ].filter(Boolean);
}

function addValues(piece: ElementInstance, values: InlayValues, sign: 1 | -1 = 1): void {
  for (const attr of ['hp', 'atk', 'def', 'suck'] as const) piece[attr] += sign * (values[attr] ?? 0);
  if (values.noWear) piece.noWear = true;
  const endurance = values.endurance ?? 0;
  if (endurance <= 1) return;
  piece.endurance = (piece.endurance ?? 0) + sign * endurance;
  piece.maxEndurance = (piece.maxEndurance ?? 0) + sign * endurance;
}

/** What the inlay of that name gives, added to the piece. */
function addAttr(piece: ElementInstance, name: string): void {
  const inlay = createPiece({ name });
  const { def, suck, noWear, endurance, atkTags } = inlay;
  addValues(piece, { hp: getHp(inlay), atk: getAtk(inlay), def, suck, noWear, endurance });
  if (atkTags.length) piece.atkTags = [...piece.atkTags, ...atkTags];
}

/** What a word gives, added to the piece, which bears its name from now on. */
function addRuneWordAttr(piece: ElementInstance, key: string): void {
  const word = runeWord.get(key)!;
  addValues(piece, word);
  piece.showName = `${piece.name}：${word.name}`;
}

export const getInlayable = (): ElementInstance[] => getGear().filter(({ hole }) => hole.length);

/** How many of an inlay the bag holds besides those in the preview. */
export const getCanUseNum = (name: string, preview: Preview): number =>
  getNumByBag(name) - preview.filter((inlay) => inlay === name).length;

/** Words that the chosen piece has the sockets for; without one, all. */
export const getRuneWords = (piece?: ElementInstance): [string, RuneWord][] =>
  [...runeWord].filter(([, { runes }]) => !piece || runes.length === piece.hole.length);

export const checkHasAllRunes = (piece: ElementInstance, { runes }: RuneWord): boolean =>
  isEmpty(piece) && runes.every((rune) => getCanUseNum(rune, runes) >= 0);

const getTags = (names: Preview) =>
  names.flatMap((name) => (name ? elementCfgs.row(name).atkTags.map(({ tag }) => tag) : []));

/** Whether a piece would get two gems against the same monster tag, which isn't allowed. */
function isTagTwice(piece: ElementInstance, names: string[]): boolean {
  const taken = new Set(getTags(piece.hole));
  return names.some((name) => {
    const tags = getTags([name]);
    const isTaken = tags.some((tag) => taken.has(tag));
    for (const tag of tags) taken.add(tag);
    return isTaken;
  });
}

/** Sets the inlays. A piece of plain quality whose runes now spell a word gets the word's values instead of theirs. */
function setInlays(piece: ElementInstance, preview: Preview): void {
  const before = piece.hole.filter((inlay) => inlay !== null);
  const hadWord = getRuneWordOf(piece);
  const added: string[] = [];
  preview.forEach((name, socket) => {
    if (!name) return;
    piece.hole[socket] = name;
    reduceItem(name);
    piece.level = Math.max(piece.level, elementCfgs.row(name).level);
    added.push(name);
  });
  const key = piece.hole.join('');
  if (isFull(piece) && !piece.quality && runeWord.has(key) && !hadWord) {
    for (const name of before) addValues(piece, elementCfgs.row(name), -1);
    addRuneWordAttr(piece, key);
  } else for (const name of added) addAttr(piece, name);
}

/** Puts what the preview shows into the sockets; answers whether it did. */
export function inlayEquip(id: string, preview: Preview): boolean {
  const piece = getBagItemById(id);
  if (!piece) return refuse('未选择装备');
  const names = preview.filter((name) => name !== null);
  const isPossible = preview.every(
    (name, socket) => !name || (piece.hole[socket] === null && getCanUseNum(name, preview) >= 0),
  );
  if (!names.length || !isPossible) return refuse('未选择新的镶嵌物');
  const level = Math.max(...names.map((name) => elementCfgs.row(name).level));
  const question = `镶嵌物等级高于装备等级，镶嵌后装备等级将变为${level}级，玩家无法装备比自己等级高的装备，是否确认镶嵌？`;
  if (level > piece.level && !host.confirm(question)) return false;
  if (isTagTwice(piece, names)) {
    winMsg('一件装备上不能镶嵌多个针对同一个怪物标签的宝石');
    return false;
  }
  changePiece(piece, () => setInlays(piece, preview));
  save();
  taskOver('308');
  winMsg('镶嵌成功');
  return true;
}

/** The pieces that lie in the rune circle: the word goes from the old one to the new one. */
export const runeCircle = { old: '', new: '' };

export function renderRuneCircle(): void {
  Object.assign(runeCircle, { old: '', new: '' });
  openBench('rune-circle');
}

/** Plain pieces with a word that fills their sockets, and those with nothing in them. */
export const getCirclePieces = (): ElementInstance[] =>
  getGear().filter((piece) => {
    if (piece.quality || piece.hole.length < 2) return false;
    const word = getRuneWordOf(piece);
    return word ? word.runes.length === piece.hole.length : isEmpty(piece);
  });

export function selectRuneCircleEquip(piece: ElementInstance): void {
  runeCircle[getRuneWordOf(piece) ? 'old' : 'new'] = piece.id;
}

const transferQuestion =
  '符文之语转移会摧毁原本的装备，且被转移的装备如果等级低于已有符文之语的装备，会强行被拉高到原装备相同等级（不论符文等级），是否确认转移？';

/** Moves a rune word to a fresh piece; the old one is lost with everything else that it was. */
export function transferRuneWord(): void {
  const old = getBagItemById(runeCircle.old);
  const fresh = getBagItemById(runeCircle.new);
  const word = old && getRuneWordOf(old);
  if (!word || !fresh || !isEmpty(fresh)) {
    refuse('请选择参与转移的装备');
    return;
  }
  if (old.hole.length !== fresh.hole.length) {
    refuse('两件装备孔数不一致');
    return;
  }
  if (!host.confirm(transferQuestion)) return;
  if (isWorn(old)) takeOff(getSlot(old));
  changePiece(fresh, () => {
    fresh.hole = [...old.hole];
    addRuneWordAttr(fresh, word.runes.join(''));
    fresh.level = Math.max(fresh.level, old.level);
  });
  reduceItemById(old.id);
  Object.assign(runeCircle, { old: '', new: '' });
  winMsg('符文之语已转移');
  save();
}
