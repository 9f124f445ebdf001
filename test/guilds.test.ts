/*
 * Plays the mercenary guild, the merchants and the timed potions through small games and checks
 * the state they leave behind. A test starts with newGame, whose play.data is the state that the
 * imported functions read and change; play.answer, play.deal and play.draw prepare the replies and
 * random numbers that later calls will meet. An order goes from the shared form through sendTask
 * into the list of the present world, grows in mercenaryGuildWorkUpdate, and leaves the list when
 * it is paid out, cancelled or lost with the membership. The form outlives a single game, so it
 * has to be reset before orders are tested.
 */
import { describe, expect, test } from 'vitest';
import { addDay, addMin } from '../src/core/dates';
import { isOpen } from '../src/core/screen';
import { session } from '../src/core/session';
import { allMapList, elementCfgs, recipes } from '../src/core/tables';
import { getGuildHouse, leaveMercenaryGuild, toMercenaryGuildMember } from '../src/guilds/membership';
import {
  cancelMercenaryTask,
  changeMercenaryGuildTaskGoldRate,
  changeMercenaryGuildTaskNum,
  chooseTarget,
  createMercenaryGuildTask,
  form,
  getCommission,
  getMercenaryTaskAward,
  getNeedLevel,
  getOrders,
  getTargets,
  mercenaryGuildWorkUpdate,
  renderMercenaryGuildTaskRate,
  renderTargetByTaskType,
  sendTask,
  stepNum,
} from '../src/guilds/orders';
import { getRemainingTime } from '../src/guilds/potions';
import { buyMerchantGuildItem, renderMerchantGuild, shop } from '../src/guilds/shops';
import type { MercenaryTask } from '../src/guilds/types';
import { timeLapses } from '../src/world/clock';
import { newGame } from './game';

/**
 * In minutes, the unit in which timeLapses and addMin move the clock.
 */
const day = 1440;

describe('membership', () => {
  test('costs a fee on joining and one on the first of each month, and ends when that is not paid', () => {
    const play = newGame();
    toMercenaryGuildMember(3);
    expect([play.data.mercenaryGuild.level, session.say.pages]).toEqual([0, ['你没有足够的金币']]);
    play.data.gold = 340_000 + 100_000;
    // One refusal is prepared, so the next attempt changes neither gold nor level. The same call
    // then goes through, and joining at 3 and moving on to 5 cost 340,000 together.
    play.answer(false);
    toMercenaryGuildMember(3);
    expect(play.data).toMatchObject({ gold: 440_000, mercenaryGuild: { level: 0 } });
    toMercenaryGuildMember(3);
    toMercenaryGuildMember(5);
    expect(play.data.gold).toBe(100_000);

    // Months count from 0 here, so this is the evening of 31 March. The first lapse reaches 1
    // April and costs 50,000; the hour and the day after it stay within April and must not charge
    // again, which leaves 50,000 of the 100,000.
    play.data.date = new Date(Date.UTC(1000, 2, 31, 20));
    timeLapses(day);
    timeLapses(60);
    timeLapses(day);
    expect(play.data.gold).toBe(50_000);
    play.data.date = new Date(Date.UTC(1000, 3, 30, 20));
    timeLapses(day);
    expect(play.data).toMatchObject({ gold: 0, mercenaryGuild: { level: 5 } });
    // The May fee took exactly the last 50,000 and the membership survived, so a purse that just
    // covers the fee is enough. On 1 June nothing is left, and the level drops to 0.
    play.data.date = new Date(Date.UTC(1000, 4, 31, 20));
    timeLapses(day);
    expect(play.data.mercenaryGuild.level).toBe(0);
    expect(play.data.mercenaryGuild.logs[0]).toBe(
      '1000-06-01：你的金币为0，需要50000金币缴纳佣兵工会的会员费，因你的金币不足，佣兵工会取消了你的会员资格',
    );
  });

  test('the remote reaches the halls of the first seven worlds, which want ever higher members', () => {
    const play = newGame({ bag: { 佣兵大厅远程联络器: 1 } });
    play.data.mercenaryGuild.locations = { 0: [3, 4] };
    play.use('佣兵大厅远程联络器');
    expect([isOpen('mercenary-guild-win'), getGuildHouse(), getNeedLevel()]).toEqual([true, [3, 4], 1]);
    // The level needed is the world's index plus one: 1 in world 0 and 7 in world 6. In world 7
    // the remote only gives a message, and it is still in the bag afterwards.
    play.data.worldIndex = 6;
    play.use('佣兵大厅远程联络器');
    expect([play.floating, getNeedLevel()]).toEqual([[], 7]);
    play.data.worldIndex = 7;
    play.use('佣兵大厅远程联络器');
    expect(play.floating).toEqual(['龙谷和神界没有佣兵工会']);
    expect(play.held('佣兵大厅远程联络器').quantity).toBe(1);
  });
});

