/*
 * These tests play through the Old Gods' part of the game: checks, inspiration, rituals, belief,
 * gifts, the altar and battles with gods and their creatures. Each starts a game with newGame,
 * scripts the random draws with play.draw and the replies with play.answer, calls the game's own
 * functions, and then compares the player's data, the god's state and the messages. Draws are used
 * up in the order given, so their number and order in a test must match what the code under test
 * asks for. The session and the tables are shared by import, so a test that changes them has to
 * begin with a new game.
 */
import { describe, expect, test } from 'vitest';
import { startAutoKillMonster } from '../src/battle/autoKill';
import { battleUseItem } from '../src/battle/items';
import { mayFight, tellWrath } from '../src/battle/start';
import { addStatus, getStatus } from '../src/battle/status';
import { getTiles } from '../src/battle/tiles';
import { session } from '../src/core/session';
import {
  cthulhuGodCfg,
  elementCfgs,
  monsterCfgs,
  monsterSkillMapping,
  monsterSkills,
  rituals,
} from '../src/core/tables';
import { addItem, getNumByBag } from '../src/items/bag';
import type { ElementInstance } from '../src/items/types';
import { toDungeon } from '../src/monsters/dungeons';
import {
  getDrawNum,
  getSacrifices,
  getWarpable,
  getWarpCost,
  sacrificeAtAltar,
  startWarpSmelt,
} from '../src/oldgods/altar';
import { getSanAtk, verification } from '../src/oldgods/checks';
import { getInspirationStruckList, inspirationStruck } from '../src/oldgods/inspiration';
import {
  atkCthulhuGod,
  cthulhuGodBelief,
  cthulhuGodGrace,
  getLearnedRituals,
  startRitual,
} from '../src/oldgods/rituals';
import type { CthulhuGodState } from '../src/oldgods/types';
import { renderMapElements } from '../src/world/cell';
import { timeLapses } from '../src/world/clock';
import { contentsHere } from '../src/world/grid';
import { newGame, type Play } from './game';

const azan = '古神·阿赞';
const cthulhu = '旧日支配者·克苏鲁';
const nyarlat = '外神·尼亚尔拉托提普';

/** Looks at a god: what it feels for the player, and whether it stands before him. */
function meet(play: Play, god: string, own: Partial<CthulhuGodState> = {}): CthulhuGodState {
  // Fields not given get the values of a god that feels nothing and isn't there. The state is read
  // back from the store before it is returned, because the tests change it and expect the game to
  // see that, and the other way round.
  play.data.cthulhuData.gods[god] = { interest: 0, belief: false, summon: null, ...own };
  return play.data.cthulhuData.gods[god];
}
/**
 * The same spot that prepare makes the player's home, so a god called there must end up with
 * exactly this place.
 */
const here = { worldIndex: 0, location: [10, 10] as [number, number] };
const day = 24 * 60;

describe('a check', () => {
  /** Tens and ones as they fall. */
  const roll = (play: Play, ...digits: number[]) => play.draw(...digits.map((digit) => (digit + 0.5) / 10));

  // The digits are the tens, the ones, then any further tens. The attribute is divided by diff and
  // rounded down, and equality succeeds: 45 / 2 gives 22, and a 22 passes. With 9, 5, 3, 4 the
  // choice is between 95, 35 and 45, and the reward takes 35. In the last row the tens 1 and 0
  // with a one of 0 mean 10 and 100, so the worse is 100, although its digit is lower.
  test.each<[string, number[], Parameters<typeof verification>[0], boolean, string]>([
    ['two zeros are a hundred', [0, 0], { attr: 99 }, false, '普通检定：100/99，检定失败'],
    ['half counts in a hard one', [2, 2], { attr: 45, diff: 2 }, true, '困难检定：22/22，检定成功'],
    ['a fifth in an extreme one', [0, 1], { attr: 4, diff: 5 }, false, '极难检定：1/0，检定失败'],
    ['the lower tens help', [9, 5, 3, 4], { attr: 35, dice: 2 }, true, '普通检定2个奖励骰：35/35，检定成功'],
    [
      'the higher tens hinder',
      [1, 0, 0],
      { attr: 99, dice: 1, reward: false },
      false,
      '普通检定1个惩罚骰：100/99，检定失败',
    ],
  ])('%s', (_what, digits, given, success, line) => {
    const play = newGame();
    play.conf.showVerification = true;
    roll(play, ...digits);
    expect(verification(given)).toBe(success);
    expect(play.log[0]).toBe(line);
    // Nothing may be left over, which shows that the check took as many draws as it has dice.
    expect(play.undrawn).toBe(0);
  });

  // A maximum of 78 is 22 short of 100. The expected values fit adding either 22 points or 22
  // percent, whichever is more: 3 becomes 25 and 1000 becomes 1220. The race in the last row gets
  // no increase, even at 99.
  test.each([
    ['人类', 78, 3, 25],
    ['人类', 78, 1000, 1220],
    ['断肠人', 99, 3, 3],
  ])('a %s with %i sanity at most turns an attack of %i into %i', (race, maxSan, atk, strong) => {
    newGame({ race }).data.maxSan = maxSan;
    expect(getSanAtk(atk)).toBe(strong);
  });
});

