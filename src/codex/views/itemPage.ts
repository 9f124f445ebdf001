/*
 * Builds the codex page of an item from its table row. Own values come first, then the effects
 * that its flags call for, then what the other tables say about it: where it is found, how it is
 * made and what it goes into. Those relations are stored on the other side, so they are found by
 * searching whole tables each time the page is drawn. Parts that don't apply become lit-html's
 * nothing, which the fact lists filter out before deciding whether a title is due.
 */
import { html, nothing } from 'lit-html';
import { data } from '../../core/record';
import { elementCfgs, forgeRecipes, goods, monsterCfgs, recipes } from '../../core/tables';
import { parseFloat2Fiexd } from '../../core/texts';
import { facility4level, getProduct } from '../../home/crafting';
import { rubbish, unRubbish } from '../../items/discard';
import { getTagText } from '../../items/inlays';
import { createPiece, getAtk, getHp } from '../../items/piece';
import type { ElementCfg, RecipeCfg } from '../../items/types';
import { button, facts, field, section, show } from '../../page/parts';
import { block, line, links, type Page, when } from './lines';
import { entryLink, joined } from './links';

/**
 * Names stay plain text here, unlike in the linked version below: the line it stands in already
 * opens with a link to the product.
 */
const bill = (items: RecipeCfg['items']) =>
  joined(
    Object.entries(items).map(([name, num]) => `${name}*${num}`),
    '+',
  );
const linkedBill = (items: RecipeCfg['items']) =>
  joined(
    Object.entries(items).map(([name, num]) => html`${entryLink(name)}${`*${num}`}`),
    '+',
  );

/** Where something is made. 空手 gets no link, as the codex has no page on it. */
const facilities = ({ need, level }: RecipeCfg) =>
  need
    ? entryLink(need)
    : joined((facility4level[level] ?? []).map((name) => (name === '空手' ? name : entryLink(name))));

/** How it is made: one way, or several that are numbered. */
function recipeBlock(name: string): unknown {
  // A recipe under the plain name wins; the numbered ones are looked for only when there is none.
  const plain = recipes.get(name);
  if (plain) {
    return block('配方', line('配方：', linkedBill(plain.items)), line('制造设施：', facilities(plain)));
  }
  // The hyphen is part of the prefix, so a longer name that merely begins the same doesn't match.
  // For a key made of the name and -2, the slice further down skips name and hyphen and leaves 2.
  const ways = [...recipes].filter(([key]) => key.startsWith(`${name}-`));
  if (!ways.length) return nothing;
  // The list isn't empty here, so a last way exists. Its facilities are shown once for all ways,
  // which relies on the ways sharing need and level.
  return block(
    '配方',
    ways.map(([key, { items }]) => line(`配方-${key.slice(name.length + 1)}：`, linkedBill(items))),
    line('制造设施：', facilities(ways.at(-1)![1])),
  );
}

/**
 * Finds recipes that list this item with an amount other than 0. The link goes to getProduct(key)
 * but shows the key itself, so numbered ways to one product stay apart in the list.
 */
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

/**
 * A negative number brings its own sign, so only a positive one gets a plus: 0.3 becomes +0.3 and
 * -0.3 stays.
 */
const signed = (value: number) => `${value > 0 ? '+' : ''}${value}`;

/**
 * HP and attack are passed in because they are worked out from a piece; the rest is read from the
 * row. A value of 0 counts as absent and gets no line. The reduction is a fraction and is tidied
 * after multiplying, as 0.07 * 100 gives 7.000000000000001.
 */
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

/**
 * Reads HP and attack straight from the row, not from the piece that the gear and effect facts
 * use.
 */
const inlayFacts = ({ hp, endurance, def, atk, suck, noWear }: ElementCfg): unknown[] => [
  when(hp, () => field('HP：', hp)),
  when(endurance, () => field('耐久：', endurance!)),
  when(def, () => field('防御力：', def)),
  when(atk, () => field('攻击力：', atk)),
  when(suck, () => field('吸血：', `${suck}%`)),
  when(noWear, () => line('永不磨损')),
];

/**
 * Either hp or myHp brings up the HP line, but the number printed is the one passed in.
 */
const effectFacts = ({ myHp, hunger, water, getForgeRate }: ElementCfg, hp: number): unknown[] => [
  when(hp || myHp, () => field('HP：', hp)),
  when(hunger, () => field('饥饿：', hunger)),
  when(water, () => field('水分：', water)),
  when(getForgeRate, () => field('学会锻造配方：', getForgeRate!)),
];

/** Facts under their title. What an item does without numbers stands in its text: then there are none, and no title. */
function factBlock(title: string, all: unknown[], note: unknown = nothing): unknown {
  // Compares with the nothing marker itself, so only facts that when() left out are dropped.
  const list = all.filter((fact) => fact !== nothing);
  // A note is enough to keep the title: an item usable in battle but without numbers still gets
  // its heading.
  if (note === nothing && !list.length) return nothing;
  return html`${section(title)}${note}${when(list.length, () => facts(list))}`;
}

function sources(name: string): unknown {
  const gathered = [...elementCfgs.keys()].filter((source) =>
    elementCfgs.row(source).getItem.some((item) => item.name === name),
  );
  // Only the first drop entry of a monster that names the item is used, so each monster appears at
  // most once, with that entry's range.
  const dropped = [...monsterCfgs].flatMap(([monster, { items }]) => {
    const drop = items.find((item) => item.name === name);
    return drop ? [html`${entryLink(monster)}(${drop.minNum}~${drop.maxNum})`] : [];
  });
  // The goods of a map are several lists of names; one list with the item is enough.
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

/**
 * The order here is the order of the labels on the page. An item with several flags shows several
 * labels.
 */
const kinds: [keyof ElementCfg, string][] = [
  ['isMount', '(坐骑)'],
  ['isAmulet', '(护身符)'],
  ['isWeapon', '(武器)'],
  ['isArmor', '(护甲)'],
  ['isInlay', '(镶嵌物)'],
];

export function itemPage(name: string): Page {
  const cfg = elementCfgs.get(name);
  if (!cfg) return nothing;
  // A piece made from the name alone, needed because getAtk and getHp take a piece and not a row.
  // It serves these two values and isn't stored here.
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
    ${sources(name)} ${when(cfg.canUse, () =>
      factBlock(
        '使用效果：',
        effectFacts(cfg, hp),
        when(cfg.battleUse, () => html`<p class="codex-note">(战斗中可使用)</p>`),
      ),
    )}
    ${when(cfg.isThrow, () => facts(field('攻击力：', atk)))}
    ${when(cfg.onlyOne, () => factBlock('装备属性：', gearFacts(cfg, hp, atk)))}
    ${when(cfg.isInlay, () => factBlock('镶嵌属性：', inlayFacts(cfg)))}
    ${when(skills, () =>
      line('附带技能：', joined(Object.keys(skills!).map((skill) => entryLink(`技能石：${skill}`, skill)))),
    )}
    ${recipeBlock(name)}
    ${when(forging, () => html`<div class="codex-block">${line('锻造配方：', linkedBill(forging!.items))}</div>`)}
    ${usesBlocks(name)} ${when(text, () => block('说明', line(show(text))))}`;
}
