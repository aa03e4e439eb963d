import { files } from '@/platform/files';
import { picker } from '@/platform/picker';
import { Tools } from '@/services/Tools';

/**
 * Phones with little memory end the app while its camera is open. Whatever the photo was taken for, the album is where
 * people can take it from now.
 */
export async function keepLeftPhoto(): Promise<void> {
  const photo = await picker.takeLeftBehind();
  if (!photo) return;
  const { album } = await import('@/platform/album');
  try {
    await album.save(photo, 'photo');
    void files.remove(photo).catch(() => undefined);
    Tools.toast(`刚才拍的照片已经保存到${album.savedTo}`);
  } catch {
    Tools.toast('刚才拍的照片没有保存成功，请重拍一张');
  }
}
