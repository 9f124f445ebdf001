/*
 * Draws the character sheet as lit-html templates from the shared `data` record. `sheet` settles
 * which tab is open, then has either the worn equipment or groups of attribute rows drawn, both
 * built from `line`. The open tab is kept in the module variable `page`, so it outlasts a single
 * drawing. Taps change that variable or call into the level and equipment modules, and the next
 * call of `sheet` shows the result.
 */
import { html, nothing } from 'lit-html';
import { getReduceCap } from '../../battle/damage';
import { alertWin } from '../../core/messages';
import { data, isRace } from '../../core/record';
import { open } from '../../core/screen';
import { explains } from '../../core/tables';
import { formatNumber, parseFloat2Fiexd } from '../../core/texts';
import { selectEquip } from '../../items/equip';
import { getWeaponAtk } from '../../items/piece';
import type { ElementInstance } from '../../items/types';
import { drawName, drawWear } from '../../items/views/tile';
import { button, show, tabs } from '../../page/parts';
import { getPreName, raceName } from '../../races/views/names';
import { seeRace } from '../../races/views/text';
import { getPlayerCamp } from '../camp';
import { addAttrPoint, changeAddAttrPointNum, type PointAttr, pointAttrs, spending } from '../level';
import { getAtkSpd, getLevelUpExp, getNoHunger, raceRow } from '../race';

/**
 * The order here is the order of the tabs, and `Page` is derived from these names, so a renamed
 * tab must also be renamed where `page` is compared.
 */
const pages = ['属性', '更多属性', '装备'] as const;
type Page = (typeof pages)[number];
/** None while the sheet is folded away, which leaves its room to the bag. */
let page: Page | null = '属性';

/** A value in one line with the button that tells more of it. */
const hinted = (value: string | number, hint: string, tap: () => void) =>
  html`<span class="hinted">${value}<button type="button" class="hint" @click=${tap}>(${hint})</button></span>`;
/** A value with a button that shows the codex topic about it. */
const explained = (value: string, topic: string) =>
  hinted(value, '查看说明', () => alertWin(explains.get(topic)!()));

const pointsHint =
  '括号里显示的是额外属性点，例如你吃了1个神话之力，额外属性点就是+3，吃了10个就是+30，新人难度每个神话之力是+10。括号里的属性点不能使用，仅仅是让你知道，你有多少额外属性点。额外属性点是会带入下周目的，无论正负';

/** Spends points on an attribute; hidden where a race can't raise it. */
function plus(attr: PointAttr | 'level') {
  const isLich = isRace('巫妖');
  // Levelling by hand is for the 巫妖 alone. Other attributes lose their button by race: hunger and
  // water if it needs neither, attack if it can't strike, hit points if it lives in monsters.
  // Weight and defence meet none of these conditions, so their buttons always show.
  const hidden =
    attr === 'level'
      ? !isLich
      : ((attr === 'hunger' || attr === 'water') && getNoHunger()) ||
        (attr === 'atk' && raceRow().cantStrike) ||
        (attr === 'hp' && raceRow().control);
  if (hidden) return nothing;
  // A level is paid in experience, the rest in attribute points. The exact price is enough: at
  // level 3, where a race has no formula of its own, 3 * 3 * 10 = 90 is needed, so 89 disables the
  // button and 90 enables it.
  const disabled = attr === 'level' ? data.exp < getLevelUpExp() : data.attrPoint <= 0;
  return html`<button
    type="button"
    class="add-attr ${disabled ? 'no-add' : ''}"
    data-attr=${attr}
    aria-label=${attr === 'level' ? '升级' : `${pointAttrs[attr].label}加点`}
    ?disabled=${disabled}
    @click=${() => addAttrPoint(attr)}
  >+</button>`;
}

const line = (label: string, value: unknown, add: unknown = nothing) =>
  html`<div class="attr" role="paragraph"><span class="attr-label">${label}</span><span class="attr-value">${value}</span>${add}</div>`;

/** A value and its maximum; long numbers break into a new line between the two. */
const ofWhole = (part: number, whole: number) => html`${formatNumber(part)}/<wbr />${formatNumber(whole)}`;

function points() {
  // `consumePoint` counts losses, so the sign is turned: -30 there shows as a gain with a written
  // plus, while 5 becomes -5 and gets no plus. At 0 the hint is left out altogether.
  const extra = -data.consumePoint;
  const hint = html`<button type="button" class="hint" @click=${() => alertWin(pointsHint)}
    >(${extra > 0 ? '+' : ''}${formatNumber(extra)}<i class="glass"></i>)</button>`;
  return html`<span class="hinted">${formatNumber(data.attrPoint)}${extra ? hint : nothing}</span>`;
}

function race() {
  const { name } = data.race;
  return html`${getPreName(name)}<wbr />${raceName(name)}<button type="button" class="hint" aria-label="查看种族" @click=${() => seeRace(name)}><i class="glass"></i></button>`;
}

