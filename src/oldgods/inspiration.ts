import { mayFight, startBattle } from '../battle/start';
import { reduceObjSan } from '../character/vitals';
import { drop } from '../core/builders';
import { getRandom, randomNum } from '../core/chance';
import { msg } from '../core/messages';
import { data, getLevelNow, inBattle } from '../core/record';
import { session } from '../core/session';
import { save } from '../core/store';
import { monsterCfgs, rituals } from '../core/tables';
import { hasAll } from '../core/texts';
import { addItem, getNumByBag } from '../items/bag';
import { getLuck, rollDrop } from '../items/drops';
import { taskOver } from '../tasks/guide';
import { renderMapElements } from '../world/cell';
import { getCthulhuScholarship, isCthulhuGod } from './checks';
import type { InspirationReward } from './types';

const parchment = '古老的羊皮卷';
const notes = '旧日笔记';

const found = (name: string, inspiration = 0, reduceSan = 0): InspirationReward => ({
  name,
  inspiration,
  reduceSan,
});

const relics = [
  found('干枯的触手', 0, 10),
  found('奇怪的液体', 0, 30),
  found(notes),
  found(parchment),
  found('旧印', 50, 20),
];

/** The creatures that the player may meet: those of the Old Gods, but not these themselves. */
const getCreatures = () => [...monsterCfgs].filter(([, row]) => row.cthulhuMonster && !isCthulhuGod(row));

/** All items and creatures that an inspiration may lead to. */
export function getInspirationStruckList(): { get: InspirationReward[]; battle: string[] } {
  const creatures = getCreatures();
  const trophies = creatures.flatMap(([, { items }]) => items.map(({ name }) => name));
  return {
    get: [...relics, ...trophies.filter((name) => name !== notes).map((name) => found(name, 1))],
    battle: creatures.map(([name]) => name),
  };
}

/** Follows an inspiration: the player finds an item or meets a creature. */
export function inspirationStruck(): void {
  // A second tap may come before the page has drawn the result of the first.
  if (!session.inspired || inBattle() || !mayFight()) return;
  taskOver('603');
  if (randomNum() <= 50) findSomething();
  else meetSomething();
  save();
  renderMapElements();
}

/** The items that the player can find with his scholarship. */
function getFinds(): InspirationReward[] {
  const scholarship = getCthulhuScholarship();
  const knowsAll = hasAll(data.cthulhuData.ritual, [...rituals.keys()]);
  return getInspirationStruckList().get.filter(
    ({ name, inspiration }) => inspiration <= scholarship && !(knowsAll && name === parchment),
  );
}

function findSomething(): void {
  const thing = getRandom(getFinds());
  if (!thing) return;
  const { name, reduceSan } = thing;
  const count = rollDrop(drop(name), getLuck());
  let told = `你的灵感让你发现了${count}个${name}`;
  if (reduceSan) {
    reduceObjSan(reduceSan);
    told += `，但是这扭曲的物品让你的理智降低了${reduceSan}`;
  }
  addItem(name, count);
  msg(told);
}

function meetSomething(): void {
  const highest = getLevelNow(data.world.level[1]);
  const creature = getRandom(
    getInspirationStruckList().battle.filter((name) => monsterCfgs.row(name).level <= highest),
  );
  if (!creature) return;
  msg(`你遭遇了${creature}`);
  // With 旧印 and a weapon the player moves first.
  startBattle(creature, { isPlayerFirst: data.weapon !== null && getNumByBag('旧印') > 0 });
}
