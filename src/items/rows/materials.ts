/*
 * Holds the item rows for raw materials, food, monster loot, forging blueprints and crafting
 * goods, together with the functions behind the few items that do more than their numbers say.
 * Most rows are plain data: hunger, water or hp for eating, weight, worth in voidDust and gold,
 * and amounts per element. A row with further effects names a function in func, which changes the
 * shared data record, or conf where a gain belongs to a whole race, and answers whether the use
 * went through. The clay and the badge settle every refusal before they take their price, so a
 * refused use costs none of the limits or favour.
 */
import { initAttr } from '../../character/attributes';
import { checkGodRaceName, unlockRace } from '../../character/race';
import { addObjWater } from '../../character/vitals';
import { blueprint, getBatchItem } from '../../core/builders';
import { randomNum } from '../../core/chance';
import { host } from '../../core/host';
import { refuse, winMsg } from '../../core/messages';
import { conf, data, inBattle, isRace } from '../../core/record';
import { closeAll } from '../../core/screen';
import { session } from '../../core/session';
import { saveExchange } from '../../core/store';
import type { Rows } from '../../core/tables';
import { getFirstName } from '../../core/texts';
import { die } from '../../death/death';
import { getTempleHere } from '../../deities/worship';
import { mayRise } from '../../races/awakening';
import { taskOver } from '../../tasks/guide';
import { addItem } from '../bag';
import { heal, report } from '../effects';
import { getWornHp } from '../equip';
import type { ElementCfg, ElementInstance, UseContext } from '../types';

/** 观音土 feeds the player, but lowers his maximum hunger and, by chance, his maximum hit points. */
function eatClay(_clay: ElementInstance, ctx: UseContext): boolean {
  // Both limits are kept as they stood before the bite, to judge the danger and to put them back
  // if the player dies. They are plain numbers, so the subtractions on data further down don't
  // reach these copies.
  const { maxHp, maxHunger } = data;
  // Whoever has none of his own dies as soon as he takes a piece off, or loses his mount.
  const lent = getWornHp();
  // Judges the worst outcome before anything is rolled. A hunger limit of 4 would become -1 and
  // kill, while 5 becomes 0 and is still allowed. Hit points are judged without the part lent by
  // equipment: with a limit of 120, of which 100 are lent, only 20 are his own, and losing 20
  // would leave him none.
  const isDeadly = maxHunger < 5 || maxHp - lent <= 20;
  // The wording says that death may follow, not that it will: a hunger limit below 5 kills for
  // certain, but low hit points matter only if the roll goes against him.
  const question = '你的生命上限或饥饿上限太低，吃观音土可能会导致死亡，是否继续？';
  // Automatic fights do without it: they would ask again at each step.
  if (isDeadly && (!session.stopAutoKillMonster || !host.confirm(question))) return false;
  // The hunger limit shrinks on each use that gets this far, whatever the roll below decides. The
  // 50 hunger that the clay feeds stands in its row and isn't handled here.
  data.maxHunger -= 5;
  // One roll picks between two exclusive outcomes: up to 50 costs hit points and breaks the
  // streak, above 50 costs none and lengthens it. The row's text names the 50%, the 5 and the 20,
  // so it has to change along with the numbers here.
  if (randomNum() <= 50) {
    // The counter holds the pieces eaten in a row without losing hit points, so a single loss
    // sends it back to 0. Four lucky pieces, one loss and four more lucky ones unlock nothing.
    data.eatGyt = 0;
    // The 20 comes off the whole limit, lent hit points included: 120 becomes 100 even when 100 of
    // them come from equipment. This is why the question above has to look at his own share
    // separately, as the check for death below wouldn't notice that case.
    data.maxHp -= 20;
    // Keeps the current hit points within the lowered limit: 115 of 120 become 100 of 100, while
    // 60 stay 60. If the limit drops to 0 or below, the hit points follow it down.
    data.hp = Math.min(data.hp, data.maxHp);
  } else {
    // A lucky piece still costs 5 of the hunger limit, so a full streak of five takes 25 from it
    // even though no hit points are lost.
    data.eatGyt++;
    // The fifth lucky piece in a row brings the unlock; at even odds that is a chance of one in 32
    // for any five pieces. The counter goes on after that, so a sixth lucky piece reaches this
    // call as well.
    if (data.eatGyt >= 5) unlockRace('操脑蛛', '恭喜你解锁了操脑蛛种族！');
  }
  // The two bounds differ, as the row's text tells: a hit point limit of exactly 0 kills, so 20
  // minus 20 is fatal, but a hunger limit of exactly 0 is survived. The test has to look at the
  // lowered values, so it must stay behind both subtractions and ahead of the restore, which would
  // hide the cause of death.
  if (data.maxHp <= 0 || data.maxHunger < 0) {
    // Reached on the deadly path alone, so the screens are closed before the death is played out,
    // while a bite he survives leaves them as they are.
    closeAll();
    // Restored before he dies, so that he can live on if something revives him.
    Object.assign(data, { maxHp, maxHunger });
    // One text serves both causes, because the test above doesn't tell which of the two limits
    // gave way.
    die('吃观音土导致最大生命或最大饥饿降到0之下');
    // Marks on the context of this use that a death has already been dealt with. The result can't
    // carry that news, since a deadly bite returns true just like a harmless one.
    ctx.deathDecided = true;
  }
  // Any use that wasn't called off at the question counts as carried out, the deadly one included.
  return true;
}

/**
 * Counts the hearts eaten and calls for the race unlock from the hundredth on. It never refuses,
 * and it feeds nobody itself: the 30 hunger is a field of the row.
 */
function eatGoblinHeart(): boolean {
  // Raised before the test, so the heart being eaten counts too: 99 becomes 100 and unlocks at
  // once, not one heart later.
  data.eatGoblinHart++;
  // Nothing in this function sets the count back, so the hundred hearts needn't be eaten in a row,
  // unlike the lucky pieces of clay. Hearts after the hundredth pass the test again and repeat the
  // call.
  if (data.eatGoblinHart >= 100) unlockRace('食人魔', '恭喜你解锁了食人魔种族！');
  return true;
}

/**
 * Heals, tells the player about it and raises the divinity of slimes. The return type is the
 * literal true, because there is no case in which drinking is turned down. The row can be used in
 * battle and outside it, and water is the one effect handled differently in the two.
 */
