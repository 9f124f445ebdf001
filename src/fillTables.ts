/*
 * Fills the game's shared tables from the row files and enters the races' handlers in the battle
 * lists. fillTables empties the tables and then runs the fillers in a fixed order, because later
 * steps read what earlier ones left: the chosen festival decides what is added to several tables,
 * and the boss names gathered with the monsters are what openStage spawns later. Regions and
 * families of races are packs of rows, which withRegions and the loops over families spread over
 * several tables. For many tables the order of filling is also that of their lists.
 */
import { onBattleButton } from './battle/moves';
import { statuses, statusOrder } from './battle/rows/statuses';
import { onBattleStarted } from './battle/start';
import { onBattlePageRendered } from './battle/tiles';
import { onBattleWon } from './battle/win';
import { achievements as goals, racePaths } from './codex/rows/achievements';
import { homeHelp } from './codex/rows/homeHelp';
import { ruleSets } from './codex/rows/ruleSets';
import { rulesHelp } from './codex/rows/rulesHelp';
import { worldHelp } from './codex/rows/worldHelp';
import { compose } from './codex/topics';
import { lines } from './companion/rows/lines';
import { amulets as companionAmulets, story } from './companion/rows/story';
import type { Friendliness } from './companion/types';
import { createForgeRecipesCfg, getBatchItem } from './core/builders';
import { host } from './core/host';
import { lineLinks, onBattleLogLine } from './core/messages';
import { session } from './core/session';
import {
  achievements,
  allMapList,
  clearTables,
  cthulhuGodCfg,
  deitys,
  dlcFateMonths,
  dlcTexts,
  dungeonEggs,
  dungeons,
  eduMakeItems,
  eduSays,
  eduStory,
  elementalRecipes,
  elementCfgs,
  explains,
  facilityFunction,
  festivals,
  forgeRecipes,
  goods,
  homeLevelFacility,
  mapConfig,
  mapDefaults,
  monsterCfgs,
  monsterItemDlcSkills,
  mountList,
  npcCfg,
  playerCustomBoss,
  prefixs,
  races,
  recipes,
  rituals,
  runeWord,
  status,
  tasks,
  terrainArray,
  terrainColor,
  terrainJoinTerrain,
  variations,
} from './core/tables';
import { deities } from './deities/rows/deities';
import type { DeityName } from './deities/types';
import { getFestival } from './festivals/calendar';
import { loadFestivalMonsters, loadFestivalTerrainElements } from './festivals/merge';
import { festivalRows } from './festivals/rows/festivals';
import { festivalItems } from './festivals/rows/items';
import { merchantGuildElement, merchantGuildRecipes } from './guilds/rows/items';
import { facilityLevels, facilityFunction as facilityOpeners } from './home/rows/facilities';
import { forgingBills } from './home/rows/forgeRecipes';
import { potionRecipes } from './home/rows/potions';
import { craftingRecipes } from './home/rows/recipes';
import { affixes } from './items/rows/affixes';
import { dragonEggs, explosives } from './items/rows/explosives';
import { gatherables } from './items/rows/gatherables';
import { inlayRows, runeRows } from './items/rows/inlays';
import {
  blueprints,
  craftedMaterials,
  craftingMaterials,
  materials,
  monsterDrops,
  rareMaterials,
} from './items/rows/materials';
import { dragonMounts, mounts } from './items/rows/mounts';
import { peopleItems } from './items/rows/people';
import { battlePotions, elementalItems, food, medicines, throwables } from './items/rows/potions';
import { prefixes } from './items/rows/prefixes';
import { amulets, bags, shields } from './items/rows/protection';
import { provisions, raceItems } from './items/rows/raceItems';
import { awakeningItems, godPower, rebirthItems, rebirthMarks, timeItems } from './items/rows/rebirth';
import { rewards, worldPower } from './items/rows/rewards';
import { runeWordRows } from './items/rows/runeWords';
import { punchStones, smithItems } from './items/rows/smithing';
import { kit, tools } from './items/rows/tools';
import { planeCoordinates, safeWalk, travelItems } from './items/rows/travel';
import { equipment, lateWeapons } from './items/rows/weapons';
import { worldItems } from './items/rows/world';
import { linkAffixes } from './monsters/names';
import { arenaBosses } from './monsters/rows/arena';
import { bossSkills } from './monsters/rows/bossSkills';
import { carriedItems } from './monsters/rows/carriedItems';
import { dungeonRows } from './monsters/rows/dungeons';
import { early } from './monsters/rows/early';
import { gods, late, profession, professions } from './monsters/rows/late';
import { professionSkills } from './monsters/rows/professionSkills';
import { mapSkills, skillClones } from './monsters/rows/skills';
import { tagSkillRows } from './monsters/rows/tagSkills';
import { addMonsters, addSkillRows, addTagSkill, cloneSkill, setMonsterSkills } from './monsters/skillTables';
import { creatures } from './oldgods/rows/creatures';
import { godSkills } from './oldgods/rows/godSkills';
import { cthulhuItems } from './oldgods/rows/items';
import { godRows, ritualRows } from './oldgods/rows/rituals';
import { creatureSkills } from './oldgods/rows/skills';
import type { RacePack } from './races/pack';
import { angels } from './races/rows/angels';
import { anglers } from './races/rows/anglers';
import { bountyHunters } from './races/rows/bountyHunters';
import { brainSpiders } from './races/rows/brainSpiders';
import { catPeople } from './races/rows/catPeople';
import { centaurs } from './races/rows/centaurs';
import { challengers } from './races/rows/challengers';
import { collectors } from './races/rows/collectors';
import { divineSlimes } from './races/rows/divineSlimes';
import { dragons } from './races/rows/dragons';
import { earthlings } from './races/rows/earthlings';
import { elves } from './races/rows/elves';
import { fatePlayers } from './races/rows/fatePlayers';
import { foxes } from './races/rows/foxes';
import { gnomes } from './races/rows/gnomes';
import { goblins } from './races/rows/goblins';
import { humans } from './races/rows/humans';
import { hunters } from './races/rows/hunters';
import { hyperElf } from './races/rows/hyperElf';
import { lizardmen } from './races/rows/lizardmen';
import { machines } from './races/rows/machines';
import { magicians } from './races/rows/magicians';
import { mountainGiants } from './races/rows/mountainGiants';
import { ogres } from './races/rows/ogres';
import { pokerMen } from './races/rows/pokerMen';
import { polluters } from './races/rows/polluters';
import { shadows } from './races/rows/shadows';
import { slimes } from './races/rows/slimes';
import { starSpirits } from './races/rows/starSpirits';
import { succubi } from './races/rows/succubi';
import { treants } from './races/rows/treants';
import { tutorial } from './races/rows/tutorial';
import { twinSouls } from './races/rows/twinSouls';
import { undead } from './races/rows/undead';
import { vampires } from './races/rows/vampires';
import { waterHeirs } from './races/rows/waterHeirs';
import { getRegionBlueprints, getRegionMonsters } from './regions/merge';
import { mountains } from './regions/rows/mountains';
import { spiritValley } from './regions/rows/spiritValley';
import { wetlands } from './regions/rows/wetlands';
import type { RegionPack } from './regions/types';
import { kinds } from './residents/rows/kinds';
import { givenNames, playerNames } from './residents/rows/names';
import { general } from './skills/rows/general';
import { granted } from './skills/rows/granted';
import { transcended } from './skills/rows/transcended';
import { raceStones, skillStones } from './skills/stones';
import { guide } from './tasks/rows/guide';
import { goods as mapGoods } from './trade/rows/goods';
import { fateMonths } from './world/rows/fateMonths';
import { colors, joins, maps, palettes } from './world/rows/maps';
import { terrains } from './world/rows/terrains';
import { addSpawns } from './world/spawn';

