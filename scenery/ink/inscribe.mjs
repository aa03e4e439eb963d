/** Signs a picture with one or two lines of small writing and seals below. */
import { columns, long, seal } from './writing.mjs';

/**
 * Writes lines at (`x`, `y`), in fractions of the sheet. The last line ends with the signature, below which the seals
 * follow.
 */
export function inscribe(sheet, lines, x, y, { size = 0.02, hand = 'running', seals = ['句齋之印'], gap = 1.35, colour, strength = 0.9, step = 1.06, raised = false } = {}) {
  const big = size * Math.max(sheet.width, sheet.height);
  const [px, py] = [x * sheet.width, y * sheet.height];
  columns(sheet, lines, px, py, big, { hand, gap, step, strength, seed: sheet.seed, dry: 0.25, free: 0.45, ...(colour && { colour }) });
  const lastX = px - (lines.length - 1) * big * gap;
  let down = py + long(lines.at(-1) ?? '', big, step) + big * 0.5;
  seals.forEach((letters, at) => {
    const side = big * (at ? 1.1 : 1.35);
    seal(sheet, letters, lastX - side / 2, down, side, { raised: raised !== (at % 2 === 1) });
    down += side + big * 0.35;
  });
}
