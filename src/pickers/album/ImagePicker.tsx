import type { SceneProps } from '@/kit/Base';
import type { PickerParams } from '@/models/pickedPictures';

import ImagePickerLocal from './ImagePickerLocal';
import { PickerTabs } from './PickerTabs';

declare module '@/services/navigation/routes' {
  interface Routes {
    imagePicker: PickerParams;
  }
}

/** Where the editors get a single picture. */
export default function ImagePicker(params: PickerParams & SceneProps) {
  return <PickerTabs {...params} Album={ImagePickerLocal} />;
}
