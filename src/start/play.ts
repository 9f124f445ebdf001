import { battleEnd } from '../battle/end';
import { getOwnAttrs } from '../battle/state';
import { initAttr } from '../character/attributes';
import { raceRow, unlockRace } from '../character/race';
import { warning } from '../character/vitals';
import { checkAchievement, keepAchievements } from '../codex/achievements';
import { gameDay } from '../core/calendar';
import { host } from '../core/host';
import { refuse, reportError, showLine } from '../core/messages';
import { conf, data, diff, inBattle, isLent, isRace, setConf, setData } from '../core/record';
import { close, open, redraw } from '../core/screen';
import { session } from '../core/session';
import { blankConf } from '../core/settings';
import { storageName } from '../core/slots';
import { save, saveConf, startSaving } from '../core/store';
import { elementCfgs, homeLevelFacility, monsterCfgs } from '../core/tables';
import { giveFestivalGift } from '../festivals/gift';
import { addItem, getBagItemById, weigh } from '../items/bag';
import { changeClothes, putOn, takeOff } from '../items/equip';
import { renderMonster } from '../monsters/scaling';
import { setSuperRace } from '../races/transcend';
import { initNpc } from '../residents/people';
import { initStock } from '../trade/stock';
import { renderMapElements } from '../world/cell';
import { remindOfTasks } from '../world/clock';
import { setShowMap } from '../world/grid';
import { blankRecord } from './blank';
import { debugBag } from './watchdog';

/** Runs a part of the start. If it fails, the player is told, and the half-loaded game is never written. */
export async function startGuard(work: () => void | Promise<void>): Promise<void> {
  try {
    await work();
  } catch (error) {
    session.isBug = true;
    session.damaged = true;
    stopStart();
    reportError(error);
  }
}

/** Gives the start up. Only the system window opens, where the slot can be restored, deleted or changed. */
export function stopStart(): void {
  if (!conf.savedName) setConf(blankConf());
  if (!data.version) setData(blankRecord());
  close('start-warning', 'loading');
  session.systemLock = false;
  open('system');
}

interface Start {
  /** Applies the published design of the race (超脱) to a character without one. */
  useSuper: boolean;
  /** Gives all spent attribute points back, for a record that had lost attributes. */
  respec: boolean;
}

/** How play begins, in its order. */
const steps: ((start: Start) => void)[] = [
  () => renderMonster(),
  alertMonsters,
  ({ useSuper }) => setSuperRace(useSuper),
  mendNegativeReduction,
  unlockAtStart,
  setRulesOfRace,
  setPaceOfNeeds,
  mendRecord,
  remindOfTasks,
  warnOfRubbish,

  initStock,
  initNpc,
  () => setShowMap(),
  () => renderMapElements(session.isInit),

  nameSlot,
  greet,
  mendAttributes,
  tellHowToSave,
  () => showLine(`当前难度：${diff}`),

  save,
  warning,
  unlockStored,
  dropUnknownItems,
  resumeBattle,
  letPlay,
];

/** Starts play with the loaded record. */
export const startGame = ({ useSuper = false, respec = false } = {}): Promise<void> =>
  startGuard(() => {
    for (const step of steps) step({ useSuper, respec });
  });

/** Hunger and water fall more slowly on the easiest difficulty. */
function setPaceOfNeeds(): void {
  if (diff === '新人难度') session.statusMin = 60;
}

function mendRecord(): void {
  data.forgeRecipes = data.forgeRecipes.filter((name) => elementCfgs.has(name));
  // An endless dungeon offers the first of them, and a festival's monster is gone with its festival.
  data.dungeonKilled = data.dungeonKilled.filter((name) => monsterCfgs.has(name));
  data.hp = Math.trunc(data.hp);
  data.reduceHart = Math.max(data.reduceHart, raceRow().ownReduction ?? data.reduceHart);
  if (data.showMythDay !== gameDay()) data.showMythDay = null;
}

function greet(): void {
  session.bodyLog = [...data.logs];
  if (host.isInSafari()) {
    showLine(
      '请点击Safari的“分享”，选择“添加到主屏幕”，以后从主屏幕打开游戏：网页7天没有打开，Safari就会删除它的存档。主屏幕上的游戏没有现在的进度，请先用“系统-操作-上传存档”导出存档，再到那里的“切换存档”中点一个空存档读取。',
    );
  }
  showLine(
    '欢迎新的踏荒人！点击右下角“系统”进入系统界面后，点击右上角“图鉴”可以查看游戏的各种机制和功能，尤其是《说明》部分，新手一定要看看！',
  );
}

