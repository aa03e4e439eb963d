import type { ShareMessage, ShareTarget } from '@/platform/contracts';
import { deployment } from '@/platform/deployment';
import { files } from '@/platform/files';
import { Constants } from '@/services/Constants';
import { deviceTools } from '@/services/tools/device';

/** What a screen gives the share panel. Pictures are files or web addresses. */
export interface ShareRecord {
  /** A card that opens a web page, or a picture. */
  type: 'news' | 'picture';
  title: string;
  /** Also the text of a post on Weibo. */
  description?: string;
  /** The whole text of a post on Weibo, in place of the description and the link. */
  post?: string;
  /** The picture itself when absent. */
  thumb?: string;
  /** A picture share must have it. */
  image?: string;
  /** The page of a card. */
  url?: string;
  /** Where the record may go; everywhere when absent or empty. */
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

/** A post on Weibo is one text, with the link at its end. */
function postText({ description, webpageUrl }: ShareMessage): string {
  const text = description || '来自Quillet的图片分享';
  return webpageUrl ? `${text} 点我查看 >> ${webpageUrl}` : text;
}

/** An address that cannot be opened to others goes out as it is. */
async function openToOthers(address: string): Promise<string> {
  if (!files.isLocal(address)) return address;
  return deviceTools.getFileUri(address).then(
    ({ uri }) => uri,
    () => address,
  );
}

/** The message as the app that is to take it wants it. */
export async function messageFor(target: ShareTarget, record: ShareRecord): Promise<ShareMessage> {
  const message = getShareData(record);
  if (target === 'weibo') message.description = record.post ?? postText(message);
  // QQ reads the files by their paths.
  if (Constants.isAndroid && target !== 'qq') {
    message.imageUrl = await openToOthers(message.imageUrl);
    message.thumbImage = await openToOthers(message.thumbImage);
  }
  return message;
}
