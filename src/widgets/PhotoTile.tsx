import { StyleSheet } from 'react-native';

import { shapeOf } from '@/kit/pictureShape';
import { Touchable } from '@/kit/Touchable';
import type { PictureSize } from '@/platform/contracts';
import { copyOf } from '@/platform/pictureCopies';
import { RetriedImage } from '@/platform/RetriedImage';
import { Screen } from '@/theme/Screen';
import { Theme } from '@/theme/Theme';

const GAP = 5;

/**
 * The width of a picture in a two-column list. Half a gap is left at both edges of the list and on both sides of each
 * tile.
 */
const tileWidth = () => (Screen.width - 3 * GAP) / 2;

/** Returns the height of a tile in a two-column list, including the gap below it, in points. */
export function tileHeight(size: PictureSize): number {
  const { width, height } = shapeOf(size);
  return (height / width) * tileWidth() + GAP;
}

interface Props extends PictureSize {
  address: string;
  label?: string;
  /** Called with the address of the smaller copy that the tile shows. */
  onPress: (shownCopy: string) => void;
}

/** A picture in a two-column list. */
export function PhotoTile({ address, label, onPress, ...size }: Props) {
  const uri = copyOf(address, { width: 400 });
  return (
    <Touchable aria-label={label} style={styles.tile} onPress={() => onPress(uri)}>
      <RetriedImage source={{ uri }} style={[styles.picture, { width: tileWidth(), height: tileHeight(size) - GAP }]} />
    </Touchable>
  );
}

export const STRIP = 156;

/** A picture in a horizontal strip. */
export function StripTile({ address, label, onPress, ...size }: Props) {
  const { width, height } = shapeOf(size);
  const uri = copyOf(address, { height: 400 });
  return (
    <Touchable aria-label={label} onPress={() => onPress(uri)}>
      <RetriedImage source={{ uri }} style={[styles.picture, { width: (width / height) * STRIP, height: STRIP }]} />
    </Touchable>
  );
}

const styles = StyleSheet.create({
  tile: { marginHorizontal: GAP / 2, paddingBottom: GAP },
  picture: { borderRadius: 4, backgroundColor: Theme.backgroundLight },
});
