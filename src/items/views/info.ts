/*
 * Builds the description of a piece that item windows show. `getItemInfo` puts the lines of
 * `getTraits` before those of `getFacts`, then adds blocks for binder, seal, skills, sockets,
 * enchantment, soul, warp and tempering. The helpers read the piece and return templates without
 * changing it. One that has nothing to tell gives `nothing` or a falsy value, which leaves no
 * trace on the page. Colours and names of qualities come from `qualityAttr`, and what the piece
 * lacks in text comes from its row in `elementCfgs`.
 */
import { html, nothing, type TemplateResult } from 'lit-html';
import { codexLink, type Text } from '../../core/markup';
import { alertWin } from '../../core/messages';
import { elementCfgs } from '../../core/tables';
import { parseFloat2Fiexd } from '../../core/texts';
import { type Label, show } from '../../page/parts';
import { getInlayText, getTagText } from '../inlays';
import { getAllSkill, getAtk, getHp, getShowName } from '../piece';
import { qualityAttr } from '../quality';
import type { ElementInstance, WarpAffix } from '../types';

const atkHint =
  '括号内的攻击力是该物品原始的攻击力，例如潮汐权杖，原始攻击力为40，在有水的地形攻击力为80，在没水的地形攻击力为32';

const signed = (value: number) => `${value > 0 ? '+' : ''}${value}`;
/**
 * Takes a fraction and gives percentage points: 0.25 is formatted as 25. The caller adds the %
 * sign.
 */
const percent = (part: number) => parseFloat2Fiexd(part * 100);

/** A label with its value; several share a line, but one with remarks gets more room. */
const fact = (label: string, value: unknown, ...remarks: unknown[]) => {
  // `nothing` does not count as a remark, so callers can pass the result of `floated` without
  // checking it. With no remarks at all, `some` gives false and the line stays short.
  const isLong = remarks.some((remark) => remark !== nothing);
  return html`<p class="fact ${isLong ? 'long' : ''}">${label}<b>${value}${remarks}</b></p>`;
};
const line = (text: unknown) => html`<p>${text}</p>`;
const heading = (text: unknown) => html`<h3>${text}</h3>`;
const skillName = (name: string) => html`<b>${name}</b>${show(codexLink(`技能石：${name}`))}`;

/**
 * The parts may be templates, which `Array.join` would turn into "[object Object]". Place 0 is
 * falsy, so the first part gets no separator: a, b, c become a，b，c.
 */
const joined = (parts: unknown[], separator = '，') =>
  parts.map((part, place) => (place ? html`${separator}${part}` : part));

/**
 * An entry whose attribute is 0 or missing comes out falsy instead of as a line; `getItemInfo`
 * filters these out, so any other caller has to do the same.
 */
function getFacts(piece: ElementInstance) {
  const floated = (attr: string) => {
    // Compared with undefined, not by truth, so that a stored rate of 0 still shows as 0%.
    const rate = piece.floatNum?.[attr];
    return rate === undefined ? nothing : html`<small>[波动:${rate}%]</small>`;
  };
  const hp = getHp(piece);
  const atk = getAtk(piece);
  // The piece's own attack in brackets, added when `getAtk` gives a different number. A tap on it
  // explains the difference.
  const plainAtk = html`(<button type="button" class="hint" @click=${() => alertWin(atkHint)}><u>${piece.atk}</u> <i class="glass"></i></button>)`;
  return [
    hp && fact('HP', signed(hp), floated('hp')),
    piece.hunger && fact('饥饿', `+${piece.hunger}`),
    piece.water && fact('水分', `+${piece.water}`),
    atk && fact('攻击：', atk, floated('atk'), atk === piece.atk ? nothing : plainAtk),
    piece.atkSpd && fact('攻速', signed(piece.atkSpd)),
    piece.def && fact('防御：', piece.def, floated('def')),
    piece.defProp && fact('减少伤害：', `${percent(piece.defProp)}%`, floated('defProp')),
    piece.suck && fact('吸血：', `${piece.suck}%`, floated('suck')),
    piece.noWear && fact('永不磨损', ''),
    piece.addWeight && fact('负重', `+${piece.addWeight}`),
    piece.weightUp && fact('负重', `+${piece.weightUp}`),
    piece.spd && fact('速度', `${signed(piece.spd)}%`),
    piece.draw && fact('吸引值：', piece.draw),
  ];
}

