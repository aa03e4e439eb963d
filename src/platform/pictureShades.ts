import { pictures } from './pictures';
import { shadeGrid, type Shades, shadesOf } from './pictureShades.types';
import { takePixels } from './pngPixels';

async function look(uri: string): Promise<Shades> {
  const small = await pictures.resizeTo(uri, { width: shadeGrid, height: shadeGrid, format: 'PNG' });
  const { pixels, channels } = await takePixels(small);
  return shadesOf(pixels, channels);
}

let last: Promise<unknown> = Promise.resolve();

/** One after the other: a phone decodes the whole photo for that, and can't hold many. */
export function pictureShades(uri: string): Promise<Shades> {
  const shades = last.then(() => look(uri));
  last = shades.catch(() => undefined);
  return shades;
}
