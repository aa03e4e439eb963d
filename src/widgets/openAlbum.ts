import type { PickerParams } from '@/models/pickedPictures';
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
