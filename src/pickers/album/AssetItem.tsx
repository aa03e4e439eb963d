/*
 * Draws one square cell of the album grid: the thumbnail, a duration for playable items and, if
 * there is a selection, a badge. A tap on the picture goes to the parent through onPress, while a
 * tap on the badge goes straight to Selection. The number then comes back through useNumber, so a
 * tile updates by itself when its own number or availability changes.
 */
import { memo, useRef } from 'react';
import { StyleSheet, View } from 'react-native';

import { Icons } from '@/kit/Icons';
import { Text } from '@/kit/Text';
import { Touchable } from '@/kit/Touchable';
import type { PickedImage } from '@/models/pickedPictures';
import { textShadow } from '@/platform/textShadow';
import { Thumbnail } from '@/platform/Thumbnail';
import { formatDuration } from '@/services/tools/dates';
import { Screen } from '@/theme/Screen';

import { type Selection, useNumber } from './Selection';

export const GAP = 5;
/**
 * Three columns need four gaps: one to the left of each tile and one at the right edge. On a
 * screen 380 wide, a side is (380 - 4 * 5) / 3 = 120.
 */
export const tileSide = () => (Screen.width - 4 * GAP) / 3;

interface Props {
  item: PickedImage;
  /** The pictures that the user has selected. If set, each picture has a badge that selects it and shows its number. */
  selection?: Selection;
  /** Called when the user taps the picture. `tile` is the pressed view, from which the full-screen viewer opens. */
  onPress: (item: PickedImage, tile: View) => void;
}

/** A picture or video of the album as a square tile. */
export const AssetItem = memo(function AssetItem({ item, selection, onPress }: Props) {
  // Must point to a real native view, because its place on the screen may be measured. Android
  // would otherwise flatten a view that only does layout, which collapsable={false} prevents.
  const tile = useRef<View>(null);
  // Null means that the maximum is reached without this picture: the veil turns light and the
  // badge gets 0. The badge can still be tapped, and toggle then answers with a toast. Without a
  // selection, this is 0.
  const number = useNumber(item, selection);
  const side = tileSide();
  return (
    <View style={[styles.tile, { width: side, height: side }]}>
      <Touchable aria-label={item.filename} style={styles.fill} onPress={() => onPress(item, tile.current!)}>
        <View ref={tile} collapsable={false} style={styles.fill}>
          <Thumbnail uri={item.thumb} />
        </View>
        {selection && <View style={[styles.veil, number === null && styles.taken]} />}
        {item.playableDuration > 0 && (
          <View style={styles.duration}>
            <Icons.Ionicons name="ios-videocam" size={16} color="#fff" />
            <Text style={styles.durationText}>{formatDuration(item.playableDuration)}</Text>
          </View>
        )}
      </Touchable>
      {selection && <Badge item={item} number={number ?? 0} onPress={() => selection.toggle(item)} />}
    </View>
  );
});

interface BadgeProps {
  item: PickedImage;
  /**
   * 0 leaves the circle empty and the checkbox unchecked.
   */
  number: number;
  onPress: () => void;
}

/**
 * Lies beside the picture's Touchable rather than inside it, and after it, so that it's on top and
 * a tap on it doesn't also open the picture.
 */
function Badge({ item, number, onPress }: BadgeProps) {
  return (
    <Touchable
      role="checkbox"
      aria-label={`选择${item.filename}`}
      aria-checked={number > 0}
      style={styles.badge}
      onPress={onPress}
    >
      <View style={[styles.circle, number > 0 && styles.chosen]}>
        {number > 0 && (
          <Text withoutScale style={styles.number}>
            {number}
          </Text>
        )}
      </View>
    </Touchable>
  );
}

const styles = StyleSheet.create({
  tile: { marginLeft: GAP, marginTop: GAP, overflow: 'hidden', backgroundColor: '#191a1d' },
  fill: { width: '100%', height: '100%' },
  veil: { ...StyleSheet.absoluteFill, backgroundColor: 'rgba(0, 0, 0, 0.2)' },
  taken: { backgroundColor: 'rgba(255, 255, 255, 0.4)' },
  badge: { position: 'absolute', top: 0, right: 0, padding: 6 },
  circle: {
    width: 26,
    height: 26,
    borderRadius: 13,
    alignItems: 'center',
    justifyContent: 'center',
    borderWidth: 1.5,
    borderColor: '#fff',
    backgroundColor: 'rgba(0, 0, 0, 0.25)',
  },
  chosen: { borderColor: '#00cd66', backgroundColor: '#00cd66' },
  number: { fontSize: 14, fontWeight: 'bold', color: '#fff' },
  duration: { position: 'absolute', right: 6, bottom: 4, flexDirection: 'row', alignItems: 'center', gap: 4 },
  durationText: {
    fontSize: 12,
    color: '#fff',
    ...textShadow({ color: 'rgba(0, 0, 0, 0.6)', radius: 2, y: 1 }),
  },
});
