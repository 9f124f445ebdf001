/**
 * The screen as the rules see it: windows by name. After each tap the page draws everything that shows,
 * once, before the next frame; what changes without a tap says `redraw()`. Without a page everything runs
 * the same.
 */
const opened = new Set<ViewName>();
let wake: () => void = () => {};

/** To call when something has changed without a tap: in a timer, or after an `await`. */
export const redraw = (): void => wake();

export function open(name: ViewName): void {
  opened.add(name);
  redraw();
}

export function close(...names: ViewName[]): void {
  for (const name of names) if (opened.delete(name)) redraw();
}

export const getOpened = (): readonly ViewName[] => [...opened];

export const closeAll = () => close(...opened);

export const isOpen = (name: ViewName) => opened.has(name);

/** Sets what `redraw()` calls: the drawing of the page. */
export function attachPage(wakePage: () => void): void {
  wake = wakePage;
  wake();
}

export const resetScreen = () => opened.clear();

/** What the windows and blocks of the page are called, in page order. `views.ts` lists what each of them draws. */
export type ViewName =
  | 'place-picture'
  | 'head'
  | 'attrs'
  | 'cell'
  | 'mini-map'
  | 'ks'
  | 'commands'
  | 'to-map'
  | 'move-keys'
  | 'menu'
  | 'body-log'
  | 'over-log'
  | 'consent'
  | 'select-diff'
  | 'init-plot'
  | 'map-win'
  | 'task-data'
  | 'npc-win'
  | 'npc-task-win'
  | 'npc-shop-win'
  | 'camp-shop-win'
  | 'edu-win'
  | 'edu-items-win'
  | 'temple'
  | 'task-win'
  | 'deity-shop'
  | 'cthulhu-god-win'
  | 'treasure-map-win'
  | 'mop-up'
  | 'bag'
  | 'select-ks-win'
  | 'home'
  | 'home-level-up'
  | 'bed'
  | 'work'
  | 'forge'
  | 'enhancements'
  | 'inlay'
  | 'rune-words'
  | 'rune-circle'
  | 'equip-add-hole'
  | 'cheat'
  | 'dissolution-room'
  | 'washing-room'
  | 'temper'
  | 'elemental-win'
  | 'elemental-recipes-win'
  | 'elemental-cybernet-win'
  | 'ritual'
  | 'cthulhu-altar'
  | 'warp-smelter'
  | 'item-use-win'
  | 'kitchen'
  | 'store'
  | 'resolve-machine'
  | 'void-fix'
  | 'exp-extract'
  | 'portal'
  | 'exchange'
  | 'stock-win'
  | 'stock-deal-win'
  | 'wandering-merchant-shop'
  | 'festival-shop'
  | 'order-shop'
  | 'merchant-guild-win'
  | 'merchant-guild-shop'
  | 'mercenary-guild-win'
  | 'mercenary-guild-task-win'
  | 'area-win'
  | 'area-warehouse-win'
  | 'farm-manage-win'
  | 'plant-select'
  | 'temp-status-win'
  | 'plot'
  | 'auto-kill-monster-win'
  | 'plus-auto-kill-monster-win'
  | 'battle'
  | 'die'
  | 'patriarch-enchant'
  | 'time-shuttle'
  | 'select-explosive-win'
  | 'natural-attachment'
  | 'super-select-race'
  | 'select-festival-win'
  | 'see-race'
  | 'custom-race-win'
  | 'see-custom-attr-win'
  | 'function-win'
  | 'achievement'
  | 'ask-win'
  | 'ai-ask-win'
  | 'system'
  | 'anti-jamming'
  | 'saves'
  | 'effective-luck-win'
  | 'effective-exp-win'
  | 'logs'
  | 'del-log-win'
  | 'new-battle-log'
  | 'dungeon-killed-level-rank'
  | 'statistics-win'
  | 'update-logs-win'
  | 'annos'
  | 'cybernet'
  | 'common-win'
  | 'loading'
  | 'plot-create'
  | 'auto-kill-monster-count'
  | 'stop-auto-battle'
  | 'start-warning'
  | 'say-win'
  | 'alert-win'
  | 'on-top';
