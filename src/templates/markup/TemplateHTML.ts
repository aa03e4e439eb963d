/**
 * Fills a component's data into its markup. The markup is read first and the values are put into the
 * finished tree, so whatever a user has typed stays the text or the attribute that it is.
 */
import type { TemplateMarkup, TemplatePicture, Viewbox } from '@/api/catalogue';
import type { SentenceRecord } from '@/api/sentences';
import { system } from '@/platform/system';
import { charactersOf } from '@/services/characters';
import type { WaterMarkSettings } from '@/services/Config';
import { toTraditional } from '@/services/traditionalChinese';

import { entryOf } from '../plainRecords';
import {
  type BaseData,
  basePlaceholders,
  fontPlaceholders,
  type FontValue,
  type Placeholders,
  replaceBaseData,
  type Weather,
  weatherPlaceholders,
} from './baseData';
import { choosePlatform, display, hasConditions } from './conditions';
import { inJson, inStyle, type Place, textOfValue, wholeLineHeights } from './encoding';
import { myEval } from './expression';
import { type ComponentValues, type Fields, formatData, type Surroundings, valuesInUse } from './formatData';
import { fillPlaceholders } from './placeholders';
import { type MarkupElement, type MarkupNode, parseMarkup, textOf, writeMarkup } from './tree';

export interface MarkupOptions {
  html?: TemplateMarkup;
  /** The component's own values. */
  componentData?: ComponentValues;
  /** Its data entries. Their defaults may change: see `formatData`. */
  data?: Fields;
  baseData?: BaseData | null;
  weather?: Weather | null;
  location?: Surroundings['location'];
  watermark?: WaterMarkSettings | null;
  /** What the editor works with. */
  image?: TemplatePicture | null;
  sentence?: SentenceRecord | null;
  rootViewbox?: Viewbox | null;
  /** What other components are drawn from, by name: this one may show or test it. */
  others?: (name: string) => ComponentValues | undefined;
  scale?: number;
}

/** Line breaks in values that are to be drawn as such, until they are elements. */
const drawnBreak = '\u2028';

export class TemplateHTML {
  /** The values as they are drawn. */
  readonly componentData: ComponentValues;
  private readonly placeholders: Placeholders;
  private readonly fields: Fields;
  private namesWeight = false;

  constructor(private options: MarkupOptions) {
    const { componentData = {}, data = {}, baseData, weather } = options;
    const base = baseData ? basePlaceholders(baseData, weather) : {};
    this.fields = data;
    const given = valuesInUse(componentData, options);
    this.componentData = formatData(given, data, base);
    this.placeholders = { ...aroundPlaceholders(options), ...base };
    this.addFields(given);
  }

  /** The filled markup as text. */
  parse(): string {
    return writeMarkup(this.expand());
  }

  expand(): MarkupNode[] {
    const html = choosePlatform(this.options.html ?? '');
    const hasBlocks = hasConditions(html);
    this.namesWeight = html.includes('font-weight');
    const nodes = parseMarkup(hasBlocks ? display(html, this.isMet) : html);
    return nodes.flatMap((node) => this.fillNode(node, hasBlocks));
  }

  // ------------------------------------------------------------ the tree

  private fillNode(node: MarkupNode, hasBlocks: boolean): MarkupNode[] {
    if (typeof node === 'string') return this.fillText(node);
    const { if: condition, ...attributes } = node.attributes;
    const isConditional = hasBlocks && condition !== undefined && (node.tag === 'div' || node.tag === 'span');
    if (isConditional && !this.isMet(condition)) return [];

    // Values are in the characters of the font already.
    const isTraditional = node.tag === 'vertical' && this.componentData.isTraditionalChinese;
    const written = node.children.map((child) =>
      isTraditional && typeof child === 'string' ? toTraditional(child) : child,
    );
    const children = written.flatMap((child) => this.fillNode(child, hasBlocks));
    return [
      {
        tag: node.tag,
        attributes: this.fillAttributes(node.tag, isConditional ? attributes : node.attributes),
        children: node.tag === 'vertical' ? [textOf(children)] : children,
      },
    ];
  }

  private fillText(text: string): MarkupNode[] {
    const filled = fillPlaceholders(text, (name) => {
      const value = this.value(name);
      if (value === undefined) return undefined;
      return entryOf(this.fields, name)?.nl2br ? textOfValue(value).replaceAll('\n', drawnBreak) : textOfValue(value);
    });
    const breakLine: MarkupElement = { tag: 'br', attributes: {}, children: [] };
    return filled.split(drawnBreak).flatMap((line, at) => (at === 0 ? [line] : [breakLine, line]));
  }

