/*
 * Checks which festival runs on a date, what it adds to the game's tables, and how its items,
 * monsters, shop and pages behave. newGame sets the festival from a date or a fixed choice, and
 * session.festival holds the result that the rest depends on. The tables are shared by all tests
 * and change with the festival, so each test has to build its own game before it reads them.
 * Random results are fixed beforehand through play.draw and play.deal.
 */
import { describe, expect, test } from 'vitest';
import { battleUseItem, throwAtk } from '../src/battle/items';
import { monsterAtk } from '../src/battle/turn';
import { createEduRole } from '../src/companion/companion';
import { host } from '../src/core/host';
import { session } from '../src/core/session';
import {
  allMapList,
  dungeons,
  elementCfgs,
  festivals,
  monsterCfgs,
  monsterSkillMapping,
  recipes,
  terrainElements,
} from '../src/core/tables';
import { die } from '../src/death/death';
import { getFestival, selectFestival } from '../src/festivals/calendar';
import { getFestivalCyberent, seeFestival } from '../src/festivals/pages';
import { buyFestivalGood } from '../src/festivals/shop';
import { equipAttrFloat } from '../src/home/forge';
import { getTiles } from '../src/home/home';
import { addItem, getNumByBag } from '../src/items/bag';
import { createPiece, getAtk } from '../src/items/piece';
import { toDungeon } from '../src/monsters/dungeons';
import { isCommon } from '../src/monsters/pick';
import { debugBag } from '../src/start/watchdog';
import { timeLapses } from '../src/world/clock';
import { contentsHere } from '../src/world/grid';
import { newGame, plain } from './game';

describe('the calendar', () => {
  // The rows sit on borders: the last day of a festival and the day after, or two festivals that
  // overlap, where one has to win. In 2009 the fifth lunar month comes twice: 28 May is its fifth
  // day, and 27 June, the fifth day of the repeated month, must bring no festival.
  test.each([
    ['2025-12-31', '双蛋活动'],
    ['2026-01-03', '双蛋活动'],
    ['2026-01-04', undefined],
    // Lunar days: the year turns, two festivals meet, a month comes twice.
    ['2026-02-14', '情人节活动'],
    ['2026-02-15', '春节活动'],
    ['2027-02-13', '春节活动'],
    ['2027-02-14', '情人节活动'],
    ['2024-06-12', '端午节活动'],
    ['2025-06-02', '儿童节活动'],
    ['2009-05-28', '端午节活动'],
    ['2009-06-27', undefined],
    ['2026-04-03', '愚人节活动'],
    ['2026-04-04', '清明节活动'],
    ['2026-05-03', '劳动节活动'],
    ['2026-08-19', '七夕活动'],
    ['2026-08-27', '中元节活动'],
    ['2026-10-10', '中秋国庆活动'],
    ['2026-10-30', '万圣节活动'],
  ])('on %s holds %s', (today, name) => {
    newGame({ today });
    expect(session.festival?.name).toBe(name);
  });

  test('is overruled by a choice, until its hyper elf is gone', () => {
    const play = newGame({ race: '超维精灵', today: '2026-10-01', bag: { '技能石：超维计时': 1 } });
    // The first choice is refused and must leave no flag; the second goes through and outranks the
    // festival of 1 October.
    play.answer(false);
    selectFestival('端午节活动');
    expect(play.flags.has('myFestival')).toBe(false);
    selectFestival('端午节活动');
    expect(getFestival()?.name).toBe('端午节活动');
    play.flags.set('myFestival', '从未有过的活动');
    // A stored name that no festival bears gives null, not the festival of the date.
    expect(getFestival()).toBeNull();
    debugBag();
    // As long as the race is right, the clean-up keeps even an unknown name.
    expect(play.flags.has('myFestival')).toBe(true);
    // With another race the flag loses its hold, and the calendar decides again.
    play.data.race.name = '人类';
    debugBag();
    expect(session.festival?.name).toBe('中秋国庆活动');
    play.flags.set('myFestival', '端午节活动');
    // The switch wins over both sources: neither the flag nor the date may bring a festival back.
    play.conf.closeFestival = true;
    debugBag();
    expect(session.festival).toBeNull();
  });

  // Two ways to be dead, by HP and by sanity. Both must clear the stored choice.
  test.each([{ hp: 0 }, { maxSan: 0 }])('is followed again once the hyper elf has died: %o', (is) => {
    const play = newGame({ race: '超维精灵', festival: '端午节活动', is });
    die('');
    expect(play.flags.has('myFestival')).toBe(false);
  });

  test('gives each game one gift a day, by the date of the network', async () => {
    const play = newGame({ today: '2025-12-25' });
    // Starts the game again from its save and waits until the network's answer has been dealt
    // with, since the gift is given only after that. Returns the counts of the two gifts checked
    // here.
    const start = async () => {
      await play.reload();
      await play.settle();
      return [getNumByBag('圣诞礼炮'), getNumByBag('汤圆')];
    };
    await play.save();
    // No date can be fetched yet, so there is no gift, although the local date is a festival day.
    expect(await start()).toEqual([0, 0]);
    expect(play.log).toContainEqual(expect.stringContaining('从网络获取时间失败，无法领取节日礼物'));
    let day = '2025-12-25';
    // The function reads day at the moment of the call, so assigning a new day later is enough to
    // move the network's date.
    host.get = () => Promise.resolve(JSON.stringify({ sysTime2: `${day} 20:00:00` }));
    expect(await start()).toEqual([20, 0]);
    expect(plain(session.alertText)).toBe('圣诞节快乐！请收下节日礼物：圣诞礼炮*20');
    expect(await start()).toEqual([20, 0]);
    day = '2025-12-28';
    // Nothing is added on this day, so the 20 must come from the save, although the test has not
    // saved since the gift was given.
    expect(await start()).toEqual([20, 0]);
    day = '2026-01-01';
    expect(await start()).toEqual([20, 20]);
    play.conf.closeFestival = true;
    // With the list of received gifts emptied, only the switch is left to hold a gift back.
    play.data.getedGift = [];
    await play.save();
    expect(await start()).toEqual([20, 20]);
    expect(session.festival).toBeNull();
  });
});

