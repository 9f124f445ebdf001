import { areasRecord } from '../areas/saved';
import { battleRecord } from '../battle/saved';
import { characterRecord } from '../character/saved';
import { codexRecord } from '../codex/saved';
import { companionRecord } from '../companion/saved';
import type { GameData } from '../core/record';
import { deitiesRecord } from '../deities/saved';
import { festivalsRecord } from '../festivals/saved';
import { guildsRecord } from '../guilds/saved';
import { homeRecord } from '../home/saved';
import { itemsRecord } from '../items/saved';
import { monstersRecord } from '../monsters/saved';
import { oldgodsRecord } from '../oldgods/saved';
import { racesRecord } from '../races/saved';
import { systemRecord } from '../system/saved';
import { tasksRecord } from '../tasks/saved';
import { tradeRecord } from '../trade/saved';
import { worldRecord } from '../world/saved';

/** Every field of a game with the value that it has before anything happened. */
export const blankRecord = (): GameData => ({
  ...systemRecord.blank(),
  ...characterRecord.blank(),
  ...itemsRecord.blank(),
  ...worldRecord.blank(),
  ...battleRecord.blank(),
  ...monstersRecord.blank(),
  ...racesRecord.blank(),
  ...homeRecord.blank(),
  ...tasksRecord.blank(),
  ...companionRecord.blank(),
  ...guildsRecord.blank(),
  ...areasRecord.blank(),
  ...tradeRecord.blank(),
  ...deitiesRecord.blank(),
  ...oldgodsRecord.blank(),
  ...festivalsRecord.blank(),
  ...codexRecord.blank(),
});
