import { memo, useSyncExternalStore } from 'react';
import { type StyleProp, Text, type TextStyle } from 'react-native';

export interface IconProps<Name extends string = string> {
  /** A glyph of the set. */
  name: Name;
  size?: number;
  color?: string;
  style?: StyleProp<TextStyle>;
  testID?: string;
}

/** A font whose characters are pictures. */
export interface GlyphFont {
  /** Code points by glyph name. */
  glyphMap: Record<string, number | string>;
  getFontFamily(): string;
  loadFont(): Promise<void>;
}

/** In milliseconds. */
const PAUSE = 3000;

/** An icon view whose glyph table and font are fetched when the first icon of the set is drawn. */
export function iconSet<Name extends string>(fetchFont: () => Promise<{ default: GlyphFont }>) {
  let font: GlyphFont | undefined;
  let fetching: Promise<void> | undefined;
  const icons = new Set<() => void>();

  async function load() {
    const { default: fetched } = await fetchFont();
    await fetched.loadFont();
    font = fetched;
    for (const redraw of icons) redraw();
  }

  /** A set that couldn't be fetched is asked for again as long as there are icons of it. */
  function fetch() {
    fetching ??= load().catch(() => {
      fetching = undefined;
      setTimeout(() => icons.size > 0 && fetch(), PAUSE);
    });
  }

  function subscribe(redraw: () => void) {
    icons.add(redraw);
    fetch();
    return () => void icons.delete(redraw);
  }

  return memo(function Icon({ name, size = 12, color, style, testID }: IconProps<Name>) {
    const loaded = useSyncExternalStore(subscribe, () => font);
    const glyph = loaded?.glyphMap[name];
    return (
      <Text
        testID={testID}
        aria-hidden
        allowFontScaling={false}
        selectable={false}
        style={[
          { fontSize: size, color },
          style,
          loaded && { fontFamily: loaded.getFontFamily(), fontWeight: 'normal' },
        ]}
      >
        {typeof glyph === 'number' ? String.fromCodePoint(glyph) : glyph}
      </Text>
    );
  });
}
