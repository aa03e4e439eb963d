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

/** Android's album may name the sides of a turned photo the wrong way round. */
async function asSeen(image: PickedImage): Promise<PickedImage> {
  if (system.os !== 'android') return image;
  const seen = await pictures.measure(image.uri).catch(() => image);
  const isTurned = (image.width - image.height) * (seen.width - seen.height) < 0;
  return isTurned ? { ...image, width: image.height, height: image.width } : image;
}

function showPicture({ uri, width, height }: PickedImage, toolBar: ReactNode) {
  // Without a size it is measured.
  const size = system.os === 'android' ? {} : { width, height };
  Siblings.show(<ImageLightBoxNew image={{ url: uri, ...size }} enableDownload={false} toolBar={toolBar} />);
}

/** The way to a single picture: a look at it, and a confirmation. */
export function previewToConfirm(image: PickedImage, onConfirm: (seen: PickedImage) => void) {
  const seen = asSeen(image);
  showPicture(
    image,
    <PreviewBar>
      <PreviewButton title="取消" onPress={() => Siblings.destroy()} />
      <PreviewButton title="确定" onPress={() => void seen.then(onConfirm)} />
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

/** The player grows out of the tile. */
export async function playVideo(video: PickedImage, tile: View) {
  const { x, y, width, height } = await placeOf(tile);
  const playable = { ...video, uri: Images.resolveAsset(video.uri, video.filename) };
  Siblings.show(<VideoPlayer video={playable} width={width} height={height} startOffset={{ x, y }} />, {
    backgroundColor: 'transparent',
  });
}
