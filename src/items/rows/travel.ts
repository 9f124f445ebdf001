import { initDate } from '../../core/dates';
import { host } from '../../core/host';
import { refuse, winMsg } from '../../core/messages';
import { data, diff } from '../../core/record';
import type { Rows } from '../../core/tables';
import { findTemple } from '../../deities/temples';
import { renderMonster } from '../../monsters/scaling';
import { bringTaskNpc } from '../../residents/people';
import { lookAgain } from '../../world/cell';
import { timeLapses } from '../../world/clock';
import type { Location } from '../../world/types';
import { getNumByBag, reduceItem } from '../bag';
import { decline, discoverPlane, useAll } from '../effects';
import type { ElementCfg } from '../types';

/** The home's portal leads to every plane whose coordinate was used. */
const coordinate = (plane: string, place = `${plane}位面`): Partial<ElementCfg> => ({
  canUse: true,
  quality: 2,
  text: `使用后记录${place}的坐标，可以从家里的传送门前往`,
  func: () => discoverPlane(plane, place),
});

export const planeCoordinates: Rows<ElementCfg> = {
  '位面坐标：深渊': { ...coordinate('深渊'), voidDust: 100, gold: 500 },
  '位面坐标：后院': { ...coordinate('后院'), voidDust: 100, gold: 500 },
  '位面坐标：宝石': { ...coordinate('宝石', '宝石晶脉'), voidDust: 100, gold: 500 },
  '位面坐标：粘液': { ...coordinate('粘液'), voidDust: 100, gold: 500 },
  '位面坐标：精英': { ...coordinate('精英'), voidDust: 0 },
  '位面坐标：传说': { ...coordinate('传说'), voidDust: 0 },
};

/** Tells the direction of a place, once a game: it works only in the first minute, and its use takes that minute. */
const sensor = (target: string, find: () => Location | null): Partial<ElementCfg> => ({
  canUse: true,
  weight: 0,
  voidDust: 0,
  gold: 0,
  text: `指出${target}的方向，消耗1个短程传送卷轴和1分钟；只能在扩展难度刚开局、还没有过去1分钟时使用，所以每次开局只能选用一种感应器`,
  func() {
    if (diff !== '扩展难度') return refuse('只能在扩展难度使用');
    if (data.date.getTime() !== initDate.getTime()) return refuse('只能在刚开局使用');
    if (!getNumByBag('短程传送卷轴')) return refuse('缺少短程传送卷轴');
    const place = find();
    if (!place) return false;
    const [x, y] = data.location;
    const [toX, toY] = place;
    if (toX === x && toY === y) return decline('？？？你想干什么？');
    const across = toX > x ? '东' : toX < x ? '西' : '';
    const along = toY > y ? '南' : toY < y ? '北' : '';
    winMsg(`${target}位于${across}${along}方`);
    reduceItem('短程传送卷轴');
    timeLapses(1);
    return true;
  },
});

export const specialItems: Rows<ElementCfg> = {
  飞升石: {
    canUse: true,
    quality: 4,
    weight: 0,
    voidDust: 0,
    gold: 0,
    text: '理智和理智上限恢复到100',
    func() {
      if (Math.min(data.san, data.maxSan) >= 100) return refuse('你不需要恢复理智');
      data.maxSan = 100;
      data.san = 100;
      return true;
    },
  },
  悬赏令: {
    canUse: true,
    quality: 4,
    weight: 0,
    voidDust: 0,
    gold: 0,
    text: '招来一名带着跑环任务的居民，任务会自动接受；不能在神界和副本中使用',
    func() {
      if (data.worldIndex >= 8) return refuse('不能在神界使用');
      if (data.inDungeon) return refuse('不能在副本中使用');
      bringTaskNpc();
      lookAgain();
      return true;
    },
  },
  后悔药: {
    canUse: true,
    quality: 4,
    weight: 0,
    voidDust: 0,
    gold: 0,
    text: '周目数-1，怪物随之降低90级，不能在1周目使用',
    func() {
      const { order } = data;
      if (order < 2) return refuse('不能在1周目使用');
      const question = `是否确认使用后悔药？你会回到${order - 1}周目，再次进入${order}周目需要新的贤者之石`;
      if (!host.confirm(question)) return false;
      data.order--;
      renderMonster(-1);
      winMsg('你使用了后悔药，周目数-1');
      lookAgain();
      return true;
    },
  },
  经验祝福: {
    canUse: true,
    quality: 4,
    weight: 0,
    voidDust: 0,
    gold: 0,
    text: '一次性使用背包中所有的经验祝福，每个永久增加50%经验加成',
    func(piece) {
      const gain = 50 * useAll(piece);
      data.expAddition += gain;
      winMsg(`你获得了${gain}%经验加成`);
      return true;
    },
  },
  幸运祝福: {
    canUse: true,
    quality: 4,
    weight: 0,
    voidDust: 0,
    gold: 0,
    text: '一次性使用背包中所有的幸运祝福，每个永久增加1点幸运',
    func(piece) {
      const gain = useAll(piece);
      data.luck += gain;
      winMsg(`你获得了${gain}幸运值`);
      return true;
    },
  },
  水之神殿感应器: sensor('水之女神神殿', () => findTemple('水之女神')),
  狩猎神殿感应器: sensor('狩猎之神神殿', () => findTemple('狩猎之神')),
  地图出口感应器: sensor('地图出口', () => data.nextPoint),
};