  private fillAttributes(tag: string, attributes: Record<string, string>): Record<string, string> {
    const filled = Object.entries(attributes).map(([name, text]) => {
      if (name !== 'style' && name !== 'font-style') {
        return [name, this.fillPlace(text, /^\s*\{\s*"/.test(text) ? inJson : textOfValue)];
      }
      const style = wholeLineHeights(this.fillStyle(text));
      // Texts on iOS would take the ground of the box around them.
      return [name, tag === 'span' ? `background-color:transparent;${style}` : style];
    });
    return Object.fromEntries(filled);
  }

  /** A font brings its weight along, unless the markup gives one. */
  private fillStyle(text: string): string {
    const plain = text.replaceAll("'{font}'", '{font}');
    const isComplete = this.namesWeight || !('fontWeight' in this.placeholders);
    return this.fillPlace(
      isComplete ? plain : plain.replaceAll('{font}', '{font}; font-weight: {fontWeight}'),
      inStyle,
    );
  }

  private fillPlace(text: string, encode: Place): string {
    return fillPlaceholders(text, (name, before) => {
      const value = this.value(name);
      return value === undefined ? undefined : encode(value, before);
    });
  }

  // ------------------------------------------------------------ values

  /** Later entries first: a default may name those that come after it. */
  private addFields(given: ComponentValues) {
    const { placeholders, componentData } = this;
    const { sentenceContent = '', sentenceAuthor = '' } = componentData;
    if (this.fields.sentenceContent || this.fields.sentenceAuthor) {
      Object.assign(placeholders, { sentenceContent, sentenceAuthor });
    }
    for (const [key, field] of Object.entries(this.fields).reverse()) {
      const value = componentData[key];
      if (field.type === 'font') {
        Object.assign(placeholders, fontPlaceholders(key, value as FontValue));
      } else if (field.split) {
        componentData.array?.[key]?.forEach((piece, at) => (placeholders[`${key}[${at}]`] = piece));
      } else if (typeof value === 'string' && given[key] === undefined) {
        placeholders[key] = replaceBaseData(value, placeholders);
      } else {
        placeholders[key] = value ?? '';
      }
    }
  }

  /** Undefined for a placeholder that nobody knows. */
  private value = (placeholder: string): unknown => {
    const call = /^(compute|getFontSize|substring|contrast)\(([^]*)\)$/.exec(placeholder);
    if (call) return this.call(call[1], call[2]);
    if (placeholder.startsWith('component.')) return this.valueOfOther(placeholder) ?? '';
    const [key, piece] = placeholder.split('[');
    // A text may have fewer pieces than the markup has places for.
    const isPiece = piece !== undefined && entryOf(this.fields, key)?.split;
    return entryOf(this.placeholders, placeholder) ?? (isPiece ? '' : undefined);
  };

  private call(name: string, text: string): unknown {
    if (name === 'compute') return myEval(text, this.scope) || 0;
    const [first, second = '', third = ''] = text.split(',').map((part) => this.fillPlace(part.trim(), textOfValue));
    if (name === 'contrast') return contrast(first, second);
    const value = textOfValue(this.field(first));
    return name === 'getFontSize'
      ? getFontSize(value, parseInt(second))
      : substring(value, parseInt(second), parseInt(third));
  }

  /** A data entry, or a piece of one that is split: "text[0]". */
  private field = (name: string): unknown => {
    if (name === 'isIOS') return system.os === 'ios';
    if (name === 'isAndroid') return system.os === 'android';
    const [key, piece] = name.replace(/^componentData\.(array\.)?/, '').split(/[[\]]/);
    return piece === undefined
      ? entryOf(this.componentData, key)
      : entryOf(this.componentData.array, key)?.[Number(piece)];
  };

  /** What another component is drawn from: "component.Text1.color". */
  private valueOfOther(reference: string): unknown {
    const [, name, field = '', ...more] = reference.split('.');
    return more.length === 0 ? entryOf(this.options.others?.(name), field) : undefined;
  }

  private scope = { field: this.field, placeholder: this.value };

  private isMet = (condition: string): boolean =>
    Boolean(condition.startsWith('component.') ? this.valueOfOther(condition) : myEval(condition, this.scope));
}

function aroundPlaceholders({ rootViewbox, scale, image, weather, location }: MarkupOptions): Placeholders {
  const { city = '', district = '', location: address = '' } = location ?? {};
  return {
    ...(rootViewbox && { viewboxWidth: rootViewbox.width, viewboxHeight: rootViewbox.height }),
    ...(scale && { scale }),
    ...(location && { city, city2: city, district, location: address }),
    ...weatherPlaceholders(weather),
    image: image?.uri ?? '',
    watermarkLogo: 'logo2',
  };
}

/** The size at which a text of this length fills a width. */
const getFontSize = (text: string, width: number) => Math.ceil(width / Math.max(text.length, 1));

function substring(text: string, start: number, end: number): string {
  const characters = charactersOf(text);
  const [from, to] = [start || 0, end || characters.length].map((place) => Math.max(place, 0));
  return characters.slice(Math.min(from, to), Math.max(from, to)).join('');
}

/** Black on white and white on black, as opaque as that is; another colour on everything else. */
function contrast(color: string, other: string): string {
  const [, digits, opacity = ''] = /^#(fff|000|f{6}|0{6})(..)?$/i.exec(color) ?? [];
  return digits ? `#${digits.replace(/./g, digits.startsWith('0') ? 'f' : '0')}${opacity}` : other;
}
