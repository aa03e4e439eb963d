/**
 * Documents come from other people, too. A text where a number belongs, or the other way round, ends an app on Android
 * as soon as it is drawn, and a component without data keeps the whole draft out of its box.
 */
import type { DocumentComponent } from './types';

const texts =
  /^(uri|text|(mask|background)Image|(maskR|r)esizeMode|textAlign|position|overflow|borderStyle|color|\w+Color)$/;
const numbers =
  /^(x|y|left|top|right|bottom|width|height|fontSize|lineHeight|letterSpacing|opacity|zIndex|elevation|strokeWidth|shadow(Radius|Opacity|Offset[XY])|border\w*(Width|Radius)|(margin|padding)\w*)$/;

const isRecord = (value: unknown): value is Record<string, unknown> =>
  typeof value === 'object' && value !== null && !Array.isArray(value);

const isPlain = (value: unknown) => typeof value === 'string' || typeof value === 'number';

function readValue(name: string, value: unknown): unknown {
  if (value === null) return /^(uri|text|backgroundImage)$/.test(name) ? undefined : null;
  if (texts.test(name)) return isPlain(value) ? String(value) : undefined;
  if (!numbers.test(name)) return value;
  return isPlain(value) && value !== '' && Number.isFinite(Number(value)) ? Number(value) : undefined;
}

const readValues = (values: unknown) =>
  Object.fromEntries(
    Object.entries(isRecord(values) ? values : {}).map(([name, value]) => [name, readValue(name, value)]),
  );

const optional = ['containerStyle', 'shadowStyle', 'textStyle', 'viewbox', 'position'];

/** Older documents have empty places. */
export function readableComponents(components: unknown): (DocumentComponent | null)[] {
  if (!Array.isArray(components)) return [];
  return components.map((component) => {
    if (!isRecord(component)) return null;
    const { id, type, rotate } = component;
    const parts = optional.filter((name) => name in component);
    return {
      ...component,
      id: String(id ?? type),
      ...(rotate !== undefined && { rotate: parseFloat(String(rotate)) || 0 }),
      data: readValues(component.data),
      style: readValues(component.style),
      ...Object.fromEntries(
        parts.map((name) => [name, isRecord(component[name]) ? readValues(component[name]) : undefined]),
      ),
    } as unknown as DocumentComponent;
  });
}
