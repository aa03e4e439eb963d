/** The pictures that a person chose for their page: of themself, and the cover. */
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

/** Without what the camera wrote into the file, such as the place. */
const readPicture = (base64: string, place: Place) =>
  redraw(base64, (picture) => picture.resize(sizes[place]).flatten({ background: '#fff' }).jpeg({ quality: 86 }));

/** Answers what gives a person this picture. */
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

/** The picture as Base64, or drawn already. An avatar becomes a square of one size. */
export const prepareAvatar = async (service: Service, picture: string | Buffer) =>
  prepare(service, 'avatar', typeof picture === 'string' ? await readPicture(picture, 'avatar') : picture);

export const prepareCover = async (service: Service, base64: string) =>
  prepare(service, 'cover', await readPicture(base64, 'cover'));
