/*
 * Draws a row of actions under a selection handle, with an arrow pointing at the handle and a
 * layer behind it that closes the menu when tapped. Layer moves, fine-tuning and copying go
 * directly to the bench, while the actions from the props run through perform. The menu has to be
 * laid out once before it can be centred, as its width depends on the items shown.
 */
import { useState } from 'react';
import { Image, type ImageSourcePropType, StyleSheet, View } from 'react-native';

import { Icons } from '@/kit/Icons';
import { Text } from '@/kit/Text';
import { Touchable, type TouchableProps } from '@/kit/Touchable';
import { Screen } from '@/theme/Screen';
import copy from '~assets/images/pe_toolbar_copy.png';
import fineTune from '~assets/images/pe_toolbar_fine_tune.png';
import layerDown from '~assets/images/pe_toolbar_layer_down.png';
import layerUp from '~assets/images/pe_toolbar_layer_up.png';

import type { Point } from '../layout/rotation';
import { useBench } from './bench';
import { FineTunePanel } from './FineTunePanel';
import type { ComponentId } from './Workbench';

export interface MenuAction {
  label: string;
  picture: ImageSourcePropType;
  onPress: () => void;
}

interface Props {
  /** The id of the selected component. */
  id: ComponentId;
  /**
   * Labels must differ, because they also serve as React keys.
   */
  actions?: MenuAction[];
  /** The position of the selection handle below which the menu opens. */
  corner: Point;
  onHide: () => void;
}

/** The menu with further actions for the selected component, such as changing its layer or copying it. */
export function ActionsMenu({ id, actions = [], corner, onHide }: Props) {
  const bench = useBench();
  // Zero until the first layout: the menu then starts at the handle and moves to its centred place
  // once onLayout reports the width.
  const [width, setWidth] = useState(0);
  const place = menuPlace(corner, width, Screen.width);

  function showFineTune() {
    onHide();
    bench.openPanel({ draw: () => <FineTunePanel />, offset: 65 });
    // The box is in document pixels and keepInSight gets points, hence the division by the
    // density: at a density of 4, a y of 200 becomes 50.
    const { box } = bench.state;
    if (box) bench.keepInSight({ offsetY: box.y / bench.density(), height: box.height / bench.density() });
  }

  /** Closes the menu and the open panel first, because these actions open other screens or panels. */
  function perform(onPress: () => void) {
    onHide();
    bench.closePanel();
    onPress();
  }

  // The outer layer comes first so that the menu is drawn above it and receives its own taps.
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
        <Item everyTap label="上移" picture={layerUp} onPress={() => bench.moveLayer(id, 1)} />
        <Item everyTap label="下移" picture={layerDown} onPress={() => bench.moveLayer(id, -1)} />
        {bench.canMove(id) && <Item label="微调" picture={fineTune} onPress={showFineTune} />}
        {actions.map(({ onPress, ...action }) => (
          <Item key={action.label} {...action} onPress={() => perform(onPress)} />
        ))}
        {bench.canCopy(id) && <Item label="复制" picture={copy} onPress={() => bench.duplicate(id)} />}
      </View>
    </>
  );
}

const Item = ({ label, picture, onPress, everyTap }: MenuAction & Pick<TouchableProps, 'everyTap'>) => (
  <Touchable everyTap={everyTap} style={styles.item} onPress={onPress}>
    <Image source={picture} style={styles.picture} />
    <Text maxScale={1} style={styles.label}>
      {label}
    </Text>
  </Touchable>
);

const ground = '#1c1c1c';

/** Returns the positions of the menu below a selection handle and of its arrow, within the width of the screen. */
function menuPlace(corner: Point, menuWidth: number, screenWidth: number) {
  // On a screen 375 wide, a menu 200 wide at corner x 350 would start at 250 but is held at 375 -
  // 200 - 35 = 140, while its arrow stops at 315. At corner x 20 it would start at -80 and is
  // moved to 5. The lower limit of 5 is applied last, so it wins when the menu is too wide for
  // both.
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
  item: { minWidth: 45, alignItems: 'center' },
  picture: { width: 18, height: 18 },
  label: { marginTop: 7.5, fontSize: 11, color: '#919191' },
});
