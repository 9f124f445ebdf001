import { battle, stopAutoBattle } from './battle/views/battle';
import { status } from './character/views/status';
import { death } from './death/views/death';
import { workWindow } from './home/views/work';
import { naturalAttachment } from './items/views/attachment';
import { bag } from './items/views/bag';
import { itemWindow } from './items/views/item';
import { quickSlots, slotChoice } from './items/views/quickSlots';
import { alertWindow, commonWindow, floating, loading, say } from './page/dialogues';
import { log } from './page/log';
import { menu } from './page/menu';
import type { View } from './page/view';
import { ancestors } from './races/views/ancestors';
import { rebirthChoice } from './races/views/choice';
import { raceInfo } from './races/views/text';
import { burying, timeShuttle } from './skills/views/choices';
import { difficultyChoice } from './start/views/difficulty';
import { consent, startWarning } from './start/views/notices';
import { raceList } from './start/views/raceList';
import { introduction, plot } from './start/views/story';
import { logs } from './system/views/logs';
import { cell } from './world/views/cell';
import { commands } from './world/views/commands';
import { header } from './world/views/header';
import { movePad } from './world/views/movePad';

/** Every block and window, in page order: a later one lies above an earlier one, and back closes it first. */
export const views: readonly View[] = [
  // The main screen, from the top down.
  header,
  status,
  cell,
  log,
  quickSlots,
  commands,
  movePad,
  menu,

  // Windows.
  bag,
  slotChoice,
  workWindow,
  itemWindow,
  plot,
  battle,
  death,
  ancestors,
  timeShuttle,
  burying,
  naturalAttachment,
  rebirthChoice,
  raceInfo,
  logs,
  commonWindow,

  // The way into the game.
  consent,
  difficultyChoice,
  raceList,
  introduction,

  // Above every window.
  stopAutoBattle,
  say,
  alertWindow,
  startWarning,
  loading,
  floating,
];
