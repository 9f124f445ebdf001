import { html, nothing, type TemplateResult } from 'lit-html';
import { data } from '../../core/record';
import {
  allMapList,
  elementCfgs,
  explains,
  forgeRecipes,
  goods,
  monsterCfgs,
  monsterSkillMapping,
  monsterSkills,
  recipes,
  terrainArray,
  terrainElements,
} from '../../core/tables';
import { parseFloat2Fiexd } from '../../core/texts';
import { facility4level, getProduct } from '../../home/crafting';
import { getTagText } from '../../items/inlays';
import { createPiece, getAtk, getHp } from '../../items/piece';
import { rubbish, unRubbish } from '../../items/tidy';
import type { DropEntry, ElementCfg, RecipeCfg } from '../../items/types';
import { getCommItems } from '../../monsters/factory';
import { button, facts, field, section, show } from '../../page/parts';
import { getRaceText } from '../../races/views/text';
import { fitsLevels } from '../../world/spawn';
import type { MapCfg } from '../../world/types';
import { type CodexType, withoutLock } from '../lists';
import { entryLink, joined } from './links';

type Page = TemplateResult | typeof nothing;

const line = (...text: unknown[]) => html`<p>${text}</p>`;
const links = (names: readonly string[]) => joined(names.map((name) => entryLink(name)));
const when = (shown: unknown, draw: () => unknown) => (shown ? draw() : nothing);

/** A row that is one tap target: what it is, and how much of it. */
const row = (name: string, amount: string, label = name) =>
  html`<li>${entryLink(name, html`<span>${label}</span>`)}<span class="codex-amount">${amount}</span></li>`;
const rows = (list: unknown[]) => (list.length ? html`<ul class="codex-rows">${list}</ul>` : line('无'));

const block = (title: string, ...content: unknown[]) =>
  html`${section(title)}<div class="codex-block">${content}</div>`;

function terrainPage(name: string): Page {
  const terrain = terrainElements.get(name);
  if (!terrain) return nothing;
  const maps = [...terrainArray.keys()].filter((map) => terrainArray.get(map)!.includes(name));
  return html`${block('哪些地图有该地形：', line(maps.join('，')))}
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

const dropRow = ({ name, showName, minNum, maxNum }: DropEntry) =>
  row(name, `${minNum}~${maxNum}个`, showName || name);

function resourcePage(name: string): Page {
  const cfg = elementCfgs.get(name);
  if (!cfg) return nothing;
  const { time, num, day, needItem, canHand, getItem } = cfg;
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
      ${when(terrains.length, () => line('可能出现在：', links(terrains)))}
    </div>
    ${section('采集可能获得的物品：')}${rows(getItem.map(dropRow))}`;
}

const bill = (items: RecipeCfg['items'], draw: (name: string) => unknown = (name) => name) =>
  joined(
    Object.entries(items).map(([name, num]) => html`${draw(name)}*${num}`),
    '+',
  );
const linkedBill = (items: RecipeCfg['items']) => bill(items, (name) => entryLink(name));

/** Bare hands are no facility that could be looked up. */
const facilities = ({ need, level }: RecipeCfg) =>
  need
    ? entryLink(need)
    : joined((facility4level[level] ?? []).map((name) => (name === '空手' ? name : entryLink(name))));

/** How it is made: one way, or several that are numbered. */
function recipeBlock(name: string): unknown {
  const plain = recipes.get(name);
  if (plain) {
    return block('配方', line('配方：', linkedBill(plain.items)), line('制造设施：', facilities(plain)));
  }
  const ways = [...recipes].filter(([key]) => key.startsWith(`${name}-`));
  if (!ways.length) return nothing;
  return block(
    '配方',
    ways.map(([key, { items }]) => line(`配方-${key.slice(name.length + 1)}：`, linkedBill(items))),
    line('制造设施：', facilities(ways.at(-1)![1])),
  );
}

