/*
 * Defines the races of two souls in one body, whose skills are paid for in sanity and mostly grow
 * stronger the more of it is missing. The record's soulName says who is in control, and several
 * skills check it or choose by it. Costs go through paySanity, which refuses, asks and only then
 * takes; the skills that burn everything make the same checks but set the sanity themselves.
 * Within a skill, the order of reading and changing sanity decides its strength.
 */
import { battleAddHp, getBaseAtk } from '../../battle/damage';
import { addStatus, getStatus, hasStatus, removeStatus } from '../../battle/status';
import { burning, spiked, stunned } from '../../battle/statusKinds';
import { couldMadden } from '../../battle/win';
import { addObjSan, reduceObjSan } from '../../character/vitals';
import { createRecipesCfg, stone } from '../../core/builders';
import { getRandom, randomNum } from '../../core/chance';
import { addBattleLog, agrees, refuse, winMsg } from '../../core/messages';
import { data, inBattle } from '../../core/record';
import { races } from '../../core/tables';
import { healAll, onceABattle } from '../../death/death';
import { report } from '../../items/effects';
import { getWeaponAtk } from '../../items/piece';
import { afflict, gain, strike } from '../../skills/shared';
import { checkRaceOnceAwaken } from '../awakening';
import type { RacePack } from '../pack';

/**
 * Shared by both lovers' forms; the second differs by its outlives function, not by its skills.
 */
const loversSkills = { 风月情浓: stone('纤维', 1000), 死生契阔: stone('纤维') };

/** The sanity that is missing. */
const getGap = () => data.maxSan - data.san;

/**
 * The comparison is strict, so a payment leaves something over: with 2 sanity, a price of 2 is
 * refused.
 */
function isSane(price: number): boolean {
  return data.san > price || refuse('你的理智不足');
}

/** Whether the player goes down to so much sanity: he is asked where the form of a dying enemy could take the rest. */
const keepsMind = (left: number): boolean =>
  !couldMadden(left) ||
  agrees('你会只剩很少的理智，怪物死亡时如果扭曲，你可能会陷入永恒的疯狂并死亡，是否继续？');

/**
 * Returns false with nothing taken if the player is short of sanity or declines the warning, so a
 * skill can stop right there.
 */
function paySanity(price: number): boolean {
  if (!isSane(price) || !keepsMind(data.san - price)) return false;
  reduceObjSan(price);
  return true;
}

/**
 * Picks a line of the soul in control now. The fallbacks turn a soul without lines into an empty
 * message.
 */
const sigh = () => addBattleLog(getRandom(races.row('断肠人').says?.[data.soulName] ?? []) ?? '');

