import { pictures } from './pictures';
import { shadeGrid, type Shades, shadesOf } from './pictureShades.types';
import { takePixels } from './pngPixels';

export async function pictureShades(uri: string): Promise<Shades> {
  const small = await pictures.resizeTo(uri, { width: shadeGrid, height: shadeGrid, format: 'PNG' });
  const { pixels, channels } = await takePixels(small);
  return shadesOf(pixels, channels);
}
