import { memo, useSyncExternalStore } from 'react';
import { type StyleProp, Text, type TextStyle } from 'react-native';

export interface IconProps<Name extends string = string> {
  /** The name of a glyph in the icon set. */
  name: Name;
  size?: number;
  color?: string;
  style?: StyleProp<TextStyle>;
  testID?: string;
}

/** A font whose characters are icons. */
export interface GlyphFont {
  /** The character code of each glyph, by the name of the glyph. */
  glyphMap: Record<string, number | string>;
  getFontFamily(): string;
  loadFont(): Promise<void>;
}

/** The delay before a failed download of an icon set is retried, in milliseconds. */
const PAUSE = 3000;

/** Creates the icon component of a set. The set's glyph table and font are loaded when its first icon is rendered. */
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

  /** Loads the icon set. After a failure, it retries as long as icons of the set are mounted. */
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