export const twinSouls: RacePack = {
  races: {
    断肠人: {
      text: '泷与鸳自幼相识，约定共度一生。战乱之中，鸳替泷挡下一箭，死在他怀里。泷抱着她走进传说能令人还魂的深谷，三日三夜不曾合眼。第四日，谷中走出一个人，时而是泷，时而是鸳。他们终于再不分离，却也再不能相见。\n初始理智上限为99，缺少的这1点不算克苏鲁学识，也不会触动灵感。初始灵魂随机为泷或鸳。战斗中每次陷入疯狂，另一个灵魂就会接管身体，并获得不会消失的“心悸”状态。两个灵魂各有自己的技能。',
      skills: {
        悲怨: stone('纤维'),
        痴念: stone('纤维', 1000),
        癫狂: stone('纤维'),
        肝肠寸断: createRecipesCfg({ 天赋神晶: 1 }),
      },
      get: '使用“小型传送阵”在地图上传送时(星灵传送时不消耗小型传送阵，所以无法解锁)，有1%几率解锁断肠人',
      says: {
        泷: [
          '十年踪迹十年心，灯下无人问夜深。',
          '江水东流君不见，空留明月照孤舟。',
          '相思似草春还绿，一夜西风白了头。',
          '谷中三日无晨暮，怀里余温是旧盟。',
          '山盟犹在耳，人隔一身中。',
          '欲寄此情无雁过，满天风雪下关山。',
          '铜镜分明双影在，伸手只触一人寒。',
        ],
        鸳: [
          '妾身化作窗前月，夜夜随君过小楼。',
          '梧桐叶落秋声起，犹唤当年旧姓名。',
          '一箭穿心浑不悔，只悔未曾共白头。',
          '借君双眼看春色，春色如初不见君。',
          '来世若为同林鸟，莫教风雨各西东。',
          '红豆生来原是泪，年年滴在旧罗衣。',
          '此身已是君身里，犹恨君心隔万重。',
          '灯花落尽人无语，半枕凉衾半枕霜。',
        ],
      },
      onCreate() {
        // Only lowers the cap; a character whose cap is 99 or less keeps it.
        if (data.maxSan > 99) {
          data.maxSan = 99;
          addObjSan(0);
        }
        data.soulName = randomNum() <= 50 ? '泷' : '鸳';
      },
      // The soul is swapped first, so the line at the end is spoken by the one who takes over.
      // Only the damage reduction gained from 痴念 is taken back, as cnReduceHart tracks it apart
      // from other sources: two uses added 0.3, and 0.3 goes. Resetting it to 0 keeps the next
      // swap from subtracting it again.
      changeSoul() {
        data.soulName = data.soulName === '泷' ? '鸳' : '泷';
        data.reduceHart -= data.cnReduceHart;
        data.cnReduceHart = 0;
        addStatus(data, getStatus('心悸'));
        addBattleLog(getRandom(races.row('断肠人').says?.[data.soulName] ?? []) ?? '');
      },
    },
    '断肠人-孤芳': {
      attrPoint: 2,
      godRace: '断肠人-红煞',
      text: '断肠人一次觉醒种族。鸳寻遍身体的每个角落，再也听不见泷的声音。她把他的名字刻在心上，独自开成一朵无人来看的花。\n只能通过技能“肝肠寸断”觉醒，此后灵魂不再转换。',
      skills: { 万年霜雪: stone('纤维', 1000), 残花落尽: stone('纤维', 1000) },
    },
    '断肠人-红煞': {
      attrPoint: 2,
      text: '断肠人-孤芳二次觉醒种族。等待太久，思念成了怨，怨成了煞。鸳穿上当年没能穿上的嫁衣，所过之处，一片血红。\n不再有技能“万年霜雪”和“残花落尽”。',
      skills: { 疯魔: stone('纤维') },
    },
    '断肠人-独竹': {
      attrPoint: 2,
      godRace: '断肠人-黑邪',
      text: '断肠人一次觉醒种族。鸳的气息从身体里散去，泷又成了一个人。他在谷口种下一株竹子，风来时，只有它应声。\n只能通过技能“肝肠寸断”觉醒，此后灵魂不再转换。',
      skills: { 心茫然: stone('纤维', 1000) },
    },
    '断肠人-黑邪': {
      attrPoint: 2,
      text: '断肠人-独竹二次觉醒种族。既然天地夺走了她，泷便不再信天地。他走进禁忌之中，只为找到一条能唤她回来的路。\n不再有技能“心茫然”。',
      skills: { 崩灵: stone('纤维', 1000) },
    },
    '断肠人-花魂': {
      attrPoint: 2,
      godRace: '断肠人-双仙',
      text: '断肠人一次觉醒种族，隐藏种族，觉醒方式不予公开。身体永远属于泷，鸳化作灵体陪伴在他身边。',
      skills: loversSkills,
    },
    '断肠人-双仙': {
      attrPoint: 2,
      text: '断肠人-花魂二次觉醒种族，战斗中死亡时，可满血复活（每场战斗一次），并获得“双仙”状态，你受到攻击时，敌方将受到相当于你攻击力（包含已装备的武器的攻击力）的伤害，该状态不会自动消失',
      skills: loversSkills,
      outlives: () =>
        onceABattle('dcrsx', () => {
          // The returned harm is fixed at this moment from attack and weapon, so later changes to
          // either do not alter it.
          gain('双仙', { returnHarm: data.atk + getWeaponAtk() });
          // The healing happens inside this message, through healAll, so the call must survive any
          // change to the text.
          addBattleLog(`鸳为你承受了伤害，并被激怒了：生命值恢复${healAll()}，获得双仙状态`);
        }),
    },
  },
  hooks: {
    sheetNote: () => `(${data.soulName})`,
    // A note passed in for a mount takes precedence; soul and sanity are shown only without one.
    battleNote: (mount) => mount ?? `(${data.soulName})[理智：${data.san}/${data.maxSan}]`,
  },
  stones: {
    悲怨: {
      gold: 0,
      text: '只有泷能使用。消耗2点理智，造成等同于攻击力（包含武器）的伤害，每损失1点理智，伤害提高5%。',
      // With 10 sanity missing the factor is 1.5.
      myAtk: () => strike(1 + 0.05 * getGap()),
      preFunc() {
        if (data.soulName !== '泷') return refuse('我应当没有这个能力才是，但……好熟悉');
        return paySanity(2);
      },
      atkAfter: sigh,
    },
    痴念: {
      battleUse: true,
      gold: 0,
      text: '只有鸳能使用。消耗1点理智，增加15%减伤，直到战斗结束或灵魂转换。',
      // The soul is checked before the price, so the wrong one pays nothing. Both fields must rise
      // by the same amount, because changeSoul subtracts the second from the first.
      func() {
        if (data.soulName !== '鸳') return refuse('鸳……我好想你');
        if (!paySanity(1)) return false;
        data.reduceHart += 0.15;
        data.cnReduceHart += 0.15;
        sigh();
        return true;
      },
    },
    癫狂: {
      noSuck: true,
      gold: 0,
      atkNum: 5,
      text: '心悸时才能使用，攻击5次，每损失1点理智，每次造成(攻击力+敌人防御力)*10%的伤害，攻击力包含武器。之后恢复所有理智，移除心悸，每恢复1点理智，防御力降低2%，持续到战斗结束。不可吸血。',
      // The rate is 0.1 for each missing point, so 10 missing points make each of the five hits a
      // full one, and with full sanity the rate is 0.
      myAtk: () => getBaseAtk({ pierces: true, rate: 0.1 * getGap() }),
      preFunc: () => hasStatus(data, '心悸') || refuse('你心如死灰'),
      atkAfter() {
        addBattleLog(data.soulName === '泷' ? '鸳！你在对吗，是你吗鸳？' : '泷，泷！你在哪里？泷！');
        removeStatus(data, '心悸');
        // Must come before the sanity is refilled, or the gap would be 0 and the defence would not
        // drop. The loss is measured against the defence in selfAttrs, not the current one: 100
        // there and 10 missing points cost 20.
        if (data.selfAttrs) data.def -= Math.trunc(data.selfAttrs.def * getGap() * 0.02);
        data.san = data.maxSan;
      },
    },
    肝肠寸断: {
      canUse: true,
      gold: 0,
      text: '至少60级才能使用。斩断与另一个灵魂的联系，泷觉醒为断肠人-独竹，鸳觉醒为断肠人-孤芳。',
      // The soul in control at the moment of use decides the branch for good, since the awakened
      // forms have no changeSoul.
      func() {
        if (data.level < 60) return refuse('至少60级才可以使用！');
        winMsg('枯藤老树昏鸦，小桥流水人家，古道西风瘦马，夕阳西下，断肠人在天涯');
        return checkRaceOnceAwaken(data.soulName === '泷' ? '断肠人-独竹' : '断肠人-孤芳');
      },
    },
    万年霜雪: {
      battleUse: true,
      battleCanUseNum: 1,
      gold: 0,
      text: '消耗1点理智，每损失1点理智，敌人每回合受到攻击力（不包含武器）10%的伤害，直到战斗结束，每损失5点理智再冰冻1回合。每场战斗只能使用一次。',
      func() {
        if (!paySanity(1)) return false;
        // Read after paying, so the point just spent counts. With a gap of 10 and 200 attack the
        // harm is 200 and the freeze lasts 2 turns; a gap below 5 freezes nothing.
        const gap = getGap();
        afflict('万年霜雪', { harm: Math.trunc(data.atk * gap * 0.1) });
        const turns = Math.trunc(gap / 5);
        if (turns > 0) afflict('冰冻', { num: turns });
        return true;
      },
    },
    残花落尽: {
      battleUse: true,
      battleCanUseNum: 1,
      gold: 0,
      text: '消耗10点理智，保持冷静10回合，期间不会陷入疯狂。每场战斗只能使用一次。',
      // Needs at least 11 sanity, as isSane wants more than the price.
      func() {
        if (!paySanity(10)) return false;
        gain('冷静');
        return true;
      },
    },
    疯魔: {
      noSuck: true,
      gold: 0,
      text: '消耗理智直到只剩1点，每消耗1点攻击1次，每次造成等同于攻击力（包含武器）的伤害，无视防御。不可吸血。',
      myAtk: () => getBaseAtk({ pierces: true }),
      // One attack for each point above the last: 40 sanity gives 39.
      getAtkNum: () => data.san - 1,
      // Only checks and asks. The sanity must stay untouched until atkAfter, because getAtkNum
      // counts the attacks from it.
      preFunc: () => isSane(1) && keepsMind(1),
      atkAfter() {
        data.san = 1;
      },
    },
    心茫然: {
      battleUse: true,
      gold: 0,
      text: '消耗1点理智，恢复生命上限10%的生命值，并使敌人茫然1回合，无法行动。',
      func() {
        if (!paySanity(1)) return false;
        // The message reports what battleAddHp returns, not the tenth of maxHp that was asked for.
        const healed = battleAddHp(data, Math.trunc(data.maxHp * 0.1));
        afflict('茫然');
        addBattleLog(`你使用了心茫然，恢复${healed}HP`);
        return true;
      },
    },
    崩灵: {
      battleUse: true,
      gold: 0,
      text: '消耗理智直到只剩1点，每消耗1点使敌人茫然1回合，无法行动。',
      func() {
        if (!isSane(1) || !keepsMind(1)) return false;
        // The turns are counted from the sanity still held, 39 at 40, so this has to run before it
        // is set to 1.
        afflict('茫然', { num: data.san - 1 });
        data.san = 1;
        return true;
      },
    },
    风月情浓: {
      battleUse: true,
      canUse: true,
      text: '消耗1点理智，恢复所有生命值。',
      func() {
        if (!paySanity(1)) return false;
        // In battle the healing goes through battleAddHp; outside, the health is simply set to its
        // maximum.
        if (inBattle()) battleAddHp(data, data.maxHp);
        else data.hp = data.maxHp;
        report('使用了风月情浓，生命值完全恢复');
        return true;
      },
    },
    死生契阔: {
      gold: 0,
      atkNum: 2,
      text: '攻击2次，每次造成等同于攻击力（包含武器）的伤害，每损失1点理智，伤害提高1%。',
      myAtk: () => strike(1 + 0.01 * getGap()),
      // Costs no sanity and has no condition, unlike the other attacks here.
      preFunc: () => true,
    },
  },
  statuses: {
    心悸: { type: 'buff', keep: true, text: '你感到一阵心悸，似乎抓住了什么，又似乎失去了什么' },
    冷静: { num: 10, type: 'buff', text: '你保持着冷静，不会因为理智原因而陷入疯狂' },
    茫然: { ...stunned },
    万年霜雪: { ...burning, num: 1, keep: true, canAddNum: false },
    双仙: { ...spiked, num: 1, keep: true },
  },
};