describe('what a festival adds', () => {
  test('is there while it lasts, and only its items stay', () => {
    newGame({ today: '2026-02-17' });
    expect(terrainElements.row('河滩').elements).toMatchObject({ 野菜丛: { num: [3, 5], maxNum: 7 } });
    expect(recipes.has('冬笋饺子')).toBe(true);
    // The second game runs without the festival. Its monsters and recipes must be gone, but the
    // item's entry stays, so that a piece already owned can still be looked up.
    newGame();
    expect([...monsterCfgs.keys()].filter((name) => name.endsWith('年兽'))).toEqual([]);
    expect(recipes.has('冬笋饺子')).toBe(false);
    expect(elementCfgs.has('冬笋饺子')).toBe(true);
  });

  test('lives on every terrain but in dungeons, beside the last boss of its level', () => {
    newGame({ today: '2026-02-17' });
    // One beast belongs to each distinct upper end of a map's level range. The set merges maps
    // that end at the same level, which leaves nine.
    const levels = [...new Set([...allMapList.values()].map(({ level }) => level[1]))];
    const names = levels.map((level) => `${level}级年兽`);
    expect(names).toHaveLength(9);
    const closed = [...dungeons.values()].map(({ map }) => map);
    for (const [terrain, { monster }] of terrainElements) {
      const there = names.filter((name) => monster[name]?.prob === 1);
      // The terrain is passed as the message, so a failure inside the loop tells which one was
      // wrong.
      expect(there, terrain).toEqual(closed.includes(terrain) ? [] : names);
    }
    const { hp, exp, atk, def, atkSpd } = monsterCfgs.row('远古死神');
    // HP and experience are a tenth of the boss's, while attack, defence and speed are taken over
    // in full.
    expect(monsterCfgs.row('90级年兽')).toMatchObject({
      ...{ hp: hp / 10, exp: exp / 10, atk, def, atkSpd, type: '精英', level: 90 },
      items: [{ name: '大红包', minNum: 39, maxNum: 39 }],
    });
    // Or residents would be as strong, and want it hunted.
    expect(isCommon('90级年兽')).toBe(false);
    // Where two maps end at one level, the later one counts.
    expect(monsterCfgs.row('30级年兽')).toMatchObject({
      atk: monsterCfgs.row('土元素领主').atk,
      items: [{ minNum: 15 }],
    });
    // Its own skill first, then those of its tags.
    expect(monsterSkillMapping.get('30级年兽')?.[0]).toBe('恭喜发财');
    expect(monsterSkillMapping.get('30级年兽')?.length).toBeGreaterThan(1);
  });

  test.each([
    ['万圣节活动', '捣蛋鬼'],
    ['中元节活动', undefined],
  ])('may play a prank as time passes: %s', (festival, enemy) => {
    const play = newGame({ festival, terrain: '末地' });
    // Draws of 0 let chances come true, and a thousand of them last for everything that is rolled
    // in these ten minutes.
    play.draw(...Array(1000).fill(0));
    timeLapses(10);
    // Without a battle the monster is null, and the optional access turns that into the undefined
    // of the second row.
    expect(play.data.battleMonster?.name).toBe(enemy);
  });

  test('sends a thief who takes whatever is not worn, and whose fall counts in dungeons, too', () => {
    const play = newGame({ level: 90, festival: '万圣节活动', bag: { 神格: 1, 石矛: 1 }, is: { atk: 1000 } });
    // Stands in for entering the endless dungeon: a copy of the world with the dungeon's name,
    // plus the flag, is enough for the kill to be counted there.
    play.data.world = { ...play.data.world, name: '后院' };
    play.data.inDungeon = true;
    // Once worn, the spear is the one thing that the thief may not take. His second turn therefore
    // finds nothing.
    play.equip('石矛');
    play.fight('捣蛋鬼');
    monsterAtk();
    monsterAtk();
    expect([getNumByBag('神格'), getNumByBag('石矛')]).toEqual([0, 1]);
    expect(play.battleLog.join()).toContain('因为你没有糖果，所以拿走了你背包中的一个神格');
    play.hit();
    expect(play.data).toMatchObject({ battleMonster: null, dungeonKilled: ['捣蛋鬼'], dungeonLevel: 2 });
  });

  test('leaves an endless dungeon to the monsters that are still there once it is over', async () => {
    const play = newGame({ festival: '万圣节活动' });
    toDungeon('后院');
    // Two beaten monsters put the dungeon at level 1 + 2 = 3. The first name in the list decides
    // who is met next.
    Object.assign(play.data, { dungeonKilled: ['捣蛋鬼', '赤土龙龟'], dungeonLevel: 3 });
    await play.save();
    await play.reload();
    expect(contentsHere()?.monsterList).toEqual(['捣蛋鬼(LV3)']);
    // Without the festival the first name no longer has a monster, so the next one takes its place
    // while the level stays at 3.
    play.flags.delete('myFestival');
    await play.reload();
    expect(contentsHere()?.monsterList).toEqual(['赤土龙龟(LV3)']);
  });

  test.each([
    ['中秋国庆活动', 100],
    ['万圣节活动', 80],
  ])('%s: a forged piece keeps %i percent of its values at least', (festival, least) => {
    const play = newGame({ festival });
    const piece = createPiece({ name: '利齿匕首' });
    // Draws of 0 give the worst rolls, so the result is the lower limit itself.
    play.draw(0, 0, 0, 0);
    equipAttrFloat(piece);
    expect(piece.floatNum).toMatchObject({ atk: least });
  });

  test('lets monsters drop what promises more than it is', () => {
    const play = newGame({ today: '2026-04-01' });
    const wolf = play.fight('狼');
    const hoax = wolf.items.find(({ showName }) => showName === '二向箔');
    // The true name is that of a plain spear; only showName carries the promise, both on the drop
    // and in its attributes.
    expect(hoax).toMatchObject({ name: '石矛', attr: { showName: '二向箔' } });
  });
});

