/*
 * Tests fights from their start to what they leave behind: blows, statuses, items, flight, loot,
 * and the loop that fights by itself. Most cases make a game, start a fight with a wolf of known
 * strength, fix the chances that matter, act through taps or item calls, and read the logs,
 * messages and record. Two queues replace chance: play.draw takes fractions from 0 to 1, play.deal
 * whole numbers from 1 to 100. They are filled after the setup, right before the action that uses
 * them up. Time passes only through play.wait, in milliseconds, which drives held tiles and the
 * loop.
 */
import { expect, test } from 'vitest';
import { getAttackModes, getCanRenderMonster, startAutoKillMonster } from '../src/battle/autoKill';
import { battleOtherAtk } from '../src/battle/damage';
import { battleEnd } from '../src/battle/end';
import { killPlayer } from '../src/battle/flight';
import { battleUseItem, throwAtk } from '../src/battle/items';
import { batchKillMonster } from '../src/battle/loot';
import { callAutoBattle, letGo, onBattleButton } from '../src/battle/moves';
import { mayFight, onBattleStarted, startBattle } from '../src/battle/start';
import { addStatus, getStatuNum, getStatus } from '../src/battle/status';
import { getTiles } from '../src/battle/tiles';
import type { AutoKillMonsterCfg, BattleStart, StatusEntry } from '../src/battle/types';
import { onBattleWon } from '../src/battle/win';
import { createRace } from '../src/character/race';
import { createEduRole } from '../src/companion/companion';
import type { EduRole } from '../src/companion/types';
import { getPassMin } from '../src/core/dates';
import { onBattleLogLine } from '../src/core/messages';
import { type GameData, inBattle } from '../src/core/record';
import { isOpen } from '../src/core/screen';
import { session } from '../src/core/session';
import { monsterCfgs, monsterSkillMapping } from '../src/core/tables';
import { formatNumber } from '../src/core/texts';
import { addItem, getNumByBag } from '../src/items/bag';
import type { BattleMonster } from '../src/monsters/types';
import type { CustomAttackSkill } from '../src/races/types';
import { createNewNpc } from '../src/residents/people';
import type { Npc } from '../src/residents/types';
import { terrainHere } from '../src/world/grid';
import { newGame, type Play } from './game';

/**
 * One fighter's deviations from the plain duel: fields to overwrite, and statuses by name, with
 * the fields in which they differ from the usual ones.
 */
interface Side<Fields> {
  is?: Partial<Fields>;
  holds?: [string, Partial<StatusEntry>?][];
}

interface Duel {
  race?: string;
  bag?: Record<string, number>;
  /** What the player's companion has made for him. */
  amulet?: string;
  me?: Side<GameData>;
  enemy?: Side<BattleMonster>;
}

const takeCompanion = ({ data }: Play, her: Partial<EduRole> = {}) => {
  data.edu = { ...createEduRole(), name: '缇雅', ...her };
};

/** Gives the player an amulet that his companion has made. */
function wearAmulet(play: Play, name: string) {
  // She has to exist first, because the amulet carries her id as that of its maker.
  takeCompanion(play);
  addItem(name, 1, { roleId: play.data.edu!.id });
}

/** A wolf without skills of its own, and the player; whatever the case doesn't say is plain. */
function duel({ race, bag, amulet, me = {}, enemy = {} }: Duel = {}) {
  const play = newGame({ race, bag, is: { atk: 10, def: 0, hp: 100, maxHp: 100, ...me.is } });
  // Worn before the fight begins, so that an amulet which acts at the start has its chance.
  if (amulet) wearAmulet(play, amulet);
  // A skill would use up draws and add lines that no case expects.
  monsterSkillMapping.delete('狼');
  // The case's own fields come last and so win over the plain ones.
  const wolf = play.fight('狼', { hp: 100, maxHp: 100, atk: 10, def: 0, ...enemy.is });
  // Statuses are added once the fight runs: the player's to the game record, the enemy's to the
  // monster of this battle.
  for (const [name, own] of me.holds ?? []) addStatus(play.data, getStatus(name, own));
  for (const [name, own] of enemy.holds ?? []) addStatus(wolf, getStatus(name, own));
  return { play, wolf };
}

/**
 * Writes statuses as name and number, in the order in which they were added, such as '冷静7,攻速积累2';
 * no status gives an empty string.
 */
const held = ({ status }: { status: StatusEntry[] }) => status.map(({ name, num }) => `${name}${num}`).join();

/** Lowest, middle and highest of any range. */
const low = 0;
/**
 * The middle leaves a value as it is: an attack of 10 rolls 10.
 */
const mid = 0.5;
/**
 * Just below 1, which a draw of chance does not reach.
 */
const top = 0.999;

/**
 * The month works only with the switch dlcFateMonth on, so both are set together.
 */
const inMonth = (name: string) => ({ dlcFateMonth: true, monthType: { name, text: '', month: '' } });

interface Replay extends Duel {
  /** Every draw of chance, in its order. */
  draws: number[];
  /**
   * Left out, the player strikes once with the plain attack.
   */
  act?: (play: Play) => void;
  /** The battle log, the oldest line first. */
  log: string[];
  /** Hit points afterwards: mine, the enemy's. */
  hp: [number, number];
  /** Statuses afterwards: mine, the enemy's. */
  status?: [string, string];
}

const hit = (play: Play) => play.hit();
/**
 * Gives an act for the table, not a blow: nothing happens until the test calls it with its game.
 */
const hits = (times: number) => (play: Play) => {
  for (let i = 0; i < times; i++) play.hit();
};

/**
 * Each entry is a duel with its chances fixed, and what must come of it. A blow rolls between 0.8
 * and 1.2 times the attack, then defence is taken off. In the first case low gives 10 * 0.8 - 4 =
 * 4 and top gives 12 - 4 = 8, so the wolf ends at 100 - 4 - 8 = 88. With ten stacks of speed, the
 * fourth blow gets no answer and counts 冷静 no further, hence 7 after four blows and seven draws
 * instead of eight.
 */