describe('orders', () => {
  function member(level = 2) {
    const play = newGame({
      is: { gold: 1e9, mercenaryGuild: { level, logs: [], locations: {}, tasks: {} } },
    });
    // The form is a module object that keeps the values of the previous test, so it is reset
    // before the window opens. Without this, commissions and numbers would depend on the order of
    // the tests.
    Object.assign(form, { type: null, num: 1, rate: 1 });
    createMercenaryGuildTask();
    return play;
  }
  // The wanted number is a string while the number brought so far is a real number, and the reload
  // test below relies on that difference.
  const order = (own: Partial<MercenaryTask>): MercenaryTask => ({
    taskName: '',
    taskType: '采集',
    targetName: '木材',
    num: '10',
    mercenaryLevel: 'D',
    getedNum: 0,
    items: {},
    ...own,
  });
  const hunt = (targetName: string, own: Partial<MercenaryTask> = {}) =>
    order({ taskType: '狩猎', targetName, ...own });

  test('the commission decides who takes them', () => {
    const play = member();
    renderTargetByTaskType('采集');
    chooseTarget('木材');
    // Adds to the number rather than setting it: 1 and 9 make the 10 that the task name shows
    // later. At rate 1 ten pieces of wood cost 750, so one costs 75.
    changeMercenaryGuildTaskNum(9);
    expect(getCommission()).toBe(750);
    expect(renderMercenaryGuildTaskRate()).toEqual({ S: 10, A: 14.29, B: 25, C: 50, D: 100 });
    // The rate also grows by the amount given, from 1 to 2. That doubles the commission to 1500
    // and each chance with it, but a chance stops at 100, as D shows.
    changeMercenaryGuildTaskGoldRate(1);
    expect(renderMercenaryGuildTaskRate()).toEqual({ S: 20, A: 28.57, B: 50, C: 100, D: 100 });
    // The ranks are tried from the best down, each with its own number. 21 misses the 20 of S, 29
    // misses the 28.57 of A, and 50 just meets the 50 of B. C and D are then not tried, so no
    // number may be left over.
    play.deal(21, 29, 50);
    expect(isOpen('mercenary-guild-task-win')).toBe(true);
    sendTask();
    expect(isOpen('mercenary-guild-task-win')).toBe(false);
    expect(getOrders()).toMatchObject([{ taskName: '采集：木材x10', mercenaryLevel: 'B', getedNum: 0 }]);
    expect([play.data.gold, play.undrawn]).toEqual([1e9 - 1500, 0]);

    // The form keeps its values, except for the target, and a number above the present limit.
    play.data.mercenaryGuild.level = 1;
    // getOrders returns the live list, so cutting its length removes the order from the game
    // itself. At level 1 a single open order could already keep the form from opening.
    getOrders().length = 0;
    form.num = 200;
    createMercenaryGuildTask();
    expect([form.target, form.num, getCommission()]).toEqual(['', 50, 0]);
  });

  test('for a hunt cost what it may bring, and up to five times that for rare monsters', () => {
    member();
    renderTargetByTaskType('狩猎');
    // Number and rate are both 1 after member(), so each figure is the price of one monster. The
    // second factor in the expected values is the surcharge for rarity: 1, 2, 3 and 5.
    const getCost = (monster: string) => {
      chooseTarget(monster);
      return getCommission();
    };
    expect(['狼', '哥布林巨人', '独角海象', '神性史莱姆'].map(getCost)).toEqual([
      43,
      628 * 2,
      6002 * 3,
      21_050 * 5,
    ]);
  });

  test('are not sent without a target, without the gold, or after a no', () => {
    const play = member();
    renderTargetByTaskType('采集');
    sendTask();
    chooseTarget('木材');
    play.data.gold = 74;
    sendTask();
    expect(play.floating).toEqual(['金币不足，当前持有金币：74，还差：1']);
    play.data.gold = 75;
    play.answer(false);
    sendTask();
    // Only one question has been asked by now, because the missing target and the missing coin
    // each end sendTask before it asks. The refused order costs nothing, and the next call, which
    // is accepted, spends the purse down to 0.
    expect([play.data.gold, getOrders(), play.asked.length]).toEqual([75, [], 1]);
    sendTask();
    expect([play.data.gold, getOrders().length]).toEqual([0, 1]);
  });

  test('are counted in ones and in tens, up to what the membership allows', () => {
    member(9);
    // The steps work on the shared form, so each call goes on from the number the last one left.
    // 4050 less 10 and less 1 gives 4039.
    const count = (...steps: string[]) => {
      for (const step of steps) stepNum(step);
      return form.num;
    };
    renderTargetByTaskType('狩猎');
    // A hunt allows a tenth of what gathering does at the same level, 405 against 4050. Steps
    // beyond either end have no effect: +1 stays at 4050 and -1 stays at 1.
    expect(count('最大')).toBe(405);
    renderTargetByTaskType('采集');
    expect(count('最大', '+1')).toBe(4050);
    expect(count('-10', '-1')).toBe(4039);
    expect(count('最小', '-1')).toBe(1);
  });

  test('offer what lives on this map at its level and what grows there, and nothing in a dungeon', () => {
    const play = member();
    // Returns only those of the given names that are on offer, in the order given, so the test
    // need not know the whole list. The full list is still checked for duplicates.
    const offer = (map: string, type: MercenaryTask['taskType'], ...names: string[]) => {
      play.data.world.name = map;
      play.data.maps = [allMapList.row(map)];
      renderTargetByTaskType(type);
      const targets = getTargets();
      expect(new Set(targets).size).toBe(targets.length);
      return names.filter((name) => targets.includes(name));
    };
    const creatures = ['史莱姆', '哥布林战士', '神选战士', '魔晶巨人', '扭曲晶魂'];
    expect(offer('半岛', '狩猎', ...creatures)).toEqual(['哥布林战士', '魔晶巨人']);
    expect(offer('半岛', '采集', '木材', '紫晶', '兽人必须死', '紫晶狂兽神')).toEqual(['木材', '紫晶']);
    expect(offer('帝国', '采集', '水果', '完美的红宝石')).toEqual(['水果']);
    // Only the name of the world changes, and the list is empty at once without another render, so
    // getTargets has to look at the present map whenever it is called.
    play.data.world.name = '自制';
    expect(getTargets()).toEqual([]);
    renderTargetByTaskType('狩猎');
    expect(getTargets()).toEqual([]);
  });

  test('bring each day what the killed leave behind, and nothing on a day in vain', () => {
    const play = member();
    play.data.mercenaryGuild.tasks = { 0: [hunt('狼'), hunt('神性史莱姆')] };
    // Two wolves that leave as little as can be.
    play.draw(0.99, ...Array(15).fill(0));
    // Both orders draw from the one queue. The check for undrawn numbers ties the test to exactly
    // 16 draws, so a draw added to or removed from the daily work has to be matched in the queue
    // above.
    mercenaryGuildWorkUpdate();
    const [wolves, slimes] = getOrders();
    expect([wolves.getedNum, wolves.items]).toEqual([2, { 尖牙: 2, 利爪: 2, 兽皮: 2, 肉: 2 }]);
    expect([slimes.getedNum, slimes.items, play.undrawn]).toEqual([0, {}, 0]);
  });

  test('are worked off day by day on every world, and paid out once', () => {
    const play = member(1);
    play.data.mercenaryGuild.tasks = {
      0: [hunt('史莱姆', { num: '3' })],
      2: [order({ num: '50', mercenaryLevel: 'S' })],
    };
    play.data.date = addDay(play.data.date, 1);
    mercenaryGuildWorkUpdate();
    expect(play.data.mercenaryGuild.tasks[2]).toMatchObject([{ getedNum: 50, items: { 木材: 50 } }]);
    expect(getOrders()[0].getedNum).toBeGreaterThan(0);
    // The order is not complete yet, so asking for the award must leave it in the list.
    getMercenaryTaskAward(getOrders()[0]);
    expect(getOrders()).toHaveLength(1);
    // Three more days are more than enough, but the number brought stops at the 3 that were
    // ordered. Both orders are complete by now and still count against the limit, since nobody has
    // collected them.
    for (let days = 0; days < 3; days++) mercenaryGuildWorkUpdate();
    expect(getOrders()[0].getedNum).toBe(3);
    createMercenaryGuildTask();
    expect(play.floating.at(-1)).toBe('你发布的任务数量已达到上限');

    // Copied before the payout, so that the expected loot cannot change along with the order. The
    // second call gets an order that has already left the list and must add nothing to the bag.
    const loot = { ...getOrders()[0].items };
    const done = getOrders()[0];
    getMercenaryTaskAward(done);
    getMercenaryTaskAward(done);
    expect(Object.fromEntries(play.data.bag.map(({ name, quantity }) => [name, quantity]))).toEqual(loot);
    expect(getOrders()).toEqual([]);
  });

  test('ended early they leave what was brought, once; leaving the guild loses it', () => {
    const play = member();
    const loot: MercenaryTask['items'][] = [{}, { 木材: 5 }, { 木材: 9 }];
    // All three orders carry the same name, so cancelling has to find the very object it is given
    // and not the first one that looks alike.
    const [first, second, third] = loot.map((items) => order({ taskName: '采集：木材x10', items }));
    play.data.mercenaryGuild.tasks = { 0: [first, second, third] };
    play.answer(false);
    // The first tap is refused, the second ends the order, and the third finds it gone, which is
    // why there is a single message.
    for (let taps = 0; taps < 3; taps++) cancelMercenaryTask(first);
    expect(play.floating).toEqual(['你提前终止了发布的【采集：木材x10】任务']);
    cancelMercenaryTask(second);
    play.answer(false);
    leaveMercenaryGuild();
    expect([play.held('木材').quantity, getOrders()]).toEqual([5, [third]]);
    // The 5 pieces in the bag come from the cancelled second order. Leaving the guild clears the
    // third without paying out its 9.
    leaveMercenaryGuild();
    expect([play.held('木材').quantity, getOrders()]).toEqual([5, []]);
  });

  test('outlive the page, but for what a damaged save lost of them', async () => {
    const play = member();
    const wolves = hunt('狼', { mercenaryLevel: 'S', getedNum: 3, items: { 肉: 4 } });
    play.data.mercenaryGuild.tasks = { 0: [wolves, order({}), order({})] };
    // Two kinds of damage are told apart. A number saved as text, or text saved as a number, is
    // turned back into its proper type; an order without a target or a number, and an entry that
    // is null, are dropped.
    await play.alter(({ mercenaryGuild: { tasks } }) => {
      Object.assign(tasks[0][0], { num: 10, getedNum: '3' });
      tasks[0][1].targetName = null;
      tasks[0][2].num = '';
      tasks[0].push(null);
    });
    await play.reload({ killed: true });
    expect(getOrders()).toEqual([wolves]);
  });
});

