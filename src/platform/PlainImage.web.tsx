import type { CSSProperties } from 'react';
import { StyleSheet, View, type ViewStyle } from 'react-native';

import type { PlainImageProps } from './PlainImage.types';

/**
 * Uses an `img` element, because the `Image` of react-native-web measures itself, and the browser has to lay out the
 * whole page for each measurement.
 */
export function PlainImage({ source, fit = 'contain', tintColor, style }: PlainImageProps) {
  // For pictures bundled with the app, the bundler provides the address as a string.
  const address = typeof source === 'string' ? source : (source as { uri?: string }).uri;
  const mask = `url("${address}") center / ${fit} no-repeat`;
  return (
    <View style={[styles.frame, style as ViewStyle]}>
      {tintColor ? (
        <div style={{ ...filling, backgroundColor: tintColor, WebkitMask: mask, mask }} />
      ) : (
        <img src={address} alt="" draggable={false} style={{ ...filling, objectFit: fit }} />
      )}
    </View>
  );
}

const filling: CSSProperties = { position: 'absolute', width: '100%', height: '100%' };

const styles = StyleSheet.create({ frame: { overflow: 'hidden' } });
