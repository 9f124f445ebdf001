/*
 * Plays through life with the residents: how they are created, move from day to day, talk, fight,
 * trade, hand out errands and survive a save. Most tests begin with `meet`, which replaces the
 * residents of a new game by one known person, and then call the same functions that the game's
 * windows use. Those functions work on the game made last, so a second `newGame` redirects them.
 * `play.deal` queues rolls from 1 to 100, `play.draw` queues fractions and `play.answer` queues
 * replies to questions; all are used up in order, so one roll more or less in the code shifts what
 * follows.
 */
import { expect, test } from 'vitest';
import { isOpen } from '../src/core/screen';
import { session } from '../src/core/session';
import { npcCfg } from '../src/core/tables';
import { getNumByBag } from '../src/items/bag';
import { npcCanKillMonster, npcMove } from '../src/residents/daily';
import {
  acceptNpcTask,
  canChangeTask,
  canMakeLoop,
  changeNpcTask,
  finishNpcTask,
  refuseNpcTask,
  setNpcLoopTask,
  teleportToNpc,
} from '../src/residents/errands';
import { createNewNpc, getNpc, initNpc, residentsHere } from '../src/residents/people';
import { attackNpc, clickNpc } from '../src/residents/talk';
import { countNpcKill, createNpcTask, isReal } from '../src/residents/tasks';
import { buyCampItem, buyNpcItem, getSellable, renderNpcShop, sellNpcItem } from '../src/residents/trade';
import type { Camp, Npc, NpcItemTask, NpcKillTask } from '../src/residents/types';
import { renderMapElements } from '../src/world/cell';
import { timeLapses } from '../src/world/clock';
import { newGame } from './game';

type Scene = Parameters<typeof newGame>[0];

/**
 * `createNewNpc` supplies id, name and whatever else is not fixed here. It rolls for them, so a
 * person has to be made before a test queues its own rolls, or he would use them up.
 */
const person = (own: Partial<Npc> = {}): Npc => ({
  ...createNewNpc('行人'),
  camp: '善良',
  character: '普通',
  location: [10, 10],
  items: {},
  gold: 100,
  initGold: 100,
  task: { over: true },
  ...own,
});

/** A game in which somebody stands beside the player, and nobody else is about. */
function meet(own: Partial<Npc> = {}, scene: Scene = {}) {
  // The game comes first because `createNewNpc` depends on the current one. `npcDate` is set to
  // the starting day, so the residents count as already moved today; tests that want a day's
  // changes at once reset it to an empty string.
  const play = newGame(scene);
  const npc = person(own);
  Object.assign(play.data.world, { npcs: [npc], npcDate: '1000-03-01' });
  return { play, npc };
}

/**
 * By default an errand that is already accepted (`geted`) and not yet finished. A negative `evil`
 * is a reward in good: -1 is announced to the player as one point of 善良.
 */
const errand = (own: Partial<NpcItemTask> = {}): NpcItemTask => ({
  type: '收集',
  target: '草药',
  need: 1,
  now: 0,
  exp: 100,
  gold: 0,
  evil: -1,
  text: '',
  isLoopTask: false,
  index: 1,
  over: false,
  geted: true,
  ...own,
});

/**
 * The location is copied, so an order holds its own note of where the victim is. That note goes
 * stale when the victim walks, unless the daily move renews it.
 */
const killing = ({ id, name, location }: Npc, own: Partial<NpcKillTask> = {}): NpcKillTask => ({
  ...errand({ exp: 0, gold: 500, evil: 2 }),
  type: '刺杀',
  target: { id, name, location: [...location] },
  ...own,
});

