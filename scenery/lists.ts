/**
 * Writes the index files of the photographs: one for the local service, which creates works from them, and one for the
 * browser's album.
 */
import { existsSync, statSync, writeFileSync } from 'node:fs';
import { join } from 'node:path';

import { films } from './films';
import { shots } from './scenes';
import type { Shot } from './shot';

const samples = join(import.meta.dirname, '../assets/samples');
const albumFolder = join(samples, 'album');
const photoFolder = join(samples, 'photos');

/**
 * `make.ts` saves pictures by this rule, and `writeLists` repeats it with its own tests of
 * `categories`, so the two have to change together. An empty `categories` counts as none.
 */
export const folderOf = ({ categories }: Shot): string => (categories ? photoFolder : albumFolder);

/** The photographs in the browser's album, newest first. */
const album = [
  'cloud-sea-noon', 'cherry', 'window-shadow', 'tea-steam', 'sea-noon', 'letter', 'maple-water', 'dunes', 'linen-leaf', 'persimmons',
  'lake-dusk', 'paper-gold', 'moon-gate', 'ridges-blue', 'snow-fall', 'wall-leaves', 'beach', 'ink-water', 'cherry-dusk', 'pagoda',
  'meadow-noon', 'vase', 'slate', 'reeds', 'snow-field-blue', 'ripples', 'crescent', 'ink-red', 'rape-field', 'tea-still',
  'lotus', 'bookshelf', 'milky-way', 'maple-light', 'street-snow', 'book', 'bamboo', 'fog-road', 'dunes-dusk',
];
/** The date of the newest photograph. Each one is a day and a half older than the previous one. */
const newest = Date.UTC(2026, 10, 28, 10, 20) / 1000;
/**
 * In seconds, like `newest`: 130,000 / 86,400 is about 1.5 days, so the third entry is 260,000
 * seconds older than the first.
 */
const apart = 130_000;

export function writeLists() {
  // A shot whose picture has not been rendered yet is left out of the list.
  const photos = shots
    .filter(({ name, categories }) => categories && existsSync(join(photoFolder, `${name}.jpg`)))
    .map(({ name, title, width = 1080, height = 1440, tags = '', categories = '', shows = '', mood }) => ({
      file: `${name}.jpg`, title, width, height, tags: tags.split(' '), categories: categories.split(' '), shows: shows.split(' '), mood,
    }));
  write(photoFolder, photos);

  const entries = album.flatMap((name, index) => {
    const timestamp = newest - index * apart;
    const film = films.find((one) => one.name === name);
    if (film) {
      const { title, width, height, seconds } = film;
      return describe(`${name}.mp4`, { title, width, height, timestamp, type: 'video', playableDuration: seconds, thumb: `${name}.jpg` });
    }
    // Films have returned above, so the name must belong to a shot. The `!` checks nothing at run
    // time: a name in `album` that is in neither list throws on the next line.
    const shot = shots.find((one) => one.name === name)!;
    const { title, width = 1080, height = 1440 } = shot;
    const file = shot.categories ? `../photos/${name}.jpg` : `${name}.jpg`;
    return describe(file, { title, width, height, timestamp, type: 'photo', playableDuration: 0 });
  });
  write(albumFolder, entries);
}

/**
 * Gives a list of one entry, or an empty one if the file does not exist, which `flatMap` then
 * drops. The other entries keep their dates, since these come from the position in `album`.
 */
function describe(file: string, about: object): object[] {
  const path = join(albumFolder, file);
  return existsSync(path) ? [{ file, fileSize: statSync(path).size, ...about }] : [];
}

const write = (folder: string, list: object[]) =>
  writeFileSync(join(folder, 'index.json'), `[\n${list.map((entry) => `  ${JSON.stringify(entry)}`).join(',\n')}\n]\n`);
