/*
 * Checks what sets one race apart from another, and how a character changes race by awakening, by
 * rebirth or through a design of the player's own. The tested functions take no game as an
 * argument: they work on the one that `newGame` set up last, so that call has to come first. A
 * design passes through three stages: the designer functions edit a draft that `getDesign`
 * returns, `customRaceOk` checks it and publishes it to `conf.superRaceCfg`, and `setSuperRace`
 * applies the published one to the character. Results are read from the data, from the questions
 * asked and from the floating texts.
 */
import { expect, test } from 'vitest';
import { startBattle } from '../src/battle/start';
import { initAttr } from '../src/character/attributes';
import { getAtkSpd, getLevelUpExp, getNoHunger, initRaces } from '../src/character/race';
import { toHtml } from '../src/core/markup';
import type { Difficulty, GameData } from '../src/core/record';
import { elementCfgs, races } from '../src/core/tables';
import { addItem } from '../src/items/bag';
import { createPiece } from '../src/items/piece';
import { createBattleMonster } from '../src/monsters/factory';
import { renderMonster } from '../src/monsters/scaling';
import { type BodyPart, enchantClaw, getEnchantables } from '../src/races/ancestors';
import {
  checkRaceOnceAwaken,
  getRebirthRaces,
  openRebirth,
  superRebirthSelectRace,
  talentAwakening,
} from '../src/races/awakening';
import { getSkillText, newSkill } from '../src/races/design';
import {
  addCustomSkill,
  changeCustomSkillName,
  clickAddOrReduce,
  clickAddOrReduceSkill,
  customRaceOk,
  getDesign,
  removeCustomSkill,
  selectAttrRadio,
  selectSkillRadio,
  selectSkillType,
} from '../src/races/designer';
import { getSuperName, setSuperRace } from '../src/races/transcend';
import type { CustomAttackSkill, CustomEffectSkill, CustomSkillCfg, SuperRaceCfg } from '../src/races/types';
import { initGameData } from '../src/start/newGame';
import { newGame, plain } from './game';

test('the next level costs challengers half, and shadow demons more with each transformation', () => {
  const costs = ['人类', '踏荒人', '影魔-暗影工匠'].map((race) => {
    // All three get `useEmbs` 5, so the human's plain 1000 also shows that the value counts for
    // the shadow demon alone among them.
    newGame({ race, level: 10, is: { useEmbs: 5 } });
    return getLevelUpExp();
  });
  expect(costs).toEqual([1000, 500, 1500]);
});

test('a brain spider eats until it has taken a monster', () => {
  const play = newGame({ race: '操脑蛛' });
  expect(getNoHunger()).toBe(false);
  // This human's game serves only to get a wolf as it stands in battle. The next line starts a
  // fresh game, so the spider does not inherit anything from the fight.
  const wolf = newGame({ race: '人类' }).fight('狼');
  const spider = newGame({ race: '操脑蛛' });
  spider.data.control = wolf;
  // Putting a monster into `control` does not by itself change the totals. The recalculation adds
  // the wolf's hp to the spider's 100 and takes over its attack.
  initAttr();
  expect(getNoHunger()).toBe(true);
  expect(spider.data).toMatchObject({ maxHp: 100 + wolf.hp, atk: wolf.atk, hunger: 0, maxWater: 0 });
  expect(play.data.race.name).toBe('操脑蛛');
});

test('a brain spider that says no reads no refusal', () => {
  const play = newGame({ race: '操脑蛛', level: 3 });
  play.answer(false);
  play.fight('狼');
  expect(play.asked).toHaveLength(1);
  play.fight('蜘蛛');
  // The one refusal comes from the second fight, with a monster that cannot be taken. Declining
  // the wolf must not leave such a text as well.
  expect(play.floating.filter((text) => text.includes('操纵'))).toEqual(['你不能操纵这只怪物']);
});

