/**
 * Makes the album's short films from its photographs. Needs `ffmpeg`:
 *
 *     npx tsx scenery/makeFilms.ts
 */
import { films, shoot } from './films';
import { writeLists } from './lists';

async function makeAll() {
  for (const film of films) await shoot(film);
  writeLists();
}

void makeAll();
