/*
 * Builds the extra menu entries of a photo: one picks another picture, the other retouches the
 * present one. Both hand their result to the canvas under the same id.
 */
import { Navigator } from '@/services/navigation/Navigator';
import { retouchPicture } from '@/services/retouchPicture';
import retouch from '~assets/images/pe_toolbar_edit_photo.png';
import replace from '~assets/images/pe_toolbar_replace.png';

import type { PictureRecord } from '../../component';
import type { MenuAction } from '../../workbench/ActionsMenu';
import type { CanvasEditor } from './CanvasEditor';

/** What can be done with a photo beside what can be done with every component. */
export function pictureActions(canvas: CanvasEditor, id: string | number): MenuAction[] {
  const component = canvas.find(id);
  // An empty list adds nothing to the menu: for an id that is no longer found, another type, or an
  // image with an elementId.
  if (component?.type !== 'image' || component.elementId) return [];
  const change = (picture: PictureRecord) => canvas.changePicture(id, picture);
  return [
    {
      label: '替换',
      picture: replace,
      // The picker gets the callback through its parameters and calls it as selectImage.
      onPress: () => new Navigator().push('imagePicker', { from: 'template', _parent: { selectImage: change } }),
    },
    { label: '修图', picture: retouch, onPress: () => retouchPicture({ uri: component.data.uri, ...component.viewbox }, change) },
  ];
}
