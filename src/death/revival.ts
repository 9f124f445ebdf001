import { battleEnd } from '../battle/end';
import { isWorldBoss } from '../battle/state';
import { initAttr } from '../character/attributes';
import { changePoints } from '../character/level';
import { unlockRace } from '../character/race';
import { host } from '../core/host';
import { alertNews, refuse, winMsg } from '../core/messages';
import { conf, data, diff, isRace } from '../core/record';
import { close } from '../core/screen';
import { backupSaved, save } from '../core/store';
import { races } from '../core/tables';
import { addItem, getNumByBag, reduceItem, reduceItemById, weigh } from '../items/bag';
import { putOn, takeAllOff, takeOff } from '../items/equip';
import type { ElementInstance } from '../items/types';
import { changeBody, startOver } from '../races/awakening';
import { renderMapElements } from '../world/cell';
import { randomLocation, setShowMap } from '../world/grid';
import { giveTorches } from '../world/hazards';
import { toWorld } from '../world/travel';

/** Attribute points that a revival by 世界庇佑 costs for good. */
const powerPoints = 3;
const rearmDelay = 200;
const myth = 4;

/** Refuses a revival mark under 手动存档, where none works. */
export const marksWork = (): boolean => !data.dlcHandSave || refuse('开启手动存档后，复活标记不会生效');

/** The two easiest difficulties give the life back by themselves, at a small price. */
export const isMerciful = () => !data.dlcHandSave && (diff === '简单难度' || diff === '新人难度');

/** Sets the revival mark, which remembers this place; in a dungeon, which won't last, the home that leads there. */
export function setReviveMark(kind: string): void {
  const { inDungeon, location, worldIndex } = data;
  const place = inDungeon ? data.worlds[worldIndex].home.location : location;
  data.bind = { index: worldIndex, location: place.length ? [...place] : [...location], race: kind };
}

/** The mark that is set leads here from now on. */
export function moveMark(): void {
  if (data.bind) setReviveMark(data.bind.race);
}

/** Asks before a mark takes the place of another, for there is only one. */
export const mayReplaceMark = (kind: string): boolean =>
  !data.bind || host.confirm(`你已有复活标记[${data.bind.race}]，会被[${kind}]替换，是否继续？`);

/** Restores all hit points, and at least 1 sanity. */
export function standUp(): void {
  data.maxHp = Math.max(data.maxHp, 1);
  data.hp = data.maxHp;
  data.san = Math.max(data.san, 1);
}

const tellTwice = (text: string) => {
  host.alert(text);
  winMsg(text);
};

/** Revives the player by his mark; false if he can't pay for that. */
export function reviveByMark(kind: string): boolean {
  const byWorldBoss = isWorldBoss();
  // First, as the end of the battle restores attributes, which would undo those of the revived player.
  battleEnd();
  if (kind === '世界庇佑' && !byWorldBoss && data.race.challenge) {
    loseEverything();
    return true;
  }
  const text = revive(kind, byWorldBoss);
  if (!text) return false;
  data.bind = null;
  standUp();
  renderMapElements();
  // Last, or what the cell shows would hide it.
  alertNews(text);
  save();
  backupSaved();
  return true;
}

/** Does what that kind of mark does, and answers how to tell it; null if the player can't pay for it. */
function revive(kind: string, byWorldBoss: boolean): string | null {
  if (kind === '巫妖命匣') return returnToBox();
  if (kind === '神力庇佑') return shelter();
  if (kind === '世界庇佑') return stealPower(byWorldBoss);
  return kind === '命运挽歌' ? turnFate() : rebirth(kind);
}

function moveToMark(): void {
  if (!data.bind) return;
  const { index, location } = data.bind;
  toWorld(index);
  data.location = [...location];
}

function returnToBox(): string {
  standUp();
  moveToMark();
  return '作为一名巫妖，你应该庆幸自己还有命匣，而不是永远地归于寂静。';
}

function shelter(): string {
  rearm('重生十字章', '神力庇佑', '重生十字章使用成功，你受到了神力的庇护！');
  return '神力保护了你，让你免于死亡，但要小心，保护你的神力已经耗尽。';
}

function stealPower(isFree: boolean): string {
  rearm('世界庇佑', '世界庇佑', '世界庇佑使用成功，你已经准备好窃取世界之力了！');
  if (isFree) return '因为世界BOSS的存在，你窃取世界之力没有被发现，你完美地复活了。';
  let text = '你窃取了世界之力，虽然完美复活了，但也受到了世界的反噬。';
  if (isRace('操脑蛛') || data.control) {
    data.control = null;
    initAttr();
    data.suck = 0;
    text = '你窃取了世界之力，虽然完美复活了，但也受到了世界的反噬，并且你操控的怪物无法复活';
  }
  changePoints(-powerPoints);
  return text;
}

