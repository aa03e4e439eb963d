/**
 * Renders the music that the local service offers, and writes it beside its covers. You only need this after changing a
 * piece. It requires `ffmpeg`:
 *
 *     npx tsx scripts/music/make.ts [name …]
 */
import { existsSync, mkdirSync, readFileSync, writeFileSync } from 'node:fs';
import { join } from 'node:path';

import { encode } from './encode';
import { pieces } from './pieces';

const folder = join(__dirname, '../../assets/service/music');
const listFile = join(folder, 'tracks.json');

mkdirSync(folder, { recursive: true });
const wanted = process.argv.slice(2);
const known: { name: string; duration: number }[] = existsSync(listFile) ? JSON.parse(readFileSync(listFile, 'utf8')) : [];
const tracks = pieces.map(({ render, ...about }) => {
  const before = known.find(({ name }) => name === about.name);
  if (before && wanted.length > 0 && !wanted.includes(about.name)) return { ...about, duration: before.duration };
  const duration = encode(render(), join(folder, `${about.name}.mp3`));
  console.log(`${about.title} ${duration} s`);
  return { ...about, duration };
});
writeFileSync(listFile, `${JSON.stringify(tracks, null, 2)}\n`);
