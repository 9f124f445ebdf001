/*
 * Turns the rows of the game's tables into short plays whose outcome is told as one line of text.
 * A scene takes a row's name, begins a new game through hero, owner or newGame, and usually hands
 * its steps to watch or fight, which report what changed; an empty answer means that the scene has
 * nothing to tell of the row and leaves no line. Whatever happens before watch is set-up and goes
 * untold. getPlays pairs the standing tables with their scenes, and getFestivalPlays does so for
 * what a festival adds.
 */
import { battleUseItem, throwAtk } from '../../src/battle/items';
import { battleClickWeapon } from '../../src/battle/moves';
import { startBattle } from '../../src/battle/start';
import { addStatus, getStatus, removeStatus } from '../../src/battle/status';
import { battleWin } from '../../src/battle/win';
import { addExp, level } from '../../src/character/level';
import { addMin } from '../../src/core/dates';
import { toHtml } from '../../src/core/markup';
import { data } from '../../src/core/record';
import {
  achievements,
  cthulhuGodCfg,
  elementCfgs,
  facilityFunction,
  monsterCfgs,
  monsterItemDlcSkills,
  monsterSkills,
  npcCfg,
  races,
  rituals,
  runeWord,
  status,
  terrainElements,
  variations,
} from '../../src/core/tables';
import { getFirstName } from '../../src/core/texts';
import { outliveBlow } from '../../src/death/death';
import { fitsAffix } from '../../src/items/affixes';
import { startEnchant } from '../../src/items/enchant';
import { createPiece, getAtk, getAtkNum, getHp } from '../../src/items/piece';
import { inlayEquip } from '../../src/items/runeWords';
import type { ElementCfg } from '../../src/items/types';
import { useItem } from '../../src/items/use';
import { cthulhuGodGrace, startRitual } from '../../src/oldgods/rituals';
import { talentAwakening } from '../../src/races/awakening';
import { createNewNpc } from '../../src/residents/people';
import { giveStartItems, setAttributes, takeDeity } from '../../src/start/newGame';
import { renderMapElements } from '../../src/world/cell';
import { gatherElement } from '../../src/world/gather';
import { contentsHere } from '../../src/world/grid';
import { passSteps } from '../../src/world/survival';
import { newGame } from '../game';
import { deal, watch } from './changes';
import { enemy, fight, hero, owner, prepare, suffer, times, useInFight } from './hero';

/** Plays a row, and tells what changed. */
type Scene = (name: string) => string;
/** A scene only for the rows that fit. */
const only =
  (fits: (row: ElementCfg) => unknown, scene: Scene): Scene =>
  (name) =>
    fits(elementCfgs.row(name)) ? scene(name) : '';

const monsterScenes: Record<string, Scene> = {
  'comes in the third playthrough'(name) {
    hero().data.order = 3;
    return watch(() => startBattle(name, { isPlayerFirst: true }));
  },
  'fights to its end'(name) {
    const play = hero();
    Object.assign(play.data, { hp: 1e7, maxHp: 1e7 });
    // suffer sets the life before the blow: of 1000 points the share 0.05 leaves 50. The shares
    // fall step by step, so that rules tied to a threshold meet the enemy above and below it; once
    // the fight is over, the remaining turns do nothing.
    const shares = [1, 0.9, 0.7, 0.5, 0.4, 0.3, 0.2, 0.1, 0.05, 0.01];
    const turns = shares.map((share) => () => void (data.battleMonster && suffer(play, share)));
    return watch(() => startBattle(name, { isPlayerFirst: true }), ...turns);
  },
  'is beaten'(name) {
    hero();
    startBattle(name, { isPlayerFirst: true });
    return watch(() => battleWin());
  },
};

/**
 * hero() is called while fight's arguments are worked out, so the new game stands before the
 * battle starts; prepare merely returns a step for later.
 */
