import { pictures } from './pictures';
import { shadeGrid, type Shades, shadesOf } from './pictureShades.types';
import { takePixels } from './pngPixels';
import { queue } from './promises';

/** A phone decodes the whole photo for that, and can't hold many. */
const oneByOne = queue();

export const pictureShades = (uri: string): Promise<Shades> =>
  oneByOne(async () => {
    const small = await pictures.resizeTo(uri, { width: shadeGrid, height: shadeGrid, format: 'PNG' });
    const { pixels, channels } = await takePixels(small);
    return shadesOf(pixels, channels);
  });
