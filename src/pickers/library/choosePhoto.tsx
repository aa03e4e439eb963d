/** Handles taps on a photo in the library. */
import type { LibraryPhoto } from '@/api/photos';
import type { PickerParams } from '@/models/pickedPictures';
import { Images } from '@/services/Images';
import type { Navigator } from '@/services/navigation/Navigator';
import { Siblings } from '@/services/Siblings';
import { ImageLightBoxNew } from '@/widgets/ImageLightBoxNew';
import { PreviewButton, PreviewBar } from '@/widgets/PreviewBar';

import { handOverPicture } from '../handOver';
import { recentPhotos } from './recentPhotos';

export interface PhotoTarget extends Pick<PickerParams, '_parent'> {
  /**
   * "explore": a tap opens the page of the photo. With any other value, the photo is passed to the screen that opened
   * the library.
   */
  from?: PickerParams['from'] | 'explore';
  /** Whether a tap opens the page of the photo, even if `from` isn't "explore". */
  photoLibraryMode?: boolean;
}

export function choosePhoto(
  photo: LibraryPhoto,
  { from, photoLibraryMode, _parent }: PhotoTarget,
  navigator: Navigator,
) {
  if (from === 'explore' || photoLibraryMode) return navigator.push('photoDetail', { image: photo });
  const { image: url, width, height } = photo;
  const confirm = async () => {
    recentPhotos.add(photo).catch(() => undefined);
    const colors = await Images.getAllSwatchesFromUrl(photo.imageThumb);
    if (Siblings.close(preview)) handOverPicture({ uri: url, width, height }, colors, { from, _parent }, navigator);
  };
  const preview = Siblings.show(
    <ImageLightBoxNew
      image={{ url, width, height }}
      thumbImage={{ url: photo.imageThumb }}
      enableDownload={false}
      toolBar={
        <PreviewBar>
          <PreviewButton title="取消" onPress={() => Siblings.destroy()} />
          <PreviewButton title="确定" onPress={confirm} />
        </PreviewBar>
      }
    />,
  );
}
