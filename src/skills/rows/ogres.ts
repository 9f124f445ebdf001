import { battleAddHp } from '../../battle/damage';
import { getStatuNum } from '../../battle/status';
import { initAttr } from '../../character/attributes';
import { addObjHp, addObjHunger, reduceObjSan } from '../../character/vitals';
import { getRandom } from '../../core/chance';
import { addBattleLog, refuse, winMsg } from '../../core/messages';
import { data, inBattle, isInHome } from '../../core/record';
import { close, open } from '../../core/screen';
import { elementCfgs, monsterCfgs, type Rows } from '../../core/tables';
import { getNumByBag, reduceItem, reduceItemByAll } from '../../items/bag';
import type { ElementCfg } from '../../items/types';
import { enemy } from '../../monsters/casting';
import type { BattleMonster } from '../../monsters/types';
import { getCthulhuScholarship, ndx } from '../../oldgods/checks';
import { checkRace, gain, strike } from '../shared';

const isExactly = (...names: string[]) => names.includes(data.race.name);
const dropsMeat = () => data.battleMonster?.items.some(({ name }) => elementCfgs.row(name).isMeat) ?? false;

const getBlast = () => strike() + 10 * data.level;
/** Practice with which a spell is cast no faster. */
const maxZeal = 3;

const ogreStones: Rows<ElementCfg> = {
  掠食: {
    gold: 0,
    text: '造成攻击力（包含武器）+已消耗饥饿/5的伤害。',
    myAtk() {
      const atk = strike() + Math.trunc((data.maxHunger - data.hunger) / 5);
      return isExactly('食人魔-暴食', '食人魔-暴君') && dropsMeat() ? atk * 2 : atk;
    },
  },
  狂暴: {
    battleUse: true,
    battleCanUseNum: 1,
    gold: 0,
    text: '攻击力提高饥饿上限/5，防御力降低饥饿上限/10，持续到战斗结束。每场战斗只能使用一次。',
    func() {
      const atk = Math.trunc(data.maxHunger / 5);
      const def = Math.trunc(data.maxHunger / 10);
      data.atk += atk;
      data.def -= def;
      addBattleLog(`你使用了狂暴，攻击力增加${atk}，防御力减少${def}`);
      return true;
    },
  },
  自食: {
    battleUse: true,
    battleCanUseNum: 1,
    gold: 0,
    text: '吃掉自己的肉：消耗生命上限20%的生命值，恢复其1/3的饥饿，饥饿上限提高其2/3，持续到战斗结束。每场战斗只能使用一次。',
    func() {
      if (!inBattle()) return refuse('只能在战斗中使用，请丢弃该技能石重新制造');
      const price = Math.trunc(data.maxHp * 0.2);
      if (data.hp < price) return refuse('生命值不足');
      data.hp -= price;
      const meat = Math.trunc(price / 3);
      data.maxHunger += 2 * meat;
      addObjHunger(data, meat);
      addBattleLog('你吃了自己的肉！');
      return true;
    },
  },
  无尽暴食: {
    battleUse: true,
    canUse: true,
    gold: 0,
    text: '消耗所有饥饿，每点恢复2HP。在战斗中使用时，饥饿上限提高消耗的饥饿，持续到战斗结束。',
    myHp: () => (checkRace('无尽暴食') ? data.hunger * 2 : 0),
    func() {
      if (data.hunger <= 0) return refuse('饥饿值不足');
      if (inBattle()) data.maxHunger += data.hunger;
      battleAddHp(data, data.hunger * 2);
      data.hunger = 0;
      return true;
    },
  },
  铁血: {
    battleUse: true,
    battleCanUseNum: 1,
    gold: 0,
    text: '吸血翻倍，包含武器和护甲的吸血，持续到战斗结束。每场战斗只能使用一次。',
    func() {
      data.suck += (data.weapon?.suck ?? 0) + (data.armor?.suck ?? 0) + data.suck;
      addBattleLog('你进入了铁血状态');
      return true;
    },
  },
  爆轰术: {
    noSuck: true,
    gold: 0,
    text: '消耗等级/5点饥饿，造成攻击力（包含武器）+等级*10的伤害。同一场战斗中每使用一次，攻击次数+1，最多4次。不可吸血。',
    myAtk: getBlast,
    getAtkNum: () => 1 + getStatuNum(data, '狂热'),
    preFunc() {
      const price = Math.trunc(data.level / 5);
      if (data.hunger < price) return refuse('你的饥饿值不足');
      data.hunger -= price;
      if (isExactly('食人魔-血法师')) {
        enemy().maxHp -= Math.trunc(getBlast() * 0.2);
        addObjHp(enemy(), 0);
      }
      return true;
    },
    atkAfter() {
      if (getStatuNum(data, '狂热') < maxZeal) gain('狂热');
    },
  },
};

/** The monster that the spider controls; without one the stones are refused. */
const getBody = (): BattleMonster | false => data.control ?? refuse('你没有控制怪物');

/** A re-spec heals; what was lost before stays lost. */
function initWithoutHealing(): void {
  const { hp } = data;
  initAttr();
  data.hp = Math.min(data.hp, hp);
}

