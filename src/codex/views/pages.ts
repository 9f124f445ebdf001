/*
 * Chooses and draws the page for a codex entry. The type of the entry selects a function from a
 * table, and types without one there fall back to the item page. Terrain, resource and monster
 * pages start from their own row and then search the map and terrain tables for the places that
 * refer to it. Nothing is kept between calls, so a page follows the tables as they are when it is
 * drawn.
 */
import { html, nothing } from 'lit-html';
import {
  allMapList,
  elementCfgs,
  explains,
  monsterCfgs,
  monsterSkillMapping,
  monsterSkills,
  terrainArray,
  terrainElements,
} from '../../core/tables';
import { getCommItems } from '../../monsters/factory';
import { facts, field, section, show } from '../../page/parts';
import { getRaceText } from '../../races/views/text';
import { fitsLevels } from '../../world/spawn';
import type { MapCfg } from '../../world/types';
import { type CodexType, withoutLock } from '../codex';
import { itemPage } from './itemPage';
import { block, dropRow, line, links, type Page, row, rows, when } from './lines';
import { entryLink, joined } from './links';

function terrainPage(name: string): Page {
  const terrain = terrainElements.get(name);
  if (!terrain) return nothing;
  // The table leads from map to terrains, so the maps of one terrain are found by going through
  // all of it. Without a match the joined text is empty and 无 takes its place.
  const maps = [...terrainArray.keys()].filter((map) => terrainArray.get(map)!.includes(name));
  return html`${block('哪些地图有该地形：', line(maps.join('，') || '无'))}
    ${section('可能存在的资源：')}
    <p class="codex-note">（初始存在数量的最小值可能为负数，随机出的数量为负数时，视为0个。所以起始值越小，意味着出现该资源的概率越低）</p>
    ${rows(
      Object.entries(terrain.elements).map(([element, { num, maxNum }]) =>
        row(element, `初始${num.join('~')}个，最多存在${maxNum}个`),
      ),
    )}
    ${section('可能出现的怪物：')}
    ${rows(Object.entries(terrain.monster).map(([monster, { prob }]) => row(monster, `出现概率${prob}%`)))}`;
}

function resourcePage(name: string): Page {
  const cfg = elementCfgs.get(name);
  if (!cfg) return nothing;
  const { time, num, day, needItem, canHand, getItem } = cfg;
  // A terrain counts when its elements have an entry for this resource; the amounts in that entry
  // play no part here.
  const terrains = [...terrainElements.keys()].filter(
    (terrain) => terrainElements.row(terrain).elements[name],
  );
  return html`${facts(
    field('采集时间：', `${time}分钟`),
    field('可采集次数：', num),
    field('生成天数：', day === -1 ? '不可再生' : `${day}天`),
  )}
    <div class="codex-block">
      ${line(
        '采集需要工具：',
        needItem.length
          ? joined(
              needItem.map((tool) => entryLink(tool)),
              ',',
            )
          : '无需工具',
      )}
      ${when(needItem.length, () => line('是否可以空手采集（空手采集时消耗时间翻倍）：', canHand ? '是' : '否'))}
      ${line('可能出现在：', links(terrains))}
    </div>
    ${section('采集可能获得的物品：')}${rows(getItem.map(dropRow))}`;
}

/** The terrains of a map on which a monster may stand; empty where its level doesn't fit the map. */
function getHaunts(monster: string, { name, level }: MapCfg): [terrain: string, prob: number][] {
  // Terrains without this monster drop out, and a map without a terrain list gives an empty
  // result. The spread keeps all fields of the spawn, as fitsLevels gets the whole entry.
  const haunts = (terrainArray.get(name) ?? []).flatMap((terrain) => {
    const spawn = terrainElements.row(terrain).monster[monster];
    return spawn ? [{ terrain, ...spawn }] : [];
  });
  // One fitting terrain lets the whole map through: if the monster is in two terrains and only one
  // spawn fits the level, both are returned with their probabilities. An empty list fails the test
  // and stays empty.
  return haunts.some((spawn) => fitsLevels(spawn, level))
    ? haunts.map(({ terrain, prob }) => [terrain, prob])
    : [];
}

/**
 * Returns a list of one line or none, so that flatMap on the monster page skips maps without the
 * monster.
 */
function hauntLine(monster: string, map: MapCfg): unknown[] {
  const haunts = getHaunts(monster, map);
  const places = haunts.map(([terrain, prob]) => html`${entryLink(terrain)}(${prob}%)`);
  return haunts.length ? [line(`${map.name}：`, joined(places))] : [];
}

/**
 * The note on playthroughs appears from order 2 on; a skill with order 1 gets none.
 */
function skillLine(name: string) {
  const { priority, order, text } = monsterSkills.row(name);
  const since = order > 1 ? `(周目${order}开始获得)` : '';
  return line(html`<b>${name}[优先级：${priority}]${since}：</b>`, show(text));
}

function monsterPage(name: string): Page {
  const cfg = monsterCfgs.get(name);
  if (!cfg) return nothing;
  const { tags, level, type, hp, atk, def, suck, atkSpd, exp, atkTime, atkProb, text, items, reallyItems } =
    cfg;
  const maps = [...allMapList.values()];
  // Roaming is read from each map's own list of myth monsters, apart from the terrain spawns
  // below. For other types the list stays empty and its line is left out.
  const roamed = type === '神话' ? maps.filter(({ mythMonster }) => mythMonster.includes(name)) : [];
  const haunted = maps.flatMap((map) => hauntLine(name, map));
  // May be undefined for a monster without skills; the when() below keeps the assertion from being
  // reached then.
  const skills = monsterSkillMapping.get(name);
  return html`${line('标签：', tags.join('/'))}
    ${facts(
      field('等级：', level),
      field('职阶：', type || '普通'),
      field('HP：', hp),
      field('攻击力：', atk),
      field('防御力：', def),
      field('吸血：', `${suck}%`),
      field('攻速：', atkSpd),
      field('经验值：', exp),
      html`<div class="attacks">
        ${field('主动攻击时间：', atkProb ? atkTime : '不主动攻击')}
        ${field('主动攻击概率：', atkProb ? `${atkProb}%` : '不主动攻击')}
      </div>`,
    )}
    ${when(text, () => line(show(text)))}
    ${when(roamed.length, () => line('可能游荡在：', roamed.map((map) => map.name).join('，')))}
    ${when(haunted.length, () => block('可能出现在', haunted))}
    ${when(skills, () => block('拥有技能', skills!.map(skillLine)))}
    ${section('掉落物品')}${rows(items.map(dropRow))}
    ${when(reallyItems.length, () => html`${section('世界真实度100%时掉落的物品')}${rows(reallyItems.map(dropRow))}`)}
    ${section('额外掉落')}${rows(getCommItems(type, level).map(dropRow))}`;
}

/**
 * Partial on purpose of the fallback below: a type without an entry here is drawn as an item, so a
 * new type of another kind needs its own function.
 */
const pages: Partial<Record<CodexType, (name: string) => Page>> = {
  种族: (name) => getRaceText(withoutLock(name)),
  地形: terrainPage,
  资源: resourcePage,
  怪物: monsterPage,
  // The topic is called at each drawing, so one that reads tables or the state of play shows
  // current values.
  说明: (name) => {
    const topic = explains.get(name);
    return topic ? html`<div class="codex-text">${show(topic())}</div>` : nothing;
  },
};

/** The page of an entry, from the tables as they stand now; nothing for a name without a row. */
export const getRenderCybernetBodyHtml = (type: CodexType, name: string): Page =>
  (pages[type] ?? itemPage)(name);
