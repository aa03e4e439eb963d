import { type ReactNode, useEffect, useState } from 'react';
import { StyleSheet, type StyleProp, View, type ViewStyle } from 'react-native';
import { GestureHandlerRootView } from 'react-native-gesture-handler';
import { SafeAreaView } from 'react-native-safe-area-context';

import { besideColumn, system } from './system';

interface Props {
  style?: StyleProp<ViewStyle>;
  children: ReactNode;
}

/** On iPhones the screens themselves leave space for the home indicator. */
const edges = system.os === 'android' ? (['bottom'] as const) : [];

/**
 * The root view of the app. React Native Gesture Handler recognises gestures only inside it. The app ends above
 * Android's navigation bar, which overlaps the window, and is centred in large windows.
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