test('a world is peopled when it is first seen, and has one shopkeeper for good', () => {
  const { data } = newGame();
  renderMapElements();
  const npcs = data.world.npcs!;
  const keeper = npcs.filter(({ type }) => type === '善良商店');
  expect(keeper).toHaveLength(1);
  // Both bounds are exclusive and the shopkeeper is counted in, so 21 to 51 residents pass.
  expect(npcs.length).toBeGreaterThan(20);
  expect(npcs.length).toBeLessThan(52);
  // How many scrolls each character may start with. `undefined` means that the entry is absent
  // from `items`; a stored 0 would fail.
  const scrolls = { 谨慎: [2, 3, 4, 5], 普通: [undefined, 1, 2], 大意: [undefined, 1] };
  for (const { name, type, task, camp, character, items } of npcs) {
    if (name !== '神圣选民') expect(name.startsWith(type)).toBe(true);
    expect(npcCfg.playerNames.some((special) => name.endsWith(special))).toBe(type === '玩家：');
    if (type !== '善良商店') expect(scrolls[character]).toContain(items.阵营检测卷轴);
    // Residents of the evil camp order killings and the other camps do not; a new errand is still
    // waiting to be accepted.
    if (isReal(task)) expect([task.type === '刺杀', task.geted]).toEqual([camp === '邪恶', false]);
    else expect(task).toEqual({ over: true });
  }
  // If the shopkeeper is missing, the next rendering appends a new one to the end of the list,
  // hence `at(-1)`.
  data.world.npcs = npcs.filter(({ type }) => type !== '善良商店');
  renderMapElements();
  expect(data.world.npcs.at(-1)).toMatchObject({
    name: '神圣选民',
    gold: 0,
    items: {},
    task: { over: true },
  });

  // There are no residents in the world with index 8, nor in a dungeon of the first world; in both
  // cases the list is null rather than empty.
  data.worldIndex = 8;
  initNpc();
  expect(data.world.npcs).toBeNull();
  Object.assign(data, { worldIndex: 0, inDungeon: true });
  initNpc();
  expect(data.world.npcs).toBeNull();
});

test('of a hundred residents one is a myth, nine are legends and twenty elite', () => {
  const play = newGame();
  // The rolls sit on both sides of each limit: 1 is a myth, 2 to 10 a legend, 11 to 30 elite, and
  // from 31 on the rank is empty.
  const ranks = [1, 2, 10, 11, 30, 31].map((roll) => {
    play.deal(roll);
    return createNewNpc('行人').rank;
  });
  expect(ranks).toEqual(['神话', '传说', '传说', '精英', '精英', '']);
});

test('a merchant of the fifth world is rich, and somebody who answers a notice is ready to go', () => {
  const play = newGame({ bag: { 悬赏令: 1 }, is: { worldIndex: 4 } });
  const { data } = play;
  // The new game has no map for the fifth world yet, so it borrows that of the first.
  data.maps[4] = data.maps[0];
  // Asking for a merchant can yield another type, so those are filtered out before the purses are
  // checked.
  const merchants = Array.from({ length: 60 }, () => createNewNpc('商人')).filter(
    ({ type }) => type === '商人',
  );
  for (const { gold } of merchants) expect(gold >= 5000 && gold <= 50_000 && gold % 25 === 0).toBe(true);
  // With the list emptied, the first resident found here must be the one whom the notice brought.
  data.world.npcs = [];
  play.use('悬赏令');
  expect(residentsHere()[0]).toMatchObject({
    camp: '善良',
    task: { isLoopTask: true, index: 1, geted: true },
  });
});

test.each([
  [0, 48, { index: 49, need: 1, evil: -1 }],
  [0, 49, { index: 50, need: 1, evil: -2 }],
  [3, 99, { index: 100, need: 4, evil: -12 }],
  [3, 299, { index: 300, need: 4, evil: -28 }],
])('in world %i, what follows round %i of a loop', (worldIndex, index, next) => {
  // The reward in good is (world index + 1) × (1 + whole fifties in the new round). World 3, round
  // 100 gives 4 × 3 = 12, and round 300 gives 4 × 7 = 28; `need` is just the first factor.
  const { play, npc } = meet({ task: errand({ isLoopTask: true, index }) });
  play.data.worldIndex = worldIndex;
  // The kind, then which of its goods.
  play.draw(0, 0);
  expect(createNpcTask(npc)).toMatchObject({ type: '收集', isLoopTask: true, ...next });
});

test('three residents in ten ask for something, one in twenty of them in a loop', () => {
  const { play, npc } = meet();
  const ask = (...rolls: number[]) => {
    play.deal(...rolls);
    return createNpcTask(npc);
  };
  // The first roll decides whether there is an errand (up to 30), the second whether it is a loop
  // (up to 5). After a 31 no second roll is needed.
  expect([ask(31).over, ask(30, 6).isLoopTask, ask(30, 5).isLoopTask]).toEqual([true, false, true]);
});

