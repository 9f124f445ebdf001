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

/** A goal that can't be judged is not reached. */
function isReached(name: string): boolean {
  try {
    return achievements.get(name)!.check();
  } catch {
    return false;
  }
}

/** Notes what has been achieved by now. Who saves by hand achieves nothing. */
export function checkAchievement(): void {
  if (data.dlcHandSave) return;
  const reached = getAchievements().filter((name) => !isDone(name) && isReached(name));
  if (!reached.length) return;
  for (const name of reached) {
    (achievements.get(name)!.own ? data.selfAchievement : conf.achievement).push(name);
    winMsg(`恭喜你达成成就${name}`);
  }
  saveConf();
}

/** Each character takes each reward once. */
function claim(name: string): void {
  data.achievement.push(name);
  const award = Object.entries(achievements.get(name)!.award);
  // Marked, so that a gift doesn't travel from save to save through the inlay store.
  for (const [item, num] of award) addItem(item, num, { washing: true });
  const list = award.map(([item, num]) => `${item}*${num}`).join('，');
  winMsg(`恭喜你达成成就[${name}]，获得奖励：${list}`);
}

function claimEach(names: string[]): void {
  for (const name of names) claim(name);
  saveConf();
}

export function claimAchievement(name: string): void {
  if (getWaiting().includes(name)) claimEach([name]);
}

export function claimAllAchievements(): void {
  const waiting = getWaiting();
  if (waiting.length) claimEach(waiting);
  else refuse('没有可领取的成就');
}
