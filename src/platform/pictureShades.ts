import { File } from 'expo-file-system';

import { pictures } from './pictures';
import { pngPixels } from './pngPixels';
import { shadeGrid, type Shades, shadesOf } from './pictureShades.types';

/** The system gives out no pixels, but a small file of them. */
export async function pictureShades(uri: string): Promise<Shades> {
  const small = await pictures.resizeTo(uri, { width: shadeGrid, height: shadeGrid, format: 'PNG' });
  const file = new File(small.uri);
  try {
    const { pixels, channels } = pngPixels(await file.bytes());
    return shadesOf(pixels, channels);
  } finally {
    file.delete();
  }
}
