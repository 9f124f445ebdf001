import { expect, test } from 'vitest';
import { addStatus, getStatus } from '../src/battle/status';
import type { StatusEntry } from '../src/battle/types';
import type { GameData } from '../src/core/record';
import { monsterSkillMapping } from '../src/core/tables';
import type { BattleMonster } from '../src/monsters/types';
import { newGame } from './game';

interface Side<Fields> {
  is?: Partial<Fields>;
  holds?: [string, Partial<StatusEntry>?][];
}

interface Duel {
  race?: string;
  bag?: Record<string, number>;
  me?: Side<GameData>;
  enemy?: Side<BattleMonster>;
}

type Play = ReturnType<typeof newGame>;

/** A wolf without skills of its own, and the player; whatever the case doesn't say is plain. */
function duel({ race, bag, me = {}, enemy = {} }: Duel = {}) {
  const play = newGame({ race, bag });
  monsterSkillMapping.delete('狼');
  Object.assign(play.data, { atk: 10, def: 0, hp: 100, maxHp: 100, ...me.is });
  const wolf = play.fight('狼');
  Object.assign(wolf, { hp: 100, maxHp: 100, atk: 10, def: 0, ...enemy.is });
  for (const [name, own] of me.holds ?? []) addStatus(play.data, getStatus(name, own));
  for (const [name, own] of enemy.holds ?? []) addStatus(wolf, getStatus(name, own));
  return { play, wolf };
}

const held = ({ status }: { status: StatusEntry[] }) => status.map(({ name, num }) => `${name}${num}`).join();

/** Lowest, middle and highest of any range. */
const low = 0;
const mid = 0.5;
const top = 0.999;

interface Replay extends Duel {
  /** Every draw of chance, in its order. */
  draws: number[];
  act?: (play: Play) => void;
  /** The battle log, the oldest line first. */
  log: string[];
  /** Hit points afterwards: mine, the enemy's. */
  hp: [number, number];
  /** Statuses afterwards: mine, the enemy's. */
  status?: [string, string];
}

const hit = (play: Play) => play.hit();
const hits = (times: number) => (play: Play) => {
  for (let i = 0; i < times; i++) play.hit();
};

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
  'healing cuts count once, the strongest, and are reported as they heal': {
    me: { is: { hp: 50, suck: 100 }, holds: [['放血'], ['灾难']] },
    draws: [mid, mid],
    log: ['你使用[空手]进行攻击，对狼造成10点伤害。你吸取了2HP。', '狼对你发起了攻击，造成10点伤害。'],
    hp: [42, 90],
    status: ['放血2,灾难1', ''],
  },
  'thorns hurt whoever misses, too': {
    me: { holds: [['丢失目标']] },
    enemy: { holds: [['铁木树人', { returnHarm: 15 }]] },
    draws: [0.98, mid],
    log: ['你没有击中狼。', '狼的铁木树人状态让你受到15点伤害。', '狼对你发起了攻击，造成10点伤害。'],
    hp: [75, 100],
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
  'a dodge lasts for one blow': {
    draws: [0.285],
    act: (play) => play.tap('dodge'),
    log: ['你试图闪避', '狼没有击中你。'],
    hp: [100, 100],
    status: ['', ''],
  },
};

test.each(Object.entries(replays))('%s', (_name, replay) => {
  const { play, wolf } = duel(replay);
  play.draw(...replay.draws);
  (replay.act ?? hit)(play);
  expect(play.battleLog.reverse()).toEqual(replay.log);
  expect([play.data.hp, wolf.hp]).toEqual(replay.hp);
  if (replay.status) expect([held(play.data), held(wolf)]).toEqual(replay.status);
  expect(play.undrawn).toBe(0);
});
