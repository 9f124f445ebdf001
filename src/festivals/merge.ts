import { session } from '../core/session';
import { allMapList, dungeons, monsterCfgs, terrainElements } from '../core/tables';
import { addMonsters } from '../monsters/skillTables';
import { addSpawns } from '../world/spawn';

/** What the running festival adds to the tables while they are filled. */

/** The chance of an activity monster to appear on any terrain, in percent. */
const activityRate = 1;
/** An activity monster has the hit points and experience of its map's last boss, divided by this. */
const bossShare = 10;

/** An activity monster has a row for each level at which a map ends. */
const getRowName = (level: number, name: string) => `${level}级${name}`;

/** Adds activity monsters as strong as each map's last boss. Of maps that end at the same level, the later one counts. */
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

/** Adds the festival's resources and monsters to their terrains, and activity monsters to all but those of dungeons. */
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