test('a resident asks for what can be found here, and pays as his camp and his wealth allow', () => {
  // Purse and `initGold` differ on purpose: the 505 paid for a killing below is 5 × 101, so the
  // reward follows the gold he started with and not the 7 he has left.
  const { play, npc } = meet({ gold: 7, initGold: 101 });
  const { data } = play;
  const victim = person();
  // This adds the shopkeeper ahead of the victim. Draw 0 still picks the victim, so neither the
  // one who gives the order nor the shopkeeper can be its target.
  initNpc();
  data.world.npcs!.push(victim);
  Object.assign(data, { worldIndex: 3, maps: Array(4).fill(data.maps[0]) });
  const ask = (camp: Camp, kind: number, target: number) => {
    npc.camp = camp;
    play.draw(kind, target);
    return createNpcTask(npc, { must: true });
  };
  const goods = ['哥布林之心', '哥布林魔晶', '闪耀的皮', '神性结晶', '神性液体'];
  // 0.1 is added to land inside each fifth: 0.02, 0.22, 0.42, 0.62 and 0.82 pick the five goods in
  // turn, without resting on a boundary.
  for (const [i, target] of goods.entries()) {
    const text = expect.stringContaining(target);
    expect(ask('善良', 0, (i + 0.1) / goods.length)).toMatchObject({ type: '收集', target, text });
  }
  expect(ask('邪恶', 0, 0)).toMatchObject({
    target: { id: victim.id },
    text: expect.stringContaining(victim.name),
    need: 1,
    exp: 0,
    gold: 505,
    evil: 8,
  });

  // What a loop pays has risen twice by then.
  npc.task = errand({ isLoopTask: true, index: 100 });
  expect(ask('中立', 0, 0)).toMatchObject({ need: 4, exp: 3 * 125, gold: 0, evil: -12 });
  expect(ask('中立', 0.9, 0)).toMatchObject({
    target: '史莱姆',
    need: 20,
    exp: 3 * 20 * 2,
    gold: 50,
    evil: 0,
  });
  // The draws are those that gave a killing above, but he now holds a loop. Killings do not come
  // in loops, so he ends up without an errand even with `must`.
  expect(ask('邪恶', 0, 0)).toEqual({ over: true });
});

test('a day passes once for its residents: who waits for the player stays, whom somebody wants dead is followed', () => {
  const { play, npc } = meet({ task: errand() });
  const { world } = play.data;
  // In the corner a single step can only raise one coordinate by 1, which is why the sum is
  // compared below.
  const victim = person({ location: [0, 0] });
  const issuer = person({ camp: '邪恶', task: killing(victim, { geted: false }) });
  world.npcs = [npc, victim, issuer, ...Array.from({ length: 60 }, () => person({ location: [5, 5] }))];
  initNpc();
  // Leaves out the first three, who have parts to play, and the shopkeeper whom `initNpc` has
  // appended.
  const crowd = world.npcs.slice(3, -1).map(({ id }) => id);
  // An hour stays within the same day, so all 64 are still there: 3 + 60 + 1.
  timeLapses(60);
  expect(world.npcs).toHaveLength(64);
  // Three days in one go still count as a single move: the victim is one step from the corner, not
  // three.
  timeLapses(3 * 24 * 60);
  expect(world.npcDate).toBe('1000-03-04');
  expect(npc.location).toEqual([10, 10]);
  expect(victim.location[0] + victim.location[1]).toBe(1);
  // With too many about, everybody leaves whom nothing holds, the one who ordered the killing as well.
  expect((issuer.task as NpcKillTask).target.location).toEqual([0, 0]);
  expect(world.npcs.filter(({ id }) => crowd.includes(id) || id === issuer.id)).toEqual([]);
  expect(world.npcs.slice(0, 2)).toEqual([npc, victim]);
  expect(world.npcs.length).toBeGreaterThanOrEqual(20);
  const before = world.npcs.map(({ location }) => location);
  // `npcDate` already equals today, so a second call on the same day moves nobody.
  npcMove();
  expect(world.npcs.map(({ location }) => location)).toEqual(before);
});

test('residents come and go: on a day one in nine leaves, and each free place is taken with one chance in ten', () => {
  const { play } = meet();
  const { world } = play.data;
  const pass = (npcs: Npc[], ...rolls: number[]) => {
    Object.assign(world, { npcs, npcDate: '' });
    play.deal(...rolls);
    npcMove();
    return world.npcs!;
  };
  const free = Array.from({ length: 24 }, () => person());
  // A roll of 11 sends the first one away and 12 keeps the others. Newcomers may have joined
  // meanwhile, so only those from the original list are compared.
  expect(pass(free, 11, ...Array(23).fill(12)).filter((npc) => free.includes(npc))).toEqual(free.slice(1));
  const busy = Array.from({ length: 20 }, () => person({ task: errand() }));
  // Residents with an accepted errand stay and use up no roll, so all the rolls go to free places:
  // thirty of 11 leave theirs empty, and the 10 fills the next, 20 + 1 = 21.
  expect(pass(busy, ...Array(30).fill(11), 10)).toHaveLength(21);
});