function usesBlocks(name: string): unknown {
  const made = [...recipes].filter(([, { items }]) => items[name]);
  const forged = [...forgeRecipes].filter(([, { items }]) => items[name]);
  return html`${when(made.length, () =>
    block(
      '可用于制造',
      made.map(([key, { items }]) => line(entryLink(getProduct(key), key), '：', bill(items))),
    ),
  )}${when(forged.length, () =>
    block(
      '可用于锻造',
      forged.map(([piece, { items }]) => line(entryLink(piece), '：', bill(items))),
    ),
  )}`;
}

const signed = (value: number) => `${value > 0 ? '+' : ''}${value}`;

function gearFacts(cfg: ElementCfg, hp: number, atk: number): unknown[] {
  const { endurance, isWeapon, isArmor, level, atkSpd, def, suck, defProp, addWeight, weightUp, spd } = cfg;
  return [
    when((isWeapon || isArmor) && endurance && level, () => field('等级：', level)),
    when(endurance, () => field('耐久：', endurance!)),
    when(hp, () => field('HP：', hp)),
    when(atk, () => field('攻击力：', atk)),
    when(def, () => field('防御力：', def)),
    when(atkSpd, () => field('攻速', signed(atkSpd))),
    when(suck, () => field('吸血：', `${suck}%`)),
    when(defProp, () => field('减少伤害：', `${parseFloat2Fiexd(defProp * 100)}%`)),
    when(addWeight, () => field('增加负重：', addWeight)),
    when(weightUp, () => field('增加负重：', weightUp)),
    when(spd, () => field('增加速度：', `${spd}%`)),
  ];
}

const inlayFacts = ({ hp, maxEndurance, def, atk, suck, noWear }: ElementCfg): unknown[] => [
  when(hp, () => field('HP：', hp)),
  when(maxEndurance, () => field('耐久：', maxEndurance!)),
  when(def, () => field('防御力：', def)),
  when(atk, () => field('攻击力：', atk)),
  when(suck, () => field('吸血：', `${suck}%`)),
  when(noWear, () => line('永不磨损')),
];

function useBlock({ battleUse, hunger, water, getForgeRate }: ElementCfg, hp: number): unknown {
  return html`${section('使用效果：')}${when(battleUse, () => html`<p class="codex-note">(战斗中可使用)</p>`)}
    ${facts(
      when(hp, () => field('HP：', hp)),
      when(hunger, () => field('饥饿：', hunger)),
      when(water, () => field('水分：', water)),
      when(getForgeRate, () => field('学会锻造配方：', getForgeRate!)),
    )}`;
}

function sources(name: string): unknown {
  const gathered = [...elementCfgs.keys()].filter((source) =>
    elementCfgs.row(source).getItem.some((item) => item.name === name),
  );
  const dropped = [...monsterCfgs].flatMap(([monster, { items }]) => {
    const drop = items.find((item) => item.name === name);
    return drop ? [html`${entryLink(monster)}(${drop.minNum}~${drop.maxNum})`] : [];
  });
  const sold = [...goods.keys()].filter((map) =>
    Object.values(goods.get(map)!).some((names) => names.includes(name)),
  );
  if (!gathered.length && !dropped.length && !sold.length) return nothing;
  return html`<div class="codex-block">
    ${when(gathered.length, () => line('采集获得：', links(gathered)))}
    ${when(dropped.length, () => line('怪物掉落：', joined(dropped)))}
    ${when(sold.length, () => line('出售地图：', sold.join('，')))}
  </div>`;
}

function rubbishButton(name: string) {
  return data.rubbish.includes(name)
    ? button('取消标记为垃圾', () => unRubbish(name), { kind: 'text', active: true })
    : button('标记为垃圾', () => rubbish(name), { kind: 'text' });
}