describe('inspiration', () => {
  /** Something stirs; what it is depends on the draws that follow. */
  const stir = (scene: Parameters<typeof newGame>[0] = {}, maxSan = 40) => {
    const play = newGame(scene);
    play.data.maxSan = maxSan;
    play.data.san = maxSan;
    // inspirationStruck acts only while this is set and uses it up, so it must be set again before
    // each further find.
    session.inspired = true;
    return play;
  };

  test('offers what the creatures leave behind, and the seal only to who knows enough', () => {
    newGame();
    const { get, battle } = getInspirationStruckList();
    const creature = monsterCfgs.row(battle[0]);
    expect(get.map(({ name }) => name)).toContain(creature.items[0].name);
    expect(battle).not.toContain(cthulhu);
    // The seal is in the list even for a new game; the 50 it demands comes along as data, to be
    // compared when something is actually found.
    expect(get.find(({ name }) => name === '旧印')).toEqual({ name: '旧印', inspiration: 50, reduceSan: 20 });
  });

  // The least is 1 + luck / 2 rounded down, the most the same rounded up: luck 3 gives 2 to 3,
  // luck 2 exactly 2. The counts are strings because they are put into the message.
  test.each([
    [0, '1', '1'],
    [1, '1', '2'],
    [2, '2', '2'],
    [3, '2', '3'],
  ])('with %i luck finds %s to %s things, at the price of sanity', (luck, least, most) => {
    for (const [fraction, count] of [
      [0, least],
      [0.999, most],
    ] as const) {
      const play = stir();
      play.data.luck = luck;
      // The first draw decides for a find, the second picks the first thing on offer, and the
      // third sets the number, from the least at 0 to the most at 0.999.
      play.draw(0, 0, fraction);
      inspirationStruck();
      expect(play.log[0]).toBe(`你的灵感让你发现了${count}个干枯的触手，但是这扭曲的物品让你的理智降低了10`);
      expect([getNumByBag('干枯的触手'), play.data.san]).toEqual([Number(count), 30]);
    }
  });

  test('finds what the player understands and still needs, and only once', () => {
    const play = stir({}, 100);
    // One piece of the last of all that may be found.
    const last = [0, 0.999, 0];
    play.draw(...last);
    inspirationStruck();
    play.draw(...last);
    inspirationStruck();
    // The second call found the flag used up and took none of its three draws. They stay in the
    // queue and serve the third call below.
    expect(play.undrawn).toBe(3);
    // Knowing every ritual takes the scroll off the list, so the same draws now lead to the notes.
    // The log has its newest line first, which is why the notes precede the scroll in the
    // comparison.
    play.data.cthulhuData.ritual = [...rituals.keys()];
    session.inspired = true;
    inspirationStruck();
    expect(play.log.slice(0, 2)).toEqual([
      '你的灵感让你发现了1个旧日笔记',
      '你的灵感让你发现了1个古老的羊皮卷',
    ]);
  });

  test.each([1, 2])('meets only the least creatures in the first world of playthrough %i', (order) => {
    const met = new Set<string>();
    for (let time = 0; time < 12; time++) {
      const play = stir();
      play.data.order = order;
      play.data.world.level = [1, 10];
      // This raises the rows of the shared table itself. Unless newGame sets them up afresh, the
      // 90 would pile up over the twelve rounds.
      if (order === 2) for (const row of monsterCfgs.values()) row.level += 90;
      // 0.9 leads to a meeting instead of a find. The second draw goes from 0 to 11/12 in equal
      // steps, so that each part of the choice is tried.
      play.draw(0.9, time / 12);
      inspirationStruck();
      // A round without a meeting adds an empty string, which makes the comparison fail instead of
      // passing unnoticed. The set keeps the order of arrival, so the order of the creatures is
      // tested as well.
      met.add(play.log.find((line) => line.startsWith('你遭遇了')) ?? '');
    }
    expect([...met]).toEqual(['你遭遇了妖鬼', '你遭遇了深潜者']);
  });

  test('lets the player strike first only with a weapon and the seal', () => {
    const acted = (bag: Record<string, number>) => {
      const play = stir({ bag, level: 9 });
      if (bag.石矛) play.equip('石矛');
      play.draw(0.9);
      inspirationStruck();
      // False means that the creature hasn't noticed the player, who then strikes first. With only
      // the seal or only the spear it must be true.
      return play.data.battleMonster?.seePlayer;
    };
    expect([acted({ 石矛: 1, 旧印: 1 }), acted({ 旧印: 1 }), acted({ 石矛: 1 })]).toEqual([
      false,
      true,
      true,
    ]);
  });

  test('may cost a mind, unasked', () => {
    const play = stir();
    play.data.san = 30;
    play.draw(0, 0.03);
    inspirationStruck();
    expect(play.conf.dieLog[0]).toContain('陷入了永恒的疯狂');
    expect(play.asked).toEqual([]);
  });

  test('never comes to who knows nothing', () => {
    newGame();
    // The outcome of one look is left to chance, so a single one would prove little; two hundred
    // make a wrong inspiration likely to show.
    for (let look = 0; look < 200; look++) {
      renderMapElements();
      expect(session.inspired).toBe(false);
    }
  });
});