describe('festival items', () => {
  test('are opened all at once', () => {
    const play = newGame({ bag: { 圣诞礼物: 4, 大红包: 30, 儿时的梦: 30 } });
    // A single use opens all four gifts, and the 20 lights come from all of them together.
    play.draw(0.999);
    play.use('圣诞礼物');
    expect([getNumByBag('圣诞礼物'), getNumByBag('圣诞彩灯')]).toEqual([0, 20]);
    play.use('大红包');
    const characters = play.data.bag.filter(({ name }) => festivals.row('春节活动').shop[name]);
    // Which characters come out is random, so only the sum is checked: one for each of the 30
    // packets.
    expect(characters.reduce((sum, { quantity }) => sum + quantity, 0)).toBe(30);
    // One number is dealt for each of the 30 dreams. The two fives win a card each, while the 6
    // and the fifties just miss or fail, which makes two cards.
    play.deal(5, 6, 5, ...Array(27).fill(50));
    play.use('儿时的梦');
    expect([getNumByBag('儿时的梦'), getNumByBag('普通梦境卡')]).toEqual([0, 2]);
    expect(play.log[1]).toContain('你想起了儿时的梦，获得2张普通梦境卡');
  });

  test('as characters make couplets, with those of the store at home', () => {
    const all = Object.keys(festivals.row('春节活动').shop);
    const play = newGame({ bag: { ...Object.fromEntries(all.map((name) => [name, 2])), 门: 1 } });
    // Without this character the set is incomplete, and nothing may be made yet.
    play.data.bag = play.data.bag.filter(({ name }) => name !== '欢');
    play.use('福');
    expect(play.floating.at(-1)).toBe('你还没有凑齐对联');
    const { home } = play.data.world;
    home.location = [10, 10];
    home.store = [createPiece({ name: '欢', quantity: 5 }), createPiece({ name: '门', quantity: 1 })];
    play.use('门');
    // Two whole sets are made from both places. The missing character comes from the store, 5 - 2
    // = 3 left, and the last one is split, one from the bag and one from the store.
    expect(play.data.bag.map(({ name, quantity }) => name + quantity)).toEqual(['福到万家2']);
    expect(home.store.map(({ name, quantity }) => name + quantity)).toEqual(['欢3']);
  });

  test('strengthen by the first dumpling of a battle alone', () => {
    const play = newGame({ bag: { 冬笋饺子: 2, 野菜饺子: 2 }, is: { atk: 100, def: 1000, hp: 10 } });
    // Outside a battle the dumpling only heals, from 10 to 60, and attack stays at 100.
    play.use('冬笋饺子');
    expect(play.data).toMatchObject({ hp: 60, atk: 100 });
    play.fight('狼');
    battleUseItem(play.held('冬笋饺子').id);
    battleUseItem(play.held('野菜饺子').id);
    // The first dumpling in battle raises attack by a fifth, from 100 to 120. The other kind
    // leaves defence at 1000, because the bonus of this battle is already taken.
    expect(play.data).toMatchObject({ atk: 120, def: 1000 });
    expect(play.battleLog).toContain('你吃了1个冬笋饺子，恢复50HP，攻击力提高20');
  });

  test('as a cannon of joy hit harder each time', () => {
    const play = newGame({ bag: { 圣诞礼炮: 3 }, is: { atk: 100, def: 1000 } });
    const cannon = play.held('圣诞礼炮');
    // The wolf has to outlive three shots, as the growth is read within one battle.
    play.fight('狼', { hp: 1e6, maxHp: 1e6 });
    const atks = [0, 1, 2].map(() => {
      // The value is read before the throw, since the throw raises it for the next one: 100, then
      // 120, then 140.
      const atk = getAtk(cannon);
      throwAtk(cannon.id);
      return atk;
    });
    expect(atks).toEqual([100, 120, 140]);
  });

  test('as rings work once a battle, for a companion who wears them and follows', () => {
    const play = newGame({ bag: { 白水晶戒指: 1, 灵晶戒指: 1 } });
    const wolf = play.fight('狼');
    // Uses the ring and returns the latest message, which is the reason whenever the ring is
    // refused.
    const tryRing = (name: string) => {
      battleUseItem(play.held(name).id);
      return play.floating.at(-1);
    };
    expect(tryRing('白水晶戒指')).toBe('养成人物以HappyEnd完成剧情且跟随你时才能使用');
    // All conditions are met now, but only one ring was given, so the other must still be refused,
    // for a reason of its own.
    play.data.edu = { ...createEduRole(), over: true, follow: true, items: ['白水晶戒指'] };
    expect(tryRing('灵晶戒指')).toBe('你没有送她这个戒指');
    tryRing('白水晶戒指');
    expect(wolf.status).toMatchObject([{ name: '封印', num: 5 }]);
    expect(tryRing('白水晶戒指')).toBe('你已经使用过戒指了');
    // A ring that has worked stays in the bag; the limit is once a battle, not the number of
    // rings.
    expect(getNumByBag('白水晶戒指')).toBe(1);
    expect(wolf.seePlayer).toBe(false);
  });

  test('as dream cards become better cards, or monsters that are beaten at once', () => {
    const bag = { 普通梦境卡: 3, 神话梦境卡: 1, '坐骑：伐木机器人': 1 };
    const play = newGame({ level: 50, bag, is: { level: 0 } });
    // At level 0 no monster is within reach, and the cards must not be used up: all three are
    // needed in the next step.
    play.use('普通梦境卡');
    expect(play.floating.at(-1)).toBe('没有可以获得的怪物卡');
    play.data.level = 50;
    // Three cards are turned over. The 0.05 makes the elite card; each following pair, 0.5 and 0,
    // makes a monster card and picks the first candidate, so both show the same monster.
    play.draw(0.05, 0.5, 0, 0.5, 0);
    play.use('普通梦境卡');
    const card = play.held('怪物梦境卡');
    const name = card.monster?.name ?? '';
    expect(play.log[1]).toContain(`你获得了1张精英梦境卡，你获得了以下怪物卡：${name}*2`);
    expect(card).toMatchObject({ showName: `${name}卡`, quality: 1 });
    // Who declines the fight keeps the card.
    Object.assign(play.data, { hp: 1, hunger: 0, water: 0 });
    const before = structuredClone(play.data);
    play.answer(false);
    play.use('怪物梦境卡');
    expect(play.asked).toHaveLength(1);
    expect(play.data).toEqual(before);
    // With enough HP for the time that passes, there is nothing left to ask, and the count of
    // questions stays at one.
    play.data.hp = 100;
    // No blow falls, so a mount that is about to blow up is no danger.
    play.equip('坐骑：伐木机器人').endurance = 1;
    play.use('怪物梦境卡');
    expect(play.asked).toHaveLength(1);
    expect(play.data.killedMonster).toEqual({ [name]: 1 });
    expect(play.data.battleMonster).toBeNull();
    // The other card's monster is gone with its festival.
    play.held('怪物梦境卡').monster!.name = '90级年兽';
    play.use('怪物梦境卡');
    // One of the two cards was spent in the fight. The other must stay, as its monster cannot be
    // found.
    expect(getNumByBag('怪物梦境卡')).toBe(1);
  });
});

