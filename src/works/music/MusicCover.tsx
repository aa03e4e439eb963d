import type { ReactNode } from 'react';
import { Image, StyleSheet, View } from 'react-native';

import musicCover from '~assets/images/music_cover.png';

const smallCopy = '?x-oss-process=image/resize,w_100';

/** An address that asks for a copy already takes no second question. */
const sourceOf = (icon?: string) =>
  icon && !icon.includes('x-oss-process') ? { uri: icon + smallCopy } : musicCover;

export function MusicCover({ icon, children }: { icon?: string; children?: ReactNode }) {
  return (
    <View style={styles.cover}>
      <Image source={sourceOf(icon)} style={StyleSheet.absoluteFill} />
      {children}
    </View>
  );
}

const styles = StyleSheet.create({
  cover: { width: 64, height: 64, borderRadius: 4, overflow: 'hidden' },
});