describe('a ritual', () => {
  const sacrifice = '阿赞的献祭仪式';
  const calling = '阿赞的召唤仪式';
  /** At home, with all that one ritual takes. */
  const prepare = (name: string) => {
    const play = newGame();
    play.data.world.home.location = [10, 10];
    // Exactly the needed amounts are added, so an empty bag afterwards shows that the ritual took
    // all of it.
    for (const [item, num] of Object.entries(rituals.get(name)!.need)) addItem(item, num);
    return play;
  };

  // The first draw fits a die of twenty: 0 gives 1, 0.9 gives 19 and 0.99 gives 20. It must beat
  // the present interest, or the ritual ends without a second draw. The second, 0.9, adds 4. From
  // 19 that would make 23, which is cut to 20, while a believer goes from 20 to 24.
  test.each<[string, number, boolean, number[], number]>([
    ['any draw is more than nothing', 0, false, [0, 0.9], 4],
    ['only the highest draw is more than 19, and no more than 20 is taken', 19, false, [0.99, 0.9], 20],
    ['a draw that is not more changes nothing', 19, false, [0.9], 19],
    ['a believer may go on', 20, true, [0.99, 0.9], 24],
  ])('of sacrifice: %s', (_what, interest, belief, draws, then) => {
    const play = prepare(sacrifice);
    const god = meet(play, azan, { interest, belief });
    play.draw(...draws);
    startRitual(sacrifice);
    expect(god.interest).toBe(then);
    expect([play.data.bag, play.undrawn]).toEqual([[], 0]);
  });

  test.each<[string, Partial<CthulhuGodState>, string]>([
    [sacrifice, { interest: 20 }, `${azan}对你的兴趣已经达到上限`],
    [calling, { summon: here }, `${azan}已经降临了`],
  ])('%s is refused before anything is taken, when there is nothing to gain', (name, own, told) => {
    const play = prepare(name);
    const kinds = play.data.bag.length;
    meet(play, azan, own);
    startRitual(name);
    // Floating messages have the newest last, unlike the log, where it comes first.
    expect(play.floating.at(-1)).toBe(told);
    expect(play.data.bag).toHaveLength(kinds);
  });

  test('calls in vain to a god that takes no interest, takes everything, and is not held without it', () => {
    const play = prepare(calling);
    startRitual(calling);
    // The first ritual emptied the bag, so this one must be refused. The log keeps its single
    // line, and the god needs no prepared state for either call.
    startRitual(calling);
    expect([play.log, play.data.bag]).toEqual([[`你举行了${calling}，但是没有得到回应`], []]);
  });

  test('is known from its book alone', () => {
    const play = newGame({ bag: { [`仪式书：${calling}`]: 1 } });
    expect(getLearnedRituals()).toEqual([]);
    play.use(`仪式书：${calling}`);
    expect(getLearnedRituals()).toEqual([calling]);
  });

  test('may call a god to the player, who pays for the sight', () => {
    const play = prepare(calling);
    const god = meet(play, azan, { interest: 20 });
    // The first two draws make a roll of 15, as in the checks above, and the call succeeds. The
    // third, 0.295, costs 30 sanity, which leaves 70 of 100.
    play.draw(0.15, 0.55, 0.295);
    startRitual(calling);
    expect(god.summon).toEqual(here);
    expect(play.data.san).toBe(70);
    expect(play.asked).toEqual([`警告！你的召唤成功让${azan}降临到你的面前！你正在接触不该接触的真相！`]);
  });

  test('that kills leaves the god where it was called', () => {
    const play = prepare(calling);
    // The lich's bound spot brings the player back to life at [1, 1]. The god must still stand
    // where the ritual was held, so its place has to be settled apart from where death takes the
    // player.
    play.data.bind = { index: 0, location: [1, 1], race: '巫妖命匣' };
    const god = meet(play, azan, { interest: 20 });
    // The same successful roll as before, but 0.999 now costs more sanity than the player has.
    play.draw(0.15, 0.55, 0.999);
    startRitual(calling);
    expect(play.data.location).toEqual([1, 1]);
    expect(god.summon).toEqual(here);
  });

  test('needs nothing that does not exist', () => {
    newGame();
    // Rituals and gods refer to items by bare name. A misspelt one breaks nothing until somebody
    // needs or receives it, so all names are compared with the item table here.
    const names = [...rituals.values()].flatMap(({ need }) => Object.keys(need));
    names.push(...[...cthulhuGodCfg.values()].flatMap(({ grace }) => grace));
    expect(names.filter((name) => !elementCfgs.has(name))).toEqual([]);
  });
});

