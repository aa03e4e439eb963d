/** How the picture editor changes colours. Each tone goes from -100 to 100; 0 leaves the picture as it is. */
export const toneNames = ['brightness', 'contrast', 'saturation', 'warmth'] as const;
export type Tones = Record<(typeof toneNames)[number], number>;

export const noTones: Tones = { brightness: 0, contrast: 0, saturation: 0, warmth: 0 };

/** Red, green, blue and what is added; see `PictureEdit`. */
type Row = readonly [number, number, number, number];
type Colors = readonly [Row, Row, Row];

const evenly = (factor: number, added: number): Colors => [
  [factor, 0, 0, added],
  [0, factor, 0, added],
  [0, 0, factor, added],
];

const brighter = (strength: number) => evenly(1 + 0.4 * strength, 0.08 * strength);

/** Middle grey stays. */
function clearer(strength: number) {
  const factor = 1 + (strength > 0 ? 0.8 : 0.5) * strength;
  return evenly(factor, (1 - factor) / 2);
}

/** Greys, and how bright a colour looks, stay. */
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

/** Both changes as one. */
function then(first: Colors, second: Colors): Colors {
  const combine = ([red, green, blue, added]: Row): Row => {
    const sum = (place: number) => red * first[0][place] + green * first[1][place] + blue * first[2][place];
    return [sum(0), sum(1), sum(2), sum(3) + added];
  };
  return [combine(second[0]), combine(second[1]), combine(second[2])];
}

/** The tones as the colour change of a `PictureEdit`. Warmth comes last, so that grey pictures can be warmed too. */
export function colorsOf({ brightness, contrast, saturation, warmth }: Tones): number[] {
  const changes = [
    stronger(saturation / 100),
    clearer(contrast / 100),
    brighter(brightness / 100),
    warmer(warmth / 100),
  ];
  return changes.reduce(then).flat();
}