describe('the merchants of the city', () => {
  test('are called by the communicator, which is never used up, and sell what the purse allows', () => {
    const play = newGame({ bag: { 欧伦斯城商会通讯器: 1 } });
    play.use('欧伦斯城商会通讯器');
    expect([isOpen('merchant-guild-win'), play.data.bag.length, play.log]).toEqual([true, 1, []]);
    renderMerchantGuild('breedWorkers');
    expect([isOpen('merchant-guild-shop'), play.floating]).toEqual([false, ['开发中']]);
    renderMerchantGuild('farmWorkers');
    expect([isOpen('merchant-guild-shop'), shop.guild]).toEqual([true, 'farmWorkers']);
    play.data.gold = 250;
    // Ten are asked for at 100 each, but 250 gold pays for two, so the purchase shrinks to that
    // and leaves 50. Only when not even one can be paid for does the message appear.
    buyMerchantGuildItem('百叶花种子', 10);
    expect([play.held('百叶花种子').quantity, play.data.gold]).toEqual([2, 50]);
    buyMerchantGuildItem('百叶花种子', 1);
    expect(play.floating.at(-1)).toBe('金币不足');
  });

  test('their potions are brewed in the laboratory, behind all other recipes', () => {
    newGame();
    // A Map keeps the order of insertion, so this breaks when a recipe is added after the potions.
    expect([...recipes.keys()].slice(-3)).toEqual(['狂化药剂', '钢铁药剂', '麻痹毒药']);
    expect(elementCfgs.row('城墙修建承包合约').text).toContain('20万个石头');
  });

  test('the poison coats the worn weapon, and refills it', () => {
    const play = newGame({ bag: { 麻痹毒药: 3, 石矛: 1 } });
    // No weapon is worn yet, so this use must not spend a bottle. Of the next two only the first
    // does, because the coating is then already at its full 1000.
    play.use('麻痹毒药');
    play.equip('石矛');
    play.use('麻痹毒药');
    play.use('麻痹毒药');
    expect([play.held('麻痹毒药').quantity, play.held('石矛').binder?.num]).toEqual([2, 1000]);
    // A partly used coating is filled up to 1000, not raised by 1000, and that costs one bottle.
    play.held('石矛').binder!.num = 400;
    play.use('麻痹毒药');
    expect([play.held('麻痹毒药').quantity, play.held('石矛').binder?.num]).toEqual([1, 1000]);
  });
});