function tellHowToSave(): void {
  if (data.dlcHandSave) {
    showLine('你开启了手动存档：只有点“保存”，或使用系统里的“安全退出”，进度才会保留。死亡会删除存档。');
    return;
  }
  showLine(
    '特别注意！！！！为了避免丢失进度，请勿在进行游戏时突然退出游戏，游戏为自动存档，2秒自动保存1次。避免方法：要退出游戏时，先放置3秒不做任何操作，无操作时不会存档。',
  );
  showLine('系统里有安全退出按钮，使用这个按钮退出绝对不会损坏存档');
}

function letPlay(): void {
  session.playing = true;
  startSaving();
  redraw();
  host.every(debugBag, 1000);
  // Time notes them, too, but gold may be spent, or the first world left, before any has passed.
  host.every(checkAchievement, 1000);
  void giveFestivalGift();
}

/** For the race 栖鸦, every monster may attack first, at any time of the day. */
function alertMonsters(): void {
  if (!isRace('栖鸦')) return;
  for (const monster of monsterCfgs.values()) Object.assign(monster, { atkTime: '全天', atkProb: 10 });
}

/** Sets a negative damage reduction to 0, and adds that of the worn pieces again. */
function mendNegativeReduction(): void {
  if (data.reduceHart >= 0) return;
  const worn = [data.weapon, data.armor];
  changeClothes(() => {
    takeOff('weapon');
    takeOff('armor');
    data.reduceHart = 0;
    for (const piece of worn) {
      const own = piece && getBagItemById(piece.id);
      if (own) putOn(own.isWeapon ? 'weapon' : 'armor', own);
    }
  });
}

function unlockAtStart(): void {
  if (isLent()) {
    keepAchievements();
    return;
  }
  if (data.level >= 60) unlockRace('戏命师', '恭喜你解锁戏命师种族！');
  if (data.edu?.over && data.eduOver) unlockRace('魅魔', '恭喜你解锁魅魔！');
  if (data.order > 1) unlockRace('蜥蜴人', '恭喜你解锁蜥蜴人种族！');
}

/** Challenge and tutorial races need food more often, flee less easily, and have neither 镶嵌物仓库 nor achievements. */
function setRulesOfRace(): void {
  if (data.race.challenge || isRace('教学种族')) {
    homeLevelFacility[0] = ['床', '仓库'];
    session.runSuccessRate = 30;
    session.statusMin = 10;
    session.noAchievement = true;
  }
  if (!data.hasSlmjhs && isRace('史莱姆') && conf.races.includes('神性史莱姆')) {
    addItem('史莱姆进化石');
    data.hasSlmjhs = true;
  }
}

function warnOfRubbish(): void {
  if (!conf.autoLostNoMsg) return;
  host.alert(
    '你打开了丢垃圾不提示功能，当被标注为垃圾的物品被自动丢弃时，将不会提示，如果你发现日志栏显示获得了某个物品，但是背包里没有，请检查是否该物品被标记为垃圾了。该提示在每次进入游戏时都会弹出，不想看见请关闭丢垃圾不提示功能，这真的是一个很容易被当成BUG的功能，但是有的玩家需要用，不然真的不想做',
  );
}

export function nameSlot(): void {
  const slot = storageName(conf.savedName);
  if (conf.saveListNames[slot] === data.race.name) return;
  conf.saveListNames[slot] = data.race.name;
  saveConf();
}

function mendAttributes({ respec }: Start): void {
  const overloaded = data.maxWeight < 0;
  if (!overloaded && !respec) return;
  initAttr();
  // The end of a battle would bring the old ones back.
  data.selfAttrs &&= getOwnAttrs(data);
  refuse(`发现你的${overloaded ? '负重为负数' : '最大饥饿值异常'}，自动为你洗点一次，请重新加点`);
}

/** Unlocks everything that lies in a store. */
function unlockStored(): void {
  for (const store of [
    data.world.home.store,
    ...data.worlds.map(({ home }) => home.store),
    conf.runesStore,
  ]) {
    for (const entry of store) Object.assign(entry, { isLock: false, lockNum: null });
  }
}

/** Removes items that no longer exist. Runs after `setSuperRace`, which adds stones to the table. */
function dropUnknownItems(): void {
  data.bag = data.bag.filter((entry) => elementCfgs.has(entry.name));
  weigh();
}

/** A battle whose enemy was lost ends, too: what it has changed about the player would stay for good. */
function resumeBattle(): void {
  if (inBattle() && monsterCfgs.has(data.battleMonster!.name)) open('battle');
  else battleEnd();
}