/** Level, race, experience, points, sanity and camp. */
const person = () => [
  line(
    'LV：',
    html`${formatNumber(data.level)}<span class="blue">${show(raceRow().sheetNote?.() ?? '')}</span>${
      data.bind ? html`<span class="magenta">(${data.bind.race})</span>` : nothing
    }`,
  ),
  line('种族：', race()),
  line('EXP：', ofWhole(data.exp, getLevelUpExp()), plus('level')),
  line('属性点：', points(), button(`一次加${spending.atOnce}点`, changeAddAttrPointNum, { kind: 'text' })),
  line(
    '理智：',
    html`${ofWhole(data.san, data.maxSan)}${data.zhc ? html`<span class="blue">(剑仙)</span>` : nothing}`,
  ),
  line('阵营：', `${getPlayerCamp()}(${formatNumber(Math.abs(data.evil))})`),
];

/** The attributes that points can raise. */
const raisable = () => [
  line('HP：', ofWhole(data.hp, data.maxHp), plus('hp')),
  line('饥饿：', ofWhole(data.hunger, data.maxHunger), plus('hunger')),
  line('水分：', ofWhole(data.water, data.maxWater), plus('water')),
  line('负重：', ofWhole(data.weight, data.maxWeight), plus('weight')),
  line(
    '攻击：',
    html`${formatNumber(data.atk)}${
      data.weapon ? html`<span class="blue"> (+${formatNumber(getWeaponAtk())})</span>` : nothing
    }`,
    plus('atk'),
  ),
  line('防御：', formatNumber(data.def), plus('def')),
];

/**
 * The product goes through the helper again before it is cut, because 0.29 * 100 is
 * 28.999999999999996 in floating point and `Math.trunc` alone would make it 28.
 */
const inPercent = (part: number) => Math.trunc(parseFloat2Fiexd(parseFloat2Fiexd(part) * 100));

/**
 * Life steal is summed here from the character, weapon and armour, an empty slot counting as 0: 5
 * with a weapon of 3 and no armour shows 8%. Attack speed comes summed from `getAtkSpd`, which
 * adds the race's and the weapon's share.
 */
const moreAttrs = () => [
  line(
    '吸血：',
    explained(`${formatNumber(data.suck + (data.weapon?.suck ?? 0) + (data.armor?.suck ?? 0))}%`, '吸血'),
  ),
  line('减伤：', `${inPercent(data.reduceHart)}%(最大:${inPercent(getReduceCap())}%)`),
  line('速度加成：', `${formatNumber(data.spd)}%`),
  line('攻击速度：', formatNumber(getAtkSpd())),
  line('经验加成：', explained(`${formatNumber(data.expAddition)}%`, '经验加成')),
  line('幸运：', explained(formatNumber(data.luck), '幸运')),
  line(
    '临时状态：',
    hinted(data.tempStatus.length, '点击查看', () => open('temp-status-win')),
  ),
];

/**
 * An empty slot reads 无. Wear is drawn only where the caller asks for it, which the bag and the
 * mount don't.
 */
const worn = (label: string, piece: ElementInstance | null, wear = false) =>
  line(label, piece ? html`${drawName(piece)}${wear ? drawWear(piece) : nothing}` : '无');

/**
 * The position in this list is what `data.selecEquip` holds and what `selectEquip` gets: a tap on
 * 装备3 passes 2. The labels must stay distinct, since `indexOf` finds the first match.
 */
const sets = ['装备1', '装备2', '装备3'] as const;

const equipment = () => html`${tabs(sets, sets[data.selecEquip], (name) => selectEquip(sets.indexOf(name)))}
  <div class="attrs-list wide">
    ${worn('武器：', data.weapon, true)}${worn('护甲：', data.armor, true)}${worn('背包：', data.bagEquip)}${worn('坐骑：', data.mount)}
  </div>`;

/**
 * A 巫妖 counts even with no points left, because its level button spends experience instead.
 */
const canSpend = () => data.attrPoint > 0 || isRace('巫妖');

/**
 * Gives groups of rows, each of which `attributes` puts into a list of its own. In the split
 * layout the further attributes have their own tab; otherwise they follow as a third group under
 * 属性.
 */
function getAttrs(isSplit: boolean) {
  if (page === '更多属性') return [moreAttrs()];
  return isSplit ? [person(), raisable()] : [person(), raisable(), moreAttrs()];
}

const attributes = (isSplit: boolean) =>
  getAttrs(isSplit).map((attrs) => html`<div class="attrs-list">${attrs}</div>`);

/** The character: attributes, points to spend, what is worn. A second tap on a tab folds it away. */
export function sheet(isSplit: boolean) {
  const shown = pages.filter((name) => isSplit || name !== '更多属性');
  // The layout can change while 更多属性 is open, and that tab then no longer exists. This has to come
  // before the drawing below, or `getAttrs` would still return only the further attributes with no
  // tab marked as open. A folded sheet has null here and stays folded.
  if (page && !shown.includes(page)) page = '属性';
  return html`<div role="region" aria-label="角色" class="character ${isSplit ? 'split-attr' : ''}">
    ${tabs(shown, page, (name) => {
      page = name === page ? null : name;
    })}
    ${
      page
        ? html`<div class="character-page ${canSpend() ? 'has-points' : ''}">${
            page === '装备' ? equipment() : attributes(isSplit)
          }</div>`
        : nothing
    }
  </div>`;
}
