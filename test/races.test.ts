import { expect, test } from 'vitest';
import { startBattle } from '../src/battle/start';
import { initAttr } from '../src/character/attributes';
import { getAtkSpd, getLevelUpExp, getNoHunger, initRaces } from '../src/character/race';
import type { GameData } from '../src/core/record';
import { elementCfgs, races } from '../src/core/tables';
import { addItem } from '../src/items/bag';
import { createBattleMonster } from '../src/monsters/factory';
import { renderMonster } from '../src/monsters/scaling';
import {
  checkRaceOnceAwaken,
  openRebirth,
  superRebirthSelectRace,
  talentAwakening,
} from '../src/races/awakening';
import {
  addCustomSkill,
  changeCustomSkillName,
  clickAddOrReduce,
  clickAddOrReduceSkill,
  customRaceOk,
  getDesign,
  selectAttrRadio,
  selectSkillRadio,
  selectSkillType,
} from '../src/races/designer';
import { setSuperRace } from '../src/races/transcend';
import type { CustomEffectSkill, SuperRaceCfg } from '../src/races/types';
import { newGame } from './game';

test('the next level costs challengers half, and shadow demons more with each transformation', () => {
  const costs = ['人类', '踏荒人', '影魔-暗影工匠'].map((race) => {
    newGame({ race, level: 10, is: { useEmbs: 5 } });
    return getLevelUpExp();
  });
  expect(costs).toEqual([1000, 500, 1500]);
});

test('a brain spider eats until it has taken a monster', () => {
  const play = newGame({ race: '操脑蛛' });
  expect(getNoHunger()).toBe(false);
  const wolf = newGame({ race: '人类' }).fight('狼');
  const spider = newGame({ race: '操脑蛛' });
  spider.data.control = wolf;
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
  expect(play.data.mount).toBe(play.held('坐骑：狮鹫'));
  play.use('技能石：解除操纵');
  play.equip('坐骑：金龙');
  play.fight('狼');
  expect(play.data.mount).toBe(play.held('坐骑：狮鹫'));
});

test('a spider keeps the body that its own rage has worn down to nothing', async () => {
  const play = newGame({ race: '操脑蛛' });
  play.data.control = { ...createBattleMonster('狼', { isControl: true }), hp: 0, maxHp: 0 };
  await play.save();
  await play.reload();
  expect(play.data.control).toMatchObject({ name: '狼', hp: 0, maxHp: 0 });
});

test('every stone and start item of every race exists, and every awakening leads somewhere', () => {
  newGame();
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
  const notes = [...races.keys()].map((name) => races.row(name).sheetNote?.());
  expect(JSON.stringify(notes)).toContain('12.35');
  expect(JSON.stringify(notes)).not.toContain(amount);
});

test('each race can be chosen, from the start or once something has unlocked it', () => {
  newGame();
  const sources = import.meta.glob<string>('../src/**/*.ts', {
    query: '?raw',
    import: 'default',
    eager: true,
  });
  const game = Object.values(sources).join('\n');
  const isUnlockedSomewhere = (name: string) => new RegExp(`unlock\\w*\\(\\s*'${name}'`, 'i').test(game);
  const basic = [...races.keys()].filter((name) => !name.includes('-'));
  const closed = basic.filter((name) => !initRaces.includes(name) && !isUnlockedSomewhere(name));
  expect(closed, 'races that no player ever gets').toEqual([]);
});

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
  play.held('黄昏盾牌').level = 1;
  play.equip('黄昏盾牌');
  play.use('史莱姆进化石');
  expect(play.data).toMatchObject({ level: 1, divinity: 50, reduceHart: 0.3 });
});

test('a slime swallows its mucus once', () => {
  const play = newGame({ race: '史莱姆', bag: { 粘液: 3, 史莱姆精华: 2, '技能石：吞噬': 2 } });
  play.use('技能石：吞噬');
  play.use('技能石：吞噬');
  expect([play.data.mucus, play.data.bag]).toEqual([13, []]);
  addItem('史莱姆精华', 9);
  addItem('技能石：吞噬');
  play.held('史莱姆精华').isLock = true;
  play.use('技能石：吞噬');
  expect([play.data.mucus, play.held('史莱姆精华').quantity]).toEqual([13, 9]);
});

test('a divine slime drinks only what no lock keeps', () => {
  const play = newGame({ race: '神性史莱姆', bag: { 神性液体: 9, '技能石：融入': 1 } });
  Object.assign(play.held('神性液体'), { isLock: true, lockNum: 6 });
  play.use('技能石：融入');
  expect([play.data.divinity, play.held('神性液体').quantity]).toEqual([15, 6]);
});

test('a heavy rider gives up the speed of its kind', () => {
  const play = newGame({ race: '半人马', level: 60 });
  races.row('半人马').onCreate?.();
  talentAwakening('半人马-重骑兵');
  expect(play.data.spd).toBe(0);
});

const healing: CustomEffectSkill = {
  type: '效果类',
  name: '回春',
  useNum: 20,
  onlyOne: true,
  atkUpRate: 0,
  defUpRate: 0,
  levelUpAtk: 0,
  levelUpDef: 0,
  atkAddHp: 0,
  levelAddHp: 5,
  addReduceHarm: 0,
  addAtkSpd: 0,
  stopPer: 0,
  stopNum: 0,
  shutUpPer: 0,
  shutUpNum: 0,
  monsterDefDown: 0,
  levelMonsterDefDown: 0,
};
const design = (change: Partial<SuperRaceCfg> = {}): SuperRaceCfg => ({
  id: 'one',
  superName: null,
  usedAttrNum: 0,
  attrChange: { hp: 2, atk: 3, atkSpd: 1, noHunger: 1 },
  skills: [healing, { ...healing, name: '威吓' }],
  usedSkillNum: 0,
  ...change,
});

