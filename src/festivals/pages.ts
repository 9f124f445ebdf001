/*
 * Builds the codex markup about festivals: a list of links and, for one festival, a page of titled
 * chapters. getFestivalCyberent puts the rules above one link per festival, with its name in
 * data-name; seeFestival takes such a name, looks the row up and shows what tellFestival makes of
 * it. The small helpers turn records of recipes, goods, monsters and terrains into plain strings,
 * which are set into markup only at the end. Which festival is running is read from the session at
 * each call.
 */
import { join, type Markup, markup, type Text } from '../core/markup';
import { showText } from '../core/messages';
import { session } from '../core/session';
import { festivals } from '../core/tables';
import { facility4level } from '../home/crafting';
import type { RecipeCfg } from '../items/types';
import type { Festival } from './types';

/**
 * The values are unknown because just the keys, which are the names, get read here.
 */
type Names = Record<string, unknown>;

/** "item*count", for bills and gifts. */
const tellItems = (items: Record<string, number>) =>
  Object.entries(items)
    .map(([name, count]) => `${name}*${count}`)
    .join('+');

/**
 * The place is need if the recipe has one, else the facilities listed for its level, joined by a
 * slash; so a recipe without need must have a level that facility4level knows.
 */
const tellRecipe = ([key, { getNum, need, level, items }]: [string, RecipeCfg]) =>
  `${key}*${getNum}(${need ?? facility4level[level].join('/')})=${tellItems(items)}`;

/** Where each thing is found, in the order in which the terrains first name it. */
function tellPlaces(places: [terrain: string, names: Names | undefined][]): string[] {
  // A Map keeps the order of insertion, so a name stays where its first terrain put it: 沼泽 with {
  // 角木蛟: 80 } gives “角木蛟：沼泽”.
  const found = new Map<string, string[]>();
  for (const [terrain, names] of places) {
    // A terrain may list no names of the wanted kind; the empty record then adds nothing.
    for (const name of Object.keys(names ?? {})) found.set(name, [...(found.get(name) ?? []), terrain]);
  }
  return [...found].map(([name, terrains]) => `${name}：${terrains.join('，')}`);
}

type Terrains = Festival['terrainElements'];

const formatFestivalTerrainElements = (terrains: Terrains) =>
  tellPlaces(Object.entries(terrains).map(([terrain, { elements }]) => [terrain, elements]));
const formatFestivalTerrainMonsters = (terrains: Terrains) =>
  tellPlaces(Object.entries(terrains).map(([terrain, { monster }]) => [terrain, monster]));

const listed = (names: Names) => Object.keys(names).join('，');
const lines = (texts: string[]) => texts.join('\n');

/** What a festival brings; a chapter with nothing to tell is left out. */
function tellFestival(festival: Festival): Markup {
  const { recipes, monsters, shop, terrainElements, monsterItems, giftDate, text } = festival;
  const chapters: [title: string, text: string][] = [
    ['活动时间：', festival.dateText],
    ['活动配方：', lines(Object.entries(recipes).map(tellRecipe))],
    ['活动怪物：', listed(monsters)],
    ['节日商品：', listed(shop)],
    ['节日资源：', lines(formatFestivalTerrainElements(terrainElements))],
    ['节日怪物：', lines(formatFestivalTerrainMonsters(terrainElements))],
    [
      '怪物额外掉落：',
      lines(
        monsterItems.map(({ name, showName, minNum, maxNum }) => `${showName ?? name}(${minNum}~${maxNum})`),
      ),
    ],
    ['节日赠礼：', lines(giftDate.map(({ dateText, gifts }) => `${dateText}：${tellItems(gifts)}`))],
    ['额外说明：', text],
  ];
  // An empty string drops its chapter, but 节日赠礼 stays even without gift days, with an empty
  // paragraph.
  const told = chapters.filter(([title, about]) => about || title === '节日赠礼：');
  return join(told.map(([title, about]) => markup`<h5>${title}</h5><p>${about}</p>`));
}

export function seeFestival(name: string): void {
  const festival = festivals.get(name);
  if (festival) showText(name, tellFestival(festival));
}

function link({ name, dateText }: Festival): Markup {
  const look = name === session.festival?.name ? ' running' : '';
  return markup`<p><a class="see-festival${look}" role="button" tabindex="0" data-name="${name}">${name}(${dateText})</a></p>`;
}

const rules = [
  '现实中的一些节日，游戏里会举办节日活动。活动期间，部分地形会产出特殊的资源，并且可以使用特殊的配方。',
  '有的节日有节日怪物，只出现在特定的地形。',
  '有的节日有活动怪物，它们不是节日怪物，在所有地图的所有地形都有1%概率出现，攻击力和防御力与该等级地图的世界BOSS初始时相同，HP和经验是其十分之一，并且总是精英怪。',
  '节日结束后，节日的怪物会从页面上消失。如果退出游戏时正在和活动怪物战斗，而下次进入游戏时节日已经结束，战斗会直接结束，不再继续。',
  '有的节日可以用活动中获得的物品购买节日商品，有商品出售时，家里会出现节日商店。',
  '在节日的赠礼日，只要进入游戏就能得到一份额外的礼物。',
].join('\n');

/** All festivals for the codex, the running one first. */
export function getFestivalCyberent(): Text {
  const all = [...festivals.values()];
  const running = all.filter(({ name }) => name === session.festival?.name);
  // Both lists hold the same objects, so includes compares by identity; each part keeps the order
  // of the table.
  const others = all.filter((festival) => !running.includes(festival));
  return join([markup`<p>${rules}</p><h4>各个节日的活动情况</h4>`, ...[...running, ...others].map(link)]);
}
