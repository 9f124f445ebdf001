import { html, nothing } from 'lit-html';
import { says } from '../../core/messages';
import { data } from '../../core/record';
import { close } from '../../core/screen';
import { saveConf } from '../../core/store';
import { getBagItemById } from '../../items/bag';
import { getHp, getShowName } from '../../items/piece';
import type { ElementInstance } from '../../items/types';
import { button, buttons, empty, grid, onOff, section, tile } from '../../page/parts';
import type { View } from '../../page/view';
import {
  getAttackModes,
  getCanRenderMonster,
  speeds,
  startAutoKillMonster,
  whyNobodyComes,
} from '../autoKill';
import type { AutoKillMonsterCfg } from '../types';

/** What is marked now; what was saved until something is tapped. */
let marked: AutoKillMonsterCfg | null = null;
const choice = () => marked ?? data.autoKillMonsterCfg;

function mark(change: AutoKillMonsterCfg): void {
  marked = { ...choice(), ...change };
}

function toggleAutoKillMonsterChoice(name: string): void {
  const chosen = choice().selectMonster ?? [];
  mark({
    selectMonster: chosen.includes(name) ? chosen.filter((other) => other !== name) : [...chosen, name],
  });
}

function drawMonsters() {
  const names = getCanRenderMonster();
  return names.map((name) =>
    tile(name, () => toggleAutoKillMonsterChoice(name), {
      active: choice().selectMonster?.includes(name) ?? false,
    }),
  );
}

const countOf = (piece: ElementInstance) => (piece.onlyOne ? (piece.endurance ?? 0) : piece.quantity);

const drawAttackModes = () =>
  getAttackModes().map((mode) => {
    const piece = getBagItemById(mode);
    return tile(piece ? getShowName(piece) : mode, () => mark({ selectSkill: mode }), {
      active: choice().selectSkill === mode,
      mark: piece && countOf(piece),
    });
  });

type ItemChoice = 'selectHpItem' | 'selectHungerItem' | 'selectWaterItem';

function drawItems(title: string, key: ItemChoice, gain: (piece: ElementInstance) => number) {
  const items = data.bag.filter((piece) => piece.canUse && !piece.isInlay && gain(piece) > 0);
  return html`${section(title)}
    ${
      items.length
        ? grid(
            items.map((piece) =>
              tile(piece.name, () => mark({ [key]: piece.id }), {
                active: choice()[key] === piece.id,
                mark: piece.quantity,
              }),
            ),
          )
        : empty('背包中没有可以使用的物品')
    }`;
}

const drawSwitch = (label: string, key: 'hungerStopAutoKill' | 'waterStopAutoKill' | 'cthulhuStopAutoKill') =>
  onOff(label, data[key], () => {
    data[key] = !data[key];
    saveConf();
  });

const whyRun =
  '选择了立即逃跑后，一旦进入战斗不会进行任何其他操作，只会逃跑，这个功能是给大家刷成就，以及灵魂威慑挂机的时候用的，避免进入战斗后打断灵魂威慑，并用灵魂威慑一直狂敲怪物';

function drawChoices(withFood: boolean) {
  const noMonsters = whyNobodyComes();
  return html`<div class="list">
    ${drawSwitch('饥饿时停止', 'hungerStopAutoKill')} ${drawSwitch('口渴时停止', 'waterStopAutoKill')}
    ${drawSwitch('怪物扭曲时停止', 'cthulhuStopAutoKill')}
  </div>
  ${section('怪物')}
  ${noMonsters ? html`<p class="hint-text red">${noMonsters}</p>` : nothing}
  ${grid(drawMonsters())}
  ${section(
    '攻击方式',
    button('查看立即逃跑的用处', () => says(whyRun), { kind: 'small' }),
  )}
  ${grid(drawAttackModes())}
  ${
    withFood
      ? html`${drawItems('回血物品', 'selectHpItem', getHp)}
        ${drawItems('回饥饿物品', 'selectHungerItem', (piece) => piece.hunger)}
        ${drawItems('回水分物品', 'selectWaterItem', (piece) => piece.water)}`
      : nothing
  }`;
}

function start(withFood: boolean): void {
  const { selectMonster, selectSkill, ...items } = choice();
  if (startAutoKillMonster({ selectMonster, selectSkill, ...(withFood && items) })) marked = null;
}

const drawFoot = (withFood: boolean) =>
  html`${buttons(
    html`<span class="speed-label">速度：</span>`,
    ...Object.entries(speeds).map(([label, speed]) =>
      button(
        label,
        () => {
          data.autoKillMonsterSpd = speed;
        },
        { active: data.autoKillMonsterSpd === speed, kind: 'small' },
      ),
    ),
    button('确定', () => start(withFood), { kind: 'main', quiet: true }),
  )}`;

const form = (name: string, withFood: boolean): View => ({
  name,
  kind: 'window',
  title: '自动打怪',
  draw: () => drawChoices(withFood),
  foot: () => drawFoot(withFood),
  onClose() {
    marked = null;
    close(name);
  },
});

/** What the loop that fights for the player is told; the fuller one chooses food and medicine, too. */
export const autoKill = form('auto-kill-monster-win', false);
export const autoKillPlus = form('plus-auto-kill-monster-win', true);