const replays: Record<string, Replay> = {
  'blow against blow: defence is taken off the roll': {
    me: { is: { def: 3 } },
    enemy: { is: { def: 4 } },
    draws: [low, top, top, low],
    act: hits(2),
    log: [
      '你使用[空手]进行攻击，对狼造成4点伤害。',
      '狼对你发起了攻击，造成9点伤害。',
      '你使用[空手]进行攻击，对狼造成8点伤害。',
      '狼对你发起了攻击，造成5点伤害。',
    ],
    hp: [86, 88],
  },
  'a defence that holds': {
    me: { is: { def: 12 } },
    enemy: { is: { def: 12 } },
    draws: [top, top],
    log: ['你使用[空手]进行攻击，无法击破狼的防御。', '狼对你发起了攻击，无法击破你的防御。'],
    hp: [100, 100],
  },
  'the faster player acts once more at ten stacks, and nothing counts down for it': {
    me: { is: { atkSpd: 2 }, holds: [['冷静']] },
    enemy: { is: { atkSpd: 2 } },
    draws: [mid, mid, mid, mid, mid, mid, mid],
    act: hits(4),
    log: [
      '你使用[空手]进行攻击，对狼造成10点伤害。',
      '狼对你发起了攻击，造成10点伤害。',
      '你使用[空手]进行攻击，对狼造成10点伤害。',
      '狼对你发起了攻击，造成10点伤害。',
      '你使用[空手]进行攻击，对狼造成10点伤害。',
      '狼对你发起了攻击，造成10点伤害。',
      '你使用[空手]进行攻击，对狼造成10点伤害。',
      '攻速积累达到10层，可以再次行动',
    ],
    hp: [70, 60],
    status: ['冷静7,攻速积累2', ''],
  },
  'an enemy gains eight stacks an action at most': {
    enemy: { is: { atkSpd: 15 } },
    draws: Array(8).fill(mid),
    act: hits(2),
    log: [
      '你使用[空手]进行攻击，对狼造成10点伤害。',
      '狼对你发起了攻击，造成10点伤害。',
      '你使用[空手]进行攻击，对狼造成10点伤害。',
      '狼对你发起了攻击，造成10点伤害。',
      ...Array(4).fill(['狼攻速积累达到10层，可以再次行动', '狼对你发起了攻击，造成10点伤害。']).flat(),
    ],
    hp: [40, 80],
    status: ['', '攻速积累8'],
  },
  'a sleeping enemy burns, loses its stacks and still feels my thorns': {
    me: { holds: [['强酸', { returnHarm: 6 }]] },
    enemy: { holds: [['攻速积累', { num: 9 }], ['燃烧', { harm: 7 }], ['眩晕']] },
    draws: [mid],
    log: [
      '你使用[空手]进行攻击，对狼造成10点伤害。',
      '狼正处于燃烧状态，受到7点伤害。\n狼正处于眩晕状态，无法行动。',
      '你的强酸状态让狼受到6点伤害。',
    ],
    hp: [100, 77],
    status: ['强酸2', '燃烧2'],
  },
  'blind fighters miss below their rate': {
    me: { holds: [['目盲']] },
    enemy: { holds: [['目盲']] },
    draws: [0.285, 0.295, mid],
    log: ['你没有击中狼。', '狼对你发起了攻击，造成10点伤害。'],
    hp: [90, 100],
    status: ['目盲2', '目盲2'],
  },
  'damage reduction cuts the roll before defence, up to the cap of the playthrough': {
    me: { is: { hp: 1000, maxHp: 1000, reduceHart: 0.9, def: 50 } },
    enemy: { is: { atk: 1000 } },
    draws: [mid, low],
    // Set after duel has made both sides, so only the blows see the later playthrough. The wolf's
    // low roll is 800. A reduction of 0.9 would leave 80 before defence; the 150 expected are 800
    // * 0.25 - 50, so the reduction is held at 0.75.
    act(play) {
      play.data.order = 6;
      play.hit();
    },
    log: ['你使用[空手]进行攻击，对狼造成10点伤害。', '狼对你发起了攻击，造成150点伤害。'],
    hp: [850, 90],
  },
  'life steal on both sides': {
    me: { is: { hp: 50, suck: 50 } },
    enemy: { is: { hp: 50, suck: 10 } },
    draws: [mid, mid],
    log: [
      '你使用[空手]进行攻击，对狼造成10点伤害。你吸取了5HP。',
      '狼对你发起了攻击，造成10点伤害，并吸取了1点HP。',
    ],
    hp: [45, 41],
  },
  'a shield of 15 breaks at the second blow, poison works while any is left, and armour steals life': {
    bag: { 石矛: 1, 草甲: 1 },
    me: { is: { hp: 50 } },
    enemy: { is: { shield: 15 } },
    // The first of each blow is the poison's chance. If any were left for the third, the low one would let it act.
    draws: [top, mid, mid, 0.295, low, low, mid],
    // The first blow's chance for the poison fails and still uses one of its two doses. The second
    // succeeds, and the third blow has no dose left and thus no such draw. The shield takes 10 and
    // then 5 of the next 8, so the wolf loses 3 and 8: 100 - 11 = 89. Life is stolen from the full
    // blow, even where the shield takes it.
    act(play) {
      play.data.weapon = play.held('石矛');
      play.data.armor = play.held('草甲');
      // The spear adds no attack, so the blows stay those of the player's 10.
      Object.assign(play.data.weapon, { atk: 0, binder: { name: '麻痹毒药', num: 2, text: '' } });
      play.data.armor.suck = 50;
      hits(3)(play);
    },
    log: [
      '你使用[石矛]进行攻击，对狼造成10点伤害。你吸取了5HP。',
      '狼对你发起了攻击，造成10点伤害。',
      '你武器上的附着合剂【麻痹毒药】使得狼被麻痹了',
      '你使用[石矛]进行攻击，对狼造成8点伤害。你吸取了4HP。',
      '狼正处于麻痹状态，无法行动。',
      '你使用[石矛]进行攻击，对狼造成8点伤害。你吸取了4HP。',
      '狼对你发起了攻击，造成10点伤害。',
    ],
    hp: [43, 89],
  },
  'healing cuts count once, the strongest, and are reported as they heal': {
    me: { is: { hp: 50, suck: 100 }, holds: [['放血'], ['灾难']] },
    draws: [mid, mid],
    log: ['你使用[空手]进行攻击，对狼造成10点伤害。你吸取了2HP。', '狼对你发起了攻击，造成10点伤害。'],
    hp: [42, 90],
    status: ['放血2,灾难1', ''],
  },
  'thorns hurt whoever misses, but not whoever kills': {
    me: { holds: [['丢失目标']] },
    enemy: { is: { hp: 10 }, holds: [['铁木树人', { returnHarm: 15 }]] },
    draws: [0.98, mid, mid],
    act: hits(2),
    log: [
      '你没有击中狼。',
      '狼的铁木树人状态让你受到15点伤害。',
      '狼对你发起了攻击，造成10点伤害。',
      '你使用[空手]进行攻击，对狼造成10点伤害。',
    ],
    hp: [75, 0],
    status: ['', '铁木树人2'],
  },
  'a chain of blows ends one turn': {
    me: {
      holds: [
        ['被连击', { num: 2 }],
        ['恢复', { addHp: 3 }],
      ],
    },
    draws: [mid, mid, mid, mid],
    log: [
      '你使用[空手]进行攻击，对狼造成10点伤害。',
      '狼对你发起了攻击，造成10点伤害。',
      '狼正在连击',
      '狼对你发起了攻击，造成10点伤害。',
      '狼正在连击',
      '狼对你发起了攻击，造成10点伤害。',
      '你正处于恢复状态，恢复3点HP。',
    ],
    hp: [73, 90],
    status: ['恢复4', ''],
  },
  'a player who sleeps two turns loses two actions': {
    me: { holds: [['眩晕', { num: 2 }]] },
    draws: [mid, mid, mid, mid],
    log: [
      '你使用[空手]进行攻击，对狼造成10点伤害。',
      '狼对你发起了攻击，造成10点伤害。',
      '你正处于眩晕状态，无法行动。',
      '狼对你发起了攻击，造成10点伤害。',
      '你正处于眩晕状态，无法行动。',
      '狼对你发起了攻击，造成10点伤害。',
    ],
    hp: [70, 90],
    status: ['', ''],
  },
  'madness takes an action, and every sleep with it': {
    me: { is: { san: 10 } },
    // Tens and ones: 21 is above the 20 that the lowest mind counts as, 20 is not.
    draws: [mid, mid, 0.25, 0.15, mid, 0.25, 0.05],
    log: [
      '你使用[空手]进行攻击，对狼造成10点伤害。',
      '狼对你发起了攻击，造成10点伤害。',
      '你陷入了疯狂之中，无法行动，因为陷入疯狂，你身上的所有其他会导致无法行动的状态都被移除',
      '狼对你发起了攻击，造成10点伤害。',
    ],
    hp: [80, 90],
  },
  'a whole fight: three blows kill, and what is held goes with the battle': {
    me: { holds: [['冷静'], ['恢复', { addHp: 4 }]] },
    enemy: { is: { hp: 25, def: 1 }, holds: [['攻速积累', { num: 2 }]] },
    draws: [top, mid, low, low, top],
    act: hits(3),
    log: [
      '你使用[空手]进行攻击，对狼造成11点伤害。',
      '狼对你发起了攻击，造成10点伤害。',
      '你正处于恢复状态，恢复4点HP。',
      '你使用[空手]进行攻击，对狼造成7点伤害。',
      '狼对你发起了攻击，造成8点伤害。',
      '你正处于恢复状态，恢复4点HP。',
      '你使用[空手]进行攻击，对狼造成11点伤害。',
    ],
    hp: [90, -4],
    status: ['', '攻速积累2'],
  },
  'a whole fight: the fire has the last word, before the enemy can act': {
    enemy: {
      is: { hp: 24 },
      holds: [
        ['流血', { harm: 3 }],
        ['燃烧', { harm: 6 }],
        ['中毒', { harm: 9 }],
      ],
    },
    draws: [mid],
    log: [
      '你使用[空手]进行攻击，对狼造成10点伤害。',
      '狼正处于流血状态，受到3点伤害。\n狼正处于燃烧状态，受到6点伤害。\n狼正处于中毒状态，受到9点伤害。',
    ],
    hp: [100, -4],
  },
  'a whole fight: it dies of its own blow, on my thorns': {
    me: {
      holds: [
        ['强酸', { returnHarm: 5 }],
        ['护卫', { returnHarm: 90 }],
      ],
    },
    draws: [mid, mid],
    // The shield takes 4 of the wolf's 10, which leaves the player 94. The thorns answer the blow
    // even so: 100 - 10 - 5 - 90 = -5.
    act(play) {
      play.data.shield = 4;
      play.hit();
    },
    log: [
      '你使用[空手]进行攻击，对狼造成10点伤害。',
      '狼对你发起了攻击，造成10点伤害。',
      '你的强酸状态让狼受到5点伤害。\n你的护卫状态让狼受到90点伤害。',
    ],
    hp: [94, -5],
    status: ['', ''],
  },
  'who rises again keeps what else he holds': {
    me: { is: { hp: 10 }, holds: [['复活'], ['冷静']] },
    draws: [mid, mid],
    log: [
      '你使用[空手]进行攻击，对狼造成10点伤害。',
      '狼对你发起了攻击，造成10点伤害。',
      '你因为【复活】状态复活了，并恢复了50HP',
    ],
    hp: [50, 90],
    status: ['冷静9', ''],
  },
  'an Old God neither sleeps nor misses': {
    enemy: { is: { tags: ['克系神'] }, holds: [['眩晕'], ['目盲']] },
    draws: [mid, low],
    log: [
      '你使用[空手]进行攻击，对狼造成10点伤害。',
      '狼正处于眩晕状态，但是克系神不会受到无法行动状态的影响。',
      '狼对你发起了攻击，造成8点伤害。',
    ],
    hp: [92, 90],
  },
  'the charm of order takes what ails the player before it harms him or makes him miss': {
    bag: { '护身符：秩序真理': 1 },
    me: { holds: [['燃烧', { harm: 7 }]] },
    draws: [top, mid, mid, mid],
    // The first draw decides whether the dodge works, and top lets the blow through. The burning
    // from the start and the lost target added in between would show as 7 points of damage and a
    // miss; with the charm there are just two blows of 10.
    act(play) {
      play.tap('dodge');
      addStatus(play.data, getStatus('丢失目标'));
      play.hit();
    },
    log: [
      '你试图闪避',
      '狼对你发起了攻击，造成10点伤害。',
      '你使用[空手]进行攻击，对狼造成10点伤害。',
      '狼对你发起了攻击，造成10点伤害。',
    ],
    hp: [80, 90],
  },
  'attack stones steal life by what is worn, too, unless they steal none': {
    bag: { 石矛: 1, '技能石：重击': 1, '技能石：灵魂鞭挞': 1 },
    me: { is: { hp: 50, suck: 10 } },
    enemy: { is: { atk: 0 } },
    // Both blows and answers, and between them whether the whip stuns.
    draws: [mid, mid, top, mid, mid],
    // The player's 10 and the spear's 40 make half of each blow: 13 gives 6, rounded down. The
    // whip steals nothing, so the player stays at 56. The stones are tapped by the id of the item,
    // as their tiles are.
    act(play) {
      play.data.weapon = play.held('石矛');
      Object.assign(play.data.weapon, { atk: 0, suck: 40 });
      for (const stone of ['技能石：重击', '技能石：灵魂鞭挞']) play.tap(play.held(stone).id);
    },
    log: [
      '你使用[技能石：重击]进行攻击，对狼造成13点伤害。你吸取了6HP。',
      '狼对你发起了攻击，无法击破你的防御。',
      '你使用[技能石：灵魂鞭挞]进行攻击，对狼造成10点伤害。',
      '狼对你发起了攻击，无法击破你的防御。',
    ],
    hp: [56, 77],
  },
  'a month of changing fate widens the range of each blow': {
    me: { is: inMonth('命运波动之月') },
    draws: [top, low],
    log: ['你使用[空手]进行攻击，对狼造成13点伤害。', '狼对你发起了攻击，造成7点伤害。'],
    hp: [93, 87],
  },
  'the ring of grass may cost the enemy an action': {
    amulet: '草编戒指',
    draws: [mid, 0.095, mid, 0.105, mid],
    act: hits(2),
    log: [
      '你使用[空手]进行攻击，对狼造成10点伤害。',
      '怪物突然愣了一下，你乘机追击',
      '你使用[空手]进行攻击，对狼造成10点伤害。',
      '狼对你发起了攻击，造成10点伤害。',
    ],
    hp: [90, 80],
  },
  'a dodge lasts for one blow': {
    draws: [0.285],
    // The draw lies under the rate at which the enemy misses. The status is gone afterwards, so it
    // can't turn aside a second blow.
    act: (play) => play.tap('dodge'),
    log: ['你试图闪避', '狼没有击中你。'],
    hp: [100, 100],
    status: ['', ''],
  },
};

