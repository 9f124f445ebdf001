/*
 * Defines the poker races, which fight by playing cards of four suits with randomly drawn points.
 * The hand lives in the enemy's marks, next to the marks for the first refill and for a raised
 * defence, so it belongs to one fight and not to the player. Single suit skills pay through
 * playCard or their own checks and scale with the two king statuses; the combination pays for
 * several cards at once and runs the effects in suits, which ignore kings.
 */
import { battleAddHp } from '../../battle/damage';
import { enemyName, stopAutomation } from '../../battle/state';
import { hasStatus, removeStatus } from '../../battle/status';
import { stone } from '../../core/builders';
import { derangedArray, randomNum } from '../../core/chance';
import { host } from '../../core/host';
import { addBattleLog, refuse } from '../../core/messages';
import { data } from '../../core/record';
import type { ElementCfg } from '../../items/types';
import { enemy } from '../../monsters/casting';
import { gain, strike } from '../../skills/shared';
import type { RacePack } from '../pack';

const suitSkills = {
  黑桃: stone('纤维', 1000),
  红桃: stone('纤维', 1000),
  梅花: stone('纤维'),
  方片: stone('纤维', 1000),
};

const rangerSkills = { ...suitSkills, 重置: stone('纤维', 1000), 连击: stone('纤维', 1000) };

const rebelSkills = {
  ...suitSkills,
  重置: stone('纤维', 1000),
  红王: stone('纤维', 1000),
  黑王: stone('纤维', 1000),
};

/** Cards that a hand holds. */
const fullHand = 8;

/** Shield for each point that 黑桃 would add to the defence, if it has raised that already in this battle. */
const shieldRate = 10;

/**
 * Reads 0 when there is no fight or no card has been dealt, so notes and checks can call it at any
 * time. setHand, in contrast, needs an enemy.
 */
const getHand = () => data.battleMonster?.marks.poker || 0;

/**
 * Caps the hand at the top only. Callers check that they hold enough cards before they subtract,
 * which keeps the count from going below 0.
 */
function setHand(cards: number): void {
  enemy().marks.poker = Math.min(cards, fullHand);
}

const draw = () => randomNum(1, 10);

/** The factor for a card's effect: the king of its own colour doubles it, the other king alone halves it. */
function underKing(own: '红王' | '黑王', other: '红王' | '黑王'): number {
  // The own king is tested first, so a player with both kings gets 2 for both colours. 全王 is built
  // on this order.
  if (hasStatus(data, own)) return 2;
  return hasStatus(data, other) ? 0.5 : 1;
}

const red = () => underKing('红王', '黑王');

const black = () => underKing('黑王', '红王');

const lackCards = () => refuse('你的牌不足');

/** Plays a card. Asks before the last one, since 方片 could refill the hand with it. */
function playCard(suit: string): boolean {
  const hand = getHand();
  if (hand <= 0) return lackCards();
  if (hand === 1 && !host.confirm(`你只剩最后一张牌了，确认使用${suit}而不是方片吗？`)) {
    // Saying no keeps the card and also halts automatic fighting, which would otherwise run into
    // the same question again.
    stopAutomation('剩余最后一张牌时停止自动打怪');
    return false;
  }
  setHand(hand - 1);
  return true;
}

/**
 * At level 25 the factor is 2 + 1 = 3, so a draw of 4 gives 12. The card is drawn in here, which
 * is why 黑桃 in a combination ignores the points it is handed.
 */
const getDefence = () => (Math.trunc(data.level / 10) + 1) * draw();

/**
 * Only the level part is rounded down: at level 25 with 3 points, 37 is added to the strike.
 */
const getHealing = (points: number) => strike() + Math.trunc((data.level / 2) * points);

/** What each suit does in a combination, where kings have no effect. */
const suits: Record<string, (points: number) => string> = {
  红桃: (points) => `恢复了${battleAddHp(data, getHealing(points))}血量`,
  黑桃: () => {
    const num = getDefence();
    // Defence rises through this entry once per enemy. When ht is set, by an earlier combination
    // or by the 黑桃 skill, the draw becomes shield instead: 12 gives 120.
    if (enemy().marks.ht) {
      data.shield += num * shieldRate;
      return `获得了${num * shieldRate}护盾`;
    }
    enemy().marks.ht = 1;
    data.def += num;
    return `增加了${num}防御`;
  },
  梅花: (points) => {
    const harm = strike() + data.level * points;
    // Takes HP off directly, so no attack follows that could end the fight; 连击 has to look at the
    // enemy's HP itself.
    enemy().hp -= harm;
    return `对${enemyName()}造成${harm}点伤害`;
  },
  方片: (points) => {
    setHand(getHand() + points);
    return `获得了${points}张牌`;
  },
};

