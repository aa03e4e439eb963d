import type { PictureSize } from '@/platform/contracts';

import { Navigator } from './navigation/Navigator';
import { toast } from './tools/feedback';

export type SavedPicture = PictureSize & { uri: string };

/**
 * Opens the picture editor. Only the caller hears of the result, and only when the user saves one; the
 * editor closes right after it.
 */
export function retouchPicture({ uri }: { uri?: string }, onSave: (picture: SavedPicture) => void): void {
  if (!uri) {
    toast('暂时无法编辑该图片');
    return;
  }
  // Addresses of smaller copies end in a query; the editor wants the picture itself.
  const [whole] = uri.split('?');
  new Navigator().push('retouchPicture', { uri: whole, onSave }, true);
}
