/*
 * Uses one stone that starts the next playthrough and checks what the character, the settings and
 * the stored game hold afterwards. `late` sets up the starting point; a test then changes the
 * data, queues answers for the questions to come, uses the stone and reads the result. The
 * outcomes are a move to `order` 2, a 砾舟 born again with `useOrder` 1, or a refusal that changes
 * neither. Tests of what is stored reload the game or read the slot before they look.
 */
import { describe, expect, test, vi } from 'vitest';
import { createRace } from '../src/character/race';
import { initDate } from '../src/core/dates';
import { host, setHost } from '../src/core/host';
import { session } from '../src/core/session';
import { backupSaved } from '../src/core/store';
import { mapConfig, monsterCfgs } from '../src/core/tables';
import { restoreBackup } from '../src/core/wholeSlots';
import { getNumByBag } from '../src/items/bag';
import { superRebirthSelectRace } from '../src/races/awakening';
import { timeLapses } from '../src/world/clock';
import { newGame } from './game';

const stone = '贤者之石';

/** Late in a game: three worlds, a home, and the calendar centuries on. */
function late(scene: Parameters<typeof newGame>[0] = {}) {
  // The bag is merged by itself, because the bag of `scene` would otherwise replace the one with
  // the stone.
  const play = newGame({ level: 90, ...scene, bag: { [stone]: 1, ...scene.bag } });
  const { data } = play;
  const date = new Date(Date.UTC(1203, 6, 7, 12));
  // The spread is shallow: the added worlds share nested objects such as `home` with the first
  // one.
  data.worlds = [data.world, { ...data.world, name: '地底' }, { ...data.world, name: '半岛' }];
  data.world.home.location = [10, 10];
  Object.assign(data, {
    date,
    statusDate: date,
    sleepTime: +date,
    darkTime: +date,
    passAll: true,
    noBed: false,
  });
  data.edu = null;
  return play;
}

const spoken = () => session.say.pages.at(-1) ?? '';

