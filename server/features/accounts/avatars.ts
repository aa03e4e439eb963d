/** The avatar and the cover picture of a user. */
import type { Service } from '../../contracts';
import { sql } from '../../database';
import { keepFilesFor } from '../../files';
import { redraw } from '../../openPicture';

export const defaultAvatar = '/pages/user-default-avatar.png';

const sizes = {
  avatar: { width: 640, height: 640, fit: 'cover' },
  cover: { width: 1280, height: 1280, fit: 'inside', withoutEnlargement: true },
} as const;

type Place = keyof typeof sizes;

/** Resizes a Base64 picture. This also removes its metadata, such as the place where a photo was taken. */
const readPicture = (base64: string, place: Place) =>
  redraw(base64, (picture) => picture.resize(sizes[place]).flatten({ background: '#fff' }).jpeg({ quality: 86 }));

/** Saves a picture and returns a function that sets it as the user's avatar or cover. */
async function prepare({ db, files }: Service, place: Place, picture: Buffer) {
  const keep = await files.save(picture);
  return (userId: number) => {
    const path = keep({ userId, scene: place });
    const { avatar, cover } = sql<Record<Place, string>>(
      db,
      `UPDATE users SET ${place} = ? WHERE id = ? RETURNING avatar, cover`,
    ).get(path, userId)!;
    keepFilesFor(db, { table: 'users', id: userId, userId }, [avatar, cover]);
  };
}

/**
 * Accepts a picture as Base64, or the bytes of a picture that is already finished. Base64 pictures are cropped to a
 * square.
 */
export const prepareAvatar = async (service: Service, picture: string | Buffer) =>
  prepare(service, 'avatar', typeof picture === 'string' ? await readPicture(picture, 'avatar') : picture);

export const prepareCover = async (service: Service, base64: string) =>
  prepare(service, 'cover', await readPicture(base64, 'cover'));
