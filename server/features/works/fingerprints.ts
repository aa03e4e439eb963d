/**
 * Computes the fingerprint of a picture: the brightness of 16 × 16 cells. It hardly changes when the picture is
 * recompressed, resized or brightened, and is still different for two texts on the same plain background.
 */
import { openPicture } from '../../openPicture';

const side = 16;

export async function fingerprintOf(picture: Buffer): Promise<string> {
  const cells = openPicture(picture).autoOrient().flatten({ background: '#fff' }).greyscale();
  return (await cells.resize(side, side, { fit: 'fill' }).raw().toBuffer()).toString('base64');
}