/** A tenth more, in whole points. */
const grow = (value: number) => Math.ceil((value * 11) / 10);

function strengthen(body: BattleMonster): boolean {
  const need = 5 * 2 ** (body.marks.upNum || 0);
  const materials = monsterCfgs
    .row(body.name)
    .items.map(({ name }) => name)
    .filter((name) => elementCfgs.row(name).fromMonster);
  if (!materials.length) return refuse('该怪物没有可强化的材料，无法强化');
  const atHome = isInHome();
  if (materials.some((name) => getNumByBag(name, atHome) < need)) {
    const list = materials.map((name) => `${name}*${need}/${getNumByBag(name, atHome)}`);
    winMsg(`材料不足，此次强化需要[${list.join('，')}]`);
    return false;
  }
  for (const name of materials) atHome ? reduceItemByAll(name, need) : reduceItem(name, need);
  body.marks.upNum = (body.marks.upNum || 0) + 1;
  Object.assign(body, { hp: grow(body.hp), atk: grow(body.atk), def: grow(body.def) });
  initWithoutHealing();
  winMsg(`强化成功，消耗[${materials.join('，')}]*${need}`);
  return true;
}

const spiderStones: Rows<ElementCfg> = {
  解除操纵: {
    canUse: true,
    gold: 0,
    text: '解除对怪物的操纵，恢复自己的属性，卸下背包和坐骑。操纵时降低的等级不会恢复。',
    func() {
      const body = getBody();
      if (!body) return false;
      winMsg(`你解除了${body.showName ?? body.name}的控制`);
      data.control = null;
      initWithoutHealing();
      data.suck = 0;
      return true;
    },
  },
  精神狂暴: {
    battleUse: true,
    battleCanUseNum: 1,
    gold: 0,
    text: '攻击力提高被操纵怪物攻击力的3倍，持续到战斗结束，怪物的生命值永久降低30%。每场战斗只能使用一次。',
    func() {
      const body = getBody();
      if (!body) return false;
      data.atk += 3 * body.atk;
      const hp = Math.trunc(body.hp * 0.7);
      const lost = body.hp - hp;
      body.hp = hp;
      body.maxHp = hp;
      data.maxHp -= lost;
      if (data.selfAttrs) data.selfAttrs.maxHp -= lost;
      addObjHp(data, 0);
      addBattleLog(`你强制让你操控的${body.showName ?? body.name}陷入了狂暴中`);
      return true;
    },
  },
  怪物强化: {
    canUse: true,
    gold: 0,
    text: '消耗被操纵怪物掉落的所有怪物素材各5个，它的生命值、攻击力和防御力提高10%。每强化一次，下次所需的数量翻倍。',
    func() {
      const body = getBody();
      return body && strengthen(body);
    },
  },
};

/** What a twisted body may gain, each as likely as the next. */
const twists = ['atk', 'atk', 'atk', 'atk', 'def', 'def', 'def', 'hp', 'hp', 'suck'] as const;

function twist(points: number): void {
  const hp = Math.max(Math.trunc(data.maxHp * 0.01), 1);
  for (let i = 0; i < points; i++) {
    const attr = getRandom(twists) ?? 'atk';
    data[attr] += attr === 'hp' ? hp : 1;
    if (attr === 'hp') data.maxHp += hp;
  }
}

const polluterStones: Rows<ElementCfg> = {
  自我扭曲: {
    battleUse: true,
    gold: 0,
    text: '消耗5d4*(已使用次数+1)点理智，随机提高攻击力、防御力、生命值和吸血，持续到战斗结束，总点数为使用次数*克苏鲁学识。',
    func() {
      const price = ndx(5, 4) * (getStatuNum(data, '扭曲形态') + 1);
      if (data.san < price) {
        addBattleLog('你试图让自己更加扭曲，但是你的理智不足以控制你的身体');
        return true;
      }
      reduceObjSan(price);
      gain('扭曲形态');
      twist(getStatuNum(data, '扭曲形态') * getCthulhuScholarship());
      addBattleLog(`你消耗了${price}理智，并且变得更加扭曲了`);
      return true;
    },
  },
  无智狂暴: {
    battleUse: true,
    gold: 0,
    text: '消耗10点理智，攻速提高1点，持续到战斗结束。',
    func() {
      if (data.san <= 10) return refuse('理智不足');
      reduceObjSan(10);
      data.atkSpd++;
      addBattleLog('你失去了10理智，获得1点攻速加成');
      return true;
    },
  },
};

const starStones: Rows<ElementCfg> = {
  时间穿梭: {
    canUse: true,
    gold: 0,
    text: '穿梭到未来，可以选择1小时、8小时、1天、5天或30天，关闭窗口前不限次数。',
    func() {
      close('item-use-win', 'bag', 'home', 'map-win');
      open('time-shuttle');
      return true;
    },
  },
};

export const ogres: Rows<ElementCfg> = { ...ogreStones, ...spiderStones, ...polluterStones, ...starStones };
