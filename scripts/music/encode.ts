/** Encodes rendered audio as a small MP3 with the loudness that all our music has. It needs `ffmpeg`. */
import { execFileSync, spawnSync } from 'node:child_process';
import { rmSync, writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';

import { rate } from './signal';
import type { Channels } from './water';

/** The maximum peak level of the encoded music, from 0 to 1. */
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

/** Writes the MP3 and returns its duration in seconds. `loudness` is in LUFS. */
export function encode(sound: Channels, file: string, { loudness = -18, bitrate = '60k' } = {}): number {
  const raw = join(tmpdir(), `quillet-music-${process.pid}.f32`);
  writeFileSync(raw, interleave(sound));
  const input = ['-f', 'f32le', '-ar', String(rate), '-ac', '2', '-i', raw];
  const gain = loudness - measure(input);
  const level = `volume=${gain}dB,alimiter=limit=${ceiling}:level=false:attack=4:release=120`;
  const quality = ['-ar', '32000', '-c:a', 'libmp3lame', '-abr', '1', '-b:a', bitrate, '-compression_level', '0', '-map_metadata', '-1'];
  execFileSync('ffmpeg', ['-v', 'error', '-y', ...input, '-af', level, ...quality, file]);
  rmSync(raw);
  return Math.round(sound[0].length / rate);
}