test('a spider with a new body rides what it rode on the last one', () => {
  const play = newGame({
    race: '操脑蛛',
    level: 50,
    bag: { '坐骑：狮鹫': 1, '坐骑：金龙': 1, '技能石：解除操纵': 2 },
  });
  play.fight('狼');
  play.equip('坐骑：狮鹫');
  play.use('技能石：解除操纵');
  play.fight('狼');
  // `toBe` asks for the very piece in the bag, not for a copy with the same values.
  expect(play.data.mount).toBe(play.held('坐骑：狮鹫'));
  play.use('技能石：解除操纵');
  // Equipped while no monster is held, the dragon must not displace the griffon that the last body
  // rode.
  play.equip('坐骑：金龙');
  play.fight('狼');
  expect(play.data.mount).toBe(play.held('坐骑：狮鹫'));
});

test('a spider keeps the body that its own rage has worn down to nothing', async () => {
  const play = newGame({ race: '操脑蛛' });
  // Zero is a valid value here: loading must not take a body with 0 hp for a missing one or fill
  // it up again.
  play.data.control = { ...createBattleMonster('狼', { isControl: true }), hp: 0, maxHp: 0 };
  await play.save();
  await play.reload();
  expect(play.data.control).toMatchObject({ name: '狼', hp: 0, maxHp: 0 });
});

test('every stone and start item of every race exists, and every awakening leads somewhere', () => {
  newGame();
  // A skill key counts up to its first hyphen, so a key `a-b` asks for `技能石：a`. A `godRace` of
  // '-1' is skipped because it names no race. Collecting the names first lets one failure show all
  // of them.
  const missing = [...races.values()].flatMap(({ skills, initItems, godRace }) => [
    ...Object.keys(skills)
      .map((key) => `技能石：${key.split('-')[0]}`)
      .concat(initItems.map(({ name }) => name))
      .filter((name) => !elementCfgs.has(name)),
    ...(godRace && godRace !== '-1' && !races.has(godRace) ? [godRace] : []),
  ]);
  expect(missing, 'named by races, and in no table').toEqual([]);
});

test('no race tells more than two decimals of itself', () => {
  const amount = 12.3456;
  const of = { divinity: amount, soul: amount, spi: amount, mucus: amount, bodyWeight: amount };
  newGame({ is: { ...of, merit: amount, karma: amount } });
  // Races without a note give undefined, which becomes null in the JSON text and does no harm.
  const notes = [...races.keys()].map((name) => races.row(name).sheetNote?.());
  // Without this check, notes that show no numbers at all would pass the next one.
  expect(JSON.stringify(notes)).toContain('12.35');
  expect(JSON.stringify(notes)).not.toContain(amount);
});

test('each race can be chosen, from the start or once something has unlocked it', () => {
  newGame();
  // The sources are read as plain text, because an unlock is a call somewhere in the code and not
  // an entry in a table.
  const sources = import.meta.glob<string>('../src/**/*.ts', {
    query: '?raw',
    import: 'default',
    eager: true,
  });
  const game = Object.values(sources).join('\n');
  // Finds calls whose name contains `unlock` and whose first argument is the race as a literal in
  // single quotes. A name passed through a variable or in other quotes would be reported as never
  // unlocked.
  const isUnlockedSomewhere = (name: string) => new RegExp(`unlock\\w*\\(\\s*'${name}'`, 'i').test(game);
  // Names with a hyphen, such as 人类-战士, are reached by awakening and need no unlocking.
  const basic = [...races.keys()].filter((name) => !name.includes('-'));
  const closed = basic.filter((name) => !initRaces.includes(name) && !isUnlockedSomewhere(name));
  expect(closed, 'races that no player ever gets').toEqual([]);
});

// Each row breaks one condition: one level too few, another race, and a human who has awakened
// already and so no longer counts as 人类.
test.each([
  [{ level: 59 }, '人类-法师', '至少60级才可以使用！'],
  [{ level: 60, race: '史莱姆' }, '人类-法师', '只有人类才能使用！'],
  [{ level: 60, race: '人类-战士' }, '人类-法师', '只有人类才能使用！'],
])('%j cannot awaken into %s', (scene, race, refusal) => {
  const play = newGame(scene);
  expect(checkRaceOnceAwaken(race)).toBe(false);
  expect(play.floating).toContain(refusal);
});

