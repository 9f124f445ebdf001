import { initAttr } from '../../src/character/attributes';
import { host, setHost } from '../../src/core/host';
import { monsterCfgs } from '../../src/core/tables';
import { getMonsterListByMapName } from '../../src/monsters/pick';
import { newGame } from '../game';
import { headless } from './measure';

const play = newGame({ level: 10, bag: { 石矛: 1 } });
initAttr();
// All its points went into attack.
play.data.atk += play.data.attrPoint;
const spear = play.equip('石矛');
// The game passes the time of a win in a timer: here it runs at once.
const atOnce = (run: () => void) => {
  run();
  return 0;
};
setHost({ ...host, later: atOnce });

const isNormal = (name: string) => !monsterCfgs.row(name).type && monsterCfgs.row(name).level <= 10;
const monsters = getMonsterListByMapName().filter(isNormal);
let next = 0;

const fight = () => {
  Object.assign(play.data, { hp: 1e6, maxHp: 1e6 });
  spear.endurance = 1000;
  const enemy = play.fight(monsters[next++ % monsters.length]);
  // A mutation may have made it too hard for a spear.
  enemy.def = Math.min(enemy.def, 5);
  while (play.data.battleMonster) play.hit();
};
headless('whole battles', fight, 4000);
