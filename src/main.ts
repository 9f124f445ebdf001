import './page/standIns';
import './page/styles/index.css';
import { startBattle } from './battle/start';
import { game } from './core/game';
import { openStore } from './core/store';
import { die } from './death/death';
import { fillTables } from './fillTables';
import { createBattleMonster } from './monsters/factory';
import { clickBack4hide, listen } from './page/input';
import { attach } from './page/page';
import { begin } from './start/begin';
import { getLook } from './system/display';
import { views } from './views';

function start(): void {
  Object.assign(game, { startBattle, die, createBattleMonster });
  openStore();
  fillTables();
  attach(views, document.getElementById('app')!, getLook);
  listen(views);
  // The phone's shell calls this by name.
  Object.assign(window, { clickBack4hide });
  begin();
}

// A page opened in the background waits until it is looked at: starting would take the game from the page in use.
if (document.hidden) document.addEventListener('visibilitychange', start, { once: true });
else start();
