/*
 * Drives the game's fight screen in a real browser and checks what a thumb can read, hit and set
 * off there. A game state is prepared in the test process, with its settings and enemy changed as
 * needed, and only then carried to an opened page by `toPage`; from there on the checks go by what
 * the page shows. `armed` supplies the crowded fight, `enemyHp` the text that tells whether a blow
 * has landed. Taps that must follow each other without a pause run inside `inOneRow` and aim at
 * coordinates measured beforehand, while `hold` plays a resting finger.
 */
import type { Locator, Page } from 'playwright-core';
import { expect, test } from 'vitest';
import { getCanRenderMonster } from '../../src/battle/autoKill';
import { elementCfgs } from '../../src/core/tables';
import { createPiece } from '../../src/items/piece';
import type { BattleMonster } from '../../src/monsters/types';
import { newGame } from '../game';
import { drawn, enlargeText, hit, inOneRow, letAllCome, openPage, tap } from './browser';

/** A fight with everything that a hunter carries: thirty tiles and more. */
function armed(enemy: Partial<BattleMonster> = {}) {
  // The bag must hold the spear and the armour before the two `equip` calls below name them.
  const play = newGame({ level: 40, bag: { 石矛: 1, 软皮甲: 1 }, is: { hp: 500, maxHp: 500 } });
  // Keeps the names of those elements whose row has `battleUse`, `isThrow` or `myAtk`. Up to forty
  // go into the bag, and the first test counts on at least thirty tiles coming of them.
  const offered = [...elementCfgs].filter(([, row]) => row.battleUse || row.isThrow || row.myAtk);
  for (const [name] of offered.slice(0, 40)) play.data.bag.push(newPiece(name));
  play.equip('石矛');
  play.equip('软皮甲');
  // `enemy` is spread last, so a test's own `hp: 1` replaces the 500 given here.
  play.fight('狼', { hp: 500, maxHp: 500, ...enemy });
  return play;
}
/**
 * Defined after `armed`, which is fine as long as `armed` is called only from tests, when the
 * module has been evaluated.
 */
const newPiece = (name: string) => createPiece({ name, quantity: 9 });

/**
 * Gives the text as drawn, such as "500/500". The tests compare it only with earlier readings or a
 * literal of that form, so it is never parsed.
 */
const enemyHp = (page: Page) => page.locator('.battle-enemy .hp-num').innerText();

// The empty case takes the defaults of `openPage`: 390 by 844, light.
test.each([{ width: 320, height: 568 }, {}, { width: 480, dark: true }])(
  'thirty tiles are easy to read and to hit: %o',
  async (screen) => {
    const page = await openPage(screen);
    await armed().toPage(page);
    await page.locator('.battle-tile.hand').waitFor();
    // Scrolls to the end anew at each poll, so tiles that are added only as the list is scrolled
    // are counted too.
    const seeMore = async () => {
      await page.locator('.battle-more').evaluate((list) => list.scrollTo(0, list.scrollHeight));
      return page.locator('.battle-tile').count();
    };
    await expect.poll(seeMore).toBeGreaterThanOrEqual(30);
    const tiles = await page.locator('.battle-tile').evaluateAll((list) =>
      list.map((tile) => {
        const { left, right, width, height } = tile.getBoundingClientRect();
        // Content larger than the box it lies in gives a scroll size above the client size, in
        // either direction.
        const isCut = tile.scrollWidth > tile.clientWidth || tile.scrollHeight > tile.clientHeight;
        return { name: tile.textContent, left, right, width, height, isCut };
      }),
    );
    // 390 repeats the default width of `openPage`, for the case that names none; the two must
    // change together. At 320 px a tile whose right edge lies at 321 counts as hard to hit.
    const hard = tiles.filter(
      ({ left, right, width, height, isCut }) =>
        isCut || width < 100 || height < 44 || left < 0 || right > (screen.width ?? 390),
    );
    expect(hard).toEqual([]);
  },
);