describe('an Old God', () => {
  test('takes a believer who interests it, and all others turn away', () => {
    const play = newGame();
    play.data.deitys = {
      水之女神: { godFavor: 5, belief: -999_999_999 },
      狩猎之神: { godFavor: -999_999_999, belief: -999_999_999 },
    };
    const god = meet(play, azan, { interest: 19, summon: here });
    const former = meet(play, cthulhu, { interest: 50, belief: true });
    // An interest of 19 is one too few, so nothing happens. At 20 the player is asked; the
    // scripted no must leave both gods as they were, while questions without a scripted reply
    // count as yes.
    cthulhuGodBelief(azan);
    expect(god.belief).toBe(false);
    god.interest = 20;
    play.answer(false);
    cthulhuGodBelief(azan);
    expect([god.belief, former.belief]).toEqual([false, true]);
    cthulhuGodBelief(azan);
    // A second conversion to the same god must change nothing: worldReallyNum stays at 1 below.
    cthulhuGodBelief(azan);
    expect([god, former]).toMatchObject([
      { interest: 20, belief: true },
      { interest: 0, belief: false },
    ]);
    expect(play.data.worldReallyNum).toBe(1);
    for (const standing of Object.values(play.data.deitys)) {
      expect(standing).toEqual({ godFavor: -999_999_999, belief: -999_999_999 });
    }
    // Two lines are wanted: one about the god that was left and one about the deities, although
    // two deities stand in the table and one of them was at the lowest value before.
    const losses = play.log.filter((line) => line.startsWith('因为你'));
    expect(losses.map((line) => line.slice(0, 8))).toEqual(['因为你的改信，旧', '因为你信仰了不该']);
  });

  test('gives to its believer alone, eight times at most', () => {
    const play = newGame();
    const god = meet(play, azan, { interest: 80, summon: here });
    for (const name of [azan, cthulhu]) {
      cthulhuGodGrace(name);
      expect(play.floating.at(-1)).toBe(`你不是${name}的信徒`);
    }
    god.belief = true;
    // Fixes the first gift, which yields the dust. The other gifts are left to chance and may
    // bring more of it, hence "at least 50".
    play.draw(0, 0.17);
    // Eight gifts use up the interest of 80, ten for each. The ninth call finds nothing left and
    // gets the refusal.
    for (let time = 0; time < 9; time++) cthulhuGodGrace(azan);
    expect(god.interest).toBe(0);
    expect(getNumByBag('时空粉尘')).toBeGreaterThanOrEqual(50);
    expect(play.log[0]).toContain('没有回应你');
  });

  test('stays or leaves at every change of day, and makes the world more real by staying', () => {
    const play = newGame();
    // An interest of 100 keeps the first god here over the change of day; the second has none and
    // has to leave.
    const gods = [meet(play, azan, { interest: 100, summon: here }), meet(play, cthulhu, { summon: here })];
    play.data.worldReallyNum = 99;
    timeLapses(day);
    expect(gods.map(({ summon }) => summon !== null)).toEqual([true, false]);
    timeLapses(day);
    expect(play.data.worldReallyNum).toBe(100);
  });

  test('says when the deities can come, now that no other shelters the player', () => {
    const play = newGame({ is: { deitys: { 水之女神: { godFavor: -20_000, belief: 0 } } } });
    const war = '此后你遇到的每一场战斗都会变成无法逃跑的神战';
    // Without any interest the god leaves at the change of day. The deity's favour of -20 000 is
    // what makes losing this shelter dangerous.
    meet(play, azan, { summon: here });
    timeLapses(day);
    expect(play.log).toContain(`没有克系神庇护你了，${war}`);
  });

  test('is left alone by a brain spider without a body, which can fight nobody', () => {
    const play = newGame({ race: '操脑蛛' });
    const god = meet(play, azan, { interest: 50, belief: true, summon: here });
    atkCthulhuGod(azan);
    expect(god).toEqual({ interest: 50, belief: true, summon: here });
    // The refusal must come before the question and before anything is taken from the god: a
    // player who can't fight would otherwise lose his belief for nothing.
    expect([play.asked, play.floating]).toEqual([[], ['操纵怪物后才能攻击它']]);
  });

  test('is gone from the world once it was attacked, and fights as itself', () => {
    const play = newGame({ is: { worldReallyNum: 100 } });
    play.data.deitys.水之女神 = { godFavor: -20_000, belief: 0 };
    const god = meet(play, azan, { interest: 50, belief: true, summon: here });
    play.answer(false);
    atkCthulhuGod(azan);
    expect(god.belief).toBe(true);
    atkCthulhuGod(azan);
    expect(god).toEqual({ interest: -100, belief: false, summon: null });
    // Even with worldReallyNum at 100 and a deity at -20 000 the enemy has to be the god itself,
    // undistorted and with its own values.
    expect(play.data.battleMonster).toMatchObject({
      name: azan,
      seePlayer: false,
      distorted: false,
      startAttrs: { maxHp: 1_000_000, atk: 1200 },
    });
  });
});

