/*
 * Runs the game's switches, rule sets, codex, display options, save slots and bag clearing against
 * a game made by newGame, and checks what they leave in the data, the settings, the session and
 * the stored save. The functions under test mostly take no game as an argument, so they work on
 * shared state and newGame has to come first in a test. A test then queues replies with answer,
 * acts, and reads back the questions in asked, the notices in floating and the lines in log. Where
 * saving matters, settle and wait let pending work and time pass before the result is read.
 */
import { describe, expect, test, vi } from 'vitest';
import { getTiles } from '../src/battle/tiles';
import { noAiAsk, renderCybernetByName } from '../src/codex/codex';
import { addMin, initDate } from '../src/core/dates';
import { writeRecords } from '../src/core/device';
import { host, setHost } from '../src/core/host';
import { isOpen } from '../src/core/screen';
import { session } from '../src/core/session';
import { isFree } from '../src/core/slots';
import { backupSaved } from '../src/core/store';
import { monsterCfgs } from '../src/core/tables';
import { exportSlot } from '../src/core/wholeSlots';
import { clearBag, destroyClutter, getClutter } from '../src/items/clutter';
import { getLuck } from '../src/items/drops';
import { toggleItemLock } from '../src/items/locks';
import { getUseButtons } from '../src/items/use';
import { verification } from '../src/oldgods/checks';
import { startGame } from '../src/start/play';
import {
  changeHomeNum,
  isNight,
  seeSavePath,
  setImgColor,
  showUnkillMyth,
  toggleBottomWin,
  toggleNight,
} from '../src/system/display';
import { mayChooseRules, ruleSets, toggleDlc } from '../src/system/ruleSets';
import { takeSave } from '../src/system/saveFile';
import {
  leaveGame,
  openSaves,
  previewSlot,
  restoreSaved,
  slots,
  switchDifficulty,
} from '../src/system/slots';
import { flipSwitch, isSwitchedOn, switchGroups } from '../src/system/switches';
import { lookAgain } from '../src/world/cell';
import { timeLapses } from '../src/world/clock';
import { entriesHere } from '../src/world/entries';
import { countTorches } from '../src/world/hazards';
import { emptyContents } from '../src/world/saved';
import { newGame, type Play } from './game';

/**
 * Flattened once on load, in the order of the groups; the tests below compare whole arrays, so
 * that order counts.
 */
const switches = switchGroups.flatMap((group) => group.switches);
/**
 * The exclamation mark only quiets the type checker: a label that no switch bears would hand
 * undefined to flipSwitch at run time. The same holds for rule below.
 */
const flip = (label: string) => flipSwitch(switches.find((one) => one.label === label)!);
const rule = (label: string) => ruleSets.find((one) => one.label === label)!;

/**
 * Replaces the whole record of cell 10,10, so nothing else is left there. The tests count on this
 * being the player's cell, because entriesHere has to list the monster put here.
 */
const cellWith = (play: Play, ...monsterList: string[]) => {
  play.data.world.mapElements['10,10'] = { ...emptyContents(), monsterList };
};
/**
 * Starts a fight before it reads the tiles, so calling it changes the game and is not a mere look.
 */
const tileNames = (play: Play) => {
  play.fight('狼');
  return getTiles('全部').map(({ name }) => name);
};

