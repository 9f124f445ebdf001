/*
 * Checks temples, oracle tasks, the temple shop and the wrath of deities. What a player has with a
 * deity is a pair, godFavor and belief, kept in play.data.deitys; the temples are kept apart from
 * it, by map tier and position. inTemple puts the player into a temple with a known task, the
 * tests then call the worship functions and read both the standing and the message shown last. The
 * tests about anger need no temple: they set the favour first and then start a fight, because the
 * monster gets its strength when it appears.
 */
import { describe, expect, test } from 'vitest';
import { startAutoKillMonster } from '../src/battle/autoKill';
import { mayFight } from '../src/battle/start';
import { close, isOpen } from '../src/core/screen';
import { session } from '../src/core/session';
import { allMapList, elementCfgs, goods, mapConfig, monsterCfgs } from '../src/core/tables';
import { createTemple, getTask } from '../src/deities/temples';
import type { OracleTask } from '../src/deities/types';
import {
  buyDeityGood,
  destroyTemple,
  getCarriedProgress,
  getDeityGoods,
  getOracleProgress,
  openDeityShop,
  refuseOracleTask,
  showOracleTask,
  submitOracleTask,
} from '../src/deities/worship';
import { getNumByBag } from '../src/items/bag';
import { createPiece } from '../src/items/piece';
import { newGame } from './game';

const goddess = '水之女神';
/**
 * Templates for the tasks. They are copied wherever a test plays them through, since kills are
 * counted in the task object itself.
 */
const hunt: OracleTask = {
  type: 'kill',
  name: '消灭狼',
  monster: '狼',
  num: 2,
  killed: 0,
  godFavor: 5,
  belief: 6,
};
const herbs: OracleTask = { type: 'get', name: '献祭草药', item: '草药', num: 20, godFavor: 10, belief: 12 };

/** The player stands in a temple of the goddess. */
function inTemple({
  godFavor = 0,
  belief = 0,
  bag = {},
}: {
  godFavor?: number;
  belief?: number;
  bag?: Record<string, number>;
} = {}) {
  const play = newGame({
    bag,
    is: { deitys: { [goddess]: { godFavor, belief }, 狩猎之神: { godFavor: 7, belief: 7 } } },
  });
  const temple = createTemple(goddess, 0);
  // createTemple draws a task of its own, which is replaced so that amount and reward are known.
  temple.task = { ...herbs };
  // The first key is the tier of the map, the second the position where the player stands.
  play.data.temples = { 0: { '10,10': temple } };
  // A function and not a value, so that it reads the standing at the time of the question.
  return { play, temple, standing: () => play.data.deitys[goddess] };
}