test.each([
  [390, 844],
  [320, 568],
  [568, 320],
])('with letters twice as large a fight at %i × %i px can be read and fought', async (width, height) => {
  const page = await openPage({ width, height });
  // Eight digits on both sides of the slash make the line of the enemy long, which is where
  // doubled letters would first run out of room.
  await armed({ hp: 12_345_678, maxHp: 12_345_678, atk: 0 }).toPage(page);
  const weapon = page.locator('.battle-tile.hand');
  await weapon.waitFor();
  // Comes after the tiles are there, and changes the style rules loaded at that moment as well as
  // the size of the body.
  await enlargeText(page, 2);
  // Looks at width alone: boxes may grow or overflow downwards here, unlike in the test above.
  const cut = await page
    .locator('.battle :is(.battle-enemy, .self, .battle-tile)')
    .evaluateAll((boxes) =>
      boxes.filter((box) => box.scrollWidth > box.clientWidth).map((box) => box.textContent),
    );
  expect(cut).toEqual([]);
  const hp = await enemyHp(page);
  await weapon.tap();
  await expect.poll(() => enemyHp(page)).not.toBe(hp);
});

test('the switch 自动攻击 brings its tile, and stays where it was tapped; two quick taps only stop the attack', async () => {
  const page = await openPage();
  await armed({ hp: 1e6, maxHp: 1e6, atk: 0 }).toPage(page);
  const switchOn = page.getByRole('switch', { name: '自动攻击' });
  // Taken before the switch is on, since the tile that it brings must not push it up or down under
  // the thumb.
  const before = await switchOn.boundingBox();
  await switchOn.tap();
  await page.locator('[data-id=auto]').tap();
  expect((await switchOn.boundingBox())!.y).toBe(before!.y);
  await page.locator('.stop-auto-battle').waitFor();
  // Measured before the quick taps, so that both land on the same spot whatever stands there by
  // then.
  const { x, y } = (await page.locator('.battle-tile.hand').boundingBox())!;
  await inOneRow(page, async () => {
    await hit(page, x + 20, y + 20);
    // Read between the taps: the first may only stop the automatic attack, and from here on the
    // second must not cost the enemy anything. Within `inOneRow` both carry the same event time.
    const hp = await enemyHp(page);
    await hit(page, x + 20, y + 20);
    expect(await enemyHp(page)).toBe(hp);
  });
});

test('whose weapon breaks under quick blows strikes on with bare hands', async () => {
  const page = await openPage();
  const play = armed({ hp: 1e6, maxHp: 1e6, atk: 0 });
  // One use is left, so the first of the two blows breaks the spear and the second finds none in
  // the hand.
  play.data.weapon!.endurance = 1;
  await play.toPage(page);
  const { x, y } = (await page.locator('.battle-tile.hand').boundingBox())!;
  await inOneRow(page, () => hit(page, x + 20, y + 20, 2));
  await expect.poll(() => page.locator('.battle-log').innerText()).toContain('你使用[空手]');
});

test('who has read back in the log of a fight sees what 自动攻击 brings', async () => {
  const page = await openPage({ height: 640 });
  const play = armed({ hp: 1e6, maxHp: 1e6, atk: 0 });
  play.conf.showAutoBattle = true;
  await play.toPage(page);
  const log = page.locator('.battle-log');
  const getTop = () => log.evaluate((box) => box.scrollTop);
  // The pattern is open at its end because the button's name goes on after the weapon's. Nine
  // blows fill the log beyond its box on this lower screen.
  for (let i = 0; i < 9; i++) await tap(page, /^石矛/);
  await log.evaluate((box) => box.scrollTo(0, box.scrollHeight));
  // Guards the last check: if the log did not overflow, its position would be 0 all along and
  // prove nothing.
  expect(await getTop()).toBeGreaterThan(0);
  const hp = await enemyHp(page);
  await tap(page, /^自动攻击/);
  await expect.poll(() => enemyHp(page)).not.toBe(hp);
  expect(await getTop()).toBe(0);
});

test('a battle goes on where it stood when the page was closed', async () => {
  const page = await openPage();
  await armed().toPage(page);
  const weapon = page.locator('.battle-tile.hand');
  await weapon.click();
  // Waits for the blow to show; read too early, the full 500 would be compared with the value
  // after the reload.
  await expect.poll(() => enemyHp(page)).not.toBe('500/500');
  const hp = await enemyHp(page);
  await page.reload();
  await weapon.waitFor();
  // Asked once, without polling: the fight must have its old value as soon as its tiles are back.
  expect(await enemyHp(page)).toBe(hp);
  await weapon.click();
  await expect.poll(() => enemyHp(page)).not.toBe(hp);
});

