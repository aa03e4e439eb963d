import { Image, StyleSheet, View } from 'react-native';

import { Text } from '@/kit/Text';
import { Touchable } from '@/kit/Touchable';
import type { PublishItem } from '@/templates/draftRecords';
import { Colors } from '@/theme/Colors';
import { Screen } from '@/theme/Screen';
import { SortableGrid } from '@/widgets/sortable/SortableGrid';
import close from '~assets/images/x_close.png';
import closeHighlight from '~assets/images/x_close_highlight.png';

interface Props {
  images: PublishItem[];
  /** The URIs of the highlighted pictures. */
  marked: string[];
  onAdd: () => void;
  onRemove: (image: PublishItem) => void;
  onDragStart: () => void;
  onDragRelease: (images: PublishItem[]) => void;
}

export const mostPictures = 12;

const columns = 4;
const side = (Screen.width - 60) / columns;
const margin = 5;

/** The pictures to publish, in their order. The author can sort, remove and add pictures. */
export function PictureGrid({ images, marked, onAdd, onRemove, onDragStart, onDragRelease }: Props) {
  const renderImage = (image: PublishItem, index: number) => {
    const isMarked = marked.includes(image.uri);
    return (
      <>
        <Image
          source={{ uri: image.uri }}
          aria-label={`第${index + 1}张图片`}
          style={[styles.picture, isMarked && styles.marked]}
        />
        <Touchable
          style={styles.close}
          hitSlop={10}
          aria-label={`移除第${index + 1}张`}
          onPress={() => onRemove(image)}
        >
          <Image source={isMarked ? closeHighlight : close} style={styles.closePicture} />
        </Touchable>
      </>
    );
  };
  return (
    <View style={styles.grid}>
      <SortableGrid
        items={images}
        keyOf={({ uri }) => uri}
        columns={columns}
        side={side + 2 * margin}
        renderItem={renderImage}
        footer={images.length < mostPictures && !globalThis.isAppPro && <AddCell onPress={onAdd} />}
        onDragStart={onDragStart}
        onDragRelease={onDragRelease}
      />
    </View>
  );
}

const AddCell = ({ onPress }: { onPress: () => void }) => (
  <Touchable style={[styles.picture, styles.add]} aria-label="添加图片" onPress={onPress}>
    <Text withoutScale style={styles.plus}>
      +
    </Text>
  </Touchable>
);

const styles = StyleSheet.create({
  grid: { marginHorizontal: 10, marginBottom: 10 },
  picture: { width: side, height: side, margin, borderRadius: 10 },
  marked: { borderWidth: 2, borderColor: Colors.goldenYellow },
  close: { position: 'absolute', top: 0, right: 0 },
  closePicture: { width: 20, height: 20 },
  add: { alignItems: 'center', justifyContent: 'center', borderWidth: 1, borderColor: '#6B6B6B' },
  plus: { fontSize: 30, lineHeight: 34, color: '#6B6B6B' },
});
