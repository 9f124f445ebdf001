/*
 * Holds a broad set of usable items, from scrolls and vouchers to revival marks, with the
 * functions that carry out the longer effects. Their func returns true when the item is to be
 * spent and false when it stays in the bag, so checks and questions come before changes. Some rows
 * also have whyNever, which gives the reason that bars their use or a falsy value if there is
 * none. Functions that cost game time ask mayPass first and let the time pass after the change.
 */
import { qyjz } from '../../battle/worldBoss';
import { initAttr } from '../../character/attributes';
import { createRace, unlockRace } from '../../character/race';
import { createEduRole } from '../../companion/companion';
import { drawFateMonth, gameDay, tellFateMonth } from '../../core/calendar';
import { getRandom, randomNum } from '../../core/chance';
import { host } from '../../core/host';
import { addBattleLog, msg, refuse, says, winMsg } from '../../core/messages';
import { data, diff, getMinLevel, isRace } from '../../core/record';
import { close, open } from '../../core/screen';
import { mapConfig, type Rows, races } from '../../core/tables';
import { mayReplaceMark, setReviveMark, whyNoMark } from '../../death/revival';
import { deityBack } from '../../deities/worship';
import { openStore } from '../../home/storage';
import { isCthulhuGod } from '../../oldgods/checks';
import { changeCost, openRebirth, whyNoAwakening } from '../../races/awakening';
import { setSuperRace } from '../../races/transcend';
import { residentsHere } from '../../residents/people';
import { hasErrands } from '../../residents/tasks';
import { taskOver } from '../../tasks/guide';
import { addGold } from '../../trade/gold';
import { lookAgain, renderMapElements } from '../../world/cell';
import { timeLapses } from '../../world/clock';
import { mayPass } from '../../world/forecast';
import { mapNum, randomLocation, setShowMap } from '../../world/grid';
import { arrivalMin, changeMap, dazaibian, mayEnter, tellMyths, toWorld } from '../../world/travel';
import { addItem, getNumByBag, reduceItemById } from '../bag';
import { decline, leaveBattle, teleport, useAll } from '../effects';
import { takeOff } from '../equip';
import { isSkillStone } from '../piece';
import type { ElementCfg, ElementInstance } from '../types';

/** Points that no re-spec takes away again. */
function givePoints(points: number): true {
  // The two fields move in opposite directions by the same amount: 3 points turn attrPoint 2 into
  // 5 and consumePoint 0 into -3. A positive consumePoint stands for lost points, which bearCross
  // mends. The constant true lets callers return this call directly.
  data.attrPoint += points;
  data.consumePoint -= points;
  return true;
}

/**
 * Both unlocks happen before any check, so a refused use still leaves the races unlocked. The
 * refusals run from the playthrough to an existing mark, the current race and the general reason
 * against marks; only then is the player asked.
 */
function bindSoul(race: '亡灵族' | '巫妖'): boolean {
  unlockRace('亡灵族', '恭喜你解锁了亡灵族！');
  unlockRace(race, `恭喜你解锁了${race}！`);
  if (data.order > 1) return refuse('该物品只能在1周目使用。');
  if (data.bind) return refuse('你已经设置了复活标记了。');
  if (isRace('亡灵族', '巫妖', '机械族')) return refuse('亡灵族、巫妖和机械族无法设置灵魂标记。');
  // whyNoMark returns the reason as text, or something falsy when marks work.
  const reason = whyNoMark();
  if (reason) return refuse(reason);
  const fate = `死亡后你会变为1级${race}，失去背包里的所有物品，${changeCost}`;
  if (!host.confirm(`严重警告！${fate}。是否确认使用？`)) return false;
  setReviveMark(race);
  winMsg('设置灵魂标记成功！');
  return true;
}

