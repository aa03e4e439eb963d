import type { ReactNode } from 'react';
import { StyleSheet, type StyleProp, type ViewStyle } from 'react-native';
import { GestureHandlerRootView } from 'react-native-gesture-handler';
import { SafeAreaView } from 'react-native-safe-area-context';

import { system } from './system';

interface Props {
  style?: StyleProp<ViewStyle>;
  children: ReactNode;
}

/** Screens leave room for the line at the foot of an iPhone themselves. */
const edges = system.os === 'android' ? (['bottom'] as const) : [];

/** Phones recognise gestures only inside this view. The app ends above Android's own bar, which lies over the window. */
export function GestureRoot({ style, children }: Props) {
  return (
    <GestureHandlerRootView style={style}>
      <SafeAreaView edges={edges} style={styles.app}>
        {children}
      </SafeAreaView>
    </GestureHandlerRootView>
  );
}

const styles = StyleSheet.create({ app: { flex: 1 } });
