/*
 * Applies the matrix from `colorsOf` to single colours and compares the rounded results.
 */
import { colorsOf, noTones, type Tones } from './tones';

/** The colour that the tones change `color` to. Both are red, green and blue, from 0 to 255. */
function change(tones: Partial<Tones>, color: number[]) {
  const colors = colorsOf({ ...noTones, ...tones });
  // Each row takes four places in the flat matrix. Its constant is on a scale of 0 to 1, hence the
  // division by 255 before the sum.
  return [0, 4, 8].map((row) =>
    Math.round(
      255 * (colors[row + 3] + color.reduce((sum, value, index) => sum + (value / 255) * colors[row + index], 0)),
    ),
  );
}

// Third case: 0.213 · 200 + 0.715 · 100 + 0.072 · 50 = 117.7, so 118 for each channel.
it.each<[Partial<Tones>, number[], number[]]>([
  [{}, [200, 100, 50], [200, 100, 50]],
  [{ contrast: 100 }, [127.5, 127.5, 127.5], [128, 128, 128]],
  [{ saturation: -100 }, [200, 100, 50], [118, 118, 118]],
  [{ saturation: 100 }, [90, 90, 90], [90, 90, 90]],
  [{ saturation: -100, warmth: 100 }, [200, 100, 50], [137, 120, 94]],
])('with the tones %j changes the colour %j to %j', (tones, color, changed) => {
  expect(change(tones, color)).toEqual(changed);
});
