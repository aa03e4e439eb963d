/** Shares works with other apps. */
import type { WorksRecord } from '@/api/works';
import { ask } from '@/models/ask';
import { Works } from '@/models/Works';
import type { ShareMessage, ShareTarget } from '@/platform/contracts';
import { sharing } from '@/platform/sharing';
import { API } from '@/services/endpoints';
import { Tools } from '@/services/Tools';
import { Screen } from '@/theme/Screen';
import { messageFor } from '@/widgets/share/shareMessage';

import type { PosterFile } from './SharePoster';
import { getPostText, getShareDescription, getShareLink, getShareTitle, shareTag } from './shareTexts';

/** The names under which the service's share log records the apps. */
const logTypes: Record<ShareTarget, string> = {
  wechat: 'weixin-1',
  circle: 'weixin-2',
  qq: 'qq',
  qzone: 'qq',
  weibo: 'weibo',
};

/** Posters with more bytes than this are compressed for WeChat and scaled down for QQ. */
const WECHAT_LIMIT = 8_000_000;
const QQ_LIMIT = 4_000_000;

/** Creates the message for another app. It contains the poster or, without a poster, a link to the work's web page. */
export async function worksMessage(
  target: ShareTarget,
  works: WorksRecord,
  poster?: PosterFile,
): Promise<ShareMessage> {
  const thumb = works.thumb || works.mediumThumb || works.image;
  if (!poster) {
    const link = getShareLink(works);
    const message = await messageFor(target, {
      type: 'news',
      title: getShareTitle(works),
      description: getShareDescription(works),
      thumb,
      image: target === 'qq' ? thumb : works.image,
      url: link,
    });
    return target === 'weibo'
      ? { ...message, description: getPostText(works, getShareDescription(works), link) }
      : message;
  }
  const message = await messageFor(target, {
    type: 'picture',
    title: shareTag(),
    description: target === 'weibo' ? getPostText(works, shareTag()) : shareTag(),
    thumb,
    image: poster.uri,
  });
  if (target === 'qq') return { ...message, scale: Math.min(QQ_LIMIT / poster.size, 1) };
  return { ...message, quality: 0.8 * Math.min(WECHAT_LIMIT / poster.size, 1) };
}

/** Recognises the error message with which QQ on iOS rejects pictures that are too large. */
const isTooLarge = (failure: unknown) => (failure as Error).message === '图片数据错误';

async function send(target: ShareTarget, message: ShareMessage): Promise<boolean> {
  try {
    return await sharing.send(target, message);
  } catch (failure) {
    if (target !== 'qq' || !Screen.isIOS || !isTooLarge(failure)) throw failure;
    return sharing.send(target, { ...message, scale: 0.8 * (message.scale ?? 1) });
  }
}

/** Shares a work. The share is only counted if the other app has accepted the message. */
export async function sendWorks(target: ShareTarget, works: WorksRecord, poster?: PosterFile): Promise<void> {
  let isSent;
  try {
    isSent = await send(target, await worksMessage(target, works, poster));
  } catch (failure) {
    Tools.toast(isTooLarge(failure) ? '图片数据错误，暂时无法分享到QQ' : '分享失败了');
    return;
  }
  if (!isSent) return;
  if (target === 'circle') setTimeout(() => Tools.toast('分享已完成'), 1000);
  const counted = ask(API.events.shareLog, { type: logTypes[target], works_id: works.id });
  // If counting fails, the work has been shared nevertheless, so the user sees no error.
  await counted.then(
    ({ shares }) => Works.change(works.id, { shares }),
    () => undefined,
  );
}
