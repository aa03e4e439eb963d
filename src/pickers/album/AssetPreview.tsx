import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';

import { Text } from '@/kit/Text';
import { Touchable } from '@/kit/Touchable';
import type { PickedImage } from '@/models/pickedPictures';
import { pictures } from '@/platform/pictures';
import { placeOf } from '@/platform/placeOf';
import { system } from '@/platform/system';
import { Images } from '@/services/Images';
import { Siblings } from '@/services/Siblings';
import { Screen } from '@/theme/Screen';
import { ImageLightBoxNew } from '@/widgets/ImageLightBoxNew';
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
      <BarButton title="取消" onPress={() => Siblings.destroy()} />
      <BarButton title="确定" onPress={() => void seen.then(onConfirm)} />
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
      <BarButton title="完成" onPress={() => Siblings.destroy()} />
      <BarButton title={isSelected ? '取消选择' : '选择'} onPress={toggle} />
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

export function PreviewBar({ children }: { children: ReactNode }) {
  return <View style={styles.bar}>{children}</View>;
}

export function BarButton({ title, onPress }: { title: string; onPress: () => void }) {
  return (
    <Touchable style={styles.button} onPress={onPress}>
      <Text style={styles.text}>{title}</Text>
    </Touchable>
  );
}

const styles = StyleSheet.create({
  bar: {
    flexDirection: 'row',
    justifyContent: 'space-between',
    height: Screen.isIPhoneX ? 70 : 50,
    backgroundColor: 'rgba(25, 26, 29, 0.9)',
  },
  button: { height: 50, justifyContent: 'center', paddingHorizontal: 20 },
  text: { fontSize: 16, color: '#fffffe' },
});
