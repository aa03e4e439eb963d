import { Image, StyleSheet } from 'react-native';

import { shapeOf } from '@/kit/pictureShape';
import { Touchable } from '@/kit/Touchable';
import type { PictureSize } from '@/platform/contracts';
import { copyOf } from '@/platform/pictureCopies';
import { Screen } from '@/theme/Screen';
import { Theme } from '@/theme/Theme';

const GAP = 5;

/** The list has half a gap at its sides, as each tile has. */
const tileWidth = () => (Screen.width - 3 * GAP) / 2;

/** Of a row in a list of two columns, with the gap below it. */
export function tileHeight(size: PictureSize): number {
  const { width, height } = shapeOf(size);
  return (height / width) * tileWidth() + GAP;
}

interface Props extends PictureSize {
  address: string;
  label?: string;
  onPress: () => void;
}

/** A picture in a list of two columns. */
export function PhotoTile({ address, label, onPress, ...size }: Props) {
  return (
    <Touchable aria-label={label} style={styles.tile} onPress={onPress}>
      <Image
        source={{ uri: copyOf(address, { width: 400 }) }}
        style={[styles.picture, { width: tileWidth(), height: tileHeight(size) - GAP }]}
      />
    </Touchable>
  );
}

export const STRIP = 156;

/** A picture in a strip to scroll sideways. */
export function StripTile({ address, label, onPress, ...size }: Props) {
  const { width, height } = shapeOf(size);
  return (
    <Touchable aria-label={label} onPress={onPress}>
      <Image
        source={{ uri: copyOf(address, { height: 400 }) }}
        style={[styles.picture, { width: (width / height) * STRIP, height: STRIP }]}
      />
    </Touchable>
  );
}

const styles = StyleSheet.create({
  tile: { marginHorizontal: GAP / 2, paddingBottom: GAP },
  picture: { borderRadius: 4, backgroundColor: Theme.backgroundLight },
});