/** Rests a finger on a tile of the fight until something has come of it. */
async function hold(tile: Locator, meanwhile: () => Promise<void>) {
  // Twenty pixels in from the corner lie well inside a tile, which is at least 100 by 44 by the
  // first test.
  const { x, y } = (await tile.boundingBox())!;
  const page = tile.page();
  // `touchscreen.tap` lifts the finger at once, so touch and lift are sent separately through
  // Chromium's own protocol. `meanwhile` decides how long the finger rests.
  const finger = await page.context().newCDPSession(page);
  const touchPoints = [{ x: x + 20, y: y + 20 }];
  await finger.send('Input.dispatchTouchEvent', { type: 'touchStart', touchPoints });
  await meanwhile();
  // A lift is sent with an empty list, as no finger is left on the screen.
  await finger.send('Input.dispatchTouchEvent', { type: 'touchEnd', touchPoints: [] });
}

test('a held tile strikes on and on, and a short tap strikes as well', async () => {
  const page = await openPage();
  const play = armed({ hp: 1e6, maxHp: 1e6, atk: 0 });
  play.conf.keepAtk = true;
  await play.toPage(page);
  const weapon = page.locator('.battle-tile.hand');
  const hits = page.locator('.battle-log p', { hasText: '你使用' });
  await weapon.tap();
  await expect.poll(() => hits.count()).toBeGreaterThan(0);
  // More than four lines need strokes that repeat: the tap before and the touch itself would not
  // add up to that.
  await hold(weapon, () => expect.poll(() => hits.count()).toBeGreaterThan(4));
  // Lets the last stroke be drawn first, or it would look like one made after the lift.
  await drawn(page);
  const hp = await enemyHp(page);
  await page.waitForTimeout(300);
  expect(await enemyHp(page)).toBe(hp);
  // Nor does the lift take anything from the next stroke, whatever makes it.
  await weapon.click();
  await expect.poll(() => enemyHp(page)).not.toBe(hp);
});

test('a held tile strikes no more when a call covers the page', async () => {
  const page = await openPage();
  const play = armed({ hp: 1e6, maxHp: 1e6, atk: 0 });
  play.conf.keepAtk = true;
  await play.toPage(page);
  const full = await enemyHp(page);
  await hold(page.locator('.battle-tile.hand'), async () => {
    await expect.poll(() => enemyHp(page)).not.toBe(full);
    // Only the event is sent; the finger still rests, as `hold` lifts it after this callback. So
    // the strokes must end because of the event.
    await page.evaluate(() => document.dispatchEvent(new Event('visibilitychange')));
    await drawn(page);
    const hp = await enemyHp(page);
    await page.waitForTimeout(300);
    expect(await enemyHp(page)).toBe(hp);
  });
});

test('a finger that scrolls the skills uses none of them, although it comes down on one', async () => {
  const page = await openPage();
  const play = armed({ hp: 1e6, maxHp: 1e6, atk: 0 });
  play.conf.keepAtk = true;
  await play.toPage(page);
  const hp = await enemyHp(page);
  // In the page's own time.
  const goOn = (ms: number) => page.evaluate((ms) => new Promise<void>((done) => setTimeout(done, ms)), ms);
  // Cancelling the end of the touch keeps the browser from making a click of it, as happens when a
  // finger scrolls. `passive: false` lets the cancelling take effect.
  await page.evaluate(() => addEventListener('touchend', (end) => end.preventDefault(), { passive: false }));
  await hold(page.locator('.battle-tile.hand'), () => goOn(100));
  await goOn(300);
  expect(await enemyHp(page)).toBe(hp);
});

test('a finger that wins while it rests presses nothing where it leaves the page', async () => {
  const page = await openPage();
  const play = armed({ hp: 1 });
  play.conf.keepAtk = true;
  await play.toPage(page);
  const weapon = page.locator('.battle-tile.hand');
  await hold(weapon, () => page.locator('.battle').waitFor({ state: 'hidden' }));
  await drawn(page);
  // A press on the main screen would have moved the time on, as the tap to 08:50 does in the test
  // of left-over taps below.
  expect(await page.locator('.date').innerText()).toContain('08:20');
});