function drinkDivineLiquid(liquid: ElementInstance): true {
  // Outside battle the use itself gives the row's water.
  if (inBattle()) addObjWater(data, liquid.water);
  // The healing happens inside this line: heal runs while the message is being put together and
  // returns the amount shown. Dropping the report would therefore drop the healing too. The 100
  // for water is fixed text, so it must be kept in step with the water field of the row.
  report(`使用了神性液体，恢复${heal(liquid)}HP，100水分`);
  // The row's text promises these 5 points, so both change together. There is no threshold and no
  // gift on this side; those belong to the test that follows.
  if (isRace('神性史莱姆')) data.divinity += 5;
  // This is a test of its own and not an else branch, so what a character gains rests on the
  // answer isRace gives for each of the two names.
  if (isRace('史莱姆')) {
    // One point a drink, a fifth of the other gain. A character starting from 0 needs fifty drinks
    // for the threshold if no divinity comes from elsewhere.
    data.divinity += 1;
    // Tested after the point is added, so going from 49 to 50 earns the gift with this very drink.
    // Later drinks still meet the number, 51 and up, but the flag stops them.
    if (data.divinity >= 50 && !data.getJhky) {
      // Without this flag, every further drink at 50 divinity or more would hand out another item.
      // It sits in the character's record, so the gift is tied to the character and not to the
      // bottle.
      data.getJhky = true;
      addItem('进化刻印');
    }
  }
  return true;
}

/** Makes a god of the character's base race, on this device and for good. */
function ascend(): boolean {
  // The check gets the item's name and rules on whether this character may use it. On a no the
  // function ends at once, before the task, the list of gods or the save is touched, and adds no
  // message of its own.
  if (!mayRise('登神长阶')) return false;
  // Stands ahead of the check for a race that is already a god, so the task is credited even if
  // the use is refused right after.
  taskOver('507');
  // The shortened name is the one stored and shown, so the ascent is recorded for the base race
  // and not for the particular form the character has.
  const race = getFirstName(data.race.name);
  // Keeps the same race from being pushed into the list a second time. The check takes no
  // argument: it judges the current character by itself.
  if (checkGodRaceName()) return refuse(`${race}已经神化了`);
  // The list belongs to conf and not to data, because the ascent isn't a trait of this one
  // character: as the row's text says, characters of the race in other saves become gods too.
  conf.godRaces.push(race);
  // The push alone changes only the list in memory. The save has to come after it, otherwise the
  // stored state would lack the new name.
  saveExchange();
  winMsg(`${race}已登阶成神！`);
  return true;
}

/** Turns a deity's favour into belief, in its temple. */
function offerBadge(): boolean {
  // The place decides which deity is meant, as the badge carries no choice of its own. To spend
  // favour with another deity the player has to stand in that deity's temple.
  const temple = getTempleHere();
  // Has to come first, because the next line reads the deity from the temple and would fail
  // without one.
  if (!temple) return refuse('只能在神殿使用');
  // This is the entry in the record itself and not a copy, so the changes below take effect
  // without being written back. There may be no entry for the deity, which the next line treats
  // the same as too little favour.
  const standing = data.deitys[temple.deity];
  // Exactly 1000 is enough and leaves 0, while 999 is refused, so a badge can't push favour below
  // zero.
  if (!standing || standing.godFavor < 1000) return refuse('神眷不足');
  // The exchange is one to one and of fixed size: 2500 favour and 300 belief become 1500 and 1300.
  // More favour doesn't make a badge worth more; it only allows for a further one.
  standing.godFavor -= 1000;
  standing.belief += 1000;
  // The amounts here are fixed text. Whoever changes the exchange has to change the threshold,
  // both sums, this message and the row's text together.
  winMsg(`你使用了神赐徽章，${temple.deity}的神眷-1000，信仰+1000`);
  return true;
}

/**
 * Builds a table of one row for a piece's name, with the prefix put in front: 软皮甲 gives the key
 * 图纸：软皮甲. The fields come from blueprint, and for two names voidDust and gold are set to 10 and
 * 50. That spread must stay last, since later fields win over earlier ones; for other names it
 * spreads null, which adds nothing. The list of blueprints hands over bare names, so a name added
 * there must not carry the prefix already.
 */
const blueprintRow = (name: string): Rows<ElementCfg> => ({
  [`图纸：${name}`]: {
    ...blueprint(name),
    ...(name === '哥布林杀手' || name === '弱小联合' ? { voidDust: 10, gold: 50 } : null),
  },
});