test('an awakening changes what the character is, and takes off what is above its level', () => {
  const play = newGame({ level: 70, bag: { 石矛: 1, 软皮甲: 1 } });
  // One level apart on purpose: the spear at 61 comes off and the armour at 60 stays on. The
  // points come to 138, two for each of the 69 levels gained since level 1.
  play.held('石矛').level = 61;
  play.held('软皮甲').level = 60;
  play.equip('石矛');
  play.equip('软皮甲');
  expect(checkRaceOnceAwaken('人类-法师')).toBe(true);
  expect(play.data).toMatchObject({ spi: 600, weapon: null, attrPoint: 69 * 2 });
  expect(play.data.armor?.name).toBe('软皮甲');
  expect(races.row('人类-法师').hpUp).toBe(8);
});

test('a slime that evolves is protected by its new skin and by its shield', () => {
  const play = newGame({ race: '史莱姆', level: 20, bag: { 黄昏盾牌: 1, 史莱姆进化石: 1 } });
  // The evolution takes the slime from level 20 to 1, so the shield is set to the level that the
  // slime will have. The 0.3 below is the sum of skin and shield.
  play.held('黄昏盾牌').level = 1;
  play.equip('黄昏盾牌');
  play.use('史莱姆进化石');
  expect(play.data).toMatchObject({ level: 1, divinity: 50, reduceHart: 0.3 });
});

test('a slime swallows its mucus once', () => {
  const play = newGame({ race: '史莱姆', bag: { 粘液: 3, 史莱姆精华: 2, '技能石：吞噬': 2 } });
  play.use('技能石：吞噬');
  // The first stone has swallowed everything, so the second is used up without adding to the 13.
  play.use('技能石：吞噬');
  expect([play.data.mucus, play.data.bag]).toEqual([13, []]);
  addItem('史莱姆精华', 9);
  addItem('技能石：吞噬');
  // The lock protects the whole stack: the mucus stays at 13 and all 9 remain.
  play.held('史莱姆精华').isLock = true;
  play.use('技能石：吞噬');
  expect([play.data.mucus, play.held('史莱姆精华').quantity]).toEqual([13, 9]);
});

test('a divine slime drinks only what no lock keeps', () => {
  const play = newGame({ race: '神性史莱姆', bag: { 神性液体: 9, '技能石：融入': 1 } });
  // `lockNum` protects only a part. Of 9 units 6 are kept, so 3 are drunk and bring the divinity
  // to 15.
  Object.assign(play.held('神性液体'), { isLock: true, lockNum: 6 });
  play.use('技能石：融入');
  expect([play.data.divinity, play.held('神性液体').quantity]).toEqual([15, 6]);
});

test("a lizardman's claws hold the last piece that he put into them, and keep what it gave", () => {
  const play = newGame({ race: '蜥蜴人', level: 9 });
  const { data } = play;
  initAttr();
  // The order of these values matches the rows of gains below, which are added to them by index.
  const getStrength = () => [data.atk, data.def, data.maxHp, data.suck, data.reduceHart];
  const bare = getStrength();
  // The second piece is weaker in some values and stronger in others. Attack must go from +50 to
  // +20 and defence from +7 to +30, which rules out both adding the two up and keeping the better
  // of each.
  for (const gains of [
    [50, 7, 100, 5, 0.25],
    [20, 30, 50, 2, 0.5],
  ]) {
    const [atk, def, hp, suck, defProp] = gains;
    data.bag = [createPiece({ name: '石矛', atk, def, hp, suck, defProp })];
    const before = getStrength();
    // One refusal is queued, so the first attempt changes nothing and the second, with no answer
    // queued, goes through.
    play.answer(false);
    enchantClaw(data.bag[0].id);
    expect(getStrength()).toEqual(before);
    enchantClaw(data.bag[0].id);
    const enchanted = bare.map((value, i) => value + gains[i]);
    expect(getStrength()).toEqual(enchanted);
    // A full recalculation must reach the same totals; a gain added only to the current values
    // would be lost here.
    initAttr();
    expect([getStrength(), data.bag]).toEqual([enchanted, []]);
  }
  // He can wear this one.
  addItem('灵魂威慑', 1, { def: 9 });
  // The piece is being worn when it goes into the claws, so it must leave the weapon slot too. Its
  // 9 defence replaces the 30 of the round before.
  enchantClaw(play.equip('灵魂威慑').id);
  expect([data.weapon, data.def]).toEqual([null, bare[1] + 9]);
});

