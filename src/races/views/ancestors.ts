import { html } from 'lit-html';
import { close } from '../../core/screen';
import { getBagItemById } from '../../items/bag';
import { getItemInfo } from '../../items/views/info';
import { pieceTile } from '../../items/views/tile';
import { button, empty, grid, section, tabs } from '../../page/parts';
import type { View } from '../../page/view';
import { type BodyPart, enchantClaw, enchantScale, getEnchantables, getEnchantment } from '../ancestors';

const parts = { 附魔利爪: '利爪', 附魔鳞片: '鳞片' } as const;
const enchant = { 利爪: enchantClaw, 鳞片: enchantScale };

let tab: keyof typeof parts = '附魔利爪';
let chosen = '';

const getPart = (): BodyPart => parts[tab];

function choose(name: keyof typeof parts): void {
  tab = name;
  chosen = '';
}

/** Where lizardmen give their equipment to their ancestors. */
export const ancestors: View = {
  name: 'patriarch-enchant',
  kind: 'window',
  title: '先祖附魔',
  onClose() {
    chosen = '';
    close('patriarch-enchant');
  },
  draw() {
    const held = getEnchantment(getPart());
    const piece = getBagItemById(chosen);
    const pieces = getEnchantables(getPart());
    return html`${tabs(Object.keys(parts) as (keyof typeof parts)[], tab, choose)}
      ${section('当前附魔')}
      ${held ? getItemInfo(held, { title: true }) : empty(`无${getPart()}附魔`)}
      ${piece ? html`${section('选择的装备')}${getItemInfo(piece, { title: true })}` : ''}
      ${section(`选择装备`)}
      ${
        pieces.length
          ? grid(
              pieces.map((one) =>
                pieceTile(
                  one,
                  () => {
                    chosen = one.id;
                  },
                  { active: one.id === chosen },
                ),
              ),
            )
          : empty('背包中没有可以附魔的装备')
      }`;
  },
  foot: () => html`${button(tab, () => enchant[getPart()](chosen), { kind: 'main' })}`,
};