/** Materials and food that gathering gives. */
export const materials: Rows<ElementCfg> = {
  观音土: {
    canUse: true,
    hunger: 50,
    voidDust: 0,
    text: '使用木铲即可获得。使用减少5饥饿上限，50%概率减少20生命上限，使用后生命上限小于等于0或饥饿上限小于0，则直接死亡',
    func: eatClay,
  },
  纤维: { elemental: { 木: 1 } },
  小麦种子: { canUse: true, hunger: 1 },
  草药: {
    canUse: true,
    hp: 2,
    voidDust: 3,
    gold: 15,
    elemental: { 水: 1 },
    canFarm: true,
    farmHarvestNum: 2,
    farmGrowthCycle: 3,
  },
  木材: { weight: 3, voidDust: 3, gold: 15, elemental: { 木: 2, 土: 1 } },
  树枝: { elemental: { 木: 1 } },
  燧石: { elemental: { 金: 1, 土: 1 } },
  石头: { weight: 3, voidDust: 2, gold: 10, elemental: { 金: 2, 土: 1 } },
  浆果: {
    canUse: true,
    hunger: 1,
    water: 1,
    gold: 5,
    elemental: { 木: 1, 水: 1 },
    canFarm: true,
    farmHarvestNum: 3,
    farmGrowthCycle: 2,
  },
  仙人掌肉: { canUse: true, hunger: 1, water: 1, gold: 5, elemental: { 土: 1, 水: 1 } },
  水: { canUse: true, water: 10, voidDust: 0, elemental: { 水: 1 } },
  鱼: { canUse: true, isMeat: true, hunger: 1, weight: 2, gold: 10, elemental: { 水: 1 } },
  铁矿: { weight: 3, gold: 10, elemental: { 金: 3, 土: 5 } },
  铜矿: { weight: 3, gold: 10, elemental: { 金: 3, 土: 5 } },
  金矿: { weight: 3, gold: 450, elemental: { 金: 3, 土: 5 } },
  魔晶石: { weight: 2, voidDust: 10, gold: 100, elemental: { 极: 2 } },
  芦苇: { voidDust: 5, gold: 25, elemental: { 木: 1, 水: 1 } },
  贝壳: { voidDust: 5, gold: 25, elemental: { 水: 2, 金: 1 } },
  螃蟹: { canUse: true, isMeat: true, hunger: 2, voidDust: 3, gold: 15, elemental: { 木: 1, 土: 2, 水: 2 } },
  蘑菇: { canUse: true, hunger: 1, gold: 5, elemental: { 木: 1, 土: 1 } },
  微光蘑菇: { canUse: true, hp: 3, voidDust: 5, gold: 25, elemental: { 木: 2, 土: 1 } },
  红水晶: { voidDust: 10, gold: 50, elemental: { 火: 5 } },
  纯净水晶: { voidDust: 20, gold: 100, elemental: { 极: 5 } },
  黑曜石: { weight: 3, voidDust: 10, gold: 50, elemental: { 火: 3, 土: 2 } },
  珊瑚: { voidDust: 4, gold: 20, elemental: { 木: 2 } },
  贝肉: { canUse: true, isMeat: true, hunger: 2, voidDust: 5, gold: 25, elemental: { 木: 2, 水: 1 } },
  珍珠: { elemental: { 木: 2, 金: 3 } },
  // Only keeps the place in the order of the table; the row itself stands among the monster drops.
  藤壶: {},
  蓝水晶: { voidDust: 10, gold: 50, elemental: { 水: 5 } },
  羊肉: { canUse: true, isMeat: true, hunger: 2, voidDust: 10, gold: 50, elemental: { 木: 2 } },
  羊毛: { voidDust: 5, gold: 25, elemental: { 木: 1 } },
  紫晶: { voidDust: 10, gold: 50, elemental: { 极: 1 } },
  魔力水晶: { voidDust: 50, gold: 250, elemental: { 极: 3 } },
  灵魂草: { canUse: true, hp: 5, voidDust: 4, gold: 20, elemental: { 木: 4, 水: 2, 土: 3 } },
  血肉果实: {
    canUse: true,
    isMeat: true,
    hp: 5,
    hunger: 5,
    voidDust: 10,
    gold: 50,
    elemental: { 木: 1, 火: 5, 土: 2 },
  },
  血肉树心: {
    canUse: true,
    battleUse: true,
    hp: 30,
    voidDust: 20,
    gold: 100,
    elemental: { 木: 2, 火: 5, 土: 2 },
  },
  异化血肉: { voidDust: 10, gold: 50, elemental: { 火: 2 } },
  异化骨头: { voidDust: 10, gold: 50, elemental: { 土: 3 } },
  异化血液: { voidDust: 10, gold: 50, elemental: { 火: 2, 水: 4 } },
  异化大骨: { voidDust: 10, gold: 50, elemental: { 土: 4 } },
  灵魂结晶: { voidDust: 30, gold: 150, elemental: { 火: 10 } },
  肉干: { canUse: true, isMeat: true, hunger: 20, voidDust: 10, gold: 50 },
  水果: { canUse: true, hunger: 5, water: 10, voidDust: 10, gold: 50 },
};

