/**
 * What a picture looks like, in a few bytes: the brightness of its cells. It stays nearly the same when
 * the picture is saved anew, made smaller or brighter, and tells one text on a plain ground from another.
 */
import { openPicture } from '../../openPicture';

const side = 16;

export async function fingerprintOf(picture: Buffer): Promise<string> {
  const cells = openPicture(picture).autoOrient().flatten({ background: '#fff' }).greyscale();
  return (await cells.resize(side, side, { fit: 'fill' }).raw().toBuffer()).toString('base64');
}
