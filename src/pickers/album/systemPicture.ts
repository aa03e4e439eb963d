import type { PictureReference } from '@/models/pickedPictures';
import { picker } from '@/platform/picker';
import { Permissions } from '@/services/Permissions';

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
