/*
 * Defines the items tied to the Old Gods: small builders make the rows that share a pattern, and
 * the table at the end joins them with the single ones. A usable item has a `func` that changes
 * the record, tells the player and answers whether the piece is used up; refusals come before
 * anything is taken. The items form chains: a parchment may yield a ritual book, which teaches a
 * ritual, and the strange liquid may yield the blood that unlocks a race. Books and cores are
 * drawn by the beginning of their names, so these names are part of the logic.
 */
import { changePoints } from '../../character/level';
import { checkSuperRaceName, unlockRace } from '../../character/race';
import { addObjSan, reduceObjMaxSan, reduceObjSan } from '../../character/vitals';
import { grantSkill } from '../../core/builders';
import { getRandom, getRandoms } from '../../core/chance';
import { refuse, winMsg } from '../../core/messages';
import { conf, data } from '../../core/record';
import { save, saveExchange } from '../../core/store';
import { elementCfgs, type Rows } from '../../core/tables';
import { getFirstName } from '../../core/texts';
import { addItem, getNumByBag, reduceItem } from '../../items/bag';
import { decline, leadsTo, useAll } from '../../items/effects';
import type { ElementCfg, ElementInstance } from '../../items/types';
import { mayRise } from '../../races/awakening';
import { taskOver } from '../../tasks/guide';
import { ndx, verification } from '../checks';

type Row = Partial<ElementCfg>;

/** Pieces of 古神血液 that unlock the race 污染者. */
const bloodNeeded = 10;
/** Sanity that one crystal gives back. */
const sanPerCrystal = 5;

/**
 * This name and the next two only go into texts here, so changing one alters wording and no
 * lookup.
 */
const cthulhu = '旧日支配者·克苏鲁';
const azan = '古神·阿赞';
const nyarlat = '外神·尼亚尔拉托提普';

/** Worth neither gold nor void dust. */
const priceless: Row = { voidDust: 0, gold: 0 };
/**
 * `own` is spread last, so a row may override the defaults, as the scroll 心灵净化卷轴 does with quality
 * 2.
 */
const gift = (own: Row): Row => ({ canUse: true, quality: 4, ...priceless, ...own });

const coordinate = (god: string, plane: string): Row => ({
  canUse: true,
  quality: 2,
  voidDust: 0,
  text: `${god}的恩赐；使用后记录${plane}位面的坐标，可以从家里的传送门前往`,
  ...leadsTo(plane),
});

/** An item that creatures drop. `draw` are its attraction points at the altar. */
const trophy = (voidDust: number, draw: number): Row => ({ voidDust, gold: voidDust * 5, draw });

/**
 * The key must keep this beginning, by which `readParchment` finds the books. The ritual must be
 * named exactly as in the table of rituals, else `getLearnedRituals` leaves it out although the
 * save holds it.
 */
const book = (ritual: string): Rows<ElementCfg> => ({
  [`仪式书：${ritual}`]: gift({
    text: `解读古老的羊皮卷得到；使用后学会${ritual}，可以在家里的仪式台举行`,
    func: () => learnRitual(ritual),
  }),
});

const amulet = (god: string, power: string): Row => ({
  onlyOne: true,
  isAmulet: true,
  voidDust: 10_000,
  gold: 50_000,
  text: `带在背包中即可生效，同名护身符效果无法叠加；${power}；${god}的恩赐`,
});

const core = (power: string): Row => ({
  isInlay: true,
  endurance: null,
  text: `由神秘的远古核心得到；镶嵌在装备上，${power}`,
});
const fullEnchantment = (attr: string) => core(`附魔得到的${attr}总是最大值`);
const fullWarp = (attr: string) => core(`在扭曲熔炉祈祷得到的${attr}总是最大值`);

/**
 * The grants of all the skills are merged into a fresh object, so a mount can carry one skill or
 * several.
 */
const mount = (god: string, ...skills: string[]): Row => ({
  isMount: true,
  onlyOne: true,
  quality: 4,
  weight: 0,
  hp: 50_000,
  weightUp: 5000,
  spd: 200,
  voidDust: 200_000,
  gold: 1_000_000,
  skills: Object.assign({}, ...skills.map((skill) => grantSkill(skill))),
  text: `${god}的恩赐；它附带的技能只有${god}的信徒才能使用`,
});

