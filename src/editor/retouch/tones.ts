/** The colour adjustments of the picture editor. Each ranges from -100 to 100; 0 leaves the picture unchanged. */
export const toneNames = ['brightness', 'contrast', 'saturation', 'warmth'] as const;
export type Tones = Record<(typeof toneNames)[number], number>;

export const noTones: Tones = { brightness: 0, contrast: 0, saturation: 0, warmth: 0 };

/** One row of a colour matrix: the factors for red, green and blue, and a constant that is added. See `PictureEdit`. */
type Row = readonly [number, number, number, number];
type Colors = readonly [Row, Row, Row];

const evenly = (factor: number, added: number): Colors => [
  [factor, 0, 0, added],
  [0, factor, 0, added],
  [0, 0, factor, added],
];

const brighter = (strength: number) => evenly(1 + 0.4 * strength, 0.08 * strength);

/** Changes the contrast. Middle grey stays the same. */
function clearer(strength: number) {
  const factor = 1 + (strength > 0 ? 0.8 : 0.5) * strength;
  return evenly(factor, (1 - factor) / 2);
}

/** Changes the saturation. Greys and the brightness of colours stay the same. */
function stronger(strength: number): Colors {
  const [red, green, blue] = [0.213, 0.715, 0.072].map((share) => -strength * share);
  const own = 1 + strength;
  return [
    [red + own, green, blue, 0],
    [red, green + own, blue, 0],
    [red, green, blue + own, 0],
  ];
}

const warmer = (strength: number): Colors => [
  [1 + 0.16 * strength, 0, 0, 0],
  [0, 1 + 0.02 * strength, 0, 0],
  [0, 0, 1 - 0.2 * strength, 0],
];

/** Combines two colour matrices: `first` is applied before `second`. */
function then(first: Colors, second: Colors): Colors {
  const combine = ([red, green, blue, added]: Row): Row => {
    const sum = (index: number) => red * first[0][index] + green * first[1][index] + blue * first[2][index];
    return [sum(0), sum(1), sum(2), sum(3) + added];
  };
  return [combine(second[0]), combine(second[1]), combine(second[2])];
}

/**
 * Converts the adjustments to the colour matrix of a `PictureEdit`. Warmth is applied last, so that it also has an
 * effect on pictures without saturation.
 */
export function colorsOf({ brightness, contrast, saturation, warmth }: Tones): number[] {
  const changes = [
    stronger(saturation / 100),
    clearer(contrast / 100),
    brighter(brightness / 100),
    warmer(warmth / 100),
  ];
  return changes.reduce(then).flat();
}
