/** Short looping films for the album and for sample works: photographs in which one thing moves. */
import { spawn } from 'node:child_process';
import { once } from 'node:events';
import { join } from 'node:path';
import sharp from 'sharp';

import { noise3 } from './light/noise';
import { Random } from './light/random';
import { clamp, mix, smooth } from './light/vectors';

const samples = join(import.meta.dirname, '../assets/samples');
const rate = 24;

interface Film {
  name: string;
  title: string;
  /** The name of the photograph from which the film is made. */
  from: string;
  width: number;
  height: number;
  seconds: number;
  /**
   * Writes one frame into `out`. `time` runs from 0 to 1, and the frame at 1 equals the one at 0, so that the film
   * loops.
   */
  draw: (photo: Buffer, out: Buffer, time: number, film: Film) => void;
}

const round = 2 * Math.PI;

/** Noise that loops: it has the same value at times 0 and 1. */
const circling = (x: number, y: number, time: number) =>
  noise3(x, y, time * 4) * (1 - time) + noise3(x, y, (time - 1) * 4) * time;

/**
 * Made once from a fixed seed, so that all frames move the same flakes. The power of 2.2 favours
 * small, distant flakes. `falls` is a whole number, 1 or 2, because a flake must be back at its
 * starting height when the film repeats.
 */
const flakes = (() => {
  const random = new Random(5);
  return Array.from({ length: 420 }, () => ({
    x: random.next(), y: random.next(), near: random.next() ** 2.2, falls: 1 + Math.floor(random.next() * 2), sway: random.next() * round,
  }));
})();

function snow(photo: Buffer, out: Buffer, time: number, { width, height }: Film) {
  photo.copy(out);
  for (const { x, y, near, falls, sway } of flakes) {
    const size = mix(1, 5, near) * (width / 540);
    const cx = (x + 0.012 * Math.sin(time * round + sway)) * width;
    // At time 1 a flake has fallen 1 to 4 whole heights, so the remainder equals the one at time
    // 0. It is stretched to the range from -0.03 to 1.03: at a height of 960, the flake jumps from
    // 989 back to -29 pixels, where it can't be seen, as its radius is at most 6.7 pixels at a
    // width of 720.
    const cy = ((((y + time * falls * (near > 0.3 ? 2 : 1)) % 1) * 1.06 - 0.03) * height);
    const soft = mix(0.85, 0.4, near);
    for (let j = Math.max(0, Math.floor(cy - size)); j < Math.min(height, cy + size); j++) {
      for (let i = Math.max(0, Math.floor(cx - size)); i < Math.min(width, cx + size); i++) {
        const share = soft * smooth(1, 0.2, Math.hypot(i + 0.5 - cx, j + 0.5 - cy) / size);
        const at = (j * width + i) * 3;
        for (let c = 0; c < 3; c++) out[at + c] = mix(out[at + c], 255, share);
      }
    }
  }
}

/** Below the shore the picture is water, whose pixel rows are shifted back and forth. */
const waves = (shore: number, strength: number) => (photo: Buffer, out: Buffer, time: number, { width, height }: Film) => {
  photo.copy(out);
  for (let j = Math.ceil(shore * height); j < height; j++) {
    const depth = (j / height - shore) / (1 - shore);
    // Perspective for the noise: the factor falls from about 14 at the shore to 0.93 at the lower
    // edge, so the waves become finer towards the horizon.
    const far = 1 / (depth + 0.07);
    for (let i = 0; i < width; i++) {
      const x = ((i / width - 0.5) * far) / 2.2;
      const a = circling(x * 2.4, far * 3.1, time);
      const b = circling(x * 2.4 + 9, far * 3.1, time);
      // The shift is zero at the shore, so no seam shows there, and its limit grows towards the
      // viewer. Dividing the width by 540 makes `strength` independent of the output size.
      const reach = strength * depth ** 0.7 * (width / 540) * smooth(0, 0.05, depth);
      // Stops short of the last column, because the blend below also reads the next pixel: at a
      // width of 720, `u` is at most 718.999, which reads columns 718 and 719. The next line does
      // the same for rows, and its lower limit keeps the water from picking up pixels of the land.
      const u = clamp(i + a * reach, 0, width - 1.001);
      const v = clamp(j + b * reach * 1.6, shore * height, height - 1.001);
      const [iu, iv] = [Math.floor(u), Math.floor(v)];
      const at = (iv * width + iu) * 3;
      for (let c = 0; c < 3; c++) {
        const upper = mix(photo[at + c], photo[at + 3 + c], u - iu);
        const lower = mix(photo[at + width * 3 + c], photo[at + width * 3 + 3 + c], u - iu);
        out[(j * width + i) * 3 + c] = mix(upper, lower, v - iv);
      }
    }
  }
};