describe('their gifts', () => {
  test.each<[string, number, Partial<Play['data']>, string, number]>([
    ['位面坐标：旧日族地', 2, { dungeon: [] }, '你已经记录了该坐标', 1],
    ['仪式书：阿赞的召唤仪式', 2, {}, '你对这个仪式很熟悉', 1],
    ['古神血液', 9, {}, '古神血液不足', 9],
    ['古神血液', 21, {}, '你已经解锁污染者种族！', 11],
    ['心灵净化卷轴', 1, {}, '神性结晶不足', 1],
    ['超脱之门', 2, {}, '人类已经超脱了', 1],
    [
      '超脱之门',
      1,
      { changeRace: true },
      '使用“超维入侵”技能之外的方式使种族发生过变化后，无法再使用超脱之门',
      1,
    ],
  ])('%s, of which there are %i, is refused when it is no more use (%#)', (name, held, own, told, left) => {
    const play = newGame({ bag: { [name]: held }, is: own });
    // When fewer are left than were held, the first use succeeds and only the second is refused.
    // 21 of the blood become 11 through the unlocking, and the next try is told that it is done
    // already; 9 are too few from the start.
    if (left < held) play.use(name);
    play.use(name);
    expect(play.floating.at(-1)).toBe(told);
    expect(getNumByBag(name)).toBe(left);
  });

  // A crystal restores 5 sanity, and no more are taken than needed: from 93 two are enough,
  // leaving 8 of 10, and the result stops at 100. A single crystal brings 90 to 95.
  test.each([
    [93, 10, 8, 100],
    [90, 1, 0, 95],
  ])('the scroll clears a mind at %i with some of %i crystals, and stays', (san, held, left, then) => {
    const play = newGame({ bag: { 心灵净化卷轴: 1, 神性结晶: held }, is: { san } });
    play.use('心灵净化卷轴');
    expect(play.data.san).toBe(then);
    expect({ crystals: getNumByBag('神性结晶'), scrolls: getNumByBag('心灵净化卷轴') }).toEqual({
      crystals: left,
      scrolls: 1,
    });
  });

  test('a strange liquid is blood to a mad scholar, and a wound to everyone else', () => {
    const drink = (maxSan: number, san: number) => {
      const play = newGame({ bag: { 奇怪的液体: 1 }, is: { hp: 1001, maxHp: 1001, maxSan, san } });
      // Both drinkers get the same draws, so the difference comes from their sanity alone. Of 1001
      // life each keeps 1.
      play.draw(0.95, 0.55, ...Array(8).fill(0.05));
      play.use('奇怪的液体');
      const { hp, attrPoint, consumePoint } = play.data;
      return { blood: getNumByBag('古神血液'), hp, attrPoint, consumePoint };
    };
    expect(drink(50, 15)).toEqual({ blood: 1, hp: 1, attrPoint: 0, consumePoint: 0 });
    expect(drink(100, 100)).toEqual({ blood: 0, hp: 1, attrPoint: -1, consumePoint: 1 });
  });

  test('the stone that turns a mind around asks first', () => {
    const play = newGame({ bag: { '技能石：逆转思维': 1 }, is: { maxSan: 95, san: 95 } });
    meet(play, azan, { belief: true });
    play.fight('狼');
    play.answer(false);
    battleUseItem(play.held('技能石：逆转思维').id);
    expect(play.asked.at(-1)).toBe('是否确认使用逆转思维？');
    // The stone may be used up only after a yes, so a no leaves both the sanity and the stone.
    expect([play.data.maxSan, play.held('技能石：逆转思维').quantity]).toEqual([95, 1]);
  });

  test('all mysterious cores open at once, each into one of twelve', () => {
    const play = newGame({ bag: { 神秘的远古核心: 3 } });
    // One draw per core: 0 picks the first of the twelve kinds and 0.99 the last. Equal results
    // are stacked, hence two of the first.
    play.draw(0, 0.99, 0);
    play.use('神秘的远古核心');
    expect(play.data.bag.map(({ name, quantity }) => name + quantity)).toEqual([
      '远古核心：附魔攻击2',
      '远古核心：强效扭曲1',
    ]);
  });

  test('a new soul is unknown to all gods; who was called stays', () => {
    const play = newGame({ bag: { 灵魂重构卷轴: 1 } });
    play.data.deitys.水之女神 = { godFavor: -999_999_999, belief: 8 };
    const god = meet(play, azan, { interest: 40, belief: true, summon: here });
    play.use('灵魂重构卷轴');
    expect(play.data.deitys.水之女神).toEqual({ godFavor: 0, belief: 0 });
    // Interest and belief are wiped, but the summon stays, because it belongs to the world and not
    // to the soul. For the deities even the lowest favour goes back to 0.
    expect(god).toEqual({ interest: 0, belief: false, summon: here });
  });
});

