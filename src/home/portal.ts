import { raceRow } from '../character/race';
import { refuse } from '../core/messages';
import { data } from '../core/record';
import { close } from '../core/screen';
import { session } from '../core/session';
import { save } from '../core/store';
import { getHeld, pay } from '../items/pay';
import { toDungeon, wayMin } from '../monsters/dungeons';
import { renderMapElements } from '../world/cell';
import { mayPass } from '../world/forecast';
import { isExit, setShowMap } from '../world/grid';
import { arrivalMin, toWorld } from '../world/travel';

const homeFare = '时空粉尘';
const dungeonFare = '时空碎片';

interface Destination {
  label: string;
  /** The fare is missing. A tap still answers, with the reason. */
  beyond: boolean;
  go: () => void;
}

const isFree = () => raceRow().crossesFree;
const isBeyond = (fare: string) => !isFree() && !getHeld(fare);

/** Other worlds' homes, then the dungeons that have been opened. */
export function getDestinations(): Destination[] {
  const homes = data.worlds.flatMap((world, tier) => {
    if (!world || tier === data.worldIndex || !world.home.location.length) return [];
    const label = `传送：${world.name}的${world.home.level}级家(${homeFare}：1/${getHeld(homeFare)})`;
    return [{ label, beyond: isBeyond(homeFare), go: () => portalToHome(tier) }];
  });
  const dungeons = data.dungeon.map((name) => ({
    label: `传送：${name}(${dungeonFare}：1/${getHeld(dungeonFare)})`,
    beyond: isBeyond(dungeonFare),
    go: () => portalToDungeon(name),
  }));
  return [...homes, ...dungeons];
}

/** Takes the fare, unless it is missing or the player thinks better of the time that the way takes. */
function payFare(fare: string, minutes: number): boolean {
  if (isBeyond(fare)) return refuse(`${fare}不足`);
  return mayPass(minutes) && (isFree() || pay({ [fare]: 1 }));
}

export function portalToHome(tier: number): void {
  if (!payFare(homeFare, arrivalMin) || !toWorld(tier)) return;
  // A player who died on arrival may have woken up elsewhere, and stays there.
  const { location } = data.world.home;
  if (!session.isDie && data.worldIndex === tier && isExit(...data.location) && location.length) {
    data.location = [...location];
    setShowMap();
    renderMapElements();
  }
  close('portal', 'home');
  save();
}

function portalToDungeon(name: string): void {
  if (!payFare(dungeonFare, wayMin)) return;
  toDungeon(name);
  close('portal', 'home');
  save();
}