/** What kind of piece it is: level, quality, weight, durability… Its values come from `getFacts`. */
function getTraits(piece: ElementInstance) {
  const { jp, isWeapon, isArmor, isInlay, isLock, lockNum } = piece;
  const elemental = Object.entries(elementCfgs.row(piece.name).elemental ?? {});
  // The locked number is told for values above 0; otherwise the line says just that the piece is
  // locked.
  const kept = lockNum && lockNum > 0 ? `，锁定数量：${lockNum}` : '';
  // Weight and quantity stand without a condition, while the other entries can be falsy. A quality
  // of 0 gives no quality line, and an `elemental` without entries leaves the 0 of its length,
  // which is dropped later.
  return [
    piece.showName && line(`原名：${piece.name}`),
    jp && line(html`<span class="jp-name">极品</span>${show(codexLink('极品'))}`),
    (isWeapon || isArmor || isInlay) && fact('等级：', `${piece.level}${piece.washing ? ' (已洗涤)' : ''}`),
    isLock && line(`(已锁定${kept})`),
    piece.isThrow && line('投掷品'),
    piece.isAmulet && line('护身符(属性只能在图鉴看到)'),
    piece.isMount && line('坐骑'),
    piece.isBinder && line('附着合剂'),
    piece.quality &&
      fact(
        '品质：',
        html`<span class=${qualityAttr[piece.quality].color}>${qualityAttr[piece.quality].name}</span>`,
      ),
    fact('重量：', piece.weight),
    fact('数量：', html`<span class="item-number">${piece.quantity}</span>`),
    piece.onlyOne && fact('耐久：', piece.endurance),
    elemental.length && line(`元素：${elemental.map(([name, points]) => `${name}(${points})`).join('，')}`),
    piece.atkTags.length && line(`针对拥有指定标签的怪物增加/减少伤害：${getTagText(piece)}`),
  ];
}

const getSocket = (inlay: string | null) =>
  inlay
    ? html`<p class="socket">▲ ${inlay}<small>${getInlayText(inlay).join('，')}</small></p>`
    : html`<p class="socket free">△ 未镶嵌</p>`;

/**
 * A missing bound shows as a question mark, so a minimum of 3 alone reads [3~?]. A bound of 0 is
 * kept, because `??` replaces just null and undefined.
 */
const bounds = (min?: number, max?: number) =>
  html`<small>[${joined([min ?? '?', max ?? '?'], '~')}]</small>`;

function getEnchantment({ enhancements }: ElementInstance) {
  if (!enhancements) return nothing;
  // `skills` falls back to an empty object, so `Object.keys` below works on an enchantment without
  // skills. Its keys are the names of the skills; the values are not read here.
  const { hp, atk, def, suck, skills = {} } = enhancements;
  const names = Object.keys(skills);
  return html`<div class="affix enchantment">${heading(`附魔词条：${enhancements.name}`)}
    ${hp ? line(html`HP+${hp}${bounds(enhancements.hpMin, enhancements.hpMax)}`) : nothing}
    ${atk ? line(html`攻击：${atk}${bounds(enhancements.atkMin, enhancements.atkMax)}`) : nothing}
    ${def ? line(html`防御：${def}${bounds(enhancements.defMin, enhancements.defMax)}`) : nothing}
    ${suck ? line(html`吸血：${suck}${bounds(enhancements.suckMin, enhancements.suckMax)}`) : nothing}
    ${names.length ? line(html`附带技能：${joined(names.map(skillName))}`) : nothing}</div>`;
}

function getSoul({ attachSoulAttrs }: ElementInstance) {
  if (!attachSoulAttrs) return nothing;
  const { name, hp, atk, def } = attachSoulAttrs;
  return html`${heading(`附灵：${name}`)}
    ${line('(下列属性为浮动前的属性，装备属性会有20%的上下波动，所以可能出现装备实际属性比附灵属性还要低的情况)')}
    ${hp ? line(`HP+${hp}`) : nothing}${atk ? line(`攻击：${atk}`) : nothing}${def ? line(`防御：${def}`) : nothing}`;
}

const warpNames: Record<WarpAffix['attr'], string> = {
  atk: '攻击',
  def: '防御',
  suck: '吸血',
  defProp: '减少伤害',
  endurance: '耐久',
  hp: 'HP',
};

/**
 * Sums up the affixes of one attribute and lists where the sum comes from. For attack, one affix
 * with `nums` of value 5, min 4, max 6 and one with a `num` of 3 read 攻击*2：8，来自 -> 5(4~6)+3.
 */
