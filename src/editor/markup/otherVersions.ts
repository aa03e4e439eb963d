/**
 * Changes a draft so that other versions of the app can read it. They know fewer pictures by name and expect some
 * values in other places.
 */
import type { ComponentDefinition, EditorField } from '@/api/catalogue';
import { addressOnWeb } from '@/templates/pictures';

import type { MarkupDocument, PlacedComponent } from './document';
import { isSignature } from './elements';
import { signatureMargin } from './pageLayout';

const withList = (field: EditorField): EditorField =>
  field.list
    ? { ...field, list: field.list.map((choice) => ({ ...choice, image: addressOnWeb(choice.image) })) }
    : field;

/** Replaces the names of pictures that are bundled with this app with their URLs. */
export function withWebPictures(definition: ComponentDefinition): ComponentDefinition {
  const { html, fields, data } = definition;
  const shape = data?.backgroundImage;
  return {
    ...definition,
    html: html?.replace(/((?:src|background-image)=")([\w-]+)"/g, (_, start, name) => `${start}${addressOnWeb(name)}"`),
    fields: fields?.map(withList),
    ...(shape && {
      data: { ...data, backgroundImage: { ...shape, default: addressOnWeb(shape.default) } },
    }),
  };
}

/**
 * Adds a length to a distance from an edge, which may also be a `{compute(…)}` expression. Percentages stay unchanged.
 */
function longer(distance: string, by: number): string {
  const expression = /^\{compute\((.*)\)\}$/.exec(distance)?.[1];
  if (by === 0 || (!expression && !/^-?[\d.]+(px)?$/.test(distance))) return distance;
  const sum = `${by < 0 ? '-' : '+'}${Math.abs(by)}`;
  return expression ? `{compute(${expression}${sum})}` : String(parseFloat(distance) + by);
}

/**
 * Returns the style of an added element's box, with the final position of the element. The offset of the signature
 * isn't included, because its definition contains it.
 */
export function standingStyle(document: MarkupDocument, { name, offset }: PlacedComponent, style: string): string {
  const filled = style.replace(/\{watermark(Bottom|Right)\}/g, String(signatureMargin(document)));
  if (isSignature(name)) return filled;
  const { x, y } = offset;
  const by: Record<string, number> = { left: x, right: -x, top: y, bottom: -y };
  return filled.replace(
    /\b(left|right|top|bottom):\s*([^;]+)/g,
    (_, side, distance) => `${side}:${longer(distance, by[side])}`,
  );
}
