/*
 * Carries out what the player does with the companion: meeting, talking, giving, inviting, sending
 * away and reciting. Giving takes two steps: `offer` clears `present` and opens the choice, then
 * `giveFood` or `giveItem` looks up the chosen id in the bag. Her replies come from `eduSays` by
 * her friendliness at that moment.
 */
import { addObjSan } from '../character/vitals';
import { gameDate, getDayOrNight, getSeason } from '../core/calendar';
import { getRandom, randomNum } from '../core/chance';
import { host } from '../core/host';
import { refuse, says } from '../core/messages';
import { data, isInHome } from '../core/record';
import { close, open } from '../core/screen';
import { session } from '../core/session';
import { save } from '../core/store';
import { eduMakeItems, eduSays } from '../core/tables';
import { distinct, hasAll } from '../core/texts';
import { addItem, getBagItemById, reduceItemById } from '../items/bag';
import { canLose } from '../items/locks';
import type { ElementInstance } from '../items/types';
import { renderMapElements } from '../world/cell';
import { eat, eduCfgs, getFriendliness, tellStory, withName } from './companion';
import { isStoryDue, meetCreator } from './ending';
import type { EduRole, EduSays } from './types';

const festival = '七夕活动';
const favourite = '巧克力';
/** Friendliness that the favourite present adds, if she is 亲密 already. */
const favouriteFriendliness = 1000;

/** What is being chosen for her: the bag entry, once there is one. */
export const present = { kind: 'food' as 'food' | 'gift', id: '' };

/**
 * Relies on the table having an entry for each of the four degrees of friendliness.
 */
const getSays = (edu: EduRole): EduSays => eduSays.get(getFriendliness(edu))!;
/** One of her lines for the occasion. */
const reply = (edu: EduRole, occasion: Exclude<keyof EduSays, 'tell'>) =>
  says(getRandom(getSays(edu)[occasion])!);

/** Opens her window; the first time, she introduces herself. */
export function renderEdu(): void {
  const { edu } = data;
  if (!edu) return;
  if (!edu.isInit) {
    open('edu-win');
    return;
  }
  tellStory('初见', edu, () => {
    // `isInit` has to be cleared before `renderEdu` runs again, or the scene would start over
    // instead of the window opening. Both dates start now, so she isn't charged for the time
    // before they met.
    Object.assign(edu, { isInit: false, eatDay: data.date, sayDay: data.date });
    renderEdu();
    save();
  });
}

export function talkToEdu(edu: EduRole): void {
  // Set before anything else, so the talk counts for the day whichever way it goes on: the
  // creator's scene, an amulet or a plain line.
  edu.sayDay = data.date;
  takeComfort(edu);
  if (isStoryDue(edu)) {
    meetCreator(edu);
    return;
  }
  if (makeAmulet(edu)) return;
  says(getRandom(getLines(edu))!);
  save();
}

/** The first talk of each day of the festival gives back a point of sanity. */
function takeComfort(edu: EduRole): void {
  // The game day is stored as text, so a second talk on the same day stops here.
  if (session.festival?.name !== festival || edu.qixiSay === gameDate()) return;
  edu.qixiSay = gameDate();
  addObjSan(1);
  save();
}

/** What she may say now: always, in this season, at this time of day; more while she waits at home. */
function getLines(edu: EduRole): string[] {
  const { tell } = getSays(edu);
  const topics = ['common', getSeason(), getDayOrNight()] as const;
  const lists = edu.follow ? [tell] : [tell, tell.noFollow];
  // On a summer day this joins 'common', '夏' and '日' of `tell`; unless she follows, the same three
  // of `noFollow` are added.
  return lists.flatMap((list) => topics.flatMap((topic) => list[topic]));
}

/** She makes one amulet at a talk, if she likes the player enough and has been given what it takes. */
function makeAmulet(edu: EduRole): boolean {
  // The chance is rolled last, only for amulets that meet the other conditions. If several pass,
  // the first in the table's order is made.
  const [due] = [...eduMakeItems].filter(
    ([name, { friendliness, items, rate }]) =>
      !edu.maked.includes(name) &&
      edu.friendliness >= friendliness &&
      hasAll(edu.items, items) &&
      randomNum() <= rate,
  );
  if (!due) return false;
  const [name, { items, text, says: lines }] = due;
  says(lines);
  edu.maked.push(name);
  addItem(name, 1, { roleId: edu.id, text: withName(text, edu) });
  // Presents used up leave her list, so they can be given and counted again.
  edu.items = edu.items.filter((item) => !items.includes(item));
  save();
  return true;
}

