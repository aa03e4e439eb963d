import type { ShapeChoice } from '@/api/catalogue';

import type { Values } from '../document';

const plainColor = (value: unknown) => String(value || '#ffffff').slice(0, 7);

/** What a picture of a list writes into a component: itself, and how a text lies on it. */
export function choiceValues(name: string, choice: ShapeChoice, shown: Values): Values {
  const { image, vertical = '', horizontal = '', index = '', color, fontSizeScale, checkColor } = choice;
  const values: Values = { [name]: image, vertical, horizontal, index };
  for (const side of ['Left', 'Right', 'Top', 'Bottom'] as const) {
    const padding = choice[`padding${side}`];
    if (padding !== undefined) values[`textPadding${side}`] = padding;
  }
  if (color) values.color = color;
  if (fontSizeScale) values.fontSizeScale = fontSizeScale;
  // What would be drawn in the colour of its ground gives way.
  const [kept, other] = (checkColor ?? '').split(',').map((each) => each.trim());
  if (other && plainColor(shown[kept]) === plainColor(shown[other])) {
    values[other] = plainColor(shown[kept]) === '#ffffff' ? '#000000' : '#ffffff';
  }
  return values;
}