test.each(Object.entries(replays))('%s', (_name, replay) => {
  // A replay is a duel with more fields, so it can be handed over whole.
  const { play, wolf } = duel(replay);
  // Queued after the setup, so that making the game and the wolf takes none of the draws.
  play.draw(...replay.draws);
  (replay.act ?? hit)(play);
  // The log has its newest line first, while the table tells it in the order of events.
  expect(play.battleLog.reverse()).toEqual(replay.log);
  expect([play.data.hp, wolf.hp]).toEqual(replay.hp);
  if (replay.status) expect([held(play.data), held(wolf)]).toEqual(replay.status);
  // A roll that no longer happens would leave a draw over, even where the log and the hit points
  // still agree.
  expect(play.undrawn).toBe(0);
});

// Columns: the words for the title, the race, the life steal in percent, the maximum hit points
// after one blow from 100, and whether vampires are unlocked. 199 and 200 are the two sides of the
// limit.
test.each([
  ['costs maximum hit points', '人类', 199, 99, false],
  ['unlocks the vampires from 200 percent on', '人类', 200, 99, true],
  ['costs a vampire nothing', '吸血鬼', 199, 100, false],
])('life steal %s', (_, race, suck, maxHp, isUnlocked) => {
  // No draws are needed: even the lowest roll of 80 steals more than the 10 missing hit points, so
  // the player ends at his maximum, whatever that has become. An attack of 0 keeps the wolf from
  // changing this.
  const { play } = duel({
    race,
    me: { is: { atk: 100, hp: 90, suck } },
    enemy: { is: { hp: 999, maxHp: 999, atk: 0 } },
  });
  play.hit();
  expect(play.data).toMatchObject({ hp: maxHp, maxHp });
  // Unlocked races are part of the settings, not of the game record.
  expect(play.conf.races.includes('吸血鬼')).toBe(isUnlocked);
});

test('the crystal badge heals whoever is badly hurt, once a fight', () => {
  const { play } = duel({
    amulet: '水晶徽章',
    me: { is: { maxHp: 1000 } },
    enemy: { is: { hp: 1e6, maxHp: 1e6 } },
  });
  const healsAt = (hp: number) => {
    // The enemy's blow takes 10 first.
    play.data.hp = hp + 10;
    play.draw(mid, mid);
    play.hit();
    // The badge heals through a status, whose addHp is the amount. Without one there is nothing to
    // read and the result is undefined.
    const [healing] = play.data.status;
    // Otherwise the healing of one blow would be found again after the next.
    play.data.status = [];
    return healing?.addHp;
  };
  // With a maximum of 1000 the limit is 300. At 301 nothing happens, at 300 the badge heals 20,
  // and at 300 once more in the same fight it stays quiet.
  expect([301, 300, 300].map(healsAt)).toEqual([undefined, 20, undefined]);
});

test('a treant heals a tenth in battle, and as others do outside', () => {
  const { play } = duel({
    race: '树人',
    bag: { 血肉树心: 1, 微效治疗药剂: 1 },
    me: { is: { hp: 50 } },
    enemy: { is: { atk: 0 } },
  });
  // The food heals others by 30; a tenth of it makes 50 + 3 = 53. The wolf's attack of 0 adds
  // nothing to the sum.
  battleUseItem(play.held('血肉树心').id);
  expect(play.data.hp).toBe(53);
  battleEnd();
  // After the battle the potion gives its full 20: 53 + 20 = 73.
  play.use('微效治疗药剂');
  expect(play.data.hp).toBe(73);
});

test.each<[string, (play: Play) => void]>([
  ['连续攻击', () => callAutoBattle('hand')],
  ['自动攻击', (play) => play.tap('auto')],
])('%s stops at a fifth of the health, before it costs the life', (name, begin) => {
  const { play } = duel({ me: { is: { hp: 999, maxHp: 999 } }, enemy: { is: { hp: 1e6, maxHp: 1e6 } } });
  // Without this setting a held tile doesn't repeat its blow.
  play.conf.keepAtk = true;
  begin(play);
  play.wait(10_000);
  expect(play.battleLog[0]).toBe(`少于20%血量停止${name}`);
  // A fifth of 999 is just under 200, and a blow of the wolf takes 12 at most, so a stop in time
  // leaves well over 180.
  expect(play.data.hp).toBeGreaterThan(180);
});

test('the lift of a finger is a tap, unless the tile that it held has struck by itself or was refused', () => {
  const enemy = { is: { hp: 1e6, maxHp: 1e6, seePlayer: true } };
  const { play } = duel({ me: { is: { hp: 999, maxHp: 999 } }, enemy });
  Object.assign(play.conf, { keepAtk: true, runConfirm: true });
  // Holds a tile for so many milliseconds and lifts the finger. letGo tells whether the lift
  // should still count as a tap.
  const isTapAfter = (tile: string, ms: number) => {
    callAutoBattle(tile);
    play.wait(ms);
    return letGo();
  };
  // After a tenth of a second nothing has struck yet, so the lift has to do it.
  expect(isTapAfter('hand', 100)).toBe(true);
  // The held tile asks before it runs, and the no is its outcome. If the lift counted as a tap,
  // the player would be asked a second time.
  play.answer(false);
  expect(isTapAfter('run', 500)).toBe(false);
  expect(play.asked).toHaveLength(1);
  // By then the tile has struck by itself. The long hold also brings the player down to the fifth
  // of his health at which repeating ends, which the last expectation relies on.
  expect(isTapAfter('hand', 10_000)).toBe(false);
  // In danger a tile repeats nothing, but a tap still strikes.
  expect(isTapAfter('hand', 500)).toBe(true);
});

test('a held tile strikes on until it is let go, used up or sealed, if the player wants that', () => {
  const name = '技能石：重击';
  const { play } = duel({
    bag: { [name]: 1 },
    me: { is: { hp: 1e6, maxHp: 1e6 } },
    enemy: { is: { hp: 1e6, maxHp: 1e6 } },
  });
  const stone = play.held(name);
  // Enough for two blows, fewer than the time of a hold would allow.
  stone.endurance = 2;
  // Counts the player's blows while a tile is held for 400 ms and in the second after it. The log
  // is emptied first, and the later second would reveal blows that go on after the finger is gone.
  const hold = (tile: string) => {
    session.battleLog = [];
    callAutoBattle(tile);
    play.wait(400);
    letGo();
    play.wait(1000);
    return play.battleLog.filter((line) => line.startsWith('你使用')).length;
  };
  // With the setting off, holding strikes no blow at all.
  expect(hold('hand')).toBe(0);
  play.conf.keepAtk = true;
  // In the same time the hand strikes three times and the stone twice, until its endurance is used
  // up. The tile for automatic attack doesn't start by being held.
  expect(['hand', stone.id, 'auto'].map(hold)).toEqual([3, 2, 0]);
  // The first stone is used up, so the sealed player needs a new one; otherwise the count of 0
  // would say nothing about the seal.
  addItem(name);
  addStatus(play.data, getStatus('封印', { num: 9 }));
  expect(hold(play.held(name).id)).toBe(0);
});

/** A player with 灵魂威慑 who can just beat a wolf. */
function withAwe() {
  // The weapon is put into the record directly and the armour stays in the bag, for the cases that
  // want to wear it.
  const play = newGame({ bag: { 灵魂威慑: 1, 草甲: 1 } });
  monsterSkillMapping.delete('狼');
  // Changes the table, from which startBattle makes its wolf, since no ready-made enemy is handed
  // over here.
  Object.assign(monsterCfgs.row('狼'), { hp: 20, atk: 100, def: 100 });
  const weapon = Object.assign(play.held('灵魂威慑'), { atk: 5 });
  // Both values sit exactly on their limit. The wolf's highest roll is 100 * 1.2 = 120, just held
  // by the defence. The player's is 85 * 1.2 = 102, or 2 points through a defence of 100; one
  // point of attack less would leave 0.8.
  Object.assign(play.data, { weapon, atk: 80, def: 120 });
  return play;
}

// Columns: the rest of the title, whether the wolf falls at once, what is changed before the
// start, and how the start differs from an attack by the player. Each of the refusals changes one
// thing in a setup that would otherwise win.
test.each<[string, boolean, (play: Play) => void, Partial<BattleStart>?]>([
  ['wins at once against the weak', true, () => {}],
  [
    'wins for good, however late',
    true,
    ({ data }) => Object.assign(data, { order: 101, atk: 1e9, def: 1e9 }),
  ],
  ['but not for whoever was attacked', false, () => {}, { isPlayerFirst: false }],
  ['but not where a fight was asked for', false, () => {}, { mustAtk: true }],
  ['but not against those who are beyond it', false, () => (monsterCfgs.row('狼').noOneKill = true)],
  ['but not against the gatekeeper on the exit', false, ({ data }) => (data.nextPoint = data.location)],
  ['but not against whoever could hurt him', false, ({ data }) => data.def--],
  ['but not against whom he could not hurt', false, ({ data }) => data.atk--],
])('the deterrent of souls %s', (_what, wins, changes, how) => {
  const play = withAwe();
  changes(play);
  // The row's own way of starting comes last, so it can take the first move away from the player.
  startBattle('狼', { isPlayerFirst: true, ...how });
  // A win at once is over before startBattle returns, so there is no battle left.
  expect(inBattle()).toBe(!wins);
});

