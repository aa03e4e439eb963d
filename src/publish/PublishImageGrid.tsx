import { Image, StyleSheet, View } from 'react-native';

import { Icons } from '@/kit/Icons';
import { useNavigator } from '@/kit/screenHooks';
import { Touchable } from '@/kit/Touchable';
import type { PickedImage } from '@/models/pickedPictures';
import { Siblings } from '@/services/Siblings';
import type { PublishItem } from '@/templates/draftRecords';
import { Colors } from '@/theme/Colors';
import { Screen } from '@/theme/Screen';
import { Theme } from '@/theme/Theme';
import { openAlbum } from '@/widgets/choosePictures';
import { ImageLightBoxNew } from '@/widgets/ImageLightBoxNew';
import { SortableGrid } from '@/widgets/sortable/SortableGrid';

import { mostPictures } from './PictureGrid';

interface Props {
  /** The pictures in the order in which they are published. */
  images: PublishItem[];
  onChange: (images: PublishItem[]) => void;
  /** Called when the author starts and stops dragging a picture. */
  onDrag: (isDragging: boolean) => void;
  onVideosSelected: (videos: PickedImage[]) => void;
}

const columns = 3;
const margin = 5;
const padding = 10;
const side = Math.min((Screen.width - 2 * margin) / columns - 2 * padding, 105);

/**
 * The pictures of a work in large cells. The last cell adds a video, which is then published instead of the pictures.
 */
export function PublishImageGrid({ images, onChange, onDrag, onVideosSelected }: Props) {
  const navigator = useNavigator();
  const addVideo = () =>
    openAlbum(navigator, { allowMax: 1, assetType: 'Videos', _parent: { onImagesSelected: onVideosSelected } });
  const show = (index: number) =>
    Siblings.show(<ImageLightBoxNew images={images} index={index} enableDownload={false} />);

  const renderImage = (image: PublishItem, index: number) => (
    <>
      <Touchable style={styles.cell} aria-label={`第${index + 1}张图片`} onPress={() => show(index)}>
        <Image source={{ uri: image.uri }} style={styles.picture} />
      </Touchable>
      <Touchable
        style={styles.remove}
        hitSlop={10}
        aria-label={`移除第${index + 1}张`}
        onPress={() => onChange(images.filter((each) => each !== image))}
      >
        <Icons.Ionicons name="md-close" size={16} color="#fff" />
      </Touchable>
    </>
  );
  const addCell = images.length < mostPictures && !globalThis.isAppPro && (
    <Touchable style={styles.add} aria-label="添加视频" onPress={addVideo}>
      <Icons.Ionicons name="md-add" size={62} color={Colors.grey} />
    </Touchable>
  );
  return (
    <View style={styles.grid}>
      <SortableGrid
        items={images}
        keyOf={({ uri }) => uri}
        columns={columns}
        side={side + 2 * padding}
        renderItem={renderImage}
        footer={addCell}
        onDragStart={() => onDrag(true)}
        onDragRelease={(moved) => {
          onDrag(false);
          onChange(moved);
        }}
      />
    </View>
  );
}

const styles = StyleSheet.create({
  grid: { marginHorizontal: margin, marginTop: 30, marginBottom: 16 },
  cell: { padding },
  picture: { width: side, height: side },
  remove: {
    position: 'absolute',
    top: 0,
    right: 0,
    width: 20,
    height: 20,
    borderRadius: 10,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: Colors.darkGrey,
  },
  add: {
    width: side,
    height: side,
    margin: padding,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: Theme.backgroundLight,
  },
});