test.each([
  ['gathers', 50, 0, { 纤维: 9 }],
  ['hunts what is no match for him', 51, 0.999, { 尖牙: 2, 利爪: 2, 兽皮: 2, 肉: 3 }],
])('on his way a resident %s, and has it to sell', (_, roll, choice, goods) => {
  const { play, npc } = meet({ items: { 肉: 1 } });
  play.data.world.npcDate = '';
  // Where he goes, what he does, what he finds, and how much.
  play.draw(0, 0, (roll - 0.5) / 100, choice, ...Array(7).fill(0.85));
  npcMove();
  // What he finds is added to what he had: the 3 肉 in the second row are 1 of his own and 2 from
  // the hunt.
  expect(npc.items).toEqual({ 肉: 1, ...goods });
});

test.each([
  ['', '哥布林巨人', false],
  ['', '狼', true],
  ['精英', '哥布林巨人', true],
] as const)('who is "%s" hunts %s: %s', (rank, monster, hunts) => {
  newGame();
  expect(npcCanKillMonster(rank, monster)).toBe(hunts);
});

test.each([
  ['the good', '善良', 30, 31, 'talk'],
  ['the good', '善良', 30, 30, 'fight'],
  ['the good', '善良', -30, 1, 'talk'],
  ['the evil', '邪恶', -30, 30, 'fight'],
  ['the evil', '邪恶', 30, 1, 'talk'],
  ['whoever takes no side', '中立', 30, 100, 'gone'],
  ['whoever takes no side', '中立', -30, 100, 'talk'],
] as const)('%s look at a player of %s %i and draw %i: %s', (_, camp, evil, roll, outcome) => {
  const { play, npc } = meet({ camp, character: '谨慎', items: { 阵营检测卷轴: 1 } });
  const other = person();
  play.data.world.npcs!.push(other);
  play.data.evil = evil;
  // The first roll makes him use his scroll, the second decides on the attack. That comes when the
  // roll is no higher than the player's points for the other side: 30 against 30 fights, 31 talks.
  // Somebody neutral simply leaves an evil player, even at 100.
  play.deal(1, roll);
  clickNpc(npc.id);
  // Using the last scroll removes the entry instead of leaving a 0, and he remembers what he saw
  // in `seeYouCamp`.
  expect([npc.items, npc.seeYouCamp]).toEqual([{}, true]);
  expect(isOpen('npc-win')).toBe(outcome === 'talk');
  expect(Boolean(play.data.battleMonster)).toBe(outcome === 'fight');
  expect(residentsHere()).toEqual(outcome === 'gone' ? [other] : [npc, other]);
});

test('no scroll, no look; bounty hunters are never looked at, angels always', () => {
  for (const [race, seen] of [
    ['人类', false],
    ['赏金猎人', false],
    ['天使', true],
  ] as const) {
    const scrolls: Record<string, number> = race === '赏金猎人' ? { 阵营检测卷轴: 3 } : {};
    const { play, npc } = meet({ character: '谨慎', items: scrolls, seeYouCamp: race === '天使' }, { race });
    // At 100 evil every attack roll succeeds, so a fight shows that the player's side was known,
    // whatever is rolled.
    play.data.evil = 100;
    clickNpc(npc.id);
    expect(Boolean(play.data.battleMonster), race).toBe(seen);
  }
});

test('a careless resident looks at one talk in ten', () => {
  const { play, npc } = meet({ character: '大意', items: { 阵营检测卷轴: 2 } }, { is: { evil: 100 } });
  play.deal(11);
  clickNpc(npc.id);
  expect([isOpen('npc-win'), npc.items.阵营检测卷轴]).toEqual([true, 2]);
  play.deal(10);
  clickNpc(npc.id);
  expect([isOpen('npc-win'), npc.items.阵营检测卷轴]).toEqual([false, 1]);
});

