import type { PictureReference } from '@/models/pickedPictures';
import { picker } from '@/platform/picker';

/** A picture from the system's camera or its own chooser; null when none comes, whatever the reason. */
export async function systemPicture(source: 'camera' | 'library'): Promise<PictureReference | null> {
  const picked = await picker[source]().catch(() => null);
  return picked && { uri: picked.uri, width: picked.width, height: picked.height };
}
