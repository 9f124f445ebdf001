/*
 * Tests the guide's tasks from three sides: how a finished task becomes an award and moves the
 * guide on, whether the task texts agree with the game's tables, and whether a player can really
 * fulfil the tasks. The tests start their games with newGame and then work on the state it
 * returns, while session holds what is not part of a game. The deeds table pairs a task's id with
 * a real action and the bag it needs, and one parametrised test plays each deed and looks for the
 * id in overTask. Ids, names and texts come from the tables, so a change there can fail a test
 * here.
 */
import { expect, test } from 'vitest';
import { battleUseItem } from '../src/battle/items';
import { toHtml, toPlain } from '../src/core/markup';
import { session } from '../src/core/session';
import { elementCfgs, homeLevelFacility, mapConfig, tasks, terrainElements } from '../src/core/tables';
import { make } from '../src/home/crafting';
import { forgeItem } from '../src/home/forge';
import { getTiles, openFacility, settleHome, upgradeHome, upLevelNeedItems } from '../src/home/home';
import { repairEquip, resolveItem } from '../src/home/machines';
import { temperEquip } from '../src/home/rooms';
import { startEnchant } from '../src/items/enchant';
import { toggleItemLock } from '../src/items/locks';
import { createPiece } from '../src/items/piece';
import { inlayEquip } from '../src/items/runeWords';
import { addHoleByCrystal } from '../src/items/sockets';
import { inspirationStruck } from '../src/oldgods/inspiration';
import { cthulhuGodBelief } from '../src/oldgods/rituals';
import { residentsHere } from '../src/residents/people';
import { clickNpc } from '../src/residents/talk';
import { changeHomeNum } from '../src/system/display';
import { renderAiAskWin, renderAskWin } from '../src/system/help';
import { ruleSets } from '../src/system/ruleSets';
import { restoreSaved } from '../src/system/slots';
import { flipSwitch, switchGroups } from '../src/system/switches';
import { getGuideTaskAward, getNextTask, getSection, taskOver, toTaskSection } from '../src/tasks/guide';
import { openWorldMap } from '../src/world/atlas';
import { renderMapElements } from '../src/world/cell';
import { timeLapses } from '../src/world/clock';
import { gatherElement } from '../src/world/gather';
import { contentsHere } from '../src/world/grid';
import { palettes } from '../src/world/rows/maps';
import { moveToNeighbour, toWorld } from '../src/world/travel';
import { newGame, type Play } from './game';

/**
 * Keeps the order of the table, which the tests rely on when they take the first or second task of
 * a chapter.
 */
const chapter = (section: string) => [...tasks.values()].filter((task) => task.section === section);
const claim = (id: string) => getGuideTaskAward(tasks.get(id)!);

