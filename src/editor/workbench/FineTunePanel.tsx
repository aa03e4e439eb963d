/*
 * Draws a pad of arrows whose presses go straight to `bench.nudge`, between a header without a
 * close button and a footer that closes the panel.
 */
import { Pressable, StyleSheet, View } from 'react-native';

import { Icons, type IoniconName } from '@/kit/Icons';
import { tapProps } from '@/kit/tapProps';

import { useBench } from './bench';
import { PanelFooter } from './PanelFooter';
import { SheetHeader } from './SheetHeader';

/** Four arrows that move the selected component by single pixels. */
export function FineTunePanel() {
  const bench = useBench();
  // `x` grows to the right and `y` downwards, so the upper arrow passes `y: -1`.
  const arrow = (label: string, name: IoniconName, x: number, y: number) => (
    // Each press counts, however long it lasts. `Touchable` ignores presses of more than 400 ms.
    <Pressable role="button" aria-label={label} style={styles.arrow} {...tapProps(() => bench.nudge({ x, y }), true)}>
      <Icons.Ionicons name={name} size={30} color="#fff" />
    </Pressable>
  );
  // The footer is 50 points high, so `bottom={-50}` puts it directly below the panel.
  return (
    <View>
      <SheetHeader hideRightIcon />
      <View style={styles.arrows}>
        {arrow('向上', 'md-arrow-up', 0, -1)}
        <View style={styles.row}>
          {arrow('向左', 'md-arrow-back', -1, 0)}
          {arrow('向右', 'md-arrow-forward', 1, 0)}
        </View>
        {arrow('向下', 'md-arrow-down', 0, 1)}
      </View>
      <PanelFooter subject="微调" bottom={-50} />
    </View>
  );
}

/**
 * Three rows of 50 points fill the height of 150; the middle row keeps 140 - 2 * 50 = 40 points
 * between its arrows.
 */
const styles = StyleSheet.create({
  arrows: { height: 150, alignItems: 'center', justifyContent: 'space-between' },
  row: { width: 140, flexDirection: 'row', justifyContent: 'space-between' },
  arrow: { width: 50, height: 50, alignItems: 'center', justifyContent: 'center' },
});
