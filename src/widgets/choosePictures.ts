import { OptionSheet } from '@/kit/OptionSheet';
import type { PickerParams, PictureReference } from '@/models/pickedPictures';
import { picker } from '@/platform/picker';
import type { Navigator } from '@/services/navigation/Navigator';
import { isAllowed, Permissions } from '@/services/Permissions';
import { Tools } from '@/services/Tools';

/** Opens the app's album screen, in which the user selects pictures. */
export async function openAlbum(navigator: Navigator, params: PickerParams): Promise<void> {
  if (await isAllowed(Permissions.requestPhotos())) navigator.push('imagePickerLocal', { multiple: true, ...params });
}

/**
 * Lets the user take a photo or select a picture with the system's own screens. Resolves with null if the user cancels,
 * denies permission, or has seen an error message.
 */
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

/** Lets the user take or select a picture and crop it to a square, for a profile picture or a cover. */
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
