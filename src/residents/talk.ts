import { mayFight, startBattle } from '../battle/start';
import { getPlayerCamp, tellFall } from '../character/camp';
import { randomNum } from '../core/chance';
import { host } from '../core/host';
import { addBattleLog, agrees, alertWin, msg } from '../core/messages';
import { data, inBattle, isRace } from '../core/record';
import { close, open } from '../core/screen';
import { save } from '../core/store';
import { npcCfg } from '../core/tables';
import { getLeastStrength } from '../monsters/residents';
import { taskOver } from '../tasks/guide';
import { getNpc, isSole, scroll } from './people';
import { isRunning } from './tasks';
import type { Npc } from './types';

const partner = { id: '' };

/** The resident to whom the player talks, while he is there. */
export const getPartner = () => getNpc(partner.id);

/** A tap on a resident. */
export function clickNpc(id: string): void {
  const npc = getNpc(id);
  if (npc && !mayBeSeen(npc)) return;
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

/** Share of his usual strength, in percent, from which an ambush on the highest maps kills one in three. */
const deadly = 150;

/** How likely he looks at the player's camp at a talk, in percent: the wings of an angel tell it to everybody. */
function getLookRate({ items, character, seeYouCamp }: Npc): number {
  if (isRace('天使')) return 100;
  return isRace('赏金猎人') || seeYouCamp || !items[scroll]
    ? 0
    : npcCfg.characters[character].useCampDetection;
}

/** A player whom he would hate is asked where a talk could cost him a task or his life, until a yes. */
function mayBeSeen(npc: Npc): boolean {
  const { name, camp, task } = npc;
  const isHated = camp === '邪恶' ? data.evil < 0 : data.evil > 0;
  if (!isHated || isSole(npc) || !getLookRate(npc)) return true;
  const strength = getLeastStrength();
  const losses = [
    camp === '善良' && strength >= deadly && `他的实力至少是平时的${strength}%`,
    isRunning(task) && `你会失去他委托的${task.isLoopTask ? '跑环任务' : '任务'}`,
  ].filter(Boolean);
  if (!losses.length) return true;
  const look = `${name}${isRace('天使') ? '' : '可能'}会看出你现在是${getPlayerCamp()}阵营`;
  const reaction = camp === '中立' ? '会离开' : '可能会攻击你';
  const question = `${[look, reaction, ...losses].join('，')}，是否仍要交谈？`;
  // Each good deed weakens him a little.
  return agrees(question, question.replace(`${strength}%`, ''));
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
function useScroll(npc: Npc): boolean {
  const { items } = npc;
  const rate = getLookRate(npc);
  if (!rate || randomNum() > rate) return false;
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
  const fall = tellFall();
  if (fall && inBattle()) addBattleLog(`如果杀死${name}，${fall}逃跑则不会`);
  save();
}

export function attackNpc(id: string): void {
  const npc = getNpc(id);
  if (!npc) return;
  const losses = [
    tellFall(),
    // Whoever has fought leaves the world.
    isRunning(npc.task) && '你会失去他委托的任务，',
    npc.evil < 0 && `你从他那里得到过${-npc.evil}点善良值，杀死他会得到双倍的邪恶值，`,
  ].filter(Boolean);
  const question = `是否确认主动发起攻击？${losses.join('')}你可能被他杀死，会变得更邪恶，他也会离开这张地图。详见图鉴-说明-居民战斗`;
  if (!mayFight(npc.profession, { id })) return;
  if (!host.confirm(question)) return;
  endTalk();
  startBattle(npc.profession, { isPlayerFirst: true, mustAtk: true, id });
  save();
}
