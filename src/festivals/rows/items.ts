/*
 * Defines the items that festivals bring, as rows built by small factories for plants, dumplings,
 * rings and dream cards. A use function either does its work and returns true, or ends with refuse
 * before anything is spent; the rings return false even on success, which keeps them. Effects
 * limited to one use a battle set a mark on the current enemy or carry battleCanUseNum, while
 * gains of the player go into data. Items used all at once call useAll and take its result as the
 * number of pieces spent.
 */
import { startBattle } from '../../battle/start';
import { enemyName, renderBattlePage } from '../../battle/state';
import { getStatuNum, hasStatus } from '../../battle/status';
import { battleWin, battleWinMin } from '../../battle/win';
import { lacksBody } from '../../character/race';
import { drop, getBatchItem, grantSkill } from '../../core/builders';
import { getRandom, randomNum } from '../../core/chance';
import { addBattleLog, refuse, winMsg } from '../../core/messages';
import { data, inBattle } from '../../core/record';
import { save } from '../../core/store';
import { monsterCfgs, type Rows } from '../../core/tables';
import { addItem, getNumByBag, reduceItem, reduceItemByStore } from '../../items/bag';
import { heal, useAll } from '../../items/effects';
import { getHeld } from '../../items/pay';
import type { ElementCfg, ElementInstance } from '../../items/types';
import { chance, enemy } from '../../monsters/casting';
import type { MonsterType } from '../../monsters/types';
import { afflict, gain, strike } from '../../skills/shared';
import { mayPass } from '../../world/forecast';
import { couplet } from '../shop';

/**
 * One object shared by many rows; a row that needs more spreads it and adds its fields, as 汤圆
 * does.
 */
const own = { text: '节日活动专属物品' };
const worthless = { weight: 0, voidDust: 0, gold: 0 };

/**
 * row comes last, so a resource can replace the text or the permission to gather.
 */
const resource = (row: Partial<ElementCfg>): Partial<ElementCfg> => ({
  canGather: true,
  text: '节日活动专属资源',
  ...row,
});
const bush = (item: string) =>
  resource({ mopUp: true, time: 2, num: 3, day: 3, getItem: [drop(item, 1, 3)] });
/** A tree that gives `fruit` besides the usual wood. */
const tree = (...fruit: Parameters<typeof drop>) =>
  resource({
    canHand: true,
    time: 20,
    num: 10,
    day: 5,
    needItem: ['木斧', '石斧', '铁斧', '光荣斧'],
    getItem: [drop('木材', 2, 3), drop('树枝', 1, 3), drop(...fruit)],
  });

/** How many of each were drawn, in the order of the first draw. */
function count(names: string[]): [name: string, num: number][] {
  // A Map keeps the order in which keys first come: 福, 门, 福 gives [福, 2], [门, 1].
  const counts = new Map<string, number>();
  for (const name of names) counts.set(name, (counts.get(name) ?? 0) + 1);
  return [...counts];
}

/**
 * Each packet makes a draw of its own, and the same character can come again. The draws are
 * counted before anything is added, so addItem runs once per different character instead of once
 * per packet.
 */
function openRedPackets(packet: ElementInstance): true {
  const drawn = Array.from({ length: useAll(packet) }, () => getRandom(couplet)!);
  for (const [character, num] of count(drawn)) addItem(character, num);
  return true;
}