const remains = (god: string): Row => ({
  ...priceless,
  quality: 4,
  text: `世界真实度100%时，由${god}掉落；在最终退路用来制造超维坐标`,
});

function learnRitual(ritual: string): boolean {
  const learned = data.cthulhuData.ritual;
  // Keeps the list free of duplicates, and a second book of the same ritual isn't spent.
  if (learned.includes(ritual)) return decline('你对这个仪式很熟悉');
  learned.push(ritual);
  winMsg(`你学会了：${ritual}`);
  return true;
}

function drinkBlood({ name }: ElementInstance): boolean {
  if (conf.races.includes('污染者')) return refuse('你已经解锁污染者种族！');
  if (getNumByBag(name) < bloodNeeded) return refuse('古神血液不足');
  // Takes nine of the ten; the tenth is the piece being used, which goes when the function answers
  // true.
  reduceItem(name, bloodNeeded - 1);
  return unlockRace('污染者', '恭喜你解锁了污染者种族！');
}

/** The less sanity the player has, the likelier he recognises the liquid. */
function tasteLiquid(): boolean {
  data.hp -= 1000;
  // Counted from 100 and not from the player's own maximum, so lost maximum sanity helps too. With
  // sanity and maximum both at 60 there are 4 reward dice, and the target is a fifth of
  // scholarship 40, which is 8. Below 5 points of scholarship the target is 0 and no number of
  // dice helps.
  const dice = Math.trunc((100 - data.san) / 10);
  if (verification({ diff: 5, dice })) {
    addItem('古神血液');
    winMsg('你辨认出了这是什么，获得1个古神血液');
  } else {
    changePoints(-1);
    winMsg('你不知道这是什么，你觉得自己受到了无法挽回的伤害');
  }
  return true;
}

function rebuildSoul(): boolean {
  for (const standing of Object.values(data.deitys)) Object.assign(standing, { godFavor: 0, belief: 0 });
  // `summon` is left as it is, so a god that has already come stays in its place. The states are
  // changed in place and not removed.
  for (const god of Object.values(data.cthulhuData.gods)) Object.assign(god, { belief: false, interest: 0 });
  winMsg(
    '你使用灵魂重构卷轴，你的灵魂本质已经发生了改变，克系神和至高神从未认真观察过你，所以他们都忘记了你是谁。',
  );
  return true;
}

/**
 * Reads the table at the time of use, not while this module loads, when the rows below don't exist
 * yet. The full beginning with its colon matters: 神秘的远古核心 doesn't start with 远古核心： and so can't
 * come out of itself.
 */
const namesThatBegin = (start: string) => [...elementCfgs.keys()].filter((name) => name.startsWith(start));

function readParchment(): boolean {
  // Rolled before the loss of sanity, which the player suffers whether he understands the text or
  // not.
  const isRead = verification();
  const lost = ndx(1, 10);
  reduceObjSan(lost);
  // Learned rituals aren't left out, so the player may get a book that `learnRitual` will then
  // decline.
  const found = isRead ? getRandom(namesThatBegin('仪式书：')) : undefined;
  if (found) {
    addItem(found);
    winMsg(`你解读了羊皮卷上的内容，这疯狂的知识让你降低了${lost}点理智，你获得了【${found}】`);
  } else winMsg(`你无法理解这个羊皮卷，但这疯狂的文字让你降低了${lost}点理智`);
  return true;
}

/** Turns crystals into sanity. Answers false, so that the scroll isn't used up. */
function clearMind(): boolean {
  const held = getNumByBag('神性结晶');
  if (!held) return refuse('神性结晶不足');
  if (data.san >= data.maxSan) return refuse('你不需要恢复理智');
  // Rounded up, so that a remainder also gets a crystal: 18 missing points ask for 4 crystals,
  // worth 20 points. A player who holds only 2 spends those and gets 10.
  const spent = Math.min(held, Math.ceil((data.maxSan - data.san) / sanPerCrystal));
  reduceItem('神性结晶', spent);
  addObjSan(spent * sanPerCrystal);
  winMsg(`你消耗了${spent}个神性结晶，恢复了${spent * sanPerCrystal}点理智`);
  // The crystals are gone although the answer is false, so the change is saved here.
  save();
  return false;
}