/** The families of races, in the order in which the list of races shows them. */
const families = [
  tutorial,
  humans,
  slimes,
  goblins,
  pokerMen,
  challengers,
  divineSlimes,
  dragons,
  undead,
  waterHeirs,
  hunters,
  fatePlayers,
  machines,
  shadows,
  lizardmen,
  vampires,
  earthlings,
  ogres,
  brainSpiders,
  polluters,
  starSpirits,
  elves,
  centaurs,
  gnomes,
  foxes,
  succubi,
  twinSouls,
  angels,
  magicians,
  bountyHunters,
  treants,
  collectors,
  anglers,
  mountainGiants,
  hyperElf,
];

/** The families whose skill stones come first in the bag; those of the others follow in the order of `families`. */
const stoneOrder = [
  humans,
  slimes,
  divineSlimes,
  goblins,
  dragons,
  undead,
  waterHeirs,
  hunters,
  fatePlayers,
  machines,
  shadows,
  pokerMen,
];

/** The order in which the bag and the codex list what follows the mounts, wherever its rows stand. */
const usableOrder = `
  飞升石 悬赏令 后悔药 经验祝福 幸运祝福 水之神殿感应器 狩猎神殿感应器 地图出口感应器 火把 DLC体验券
  超级转生卷轴 命运干扰 装备保养油 宓兰香精 敌对感知卷轴 一次性烹饪锅 神恩烹饪锅 阵营检测卷轴 我既是正义
  神恩口袋 欺诈宝石 幸运卷轴 神秘印记 观察之眼 神话诅咒 神恩赐福 神话之力 牵引卷轴 世界庇佑 时光砂砾
  洗涤灵泉 溶解药水 大灾变 折返的心 武器固化卷轴 护甲固化卷轴 耐磨珠宝 锻造笔记 藏宝图 成就礼包
  种族周目点数券 水晶球 五龙魂 五彩石 小型传送阵 回城卷轴 水之女神回城卷 狩猎之神回城卷 虚空行走 时空粉尘
  时空碎片 灵魂威慑 变异核心 灵魂追猎 次元钥匙 次元信标 短程传送卷轴 先生的外套 灵魂标记：亡灵族
  灵魂标记：巫妖 神格 巫妖生态研究笔记 重生十字章 天赋神晶 潮湿的爆炸物
`;

