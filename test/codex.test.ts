/*
 * Holds the codex to what the rest of the game says: links and topic names have to lead somewhere,
 * pages have to be readable, and searches and lists have to contain the right names. The last
 * tests cover achievements and the wounds of a world's boss. Names are gathered from the loaded
 * tables and from the text of the source files, which is read once on import, relative to the
 * working directory. Pages are functions, called after newGame so that a game exists while they
 * are built.
 */
import { readdirSync, readFileSync } from 'node:fs';
import { describe, expect, test } from 'vitest';
import { addStatus, getStatus } from '../src/battle/status';
import {
  checkAchievement,
  claimAchievement,
  claimAllAchievements,
  hasReward,
} from '../src/codex/achievements';
import { codexTypes, findCodexType, getCybernetList, noAiAsk } from '../src/codex/codex';
import { toHtml } from '../src/core/markup';
import { inBattle } from '../src/core/record';
import { session } from '../src/core/session';
import {
  achievements,
  dlcTexts,
  elementCfgs,
  explains,
  monsterCfgs,
  races,
  recipes,
  terrainElements,
} from '../src/core/tables';
import { getProduct } from '../src/home/crafting';
import { timeLapses } from '../src/world/clock';
import { newGame, plain } from './game';

const read = (topic: string) => plain(toHtml(explains.get(topic)!()));

/** Everything that is written in `src`. */
const sources = readdirSync('src', { recursive: true, encoding: 'utf8' })
  .filter((file) => file.endsWith('.ts'))
  .map((file) => readFileSync(`src/${file}`, 'utf8'))
  .join('\n');