describe('the next playthrough', () => {
  test('goes on with the same character in a new first world, and reaches the device whole', async () => {
    const play = late({ bag: { 神恩口袋: 3, 弑神之证: 2, 石头: 20, 石矛: 1 } });
    // The only explicit save comes before the changes below, so what the reload finds later must
    // have been written by using the stone.
    await play.save();
    play.equip('石矛');
    play.data.dlcHandSave = true;
    Object.assign(play.data, {
      startTime: 5_000,
      usedGems: { 碎裂的红: 4 },
      dlcWorldEnd: true,
      doomsday: '1203-07-01',
      bind: { index: 0, location: [1, 1], race: '巫妖' },
    });
    // The record of 3 is already above the 2 reached here, so `maxOrder` must stay, while 人类 gets
    // an entry of its own.
    Object.assign(play.conf, { maxOrder: 3, raceMaxOrder: { 精灵: 3, 史莱姆: 1 } });
    const { level } = monsterCfgs.row('狼');
    play.use(stone);
    expect(play.asked).toEqual(['是否确认使用贤者之石？']);
    expect(monsterCfgs.row('狼').level).toBe(level + 90);
    expect(spoken()).toContain('游戏将在3秒后刷新');
    // `use` is not awaited, so pending writes get time to end before the game is killed.
    await play.settle();
    // A kill at this moment must find game and worlds that belong together.
    await play.reload({ killed: true });
    const { data, conf } = play;
    expect(data).toMatchObject({
      order: 2,
      orderPoint: 2,
      orderRole: true,
      bind: null,
      level: 90,
      passAll: false,
      doomsday: '1000-03-01',
    });
    // Inside `toMatchObject` an empty object would match one with entries, so emptiness needs
    // `toEqual`.
    expect(data.usedGems).toEqual({});
    expect(data.date).toEqual(initDate);
    expect(data.worlds).toHaveLength(1);
    expect(data.world.home.location).toEqual([]);
    expect(data.weapon?.name).toBe('石矛');
    // 神恩口袋, 弑神之证 and the used stone are gone; the spear is both worn and still listed.
    expect(data.bag.map(({ name }) => name)).toEqual(['石头', '石矛']);
    expect(conf).toMatchObject({ maxOrder: 3, raceMaxOrder: { 人类: 2 }, bestPassTime: { 人类: 5_000 } });
  });

  test('opens by itself', () => {
    const play = late();
    const reload = vi.fn();
    setHost({ ...host, reload });
    play.use(stone);
    // Ten seconds cover the three that the message announces, and the exact count shows that no
    // second reload follows within them.
    play.wait(10_000);
    expect(reload).toHaveBeenCalledOnce();
  });

  // The first test records 5000 from playthrough 1 with a start time. Each row here takes away one
  // of those two conditions.
  test.each([
    ['from a later one', { order: 2, startTime: 5_000 }],
    ['from one whose time was never counted', { startTime: null }],
  ])('sets no record of time %s', (_, is) => {
    const play = late({ is });
    play.use(stone);
    expect(play.conf.bestPassTime).toEqual({});
  });

  test('takes the box of a lich along: worlds that far on would kill her at once', () => {
    // Index 7 would point past the single world that is left, so the box moves to index 0 and to
    // where the player stands. The bind of the 人类 in the first test becomes null instead.
    const play = late({ race: '巫妖', is: { bind: { index: 7, location: [3, 3], race: '巫妖命匣' } } });
    play.use(stone);
    expect(play.data.bind).toEqual({ index: 0, location: play.data.location, race: '巫妖命匣' });
  });

  test('is no reason to begin a new life above level 1', () => {
    const play = late({ race: '亡灵族', bag: { 巫妖生态研究笔记: 1 }, is: { order: 2 } });
    play.data.level = 95;
    play.use('巫妖生态研究笔记');
    expect([play.data.race.name, play.data.level]).toEqual(['巫妖', 1]);
    superRebirthSelectRace('人类');
    expect([play.data.race.name, play.data.level]).toEqual(['人类', 1]);
    // The warning sets the new level 1 against monsters from 91 up, the figure for `order` 2 in
    // the first world.
    expect(play.asked.at(-1)).toMatch(/你会变为1级.*怪物大多在91级以上/);
  });

  test('names the monsters among whom a return to the lowest level would leave the player', () => {
    const play = late({ bag: { 时光砂砾: 1 }, is: { order: 2, worldIndex: 3 } });
    play.data.maps = mapConfig.map(([map]) => map);
    play.answer(false);
    play.use('时光砂砾');
    // The same `order` with `worldIndex` 3 moves the figure from 91 to 121.
    expect(play.asked.at(-1)).toMatch(/变为91级.*怪物大多在121级以上/);
  });

  // An empty bag is filled up with five torches; a player who brings two gets no more.
  test.each([
    [{}, 5],
    [{ 火把: 2 }, 2],
  ])('begins with light: %o', (bag, torches) => {
    const play = late({ bag, is: { dlcKeepDark: true } });
    play.use(stone);
    expect(play.data.bag.filter(({ name }) => name === '火把')).toHaveLength(torches);
  });

  // The limit is 100. The stone itself lies in the bag too and must not count, or 100 berries
  // would already make 101.
  test.each<[string, Record<string, number>, boolean]>([
    ['just as much as the race can carry', { 浆果: 100 }, true],
    ['one unit more', { 浆果: 101 }, false],
    ['what weighs nothing counts 1', { 机械碎片: 101 }, false],
    ['coins of fate and what stays behind count nothing', { 浆果: 100, 命运硬币: 999, 神恩口袋: 50 }, true],
  ])('%s', (_what, bag, passes) => {
    const play = late({ bag });
    play.use(stone);
    expect(play.data.order).toBe(passes ? 2 : 1);
    expect(getNumByBag(stone)).toBe(passes ? 0 : 1);
    // A refusal for weight comes before the question, so nothing has been asked.
    expect(play.asked).toHaveLength(passes ? 1 : 0);
    if (!passes)
      expect(spoken()).toBe(
        '你超重了，允许携带负重：100，你当前的负重：101。PS：跳周目时，0负重的物品也会被视为1负重',
      );
  });

  test('whoever never slept in a bed becomes known to the treants, even when refused', () => {
    const play = late({ bag: { 浆果: 101 } });
    // `late` sets this to false. The load of 101 gets the stone refused, so the race must be noted
    // before the weight is checked.
    play.data.noBed = true;
    play.use(stone);
    expect(play.conf.races).toEqual(['树人']);
    expect(play.data.order).toBe(1);
  });

  test("makes somebody else's game the player's own: what it reaches from then on is earned", async () => {
    const play = late({ is: { lentOrder: 1, spd: 50 } });
    await play.save();
    await play.reload();
    // The same thirty steps run before and after the stone: in the lent game they unlock nothing,
    // afterwards they bring three races and a record of 2.
    timeLapses(30);
    expect([play.conf.races, play.conf.maxOrder]).toEqual([[], 1]);
    play.use(stone);
    await play.reload();
    timeLapses(30);
    expect(play.conf.races).toEqual(['戏命师', '蜥蜴人', '半人马']);
    expect(play.conf.maxOrder).toBe(2);
  });

  test('is not for dungeons, which is said before anything is asked', () => {
    const play = late();
    play.data.inDungeon = true;
    play.use(stone);
    expect(play.asked).toEqual([]);
    expect(play.floating).toEqual(['不能在副本中使用']);
  });
});

