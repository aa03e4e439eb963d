/**
 * Fills the values of a component into its markup. The markup is parsed first and the values are inserted into the
 * resulting tree, so that text typed by a user is never interpreted as markup.
 */
import type { TemplateMarkup, TemplatePicture, Viewbox } from '@/api/catalogue';
import type { SentenceRecord } from '@/api/sentences';
import { system } from '@/platform/system';
import { charactersOf, withoutUnseen } from '@/services/characters';
import type { WaterMarkSettings } from '@/services/Config';
import { nameToTraditional, toTraditional } from '@/services/traditionalChinese';

import { entryOf } from '../plainRecords';
import {
  type BaseData,
  basePlaceholders,
  fontPlaceholders,
  type FontValue,
  type Placeholders,
  type Weather,
  weatherPlaceholders,
} from './baseData';
import { choosePlatform, display, hasConditions } from './conditions';
import { inJson, inStyle, type Place, textOfValue, wholeLineHeights } from './encoding';
import { myEval } from './expression';
import {
  addUserPictures,
  applyRules,
  type ComponentValues,
  type Fields,
  piecesOf,
  type Surroundings,
  valuesInUse,
} from './formatData';
import { deepest, fillPlaceholders } from './placeholders';
import { type MarkupElement, type MarkupNode, parseMarkup, textOf, writeMarkup } from './tree';

export interface MarkupOptions {
  html?: TemplateMarkup;
  /** The values that the component shows, by data entry. */
  componentData?: ComponentValues;
  /**
   * The component's data entries. `TemplateHTML` changes this record: it fills in the placeholders in defaults, and
   * adds the user's QR code and logo. Pass a copy if the definition is shared.
   */
  data?: Fields;
  baseData?: BaseData | null;
  weather?: Weather | null;
  location?: Surroundings['location'];
  watermark?: WaterMarkSettings | null;
  /** The photo, the sentence and the view box of the page that is open in an editor. */
  image?: TemplatePicture | null;
  sentence?: SentenceRecord | null;
  rootViewbox?: Viewbox | null;
  /** Returns the value of a data entry of another component, which the markup can show or test. */
  others?: (name: string, entry: string) => unknown;
  scale?: number;
}

/** Marks the line breaks in values that are rendered as `br` elements. */
const drawnBreak = '\u2028';

export class TemplateHTML {
  /** The component's values as they are rendered. */
  readonly componentData: ComponentValues;
  private readonly placeholders: Placeholders;
  private readonly fields: Fields;
  /** The names of the data entries whose values in `componentData` have been formatted, or are being formatted. */
  private readonly formatted = new Set<string>();
  private depth = 0;
  private namesWeight = false;

  constructor(private options: MarkupOptions) {
    const { componentData = {}, data = {}, baseData, weather } = options;
    addUserPictures(data);
    this.fields = data;
    this.componentData = { ...valuesInUse(componentData, options), array: {} };
    this.placeholders = {
      ...aroundPlaceholders(options, this.componentData),
      ...(baseData && basePlaceholders(baseData, weather)),
    };
    const { sentenceContent = '', sentenceAuthor = '' } = this.componentData;
    Object.assign(this.placeholders, { sentenceContent, sentenceAuthor });
    const fonts = Object.entries(data).filter(([, field]) => field.type === 'font');
    // The fonts are processed in reverse order, so that placeholders without the name of a font, such as
    // `{lineHeightScale}`, refer to the first one.
    for (const [key, field] of fonts.reverse())
      Object.assign(
        this.placeholders,
        fontPlaceholders(key, (entryOf(this.componentData, key) ?? field.default) as FontValue),
      );
    for (const key of Object.keys(data)) this.format(key);
  }

  /** Returns the markup with all values filled in, as a string. */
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

