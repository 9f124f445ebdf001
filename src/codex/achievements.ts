import { refuse, winMsg } from '../core/messages';
import { conf, data } from '../core/record';
import { session } from '../core/session';
import { saveConf } from '../core/store';
import { achievements } from '../core/tables';
import { addItem } from '../items/bag';

/** All that this character may achieve; some races have no part in it. */
export const getAchievements = (): string[] => (session.noAchievement ? [] : [...achievements.keys()]);

export const isDone = (name: string) =>
  conf.achievement.includes(name) || data.selfAchievement.includes(name);
export const isClaimed = (name: string) => data.achievement.includes(name);

const getWaiting = () => getAchievements().filter((name) => isDone(name) && !isClaimed(name));

/** Whether the player is to be told of a reward that waits. */
export const hasReward = () => !conf.hideNoGetAchievement && getWaiting().length > 0;

/** Whether a goal is reached; one whose check fails counts as not reached. */
function isReached(name: string): boolean {
  try {
    return achievements.get(name)!.check();
  } catch {
    return false;
  }
}

const getReached = () => getAchievements().filter((name) => !isDone(name) && isReached(name));

/** For a game from another player: what it has reached counts for this character only. */
export function keepAchievements(): void {
  data.selfAchievement.push(...getReached());
}

/** Notes what has been achieved by now; under 手动存档 nothing is. */
export function checkAchievement(): void {
  if (data.dlcHandSave) return;
  const reached = getReached();
  if (!reached.length) return;
  for (const name of reached) {
    (achievements.get(name)!.own ? data.selfAchievement : conf.achievement).push(name);
    winMsg(`恭喜你达成成就${name}`, { isOldest: true });
  }
  saveConf();
}

/** Each character takes each reward once. */
function claim(names: string[]): void {
  for (const name of names) {
    data.achievement.push(name);
    const award = Object.entries(achievements.get(name)!.award);
    // Marked, so that a gift doesn't travel from save to save through the inlay store.
    for (const [item, num] of award) addItem(item, num, { washing: true });
    winMsg(`恭喜你达成成就[${name}]，获得奖励：${award.map(([item, num]) => `${item}*${num}`).join('，')}`);
  }
  saveConf();
}

export function claimAchievement(name: string): void {
  if (getWaiting().includes(name)) claim([name]);
}

export function claimAllAchievements(): void {
  const waiting = getWaiting();
  if (waiting.length) claim(waiting);
  else refuse('没有可领取的成就');
}