/** Sets the revival mark of the gods. If it is set already, gives back a lost attribute point instead. */
function bearCross(): boolean {
  // The cross has two uses, and this reason chooses between them. Where marks work and this one is
  // not set, the cross sets it; otherwise it mends a lost point, if there is one.
  const reason = whyNoMark();
  if (data.bind?.race !== '神力庇佑' && !reason) {
    if (!mayReplaceMark('神力庇佑')) return false;
    setReviveMark('神力庇佑');
    winMsg('重生十字章使用成功，你受到了神力的庇护！');
    return true;
  }
  // Nothing to mend and no mark to set. The answer is the reason marks do not work, or, if there
  // is none, that the protection is already there.
  if (data.consumePoint <= 0)
    return decline(reason || '你已有神力的庇护，且身上没有暗伤，不需要使用重生十字章');
  // The words about existing protection are left out when a reason exists, because then the cross
  // mends without the mark being set.
  winMsg(
    `重生十字章使用成功，${reason ? '' : '你已有神力的庇护，'}神力恢复了你的暗伤，你获得1点额外属性点！`,
  );
  // With consumePoint at 2 this leaves 1 and adds one free point, so another cross would work once
  // more.
  return givePoints(1);
}

/**
 * Only the exact race name 亡灵族 passes. All changes wait for the player's yes; race, level and
 * experience are replaced before initAttr works out the attributes anew.
 */
function becomeLich(): boolean {
  if (data.race.name !== '亡灵族') return refuse('只有亡灵族能转化为巫妖');
  const question = `是否确认使用巫妖生态研究笔记？你会变为${getMinLevel()}级巫妖，经验清零，${changeCost}`;
  if (!host.confirm(question)) return false;
  data.race = createRace('巫妖');
  data.exp = 0;
  // The lowest level of the current playthrough, the same number that the question announced.
  data.level = getMinLevel();
  // The new lich also gets the starting items of that race, in addition to what is in the bag.
  for (const { name, num } of races.row('巫妖').initItems) addItem(name, num);
  setSuperRace(false, true);
  initAttr();
  winMsg('恭喜你通过自己的研究转化成了巫妖！');
  data.changeRace = true;
  // The result is ignored, since the change counts whether or not the race was unlocked before.
  unlockRace('巫妖', '恭喜你解锁了巫妖！');
  return true;
}

/**
 * What is inside is stored on the pouch instance itself. Gold and items are independent, and each
 * part found adds a phrase to one joint message. A pouch with neither is spent as well.
 */
function openPouch({ hasGold, hasItems }: ElementInstance): boolean {
  const found: string[] = [];
  if (hasGold) {
    addGold(hasGold);
    found.push(`你在这个口袋里发现了${hasGold}金币`);
  }
  // A pouch without hasItems is treated as an empty object, so no items are listed and the block
  // below is skipped.
  const items = Object.entries(hasItems ?? {});
  if (items.length) {
    for (const [name, num] of items) addItem(name, num);
    // Two kinds of item, A twice and B once, read as [A*2，B*1].
    found.push(`你在这个口袋里发现了[${items.map(([name, num]) => `${name}*${num}`).join('，')}]`);
  }
  winMsg(found.join('，') || '这个口袋里什么也没有');
  return true;
}

/** Destroys the worn weapon and armour and gives their inlays back. */
function dissolve(): boolean {
  // Keeps the potion when both slots are empty; with one slot filled it goes on and skips the
  // other.
  if (!data.weapon && !data.armor) return decline('你没有装备武器和护甲');
  if (!host.confirm('是否确认使用溶解药水？使用后你装备的武器和护甲将被销毁')) return false;
  for (const slot of ['weapon', 'armor'] as const) {
    // Taken before takeOff clears the slot, because the holes and the id are read afterwards.
    const piece = data[slot];
    if (!piece) continue;
    takeOff(slot);
    // Falsy entries are empty sockets and give nothing back.
    for (const inlay of piece.hole) if (inlay) addItem(inlay);
    reduceItemById(piece.id);
  }
  return true;
}

/** Refuses a scroll where the world has no residents yet. In a dungeon it is used up, though nobody lives there. */
const hasResidents = () => Boolean(data.world.npcs || data.inDungeon) || refuse('这个世界没有居民');

