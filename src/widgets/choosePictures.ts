import type { PickerParams, PictureReference } from '@/models/pickedPictures';
import { picker } from '@/platform/picker';
import type { Navigator } from '@/services/navigation/Navigator';
import { Permissions } from '@/services/Permissions';

/** Lets the user choose from the album. The permission service tells of a refusal. */
export async function openAlbum(navigator: Navigator, params: PickerParams): Promise<void> {
  try {
    await Permissions.requestPhotos();
  } catch {
    return;
  }
  navigator.push('imagePickerLocal', { multiple: true, ...params });
}

/** A picture from the system's camera or its own chooser; null when none comes, whatever the reason. */
export async function systemPicture(source: 'camera' | 'library'): Promise<PictureReference | null> {
  try {
    if (source === 'camera') await Permissions.requestCamera();
    const picked = await picker[source]();
    return picked && { uri: picked.uri, width: picked.width, height: picked.height };
  } catch {
    return null;
  }
}
