/**
 * SVG outlines for the pictures of elements. They are drawn in white in a square of 100 units, because the editors tint
 * them. All have the same line width and corner radius.
 */
export const lineWidth = 3;

const n = (value) => Number(value.toFixed(2));

/** Returns the point at this angle, in degrees clockwise from the top. */
export const at = (angle, radius, [x, y] = [50, 50]) => {
  const turn = ((angle - 90) * Math.PI) / 180;
  return [x + Math.cos(turn) * radius, y + Math.sin(turn) * radius];
};

export const around = (count, draw, first = 0) =>
  Array.from({ length: count }, (_, index) => draw(first + (index * 360) / count, index));

const written = ([x, y]) => `${n(x)} ${n(y)}`;

export const polygon = (points) => `M${points.map(written).join('L')}Z`;

export const circle = (radius, centre = [50, 50]) => {
  const [top, bottom] = [at(0, radius, centre), at(180, radius, centre)];
  return `M${written(top)}A${radius} ${radius} 0 0 1 ${written(bottom)}A${radius} ${radius} 0 0 1 ${written(top)}Z`;
};

export const box = (x, y, width, height, radius = 0) =>
  `M${x + radius} ${y}h${width - 2 * radius}a${radius} ${radius} 0 0 1 ${radius} ${radius}v${height - 2 * radius}` +
  `a${radius} ${radius} 0 0 1 ${-radius} ${radius}h${2 * radius - width}a${radius} ${radius} 0 0 1 ${-radius} ${-radius}` +
  `v${2 * radius - height}a${radius} ${radius} 0 0 1 ${radius} ${-radius}Z`;

/** Returns a ring of round petals, for blossoms and garden windows. */
export function petals(count, distance, radius, { first = 0, centre = [50, 50] } = {}) {
  const half = Math.PI / count;
  const reach = distance * Math.cos(half) + Math.sqrt(radius ** 2 - (distance * Math.sin(half)) ** 2);
  const notches = around(count, (angle) => at(angle, reach, centre), first + 180 / count);
  const [last] = notches.slice(-1);
  return `M${written(last)}${notches.map((notch) => `A${radius} ${radius} 0 0 1 ${written(notch)}`).join('')}Z`;
}

/** Returns a smooth curve through all points. */
export function curve(points, { closed = false } = {}) {
  const last = points.length - 1;
  const point = (index) => (closed ? points[(index + points.length) % points.length] : points[Math.min(Math.max(index, 0), last)]);
  const steps = points.slice(0, closed ? undefined : -1).map((from, index) => {
    const [before, to, after] = [point(index - 1), point(index + 1), point(index + 2)];
    const bend = (a, b, c, sign) => [0, 1].map((axis) => a[axis] + (sign * (c[axis] - b[axis])) / 6);
    return `C${written(bend(from, before, to, 1))} ${written(bend(to, from, after, -1))} ${written(to)}`;
  });
  return `M${written(points[0])}${steps.join('')}${closed ? 'Z' : ''}`;
}

/** Returns a spiral, as at the ends of clouds and waves. */
export const curl = (centre, radius, { from = 0, turns = 1.25, inner = 0.25, back = false } = {}) =>
  curve(
    Array.from({ length: Math.ceil(turns * 8) + 1 }, (_, index) => {
      const part = index / Math.ceil(turns * 8);
      return at(from + (back ? -1 : 1) * part * turns * 360, radius * (1 - (1 - inner) * part), centre);
    }),
  );

export const line = (path, width = lineWidth) =>
  `<path d="${path}" fill="none" stroke="#fff" stroke-width="${width}" stroke-linecap="round" stroke-linejoin="round"/>`;

/** A filled shape. Its stroke gives it the same size and round corners as the outline version. */
export const solid = (path, width = lineWidth) =>
  `<path d="${path}" fill="#fff" fill-rule="evenodd" stroke="#fff" stroke-width="${width}" stroke-linejoin="round"/>`;

let masks = 0;

/** Cuts the area of `cuts` out of `drawing`. */
export function without(cuts, drawing) {
  const id = `m${++masks}`;
  return `
    <mask id="${id}" maskUnits="userSpaceOnUse" x="-100" y="-100" width="500" height="400">
      <rect x="-100" y="-100" width="500" height="400" fill="#fff"/>
      <g style="filter:none">${cuts.replaceAll('#fff', '#000')}</g>
    </mask>
    <g mask="url(#${id})">${drawing}</g>`;
}

/** Merges two outlines, so that neither is visible inside the other. */
export const joined = (a, b, draw) =>
  draw === solid ? solid(a) + solid(b) : without(solid(b, 0), line(a)) + without(solid(a, 0), line(b));