/** Hangs as many whole couplets as the player has characters for, taken from the bag first. The use spends one itself. */
function hangCouplets({ name }: ElementInstance): boolean {
  // The scarcest character sets the number of whole couplets: with 3 of each but 1 of 福 it is 1.
  // The characters in couplet are all different, so one of each makes a set. getHeld may count
  // more than the bag holds, which is why the loop splits the bill.
  const sets = Math.min(...couplet.map(getHeld));
  if (!sets) return refuse('你还没有凑齐对联');
  for (const character of couplet) {
    // The bag pays first and storage the rest. With 3 sets and 2 of the used character in the bag,
    // ofBag is 2, reduceItem takes 1, storage gives 1 and the use itself spends the last: 3 in
    // all.
    const ofBag = Math.min(getNumByBag(character), sets);
    const spentByUse = character === name ? 1 : 0;
    // If the bag's share is just the piece that the use spends, there is nothing to take here.
    if (ofBag > spentByUse) reduceItem(character, ofBag - spentByUse);
    if (sets > ofBag) reduceItemByStore(character, sets - ofBag);
  }
  addItem('福到万家', sets);
  winMsg(`你凑齐了${sets}组对联，获得${sets}个福到万家`);
  return true;
}

/** Heals, and strengthens with the first dumpling of a battle, whichever it is. */
const dumpling = (bonus: string, strengthen: () => string): Partial<ElementCfg> => ({
  canUse: true,
  battleUse: true,
  weight: 5,
  voidDust: 20,
  gold: 100,
  text: `恢复生命上限5%的HP，最少恢复50。每场战斗吃的第一个饺子，还会使${bonus}，持续到战斗结束`,
  // 2000 maximum HP give 100; 900 would give 45 and are lifted to 50.
  myHp: () => Math.max(50, Math.trunc(data.maxHp * 0.05)),
  func(piece) {
    // heal runs while the text is built, so each dumpling heals, in battle or not, and before any
    // strengthening.
    let text = `你吃了1个${piece.name}，恢复${heal(piece)}HP`;
    // enemy() is asked only inside a battle. The mark is common to the three kinds, so a 野菜饺子
    // after a 冬笋饺子 still heals but strengthens nothing.
    if (inBattle() && !enemy().marks.cjz) {
      enemy().marks.cjz = 1;
      text += `，${strengthen()}`;
    }
    addBattleLog(text);
    return true;
  },
});

/**
 * Returns the added number, so that a caller can raise the value and tell the gain in one
 * expression.
 */
function raise(attr: 'atk' | 'def', num: number): number {
  data[attr] += num;
  return num;
}

/** Works once a battle, is never spent, and takes no turn. */
const ring = (text: string, act: (ring: string) => boolean): Partial<ElementCfg> => ({
  battleUse: true,
  weight: 10,
  voidDust: 0,
  gold: 0,
  text: `养成人物以HappyEnd完成剧情并跟随你，且收下过另一枚同样的戒指时，可以在战斗中使用，每场战斗1次，不消耗戒指和回合。她只收一枚戒指，并且会一直留着。${text}`,
  // The checks come first and change nothing. act may still refuse, and since the mark is set only
  // after it succeeds, a failed 白水晶戒指 can be tried again in the same battle. The mark carries no
  // name, so one ring of whatever kind rules out the others until the battle is over.
  func({ name }) {
    const { edu } = data;
    // edu may be absent, hence the question mark; past this check it is known to exist and its
    // items can be read.
    if (!edu?.over || !edu.follow) return refuse('养成人物以HappyEnd完成剧情且跟随你时才能使用');
    if (!edu.items.includes(name)) return refuse('你没有送她这个戒指');
    if (enemy().marks.syjz) return refuse('你已经使用过戒指了');
    if (!act(name)) return false;
    enemy().marks.syjz = 1;
    renderBattlePage();
    save();
    return false;
  },
});

function rememberDreams(dream: ElementInstance): true {
  // Each dream has its own 5% draw and filter(Boolean) keeps the hits, so 40 dreams bring 2 cards
  // on average, and possibly none.
  const won = Array.from({ length: useAll(dream) }, () => chance(5)).filter(Boolean).length;
  if (won) {
    addItem('普通梦境卡', won);
    winMsg(`你想起了儿时的梦，获得${won}张普通梦境卡`);
  } else winMsg('你似乎做过一个很长的梦，但你不记得梦的内容了');
  return true;
}