    // Only the markup's own text has to be converted to traditional characters. Values have been converted already.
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
      // Text in a `span` gets a transparent background, because on iOS it would otherwise inherit the background of the
      // box around it.
      return [name, tag === 'span' ? `background-color:transparent;${style}` : style];
    });
    return Object.fromEntries(filled);
  }

  /** Fills in a style. A font also sets its font weight, unless the markup contains `font-weight`. */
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

  /**
   * Formats the value of a data entry. If its default refers to other data entries, those are formatted first. In the
   * data entry `day`, the placeholder "{day}" means the current day.
   */
  private format(key: string) {
    const field = entryOf(this.fields, key);
    if (!field || this.formatted.has(key) || this.depth > deepest) return;
    this.formatted.add(key);
    this.depth++;
    const { componentData, placeholders } = this;
    const given = entryOf(componentData, key);
    if (given === undefined) field.default = this.fillDefault(field.default);
    const value = given === undefined ? field.default : given || '';
    const drawn = value ? applyRules(value, field, this.inFont) : value;
    componentData[key] = drawn;
    if (field.split && value) {
      const pieces = (componentData.array![key] = piecesOf(drawn, field.split));
      pieces.forEach((piece, at) => (placeholders[`${key}[${at}]`] = piece));
    } else if (field.type !== 'font' && !field.split) placeholders[key] = drawn ?? '';
    this.depth--;
  }

  /**
   * Converts a text to traditional characters if the font has no simplified ones. The user's names are recognised, and
   * the texts of seals are usually names.
   */
  private inFont = (text: string): string => {
    if (!this.componentData.isTraditionalChinese) return text;
    const names = [this.placeholders.username, this.componentData.watermarkUsername];
    return names.includes(text) || this.options.html?.includes('<yinzhang')
      ? nameToTraditional(text)
      : toTraditional(text);
  };

  /**
   * Fills in the placeholders in a default value. Not for text that a user has typed, in which braces aren't
   * placeholders.
   */
  fillDefault = (value: unknown): unknown =>
    typeof value === 'string' ? this.fillPlace(choosePlatform(value), textOfValue) : value;

  /** Returns the value of a data entry, for other components that refer to it. */
  shown = (name: string): unknown =>
    entryOf(this.fields, name)?.type === 'font' ? this.placeholders[name] : entryOf(this.componentData, name);

  /** Returns the value of a placeholder, or undefined if the placeholder is unknown. */
  private value = (placeholder: string): unknown => {
    const call = /^(compute|getFontSize|substring|contrast)\(([^]*)\)$/.exec(placeholder);
    if (call) return this.call(call[1], call[2]);
    if (placeholder.startsWith('component.')) return this.valueOfOther(placeholder) ?? '';
    const [key, piece] = placeholder.split('[');
    this.format(key);
    // A split text may have fewer parts than the markup has placeholders for them. The remaining ones are empty.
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

  /** Returns the value of a data entry, or a part of a split one, such as "text[0]". */
  private field = (name: string): unknown => {
    if (name === 'isIOS') return system.os === 'ios';
    if (name === 'isAndroid') return system.os === 'android';
    const [key, piece] = name.replace(/^componentData\.(array\.)?/, '').split(/[[\]]/);
    this.format(key);
    return piece === undefined
      ? entryOf(this.componentData, key)
      : entryOf(this.componentData.array, key)?.[Number(piece)];
  };

  /** Returns a value of another component, for a reference such as "component.Text1.color". */
  private valueOfOther(reference: string): unknown {
    const [, name, field = '', ...more] = reference.split('.');
    return more.length === 0 ? this.options.others?.(name, field) : undefined;
  }

  private scope = { field: this.field, placeholder: this.value };

  private isMet = (condition: string): boolean =>
    Boolean(condition.startsWith('component.') ? this.valueOfOther(condition) : myEval(condition, this.scope));
}

function aroundPlaceholders(
  { rootViewbox, scale, image, weather }: MarkupOptions,
  { city, city2 = city, district, location }: ComponentValues,
): Placeholders {
  return {
    ...(rootViewbox && { viewboxWidth: rootViewbox.width, viewboxHeight: rootViewbox.height }),
    ...(scale && { scale }),
    // `{city}`, `{district}` and `{location}` are empty until the place is known.
    ...{ city: city ?? '', city2: city2 ?? '', district: district ?? '', location: location ?? '' },
    ...weatherPlaceholders(weather),
    image: image?.uri ?? '',
    watermarkLogo: 'logo2',
  };
}

/** Returns the font size at which a text of this length fills the width. */
const getFontSize = (text: string, width: number) =>
  Math.ceil(width / Math.max(charactersOf(withoutUnseen(text)).length, 1));

function substring(text: string, start: number, end: number): string {
  const characters = charactersOf(withoutUnseen(text));
  const [from, to] = [start || 0, end || characters.length].map((index) => Math.max(index, 0));
  return characters.slice(Math.min(from, to), Math.max(from, to)).join('');
}

/** Returns white for black and black for white, with the same opacity. For all other colours it returns `other`. */
function contrast(color: string, other: string): string {
  const [, digits, opacity = ''] = /^#(fff|000|f{6}|0{6})(..)?$/i.exec(color) ?? [];
  return digits ? `#${digits.replace(/./g, digits.startsWith('0') ? 'f' : '0')}${opacity}` : other;
}