test('a design is applied once, to the character alone, and never in place of a stone of the catalogue', async () => {
  const play = newGame();
  play.conf.superRaces = ['人类'];
  play.conf.superRaceCfg = { 人类: design() };
  const intimidate = elementCfgs.row('技能石：威吓');
  setSuperRace(true);
  setSuperRace();
  expect(play.data.race).toMatchObject({ hp: 240, atk: 6, noHunger: true });
  expect(getAtkSpd()).toBe(4);
  expect(races.row('人类').hp).toBe(200);
  expect(elementCfgs.row('技能石：回春').text).toMatchObject({
    html: expect.stringContaining('恢复玩家等级*5点'),
  });
  expect(elementCfgs.row('技能石：威吓')).toBe(intimidate);

  addItem('技能石：回春', 3);
  await play.save();
  await play.reload();
  expect(play.held('技能石：回春').quantity).toBe(3);

  // Another design was published since: this character goes on as a plain one.
  play.conf.superRaceCfg.人类 = design({ id: 'two' });
  setSuperRace();
  expect(play.data.superRaceCfg).toBe(null);
  expect(play.asked).toContain('这个角色使用的超脱配置已经被重置，当前角色已变为普通角色');
});

test('a rebirth starts over at level 1, keeps the bag and never lowers what a deity thinks', () => {
  const play = newGame({ level: 50, bag: { 超级转生卷轴: 1, 石头: 7 } });
  play.data.deitys.水之女神 = { godFavor: 5000, belief: 10 };
  openRebirth({ byScroll: true });
  superRebirthSelectRace('水之神裔');
  expect(play.data).toMatchObject({ level: 1, exp: 0, hp: 100, changeRace: true });
  expect(play.data.deitys.水之女神).toEqual({ godFavor: 5000, belief: 2000 });
  expect(play.data.bag.map(({ name }) => name)).toEqual(['石头', '水', '水之女神回城卷']);
});

test.each<[string, boolean, Partial<GameData>, string]>([
  ['人类', false, {}, ''],
  ['人类', true, {}, '，此后无法使用登神长阶和超脱之门'],
  ['魅魔', false, {}, ''],
  ['魅魔', false, { blood: [{ name: '狼', num: 10 }] }, '，吸收过的精气消失'],
])('before a rebirth a %s reads what it costs, and no more', (race, byScroll, is, more) => {
  const play = newGame({ race, level: 50, bag: { 超级转生卷轴: 1 }, is });
  play.answer(false);
  openRebirth({ byScroll });
  superRebirthSelectRace('水之神裔');
  expect(play.asked).toEqual([`是否确认变为水之神裔？你会变为1级，经验清零${more}`]);
});

test('a designed attack needs somebody whose strength it has', () => {
  const play = newGame();
  addCustomSkill();
  selectSkillType(0, '攻击类');
  changeCustomSkillName(0, '连斩');
  clickAddOrReduceSkill(0, 'atkNum', true);
  customRaceOk();
  expect(play.floating).toContain('攻击类技能至少需要选择一项加成（玩家攻击加成或武器攻击加成）');
});

test('a design that never hungers holds for a race that sometimes does', () => {
  const play = newGame({ race: '操脑蛛' });
  expect(getNoHunger()).toBe(false);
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
  setSuperRace(true);
  expect(play.data.race.noHunger).toBe(true);
});

test('a design spends its points, holds what is locked, and is published as it was', () => {
  const play = newGame({ race: '人类-战士' });
  play.conf.superRaces = ['人类'];
  selectAttrRadio('noHunger', true);
  for (let i = 0; i < 3; i++) clickAddOrReduce('attrPoint', true);
  expect(getDesign()).toMatchObject({ usedAttrNum: 80, attrChange: { noHunger: 1, attrPoint: 1 } });
  selectAttrRadio('noHunger', false);
  clickAddOrReduce('attrPoint', false);
  expect(getDesign().usedAttrNum).toBe(0);

  addCustomSkill();
  selectSkillType(0, '效果类');
  selectSkillRadio(0, 'onlyOne', false);
  clickAddOrReduceSkill(0, 'atkUpRate', true);
  expect(getDesign().skills[0]).toMatchObject({ onlyOne: true, atkUpRate: 0.5, useNum: 20 });
  selectSkillRadio(0, 'onlyOne', false);
  expect(play.floating).toContain('因为设置了【攻击提高倍率】，【限用一次】已被锁定且无法修改');
  for (let i = 0; i < 5; i++) clickAddOrReduceSkill(0, 'atkUpRate', true);
  expect(getDesign()).toMatchObject({ usedSkillNum: 100, skills: [{ atkUpRate: 2.5 }] });

  changeCustomSkillName(0, '威吓');
  customRaceOk();
  expect(play.floating).toContain('技能名【威吓】重复，请勿重复填写');
  changeCustomSkillName(0, '怒吼');
  customRaceOk();
  expect(play.asked.slice(-2)).toEqual([
    '你没有使用完所有属性修改点或技能制作点，是否继续发布？',
    '超脱种族发布成功！',
  ]);
  clickAddOrReduceSkill(0, 'atkUpRate', false);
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
  superRebirthSelectRace('人类');
  expect(play.data.blood).toEqual([]);
});

test('a spider that enters the next playthrough at a low level finds a body there', () => {
  const play = newGame({ race: '操脑蛛', level: 35, is: { order: 2 } });
  const { data } = play;
  renderMonster();
  startBattle('狼', { isPlayerFirst: true });
  expect(data.control).toBeNull();
  startBattle('史莱姆', { isPlayerFirst: true });
  expect([data.control?.name, data.level]).toEqual(['史莱姆', 35]);
});
