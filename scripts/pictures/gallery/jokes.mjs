/** Small animated jokes. */
import { drawn, put } from './scene.mjs';

const side = 360;
/**
 * The time is index / count and stops at 15/16. Time 1 would repeat the first frame and make the
 * loop stutter.
 */
const count = 16;

/** `move` returns the parameters of the drawing, such as `turn`, for a time from 0 to 1. */
const joke = (title, tone, name, move) => ({
  title,
  side,
  frames: Array.from({ length: count }, (_, index) => {
    // A movement names just the values it changes; the rest stay at rest.
    const { x = 0, y = 0, turn = 0, squeeze = 0, front = '' } = move(index / count);
    // Transforms apply from right to left: the squeeze keeps y = 300, the bottom of the drawing's
    // box, in place, and the turn is about its centre at (180, 190).
    const body = `<g transform="translate(180 300) rotate(${turn} 0 -110) scale(${1 + squeeze} ${1 - squeeze}) translate(-180 -300)">${put(drawn(name), 180 + x, 190 + y, 220)}</g>`;
    return `<rect width="${side}" height="${side}" fill="${tone}"/>${body}${front}`;
  }),
});

const wave = (time) => Math.sin(2 * Math.PI * time);
/**
 * Runs from 0 to -1, which is upwards in SVG, twice per loop. The frog halves the time to jump
 * once.
 */
const hop = (time) => -Math.abs(Math.sin(2 * Math.PI * time));
const wall = (y, tone) => `<rect y="${y}" width="${side}" height="${side - y}" fill="${tone}"/>`;

/**
 * Movements must end where they began. In cat-peek, Math.max also keeps a negative number from the
 * square root, which would give NaN.
 */
export const jokes = {
  'pig-diet': joke('说好的减肥', '#fbe3dc', 'animal-pig', (time) => ({ y: 70 * hop(time), squeeze: 0.14 * Math.max(0, 1 + 3 * hop(time)), front: wall(310, '#e9a9ae') })),
  'dog-music': joke('听到自己的外卖', '#dcebf0', 'animal-dog', (time) => ({ turn: 16 * wave(time), y: 12 * hop(time), front: wall(310, '#8db6c4') })),
  'cat-peek': joke('上班，但偷看', '#f6e2c5', 'animal-cat', (time) => ({ y: 95 - 75 * Math.max(0, wave(time)) ** 0.5, front: wall(238, '#7d5138') })),
  'panda-roll': joke('滚去吃竹子', '#e3efd6', 'animal-panda', (time) => ({ x: 0, turn: 360 * time, front: wall(310, '#7c9a5b') })),
  'chick-shake': joke('冷静，我很冷静', '#fdf3cf', 'animal-chick', (time) => ({ x: 7 * wave(4 * time + 0.1), squeeze: 0.03 * wave(3 * time), front: wall(310, '#e3a83a') })),
  'frog-jump': joke('周五下班的我', '#d5e8ea', 'animal-frog', (time) => ({ y: 72 * hop(time / 2), squeeze: -0.1 * wave(time / 2), front: wall(310, '#4c7867') })),
};