describe('switches', () => {
  test('on a new device show what is there, and change nothing else', () => {
    newGame();
    // An exact list: a new switch that is on by default, or a change in the order of groups, has
    // to be entered here too.
    expect(switches.filter(isSwitchedOn).map(({ label }) => label)).toEqual([
      '季节日夜',
      '神话存活提醒',
      '页面元素过滤',
      '怪物等级',
      '制造栏持有数',
      '自动打怪统计',
      '成就领取提示',
      '移动键盘',
      '死亡日志',
      '打出6孔提醒',
    ]);
  });

  test('each holds after a reload, even when the page is killed at once', async () => {
    const play = newGame({ diff: '扩展难度', terrain: '末地' });
    await play.save();
    const before = switches.map(isSwitchedOn);
    // No replies are queued, so switches that ask something must also turn over on the default
    // reply of the test game.
    for (const one of switches) flipSwitch(one);
    const after = switches.map(isSwitchedOn);
    expect(after).toEqual(before.map((on) => !on));
    await play.reload();
    expect(switches.map(isSwitchedOn)).toEqual(after);
    await play.settle(3000);
    // This flip gets a settle without extra time and then a killed reload, so it must have been
    // stored at once. A write left to a later timer would be lost, and the filter below would find
    // no difference.
    flip('怪物等级');
    await play.settle();
    await play.reload({ killed: true });
    expect(switches.filter((one, i) => isSwitchedOn(one) !== after[i])).toMatchObject([
      { label: '怪物等级' },
    ]);
  });

  // Columns are the label, words for the title, a look at the game, and what that look yields with
  // the switch untouched and after one flip. A look may itself act on the game, for instance start
  // a fight or lock an item.
  test.each<[string, string, (play: Play) => unknown, unknown, unknown]>([
    ['怪物等级', 'hides the levels of monsters', () => entriesHere()[0].level, 1, undefined],
    [
      '隐藏宝藏',
      'takes the digging off the cell',
      (play) => {
        play.data.treasureMaps = { 0: [{ location: [10, 10] }] } as unknown as Play['data']['treasureMaps'];
        return entriesHere().some(({ kind }) => kind === 'excavate');
      },
      true,
      false,
    ],
    ['闪避按钮', 'brings the tile for a dodge', (play) => tileNames(play).includes('闪避'), false, true],
    [
      '自动攻击',
      'brings the tile that attacks by itself',
      (play) => tileNames(play).includes('自动攻击'),
      false,
      true,
    ],
    [
      '逃跑提示',
      'asks before a flight',
      (play) => {
        // The wolf is made to see the player before the flight is tried; the look then searches
        // the questions asked, not the outcome of the flight.
        play.fight('狼').seePlayer = true;
        play.tap('run');
        return play.asked.some((text) => text.includes('逃跑'));
      },
      false,
      true,
    ],
    [
      '禁用全部使用',
      'takes away the button that uses all',
      (play) => getUseButtons(play.held('浆果')).some(({ label }) => label === '使用全部'),
      true,
      false,
    ],
    [
      '锁定物品数量',
      'asks how many stay',
      (play) => {
        // The reply is queued in both runs but matters only with the switch on. With it off, the
        // lock is set without a number and lockNum stays 0.
        play.answer('3');
        toggleItemLock(play.held('浆果').id);
        return play.held('浆果').lockNum;
      },
      0,
      3,
    ],
    ['自动续用复活', 'tells what it will not do', () => session.say.pages.length, 0, 1],
    ['不启用幸运值', 'makes luck count for nothing', () => getLuck(), 40, 0],
    [
      '检定记录',
      'tells each roll of the dice',
      (play) => {
        // Only the presence of a log line is checked, so the result of the roll does not matter.
        verification({ attr: 50 });
        return play.log.length > 0;
      },
      false,
      true,
    ],
    [
      '精英怪提醒',
      'tells that an elite is here',
      (play) => {
        // Takes the first elite in the table instead of a fixed name. The cell changes after the
        // game was set up, so lookAgain is needed to notice the monster.
        cellWith(play, [...monsterCfgs].find(([, { type }]) => type === '精英')![0]);
        lookAgain();
        return session.alertText;
      },
      '',
      '发现精英怪',
    ],
  ])('%s %s', (label, _what, look, before, after) => {
    const scene = () => {
      const play = newGame({ terrain: '末地', bag: { 浆果: 5 }, is: { luck: 40 } });
      cellWith(play, '史莱姆');
      return play;
    };
    // The first look uses up its scene, so the flipped case gets a new one; otherwise a fight, a
    // lock or a log line from the first look would spoil the second.
    expect(look(scene())).toEqual(before);
    const play = scene();
    flip(label);
    expect(look(play)).toEqual(after);
  });

  // Whole percents from 1 to 80 are taken and the fraction is dropped: 12.5 becomes 12 and is kept
  // as 0.12. Zero, 81, words and a cancelled question leave the switch off and the share at 0.2.
  test.each([
    ['80', true, 0.8],
    ['12.5', true, 0.12],
    ['0', false, 0.2],
    ['81', false, 0.2],
    ['许多', false, 0.2],
    [null, false, 0.2],
  ])('the warning of wounds, answered with %s, is %s', (answer, isOn, share) => {
    const { conf, answer: reply } = newGame();
    reply(answer);
    flip('血量提醒');
    expect(conf).toMatchObject({ hpWarning: isOn, hpWarningHpPer: share });
  });

  test('the warning of wounds is switched off without a question', () => {
    const { conf, asked } = newGame();
    // Set directly, so that no question from switching on gets into asked.
    conf.hpWarning = true;
    flip('血量提醒');
    expect([conf.hpWarning, asked]).toEqual([false, []]);
  });

  test('a refused warning leaves the continuous attack off; it is given once a game', () => {
    const { conf, answer, asked } = newGame();
    answer(false);
    flip('连续攻击');
    expect(conf.keepAtk).toBe(false);
    // The refusal above was the first question. These three flips go on, off and on: the first
    // asks again and is accepted, the last no longer asks, which makes two questions in all.
    for (let i = 0; i < 3; i++) flip('连续攻击');
    expect(conf.keepAtk).toBe(true);
    expect(asked).toHaveLength(2);
  });
});