/** What monsters leave behind. */
export const monsterDrops: Rows<ElementCfg> = {
  永恒粘液: { fromMonster: true, elemental: { 极: 1 } },
  星辰之核: { fromMonster: true, elemental: { 极: 1 } },
  时间残片: { fromMonster: true, elemental: { 极: 1 } },
  魔术帷幕: { fromMonster: true, elemental: { 极: 1 } },
  古代金币: { fromMonster: true, elemental: { 极: 1 } },
  狩猎之神的意志: { fromMonster: true, elemental: { 极: 1 } },
  水之女神的意志: { fromMonster: true, elemental: { 极: 1 } },
  远古光辉: { fromMonster: true, elemental: { 极: 1 } },
  至高意志: { fromMonster: true, elemental: { 极: 1 } },
  登神长阶: {
    canUse: true,
    quality: 4,
    voidDust: 0,
    gold: 0,
    text: '如果你的当前角色的种族发生过改变（例如使用过超级转生卷轴、使用巫妖和亡灵的灵魂标记，将种族转为巫妖或亡灵等），将无法再使用登神长阶。使用后你当前的种族将神化，并且你所有其他存档的该种族角色也会神化。神化的种族，在背包中的种族名位置，和种族选择页面，显示的种族名附加神的前缀，并变为彩色。神化种族的饥饿值和水分值不会随时间流逝减少。神化后的种族可以在制造栏制造神化专属技能石：神力爆发，使用后攻击力翻倍，防御力翻倍，生命值恢复至100%，每场战斗只能使用一次',
    func: ascend,
  },
  粘液: { fromMonster: true, elemental: { 水: 1 } },
  软皮: { fromMonster: true, elemental: { 水: 1 } },
  碎布片: { fromMonster: true, elemental: { 木: 1 } },
  铁片: { fromMonster: true, elemental: { 金: 1 } },
  尖牙: { fromMonster: true, gold: 5, elemental: { 金: 1 } },
  利爪: { fromMonster: true, gold: 5, elemental: { 金: 1 } },
  兽皮: { fromMonster: true, gold: 5, elemental: { 土: 1 } },
  肉: { canUse: true, isMeat: true, hunger: 2, weight: 2, fromMonster: true, gold: 5, elemental: { 木: 1 } },
  蜘蛛丝: { fromMonster: true, gold: 5, elemental: { 金: 1 } },
  毒囊: { fromMonster: true, gold: 5, elemental: { 土: 1 } },
  蛇胆: { fromMonster: true, voidDust: 3, gold: 10, elemental: { 木: 2 } },
  甲壳: { fromMonster: true, voidDust: 2, gold: 5, elemental: { 金: 2 } },
  羽毛: { fromMonster: true, voidDust: 2, gold: 10, elemental: { 火: 1 } },
  哥布林之心: {
    canUse: true,
    isMeat: true,
    hunger: 30,
    fromMonster: true,
    voidDust: 20,
    gold: 250,
    elemental: { 木: 10 },
    func: eatGoblinHeart,
  },
  哥布林魔晶: { fromMonster: true, voidDust: 50, gold: 1000, elemental: { 金: 10 } },
  闪耀的皮: { fromMonster: true, voidDust: 1000, gold: 2500, elemental: { 极: 3 } },
  神性结晶: { fromMonster: true, voidDust: 1000, gold: 5000, elemental: { 极: 10 } },
  神性液体: {
    canUse: true,
    battleUse: true,
    water: 100,
    fromMonster: true,
    voidDust: 500,
    gold: 2500,
    elemental: { 木: 10, 水: 10 },
    text: '神性史莱姆使用时增加5点神性',
    // The other healing rows in this table give a fixed hp, but this one gives a function instead.
    // It takes no account of the character and yields 100 each time.
    myHp: () => 100,
    func: drinkDivineLiquid,
  },
  骨头: { fromMonster: true, elemental: { 土: 1 } },
  魔核: { fromMonster: true, voidDust: 50, gold: 250, elemental: { 金: 1 } },
  矮人胡环: { fromMonster: true, voidDust: 20, gold: 100, elemental: { 金: 3, 土: 1 } },
  硬皮: { fromMonster: true, voidDust: 10, gold: 50, elemental: { 土: 2 } },
  硬壳: { fromMonster: true, voidDust: 10, gold: 50, elemental: { 金: 2 } },
  兽骨: { fromMonster: true, voidDust: 10, gold: 50, elemental: { 土: 2, 木: 1 } },
  火结晶: { fromMonster: true, voidDust: 40, gold: 200, elemental: { 火: 3 } },
  火焰灰烬: { fromMonster: true, voidDust: 30, gold: 150, elemental: { 火: 1 } },
  灵魂残片: { fromMonster: true, voidDust: 30, gold: 150, elemental: { 火: 2 } },
  血肉精华: { fromMonster: true, voidDust: 5, gold: 50, elemental: { 木: 3 } },
  灵魂石: {
    canUse: true,
    battleUse: true,
    hp: 80,
    fromMonster: true,
    voidDust: 240,
    gold: 1200,
    elemental: { 木: 5, 火: 3, 极: 2 },
  },
  残破的剑: { fromMonster: true, voidDust: 120, gold: 600, elemental: { 金: 10 } },
  遗忘之魂: {
    canUse: true,
    fromMonster: true,
    voidDust: 1000,
    gold: 5000,
    elemental: { 火: 10 },
    text: '重置属性点，说白了就是洗点道具啊！',
    // Resets the attribute points with no condition and no question, so the use goes through even
    // if there is nothing to win back. It needs neither the item nor the context, hence no
    // parameters.
    func() {
      // Credited on each use, as no refusal can come between this call and the end of the
      // function.
      taskOver('406');
      // Does the whole reset. The earlier distribution isn't kept here, so this function offers no
      // way back to it.
      initAttr();
      // Told only after the reset has run, so the message describes a finished change.
      winMsg('属性点已重置');
      return true;
    },
  },
  地穴领主之爪: { fromMonster: true, voidDust: 200, gold: 1000, elemental: { 金: 5, 土: 10 } },
  地穴领主的壳: { fromMonster: true, voidDust: 200, gold: 1000, elemental: { 金: 10, 土: 8 } },
  神性魂石: { fromMonster: true, voidDust: 400, gold: 2000, elemental: { 火: 10, 极: 10 } },
  远古精魄: { fromMonster: true, voidDust: 400, gold: 2000, elemental: { 极: 15 } },
  鱼人鳞片: { fromMonster: true, voidDust: 10, gold: 50, elemental: { 土: 1 } },
  鱼人牙齿: { fromMonster: true, voidDust: 10, gold: 50, elemental: { 土: 1 } },
  鱼人眼球: { fromMonster: true, voidDust: 10, gold: 50, elemental: { 木: 1 } },
  螃蟹壳: { fromMonster: true, voidDust: 10, gold: 50, elemental: { 金: 1, 木: 1 } },
  蟹肉: {
    canUse: true,
    isMeat: true,
    hunger: 2,
    fromMonster: true,
    voidDust: 20,
    gold: 100,
    elemental: { 木: 2 },
  },
  巨大蟹钳: { fromMonster: true, voidDust: 20, gold: 100, elemental: { 金: 2, 木: 1 } },
  海胆毒刺: { fromMonster: true, voidDust: 20, gold: 100, elemental: { 木: 2 } },
  海胆皮: { fromMonster: true, voidDust: 20, gold: 100, elemental: { 火: 1 } },
  海龟壳: { fromMonster: true, voidDust: 30, gold: 150, elemental: { 金: 2 } },
  藤壶: {
    canUse: true,
    isMeat: true,
    hunger: 1,
    fromMonster: true,
    voidDust: 30,
    gold: 150,
    elemental: { 金: 1, 木: 2 },
  },
  蓝鳞蛇皮: { fromMonster: true, voidDust: 30, gold: 150, elemental: { 木: 1, 水: 2 } },
  元素水: { fromMonster: true, voidDust: 30, gold: 150, elemental: { 水: 5 } },
  水之核: { fromMonster: true, voidDust: 30, gold: 150, elemental: { 水: 3 } },
  潮汐之眼: { fromMonster: true, voidDust: 100, gold: 500, elemental: { 木: 3, 水: 5 } },
  海浪之鳞: { fromMonster: true, voidDust: 100, gold: 500, elemental: { 金: 3, 水: 5 } },
  潮汐之心: { fromMonster: true, voidDust: 100, gold: 500, elemental: { 木: 3, 水: 5 } },
  海象角: { fromMonster: true, voidDust: 200, gold: 1000, elemental: { 土: 3, 木: 5, 水: 10 } },
  海象皮: { fromMonster: true, voidDust: 200, gold: 1000, elemental: { 木: 5, 水: 10 } },
  海象牙: { fromMonster: true, voidDust: 200, gold: 1000, elemental: { 土: 3, 木: 5, 水: 10 } },
  蓝光鳞片: { fromMonster: true, voidDust: 400, gold: 2000, elemental: { 水: 20, 极: 10 } },
  光辉鱼眼: { fromMonster: true, voidDust: 400, gold: 2000, elemental: { 木: 15, 极: 10 } },
  冰凉鱼油: { fromMonster: true, voidDust: 400, gold: 2000, elemental: { 木: 10, 水: 10, 极: 10 } },
  史莱姆精华: { fromMonster: true, voidDust: 25, gold: 75, elemental: { 水: 10 } },
  史莱姆核心: { fromMonster: true, voidDust: 45, gold: 225, elemental: { 木: 5, 水: 7 } },
  坚韧软皮: { fromMonster: true, voidDust: 45, gold: 225, elemental: { 土: 2, 水: 5 } },
  哥布林手爪: { fromMonster: true, voidDust: 45, gold: 225, elemental: { 金: 3, 木: 5 } },
  哥布林残刃: { fromMonster: true, voidDust: 45, gold: 225, elemental: { 木: 5, 土: 2 } },
  破口袋: { fromMonster: true, voidDust: 45, gold: 225, elemental: { 木: 5 } },
  魔兽骨: { fromMonster: true, voidDust: 5, gold: 25, elemental: { 木: 2, 金: 3 } },
  魔兽皮: { fromMonster: true, voidDust: 5, gold: 25, elemental: { 木: 3, 土: 5 } },
  魔兽肉: {
    canUse: true,
    isMeat: true,
    hunger: 2,
    fromMonster: true,
    voidDust: 5,
    gold: 25,
    elemental: { 木: 5, 火: 4 },
  },
  魔兽爪: { fromMonster: true, voidDust: 5, gold: 25, elemental: { 金: 6 } },
  暗影血肉: { fromMonster: true, voidDust: 70, gold: 350, elemental: { 木: 3, 土: 4 } },
  虎皮: { fromMonster: true, voidDust: 70, gold: 350, elemental: { 木: 2, 土: 5 } },
  角蛇的角: { fromMonster: true, voidDust: 70, gold: 350, elemental: { 金: 8 } },
  血肉花蕊: {
    canUse: true,
    isMeat: true,
    hunger: 10,
    fromMonster: true,
    voidDust: 70,
    gold: 350,
    elemental: { 木: 8, 水: 5 },
  },
  柔韧根茎: { fromMonster: true, voidDust: 80, gold: 400, elemental: { 木: 10, 水: 2, 土: 5 } },
  食人花汁: { canUse: true, hp: 5, fromMonster: true, voidDust: 70, gold: 350, elemental: { 木: 3, 水: 8 } },
  疾风鹰羽: { fromMonster: true, voidDust: 70, gold: 350, elemental: { 木: 3, 金: 5 } },
  雷角: { fromMonster: true, voidDust: 100, gold: 500, elemental: { 极: 3, 金: 5 } },
  蝎尾狮的尾巴: { fromMonster: true, voidDust: 120, gold: 600, elemental: { 土: 7, 金: 3 } },
  兽人之牙: { fromMonster: true, voidDust: 140, gold: 700, elemental: { 木: 2, 金: 5 } },
  兽人之心: { fromMonster: true, voidDust: 160, gold: 800, elemental: { 木: 10, 火: 5 } },
  灵魂晶粉: { fromMonster: true, voidDust: 70, gold: 350, elemental: { 火: 10 } },
  紫晶之核: { fromMonster: true, voidDust: 400, gold: 2000, elemental: { 木: 3, 金: 2 } },
  疯狂之血: { fromMonster: true, voidDust: 700, gold: 3500, elemental: { 火: 10, 极: 1 } },
  疯狂的心: { fromMonster: true, voidDust: 700, gold: 3500, elemental: { 木: 10, 极: 1 } },
  神性紫晶: { fromMonster: true, voidDust: 800, gold: 4000, elemental: { 火: 20, 极: 3 } },
  神性枢纽: { fromMonster: true, voidDust: 800, gold: 4000, elemental: { 金: 20, 极: 2 } },
  强酸粘液: { fromMonster: true, voidDust: 45, gold: 225, elemental: { 土: 5, 水: 3 } },
  酸性软皮: { fromMonster: true, voidDust: 100, gold: 500, elemental: { 土: 5, 木: 2 } },
  战刀残片: { fromMonster: true, voidDust: 100, gold: 500, elemental: { 金: 5 } },
  重甲零件: { fromMonster: true, voidDust: 100, gold: 500, elemental: { 金: 5 } },
  狼鞍: { fromMonster: true, voidDust: 150, gold: 750, elemental: { 木: 3, 土: 5 } },
  骨头杖: { fromMonster: true, voidDust: 150, gold: 750, elemental: { 金: 2, 土: 4 } },
  骨头项链: { fromMonster: true, voidDust: 150, gold: 750, elemental: { 金: 1, 木: 5 } },
  骨刺: { fromMonster: true, voidDust: 150, gold: 750, elemental: { 金: 8 } },
  毒牙: { fromMonster: true, voidDust: 150, gold: 750, elemental: { 金: 3, 土: 8 } },
  幽灵蛛丝: { fromMonster: true, voidDust: 150, gold: 750, elemental: { 火: 5, 金: 2 } },
  幽灵毒囊: { fromMonster: true, voidDust: 150, gold: 750, elemental: { 火: 5, 土: 2 } },
  剧毒尾刺: { fromMonster: true, voidDust: 150, gold: 750, elemental: { 金: 3, 土: 5 } },
  重壳: { fromMonster: true, voidDust: 200, gold: 1000, elemental: { 木: 5, 土: 5 } },
  巨爪: { fromMonster: true, voidDust: 200, gold: 1000, elemental: { 金: 10, 木: 3 } },
  巨牙: { fromMonster: true, voidDust: 200, gold: 1000, elemental: { 金: 10 } },
  重皮: { fromMonster: true, voidDust: 200, gold: 1000, elemental: { 土: 10, 火: 2 } },
  荒芜之核: { fromMonster: true, voidDust: 200, gold: 1000, elemental: { 土: 10, 极: 1 } },
  亚龙鳞: { fromMonster: true, voidDust: 200, gold: 1000, elemental: { 金: 10, 火: 3 } },
  亚龙肉: {
    canUse: true,
    isMeat: true,
    hunger: 2,
    fromMonster: true,
    voidDust: 20,
    gold: 100,
    elemental: { 木: 5, 火: 1 },
  },
  青牙: { fromMonster: true, voidDust: 200, gold: 1000, elemental: { 金: 5, 土: 5 } },
  青牙兽皮: { fromMonster: true, voidDust: 200, gold: 1000, elemental: { 木: 5, 土: 3 } },
  黄酮鳞: { fromMonster: true, voidDust: 200, gold: 1000, elemental: { 金: 3, 水: 5, 土: 3 } },
  黄酮胆: { fromMonster: true, voidDust: 200, gold: 1000, elemental: { 木: 10, 水: 5 } },
  大地之牙: { fromMonster: true, voidDust: 250, gold: 1250, elemental: { 金: 3, 土: 15 } },
  大地之皮: { fromMonster: true, voidDust: 250, gold: 1250, elemental: { 木: 3, 土: 15 } },
  氏族旗帜: { fromMonster: true, voidDust: 300, gold: 1500, elemental: { 木: 15 } },
  兽人獠牙: { fromMonster: true, voidDust: 300, gold: 1500, elemental: { 金: 10, 木: 5 } },
  五彩蛟麟: {
    fromMonster: true,
    voidDust: 800,
    gold: 4000,
    elemental: { 金: 10, 木: 5, 水: 5, 火: 5, 土: 5 },
  },
  魔蛟精血: {
    fromMonster: true,
    voidDust: 800,
    gold: 4000,
    elemental: { 金: 5, 木: 5, 水: 10, 火: 5, 土: 5 },
  },
  魔蛟骨髓: {
    canUse: true,
    hp: 200,
    fromMonster: true,
    voidDust: 800,
    gold: 4000,
    elemental: { 金: 5, 木: 5, 水: 5, 火: 10, 土: 5 },
  },
  不死印记: { voidDust: 2000, gold: 10000, elemental: { 极: 10 } },
  不灭灵魂: { voidDust: 2000, gold: 10000, elemental: { 火: 20, 极: 3 } },
  骑士颅骨: { fromMonster: true, voidDust: 1000, gold: 5000, elemental: { 金: 15 } },
  残破徽章: { fromMonster: true, voidDust: 1000, gold: 5000, elemental: { 金: 10, 土: 10 } },
  魔餍魂核: { fromMonster: true, voidDust: 1000, gold: 5000, elemental: { 火: 15 } },
  荒芜核心: { fromMonster: true, voidDust: 1200, gold: 6000, elemental: { 土: 30 } },
  荒芜麟爪: { fromMonster: true, voidDust: 1200, gold: 6000, elemental: { 金: 15, 土: 15 } },
  龙晶: { fromMonster: true, voidDust: 6000, gold: 30000, elemental: { 火: 20, 极: 10 } },
  幼龙鳞: { fromMonster: true, voidDust: 1200, gold: 6000, elemental: { 火: 15, 金: 10 } },
  幼龙皮: { fromMonster: true, voidDust: 1200, gold: 6000, elemental: { 木: 20, 火: 10 } },
  骸骨: { fromMonster: true, voidDust: 550, gold: 1250, elemental: { 土: 10 } },
  亡灵骨刀: { fromMonster: true, voidDust: 550, gold: 1250, elemental: { 金: 5, 土: 5 } },
  亡灵骨杖: { fromMonster: true, voidDust: 550, gold: 1250, elemental: { 木: 5, 土: 5 } },
  尸水: { fromMonster: true, voidDust: 550, gold: 1250, elemental: { 水: 10, 木: 3 } },
  尸核: { fromMonster: true, voidDust: 550, gold: 1250, elemental: { 木: 8, 火: 3 } },
  幽魂碎片: { fromMonster: true, voidDust: 330, gold: 1650, elemental: { 火: 5, 极: 2 } },
  幽魂核心: { fromMonster: true, voidDust: 330, gold: 1650, elemental: { 金: 3, 极: 5 } },
  尸毒牙: { fromMonster: true, voidDust: 330, gold: 1650, elemental: { 金: 2, 土: 10 } },
  尸毒蛇皮: { fromMonster: true, voidDust: 330, gold: 1650, elemental: { 木: 3, 土: 8 } },
  灵魂血肉: { fromMonster: true, voidDust: 330, gold: 1650, elemental: { 木: 10, 火: 3 } },
  血肉核心: { fromMonster: true, voidDust: 330, gold: 1650, elemental: { 木: 8, 土: 8 } },
  染血屠刀: { fromMonster: true, voidDust: 330, gold: 1650, elemental: { 木: 5, 土: 5 } },
  尸巫法杖: { fromMonster: true, voidDust: 410, gold: 2050, elemental: { 木: 3, 火: 10 } },
  亡灵法核: { fromMonster: true, voidDust: 410, gold: 2050, elemental: { 金: 5, 火: 8 } },
  吸血鬼牙: { fromMonster: true, voidDust: 410, gold: 2050, elemental: { 金: 5, 木: 10 } },
  血族翅膀: { fromMonster: true, voidDust: 410, gold: 2050, elemental: { 水: 5, 木: 8 } },
  亡灵碎石: { fromMonster: true, voidDust: 410, gold: 2050, elemental: { 金: 5, 土: 10 } },
  血肉石翼: { fromMonster: true, voidDust: 410, gold: 2050, elemental: { 木: 8, 土: 8 } },
  骷髅马鞍: { fromMonster: true, voidDust: 490, gold: 2450, elemental: { 木: 5, 金: 8 } },
  骷髅骑枪: { fromMonster: true, voidDust: 490, gold: 2450, elemental: { 金: 10 } },
  血魔之心: { fromMonster: true, voidDust: 490, gold: 2450, elemental: { 木: 5, 土: 5 } },
  血魔残骸: { fromMonster: true, voidDust: 490, gold: 2450, elemental: { 水: 10, 木: 5 } },
  怨恨之魂: { fromMonster: true, voidDust: 490, gold: 2450, elemental: { 火: 10, 极: 2 } },
  诅咒核心: { fromMonster: true, voidDust: 490, gold: 2450, elemental: { 土: 10, 极: 3 } },
  死灵之书: { fromMonster: true, voidDust: 2400, gold: 12000, elemental: { 木: 20, 火: 15 } },
  灵魂护符: { fromMonster: true, voidDust: 2400, gold: 12000, elemental: { 金: 15, 火: 20 } },
  特制尸油: { fromMonster: true, voidDust: 2400, gold: 12000, elemental: { 土: 10, 水: 15 } },
  精铁断剑: { fromMonster: true, voidDust: 3200, gold: 16000, elemental: { 金: 30 } },
  大剑士徽章: { fromMonster: true, voidDust: 3200, gold: 16000, elemental: { 金: 15, 土: 15 } },
  龙鳞: { fromMonster: true, voidDust: 7000, gold: 30000, elemental: { 火: 20, 金: 20 } },
  龙皮: { fromMonster: true, voidDust: 3200, gold: 16000, elemental: { 木: 15, 火: 30 } },
  龙血: { fromMonster: true, voidDust: 2400, gold: 12000, elemental: { 木: 10, 水: 20, 火: 10 } },
  诅咒魂晶: { fromMonster: true, voidDust: 8000, gold: 40000, elemental: { 极: 20 } },
  精密骨骼: { fromMonster: true, voidDust: 450, gold: 2250, elemental: { 金: 5, 土: 10 } },
  骨质大剑: { fromMonster: true, voidDust: 450, gold: 2250, elemental: { 金: 10, 土: 5 } },
  战士徽章: { fromMonster: true, voidDust: 450, gold: 2250, elemental: { 金: 5, 木: 10 } },
  赐福铠甲: { fromMonster: true, voidDust: 450, gold: 2250, elemental: { 金: 10, 火: 5 } },
  巨魔骨矛: { fromMonster: true, voidDust: 450, gold: 2250, elemental: { 金: 10, 土: 5 } },
  巨魔颅骨: { fromMonster: true, voidDust: 450, gold: 2250, elemental: { 火: 3, 土: 12 } },
  魔法宝石: { fromMonster: true, voidDust: 600, gold: 3000, elemental: { 火: 5, 水: 5, 土: 5 } },
  法师帽: { fromMonster: true, voidDust: 600, gold: 3000, elemental: { 木: 15 } },
  精密断弓: { fromMonster: true, voidDust: 600, gold: 3000, elemental: { 金: 2, 木: 10 } },
  附魔箭矢: { fromMonster: true, voidDust: 600, gold: 3000, elemental: { 木: 8, 金: 1 } },
  灰白的皮: { fromMonster: true, voidDust: 600, gold: 3000, elemental: { 金: 10, 土: 5 } },
  枯朽粘液: { fromMonster: true, voidDust: 600, gold: 3000, elemental: { 水: 10, 土: 5 } },
  赐福长枪: { fromMonster: true, voidDust: 750, gold: 3750, elemental: { 金: 10, 极: 3 } },
  骑士徽章: { fromMonster: true, voidDust: 750, gold: 3750, elemental: { 金: 8, 木: 8 } },
  鲜血图腾: { fromMonster: true, voidDust: 750, gold: 3750, elemental: { 水: 3, 木: 8, 土: 5 } },
  鲜血骨爪: { fromMonster: true, voidDust: 750, gold: 3750, elemental: { 水: 5, 土: 10 } },
  元素印记: {
    fromMonster: true,
    voidDust: 750,
    gold: 3750,
    elemental: { 金: 4, 木: 4, 水: 4, 火: 4, 土: 4 },
  },
  女巫徽章: { fromMonster: true, voidDust: 750, gold: 3750, elemental: { 金: 6, 木: 10 } },
  冠军凭证: { fromMonster: true, voidDust: 8000, gold: 40000, elemental: { 水: 5, 土: 10 } },
  神赐徽章: {
    canUse: true,
    quality: 4,
    fromMonster: true,
    voidDust: 10000,
    gold: 50000,
    text: '只能在神殿使用，将当前神殿对应神灵的1000神眷转为1000信仰。',
    func: offerBadge,
  },
  赐福神力: { fromMonster: true, voidDust: 8000, gold: 40000, elemental: { 极: 30 } },
  神圣重锤: {
    fromMonster: true,
    voidDust: 8000,
    gold: 40000,
    text: '带有神力的锤子，你可以用它给装备锤炼，重新决定它的品质，概率是锻造的10倍，受锻造熟练度影响。特别提醒：先做符文之语，再锤炼品质的话，不就可以获得高品质的符文之语装备了！',
  },
  龙魂: { fromMonster: true, voidDust: 6000, gold: 30000, elemental: { 火: 30 } },
  巨龙之殇: { fromMonster: true, voidDust: 12000, gold: 60000, elemental: { 木: 20, 极: 5 } },
  负重锁链: { fromMonster: true, voidDust: 700, gold: 3500, elemental: { 金: 20 } },
  染血锁环: { fromMonster: true, voidDust: 700, gold: 3500, elemental: { 水: 5, 金: 15 } },
  狂信徽章: { fromMonster: true, voidDust: 700, gold: 3500, elemental: { 火: 10, 土: 10 } },
  信仰雕像: { fromMonster: true, voidDust: 700, gold: 3500, elemental: { 火: 5, 土: 15 } },
  卫士之盾: { fromMonster: true, voidDust: 700, gold: 3500, elemental: { 金: 15, 木: 5 } },
  卫士徽章: { fromMonster: true, voidDust: 700, gold: 3500, elemental: { 金: 5, 木: 15 } },
  制式战弓: { fromMonster: true, voidDust: 700, gold: 3500, elemental: { 木: 15, 金: 5 } },
  制式箭矢: { fromMonster: true, voidDust: 700, gold: 3500, elemental: { 木: 10, 金: 5 } },
  猎人陷阱: { fromMonster: true, voidDust: 930, gold: 4650, elemental: { 金: 5, 木: 10, 土: 5 } },
  鲜血毛皮: { fromMonster: true, voidDust: 930, gold: 4650, elemental: { 水: 5, 木: 10, 火: 5 } },
  淬毒匕首: { fromMonster: true, voidDust: 930, gold: 4650, elemental: { 金: 10, 木: 5, 土: 5 } },
  精铁钩爪: { fromMonster: true, voidDust: 930, gold: 4650, elemental: { 金: 5, 木: 5, 火: 10 } },
  浸水皮: { fromMonster: true, voidDust: 930, gold: 4650, elemental: { 水: 10, 木: 5, 土: 5 } },
  战兽爪: { fromMonster: true, voidDust: 930, gold: 4650, elemental: { 金: 8, 木: 8, 土: 4 } },
  白鳞: { fromMonster: true, voidDust: 930, gold: 4650, elemental: { 金: 5, 木: 10, 水: 5 } },
  白皮: { fromMonster: true, voidDust: 930, gold: 4650, elemental: { 水: 5, 木: 10, 土: 5 } },
  女妖手爪: { fromMonster: true, voidDust: 1160, gold: 5800, elemental: { 金: 7, 木: 8, 火: 5 } },
  女妖翅膀: { fromMonster: true, voidDust: 1160, gold: 5800, elemental: { 火: 3, 木: 15, 水: 2 } },
  女妖心脏: { fromMonster: true, voidDust: 1160, gold: 5800, elemental: { 木: 20 } },
  飓风魔核: { fromMonster: true, voidDust: 1160, gold: 5800, elemental: { 火: 10, 木: 5, 水: 5 } },
  飓风魔皮: { fromMonster: true, voidDust: 1160, gold: 5800, elemental: { 火: 5, 木: 10, 水: 5 } },
  龙兽肝脏: { fromMonster: true, voidDust: 1160, gold: 5800, elemental: { 木: 10, 土: 10 } },
  荣耀长枪: { fromMonster: true, voidDust: 1160, gold: 5800, elemental: { 金: 10, 木: 10 } },
  荣耀马鞍: { fromMonster: true, voidDust: 1160, gold: 5800, elemental: { 金: 5, 木: 5, 土: 10 } },
  神圣连枷: { fromMonster: true, voidDust: 1160, gold: 5800, elemental: { 金: 5, 火: 10, 土: 5 } },
  神圣长袍: { fromMonster: true, voidDust: 1160, gold: 5800, elemental: { 水: 5, 木: 10, 火: 5 } },
  水晶空瓶: { fromMonster: true, voidDust: 3200, gold: 16000, elemental: { 土: 10, 极: 10 } },
  战争号角: { fromMonster: true, voidDust: 4800, gold: 24000, elemental: { 火: 10, 木: 10, 土: 10 } },
  沙尘印记: { fromMonster: true, voidDust: 8000, gold: 40000, elemental: { 金: 10, 土: 30 } },
  暴风龙眼: { fromMonster: true, voidDust: 8000, gold: 40000, elemental: { 火: 10, 水: 20, 土: 10 } },
  烈焰亚龙牙: { fromMonster: true, voidDust: 2000, gold: 10000, elemental: { 木: 10, 火: 15 } },
  冰霜亚龙牙: { fromMonster: true, voidDust: 2000, gold: 10000, elemental: { 木: 10, 水: 15 } },
  剧毒亚龙牙: { fromMonster: true, voidDust: 2000, gold: 10000, elemental: { 木: 10, 土: 15 } },
  黑暗亚龙牙: { fromMonster: true, voidDust: 2000, gold: 10000, elemental: { 木: 10, 金: 15 } },
  红龙魂: { voidDust: 9000, gold: 45000, elemental: { 火: 30 } },
  蓝龙魂: { voidDust: 9000, gold: 45000, elemental: { 水: 30 } },
  绿龙魂: { voidDust: 9000, gold: 45000, elemental: { 土: 30 } },
  黑龙魂: { voidDust: 9000, gold: 45000, elemental: { 金: 30 } },
  草木神力精华: { quality: 4, voidDust: 0, gold: 0, text: '草木之神的神力精华' },
  森林神力精华: { quality: 4, voidDust: 0, gold: 0, text: '森林之神的神力精华' },
  山脉神力精华: { quality: 4, voidDust: 0, gold: 0, text: '山脉之神的神力精华' },
  大地神力精华: { quality: 4, voidDust: 0, gold: 0, text: '大地之神的神力精华' },
  生命神力精华: { quality: 4, voidDust: 0, gold: 0, text: '生命之神的神力精华' },
  弑神之证: { voidDust: 0, gold: 0, text: '杀死主神的证明' },
  草木真神之力: { quality: 4, voidDust: 0, gold: 0, text: '世界真实度100%时，由草木之神掉落' },
  森林真神之力: { quality: 4, voidDust: 0, gold: 0, text: '世界真实度100%时，由森林之神掉落' },
  山脉真神之力: { quality: 4, voidDust: 0, gold: 0, text: '世界真实度100%时，由山脉之神掉落' },
  大地真神之力: { quality: 4, voidDust: 0, gold: 0, text: '世界真实度100%时，由大地之神掉落' },
  生命真神之力: { quality: 4, voidDust: 0, gold: 0, text: '世界真实度100%时，由生命之神掉落' },
};