/** Shows a random resident of the opposite camp on the map. */
function senseEnemy(): boolean {
  if (!hasResidents()) return false;
  // A positive evil means the player is on the evil side and looks for 善良, a negative one looks
  // for 邪恶. At 0 the next line leaves the list empty.
  const camp = data.evil > 0 ? '善良' : '邪恶';
  // npcs can be missing in a dungeon, where hasResidents lets the scroll through, hence the empty
  // fallback.
  const enemies = data.evil ? (data.world.npcs ?? []).filter((npc) => npc.camp === camp) : [];
  const found = getRandom(enemies);
  // An empty list yields no resident; the scroll is spent all the same.
  if (found) found.showMapLocation = true;
  return true;
}

function summonCompanion(): boolean {
  // There can be one companion at a time, and eduOver ends the matter for good: both cases keep
  // the mark in the bag.
  if (data.edu) return refuse('你无法使用这件物品');
  if (data.eduOver) return refuse('创世神已经收回了遗失的人性，这个印记已经不会再有效果了');
  data.edu = createEduRole();
  winMsg('似乎有什么事情发生了，又似乎什么也没发生');
  // Redraws the map elements so that a newcomer in data.edu can appear without a further step.
  renderMapElements();
  return true;
}

/** Game minutes that it takes to move the home, and to remake the world. */
const moveMin = 60;
const changeMin = 30;

function moveHome(): boolean {
  if (data.inDungeon) return refuse('在副本中不可使用');
  if (!data.world.home.location.length) return refuse('你还没有家');
  // The question comes first and the forecast second; either one can stop the move before anything
  // has changed.
  if (!host.confirm('是否确认把家搬到这里？') || !mayPass(moveMin)) return false;
  // Spread into a new array, so that the home and the player do not share one position.
  data.world.home.location = [...data.location];
  winMsg('你搬家了！');
  timeLapses(moveMin);
  return true;
}

function goHome(): boolean {
  // 5 chances in 100, drawn before the home is checked. The mishap keeps the scroll and unlocks
  // 地球人.
  if (randomNum() <= 5) {
    winMsg('遭遇时空乱流，回城失败');
    unlockRace('地球人', '恭喜你解锁了地球人！');
    return false;
  }
  const { location } = data.world.home;
  if (!location.length) return decline('当前地图还没有安家');
  teleport(location);
  return true;
}

function goToTemple(deity: string): boolean {
  // Completes the guide's task even if deityBack then returns false.
  taskOver('209');
  return deityBack(deity);
}

function goToNextWorld(): boolean {
  if (data.inDungeon) return refuse('在副本中不可使用');
  if (!data.nextPoint) return decline('已经是最后一个地图了');
  // toWorld performs the journey and so stands last; the two questions before it change nothing if
  // one of them fails.
  if (!mayEnter(data.worldIndex + 1) || !mayPass(arrivalMin) || !toWorld(data.worldIndex + 1)) return false;
  winMsg(`你前往了${data.world.name}`);
  return true;
}

function showExit(): boolean {
  // Two signs of the last map: no exit point, or an index that has reached mapNum - 1.
  if (!data.nextPoint || data.worldIndex >= mapNum - 1) return refuse('没有下一个地图了');
  winMsg(`下一个地图的入口在坐标：${data.nextPoint}`);
  setShowMap(data.nextPoint);
  return true;
}

/** For the rest of the day the map shows the myth monsters that roam. */
function huntMyths(): boolean {
  // The stored day is compared for equality, so the effect ends by itself when gameDay() moves on
  // and needs no clearing. A second use on the same day is turned down.
  if (data.showMythDay === gameDay()) return decline('今天你正在追猎。');
  data.showMythDay = gameDay();
  tellMyths();
  return true;
}

function readTreasureMaps(piece: ElementInstance): boolean {
  // The count is fixed before the loop, and one treasure is placed for each map used.
  const count = useAll(piece);
  for (let i = 0; i < count; i++) {
    // The upper bound is included, so with 3 worlds the index is 0, 1 or 2. data.worlds thus
    // limits treasures to maps the player has been to.
    const map = randomNum(0, data.worlds.length - 1);
    // The list for a map is made with its first treasure; later ones are added to it, as several
    // can fall on the same map.
    data.treasureMaps[map] ??= [];
    data.treasureMaps[map].push({ map, mapName: data.maps[map].name, location: randomLocation() });
  }
  winMsg(`你获得了${count}个宝藏的坐标`);
  return true;
}

