import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';

import { Text } from '@/kit/Text';
import { Touchable } from '@/kit/Touchable';
import { Colors } from '@/theme/Colors';
import { Screen } from '@/theme/Screen';
import { Theme } from '@/theme/Theme';

interface Props {
  order: number;
  /** Called with the index of the tapped order, even if it is already selected. The list is then loaded again. */
  onChoose: (order: number) => void;
  /** Whether the bar is pinned below the navigation bar. */
  isPinned?: boolean;
  /** Content at the right end of the bar. The tabs are then aligned to the left. */
  children?: ReactNode;
}

/** Tabs to sort works or texts by popularity or by date. */
export const OrderBar = ({ order, onChoose, isPinned, children }: Props) => (
  <View role="tablist" style={[styles.row, isPinned && styles.pinned, children !== undefined && styles.left]}>
    {['最热', '最新'].map((title, index) => {
      const isActive = index === order;
      return (
        <Touchable key={title} role="tab" aria-selected={isActive} style={styles.tab} onPress={() => onChoose(index)}>
          <Text maxScale={1.1} style={isActive ? styles.activeText : styles.text}>
            {title}
          </Text>
          <View style={[styles.line, isActive && styles.activeLine]} />
        </Touchable>
      );
    })}
    {children}
  </View>
);

const styles = StyleSheet.create({
  row: {
    width: Screen.width,
    height: 44,
    flexDirection: 'row',
    justifyContent: 'center',
    borderBottomWidth: 1,
    borderBottomColor: Theme.common.borderColor,
    backgroundColor: Theme.backgroundLight,
  },
  pinned: { position: 'absolute', top: Screen.navBarHeight, left: 0 },
  left: { justifyContent: 'flex-start' },
  tab: { height: 43, alignItems: 'center', justifyContent: 'flex-end', paddingHorizontal: 20 },
  text: { fontSize: 16, color: Colors.grey },
  activeText: { fontSize: 18, fontWeight: 'bold', color: Theme.common.fontColor },
  line: { width: 30, height: 3, marginTop: 6, borderRadius: 4 },
  activeLine: { backgroundColor: Colors.goldenYellow },
});
