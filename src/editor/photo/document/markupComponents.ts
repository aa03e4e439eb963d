/** Converts single markup elements to components. */
import type { ComponentDefinition, ShapeChoice } from '@/api/catalogue';
import { type MarkupElement, textOf } from '@/templates/markup/tree';

import type { BoxStyle, Size } from '../../component';
import { createArtText, type ArtTextRecord, type ArtTextStyle } from '../kinds/artText/record';
import { createImage, type ImageRecord } from '../kinds/image/record';

/**
 * The size goes into both `viewbox` and `style`, so the two agree at first. The markup's tint only
 * decides whether the picture can be coloured. The colour itself is not taken over: a colourable
 * picture starts out white.
 */
export function pictureComponent(
  { attributes }: MarkupElement,
  definition: ComponentDefinition,
  elementId: number | undefined,
  candidates: ShapeChoice[],
): ImageRecord {
  const size = sizeOf(attributes, definition);
  const tint = attributes['tint-color'];
  // `{color}` is a placeholder that wasn't replaced, because the definition has no colour.
  const canChangeColor = tint !== undefined && tint !== '{color}';
  return createImage({
    elementId,
    name: definition.name,
    uri: attributes.src,
    maskImage: attributes['mask-image'],
    maskStyle: attributes['mask-style'],
    resizeMode: attributes['resize-mode'] || 'cover',
    viewbox: size,
    style: { ...size, ...(canChangeColor && { tintColor: '#ffffff' }) },
    canChangeColor,
    candidates,
    disableShadow: true,
  });
}

/**
 * A viewbox in the definition wins over the attributes of the element, which count only without
 * one.
 */
function sizeOf(attributes: Record<string, string>, { viewbox, data }: ComponentDefinition): Size {
  // Some templates specify the width and height as strings.
  if (viewbox) return { width: Number(viewbox.width), height: Number(viewbox.height) };
  // Because of `||`, a side that is missing, unreadable or zero moves on to the next source:
  // '120px' gives 120, '0' gives the default of the definition, and without a default the side is
  // 100.
  const side = (name: 'width' | 'height') => parseInt(attributes[name]) || Number(data?.[name]?.default) || 100;
  return { width: side('width'), height: side('height') };
}

export function textComponent({ attributes, children }: MarkupElement): ArtTextRecord {
  // Missing and unreadable numbers become 0, which `artText` later drops, so the value of a new
  // text stays in place.
  const number = (name: string) => parseFloat(attributes[name]) || 0;
  const { color, align } = attributes;
  const upright = attributes['vertical-align'];
  const [fontSize, width, padding] = [number('font-size'), number('width'), number('padding')];
  // A width counts only for centred text. Otherwise `width` becomes `false` below and is dropped
  // like a missing value.
  const isCentred = width > 0 && align === 'center';

  // Line height and letter spacing are stored as factors of the font size, plus 1. With a font
  // size of 20, a line height of 10 gives 10 / 20 + 1 = 1.5, and one of 4 gives 1.2, which is
  // raised to 1.4. The leading `fontSize &&` avoids a division by zero.
  return artText(
    textOf(children),
    {
      color,
      fontSize,
      textAlign: upright ? `vertical-${upright}` : align,
      width: isCentred && width,
      lineHeight: fontSize && number('line-height') && Math.max(number('line-height') / fontSize + 1, 1.4),
      letterSpacing: fontSize && number('letter-spacing') && number('letter-spacing') / fontSize + 1,
    },
    { ...(isCentred && { width, alignItems: 'center', justifyContent: 'center' }), ...(padding && { padding }) },
  );
}

export function spanComponent({ attributes, children }: MarkupElement): ArtTextRecord {
  const css = parseCss(attributes.style);
  // Without a font size, `parseFloat` gets the string 'undefined' and returns NaN, which `artText`
  // drops.
  return artText(textOf(children), {
    color: css.color,
    fontSize: parseFloat(String(css['font-size'])),
    textAlign: css['text-align'],
  });
}

/** Creates a text. Values that the markup doesn't specify are those of a new text. */
function artText(
  text: string,
  style: Partial<Record<keyof ArtTextStyle, unknown>>,
  containerStyle: BoxStyle = {},
): ArtTextRecord {
  const component = createArtText();
  // Falsy values must go before the spread below, since an `undefined` in `given` would overwrite
  // the default of the same name.
  const given = Object.fromEntries(Object.entries(style).filter(([, value]) => value));
  return { ...component, data: { ...component.data, text }, style: { ...component.style, ...given }, containerStyle };
}

/**
 * Parses the declarations of a style attribute. Plain numbers and pixels become numbers; everything else stays a
 * string.
 */
export function parseCss(text = ''): Record<string, string | number> {
  // 'color: red; font-size: 12px;' gives { color: 'red', 'font-size': 12 }. The empty part after
  // the last semicolon has no second half and is left out, as is a declaration whose value
  // contains a colon.
  const pairs = text.split(';').map((declaration) => declaration.split(':').map((part) => part.trim()));
  return Object.fromEntries(
    pairs.filter((pair) => pair.length === 2 && pair[0]).map(([name, value]) => [name, read(value)]),
  );
}

function read(value: string): string | number {
  const plain = value.replace('px', '').trim();
  // A sign isn't matched, so '-2px' becomes the string '-2'. '1.2.3' passes the pattern but isn't
  // a number, so it stays a string, too.
  return /^[\d.]+$/.test(plain) && !isNaN(Number(plain)) ? Number(plain) : plain;
}
