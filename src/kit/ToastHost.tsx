import { useEffect, useState, useSyncExternalStore } from 'react';
import { AccessibilityInfo, Animated, StyleSheet, View } from 'react-native';

import { system } from '@/platform/system';
import { type Banner, hideToast, type Toast, toastStore } from '@/services/toasts';
import { Screen } from '@/theme/Screen';
import { Theme } from '@/theme/Theme';

import { BannerRow } from './BannerRow';
import { Guard } from './Guard';
import { Text } from './Text';
import { Touchable } from './Touchable';
import { useKeyboardHeight } from './useKeyboardHeight';

/** Renders toasts and banners above the whole app, including its overlays. */
export function ToastHost() {
  const keyboardHeight = useKeyboardHeight();
  const toasts = useSyncExternalStore(toastStore.subscribe, toastStore.current);
  return (
    // Without `collapsable={false}`, Android creates no view for this component, and `aria-live` has no effect.
    <View style={StyleSheet.absoluteFill} pointerEvents="box-none" aria-live="polite" collapsable={false}>
      {toasts.map((toast) => (
        <Guard key={toast.id} onBreak={() => hideToast(toast.id)}>
          <ToastView {...toast} keyboardHeight={keyboardHeight} />
        </Guard>
      ))}
    </View>
  );
}

function isBanner(content: Toast['content']): content is { banner: Banner } {
  return typeof content === 'object' && content !== null && 'banner' in content;
}

/** The space in points that a message bar needs between the keyboard and a toast. */
const ABOVE_KEYBOARD = 60;

interface ViewProps extends Toast {
  keyboardHeight: number;
}

function ToastView({ id, content, words, position, bare, opacity = bare ? 1 : 0.9, keyboardHeight }: ViewProps) {
  const [fade] = useState(() => new Animated.Value(0));
  useEffect(() => {
    Animated.timing(fade, { toValue: opacity, duration: 200, useNativeDriver: true }).start();
  }, [fade, opacity]);

  const spoken = typeof content === 'string' ? content : words;
  useEffect(() => {
    // iOS doesn't support `aria-live`. VoiceOver reads the name of the pressed button first, and would skip an
    // announcement that isn't queued.
    if (spoken && system.os === 'ios' && !system.isBrowser)
      AccessibilityInfo.announceForAccessibilityWithOptions(spoken, { queue: true });
  }, [spoken]);

  const place = position < 0 ? { bottom: Math.max(-position, keyboardHeight + ABOVE_KEYBOARD) } : { top: position };
  if (bare) {
    return (
      <Animated.View style={[styles.row, place, { opacity: fade }]}>
        <Touchable accessible={false} onPress={() => hideToast(id)}>
          {isBanner(content) ? <BannerRow {...content.banner} /> : content}
        </Touchable>
      </Animated.View>
    );
  }
  return (
    <Animated.View style={[styles.row, place, { opacity: fade }]} pointerEvents="none">
      <View style={[styles.box, { maxWidth: Screen.width * 0.8 }]}>
        {typeof content === 'string' ? <Text style={styles.text}>{content}</Text> : (content as React.ReactNode)}
      </View>
    </Animated.View>
  );
}

const styles = StyleSheet.create({
  row: { position: 'absolute', left: 0, right: 0, alignItems: 'center' },
  box: {
    paddingVertical: 10,
    paddingHorizontal: 14,
    borderRadius: 8,
    backgroundColor: Theme.messageBox.inputBackground,
  },
  text: { fontSize: 13, color: Theme.common.fontColor, textAlign: 'center' },
});