test.each<[string, BodyPart, string[]]>([
  ['蜥蜴人', '利爪', ['石矛']],
  ['蜥蜴人', '鳞片', ['草甲']],
  ['蜥蜴人-卡格拉玛', '鳞片', ['石矛', '草甲']],
])('%s can put into his %s: %j', (race, part, names) => {
  const play = newGame({ race, bag: { 石矛: 1, 木材: 1, 草甲: 1, 软皮甲: 1, '技能石：重击': 1 } });
  // At level 2 the leather armour appears in none of the three lists, though it is armour like the
  // 草甲. The wood and the skill stone are left out because they are no equipment.
  play.held('软皮甲').level = 2;
  expect(getEnchantables(part).map(({ name }) => name)).toEqual(names);
});

test('a heavy rider gives up the speed of its kind', () => {
  const play = newGame({ race: '半人马', level: 60 });
  // Run by hand so that the speed given at creation is there for the awakening to take away.
  races.row('半人马').onCreate?.();
  talentAwakening('半人马-重骑兵');
  expect(play.data.spd).toBe(0);
});

const healing = { ...newSkill('效果类'), name: '回春', useNum: 20, levelAddHp: 5 } as CustomEffectSkill;
const attack = { ...newSkill('攻击类'), name: '连斩', useNum: 40, playerAtk: true } as CustomAttackSkill;
/**
 * `change` replaces whole fields: a test that passes `skills` or `attrChange` gets none of the
 * defaults within them.
 */
const design = (change: Partial<SuperRaceCfg> = {}): SuperRaceCfg => ({
  id: 'one',
  superName: null,
  usedAttrNum: 0,
  attrChange: { hp: 2, atk: 3, atkSpd: 1, noHunger: 1 },
  skills: [healing, { ...healing, name: '威吓' }],
  usedSkillNum: 0,
  ...change,
});

test('who begins with a design of his own has what it gives from the first', async () => {
  const play = newGame();
  await play.save();
  play.conf.superRaceCfg = { 人类: design() };
  play.conf.superRaces = ['人类'];
  await initGameData('人类', true);
  // Two steps of `hp` raise the human's 200 to 240, and the current hp must start at the new
  // maximum.
  expect(play.data).toMatchObject({ hp: 240, maxHp: 240, race: { usedSuperCfg: 'one' } });
});

test('a design is applied once, to the character alone, and replaces no stone of the catalogue', async () => {
  const play = newGame();
  play.conf.superRaces = ['人类'];
  play.conf.superRaceCfg = { 人类: design() };
  // Held for the `toBe` below: a designed skill whose name the catalogue already has must leave
  // that stone's object in place.
  const intimidate = elementCfgs.row('技能石：威吓');
  // Without true a design is not taken up by a character that has none, even though one is
  // published for its race.
  setSuperRace();
  expect(play.data.superRaceCfg).toBe(null);
  setSuperRace(true);
  // The second call must not add the design again: hp stays at 240 instead of climbing to 280.
  setSuperRace();
  expect(play.data.race).toMatchObject({ hp: 240, atk: 6, noHunger: true });
  expect(getAtkSpd()).toBe(4);
  // The shared table keeps its 200, since the changes belong to the character's own copy of the
  // race.
  expect(races.row('人类').hp).toBe(200);
  expect(elementCfgs.row('技能石：回春').text).toMatchObject({
    html: expect.stringContaining('恢复玩家等级*5点'),
  });
  expect(elementCfgs.row('技能石：威吓')).toBe(intimidate);
  talentAwakening('人类-战士');
  expect(play.data.race).toMatchObject({ name: '人类-战士', usedSuperCfg: 'one' });

  addItem('技能石：回春', 3);
  // The stone of 回春 exists only through the design, so loading must know the design's stones or
  // these three would be lost.
  await play.save();
  await play.reload();
  expect(play.held('技能石：回春').quantity).toBe(3);

  // Another design was published since: this character goes on as a plain one.
  play.conf.superRaceCfg.人类 = design({ id: 'two' });
  // The character still carries the id 'one' while the published design is 'two'. The mismatch
  // strips the design off and tells the player.
  setSuperRace();
  expect(play.data.superRaceCfg).toBe(null);
  expect(play.asked).toContain('这个角色使用的超脱配置已经被重置，当前角色已变为普通角色');
});

