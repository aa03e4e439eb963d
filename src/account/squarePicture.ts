import type { PickedPicture } from '@/platform/contracts';
import { files } from '@/platform/files';
import { pictures } from '@/platform/pictures';

const largestSide = 1024;

/** The middle square of a picture, as a Base64 JPEG. */
export async function squarePicture({ uri, width, height }: PickedPicture): Promise<string> {
  const side = Math.min(width, height);
  const area = { x: (width - side) / 2, y: (height - side) / 2, width: side, height: side };
  const size = Math.min(side, largestSide);
  const square = await pictures.crop(uri, area, { format: 'JPEG', quality: 90, scaleTo: { width: size, height: size } });
  return files.readBase64(square.uri);
}
