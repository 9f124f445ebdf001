/*
 * Checks race skills, branch changes and talks with residents against what long play with one race
 * brings up. Each case builds a character with newGame, acts through the same functions as the
 * game and compares the record, the questions asked and the messages shown. Questions are answered
 * from a queue filled by play.answer; once it is empty, the acts here go ahead.
 */
import { expect, test } from 'vitest';
import { battleUseItem } from '../src/battle/items';
import { startBattle } from '../src/battle/start';
import { hasStatus } from '../src/battle/status';
import type { GameData } from '../src/core/record';
import { isOpen } from '../src/core/screen';
import { mapConfig } from '../src/core/tables';
import { tellMark } from '../src/death/revival';
import { addItem } from '../src/items/bag';
import { getHp } from '../src/items/piece';
import { renderMonster } from '../src/monsters/scaling';
import { superRebirthSelectRace } from '../src/races/awakening';
import { finishNpcTask } from '../src/residents/errands';
import { createNewNpc } from '../src/residents/people';
import { attackNpc, clickNpc } from '../src/residents/talk';
import { missFish } from '../src/world/fishing';
import { freshWorld } from '../src/world/generate';
import { moveInto } from '../src/world/grid';
import { newGame } from './game';

// What those notice who play one race for months.

test.each(['钓鱼佬-不走空', '钓鱼佬-比鱼好啊'])('%s always pulls something out, on every map', (race) => {
  const { data } = newGame({ race });
  // Each map is tried at its own tier, while the other tiers take their first choice. The spread
  // copies the entries, so the shared table is not handed to the game.
  for (const [tier, choices] of mapConfig.entries()) {
    for (const map of choices) {
      data.maps = mapConfig.map((others, i) => ({ ...(i === tier ? map : others[0]) }));
      data.worldIndex = tier;
      moveInto(freshWorld(tier));
      // The catch is random, so a single cast would prove little. An empty list would mean that
      // nothing was pulled out.
      for (let i = 0; i < 100; i++) expect(missFish()).not.toEqual([]);
    }
  }
});

test('an angel who has changed sides learns once what a talk may cost him', () => {
  const play = newGame({ race: '天使-伪神', is: { evil: 20 } });
  const npc = createNewNpc('行人', { hasLoopTask: true });
  play.data.world.npcs = [npc];
  play.answer(false);
  clickNpc(npc.id);
  expect([isOpen('npc-win'), play.data.world.npcs, play.data.overTask]).toEqual([false, [npc], []]);
  for (const round of [1, 2]) {
    // With nothing needed, the task can be finished at once in both rounds.
    Object.assign(npc.task, { need: 0 });
    // Set anew so that the reward of the first round does not decide whether the second one asks.
    play.data.evil = 20;
    // He looks at the talk, and once more after the reward.
    play.deal(100);
    clickNpc(npc.id);
    play.deal(...Array(9).fill(100));
    finishNpcTask(npc.id);
    expect([isOpen('npc-win'), npc.task.index]).toEqual([true, round + 1]);
  }
  // Two questions for three talks: the refused one and the first accepted one. After the yes, the
  // second round must ask nothing.
  expect(play.asked).toEqual([1, 2].map(() => expect.stringContaining('跑环任务会失去')));
});

test('a good angel of chaos hears that he would change sides for good by killing somebody', () => {
  // An evil of -5000 stands for the 5000 points of good in the message. The huge HP keeps the
  // fight that follows from ending him.
  const play = newGame({ race: '天使-混沌', is: { evil: -5000, hp: 1e6, maxHp: 1e6 } });
  const npc = { ...createNewNpc('行人'), camp: '邪恶' as const };
  play.data.world.npcs = [npc];
  play.answer(false);
  attackNpc(npc.id);
  expect(play.asked).toEqual([expect.stringContaining('你的5000点善良值会变为邪恶值')]);
  clickNpc(npc.id);
  // The attack had to ask first; on this second way into a fight, the warning is looked for in the
  // battle log.
  expect(play.battleLog.join()).toContain('你的5000点善良值会变为邪恶值');
});