/** Families whose rows stand last in every table; the codex doesn't list their statuses. */
const newcomers = [catPeople];

/**
 * Each filler goes through the regions in this order, so it also fixes how their rows follow each
 * other. A region entered here reaches maps, monsters, items, terrains, trade, forging and deities
 * without further steps.
 */
const regions = [mountains, wetlands, spiritValley];

/** The rows of a table, followed by those that each region adds to it. */
const withRegions = <Row>(rows: Record<string, Row>, share: (region: RegionPack) => Record<string, Row>) =>
  [rows, ...regions.map(share)].flatMap((each) => Object.entries(each));

/** Fills monsters and their skills; the order of these steps is that of the tables. */
function fillMonsters(): void {
  // Clones are made from a skill's name, so the rows of their bases have to be in first.
  for (const rows of [mapSkills, bossSkills, professionSkills]) addSkillRows(rows);
  // The key is the skill to copy, the value a list of new names: one base can have several clones.
  for (const [base, names] of Object.entries(skillClones)) for (const name of names) cloneSkill(base, name);

  // The monsters of the regions go between late and gods, which sets their place in the table.
  for (const rows of [early, late, ...regions.map(getRegionMonsters), gods]) addMonsters(rows);
  // Professions start from one common row; their skills differ and are set one by one in the next
  // step, once the monsters exist.
  monsterCfgs.fill(getBatchItem(Object.keys(professions), profession));
  for (const [name, skills] of Object.entries(professions)) setMonsterSkills(name, skills);
  addMonsters(arenaBosses);
  // Remembers the names for openStage, which builds its spawns from this set and not from
  // arenaBosses.
  for (const name of Object.keys(arenaBosses)) playerCustomBoss.add(name);
  // Relies on chooseFestival having run, since the festival decides which monsters are added.
  loadFestivalMonsters();
  cloneSkill('撕咬', '利爪');
  for (const rows of [creatureSkills, godSkills]) addSkillRows(rows);
  addMonsters(creatures);
  for (const [tag, skill] of Object.entries(tagSkillRows)) addTagSkill(tag, skill);
  // The key becomes the name, unless a row brings a name of its own, which would win.
  for (const [name, row] of Object.entries(carriedItems))
    monsterItemDlcSkills.fill({ [name]: { name, ...row } });
}

/** Puts the arena's bosses on its terrain. Runs late: the terrain notes their levels, which a loaded game raises. */
function openStage(): void {
  // Each boss gets the same value, 100, so none of them is set apart from the others.
  const monster = Object.fromEntries([...playerCustomBoss].map((name) => [name, 100]));
  addSpawns('舞台', { monster });
}

/**
 * A family's hooks are laid under each of its races, and a field of the row wins over the hook of
 * the same name. The names are written in a second pass over the whole table; fillTables calls
 * this twice, for families and for newcomers, and the later pass merely repeats the names of the
 * races already there.
 */
function fillRaces(families: RacePack[]): void {
  for (const { races: rows, hooks } of families) {
    for (const [name, row] of Object.entries(rows)) races.fill({ [name]: { ...hooks, ...row } });
  }
  for (const [name, race] of races) race.name = name;
}

