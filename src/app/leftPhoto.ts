import { files } from '@/platform/files';
import { picker } from '@/platform/picker';
import { Tools } from '@/services/Tools';

/**
 * Phones with little memory end the app while its camera is open. Whatever the photo was taken for, the album is where
 * people can take it from now.
 */
export const keepLeftPhoto = () =>
  picker.rescue(async (photo) => {
    const { album } = await import('@/platform/album');
    try {
      await album.save(photo, 'photo');
    } catch {
      Tools.toast('有一张刚拍的照片没能存进相册，下次打开时会再试');
      return false;
    }
    void files.remove(photo).catch(() => undefined);
    Tools.toast(`刚才拍的照片已经保存到${album.savedTo}`);
    return true;
  });
