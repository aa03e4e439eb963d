import type { SceneProps } from '@/kit/Base';
import type { PickerParams } from '@/models/pickedPictures';

import { ImagePickerNftLocal } from './ImagePickerNftLocal';
import { PickerTabs } from './PickerTabs';

/** Where the create button gets the pictures of a new work. */
export default function ImagePickerNft(params: PickerParams & SceneProps) {
  return <PickerTabs {...params} Album={ImagePickerNftLocal} />;
}
