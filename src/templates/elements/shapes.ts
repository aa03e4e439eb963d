/** Shapes in a single colour, which the user chooses from a list and resizes. */
import type { ComponentDefinition, DataField, EditorField, ShapeChoice } from '@/api/catalogue';

const tips = '单击可设置形状、颜色和大小';
const width: EditorField = {
  type: 'size',
  name: 'width',
  subject: '图形宽度',
  min: 50,
  max: 600,
  maxWithViewBoxWidth: true,
};
const height: EditorField = { type: 'size', name: 'height', subject: '图形高度', min: 50, max: 600 };
const color: EditorField = { type: 'color', name: 'backgroundColor', subject: '图形颜色', opacity: 255 };

export const pictureList = (list: ShapeChoice[]): EditorField => ({
  type: 'shape',
  subType: 'list',
  name: 'backgroundImage',
  subject: '形状',
  list,
});

const choices = (kind: string, names: string[]): ShapeChoice[] => names.map((name) => ({ image: `${kind}-${name}` }));

const data = (list: ShapeChoice[], boxHeight: number): Record<string, DataField> => ({
  width: { default: 100, type: 'int' },
  height: { default: boxHeight, type: 'int' },
  backgroundColor: { default: '#ffffffff', type: 'color' },
  backgroundImage: { default: list[0].image, type: 'string' },
});

const drawing = `
  <touchable>
    <img src="{backgroundImage}" width="{width}" height="{height}" resize-mode="contain" tint-color="{backgroundColor}" pan-zoom="false">
  </touchable>`;

const shapes = choices('shape', [
  'circle',
  'circle-line',
  'square',
  'square-line',
  'card',
  'card-line',
  'triangle',
  'triangle-line',
  'diamond',
  'diamond-line',
  'hexagon',
  'hexagon-line',
  'star',
  'star-line',
  'heart',
  'heart-line',
  'arch',
  'arch-line',
  'begonia',
  'begonia-line',
  'plum',
  'plum-line',
  'fan',
  'fan-line',
  'ring',
  'moon',
  'drop',
  'leaf',
  'gourd',
  'gourd-line',
  'cloud',
  'cloud-line',
  'coin',
  'lotus',
  'ginkgo',
  'mountains',
  'knot',
  'lantern',
  'joy',
]);

const snowflakes = choices('snow', [
  'star',
  'dendrite',
  'fern',
  'plate',
  'sector',
  'needle',
  'gems',
  'petals',
  'crown',
  'lace',
  'window',
  'frost',
  'soft',
]);

const lines = choices('line', [
  'plain',
  'inked',
  'double',
  'dashes',
  'dots',
  'morse',
  'wave',
  'waves',
  'zigzag',
  'diamonds',
  'meander',
  'sea',
  'clouds',
  'plum',
  'vine',
  'rope',
]);

export const Basics: ComponentDefinition = {
  name: 'Basics',
  tips,
  adjustable: true,
  scalable: false,
  reusable: true,
  data: data(shapes, 100),
  fields: [width, height, color, pictureList(shapes)],
  html: drawing,
};

export const Snows: ComponentDefinition = {
  name: 'Snows',
  tips,
  adjustable: true,
  scalable: false,
  reusable: true,
  data: data(snowflakes, 100),
  fields: [width, height, color, pictureList(snowflakes)],
  html: drawing,
};

/**
 * One copy of a line's pattern, which is as high as the line and five times as long. The copies overlap by half a unit,
 * because a gap would be visible between them at some sizes.
 */
const tile =
  '<img style="margin-left:-0.5" src="{backgroundImage}" width="{compute({height}*5)}" height="{height}" resize-mode="stretch" tint-color="{backgroundColor}" pan-zoom="false">';

/**
 * A line consists of six copies. Where it is longer than these numbers of copies, their number is doubled, up to 48:
 * enough for the thinnest line across a photo that is 20,000 pixels wide.
 */
const doubled = [6, 12, 24];

/** How far the copies extend beyond the line. Markup can't compare numbers, but it can find the minus sign. */
const surplus = (copies: number): [string, DataField] => [
  `surplus${copies}`,
  { default: `{compute({height}*${copies * 5}-${copies / 2}-{width})}` },
];
const further = (copies: number) => `<display if="surplus${copies}.indexOf('-') == 0">${tile.repeat(copies)}</display>`;

export const Line: ComponentDefinition = {
  name: 'Line',
  tips,
  preview: 'preview-line',
  adjustable: true,
  scalable: false,
  reusable: true,
  data: { ...data(lines, 30), ...Object.fromEntries(doubled.map(surplus)) },
  fields: [{ ...width, max: 800 }, { ...height, min: 30 }, pictureList(lines), color],
  html: `
    <touchable>
      <div style="width:{width};height:{height};flex-direction:row;align-items:center;overflow:hidden">${tile.repeat(6)}${doubled.map(further).join('')}</div>
    </touchable>`,
};