test('whoever is fought leaves the world, however it ends, and striking first is a crime', () => {
  const { play, npc } = meet({}, { level: 50 });
  clickNpc(npc.id);
  // The first attack is called off at the question, which leaves the window open; the second goes
  // ahead. The crime is therefore counted once.
  play.answer(false, true);
  attackNpc(npc.id);
  expect(isOpen('npc-win')).toBe(true);
  attackNpc(npc.id);
  expect(play.data.battleMonster?.showName).toBe(npc.name);
  expect(play.data.evil).toBe(1);
  play.tap('run');
  expect(play.data.battleMonster).toBeNull();
  expect(getNpc(npc.id)).toBeUndefined();
});

test('whoever may not outlive a fight with a resident is asked first', () => {
  const { play, npc } = meet({}, { is: { hunger: 0, water: 0, hp: 1 } });
  play.answer(false);
  attackNpc(npc.id);
  // Exactly one question is recorded: declining the warning ends the attempt before anything else
  // is asked.
  expect([play.data.battleMonster, play.asked]).toEqual([null, [expect.stringContaining('导致死亡')]]);
});

test('a killing is done when its target falls, whoever ordered it', () => {
  const { play, npc } = meet({ gold: 70, items: { 铁矿: 2 }, evil: -5 }, { level: 50 });
  const orders = [person({ camp: '邪恶' }), person({ camp: '邪恶' })];
  play.data.world.npcs!.push(...orders);
  for (const order of orders) order.task = killing(npc);
  // Unlike an ordinary errand, a refused killing makes the one who ordered it attack. The roll of
  // 1 then lets the player get away, which also removes that resident.
  refuseNpcTask(orders[1].id);
  expect(play.log).toContain(`你被${orders[1].name}攻击了`);
  play.deal(1);
  play.tap('run');
  attackNpc(npc.id);
  play.data.battleMonster!.hp = 1;
  play.data.battleMonster!.def = 0;
  play.hit();
  expect(play.data.battleMonster).toBeNull();
  expect(orders[0].task).toMatchObject({ now: 1 });
  // One for the blow, and double the good that he had given.
  expect(play.data.evil).toBe(11);
  // The dead resident's gold and goods arrive as a bag in the inventory, and count only once it is
  // opened.
  play.use('神恩口袋');
  expect(play.data.gold).toBe(70);
  expect(getNumByBag('铁矿')).toBe(2);
  finishNpcTask(orders[0].id);
  expect(play.floating.at(-1)).toContain('获得了500金币，获得了2邪恶阵营值');
  expect([play.data.gold, play.data.evil]).toEqual([570, 13]);
});

test('who refuses an errand is attacked by nobody, and is never offered it again', () => {
  const { play, npc } = meet({ task: errand() });
  play.answer(false, true);
  refuseNpcTask(npc.id);
  // Declining the question leaves the errand accepted. Once confirmed, it is both over and no
  // longer accepted, and the later `acceptNpcTask` has no effect.
  expect(npc.task).toEqual(errand());
  refuseNpcTask(npc.id);
  acceptNpcTask(npc.id);
  expect(npc.task).toEqual(errand({ geted: false, over: true }));
  expect([isOpen('npc-win'), play.data.battleMonster]).toEqual([true, null]);
});

test('a victim whom two want dead stays for the second when the first is refused, and can be found', () => {
  const { play, npc: victim } = meet({}, { level: 50 });
  const orders = [person({ camp: '邪恶' }), person({ camp: '邪恶' })];
  for (const order of orders) order.task = killing(victim);
  // With so many about, everybody leaves whom nothing holds.
  play.data.world.npcs!.push(...orders, ...Array.from({ length: 60 }, () => person()));
  refuseNpcTask(orders[0].id);
  play.deal(1);
  play.tap('run');
  timeLapses(24 * 60);
  // The second order is still accepted, and that alone keeps the victim from being cleared out
  // with the crowd. `toBe` checks that he is the same object and not a newcomer, and the order's
  // copied location has been renewed after his step.
  expect(getNpc(victim.id)).toBe(victim);
  expect((orders[1].task as NpcKillTask).target.location).toEqual(victim.location);
});

