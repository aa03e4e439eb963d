/**
 * Speech bubbles, each as an outline and filled. The editors stretch them to fit the text and keep the lowest part of
 * the square free for the tail.
 */
import { around, at, circle, joined, line, petals, polygon, solid } from './paths.mjs';

/** An ellipse of bumps with different sizes. */
function puffs(centre, [width, height], count) {
  const points = around(count, (angle, index) => {
    const [x, y] = at(angle + (index % 2 ? 5 : -4), 1, [0, 0]);
    return [centre[0] + x * width, centre[1] + y * height];
  }, 12);
  const arcs = points.map((point, index) => {
    const next = points[(index + 1) % count];
    const radius = Math.hypot(next[0] - point[0], next[1] - point[1]) * 0.56;
    return `A${radius.toFixed(1)} ${radius.toFixed(1)} 0 0 1 ${next.map((value) => value.toFixed(1)).join(' ')}`;
  });
  return `M${points[0].map((value) => value.toFixed(1)).join(' ')}${arcs.join('')}Z`;
}

const burst = polygon(
  around(28, (angle, index) => {
    const isTail = index === 16;
    const reach = isTail ? 1.32 : index % 2 === 0 ? 1 + ((index * 7) % 5) * 0.02 : 0.8;
    const [x, y] = at(angle, 1, [0, 0]);
    return [50 + x * 44 * reach, 42 + y * 36 * reach * (isTail ? 1.18 : 1)];
  }),
);

const bubbles = {
  // These speech bubbles need a fifth of their height for the tail.
  talk: 'M16 4H84A12 12 0 0 1 96 16V68A12 12 0 0 1 84 80H42L24 96V80H16A12 12 0 0 1 4 68V16A12 12 0 0 1 16 4Z',
  round: 'M50 4C76 4 96 20 96 42C96 62 80 78 58 80C52 88 42 94 30 96C36 91 39 86 39 79C18 76 4 61 4 42C4 20 24 4 50 4Z',
  plaque: 'M16 4H84C84 11 89 16 96 16V68C89 68 84 73 84 80H58L50 94L42 80H16C16 73 11 68 4 68V16C11 16 16 11 16 4Z',
  brushed: 'M12 12C30 3 74 2 89 9C98 14 97 62 92 73C86 82 66 80 48 81C44 88 36 94 22 97C28 91 30 86 29 81C20 81 10 80 7 72C3 60 3 18 12 12Z',
  corner: 'M12 4H88A8 8 0 0 1 96 12V96L78 80H12A8 8 0 0 1 4 72V12A8 8 0 0 1 12 4Z',
  // These speech bubbles need more than a quarter of their height for the tail.
  cloud: puffs([50, 40], [41, 31], 9),
  shout: burst,
  // These speech bubbles need more than a third of their height for the tail, or are narrow at the bottom.
  thought: puffs([50, 34], [40, 25], 8) + circle(6.5, [34, 77]) + circle(4, [23, 91]),
  heart: 'M50 96C20 75 4 56 4 32C4 13 17 4 31 4C40 4 46 6 50 10C54 6 60 4 69 4C83 4 96 13 96 32C96 56 80 75 50 96Z',
  balloon: `M50 4C76 4 90 20 90 38C90 56 70 70 54 74L58 81H42L46 74C30 70 10 56 10 38C10 20 24 4 50 4Z`,
  fan: 'M54 66V95A4 4 0 0 1 46 95V66C20 65 4 52 4 35C4 17 24 4 50 4S96 17 96 35C96 52 80 65 54 66Z',
  // These speech bubbles have no tail.
  window: petals(4, 18, 29),
};

const extras = {
  cloud: (draw) => joined(bubbles.cloud, 'M34 62C40 80 34 91 18 96C26 88 26 76 20 60Z', draw),
  balloon: (draw) => draw(bubbles.balloon) + line('M50 82C44 87 56 91 50 97'),
};

export const bubblePictures = Object.entries(bubbles).flatMap(([name, path]) => {
  const drawn = (draw) => extras[name]?.(draw) ?? draw(path);
  return [
    { name: `bubble-${name}-line`, width: 100, height: 100, drawing: drawn(line) },
    { name: `bubble-${name}`, width: 100, height: 100, drawing: drawn(solid) },
  ];
});
