/**
 * The exponent that approximately converts the colour values in a picture file to amounts of light. iPhones apply
 * colour changes to the light, all other systems to the values in the file.
 */
const gamma = 2.2;

const toLight = (value: number) => Math.sign(value) * Math.abs(value) ** gamma;

const steps = [0, 0.25, 0.5, 0.75, 1];
const samples = steps.flatMap((red) => steps.flatMap((green) => steps.map((blue) => [red, green, blue])));

/**
 * The weight of a colour when a colour matrix is approximated. Greys are converted exactly and other colours as closely
 * as that allows, because any tint is visible on white and grey.
 */
const weightOf = ([red, green, blue]: number[]) => (red === green && green === blue ? 1e4 : 1);

/**
 * Solves a system of linear equations approximately, with weighted least squares. Returns the factors that come closest
 * to the results of all rows.
 */
function solve(rows: { factors: number[]; result: number; weight: number }[]): number[] {
  const size = rows[0].factors.length;
  const sums = Array.from({ length: size }, (_, at) =>
    Array.from({ length: size + 1 }, (__, to) =>
      rows.reduce((sum, { factors, result, weight }) => sum + weight * factors[at] * (factors[to] ?? result), 0),
    ),
  );
  for (const [at, row] of sums.entries()) {
    const own = row[at];
    row.forEach((value, to) => (row[to] = value / own));
    for (const other of sums) {
      const factor = other[at];
      if (other !== row) other.forEach((value, to) => (other[to] = value - factor * row[to]));
    }
  }
  return sums.map((row) => row[size]);
}

/**
 * Converts the colour matrix of a `PictureEdit` to one that looks most like it when iPhones apply it to the light of a
 * picture.
 */
export function lightColors(colors: readonly number[]): number[] {
  return [0, 4, 8].flatMap((row) => {
    const changed = ([red, green, blue]: number[]) =>
      colors[row] * red + colors[row + 1] * green + colors[row + 2] * blue + colors[row + 3];
    return solve(
      samples
        .map((sample) => ({ sample, value: changed(sample) }))
        // Leaves out colour values far below 0 or above 1, which are displayed as black or white in any case.
        .filter(({ value }) => value > -0.15 && value < 1.15)
        .map(({ sample, value }) => ({
          factors: [...sample.map(toLight), 1],
          result: toLight(value),
          // Gives dark colours more weight, because a small difference in light is clearly visible in them.
          weight: weightOf(sample) / Math.max(Math.abs(value), 0.15) ** (2 * (gamma - 1)),
        })),
    );
  });
}
