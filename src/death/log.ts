import { formatRealDate } from '../core/dates';
import { host } from '../core/host';
import { markup, type Text } from '../core/markup';
import { msg } from '../core/messages';
import { conf, data, diff } from '../core/record';
import { saveConf } from '../core/store';
import { inEndlessDungeon } from '../monsters/scaling';

/** Deaths that the list holds at most. */
export const keptDeaths = 100;

/** Writes a death to the log, and to the list of deaths that all slots share. */
export function addDieLog(reason: Text): void {
  msg(reason);
  // A fall in an endless dungeon is none, unless no mind is left to come home.
  if (inEndlessDungeon() && data.maxSan > 0) return;
  const slot = conf.savedName.replace('mirenstride-', '');
  const when = formatRealDate(new Date(host.now()));
  const entry = markup`<h5>${when} ${diff}存档${slot} ${data.race.name}LV${data.level}</h5>${reason}`;
  conf.dieLog = [entry.html, ...conf.dieLog].slice(0, keptDeaths);
  saveConf();
}
