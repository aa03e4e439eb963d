import type { PickerCallbacks, PictureReference } from '@/models/pickedPictures';
import { picker } from '@/platform/picker';
import { Navigator } from '@/services/navigation/Navigator';
import { Permissions } from '@/services/Permissions';
import { Tools } from '@/services/Tools';

import { openAlbum } from '../openAlbum';

/** Opens the album, which gives what is chosen to `_parent`. */
export function chooseFromAlbum(_parent: PickerCallbacks): Promise<void> {
  const choice = { allowMax: 9, from: 'chat' } as const;
  return openAlbum(new Navigator(), { ...choice, _parent });
}

/** Null when no photo comes, whatever the reason. Development builds run on machines without a camera. */
export async function takePhoto(): Promise<PictureReference | null> {
  try {
    if (Tools.isDebug()) return await picker.library();
    await Permissions.requestCamera();
    return await picker.camera();
  } catch {
    return null;
  }
}