describe('rule sets', () => {
  // A game at its very first minute. The change is spread after the date, so a test can move the
  // date on as well.
  const born = (change: object = {}) =>
    newGame({ diff: '扩展难度', terrain: '末地', is: { date: initDate, ...change } });

  test('are for 扩展难度, and for who has used a voucher', () => {
    born();
    expect(mayChooseRules()).toBe(true);
    // Made without a difficulty, so the voucher alone decides: holding it is not enough, it has to
    // be used.
    const play = newGame({ bag: { DLC体验券: 1 } });
    expect(mayChooseRules()).toBe(false);
    play.use('DLC体验券');
    expect(mayChooseRules()).toBe(true);
  });

  // The first two rows try to switch a rule on too late; the last two try to switch off one that
  // is already on. In each case the flag stays, a reason floats up and no question is put.
  test.each([
    ['怪物武装', { level: 10 }, '10级之前'],
    ['怪物武装', { order: 2 }, '1周目'],
    ['怪物武装', { dlcMonsterEquip: true, date: addMin(initDate, 1) }, '刚创建'],
    ['手动存档', { dlcHandSave: true, order: 2 }, '不允许关闭'],
  ])('%s stays as it is for %o', (label, change, reason) => {
    const play = born(change);
    const { flag } = rule(label);
    const before = play.data[flag];
    toggleDlc(rule(label));
    expect(play.data[flag]).toBe(before);
    expect(play.floating.join()).toContain(reason);
    expect(play.asked).toEqual([]);
  });

  test('one is chosen with a question, and put off in the first minute without', () => {
    const play = born();
    // Only the first question is refused. The second toggle asks again and is accepted, the third
    // switches off silently, hence two questions for three toggles.
    play.answer(false);
    toggleDlc(rule('完全体'));
    expect(play.data.dlcMonsterAllSkill).toBe(false);
    toggleDlc(rule('完全体'));
    expect(play.data.dlcMonsterAllSkill).toBe(true);
    toggleDlc(rule('完全体'));
    expect(play.data.dlcMonsterAllSkill).toBe(false);
    expect(play.asked).toHaveLength(2);
  });

  // The last column counts the questions after the first one, which asks for consent. 12.7 is cut
  // to 12 and kept as 0.12; 81 brings one question more and still leaves the rule off, while an
  // empty or cancelled reply ends it at once.
  test.each([
    ['12.7', true, 0.12, 1],
    ['81', false, 0.2, 2],
    ['', false, 0.2, 1],
    [null, false, 0.2, 1],
  ])('the automatic fight, told to stop at %s, is %s', (answer, isOn, share, said) => {
    const play = born({ level: 50, order: 3 });
    play.answer(true, answer);
    toggleDlc(rule('自动打怪'));
    expect(play.data).toMatchObject({ dlcAutoKillMonster: isOn, dlcAutoKillMonsterHpPer: share });
    expect(play.asked).toHaveLength(said + 1);
  });

  test('automatic fights may be switched off at any time, without a question', () => {
    // An hour after the start 怪物武装 could no longer be switched off, as tested above; this rule is
    // exempt from that limit.
    const play = born({ dlcAutoKillMonster: true, order: 3, date: addMin(initDate, 60) });
    toggleDlc(rule('自动打怪'));
    expect([play.data.dlcAutoKillMonster, play.asked]).toEqual([false, []]);
  });

  test.each([
    ['a newborn five torches, once', initDate, 5],
    ['nobody else any', addMin(initDate, 60), 0],
  ])('darkness gives %s', (_, date, torches) => {
    const play = born({ date });
    // For the newborn this means on, off and on again. The rule begins twice, yet the bag must
    // hold five torches and not ten, each as an entry of its own.
    for (let i = 0; i < 3; i++) toggleDlc(rule('黑暗侵蚀'));
    expect(play.data.bag.map(({ name }) => name)).toEqual(Array(torches).fill('火把'));
  });

  test('in the dark only a torch shows what can be gathered and fought', () => {
    const play = newGame({ here: ['狼'], bag: { 火把: 1 }, is: { inDungeon: true, dlcKeepDark: true } });
    const shown = () => entriesHere().map(({ kind }) => kind);
    expect(shown()).toContain('monster');
    // entriesHere works from the present bag, so losing the torch hides the wolf at once. The two
    // dungeon entries remain, so the player can still get out.
    play.data.bag = [];
    expect(shown()).toEqual(['leave-dungeon', 'reload-dungeon']);
  });

  test('a fate month is drawn and told; later ones only to those who want it', () => {
    const play = born();
    toggleDlc(rule('命运之月'));
    const first = play.data.monthType!;
    expect(session.alertText).toContain(first.text);
    expect(play.conf.showFateMonth).toBe(true);
    // Off and on again: toBe demands the very same object, so toggling cannot be used to draw a
    // better month.
    for (let i = 0; i < 2; i++) toggleDlc(rule('命运之月'));
    expect(play.data.monthType).toBe(first);
    flip('命运之月弹窗');
    session.alertText = '';
    // Months count from 0 in Date.UTC, so this is 31 March, 23:00. The 120 minutes below lead to 1
    // April, 01:00, and so to month 04. The huge health keeps the player alive meanwhile, and
    // statusDate is moved along so that it does not lag behind the new date.
    Object.assign(play.data, { hp: 1e9, maxHp: 1e9, date: new Date(Date.UTC(1000, 2, 31, 23)) });
    play.data.statusDate = play.data.date;
    timeLapses(120);
    expect(play.data.monthType?.month).toBe('04');
    expect(session.alertText).toBe('');
  });

  test('the end of the world begins on the next day', () => {
    const play = born();
    toggleDlc(rule('世界末日'));
    expect(play.data.doomsday).toBe('1000-03-01');
  });

  test('with the end of magic, the awakened are what they were, and keep what they wear', () => {
    const play = newGame({
      race: '人类-战士',
      diff: '扩展难度',
      level: 9,
      bag: { 石矛: 1 },
      is: { date: initDate },
    });
    const spear = play.equip('石矛');
    toggleDlc(rule('末法时代'));
    expect(play.data.race.name).toBe('人类');
    // Compared by identity: the spear must stay the same object in the hand, not be taken off or
    // replaced by an equal one.
    expect(play.data.weapon).toBe(spear);
  });

  test('where no merchant takes its points, world power stays in the bag', () => {
    const power = '世界之力：128点';
    const play = newGame({ diff: '扩展难度', bag: { [power]: 1 }, is: { dlcOriginal: true } });
    play.use(power);
    // Using the item must neither consume it nor credit any points, so both sides are checked.
    expect([play.held(power).quantity, play.data.worldPower]).toEqual([1, 0]);
  });

  test('who is reborn in the dark has light', () => {
    const play = newGame({ race: '砾舟', diff: '扩展难度', bag: { 贤者之石: 1 }, is: { dlcKeepDark: true } });
    play.use('贤者之石');
    expect(countTorches()).toBe(100);
  });

  test('by hand means by hand: the game is written when the rule begins, and then only when asked', async () => {
    const play = born();
    await play.save();
    toggleDlc(rule('手动存档'));
    // Nothing but the toggle asks for a save here, so finding the flag in the store proves that
    // the rule wrote itself. Without that write, a reload would bring back a game that still saves
    // automatically.
    await play.settle();
    expect((await play.stored()).dlcHandSave).toBe(true);
    timeLapses(60);
    // Five seconds give an automatic save ample time to happen; the stored date must still be the
    // one from before the hour passed.
    await play.settle(5000);
    expect(new Date((await play.stored()).date)).toEqual(initDate);
    await play.save();
    expect(new Date((await play.stored()).date)).toEqual(addMin(initDate, 60));
  });
});

