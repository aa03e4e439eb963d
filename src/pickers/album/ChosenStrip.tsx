/*
 * Mirrors a Selection as a row of thumbnails with a button that shows their count. The strip keeps
 * no state of its own: removing a picture toggles it in the Selection, which notifies its
 * listeners, and the strip renders again with the new list.
 */
import { Image, StyleSheet, View } from 'react-native';

import { Strip } from '@/kit/Strip';
import { Text } from '@/kit/Text';
import { Touchable } from '@/kit/Touchable';
import { Theme } from '@/theme/Theme';
import close from '~assets/images/x_close.png';

import { type Selection, useSelectedImages } from './Selection';

interface Props {
  selection: Selection;
  /**
   * Called without the pictures, so the parent has to take them from the same Selection.
   */
  onNext: () => void;
}

/**
 * The selected pictures in the order of their selection, with a button to continue. Hidden while nothing is selected.
 */
export function ChosenStrip({ selection, onNext }: Props) {
  // Has to come before the early return, because hooks must run on every render. The subscription
  // also stays active while the strip is hidden, so the first selected picture makes it appear.
  const images = useSelectedImages(selection);
  if (images.length === 0) return null;
  return (
    <View style={styles.strip}>
      <Strip contentContainerStyle={styles.list}>
        {images.map((image) => (
          <View key={image.id}>
            <Image source={{ uri: image.thumb }} style={styles.picture} />
            <Touchable
              aria-label={`移除${image.filename}`}
              hitSlop={8}
              style={styles.remove}
              onPress={() => selection.toggle(image)}
            >
              <Image source={close} style={styles.close} />
            </Touchable>
          </View>
        ))}
      </Strip>
      <Touchable style={styles.next} onPress={onNext}>
        <Text maxScale={1} style={styles.nextText}>{`下一步(${images.length})`}</Text>
      </Touchable>
    </View>
  );
}

const styles = StyleSheet.create({
  strip: { height: 105, backgroundColor: Theme.backgroundLight },
  list: { gap: 10, paddingTop: 10, paddingLeft: 15, paddingRight: 20 },
  picture: { width: 50, height: 50, borderRadius: 5 },
  remove: { position: 'absolute', top: 2, right: 2 },
  close: { width: 15, height: 15 },
  next: {
    alignSelf: 'flex-end',
    minWidth: 90,
    height: 26,
    paddingHorizontal: 8,
    marginRight: 15,
    marginBottom: 10,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: 13,
    backgroundColor: Theme.editor.button.background,
  },
  nextText: { fontSize: 13, color: Theme.editor.button.fontColor },
});
