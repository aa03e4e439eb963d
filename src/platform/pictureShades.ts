import { pictures } from './pictures';
import { type Dots, shadeGrid, type Shades, shadesOf } from './pictureShades.types';
import { takePixels } from './pngPixels';
import { queue } from './promises';

/** Analyses one picture at a time, because a phone decodes the whole photo for it, and can't hold many in memory. */
const oneByOne = queue();

export const pictureDots = (uri: string): Promise<Dots> =>
  oneByOne(async () => {
    const small = await pictures.resizeTo(uri, { width: shadeGrid, height: shadeGrid, format: 'PNG' });
    return takePixels(small);
  });

export const pictureShades = async (uri: string): Promise<Shades> => shadesOf(await pictureDots(uri));