/** Monsters of that rank, up to the player's level, that a dream card may turn into. */
const getDreamMonsters = (type: MonsterType) =>
  [...monsterCfgs]
    .filter(
      ([, row]) =>
        row.type === type &&
        row.level <= data.level &&
        !row.isNpc &&
        !row.cthulhuMonster &&
        !(type === '神话' && row.noOneKill),
    )
    .map(([name]) => name);

/** A dream card: using it turns each into the card of a monster, or with luck into the `next` dream card. */
const dreamCard = (quality: number, type: MonsterType, next: string | null): Partial<ElementCfg> => ({
  canUse: true,
  weight: 0,
  quality,
  text: `一次性使用背包中所有的该卡片。每张获得1张怪物梦境卡，上面是等级不高于你的随机${type || '普通'}怪物${next ? `，有10%概率改为获得1张${next}` : ''}`,
  // The pool is built before useAll spends the cards, so a refusal costs nothing. Each card then
  // draws apart: 10% for next, if there is one, else a monster from the pool, which may come
  // repeatedly. Cards of the same monster are added in one go.
  func(card) {
    const monsters = getDreamMonsters(type);
    if (!monsters.length) return refuse('没有可以获得的怪物卡');
    const drawn = Array.from({ length: useAll(card) }, () =>
      next && chance(10) ? next : getRandom(monsters)!,
    );
    // With next null this filters nothing out, since no name equals null, and better becomes 0.
    const dreamt = drawn.filter((name) => name !== next);
    const news: string[] = [];
    const better = drawn.length - dreamt.length;
    if (next && better) {
      addItem(next, better);
      news.push(`你获得了${better}张${next}`);
    }
    const cards = count(dreamt);
    for (const [name, num] of cards) {
      // Writes the monster's present attack, defence and HP onto the card, along with the quality
      // of the dream card that was used up, not one taken from the monster.
      const { atk, def, hp } = monsterCfgs.row(name);
      addItem('怪物梦境卡', num, { quality, showName: `${name}卡`, monster: { name, atk, def, hp } });
    }
    const list = cards.map(([name, num]) => `${name}*${num}`);
    if (list.length) news.push(`你获得了以下怪物卡：${list.join('、')}`);
    winMsg(news.join('，'));
    return true;
  },
});

/** Starts a battle with the card's monster and wins it at once, unless the monster has already left. */
function beatDream({ monster }: ElementInstance): boolean {
  const name = monster?.name ?? '';
  // The name on the card may be absent from the current table, as with a festival monster out of
  // its season, and a battle would then have no row to build on.
  if (!monsterCfgs.has(name)) return refuse(`到处都找不到【${name}】`);
  if (lacksBody()) return refuse('操纵怪物后才能使用');
  if (!mayPass(battleWinMin)) return false;
  startBattle(name, { isPlayerFirst: true, mustAtk: true, isControl: true });
  // A monster can leave as the battle starts: 玉兔 throws its cake and calls leaveBattle. There is
  // no battle to win then, but the function still returns true, as after a victory.
  if (inBattle()) battleWin({ canDistort: false });
  return true;
}

/**
 * 光荣斧 and 光荣镐 are both this same object, so a field changed here holds for the two of them.
 */
const tool = { ...own, onlyOne: true, noWear: true, weight: 10, endurance: 1000, voidDust: 0, gold: 0 };

