/*
 * Defines a race that fights through a captured monster, kept in `data.control`. Meeting a monster
 * without having a body leads to `offerControl`, which creates the body, lowers the level,
 * rebuilds the attributes and puts bag and mount back on. The hooks of the race read
 * `data.control` to decide on hunger, equipment and ambushes. The three stones release, enrage or
 * strengthen the body, and refuse without one. Whoever changes the body must also bring the
 * player's attributes into line, as these contain its values.
 */
import { initAttr } from '../../character/attributes';
import { raceRow } from '../../character/race';
import { addObjHp } from '../../character/vitals';
import { stone } from '../../core/builders';
import { host } from '../../core/host';
import { addBattleLog, refuse, winMsg } from '../../core/messages';
import { data, getMinLevel } from '../../core/record';
import { elementCfgs, monsterCfgs } from '../../core/tables';
import { getBagItemById, reduceItemByAll } from '../../items/bag';
import { putOn } from '../../items/equip';
import { getHeld } from '../../items/pay';
import { createBattleMonster } from '../../monsters/factory';
import type { BattleMonster } from '../../monsters/types';
import { timeLapses } from '../../world/clock';
import type { RacePack } from '../pack';

/** The monster that the spider controls; without one the stones are refused. */
const getBody = (): BattleMonster | false => data.control ?? refuse('你没有控制怪物');

/** Works the attributes out anew, without the healing that `initAttr` brings. */
function initWithoutHealing(): void {
  // With 80 life before and 150 after the rebuild, 80 remain; if the rebuild gives only 60, it
  // stays at 60.
  const { hp } = data;
  initAttr();
  data.hp = Math.min(data.hp, hp);
}

/** A tenth more, in whole points. */
const grow = (value: number) => Math.ceil((value * 11) / 10);

function strengthen(body: BattleMonster): boolean {
  // The price doubles with each success: 5 of each material, then 10, then 20. The count belongs
  // to the body, so a new one begins at 5 again.
  const need = 5 * 2 ** (body.marks.upNum || 0);
  const materials = monsterCfgs
    .row(body.name)
    .items.map(({ name }) => name)
    .filter((name) => elementCfgs.row(name).fromMonster);
  // An empty list would pass the next check and make the strengthening free.
  if (!materials.length) return refuse('该怪物没有可强化的材料，无法强化');
  // All materials are checked before any is taken, so a failed attempt costs nothing.
  if (materials.some((name) => getHeld(name) < need)) {
    const list = materials.map((name) => `${name}*${need}/${getHeld(name)}`);
    winMsg(`材料不足，此次强化需要[${list.join('，')}]`);
    return false;
  }
  for (const name of materials) reduceItemByAll(name, need);
  body.marks.upNum = (body.marks.upNum || 0) + 1;
  // Rounded up, so small values grow as well: an attack of 1 becomes 2, and 101 becomes 112. This
  // has to come before the attributes are worked out anew.
  Object.assign(body, { hp: grow(body.hp), atk: grow(body.atk), def: grow(body.def) });
  initWithoutHealing();
  winMsg(`强化成功，消耗[${materials.join('，')}]*${need}`);
  return true;
}

function offerControl(name: string): void {
  const row = monsterCfgs.row(name);
  const least = getMinLevel();
  // A spider may enter a playthrough below its lowest level: it has to find a body there all the same.
  if (row.level > Math.max(data.level, least) || data.inDungeon || row.type) {
    refuse('你不能操纵这只怪物');
    return;
  }
  if (!host.confirm(`你是否要操纵${name}？`)) return;
  // From level 30, with a lowest level of 1, a monster of level 20 leaves 10. The inner limit
  // stops at the lowest level, and the outer one keeps a spider below that level from being raised
  // to it: 5 stays 5 where the lowest is 21.
  const lower = (level: number) => Math.min(level, Math.max(level - (row.level - least + 1), least));
  const body = createBattleMonster(name, { isControl: true });
  data.control = body;
  raceRow().control?.();
  data.level = lower(data.level);
  if (data.selfAttrs?.level) data.selfAttrs.level = lower(data.selfAttrs.level);
  // Runs after the level has been lowered, so that the attributes fit the new level.
  initAttr();
  // Only now, because `mayWear` turns everything down while there is no body. What has left the
  // bag since is skipped.
  const bag = getBagItemById(data.preBag ?? '');
  if (bag) putOn('bagEquip', bag);
  const mount = getBagItemById(data.preMount ?? '');
  if (mount) putOn('mount', mount);
  winMsg(`你操控了${body.showName ?? body.name}`);
  timeLapses(5);
}

