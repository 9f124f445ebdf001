/*
 * Draws the bench that punches sockets, with three ways to do it: crystals, a stone, or a
 * universal stone. `getPunchable` supplies the list, and the piece chosen from it under `name`
 * sets the prices and chances in the foot. Its id goes to the function behind the tapped button.
 */
import { html, nothing } from 'lit-html';
import { button, buttons, cost, enough, field } from '../../page/parts';
import type { View } from '../../page/view';
import { getNumByAll } from '../bag';
import { getChosenPiece } from '../bench';
import {
  addHoleByCrystal,
  addHoleByStone,
  addHoleByUniversalStone,
  addHoleNeed,
  crystal,
  findStone,
  findUniversalStone,
  getPunchable,
  getPunchRisk,
} from '../sockets';
import type { ElementInstance } from '../types';
import { bench } from './bench';

const name = 'equip-add-hole';

const about = `使用打孔石和万能打孔石打孔为直接增加孔数，每次固定增加1孔（如果打孔成功的话），固定消耗1个打孔石（无论成功失败）。使用打孔石打孔只会消耗你背包中的打孔石，不会消耗仓库中的打孔石，并且会默认先消耗你背包中等级最高的打孔石。使用神性结晶打孔为改变装备孔数，可能使当前孔数反而变少，不能用神性结晶给已镶嵌的装备打孔，具体如下：
使用神性结晶打孔，不同品质的装备打孔需要的神性结晶不一样，分别为：普通(1个),优秀(2个),精良(3个),传说(5个)，神话(10个)。
打孔必定成功，并给装备随机生成1-6个孔。65%概率为1-2孔，25%概率为3-4孔，10%概率为5-6孔。有孔的装备也可以重新打孔，但是只能给没有镶嵌任何物品的装备打孔。`;

/** Stands above the three buttons: what crystals cost, and how likely each kind of stone works. */
function drawWays(piece: ElementInstance) {
  const held = getNumByAll(crystal);
  const need = addHoleNeed[piece.quality];
  // The order matches that of the stone buttons below. A stone that is not found leaves a blank
  // element, so that the other entry keeps its column.
  const stones = [findStone(piece), findUniversalStone(piece)];
  // `getPunchRisk` gives the chance to fail in percent, so a risk of 30 is shown as a success rate
  // of 70%.
  return html`<div class="ways">${cost(
    field(crystal, enough(`${held}/${need}`, held >= need)),
    stones.map((stone) =>
      stone
        ? field(stone.name, html`<b>成功率${100 - getPunchRisk(piece, stone.level)}%</b>`)
        : html`<i></i>`,
    ),
  )}</div>`;
}

/** Punches sockets for gems and runes. */
export const puncher: View = {
  name,
  kind: 'window',
  title: '装备打孔器',
  draw: () => bench(name, { facility: '装备打孔器', pieces: getPunchable(), about }),
  foot() {
    const piece = getChosenPiece(name);
    // Without a chosen piece the id is empty, which disables the three buttons; `drawWays` is
    // skipped too, as it needs the quality of a piece.
    const id = piece?.id ?? '';
    return html`${piece ? drawWays(piece) : nothing}${buttons(
      button(html`<span>${crystal}<wbr />(${getNumByAll(crystal)})</span>`, () => addHoleByCrystal(id), {
        name: 'add-hole-btn',
        disabled: !id,
      }),
      button('打孔石', () => addHoleByStone(id), { name: 'add-hole-stone-btn', disabled: !id }),
      button('万能打孔石', () => addHoleByUniversalStone(id), {
        name: 'add-hole-stone-all-btn',
        disabled: !id,
      }),
    )}`;
  },
};
