import { host } from '../core/host';
import { data } from '../core/record';
import { open, redraw } from '../core/screen';
import { save } from '../core/store';
import { homeLevelFacility } from '../core/tables';
import { noHome } from '../start/blank';
import { taskOver } from '../tasks/guide';
import { renderMapElements } from '../world/cell';

/** Makes the player's cell the home of this world, which can have only one. */
export function settleHome(): void {
  const { world, location, inDungeon } = data;
  if (inDungeon || world.home.location.length || !host.confirm('是否确认在这里安家？')) return;
  const facilitys = homeLevelFacility[0].map((name) => ({ name, level: 1 }));
  world.home = { ...noHome(), location: [...location], facilitys };
  taskOver('207');
  redraw('to-map', 'map-win');
  renderMapElements();
  save();
}

export const openHome = () => open('home');
