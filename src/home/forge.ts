import { raceRow } from '../character/race';
import { randomNum } from '../core/chance';
import { host } from '../core/host';
import { leaveNoticed, winMsg } from '../core/messages';
import { data } from '../core/record';
import { open } from '../core/screen';
import { session } from '../core/session';
import { save } from '../core/store';
import { elementCfgs, forgeRecipes } from '../core/tables';
import { getBagItemById, getNumByBag, reduceItemByAll, weigh } from '../items/bag';
import { getGear, openBench } from '../items/bench';
import { isWorn } from '../items/equip';
import { append } from '../items/list';
import { canPay } from '../items/pay';
import { createPiece, getShowName } from '../items/piece';
import { getEquipQuality, isAlwaysTop, qualityAddForgeExp, rewardSmith } from '../items/quality';
import type { ElementInstance, RecipeCfg } from '../items/types';
import { taskOver } from '../tasks/guide';

/** The spread of what the forge makes, in percent, before amulets. */
export const forgeSpread = 20;
const equipAttrFloatNum = () => forgeSpread - (getNumByBag('护身符：铁匠') ? 5 : 0);

export const forgeTabs = ['锻造', '重铸'] as const;
/** What the forge window shows. */
export const forge = { tab: '锻造' as (typeof forgeTabs)[number] };

/** Qualities that can be destroyed as soon as they are forged; the fifth never is. */
export const destroyable = ['0', '1', '2', '3'];

/** The best blueprints first; the record keeps that order. */
function sortBlueprints(): void {
  data.forgeRecipes.sort((a, b) => elementCfgs.row(b).level - elementCfgs.row(a).level);
}

export function renderForgeList(): void {
  sortBlueprints();
  forge.tab = '锻造';
  open('forge');
}

export function renderForgeReset(): void {
  forge.tab = '重铸';
  openBench('forge');
}

/** What forging takes in this playthrough; nothing for what can't be forged. */
export function getForgeBill(name: string): RecipeCfg['items'] | null {
  const recipe = forgeRecipes.get(name);
  if (!recipe) return null;
  return Object.fromEntries(Object.entries(recipe.items).map(([item, num]) => [item, num * data.order]));
}

export function canForge(name: string): boolean {
  const bill = getForgeBill(name);
  return bill !== null && (raceRow().forgesFromNothing || canPay(bill));
}

export function changeAutoDestroyEquip(quality: string): void {
  const isOn = (one: string) => data.autoDestroyEquip.includes(one) !== (one === quality);
  data.autoDestroyEquip = destroyable.filter(isOn);
  save();
}

const floated = ['atk', 'def', 'suck', 'hp'] as const;
/** The key of the top rolls in a count of pieces by quality. */
const topRolls = '99';

function countTopRoll({ name }: ElementInstance): void {
  const counts = data.forgeCount[name];
  const isByQuality = typeof counts === 'object';
  const record = (isByQuality ? counts : data.forgeCount) as Record<string, number>;
  const key = isByQuality ? topRolls : `${name}-jp`;
  if (!record[key]) rewardSmith(`极品的${name}`);
  record[key] = (record[key] ?? 0) + 1;
}

/** Varies each attribute of a new piece by chance; the highest in all of them makes a top roll. */
export function equipAttrFloat(piece: ElementInstance): void {
  const most = 100 + equipAttrFloatNum();
  const least = 100 - equipAttrFloatNum();
  const isLucky = data.usedXyjz || isAlwaysTop(piece);
  data.usedXyjz = false;
  const from = isLucky ? most : (session.festival?.leastFloat ?? least);

  const attrs = floated.filter((attr) => piece[attr]);
  const rates = attrs.map(() => randomNum(from, most));
  piece.floatNum = Object.fromEntries(attrs.map((attr, i) => [attr, rates[i]]));
  attrs.forEach((attr, i) => {
    piece[attr] = Math.trunc(piece[attr] * (rates[i] / 100));
  });
  const isTop = rates.every((rate) => rate === most);
  if (isTop) {
    piece.jp = true;
    for (const attr of attrs) piece[attr] += piece.level * (attr === 'hp' ? 10 : 1);
    countTopRoll(piece);
  }
  if (attrs.length < 3) return;
  if (isTop && !isLucky) data.isOuHuang = true;
  if (rates.every((rate) => rate === least)) data.isFeiQiu = true;
}

/** Pays for a new piece and makes it, with quality, sockets and soul; answers the experience for it. */
function smelt(name: string): [ElementInstance, gain: number] {
  // Missing materials cost nothing: only a race that forges from nothing gets here without them.
  for (const [item, num] of Object.entries(getForgeBill(name)!)) reduceItemByAll(item, num);
  const piece = getEquipQuality(createPiece({ name }));
  const gain = qualityAddForgeExp[piece.quality];
  data.forgeExp += gain;
  return [piece, gain];
}

function describe(piece: ElementInstance): string {
  const sockets = piece.hole.length ? `{${piece.hole.length}}` : '';
  const soul = piece.attachSoulAttrs ? `【附灵：${piece.attachSoulAttrs.name}】` : '';
  return `[${getShowName(piece)}]${sockets}${soul}`;
}

export function forgeItem(name: string): void {
  if (!data.forgeRecipes.includes(name) || !canForge(name)) return;
  const [piece, gain] = smelt(name);
  const isDestroyed = data.autoDestroyEquip.includes(String(piece.quality));
  if (!isDestroyed) {
    equipAttrFloat(piece);
    append(data.bag, piece);
    weigh();
  }
  winMsg(`${isDestroyed ? '【已自动销毁】' : ''}锻造获得${describe(piece)}，锻造熟练度+${gain}`);
  taskOver('305');
  save();
}

/** Which good pieces are reforged only after a question; all of them whenever the page opens. */
export const forge2Menu = { 神话提醒: true, 极品提醒: true, '6孔底材提醒': true };

export const getReforgeable = (): ElementInstance[] => getGear().filter((piece) => !isWorn(piece));

function isSure(piece: ElementInstance): boolean {
  const { quality, hole, jp } = piece;
  const questions: [boolean, string][] = [
    [forge2Menu.神话提醒 && quality === 4, '这是一件神话品质的装备，确定重铸吗？'],
    [forge2Menu['6孔底材提醒'] && !quality && hole.length === 6, '这是一件6孔的底材，确定重铸吗？'],
    [hole.some(Boolean), '这件装备已经镶嵌过物品了，确定重铸吗？'],
    [forge2Menu.极品提醒 && jp, '这是一件极品装备，确定重铸吗？'],
  ];
  return questions.every(([isAsked, question]) => !isAsked || host.confirm(question));
}

/** Forges a piece anew. It keeps its id, and so its place in the bag and in the sets, and nothing else. */
export function reforgeEquip(id: string): void {
  const piece = getBagItemById(id);
  if (!piece || isWorn(piece) || !canForge(piece.name) || !isSure(piece)) return;
  const before = describe(piece);
  const [fresh, gain] = smelt(piece.name);
  equipAttrFloat(fresh);
  // What the last message says of the piece no longer holds.
  leaveNoticed();
  winMsg(`你重铸了${before}，当前装备变为${describe(fresh)}，锻造熟练度+${gain}`);
  for (const field of Object.keys(piece)) delete (piece as unknown as Record<string, unknown>)[field];
  Object.assign(piece, fresh, { id });
  weigh();
  taskOver('305');
  save();
}