// The wolf's 20 hit points fall in ten blows of 2, and it would answer nine of them. So 30 - 9 =
// 21 endurance is left, and armour with 9 breaks at the last answer, before the tenth blow.
test.each([
  ['costs the armour what the fight would have', { endurance: 30 }, { wins: true, left: 21 }],
  ['spares armour that never wears', { endurance: 30, noWear: true }, { wins: true, left: 30 }],
  ['fails where the armour breaks first', { endurance: 9 }, { wins: false, left: 0 }],
])('the deterrent of souls %s', (_what, is, { wins, left }) => {
  const play = withAwe();
  const armor = Object.assign(play.equip('草甲'), is);
  // Putting on the armour changes the defence, and the cases need it back on the limit of 120.
  play.data.def = 120;
  // Each blow would do 1.2 * (80 + 5) - 100 = 2 points.
  play.draw(...Array(20).fill(top));
  startBattle('狼', { isPlayerFirst: true });
  // The third value tells whether the armour is still worn; broken armour leaves the record.
  expect([inBattle(), armor.endurance, play.data.armor !== null]).toEqual([!wins, left, wins]);
});

test('a dragon wins at once, and for good, where it attacks the weak, unless a fight was asked for', () => {
  // So late each enemy that falls in a fight takes another form.
  newGame({ race: '巨龙', is: { atk: 1e9, def: 1e9, order: 101 } });
  const wins = (how: Partial<BattleStart>) => {
    startBattle('狼', how);
    const isOver = !inBattle();
    // Ends a fight that did begin, so that the next call starts from peace.
    battleEnd();
    return isOver;
  };
  expect(wins({ isPlayerFirst: true })).toBe(true);
  expect(wins({ isPlayerFirst: true, mustAtk: true })).toBe(false);
  // Without the first move it is the wolf that attacks, and the dragon has to fight.
  expect(wins({})).toBe(false);
});

test('who always strikes first does so, whoever began', () => {
  const play = newGame({ is: { hp: 1e6, maxHp: 1e6 } });
  play.fight('财阀哥布林');
  // The player has not acted yet, so the missing hit points come from the goblin's first strike.
  expect(play.data.hp).toBeLessThan(1e6);
});

test('the necklace of teeth warns of three ambushes in ten', () => {
  // The wolf's strike would cost hit points before the player's first tap. Full health after the
  // start thus means that the warning came in time.
  const strikesFirst = (roll: number) => {
    const play = newGame();
    monsterSkillMapping.delete('狼');
    wearAmulet(play, '牙齿项链');
    // The wolf neither comes distorted nor mutates.
    play.deal(100, 100, roll);
    startBattle('狼');
    return play.data.hp === play.data.maxHp;
  };
  // The two sides of the limit: 30 is among the three in ten, 31 is not.
  expect([30, 31].map(strikesFirst)).toEqual([true, false]);
});

test('the gatekeeper opens the way where it stands, and nobody else does', () => {
  const play = newGame();
  const { data } = play;
  Object.assign(data.world, { worldBoss: '巨鼠' });
  const beat = (name: string) => {
    // One hit point left, so the next blow decides.
    play.fight(name).hp = 1;
    // Set anew in each fight, because the end of a battle gives back the values from before it.
    data.atk = 1000;
    play.hit();
    return data.world.pass;
  };
  // The exit is elsewhere at first, so beating the right monster is not enough.
  data.nextPoint = [5, 5];
  expect(beat('巨鼠')).toBe(false);
  data.nextPoint = data.location;
  expect(beat('狼')).toBe(false);
  // The case that opens the way comes last: once pass is true, a later look could no longer show a
  // refusal.
  expect(beat('巨鼠')).toBe(true);
});

test('a warning comes before the last boss, whose death brings wrath upon the world', () => {
  const play = newGame({ is: { atk: 1000 } });
  // The boss is named both in the list of maps and in the world the player is in.
  play.data.maps = [{ ...play.data.maps[0], endBoss: '狼' }];
  play.data.world.endBoss = '狼';
  play.fight('狼').hp = 1;
  // The warning is there as soon as the fight has begun, before the first blow.
  expect(session.alertText).toContain('请确定好现在是否要和生命之神战斗');
  play.hit();
  expect([play.data.passAll, terrainHere()]).toEqual([true, '破碎']);
});

test('a dying enemy may take another form from the second playthrough on, the likelier the later', () => {
  const { play } = duel({ me: { is: { def: 1e6 } } });
  // Kills a wolf of level 90 with one blow and tells whether the fight goes on, which means that
  // it has risen in another form. The roll of 1 to 100 is dealt for just that chance.
  const risesAt = (roll: number, order: number, level = 1) => {
    // Comes before the new order and level: ending a battle restores the level from before it,
    // which would undo them. It also clears away a wolf that has risen.
    battleEnd();
    Object.assign(play.data, { order, level });
    play.fight('狼', { hp: 1, def: 0, level: 90 });
    play.draw(mid);
    play.deal(roll);
    play.hit();
    return inBattle();
  };
  expect(risesAt(1, 1)).toBe(false);
  // The chance is the playthrough less one, in percent: in the second a 1 succeeds and a 2 does
  // not, and in the fiftieth a 49 still does.
  expect([risesAt(1, 2), risesAt(2, 2), risesAt(49, 50)]).toEqual([true, false, true]);
  // A player ten levels above the wolf can still see it rise; with eleven he can't.
  expect([risesAt(1, 2, 100), risesAt(1, 2, 101)]).toEqual([true, false]);
  // The seal prevents even the roll that succeeded before.
  addItem('旧印');
  expect(risesAt(1, 2)).toBe(false);
});

test('the first kill of a myth gives a curse, unless life is hard anyway', () => {
  const curses = (scene: Parameters<typeof newGame>[0]) => {
    const play = newGame({ ...scene, is: { atk: 1e9 } });
    // Two kills, of which the second must not add another curse.
    for (let kill = 0; kill < 2; kill++) {
      play.fight('扭曲邪物').hp = 1;
      play.hit();
    }
    return getNumByBag('神话诅咒');
  };
  expect(curses({})).toBe(1);
  const hard = [{ diff: '硬核难度' }, { diff: '扩展难度' }, { race: '墨岩翁' }] as const;
  expect(hard.map(curses)).toEqual([0, 0, 0]);
});

test('a myth that roams the world is gone for a while once it is beaten, and no other with it', () => {
  const play = newGame({ is: { atk: 1e9 } });
  const { location } = play.data;
  // Both stand on the player's cell, so that only the name tells which of them was beaten.
  const myths = ['巨神飞鱼', '扭曲邪物'].map((name) => ({ name, location, day: null, deathTime: null }));
  play.data.world.mythMonster = myths;
  play.fight('扭曲邪物').hp = 1;
  play.hit();
  // The time of death is the present time of the game in milliseconds; the other myth still has
  // none.
  expect(myths.map(({ deathTime }) => deathTime)).toEqual([null, play.data.date.getTime()]);
});

test('who beats the god of the mountains with his own hammer and heart unlocks the mountain giants', () => {
  const play = newGame({ level: 99, bag: { 山岭重锤: 1, 山脉之心: 1, 草甲: 1 }, is: { atk: 1e9 } });
  // Kills the god in one blow with gear of these levels and tells whether the race is there. The
  // same items are used again with new levels.
  const unlocks = (hammer: number, heart: number, name = '山脉之心') => {
    const weapon = Object.assign(play.held('山岭重锤'), { level: hammer });
    const armor = Object.assign(play.held(name), { level: heart });
    Object.assign(play.data, { weapon, armor });
    play.fight('山脉之神').hp = 1;
    play.hit();
    return play.conf.races.includes('山岭巨人');
  };
  // The hammer may be of level 30 at most and the heart of level 40. One call exceeds the first,
  // one the second, and one wears other armour. They come before the success, since an unlocked
  // race would stay unlocked.
  expect([unlocks(31, 40), unlocks(30, 41), unlocks(30, 40, '草甲')]).toEqual([false, false, false]);
  expect(unlocks(30, 40)).toBe(true);
});

test('who has mutated gives mutation points, who is distorted notes, and nobody drops a known plan', () => {
  const play = newGame({ is: { atk: 1e9, order: 21, forgeRecipes: ['石矛'], dungeon: ['黑暗丛林'] } });
  // Least and most are the same, so the number dropped isn't left to chance.
  const drop = (name: string) => ({ name, minNum: 2, maxNum: 2 });
  for (const variation of [true, false]) {
    const items = ['图纸：石矛', '位面坐标：黑暗丛林', '木材'].map(drop);
    play.fight('狼', { hp: 1, level: 40, tags: ['污染'], variation, distorted: true, items });
    play.hit();
  }
  expect(play.data.variationNum).toBe(4400 + 4000);
  // Two wolves with two pieces of wood each make 4, and one note comes from each of the distorted
  // two. The plan for the spear and the way to the known dungeon are missing, though both were on
  // the list.
  expect(play.data.getMonsterItemCount).toEqual({ 木材: 4, 旧日笔记: 2 });
});

test.each<[string, Partial<GameData>, Record<string, number>]>([
  ['as a rule', {}, { 木材: 1, 石头: 1 }],
  ['in a month of riches', inMonth('富有之月'), { 木材: 2, 石头: 1 }],
  ['in a month of poverty', inMonth('贫穷之月'), { 石头: 1 }],
  ['for the lucky', { luck: 2 }, { 木材: 2, 石头: 2 }],
  ['in a world that is almost real', { worldReallyNum: 99 }, { 木材: 1, 石头: 1 }],
  ['in a world that is real', { worldReallyNum: 100 }, { 铁矿: 1, 木材: 1, 石头: 1 }],
])('what monsters drop of their own, and of what all drop, %s', (_, is, drops) => {
  const play = newGame({ is: { atk: 1e9, ...is } });
  const one = (name: string) => ({ name, minNum: 1, maxNum: 1 });
  // Only 木材 stands in the wolf's row, so 石头, which is added for the fight, counts as what all
  // monsters drop. The month changes the first alone, luck both. The ore in reallyItems comes only
  // once the world is fully real.
  monsterCfgs.row('狼').items = [one('木材')];
  play.fight('狼', { hp: 1, items: ['木材', '石头'].map(one), reallyItems: [one('铁矿')] });
  play.hit();
  expect(play.data.getMonsterItemCount).toEqual(drops);
});