describe('links', () => {
  test('lead to an entry, wherever they stand', () => {
    newGame();
    const texts = [
      ...[...explains.values(), ...dlcTexts.values()].map((page) => page()),
      ...[elementCfgs, monsterCfgs, races].flatMap((table) => [...table.values()].map(({ text }) => text)),
    ].map(toHtml);
    const inTexts = texts.flatMap((text) =>
      [...text.matchAll(/class="to-cybernet"[^>]*data-name="([^"]+)"/g)].map(([, name]) => name),
    );
    // Finds only calls with a literal name in single quotes; a name passed in a variable has to
    // come in through the tables or the rendered pages.
    const written = [...sources.matchAll(/codexLink\('([^']+)'/g)].map(([, name]) => name);
    // These tables hold names as plain keys or fields, without link markup, so they are collected
    // by hand and measured like written links. A skill is listed under its 技能石 name, hence the
    // prefix.
    const fromTables = [
      ...[...achievements.values()].flatMap(({ award }) => Object.keys(award)),
      ...[...recipes].flatMap(([key, { items, need }]) => [
        getProduct(key),
        ...Object.keys(items),
        ...(need ? [need] : []),
      ]),
      ...[...terrainElements.values()].flatMap(({ elements, monster }) => [
        ...Object.keys(elements),
        ...Object.keys(monster),
      ]),
      ...[...monsterCfgs.values()].flatMap(({ items, reallyItems }) =>
        [...items, ...reallyItems].map(({ name }) => name),
      ),
      ...[...elementCfgs.values()].flatMap(({ needItem, getItem, skills }) => [
        ...needItem,
        ...getItem.map(({ name }) => name),
        ...Object.keys(skills ?? {}).map((skill) => `技能石：${skill}`),
      ]),
    ];
    const linked = new Set([...inTexts, ...written, ...fromTables]);
    // 种族 is left out, so a linked name that is listed just as a race counts as broken.
    const known = new Set(codexTypes.filter((type) => type !== '种族').flatMap(getCybernetList));
    expect([...linked].filter((name) => !known.has(name))).toEqual([]);
  });

  test('and whatever text sends the player to a topic names one that opens as a topic', () => {
    newGame();
    // A name ends at punctuation, white space or the characters 后 and 中, which can follow it
    // directly in a sentence. A topic containing one of those would be cut short here.
    const named = [...sources.matchAll(/(?:图鉴-说明-|seeTopic\(')([^，。”】》'`$\s后中]+)/g)].map(
      ([, name]) => name,
    );
    // Guards the pattern: if it stopped matching, the list below would be empty and pass.
    expect(named.length).toBeGreaterThan(30);
    expect(named.filter((name) => findCodexType(name) !== '说明')).toEqual([]);
  });
});

describe('topics', () => {
  test('stand in their order, and each has something to say', () => {
    newGame();
    const names = getCybernetList('说明');
    expect(names).toHaveLength(119);
    expect(names.slice(0, 5)).toEqual(['DLC', '存档还原', '自定义图片', '安家', '床']);
    expect(names.slice(52, 55)).toEqual(['减伤', '护盾', '经验波动']);
    expect(names.slice(-4)).toEqual(['世界真实度', '极度扭曲', '克系神战', '超脱']);
    expect(
      names.filter((name) => read(name).length < 10 || /undefined|NaN|\[object/.test(read(name))),
    ).toEqual([]);
  });

  test.each([
    ['床', '睡觉每小时恢复8点HP'],
    ['锻造台', '上下浮动20%'],
    ['锻造和装备', '神话(0.1%，上限5%)'],
    ['附灵锻造', '90%~120%'],
    ['地图', '图2：地底，海脊'],
    ['居民攻击', '大意(携带[-2到1]个阵营检测卷轴，10%概率'],
    ['符文之语', '力量(2孔)'],
    ['极度扭曲', '2~5只'],
  ])('%s tells the figures of the game, whoever plays', (topic, figures) => {
    // With 护身符：沉眠 this player heals 3 per step of 15 minutes, 12 an hour, but the page has to keep
    // the general figure of 8.
    newGame({ bag: { '护身符：沉眠': 1, '护身符：铁匠': 1 } });
    session.statusMin = 60;
    expect(read(topic)).toContain(figures);
  });
});

test.each([
  ['走不动', '速度'],
  ['喝水', '种族'],
  ['加点', '种族'],
  ['回血', '床'],
  ['逃跑', '怪物偷袭'],
  ['天黑', '季节和日夜'],
  ['搬家', '安家'],
  ['制作', '工作台'],
  ['复活', '存档还原'],
  ['换手机', '存档还原'],
  ['重新开始', '存档还原'],
  ['下一张地图', '地图'],
  ['二周目', '通关'],
  ['san', '理智值'],
])('whoever searches for %s finds %s', (word, topic) => {
  newGame();
  expect(noAiAsk(word).contentHas.map(({ name }) => name)).toContain(topic);
});

test('each type lists what it should, and nothing twice', () => {
  newGame();
  for (const type of codexTypes) {
    const names = getCybernetList(type);
    expect(new Set(names).size, type).toBe(names.length);
  }
  expect(getCybernetList('怪物掉落').filter((name) => name.startsWith('图纸'))).toEqual([]);
  // The list ends with a locked race, and names with a hyphen, such as 天使-混沌, are kept out of it.
  expect(getCybernetList('种族').at(-1)).toMatch(/^🔒/u);
  expect(getCybernetList('种族').filter((name) => name.includes('-'))).toEqual([]);
});

test('each thing is looked up under what it is, or else under where it comes from', () => {
  newGame();
  const types = {
    树木: '资源',
    木材: '采集获得',
    粘液: '怪物掉落',
    利齿匕首: '装备',
    荒骨之咬: '装备 采集获得',
    草编戒指: '物品 装备',
    '图纸：哥布林杀手': '物品',
    la: '镶嵌物',
    普通的龙宝石: '',
    '技能石：重击': '技能 怪物掉落',
    '坐骑：狮鹫': '坐骑',
  };
  const lists = codexTypes.map((type) => ({ type, names: getCybernetList(type) }));
  // Joins the lists that hold a name in the order of codexTypes, so the expected strings have to
  // follow that order. An empty string means that no list holds it, and a list too many fails like
  // one too few.
  const found = Object.keys(types).map((name) => {
    const holders = lists.filter(({ names }) => names.includes(name));
    return [name, holders.map(({ type }) => type).join(' ')];
  });
  expect(Object.fromEntries(found)).toEqual(types);
});

describe('achievements', () => {
  test('what is reached within a battle counts, once, and is told', () => {
    const play = newGame();
    // One more failed flight makes ten. The draws of 100 let it fail, and 10,000 hp outlast the
    // monster's answer.
    play.fight('史莱姆', { runFail: 9, seePlayer: true });
    play.data.hp = play.data.maxHp = 10_000;
    play.deal(...Array(20).fill(100));
    play.tap('run');
    expect(play.conf.achievement).toContain('你不要过来啊！');
    const told = play.log.filter((line) => line.includes('恭喜你达成成就你不要过来啊！'));
    checkAchievement();
    expect(told).toHaveLength(1);
    expect(play.conf.achievement).toHaveLength(1);
  });

  test.each([
    ['the player is revived', 1e6, 0, [100, 50]],
    ['he moves once more, and gets away', 1, 10, [100, 1]],
  ])('what a battle has earned counts also where %s before the turn ends', (_, atk, speed, chances) => {
    const play = newGame({ diff: '简单难度' });
    play.fight('史莱姆', { runFail: 9, seePlayer: true, atk });
    if (speed) addStatus(play.data, getStatus('攻速积累', { num: speed }));
    // The 100 fails the flight in both rows. Then either an attack of a million kills and the
    // player is revived, or 攻速积累 grants another move, in which the 1 gets him away. The second tap
    // below is needed just for that one.
    play.deal(...chances);
    play.tap('run');
    if (inBattle()) play.tap('run');
    expect(inBattle()).toBe(false);
    expect(play.conf.achievement).toEqual(['你不要过来啊！']);
  });

  test('gold and camp points count towards achievements also where they are spent before time passes', async () => {
    const play = newGame();
    await play.save();
    await play.reload();
    Object.assign(play.data, { gold: 100_000_000, evil: 1000 });
    // The riches have to be noticed during this wait: no timeLapses is called, and both values are
    // back at 0 before the check.
    play.wait(1000);
    Object.assign(play.data, { gold: 0, evil: 0 });
    expect(play.conf.achievement).toEqual(['我对钱没有兴趣', '入侵者']);
  });

  test('each character takes each reward once; its own have to be earned anew', () => {
    const play = newGame();
    play.data.gathered.树木 = 100;
    play.data.luck = 20;
    timeLapses(30);
    // 伐木工 is kept in conf, 背包不够用啊 in the character's own data. Claiming has to cover both places,
    // and the repeated claim below may not add a second 石斧.
    expect([play.conf.achievement, play.data.selfAchievement]).toEqual([['伐木工'], ['背包不够用啊']]);
    expect(hasReward()).toBe(true);
    claimAchievement('伐木工');
    claimAchievement('伐木工');
    expect(play.held('石斧')).toMatchObject({ washing: true });
    expect(play.data.bag.filter(({ name }) => name === '石斧')).toHaveLength(1);
    claimAllAchievements();
    expect(play.held('神力背包')).toBeTruthy();
    expect(hasReward()).toBe(false);
  });

  test('all rewards come with one tap, each with its own line', () => {
    const play = newGame();
    play.conf.achievement = ['背包不够用啊', '伐木工'];
    claimAllAchievements();
    expect(play.log.slice(0, 2)).toEqual([
      '恭喜你达成成就[背包不够用啊]，获得奖励：神力背包*1',
      '恭喜你达成成就[伐木工]，获得奖励：石斧*1',
    ]);
  });

  test.each(['a challenger', 'who saves by hand'])('%s achieves nothing', (who) => {
    const play = newGame();
    // Exactly one of the two flags is set per row, so each has to block achievements by itself, on
    // reaching as well as on claiming.
    session.noAchievement = who === 'a challenger';
    play.data.dlcHandSave = !session.noAchievement;
    play.data.gathered.树木 = 100;
    checkAchievement();
    expect(play.conf.achievement).toEqual([]);
    claimAllAchievements();
    expect(play.floating).toEqual(['没有可领取的成就']);
  });

  test('every reward exists', () => {
    newGame();
    const awards = [...achievements.values()].flatMap(({ award }) => Object.keys(award));
    expect(achievements.size).toBeGreaterThanOrEqual(24 + 34);
    expect(awards.filter((name) => !elementCfgs.has(name))).toEqual([]);
  });
});

test('the boss of a world keeps its wounds when the player runs away, and only those', () => {
  const play = newGame({ bag: { 牵引卷轴: 3 } });
  play.data.world.finalBoss = '巨神飞鱼';
  play.use('牵引卷轴');
  // A copy from before the changes, since the next line overwrites the live monster. The draw of 1
  // lets the player get away, and the second scroll brings the boss back with hp 77 but its first
  // atk, not 9999.
  const whole = { ...play.data.battleMonster! };
  Object.assign(play.data.battleMonster!, { hp: 77, atk: 9999 });
  play.deal(1);
  play.tap('run');
  play.use('牵引卷轴');
  expect(play.data.battleMonster).toMatchObject({ hp: 77, maxHp: whole.maxHp, atk: whole.atk });
});