test('who holds what he is asked about, and says no, is asked once', async () => {
  const page = await openPage();
  const play = newGame({ race: '扑克人', bag: { '技能石：梅花': 1 } });
  Object.assign(play.conf, { keepAtk: true, runConfirm: true });
  play.fight('狼', { hp: 1e6, atk: 0, seePlayer: true }).marks.poker = 1;
  await play.toPage(page);
  const asked: string[] = [];
  // Once a listener is set, Playwright no longer dismisses dialogs itself, and the page would
  // stand still until this one answers.
  page.on('dialog', (dialog) => {
    asked.push(dialog.message());
    void dialog.dismiss();
  });
  // In the page's own time, in which a finger at rest would strike again.
  const goOn = () => page.evaluate(() => new Promise<void>((done) => setTimeout(done, 300)));
  for (const hasText of ['逃跑', '梅花']) {
    const before = asked.length;
    await hold(page.locator('.battle-tile', { hasText }), async () => {
      await expect.poll(() => asked.length).toBeGreaterThan(before);
      await goOn();
    });
  }
  // Leaves time after the last lift too, which must not ask again. A repeated question would make
  // the list longer than two and fail the comparison.
  await goOn();
  expect(asked).toEqual([expect.stringContaining('是否确定要逃跑'), expect.stringContaining('最后一张牌')]);
});

test('the taps that a won fight has left over go nowhere', async () => {
  const page = await openPage();
  await armed({ hp: 1 }).toPage(page);
  const { x, y } = (await page.locator('.battle-tile.hand').boundingBox())!;
  const date = () => page.locator('.date').innerText();
  // The first tap kills the enemy with its 1 hp; the other four fall on what then lies at that
  // spot.
  await inOneRow(page, () => hit(page, x + 20, y + 20, 5));
  expect(await date()).toContain('08:20');
  // Outside the row a tap counts again. That the time goes from 08:20 to 08:50 proves that the
  // spot does something, so the check before it was not idle.
  await hit(page, x + 20, y + 20);
  expect(await date()).toContain('08:50');
});

test('the taps that a won fight has left over do not strike the next enemy, who comes at once', async () => {
  const page = await openPage();
  // An init script works only in documents loaded after it was added, so this stands before
  // `toPage`. It divides each draw by 100: 0.5 becomes 0.005.
  await letAllCome(page);
  const play = newGame({ is: { hp: 500, maxHp: 500 } });
  play.fight('狼', { hp: 1 });
  await play.alter((game) => {
    game.safeRun = false;
  });
  await play.toPage(page);
  const { x, y } = (await page.locator('.battle-tile.hand').boundingBox())!;
  await inOneRow(page, () => hit(page, x + 20, y + 20, 3));
  // The attack shows that the next enemy is there; only then does a count of zero blows say
  // something about the two taps left over.
  await expect.poll(() => page.locator('.battle-log').innerText()).toContain('对你发起了攻击');
  expect(await page.locator('.battle-log p', { hasText: '你使用' }).count()).toBe(0);
});

test('who explores on when a monster comes upon him does not strike it, but at once where he taps elsewhere', async () => {
  const page = await openPage();
  await letAllCome(page);
  const play = newGame({ is: { atk: 0 } });
  await play.alter((game) => {
    game.safeRun = false;
  });
  await play.toPage(page);
  const { x, y, width, height } = (await page.locator('.search').boundingBox())!;
  const countBlows = () => page.locator('.battle-log p', { hasText: '你使用' }).count();
  await inOneRow(page, async () => {
    // His weapon will lie above the end of the button.
    await hit(page, x + width - 30, y + height / 2, 4);
    // Both facts are compared as one pair: the fight has come up under the four taps, and none of
    // them has struck.
    expect([await page.locator('.battle').isVisible(), await countBlows()]).toEqual([true, 0]);
    // Still within the row, yet it must count at once, because it lands on another spot than the
    // taps before.
    await page.locator('.battle-tile.hand').tap();
    await expect.poll(countBlows).toBe(1);
  });
});

