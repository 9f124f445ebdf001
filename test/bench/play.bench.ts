/*
 * Measures what ordinary play costs in a late game: taps on a real page, a fight that runs by
 * itself, and two pieces of game logic without a page. The page measurements build a play, change
 * its data, and only then hand it to `begin`; the taps that follow are what is measured. Counters
 * outside the callbacks carry on from one tap to the next, so that a tap differs from the one
 * before.
 */
import type { Page } from 'playwright-core';
import { getCanRenderMonster } from '../../src/battle/autoKill';
import { addItem, reduceItem } from '../../src/items/bag';
import { createPiece } from '../../src/items/piece';
import { timeLapses } from '../../src/world/clock';
import { emptyContents } from '../../src/world/saved';
import { lateGame } from '../lateGame';
import { atMost, begin, headless, nextFrame, onPage, onPhone, report, tap } from './measure';

const fed = { hunger: 1e9, water: 1e9, maxHunger: 1e9, maxWater: 1e9, hp: 1e9, maxHp: 1e9, sanSpeed: 0 };

/** A late game without hunger, thirst and ambushes, so that the play goes on. */
function longPlay() {
  const play = lateGame();
  Object.assign(play.data, fed, { safeRun: true });
  return play;
}
const prepare = (page: Page) => begin(longPlay(), page);

onPage('exploring', 33, { prepare, act: (page) => tap(page, '.search') });
onPage('gathering', 33, {
  async prepare(page) {
    // The bush has to lie under the key of the player's own cell before the game begins: a
    // location of [10, 10] joins to '10,10'.
    const play = longPlay();
    const bush = createPiece({ name: '草丛', num: 1000 });
    play.data.world.mapElements[play.data.location.join()] = { ...emptyContents(), elementList: [bush] };
    await begin(play, page);
  },
  act: (page) => tap(page, '.cell .element'),
});
let steps = 0;
onPage('a step on the map', 33, {
  prepare,
  // Step 0 goes right and step 1 left, so the player walks to and fro between two cells however
  // often this runs.
  act: (page) => tap(page, `.to-map .${steps++ % 2 ? 'left' : 'right'}`),
});
onPage('a battle turn', 33, {
  async prepare(page) {
    const play = longPlay();
    play.fight('狼', { hp: 1e9, maxHp: 1e9, atk: 0 });
    await begin(play, page);
  },
  act: (page) => tap(page, '.battle-tile.hand'),
});

/** Long enough for a few saves. */
const fightTime = 8000;
onPhone(
  'fighting by itself',
  async (page) => {
    const play = longPlay();
    const { data } = play;
    Object.assign(data, {
      atk: 1e9,
      weapon: null,
      dlcAutoKillMonster: true,
      autoKillMonsterSpd: 50,
      autoKillMonsterCfg: { selectMonster: getCanRenderMonster().slice(1), selectSkill: '普通攻击' },
    });
    await begin(play, page);
    await tap(page, '.auto-kill-monster');
    await page.locator('.auto-kill-monster-win .main').waitFor();
  },
  async (page, thread) => {
    await tap(page, '.auto-kill-monster-win .main');
    await nextFrame(page);
    // Eight separate seconds, each gauged anew by `busyDuring`, whose gauging stays out of the
    // sum. 3200 ms of work in 8000 ms would be 40 %.
    let busy = 0;
    for (let second = 0; second < fightTime / 1000; second++) {
      busy += await thread.busyDuring(() => page.waitForTimeout(1000));
    }
    const pause = await thread.longestDuring(() => page.waitForTimeout(fightTime));
    report('自动打怪 at 快, share of the thread', (busy / fightTime) * 100, '%', atMost(40, '%'));
    report('自动打怪 at 快, longest pause', pause, 'ms', atMost(100, 'ms'));
  },
);

const { data } = lateGame();
headless(
  'clock steps of a late game',
  () => {
    // Keeps hunger and ambushes away.
    Object.assign(data, fed, { safeRun: true });
    timeLapses(30);
  },
  10_000,
);
const names = data.bag.map(({ name }) => name);
let next = 0;
headless(
  'units put into a bag of 1,000 kinds and taken out',
  () => {
    const name = names[next++ % names.length];
    // Taking out what was just put in leaves the quantities as they were, so `names`, read once,
    // stays valid.
    addItem(name, 1);
    reduceItem(name, 1);
  },
  50_000,
);
