import { mayFight, startBattle } from '../battle/start';
import { randomNum } from '../core/chance';
import { host } from '../core/host';
import { alertWin, msg } from '../core/messages';
import { data, isRace } from '../core/record';
import { close, open } from '../core/screen';
import { save } from '../core/store';
import { npcCfg } from '../core/tables';
import { taskOver } from '../tasks/guide';
import { getNpc, isSole, scroll } from './people';
import type { Npc } from './types';

const partner = { id: '' };

/** The resident to whom the player talks, while he is there. */
export const getPartner = () => getNpc(partner.id);

/** A tap on a resident. */
export function clickNpc(id: string): void {
  taskOver('208');
  renderNpc(id);
}

/** A talk, unless the resident wants none. */
export function renderNpc(id: string): void {
  const npc = getNpc(id);
  endTalk();
  if (!npc || turnsAway(npc) || seesThrough(npc)) return;
  partner.id = id;
  open('npc-win');
}

export const endTalk = () => close('npc-task-win', 'npc-shop-win', 'camp-shop-win', 'npc-win');

/** Residents of whom each world has one talk only to players of their own camp. */
function turnsAway(npc: Npc): boolean {
  if (!isSole(npc)) return false;
  const { camp, hateText } = npcCfg.sole[npc.type];
  const isOther = camp === '善良' ? data.evil >= 0 : camp === '邪恶' && data.evil <= 0;
  if (isOther) alertWin(hateText);
  return isOther;
}

/** The resident may find out the player's camp, and leave or attack. True if that ends the talk. */
function seesThrough(npc: Npc): boolean {
  if (isRace('赏金猎人')) npc.seeYouCamp = true;
  if (!isRace('天使') && !useScroll(npc)) return false;
  npc.seeYouCamp = true;
  save();
  if (npc.camp === '中立') return leaves(npc);
  const hated = npc.camp === '善良' ? data.evil : -data.evil;
  if (randomNum() > hated) return false;
  npcAtkPlayer(npc);
  return true;
}

/** Whether the resident uses a scroll to see the player's camp, as long as he doesn't know it. */
function useScroll({ items, character, seeYouCamp }: Npc): boolean {
  if (seeYouCamp || !items[scroll]) return false;
  if (randomNum() > npcCfg.characters[character].useCampDetection) return false;
  items[scroll]--;
  if (!items[scroll]) delete items[scroll];
  return true;
}

/** A neutral resident leaves the world if the player is evil. */
function leaves({ id, name }: Npc): boolean {
  if (data.evil <= 0) return false;
  data.world.npcs = data.world.npcs!.filter((npc) => npc.id !== id);
  alertWin(`${name}发现你是邪恶阵营的存在，于是离开了`);
  return true;
}

export function npcAtkPlayer({ id, name, profession }: Npc): void {
  endTalk();
  msg(`你被${name}攻击了`);
  startBattle(profession, { mustAtk: true, id });
  save();
}

export function attackNpc(id: string): void {
  const npc = getNpc(id);
  if (!npc || !mayFight(npc.profession, { id })) return;
  const question = '是否确认主动发起攻击？可能造成极其严重的后果，请确保你已经熟读图鉴-说明-居民战斗';
  if (!host.confirm(question)) return;
  endTalk();
  startBattle(npc.profession, { isPlayerFirst: true, mustAtk: true, id });
  save();
}
