/** The picture that a person chose for themself. */
import { Refusal, type Service } from '../../contracts';
import { sql } from '../../database';
import { keepFilesFor } from '../../files';
import { openPicture } from '../../openPicture';
import { kindOf } from '../../plainFiles';

export const defaultAvatar = '/pages/user-default-avatar.png';

const side = 640;

/** A square of one size without what the camera wrote into the file, such as the place. */
export async function readAvatar(base64: string): Promise<Buffer> {
  try {
    const bytes = Buffer.from(base64, 'base64');
    if (!kindOf(bytes)) throw new Error('No picture');
    return await openPicture(bytes)
      .autoOrient()
      .resize(side, side, { fit: 'cover' })
      .flatten({ background: '#fff' })
      .jpeg({ quality: 86 })
      .toBuffer();
  } catch {
    throw new Refusal('这张图片无法使用，请换一张');
  }
}

export async function saveAvatar({ db, files }: Service, userId: number, picture: Buffer) {
  const avatar = await files.save(picture, { userId, scene: 'avatar' });
  sql(db, 'UPDATE users SET avatar = ? WHERE id = ?').run(avatar, userId);
  keepFilesFor(db, { table: 'users', id: userId, userId }, [avatar]);
}