test.each([true, false])(
  'a rebirth, by the scroll: %s, starts over at level 1, keeps the bag and never lowers what a deity thinks',
  (byScroll) => {
    const play = newGame({ level: 50, bag: { 超级转生卷轴: 1, 石头: 7, 石矛: 1 } });
    play.equip('石矛');
    play.data.deitys.水之女神 = { godFavor: 5000, belief: 10 };
    openRebirth({ byScroll });
    superRebirthSelectRace('水之神裔');
    expect(play.data).toMatchObject({ level: 1, exp: 0, hp: 100, weapon: null, changeRace: byScroll });
    // The new race raises belief from 10 to 2000, but the favour of 5000 is already higher than
    // what it brings and stays.
    expect(play.data.deitys.水之女神).toEqual({ godFavor: 5000, belief: 2000 });
    // Only the scroll is consumed, and only when the rebirth goes by it. The start items of the
    // new race are put behind what was kept.
    const kept = byScroll ? ['石头', '石矛'] : ['超级转生卷轴', '石头', '石矛'];
    expect(play.data.bag.map(({ name }) => name)).toEqual([...kept, '水', '水之女神回城卷']);
  },
);

// A clause appears only for something the character really has: the 魅魔 with empty `blood` gets the
// plain question, the one with ten wolves is told of the loss. Exact comparison catches a clause
// too many.
test.each<[string, boolean, Partial<GameData>, string]>([
  ['人类', false, {}, ''],
  ['人类', true, {}, '，此后无法使用登神长阶和超脱之门'],
  ['魅魔', false, {}, ''],
  ['魅魔', false, { blood: [{ name: '狼', num: 10 }] }, '，吸收过的精气消失'],
  ['蜥蜴人', false, { patriarchEnchantArmor: {} as never }, '，利爪和鳞片的附魔消失'],
  ['人类', false, { superRaceCfg: design() }, '，失去超脱设计'],
])('before a rebirth a %s reads what it costs, and no more', (race, byScroll, is, more) => {
  const play = newGame({ race, level: 50, bag: { 超级转生卷轴: 1 }, is });
  play.answer(false);
  openRebirth({ byScroll });
  superRebirthSelectRace('水之神裔');
  expect(play.asked).toEqual([`是否确认变为水之神裔？你会变为1级，经验清零${more}`]);
});

test.each<[Difficulty, boolean, string[]]>([
  ['正常难度', true, ['人类', '魅魔']],
  ['扩展难度', false, ['人类', '魅魔']],
  ['扩展难度', true, ['人类', '魅魔', '猫人']],
])('on %s, by the scroll: %s, a rebirth offers %j', (diff, byScroll, offered) => {
  const play = newGame({ diff });
  play.conf.races = ['魅魔', '踏荒人'];
  openRebirth({ byScroll });
  // The sample includes three that no row offers: 踏荒人 although it is unlocked, the teaching race,
  // and an awakened form. 猫人 was not unlocked, and needs both the scroll and the extended
  // difficulty.
  const some = ['人类', '魅魔', '猫人', '踏荒人', '教学种族', '人类-战士'];
  expect(some.filter((name) => getRebirthRaces().includes(name))).toEqual(offered);
});