test('activity monsters give so much in a battle and no more', () => {
  // Defence and HP are so high that 300 blows cannot end the battle before the limit is reached.
  const play = newGame({ today: '2026-02-17', is: { def: 1e9, hp: 1e9, maxHp: 1e9 } });
  const beast = play.fight('20级年兽');
  expect(beast.level).toBe(20);
  for (let turn = 0; turn < 300; turn++) monsterAtk();
  expect(getNumByBag('大红包')).toBe(6);
});

test('the moon rabbit leaves a cake and five minutes later', () => {
  const play = newGame({ level: 51, today: '2026-10-01' });
  // Keeps the date from before the fight. The comparison below holds only because passing time
  // puts a new Date into the record and does not alter this one.
  const { date } = play.data;
  play.deal(1, 1, 1);
  play.fight('40级玉兔');
  expect([getNumByBag('月饼'), getNumByBag('五仁月饼')]).toEqual([1, 0]);
  expect(play.data.battleMonster).toBeNull();
  // The five minutes are added with a delay, so the date must not be read right after the fight.
  play.wait(100);
  expect(play.data.date.getTime() - date.getTime()).toBe(5 * 60_000);
});

describe('the festival shop', () => {
  // Gives 15 packets in the bag and 10 more in the store, with the home where the player stands.
  // One good costs 20, so neither place can pay alone.
  const packets = (today: string) => {
    const play = newGame({ today, bag: { 大红包: 15 } });
    play.data.world.home.location = [10, 10];
    play.data.world.home.store = [createPiece({ name: '大红包', quantity: 10 })];
    return play;
  };

  test('takes from the bag first, and from the store at home alone', () => {
    const play = packets('2026-02-17');
    play.data.location = [3, 3];
    buyFestivalGood('福', 1);
    expect(play.floating.at(-1)).toBe('大红包不足');
    play.data.location = [10, 10];
    buyFestivalGood('福', 1);
    expect([getNumByBag('福'), getNumByBag('大红包')]).toEqual([1, 0]);
    // The bag pays its 15 first and the store adds the missing 5, which leaves 5 of 10 there.
    expect(play.data.world.home.store[0].quantity).toBe(5);
  });

  test('takes nothing when one of two prices is short', () => {
    // Ten cannons cost 100 lights and 10 presents. The lights would do, but one present is
    // missing, so both prices must be checked before either is taken.
    const play = newGame({ today: '2025-12-25', bag: { 圣诞彩灯: 100, 圣诞礼物: 9 } });
    buyFestivalGood('圣诞礼炮', 10);
    expect([getNumByBag('圣诞彩灯'), getNumByBag('圣诞礼物')]).toEqual([100, 9]);
    expect(play.floating.at(-1)).toBe('圣诞礼物不足');
    addItem('圣诞礼物');
    buyFestivalGood('圣诞礼炮', 10);
    expect([getNumByBag('圣诞彩灯'), getNumByBag('圣诞礼炮')]).toEqual([0, 10]);
  });

  test.each([
    ['2026-02-17', true],
    ['2026-04-05', false],
    ['2026-03-01', false],
  ])('is at home on %s: %s', (today, isThere) => {
    // The home is set up in the same way for all three dates, so a missing tile is due to the date
    // and not to the place.
    packets(today);
    expect(getTiles().includes('节日商店')).toBe(isThere);
  });
});