/**
 * Shared frame for remaking the world: nothing is remade unless the time may pass, and the time
 * passes in the world that results. The caller supplies the remaking itself.
 */
function remakeWorld(remake: () => void): boolean {
  if (!mayPass(changeMin)) return false;
  remake();
  timeLapses(changeMin);
  winMsg('整个世界都发生了变化');
  return true;
}

/** The residents of a remade world are others. */
const tellErrandLoss = (): string => (hasErrands(data.world) ? '你接受的居民任务都会失去' : '');

function resetWorld(): boolean {
  if (data.inDungeon) return refuse('不能在副本中使用');
  // A no stops the chain, and false keeps the item. Otherwise the result of remakeWorld decides.
  return host.confirm(`是否确认要重置当前地图？${tellErrandLoss()}`) && remakeWorld(dazaibian);
}

/** Another map takes the place of this one, with the myth monsters that roam there. */
function takeOtherPath(): boolean {
  if (data.inDungeon) return refuse('不能在副本中使用');
  // mapConfig lists the maps that can stand at this index; at least one must have another name
  // than the present one, or there is nothing to change to.
  if (!mapConfig[data.worldIndex].some((map) => map.name !== data.world.name))
    return refuse('没有其他道路了');
  if (!host.confirm(`是否确认要使用折返的心？${tellErrandLoss()}`)) return false;
  return remakeWorld(() => {
    // Must come first, because the monster names below are read from the map that now stands at
    // worldIndex.
    changeMap();
    // Builds fresh entries from the names, with a random place and today's day; a deathTime of
    // null marks them as alive.
    data.world.mythMonster = data.maps[data.worldIndex].mythMonster.map((name) => ({
      name,
      location: randomLocation(),
      day: gameDay(),
      deathTime: null,
    }));
  });
}

function openStoreFromAfar(): boolean {
  if (data.inDungeon) return refuse('在副本中不可打开仓库');
  // An empty location means no home on this map, and so no store to open.
  if (!data.world.home.location.length) return decline('当前地图还没有安家');
  openStore();
  close('item-use-win');
  return true;
}

function slipAway(): boolean {
  // Carrying the 旧印 is enough here, as this function does not take it from the bag.
  if (isCthulhuGod() && !getNumByBag('旧印')) {
    return refuse('你无法逃脱克系神的注视，除非你拥有旧印。');
  }
  if (!host.confirm('是否确认使用短程传送卷轴？')) return false;
  msg('你脱离了战斗');
  leaveBattle();
  return true;
}