// Parts left at their defaults stay out of the text, and a count is told only where `atkNum` is
// set. `noSuck: true` reads as 可以吸血, so the flag allows the draining. The last row has rounds of
// sealing without a chance, which yields the warning in place of a description.
test.each<[string, CustomSkillCfg]>([
  [
    '对怪物造成3次等同于【玩家攻击力+武器攻击力】1.5倍的无视防御伤害，可以吸血',
    { ...attack, atkNum: 3, weaponAtk: true, rate: 1.5, dd: true, noSuck: true },
  ],
  ['对怪物造成等同于【玩家攻击力】的伤害，不可吸血', attack],
  ['对怪物造成等同于【武器攻击力】的伤害，不可吸血', { ...attack, playerAtk: false, weaponAtk: true }],
  [
    '攻击力提高0.5倍，攻击力提高玩家等级*2，恢复玩家自身攻击力*1点生命值，恢复玩家等级*5点生命值，增加5%减伤，10%的概率使怪物眩晕1回合，该技能每场战斗只能使用一次',
    { ...healing, atkUpRate: 0.5, levelUpAtk: 2, atkAddHp: 1, addReduceHarm: 5, stopPer: 10, stopNum: 1 },
  ],
  [
    '防御力提高1倍，防御力提高玩家等级*4，增加1点攻击速度，怪物防御力降低10%，怪物防御力降低玩家等级*0.2点',
    {
      ...healing,
      onlyOne: false,
      levelAddHp: 0,
      defUpRate: 1,
      levelUpDef: 4,
      addAtkSpd: 1,
      monsterDefDown: 10,
      levelMonsterDefDown: 0.2,
    },
  ],
  ['封印概率和封印回合必须同时存在才能生效', { ...healing, onlyOne: false, levelAddHp: 0, shutUpNum: 2 }],
])('a designed skill reads as what it does: %s', (text, skill) => {
  expect(plain(toHtml(getSkillText(skill)))).toBe(text);
});

test('a design with a fault is not published, and the fault is named', () => {
  const play = newGame();
  const faults: [string, CustomSkillCfg[]][] = [
    ['第2个技能没有填写技能名', [attack, { ...healing, name: '' }]],
    ['第1个技能的技能名太长，不允许超过4个字', [{ ...attack, name: '五个字的名' }]],
    ['技能名【回春】重复，请勿重复填写', [healing, { ...attack, name: '回春' }]],
    ['第1个技能没有进行任何配置', [{ ...healing, useNum: 0 }]],
    ['攻击类技能至少需要选择一项加成（玩家攻击加成或武器攻击加成）', [{ ...attack, playerAtk: false }]],
    ['眩晕概率和眩晕回合必须同时存在才能生效', [{ ...healing, stopPer: 10 }]],
    ['封印概率和封印回合必须同时存在才能生效', [{ ...healing, shutUpNum: 2 }]],
  ];
  for (const [fault, skills] of faults) {
    play.data.customRole = { ...design(), skills };
    customRaceOk();
    expect(play.floating.at(-1)).toBe(fault);
  }
  // Every fault stops the publication before the first question, so nothing is asked and nothing
  // is stored.
  expect([play.asked, play.conf.superRaceCfg]).toEqual([[], {}]);
});

