/** Finds styles that phones reject or silently ignore. */
import { StyleSheet } from 'react-native';

const { default: attributes } = jest.requireActual('react-native/Libraries/Components/View/ReactNativeStyleAttributes');

const choices: Record<string, string[]> = {
  display: ['flex', 'none', 'contents'],
  overflow: ['visible', 'hidden', 'scroll'],
  position: ['relative', 'absolute', 'static'],
};
/**
 * Covers names such as `paddingLeft` and `rowGap`. `borderRadius` is in neither this pattern nor
 * the next, so its value isn't checked.
 */
const lengths =
  /^(width|height|top|right|bottom|left|start|end|(min|max)(Width|Height)|(margin|padding)\w*|flexBasis|\w*[gG]ap)$/;
const numbers = /^(fontSize|lineHeight|letterSpacing|zIndex|flex|flexGrow|flexShrink|elevation|border\w*Width)$/;

/** Styles that only browsers support, and that phones don't need. */
const ofBrowsers = ['fieldSizing', 'visibility', 'willChange'];

function isKnown(name: string, value: any): boolean {
  if (ofBrowsers.includes(name)) return true;
  if (!(name in attributes)) return false;
  // Unset values and objects, such as arrays of transforms, pass without a look at their content.
  if (value === undefined || value === null || typeof value === 'object') return true;
  if (name in choices) return choices[name].includes(value);
  // For a width, 12, '50%' and 'auto' pass, while '12px', '12' and NaN are reported.
  if (lengths.test(name)) return typeof value === 'string' ? /^(auto|-?[\d.]+%)$/.test(value) : Number.isFinite(value);
  if (numbers.test(name)) return Number.isFinite(value);
  // `process` returns undefined for a colour it can't parse.
  return !/color$/i.test(name) || attributes[name].process(value) !== undefined;
}

/** Returns an error message for each style property that phones don't support. */
export function unknownStyles(type: string, style: any): string[] {
  // Flattening lets later styles win, so a wrong value that is overridden isn't reported. An
  // absent style yields no messages.
  const unknown = Object.entries(StyleSheet.flatten(style) ?? {}).filter(([name, value]) => !isKnown(name, value));
  return unknown.map(
    ([name, value]) => `${type} has a style that phones don't know: ${name}: ${JSON.stringify(value)}`,
  );
}