export const brainSpiders: RacePack = {
  races: {
    操脑蛛: {
      hp: 100,
      atk: 0,
      hpUp: 0,
      hungerUp: 0,
      waterUp: 0,
      weightUp: 0,
      attrPoint: 0,
      text: '无法觉醒。体型太小，没有操纵怪物时不会被偷袭。无法装备武器和护甲，只有操纵怪物时才能装备背包，自身的负重是灵魂空间。\n点击怪物可以操纵它：只能是等级不高于自己的普通怪物，精英、传说和神话怪物都不行，副本中也不行，被操纵的怪物可能是变异的。操纵后你的等级会降低，降低的数值等于怪物的等级（后续周目按它在1周目的等级），最低降到当前周目的最低等级；你的等级更低时，也可以操纵当前周目最低等级的怪物。\n操纵期间，攻击力、防御力和吸血变为怪物的，生命值加上怪物的生命值，并以怪物的名义战斗，但无法使用怪物的技能。被操纵的怪物死亡，你也会死亡。\n解除操纵后恢复自己的属性，卸下背包和坐骑；再次操纵时，如果它们还在背包中，会重新装备。没有操纵怪物时需要进食和饮水，操纵期间饥饿和水分为0，是无饥饿种族。',
      initItems: [
        { name: '蜘蛛丝', num: 10 },
        { name: '草药膏', num: 10 },
      ],
      skills: {
        解除操纵: stone('蜘蛛丝', 1000),
        精神狂暴: stone('蜘蛛丝', 1000),
        怪物强化: stone('蜘蛛丝', 1000),
      },
      get: '连续5次吃观音土没有减少生命值上限则解锁该种族',
      getNoHunger: () => Boolean(data.control),
      /** Without a body it takes over the monster instead of fighting it. */
      onMeet(monster) {
        // With a body the meeting goes on as usual. Without one the result is true even if the
        // player declines or the monster can't be controlled.
        if (data.control) return false;
        offerControl(monster);
        return true;
      },
      // Life is added to the spider's own, while attack, defence and `suck` are replaced: 100 life
      // and a body with 500 make 600. Two calls in a row would add the life twice, so it has to
      // start from the spider's own values.
      control() {
        const monster = data.control;
        if (!monster) return;
        data.maxHp += monster.hp;
        data.hp += monster.hp;
        data.atk = monster.atk;
        data.def = monster.def;
        data.suck = monster.suck;
        data.hunger = 0;
        data.maxHunger = 0;
        data.water = 0;
        data.maxWater = 0;
      },
      // Needs a body, and a piece whose `addWeight` isn't 0.
      mayWear: ({ addWeight }) => addWeight !== 0 && data.control !== null,
      isSparedBy: () => !data.control,
      sheetNote: () => (data.control ? `(${data.control.showName || data.control.name})` : ''),
    },
  },
  stones: {
    解除操纵: {
      canUse: true,
      gold: 0,
      text: '解除对怪物的操纵，恢复自己的属性，卸下背包和坐骑。操纵时降低的等级不会恢复。',
      func() {
        const body = getBody();
        if (!body) return false;
        winMsg(`你解除了${body.showName ?? body.name}的控制`);
        // Cleared before the rebuild, so that the hooks which ask for a body find none. The
        // lowered level stays.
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
        // Rounded down: of 101 life 70 stay and 31 are lost. The same 31 go from the player's
        // maximum, which includes the body's life, and from `selfAttrs` if present; the attack
        // bonus isn't entered there.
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
        // Without a body `getBody` has already told the player, and its false is passed on as the
        // result.
        return body && strengthen(body);
      },
    },
  },
};