/** Steam over a cup whose rim is at (`x`, `y`), in fractions of the picture's size. */
const steam = (x0: number, y0: number, tall: number, wide: number) => (photo: Buffer, out: Buffer, time: number, { width, height }: Film) => {
  photo.copy(out);
  // Rounding up keeps `up` at or below 1. Above it, the fractional power of `1 - up` further down
  // would be NaN.
  for (let j = Math.ceil((y0 - tall) * height); j < y0 * height; j++) {
    const up = (y0 - j / height) / tall;
    for (let i = Math.floor((x0 - wide * 2) * width); i < (x0 + wide * 2) * width; i++) {
      const x = (i / width - x0) / wide;
      const sway = 0.9 * up * circling(1.5, up * 1.4 - time * 3, time);
      const off = x + sway;
      const column = Math.exp(-((off / (0.42 + 0.55 * up)) ** 2));
      if (column < 0.02) continue;
      // Moves the noise of the steam by whole periods, so that the film loops.
      const rising = (layer: number, turn: number) => noise3(off * 1.5 + layer, up * 2.6 - turn * 2.6 + layer * 3, up * 0.7);
      // Crossfades two copies of the rising noise. At time 0 the first has full weight and at time
      // 1 the second, both with a turn of 0, so the ends of the film match.
      const curl = rising(2, time) * (1 - time) + rising(2, time - 1) * time;
      const wisp = smooth(0.42, 0, Math.abs(curl));
      const share = 0.62 * column * wisp * smooth(0, 0.08, up) * (1 - up) ** 0.8;
      const at = (j * width + i) * 3;
      for (const [c, light] of [238, 230, 220].entries()) out[at + c] = mix(out[at + c], light, share);
    }
  }
};

export const films: Film[] = [
  { name: 'snow-fall', title: '初雪', from: 'photos/snow-trees', width: 720, height: 960, seconds: 6, draw: snow },
  { name: 'ripples', title: '水波不兴', from: 'photos/lone-boat', width: 720, height: 960, seconds: 6, draw: waves(0.56, 5) },
  { name: 'tea-steam', title: '茶烟', from: 'album/tea-still', width: 720, height: 960, seconds: 6, draw: steam(0.5, 0.62, 0.48, 0.11) },
  { name: 'moon-tide', title: '海上生明月', from: 'photos/moon-sea', width: 720, height: 960, seconds: 6, draw: waves(0.635, 5) },
  { name: 'sea-gold', title: '落日熔金', from: 'photos/sea-dusk', width: 720, height: 960, seconds: 6, draw: waves(0.555, 6) },
  { name: 'plum-flakes', title: '踏雪寻梅', from: 'photos/plum-snow', width: 720, height: 960, seconds: 6, draw: snow },
];

export async function shoot(film: Film) {
  const { name, from, width, height, seconds, draw } = film;
  const photo = await sharp(join(samples, `${from}.jpg`)).resize(width, height).removeAlpha().raw().toBuffer();
  const target = join(samples, 'album', name);
  const frame = Buffer.alloc(photo.length);
  draw(photo, frame, 0, film);
  await sharp(frame, { raw: { width, height, channels: 3 } }).jpeg({ quality: 80, mozjpeg: true }).toFile(`${target}.jpg`);

  // Raw video has no header, so size, pixel format and rate are given here. The string is split at
  // spaces; the target is added separately, because its path may contain some. With yuv420p, width
  // and height must be even.
  const options = `-loglevel error -y -f rawvideo -pix_fmt rgb24 -s ${width}x${height} -r ${rate} -i - -c:v libx264 -preset slower -crf 25 -pix_fmt yuv420p -movflags +faststart`;
  const encoder = spawn('ffmpeg', [...options.split(' '), `${target}.mp4`], { stdio: ['pipe', 'inherit', 'inherit'] });
  // Stops before time 1, whose frame would repeat the first one: 6 seconds at 24 frames give 144
  // frames, and the last is at 143/144.
  for (let i = 0; i < seconds * rate; i++) {
    // Each frame has its own buffer, because the stream may still hold the previous one while the
    // next is drawn.
    const picture = Buffer.alloc(photo.length);
    draw(photo, picture, i / (seconds * rate), film);
    // Waits while the pipe is full, so that the frames, 2 MB each, don't pile up in memory.
    if (!encoder.stdin.write(picture)) await once(encoder.stdin, 'drain');
  }
  encoder.stdin.end();
  await once(encoder, 'exit');
}
