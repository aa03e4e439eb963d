/** The pictures that a person chose for their page: of themself, and the cover. */
import { Refusal, type Service } from '../../contracts';
import { sql } from '../../database';
import { keepFilesFor } from '../../files';
import { openPicture } from '../../openPicture';
import { kindOf } from '../../plainFiles';

export const defaultAvatar = '/pages/user-default-avatar.png';

const sizes = {
  avatar: { width: 640, height: 640, fit: 'cover' },
  cover: { width: 1280, height: 1280, fit: 'inside', withoutEnlargement: true },
} as const;

type Place = keyof typeof sizes;

/** Without what the camera wrote into the file, such as the place. */
async function readPicture(base64: string, place: Place): Promise<Buffer> {
  try {
    const bytes = Buffer.from(base64, 'base64');
    if (!kindOf(bytes)) throw new Error('No picture');
    return await openPicture(bytes)
      .autoOrient()
      .resize(sizes[place])
      .flatten({ background: '#fff' })
      .jpeg({ quality: 86 })
      .toBuffer();
  } catch {
    throw new Refusal('这张图片无法使用，请换一张');
  }
}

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
