/*
 * Read-only windows for logs, records and news. Their draw functions take the text afresh from the
 * character's record, the device's settings, the running session or bundled text, and pass it to a
 * shared list or show a hint if there is nothing. Three of the windows have an opener that also
 * ticks off a guide task.
 */
import { html } from 'lit-html';
import changeLog from '/logs.txt?raw';
import { conf, data } from '../../core/record';
import { open, type ViewName } from '../../core/screen';
import { session } from '../../core/session';
import { empty, facts, field, showStored } from '../../page/parts';
import type { View } from '../../page/view';
import { taskOver } from '../../tasks/guide';
import { announcements } from '../announcements';

/** The windows with logs, records and news. */

const opener = (name: ViewName) => () => {
  // The three openers share this one task, so whichever log is opened first completes it. Later
  // calls do nothing, as taskOver ignores a task that is already done.
  taskOver('205');
  open(name);
};
export const openLogs = opener('logs');
export const openDieLog = opener('del-log-win');
export const openNewBattleLog = opener('new-battle-log');

/**
 * Takes the hint for an empty list as an argument, so each window can say why it has nothing to
 * show. The lines keep the order of the list.
 */
const lines = (list: readonly string[], none: string) =>
  list.length
    ? html`<div class="lines">${list.map((line) => html`<p>${showStored(line)}</p>`)}</div>`
    : empty(none);

/** What happened to this character, with its dates, the newest first. */
export const logs: View = {
  name: 'logs',
  kind: 'window',
  title: '游戏日志',
  draw: () => lines(data.logs, '还没有日志。你做过的事会记在这里'),
};

/** The deaths of every character on this device. */
export const dieLog: View = {
  name: 'del-log-win',
  kind: 'window',
  title: '死亡日志',
  // The setting only hides the list. conf.dieLog isn't touched here, so earlier deaths show again
  // once the log is switched back on.
  draw: () =>
    conf.hideDieLog
      ? empty('你不想看死亡日志，所以你关掉了。想看的话，在主页的功能按钮里打开它就开了')
      : lines(conf.dieLog, '还没有人死去'),
};

export const lastBattle: View = {
  name: 'new-battle-log',
  kind: 'window',
  title: '最近战斗日志',
  // Tells two cases apart: no log at all means no battle in this session, while an empty array is
  // truthy and reaches lines, which says that the battle left no record.
  draw: () =>
    session.newBattleLog
      ? lines(session.newBattleLog, '上一场战斗没有留下记录')
      : empty('这次打开游戏后还没有战斗过'),
};

export const endlessRecords: View = {
  name: 'dungeon-killed-level-rank',
  kind: 'window',
  title: '无限副本击杀记录',
  draw: () => {
    // Maps a name to a level, so there is one row for each name: an entry of 12 is shown as LV12.
    const records = Object.entries(data.killedLevels);
    return records.length
      ? facts(records.map(([name, level]) => field(name, `LV${level}`)))
      : empty('还没有记录。在无限副本里击杀怪物后，最高等级会记在这里');
  },
};

/** Plain text from a file. */
export const changes: View = {
  name: 'update-logs-win',
  kind: 'window',
  title: '更新日志',
  // Trimming removes blank lines at both ends of the file, while the breaks inside the text stay
  // in the string.
  draw: () => html`<p class="lines plain">${changeLog.trim()}</p>`,
};

export const news: View = {
  name: 'annos',
  kind: 'window',
  title: '公告',
  draw: () => html`<div class="lines">${announcements.map((text) => html`<p>${text}</p>`)}</div>`,
};