describe('an oracle', () => {
  test.each([
    ['猎杀之月', ['kill']],
    ['献祭之月', ['get']],
    ['', ['get', 'kill']],
  ])('in the month "%s" asks for %j', (month, kinds) => {
    newGame({ is: { dlcFateMonth: true, monthType: { name: month, text: '', month: '03' } } });
    // One draw would prove little. Thirty make it very likely that both kinds turn up in a month
    // without preference, and that a wrong kind shows itself in the others.
    const asked = Array.from({ length: 30 }, () => getTask(goddess, 0).type);
    expect([...new Set(asked)].sort()).toEqual(kinds);
  });

  test('wants only what lives or is traded on its own map, on every map', () => {
    const play = newGame();
    for (const [tier, maps] of mapConfig.entries()) {
      for (const map of maps) {
        // The map of the tier is exchanged in place, so that getTask draws for each map in turn
        // and not just for the one the new game has chosen.
        play.data.maps[tier] = map;
        const traded = Object.values(goods.get(map.name)!).flat();
        for (const deity of [goddess, '狩猎之神']) {
          for (let draw = 0; draw < 20; draw++) {
            const task = getTask(deity, tier);
            if (task.type === 'get') expect(traded).toContain(task.item);
            else {
              const { level, type } = monsterCfgs.row(task.monster);
              expect(level, task.monster).toBeLessThanOrEqual(map.level[1]);
              // A monster with a type may be up to ten levels below the map: where the map begins
              // at 20, it may have level 10, an ordinary one not less than 20. The upper limit is
              // the same for both.
              expect(level, task.monster).toBeGreaterThanOrEqual(map.level[0] - (type ? 10 : 0));
            }
          }
        }
      }
    }
    // Makes sure that the loops over mapConfig have missed none of the known maps.
    expect(allMapList.size).toBe(mapConfig.flat().length);
  });

  test('is paid away from home from the bag alone, at home from the store as well', () => {
    const { play, temple, standing } = inTemple({ bag: { 草药: 15 } });
    const { home } = play.data.world;
    home.store = [createPiece({ name: '草药', quantity: 10 })];
    submitOracleTask();
    expect(play.floating.at(-1)).toBe('你还未完成任务');
    expect(getNumByBag('草药')).toBe(15);
    home.location = [10, 10];
    // Progress at home counts bag and store, 15 + 10 = 25. What is carried remains 15 and wouldn't
    // be enough.
    expect([getOracleProgress(temple.task), getCarriedProgress(temple.task)]).toEqual([25, 15]);
    const { divinity } = temple;
    submitOracleTask();
    expect(play.floating.at(-1)).toBe('完成任务献祭草药，获得神眷(10)，信仰(12)');
    // The bag pays first with its 15, the store adds the missing 5 and keeps 5.
    expect([getNumByBag('草药'), home.store[0].quantity]).toEqual([0, 5]);
    expect(standing()).toEqual({ godFavor: 10, belief: 12 });
    expect(temple.divinity).toBe(divinity + 1);
    expect(temple.task).not.toMatchObject({ num: 20, belief: 12 });
  });

  test('counts kills for all worlds, tells once that they are enough, and pays for them', () => {
    const { play, temple, standing } = inTemple();
    temple.task = { ...hunt };
    const far = { ...temple, task: { ...hunt } };
    // A ruin is stored as null among the temples, so the counting of kills has to step over it.
    // The second temple stands on another tier and must count as well.
    play.data.temples[3] = { '1,1': null, '2,2': far };
    const kill = (...monsters: string[]) => {
      for (const monster of monsters) {
        // The monster has no life left when the blow comes, so each call is one certain kill.
        play.fight(monster).hp = 0;
        play.data.atk = 100;
        play.hit();
      }
    };
    kill('狼', '巨鼠');
    submitOracleTask();
    expect(play.floating.at(-1)).toBe('你还未完成任务');
    kill('狼', '狼');
    // The rat isn't counted, and the third wolf is, although two are enough. The message still
    // comes twice and not more, once for each of the two temples.
    expect([getOracleProgress(temple.task), getCarriedProgress(far.task)]).toEqual([3, 3]);
    expect(play.log.filter((line) => line === '完成任务：消灭狼')).toHaveLength(2);
    submitOracleTask();
    expect(standing()).toEqual({ godFavor: 5, belief: 6 });
  });

  test('may be refused, for favour and belief, and makes room for another', () => {
    const { play, temple, standing } = inTemple();
    // Only the first question gets a no. The second refusal goes through and costs 10 of both
    // values, which may become negative.
    play.answer(false);
    refuseOracleTask();
    expect(standing()).toEqual({ godFavor: 0, belief: 0 });
    const { task } = temple;
    refuseOracleTask();
    expect(standing()).toEqual({ godFavor: -10, belief: -10 });
    expect(temple.task).not.toBe(task);
  });
});

