import type { SceneProps } from '@/kit/Base';
import type { PickerParams } from '@/models/pickedPictures';

import { ImagePickerNftLocal } from './ImagePickerNftLocal';
import { PickerTabs } from './PickerTabs';

declare module '@/services/navigation/routes' {
  interface Routes {
    imagePickerNft: PickerParams;
  }
}

/** Where the create button gets the pictures of a new work. */
export default function ImagePickerNft(params: PickerParams & SceneProps) {
  return <PickerTabs {...params} Album={ImagePickerNftLocal} />;
}