test.each([
  ['whom he attacked', true],
  ['who attacked him', false],
])('who kills a resident %s takes his purse, and loses twice the goodness gained from him', (_, first) => {
  const play = newGame({ is: { atk: 1e9, def: 1e9 } });
  // A resident whose task is over takes no part in the counting, unless the case gives him another
  // one.
  const resident = (own: Partial<Npc>): Npc => ({ ...createNewNpc('行人'), task: { over: true }, ...own });
  // A task to kill this very person, known by his id. Only the fields that matter here are given,
  // hence the cast.
  const toKill = ({ id, name, location }: Npc) =>
    ({ type: '刺杀', target: { id, name, location }, now: 0, geted: true, over: false }) as Npc['task'];
  const victim = resident({ gold: 77, items: { 木材: 3 }, evil: -5 });
  // Client and rival hang on each other in a chain: the task of the one names the victim, that of
  // the other names the client. The kill must move the first and leave the second alone.
  const client = resident({ task: toKill(victim) });
  const rival = resident({ task: toKill(client) });
  play.data.world.npcs = [client, rival, victim];
  // The id picks this person rather than just someone of his profession.
  startBattle(victim.profession, { isPlayerFirst: first, mustAtk: true, id: victim.id });
  play.data.battleMonster!.hp = 1;
  play.hit();
  expect(play.held('神恩口袋')).toMatchObject({ hasGold: 77, hasItems: { 木材: 3 } });
  // One for the murder.
  expect(play.data.evil).toBe(1 + 2 * 5);
  // The dead man leaves the world, the two others keep their order.
  expect(play.data.world.npcs).toEqual([client, rival]);
  expect([client.task, rival.task]).toMatchObject([{ now: 1 }, { now: 0 }]);
});

test('many kills at once bring what each of them would have brought', () => {
  const play = newGame();
  Object.assign(monsterCfgs.row('狼'), {
    items: [{ name: '木材', minNum: 2, maxNum: 2 }],
    exp: 10,
    level: 1,
  });
  const client = createNewNpc('猎人', { hasLoopTask: true });
  // Both wolves of the batch count for the task, which needs nine and so isn't finished by them.
  Object.assign(client.task, { type: '狩猎', target: '狼', need: 9 });
  play.data.world.npcs = [client];
  // Twice 10 experience and twice 2 pieces of wood.
  expect(batchKillMonster(['狼', '狼'])).toMatch(/^击杀了2个怪物，EXP\+20，获得：木材\*4/);
  expect(play.data.killedMonster).toEqual({ 狼: 2 });
  expect(client.task).toMatchObject({ now: 2 });
});

test('an item can be used as often as one battle allows, and waits for the next', () => {
  const { play } = duel({ bag: { 强效神性药剂: 3 } });
  // Looks through the tiles anew at each call, since whether the potion is offered changes during
  // the test.
  const tile = () => getTiles('物品').find(({ name }) => name === '强效神性药剂');
  const { id } = play.held('强效神性药剂');
  battleUseItem(id);
  expect(play.held('强效神性药剂').quantity).toBe(2);
  expect(tile()).toBeUndefined();
  // With this setting a used-up item stays in sight, which doesn't mean that it can be used again.
  play.conf.showUsed = true;
  expect(tile()).toBeDefined();
  const turns = play.battleLog.length;
  battleUseItem(id);
  // The refused second use costs neither a potion nor a turn: no line was added to the log.
  expect([play.held('强效神性药剂').quantity, play.battleLog.length]).toEqual([2, turns]);
  expect(play.floating).toContain('每场战斗只能使用一次');
  battleEnd();
  play.conf.showUsed = false;
  // A new fight starts the count afresh. The setting is off again, so the tile is there because
  // the potion can be used.
  play.fight('狼');
  expect(tile()).toBeDefined();
});

test('what cleanses is spent, and the enemy moves, also when there is nothing to get rid of', () => {
  const { play } = duel({ bag: { '技能石：洗涤': 2 }, me: { holds: [['极光'], ['恢复']] } });
  const before = play.battleLog.length;
  battleUseItem(play.held('技能石：洗涤').id);
  // Neither of the two statuses needs cleansing, yet one stone is gone and the turn went on.
  expect([getNumByBag('技能石：洗涤'), play.battleLog.length > before]).toEqual([1, true]);
  // Now there is something to remove, and the last stone takes it away.
  addStatus(play.data, getStatus('中毒', { num: 3 }));
  battleUseItem(play.held('技能石：洗涤').id);
  expect([getNumByBag('技能石：洗涤'), held(play.data)]).toEqual([0, expect.not.stringContaining('中毒')]);
});

test('explosions keep the fraction of their damage, of which the player sees two decimals', () => {
  const { data } = newGame({ is: { hp: 100, def: 3, reduceHart: 0.5 } });
  // Half of 7 is 3.5, less the defence of 3 makes 0.5. Rounding would turn this into 0 or 1.
  expect([battleOtherAtk(7), data.hp]).toEqual([0.5, 99.5]);
  Object.assign(data, { def: 0, reduceHart: 0.1 });
  // Twice 0.9 from 99.5 makes 97.7. The sum in the record may be off by the tiny error of binary
  // fractions, which the text must not show.
  battleOtherAtk(1);
  battleOtherAtk(1);
  expect(formatNumber(data.hp)).toBe('97.7');
});

test('a stone that beats the enemy costs one use, though he rises again and strikes back', () => {
  const stone = '技能石：灵魂收割';
  const play = newGame({ race: '巫妖-死亡主宰', bag: { [stone]: 3 }, is: { soul: 9, def: 1e9 } });
  // noOneKill is switched off so that the stone can beat him at all, and without attack he can't
  // harm the player when he strikes back.
  const creator = play.fight('创世神', { hp: 100, maxHp: 100, atk: 0, noOneKill: false });
  battleUseItem(play.held(stone).id);
  // He did rise, as the log tells, and of the three stones two are left.
  expect([play.battleLog, getNumByBag(stone)]).toEqual([
    expect.arrayContaining(['创世神在一瞬间恢复了所有生命值']),
    2,
  ]);
  expect(creator.seePlayer).toBe(true);
});

test('an item says how much it heals or hurts, if that is a number of its own', () => {
  const bag = { '技能石：偷袭': 1, 火焰爆弹: 1, 微效治疗药剂: 1, 封魔卷轴: 1 };
  const play = newGame({ level: 99, bag });
  play.fight('狼');
  // The full list holds other tiles too, such as flight. Only those of the bag are compared.
  const notes = getTiles('全部').filter(({ name }) => name in bag);
  expect(notes.map(({ name, note }) => [name, note])).toEqual([
    ['技能石：偷袭', ''],
    ['火焰爆弹', 'atk：200'],
    ['微效治疗药剂', 'hp：20'],
    ['封魔卷轴', ''],
  ]);
});

test('an attack that the player has designed counts what its design names', () => {
  const name = '技能石：超脱攻击技能';
  const { play } = duel({ bag: { 石矛: 1, [name]: 1 }, enemy: { is: { def: 20 } } });
  play.data.weapon = Object.assign(play.held('石矛'), { atk: 7 });
  const strength = (design: Partial<CustomAttackSkill>) => {
    const cfg = { type: '攻击类', playerAtk: false, weaponAtk: false, rate: 1, ...design };
    // The design lies on the item, not in a table. It is replaced as a whole, so nothing of the
    // last design stays in force.
    play.held(name).cfg = cfg as CustomAttackSkill;
    return getTiles('技能').at(-1)?.note;
  };
  expect(strength({ playerAtk: true })).toBe('atk：10');
  expect(strength({ weaponAtk: true })).toBe('atk：7');
  // (10 + 7) * 1.5 = 25.5, of which the tile shows the whole points.
  expect(strength({ playerAtk: true, weaponAtk: true, rate: 1.5 })).toBe('atk：25');
  expect(strength({ playerAtk: true, dd: true })).toBe('atk：30');
});

test('the tiles say what is left of what is worn, and offer no stones while the player is sealed', () => {
  const { play } = duel({ bag: { 草甲: 1, 石矛: 1, '技能石：重击': 1, 微效治疗药剂: 1 } });
  Object.assign(play.equip('草甲'), { endurance: 17, def: 5 });
  Object.assign(play.equip('石矛'), { endurance: 9, atk: 7 });
  // Set after the gear is on, so the shown values start from exactly 10.
  play.data.atk = 10;
  const shown = () => getTiles('全部').map(({ name, mark, note }) => [name, mark, note]);
  // The mark is the endurance that is left. The spear's tile adds 10 + 7 = 17.
  const worn = [
    ['草甲', '17', '防御力：5'],
    ['石矛', '9', 'atk：17'],
    ['逃跑', undefined, '成功率：100/100'],
  ];
  const potion = ['微效治疗药剂', '1', 'hp：20'];
  // The heavy blow counts 1.3 times the attack: 17 * 1.3 = 22.1, shown as 22.
  expect(shown()).toEqual([...worn, ['技能石：重击', '100', 'atk：22'], potion]);
  addStatus(play.data, getStatus('封印'));
  // The seal takes away the stone alone; gear, flight and potion stay.
  expect(shown()).toEqual([...worn, potion]);
});

test('no scroll leads away from an Old God without his seal, nor ever from the creator', () => {
  const { wolf } = duel({ bag: { 短程传送卷轴: 1, 微效治疗药剂: 1 }, enemy: { is: { tags: ['克系神'] } } });
  // Narrowed to the kind 'drug', to which both the scroll and the potion belong.
  const offered = () =>
    getTiles('物品')
      .filter(({ kind }) => kind === 'drug')
      .map(({ name }) => name);
  expect(offered()).toEqual(['微效治疗药剂']);
  addItem('旧印');
  expect(offered()).toContain('短程传送卷轴');
  // Renaming the enemy of the running fight is enough, since the tiles are worked out anew. The
  // seal is still in the bag and doesn't help here.
  wolf.name = '创世神';
  expect(offered()).not.toContain('短程传送卷轴');
});

