/** Saves published pictures to the device's photo album. */
import type { WorksImage } from '@/api/works';
import { uniqueName } from '@/platform/fileNames';
import { files } from '@/platform/files';
import { system } from '@/platform/system';
import { Constants } from '@/services/Constants';
import { Images } from '@/services/Images';
import { toastUnkept } from '@/services/storageFull';
import { Tools } from '@/services/Tools';

/** Saves a picture to the album. If this fails, shows an error and resolves with false. */
export async function saveToCameraRoll(uri: string): Promise<boolean> {
  try {
    await Images.saveToCameraRoll(uri);
    return true;
  } catch (failure) {
    const place = system.os === 'android' ? '请在权限提示里' : '请在系统设置里';
    toastUnkept(failure, `保存图片到相册失败了，${place}允许Quillet访问相册`);
    return false;
  }
}

/** Returns the file extension in a picture's URL, or "jpg" if the URL has none. */
const endingOf = (address: string) =>
  /\.(jpg|jpeg|png|gif|webp)$/i.exec(address.replace(/[?#].*/, ''))?.[1].toLowerCase() ?? 'jpg';

async function saveRemote(address: string): Promise<boolean> {
  const file = `${Constants.cachePath}/nft-${uniqueName()}.${endingOf(address)}`;
  try {
    await files.download(address, file).done;
    await Images.saveToCameraRoll(file);
    return true;
  } catch {
    return false;
  } finally {
    files.remove(file).catch(() => undefined);
  }
}

/**
 * Downloads the pictures from the server, which has recorded their origin, and saves them to the album. Skips those
 * that can't be downloaded.
 */
export async function downloadNft(images: WorksImage[]): Promise<void> {
  let saved = 0;
  for (const { image } of images) if (await saveRemote(image)) saved++;
  if (saved > 0) Tools.toast('已保存到相册');
}
