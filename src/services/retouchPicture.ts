import type { PictureSize } from '@/platform/contracts';

import { Navigator } from './navigation/Navigator';
import { toast } from './tools/feedback';

export type SavedPicture = PictureSize & { uri: string };

/** Opens the picture editor. Calls `onSave` only if the user saves the picture. The editor closes right after that. */
export function retouchPicture({ uri }: { uri?: string }, onSave: (picture: SavedPicture) => void): void {
  if (!uri) {
    toast('暂时无法编辑该图片');
    return;
  }
  // The URL of a smaller copy has a query. The editor needs the original picture.
  const [whole] = uri.split('?');
  new Navigator().push('retouchPicture', { uri: whole, onSave });
}
