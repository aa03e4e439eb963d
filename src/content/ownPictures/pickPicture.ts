import type { PictureReference } from '@/models/pickedPictures';
import type { Navigator } from '@/services/navigation/Navigator';

/** Has the user choose a picture, and the part of it to keep. `onPicture` leads on from there. */
export function pickPicture(navigator: Navigator, onPicture: (picture: PictureReference, editor: Navigator) => void): void {
  const frame = (image: PictureReference, picker: Navigator) => picker.replace('imageEditor', { image, _parent: { onPicture } });
  navigator.push('imagePicker', { _parent: { onPicture: frame } });
}
