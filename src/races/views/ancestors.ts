/*
 * Lets the player pick an item from the bag and enchant one of two body parts with it. The tab and
 * the chosen id live in this module, and each draw looks everything up from them again, so a
 * chosen item that has left the bag turns the button plain.
 */
import { html } from 'lit-html';
import { close } from '../../core/screen';
import { getBagItemById } from '../../items/bag';
import { pairBench } from '../../items/views/bench';
import { button, tabs } from '../../page/parts';
import type { View } from '../../page/view';
import { type BodyPart, enchantClaw, enchantScale, getEnchantables, getEnchantment } from '../ancestors';

/**
 * The values double as keys of enchant below, so a new tab needs an entry there too.
 */
const parts = { 附魔利爪: '利爪', 附魔鳞片: '鳞片' } as const;
const enchant = { 利爪: enchantClaw, 鳞片: enchantScale };

let tab: keyof typeof parts = '附魔利爪';
let chosen = '';

const getPart = (): BodyPart => parts[tab];

/**
 * The list of items differs by part, so an id picked on one tab must not carry over to the other.
 */
function choose(name: keyof typeof parts): void {
  tab = name;
  chosen = '';
}

/** The window in which lizardmen enchant their claws and scales. */
export const ancestors: View = {
  name: 'patriarch-enchant',
  kind: 'window',
  title: '先祖附魔',
  onClose() {
    chosen = '';
    close('patriarch-enchant');
  },
  draw: () =>
    pairBench(
      'patriarch-enchant',
      [
        ['当前附魔', getEnchantment(getPart()) ?? undefined, `无${getPart()}附魔`],
        ['选择的装备', getBagItemById(chosen), '点击列表中的装备'],
      ],
      getEnchantables(getPart()),
      ({ id }) => {
        chosen = id;
      },
      '背包中没有可以附魔的装备',
    ),
  foot: () =>
    html`${button(tab, () => enchant[getPart()](chosen), { kind: getBagItemById(chosen) ? 'main' : 'plain' })}${tabs(
      Object.keys(parts) as (keyof typeof parts)[],
      tab,
      choose,
    )}`,
};