test('a destroyed temple stays a ruin, and a reload leaves the others as they were', async () => {
  const { play, temple, standing } = inTemple({ godFavor: 5000, belief: 5000 });
  temple.divinity = 37;
  destroyTemple();
  expect(play.floating.at(-1)).toBe('需要至少1000攻击才能摧毁神殿');
  // Exactly 1000 is enough. Below that the attempt ends with a message and leaves the answers
  // unused.
  play.data.atk = 1000;
  // A no and then a yes for the two attempts that follow. The first must change nothing.
  play.answer(false, true);
  destroyTemple();
  expect(standing()).toEqual({ godFavor: 5000, belief: 5000 });
  destroyTemple();
  // With a divinity of 37 both values fall by 8700, from 5000 to -3700, and three crystals are
  // left.
  expect(standing()).toEqual({ godFavor: -3700, belief: -3700 });
  expect(getNumByBag('神性结晶')).toBe(3);
  // One task untouched and one half done, so a reload that drew new tasks or reset the kills would
  // be noticed.
  const others = { '1,1': { ...temple, task: herbs }, '2,2': { ...temple, task: { ...hunt, killed: 1 } } };
  play.data.temples[1] = others;
  await play.save();
  await play.reload();
  // The ruin stands on the current map and on that of the world, which have to agree after
  // loading.
  expect([play.data.map[10][10], play.data.world.map[10][10]]).toEqual(['遗址', '遗址']);
  expect(play.data.temples).toEqual({ 0: { '10,10': null }, 1: others });
});

test('no recall leads out of a dungeon, and none is spent there', () => {
  const { play } = inTemple({ bag: { 水之女神回城卷: 1 } });
  Object.assign(play.data, { inDungeon: true, location: [3, 4] });
  play.use('水之女神回城卷');
  expect(play.floating).toContain('在副本中不可返回神殿');
  expect([play.data.location, getNumByBag('水之女神回城卷')]).toEqual([[3, 4], 1]);
});

describe('the temple shop', () => {
  const good = (name: string) => getDeityGoods(createTemple(goddess, 0)).find((one) => one.name === name)!;

  // Favour is only a condition and isn't spent: 999 is refused where 1000 is enough, whatever the
  // belief. Belief is the price: ten waters at 500 cost 5000, ten shards at 50 would cost 500 and
  // are refused with 150. The scroll asks for no more than a favour of 0.
  test.each([
    ['心灵洗涤泉水', 1, 999, 10_000, '神眷不足', 10_000],
    ['心灵洗涤泉水', 10, 1000, 5000, '购买了心灵洗涤泉水*10，消耗5000信仰', 0],
    ['时空碎片', 10, 0, 150, '信仰不足', 150],
    ['时空碎片', 1, 0, 150, '购买了时空碎片*1，消耗50信仰', 100],
    ['水之女神回城卷', 100, -50, 100, '神眷不足', 100],
    ['水之女神回城卷', 100, 0, 100, '购买了水之女神回城卷*100，消耗100信仰', 0],
  ])('%s*%i with %i favour and %i belief', (name, num, godFavor, belief, told, left) => {
    const { play, standing } = inTemple({ godFavor, belief });
    buyDeityGood(good(name), num);
    expect(play.floating.at(-1)).toBe(told);
    expect(standing()).toEqual({ godFavor, belief: left });
    // Unchanged belief means that the purchase was refused, so nothing may be in the bag.
    expect(getNumByBag(name)).toBe(belief === left ? 0 : num);
    expect(play.data.deitys.狩猎之神).toEqual({ godFavor: 7, belief: 7 });
  });

  test('sells only what exists, and weapons one by one', () => {
    const { play, temple } = inTemple({ belief: 2000 });
    for (const { name } of getDeityGoods(temple)) expect(elementCfgs.has(name), name).toBe(true);
    buyDeityGood(good('哥布林杀手'), 10);
    // Ten entries in the bag, not one entry with a quantity of ten.
    expect(play.data.bag).toHaveLength(10);
  });

  test('sells the scroll of a race to those who have that race, too: no other good is worth as much dust', () => {
    const { play } = inTemple({ godFavor: 2000, belief: 200 });
    play.conf.races.push('水之神裔');
    buyDeityGood(good('转生卷轴：水之神裔'), 1);
    expect(play.data.bag).toMatchObject([{ name: '转生卷轴：水之神裔', voidDust: 1000 }]);
  });

  test('sends away who believes in an Old God, as the oracle does', () => {
    const { play } = inTemple();
    // Both windows open for an ordinary visitor. Without this check, windows that never open would
    // pass the second half as well.
    for (const visit of [openDeityShop, showOracleTask]) visit();
    expect([isOpen('deity-shop'), isOpen('task-win')]).toEqual([true, true]);
    close('deity-shop', 'task-win');
    play.data.cthulhuData.gods.古神·阿赞 = { interest: 20, belief: true, summon: null };
    for (const visit of [openDeityShop, showOracleTask]) {
      // Cleared before each visit, so that each of the two has to give the refusal itself.
      session.floating = [];
      visit();
      expect(play.floating).toEqual(['滚开，异端！']);
    }
    expect([isOpen('deity-shop'), isOpen('task-win')]).toEqual([false, false]);
  });
});

