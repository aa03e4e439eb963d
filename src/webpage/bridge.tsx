/**
 * The functions of the app that the company's own web pages can call. The pages post JSON messages such as `{ "type":
 * "save-image", … }`.
 */
import { createRef } from 'react';

import { OptionSheet } from '@/kit/OptionSheet';
import { weChatOrder } from '@/models/weChatOrder';
import { alerts } from '@/platform/alerts';
import type { ShareMessage, ShareTarget } from '@/platform/contracts';
import { otherApps } from '@/platform/otherApps';
import { payments } from '@/platform/payments';
import { sharing } from '@/platform/sharing';
import { Images } from '@/services/Images';
import type { Navigator } from '@/services/navigation/Navigator';
import { isSet, openFromOutside } from '@/services/navigation/outside';
import { isAllowedPageRoute } from '@/services/ownPages';
import { Siblings } from '@/services/Siblings';
import { Tools } from '@/services/Tools';
import { Share } from '@/widgets/Share';

import { keepContent, pickPicture, pictureOf, savePicture } from './pictures';

type Message = Record<string, any>;

export interface BridgePage {
  navigator: Navigator;
  close(): void;
  /** Posts a message to the page, if it is still one of the company's own. */
  reply(message: object): void;
}

const text = (value: unknown) => (typeof value === 'string' ? value : '');

const missing = { wechat: '没有安装微信客户端', qq: '没有安装QQ客户端' };

const isTarget = (name: unknown): name is ShareTarget => ['wechat', 'circle', 'weibo', 'qq'].includes(String(name));

/** Shares directly to one app. Only WeChat reports that sharing couldn't start. */
async function share(target: ShareTarget, { shareData = {} }: Message) {
  const image = pictureOf(shareData.image);
  if (!image) return;
  const { subject, description, url } = shareData;
  const message: ShareMessage = {
    type: shareData.type === 'news' ? 'news' : image.startsWith('http') ? 'imageUrl' : 'imageFile',
    title: text(subject),
    description: text(description),
    webpageUrl: text(url),
    thumbImage: image,
    imageUrl: image,
  };
  if (target === 'weibo') {
    const post = `【${text(subject)}】${text(description)} ${text(url)}`;
    await sharing.send(target, { ...message, type: 'imageUrl', title: '', description: post });
    return;
  }
  const app = target === 'qq' || target === 'qzone' ? 'qq' : 'wechat';
  if (!(await otherApps.isInstalled(app).catch(() => false))) return Tools.alert(missing[app]);
  await sharing.send(target, message).catch(() => app === 'wechat' && Tools.alert('提示信息', '分享失败'));
}

/** Opens the app's share panel with the targets that the page names. */
async function showShare(type: 'news' | 'picture', { shareData = {} }: Message, { navigator }: BridgePage) {
  const { subject, description, url, base64, platforms } = shareData;
  let image = pictureOf(shareData.image);
  let thumb = pictureOf(shareData.thumb) ?? image;
  if (typeof base64 === 'string') {
    image = await keepContent(base64);
    thumb = (await Images.resizeImage({ uri: image, resizeSize: 500, skipBase64: true })).uri;
  }
  // Preparing the picture takes a moment, in which the user may have left the page.
  if (!navigator.isVisible()) return;
  const panel = createRef<Share>();
  Siblings.show(<Share ref={panel} isSiblings />, { backgroundColor: 'transparent' });
  const record = {
    type,
    title: text(subject),
    description: text(description),
    url: text(url),
    image,
    thumb,
    platforms: Array.isArray(platforms) ? platforms.filter(isTarget) : [],
  };
  setTimeout(() => panel.current?.toggleShare(record, { title: text(subject) }), 100);
}

function signIn(navigator: Navigator) {
  if (!User.isLogin) navigator.push('preLogin');
}

function openScreen({ page, params, requireLogin }: Message, { navigator }: BridgePage) {
  if (!isAllowedPageRoute(page)) return;
  if (isSet(requireLogin) && !User.isLogin) navigator.push('preLogin');
  else openFromOutside(page, params);
}

async function payWithWeChat({ params }: Message) {
  const end = await payments.pay('wechat', weChatOrder(params)).catch(() => 'failed');
  if (end === 'failed' || end === 'cancelled') alerts.show('支付失败了', '您可以稍后重试');
}

async function pick(source: 'camera' | 'library', { reply }: BridgePage) {
  const picture = await pickPicture(source);
  if (picture) reply(picture);
}

const answers: Record<string, (message: Message, page: BridgePage) => unknown> = {
  'share-qq': (message) => share('qq', message),
  'share-qzone': (message) => share('qzone', message),
  'share-wechat': (message) => share('wechat', message),
  'share-circle': (message) => share('circle', message),
  'share-weibo': (message) => share('weibo', message),
  'share-link': (message, page) => showShare('news', message, page),
  'share-image': (message, page) => showShare('picture', message, page),
  'save-image': savePicture,
  'works-event-likes': (_message, { navigator }) => navigator.push('worksEventLikes', {}),
  'app-page': openScreen,
  login: (_message, { navigator }) => signIn(navigator),
  'wechat-pay': payWithWeChat,
  alipay: ({ params }) => payments.pay('alipay', text(params)),
  'create-works': (_message, { navigator }) => navigator.push('createWorks', {}),
  'image-picker': (_message, page) =>
    OptionSheet.show([
      { subject: '相册', onPress: () => void pick('library', page).catch(() => undefined) },
      { subject: '拍照', onPress: () => void pick('camera', page).catch(() => undefined) },
    ]),
  'camera-roll': (_message, page) => pick('library', page),
  camera: (_message, page) => pick('camera', page),
};

function parse(json: string): Message {
  try {
    return Object(JSON.parse(json));
  } catch {
    return {};
  }
}

/**
 * Handles a message from a web page. Third-party pages can only close themselves. Unknown and failed calls show no
 * error message, because the page can't receive a response.
 */
export async function answerPage(json: string, isOwn: boolean, page: BridgePage): Promise<void> {
  const message = parse(json);
  if (message.type === 'pop') return page.close();
  if (!isOwn || !Object.hasOwn(answers, String(message.type))) return;
  // A page may post a message after a request of its own. Like a screen, it opens nothing while it is covered.
  if (message.type !== 'save-image' && !page.navigator.isVisible()) return;
  try {
    await answers[message.type](message, page);
  } catch {
    // The called packages have already shown the error to the user.
  }
}
