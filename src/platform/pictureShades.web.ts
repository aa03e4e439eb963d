import { whileDecoded } from './drawPicture.web';
import { readBlob } from './fileStore.web';
import { copyAddress } from './pictureCopies';
import { type Dots, shadeGrid, type Shades, shadesOf } from './pictureShades.types';

const size = { width: shadeGrid, height: shadeGrid };

export async function pictureDots(uri: string): Promise<Dots> {
  const file = await readBlob(copyAddress(uri, { width: 200, height: 200 }));
  const picture = await whileDecoded(file, (decoded) =>
    createImageBitmap(decoded, { resizeWidth: size.width, resizeHeight: size.height, resizeQuality: 'medium' }),
  );
  const context = Object.assign(document.createElement('canvas'), size).getContext('2d', { willReadFrequently: true })!;
  context.drawImage(picture, 0, 0);
  picture.close();
  return { pixels: context.getImageData(0, 0, size.width, size.height).data, channels: 4 };
}

export const pictureShades = async (uri: string): Promise<Shades> => shadesOf(await pictureDots(uri));
