import type { ShapeChoice } from '@/api/catalogue';

import { plainColor } from '../../controls/colorValue';
import type { Values } from '../document';

const colorOf = (value: unknown) => plainColor(String(value ?? '')) || '#ffffff';

/**
 * Returns the values that a component gets when the user chooses a picture from a list: the picture itself, and the
 * position and style of the text on it. `before` is the picture that it replaces.
 */
export function choiceValues(name: string, choice: ShapeChoice, shown: Values, before?: ShapeChoice): Values {
  const { image, vertical = '', horizontal = '', index = '', color, fontSizeScale, checkColor } = choice;
  const values: Values = { [name]: image, vertical, horizontal, index };
  for (const side of ['Left', 'Right', 'Top', 'Bottom'] as const) {
    const padding = choice[`padding${side}`];
    if (padding !== undefined) values[`textPadding${side}`] = padding;
  }
  if (color) values.color = color;
  if (fontSizeScale) values.fontSizeScale = fontSizeScale;
  // Text in the colour of its background would be invisible, so it becomes black or white. When the user chooses a
  // picture without a background, the text gets its colour back.
  const [ground, words] = (checkColor ?? before?.checkColor ?? '').split(',').map((each) => each.trim());
  if (words) {
    const own = colorOf(shown[ground]);
    const other = own === '#ffffff' ? '#000000' : '#ffffff';
    const [lost, seen] = checkColor ? [own, other] : [other, own];
    if (colorOf(shown[words]) === lost) values[words] = seen;
  }
  return values;
}