test.each([
  ['人类', [false]],
  ['砾舟', [false, false]],
])('%s, who thinks better of it, keeps everything', (race, answers) => {
  const play = late({ race });
  play.conf.godRaces.push('砾舟');
  // A deep copy, since comparing `play.data` with itself would pass whatever had changed.
  const before = structuredClone(play.data);
  play.answer(...answers);
  play.use(stone);
  expect(play.asked.at(-1)).toBe('是否确认使用贤者之石？');
  expect(play.data).toEqual(before);
});

describe('a 砾舟', () => {
  const challenger = (order: number, isDeified: boolean) => {
    // The 900 stones are far too heavy for moving on, so a rebirth that succeeds shows that it
    // does not weigh the bag.
    const play = late({ race: '砾舟', diff: '扩展难度', bag: { 石矛: 1, 石头: 900 } });
    if (isDeified) play.conf.godRaces.push('砾舟');
    play.data.order = order;
    return play;
  };

  // Only a deified one in playthrough 1 has a choice: the first answer declines to move on, the
  // second confirms the rebirth. The other rows get the confirmation alone.
  test.each([
    [1, false, [true]],
    [1, true, [false, true]],
    [2, true, [true]],
  ])('of playthrough %d, deified: %s, is born again there', (order, isDeified, answers) => {
    const play = challenger(order, isDeified);
    play.answer(...answers);
    play.equip('石矛');
    const bind = { index: 2, location: [1, 1], race: '亡灵族' };
    // Of 8 consumed points 3 remain, and `attrPoint` starts at -3 to match. Gold is carried over
    // as it is.
    Object.assign(play.data, { consumePoint: 8, gold: 7, bind });
    play.use(stone);
    const { hp, weight } = createRace('砾舟');
    expect(play.data).toMatchObject({
      order,
      useOrder: 1,
      level: 1,
      consumePoint: 3,
      attrPoint: -3,
      hp,
      maxHp: hp,
      maxWeight: weight,
      weapon: null,
      gold: 7,
      bind: { ...bind, index: 0, location: play.data.location },
    });
    expect(play.data.bag.map(({ name }) => name)).toEqual([
      '短程传送卷轴',
      '水之神殿感应器',
      '狩猎神殿感应器',
      '地图出口感应器',
    ]);
    expect(play.data.date).toEqual(initDate);
  });

  test('who is born into the dark has torches, as in his first life', () => {
    const play = challenger(1, false);
    // `getHuoba` is already set, yet the five torches must come again.
    Object.assign(play.data, { dlcKeepDark: true, getHuoba: true });
    play.use(stone);
    expect(play.data.bag.filter(({ name }) => name === '火把')).toHaveLength(5);
  });

  test('who regrets it finds the life before in the backup', async () => {
    const play = challenger(1, false);
    await play.save();
    backupSaved();
    // Lets the backup finish before the stone is used, so that it holds level 90 and not the new
    // life.
    await play.settle();
    play.use(stone);
    await play.settle();
    expect(await play.stored()).toMatchObject({ level: 1, useOrder: 1 });
    await restoreBackup();
    expect(await play.stored()).toMatchObject({ level: 90, useOrder: 0 });
  });

  test('leaves for the second playthrough once deified, if it wants to and carries little', () => {
    const play = challenger(1, true);
    // With no answer queued the 砾舟 chooses to move on, and there the 900 stones do count.
    play.use(stone);
    expect(spoken()).toContain('你超重了');
    play.data.bag = play.data.bag.filter(({ name }) => name !== '石头');
    play.use(stone);
    expect(play.data).toMatchObject({ order: 2, level: 90, useOrder: 0 });
  });
});
