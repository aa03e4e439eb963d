/*
 * Lays a spinner in a dark box over its parent, with the progress text below it if there is any.
 */
import { ActivityIndicator, StyleSheet, View } from 'react-native';

import { Text } from '@/kit/Text';
import { Screen } from '@/theme/Screen';

/** Covers the editor while its pictures are taken. */
export function SavingOverlay({ progress }: { progress: string }) {
  return (
    <View style={styles.layer}>
      <View style={styles.box} aria-label="正在生成图片">
        <ActivityIndicator size="large" color="#fffffe" />
        {progress && <Text style={styles.progress}>{progress}</Text>}
      </View>
    </View>
  );
}

/**
 * The layer leaves a strip as high as the navigation bar uncovered at the top. Its bottom padding
 * of 100 lifts the box 50 above the centre. Digits of equal width keep the text from shifting
 * while it counts.
 */
const styles = StyleSheet.create({
  layer: {
    position: 'absolute',
    left: 0,
    right: 0,
    top: Screen.navBarHeight,
    bottom: 0,
    alignItems: 'center',
    justifyContent: 'center',
    paddingBottom: 100,
  },
  box: {
    width: 150,
    height: 150,
    borderRadius: 8,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: '#00000090',
  },
  progress: { marginTop: 14, fontSize: 14, color: '#fffffe', fontVariant: ['tabular-nums'] },
});
