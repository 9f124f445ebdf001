/*
 * Checks the groundwork under the rest of the game: chance, dates and calendar, number texts,
 * messages and logs, error reports, markup, and the list of windows. Most cases call `newGame`
 * first, because these functions share the state in `session` and the game's data; plain date
 * formatting and markup need no game. Two clocks are kept apart: `play.data.date` is the time in
 * the game, while `play.wait` moves the one by which floating messages expire.
 */
import { readFileSync } from 'node:fs';
import { expect, onTestFinished, test, vi } from 'vitest';
import { getDayOrNight, getPassDay, getSeason } from '../src/core/calendar';
import { derangedArray, getRandoms, randomNum } from '../src/core/chance';
import {
  addDay,
  formatDate,
  formatRealDate,
  getPassMin,
  getTimeText,
  getTimeWords,
  initDate,
  readDate,
} from '../src/core/dates';
import { codexLink, markup, toHtml, toPlain } from '../src/core/markup';
import {
  addBattleLog,
  confirmSay,
  leaveNoticed,
  msg,
  nextPage,
  refuse,
  reportError,
  says,
  sweepFloating,
  winMsg,
} from '../src/core/messages';
import { isOpen, open } from '../src/core/screen';
import { session } from '../src/core/session';
import { formatNumber, percentage } from '../src/core/texts';
import { timeLapses } from '../src/world/clock';
import { newGame } from './game';

test('chance covers its bounds evenly, negative ones too', () => {
  const play = newGame();
  // There are 2001 values from -1000 to 1000, so an even draw of 0.5 falls on the 1001st, which is
  // 0.
  play.draw(0, 0.5, 0.999999);
  expect([randomNum(-1000, 1000), randomNum(-1000, 1000), randomNum(-1000, 1000)]).toEqual([-1000, 0, 1000]);
  // A range whose upper bound lies below the lower gives the lower bound.
  expect(randomNum(0, -1)).toBe(0);
  // Asked for five out of three, it returns each once; only with repeats allowed does it reach
  // five.
  expect(getRandoms([1, 2, 3], 5).sort()).toEqual([1, 2, 3]);
  expect(getRandoms([1, 2, 3], 5, true)).toHaveLength(5);
  // With six equally likely orders, fifty shuffles miss one with a chance of about 6 × (5/6)^50,
  // less than 0.1%.
  const orders = Array.from({ length: 50 }, () => derangedArray([1, 2, 3]).join(''));
  expect([...new Set(orders)].sort()).toEqual(['123', '132', '213', '231', '312', '321']);
});

test.each([
  ['yyyy-MM-dd hh:mm', '1000-03-01 08:00'],
  ['yyyy/M/d hh:mm', '1000/3/1 08:00'],
  ['yyyy年MM月dd日 hh:mm', '1000年03月01日 08:00'],
  ['MMdd', '0301'],
])('a game date in the pattern %s', (pattern, text) => {
  expect(formatDate(initDate, pattern)).toBe(text);
});

test('game dates read back as they were written', () => {
  expect(readDate(formatDate(initDate)).getTime()).toBe(initDate.getTime());
  // Units are cut off, not rounded: 119 seconds are 1 minute, and 3,725,999 ms lose their last
  // 999.
  expect(getPassMin(0, 119_000)).toBe(1);
  expect(getTimeText(3_725_999)).toBe('1小时2分5秒');
  const words = [5, 65, 1565].map((minutes) => getTimeWords(minutes * 60_000));
  expect(words).toEqual(['5分钟', '1小时5分钟', '1天2小时5分钟']);
});

test('real dates are those of the place where the player lives', () => {
  // The offset is what must be added to local time to reach UTC, so -480 minutes means eight hours
  // ahead: 16:30 UTC becomes 00:30 on the next day.
  const offset = vi.spyOn(Date.prototype, 'getTimezoneOffset').mockReturnValue(-8 * 60);
  onTestFinished(() => offset.mockRestore());
  expect(formatRealDate(new Date('2027-02-05T16:30:00Z'))).toBe('2027-02-06 00:30:00');
});

test('summer days are longer than winter days, and under 黑暗侵蚀 no day breaks', () => {
  const play = newGame();
  const look = (date: string) => {
    play.data.date = readDate(date);
    return getDayOrNight();
  };
  const dates = ['1000-07-01 05:00', '1001-01-01 06:00', '1001-01-01 12:00'];
  expect(dates.map(look)).toEqual(['日', '夜', '日']);
  play.data.dlcKeepDark = true;
  expect(dates.map(look)).toEqual(['夜', '夜', '夜']);
});

test('things grow twice as fast in spring and not at all in winter', () => {
  const play = newGame();
  const days = (date: string) => {
    play.data.date = readDate(date);
    // The span is ten days each time, so the differing results come from the season alone.
    return [getSeason(), getPassDay(addDay(play.data.date, -10), play.data.date)];
  };
  expect(['1000-04-01', '1000-07-01', '1000-10-01', '1001-01-01'].map(days)).toEqual([
    ['春', 20],
    ['夏', 10],
    ['秋', 10],
    ['冬', 0],
  ]);
});

// The unit is chosen before rounding to two decimals, so 99,999,999 becomes 10000万 and not 1亿.
// Numbers below 10,000, negative ones among them, stay plain.
test.each([
  [12_300, '1.23万'],
  [10_000, '1万'],
  [9999, '9999'],
  [-50_000, '-50000'],
  [105_000_000, '1.05亿'],
  [99_999_999, '10000万'],
  [3e12, '3万亿'],
])('%d is shown as %s', (number, text) => {
  const play = newGame();
  expect(formatNumber(number)).toBe(String(number));
  play.conf.numberFormat = true;
  expect(formatNumber(number)).toBe(text);
  expect(percentage(2, 3)).toBe(66.67);
});

