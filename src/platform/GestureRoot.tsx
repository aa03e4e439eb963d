import { type ReactNode, useEffect, useState } from 'react';
import { StyleSheet, type StyleProp, View, type ViewStyle } from 'react-native';
import { GestureHandlerRootView } from 'react-native-gesture-handler';
import { SafeAreaView } from 'react-native-safe-area-context';

import { besideColumn, system } from './system';

interface Props {
  style?: StyleProp<ViewStyle>;
  children: ReactNode;
}

/** Screens leave room for the line at the foot of an iPhone themselves. */
const edges = system.os === 'android' ? (['bottom'] as const) : [];

/**
 * Phones recognise gestures only inside this view. The app ends above Android's own bar, which lies over the window, and
 * stands in the middle of a large one.
 */
export function GestureRoot({ style, children }: Props) {
  const [margin, setMargin] = useState(besideColumn);
  useEffect(() => system.onWindowSize(() => setMargin(besideColumn())), []);
  return (
    <GestureHandlerRootView style={style}>
      <SafeAreaView edges={edges} style={styles.app}>
        <View style={[styles.column, { marginHorizontal: margin }]}>{children}</View>
      </SafeAreaView>
    </GestureHandlerRootView>
  );
}

const styles = StyleSheet.create({
  app: { flex: 1 },
  column: { flex: 1, overflow: 'hidden' },
});
