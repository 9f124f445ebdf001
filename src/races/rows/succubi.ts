/*
 * Defines the succubus races, which charm monsters and turn their essence into lasting attributes.
 * A successful charm records the monster in data.blood, lowers the player's level, ends the battle
 * and has the attributes worked out again. The same list then feeds the attribute hook, the check
 * for monsters that spare the player and the essence overview. Both the hook and the overview go
 * through getEssence, so the numbers shown match the numbers granted.
 */
import { battleEnd } from '../../battle/end';
import { battleWinMin } from '../../battle/win';
import { initAttr } from '../../character/attributes';
import { stone } from '../../core/builders';
import { randomNum } from '../../core/chance';
import { host } from '../../core/host';
import { addBattleLog, refuse, showText, winMsg } from '../../core/messages';
import { data, getMinLevel, inBattle } from '../../core/record';
import { session } from '../../core/session';
import { monsterCfgs } from '../../core/tables';
import { enemy } from '../../monsters/casting';
import type { MonsterCfg, MonsterType } from '../../monsters/types';
import { timeLapses } from '../../world/clock';
import type { RacePack } from '../pack';

const succubusSkills = { 查看气息: stone('纤维', 1000), 魅惑: stone('纤维', 1000) };

/**
 * For each race, the monster types it cannot charm and the message shown for them. The list
 * shrinks with each awakening.
 */
const tooStrong: Record<string, [MonsterType[], string]> = {
  魅魔: [['精英', '传说', '神话'], '只能对普通怪物使用'],
  '魅魔-首领': [['传说', '神话'], '只能对普通和精英怪物使用'],
  '魅魔-女王': [['神话'], '不能对神话怪物使用'],
};

/** Adds the essence of a monster: ten times as much for the first of its kind, and more in later playthroughs. */
function absorb(name: string): void {
  // In the first playthrough later is 0, so a monster starts at 10 and gains 1 each further time.
  // In the third, later is 2, which makes it 200 and then 20.
  const held = data.blood.find((entry) => entry.name === name);
  const later = data.order - 1;
  if (held) held.num += later ? later * 10 : 1;
  else data.blood.push({ name, num: later ? later * 100 : 10 });
}

/** Absorbs the enemy's essence, which costs levels and ends the battle. */
function charm(): true {
  // Name and level are taken before battleEnd, while there surely is an enemy. The cost is the
  // enemy's level counted from the lowest level of this playthrough: with a lowest level of 1, a
  // level 60 player who charms a level 40 monster drops by 40 to 20.
  const { name, level } = enemy();
  const lowest = getMinLevel();
  winMsg(`你吸收了${name}的精气`);
  absorb(name);
  // Of what never grows with the playthroughs it costs nothing: it would raise the level instead.
  data.level = Math.min(Math.max(data.level - (level - lowest + 1), lowest), data.level);
  // The level in selfAttrs is kept in step, and this has to happen before battleEnd.
  if (data.selfAttrs) data.selfAttrs.level = data.level;
  data.exp = 0;
  battleEnd();
  initAttr();
  // The battle's minutes pass a moment later, and the state is checked again then: no time passes
  // if another battle has begun or the player has died.
  host.later(() => {
    if (!inBattle() && !session.isDie) timeLapses(battleWinMin);
  }, 10);
  return true;
}

type Sum = Pick<MonsterCfg, 'atk' | 'def' | 'hp'>;

/**
 * Health counts a tenth as much as attack and defence. With num 10, a monster with 50 atk and 1000
 * hp gives 5 and 10. Fractions are cut off per monster, before anything is summed.
 */
const getEssence = ({ atk, def, hp }: Sum, num: number): Sum => ({
  atk: Math.trunc((atk * num) / 100),
  def: Math.trunc((def * num) / 100),
  hp: Math.trunc((hp * num) / 1000),
});

const tell = ({ atk, def, hp }: Sum) => `+${atk}攻击，+${def}防御，+${hp}HP`;

