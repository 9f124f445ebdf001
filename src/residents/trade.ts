import { refuse, winMsg } from '../core/messages';
import { data } from '../core/record';
import { open } from '../core/screen';
import { save } from '../core/store';
import { elementCfgs, npcCfg } from '../core/tables';
import { addItem, getBagItemById, reduceItemById } from '../items/bag';
import { canLose } from '../items/locks';
import type { ElementInstance } from '../items/types';
import { addGold } from '../trade/gold';
import { getNpc, isSole } from './people';
import type { Npc } from './types';

/** What residents take and give, as shares of an item's worth. */
const sellRate = 0.8;
const buyRate = 0.25;
/** Sold by every camp shop under the rule set of the fate months. */
const fateGood: [string, number] = ['命运干扰', 20];

export const getPrice = (name: string) => Math.max(Math.trunc(elementCfgs.row(name).gold * sellRate), 1);
/** What a resident pays; 0 for what nobody wants. */
export const getOffer = ({ name }: ElementInstance) => Math.trunc(elementCfgs.row(name).gold * buyRate);

const canSell = (piece: ElementInstance) => canLose(piece) && getOffer(piece) > 0;
export const getSellable = () => data.bag.filter(canSell);

/** As many as there are and as the purse allows; 0 when it doesn't pay for one. */
const countDeal = (wanted: number, there: number, purse: number, price: number) =>
  Math.min(wanted, there, Math.max(Math.trunc(purse / price), 0));

export function renderNpcShop(id: string): void {
  const npc = getNpc(id);
  if (npc) open(isSole(npc) ? 'camp-shop-win' : 'npc-shop-win');
}

export function buyNpcItem(id: string, name: string, wanted: number): void {
  const npc = getNpc(id);
  if (!npc?.items[name]) return;
  const price = getPrice(name);
  const num = countDeal(wanted, npc.items[name], data.gold, price);
  if (!num) return void refuse('金币不足');
  addGold(-price * num);
  addItem(name, num);
  npc.gold += price * num;
  npc.items[name] -= num;
  if (!npc.items[name]) delete npc.items[name];
  finishDeal(`你向${npc.name}购买了${name}*${num}`);
}

export function sellNpcItem(id: string, pieceId: string, wanted: number): void {
  const npc = getNpc(id);
  const piece = getBagItemById(pieceId);
  if (!npc || !piece || !canSell(piece)) return;
  const price = getOffer(piece);
  const num = countDeal(wanted, piece.quantity, npc.gold, price);
  if (!num) return void refuse(`${npc.name}的金币不足`);
  npc.gold -= price * num;
  reduceItemById(pieceId, num);
  addGold(price * num);
  finishDeal(`你向${npc.name}出售了${piece.name}*${num}`);
}

function finishDeal(text: string): void {
  winMsg(text);
  save();
}

/** What a resident of whom each world has one sells for camp points: good → price. */
export function getCampGoods({ type }: Npc): [name: string, price: number][] {
  const goods = Object.entries(npcCfg.sole[type].shop);
  return data.dlcFateMonth ? [...goods, fateGood] : goods;
}

export const getCampPoints = () => Math.abs(data.evil);

export function buyCampItem(id: string, name: string, wanted: number): void {
  const npc = getNpc(id);
  const price = npc && getCampGoods(npc).find(([good]) => good === name)?.[1];
  if (!price) return;
  const num = countDeal(wanted, wanted, getCampPoints(), price);
  if (!num) return void refuse('阵营点不足');
  const cost = price * num;
  const camp = data.evil < 0 ? '善良' : '邪恶';
  data.evil -= Math.sign(data.evil) * cost;
  addItem(name, num);
  finishDeal(`你花费了${cost}${camp}阵营点数，购买了${name}*${num}`);
}
