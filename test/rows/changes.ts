import { setChance } from '../../src/core/chance';
import { monsterDefaults } from '../../src/core/defaults';
import { conf, data } from '../../src/core/record';
import { getOpened } from '../../src/core/screen';
import { elementCfgs, monsterCfgs, status } from '../../src/core/tables';
import { fromRow } from '../../src/monsters/factory';

/** What a rule changes, told in numbers and names on one line, so that it can be compared. */

/** Where a value stands in the record → the value. */
type Facts = Map<string, unknown>;

/** Fields that are left out: texts, and what other fields tell as well. */
const untold = new Set(
  `id npcId text texts logs dieLog showName version cfg no mark seen
  weight maxEndurance getMonsterItemCount killedMonster killedLevels seePlayer used startAttrs selfAttrs
  map maps worlds npcs renderDates equipList overTask achievement tags items reallyItems stock npcDate locations
  battleMonster weapon armor mount bagEquip`.split(/\s+/),
);

type Fields = Record<string, unknown>;

const isObject = (value: unknown): value is Fields => typeof value === 'object' && value !== null;

const isSame = (one: unknown, other: unknown) =>
  one === other ||
  (Array.isArray(one) && Array.isArray(other) && !one.length && !other.length) ||
  (isObject(one) && isObject(other) && JSON.stringify(one) === JSON.stringify(other));

/** How many there are of something named. */
const counts = new Set(['name', 'quantity', 'num']);

/** Notes what a record says besides its row. */
function note(facts: Facts, path: string, record: object, row: object = {}, known?: Set<string>): void {
  for (const field of Object.keys(record)) {
    const value = record[field as never] as unknown;
    if (value === null || untold.has(field) || known?.has(field)) continue;
    if (isSame(value, row[field as never])) continue;
    const place = path + field;
    if (!isObject(value)) facts.set(place, value);
    else if (value instanceof Date) facts.set(place, value.getTime() / 60_000);
    else if (field === 'showMap') facts.set(place, Object.keys(value).length);
    else if (!Array.isArray(value)) note(facts, `${place}.`, value);
    else if (value.some(isObject)) noteNamed(facts, `${place}.`, value.filter(isObject));
    else if (value.some((entry) => entry !== null)) facts.set(place, `[${value}]`);
  }
}

/** Pieces and statuses stand under their names, with how many there are. */
function noteNamed(facts: Facts, path: string, entries: Fields[]): void {
  for (const entry of entries) {
    const { name, quantity, num } = entry;
    const isPiece = 'quantity' in entry;
    const place = path + name;
    facts.set(place, Number(facts.get(place) ?? 0) + Number((isPiece ? quantity : num) ?? 1));
    const table = isPiece ? elementCfgs : status;
    note(facts, `${place}.`, entry, table.get(String(name)), counts);
  }
}

/** All that shows of the game now; of the enemy, what isn't as its row says. */
function look(): Facts {
  const facts: Facts = new Map();
  const { weapon, armor, mount, bagEquip, battleMonster } = data;
  note(facts, '', data);
  for (const [slot, piece] of Object.entries({ weapon, armor, mount, bagEquip })) {
    if (piece) facts.set(slot, piece.name);
  }
  if (battleMonster) {
    const { name } = battleMonster;
    note(facts, 'enemy.', battleMonster, fromRow(name, monsterCfgs.get(name) ?? monsterDefaults));
  }
  const { races, godRaces, superRaces, drawNum } = conf;
  note(facts, 'conf.', { races, godRaces, superRaces, drawNum });
  const opened = getOpened().filter((name) => name !== 'battle');
  if (opened.length) facts.set('open', opened.sort().join('+'));
  return facts;
}

/** Each step takes the next of these for all its draws: a chance shows by how many steps it comes true in. */
const faces = [0.005, 0.15, 0.35, 0.55, 0.75, 0.95];
/** After so many draws in one step the numbers vary: some rules draw until something fits. */
const patience = 100;

let dealt: number[] = [];

/** Within a step: its next draws, as fractions from 0 to 1. */
export function deal(...draws: number[]): void {
  dealt = draws;
}

/** Runs the steps, and tells each value that changed, with all that it has been. */
export function watch(...steps: (() => void)[]): string {
  const stations = new Map<string, unknown[]>();
  let before = look();
  steps.forEach((step, turn) => {
    let drawn = 0;
    const roll = () => (drawn++ < patience ? faces[turn % faces.length] : (drawn * 0.618) % 1);
    dealt = [];
    setChance(() => dealt.shift() ?? roll());
    step();
    const after = look();
    for (const place of new Set([...before.keys(), ...after.keys()])) {
      const [was, is] = [before.get(place), after.get(place)];
      if (was === is) continue;
      if (!stations.has(place)) stations.set(place, [was]);
      stations.get(place)!.push(is);
    }
    before = after;
  });
  const told = [...stations].map(([place, values]) => {
    const list = values.map((value) => value ?? '-');
    return `${place} ${list.join('→')}`;
  });
  return told.join(', ') || 'nothing';
}
