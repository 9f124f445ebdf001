import { area } from './areas/views/area';
import { areaWarehouse, cropChoice, farms } from './areas/views/farm';
import { autoKill, autoKillPlus } from './battle/views/autoKill';
import { tally } from './battle/views/autoKillPage';
import { battle, stopAutoBattle } from './battle/views/battle';
import { status } from './character/views/status';
import { achievementWindow } from './codex/views/achievements';
import { codexWindow } from './codex/views/codex';
import { statistics } from './codex/views/statistics';
import { companion, presents } from './companion/views/companion';
import { death } from './death/views/death';
import { deityShop, oracleTask, temple } from './deities/views/temple';
import { festivalChoice, festivalShop } from './festivals/views/festival';
import { mercenaryGuild, mercenaryOrder } from './guilds/views/mercenary';
import { timedPotions } from './guilds/views/potions';
import { merchantGuild, merchantGuildShop } from './guilds/views/shops';
import { forgeWindow } from './home/views/forge';
import { home, homeLevelUp } from './home/views/home';
import { elementalLaboratory, elementalMixtures, elementBook } from './home/views/laboratory';
import { expExtract, resolveMachine, voidFix } from './home/views/machines';
import { portal } from './home/views/portal';
import { bed, kitchen } from './home/views/rest';
import { dissolutionRoom, renaming, temperingTable, washingRoom } from './home/views/rooms';
import { store } from './home/views/storage';
import { workWindow } from './home/views/work';
import { naturalAttachment } from './items/views/attachment';
import { bag } from './items/views/bag';
import { antiJamming } from './items/views/clutter';
import { enchanting } from './items/views/enchant';
import { circle, inlay, runeWords } from './items/views/inlay';
import { itemWindow } from './items/views/item';
import { quickSlots, slotChoice } from './items/views/quickSlots';
import { puncher } from './items/views/sockets';
import { altar, warpSmelter } from './oldgods/views/altar';
import { cthulhuGod, ritual } from './oldgods/views/rituals';
import { alertWindow, commonWindow, floatingOnTop, floatingOverLog, loading, say } from './page/dialogues';
import { log } from './page/log';
import type { View } from './page/view';
import { ancestors } from './races/views/ancestors';
import { rebirthChoice } from './races/views/choice';
import { designer, designPreview } from './races/views/designer';
import { raceInfo } from './races/views/text';
import { talk } from './residents/views/talk';
import { errand } from './residents/views/tasks';
import { campShop, trade } from './residents/views/trade';
import { difficultyChoice } from './start/views/difficulty';
import { consent, startWarning } from './start/views/notices';
import { raceList } from './start/views/raceList';
import { introduction, plot } from './start/views/story';
import { keywordSearch, questions } from './system/views/help';
import { changes, dieLog, endlessRecords, lastBattle, logs, news } from './system/views/logs';
import { menu } from './system/views/menu';
import { effectiveExp, effectiveLuck } from './system/views/sliders';
import { saves } from './system/views/slots';
import { functions } from './system/views/switches';
import { system } from './system/views/system';
import { tasks } from './tasks/views/tasks';
import { exchangeWindow } from './trade/views/exchange';
import { orderShop, wanderingMerchantShop } from './trade/views/pointShop';
import { stockDeal, stockMarket } from './trade/views/stock';
import { cell } from './world/views/cell';
import { commands } from './world/views/commands';
import { burying } from './world/views/explosives';
import { header, placePicture } from './world/views/header';
import { timeShuttle } from './world/views/leap';
import { map } from './world/views/map';
import { miniMap } from './world/views/miniMap';
import { moveKeys, movePad } from './world/views/movePad';
import { sweep } from './world/views/sweep';
import { treasures } from './world/views/treasure';

/** Every block and window, in page order: a later one lies above an earlier one, and back closes it first. */
export const views: readonly View[] = [
  // The main screen, from the top down. The log is read last: it is long, and its news are told as they come.
  placePicture,
  header,
  status,
  cell,
  miniMap,
  quickSlots,
  commands,
  movePad,
  moveKeys,
  menu,
  log,
  floatingOverLog,

  // The way into the game, and whatever is opened on it.
  consent,
  difficultyChoice,
  raceList,

  // Windows.
  map,
  tasks,
  talk,
  errand,
  trade,
  campShop,
  companion,
  presents,
  temple,
  oracleTask,
  deityShop,
  cthulhuGod,
  treasures,
  sweep,
  bag,
  slotChoice,
  home,
  homeLevelUp,
  bed,
  workWindow,
  forgeWindow,
  enchanting,
  inlay,
  runeWords,
  circle,
  puncher,
  renaming,
  dissolutionRoom,
  washingRoom,
  temperingTable,
  elementalLaboratory,
  elementalMixtures,
  elementBook,
  ritual,
  altar,
  warpSmelter,
  itemWindow,
  // Opened at home, or by an item from afar.
  kitchen,
  store,
  resolveMachine,
  voidFix,
  expExtract,
  portal,
  exchangeWindow,
  stockMarket,
  stockDeal,
  wanderingMerchantShop,
  festivalShop,
  orderShop,
  merchantGuild,
  merchantGuildShop,
  mercenaryGuild,
  mercenaryOrder,
  area,
  areaWarehouse,
  farms,
  cropChoice,
  timedPotions,
  plot,
  autoKill,
  autoKillPlus,
  battle,
  death,
  ancestors,
  timeShuttle,
  burying,
  naturalAttachment,
  rebirthChoice,
  festivalChoice,
  raceInfo,
  designer,
  designPreview,
  functions,
  achievementWindow,
  questions,
  keywordSearch,
  system,
  antiJamming,
  saves,
  effectiveLuck,
  effectiveExp,
  logs,
  dieLog,
  lastBattle,
  endlessRecords,
  statistics,
  changes,
  news,
  codexWindow,
  commonWindow,

  loading,
  introduction,

  // Above every window.
  tally,
  stopAutoBattle,
  startWarning,
  say,
  alertWindow,
  floatingOnTop,
];