test('a design has 100 points for attributes and 200 for skills, none of which takes more than 100', () => {
  const play = newGame();
  // One raise costs 10 points and adds 5 to `levelAddHp`.
  const raise = (skill: number, times: number) => {
    for (let i = 0; i < times; i++) clickAddOrReduceSkill(skill, 'levelAddHp', true);
  };
  // A step of hp costs one point, so the 101st click finds none left.
  for (let i = 0; i < 101; i++) clickAddOrReduce('hp', true);
  expect(play.floating).toEqual(['可用的属性修改点数不足']);
  for (const [i, name] of ['回春', '回夏', '回秋'].entries()) {
    addCustomSkill();
    selectSkillType(i, '效果类');
    changeCustomSkillName(i, name);
  }
  // Ten raises use up the 100 points of this skill, and the eleventh is refused.
  raise(0, 11);
  expect(play.floating.at(-1)).toBe('单个技能不能消耗超过100点');
  // Together the two skills now hold all 200 points, so the third cannot get even one raise.
  raise(1, 10);
  raise(2, 1);
  expect(play.floating.at(-1)).toBe('可用的技能制作点数不足');
  clickAddOrReduceSkill(2, 'levelAddHp', false);
  expect(play.floating.at(-1)).toBe('这一项你并没有增加过点数');
  // The third skill has nothing configured, which would stop the publication.
  removeCustomSkill(2);
  customRaceOk();
  expect(play.asked[0]).toBe('超脱自定义内容发布后无法修改，只能通过取消超脱+重新超脱来重置，是否确认发布？');

  clickAddOrReduceSkill(0, 'levelAddHp', false);
  // Choosing the type that a skill already has must not reset it: the 45 left after one step back
  // are still there.
  selectSkillType(0, '效果类');
  expect(getDesign()).toMatchObject({
    usedAttrNum: 100,
    usedSkillNum: 190,
    skills: [{ levelAddHp: 45 }, {}],
  });
  customRaceOk();
  // The first publication left two entries, the confirmation and the report of success, so this
  // question is the third.
  expect(play.asked[2]).toBe('你没有使用完所有属性修改点或技能制作点，是否继续发布？');
  // The removed skill gives back its 90 points, which takes the total from 190 to 100.
  removeCustomSkill(0);
  expect(getDesign().usedSkillNum).toBe(100);
  // A different type clears the skill: its 100 points return and the name is gone.
  selectSkillType(0, '攻击类');
  expect(getDesign()).toMatchObject({ usedSkillNum: 0, skills: [{ type: '攻击类', name: '' }] });
});

test('a transcended race bears the name that the player gives it; giving it up takes two answers', () => {
  const play = newGame({ bag: { '技能石：超脱命名': 3, '技能石：取消超脱': 3 } });
  play.conf.superRaces = ['人类', '魅魔'];
  play.conf.superRaceCfg = { 人类: design() };
  expect(getSuperName()).toBe('超');
  // The first name is accepted, the five characters are too long, and null stands for a cancelled
  // prompt. The last two must leave 圣 in place.
  for (const name of ['圣', '五个字的名', null]) {
    play.answer(name);
    play.use('技能石：超脱命名');
    expect(getSuperName()).toBe('圣');
  }
  // A no to either question keeps the race transcended.
  for (const answers of [[false], [true, false]]) {
    play.answer(...answers);
    play.use('技能石：取消超脱');
    expect(play.conf.superRaces).toEqual(['人类', '魅魔']);
  }
  play.use('技能石：取消超脱');
  expect([play.conf.superRaces, play.conf.superRaceCfg]).toEqual([['魅魔'], {}]);
  // Three tries with each stone, and both stacks fall only from 3 to 2: refused and cancelled
  // attempts cost nothing.
  expect(play.data.bag.map(({ quantity }) => quantity)).toEqual([2, 2]);
});

test('a design that never hungers holds for a race that sometimes does', () => {
  const play = newGame({ race: '操脑蛛' });
  expect(getNoHunger()).toBe(false);
  // No monster is held, so only this flag on the character's own race can turn the answer.
  play.data.race.noHunger = true;
  expect(getNoHunger()).toBe(true);
});

test('a race that never hungers keeps that, whatever was tried in its design', () => {
  const play = newGame({ race: '吸血鬼' });
  play.conf.superRaces = ['吸血鬼'];
  selectAttrRadio('noHunger', true);
  expect(play.floating).toContain('这个种族生来如此，不需要花费点数');
  expect(getDesign().usedAttrNum).toBe(0);
  // Designs of earlier versions may say no.
  play.conf.superRaceCfg = { 吸血鬼: design({ attrChange: { noHunger: 0 }, skills: [] }) };
  // The 0 in the design must not overwrite the trait that the race has by birth.
  setSuperRace(true);
  expect(play.data.race.noHunger).toBe(true);
});

