import { battleEnd } from '../battle/end';
import { unlockRace } from '../character/race';
import { game } from '../core/game';
import { host } from '../core/host';
import { data } from '../core/record';
import { close } from '../core/screen';
import { backupSaved, save } from '../core/store';
import { addItem, reduceItem, reduceItemById } from '../items/bag';
import { checkRaceOnceAwaken } from '../races/awakening';
import { lookAgain, renderMapElements } from '../world/cell';
import { hasAmulet, isHers, tellStory } from './companion';
import type { EduRole } from './types';

const doll = '灵魂布偶';

/** Whether she is friendly enough for the last part of her story, in which the creator god comes for her. */
export const isStoryDue = ({ friendliness, over }: EduRole) => friendliness >= 2000 && !over;

export function meetCreator(edu: EduRole): void {
  tellStory('预兆', edu, () => {
    close('edu-win');
    game.startBattle('创世神', { isPlayerFirst: true });
    save();
    if (data.battleMonster) tellStory('创世神', edu);
  });
}

/** After a defeat by the creator god her doll frees the companion, or she is gone. Answers what tells the scene. */
export function endByCreator(): () => void {
  const { edu } = data;
  data.eduOver = true;
  if (!edu) return () => {};
  const hadDoll = hasAmulet(doll);
  if (hadDoll) {
    unlockRace('魅魔', '恭喜你解锁魅魔！');
    edu.over = true;
    reduceItem(doll);
  } else {
    data.edu = null;
  }
  save();
  return () => tellStory('离别', edu, hadDoll ? () => reviveCompanionByDoll(edu) : undefined);
}

const reviveCompanionByDoll = (edu: EduRole) => tellStory('归来', edu);

/** She gives her soul for the player's life; false when her doll isn't there. */
export function giveSoul(): boolean {
  const { edu } = data;
  if (!edu || !hasAmulet(doll)) return false;
  // First, so that no message of the battle's end covers her scene.
  battleEnd();
  data.hp = data.maxHp;
  data.san = Math.max(data.san, 1);
  for (const { id } of data.bag.filter((piece) => isHers(piece, doll))) reduceItemById(id);
  addItem('破烂的布偶', 1, {
    text: `${edu.name}送给你的布偶，和她长得一模一样，但是已经碎掉了，不会再有任何效果了`,
  });
  data.edu = null;
  renderMapElements();
  tellStory('舍身', edu);
  save();
  backupSaved();
  return true;
}

const refineLevel = 60;

/** Whether her soul can be given for the awakening to 断肠人-花魂. */
export const canRefine = () =>
  data.race.name === '断肠人' &&
  data.soulName === '泷' &&
  data.dcrRaceFlag &&
  data.dcrNqhbFlag &&
  data.level >= refineLevel &&
  hasAmulet(doll);

/** Gives up the doll and the companion for the awakening; nothing is taken when that is refused. */
export function refineEdu(): void {
  const question =
    '是否确定要炼制？炼制功能是将灵魂布偶作为灵体的基础，以养成人物的灵魂作为养料，补全泷和鸳的残魂，让鸳可以以独立的灵体活动。炼制后，养成人物将死亡，且该存档将和BadEnd一样再也无法获得养成人物，然后你将觉醒为“断肠人-花魂”';
  if (!canRefine() || !host.confirm(question) || !checkRaceOnceAwaken('断肠人-花魂')) return;
  reduceItem(doll);
  data.edu = null;
  data.eduOver = true;
  close('edu-win');
  lookAgain();
  save();
}