/**
 * A family may have no stones; the empty record then gives raceStones nothing to make.
 */
const stonesOf = ({ stones = {} }: RacePack) => raceStones(stones);

/** The order of these sections sorts the bag and the codex. */
function fillItems(): void {
  // A name keeps the place of its first entry, so usableOrder can enter empty rows just to reserve
  // places for rows that come further down. The Set around stoneOrder and families drops repeats
  // but keeps first places: pokerMen, fifth in families, has its stones in twelfth place, and
  // families absent from stoneOrder come after it.
  const sections = [
    gatherables,
    materials,
    ...regions.map(({ elements }) => elements),
    monsterDrops,
    ...regions.map(({ monsterItems }) => monsterItems),
    punchStones,
    worldPower,
    safeWalk,
    timeItems,
    rebirthItems,
    awakeningItems(),
    godPower,
    blueprints,
    ...regions.map(getRegionBlueprints),
    tools,
    craftingMaterials,
    equipment,
    ...regions.map(({ equip }) => equip),
    lateWeapons,
    shields,
    amulets,
    elementalItems,
    throwables,
    bags,
    medicines,
    battlePotions,
    food,
    planeCoordinates,

    ...[general, granted, transcended].map((rows) => skillStones(rows)),
    ...[...new Set([...stoneOrder, ...families])].map(stonesOf),

    craftedMaterials,
    raceItems,
    explosives,
    provisions,
    dragonEggs,
    mounts,
    dragonMounts,
    getBatchItem(usableOrder.trim().split(/\s+/), {}),

    peopleItems,
    rewards,
    worldItems,
    travelItems,
    rebirthMarks,
    kit,
    smithItems,
    rareMaterials,
    inlayRows,
    runeRows,
    cthulhuItems,
    merchantGuildElement,
    festivalItems,
    ...newcomers.map(stonesOf),
    ...[...families, ...newcomers].map(({ items = {} }) => items),
  ];
  for (const rows of sections) elementCfgs.fill(rows);
  // Runs over the finished table, when all sections are in, so that mounts and eggs of the last
  // sections are found too and each row is read in its final state.
  for (const [name, row] of elementCfgs) {
    // The list holds mounts without their prefix: 坐骑：七宿苍龙 becomes 七宿苍龙, and a name without the
    // prefix stays whole.
    if (row.isMount) mountList.push(name.replace('坐骑：', ''));
    // Eggs are told by the end of their name alone, so an item whose name ends in 龙蛋 joins the
    // list whatever its row says.
    if (name.endsWith('龙蛋')) dungeonEggs.push(name);
  }
}

function fillMaps(): void {
  // The position of a tier is its index, counted from 0, and a region joins the tier of the same
  // number: index 2 puts its map at the end of the third tier. The index has to match an existing
  // tier, or the map would enter neither table.
  maps.forEach((tier, index) => {
    const candidates = [...tier, ...regions.filter((region) => region.index === index).map(({ map }) => map)];
    // mapConfig gets new objects in which a map's own values win over the defaults, so a field set
    // on them later doesn't change the row. allMapList is given the plain map, without the
    // defaults.
    mapConfig.push(candidates.map((map) => ({ ...mapDefaults, ...map })));
    for (const map of candidates) allMapList.fill({ [map.name]: map });
  });
}

/** Finds out which festival is on, since the tables filled after this hold what it adds. */
function chooseFestival(): void {
  // The rows take their names from their keys before getFestival picks one, since the running
  // festival is told from the others by its name, for instance in the codex.
  festivals.fill(festivalRows);
  for (const [name, festival] of festivals) festival.name = name;
  session.festival = getFestival();
}

