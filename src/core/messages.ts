import { formatDate } from './dates';
import { host } from './host';
import { markup, type Text, toHtml } from './markup';
import { data } from './record';
import { close, isOpen, open, redraw } from './screen';
import { session } from './session';

export const logLines = 100;
const battleLogLines = 200;
const floatingMessages = 5;
/** How many lines may wait to be read out; without a page nothing else removes them. */
const unspokenLines = 20;
/** How long a floating message stays, in ms: long enough to be read. */
const floating = { least: 1000, perCharacter: 60, most: 5000 };

/** Each gets the markup of a log line before it is written, and may turn names in it into links. */
export const lineLinks: ((html: string) => string)[] = [];

const write = (text: Text) => lineLinks.reduce((html, link) => link(html), toHtml(text));

/** Called for every line of the battle log. */
export const onBattleLogLine: ((line: string) => void)[] = [];

function keep(html: string): void {
  if (!data.date) return;
  data.logs = [`${formatDate(data.date)}：${html}`, ...data.logs].slice(0, logLines);
}

/** Has a text read out by screen readers, without showing it. Silent while automatic fights run. */
export function speak(text: Text): void {
  if (!session.stopAutoKillMonster) return;
  session.unspoken.push(toHtml(text));
  if (session.unspoken.length > unspokenLines) session.unspoken.shift();
}

/** A line for the log on the main screen, which isn't saved. */
export function showLine(html: string): void {
  // The battle log may have had the same line read out just now.
  if (session.unspoken.at(-1) !== html) speak({ html });
  session.bodyLog = [html, ...session.bodyLog].slice(0, logLines);
  session.bodyLines++;
  redraw();
}

/** Writes to the game log; events that the player need not be told of at once. */
export function msg(text: Text, { isKept = true } = {}): void {
  if (!data.date) return;
  const html = write(text);
  if (isKept) keep(html);
  showLine(html);
}

/** Asks about something that may come up in every fight: after a yes, not again while the page lives. */
export function agrees(question: string): boolean {
  if (session.agreed.includes(question)) return true;
  if (!host.confirm(question)) return false;
  session.agreed.push(question);
  return true;
}

/** A floating message, kept in the log unless asked otherwise. One that counts as the oldest covers no answer. */
export function winMsg(text: Text, { isKept = true, isOldest = false } = {}): void {
  const html = toHtml(text);
  if (isKept) keep(html);
  showLine(html);
  float(html, isOldest);
}

/** A floating message that no log keeps. One that comes again with every act isn't read out, and covers no answer. */
export function hint(text: Text, isRepeated = false): void {
  if (!isRepeated) speak(text);
  float(toHtml(text), isRepeated);
}

const withoutNumbers = (html: string) => html.replace(/\d[\d.,]*/g, '#');

/**
 * Shows a floating message. One that differs only in its numbers is replaced: quick taps would pile up messages
 * over what they tap. If there are too many, the oldest goes, since the newest answers the latest tap.
 */
function float(html: string, isOldest = false): void {
  const now = host.uptime();
  const words = withoutNumbers(html);
  const others = session.floating.filter((message) => withoutNumbers(message.html) !== words);
  const message = { html, at: now };
  session.floating = (isOldest ? [message, ...others] : [...others, message]).slice(-floatingMessages);
  redraw();
}

function getReadingTime(html: string): number {
  const characters = html.replace(/<[^>]*>/g, '').length;
  return Math.min(floating.least + characters * floating.perCharacter, floating.most);
}

/** A hint or a refusal: shown, kept nowhere. Answers false, for hooks and rules that refuse with it. */
export function refuse(text: Text): false {
  hint(text);
  return false;
}

/** Takes away the floating messages that have had their time. */
export function sweepFloating(): void {
  const now = host.uptime();
  const rest = session.floating.filter(({ html, at }) => now - at < getReadingTime(html));
  if (rest.length === session.floating.length) return;
  session.floating = rest;
  redraw();
}

/** When something else is to be seen, messages that stood long enough to be noticed go: they would only cover it. */
export function leaveNoticed(): void {
  const now = host.uptime();
  session.floating = session.floating.filter(({ at }) => now - at < floating.least);
}

/** A dialogue in pages; `done` runs when the player confirms the last one. */
export function says(pages: Text | Text[], done: () => void = () => {}): void {
  const list = Array.isArray(pages) ? pages : [pages];
  session.say = { pages: list.map(toHtml), page: 0, done };
  open('say-win');
}

/** Has the current page read out. Screen readers read the first one by themselves when the dialogue opens. */
const speakPage = () => speak({ html: session.say.pages[session.say.page] });

export function nextPage(): void {
  session.say.page++;
  speakPage();
}

/** Closes the dialogue first, so that what follows may open the next one. */
export function confirmSay(): void {
  const { done } = session.say;
  session.say.done = () => {};
  close('say-win');
  done();
  // The next dialogue uses the same open window, so screen readers don't notice it by themselves.
  if (isOpen('say-win')) speakPage();
}

/** A text that the player has to close, unless a fight or another alert hides it first. */
export function alertWin(text: Text): void {
  session.alertText = toHtml(text);
  open('alert-win');
}

/** News that comes unasked: the log has it too, for whoever couldn't read the alert. */
export function alertNews(text: Text): void {
  msg(text);
  alertWin(text);
}

/** A text to read, in the window that any subject may fill. */
export function showText(title: string, text: Text): void {
  session.commonTitle = title;
  session.commonText = toHtml(text);
  open('common-win');
}

export function addBattleLog(text: Text): void {
  const html = write(text);
  if (!html) return;
  session.battleLog = [html, ...session.battleLog].slice(0, battleLogLines);
  session.battleLines++;
  if (session.autoBattle === null && session.autoBattleId === null) speak({ html });
  for (const handler of onBattleLogLine) handler(html);
}

/** Tells the player of an error; the game goes on. */
export function reportError(error: unknown): void {
  const failure = error instanceof Error ? error : new Error(String(error));
  close('loading');
  session.stopAutoKillMonster = true;
  if (failure.name === 'DeviceError') {
    alertWin(failure.message);
    return;
  }
  msg((failure.stack ?? failure.message).trim());
  says(markup`报错了,请进入系统，打开[系统-记录-游戏日志]截图发给墨岩翁！${failure.message}`);
}

export function guarded(work: () => void): void {
  try {
    work();
  } catch (error) {
    reportError(error);
  }
}