test('food heals, is spent, and gives the enemy its turn', () => {
  const { play } = duel({ me: { is: { hp: 50 } }, bag: { 血肉树心: 1 } });
  // One draw, for the wolf's answer; eating takes none.
  play.draw(mid);
  battleUseItem(play.held('血肉树心').id);
  expect(play.battleLog.reverse()).toEqual([
    '使用了[血肉树心]，HP恢复30',
    '狼对你发起了攻击，造成10点伤害。',
  ]);
  expect(play.data.bag).toEqual([]);
});

test('a throw has no part in attack speed and life steal, and leaves the hand for good', () => {
  const { play, wolf } = duel({
    me: { is: { suck: 100, hp: 50, atkSpd: 9 } },
    enemy: { is: { hp: 500, maxHp: 500, def: 20 } },
    bag: { 火焰爆弹: 2 },
  });
  play.draw(mid, mid);
  throwAtk(play.held('火焰爆弹').id);
  // The bomb's own 200 less the defence of 20. The player's attack of 10 has no part in it.
  expect(play.battleLog.at(-1)).toBe('你使用[火焰爆弹]进行攻击，对狼造成180点伤害。');
  // In spite of an attack speed of 9 no stacks have gathered, and one of the two bombs is gone.
  expect([play.held('火焰爆弹').quantity, held(play.data)]).toEqual([1, '']);
  // A throw that can't get through the armour still costs the bomb.
  wolf.def = 1e6;
  throwAtk(play.held('火焰爆弹').id);
  expect(getNumByBag('火焰爆弹')).toBe(0);
  expect(wolf.hp).toBeLessThanOrEqual(320);
});

test('whoever runs before the enemy has moved gets away; afterwards it takes luck', () => {
  const { play } = duel();
  const before = play.data.date;
  // The worst roll there is. It doesn't matter as long as the enemy hasn't moved.
  play.deal(100);
  play.tap('run');
  expect(play.data.battleMonster).toBe(null);
  expect(getPassMin(before, play.data.date)).toBe(5);

  const wolf = play.fight('狼', { hp: 100, maxHp: 100, def: 0 });
  play.hit();
  // After the wolf has moved, 51 fails and is counted in runFail; the 50 below succeeds.
  play.deal(51);
  play.tap('run');
  expect(wolf.runFail).toBe(1);
  // The line before it is newer and belongs to the wolf, whose turn follows a failed flight.
  expect(play.battleLog[1]).toBe('逃跑失败。');
  play.deal(50);
  play.tap('run');
  expect(play.data.battleMonster).toBe(null);

  addItem('护身符：逃离');
  // Stands for an enemy that has already moved, without the need for a blow. A roll of 60 would
  // then fail without the amulet.
  play.fight('狼').seePlayer = true;
  play.deal(60);
  play.tap('run');
  expect(play.data.battleMonster).toBe(null);
});

test('who thinks better of giving up fights on', () => {
  const { play } = duel();
  // One no is queued, so the first call changes nothing. The second gets a yes and ends the game.
  play.answer(false);
  killPlayer();
  expect([play.data.hp, session.isDie]).toEqual([100, false]);
  killPlayer();
  expect(session.isDie).toBe(true);
});

test('who has lost all maximum sanity dies at the end of the turn', () => {
  // The wolf's defence can't be broken, so the turn runs to its end instead of ending with a win.
  const { play } = duel({ me: { is: { maxSan: 0 } }, enemy: { is: { def: 1e6 } } });
  play.hit();
  expect(session.isDie).toBe(true);
});

test('what a battle changed is given back when it ends, and lost hit points with it', () => {
  const { play } = duel({ bag: { 石矛: 1 }, me: { is: { maxHp: 1000, hp: 500, suck: 5 } } });
  // Stands for all that skills and statuses may do to the player within a fight; the values from
  // before it were those of duel.
  Object.assign(play.data, {
    atk: 999,
    def: 999,
    reduceHart: 0.5,
    suck: 60,
    maxHp: 990,
    maxHunger: 9,
    level: 9,
  });
  // Fits the level of 9 that holds during the fight. Afterwards the player is at level 1 again, so
  // the spear comes off.
  play.equip('石矛').level = 9;
  addStatus(play.data, getStatus('狂暴'));
  battleEnd();
  // The maximum had fallen from 1000 to 990. Its return also brings back those ten hit points: 500
  // + 10 = 510.
  expect(play.data).toMatchObject({
    atk: 10,
    def: 0,
    reduceHart: 0,
    suck: 5,
    maxHp: 1000,
    hp: 510,
    maxHunger: 100,
    level: 1,
    weapon: null,
    status: [],
  });
});

test('a battle that breaks off while it begins leaves nothing behind', () => {
  const play = newGame({ is: { atk: 100 } });
  // The potion raises the attack before the enemy is made, which fails.
  play.data.tempStatus = [{ name: '狂化', attr: {}, useMin: '1000-03-01 08:00', keepMin: 1440, text: '' }];
  addStatus(play.data, getStatus('狂化'));
  // Puts back whatever the status did, so that the 100 below is measured from a known value.
  play.data.atk = 100;
  // No monster has this name, so the start fails halfway.
  startBattle('没有这种怪物', { isPlayerFirst: true });
  // selfAttrs must be empty as well; values left there would pass for those of a fight still going
  // on.
  expect(play.data).toMatchObject({ atk: 100, selfAttrs: null, battleMonster: null, status: [] });
  expect(isOpen('battle')).toBe(false);
});

test('an enemy that never lets the player move has to, after 200 actions', () => {
  const { play, wolf } = duel({
    me: { is: { def: 100 }, holds: [['闷棍'], ['强酸', { keep: true, returnHarm: 1 }]] },
    enemy: { is: { hp: 1000, maxHp: 1000, def: 100 } },
  });
  // One tap sets off the whole chain: the player can't move, and the wolf acts again and again.
  play.hit();
  // No blow gets through on either side, so the damage counts the actions: 200 times one point
  // from the thorns, 1000 - 200 = 800.
  expect(wolf.hp).toBe(800);
});

test('add-ons hear of a battle in their order: its start, the tap, the lines, the win', () => {
  const heard: string[] = [];
  // Each list of handlers beside a handler that notes what it hears. They read play, which is
  // assigned further down; this works because none of them runs before the battle starts.
  const lists = [
    [onBattleStarted, (name: string) => heard.push(`start ${name} ${play.battleLog.length}`)],
    [onBattleButton, (id: string) => heard.push(`tap ${id}`)],
    [onBattleLogLine, (line: string) => heard.push(line)],
    [onBattleWon, (name?: string) => heard.push(`won ${name} ${play.data.battleMonster}`)],
  ] as [unknown[], unknown][];
  for (const [list, handler] of lists) list.push(handler);
  const play = newGame({ is: { atk: 1000, def: 1000 } });
  startBattle('狼');
  play.deal(50);
  play.hit();
  // The lists belong to the modules and outlive the test, so the handlers are taken out again.
  for (const [list, handler] of lists) list.splice(list.indexOf(handler), 1);
  // The wolf's first strike comes before the news of the start, which therefore finds one line in
  // the log. At the win the monster has already left the record.
  expect(heard).toEqual([
    '狼对你发起了攻击，无法击破你的防御。',
    'start 狼 1',
    'tap hand',
    expect.stringMatching(/^你使用\[空手\]进行攻击，对狼造成\d+点伤害。$/),
    'won 狼 null',
  ]);
});

/** Starts automatic fights with this choice, on a cell where a wolf and a rat live. */
function autoPlay(
  choice: AutoKillMonsterCfg,
  { bag, is }: { bag?: Duel['bag']; is?: Partial<GameData> } = {},
) {
  // So much food and water that neither ends the loop.
  const fed = { hunger: 1e6, water: 1e6, maxHunger: 1e6, maxWater: 1e6 };
  const strong = { atk: 1000, def: 1000, hp: 1000, maxHp: 1000, ...fed };
  // The case's own fields come last, so a single one can be made weak.
  const play = newGame({ bag, is: { ...strong, ...is }, here: ['狼', '巨鼠'] });
  startAutoKillMonster({ selectSkill: '普通攻击', ...choice });
  return play;
}

test('the loop fights on until a tap stops it', () => {
  // getCanRenderMonster reads the current game, and it is called before autoPlay makes its own.
  newGame();
  const play = autoPlay({ selectMonster: getCanRenderMonster() });
  // She lacks nothing, so the loop doesn't stop for her.
  takeCompanion(play);
  const count = () => Object.values(play.data.killedMonster).reduce((sum, kills) => sum + kills, 0);
  play.wait(3000);
  const killed = count();
  expect(killed).toBeGreaterThan(10);
  // The count of this run and that of the game agree, since the game had no kills before it.
  expect(session.autoKillMonsterCount).toEqual(play.data.killedMonster);
  // The loop looks at this flag. Afterwards neither kills nor the time of the game may go on.
  session.stopAutoKillMonster = true;
  const { date } = play.data;
  play.wait(3000);
  expect([count(), play.data.date]).toEqual([killed, date]);
});

test('the loop offers the monsters of this world, and what is of use in a fight', () => {
  const bag = { 石矛: 1, 木材: 1, '技能石：重击': 1, 微效治疗药剂: 1, '技能石：扎根': 1 };
  const play = newGame({ bag });
  // The bag keeps the order in which it was filled, so the stone is third and the potion fourth.
  const [, , stone, potion] = play.data.bag;
  // Spear, wood and the stone 扎根 are missing: they are not among the ways to fight.
  expect(getAttackModes()).toEqual(['普通攻击', '立即逃跑', stone.id, potion.id]);
  expect(getCanRenderMonster()).toContain('狼');
  // A world whose levels fit no common monster leaves the boss as the only choice.
  play.data.world.level = [500, 600];
  expect(getCanRenderMonster()).toEqual(['世界BOSS']);
});

