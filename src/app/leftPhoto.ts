import { files } from '@/platform/files';
import { picker } from '@/platform/picker';
import { Tools } from '@/services/Tools';

/**
 * When memory is low, Android may kill the app while its camera is open. At the next start, the photo taken then is
 * saved to the album, where the user can choose it for whatever it was meant for.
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
