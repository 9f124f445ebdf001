/*
 * Draws three windows: the area's warehouse, the farms with that same warehouse below them, and
 * the choice of a crop. The drawing only reads the record; a tap goes to functions of `farms` and
 * `warehouse`, which do the work. Planting takes two steps: an empty plot hands its farm and index
 * to `renderPlantSelect`, and the crop tapped afterwards hands on just its name and source.
 */
import { html, nothing } from 'lit-html';
import { getSeason } from '../../core/calendar';
import { data } from '../../core/record';
import type { ViewName } from '../../core/screen';
import { elementCfgs } from '../../core/tables';
import { keepPlacesAwhile } from '../../page/lists';
import { bar, bringIntoView, button, empty, entry, offer, onOff, section } from '../../page/parts';
import { sign } from '../../page/signs';
import type { View } from '../../page/view';
import {
  addSerf,
  type Crop,
  canAddSerf,
  cancelFarmGrid,
  canRemoveSerf,
  getCultivableItemsFromBag,
  getCultivableItemsFromWarehouse,
  getFarms,
  isWinter,
  plantFarmGrid,
  removeSerf,
  renderFarmManageWin,
  renderPlantSelect,
  toggleLockedGrids,
} from '../farms';
import type { FarmData, FarmGrid } from '../types';
import {
  depositToWarehouse,
  getAreaWarehouse,
  getFarmable,
  transferToBag,
  transferToHomeStore,
} from '../warehouse';

/** What is gone leaves its row for a moment: the next one would slide under the thumb. */
function drawStored(stored: [string, number] | null) {
  if (!stored) return offer('已取出', '', nothing);
  const [name, count] = stored;
  return offer(`${name} x${count}`, '', [
    button('存入家仓库', () => transferToHomeStore(name), { kind: 'text' }),
    button('转移到背包', () => transferToBag(name), { kind: 'text' }),
  ]);
}

/** The area's warehouse, and what of the bag may go in: the same for the wall and for its farms. */
function drawWarehouse(view: ViewName) {
  // The item's name identifies a row from one draw to the next. A row whose item is gone comes
  // back as null, which `drawStored` turns into a line without buttons.
  const stored = keepPlacesAwhile(view, Object.entries(getAreaWarehouse()), ([name]) => name);
  const farmable = getFarmable();
  return html`${section('区域仓库')}
    ${stored.length ? html`<div class="list">${stored.map(drawStored)}</div>` : empty('仓库为空')}
    ${section('存入区域仓库')}
    ${
      farmable.length
        ? html`<div class="list">${farmable.map(({ name, quantity }) =>
            offer(
              `${name} x${quantity}`,
              '',
              button('存入仓库', () => depositToWarehouse(name), { kind: 'text' }),
            ),
          )}</div>`
        : empty('背包中没有可存入的物品')
    }`;
}

export const areaWarehouse: View = {
  name: 'area-warehouse-win',
  kind: 'window',
  title: '区域仓库',
  inside: 'area-win',
  draw: () => drawWarehouse('area-warehouse-win'),
};

function drawPlanted(farm: string, index: number, { itemName, growthTime, growthCycle }: FarmGrid) {
  // Rounded down, so 100% shows only once the full cycle is reached: 29 of 30 days gives 96. The
  // cap holds the percentage at 100 when growth runs past the cycle, as with 33 of 30, though the
  // day count beside it still shows 33/30.
  const percent = Math.min(Math.trunc((growthTime / growthCycle) * 100), 100);
  return html`<div class="farm-plot planted">
    <b>${itemName}</b>${button('取消耕种', () => cancelFarmGrid(farm, index), { kind: 'text' })}
    <small>生长进度：${percent}% (${growthTime}/${growthCycle}天)</small>
    ${bar(growthTime, growthCycle)}
  </div>`;
}

