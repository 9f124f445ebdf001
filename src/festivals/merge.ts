import { session } from '../core/session';
import { allMapList, dungeons, monsterCfgs, terrainElements } from '../core/tables';
import { addMonsters } from '../monsters/skillTables';
import { addSpawns } from '../world/spawn';

/** What the running festival adds to the tables while they are filled. */

/** Percent, on every terrain. */
const activityRate = 1;
/** Share of a world's last boss in hit points and experience. */
const bossShare = 10;

/** An activity monster has a row for each level at which a map ends. */
const getRowName = (level: number, name: string) => `${level}级${name}`;

/** Each stands beside the last boss of its map; where two maps end alike, that of the later one stays. */
export function loadFestivalMonsters(): void {
  const { festival } = session;
  if (!festival) return;
  addMonsters(festival.festivalMonsters);
  for (const [name, { tags, items, skills }] of Object.entries(festival.monsters)) {
    [...allMapList.values()].forEach(({ level: [, level], finalBoss }, place) => {
      const { hp, exp, atk, def, atkSpd } = monsterCfgs.row(finalBoss);
      const rowName = getRowName(level, name);
      const times = place + 1;
      addMonsters({
        [rowName]: {
          tags,
          level,
          hp: hp / bossShare,
          exp: exp / bossShare,
          atk,
          def,
          atkSpd,
          type: '精英',
          isFestival: true,
          items: items.map((item) => ({
            ...item,
            minNum: item.minNum * times,
            maxNum: item.maxNum * times,
          })),
          text: '节日活动专属怪物',
          skills,
        },
      });
    });
  }
}

/** Resources and monsters on their terrains, and activity monsters on all of them but in dungeons. */
export function loadFestivalTerrainElements(): void {
  const { festival } = session;
  if (!festival) return;
  for (const [terrain, row] of Object.entries(festival.terrainElements)) {
    addSpawns(terrain, { monster: {}, ...row });
  }
  const levels = [...allMapList.values()].map(({ level }) => level[1]);
  const names = Object.keys(festival.monsters).flatMap((name) =>
    levels.map((level) => getRowName(level, name)),
  );
  if (!names.length) return;
  const monster = Object.fromEntries(names.map((name) => [name, activityRate]));
  const closed = new Set([...dungeons.values()].map(({ map }) => map));
  for (const terrain of [...terrainElements.keys()])
    if (!closed.has(terrain)) addSpawns(terrain, { monster });
}
