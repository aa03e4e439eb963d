/*
 * Renders text at a size computed from the font size in its style and a scale. The scale is read
 * through a store subscription, so a change redraws mounted texts even though `memo` skips renders
 * with equal props.
 */
import { memo, type Ref, useSyncExternalStore } from 'react';
import { StyleSheet, Text as PlatformText, type TextProps as PlatformTextProps, type TextStyle } from 'react-native';

import { withLastLine } from '@/platform/lastLine';
import { AppStore } from '@/store/AppStore';

import { linkProps } from './tapProps';
import { effectiveScale, scaled, type ScaleLimits } from './textScale';

export interface TextProps extends PlatformTextProps, ScaleLimits {
  ref?: Ref<PlatformText>;
}

/** The text scale that the user has chosen since the app started, or 0. */
const chosenScale = () => AppStore.getState().text.fontScale;
export const useChosenScale = () => useSyncExternalStore(AppStore.subscribe, chosenScale);

/** Text whose size follows the user's text scale and the width of the screen. */
export const Text = memo(function Text({ maxScale, withoutScale, style, onPress, ...props }: TextProps) {
  // A stored 0 means that nothing was chosen, so `||` is needed here: `??` would keep the 0.
  const userScale = useChosenScale() || globalThis.fontScale || 1;
  const scale = effectiveScale(userScale, { maxScale, withoutScale });
  return (
    <PlatformText
      {...props}
      {...(onPress && linkProps(onPress))}
      style={withLastLine([style, scaledStyle(style, scale)])}
      allowFontScaling={false}
    />
  );
});

/**
 * The result is placed after the caller's style and overrides its sizes. Without a font size, the
 * line height stays unscaled too.
 */
function scaledStyle(style: PlatformTextProps['style'], scale: number): TextStyle | undefined {
  const { fontSize, lineHeight } = StyleSheet.flatten(style) ?? {};
  if (!fontSize) return undefined;
  return { fontSize: scaled(fontSize, scale), ...(lineHeight && { lineHeight: scaled(lineHeight, scale) }) };
}
