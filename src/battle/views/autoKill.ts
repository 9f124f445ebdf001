/*
 * Draws the two windows in which the player sets up automatic fights. Clicks on monsters, attack
 * modes and items only write into `plan.choice`, which both windows share, and the next drawing
 * reads the marks back from there. The switches and the speed go straight to `data` instead.
 * Nothing begins until the button in the foot hands the choices to `startAutoKillMonster`.
 */
import { html, nothing } from 'lit-html';
import { says } from '../../core/messages';
import { data } from '../../core/record';
import type { ViewName } from '../../core/screen';
import { saveConf } from '../../core/store';
import { getBagItemById } from '../../items/bag';
import { getHp, getShowName } from '../../items/piece';
import type { ElementInstance } from '../../items/types';
import { longList } from '../../page/lists';
import { button, empty, grid, onOff, section, tabs, tile } from '../../page/parts';
import type { View } from '../../page/view';
import { getAttackModes, getCanRenderMonster, plan, speeds, startAutoKillMonster } from '../autoKill';
import type { AutoKillMonsterCfg } from '../types';
import { drawPieceName } from './label';

const mark = (change: AutoKillMonsterCfg) => Object.assign(plan.choice, change);

/**
 * Builds a new list instead of changing the old one; with a and b chosen, a click on a leaves b,
 * and a click on c gives a, b, c. No list yet counts as an empty one.
 */
function toggleAutoKillMonsterChoice(name: string): void {
  const chosen = plan.choice.selectMonster ?? [];
  mark({
    selectMonster: chosen.includes(name) ? chosen.filter((other) => other !== name) : [...chosen, name],
  });
}

function drawMonsters() {
  const names = getCanRenderMonster();
  return names.map((name) =>
    tile(name, () => toggleAutoKillMonsterChoice(name), {
      active: plan.choice.selectMonster?.includes(name) ?? false,
    }),
  );
}

const countOf = (piece: ElementInstance) => (piece.onlyOne ? (piece.endurance ?? 0) : piece.quantity);

/** The heading names the choice, wherever in the list it stands. */
const heading = (title: string, choice?: string) =>
  choice ? html`${title}：<span class="choice">${choice}</span>` : title;

function drawAttackModes(form: string) {
  // A mode is either the id of a piece in the bag or a plain word such as 立即逃跑, which finds no
  // piece and is shown as it stands.
  const nameOf = (mode: string) => {
    const piece = getBagItemById(mode);
    return piece ? getShowName(piece) : mode;
  };
  const modes = getAttackModes();
  // Looked up among the modes offered now, so a stored choice that isn't offered gets neither a
  // heading nor an active tile.
  const chosen = modes.find((mode) => mode === plan.choice.selectSkill);
  const draw = (mode: string) => {
    const piece = getBagItemById(mode);
    return tile(drawPieceName(nameOf(mode)), () => mark({ selectSkill: mode }), {
      active: mode === chosen,
      mark: piece && countOf(piece),
    });
  };
  return html`${section(
    heading('攻击方式', chosen && nameOf(chosen)),
    button('查看立即逃跑的用处', () => says(whyRun), { kind: 'text' }),
  )}
  ${grid(longList(form, modes, draw, { key: `${form}：modes` }))}`;
}

type ItemChoice = 'selectHpItem' | 'selectHungerItem' | 'selectWaterItem';

function drawItems(form: string, title: string, key: ItemChoice, gain: (piece: ElementInstance) => number) {
  // A piece that gives 0 or less of what this list is for is left out.
  const items = data.bag.filter((piece) => piece.canUse && !piece.isInlay && gain(piece) > 0);
  const chosen = items.find(({ id }) => id === plan.choice[key]);
  const draw = (piece: ElementInstance) =>
    tile(piece.name, () => mark({ [key]: piece.id }), { active: piece === chosen, mark: piece.quantity });
  return html`${section(heading(title, chosen?.name))}
    ${
      items.length
        ? grid(longList(form, items, draw, { key: `${form}：${key}` }))
        : empty('背包中没有可以使用的物品')
    }`;
}

/**
 * The click flips the value that `data` holds at that moment, and does so before `saveConf` runs.
 */
const drawSwitch = (label: string, key: 'hungerStopAutoKill' | 'waterStopAutoKill' | 'cthulhuStopAutoKill') =>
  onOff(label, data[key], () => {
    data[key] = !data[key];
    saveConf();
  });

/**
 * Read only when the button is clicked, so it may stand below the function that uses it.
 */
const whyRun =
  '选择了立即逃跑后，一旦进入战斗不会进行任何其他操作，只会逃跑，这个功能是给大家刷成就，以及灵魂威慑挂机的时候用的，避免进入战斗后打断灵魂威慑，并用灵魂威慑一直狂敲怪物';

function drawChoices(form: string, withFood: boolean) {
  return html`<div class="stops">
      ${drawSwitch('饥饿时停止', 'hungerStopAutoKill')} ${drawSwitch('口渴时停止', 'waterStopAutoKill')}
      ${drawSwitch('怪物扭曲时停止', 'cthulhuStopAutoKill')}
    </div>
    ${section('怪物')} ${grid(drawMonsters())} ${drawAttackModes(form)}
    ${
      withFood
        ? html`${drawItems(form, '回血物品', 'selectHpItem', getHp)}
          ${drawItems(form, '回饥饿物品', 'selectHungerItem', (piece) => piece.hunger)}
          ${drawItems(form, '回水分物品', 'selectWaterItem', (piece) => piece.water)}`
        : nothing
    }`;
}

/**
 * Since the windows share their choices, food picked in the larger one must be held back when the
 * plain one starts; spreading `false` adds nothing.
 */
function start(withFood: boolean): void {
  const { selectMonster, selectSkill, ...items } = plan.choice;
  startAutoKillMonster({ selectMonster, selectSkill, ...(withFood && items) });
}

const speedNames = Object.keys(speeds) as (keyof typeof speeds)[];

/**
 * A stored speed that matches no entry of `speeds` gives null instead of a name.
 */
const drawFoot = (withFood: boolean) => html`<div class="speeds">
  <span>速度：</span>
  ${tabs(speedNames, speedNames.find((name) => speeds[name] === data.autoKillMonsterSpd) ?? null, (name) => {
    data.autoKillMonsterSpd = speeds[name];
  })}
  ${button('确定', () => start(withFood), { kind: 'main', quiet: true })}
</div>`;

/**
 * The window's name also begins the keys of its long lists, so the same list has a different key
 * in each window.
 */
const form = (name: ViewName, withFood: boolean): View => ({
  name,
  kind: 'window',
  title: '自动打怪',
  draw: () => drawChoices(name, withFood),
  foot: () => drawFoot(withFood),
});

/** The settings of the automatic fights; `autoKillPlus` also chooses food and medicine. */
export const autoKill = form('auto-kill-monster-win', false);
export const autoKillPlus = form('plus-auto-kill-monster-win', true);