test.each<[string, string, Partial<GameData>]>([
  ['地球人-佛门', '50点功德和200点善业清零', { merit: 50, karma: 200 }],
  ['魅魔-首领', '吸收过的精气消失', { blood: [{ name: '狼', num: 12 }] }],
])(
  'what a %s has gathered outlasts the way back, and goes with the body only after a yes',
  (race, loss, is) => {
    const play = newGame({ race, level: 60, is, bag: { 扭曲怀表: 1, '地球人-佛门': 1 } });
    play.use('扭曲怀表');
    // Level and branch are taken up again after the way back, and only then is the gathered amount
    // compared.
    play.data.level = 60;
    if (race.startsWith('地球人')) play.use('地球人-佛门');
    expect(play.data).toMatchObject(is);
    // One no, then the default yes: the first attempt must keep everything, the second must clear
    // it.
    play.answer(false);
    superRebirthSelectRace('人类');
    expect(play.asked.at(-1)).toContain(loss);
    expect(play.data).toMatchObject(is);
    superRebirthSelectRace('人类');
    expect(play.data).toMatchObject({ merit: 0, karma: 0, blood: [] });
  },
);

test('who sings his elegy learns its price, is asked only where he lacks it, and reads on his sheet how it rises', () => {
  // One coin short of the price of 300, so that the question appears and can name both numbers.
  const play = newGame({ race: '戏命师', level: 60, bag: { '技能石：命运挽歌': 3, 命运硬币: 299 } });
  play.answer(false);
  play.use('技能石：命运挽歌');
  expect(play.asked.at(-1)).toContain('需要300个命运硬币');
  expect(play.asked.at(-1)).toContain('只有299个');
  expect(play.data.bind).toBeNull();
  play.use('技能石：命运挽歌');
  // One revival doubles the price on the sheet from 300 to 600.
  play.data.reviveNum++;
  expect(tellMark()).toContain('600');
  Object.assign(play.data, { bind: null, reviveNum: 0 });
  addItem('命运硬币', 1);
  play.use('技能石：命运挽歌');
  // The added coin makes 299 + 1 = 300, so the third stone raises no question and the count stays
  // at two.
  expect(play.asked).toHaveLength(2);
  expect(play.floating.join()).toContain('复活一次需要300个命运硬币');
});

test('a calamity that has come takes no more coins', () => {
  const play = newGame({ race: '戏命师-厄兆', bag: { '技能石：灾厄化身': 9, 命运硬币: 99 } });
  play.fight('狼', { hp: 1000, maxHp: 1000, atk: 0 });
  for (let i = 0; i < 3; i++) battleUseItem(play.held('技能石：灾厄化身').id);
  expect(hasStatus(play.data, '天灾')).toBe(true);
  // 99 - 89 = 10 coins for three uses: once the status is there, a further use is free.
  expect(play.held('命运硬币').quantity).toBe(89);
});

test('a spider that enters the next playthrough at a low level finds a body there', () => {
  const play = newGame({ race: '操脑蛛', level: 35, is: { order: 2 } });
  const { data } = play;
  renderMonster();
  startBattle('狼', { isPlayerFirst: true });
  // The wolf is refused although the spider is only level 35, while the slime can be taken, and
  // taking it leaves the spider's own level unchanged.
  expect(data.control).toBeNull();
  expect(play.floating.at(-1)).toContain('只能操纵91级的怪物');
  startBattle('史莱姆', { isPlayerFirst: true });
  expect([data.control?.name, data.level]).toEqual(['史莱姆', 35]);
});

test('a dragon keeps his might for those who could fear it', () => {
  const play = newGame({ race: '巨龙', level: 3, bag: { '技能石：龙威': 1 } });
  play.fight('狼');
  battleUseItem(play.held('技能石：龙威').id);
  // A use without effect on this wolf must not consume the stone.
  expect(play.held('技能石：龙威').quantity).toBe(1);
});

test('the divine cure heals as much as its tile says, and never for nothing', () => {
  const play = newGame({ race: '神性史莱姆', bag: { '技能石：神疗术': 20 }, is: { divinity: 100 } });
  play.fight('狼', { hp: 1000, maxHp: 1000, atk: 0 });
  const cure = play.held('技能石：神疗术');
  play.data.hp = 1;
  // Read before the cure is used, to compare the promise with what is really healed.
  const promised = getHp(cure);
  battleUseItem(cure.id);
  expect(play.data.hp).toBe(1 + promised);
  for (let i = 0; i < 15; i++) battleUseItem(cure.id);
  // Of sixteen uses only nine cost 5 divinity, 100 - 45 = 55. The rest find nothing to heal and
  // must cost nothing.
  expect(play.data.divinity).toBe(100 - 9 * 5);
});