test('a task is done once, says so once, and pays once', () => {
  const play = newGame();
  play.fight('狼');
  taskOver('204');
  // The fight has already finished the task, so the taskOver after it must not write a second
  // line.
  expect(play.log.filter((line) => line === '引导任务[战斗]已完成')).toHaveLength(1);
  claim('204');
  claim('204');
  // One award is 草药膏*3, so a second payment would show as 6.
  expect(play.held('草药膏').quantity).toBe(3);
  expect(play.log[0]).toBe('你完成了引导任务[战斗],获得[草药膏*3]');
  // Task 205 was never finished. Claiming it must leave no trace in the list of awards taken.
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

test('the guide shows an award to take first, then the first task that is still to do', () => {
  newGame();
  const [first, second] = chapter('降临');
  taskOver(second.id);
  // The first task is still undone, yet the second one is shown, because an award that waits goes
  // before work that waits.
  expect(getNextTask()).toBe(second);
  claim(second.id);
  expect(getNextTask()).toBe(first);
});

test('the last award of a chapter leads to the next one, and the last chapter stays', () => {
  const play = newGame();
  for (const { id } of [...chapter('探索'), ...chapter('发展'), ...chapter('超脱')]) taskOver(id);
  // The chapter 发展 is claimed completely before the section is set to 1. The guide must later
  // still go to it as the next chapter, and not skip it because nothing is left to do there.
  for (const task of chapter('发展')) getGuideTaskAward(task);
  toTaskSection(1);
  const [first, ...rest] = chapter('探索');
  // Claiming in reverse importance: everything but the first task is taken, so the chapter stays
  // open by exactly one award, and only that last claim may move the section from 1 to 2.
  for (const task of rest) getGuideTaskAward(task);
  expect(getSection()).toBe(1);
  expect(getNextTask()).toBe(first);
  getGuideTaskAward(first);
  expect(getSection()).toBe(2);
  toTaskSection(5);
  for (const task of chapter('超脱')) getGuideTaskAward(task);
  expect(getSection()).toBe(5);
  // Sections count from 0, so 5 is the last one. A stored 6 lies past the end and has to be read
  // as 5.
  play.data.taskSection = 6;
  expect(getSection()).toBe(5);
});

test('without a game to play, the system window can still be used', () => {
  const play = newGame();
  // With no list there, touching it would throw. The call can only pass if taskOver looks at
  // session.playing first.
  play.data.overTask = undefined as never;
  session.playing = false;
  expect(() => taskOver('110')).not.toThrow();
});

test('a task in a room that a rule set closes says that it can be skipped there', () => {
  const skipped: string[] = [];
  for (const { flag, label } of ruleSets) {
    const { data } = newGame({ keepTables: true, is: { [flag]: true } });
    // A home of level 5 has come as far as the last upgrade among the deeds below leads, so a room
    // that is absent now is closed by the rule set and not by a low level.
    data.world.home.level = 5;
    const closed = homeLevelFacility.flat().filter((room) => !getTiles().includes(room));
    for (const { id, text } of tasks.values()) {
      const told = toPlain(toHtml(text));
      // Only a text that sends the player there counts: 在 or 打开 must come before the room's name
      // within the same clause, with no comma or full stop between them.
      if (!closed.some((room) => new RegExp(`(在|打开)[^，。]*${room}`).test(told))) continue;
      expect(told, id).toMatch(new RegExp(`${label}中.*可以跳过`));
      skipped.push(id);
    }
  }
  // Guards against a loop that matched nothing and so proved nothing. The order is by rule set
  // first and by task second, so moving a rule set in its table changes this list.
  expect(skipped).toEqual(['405', '307', '308', '309']);
});

test('whoever leaves for the second map reads what he has to bring for a home that has a kitchen and a forge', () => {
  newGame();
  const told = toPlain(toHtml(tasks.get('401')!.text));
  // Goes from the map to the terrains of its palette, then to the elements that grow on them, and
  // asks whether one of these yields the item when gathered.
  const grows = (map: string, item: string) =>
    palettes[map]
      .split(' ')
      .flatMap((terrain) => Object.keys(terrainElements.row(terrain).elements))
      .some((element) => elementCfgs.row(element).getItem.some(({ name }) => name === item));
  // An item is lacking as soon as one of the possible second maps does not grow it, since the
  // player can't know beforehand which of them he will get.
  const lacking = Object.keys(upLevelNeedItems[0]).filter((item) =>
    mapConfig[1].some(({ name }) => !grows(name, item)),
  );
  expect(lacking).toEqual(['木材', '纤维']);
  for (const item of lacking) expect(told).toContain(item);
});

test('whoever lives on what grows back reads in which season it does not', () => {
  // The keys are the names of the seasons as the texts write them, with one month standing for
  // each. Date.UTC counts months from 0, hence the month - 1.
  const barren = Object.entries({ 春天: 3, 夏天: 6, 秋天: 9, 冬天: 12 }).filter(([, month]) => {
    const { data } = newGame({ keepTables: true, is: { date: new Date(Date.UTC(1000, month - 1, 5)) } });
    renderMapElements();
    const contents = contentsHere()!;
    // Whatever the first look put there is removed, so anything in the list twenty days later has
    // grown back.
    contents.elementList = [];
    data.date = new Date(Date.UTC(1000, month - 1, 25));
    renderMapElements();
    return !contents.elementList.length;
  });
  // Must hold before the loop, which takes the name of the one barren season from the first entry.
  expect(barren).toHaveLength(1);
  for (const id of ['103', '206']) expect(toPlain(toHtml(tasks.get(id)!.text)), id).toContain(barren[0][0]);
});

/** Takes all that one of these has to give. */
function gather(name: string): void {
  // Drawing the cell first makes sure that it has contents to push into. The element is added by
  // hand, so the terrain need not grow it.
  renderMapElements();
  const element = createPiece({ name });
  contentsHere()!.elementList.push(element);
  // Ends only because each gathering lowers num. Without the tool a rock asks for, num would stay
  // as it is and the loop would never end, which is why deed 105 brings 木镐.
  while (element.num) gatherElement(element.id);
}

/** Raises a home of that level by one. */
function upgradeFrom(level: number) {
  return ({ data }: Play) => {
    settleHome();
    // Set by hand after settling, so that one upgrade is enough. The items for it must be in the
    // bag, taken from upLevelNeedItems at this same level.
    data.world.home.level = level;
    upgradeHome();
  };
}

/** Beats a monster without a fight. */
function beat(play: Play, name: string): void {
  // Strong enough that the single hit below ends the fight.
  play.data.atk = 1e12;
  play.fight(name);
  play.hit();
}

const spear = { 石矛: 1 };
const hands = { level: 0, need: null };

/** What a player does, with what he needs for it. The rest is opened on the page. */
const deeds: Record<string, [act: (play: Play) => void, bag?: Record<string, number>]> = {
  100: [renderAiAskWin],
  101: [renderAskWin],
  103: [() => gather('草丛')],
  104: [() => gather('树木')],
  105: [() => gather('石块'), { 木镐: 1 }],
  106: [() => make('木斧', hands), { 树枝: 9, 纤维: 9, 木材: 9, 燧石: 9 }],
  107: [(play) => play.use('石矛'), spear],
  108: [(play) => toggleItemLock(play.held('石矛').id), spear],
  110: [() => void restoreSaved()],
  111: [changeHomeNum],
  112: [
    () =>
      flipSwitch(
        switchGroups.flatMap((group) => group.switches).find(({ label }) => label === '拆分属性栏')!,
      ),
  ],
  201: [() => moveToNeighbour('10,9')],
  202: [openWorldMap],
  204: [(play) => play.fight('狼')],
  206: [
    (play) => {
      play.data.hunger = 1;
      play.use('浆果');
    },
    { 浆果: 1 },
  ],
  207: [settleHome],
  208: [
    (play) => {
      renderMapElements();
      // Residents are found by their location, so the first one is put on the cell where a new
      // game begins.
      play.data.world.npcs![0].location = [10, 10];
      clickNpc(residentsHere()[0].id);
    },
  ],
  209: [(play) => play.use('水之女神回城卷'), { 水之女神回城卷: 1 }],
  210: [
    (play) => {
      play.fight('狮鹫');
      battleUseItem(play.held('捕捉缰绳').id);
    },
    { 捕捉缰绳: 1 },
  ],
  301: [(play) => play.use('图纸：利齿匕首'), { '图纸：利齿匕首': 1 }],
  302: [upgradeFrom(0), upLevelNeedItems[0]],
  303: [() => make('烤肉', { level: -1, need: '厨房' }), { 肉: 9 }],
  304: [() => make('布', { level: 1, need: null }), { 碎布片: 5, 纤维: 2, 尖牙: 1 }],
  305: [
    (play) => {
      play.data.forgeRecipes = ['利齿匕首'];
      forgeItem('利齿匕首');
    },
    { 尖牙: 5, 铁片: 5, 铜锭: 1 },
  ],
  306: [() => make('微效治疗药剂', { level: -1, need: '炼金室' }), { 草药: 99, 粘液: 99, 蛇胆: 99 }],
  307: [
    (play) => {
      play.data.variationNum = 1;
      startEnchant(play.held('石矛').id);
    },
    spear,
  ],
  308: [
    (play) => {
      // One empty hole, matching the one rune that is set into it below.
      play.held('石矛').hole = [null];
      inlayEquip(play.held('石矛').id, ['la']);
    },
    { ...spear, la: 1 },
  ],
  309: [(play) => addHoleByCrystal(play.held('石矛').id), { ...spear, 神性结晶: 9 }],
  401: [() => void toWorld(1)],
  402: [upgradeFrom(1), upLevelNeedItems[1]],
  403: [(play) => resolveItem(play.held('石矛').id, 1), spear],
  404: [
    (play) => {
      // A worn spear gives the repair something to do.
      play.held('石矛').endurance = 1;
      repairEquip(play.held('石矛').id);
    },
    { ...spear, 虚空粉尘: 999 },
  ],
  405: [() => openFacility('次元交易所')],
  406: [(play) => play.use('遗忘之魂'), { 遗忘之魂: 1 }],
  407: [
    (play) => {
      const name = mapConfig[0][0].mythMonster[0];
      // It stands on the player's cell, and a deathTime of null means that it is alive.
      play.data.world.mythMonster = [{ name, location: [10, 10], day: '', deathTime: null }];
      beat(play, name);
    },
  ],
  408: [upgradeFrom(2), upLevelNeedItems[2]],
  501: [
    (play) => {
      play.data.world.finalBoss = mapConfig[0][0].finalBoss;
      play.use('牵引卷轴');
    },
    { 牵引卷轴: 1 },
  ],
  502: [() => openFacility('天赋祭坛')],
  503: [(play) => temperEquip(play.held('石矛').id), { ...spear, 神圣重锤: 1 }],
  504: [() => openFacility('传送门')],
  505: [
    (play) => {
      play.data.maps = [mapConfig[8][0]];
      beat(play, '生命之神');
    },
  ],
  506: [upgradeFrom(4), upLevelNeedItems[4]],
  507: [(play) => play.use('登神长阶'), { 登神长阶: 1 }],
  601: [
    (play) => {
      play.data.order = 2;
      // The state above is only set; the task is marked while time passes.
      timeLapses(1);
    },
  ],
  602: [
    (play) => {
      play.data.san = 99;
      timeLapses(1);
    },
  ],
  603: [
    () => {
      session.inspired = true;
      inspirationStruck();
    },
  ],
  604: [
    (play) => {
      const name = '古神·阿赞';
      play.data.cthulhuData.gods[name] = { interest: 20, belief: false, summon: null };
      cthulhuGodBelief(name);
    },
  ],
  605: [(play) => play.use('超脱之门'), { 超脱之门: 1 }],
};

// The names for test.each are read while the tests are being collected, before one of them runs,
// so the tables must be filled here already.
newGame();
test.each(Object.keys(deeds).map((id) => [tasks.get(id)!.name, id]))(
  'the task %s (%s) can be fulfilled, and its award exists',
  (_name, id) => {
    const [act, bag] = deeds[id];
    const play = newGame({ bag });
    act(play);
    expect(play.data.overTask).toContain(id);
    // Gold and 变异点 are counters in the record and have no row among the items, so they are left
    // out before the rows are looked up.
    const items = Object.keys(tasks.get(id)!.award).filter((name) => name !== '金币' && name !== '变异点');
    expect(items.filter((name) => !elementCfgs.has(name))).toEqual([]);
  },
);

test.each([
  ['104', '树木'],
  ['105', '石块'],
])('task %s sends to terrains where there always is a %s', (id, resource) => {
  newGame();
  const text = toPlain(toHtml(tasks.get(id)!.text));
  // Takes the lower bound of the resource's number on each terrain that the text names. A terrain
  // that lacks the resource gives undefined instead of being passed over.
  const least = [...terrainElements].flatMap(([terrain, { elements }]) =>
    text.includes(terrain) ? [elements[resource]?.num[0]] : [],
  );
  expect(least.length).toBeGreaterThan(1);
  // An undefined bound turns the minimum into NaN, which is not greater than 0, so naming a
  // terrain without the resource fails as well.
  expect(Math.min(...least)).toBeGreaterThan(0);
});
