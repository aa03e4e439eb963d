import { inscribe } from '../inscribe.mjs';
import { scene } from '../scene.mjs';
import { seal } from '../writing.mjs';
import { work } from './record.mjs';

/**
 * A landscape painted from its plan and signed where the plan says. `before` and `after` paint what a plan can't
 * express.
 */
export function landscape(id, name, { about, category = 'landscape', plan, signed, corner, before, after, ...leaf }) {
  return work(id, category, name, { ...about, ...leaf, paint: (sheet) => paintScene(sheet, { plan, signed, corner, before, after }) });
}

export function paintScene(sheet, { plan, signed, corner, before, after }) {
  before?.(sheet);
  const land = scene(sheet, { seed: sheet.seed, ...plan });
  after?.(sheet, land);
  if (signed) inscribe(sheet, ...signed);
  if (corner) seal(sheet, corner[0], corner[1] * sheet.width, corner[2] * sheet.height, 0.026 * Math.max(sheet.width, sheet.height), { raised: true });
}

/** An album of several pages, each with its own plan. */
export function album(id, name, { about, category = 'landscape', size, paper, leaves }) {
  return work(id, category, name, { ...about, leaves: leaves.map((leaf) => ({ size, paper, ...leaf, paint: (sheet) => paintScene(sheet, leaf) })) });
}