/** Each teaches the forging of one piece. */
export const blueprints: Rows<ElementCfg> = getBatchItem<Partial<ElementCfg>>(
  [
    '软皮甲',
    '利齿匕首',
    '兽皮甲',
    '兽爪拳刃',
    '甲壳衣',
    '羽刃扇',
    '哥布林杀手',
    '弱小联合',
    '冲锋甲',
    '麦林之刃',
    '矮人之心',
    '重锤',
    '残火盔甲',
    '熔火剑',
    '疯狂撕咬',
    '灵魂外壳',
    '鱼蟹锤',
    '刺壳甲',
    '鳞枪',
    '蓝龟板甲',
    '碧水枪',
    '波涛甲',
    '潮汐权杖',
    '怒浪重皮',
    '战刀',
    '柔韧软甲',
    '魔兽锋芒',
    '魔兽骨甲',
    '元素冲击',
    '兽人战甲',
    '兽人必须死',
    '紫晶狂兽神',
    '强酸利刃',
    '强韧重甲',
    '御灵权杖',
    '毒刺铠甲',
    '荒原战刀',
    '亚龙皮甲',
    '大地兽骨锤',
    '大地兽骨甲',
    '闪耀骑士剑',
    '狰狞巨兽',
    '僵尸剑',
    '僵尸甲',
    '灵魂毒刺',
    '血肉护甲',
    '亡灵之手',
    '亡灵石甲',
    '怨恨长枪',
    '诅咒铠甲',
    '荒骨之咬',
    '赐福甲胄',
    '魔法弓',
    '魔法斗篷',
    '元素之灵',
    '元素庇佑',
    '狂信战锤',
    '信仰卫士',
    '狩猎长刀',
    '猎人皮甲',
    '荣耀魔剑',
    '妖风圣衣',
    '亚龙之咬',
    '亚龙鳞甲',
    '龙魂之力',
    '龙魂守护',
  ],
  blueprintRow,
);