function offer(kind: 'food' | 'gift'): void {
  // Clearing the id keeps an earlier choice from being given by mistake.
  Object.assign(present, { kind, id: '' });
  open('edu-items-win');
}

export function openEduFoodChoice(edu: EduRole): void {
  // She refuses outright only when both needs are at 80 or more. At hunger 90 and water 50 the
  // choice opens, and `giveFood` judges the piece.
  if (edu.hunger >= eduCfgs.needFood && edu.water >= eduCfgs.needFood) reply(edu, 'notFood');
  else offer('food');
}

export const openEduGiftChoice = () => offer('gift');

const isFood = ({ canUse, hunger, water }: ElementInstance) => canUse && Boolean(hunger || water);

/** What the player could give her now. */
export const getPresents = () => data.bag.filter(present.kind === 'food' ? isFood : canLose);

export function giveFood(edu: EduRole): void {
  const piece = getBagItemById(present.id);
  if (!piece) {
    refuse('请选择要赠送的食物');
  } else if (edu.hunger >= eduCfgs.needFood && !piece.water) {
    // At hunger 85 and water 60 she refuses a piece without water, but takes one that has some.
    reply(edu, 'notFood');
  } else if (edu.water >= eduCfgs.needFood && !piece.hunger) {
    reply(edu, 'notWater');
  } else {
    // Friendliness changes here, before the reply is picked: a liked food at 500 makes it 505, so
    // she already answers as 友好.
    const taste = eat(edu, piece);
    if (taste === 'likeFood') edu.knowLike = distinct([...edu.knowLike, piece.name]);
    if (taste === 'hateFood') edu.knowHate = distinct([...edu.knowHate, piece.name]);
    reply(edu, taste);
    reduceItemById(piece.id);
    close('edu-items-win');
    renderMapElements();
    save();
  }
}

const isRing = (name: string) => name.includes('戒指');

export function giveItem(edu: EduRole): void {
  const piece = getBagItemById(present.id);
  if (!piece) {
    refuse('请选择要赠送的礼物');
    return;
  }
  const { id, name } = piece;
  const ring = edu.items.find(isRing);
  // Checked before the piece leaves the bag, so a refused second ring stays with the player.
  if (ring && isRing(name)) {
    says(`你已经送过${ring}给我了`);
    return;
  }
  reduceItemById(id);
  // A present she already holds is still taken from the bag, but adds neither to her list nor to
  // her friendliness.
  if (!edu.items.includes(name)) {
    edu.items.push(name);
    if (name === favourite && getFriendliness(edu) === '亲密') edu.friendliness += favouriteFriendliness;
  }
  reply(edu, 'giveItem');
  close('edu-items-win');
  save();
}

export function toggleEduFollow(edu: EduRole): void {
  if (edu.follow) stayAtHome(edu);
  else comeAlong(edu);
}

function stayAtHome(edu: EduRole): void {
  if (!isInHome()) {
    refuse('只能在家里取消跟随');
    return;
  }
  // False rather than null: the next invitation then skips the question and tells the scene for a
  // repeat.
  edu.follow = false;
  tellStory('留在家里', edu);
  save();
}

function comeAlong(edu: EduRole): void {
  if (getFriendliness(edu) !== '亲密') {
    says('抱歉，我太弱了，不想拖累你');
    return;
  }
  // Must be read before `follow` is set, as null is the only sign that she was never invited.
  const isFirst = edu.follow === null;
  const question = `是否确认要让${edu.name}跟随你？请仔细阅读图鉴-说明-跟随后再决定`;
  if (isFirst && !host.confirm(question)) return;
  edu.follow = true;
  tellStory(isFirst ? '第一次同行' : '再次同行', edu);
  save();
}

export function driveEduAway(edu: EduRole): void {
  if (!host.confirm(`是否确认要赶走${edu.name}`)) return;
  // `eduOver` is left alone here, unlike in the endings that set it.
  data.edu = null;
  save();
  close('edu-win');
  renderMapElements();
  says('……对不起，打扰您了，我这就离开');
}

/** Whether the festival's poem can be recited: once, after her story has ended well. */
export const canRecite = ({ over, qixiGet }: EduRole) =>
  session.festival?.name === festival && over && !qixiGet;

/**
 * Doesn't check `canRecite` itself; the window offers the entry only while that holds, and
 * `qixiGet` then ends it.
 */
export function qixiRecite(edu: EduRole): void {
  if (!host.confirm('是否确定要吟诗？该操作会将你的理智上限补满')) return;
  data.maxSan = 100;
  edu.qixiGet = true;
  save();
  says('金风玉露一相逢，便胜却人间无数。两情若是久长时，又岂在朝朝暮暮。');
}