const skillScenes: Record<string, Scene> = {
  'six turns': (name) => fight([name], prepare(name), ...times(6, hero().hit)),
  'six turns near its end'(name) {
    const play = hero();
    play.data.hp = 10_000;
    // watch clears the dealt draws before a step, so they are dealt anew within each of the six;
    // the third draw and later ones fall back to the step's face.
    const succeed = () => {
      // The player's blow, and whether the enemy uses the skill: the dice are left for what comes of it.
      deal(0.5, 0.005);
      suffer(play, 0.01);
    };
    return fight([name], prepare(name), ...times(6, succeed));
  },
};

/** Lets the enemy carry that item, and use it with so much of its life left. */
const carry =
  (share: number): Scene =>
  (name) => {
    const play = hero();
    play.data.dlcMonsterItem = true;
    // Runs after startBattle, when there is an enemy to give to. With maxHp at 10,000 a share of
    // 0.5 means 5000 points, and 0.01 means 100.
    const give = () => {
      Object.assign(enemy(), { hasItems: [name], maxHp: 10_000 });
    };
    // An empty skill list fits no owner, so fight takes 狼 without its skills. The battle's start
    // and the gift are steps 0 and 1; the six turns are steps 2 to 7, drawing 0.35, 0.55, 0.75,
    // 0.95, 0.005 and 0.15: each face once.
    return fight([], give, ...times(6, () => suffer(play, share)));
  };

const carriedScenes = { 'six turns': carry(0.5), 'six turns near its end': carry(0.01) };

const statusScenes: Record<string, Scene> = {
  'on the player'(name) {
    const { hit } = hero();
    const give = () => addStatus(data, getStatus(name));
    return fight([], give, ...times(3, hit), () => removeStatus(data, name));
  },
  'on the enemy'(name) {
    const { hit } = hero();
    const give = () => addStatus(enemy(), getStatus(name));
    return fight([], give, ...times(3, hit), () => removeStatus(enemy(), name));
  },
  'on a dying enemy'(name) {
    const play = hero();
    const give = () => addStatus(enemy(), getStatus(name));
    return status.row(name).revive ? fight([], give, () => suffer(play, 0)) : '';
  },
};

const itemScenes: Record<string, Scene> = {
  'is worth': only(
    ({ myAtk, myHp, getAtkNum, fitsRace }) => myAtk || myHp || getAtkNum || fitsRace,
    (name) => {
      const { play, piece } = owner(name);
      play.fight('狼');
      // A row without `fitsRace` suits anyone, hence the `true`. The hook is asked after owner has
      // chosen the race, so 'nobody' means that it refuses even that one.
      const user = (elementCfgs.row(name).fitsRace?.() ?? true) ? data.race.name : 'nobody';
      return `attack ${getAtk(piece)}, ${getAtkNum(piece)} times, hit points ${getHp(piece)}, for ${user}`;
    },
  ),
  'is used': only(
    ({ canUse, func, battleUse }) => canUse || (func && !battleUse),
    (name) => {
      const { piece } = owner(name);
      return watch(...times(6, () => useItem(piece.id)));
    },
  ),
  'is used in a fight': only(
    ({ battleUse }) => battleUse,
    (name) => useInFight(name, battleUseItem),
  ),
  'is thrown': only(
    ({ isThrow }) => isThrow,
    (name) => useInFight(name, throwAtk),
  ),
  strikes: only(
    ({ isWeapon }) => isWeapon,
    (name) => useInFight(name, battleClickWeapon),
  ),
  'is worn': only(
    ({ isArmor, isMount, addWeight }) => isArmor || isMount || addWeight,
    (name) => {
      const { play, piece } = owner(name);
      const toggle = () => useItem(piece.id);
      const wearOut = () => {
        if (piece.tdi) piece.endurance = 1;
        play.hit();
      };
      // The parts run from left to right, so the fight finds the piece as the first toggle left
      // it, and the second toggle comes after the blows.
      return `${watch(toggle)}; ${fight([], play.hit, wearOut, toggle)}`;
    },
  ),
  'is set': only(
    ({ isInlay }) => isInlay,
    (name) => setInlays([name]),
  ),
};

