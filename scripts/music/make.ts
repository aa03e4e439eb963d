/**
 * Plays the music that the local service offers and writes it beside its covers. Needed only when a piece
 * changes, and `ffmpeg` has to be there:
 *
 *     npx tsx scripts/music/make.ts [name …]
 */
import { execFileSync, spawnSync } from 'node:child_process';
import { existsSync, mkdirSync, readFileSync, rmSync, writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';

import { pieces } from './pieces';
import { rate } from './signal';
import type { Channels } from './water';

const folder = join(__dirname, '../../assets/service/music');
const listFile = join(folder, 'tracks.json');

/** How loud all pieces are, in LUFS, and what no peak may pass. */
const loudness = -18;
const ceiling = 0.8;

function interleave([left, right]: Channels): Buffer {
  const both = new Float32Array(left.length * 2);
  left.forEach((sample, at) => both.set([sample, right[at]], at * 2));
  return Buffer.from(both.buffer);
}

function measure(input: string[]): number {
  const { stderr } = spawnSync('ffmpeg', ['-hide_banner', ...input, '-af', 'ebur128', '-f', 'null', '-'], { encoding: 'utf8' });
  return Number(/I:\s+(-?[\d.]+) LUFS\s+Threshold[^]*$/.exec(stderr.slice(stderr.lastIndexOf('Summary')))![1]);
}

/** Writes the sound file and answers its length in seconds. */
function encode(sound: Channels, file: string): number {
  const raw = join(tmpdir(), 'quillet-music.f32');
  writeFileSync(raw, interleave(sound));
  const input = ['-f', 'f32le', '-ar', String(rate), '-ac', '2', '-i', raw];
  const gain = loudness - measure(input);
  const level = `volume=${gain}dB,alimiter=limit=${ceiling}:level=false:attack=4:release=120`;
  const quality = ['-ar', '32000', '-c:a', 'libmp3lame', '-abr', '1', '-b:a', '60k', '-compression_level', '0', '-map_metadata', '-1'];
  execFileSync('ffmpeg', ['-v', 'error', '-y', ...input, '-af', level, ...quality, file]);
  rmSync(raw);
  return Math.round(sound[0].length / rate);
}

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