/** Scrolls, vouchers, marks and rewards: nearly all of them one of a kind. */
export const usables: Rows<ElementCfg> = {
  火把: {
    onlyOne: true,
    endurance: 20,
    weight: 5,
    voidDust: 10,
    gold: 50,
    text: '放在背包中照亮黑暗；开启黑暗侵蚀时，每小时消耗1点耐久',
  },
  DLC体验券: {
    canUse: true,
    weight: 10,
    voidDust: 0,
    gold: 0,
    text: '使用后可以在系统的DLC页面开启各种规则，扩展难度不可使用。请在1周目、10级之前使用，之后只能开关自动打怪',
    // Gives the first reason that applies, or a falsy value when the voucher may be used. The func
    // below repeats neither test.
    whyNever: () =>
      diff === '扩展难度' ? '扩展难度不可使用该物品' : data.dlcExperience && '你已经使用过该物品',
    func() {
      data.dlcExperience = true;
      return true;
    },
  },
  超级转生卷轴: {
    canUse: true,
    quality: 4,
    weight: 0,
    voidDust: 0,
    gold: 0,
    text: '选择一个已解锁的种族，从1级重新开始，保留背包中的物品；只能在1周目使用，挑战种族无法使用',
    // The playthrough is tested first, so a challenge race beyond the first playthrough hears
    // about the playthrough. func itself does not test again.
    whyNever: () => (data.order > 1 ? '该物品只能在1周目使用' : data.race.challenge && '挑战种族无法使用'),
    func() {
      // The window takes the scroll when a race is chosen.
      openRebirth({ byScroll: true });
      // Makes way for the rebirth window; the false that follows leaves the scroll unspent at this
      // point.
      close('item-use-win');
      return false;
    },
  },
  命运干扰: {
    canUse: true,
    weight: 10,
    voidDust: 0,
    gold: 0,
    text: '重新抽取本月的主题；需要开启命运之月，主题才会生效',
    func() {
      // Drawn first, so that tellFateMonth speaks of the new theme and not the old one.
      drawFateMonth();
      tellFateMonth();
      return true;
    },
  },
  装备保养油: {
    quality: 2,
    voidDust: 1000,
    gold: 5000,
    text: '在虚空修复器中保养装备，使修复的花费恢复到最初',
  },
  宓兰香精: { elemental: { 极: 10000 }, voidDust: 10, gold: 50, text: '蕴含极多的极元素，用于元素实验室' },
  敌对感知卷轴: {
    canUse: true,
    voidDust: 0,
    gold: 0,
    text: '在地图上显示一名与你阵营敌对的居民；中立阵营没有敌人，使用也会消耗',
    func: senseEnemy,
  },
  一次性烹饪锅: {
    canUse: true,
    weight: 10,
    voidDust: 0,
    gold: 0,
    text: '随时随地使用一次厨房',
    func() {
      open('kitchen');
      return true;
    },
  },
  神恩烹饪锅: {
    canUse: true,
    onlyOne: true,
    weight: 10,
    saveOrder: true,
    voidDust: 0,
    gold: 0,
    text: '随时随地使用厨房，不会消耗',
    func() {
      open('kitchen');
      // Since the pan stays in the bag, the use window is closed here by hand.
      close('item-use-win');
      return false;
    },
  },
  阵营检测卷轴: {
    canUse: true,
    voidDust: 0,
    gold: 1000,
    text: '看清当前位置所有居民的阵营',
    func() {
      // Passes in a dungeon too, where the loop below then marks whoever residentsHere returns.
      if (!hasResidents()) return false;
      for (const npc of residentsHere()) npc.showCamp = true;
      // Looks at the cell again, so that the camps just revealed are shown.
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
      // 0 is the neutral camp, so there would be nothing to wash away and the item is kept.
      if (!data.evil) return refuse('你已经是中立阵营');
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
  欺诈宝石: {
    quality: 4,
    weight: 0,
    voidDust: 0,
    gold: 0,
    text: '放在背包或仓库中，家里会出现欺诈工作台；每次给装备改名消耗1个',
  },
  幸运卷轴: {
    canUse: true,
    onlyOne: true,
    quality: 4,
    voidDust: 0,
    gold: 0,
    text: '使用后，下一件锻造的装备所有属性都取浮动的最大值',
    func() {
      // The flag does not add up: a second scroll would be wasted while the first still waits for
      // a forging.
      if (data.usedXyjz) return refuse('你已经使用过幸运卷轴了');
      data.usedXyjz = true;
      return true;
    },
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
  观察之眼: {
    voidDust: 0,
    gold: 0,
    text: '放在背包中，战斗时可以看到双方的攻击力、防御力和吸血',
    // Direct use is turned away with a message; the row also has no canUse.
    func: () => refuse('此物品已经不需要使用了'),
  },
  神话诅咒: {
    canUse: true,
    quality: 4,
    voidDust: 0,
    gold: 0,
    text: '使用后，在副本外战斗的下一个怪物会受到神话诅咒：HP变为5倍，攻击和防御翻倍；它自己的每种掉落物多掉5个，并掉落1个神话之力；逃跑后诅咒消失',
    func() {
      // One curse can wait at a time, so a second item is refused rather than lost.
      if (data.mythCurse) return refuse('你已经使用过神话诅咒了');
      data.mythCurse = true;
      winMsg('诅咒降临！！！！');
      return true;
    },
  },
  神恩赐福: {
    canUse: true,
    quality: 4,
    voidDust: 50000,
    gold: 10000,
    text: '一次性使用背包中所有的神恩赐福，每个永久获得1点属性点',
    // The whole stack becomes points at one point a piece, and givePoints returns the true that
    // spends the item.
    func: (piece) => givePoints(useAll(piece)),
  },
  神话之力: {
    canUse: true,
    quality: 4,
    voidDust: 50000,
    gold: 10000,
    text: '一次性使用背包中所有的神话之力，每个永久获得3点属性点，新人难度为10点',
    // Three pieces give 9 points, or 30 on 新人难度.
    func: (piece) => givePoints(useAll(piece) * (diff === '新人难度' ? 10 : 3)),
  },
  牵引卷轴: {
    canUse: true,
    quality: 3,
    voidDust: 0,
    gold: 0,
    text: '召唤当前地图的世界BOSS，立即开始战斗',
    // Wrapped in an arrow so that the used piece is not passed on as an argument; the result of
    // qyjz decides whether the scroll is spent.
    func: () => qyjz(),
  },
  世界庇佑: {
    canUse: true,
    voidDust: 0,
    text: '设置复活标记：死亡时消耗3点属性点原地复活，被世界BOSS杀死则不消耗；挑战种族会失去一切。新人难度和简单难度不用它也会复活，失去的属性点更少',
    whyNever: whyNoMark,
    func() {
      // Having this very mark is tested before mayReplaceMark, which is meant for giving up a
      // different one.
      if (data.bind?.race === '世界庇佑') return decline('你已经准备好窃取世界之力了');
      if (!mayReplaceMark('世界庇佑')) return false;
      setReviveMark('世界庇佑');
      winMsg('世界庇佑使用成功，你已经准备好窃取世界之力了！');
      return true;
    },
  },
  时光砂砾: {
    canUse: true,
    quality: 4,
    voidDust: 0,
    gold: 0,
    text: '等级回到当前周目的最低等级，经验清零，洗点，并脱下武器和护甲',
    func() {
      if (!host.confirm(`是否确认使用时光砂砾？你会变为${getMinLevel()}级，经验清零`)) return false;
      takeOff('weapon');
      takeOff('armor');
      // Level and experience are reset before initAttr, which has to work from the new level. The
      // race stays as it is.
      data.level = getMinLevel();
      data.exp = 0;
      initAttr();
      return true;
    },
  },
  洗涤灵泉: {
    canUse: true,
    quality: 4,
    voidDust: 0,
    gold: 0,
    text: '将已装备的武器和护甲的等级洗为当前周目的最低等级，其他属性不变；洗涤过的装备无法再打孔',
    func() {
      const level = getMinLevel();
      // Leaves out empty slots and pieces already at or below the lowest level. With a lowest
      // level of 1, a level 40 weapon is washed and level 1 armour is left as it was, still open
      // to punching.
      const unwashed = [data.weapon, data.armor].filter((piece) => piece && piece.level > level);
      if (!unwashed.length) return decline('你没有装备需要洗涤的武器和护甲');
      if (!host.confirm('是否确认使用洗涤灵泉？洗涤后的武器和护甲无法再打孔')) return false;
      // The filter has removed the empty slots, but the type does not show it, hence the
      // exclamation mark.
      for (const piece of unwashed) Object.assign(piece!, { level, washing: true });
      return true;
    },
  },
  溶解药水: {
    canUse: true,
    quality: 2,
    voidDust: 0,
    gold: 0,
    text: '溶解已装备的武器和护甲，取回其中所有的镶嵌物，装备会被销毁',
    func: dissolve,
  },
  大灾变: {
    canUse: true,
    quality: 4,
    voidDust: 0,
    gold: 0,
    text: '重新生成当前地图，保留家、探索过的位置和神话怪；神殿和出口会换位置，居民全部换人，你做的标记会消失；不能在副本中使用',
    func: resetWorld,
  },
  折返的心: {
    canUse: true,
    quality: 4,
    voidDust: 0,
    gold: 0,
    text: '走上另一条路，将当前地图换成同阶的另一张地图，居民全部换人，你做的标记会消失；不能在副本中使用',
    func: takeOtherPath,
  },
  武器固化卷轴: {
    canUse: true,
    quality: 4,
    voidDust: 0,
    gold: 0,
    text: '使已装备的武器永不磨损，对技能石无效',
    func() {
      if (!data.weapon) return decline('你没有装备武器');
      // A skill stone can sit in the weapon slot, so an occupied slot alone is not enough.
      if (isSkillStone(data.weapon)) return refuse('技能石不能固化');
      // Keeps a second scroll from being spent on a weapon that has the flag already.
      if (data.weapon.noWear) return refuse('你的武器已经永不磨损');
      data.weapon.noWear = true;
      return true;
    },
  },
  护甲固化卷轴: {
    canUse: true,
    quality: 4,
    voidDust: 0,
    gold: 0,
    text: '使已装备的护甲永不磨损',
    func() {
      if (!data.armor) return decline('你没有装备护甲');
      // The same guard as for the weapon; no test for skill stones is made for armour.
      if (data.armor.noWear) return refuse('你的护甲已经永不磨损');
      data.armor.noWear = true;
      return true;
    },
  },
  耐磨珠宝: {
    isInlay: true,
    endurance: 1000,
    quality: 2,
    voidDust: 1000,
    gold: 5000,
    text: '从宝藏中挖到的珠宝，可以在镶嵌台镶嵌到有孔的装备里',
  },
  锻造笔记: {
    canUse: true,
    quality: 2,
    voidDust: 1000,
    gold: 5000,
    text: '一次性使用背包中所有的锻造笔记，每本获得1000点锻造熟练度',
    func(piece) {
      // Four notes used together add 4000 to forgeExp.
      data.forgeExp += 1000 * useAll(piece);
      return true;
    },
  },
  藏宝图: {
    canUse: true,
    quality: 2,
    voidDust: 0,
    gold: 0,
    text: '一次性使用背包中所有的藏宝图，每张标出一处宝藏，宝藏在你去过的地图中',
    func: readTreasureMaps,
  },
  成就礼包: {
    canUse: true,
    quality: 4,
    weight: 0,
    voidDust: 1000,
    text: '成就奖励在成就页面领取',
    func() {
      says(
        '成就页面已经美化，现在可以直接在成就页面领取成就奖励了，怕老玩家不知道，所以这个礼包暂且留着，过几个版本再删除',
      );
      // Nothing is handed out here, so the package stays in the bag.
      return false;
    },
  },
  种族周目点数券: {
    canUse: true,
    quality: 4,
    weight: 0,
    voidDust: 1000,
    text: '一次性使用背包中所有的点数券，每张获得1点种族周目点数，用于种族周目商店，进入下一周目前请花完',
    func(piece) {
      // Counted once and kept, because the sum is needed for both the points and the message.
      const count = useAll(piece);
      data.orderPoint += count;
      winMsg(`获得${count}种族周目点数`);
      return true;
    },
  },
  水晶球: {
    canUse: true,
    quality: 4,
    weight: 0,
    voidDust: 0,
    text: '告诉你下一个地图的入口坐标，并在地图上标出',
    func: showExit,
  },
  五龙魂: { voidDust: 0, text: '五条龙的灵魂合而为一，制造材料' },
  五彩石: { voidDust: 0, text: '五色宝石合而为一，制造材料' },
  小型传送阵: {
    quality: 2,
    voidDust: 1000,
    gold: 5000,
    text: '放在背包中，可以在地图上传送到探索过的位置，每次消耗1个',
  },
  回城卷轴: {
    canUse: true,
    quality: 2,
    voidDust: 1000,
    gold: 5000,
    text: '立即回到当前地图的家，有5%概率遭遇时空乱流而失败',
    func: goHome,
  },
  水之女神回城卷: {
    canUse: true,
    quality: 2,
    text: '立即前往当前地图的水之女神神殿',
    func: () => goToTemple('水之女神'),
  },
  狩猎之神回城卷: {
    canUse: true,
    quality: 2,
    text: '立即前往当前地图的狩猎之神神殿',
    func: () => goToTemple('狩猎之神'),
  },
  虚空行走: {
    canUse: true,
    quality: 4,
    voidDust: 0,
    gold: 0,
    text: '踏过虚空，立即前往下一个地图',
    func: goToNextWorld,
  },
  时空粉尘: { voidDust: 10, gold: 50, text: '时空的细屑，制造材料；用传送门去其他地图的家时，每次消耗1个' },
  时空碎片: { voidDust: 100, gold: 500, text: '时空的碎片，制造材料；用传送门进入副本时，每次消耗1个' },
  灵魂威慑: {
    isWeapon: true,
    onlyOne: true,
    quality: 3,
    endurance: 50,
    weight: 5,
    voidDust: 50,
    gold: 500,
    text: '装备后主动攻击怪物，如果你的防御力不低于它攻击力的1.2倍，且你的攻击力*1.2高于它的防御力，则不战而胜，护甲照常磨损；固化后依然会磨损',
  },
  变异核心: { weight: 0, voidDust: 3, gold: 50, text: '自动转化为变异点，用于附魔装备' },
  灵魂追猎: {
    canUse: true,
    voidDust: 1000,
    gold: 1000,
    text: '显示当前地图所有存活的神话怪的位置，持续到当天结束',
    func: huntMyths,
  },
  次元钥匙: {
    canUse: true,
    voidDust: 1000,
    gold: 5000,
    text: '随时随地打开一次当前地图的家中仓库，不能在副本中使用',
    func: openStoreFromAfar,
  },
  次元信标: {
    canUse: true,
    voidDust: 1000,
    gold: 5000,
    text: '将当前地图的家搬到你所在的位置，需要1小时，不能在副本中使用',
    func: moveHome,
  },
  短程传送卷轴: {
    battleUse: true,
    voidDust: 1000,
    gold: 5000,
    text: '立即脱离战斗；面对克系神时需要拥有旧印',
    func: slipAway,
  },
  先生的外套: {
    battleUse: true,
    battleCanUseNum: 1,
    voidDust: 1000,
    gold: 5000,
    text: '本场战斗增加20%减伤，每场战斗只能使用一次',
    func() {
      // Adds to the present reduction instead of replacing it, so 0.2 on top of 0.2 makes 0.4. The
      // row allows one use per battle.
      data.reduceHart += 0.2;
      addBattleLog('使用了先生的外套，增加20%减伤');
      return true;
    },
  },
  '灵魂标记：亡灵族': {
    canUse: true,
    voidDust: 1000,
    gold: 1000,
    text: '设置复活标记：死亡后在标记处以1级亡灵族重生，背包中的所有物品都会消失；只能在1周目使用，亡灵族、巫妖和机械族无法使用',
    func: () => bindSoul('亡灵族'),
  },
  '灵魂标记：巫妖': {
    canUse: true,
    voidDust: 1000,
    gold: 1000,
    text: '设置复活标记：死亡后在标记处以1级巫妖重生，背包中的所有物品都会消失；只能在1周目使用，亡灵族、巫妖和机械族无法使用',
    func: () => bindSoul('巫妖'),
  },
  神格: { voidDust: 100000, gold: 500000, text: '神灵的本源，制造材料' },
  巫妖生态研究笔记: {
    canUse: true,
    quality: 4,
    voidDust: 1000,
    gold: 5000,
    text: '只有亡灵族可以使用，使用后变为巫妖，等级回到当前周目的最低等级，此后无法登神，也无法超脱',
    func: becomeLich,
  },
  重生十字章: {
    canUse: true,
    voidDust: 40000,
    gold: 200000,
    text: '设置复活标记：死亡时受到神力庇佑，原地复活；已有神力庇佑时，改为恢复1点因暗伤失去的属性点',
    func: bearCross,
  },
  天赋神晶: {
    voidDust: 10000,
    gold: 50000,
    text: '在天赋祭坛制造各种族的觉醒道具',
    whyNever: whyNoAwakening,
  },
  潮湿的爆炸物: {
    canUse: true,
    voidDust: 1000,
    gold: 1000,
    text: '使用后解锁地精种族',
    func() {
      // The return value is not looked at, so the item is spent even if 地精 was unlocked before.
      unlockRace('地精', '恭喜你解锁了地精！');
      return true;
    },
  },
};

/**
 * A gift version of a jewel, kept in a table of its own. endurance is null and noWear is set, so
 * it carries no durability to count down.
 */
export const laterJewel: Rows<ElementCfg> = {
  '永恒珠宝(赠)': {
    isInlay: true,
    endurance: null,
    noWear: true,
    text: '成就奖励，不能放入镶嵌物仓库；可以在镶嵌台镶嵌到有孔的装备里',
  },
};
