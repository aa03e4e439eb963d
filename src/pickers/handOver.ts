import type { PhotoIdentifyParams, PickerParams, PictureReference } from '@/models/pickedPictures';
import type { DominantColors } from '@/services/Images';
import type { Navigator } from '@/services/navigation/Navigator';

export function identifyParams(image: PictureReference, dominantColors?: DominantColors): PhotoIdentifyParams {
  const picture = { ...image, dominantColors };
  return { orgImage: picture, preImage: picture, finalImage: picture, imageStyle: 0, force: true };
}

/**
 * Passes the chosen picture to the screen that opened the picker, or starts a new work with it. The picker closes in
 * both cases.
 */
export function handOverPicture(
  image: PictureReference,
  colors: DominantColors | undefined,
  { from, _parent }: PickerParams,
  navigator: Navigator,
) {
  if (_parent?.onPicture) {
    _parent.onPicture({ ...image, ...(colors && { dominantColors: colors }) }, navigator);
  } else if (from === 'template' || from === 'component-image') {
    _parent?.selectImage?.(image, colors);
    navigator.pop();
  } else {
    navigator.replace('photoIdentify', identifyParams(image, colors));
  }
}
