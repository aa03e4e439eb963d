/*
 * Shows two tiles side by side, one for the album and one for the camera, and passes each tap to
 * the parent, which decides what happens next.
 */
import { StyleSheet, View } from 'react-native';

import { Icons, type IoniconName } from '@/kit/Icons';
import { Text } from '@/kit/Text';
import { Touchable } from '@/kit/Touchable';
import { Theme } from '@/theme/Theme';

interface Props {
  onAlbum: () => void;
  onCamera: () => void;
}

/** The panel with buttons for attaching pictures to a message. */
export function AttachmentPanel({ onAlbum, onCamera }: Props) {
  // The icons differ in size, but both are centred in a square of fixed size, so the labels below
  // them stay level.
  return (
    <View style={styles.row}>
      <Tile icon="ios-images" size={35} label="照片" onPress={onAlbum} />
      <Tile icon="ios-camera" size={45} label="拍照" onPress={onCamera} />
    </View>
  );
}

interface TileProps {
  icon: IoniconName;
  size: number;
  label: string;
  onPress: () => void;
}

function Tile({ icon, size, label, onPress }: TileProps) {
  return (
    <Touchable style={styles.tile} onPress={onPress}>
      <View style={styles.square}>
        <Icons.Ionicons name={icon} size={size} color="#fff" />
      </View>
      <Text style={styles.label}>{label}</Text>
    </Touchable>
  );
}

/**
 * A tile is 105 points high and its square 74. `space-between` moves the label to the lower edge,
 * so the icon, the gap and the label share a fixed height, and a larger label font has only 31
 * points.
 */
const styles = StyleSheet.create({
  row: {
    flex: 1,
    flexDirection: 'row',
    gap: 20,
    padding: 20,
    borderTopWidth: StyleSheet.hairlineWidth,
    borderColor: Theme.common.borderColor,
  },
  tile: { width: 75, height: 105, alignItems: 'center', justifyContent: 'space-between' },
  square: {
    width: 72,
    height: 74,
    borderRadius: 10,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: Theme.background,
  },
  label: { fontSize: 16, color: Theme.common.fontColor },
});
