/*
 * Draws the bench where a chosen weapon or armour gets an enchantment for variation points. `name`
 * is the key under which the choice is looked up, so the list, the foot and `enchant` speak of the
 * same piece. A tap runs `startEnchant` first and `showAffix` after it.
 */
import { html } from 'lit-html';
import { data } from '../../core/record';
import { button, cost, enough, field } from '../../page/parts';
import type { View } from '../../page/view';
import { getChosenPiece, getGear } from '../bench';
import { getEnchantCost, startEnchant } from '../enchant';
import { bench, showAffix } from './bench';

const name = 'enhancements';

function enchant(): void {
  startEnchant(getChosenPiece(name)?.id ?? '');
  showAffix(name, 'enchantment');
}

/** Gives equipment the affixes that make monsters mutate. */
export const enchanting: View = {
  name,
  kind: 'window',
  title: '附魔台',
  draw: () =>
    bench(name, {
      facility: '附魔台',
      pieces: getGear(),
      about:
        '消耗变异点，为一件武器或护甲附上随机的变异词条。词条的属性按你的等级计算，装备的等级低于你时也会提高到你的等级。一件装备只有一个词条，再次附魔会换掉原来的。',
      gives: 'enchantment',
    }),
  foot() {
    const price = getEnchantCost();
    // Holding exactly the price is enough: at a price of 20, 20 points pass and 19 do not.
    const suffices = data.variationNum >= price;
    return html`${cost(
      field('附魔等级：', data.level),
      field('需要变异点：', enough(`${price}/${data.variationNum}`, suffices)),
    )}${button('附魔', enchant, { kind: getChosenPiece(name) && suffices ? 'main' : 'plain' })}`;
  },
};