function fillWorld(): void {
  dlcFateMonths.push(...fateMonths);
  // A palette is one string of terrain names with spaces between them, and becomes a list under
  // the name of its map.
  for (const [map, palette] of withRegions(palettes, ({ map, palette }) => ({ [map.name]: palette }))) {
    terrainArray.set(map, palette.split(' '));
  }
  // A key may name several terrains with the same neighbours. split runs anew for each of them, so
  // each gets a list of its own; with a shared list, the push for moreJoins below would lengthen
  // those of the others too.
  for (const [terrains, neighbours] of withRegions(joins, (region) => region.joins)) {
    for (const terrain of terrains.split(' ')) terrainJoinTerrain.set(terrain, neighbours.split(' '));
  }
  // Has to follow the joins above: the question mark passes over a terrain that has no list yet,
  // and its new neighbours would be lost without notice. Here a key is a single terrain.
  for (const [terrain, neighbours] of withRegions({}, (region) => region.moreJoins)) {
    terrainJoinTerrain.get(terrain)?.push(...neighbours.split(' '));
  }
  // set replaces, so when two entries colour the same terrain the later one holds, and a region
  // can recolour a common terrain.
  for (const [terrains, color] of withRegions(colors, (region) => region.colors)) {
    for (const terrain of terrains.split(' ')) terrainColor.set(terrain, color);
  }
  // withRegions lists entries without merging them, so a terrain named by both the common rows and
  // a region is passed to addSpawns once for each, and neither share hides the other.
  for (const [terrain, row] of withRegions(terrains, (region) => region.terrainElements)) {
    addSpawns(terrain, row);
  }
  // Comes after the common and regional rows, so what the festival brings is added to terrains
  // that are already filled.
  loadFestivalTerrainElements();
  for (const [map, categories] of withRegions(mapGoods, ({ map, shop }) => ({ [map.name]: shop }))) {
    // Splits the goods of each category: “a b” becomes a list of two names, still under its
    // category.
    const lists = Object.entries(categories).map(([category, names]) => [category, names.split(' ')]);
    goods.set(map, Object.fromEntries(lists));
  }
}

/** Enters all names first, which sets the order of the table; their rows come from several files. */
function fillStatuses(): void {
  // trim keeps white space at the ends of the text from giving an empty name.
  status.fill(getBatchItem(statusOrder.trim().split(/\s+/), {}));
  status.fill(statuses);
  // The newcomers aren't included; fillTables adds their statuses itself, after the codex has been
  // filled.
  for (const family of families) status.fill(family.statuses ?? {});
}

/** Deities also hate and like what each region lists for them. */
function fillGods(): void {
  // Makes new lists instead of pushing to those of the rows, so filling the tables again doesn't
  // pile up the regions' demands. What a deity sells isn't extended by regions.
  for (const [name, { hates, likes, sells }] of Object.entries(deities)) {
    // Each region needs an entry for each deity, if only with empty lists: the name is cast, so
    // the type checker can't tell a stray key, and reading hates of undefined would throw.
    const ofRegions = regions.map(({ deity }) => deity[name as DeityName]);
    deitys.set(name, {
      hates: [...hates, ...ofRegions.flatMap((demands) => demands.hates)],
      likes: [...likes, ...ofRegions.flatMap((demands) => demands.likes)],
      sells,
    });
  }
  for (const [name, ritual] of Object.entries(ritualRows)) rituals.set(name, ritual);
  for (const [name, god] of Object.entries(godRows)) cthulhuGodCfg.set(name, god);
}

function fillCompanion(): void {
  // Object.entries gives its keys as plain strings, hence the cast back to Friendliness.
  for (const [closeness, says] of Object.entries(lines)) eduSays.set(closeness as Friendliness, says);
  for (const [scene, told] of Object.entries(story)) eduStory.set(scene, told);
  for (const [name, amulet] of Object.entries(companionAmulets)) eduMakeItems.set(name, amulet);
}

function fillResidents(): void {
  // These names serve twice: as playerNames, and again at the head of npcNames.
  const players = playerNames.split(' ');
  const others = givenNames.trim().split(/\s+/);
  // Writes into npcCfg itself instead of replacing it, so modules that imported the object see the
  // names.
  Object.assign(npcCfg, kinds, { playerNames: players, npcNames: [...players, ...others] });
}

function fillTasks(): void {
  for (const [section, rows] of Object.entries(guide)) {
    // The two keys become id and section; task is spread last, so fields of the same name in a
    // task would win.
    for (const [id, task] of Object.entries(rows)) tasks.set(id, { id, section, ...task });
  }
}

/** Topics are put together when they are read, but list only the statuses that are filled in by now. */
function fillCodex(): void {
  // A function is stored, not a text: compose runs at each reading.
  for (const [name, text] of Object.entries(ruleSets)) dlcTexts.set(name, () => compose(text));
  // homeHelp and rulesHelp are called anew at each filling, because what they list depends on the
  // tables; worldHelp is a ready record.
  for (const topics of [homeHelp(), rulesHelp(), worldHelp]) {
    for (const [name, topic] of Object.entries(topics)) explains.set(name, () => compose(topic));
  }
  // racePaths comes second in the spread, so a name found in both would take its goal from there.
  for (const [name, goal] of Object.entries({ ...goals(), ...racePaths() })) achievements.set(name, goal);
}

