import type { ShareMessage, ShareTarget } from '@/platform/contracts';
import { deployment } from '@/platform/deployment';
import { files } from '@/platform/files';
import { Constants } from '@/services/Constants';
import { deviceTools } from '@/services/tools/device';

/** What a screen passes to the share panel. Pictures are local files or web addresses. */
export interface ShareRecord {
  /** "news" shares a card that opens a web page, "picture" shares a picture. */
  type: 'news' | 'picture';
  title: string;
  /** The description of the shared page or picture. It is also the text of a post on Weibo. */
  description?: string;
  /** The full text of a post on Weibo. Replaces the description and the link. */
  post?: string;
  /** The thumbnail of the shared page or picture. Defaults to `image`. */
  thumb?: string;
  /** The picture to share. Required if `type` is "picture". */
  image?: string;
  /** The address of the web page that a shared card opens. */
  url?: string;
  /** The apps to which the record can be shared. An empty or missing list allows all apps. */
  platforms?: ShareTarget[];
}

function getShareData({ type, title, description = '', thumb, image, url }: ShareRecord): ShareMessage {
  const byDefault = deployment.get('shareThumbnail');
  const pictureType = image?.startsWith('http') ? 'imageUrl' : 'imageFile';
  return {
    type: type === 'news' ? 'news' : pictureType,
    title,
    description,
    thumbImage: thumb || image || byDefault,
    imageUrl: image || byDefault,
    ...(type === 'news' && { webpageUrl: url }),
  };
}

/** Returns the text of a post on Weibo, which ends with the link. */
function postText({ description, webpageUrl }: ShareMessage): string {
  const text = description || '来自Quillet的图片分享';
  return webpageUrl ? `${text} 点我查看 >> ${webpageUrl}` : text;
}

/** Returns an address that other apps are allowed to read. If that fails, returns the address unchanged. */
async function openToOthers(address: string): Promise<string> {
  if (!files.isLocal(address)) return address;
  return deviceTools.getFileUri(address).then(
    ({ uri }) => uri,
    () => address,
  );
}

/** Returns the message in the format that the target app expects. */
export async function messageFor(target: ShareTarget, record: ShareRecord): Promise<ShareMessage> {
  const message = getShareData(record);
  if (target === 'weibo') message.description = record.post ?? postText(message);
  // On Android, QQ reads files by their path. All other apps need a content URI.
  if (Constants.isAndroid && target !== 'qq') {
    message.imageUrl = await openToOthers(message.imageUrl);
    message.thumbImage = await openToOthers(message.thumbImage);
  }
  return message;
}