describe('timed potions', () => {
  test('give every battle of a day its status, until it is lost', () => {
    const play = newGame({ bag: { 狂化药剂: 2, 钢铁药剂: 1 }, level: 50, is: { atk: 100, def: 100 } });
    play.use('狂化药剂');
    // The status is already active, so the second bottle stays in the bag and no second entry
    // appears.
    play.use('狂化药剂');
    play.use('钢铁药剂');
    expect(play.data.tempStatus.map(({ name }) => name)).toEqual(['狂化', '钢铁皮肤']);
    expect(play.held('狂化药剂').quantity).toBe(1);
    play.fight('史莱姆');
    expect(play.data).toMatchObject({ atk: 150, def: 125 });
  });

  test('wear off after a day, whatever the calendar says', () => {
    const play = newGame({ bag: { 狂化药剂: 1 } });
    play.use('狂化药剂');
    const [{ useMin, keepMin }] = play.data.tempStatus;
    for (const [minutes, text] of [
      [90, '1小时30分钟'],
      [60, '1小时0分钟'],
      [45, '45分钟'],
      [0, '已过期'],
    ] as const) {
      // The potion was drunk at 8:00 on 1 March, the start of the game. Setting the clock to a day
      // less 90 minutes after that leaves 1 hour 30 minutes.
      play.data.date = addMin(new Date(Date.UTC(1000, 2, 1, 8)), day - minutes);
      expect(getRemainingTime(useMin, keepMin)).toBe(text);
    }
    // A new playthrough begins before the potion was drunk.
    play.data.date = new Date(Date.UTC(999, 0, 1));
    // The date now lies more than a year before the drinking. The potion must neither vanish at
    // once nor last until the old date comes round again: after 30 and 1410 minutes, a full day,
    // it is still there, and the next lapse removes it with one message.
    timeLapses(30);
    expect(play.data.tempStatus).toHaveLength(1);
    timeLapses(day - 30);
    expect(play.data.tempStatus).toHaveLength(1);
    timeLapses(30);
    expect(play.data.tempStatus).toEqual([]);
    expect(play.log.filter((line) => line === '狂化药剂效果已消失')).toHaveLength(1);
  });
});