test('residents sell dear and buy cheap, as far as the purse goes', () => {
  const { play, npc } = meet(
    { gold: 5, items: { 铁矿: 25, 纤维: 3 } },
    { bag: { 铁矿: 1, 纤维: 9, 石矛: 2 } },
  );
  const { data } = play;
  const deal = () => ({
    ore: getNumByBag('铁矿'),
    gold: data.gold,
    hisOre: npc.items.铁矿,
    hisGold: npc.gold,
  });
  renderNpcShop(npc.id);
  expect(isOpen('npc-shop-win')).toBe(true);
  data.gold = 20;
  // The amount is cut to what the player can pay: ore costs 8, so 20 gold buys 2 and leaves 4, and
  // the resident's purse grows from 5 to 21.
  buyNpcItem(npc.id, '铁矿', 1_000_000);
  expect(deal()).toEqual({ ore: 3, gold: 4, hisOre: 23, hisGold: 21 });
  buyNpcItem(npc.id, '铁矿', 1);
  expect(play.floating).toContain('金币不足');
  // Here his stock is the limit: only 3 of the 10 are there, at 1 gold each, and the emptied entry
  // disappears.
  buyNpcItem(npc.id, '纤维', 10);
  expect([data.gold, npc.items]).toEqual([1, { 铁矿: 23 }]);

  expect(getSellable().map(({ name }) => name)).not.toContain('纤维');
  const ore = play.held('铁矿');
  // Only 3 are held, and they fetch 2 each: the player goes from 1 to 7, the resident from 24 to
  // 18. What he buys is not added to his own stock, which stays at 23.
  sellNpcItem(npc.id, ore.id, 10);
  expect(deal()).toEqual({ ore: 0, gold: 7, hisOre: 23, hisGold: 18 });
  // The id belongs to a stack that is used up, so selling it again must change nothing.
  sellNpcItem(npc.id, ore.id, 10);
  expect(data.gold).toBe(7);
});

test('the shopkeeper speaks to the good, and takes good deeds only', () => {
  const { play } = meet();
  initNpc();
  const keeper = play.data.world.npcs!.at(-1)!;
  clickNpc(keeper.id);
  expect(session.alertText).toBe('你非心向光明之人，还是离开吧。');
  play.data.evil = -35;
  // Cleared so that the check below shows that no new refusal was raised.
  session.alertText = '';
  clickNpc(keeper.id);
  expect([isOpen('npc-win'), session.alertText]).toEqual([true, '']);
  renderNpcShop(keeper.id);
  expect(isOpen('camp-shop-win')).toBe(true);
  // Each costs 10 points of good, so 35 points buy 3 of the 10 asked for and leave 5, too few for
  // another.
  buyCampItem(keeper.id, '装备保养油', 10);
  expect([getNumByBag('装备保养油'), play.data.evil]).toEqual([3, -5]);
  expect(play.floating.at(-1)).toBe('你花费了30善良阵营点数，购买了装备保养油*3');
  buyCampItem(keeper.id, '装备保养油', 1);
  expect(play.floating).toContain('阵营点不足');
  buyCampItem(keeper.id, '命运干扰', 1);
  expect(getNumByBag('命运干扰')).toBe(0);
});

test('what was asked for is counted again when the reward is taken', () => {
  const { play, npc } = meet({ task: errand({ need: 3, geted: false }) }, { bag: { 草药: 4 } });
  // Finishing does nothing before the errand is accepted, even with enough herbs in the bag. After
  // acceptance the first call takes 3 of the 4, and the second finds the errand over and takes
  // nothing.
  finishNpcTask(npc.id);
  expect(npc.task.over).toBe(false);
  acceptNpcTask(npc.id);
  finishNpcTask(npc.id);
  finishNpcTask(npc.id);
  expect(getNumByBag('草药')).toBe(1);
  expect(play.data.evil).toBe(-1);
  expect(play.floating.at(-1)).toContain('获得了1善良阵营值');
  // The resident records the same -1 that the player got. It is this `evil` that is charged double
  // when somebody kills him.
  expect(npc).toMatchObject({ evil: -1, task: { over: true, geted: false } });
});

test.each<[string, number, number, number, Partial<NpcItemTask>?]>([
  ['the map in a later playthrough, where it teaches nothing more', 3, 190, 0],
  ['the map in the first, at its level', 1, 10, 1000],
  ['the map in the first, far above it', 1, 20, 500],
  ['what was hunted', 1, 13, 500, { type: '狩猎', target: '狼', now: 1 }],
])('what an errand teaches is measured by the level of %s', (_, order, level, exp, own) => {
  const task = errand({ exp: 1000, ...own });
  // The spare herb lets the collecting rows finish; the hunting row brings its own count through
  // `now`. That row is measured by the level of the wolf, not of the map.
  const { play, npc } = meet({ task }, { level, is: { order }, bag: { 草药: 1 } });
  finishNpcTask(npc.id);
  expect(play.floating.join()).toContain(`获得了${exp}经验`);
});

