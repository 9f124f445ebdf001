import { checkGodRaceName, checkSuperRaceName, raceRow } from '../character/race';
import { createRecipesCfg } from '../core/builders';
import { winMsg } from '../core/messages';
import { data } from '../core/record';
import { open } from '../core/screen';
import { save } from '../core/store';
import { elementCfgs, recipes } from '../core/tables';
import { addItem, getNumByBag, maxSingles } from '../items/bag';
import { pay } from '../items/pay';
import { getAllSkillRecipes } from '../items/piece';
import type { ElementInstance, RecipeCfg } from '../items/types';
import { customStone, getSkillText } from '../races/design';
import type { CustomSkillCfg } from '../races/types';
import { taskOver } from '../tasks/guide';

/** A list of things to make: by hand (0), at the workbench (1), or only what a facility makes (-1). */
export interface WorkPage {
  level: number;
  need: string | null;
}

/** Recipe level → the places where such things are made, unless the recipe names a facility of its own. */
export const facility4level = [['空手', '工作台'], ['工作台']];

/** What the work window shows, as long as the page lives; the kitchen shares the batch. */
export const work = { page: { level: 0, need: null } as WorkPage, chosen: '', search: '', batch: 10 };

export const batches = [10, 100, 1000, 10_000, 100_000, 1_000_000, 10_000_000];

/** Opens the list by hand, of the workbench, or of a facility. */
export function openWork(level: number, need: string | null = null): void {
  work.page = { level, need };
  work.chosen = '';
  open('work');
}

const customPrefix = '超脱·技能石：';
/** How many stones of a self-designed effect skill are made at once. */
const effectStones = 1000;

const getCustomSkill = (key: string): CustomSkillCfg | undefined =>
  key.startsWith(customPrefix)
    ? data.superRaceCfg?.skills.find(({ name }) => name === key.slice(customPrefix.length))
    : undefined;

/** Adds recipes for skill stones: of the race, of what is worn, of a deified or a transcended character. */
function addSkillStones(list: Map<string, RecipeCfg>): void {
  const sources = [raceRow().skills];
  for (const piece of [data.weapon, data.armor, data.mount]) {
    if (piece) sources.push(getAllSkillRecipes(piece));
  }
  for (const skills of sources) {
    for (const [skill, recipe] of Object.entries(skills)) list.set(`技能石：${skill}`, recipe);
  }
  if (checkGodRaceName()) list.set('技能石：神力爆发', createRecipesCfg({ 神性结晶: 10 }));
  if (!checkSuperRaceName()) return;
  for (const name of ['种族修改', '取消超脱', '超脱命名']) {
    list.set(`技能石：${name}`, createRecipesCfg({ 纤维: 1 }));
  }
  for (const { name, type } of data.superRaceCfg?.skills ?? []) {
    const num = type === '攻击类' ? 1 : effectStones;
    list.set(customPrefix + name, createRecipesCfg({ 纤维: 1 }, 0, null, num));
  }
}

/** Puts the race's own recipes at the head of the table, where they stay, so that the codex shows them too. */
function learnRaceRecipes(): void {
  const own = raceRow().recipes;
  const names = Object.keys(own);
  const first = recipes.keys();
  if (names.every((name) => first.next().value === name)) return;
  const table = new Map([...Object.entries(own), ...recipes]);
  recipes.clear();
  for (const [name, recipe] of table) recipes.set(name, recipe);
}

/** Everything that a page offers, in its order. */
export function getCanRecipes({ level, need }: WorkPage): Map<string, RecipeCfg> {
  const list = new Map<string, RecipeCfg>();
  if (data.dlcKeepDark) list.set('火把', createRecipesCfg({ 树枝: 2, 纤维: 2, 木材: 1, 燧石: 1 }));
  if (!need) addSkillStones(list);
  learnRaceRecipes();
  for (const [name, recipe] of recipes) {
    if (need ? recipe.need === need : recipe.level <= level) list.set(name, recipe);
  }
  return list;
}

export const kitchenPage: WorkPage = { level: -1, need: '厨房' };

/** The recipes of the kitchen, without the torch that may stand on every page. */
export const getKitchenRecipes = (): [string, RecipeCfg][] =>
  [...getCanRecipes(kitchenPage)].filter(([, { need }]) => need === kitchenPage.need);

/** Whatever any page offers. */
const everything: WorkPage = { level: Number.POSITIVE_INFINITY, need: null };

/** The item that a recipe makes: "铁锭-2" is the second way to make 铁锭, "人类-战士" an item of its own. */
export function getProduct(key: string): string {
  const skill = getCustomSkill(key);
  if (!skill) return key.replace(/-\d+$/, '');
  return skill.type === '攻击类' ? customStone : `技能石：${skill.name}`;
}

/** How often the chosen batch makes a recipe: a number meant for potions would bury the bag in axes. */
export const getBatch = (key: string): number =>
  elementCfgs.row(getProduct(key)).onlyOne ? Math.min(work.batch, maxSingles) : work.batch;

/** How many of what a recipe makes are in the bag, in however many entries. */
export function countMade(key: string): number {
  const name = getProduct(key);
  if (!elementCfgs.row(name).onlyOne) return getNumByBag(name);
  const shown = name === customStone ? `技能石：${getCustomSkill(key)!.name}` : null;
  const isMade = (piece: ElementInstance) => piece.name === name && (!shown || piece.showName === shown);
  return data.bag.reduce((sum, piece) => sum + (isMade(piece) ? piece.quantity : 0), 0);
}

function addCustomStones(skill: CustomSkillCfg, num: number): void {
  const text = getSkillText(skill);
  const stone = `技能石：${skill.name}`;
  if (skill.type === '攻击类') {
    const { atkNum = 1, noSuck } = skill;
    addItem(customStone, num, {
      cfg: skill,
      showName: stone,
      atkNum,
      noSuck: noSuck === false,
      text,
    });
  } else if (skill.type === '效果类') {
    addItem(stone, num, { cfg: skill, battleCanUseNum: skill.onlyOne ? 1 : null, text });
  }
}

function tellGuide({ level, need }: WorkPage): void {
  if (need === kitchenPage.need) taskOver('303');
  if (!need) taskOver('106');
  if (level === 1) taskOver('304');
  if (need === '炼金室') taskOver('306');
}

/** Makes a recipe so many times, or not at all if materials are missing. */
export function make(key: string, page: WorkPage, times = 1): void {
  const recipe = getCanRecipes(everything).get(key);
  const skill = getCustomSkill(key);
  if (!recipe || !pay(recipe.items, times)) return;
  const num = recipe.getNum * times;
  if (skill) addCustomStones(skill, num);
  else addItem(getProduct(key), num);
  tellGuide(page);
  winMsg(`制造了[${skill ? key : getProduct(key)}]*${num}`);
  save();
}