describe('an angry deity', () => {
  const meet = (...favours: number[]) => {
    const play = newGame();
    [goddess, '狩猎之神'].forEach((deity, i) => {
      // A missing favour becomes 0, so both deities are known in each case.
      play.data.deitys[deity] = { godFavor: favours[i] ?? 0, belief: 5 };
    });
    return play;
  };
  // The wolf to compare with, met while no deity is angry. It is made when the group is set up,
  // before its tests run.
  const plain = meet().fight('狼');

  // Anger begins at -1000 with one step and gains another for each further 100. So -1100 gives 2
  // and -1500 gives 6, and two deities at -1500 add up to 12. Twelve steps mean 600 life, 24
  // attack and 12 defence.
  test.each<[number[], number]>([
    [[-999], 0],
    [[-1000], 1],
    [[-1100], 2],
    [[-1500, -1500], 12],
  ])('with favours of %j strengthens monsters %i times', (favours, steps) => {
    const wolf = meet(...favours).fight('狼');
    expect([wolf.maxHp - plain.maxHp, wolf.atk - plain.atk, wolf.def - plain.def]).toEqual([
      50 * steps,
      2 * steps,
      steps,
    ]);
    expect(wolf.showName?.startsWith('神罚·') ?? false).toBe(steps > 0);
  });

  test('comes in person, and has forgotten everything when beaten', () => {
    // Both are angry enough, the second even more, yet the first one comes. Beating her wipes out
    // only her own standing, belief included.
    const play = meet(-20_000, -30_000);
    const enemy = play.fight('狼');
    expect(enemy.name).toBe(goddess);
    Object.assign(enemy, { hp: 1, def: -1000 });
    play.hit();
    expect(play.data.deitys).toEqual({
      水之女神: { godFavor: 0, belief: 0 },
      狩猎之神: { godFavor: -30_000, belief: 5 },
    });
  });

  test('is announced to who attacks a monster, until a yes, and stops automatic fights', () => {
    const play = newGame({ here: ['狼'], is: { deitys: { [goddess]: { godFavor: -10_000, belief: 0 } } } });
    play.answer(false);
    const answers = ['狼', '创世神', '狼', '巨鼠'].map((name) => mayFight(name));
    // Four attempts, but two questions: one answered with no, one with yes. After the yes no
    // further question comes.
    expect([answers, play.asked.length]).toEqual([[false, true, true, true], 2]);
    // Automatic fights stop even though the player has already agreed, and the log gives the
    // reason.
    startAutoKillMonster({ selectMonster: ['狼'], selectSkill: '普通攻击' });
    expect([play.data.battleMonster, play.log[0]]).toEqual([null, '因为水之女神会亲自降临停止自动打怪']);
    // A spider without a body doesn't fight for its next one.
    const { deitys } = play.data;
    // With the same anger the bodiless spider gets neither a question nor a refusal.
    const spider = newGame({ race: '操脑蛛', is: { deitys } });
    expect([mayFight('狼'), spider.asked]).toEqual([true, []]);
  });
});
