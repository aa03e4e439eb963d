/** Receives pictures from web pages, as base64 or as URLs, and returns pictures to them. */
import { album } from '@/platform/album';
import { isClimbing } from '@/platform/fileNames';
import { files } from '@/platform/files';
import { picker } from '@/platform/picker';
import { pictures } from '@/platform/pictures';
import { Constants } from '@/services/Constants';
import { Permissions } from '@/services/Permissions';
import { Tools } from '@/services/Tools';

const formats = ['jpg', 'jpeg', 'png', 'gif', 'webp'];

let lastFile = 0;

/**
 * Returns the path of a new file. The app chooses the name, the page only the extension, and only that of a picture
 * format.
 */
function newFile(format: unknown = 'jpg') {
  lastFile = Math.max(lastFile + 1, Date.now());
  return `${Constants.cachePath}/${lastFile}.${formats.includes(String(format)) ? format : 'jpg'}`;
}

export async function keepContent(base64: string, format?: unknown): Promise<string> {
  const path = newFile(format);
  await files.makeFolder(Constants.cachePath);
  await files.writeBase64(path, base64.replace(/^data:.*?base64,/, ''));
  return path;
}

/**
 * Returns the address if it is a web URL or a file in the app's cache folder, otherwise undefined. Web pages can't
 * access any other file.
 */
export function pictureOf(address: unknown): string | undefined {
  if (typeof address !== 'string') return undefined;
  if (/^https?:\/\//i.test(address)) return address;
  const path = address.replace(/^file:\/\//, '');
  const isOurs = path.startsWith(`${Constants.cachePath.replace(/^file:\/\//, '')}/`) && !isClimbing(path);
  return isOurs ? address : undefined;
}

async function fetchPicture(address: string): Promise<string> {
  if (!/^https?:/i.test(address)) return address;
  const path = newFile();
  await files.makeFolder(Constants.cachePath);
  const { status } = await files.download(address, path).done;
  if (status !== 200) throw new Error(`HTTP status ${status}`);
  return path;
}

export async function savePicture({ base64, image, format }: { base64?: unknown; image?: unknown; format?: unknown }) {
  const address = pictureOf(image);
  if (typeof base64 !== 'string' && !address) return;
  try {
    const path = typeof base64 === 'string' ? await keepContent(base64, format) : await fetchPicture(address!);
    await album.save(path, 'photo');
    Tools.toast(`图片已经保存到${album.savedTo}`);
  } catch {
    Tools.toast('保存图片出错了，请重试');
  }
}

const largestSide = 1920;

/**
 * Lets the user take or choose a picture, and returns it in the format that web pages expect. Returns undefined if the
 * user cancels.
 */
export async function pickPicture(source: 'camera' | 'library') {
  await (source === 'camera' ? Permissions.requestCamera() : Permissions.requestPhotos());
  const picked = await picker[source]();
  if (!picked) return undefined;
  try {
    const { uri, width, height } = await pictures.resize(picked.uri, { maxSide: largestSide, quality: 90 });
    return {
      type: 'on-image-selected',
      base64: await files.readBase64(uri),
      fileType: 'image/jpeg',
      width,
      height,
      fileSize: await files.size(uri),
    };
  } catch {
    Tools.toast('图片文件错误，请重新选择');
    return undefined;
  }
}