/** Sets inlays into a plain spear. */
function setInlays(names: string[]): string {
  // Repeated names collapse into one entry, so a name gets as many pieces as there are inlays: [a,
  // b, a] gives three of a and three of b, which is enough for any repetition.
  const play = hero('人类', { 石矛: 1, ...Object.fromEntries(names.map((name) => [name, names.length])) });
  const spear = play.equip('石矛');
  spear.hole = names.map(() => null);
  return watch(() => inlayEquip(spear.id, names));
}

/** Enchants the first of spear and armour that can bear that affix. */
function enchant(affix: string): string {
  const play = hero('人类', { 石矛: 1, 草甲: 1 });
  play.data.variationNum = 1e9;
  const row = variations.get(affix)!;
  const piece = ['石矛', '草甲'].map(play.equip).find((worn) => fitsAffix(row, worn))!;
  const fitting = [...variations.values()].filter((other) => fitsAffix(other, piece));
  return watch(() => {
    // Aims at the middle of the affix's share, for a draw that picks evenly from the fitting ones
    // in table order: index 2 of 4 gives 2.5 / 4 = 0.625, between 0.5 and 0.75.
    deal((fitting.indexOf(row) + 0.5) / fitting.length);
    startEnchant(piece.id);
  });
}

const raceScenes: Record<string, Scene> = {
  begins(name) {
    newGame({ race: name, keepTables: true });
    const begin = () => {
      races.row(name).onCreate?.();
      setAttributes();
      takeDeity();
      giveStartItems();
    };
    return watch(
      begin,
      () => addExp(10_000, data.level),
      () => level({ byHand: true }),
    );
  },
  'is awakened to'(name) {
    hero(getFirstName(name));
    return watch(() => talentAwakening(name));
  },
  fights(name) {
    const { hit } = hero(name);
    const rave = () => {
      data.san = 1;
      hit();
    };
    return fight([], ...times(5, hit), rave);
  },
  'wins, walks and sleeps'(name) {
    Object.assign(hero(name).data, { level: 20, spi: 0, bodyWeight: 1000 });
    startBattle('狼', { isPlayerFirst: true, mustAtk: true });
    Object.assign(data.battleMonster ?? {}, { level: 20, type: '神话' });
    const rest = (inBed: boolean) => () => {
      data.date = addMin(data.date, 60);
      passSteps(inBed);
    };
    return watch(() => battleWin(), rest(false), rest(true));
  },
  'eats its fill and fishes'(name) {
    const { data, use } = hero(name, { 鱼竿: 1, 烤肉: 9 });
    data.maxHunger = data.hunger + 1;
    const cast = () => {
      const shoal = createPiece({ name: '鱼群' });
      contentsHere()!.elementList.push(shoal);
      gatherElement(shoal.id);
    };
    // Lays out the cell before the watching begins: its contents go untold, and cast counts on
    // contentsHere to find them.
    renderMapElements();
    return watch(() => use('烤肉'), ...times(3, cast));
  },
  'tells of itself'(name) {
    hero(name);
    const { sheetNote, battleNote } = races.row(name);
    return [toHtml(sheetNote?.() ?? ''), battleNote?.()].filter(Boolean).join(' ');
  },
  falls(name) {
    hero(name);
    startBattle('狼', { isPlayerFirst: true, mustAtk: true });
    // Set before watch takes its first look, so a rescue shows as a rise from 0. Races that stay
    // down write no line, whatever else changed.
    data.hp = 0;
    const changes = watch(() => outliveBlow());
    return data.hp > 0 ? changes : '';
  },
  'turns back'(name) {
    if (!name.includes('-')) return '';
    const play = hero(name, { 扭曲怀表: 1 });
    return watch(() => play.use('扭曲怀表'));
  },
};

