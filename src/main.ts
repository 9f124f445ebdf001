import './page/styles/index.css';
import { startBattle } from './battle/start';
import { game } from './core/game';
import { setWindows } from './core/screen';
import { session } from './core/session';
import { openStore } from './core/store';
import { die } from './death/death';
import { getFestival } from './festivals/calendar';
import { createBattleMonster } from './monsters/factory';
import { clickBack4hide, listen } from './page/input';
import { attach } from './page/page';
import { begin } from './start/begin';
import { fillTables } from './tables';
import { views } from './views';

Object.assign(game, { startBattle, die, createBattleMonster });
openStore();
// The tables hold what the festival brings.
session.festival = getFestival();
fillTables();
setWindows(views.map(({ name }) => name));
attach(views, document.getElementById('app')!);
listen(views);
// The phone's shell calls this by name.
Object.assign(window, { clickBack4hide });
begin();