test('five floating messages show, the newest always among them; logs keep the newest hundred', () => {
  const play = newGame();
  // Each text gets its own character instead of a number, because messages that differ only in
  // digits replace one another on the screen.
  const texts = Array.from({ length: 101 }, (_, i) => `第${String.fromCodePoint(0x4e00 + i)}条`);
  for (const text of texts) winMsg(text);
  expect(play.floating).toEqual(texts.slice(-5));
  expect(play.data.logs).toHaveLength(100);
  // The newest entry comes first, so the 101st message pushed the oldest off the end.
  expect(play.data.logs[0]).toBe(`1000-03-01 08:00：${texts[100]}`);
  msg('只在屏幕上', { isKept: false });
  expect(play.log[0]).toBe('只在屏幕上');
  expect(play.data.logs[0]).toContain(texts[100]);
});

test('a floating message stays until it is read, stands there once, and makes room for a newer one', () => {
  const play = newGame();
  // Doubled in length, because a longer text stays longer: it outlasts the 3 seconds that clear
  // the short ones, but not 6.
  const outcome = '你的召唤失败了，但是古神听见了你的声音，它在梦里看了你一眼'.repeat(2);
  for (const text of [outcome, '金币不足', '太重了', '没有钥匙', '金币不足', '体力不足']) refuse(text);
  // The repeated 金币不足 moves to its later place instead of standing twice, so six calls leave five
  // messages and the limit drops none.
  expect(play.floating).toEqual([outcome, '太重了', '没有钥匙', '金币不足', '体力不足']);
  refuse('背包已满');
  expect(play.floating).toEqual(['太重了', '没有钥匙', '金币不足', '体力不足', '背包已满']);
  refuse(outcome);
  play.wait(3000);
  sweepFloating();
  expect(play.floating).toEqual([outcome]);
  play.wait(3000);
  sweepFloating();
  expect(play.floating).toEqual([]);
});

test('a window that opens takes over the messages of the last moment', () => {
  const play = newGame();
  winMsg('使用了1个面包');
  play.wait(1000);
  winMsg('这里没有怪物');
  // The message from a second ago goes; the one from this moment stays for the window.
  leaveNoticed();
  expect(play.floating).toEqual(['这里没有怪物']);
});

test('of floating messages that differ only in numbers, the newest stands for all', () => {
  const play = newGame();
  for (const left of [13, 12, 11]) winMsg(`分配了1个农奴，剩余：${left}个`);
  winMsg('分配了1个工人，剩余：2.5万个');
  expect(play.floating).toEqual(['分配了1个农奴，剩余：11个', '分配了1个工人，剩余：2.5万个']);
  expect(play.data.logs).toHaveLength(4);
});

test('who listens is told everything once and in its order, refusals and the next page too', () => {
  newGame();
  winMsg('得到了钥匙');
  refuse('太重了');
  // The same words reach the battle log and the messages, but the listener must hear them once.
  addBattleLog('木斧损坏了');
  msg('木斧损坏了');
  says(['第一页', '第二页'], () => says('又一段'));
  nextPage();
  confirmSay();
  expect(session.unspoken).toEqual(['得到了钥匙', '太重了', '木斧损坏了', '第二页', '又一段']);

  // Emptied so that only the hint from the next three acts is counted.
  session.unspoken = [];
  for (let acts = 0; acts < 3; acts++) timeLapses(1);
  expect(session.unspoken.filter((line) => line.includes('任务页面'))).toHaveLength(1);
});

test('an error is told and logged, takes the loading cover away, and ends automatic fights', () => {
  const play = newGame();
  open('loading');
  // `false` lets automatic fights run on; the error has to turn it to `true`.
  session.stopAutoKillMonster = false;
  reportError(new Error('没有这一格'));
  expect([isOpen('loading'), session.stopAutoKillMonster]).toEqual([false, true]);
  for (const told of [session.say.pages[0], play.log[0]]) expect(told).toContain('没有这一格');
});

test('whatever is put into markup is shown to the letter', () => {
  const name = '<img onerror="x">&';
  // Quotes are escaped as well, so that a name can't end an attribute it is put into.
  expect(toHtml(markup`<b>${name}</b>`)).toBe('<b>&lt;img onerror=&quot;x&quot;&gt;&amp;</b>');
  expect(toHtml(name)).not.toContain('<');
  expect(toPlain(toHtml(markup`<b>${name}</b>${codexLink('山')}`))).toBe(name);
  // Nested markup passes through unescaped, while list entries are joined without a separator and
  // escaped one by one.
  expect(toHtml(markup`${markup`<br>`}${[1, '<']}`)).toBe('<br>1&lt;');
});

test('every window that can be opened is drawn', async () => {
  // The library for drawing warns that it isn't built for players here.
  vi.spyOn(console, 'warn').mockReturnValueOnce();
  // Imported here and not at the top, since a static import would run before the warning is
  // silenced.
  const { views } = await import('../src/views');
  // A type is gone at run time, so its names are read from the source. The greedy pattern needs
  // each name on a line of its own, and no other quoted text may follow the type in that file.
  const [, names] = readFileSync('src/core/screen.ts', 'utf8').split('type ViewName =');
  const drawn = views.map(({ name }) => name);
  expect(drawn, '`views.ts` lists what `ViewName` of `core/screen.ts` names, in the same order').toEqual(
    [...names.matchAll(/'(.+)'/g)].map(([, name]) => name),
  );
});
