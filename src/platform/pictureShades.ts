import { pictures } from './pictures';
import { type Dots, shadeGrid, type Shades, shadesOf } from './pictureShades.types';
import { takePixels } from './pngPixels';
import { queue } from './promises';

/** A phone decodes the whole photo for that, and can't hold many. */
const oneByOne = queue();

export const pictureDots = (uri: string): Promise<Dots> =>
  oneByOne(async () => {
    const small = await pictures.resizeTo(uri, { width: shadeGrid, height: shadeGrid, format: 'PNG' });
    return takePixels(small);
  });

export const pictureShades = async (uri: string): Promise<Shades> => shadesOf(await pictureDots(uri));
