/** Saves full-size pictures to the phone's album. A dialogue first asks the user and shows the size of the download. */
import { createRef } from 'react';

import { album } from '@/platform/album';
import { alerts } from '@/platform/alerts';
import type { PictureSize } from '@/platform/contracts';
import { files } from '@/platform/files';
import { Constants } from '@/services/Constants';
import type { Navigator } from '@/services/navigation/Navigator';
import { isAllowed, Permissions } from '@/services/Permissions';
import { Siblings } from '@/services/Siblings';
import { Tools } from '@/services/Tools';
import { Dialogue } from '@/widgets/Dialogue';

interface FullPicture extends PictureSize {
  url: string;
  /** The size of the file, in bytes. */
  size: number;
}

const tell = (text: string) => Tools.toast(text, { position: 'center', opacity: 1 });

const endingOf = ({ url }: FullPicture) => (url.includes('.png') ? 'png' : 'jpg');

/**
 * Sizes below one megabyte are shown in KB, because `formatSizeUnits` returns "0 MB" for them. Most pictures are that
 * small.
 */
const sizeText = (bytes: number) =>
  bytes < 1024 * 1024 ? `${Math.ceil(bytes / 1024)} KB` : Tools.formatSizeUnits(bytes);

async function fetchAll(pictures: FullPicture[], dialogue: Dialogue) {
  await files.makeFolder(`${Constants.cachePath}/images`);
  const begun = Date.now();
  const paths = await Promise.all(
    pictures.map((picture, index) =>
      dialogue.download(picture.url, `${Constants.cachePath}/images/${begun}-${index}.${endingOf(picture)}`),
    ),
  );
  return paths;
}

async function save(pictures: FullPicture[], dialogue: Dialogue | null, close: () => void) {
  if (!dialogue) return;
  let paths: string[];
  try {
    paths = await fetchAll(pictures, dialogue).finally(close);
  } catch {
    return tell('下载失败了，请稍后重试');
  }
  try {
    for (const path of paths) await album.save(path, 'photo');
    tell('图片已经成功保存到相册');
  } catch {
    tell('保存图片到相册失败了，请在系统设置里允许Quillet使用相册');
  }
}

/** Asks the user whether to download pictures. `note` is added as the last line of the question. */
export async function offerDownload(pictures: FullPicture[], navigator: Navigator, note?: string): Promise<void> {
  if (!User.isLogin) return navigator.push('preLogin');
  if (pictures.length === 0) return alerts.show('无法下载', '该图片的下载地址不正确，请返回重试下载');
  if (!(await isAllowed(Permissions.requestPhotos()))) return;
  const [{ width, height }] = pictures;
  const extent = pictures.length > 1 ? `${pictures.length}张图片` : `${width}x${height}`;
  const bytes = pictures.reduce((sum, { size }) => sum + size, 0);
  const dialogue = createRef<Dialogue>();
  const id = Siblings.show(
    <Dialogue
      ref={dialogue}
      subject="下载高清图片"
      message={['保存高清图片到相册', extent, ...(note ? ['', note] : [])].join('\n')}
      buttonText={`立即下载(${sizeText(bytes)})`}
      onConfirm={() => void save(pictures, dialogue.current, () => Siblings.close(id))}
    />,
  );
}