/** Items of every festival; they are there whatever the calendar says. */
export const festivalItems: Rows<ElementCfg> = {
  小麦丛: bush('小麦'),
  芝麻丛: bush('芝麻'),
  圣诞树: { ...tree('圣诞彩灯', 1, 3), mopUp: true },
  芝麻: own,
  小麦: own,
  面粉: own,
  汤圆: { ...own, canUse: true, battleUse: true, hunger: 50, water: 10, hp: 50, voidDust: 10, gold: 50 },
  圣诞彩灯: { ...own, weight: 0 },
  圣诞礼物: {
    canUse: true,
    weight: 0,
    text: '一次性打开背包中所有的圣诞礼物，每个获得3~5个圣诞彩灯',
    // One draw covers the whole stack: 4 presents give a number from 12 to 20, instead of four
    // draws from 3 to 5.
    func(present) {
      const num = useAll(present);
      addItem('圣诞彩灯', randomNum(3 * num, 5 * num));
      return true;
    },
  },
  圣诞礼炮: {
    isThrow: true,
    endurance: 1,
    voidDust: 20,
    gold: 100,
    text: '造成攻击力（包含武器）的伤害，并使敌人获得1层“圣诞快乐”，每层使之后的圣诞礼炮伤害提高20%',
    // The factor counts the layers on the target at this moment: none gives 1, three give 1 + 0.2
    // * 3 = 1.6. The layer that the throw itself brings is added by throwFunc.
    myAtk: () => strike(1 + 0.2 * getStatuNum(data.battleMonster, '圣诞快乐')),
    throwFunc: () => afflict('圣诞快乐'),
  },

  竹林: resource({ mopUp: true, time: 10, num: 10, day: 5, getItem: [drop('冬笋', 0, 2)] }),
  野菜丛: resource({ mopUp: true, day: 3, getItem: [drop('野菜')] }),
  饺子皮: own,
  冬笋: own,
  野菜: own,
  冬笋馅: own,
  野菜馅: own,
  蘑菇馅: own,
  冬笋饺子: dumpling('攻击力（包含武器）提高20%', () => `攻击力提高${raise('atk', strike(0.2))}`),
  野菜饺子: dumpling('防御力提高20%', () => `防御力提高${raise('def', Math.trunc(data.def * 0.2))}`),
  蘑菇饺子: dumpling('吸血提高20%', () => {
    // Adds 20 points to suck, not a fifth of it, unlike the other two dumplings, which work out a
    // share of the present value.
    data.suck += 20;
    return '吸血提高20%';
  }),
  福到万家: {
    ...worthless,
    battleUse: true,
    battleCanUseNum: 1,
    text: '恢复全部HP，攻击力（包含武器）和防御力提高50%，最多各提高200，持续到战斗结束。每场战斗只能使用1次',
    myHp: () => data.maxHp,
    // Each raise has its own cap: a strike(0.5) of 260 counts as 200, while a defence of 300 adds
    // its full 150. The results are kept because the log tells what was really gained, after the
    // cap.
    func(piece) {
      const healed = heal(piece);
      const atk = raise('atk', Math.min(200, strike(0.5)));
      const def = raise('def', Math.min(200, Math.trunc(data.def * 0.5)));
      addBattleLog(`你使用了福到万家，恢复${healed}HP，攻击力提高${atk}，防御力提高${def}`);
      return true;
    },
  },
  大红包: {
    ...worthless,
    canUse: true,
    text: '一次性打开背包中所有的大红包，每个获得1个随机的春联文字',
    func: openRedPackets,
  },
  ...getBatchItem<Partial<ElementCfg>>(couplet, {
    ...worthless,
    canUse: true,
    text: `集齐“门迎百福人财旺，户纳千祥阖家欢”所有不同的文字各1个后使用，获得福到万家。在家时，仓库里的也会计算`,
    func: hangCouplets,
  }),

  可可树: tree('可可豆', 3, 5),
  可可豆: own,
  秘银: own,
  秘银锭: own,
  灵魂晶核: own,
  戒托: own,
  爱神羽翼: { ...own, weight: 0 },
  巧克力: {
    canUse: true,
    hunger: 10,
    voidDust: 5,
    gold: 25,
    text: '好感达到亲密后，第一次送给养成人物时增加1000好感。提前赠送不会增加，以后再送也没有效果',
  },
  白水晶戒指: ring('封印敌人5回合', (name) => {
    // A seal in force is refused before afflict, so its rounds aren't touched and the ring doesn't
    // count as used.
    if (hasStatus(enemy(), '封印')) return refuse('对方已经被封印');
    afflict('封印', { num: 5 });
    addBattleLog(`你使用了${name}，${enemyName()}获得了封印状态`);
    return true;
  }),
  紫水晶戒指: ring('夺取敌人20%的防御力', (name) => {
    // The enemy loses exactly what the player gains: a defence of 99 moves 19. Math.max keeps a
    // negative defence from turning the theft round.
    const num = Math.max(0, Math.trunc(enemy().def * 0.2));
    enemy().def -= num;
    data.def += num;
    addBattleLog(`你使用了${name}，${enemyName()}的防御力减少了${num}，你的防御力增加了${num}`);
    return true;
  }),
  灵晶戒指: ring('获得“灵魂守护”，本场战斗中死亡时复活1次，恢复一半HP', (name) => {
    gain('灵魂守护');
    addBattleLog(`你使用了${name}，获得了灵魂守护状态`);
    return true;
  }),

  古墓: resource({ time: 120, needItem: ['铁镐', '光荣镐'], getItem: [drop('重生十字章')] }),

  劳动奖章: own,
  光荣斧: tool,
  光荣镐: tool,

  儿时的梦: {
    canUse: true,
    weight: 0,
    text: '一次性使用背包中所有的儿时的梦，每个有5%概率获得1张普通梦境卡',
    func: rememberDreams,
  },
  普通梦境卡: dreamCard(1, '', '精英梦境卡'),
  精英梦境卡: dreamCard(2, '精英', '传说梦境卡'),
  传说梦境卡: dreamCard(3, '传说', '神话梦境卡'),
  神话梦境卡: dreamCard(4, '神话', null),
  怪物梦境卡: {
    canUse: true,
    onlyOne: true,
    weight: 0,
    quality: 1,
    text: '使用后立刻战胜卡片上的怪物，获得经验和战利品，无限副本中没有战利品。节日怪物的卡片只能在它的节日期间使用',
    func: beatDream,
  },

  角宿木: own,
  亢宿金: own,
  氐宿土: own,
  房宿日: own,
  心宿月: own,
  尾宿火: own,
  箕宿水: own,
  阴阳交融: own,
  五行相生: own,
  '坐骑：七宿苍龙': {
    isMount: true,
    onlyOne: true,
    weight: 0,
    quality: 4,
    voidDust: 200,
    gold: 1000,
    hp: 1000,
    weightUp: 500,
    spd: 100,
    skills: grantSkill('飞龙在天', 1000),
    text: '只能在端午节活动中获得的坐骑',
  },

  残魂: own,
  厉鬼魂魄: own,
  '技能石：灵魂出窍': {
    ...worthless,
    battleUse: true,
    quality: 1,
    text: '获得5点攻速加成，持续到战斗结束。每场战斗只能使用1次',
    // The mark holds the use to once a battle; without it each further stone would add another 5
    // to atkSpd.
    func() {
      if (enemy().marks.lhcq) return refuse('你已经是灵魂出窍状态了');
      enemy().marks.lhcq = 1;
      data.atkSpd += 5;
      addBattleLog('你的灵魂脱离了肉体，获得5点攻速加成');
      return true;
    },
  },

  月饼: { ...own, canUse: true, hunger: 20, hp: 5 },
  五仁月饼: { ...own, canUse: true, battleUse: true, hunger: 100, hp: 50 },

  万圣节糖果: { text: '捣蛋鬼会来讨要糖果，没有糖果时，它会拿走你背包中的其他物品' },
  幽灵卡片: own,
  南瓜灯: {
    battleUse: true,
    battleCanUseNum: 1,
    voidDust: 1000,
    gold: 5000,
    text: '本场战斗中可以看到双方的属性。每场战斗只能使用1次',
    // Changes no value of either side and only leaves a mark on the enemy; the limit to one use
    // comes from battleCanUseNum.
    func() {
      enemy().marks.ngd = 1;
      addBattleLog('你使用了南瓜灯，能看到双方的属性了');
      return true;
    },
  },
};
