/** The brightness of a picture, from 0 to 255, in the cells of a grid that covers it, row by row. */
export type Shades = number[];

/** The number of rows, and of columns, of the grid by which the brightness of a picture is measured. */
export const shadeGrid = 24;

/**
 * The colours of a picture in the cells of a grid that covers it, row by row. `pixels` contains red, green, blue and
 * any further channels of each cell.
 */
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