describe('attraction', () => {
  /** A spear of the second playthrough, worn. */
  const arm = (own: Partial<ElementInstance> = {}) => {
    const play = newGame({ level: 1000, bag: { 石矛: 1 }, is: { order: 2 } });
    play.conf.drawNum = 100_000;
    // The spear is the worn piece itself, not a copy, so changes to it reach the player's weapon.
    // Level 91 is the lowest that counts in the second playthrough; at 90 it no longer can be
    // offered.
    return { play, spear: Object.assign(play.equip('石矛'), { level: 91, ...own }) };
  };

  // Quality 4 costs five times as much as quality 0: level 91 takes 3 here and 15 in the test of
  // twenty prayers. The 15 000 are thus five times 3000, the same base as at level 180, so the
  // level has stopped raising the price by then.
  test.each([
    [91, 0, 3],
    [100, 0, 24],
    [180, 0, 3000],
    [1000, 4, 15_000],
  ])('a piece of level %i and quality %i takes %i points', (level, quality, cost) => {
    expect(getWarpCost(arm({ level, quality }).spear)).toBe(cost);
  });

  test('is earned by the stack, from the very entry, in the pool that counts', () => {
    const play = newGame({ bag: { 木材: 1, 魔虫胃袋: 20 } });
    play.data.race.challenge = true;
    expect(getSacrifices().map(({ name }) => name)).toEqual(['魔虫胃袋']);
    sacrificeAtAltar(play.held('魔虫胃袋').id);
    // Twenty pieces give 5 points each. In a challenge they go to the game's own data, and the
    // pool in conf, which outlasts a single game, stays at 0.
    expect(play.data).toMatchObject({ drawNum: 100, bag: [{ name: '木材' }] });
    expect(play.conf.drawNum).toBe(0);
    addItem('魔虫胃袋', 1, { isLock: true });
    expect(getSacrifices()).toEqual([]);
  });

  test.each([
    ['outlives the page together with its price', false, 0, 10],
    ['waits for the next save by hand', true, 2, 0],
  ])('%s', async (_, dlcHandSave, left, points) => {
    const play = newGame({ bag: { 魔虫胃袋: 2 }, is: { dlcHandSave } });
    // Gives reload a state to return to, with both pieces still in the bag.
    await play.save();
    sacrificeAtAltar(play.held('魔虫胃袋').id);
    await play.reload();
    // Pieces and points must be kept or lost together: 0 and 10, or 2 and 0. Anything else would
    // let a reload give points for nothing or take pieces without pay.
    expect([getNumByBag('魔虫胃袋'), getDrawNum()]).toEqual([left, points]);
  });

  test('is asked for in full, and does nothing for pieces of an earlier playthrough', () => {
    const { play, spear } = arm();
    expect(getWarpable()).toEqual([spear]);
    play.conf.drawNum = 2;
    startWarpSmelt(spear.id);
    // The price is 3 at this level, and a refusal must not touch the 2 points that are there.
    expect([play.floating.at(-1), spear.warpSmelter, play.conf.drawNum]).toEqual(['吸引值不足', null, 2]);
    spear.level = 90;
    expect(getWarpable()).toEqual([]);
  });

  test('gives a worn piece new affixes in place of the old, and its bearer the difference', () => {
    const { play, spear } = arm({ quality: 4 });
    const { hp, atk, def, defProp, suck, endurance, maxEndurance } = spear;
    // Taken before the first prayer, because each later result must equal this base plus the
    // present affixes. If the old ones weren't taken off first, their values would add up over the
    // twenty rounds.
    const before = Object.entries({ hp, atk, def, defProp, suck, endurance });
    const bearer = { maxHp: play.data.maxHp, def: play.data.def };
    // Reads the piece anew at each call and adds up all affixes of the attribute, since one may
    // occur several times.
    const given = (attr: string) =>
      spear.warpSmelter!.reduce((sum, affix) => sum + (affix.attr === attr ? affix.nums!.value : 0), 0);
    for (let prayer = 0; prayer < 20; prayer++) {
      startWarpSmelt(spear.id);
      expect(spear.warpSmelter).toHaveLength(5);
      // Repeated adding and taking away of fractions leaves tiny rounding errors, so the values
      // are compared to nine decimals only.
      for (const [attr, base] of before)
        expect(spear[attr as 'hp'], attr).toBeCloseTo(base! + given(attr), 9);
      expect(spear.maxEndurance).toBe(maxEndurance! + given('endurance'));
    }
    // The bearer may have gained only what the last set of affixes gives, not the sum of all
    // twenty.
    expect([play.data.maxHp - bearer.maxHp, play.data.def - bearer.def]).toEqual([given('hp'), given('def')]);
    expect([play.data.weapon, play.conf.drawNum]).toEqual([spear, 100_000 - 20 * 15]);
  });

  test('takes off what an earlier version gave, and no more durability than is left', () => {
    // The old affix has a plain num and no nums. Taking off its 50 lowers the maximum from 150 to
    // 100, while the durability of 10 stops at 0 instead of falling to -40.
    const { play, spear } = arm({
      warpSmelter: [{ attr: 'endurance', num: 50 }],
      endurance: 10,
      maxEndurance: 150,
    });
    // The new affix is one of attack.
    play.draw(0);
    startWarpSmelt(spear.id);
    expect(spear).toMatchObject({ endurance: 0, maxEndurance: 100, warpSmelter: [{ attr: 'atk' }] });
  });

  test.each([
    [2, 111, 2, 18],
    [3, 201, 3, 36],
  ])('in playthrough %i cores in the sockets make the best of it', (order, level, count, atk) => {
    const { play, spear } = arm({
      level,
      hole: [
        '远古核心：扭曲攻击',
        '远古核心：扭曲攻击',
        '远古核心：强效扭曲',
        '远古核心：扭曲减伤',
        '远古核心：扭曲减伤',
      ],
    });
    // The spear was made in a game of the second playthrough; the order is changed only before the
    // prayers begin.
    play.data.order = order;
    const seen = new Map<string, number>();
    for (let prayer = 0; prayer < 20; prayer++) {
      startWarpSmelt(spear.id);
      expect(spear.warpSmelter).toHaveLength(count);
      // Keeps the latest value of each attribute. The affixes vary from prayer to prayer, so
      // twenty are made to let both attack and damage reduction turn up.
      for (const { attr, nums } of spear.warpSmelter!) seen.set(attr, nums!.value);
    }
    expect([seen.get('atk'), seen.get('defProp')]).toEqual([atk, 0.04]);
  });
});