/** Lists the essence absorbed from each monster, and the monsters from which none was absorbed yet. */
function seeBlood(): true {
  // Monsters missing from the table right now are dropped first, since row is called for each name
  // that remains.
  const held = data.blood.filter(({ name }) => monsterCfgs.has(name));
  if (!held.length) {
    refuse('你没有吸收过精气');
    return true;
  }
  const total: Sum = { atk: 0, def: 0, hp: 0 };
  // The map also adds to total as it goes, so the lines must be built before the total is put into
  // the text.
  const lines = [...held]
    .sort((one, other) => monsterCfgs.place(one.name) - monsterCfgs.place(other.name))
    .map(({ name, num }) => {
      const gained = getEssence(monsterCfgs.row(name), num);
      for (const attr of ['atk', 'def', 'hp'] as const) total[attr] += gained[attr];
      return `${name}(${num}%)：${tell(gained)}`;
    });
  const rest = [...monsterCfgs]
    .filter(([name, { type }]) => type !== '神话' && !held.some((entry) => entry.name === name))
    .map(([name]) => `${name}：未吸收`);
  showText('查看气息', [`总加成：${tell(total)}`, ...lines, ...rest].join('\n'));
  return true;
}

export const succubi: RacePack = {
  races: {
    魅魔: {
      text: '武器和护甲只提供80%的防御力。敌人无法集中精神，伤害浮动变为80%~100%。击杀等级比自己高的怪物没有额外经验，击杀等级比自己低的怪物经验照常减少。\n可以魅惑生物并吸收它的精气，代价是等级降低，降低的数值等于它的等级（后续周目按它在1周目的等级），失去所有经验，并重新计算属性。被吸收过的生物不会再偷袭你。\n第一次吸收一种生物获得10%的精气，之后每次增加1%，没有上限；从2周目开始，这些百分比乘以(周目-1)*10。每1%精气提供该生物图鉴中1%的攻击力和防御力，以及0.1%的生命值。只在特定时间出现的生物（例如节日怪物），只有存在期间才有效。',
      skills: succubusSkills,
      get: '养成人物迎来幸福结局时解锁：好感度达到2000后交谈，会与创世神战斗，背包中带着灵魂布偶被创世神击杀即可触发。如果以前已经完成她的故事，并且她还在身边，进入游戏时解锁',
    },
    '魅魔-首领': {
      weightUp: 10,
      attrPoint: 2,
      godRace: '魅魔-女王',
      text: '魅魔一次觉醒种族，魅魔只有这一个一次觉醒种族。还可以吸收精英怪物的精气。',
      skills: succubusSkills,
    },
    '魅魔-女王': {
      weightUp: 10,
      attrPoint: 2,
      text: '魅魔-首领二次觉醒种族。可以使用吸收传说怪物的精气',
      skills: succubusSkills,
    },
  },
  hooks: {
    // One absorption is enough; the amount does not matter.
    isSparedBy: (monster) => data.blood.some(({ name }) => name === monster),
    defFactor: 0.8,
    suffers: [0.8, 1],
    // Adds on top of the current values, so it must run once after they have been set afresh, or
    // the essence would count twice. A monster that is absent from the table gives nothing, but
    // its entry stays and counts again when the monster returns.
    onInitAttr() {
      for (const { name, num } of data.blood) {
        const monster = monsterCfgs.get(name);
        if (!monster) continue;
        const { atk, def, hp } = getEssence(monster, num);
        data.atk += atk;
        data.def += def;
        data.maxHp += hp;
      }
    },
  },
  stones: {
    魅惑: {
      battleUse: true,
      gold: 0,
      text: '魅惑怪物并吸收它的精气，战斗直接结束。自己的等级降低，数值等于怪物的等级（后续周目按它在1周目的等级），经验清空。比怪物高11级时成功率为1%，每再高1级提高1%。不能在副本中使用。',
      // A race without an entry in tooStrong has no forbidden types. The chance is the level lead
      // minus 10: a lead of 11 gives 1, a lead of 30 gives 20. A failed attempt still returns
      // true, unlike a refusal, which hands back the result of refuse.
      func() {
        if (data.inDungeon) return refuse('不能在副本中使用');
        const [types, refusal] = tooStrong[data.race.name] ?? [[], ''];
        if (types.includes(enemy().type)) return refuse(refusal);
        const rate = data.level - enemy().level - 10;
        if (randomNum() <= rate) return charm();
        addBattleLog('吸收失败');
        return true;
      },
    },
    查看气息: {
      battleUse: true,
      canUse: true,
      gold: 0,
      text: '查看已吸收的精气和它们提供的属性。',
      func: seeBlood,
    },
  },
};