describe('the codex', () => {
  test('is searched by name, a thing once for each type that lists it', () => {
    newGame();
    const { nameHas } = noAiAsk('史莱姆');
    const found = nameHas.filter(({ name }) => name === '史莱姆').map(({ type }) => type);
    // One name listed under two types gives two hits, but no type gives the same name twice.
    expect(found).toEqual(['种族', '怪物']);
    expect(noAiAsk('没有这样的东西')).toEqual({ nameHas: [], contentHas: [] });
  });

  test('says when it has no such entry', () => {
    const play = newGame();
    renderCybernetByName('没有');
    expect(play.floating).toEqual(['图鉴中未找到没有，请试试手动查找']);
  });
});

describe('display', () => {
  test('a dark phone brings night colours, until the player wants the day', () => {
    newGame();
    setHost({ ...host, isDark: () => true });
    // Each round reads before it toggles, so the first value comes from the device alone. The
    // later ones follow the player's choice, although the device stays dark.
    const looks = [0, 1, 2].map(() => {
      const isDark = isNight();
      toggleNight();
      return isDark;
    });
    expect(looks).toEqual([true, false, true]);
  });

  test('the facilities of a home stand in one to three columns, the close buttons above or below', () => {
    const { conf } = newGame();
    const looks = Array.from({ length: 4 }, () => {
      changeHomeNum();
      toggleBottomWin();
      return [conf.homeNum, conf.isBottomWin];
    });
    // Columns run 1, 2, 3 and back to 1, and the buttons just alternate. Values are read after
    // each change, so the starting state of one column and buttons above does not appear.
    expect(looks).toEqual([
      [2, true],
      [3, false],
      [1, true],
      [2, false],
    ]);
  });

  test('an app tells where it keeps the saves, and closes when the player leaves', () => {
    const play = newGame();
    seeSavePath();
    // Without a shell there is no path to tell, and leaving can only show the text it was given.
    expect(play.floating).toEqual(['无法获取存档位置']);
    leaveGame('现在可以关闭');
    expect(session.alertText).toBe('现在可以关闭');
    const exit = vi.fn();
    setHost({ ...host, shell: () => ({ exit, oldPath: () => '/data/old', newPath: () => '/sdcard/new' }) });
    seeSavePath();
    // The s flag lets the dots run across line breaks. The pattern also fixes the order, the old
    // path before the new one.
    expect(session.commonText).toMatch(/未授权.*\/data\/old.*已授权.*\/sdcard\/new/s);
    leaveGame('');
    expect(exit).toHaveBeenCalledOnce();
  });

  // The percent is stored as text with two decimals, so 25 becomes 0.25. Zero is a valid answer,
  // but an empty one is not, although Number('') is also 0; it keeps the old value, as do words
  // and a cancelled question.
  test.each([
    ['25', '0.25'],
    ['150', '1.50'],
    ['0', '0.00'],
    ['abc', '0.40'],
    ['', '0.40'],
    [null, '0.40'],
  ])('pictures shine through as asked: %s', (answer, opacity) => {
    const play = newGame();
    play.conf.bgOpacity = '0.40';
    play.answer(answer);
    setImgColor();
    expect(play.conf.bgOpacity).toBe(opacity);
  });

  test('only myth monsters still to be killed are named', () => {
    const play = newGame({ is: { killedMyth: ['神性史莱姆'] } });
    showUnkillMyth();
    const names = session.commonText.split('有：')[1].split('，');
    expect(names).toContain('扭曲邪物');
    // The first three names must match in full, while 宝石巨人 is barred anywhere in a name. Only the
    // first of them is missing because it was killed; the others are never listed as targets.
    expect(names.filter((name) => /^(神性史莱姆|创世神|狼)$|宝石巨人/.test(name))).toEqual([]);
    expect(play.log).toContain(session.commonText);
  });
});

