/**
 * The building blocks of markup templates: a page, boxes at their positions, and their content. One unit is three
 * pixels of the finished picture.
 */
import type { ComponentDefinition, DataField, EditorField, TemplateBody } from '@/api/catalogue';

export interface MarkupDesign {
  name: string;
  /** The section and the search terms, separated by spaces. The first one is the section. */
  tags: string;
  /** The file of a sample photo, which is replaced by the user's own photo. */
  photo: string;
  content: TemplateBody;
}

/**
 * The keys of the app's own fonts: the system font, two in running script, one in cursive script and one in seal
 * script.
 */
type Font = 'default' | 'Shouji' | 'Shufa' | 'Zhushi' | 'Zhuanti' | object;

/** A narrow Latin font. */
export const narrow = { id: 100000, name: 'Oswald', family: 'Oswald', isLocal: true, lineHeightScale: 1.2, fontWeight: 'normal' };
export const thin = { id: 98, name: '思源黑体 普通', family: 'Heiti SC', isLocal: true, lineHeightScale: 1.2, fontWeight: 'normal' };

interface Look {
  size: number;
  color: string;
  font?: Font;
  align?: 'left' | 'center' | 'right';
  /** The position of the text if it lies on a photo that fills the page: left, top, width, height. */
  onPhoto?: [number, number, number, number];
  /** The gap between lines or columns, and the spacing between characters. */
  gap?: number;
  spacing?: number;
}

interface Words extends Look {
  text: string;
  /** The width of the text, or the height of a column. */
  width: number;
  isColumn?: boolean;
  takes?: DataField['dataType'];
  /** The maximum size of all lines or columns together. */
  room?: number;
  /** How many lines of the given size there is space for. Only for short texts, such as titles. */
  lines?: number;
}

const spacing = (name: string, subject: string): EditorField => ({ type: 'align-space', name, subject, min: 0, max: 60 });

export function words({ text, size, color, font = thin, align = 'left', gap = 6, spacing: between = 1, width, isColumn, takes, room, lines, onPhoto }: Words): ComponentDefinition {
  const isPoem = takes === 'sentence-content';
  const [left, top, wide, high] = onPhoto ?? [];
  return {
    data: {
      font: { default: font, type: 'font' },
      size: { default: size, type: 'size' },
      color: { default: color, type: 'color', ...(onPhoto && { onPhoto: { x: left!, y: top!, width: wide!, height: high! } }) },
      align: { default: align, type: 'align' },
      width: { default: width, type: 'int' },
      lineHeight: { default: gap, type: 'int' },
      letterSpacing: { default: between, type: 'int' },
      text: { default: text, type: 'string', nl2br: !isColumn, dataType: takes, room, lines },
    },
    fields: [
      { type: 'font', name: 'font', subject: '选择字体' },
      { type: 'size', name: 'size', subject: '文字大小', min: 6, max: 120 },
      { type: 'size', name: 'width', subject: isColumn ? '文本框高度' : '文本框宽度', min: 20, max: 500 },
      { type: 'color', name: 'color', subject: '文字颜色', opacity: 255 },
      ...(isColumn ? [] : [{ type: 'align', name: 'align', subject: '对齐方式', vertical: false } as const]),
      spacing('lineHeight', '行间距'),
      spacing('letterSpacing', '字间距'),
      { type: isPoem ? 'textarea' : 'text', name: 'text', subject: '文本内容', subType: takes },
    ],
    html: isColumn
      ? `<touchable><vertical style="height:{width}" direction="right" font-style="font-family:{font};font-size:{size};color:{color};line-height:{compute({lineHeight}/2)};line-height-scale:{compute(1.12+{letterSpacing}/{size})}">{text}</vertical></touchable>`
      : `<touchable><div style="width:{width}"><span style="font-family:{font};font-size:{size};color:{color};text-align:{align};letter-spacing:{letterSpacing};line-height:{compute(({size}+{lineHeight})*{lineHeightScale})}">{text}</span></div></touchable>`,
  };
}

/** The verse, and below it the name of its author. */
export const poem = (look: Look & { width: number; room: number; isColumn?: boolean }) =>
  words({ text: '山光悦鸟性，\n潭影空人心。', ...look, takes: 'sentence-content' });
export const author = (look: Look & { width: number; isColumn?: boolean }) => words({ text: '常建', ...look, takes: 'sentence-source' });

export const photo = (width: number, height: number, radius = 0): ComponentDefinition => ({
  type: 'image',
  html: `<touchable><img src="{image}" width="${width}" height="${height}" border-radius="${radius}" resize-mode="cover"></touchable>`,
});

export const seal = (text: string, color = '#b83a2b', index = 0): ComponentDefinition => ({
  type: 'yinzhang',
  viewbox: { width: 100, height: 100 },
  data: {
    font: { default: 'Zhuanti', type: 'font' },
    color: { default: '#fff', type: 'color' },
    backgroundColor: { default: color, type: 'color' },
    text: { default: text, type: 'string', maxLength: 4 },
    index: { default: index, type: 'size' },
    backgroundImage: { default: `seal-${index}`, type: 'string' },
  },
  fields: [
    { type: 'color', name: 'color', subject: '文字颜色', opacity: 255 },
    { type: 'color', name: 'backgroundColor', subject: '背景颜色', opacity: 255 },
    { type: 'text', name: 'text', subject: '文本内容(最多4个字)' },
  ],
  html: `<touchable><yinzhang background-image="{backgroundImage}" tint-color="{backgroundColor}" text="{text}" font-family="{font}" font-size="41" color="{color}" index="{index}"></yinzhang></touchable>`,
});

/** A box on the page with its component, or with plain markup. */
type Part = [place: string, what: ComponentDefinition | string, tag?: string];

interface Page {
  tags: string;
  photo: string;
  size?: [number, number];
  ground?: string;
  /**
   * The colour of elements that the user adds at the top left. By default black or white, whichever contrasts with the
   * background.
   */
  elementColor?: string;
}

export function design(
  name: string,
  { tags, photo: file, size: [width, height] = [375, 500], ground = '#ffffff', elementColor }: Page,
  parts: Part[],
): MarkupDesign {
  const components: Record<string, ComponentDefinition> = {};
  const boxes = parts.map(([place, what, tag = ''], at) => {
    if (typeof what === 'string') return `<div style="position:absolute;${place};${what}"></div>`;
    const key = `part${at + 1}`;
    components[key] = what;
    const isFixed = what.type === 'image';
    return `<div style="position:absolute;${place}"><component name="${key}" draggable="${!isFixed}" ${tag}></component></div>`;
  });
  return {
    name,
    tags,
    photo: file,
    content: {
      name,
      viewbox: { width, height },
      ...(elementColor && { elementDefaultColor: elementColor }),
      components,
      html: `<div style="width:${width};height:${height};background-color:${ground};overflow:hidden">${boxes.join('')}{elements}</div>`,
    },
  };
}