test.each([
  ['人类', '你使用[空手]'],
  ['戏命师', '你试图闪避'],
])('the loop strikes with the chosen stone; while it is sealed, a %s does this: %s', (race, instead) => {
  const play = newGame({ race, bag: { '技能石：重击': 1 }, here: ['狼'] });
  startAutoKillMonster({ selectMonster: ['狼'], selectSkill: play.held('技能石：重击').id });
  // The wolf neither falls nor hurts, so the fight lasts through both looks.
  Object.assign(play.data.battleMonster!, { hp: 1e6, atk: 0 });
  // The lines of the next 50 ms alone, without those of earlier turns.
  const nextTurn = () => {
    session.battleLog = [];
    play.wait(50);
    return play.battleLog.join();
  };
  expect(nextTurn()).toContain('你使用[技能石：重击]');
  addStatus(play.data, getStatus('封印', { num: 9 }));
  expect(nextTurn()).toContain(instead);
});

test.each<[string, AutoKillMonsterCfg, Partial<GameData>]>([
  ['请选择怪物', {}, {}],
  ['请选择怪物', { selectMonster: ['山岭巨人'] }, {}],
  ['请选择攻击方式', { selectMonster: ['狼'], selectSkill: '' }, {}],
  ['请选择攻击方式', { selectMonster: ['狼'], selectSkill: 'an item that is gone' }, {}],
  [
    '因为生命值小于7%，或饥饿和水分小于20停止自动打怪',
    { selectMonster: ['狼'] },
    { hp: 69, dlcAutoKillMonsterHpPer: 0.07 },
  ],
  ['因为生命值小于20%，或饥饿和水分小于20停止自动打怪', { selectMonster: ['狼'] }, { water: 19 }],
  ['因为生命值小于20%，或饥饿和水分小于20停止自动打怪', { selectMonster: ['狼'] }, { hunger: 19 }],
  ['只选了世界BOSS，但是没有牵引卷轴了，停止自动打怪', { selectMonster: ['世界BOSS'] }, {}],
])('the loop stops: %s', (reason, choice, is) => {
  const play = autoPlay(choice, { is });
  // The reason is the only message, and it comes at once, without a wait. In the row with 7% the
  // player has 69 of 1000 hit points, one below the limit of 70.
  expect(play.floating).toEqual([reason]);
  expect(session.stopAutoKillMonster).toBe(true);
});

test.each<[string, (play: Play) => unknown]>([
  ['因为遇到了未选中自动打怪的怪物而停止自动打怪', (play) => play.fight('巨鼠')],
  [
    '因为旧日即将成形停止自动打怪',
    (play) => addStatus(play.fight('狼', { hp: 1e9 }), getStatus('制造旧日', { num: 8 })),
  ],
  ['因为武器耐久不足停止自动打怪', (play) => Object.assign(play.equip('石矛'), { endurance: 1 })],
  [
    '因为死亡停止自动打怪',
    ({ data }) => Object.assign(data, { atk: 0, def: -1e6, dlcAutoKillMonsterHpPer: 0 }),
  ],
  [
    '因为没有火把停止自动打怪',
    ({ data }) => Object.assign(data, { dlcKeepDark: true, darkTime: data.date.getTime(), def: 0 }),
  ],
  ['因为怪物扭曲停止自动打怪', ({ data }) => Object.assign(data, { atk: 1e9, def: 1e9, order: 101 })],
  [
    '因为缇雅快饿死了停止自动打怪',
    (play) => {
      takeCompanion(play, { hunger: 19 });
      // This switch lets the player risk his own hunger, not hers.
      play.data.hungerStopAutoKill = false;
    },
  ],
  ['因为缇雅快渴死了停止自动打怪', (play) => takeCompanion(play, { water: 19 })],
  ['因为缇雅快要离开你了停止自动打怪', (play) => takeCompanion(play, { friendliness: 4 })],
  [
    '因为载弹机器人随时可能爆炸停止自动打怪，请先卸弹',
    (play) => {
      play.equip('坐骑：伐木机器人').yzd = true;
    },
  ],
])('the loop ends in the middle: %s', (reason, happens) => {
  const play = autoPlay({ selectMonster: ['狼'] }, { bag: { 石矛: 1, '坐骑：伐木机器人': 1 } });
  // Lets the loop get going, so that the change meets it in the middle and not at its start.
  play.wait(50);
  happens(play);
  play.wait(1000);
  expect(play.log).toContain(reason);
  expect(session.stopAutoKillMonster).toBe(true);
});

test('a dim mind fights on until it grows dimmer, and no loop waits for a companion who is lost', () => {
  // An empty choice stops at once; the call is there to make a strong player with a sanity of 15,
  // below the usual limit of 20.
  const play = autoPlay({}, { is: { san: 15, maxSan: 80 } });
  takeCompanion(play, { hunger: 0, friendliness: 3 });
  // The real start, now that the companion is there.
  startAutoKillMonster({ selectMonster: getCanRenderMonster(), selectSkill: '普通攻击' });
  play.wait(3000);
  expect(session.stopAutoKillMonster).toBe(false);
  // One point less than at the start is what ends the loop, not the low value as such.
  play.data.san--;
  play.wait(1000);
  expect(play.log).toContain('因为理智小于20停止自动打怪');
});

test('the loop goes hungry rather than eat what may be the end', () => {
  const play = autoPlay(
    { selectMonster: ['狼'] },
    { bag: { 观音土: 9 }, is: { level: 90, hunger: 500, maxHp: 20, hp: 20 } },
  );
  // Chosen once the loop runs. With 20 hit points the food could be deadly, so the loop neither
  // eats it nor asks.
  play.data.autoKillMonsterCfg.selectHungerItem = play.held('观音土').id;
  play.wait(1000);
  expect([play.asked, play.held('观音土').quantity]).toEqual([[], 9]);
});

test('what comes to nothing is not tried again and again, and is told', () => {
  const act = (mode: string) => {
    const play = autoPlay({ selectMonster: ['狼'] }, { bag: { '技能石：恶兆之花': 9, 强效神性药剂: 9 } });
    play.wait(50);
    // An enemy that neither falls nor hurts, so nothing else can end the loop.
    play.fight('狼', { hp: 1e6, atk: 0, seePlayer: true });
    play.conf.runConfirm = true;
    // For flight, which asks here; the no makes it come to nothing.
    play.answer(false);
    // The choice is an item's id or, for flight, which is no item, the word itself.
    play.data.autoKillMonsterCfg.selectSkill = play.data.bag.find(({ name }) => name === mode)?.id ?? mode;
    play.wait(1000);
    expect(session.stopAutoKillMonster).toBe(true);
    expect(play.log).toContain('因为选中的攻击方式没有用出来停止自动打怪');
    return play;
  };
  expect(act('技能石：恶兆之花').held('技能石：恶兆之花').quantity).toBe(9);
  // The potion works once in a battle, so one is spent before the loop sees that the next comes to
  // nothing.
  expect(act('强效神性药剂').held('强效神性药剂').quantity).toBe(8);
  expect(act('立即逃跑').asked).toHaveLength(1);
});

test('the loop ends in silence, and spends nothing, when its stone is above the level of the player', () => {
  const name = '技能石：重击';
  const play = newGame({ bag: { [name]: 1 }, here: ['狼'] });
  startAutoKillMonster({ selectMonster: ['狼'], selectSkill: play.held(name).id });
  Object.assign(play.data.battleMonster!, { hp: 1e6, atk: 0 });
  // Raised during the fight: at its start the stone still fitted the level of 1, and the loop
  // accepted it.
  play.held(name).level = 2;
  play.wait(1000);
  expect([session.stopAutoKillMonster, inBattle(), play.held(name).quantity]).toEqual([true, true, 1]);
  // Unlike the other ends of the loop, this one leaves no reason in the log.
  expect(play.log.filter((line) => line.includes('停止'))).toEqual([]);
});

test('what fights by itself ends before a worn robot blows up its rider, who is asked before the next fight', () => {
  const warning = '坐骑：伐木机器人快要损坏了，它的自爆会炸死你';
  const play = newGame({ bag: { '坐骑：伐木机器人': 1 }, here: ['狼'], is: { hp: 2000, maxHp: 2000 } });
  play.equip('坐骑：伐木机器人').endurance = 6500;
  const strong = { hp: 1e6, maxHp: 1e6, atk: 200 };
  play.fight('狼', strong);
  play.tap('auto');
  play.wait(10_000);
  expect(play.battleLog[0]).toBe(warning);
  // Below a fifth of its durability, by one blow at most.
  expect(play.data.mount!.endurance).toBeLessThan(6000);
  expect(play.data.mount!.endurance).toBeGreaterThan(5700);
  battleEnd();
  play.answer(false);
  // The question carries the same warning, and the no means that there will be no fight.
  expect([mayFight('狼'), play.asked]).toEqual([false, [`${warning}，是否继续？`]]);
  startAutoKillMonster({ selectMonster: ['狼'], selectSkill: '普通攻击' });
  // The loop doesn't ask; it gives its reason and starts no battle.
  expect([inBattle(), play.log[0]]).toEqual([false, '因为坐骑快要损坏停止自动打怪']);
  // With 4000 hit points the player would outlive the explosion, so the number of questions stays
  // at one.
  play.data.hp = play.data.maxHp = 4000;
  expect([mayFight('狼'), play.asked.length]).toEqual([true, 1]);
});

test.each<[string, Partial<GameData>, string?]>([
  ['goes on under lightning that would take all hit points', { dlcDragonKnight: true, hp: 290 }],
  ['goes on in the dark while the next blow leaves some', { dlcKeepDark: true, hp: 301 }],
  ['ends in the dark before a deadly blow', { dlcKeepDark: true, hp: 300 }, '因为没有火把停止自动打怪'],
])('the loop %s', (_, is, reason) => {
  const play = autoPlay({ selectMonster: ['狼'] }, { is: { def: 0, ...is } });
  // The light ends at this moment, so whatever time passes from here on passes in the dark.
  play.data.darkTime = play.data.date.getTime();
  play.wait(50);
  // Where the loop goes on, no message has this ending, and find gives the undefined of a row
  // without a reason.
  expect(play.floating.find((text) => text.endsWith('停止自动打怪'))).toBe(reason);
});

