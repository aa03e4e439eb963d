import { OptionSheet } from '@/kit/OptionSheet';
import type { PickerParams, PictureReference } from '@/models/pickedPictures';
import { picker } from '@/platform/picker';
import type { Navigator } from '@/services/navigation/Navigator';
import { isAllowed, Permissions } from '@/services/Permissions';
import { Tools } from '@/services/Tools';

/** Lets the user choose from the album. */
export async function openAlbum(navigator: Navigator, params: PickerParams): Promise<void> {
  if (await isAllowed(Permissions.requestPhotos())) navigator.push('imagePickerLocal', { multiple: true, ...params });
}

/** A picture from the system's camera or its own chooser; null when none comes, and the user knows why. */
export async function systemPicture(source: 'camera' | 'library'): Promise<PictureReference | null> {
  if (source === 'camera' && !(await isAllowed(Permissions.requestCamera()))) return null;
  try {
    const picked = await picker[source]();
    return picked && { uri: picked.uri, width: picked.width, height: picked.height };
  } catch {
    Tools.toast('没有取到图片，请重试');
    return null;
  }
}

/** For a face or a cover: lets the user take or choose a picture, and the square of it that is wanted. */
export async function chooseSquare(navigator: Navigator, setImage: (square: PictureReference) => void): Promise<void> {
  const choose = async (source: 'camera' | 'library') => {
    const image = await systemPicture(source);
    if (!image) return;
    navigator.push('imageEditor', {
      image,
      _parent: { setImage },
      resizeMode: 'cover',
      resizeSize: 1024,
      picType: 'JPEG',
    });
  };
  if (!(await isAllowed(Permissions.requestPhotos()))) return;
  OptionSheet.show([
    { subject: '拍照', onPress: () => void choose('camera') },
    { subject: '从相册中选取', onPress: () => void choose('library') },
  ]);
}