describe('the pages', () => {
  const read = (name: string) => {
    seeFestival(name);
    // Closing tags become line breaks before the markup is stripped. Otherwise the paragraphs
    // would run together and could not be compared line by line.
    return plain(session.commonText.replace(/<\/(p|h.)>/g, '\n')).split('\n');
  };

  test('tell what a festival brings, and leave out what it does not', () => {
    newGame();
    const spring = read('春节活动');
    expect(spring).toContain('饺子皮*5(厨房)=面粉*10+水*3');
    // Joining the lines lets one comparison check their order and that nothing stands between
    // them.
    expect(spring.join('|')).toContain(
      '节日资源：|野菜丛：草原，丘陵，河滩|小麦丛：草原，丘陵|竹林：森林，山脉|节日赠礼：|正月初一：大红包*100',
    );
    expect(read('情人节活动')).toContain('灵晶戒指-1*1(工作台)=戒托*1+灵魂晶核*1');
    expect(read('端午节活动')).toContain('阴阳交融*1(空手/工作台)=房宿日*5+心宿月*5');
    expect(read('愚人节活动')).toContain('二向箔(-98~1)');
    // Lines that end in a colon are headings. Exactly three may remain, so a section without
    // content must not leave an empty heading behind.
    expect(read('七夕活动').filter((line) => line.endsWith('：'))).toEqual([
      '活动时间：',
      '节日赠礼：',
      '额外说明：',
    ]);
  });

  test('list the running festival first', () => {
    newGame({ today: '2026-10-01' });
    const links = (getFestivalCyberent() as { html: string }).html.match(/data-name="[^"]+"/g);
    // The running festival is moved to the front, not listed twice, so the number of links equals
    // the number of festivals.
    expect(links).toHaveLength(festivals.size);
    expect(links?.[0]).toContain('中秋国庆活动');
  });
});
