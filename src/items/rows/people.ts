/*
 * Rows of items that act on residents, camps and the companion, with the handlers too long to sit
 * inline. A handler reads and changes the shared record `data`, shows its message, and returns
 * true when the use goes through or the result of `refuse` when it does not. Uses that change what
 * stands on the current cell end by redrawing it.
 */
import { createEduRole } from '../../companion/companion';
import { getRandom } from '../../core/chance';
import { refuse, winMsg } from '../../core/messages';
import { data } from '../../core/record';
import type { Rows } from '../../core/tables';
import { bringTaskNpc, emptyWorld, residentsHere } from '../../residents/people';
import { addGold } from '../../trade/gold';
import { lookAgain, renderMapElements } from '../../world/cell';
import { addItem } from '../bag';
import type { ElementCfg, ElementInstance } from '../types';

/**
 * Gold and items are independent, so a pouch may hold both, one or neither. With 50 gold and two
 * of one item, both messages are joined by a comma. An empty pouch still returns true and only
 * reports that nothing was inside.
 */
function openPouch({ hasGold, hasItems }: ElementInstance): boolean {
  const found: string[] = [];
  if (hasGold) {
    addGold(hasGold);
    found.push(`你在这个口袋里发现了${hasGold}金币`);
  }
  const items = Object.entries(hasItems ?? {});
  if (items.length) {
    for (const [name, num] of items) addItem(name, num);
    found.push(`你在这个口袋里发现了[${items.map(([name, num]) => `${name}*${num}`).join('，')}]`);
  }
  winMsg(found.join('，') || '这个口袋里什么也没有');
  return true;
}

/** Shows a random resident of the opposite camp on the map. */
function senseEnemy(): true {
  // A positive `evil` looks for 善良 and a negative one for 邪恶. Zero is neutral and gives an empty
  // list, so nothing is marked, yet the use still counts.
  const camp = data.evil > 0 ? '善良' : '邪恶';
  const enemies = data.evil ? (data.world.npcs ?? []).filter((npc) => npc.camp === camp) : [];
  const found = getRandom(enemies);
  if (found) found.showMapLocation = true;
  return true;
}

/**
 * Both refusals come before any change: a companion already present blocks the use, and so does
 * `eduOver` once it is set. The map is drawn after `data.edu` is filled so that it can take the
 * new companion into account.
 */
function summonCompanion(): boolean {
  if (data.edu) return refuse('你无法使用这件物品');
  if (data.eduOver) return refuse('创世神已经收回了遗失的人性，这个印记已经不会再有效果了');
  data.edu = createEduRole();
  winMsg('似乎有什么事情发生了，又似乎什么也没发生');
  renderMapElements();
  return true;
}

/** What has to do with residents and their camps, and with the companion. */
export const peopleItems: Rows<ElementCfg> = {
  悬赏令: {
    canUse: true,
    quality: 4,
    weight: 0,
    voidDust: 0,
    gold: 0,
    text: '招来一名带着跑环任务的居民，任务会自动接受；不能在神界和副本中使用',
    func() {
      if (data.worldIndex >= emptyWorld) return refuse('不能在神界使用');
      if (data.inDungeon) return refuse('不能在副本中使用');
      bringTaskNpc();
      lookAgain();
      return true;
    },
  },
  敌对感知卷轴: {
    canUse: true,
    voidDust: 0,
    gold: 0,
    text: '在地图上显示一名与你阵营敌对的居民；中立阵营没有敌人，使用也会消耗',
    func: senseEnemy,
  },
  阵营检测卷轴: {
    canUse: true,
    voidDust: 0,
    gold: 1000,
    text: '看清当前位置所有居民的阵营',
    func() {
      // The flag is set on the resident itself, so the cell has to be looked at again afterwards
      // for the camps to appear.
      for (const npc of residentsHere()) npc.showCamp = true;
      lookAgain();
      return true;
    },
  },
  我既是正义: {
    canUse: true,
    onlyOne: true,
    quality: 3,
    voidDust: 0,
    gold: 0,
    text: '洗去过往的善与恶，阵营变为中立',
    func() {
      data.evil = 0;
      return true;
    },
  },
  神恩口袋: {
    canUse: true,
    onlyOne: true,
    quality: 3,
    weight: 10,
    voidDust: 0,
    gold: 0,
    text: '居民留下的口袋，打开后获得里面的金币和物品',
    func: openPouch,
  },
  神秘印记: {
    canUse: true,
    quality: 4,
    weight: 10,
    voidDust: 0,
    gold: 0,
    text: '不知是谁留下的印记，使用后也许会有人来到你的家',
    func: summonCompanion,
  },
};
