/*
 * Decides what a tap on a home facility runs, and which facilities come with which home level. The
 * lookup table holds functions: some open a window by name, some open the work list of one
 * facility, and others come straight from the module that owns the feature. Where a tap must also
 * finish a guide task, show a notice or save, a small wrapper does so around the opening.
 */
import { says } from '../../core/messages';
import { data } from '../../core/record';
import { close, open, type ViewName } from '../../core/screen';
import { save } from '../../core/store';
import { renderEnhancements } from '../../items/enchant';
import { renderInlay, renderRuneCircle } from '../../items/runeWords';
import { renderAddHole } from '../../items/sockets';
import { toDungeon } from '../../monsters/dungeons';
import { renderWarpSmelter } from '../../oldgods/altar';
import { renderRitual } from '../../oldgods/rituals';
import { taskOver } from '../../tasks/guide';
import { openExchange } from '../../trade/exchange';
import { renderOrderShop } from '../../trade/pointShops';
import { renderStock } from '../../trade/stock';
import { openWork } from '../crafting';
import { renderForgeList } from '../forge';
import { renderElemental } from '../laboratory';
import { renderCheat, renderDissolutionRoom, renderTemper, renderWashingRoom } from '../rooms';
import { openRunesStore, openStore } from '../storage';
import type { FacilityOpener } from '../types';

/** Home level → the facilities that it brings. */
export const facilityLevels = [
  '床 仓库 镶嵌物仓库',
  '工作台 熔炉 厨房 锻造台 炼金室 附魔台 镶嵌台 符文法阵 装备打孔器 溶解室 洗涤室 元素实验室',
  '虚空分解机 虚空修复器 次元研究室 次元交易所 亵渎室 纳米机器 次元金融所',
  '传送门 时空法阵 生命祭坛',
  '锤炼台 神力窃取室 天赋祭坛',
  '最终退路 竞技场',
];

/**
 * Returns a function instead of opening at once, so the window appears on the tap and not while
 * the table below is built.
 */
const toWindow = (name: ViewName) => () => open(name);
/** A list of what only this facility makes. */
const toWork = (facility: string) => () => openWork(-1, facility);

function openStock(): void {
  renderStock();
  // The flag is kept in the game data, so the notice below appears on the first visit and later
  // ones stop here.
  if (data.stockLog) return;
  says(
    '这里的涨跌完全随机，没有任何规律可循。长期持有只会亏损：先涨10%再跌10%，剩下的比开始时还少。只适合短线交易，见好就收。',
  );
  data.stockLog = true;
  save();
}

/**
 * Asks for no fare and no consent to the time spent, unlike the portal's dungeon trips.
 */
function enterArena(): void {
  toDungeon('自制');
  close('portal', 'home');
  save();
}

/** Facility → what a tap on it does. */
export const facilityFunction: Record<string, FacilityOpener> = {
  床: toWindow('bed'),
  仓库: openStore,
  镶嵌物仓库: openRunesStore,
  节日商店: toWindow('festival-shop'),
  欺诈工作台: renderCheat,
  种族周目商店: renderOrderShop,
  古神祭坛: toWindow('cthulhu-altar'),
  扭曲熔炉: renderWarpSmelter,
  仪式台: renderRitual,
  // Passes 1 and no facility name, while entries built by toWork pass -1 with theirs.
  工作台: () => openWork(1),
  熔炉: toWork('熔炉'),
  厨房: toWindow('kitchen'),
  锻造台: renderForgeList,
  炼金室: toWork('炼金室'),
  附魔台: renderEnhancements,
  镶嵌台: renderInlay,
  符文法阵: renderRuneCircle,
  装备打孔器: renderAddHole,
  溶解室: renderDissolutionRoom,
  洗涤室: renderWashingRoom,
  元素实验室: renderElemental,
  虚空分解机: toWindow('resolve-machine'),
  虚空修复器: toWindow('void-fix'),
  次元研究室: toWork('次元研究室'),
  次元交易所() {
    taskOver('405');
    openExchange();
  },
  亵渎室: toWork('亵渎室'),
  纳米机器: toWork('纳米机器'),
  次元金融所: openStock,
  传送门() {
    taskOver('504');
    open('portal');
  },
  时空法阵: toWork('时空法阵'),
  生命祭坛: toWork('生命祭坛'),
  锤炼台: renderTemper,
  神力窃取室: toWork('神力窃取室'),
  天赋祭坛() {
    taskOver('502');
    openWork(-1, '天赋祭坛');
  },
  最终退路: toWork('最终退路'),
  竞技场: enterArena,
};