function drawPlot(farm: string, { grids, serfs }: FarmData, index: number) {
  // Serfs open plots from the front: with 2 serfs, indexes 0 and 1 are open and the rest are
  // locked. This is tested before the grid is looked at, so a locked plot never shows a crop or a
  // button.
  if (index >= serfs) {
    return data.hideLockedGrids ? nothing : html`<div class="farm-plot locked">${sign('lock')} 未解锁</div>`;
  }
  const grid = grids[index];
  if (grid) return drawPlanted(farm, index, grid);
  return html`<div class="farm-plot">空地${button('耕种', () => renderPlantSelect(farm, index), { kind: 'pill' })}</div>`;
}

/**
 * Every entry of `grids` goes through `drawPlot`, empty ones too, because the position in the
 * array is the index by which planting and cancelling find the plot. The section's label is what
 * `showFarm` searches for, so the two have to change together.
 */
const drawFarm = ([name, farm]: [string, FarmData]) => html`<section class="card farm" aria-label=${name}>
  <header>
    <div><h3>${name}</h3><small>已分配：${farm.serfs} 个农奴</small></div>
    ${button('+1 农奴', () => addSerf(name), { kind: 'small', disabled: !canAddSerf(farm) })}
    ${button('-1 农奴', () => removeSerf(name), { kind: 'small', disabled: !canRemoveSerf(farm) })}
  </header>
  <p><small>每个农奴解锁一个耕种位置</small></p>
  <div class="farm-plots">${farm.grids.map((_, index) => drawPlot(name, farm, index))}</div>
</section>`;

/** Shows the farm whose button was tapped. */
export function showFarm(name: string): void {
  // The window comes first, since the section to scroll to is part of what it draws.
  renderFarmManageWin();
  bringIntoView(`.farm[aria-label=${name}]`);
}

/** Every farm of the player's cell, and the warehouse that they share. */
export const farms: View = {
  name: 'farm-manage-win',
  kind: 'window',
  title: '农场管理',
  inside: 'area-win',
  draw: () => html`<div class="purse">
      <span>当前季节：${getSeason()}季${isWinter() ? ' (农场不生长)' : ''}</span>
      <span>当前农奴数量：<b>${data.serfs}</b></span>
    </div>
    <div class="list">${onOff('隐藏未解锁的地块', data.hideLockedGrids, toggleLockedGrids)}</div>
    ${getFarms().map(drawFarm)}
    ${drawWarehouse('farm-manage-win')}`,
};

/**
 * An item may be listed under both the bag and the warehouse, so the name alone wouldn't tell
 * which one to take the seed from; `from` does.
 */
function drawCrop({ name, quantity }: Crop, from: '背包' | '区域仓库') {
  const { farmGrowthCycle, farmHarvestNum } = elementCfgs.row(name);
  return entry(`${name} x${quantity} (生长周期: ${farmGrowthCycle}天, 收获: ${farmHarvestNum}个)`, () =>
    plantFarmGrid(name, from),
  );
}

function drawCrops(title: string, crops: Crop[], from: '背包' | '区域仓库') {
  // Leaves out the heading along with the list when one source has nothing; `cropChoice` has its
  // own message for when both are empty.
  if (!crops.length) return nothing;
  return html`${section(title)}<div class="list">${crops.map((crop) => drawCrop(crop, from))}</div>`;
}

/** What to plant on an empty plot. */
export const cropChoice: View = {
  name: 'plant-select',
  kind: 'window',
  form: 'sheet',
  inside: 'farm-manage-win',
  title: '选择耕种物品',
  draw: () => {
    // Both sources are read anew at each draw, so the quantities follow what is currently held.
    const carried = getCultivableItemsFromBag();
    const stored = getCultivableItemsFromWarehouse();
    if (!carried.length && !stored.length) return empty('背包和区域仓库中没有可耕种的物品');
    return html`${drawCrops('背包物品', carried, '背包')}${drawCrops('区域仓库', stored, '区域仓库')}`;
  },
};