const kinds: [keyof ElementCfg, string][] = [
  ['isMount', '(坐骑)'],
  ['isAmulet', '(护身符)'],
  ['isWeapon', '(武器)'],
  ['isArmor', '(护甲)'],
  ['isInlay', '(镶嵌物)'],
];

function itemPage(name: string): Page {
  const cfg = elementCfgs.get(name);
  if (!cfg) return nothing;
  const piece = createPiece({ name });
  const atk = getAtk(piece);
  const hp = getHp(piece);
  const { level, weight, voidDust, gold, draw, elemental, atkTags, skills, text } = cfg;
  const forging = forgeRecipes.get(name);
  return html`<div class="codex-kind">
      <p>${kinds.filter(([flag]) => cfg[flag]).map(([, label]) => label)}</p>
      ${rubbishButton(name)}
    </div>
    ${facts(
      when(cfg.isInlay, () => field('等级：', level)),
      field('重量：', weight),
      field('分解粉尘数量：', voidDust),
      field('价值：', `${gold}金币`),
      field('吸引值：', draw),
    )}
    ${when(elemental, () =>
      line(
        '元素：',
        Object.entries(elemental!)
          .map(([element, value]) => `${element}(${value})`)
          .join('，'),
      ),
    )}
    ${when(atkTags.length, () =>
      block(
        '针对拥有指定标签的怪物增加/减少伤害：',
        atkTags.map((tag) => line(getTagText({ atkTags: [tag] }))),
      ),
    )}
    ${sources(name)} ${when(cfg.canUse, () => useBlock(cfg, hp))}
    ${when(cfg.isThrow, () => facts(field('攻击力：', atk)))}
    ${when(cfg.onlyOne, () => html`${section('装备属性：')}${facts(gearFacts(cfg, hp, atk))}`)}
    ${when(cfg.isInlay, () => html`${section('镶嵌属性：')}${facts(inlayFacts(cfg))}`)}
    ${when(skills, () =>
      line('附带技能：', joined(Object.keys(skills!).map((skill) => entryLink(`技能石：${skill}`, skill)))),
    )}
    ${recipeBlock(name)}
    ${when(forging, () => block('锻造', line('锻造配方：', linkedBill(forging!.items))))}
    ${usesBlocks(name)} ${when(text, () => block('说明', line(show(text))))}`;
}

/** The terrains of a map on which a monster may stand; empty where its level doesn't fit the map. */
function getHaunts(monster: string, { name, level }: MapCfg): [terrain: string, prob: number][] {
  const haunts = (terrainArray.get(name) ?? []).flatMap((terrain) => {
    const spawn = terrainElements.row(terrain).monster[monster];
    return spawn ? [{ terrain, ...spawn }] : [];
  });
  return haunts.some((spawn) => fitsLevels(spawn, level))
    ? haunts.map(({ terrain, prob }) => [terrain, prob])
    : [];
}

function hauntLine(monster: string, map: MapCfg): unknown[] {
  const haunts = getHaunts(monster, map);
  const places = haunts.map(([terrain, prob]) => html`${entryLink(terrain)}(${prob}%)`);
  return haunts.length ? [line(`${map.name}：`, joined(places))] : [];
}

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
  const roamed = type === '神话' ? maps.filter(({ mythMonster }) => mythMonster.includes(name)) : [];
  const haunted = maps.flatMap((map) => hauntLine(name, map));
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

const pages: Partial<Record<CodexType, (name: string) => Page>> = {
  种族: (name) => getRaceText(withoutLock(name)),
  地形: terrainPage,
  资源: resourcePage,
  怪物: monsterPage,
  说明: (name) => {
    const topic = explains.get(name);
    return topic ? html`<div class="codex-text">${show(topic())}</div>` : nothing;
  },
};

/** The page of an entry, from the tables as they stand now; nothing for a name without a row. */
export const getRenderCybernetBodyHtml = (type: CodexType, name: string): Page =>
  (pages[type] ?? itemPage)(name);
