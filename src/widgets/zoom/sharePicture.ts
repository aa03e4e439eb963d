import type { RefObject } from 'react';

import { files } from '@/platform/files';
import { pictures } from '@/platform/pictures';
import { Constants } from '@/services/Constants';
import { Images } from '@/services/Images';
import { toast } from '@/services/tools/feedback';
import type { Share } from '@/widgets/Share';

/**
 * On Android, other apps get a temporary copy of the file. The copy is deleted when the user returns to the home tab.
 */
async function copyForOthers(file: string): Promise<string> {
  if (!Constants.isAndroid) return file;
  const copy = `${Constants.cachePath}/temp-${Date.now()}.jpg`;
  await files.copy(file, copy);
  shareTempFiles.push(copy);
  return copy;
}

/** Milliseconds after which a toast tells the user that the picture is still being downloaded. */
const PATIENCE = 800;

/** Opens the share panel for the picture that is displayed, unless the user closes the picture meanwhile. */
export async function sharePicture(uri: string, panel: RefObject<Share | null>): Promise<void> {
  if (uri.indexOf('.gif') > 0) {
    toast('动图暂时无法分享');
    return;
  }
  // The viewer usually shows a smaller copy, so the file itself hasn't been downloaded yet.
  const notice = setTimeout(() => toast('正在打开分享，请稍候'), PATIENCE);
  try {
    const image = await pictures.cache(uri).then(copyForOthers);
    const thumb = await Images.resizeImage({ uri: image, resizeSize: 500, skipBase64: true }).catch(() => ({
      uri: image,
    }));
    panel.current?.toggleShare(
      { type: 'picture', title: '来自Quillet分享的图片', thumb: thumb.uri, image },
      { title: '分享图片' },
    );
  } catch {
    toast('获取图片信息出了点问题，请稍候重试');
  } finally {
    clearTimeout(notice);
  }
}