/**
 * Goods that serve as crafting stock; none of the rows can be used directly. In each row that has
 * both values, gold is five times voidDust, as with 2000 and 10000 for 金锭, so a new price should
 * move the two together. 虚空粉尘 writes its weight of 0 out, as a field left away is not the same as
 * a zero.
 */
export const craftingMaterials: Rows<ElementCfg> = {
  布: { voidDust: 5, gold: 25 },
  铁锭: { weight: 10, voidDust: 10, gold: 50 },
  铜锭: { weight: 10, voidDust: 10, gold: 50 },
  金锭: { weight: 20, voidDust: 2000, gold: 10000 },
  虚空粉尘: { weight: 0 },
  荧光粉: { voidDust: 5, gold: 25 },
};

/**
 * A row may be empty: 冰霜结晶 puts its name in the table and sets no field of its own. The coin's
 * text speaks of the load between playthroughs, but the row holds only its weight of 0 and that
 * text.
 */
export const craftedMaterials: Rows<ElementCfg> = {
  冰霜结晶: {},
  命运硬币: { weight: 0, text: '跳周目时不计入负重' },
};

/**
 * Rows without canUse or func, so the uses named in their texts, such as the one piece spent per
 * trip through a portal, are descriptions and not behaviour set here. 宓兰香精 stands out with 10000
 * of one element, where the other rows with elements stay at 30 or below. Where gold is given it
 * is again five times voidDust: 100 and 500 for 时空碎片.
 */
export const rareMaterials: Rows<ElementCfg> = {
  宓兰香精: { elemental: { 极: 10000 }, voidDust: 10, gold: 50, text: '蕴含极多的极元素，用于元素实验室' },
  五龙魂: { voidDust: 0, text: '五条龙的灵魂合而为一，制造材料' },
  五彩石: { voidDust: 0, text: '五色宝石合而为一，制造材料' },
  时空粉尘: { voidDust: 10, gold: 50, text: '时空的细屑，制造材料；用传送门去其他地图的家时，每次消耗1个' },
  时空碎片: { voidDust: 100, gold: 500, text: '时空的碎片，制造材料；用传送门进入副本时，每次消耗1个' },
  神格: { voidDust: 100000, gold: 500000, text: '神灵的本源，制造材料' },
  天赋神晶: {
    voidDust: 10000,
    gold: 50000,
    text: '在天赋祭坛制造各种族的觉醒道具',
  },
};