test('the dead read how it came, and begin anew', async () => {
  const page = await openPage();
  // One attack of this strength is far beyond the player's 500 hp.
  const play = armed({ atk: 1e6 });
  await play.toPage(page);
  await page.locator('.battle-tile.hand').click();
  await page.getByRole('tab', { name: '战斗日志' }).click();
  await page.locator('.die-log').getByText('狼对你发起了攻击').waitFor();
  await page.getByRole('button', { name: '重新开始' }).click();
  await page.getByRole('heading', { name: '选择种族' }).waitFor();
});

test('the mark that later playthroughs leave on a monster tells its affixes', async () => {
  const page = await openPage();
  const play = newGame({ is: { order: 3 } });
  const wolf = play.fight('狼');
  await play.toPage(page);
  await page.locator('.battle-enemy').getByRole('button', { name: '[+2]' }).click();
  // Builds the text that the window should show: affixes `{ A: 1, B: 2 }` give "A1·B2".
  const list = Object.entries(wolf.affixes ?? {}).map(([name, count]) => name + count);
  await page.locator('.say-win').getByText(list.join('·')).waitFor();
});

test('automatic fights keep one page, drawn five times a second, until a tap ends them', async () => {
  const page = await openPage();
  const play = newGame({ is: { atk: 1000, def: 1000, maxWeight: 1e6, dlcAutoKillMonster: true } });
  play.data.autoKillMonsterCfg = { selectMonster: getCanRenderMonster().slice(1), selectSkill: '普通攻击' };
  await play.toPage(page);
  await tap(page, '自动');
  await tap(page, '确定');
  const seen = await page.evaluate(async () => {
    // Positions are compared below, so opening movements must be over before the first is taken.
    await rest();
    const shapes = new Set<string>();
    const drawings: number[] = [];
    const kills = () => document.querySelectorAll('.battle .tally p').length;
    await new Promise<void>((done) => {
      // The observer is called once for a batch of changes, so each call stands for one drawing.
      // It goes on until two kills are tallied and ten drawings seen.
      new MutationObserver((_changes, observer) => {
        drawings.push(performance.now());
        const parts = [...document.querySelectorAll('.automatic > :not(.over-log)')];
        shapes.add(parts.map((part) => JSON.stringify(part.getBoundingClientRect())).join());
        if (kills() < 2 || drawings.length < 10) return;
        observer.disconnect();
        done();
      }).observe(document.querySelector('.battle')!, { subtree: true, childList: true, characterData: true });
    });
    return {
      shapes: shapes.size,
      // A busy machine may draw one late and the next in time.
      apart: (drawings.at(-1)! - drawings[0]) / (drawings.length - 1),
      margin: document.querySelector('.automatic .vital')!.getBoundingClientRect().x,
    };
  });
  // One shape means that the parts outside the closing log kept the same place and size through
  // all drawings.
  expect(seen.shapes).toBe(1);
  expect(seen.margin).toBeGreaterThan(10);
  // Five drawings a second lie 200 ms apart: ten of them over 1800 ms give 1800 / 9 = 200. The
  // bound of 150 leaves room for uneven timers.
  expect(seen.apart).toBeGreaterThan(150);
  await page.touchscreen.tap(200, 600);
  // In the log of the fight that it left, or between two of them in that of the main screen.
  await page.getByText('所以停止自动打怪').filter({ visible: true }).first().waitFor();
  await page.locator('.automatic').waitFor({ state: 'hidden' });
});

test('the automatic fights offer again what was last begun, not what was only marked', async () => {
  const page = await openPage();
  // A hungry player's fights end at once.
  await newGame({ is: { dlcAutoKillMonster: true, hunger: 10 } }).toPage(page);
  // Reads the marked tiles, of monsters and skills alike, in the order of the page.
  const chosen = () => page.locator('.auto-kill-monster-win .tile[aria-pressed=true]').allInnerTexts();
  await tap(page, '自动');
  await tap(page, '世界BOSS');
  await tap(page, '普通攻击');
  // Begins the fights, and thereby fixes this choice as the one to be offered again.
  await tap(page, '确定');
  await tap(page, '自动');
  await tap(page, '立即逃跑');
  // Makes sure that the new mark has really replaced the old one before the window is closed
  // without 确定.
  await expect.poll(chosen).toEqual(['世界BOSS', '立即逃跑']);
  await page.locator('.auto-kill-monster-win .win-close-title').click();
  await tap(page, '自动');
  await expect.poll(chosen).toEqual(['世界BOSS', '普通攻击']);
});