// Belief alone doesn't avert it: the believer has an interest of 10 and is still warned, while 20
// without belief is enough.
test.each([
  ['nobody', {}, false, true],
  ['an Old God in whom he merely believes', { belief: true, interest: 10 }, false, true],
  ['the eye of an Old God', { interest: 20 }, false, false],
  ['nobody, once it has come', {}, true, false],
])('the wrath at the death of 生命之神 is averted by %s', (_, god, passAll, isWarned) => {
  const play = newGame({ is: { passAll } });
  play.data.world.endBoss = '生命之神';
  meet(play, azan, god);
  expect(tellWrath('狼')).toBe('');
  // tellWrath returns the warning itself, and an empty string when there is none.
  expect(Boolean(tellWrath('生命之神'))).toBe(isWarned);
});

describe('their creatures', () => {
  test.each([
    ['位面坐标：旧日族地', '妖鬼 深潜者 蛇人 月兽 米戈 星之彩'],
    ['位面坐标：古神密室', '古革巨人 伊斯 古老者 星之眷族'],
    ['位面坐标：外神星域', '地穴魔虫 巨噬蠕虫 廷达罗斯猎犬 深渊之民'],
  ])('all stand where %s leads', (coordinate, creatures) => {
    const play = newGame({ bag: { [coordinate]: 1, 时空碎片: 1 } });
    play.use(coordinate);
    // Using the coordinate has entered the dungeon in the player's data, and this first entry is
    // what toDungeon needs.
    toDungeon(play.data.dungeon[0]);
    expect(contentsHere()?.monsterList).toEqual(creatures.split(' '));
  });

  /** The player faces a creature that does one thing after another. */
  const face = (name: string, own: Partial<Play['data']> = {}) => {
    const play = newGame({ level: 100 });
    const enemy = play.fight(name);
    Object.assign(play.data, { hp: 10_000, maxHp: 10_000, atk: 100, def: 0, san: 100, ...own });
    // Plays one skill in the order number, effect, status. All three get the same choice, and its
    // num must be set first, because the other two may read it.
    const cast = (skill: string) => {
      const row = monsterSkills.row(skill);
      const choice = { name: skill, num: 0 };
      choice.num = row.getNum?.(choice) ?? 0;
      row.use?.(choice);
      return row.getStatus?.(choice);
    };
    return { play, enemy, cast };
  };

  test('have the skills of their kind behind their own', () => {
    newGame();
    expect(monsterSkillMapping.get('米戈')?.[0]).toBe('制造旧日');
    expect(monsterSkillMapping.get('米戈')?.at(-1)).toBe('精神侵蚀');
    expect(monsterSkillMapping.get(cthulhu)?.at(-1)).toBe('高位压制');
    // Knights trample like giants now.
    expect(monsterSkills.row('践踏').getStatus).toBeDefined();
  });

  test('the tenth turn of making brings what hurts body and mind', () => {
    const { play, cast } = face('米戈');
    for (let turn = 0; turn < 9; turn++) cast('制造旧日');
    expect(play.data).toMatchObject({ hp: 10_000, san: 100 });
    // Nine turns did no harm. The tenth takes 3000 life, and this draw sets the loss of sanity to
    // 30.
    play.draw(0.295);
    cast('制造旧日');
    expect(play.data).toMatchObject({ hp: 7000, san: 70 });
  });

  test('vines grow to five, each worse than the last', () => {
    const { play, enemy, cast } = face('古老者');
    enemy.atk = 400;
    // Eight turns, three more than the limit, so a sixth vine would show. At five the harm is two
    // and a half times the attack of 400.
    for (let turn = 0; turn < 8; turn++) {
      play.deal(1);
      cast('纠缠');
    }
    expect(play.data.status.find(({ name }) => name === '纠缠')).toMatchObject({ num: 5, harm: 1000 });
  });

  test('parasites eat the maximum of life, the more the more there are', () => {
    const { play, cast } = face('巨噬蠕虫');
    cast('钻地突袭');
    cast('钻地突袭');
    // The second cast counts two parasites: 10 000 loses 1 percent and becomes 9900, then 2
    // percent and becomes 9702.
    expect(play.data.maxHp).toBe(9702);
  });

  test('who loses his body to another dies with all his blood in him', () => {
    const { play, cast } = face('伊斯', { san: 4 });
    cast('替换身体');
    expect(play.conf.dieLog[0]).toContain('伊斯杀死了你');
    expect(play.data.battleMonster).toBeNull();
  });

  test('who might lose his body is asked until a yes, before automatic fights as well', () => {
    const play = newGame({ terrain: '密室' });
    play.data.world.level = [1, 100];
    const loop = () => startAutoKillMonster({ selectMonster: ['伊斯', '古老者'], selectSkill: '普通攻击' });
    play.answer(false, false);
    // The entries are worked out from left to right, so the two refusals go to mayFight for 伊斯 and
    // to the loop, while 古老者 asks nothing. The number of questions is read last.
    expect([mayFight('古老者'), mayFight('伊斯'), loop(), play.asked.length]).toEqual([
      true,
      false,
      false,
      2,
    ]);
    // The yes is remembered: the loop passes without another question, and the count rises only
    // from 2 to 3.
    expect([mayFight('伊斯'), loop(), play.asked.length]).toEqual([true, true, 3]);
    const saved = newGame({ bag: { '护身符：超越灵魂': 1 } });
    expect([mayFight('伊斯'), saved.asked.length]).toEqual([true, 0]);
  });

  test.each([
    ['草原', false],
    ['湖泊', true],
    ['族地', false],
  ])('deep ones rise from the water of %s: %s', (terrain, rise) => {
    const play = newGame({ terrain });
    play.fight('深潜者');
    expect(monsterSkills.row('水行强袭').check({ name: '水行强袭', num: 0 }, true)).toBe(rise);
  });
});

