import type { ShapeChoice } from '@/api/catalogue';

import { plainColor } from '../../controls/colorValue';
import type { Values } from '../document';

const colorOf = (value: unknown) => plainColor(String(value ?? '')) || '#ffffff';

/** What a picture of a list writes into a component: itself, and how a text lies on it. `before`: the picture that it replaces. */
export function choiceValues(name: string, choice: ShapeChoice, shown: Values, before?: ShapeChoice): Values {
  const { image, vertical = '', horizontal = '', index = '', color, fontSizeScale, checkColor } = choice;
  const values: Values = { [name]: image, vertical, horizontal, index };
  for (const side of ['Left', 'Right', 'Top', 'Bottom'] as const) {
    const padding = choice[`padding${side}`];
    if (padding !== undefined) values[`textPadding${side}`] = padding;
  }
  if (color) values.color = color;
  if (fontSizeScale) values.fontSizeScale = fontSizeScale;
  // What would be drawn in the colour of its ground gives way, and gets that colour back where there is no ground.
  const [ground, words] = (checkColor ?? before?.checkColor ?? '').split(',').map((each) => each.trim());
  if (words) {
    const own = colorOf(shown[ground]);
    const other = own === '#ffffff' ? '#000000' : '#ffffff';
    const [lost, seen] = checkColor ? [own, other] : [other, own];
    if (colorOf(shown[words]) === lost) values[words] = seen;
  }
  return values;
}
