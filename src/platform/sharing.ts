import { alerts } from './alerts';
import { clipboard } from './clipboard';
import type { ShareMessage, ShareTarget, Sharing } from './contracts';
import { nativeLog } from './nativeLog';
import { prepareShareSheet } from './shareSheet';

const names: Record<ShareTarget, string> = {
  wechat: '微信',
  circle: '朋友圈',
  weibo: '微博',
  qq: 'QQ',
  qzone: 'QQ空间',
};

async function copyLink(address: string) {
  const outcome = clipboard.setText(address).then(
    () => '链接已复制',
    () => '没能复制链接',
  );
  alerts.show(await outcome);
}

/**
 * Shows what would be shared instead of sending it, because the app doesn't contain the sharing SDKs of other
 * companies. The user can share the message with the system's share sheet or copy its link. The call is recorded in
 * `nativeLog`.
 */
async function preview(target: ShareTarget, message: ShareMessage): Promise<boolean> {
  nativeLog.record('sharing', target, message);
  const { type, title, description, webpageUrl = '', thumbImage, imageUrl } = message;
  const openSheet = await prepareShareSheet(message);
  const texts = [`这里还没有接入${names[target]}，内容不会直接发出。`];
  // A post on Weibo is a single text. Some messages contain the same text in several fields, which is shown only once.
  for (const text of target === 'weibo' ? [description, webpageUrl] : [title, description, webpageUrl]) {
    if (!texts.at(-1)!.includes(text)) texts.push(text);
  }
  return new Promise((resolve, reject) => {
    const sheet = openSheet && { text: '用系统分享', onPress: () => void openSheet().then(resolve, reject) };
    const copy = webpageUrl && {
      text: '复制链接',
      onPress: () => void copyLink(webpageUrl).then(() => resolve(false)),
    };
    const cancel = { text: '取消', onPress: () => resolve(false) };
    const buttons = [sheet, copy, cancel].filter((button) => typeof button === 'object');
    alerts.show(`分享到${names[target]}`, texts.join('\n'), buttons, type === 'news' ? thumbImage : imageUrl);
  });
}

export const sharing: Sharing = { send: preview };
