import { expect, test } from 'vitest';
import { session } from '../src/core/session';
import { tasks } from '../src/core/tables';
import { getGuideTaskAward, getNextTask, getSection, taskOver, toTaskSection } from '../src/tasks/guide';
import { newGame } from './game';

const chapter = (section: string) => [...tasks.values()].filter((task) => task.section === section);
const claim = (id: string) => getGuideTaskAward(tasks.get(id)!);

test('a task is done once, says so once, and pays once', () => {
  const play = newGame();
  play.fight('狼');
  taskOver('204');
  expect(play.log.filter((line) => line === '引导任务[战斗]已完成')).toHaveLength(1);
  claim('204');
  claim('204');
  expect(play.held('草药膏').quantity).toBe(3);
  expect(play.log[0]).toBe('你完成了引导任务[战斗],获得[草药膏*3]');
  claim('205');
  expect(play.data.getAwardTask).toEqual(['204']);
});

test('awards that are no items raise what the record counts', () => {
  const play = newGame();
  const { gold } = play.data;
  for (const id of ['306', '404']) {
    taskOver(id);
    claim(id);
  }
  expect(play.data).toMatchObject({ variationNum: 50, gold: gold + 1000 });
  expect(play.log[0]).toBe('你完成了引导任务[修复],获得[金币*1000]');
});

test('the last award of a chapter leads to the next one, and the last chapter stays', () => {
  const play = newGame();
  for (const { id } of [...chapter('探索'), ...chapter('发展'), ...chapter('超脱')]) taskOver(id);
  for (const task of chapter('发展')) getGuideTaskAward(task);
  toTaskSection(1);
  const [first, ...rest] = chapter('探索');
  for (const task of rest) getGuideTaskAward(task);
  expect(getSection()).toBe(1);
  expect(getNextTask()).toBe(first);
  getGuideTaskAward(first);
  expect(getSection()).toBe(2);
  toTaskSection(5);
  for (const task of chapter('超脱')) getGuideTaskAward(task);
  expect(getSection()).toBe(5);
  play.data.taskSection = 6;
  expect(getSection()).toBe(5);
});

test('without a game to play, the system window can still be used', () => {
  const play = newGame();
  play.data.overTask = undefined as never;
  session.playing = false;
  expect(() => taskOver('110')).not.toThrow();
});