test('who would not outlive his flight is asked before it', () => {
  const play = newGame({ here: ['狼'], is: { dlcKeepDark: true } });
  // The light went out two hours ago, given in milliseconds.
  play.data.darkTime = play.data.date.getTime() - 2 * 3_600_000;
  play.fight('狼', { atk: 0 });
  play.data.hp = 2;
  play.answer(false);
  play.tap('run');
  expect(play.asked).toEqual(['你的火把不足，逃跑将导致死亡，是否继续？']);
  expect(inBattle()).toBe(true);
  // With full health the flight is no longer deadly, so the same tap asks nothing and succeeds.
  play.data.hp = play.data.maxHp;
  play.tap('run');
  expect(play.asked).toHaveLength(1);
  expect(inBattle()).toBe(false);
});

test.each([
  ['人类', '捕捉缰绳'],
  ['人类', '封魔卷轴'],
  ['人类', '短程传送卷轴'],
  ['狐族', '技能石：吓唬'],
])('nor does a %s who ends the battle by %s die of it unasked', (race, name) => {
  const play = newGame({ race, bag: { [name]: 1 }, is: { dlcKeepDark: true } });
  play.data.darkTime = play.data.date.getTime() - 2 * 3_600_000;
  play.fight('狮鹫', { atk: 0, hp: 1, level: 1 });
  play.data.hp = 2;
  // The scroll first asks a question of its own, which gets a yes. The no is for the warning that
  // follows.
  play.answer(...(name === '短程传送卷轴' ? [true] : []), false);
  battleUseItem(play.held(name).id);
  play.wait(1000);
  expect(play.asked.at(-1)).toBe('你的火把不足，离开战斗将导致死亡，是否继续？');
  // The no leaves the battle, the hit points and the item as they were.
  expect([inBattle(), play.data.hp, play.held(name).quantity]).toEqual([true, 2, 1]);
  expect(play.data.overTask).not.toContain('210');
});

test('who was healthy when the fight began is asked before the blow whose victory he would not outlive', () => {
  const play = newGame({ is: { dlcKeepDark: true } });
  play.data.darkTime = play.data.date.getTime() - 2 * 3_600_000;
  play.fight('狼', { hp: 1e6, maxHp: 1e6, atk: 0 });
  // With full health there is nothing to ask.
  play.hit();
  expect(play.asked).toEqual([]);
  play.data.hp = 2;
  play.answer(false);
  const lines = play.battleLog.length;
  // The no comes before the blow: the log keeps its length.
  play.hit();
  expect(play.asked).toEqual(['你的火把不足，获胜后的20分钟将导致死亡，是否继续？']);
  expect(play.battleLog).toHaveLength(lines);
  // Asked a second time and answered with yes. The blow after it asks no more.
  play.hit();
  play.hit();
  play.conf.runConfirm = true;
  play.tap('run');
  // Two questions about the victory came before. Flight adds its usual one, without a further
  // warning of the dark.
  expect(play.asked.slice(2)).toEqual(['是否确定要逃跑？确定后本次战斗不再弹出该提示']);
});

test.each([
  ['has been asked whether he outlives it when he attacked', true, 0],
  ['was ambushed is asked at the first blow', false, 1],
])('who would not outlive his victory and %s', (_, isPlayerFirst, times) => {
  // With no food, no water and one hit point, the time that passes after a victory is deadly.
  const play = newGame({ bag: { 石矛: 1 }, is: { hp: 1, hunger: 0, water: 0, def: 1e9 } });
  play.equip('石矛');
  startBattle('狼', { isPlayerFirst });
  // startBattle is called directly, past the question that comes before an attack. So the attacker
  // hears nothing, while whoever was ambushed is asked here for the first time.
  play.hit();
  expect(play.asked).toHaveLength(times);
});

test.each([
  [50, true],
  [51, false],
])('who drops dead in %i minutes is stopped before a search and the fight after it: %s', (minutes, stops) => {
  const play = newGame({ race: '墨岩翁', is: { hunger: 999, water: 999 } });
  // He drops dead after 24 hours without sleep. The last sleep is moved so far back that just
  // these minutes are left.
  play.data.sleepTime = play.data.date.getTime() - (24 * 60 - minutes) * 60_000;
  // Lack of sleep alone wouldn't kill him.
  Object.assign(play.data, { hp: 1e6, maxHp: 1e6 });
  startAutoKillMonster({ selectMonster: ['狼'], selectSkill: '普通攻击' });
  expect(play.log.includes('因为你太久没有睡觉停止自动打怪')).toBe(stops);
});

test('the loop ends before a dying enemy could take the last sanity', () => {
  const act = (is: Partial<GameData>, bag = {}) => {
    const play = autoPlay({ selectMonster: ['狼'] }, { is: { san: 6, ...is }, bag });
    play.wait(1000);
    return play.log.includes('因为怪物扭曲时可能会耗尽你的理智停止自动打怪');
  };
  // A sanity of 6 could be lost whole, 7 would leave one point. The further calls take away the
  // danger itself: a player far above the wolf, the first playthrough, the charm, and a race that
  // is spared.
  expect(act({ order: 2 })).toBe(true);
  expect(act({ order: 2, san: 7 })).toBe(false);
  expect(act({ order: 2, level: 99 })).toBe(false);
  expect(act({})).toBe(false);
  expect(act({ order: 2 }, { '护身符：超越灵魂': 1 })).toBe(false);
  expect(act({ order: 2, race: createRace('污染者') })).toBe(false);
});

test('a charm asks nothing: it takes the levels, and what is above them comes off', () => {
  const play = newGame({ race: '魅魔', level: 300, here: ['狼'], bag: { '技能石：魅惑': 99, 石矛: 1 } });
  play.equip('石矛').level = 300;
  play.fight('狼');
  battleUseItem(play.held('技能石：魅惑').id);
  // Three levels are the price. The spear of level 300 is above the new 297 and comes off.
  expect(play.data).toMatchObject({ level: 297, weapon: null, blood: [{ name: '狼', num: 10 }] });
  startAutoKillMonster({ selectMonster: ['狼'], selectSkill: play.held('技能石：魅惑').id });
  play.wait(1000);
  // The loop has gone on charming by itself, and the questions stay at none.
  expect(play.data.blood[0].num).toBeGreaterThan(10);
  expect(play.asked).toEqual([]);
});

test('no charm raises the level, however weak the monster has stayed', () => {
  const play = newGame({ race: '魅魔', level: 270, bag: { '技能石：魅惑': 1 }, is: { order: 3 } });
  play.fight('无害小动物');
  battleUseItem(play.held('技能石：魅惑').id);
  // The level stays at 270 instead of rising, and the charm still has its effect.
  expect(play.data).toMatchObject({ level: 270, blood: [{ name: '无害小动物', num: 200 }] });
});

test.each([
  ['自动打怪', () => startAutoKillMonster({ selectMonster: ['米戈'], selectSkill: '普通攻击' })],
  ['自动攻击', (play: Play) => play.tap('auto')],
])('%s ends before 米戈 has made what could take all sanity at once', (_, act) => {
  const play = newGame({ terrain: '族地', here: ['米戈'], is: { hp: 1e6, maxHp: 1e6 } });
  // A range of levels in which 米戈 can be chosen for the loop.
  play.data.world.level = [1, 100];
  play.fight('米戈');
  const { san } = play.data;
  act(play);
  play.wait(5000);
  // Both ways stop at the same count of eight, while the sanity is still untouched.
  expect(getStatuNum(play.data.battleMonster!, '制造旧日')).toBe(8);
  expect([play.data.san, isOpen('stop-auto-battle'), session.stopAutoKillMonster]).toEqual([
    san,
    false,
    true,
  ]);
});

test('the loop asks a brain spider once whether it wants a body', () => {
  const play = newGame({ race: '操脑蛛', level: 9, here: ['狼'] });
  play.answer(false);
  startAutoKillMonster({ selectMonster: ['狼'], selectSkill: '普通攻击' });
  play.wait(1000);
  // The no holds for the wolves that follow: a second of fighting brings no second question.
  expect(play.asked).toEqual(['你是否要操纵狼？']);
});

test('each boss that is called costs a scroll, and a no costs none; the loop asks nothing', () => {
  // Nobody else dares to attack him.
  const play = autoPlay({}, { bag: { 牵引卷轴: 3 }, is: { level: 99 } });
  play.data.world.finalBoss = '狼';
  // One answer for each use of the scroll by hand.
  play.answer(false, true);
  play.use('牵引卷轴');
  expect(inBattle()).toBe(false);
  play.use('牵引卷轴');
  expect(play.data.battleMonster!.hp).toBe(play.data.battleMonster!.maxHp);
  // The boss leaves without being beaten, but his scroll stays spent: two of three are left.
  battleEnd();
  startAutoKillMonster({ selectMonster: ['世界BOSS'], selectSkill: '普通攻击' });
  play.wait(3000);
  // The two remaining scrolls bring two bosses, and then the loop runs out of them.
  expect(play.data.killedMonster).toEqual({ 狼: 2 });
  expect(play.log).toContain('只选了世界BOSS，但是没有牵引卷轴了，停止自动打怪');
  expect(play.asked).toHaveLength(2);
});

test('between battles the loop heals, eats and drinks no more than it needs', () => {
  const body = { hp: 650, maxHp: 1000, hunger: 45, maxHunger: 100, water: 40, maxWater: 100 };
  const play = newGame({ bag: { 中效治疗药剂: 9, 烤肉: 9, 水: 9 }, is: { atk: 1000, def: 1000, ...body } });
  // The bag is in the order of filling: potion, food, water.
  const [selectHpItem, selectHungerItem, selectWaterItem] = play.data.bag.map(({ id }) => id);
  const choice = { selectHpItem, selectHungerItem, selectWaterItem };
  startAutoKillMonster({ selectMonster: ['狼'], selectSkill: '普通攻击', ...choice });
  // Three potions of 100 bring 650 to 950. A fourth would go beyond the maximum of 1000 and is
  // saved. Three meals and six drinks are used in the same way.
  expect([play.data.hp, play.data.hunger, play.data.water]).toEqual([950, 88, 98]);
  expect(play.data.bag.map(({ quantity }) => quantity)).toEqual([6, 6, 3]);
});
