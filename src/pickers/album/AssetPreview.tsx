import type { ReactNode } from 'react';
import type { View } from 'react-native';

import type { PickedImage } from '@/models/pickedPictures';
import { pictures } from '@/platform/pictures';
import { placeOf } from '@/platform/placeOf';
import { system } from '@/platform/system';
import { Images } from '@/services/Images';
import { Siblings } from '@/services/Siblings';
import { ImageLightBoxNew } from '@/widgets/ImageLightBoxNew';
import { PreviewBar, PreviewButton } from '@/widgets/PreviewBar';
import { VideoPlayer } from '@/widgets/VideoPlayer';

import type { Selection } from './Selection';

/**
 * Returns the picture with its correct size. For rotated photos, Android's album may return width and height in the
 * wrong order.
 */
async function asSeen(image: PickedImage): Promise<PickedImage> {
  if (system.os !== 'android') return image;
  const seen = await pictures.measure(image.uri).catch(() => image);
  const isTurned = (image.width - image.height) * (seen.width - seen.height) < 0;
  return isTurned ? { ...image, width: image.height, height: image.width } : image;
}

/** Returns the id of the overlay. */
function showPicture({ uri, width, height }: PickedImage, toolBar: ReactNode): number {
  // Android's album may return a wrong size. Without a size, the viewer measures the picture itself.
  const size = system.os === 'android' ? {} : { width, height };
  return Siblings.show(<ImageLightBoxNew image={{ url: uri, ...size }} enableDownload={false} toolBar={toolBar} />);
}

/** Shows a picture in full screen with a button to confirm the choice. Used when the user chooses a single picture. */
export function previewToConfirm(image: PickedImage, onConfirm: (seen: PickedImage) => void) {
  const seen = asSeen(image);
  const confirm = (chosen: PickedImage) => Siblings.close(preview) && onConfirm(chosen);
  const preview = showPicture(
    image,
    <PreviewBar>
      <PreviewButton title="取消" onPress={() => Siblings.destroy()} />
      <PreviewButton title="确定" onPress={() => void seen.then(confirm)} />
    </PreviewBar>,
  );
}

export function previewToSelect(image: PickedImage, selection: Selection) {
  const isSelected = selection.numberOf(image) > 0;
  if (selection.isFull && !isSelected) return selection.tellFull();
  const seen = asSeen(image);
  const toggle = () => {
    Siblings.destroy();
    void seen.then((chosen) => selection.toggle(chosen));
  };
  showPicture(
    image,
    <PreviewBar>
      <PreviewButton title="完成" onPress={() => Siblings.destroy()} />
      <PreviewButton title={isSelected ? '取消选择' : '选择'} onPress={toggle} />
    </PreviewBar>,
  );
}

/** Opens a video in full screen, with an animation that starts at the pressed tile. */
export async function playVideo(video: PickedImage, tile: View) {
  const { x, y, width, height } = await placeOf(tile);
  const playable = { ...video, uri: Images.resolveAsset(video.uri, video.filename) };
  Siblings.show(<VideoPlayer video={playable} width={width} height={height} startOffset={{ x, y }} />, {
    backgroundColor: 'transparent',
  });
}