describe('in battle an Old God', () => {
  const fight = (god: string, race = '人类') => {
    const play = newGame({ race, level: 300, is: { hp: 50_000, maxHp: 50_000, atk: 5000, def: 5000 } });
    meet(play, god);
    // Goes through the real attack, question included, so that the limits set at the start of the
    // fight apply to the player.
    atkCthulhuGod(god);
    const enemy = play.data.battleMonster!;
    const cast = (skill: string) => monsterSkills.row(skill).use?.({ name: skill, num: 0 });
    return { play, enemy, cast };
  };

  test('lets nobody be greater than itself', () => {
    const { play } = fight(cthulhu);
    // The player came with 5000 attack, 5000 defence and level 300; each is cut down to the god's
    // own.
    expect(play.data).toMatchObject({ atk: 1500, def: 300, level: 100 });
  });

  const getMoves = () => getTiles('全部').map(({ name }) => name);

  test.each([cthulhu, azan, nyarlat])('%s cannot be fled, but with 旧印 a scroll leads away', (god) => {
    fight(god);
    addItem('短程传送卷轴');
    expect(getMoves()).not.toContain('逃跑');
    expect(getMoves()).not.toContain('短程传送卷轴');
    addItem('旧印');
    // The tiles are made anew at each call, so the seal counts at once. It frees only the scroll;
    // plain flight stays closed.
    expect(getMoves()).not.toContain('逃跑');
    expect(getMoves()).toContain('短程传送卷轴');
  });

  test('lends its name to a distorted monster, which can be fled like any other', () => {
    newGame().fight('狼', { tags: ['野兽', '克系神'] });
    // The wolf bears the gods' tag too, so flight can't be barred by that tag alone.
    expect(getMoves()).toContain('逃跑');
  });

  test('leaves one who can neither strike nor flee to his skills, or to give up', () => {
    const { play } = fight(cthulhu, '戏命师');
    play.conf.showAutoBattle = true;
    expect(getMoves()).toEqual(['无护甲', '无法攻击', '放弃抵抗']);
    // Without a turn the seal would never end.
    addStatus(play.data, getStatus('封印'));
    // Only a turn that passes wears the seal down, so a move that takes one has to be offered
    // again.
    expect(getMoves()).toContain('闪避');
  });

  test('rises once, near its end', () => {
    const { enemy } = fight(cthulhu);
    const rises = () => monsterSkills.row('众星归位').check({ name: '众星归位', num: 0 }, true);
    expect(rises()).toBe(false);
    // Just below 200 000 the rise becomes possible. After it even a single point of life must not
    // allow a second one.
    enemy.hp = 199_999;
    expect(rises()).toBe(true);
    monsterSkills.row('众星归位').use?.({ name: '众星归位', num: 0 });
    expect(enemy).toMatchObject({
      hp: 3_000_000,
      maxHp: 3_000_000,
      atk: 3000,
      def: 600,
      showName: `众星归位·${cthulhu}`,
    });
    enemy.hp = 1;
    expect(rises()).toBe(false);
  });

  test('turns its wounds into a shield, and the shield into life', () => {
    const { enemy, cast, play } = fight(azan);
    Object.assign(enemy, { hp: 900_000, maxHp: 1_000_000, def: 800 });
    cast('宇宙之源');
    // The 100 000 life lost come back threefold as a shield, the maximum drops to the present
    // life, and defence grows by 10 000.
    expect(enemy).toMatchObject({ hp: 900_000, maxHp: 900_000, shield: 300_000, def: 10_800 });
    cast('时间乱流');
    // The whole shield of 300 000 is added to both life and maximum, and nothing of it remains.
    expect(enemy).toMatchObject({ hp: 1_200_000, maxHp: 1_200_000, shield: 0 });
    expect(play.battleLog[0]).toBe(
      `${azan}使用了时间乱流，生命值上限增加300000点，生命值增加300000点，并失去了所有护盾`,
    );
  });

  test('takes what the player has, and strikes with it', () => {
    const { enemy, cast, play } = fight(nyarlat);
    Object.assign(enemy, { atk: 0, hp: 1 });
    play.data.atk = 500;
    cast('灵魂操控');
    // Six times the 500 taken from the player, and full life from a single point.
    expect(enemy).toMatchObject({ atk: 3000, hp: enemy.maxHp });
    expect(play.data.atk).toBe(0);
    cast('末日降临');
    // The maximum falls by 3000 first, which presses life from 50 000 down to 47 000; the blow
    // then takes another 3000. The stolen attack is spent in doing so.
    expect(play.data).toMatchObject({ maxHp: 47_000, hp: 44_000 });
    expect(play.battleLog[0]).toBe(
      `${nyarlat}使用了末日降临。你的生命值上限减少3000点，并受到了3000点绝对真实伤害`,
    );
    expect(enemy.atk).toBe(0);
  });
});
