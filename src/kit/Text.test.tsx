/*
 * Checks the rendered font size and line height for combinations of the user's text scale, the
 * screen's size scale and a text's own limits.
 */
import { act, render, screen } from '@testing-library/react-native';
import { StyleSheet } from 'react-native';

import { AppStore } from '@/store/AppStore';
import { Screen } from '@/theme/Screen';

import { Text } from './Text';
import type { ScaleLimits } from './textScale';

const sizes = () => {
  const { fontSize, lineHeight } = StyleSheet.flatten(screen.getByText('诗').props.style);
  // Lines are a thousandth of a point lower on iPhones.
  return [fontSize, lineHeight && Math.round(lineHeight * 100) / 100];
};

beforeEach(() => {
  Screen.sizeScale = 414 / 375;
  globalThis.fontScale = 1.1;
  // With 0 in the store, texts fall back to the global scale of 1.1.
  AppStore.dispatch({ type: 'setFontScale', fontScale: 0 });
});

// For example, 14 × 1.1 × 1.104 is about 17.002, which rounds up to 18. With `maxScale`, 1.25 is
// cut to 1.15, and 20 × 1.15 × 1.104 is about 25.4, which becomes 26.
it.each<[string, ScaleLimits, number[], number[]]>([
  ['applies', {}, [18, 25], [20, 28]],
  ['limits', { maxScale: 1.15 }, [18, 25], [18, 26]],
  ['ignores', { withoutScale: true }, [14, 20], [14, 20]],
])("%s the user's text scale", (_, limits, before, after) => {
  render(
    <Text style={{ fontSize: 14, lineHeight: 20 }} {...limits}>
      诗
    </Text>,
  );
  expect(sizes()).toEqual(before);
  act(() => void AppStore.dispatch({ type: 'setFontScale', fontScale: 1.25 }));
  expect(sizes()).toEqual(after);
});

it('ignores text without a font size, and rounds up only fractions of a point', () => {
  Screen.sizeScale = 1;
  const { rerender } = render(<Text>诗</Text>);
  expect(sizes()).toEqual([undefined, undefined]);
  rerender(<Text style={{ fontSize: 10 }}>诗</Text>);
  // In floating-point arithmetic 10 × 1.1 is slightly more than 11, which must not become 12.
  expect(sizes()).toEqual([11, undefined]);
});