function getWarpLine(attr: WarpAffix['attr'], affixes: WarpAffix[]) {
  const unit = attr === 'suck' || attr === 'defProp' ? '%' : '';
  // `defProp` is stored as a fraction and needs the factor 100 before its % sign; `suck` has the
  // same sign but is already in percent.
  const read = (num: number) => parseFloat2Fiexd(attr === 'defProp' ? num * 100 : num);
  // The value in `nums` goes before a plain `num`, and an affix with neither counts as 0.
  const values = affixes.map(({ nums, num = 0 }) => read(nums?.value ?? num));
  // Adds values that `read` has already scaled, so the factor 100 must not be applied again here.
  // The sum is formatted once more because adding decimals can leave a long tail, as 0.1 + 0.2
  // does.
  const sum = parseFloat2Fiexd(values.reduce((a, b) => a + b, 0));
  const sources = affixes.map(({ nums }, place) => {
    // The range prints `min` and `max` as they are stored, without the scaling of `read`. For
    // `defProp` they would not match the value beside them, so no range is shown.
    const range =
      nums && attr !== 'defProp' ? html`<small>(${nums.min}${unit}~${nums.max}${unit})</small>` : nothing;
    return html`${values[place]}${unit}${range}`;
  });
  const times = affixes.length > 1 ? `*${affixes.length}` : '';
  return line(html`${warpNames[attr]}${times}：${sum}${unit}，来自 -> ${joined(sources, '+')}`);
}

function getWarp({ warpSmelter }: ElementInstance) {
  if (!warpSmelter?.length) return nothing;
  // A Set keeps the order of first appearance, so the lines follow the affixes and an attribute
  // that occurs twice still gets one line.
  const attrs = [...new Set(warpSmelter.map(({ attr }) => attr))];
  return html`<div class="affix warp">${heading('扭曲词条')}${attrs.map((attr) =>
    getWarpLine(
      attr,
      warpSmelter.filter((affix) => affix.attr === attr),
    ),
  )}</div>`;
}

function getTempering({ temperAttr, temperFixName, temperNum }: ElementInstance) {
  if (!temperAttr) return nothing;
  const { endurance, atk, def } = temperAttr;
  // The price of the next tempering doubles with each one done: 1 hammer at a `temperNum` of 0, 8
  // at 3.
  return html`<div class="affix tempering">${heading(`锤炼词缀：${temperFixName ?? '无'}`)}
    ${line(`锤炼次数：${temperNum}`)}${line(`下次锤炼消耗：${2 ** temperNum}个神圣重锤`)}
    ${endurance ? line(`耐久+${endurance}`) : nothing}${atk ? line(`攻击：${atk}`) : nothing}${
      def ? line(`防御：${def}`) : nothing
    }</div>`;
}

function getSealed({ name, monster }: ElementInstance) {
  // The name alone is not enough: the values come from `monster`, so a scroll without one shows no
  // block.
  if (name !== '封魔卷轴' || !monster) return nothing;
  return html`${heading('封印的属性')}${fact('攻击', `+${monster.atk}`)}${fact('防御', `+${monster.def}`)}${fact('生命', `+${monster.hp}`)}`;
}

/** What a piece is, does and carries, for every window that shows one. */
export function getItemInfo(
  piece: ElementInstance,
  { title = false, sockets = true }: { title?: boolean; sockets?: boolean } = {},
): TemplateResult {
  const { binder } = piece;
  const skills = getAllSkill(piece);
  // `||` rather than `??`, so an empty text of the piece also falls back to the text of its table
  // row.
  const text: Text = piece.text || elementCfgs.row(piece.name).text;
  // The `&&` chains leave values such as 0 and false among the lines. lit-html would print those
  // two as text, so each falsy one is swapped for `nothing` when the list is drawn.
  const lines: (Label | number | boolean | null)[] = [...getTraits(piece), ...getFacts(piece)];
  return html`<div class="item-info">
    ${title ? html`<h2 class=${qualityAttr[piece.quality].color}>${getShowName(piece)}</h2>` : nothing}
    ${lines.map((one) => one || nothing)}
    ${binder ? line(`附着合剂【${binder.name}*${binder.num}】,${binder.text}`) : nothing}
    ${getSealed(piece)}
    ${skills.length ? html`${heading('附带技能(在制造栏制造技能石)')}${line(joined(skills.map(skillName)))}` : nothing}
    ${sockets && piece.hole.length ? html`<div class="holes">${piece.hole.map(getSocket)}</div>` : nothing}
    ${piece.isInlay && (piece.endurance ?? 0) > 1 ? line(`耐久度+${piece.endurance}`) : nothing}
    ${getEnchantment(piece)}${getSoul(piece)}${getWarp(piece)}${getTempering(piece)}
    ${text ? html`<p class="item-text">${show(text)}</p>` : nothing}
  </div>`;
}