test('a design spends its points, holds what is locked, and is published as it was', () => {
  const play = newGame({ race: '人类-战士' });
  play.conf.superRaces = ['人类'];
  selectAttrRadio('noHunger', true);
  // Only the first of the three clicks takes effect: `attrPoint` stays at 1 and the total at 80.
  for (let i = 0; i < 3; i++) clickAddOrReduce('attrPoint', true);
  expect(getDesign()).toMatchObject({ usedAttrNum: 80, attrChange: { noHunger: 1, attrPoint: 1 } });
  // The second round gives back what is already at zero, and must not refund it again and push the
  // total below 0.
  for (let i = 0; i < 2; i++) {
    selectAttrRadio('noHunger', false);
    clickAddOrReduce('attrPoint', false);
    expect(getDesign()).toMatchObject({ usedAttrNum: 0, attrChange: { noHunger: 0, attrPoint: 0 } });
  }

  addCustomSkill();
  selectSkillType(0, '效果类');
  // Lifting the limit of one use costs 30 and restoring it refunds them. The repeated false shows
  // that the same choice is not charged twice.
  for (const [onlyOne, useNum] of [
    [true, 0],
    [false, 30],
    [false, 30],
    [true, 0],
    [false, 30],
  ] as const) {
    selectSkillRadio(0, 'onlyOne', onlyOne);
    expect(getDesign().skills[0]).toMatchObject({ onlyOne, useNum });
  }
  clickAddOrReduceSkill(0, 'atkUpRate', true);
  // Raising the attack rate forces `onlyOne` back to true, which refunds the 30, and costs 20
  // itself.
  expect(getDesign().skills[0]).toMatchObject({ onlyOne: true, atkUpRate: 0.5, useNum: 20 });
  selectSkillRadio(0, 'onlyOne', false);
  expect(play.floating).toContain('因为设置了【攻击提高倍率】，【限用一次】已被锁定且无法修改');
  // Five steps of 20 fill the skill's 100 points. With the one taken above, only four of these
  // clicks count, which gives 2.5.
  for (let i = 0; i < 5; i++) clickAddOrReduceSkill(0, 'atkUpRate', true);
  expect(getDesign()).toMatchObject({ usedSkillNum: 100, skills: [{ atkUpRate: 2.5 }] });

  changeCustomSkillName(0, '威吓');
  customRaceOk();
  // 威吓 is already a stone of the catalogue, so the name is refused although the design has no
  // other skill.
  expect(play.floating).toContain('技能名【威吓】重复，请勿重复填写');
  changeCustomSkillName(0, '怒吼');
  customRaceOk();
  expect(play.asked.slice(-2)).toEqual([
    '你没有使用完所有属性修改点或技能制作点，是否继续发布？',
    '超脱种族发布成功！',
  ]);
  clickAddOrReduceSkill(0, 'atkUpRate', false);
  // Lowering the rate in the draft must not reach the published design, which therefore has to be
  // a separate copy.
  expect(play.conf.superRaceCfg.人类.skills).toMatchObject([{ name: '怒吼', atkUpRate: 2.5 }]);
});

test('what a succubus has absorbed outlasts the way back, and goes with the body only after a yes', () => {
  const is = { blood: [{ name: '狼', num: 12 }] };
  const play = newGame({ race: '魅魔-首领', level: 60, is, bag: { 扭曲怀表: 1 } });
  play.use('扭曲怀表');
  expect(play.data).toMatchObject(is);
  play.answer(false);
  superRebirthSelectRace('人类');
  expect(play.asked.at(-1)).toContain('吸收过的精气消失');
  expect(play.data).toMatchObject(is);
  // No answer is queued this time, so the rebirth is confirmed and the absorbed blood is lost.
  superRebirthSelectRace('人类');
  expect(play.data.blood).toEqual([]);
});

test('a spider that enters the next playthrough at a low level finds a body there', () => {
  const play = newGame({ race: '操脑蛛', level: 35, is: { order: 2 } });
  const { data } = play;
  // Brings the monsters to the strength of `order` 2, which the fights below depend on.
  renderMonster();
  startBattle('狼', { isPlayerFirst: true });
  expect(data.control).toBeNull();
  startBattle('史莱姆', { isPlayerFirst: true });
  // After the wolf was not taken, the slime is, and the spider keeps its level 35.
  expect([data.control?.name, data.level]).toEqual(['史莱姆', 35]);
});