describe('slots', () => {
  test('are left alone for two seconds after the start', async () => {
    const play = newGame();
    await startGame();
    openSaves();
    switchDifficulty();
    // Both calls must do nothing this early: no window opens and no question is asked.
    expect([isOpen('saves'), play.asked]).toEqual([false, []]);
    play.wait(2000);
    openSaves();
    expect(isOpen('saves')).toBe(true);
  });

  test('show the game of the last one tapped, however long another takes to read', async () => {
    const play = newGame();
    await play.save();
    await writeRecords({ 'mirenstride-2': JSON.stringify(await play.stored()) });
    // Both reads start together and slot 3 is tapped last. Should the read of the filled slot 2
    // end later, it must not put its game into preview. Note that map also passes the index as a
    // second argument.
    await Promise.all(['mirenstride-2', 'mirenstride-3'].map(previewSlot));
    expect(slots).toEqual({ marked: 'mirenstride-3', preview: null, isFree: true });
  });

  test('take no file in the place of a game, and none that lacks its game or its worlds', async () => {
    const play = newGame({ level: 7 });
    await play.save();
    const content = await exportSlot();
    play.file.content = content;
    // The file holds level 7 and the slot level 8, so the stored level shows whether the import
    // overwrote anything.
    play.data.level = 8;
    await play.save();
    expect(await takeSave('mirenstride-1')).toBe(false);
    expect(await play.stored()).toMatchObject({ level: 8 });
    for (const lack of [{ 'mirenstride-1': '{}' }, { 'mirenstride-1-worlds': '[]' }]) {
      // The file is JSON whose values are again JSON text. The spread puts an empty game or an
      // empty list of worlds over one key and leaves the rest intact, so each refusal has a single
      // cause.
      play.file.content = JSON.stringify({ ...JSON.parse(content), ...lack });
      expect(await takeSave('mirenstride-2')).toBe(false);
    }
    expect(await isFree('mirenstride-2')).toBe(true);
  });

  test('go back to their backup, and stay as they are where there is none', async () => {
    const play = newGame({ level: 30, is: { restoreNum: 1 } });
    await play.save();
    await restoreSaved();
    expect(session.alertText).toBe('当前存档没有可用的备份');
    backupSaved();
    // backupSaved is not awaited, so the backup has to be given time to finish before it can be
    // restored.
    await play.settle();
    await restoreSaved();
    expect(session.alertText).toContain('2秒后将进入还原后的存档');
    // Both questions speak of 2 restores left, so the first attempt, which found no backup, did
    // not use one up.
    expect(play.asked).toEqual(Array(2).fill(expect.stringContaining('还可以还原2次')));
  });
});

test('a crowded bag is thinned out by kinds, the plain first; what is locked or worn stays', () => {
  const play = newGame({ bag: { 石矛: 6, 木材: 9 } });
  const worn = play.equip('石矛');
  const locked = play.data.bag[1];
  locked.isLock = true;
  // The six spears are separate entries: the worn one, the locked one, these two, and two plain
  // ones further on.
  const [, , enchanted, inlaid] = play.data.bag;
  enchanted.enhancements = { name: '锋利' };
  inlaid.hole = ['la'];
  // Six spears less the worn and the locked one make 4. The wood is not counted as clutter.
  expect([...getClutter('背包')]).toEqual([['石矛', 4]]);
  destroyClutter('背包', '石矛', 2);
  // Destroying two takes the two plain spears, so the enchanted one and the inlaid one are still
  // there and make up the next count of 2.
  expect(play.data.bag).toEqual(expect.arrayContaining([enchanted, inlaid]));
  expect([...getClutter('背包')]).toEqual([['石矛', 2]]);
  clearBag();
  // Clearing goes further than the clutter list: the wood and the two improved spears go as well,
  // and only the worn and the locked spear remain.
  expect(play.data.bag).toEqual([worn, locked]);
});