/** A resident of that kind as an enemy. */
function meet(kind: string): string {
  hero();
  const npc = createNewNpc(kind);
  data.world.npcs = [npc];
  return watch(() => startBattle(npc.name, { isPlayerFirst: true, id: npc.id }));
}

function enter(terrain: string): string {
  newGame({ terrain, keepTables: true });
  const arrive = () => {
    // Empties the record of laid-out cells, so that the next call lays out the ground again with
    // this step's face.
    data.world.mapElements = {};
    renderMapElements(true);
  };
  return watch(...times(6, arrive));
}

function perform(ritual: string): string {
  const { god, need, type } = rituals.get(ritual)!;
  const interest = type === '召唤' ? 1 : 0;
  hero('人类', need).data.cthulhuData.gods[god] = { interest, belief: false, summon: null };
  return watch(() => {
    // As the one step here, it would draw 0.005 throughout; the second draw is raised to 0.15.
    deal(0.005, 0.15);
    startRitual(ritual);
  });
}

function pray(god: string): string {
  hero().data.cthulhuData.gods[god] = { interest: 100, belief: true, summon: null };
  return watch(...times(3, () => cthulhuGodGrace(god)));
}

function judge(achievement: string): string {
  hero();
  const { ask, check } = achievements.get(achievement)!;
  // Keeps the numbers and drops the words, so that a new wording leaves the snapshot alone:
  // '3/10只', not yet met, reads 'false 3 10'.
  return `${check()} ${ask().replace(/\D+/g, ' ')}`.trim();
}

function tapFacility(name: string): string {
  hero();
  return watch(() => facilityFunction.get(name)!());
}

export type Play = [title: string, rows: Map<string, unknown>, scenes: Record<string, Scene>];

/** How the rows of each table are played. */
export const getPlays = (): Play[] => [
  ['怪物', monsterCfgs, monsterScenes],
  ['怪物技能', monsterSkills, skillScenes],
  ['怪物物品', monsterItemDlcSkills, carriedScenes],
  ['状态', status, statusScenes],
  ['物品', elementCfgs, itemScenes],
  ['符文之语', runeWord, { 'is spelled': (name) => setInlays(runeWord.get(name)!.runes) }],
  ['变异词条', variations, { 'is given to a piece': enchant }],
  ['种族', races, raceScenes],
  ['居民', new Map(Object.entries({ ...npcCfg.types, ...npcCfg.sole })), { 'is attacked': meet }],
  ['地形', terrainElements, { 'is entered six times': enter }],
  ['仪式', rituals, { 'is held': perform }],
  ['克系神', cthulhuGodCfg, { 'is asked for grace': pray }],
  ['成就', achievements, { 'is judged': judge }],
  ['设施', facilityFunction, { 'is tapped': tapFacility }],
];

/** What a festival brings besides: of each kind of monster the first, and all their skills. */
export function getFestivalPlays(festival: string): Play[] {
  // Taken before the festival's game begins, since afterwards its rows could no longer be told
  // from the usual ones.
  const usual = new Set([...monsterCfgs.keys(), ...monsterSkills.keys()]);
  newGame({ festival });
  const isNew = ([name]: [string, unknown]) => !usual.has(name);
  const kinds = new Map<string, [string, unknown]>();
  for (const entry of [...monsterCfgs].filter(isNew)) {
    // Drops a leading number with 级: '10级狼' and '20级狼' are both of the kind 狼, and the first in
    // the table stands for them.
    const kind = entry[0].replace(/^\d+级/, '');
    if (!kinds.has(kind)) kinds.set(kind, entry);
  }
  // The maps are new but hold the table's own row objects, so hooks wrapped in them are wrapped
  // for the game as well.
  return [
    [`${festival}怪物`, new Map(kinds.values()), monsterScenes],
    [`${festival}怪物技能`, new Map([...monsterSkills].filter(isNew)), skillScenes],
  ];
}