test('a hunt counts what falls once it is accepted', () => {
  const { play, npc } = meet({
    task: errand({ type: '狩猎', target: '狼', need: 2, geted: false, gold: 50 }),
  });
  // Falls before acceptance are not counted. Afterwards one wolf counts and the hare does not, so
  // the errand stands at 1 of 2 and cannot be finished yet.
  countNpcKill('狼');
  acceptNpcTask(npc.id);
  countNpcKill('狼');
  countNpcKill('野兔');
  finishNpcTask(npc.id);
  expect([play.data.gold, play.floating.join()]).toEqual([0, expect.not.stringContaining('完成任务')]);
  // The second wolf falls in a real fight, which shows that winning a battle reports the kill by
  // itself.
  play.fight('狼', { hp: 1, def: 0 });
  play.hit();
  expect(play.floating).toContain('完成任务：狩猎狼');
  finishNpcTask(npc.id);
  expect(play.data.gold).toBe(50);
});

test('a loop goes on by itself, and ends with the three hundredth round, which unlocks bounty hunters', () => {
  const { play, npc } = meet({ task: errand({ isLoopTask: true, index: 299 }) }, { bag: { 草药: 2 } });
  finishNpcTask(npc.id);
  expect(npc.task).toMatchObject({ index: 300, geted: true });
  expect(play.conf.races).not.toContain('赏金猎人');
  // Set by hand because the goods of the round that was just drawn are random; the second herb in
  // the bag is meant for this one.
  npc.task = errand({ isLoopTask: true, index: 300 });
  finishNpcTask(npc.id);
  expect(npc.task.over).toBe(true);
  expect(play.conf.races).toContain('赏金猎人');
});

// While the loop goes on, the next round's kind, goods and words are drawn first.
test.each<[number, number, number[], Record<string, number>]>([
  [0, 50, [1, 1, 1, 1, 1], { 神恩烹饪锅: 1 }],
  [0, 50, [1, 1, 1, 2], {}],
  [0, 300, [7, 1, 99], { '坐骑：独角兽': 1 }],
  [7, 299, [1, 1, 1, 1], {}],
  [7, 300, [49, 1, 99], { '坐骑：独角兽': 1, 神恩赐福: 4 }],
  [7, 300, [48, 50, 1, 99], { 水晶球: 1, '坐骑：独角兽': 1, 神恩赐福: 4 }],
])('in world %i round %i of a loop, with draws of %j, brings %j', (worldIndex, index, draws, prizes) => {
  const { play, npc } = meet({ task: errand({ isLoopTask: true, index }) }, { bag: { 草药: 1 } });
  const { data } = play;
  Object.assign(data, { worldIndex, maps: Array(8).fill(data.maps[0]) });
  // After the three draws for the next round, a 1 wins the prize of round 50 and a 2 does not.
  // Round 300 has no successor, so its first draw already belongs to the prizes: in world 7 a 48
  // brings the 水晶球, with one more draw, and a 49 does not.
  play.deal(...draws);
  finishNpcTask(npc.id);
  // The whole bag is compared, so the herb has to be gone and nothing unexpected may have been
  // added.
  expect(Object.fromEntries(data.bag.map(({ name, quantity }) => [name, quantity]))).toEqual(prizes);
});

test.each([
  ['人类', false, false],
  ['赏金猎人', false, false],
  ['赏金猎人-著名猎人', true, false],
  ['赏金猎人-传奇猎人', true, true],
])('a %s may have an errand changed: %s, and made a loop: %s', (race, mayChange, mayLoop) => {
  const { npc } = meet({ task: errand() }, { race });
  expect([canChangeTask(), canMakeLoop(npc)]).toEqual([mayChange, mayLoop]);
});