function openCores(piece: ElementInstance): boolean {
  // The same core may be drawn more than once. Counting first turns a draw of A, B, A into one
  // entry of 2 A and one of 1 B, both in the bag and in the message.
  const counts = new Map<string, number>();
  for (const name of getRandoms(namesThatBegin('远古核心：'), useAll(piece), true)) {
    counts.set(name, (counts.get(name) ?? 0) + 1);
  }
  for (const [name, count] of counts) addItem(name, count);
  winMsg(`你获得了：${[...counts].map(([name, count]) => `${name}*${count}`).join('、')}`);
  return true;
}

/** Transcends the character's base race, for all saves on this device. */
function transcend(): boolean {
  if (!mayRise('超脱之门')) return false;
  taskOver('605');
  const race = getFirstName(data.race.name);
  // Asked before the push, so that a race enters the list only once.
  if (checkSuperRaceName()) return refuse(`${race}已经超脱了`);
  // The list belongs to `conf` and not to `data`, which is why `saveExchange` follows and not
  // `save`.
  conf.superRaces.push(race);
  saveExchange();
  winMsg(`${race}已超脱！`);
  return true;
}

/** Items that come from the Old Gods and their creatures, or help against them. */
export const cthulhuItems: Rows<ElementCfg> = {
  '位面坐标：旧日族地': coordinate(cthulhu, '旧日'),
  '位面坐标：古神密室': coordinate(azan, '古神'),
  '位面坐标：外神星域': coordinate(nyarlat, '外神'),
  古神血液: {
    canUse: true,
    voidDust: 0,
    draw: 300,
    text: '从奇怪的液体中辨认得到；一次使用10个，解锁污染者种族。它一直是温的',
    func: drinkBlood,
  },
  奇怪的液体: {
    canUse: true,
    voidDust: 0,
    draw: 5,
    text: '灵感触动时发现；使用后生命值减少1000，并对克苏鲁学识进行一次极难检定，理智每失去10点增加1个奖励骰。成功得到古神血液，失败永久失去1点属性点',
    func: tasteLiquid,
  },
  干枯的触手: {
    voidDust: 2000,
    gold: 10_000,
    draw: 50,
    text: '灵感触动时发现；没有用处，但是很值钱。它好像比昨天长了一点',
  },

  妖鬼的心脏: trophy(50, 1),
  妖鬼的脑干: trophy(50, 1),
  深潜者的鳞片: trophy(100, 2),
  猩红的鳃: trophy(100, 2),
  深潜者的眼球: trophy(100, 2),
  蛇人之牙: trophy(150, 3),
  断掉的蛇尾: trophy(150, 3),
  巨大虫螯: trophy(200, 5),
  破碎甲壳: trophy(100, 2),
  魔虫胃袋: trophy(300, 5),
  巨噬虫卵: trophy(400, 6),
  锋利虫牙: trophy(400, 6),
  断开的口器: trophy(400, 6),
  月兽触手: trophy(450, 8),
  月兽的皮: trophy(450, 8),
  灵魂物质: trophy(450, 8),
  米戈的孢子: trophy(500, 10),
  米戈的翅膀: trophy(500, 10),
  古革的复爪: trophy(600, 12),
  古革的硬皮: trophy(600, 12),
  伊斯的螯: trophy(700, 15),
  伊斯根茎: trophy(700, 15),
  伊斯之花: trophy(700, 15),
  古老者之眼: trophy(800, 18),
  古老者之斧足: trophy(800, 18),
  廷达罗斯之牙: trophy(900, 20),
  廷达罗斯之爪: trophy(900, 20),
  蠕动的胡须: trophy(1000, 22),
  扭曲的心脏: trophy(1000, 25),
  脑瘤: trophy(1100, 28),
  星光之核: trophy(1200, 30),
  彩色云雾: trophy(1200, 30),

  旧印: {
    onlyOne: true,
    quality: 4,
    endurance: 1,
    voidDust: 10_000,
    gold: 50_000,
    draw: -1000,
    text: '克苏鲁学识达到50后，灵感触动时发现；带在背包中，怪物死亡时不会扭曲，灵感触动引来的怪物会等你先动手(需要装备武器)，面对克系神时也可以使用短程传送卷轴',
  },
  旧日笔记: {
    canUse: true,
    quality: 2,
    voidDust: 100,
    gold: 500,
    text: '灵感触动时发现，扭曲的怪物和克系生物也会掉落；使用后理智上限降低1到4点，克苏鲁学识随之增加。最后一页是你的字迹',
    func() {
      reduceObjMaxSan(ndx(1, 4));
      addObjSan(0);
      return true;
    },
  },
  灵魂重构卷轴: gift({
    text: '引导任务“错误的信仰”的奖励；使用后，水之女神和狩猎之神的神眷、信仰都变为0，所有克系神也不再记得你。已经降临的不会离开',
    func: rebuildSoul,
  }),
  古老的羊皮卷: gift({
    text: '灵感触动时发现；使用后理智减少1到10点，通过克苏鲁学识检定时得到一本仪式书',
    func: readParchment,
  }),
  ...book('克苏鲁的献祭仪式'),
  ...book('阿赞的献祭仪式'),
  ...book('尼亚尔拉托提普的献祭仪式'),
  ...book('克苏鲁的召唤仪式'),
  ...book('阿赞的召唤仪式'),
  ...book('尼亚尔拉托提普的召唤仪式'),
  心灵净化卷轴: gift({
    quality: 2,
    weight: 0,
    text: '在神殿购买；使用后消耗神性结晶恢复理智，每个恢复5点。卷轴不会消耗',
    func: clearMind,
  }),
  心灵洗涤泉水: gift({
    quality: 2,
    weight: 0,
    text: '在神殿购买；恢复50点理智',
    func() {
      // Unlike the scroll, the spring doesn't ask how much sanity is missing, so it is used up
      // even by a player who lacks little or nothing.
      addObjSan(50);
      winMsg('你恢复了50点理智');
      return true;
    },
  }),

  '护身符：大脑改造': amulet(cthulhu, '每回合结束时的理智检定至少按60计算'),
  '护身符：秩序真理': amulet(azan, '战斗中你攻击前和怪物行动后，清除你的所有负面状态'),
  '护身符：超越灵魂': amulet(nyarlat, '在战斗中死去时恢复所有生命值，每场战斗一次'),
  神秘的远古核心: {
    canUse: true,
    text: '克系神的恩赐；使用后，背包中的每一个都变成一种随机的远古核心',
    func: openCores,
  },
  '远古核心：附魔攻击': fullEnchantment('攻击'),
  '远古核心：附魔防御': fullEnchantment('防御'),
  '远古核心：附魔吸血': fullEnchantment('吸血'),
  '远古核心：附魔生命': fullEnchantment('生命'),
  '远古核心：扭曲攻击': fullWarp('攻击'),
  '远古核心：扭曲防御': fullWarp('防御'),
  '远古核心：扭曲吸血': fullWarp('吸血'),
  '远古核心：扭曲生命': fullWarp('生命'),
  '远古核心：扭曲减伤': core('在扭曲熔炉祈祷得到的每个减伤词条再增加1%，可以叠加'),
  '远古核心：扭曲耐久': fullWarp('耐久'),
  '远古核心：强效附魔': core('附魔时按高出30%的等级计算，可以叠加'),
  '远古核心：强效扭曲': core('在扭曲熔炉祈祷时多得到1个词条，可以叠加'),
  '坐骑：古神的仆从': mount(azan, '逆转思维', '心灵秩序'),
  '坐骑：外神的眷族': mount(nyarlat, '法则同步'),
  '坐骑：旧日的后裔': mount(cthulhu, '灵魂干扰'),

  克苏鲁的残躯: remains(cthulhu),
  阿赞的残躯: remains(azan),
  尼亚尔拉托提普的残躯: remains(nyarlat),
  真实神格: { fromMonster: true, elemental: { 极: 1 } },
  超维坐标: { fromMonster: true, elemental: { 极: 1 } },
  超脱之门: gift({
    weight: 0,
    text: '在最终退路制造；使用后你的种族将超脱，对所有存档有效。种族发生过变化的角色无法使用，除非变化来自“超维入侵”',
    func: transcend,
  }),
};
