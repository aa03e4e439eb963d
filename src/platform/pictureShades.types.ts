/** How light a picture is, from 0 to 255, in the fields of a grid over it, row by row. */
export type Shades = number[];

/** Rows and columns of the grid. */
export const shadeGrid = 24;

/** The colours in the same fields: red, green, blue and what else belongs to each, one after the other. */
export interface Dots {
  pixels: ArrayLike<number>;
  channels: number;
}

export function shadesOf({ pixels, channels }: Dots): Shades {
  const count = pixels.length / channels;
  const [green, blue] = channels < 3 ? [0, 0] : [1, 2];
  return Array.from({ length: count }, (_, pixel) => {
    const at = pixel * channels;
    return 0.3 * pixels[at] + 0.6 * pixels[at + green] + 0.1 * pixels[at + blue];
  });
}