test('a bounty hunter changes his orders, but never for none; a legend among them makes a loop of one', () => {
  const { play, npc } = meet({ camp: '邪恶' }, { race: '赏金猎人-传奇猎人' });
  const victim = person();
  play.data.world.npcs!.push(victim);
  npc.task = killing(victim);
  // With the victim taken away there is nobody left to be a target, so the change finds no new
  // order and must keep the old one.
  play.data.world.npcs!.pop();
  changeNpcTask(npc.id);
  expect(npc.task).toMatchObject({ type: '刺杀', target: { name: victim.name } });
  expect(canMakeLoop(npc)).toBe(false);
  refuseNpcTask(npc.id);
  // An ordinary player is attacked for refusing a killing; this race is not.
  expect(play.data.battleMonster).toBeNull();

  Object.assign(npc, { camp: '善良', task: errand({ index: 1, geted: false }) });
  setNpcLoopTask(npc.id);
  expect(play.floating).toContain('属性点不足');
  play.data.attrPoint = 3;
  play.answer(false, true);
  setNpcLoopTask(npc.id);
  // Declining costs nothing. Agreeing moves one point from `attrPoint` to `consumePoint`, and an
  // errand that is already a loop cannot be made one again.
  expect(play.data.attrPoint).toBe(3);
  setNpcLoopTask(npc.id);
  expect(npc.task).toMatchObject({ isLoopTask: true, geted: false });
  expect(canMakeLoop(npc)).toBe(false);
  expect(play.data).toMatchObject({ attrPoint: 2, consumePoint: 1 });

  play.answer(false, true);
  changeNpcTask(npc.id);
  expect(npc.task).toMatchObject({ target: '草药', geted: false });
  // The kind and the goods of the new errand. It stays a loop in round 1, but comes already
  // accepted, although the old one was not.
  play.draw(0, 0);
  changeNpcTask(npc.id);
  expect(npc.task).toMatchObject({ target: '哥布林之心', isLoopTask: true, index: 1, geted: true });
});

test('a circle brings the player to somebody; without one he stays, unless he is a star spirit', () => {
  const { play, npc } = meet({ location: [3, 4] }, { bag: { 小型传送阵: 1 } });
  const { date } = play.data;
  play.answer(false, true);
  teleportToNpc([3, 4]);
  expect([getNumByBag('小型传送阵'), residentsHere()]).toEqual([1, []]);
  teleportToNpc([3, 4]);
  expect(residentsHere()).toEqual([npc]);
  // The journey takes no time, so it cannot set off the daily move that might carry the resident
  // off.
  expect(play.data.date).toEqual(date);
  teleportToNpc([5, 5]);
  expect(play.data.location).toEqual([3, 4]);
  expect(play.floating).toContain('需要消耗1个小型传送阵');

  // From here on `teleportToNpc` acts on this new game: the star spirit arrives and still has his
  // circle.
  const spirit = newGame({ race: '星灵', bag: { 小型传送阵: 1 } });
  teleportToNpc([3, 4]);
  expect([spirit.data.location, getNumByBag('小型传送阵')]).toEqual([[3, 4], 1]);
});

test('residents come back from a save as they were, those without an errand as well', async () => {
  const { play, npc } = meet({ camp: '邪恶', rank: '传说', items: { 铁矿: 2 }, seeYouCamp: true });
  const { world } = play.data;
  world.npcs!.push(...Array.from({ length: 20 }, () => person()));
  npc.task = killing(world.npcs![1]);
  // A deep copy, so that nothing done to the live objects by saving or loading can change what is
  // compared.
  const before = structuredClone(world.npcs);
  await play.save();
  await play.reload();
  // Only the 21 residents from before are compared, as loading may append others such as the
  // shopkeeper.
  expect(play.data.world.npcs!.slice(0, 21)).toEqual(before);
});

test('residents of older records are completed, and who has lost his place is gone', async () => {
  const { play, npc } = meet({ gold: 300 });
  const [lost, hunter] = [person(), person({ task: errand({ type: '狩猎', target: '狼' }) })];
  play.data.world.npcs!.push(lost, hunter);
  await play.save();
  await play.alter(({ world }, worlds) => {
    // The record is changed in the current world and in the list of worlds alike, so that no
    // complete copy remains to load from.
    for (const { npcs } of [world, ...worlds]) {
      const [old, noPlace, noCount] = npcs;
      for (const field of ['rank', 'profession', 'camp', 'initGold', 'character', 'task', 'items', 'evil']) {
        delete old[field];
      }
      noPlace.location = [3, ''];
      delete noCount.task.now;
    }
  });
  await play.reload({ killed: true });
  expect(getNpc(lost.id)).toBeUndefined();
  const old = getNpc(npc.id)!;
  // A missing `initGold` is taken from the gold he has now, and a missing `evil` becomes 0.
  expect(old).toMatchObject({ gold: 300, initGold: 300, evil: 0 });
  expect(npcCfg.types.行人.profession).toContain(old.profession);
  expect([old.camp, old.character, old.rank, old.task, old.items]).not.toContain(undefined);
  countNpcKill('狼');
  // The count that was deleted has to start from 0: adding 1 to `undefined` would give NaN, and
  // the hunt could not be completed.
  expect(getNpc(hunter.id)!.task).toMatchObject({ now: 1 });
});
