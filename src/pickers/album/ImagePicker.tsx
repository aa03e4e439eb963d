import type { SceneProps } from '@/kit/Base';
import type { PickerParams } from '@/models/pickedPictures';

import ImagePickerLocal from './ImagePickerLocal';
import { PickerTabs } from './PickerTabs';

declare module '@/services/navigation/routes' {
  interface Routes {
    imagePicker: PickerParams;
  }
}

/** The screen on which users choose a single picture for the editors. */
export default function ImagePicker(params: PickerParams & SceneProps) {
  return <PickerTabs {...params} Album={ImagePickerLocal} />;
}
