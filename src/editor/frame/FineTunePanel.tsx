/*
 * Turns presses on four arrows, laid out as a cross, into one-pixel steps handed to `onFineTune`.
 * The panel keeps no state and never learns where the component stands, so adding the step to the
 * current position is left to the caller.
 */
import { StyleSheet, View } from 'react-native';

import { Icons, type IoniconName } from '@/kit/Icons';
import { Touchable } from '@/kit/Touchable';

import { PanelFooter } from '../controls/PanelFooter';
import { SheetHeader } from '../controls/SheetHeader';

/** How far a press moves the component, in pixels of the picture. */
export type Nudge = { top: number } | { left: number };

interface Props {
  onFineTune: (nudge: Nudge) => void;
}

/** Four arrows that move the selected component by single pixels. */
export function FineTunePanel({ onFineTune }: Props) {
  // Each nudge names one axis and leaves the other out rather than setting it to 0. `top` grows
  // downwards, so up is `{ top: -1 }` and down is `{ top: 1 }`; three presses to the right send `{
  // left: 1 }` three times.
  const arrow = (label: string, name: IoniconName, nudge: Nudge) => (
    <Touchable aria-label={label} style={styles.arrow} onPress={() => onFineTune(nudge)}>
      <Icons.Ionicons name={name} size={30} color="#fff" />
    </Touchable>
  );
  return (
    <View>
      <SheetHeader hideRightIcon />
      <View style={styles.arrows}>
        {arrow('向上', 'md-arrow-up', { top: -1 })}
        <View style={styles.row}>
          {arrow('向左', 'md-arrow-back', { left: -1 })}
          {arrow('向右', 'md-arrow-forward', { left: 1 })}
        </View>
        {arrow('向下', 'md-arrow-down', { top: 1 })}
      </View>
      <PanelFooter subject="微调" bottom={-50} />
    </View>
  );
}

const styles = StyleSheet.create({
  arrows: { height: 150, alignItems: 'center', justifyContent: 'space-between' },
  row: { width: 140, flexDirection: 'row', justifyContent: 'space-between' },
  arrow: { width: 50, height: 50, alignItems: 'center', justifyContent: 'center' },
});
