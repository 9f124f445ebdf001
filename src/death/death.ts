import { battleAddHp } from '../battle/damage';
import { battleEnd } from '../battle/end';
import { stopAutomation } from '../battle/state';
import { hasStatus, removeStatus } from '../battle/status';
import type { Rescue } from '../battle/types';
import { raceRow } from '../character/race';
import { warning } from '../character/vitals';
import { checkAchievement } from '../codex/achievements';
import { endByCreator, giveSoul } from '../companion/ending';
import { host } from '../core/host';
import type { Text } from '../core/markup';
import { addBattleLog, msg } from '../core/messages';
import { data, inBattle } from '../core/record';
import { open } from '../core/screen';
import { session } from '../core/session';
import { backupSaved, save } from '../core/store';
import { delAllSavedFile } from '../core/wholeSlots';
import { getNumByBag } from '../items/bag';
import { leaveDungeon } from '../monsters/dungeons';
import { inEndlessDungeon } from '../monsters/scaling';
import type { BattleMarks } from '../monsters/types';
import { renderMapElements } from '../world/cell';
import { addDieLog } from './log';
import { beginAnew, isMerciful, loseCommonMount, reviveByMark, sacrificeMount, standUp } from './revival';

const warningDelay = 1000;

/**
 * What happens at a death, in its order. The first case that answers decides: true if the player lives on as
 * if nothing had happened, false if he died, even if he was revived.
 */
const cases: ((cause: Text) => boolean | undefined)[] = [
  () => (!facesCreator() && outliveBlow()) || undefined,
  tellCause,
  faceCreator,
  leaveEndlessDungeon,
  loseCommonMount,
  useMark,
  () => sacrificeMount() || undefined,
  end,
];

/** Called when hit points or sanity run out. Answers whether the player lives on as if nothing had happened. */
export function die(cause: Text): boolean {
  if (session.isDie) return false;
  // Time that passes while a death is decided can't kill once more.
  if (session.dying) return true;
  session.dying = true;
  try {
    if (data.maxSan <= 0) {
      addDieLog(cause);
      reallyDie();
      return false;
    }
    stopAutomation('因为死亡停止自动打怪');
    for (const decide of cases) {
      const answer = decide(cause);
      if (answer !== undefined) return answer;
    }
    return false;
  } finally {
    session.dying = false;
  }
}

/** What can save a life without ending the battle. */
const rescues: (() => Rescue)[] = [guardBySoul, outliveByRace, outliveByAmulet];

function findRescue(): Rescue {
  for (const find of rescues) {
    const rescue = find();
    if (rescue) return rescue;
  }
  return;
}

/** Saves a life that was lost in battle, if anything can without ending it; answers whether something did. */
export function outliveBlow(): boolean {
  const rescue = findRescue();
  rescue?.();
  return Boolean(rescue);
}

/** Whether madness in this battle would cost the player nothing for good. */
export const wouldOutliveMadness = (): boolean => inEndlessDungeon() || Boolean(findRescue());

/** The same for a death by wounds, from which some statuses save, too. */
export const wouldOutlive = (): boolean =>
  wouldOutliveMadness() || data.status.some(({ noDie, revive }) => noDie || revive);

/** Comes before what a death brings, so that the log tells the cause first. */
function tellCause(cause: Text): undefined {
  addDieLog(cause);
}

/** Nothing saves from the creator god. */
const facesCreator = () => data.battleMonster?.name === '创世神';

function faceCreator(): boolean | undefined {
  if (!facesCreator()) return;
  const tellEnd = endByCreator();
  battleEnd();
  standUp();
  renderMapElements();
  save();
  // Last, so that no other message covers it.
  tellEnd();
  return false;
}

/** A power that saves a life once a battle. */
export function onceABattle(mark: keyof BattleMarks, save: () => void): Rescue {
  const marks = data.battleMonster?.marks;
  if (!marks || marks[mark]) return;
  return () => {
    marks[mark] = 1;
    save();
  };
}

const inFreeBattle = () => inBattle() && !data.dlcHandSave;

/** Heals from 0 to the maximum, less what statuses cut from healing; answers by how much. */
export function healAll(): number {
  data.maxHp = Math.max(data.maxHp, 1);
  data.hp = 0;
  const healed = battleAddHp(data, data.maxHp);
  data.hp = Math.max(data.hp, 1);
  data.san = Math.max(data.san, 1);
  return healed;
}

function guardBySoul(): Rescue {
  if (!inFreeBattle() || !hasStatus(data, '灵魂守护')) return;
  return () => {
    removeStatus(data, '灵魂守护');
    data.maxHp = Math.max(data.maxHp, 1);
    data.hp = Math.max(Math.trunc(data.maxHp / 2), 1);
    data.san = Math.max(data.san, 1);
    addBattleLog('她的灵魂保护了你');
  };
}

function outliveByRace(): Rescue {
  return inFreeBattle() ? raceRow().outlives?.() : undefined;
}

function outliveByAmulet(): Rescue {
  if (!getNumByBag('护身符：超越灵魂')) return;
  return onceABattle('hsfzzzl', () => {
    addBattleLog('护身符：超越灵魂的效果触发，你的灵魂超越了死亡，但是护身符的力量已暂时耗尽');
    standUp();
  });
}

function leaveEndlessDungeon(): boolean | undefined {
  if (!inEndlessDungeon()) return;
  // With 0 sanity the player would die on the way home.
  data.san = Math.max(data.san, 1);
  // First, as the way home costs time: the end of the battle restores the maximum of hit points.
  battleEnd();
  leaveDungeon();
  return false;
}

function useMark(): boolean | undefined {
  if (!data.bind || data.dlcHandSave) return;
  return reviveByMark(data.bind.race) ? false : end();
}

function end(): boolean {
  reallyDie();
  battleEnd();
  backupSaved();
  return false;
}

/** The final death, or what the easier difficulties and the companion's soul do instead. */
export function reallyDie(): void {
  stopAutomation('因为死亡停止自动打怪');
  if (data.maxSan <= 0) {
    perish(
      '你知道了太多不该知道的知识，你见到了太多不该见到的东西，你的理智上限已经小于等于0，你永远地死亡了',
    );
  } else if (isMerciful()) {
    beginAnew();
    host.later(warning, warningDelay);
  } else if (data.dlcHandSave || !giveSoul()) {
    perish('你死了，死得毫无荣誉可言');
  }
}

/** Ends the character for good, and deletes its save with the backup. */
function perish(text: string): void {
  // His last blow may have earned one, and they outlive the character.
  checkAchievement();
  session.isDie = true;
  void delAllSavedFile();
  host.setFlag('myFestival', null);
  addBattleLog(text);
  msg(text);
  battleEnd();
  open('die');
}