/** Sets a new mark at once with the next item of the same kind, if that setting is on. */
function rearm(item: string, mark: string, text: string): void {
  if (!conf.autoUseFuhuo) return;
  if (!getNumByBag(item)) {
    tellTwice(`你的背包里没有${item}可以使用了`);
    return;
  }
  // The used mark has to be gone first.
  host.later(() => {
    setReviveMark(mark);
    reduceItem(item);
    winMsg(text);
    save();
  }, rearmDelay);
}

/** Coins of fate that the next revival by 命运挽歌 takes: more each time. */
const getElegyPrice = (): number => data.level * 5 * (data.reviveNum + 1);

/** Revives for coins of fate; null if there are too few. */
function turnFate(): string | null {
  const price = getElegyPrice();
  if (getNumByBag('命运硬币') < price) return null;
  data.reviveNum++;
  reduceItem('命运硬币', price);
  return '你不甘于死亡，幸运的是你准备充分，你成功扭转了自己的命运。';
}

/** Takes all that he has and has learned, but for light to live by. */
export function emptyHands(): void {
  takeAllOff();
  data.bag = [];
  giveTorches();
  weigh();
  startOver(1);
}

/** Revives the player of a challenge race, who loses all that he has. */
function loseEverything(): void {
  emptyHands();
  initAttr();
  standUp();
  // Rested: one who can't do without sleep has lost his bed, too.
  const sleepTime = data.date.getTime();
  Object.assign(data, { bind: null, spi: 10, divinity: 0, soul: 0, mucus: 0, sleepTime });
  toWorld(0, { takesTime: false });
  data.location = randomLocation();
  setShowMap();
  renderMapElements();
  close('home');
  save();
  alertNews('你窃取了世界之力，勉强保住了性命，但是身上的东西全都丢失了。');
  backupSaved();
}

/** Revives the player as one of the undead, at level 1 and with an empty bag. */
function rebirth(race: string): string {
  standUp();
  moveToMark();
  changeBody(race);
  emptyHands();
  data.changeRace = true;
  initAttr();
  for (const { name, num } of races.row(race).initItems) addItem(name, num);
  unlockRace(race, `恭喜你解锁了${race}！`);
  return '你的死亡毫无价值，但你的灵魂标记让你不至于失去一切。现在，你作为亡灵生物，重新站了起来。';
}

/** Takes the ridden mount away for good. */
function loseMount(mount: ElementInstance): void {
  takeOff('mount');
  reduceItemById(mount.id);
}

const keepsMounts = () => data.race.name === '收藏家-御兽宗师';

/** A common mount dies with its rider. */
export function loseCommonMount(): undefined {
  const { mount } = data;
  if (mount && mount.quality !== myth && !keepsMounts()) loseMount(mount);
}

/** A mount of the quality 神话 dies in the player's place. */
export function sacrificeMount(): boolean {
  const { mount } = data;
  if (data.dlcHandSave || mount?.quality !== myth || keepsMounts()) return false;
  loseMount(mount);
  const { name } = mount;
  if (conf.autoUseFuhuo) {
    const next = data.bag.find((piece) => piece.name === name);
    if (next && putOn('mount', next)) winMsg(`你自动乘骑上了另一个${name}`);
    else tellTwice(`你的背包里没有${name}可以乘骑了`);
  }
  standUp();
  renderMapElements();
  battleEnd();
  alertNews('你的坐骑献祭了自己，拯救了你的生命');
  save();
  backupSaved();
  return true;
}

/** On 新人难度 a death costs the experience and a level. */
function loseLevel(): string {
  data.exp = 0;
  if (data.level === 1) return '你死亡了，并自动进行了1次洗点，请重新加点';
  data.level--;
  return '你死亡了，等级降低1级，并自动进行了1次洗点，请重新加点';
}

/** Revives the player on the two easiest difficulties, at a price. */
export function beginAnew(): void {
  battleEnd();
  data.bind = null;
  let text = '你的死亡并不是毫无代价，你永远损失了1点属性点';
  if (diff === '新人难度') text = loseLevel();
  else data.consumePoint++;
  initAttr();
  data.san = data.maxSan;
  save();
  backupSaved();
  close('home');
  alertNews(text);
}
