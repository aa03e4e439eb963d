/*
 * Draws a small menu below a corner of the selected component, with an arrow that points up to
 * that corner. The layer, fine-tuning and duplicating actions go to the callbacks in `position`,
 * while the two photo actions hide the editor through a global event and pass `onChangeImage` on,
 * so that the new picture comes back by that callback. The first render happens before the menu's
 * width is known; `onLayout` then reports it, and a second render centres the menu.
 */
import { useState } from 'react';
import { Image, type ImageSourcePropType, StyleSheet, View } from 'react-native';

import { Icons } from '@/kit/Icons';
import { Text } from '@/kit/Text';
import { Touchable } from '@/kit/Touchable';
import { Navigator } from '@/services/navigation/Navigator';
import { Screen } from '@/theme/Screen';
import copy from '~assets/images/pe_toolbar_copy.png';
import retouch from '~assets/images/pe_toolbar_edit_photo.png';
import fineTune from '~assets/images/pe_toolbar_fine_tune.png';
import layerDown from '~assets/images/pe_toolbar_layer_down.png';
import layerUp from '~assets/images/pe_toolbar_layer_up.png';
import replace from '~assets/images/pe_toolbar_replace.png';

import type { PositionReport } from '../../component';
import type { Point } from '../../layout/rotation';

interface Props {
  position: PositionReport;
  /** The handle that it hangs from. */
  corner: Point;
  /**
   * Called by a tap outside the menu, and before replacing, retouching or fine-tuning. Moving a
   * layer and duplicating don't call it here.
   */
  onHide: () => void;
}

/** What else can be done with the selected component. */
export function ActionsMenu({ position, corner, onHide }: Props) {
  // Zero until the first layout. Until then the menu's left edge, not its middle, is at the
  // corner. Setting the same width again changes nothing, so `onLayout` can't cause a loop of
  // renders.
  const [width, setWidth] = useState(0);
  const place = menuPlace(corner, width, Screen.width);
  const { component, onChangeImage } = position;
  // An image with an `elementId` doesn't count as a photo, so it gets neither of the two photo
  // actions.
  const isPhoto = component.type === 'image' && !component.elementId;

  function changeImage() {
    onHide();
    EventEmitter.emit('pe-hide-editor');
    // The image picker receives the callback through this object's `selectImage`, since this menu
    // is already hidden when a picture is chosen.
    const _parent = { selectImage: onChangeImage };
    new Navigator().push('imagePicker', { from: 'template', _parent });
  }

  function editImage() {
    onHide();
    EventEmitter.emit('pe-hide-editor');
    EventEmitter.emit('pe-edit-image', { uri: component.data.uri, ...component.viewbox }, onChangeImage);
  }

  function showFineTune() {
    onHide();
    position.onShowFineTune();
  }

  // Later siblings lie above earlier ones, so the area that closes the menu comes first and
  // doesn't take taps from the items. The arrow ignores touches, so a tap on it reaches that area
  // and closes the menu, too.
  return (
    <>
      <Touchable accessible={false} style={styles.outside} onPress={onHide} />
      <View pointerEvents="none" style={[styles.arrow, { top: place.arrowTop, left: place.arrowLeft }]}>
        <Icons.Ionicons name="md-arrow-dropup" size={30} color={ground} />
      </View>
      <View
        style={[styles.menu, { top: place.top, left: place.left }]}
        onLayout={({ nativeEvent }) => setWidth(nativeEvent.layout.width)}
      >
        <Item label="上移" picture={layerUp} onPress={position.onMoveLayerUp} />
        <Item label="下移" picture={layerDown} onPress={position.onMoveLayerDown} />
        <Item label="微调" picture={fineTune} onPress={showFineTune} />
        {isPhoto && <Item label="替换" picture={replace} onPress={changeImage} />}
        {isPhoto && <Item label="修图" picture={retouch} onPress={editImage} />}
        <Item label="复制" picture={copy} onPress={position.onDuplicate} />
      </View>
    </>
  );
}

interface ItemProps {
  label: string;
  picture: ImageSourcePropType;
  onPress: () => void;
}

const Item = ({ label, picture, onPress }: ItemProps) => (
  <Touchable style={styles.item} onPress={onPress}>
    <Image source={picture} style={styles.picture} />
    <Text maxScale={1} style={styles.label}>
      {label}
    </Text>
  </Touchable>
);

/**
 * Shared by the arrow and the menu, so that they look like one shape. It must be defined before
 * `styles`, which reads it while the module loads.
 */
const ground = '#1c1c1c';

/** Where the menu below a corner lies, and the arrow that points to it: within the screen's width. */
function menuPlace(corner: Point, menuWidth: number, screenWidth: number) {
  // With six items the menu is 6 × 45 + 2 × 15 = 300 wide. On a screen of 375, a corner at x = 200
  // would put its left edge at 50, but the limit 375 - 300 - 35 makes it 40, while the arrow stays
  // at 192. The minimum of 5 is applied last, so it wins if a menu is too wide for both limits.
  return {
    top: corner.y + 23,
    left: Math.max(Math.min(corner.x - menuWidth / 2, screenWidth - menuWidth - 35), 5),
    arrowTop: corner.y + 6,
    arrowLeft: Math.min(Math.max(corner.x - 8, 10), screenWidth - 60),
  };
}

const styles = StyleSheet.create({
  outside: { position: 'absolute', left: 0, top: 0, width: '100%', height: '100%' },
  arrow: { position: 'absolute' },
  menu: {
    position: 'absolute',
    flexDirection: 'row',
    borderRadius: 8,
    paddingVertical: 8,
    paddingHorizontal: 15,
    backgroundColor: ground,
  },
  item: { width: 45, alignItems: 'center' },
  picture: { width: 18, height: 18 },
  label: { marginTop: 7.5, fontSize: 11, color: '#919191' },
});