/** Refills the hand if the enemy isn't hurt yet. */
function crown(): void {
  // Any damage already dealt rules out the refill, but the king's status is still gained.
  if (enemy().hp !== enemy().maxHp) return;
  setHand(fullHand);
  addBattleLog(`你的牌补满了${fullHand}张`);
}

/**
 * Builds one king skill. The refusal comes first, so repeating a king can't refill the hand, and
 * the other king is removed before the new one is gained, since holding both would double
 * everything.
 */
const king = (own: '红王' | '黑王', other: '红王' | '黑王', text: string): Partial<ElementCfg> => ({
  battleUse: true,
  text: `${text}，直到战斗结束。怪物满血时使用，补满手牌。`,
  func() {
    if (hasStatus(data, own)) return refuse(`你已经是${own}状态了`);
    crown();
    removeStatus(data, other);
    gain(own, { keep: true });
    return true;
  },
});

export const pokerMen: RacePack = {
  races: {
    扑克人: {
      text: '用四种花色战斗：方片抽牌，梅花攻击，黑桃防御，红桃治疗，点数全凭手气。它曾是最强的初始种族，削弱之后，也许仍然是。',
      initItems: [
        { name: '技能石：黑桃', num: 1000 },
        { name: '技能石：红桃', num: 1000 },
        { name: '技能石：梅花', num: 1 },
        { name: '技能石：方片', num: 1000 },
      ],
      skills: suitSkills,
    },
    '扑克人-游侠': {
      attrPoint: 2,
      godRace: '扑克人-剑神',
      text: '扑克人一次觉醒种族，擅长连击：一次最多打出4张牌，花色各不相同。',
      skills: rangerSkills,
    },
    '扑克人-剑神': {
      attrPoint: 2,
      text: '扑克人-游侠二次觉醒种族，擅长爆发：“开天”用2张牌，点数相乘。',
      skills: { ...rangerSkills, 开天: stone('纤维') },
    },
    '扑克人-反王': {
      attrPoint: 2,
      godRace: '扑克人-全王',
      text: '扑克人一次觉醒种族，可以强化花色：红王强化红桃和方片，黑王强化黑桃和梅花，另一边减半。',
      skills: rebelSkills,
    },
    '扑克人-全王': {
      attrPoint: 2,
      text: '扑克人-反王二次觉醒种族，四种花色的效果全部翻倍。',
      skills: { ...rebelSkills, 全王: stone('纤维', 1000) },
    },
  },
  hooks: {
    battleNote: () => `[剩余牌数：${data.battleMonster?.marks.poker || 0}]`,
  },
  stones: {
    方片: {
      battleUse: true,
      text: `战斗中第一次使用时，手牌补满为${fullHand}张；之后消耗1张牌，抽取1~10张牌。手牌最多${fullHand}张。`,
      func() {
        const { marks } = enemy();
        if (getHand() >= fullHand) return refuse('你的牌已达上限');
        // The first use costs no card, even with an empty hand. Once noFirst is set, each use
        // needs a card.
        if (!marks.noFirst) {
          marks.noFirst = 1;
          setHand(fullHand);
          addBattleLog(`你使用了方片，你的牌补满为${fullHand}张了`);
          return true;
        }
        if (getHand() <= 0) return lackCards();
        // Rounding can leave nothing: a draw of 1 under 黑王 alone gives 0 cards, while a draw of 5
        // gives 2. With a hand of 3 the latter ends at 4.
        const cards = Math.trunc(draw() * red());
        setHand(getHand() - 1 + cards);
        addBattleLog(`你使用了方片，获得了${cards}张牌`);
        return true;
      },
    },
    梅花: {
      text: '消耗1张牌，造成攻击力（包含武器）+等级*(1~10)的伤害。',
      // The king scales the level part alone: level 30, a draw of 4 and 黑王 add 240 to an unchanged
      // strike. Each call draws again, so two calls can differ.
      myAtk: () => strike() + Math.trunc(data.level * draw() * black()),
      preFunc: () => playCard('梅花'),
    },
    黑桃: {
      battleUse: true,
      battleCanUseNum: 1,
      text: '消耗1张牌，防御力提高(等级/10+1)*(1~10)，持续到战斗结束。每场战斗只能使用一次。',
      func() {
        if (!playCard('黑桃')) return false;
        // Tells a later 连击 that defence has been raised, so its 黑桃 gives shield.
        enemy().marks.ht = 1;
        const num = Math.trunc(getDefence() * black());
        data.def += num;
        addBattleLog(`你使用了黑桃，增加了${num}防御`);
        return true;
      },
    },
    红桃: {
      battleUse: true,
      text: '消耗1张牌，恢复攻击力（包含武器）+等级/2*(1~10)的生命值。',
      func() {
        if (!playCard('红桃')) return false;
        // Unlike with 梅花, the king scales the whole amount here, strike included.
        const healed = battleAddHp(data, Math.trunc(getHealing(draw()) * red()));
        addBattleLog(`你使用了红桃，恢复了${healed}血量`);
        return true;
      },
    },
    重置: {
      battleUse: true,
      battleCanUseNum: 2,
      text: '补满手牌。每场战斗只能使用两次。',
      func() {
        // Uses up the free first refill too, so the next 方片 costs a card.
        enemy().marks.noFirst = 1;
        setHand(fullHand);
        addBattleLog(`你使用了重置，你的牌补满了${fullHand}张`);
        return true;
      },
    },
    连击: {
      battleUse: true,
      text: '抽取1~10点，打出10/点数张牌，最多4张，每张随机触发一种不同的花色，效果按点数*张数计算，黑桃另抽点数。不受红王和黑王影响。',
      func() {
        const hand = getHand();
        if (hand <= 0) return lackCards();
        const drawn = draw();
        // Low draws play more cards: 1 and 2 reach the cap of 4, 3 plays three, 4 and 5 play two,
        // higher ones a single card. The hand limits it further, so a draw of 1 with two cards
        // left plays two.
        const cards = Math.min(Math.trunc(10 / drawn), 4, hand);
        // Paid before the effects run, so that 方片 adds to what is left. From 8 cards, a draw of 3
        // leaves 5, and 方片 then adds 9 points and fills the hand to 8 again.
        setHand(hand - cards);
        const played = derangedArray(['红桃', '黑桃', '梅花', '方片']).slice(0, cards);
        // The mapping itself carries out the effects, one after another in shuffled order. Each
        // gets drawn * cards, so a draw of 3 with three cards gives 9 points.
        const done = played.map((suit) => `你触发了${suit}，${suits[suit](drawn * cards)}，`);
        addBattleLog(`你抽出了${drawn}点，你消耗了${cards}张牌，${done.join('')}漂亮的${cards}连击`);
        return enemy().hp <= 0 ? 'win' : true;
      },
    },
    开天: {
      noSuck: true,
      text: '消耗2张牌，造成攻击力（包含武器）+等级*(1~10)*(1~10)的伤害。不可吸血。',
      // Two separate draws are multiplied: 3 and 7 at level 20 add 420 before the king's factor.
      myAtk: () => strike() + Math.trunc(data.level * draw() * draw() * black()),
      preFunc() {
        const hand = getHand();
        if (hand < 2) return lackCards();
        setHand(hand - 2);
        return true;
      },
    },
    红王: king('红王', '黑王', '红桃和方片效果翻倍，黑桃、梅花和开天效果减半'),
    黑王: king('黑王', '红王', '黑桃、梅花和开天效果翻倍，红桃和方片效果减半'),
    全王: {
      battleUse: true,
      text: '所有花色效果翻倍，直到战斗结束。怪物满血时使用，补满手牌。',
      func() {
        // Refuses only when both kings are present, so a player with one of them can still move up
        // to both. Nothing is removed here, unlike in king.
        if (hasStatus(data, '红王') && hasStatus(data, '黑王')) return refuse('你已经是全王状态了');
        crown();
        gain('红王', { keep: true });
        gain('黑王', { keep: true });
        return true;
      },
    },
  },
  statuses: {
    红王: { type: 'buff', canAddNum: true, text: '红桃和方片效果翻倍，黑桃和梅花效果减半' },
    黑王: { type: 'buff', canAddNum: true, text: '黑桃和梅花效果翻倍，红桃和方片效果减半' },
  },
};