/** Adds a handler to a list once, however often the tables are filled. */
function listen<Handler>(list: Handler[], handler: Handler | undefined): void {
  // Handlers are compared by identity, so this works for functions that stay the same object
  // between fillings; one created anew each time would be added again. An undefined handler, from
  // a family that doesn't hear the event, is skipped.
  if (handler && !list.includes(handler)) list.push(handler);
}

/**
 * A family names only the events it wants; the others arrive at listen as undefined, and a family
 * without hears adds nothing.
 */
function openEars({ hears = {} }: RacePack): void {
  listen(onBattleStarted, hears.battleStarted);
  listen(onBattlePageRendered, hears.battlePageRendered);
  listen(onBattleButton, hears.battleButton);
  listen(onBattleWon, hears.battleWon);
  listen(onBattleLogLine, hears.battleLogLine);
}

/** Fills every table anew, in the one order in which they build on each other. */
export function fillTables(): void {
  // Has to come first: several steps below push to lists, such as mapConfig and homeLevelFacility,
  // and would otherwise append the same entries again at each filling.
  clearTables();
  listen(lineLinks, linkAffixes);
  for (const [name, prefix] of Object.entries(prefixes)) prefixs.set(name, prefix);
  // name stands after the spread, so the key wins over a name in the row; for the rune words below
  // it is the other way round.
  for (const [name, affix] of Object.entries(affixes)) variations.set(name, { ...affix, name });
  for (const [name, { runes, ...values }] of Object.entries(runeWordRows)) {
    // The runes are kept as a list, and joined without spaces they form the key: “a b” is found
    // under “ab”. Their order counts, since the same runes in another order make another key.
    const spelled = runes.split(' ');
    runeWord.set(spelled.join(''), { name, runes: spelled, ...values });
  }
  for (const [name, dungeon] of Object.entries(dungeonRows)) dungeons.set(name, dungeon);
  fillMaps();
  // Has to come before the monsters, the terrains and the recipes, all of which take in what the
  // running festival adds; the recipes below read session.festival directly.
  chooseFestival();
  fillMonsters();
  fillRaces(families);
  fillItems();
  fillWorld();
  // This only books the call, so nothing further down may count on the spawns of 舞台 being there.
  host.later(openStage, 1000);
  for (const [key, recipe] of Object.entries(craftingRecipes())) recipes.set(key, recipe);
  // set replaces, so a festival recipe takes the place of a common one with the same key. Without
  // a running festival the empty record adds nothing.
  for (const [key, recipe] of Object.entries(session.festival?.recipes ?? {})) recipes.set(key, recipe);
  for (const [name, items] of withRegions(forgingBills, (region) => region.forgeRecipes)) {
    forgeRecipes.set(name, createForgeRecipesCfg(items));
  }
  for (const [name, recipe] of Object.entries(potionRecipes)) elementalRecipes.set(name, recipe);
  // Pushed in the order of facilityLevels, so that a level's position there is also its position
  // in the table.
  for (const names of facilityLevels) homeLevelFacility.push(names.split(' '));
  for (const [name, opener] of Object.entries(facilityOpeners)) facilityFunction.set(name, opener);
  fillStatuses();
  fillGods();
  fillCompanion();
  fillResidents();
  fillTasks();
  // Kept apart from the first call so that these races stand behind all the others in the table.
  fillRaces(newcomers);
  // Runs after the crafting and festival recipes, so a family's recipe replaces one of theirs with
  // the same key; the merchant guild's, set next, would in turn replace a family's.
  for (const { recipes: own = {} } of [...families, ...newcomers]) {
    for (const [key, recipe] of Object.entries(own)) recipes.set(key, recipe);
  }
  for (const [key, recipe] of Object.entries(merchantGuildRecipes)) recipes.set(key, recipe);
  // Has to stand before the next step: the topics list the statuses present at this moment, and
  // with the two swapped those of the newcomers would show up in the codex.
  fillCodex();
  for (const family of newcomers) status.fill(family.statuses ?? {});
  // Families come first and newcomers last, so on the first filling their handlers enter each list
  // in that order; on later ones listen finds them there and leaves the lists as they are.
  [...families, ...newcomers].forEach(openEars);
}
