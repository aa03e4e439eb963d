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

async function savePicture({ db, files }: Service, userId: number, place: Place, picture: Buffer) {
  const path = await files.save(picture, { userId, scene: place });
  const { avatar, cover } = sql<Record<Place, string>>(
    db,
    `UPDATE users SET ${place} = ? WHERE id = ? RETURNING avatar, cover`,
  ).get(path, userId)!;
  keepFilesFor(db, { table: 'users', id: userId, userId }, [avatar, cover]);
}

/** A square of one size. */
export const readAvatar = (base64: string) => readPicture(base64, 'avatar');
export const saveAvatar = (service: Service, userId: number, picture: Buffer) => savePicture(service, userId, 'avatar', picture);

export const changeCover = async (service: Service, userId: number, base64: string) =>
  savePicture(service, userId, 'cover', await readPicture(base64, 'cover'));
