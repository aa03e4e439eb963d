/** Controls and data entries that several elements have in common. */
import type { DataField, EditorField } from '@/api/catalogue';

export const font: EditorField = { type: 'font', name: 'font', subject: '选择字体' };
export const textSize: EditorField = { type: 'size', name: 'size', subject: '文字大小' };
export const textColor: EditorField = { type: 'color', name: 'color', subject: '文字颜色' };
export const text: EditorField = { type: 'textarea', name: 'text', subject: '文本内容' };
export const lineSpacing: EditorField = { type: 'align-space', name: 'lineHeight', subject: '行间距', min: 1, max: 60 };
export const letterSpacing: EditorField = {
  type: 'align-space',
  name: 'letterSpacing',
  subject: '字间距',
  min: 1,
  max: 60,
};

/** The control for the background colour of a text box, which is transparent by default. */
export const backgroundColor: EditorField = {
  type: 'color',
  name: 'backgroundColor',
  subject: '背景颜色',
  opacity: 0,
  opacityMin: 0,
};

export const boxWidth: EditorField = {
  type: 'size',
  name: 'width',
  subject: '文本框宽度',
  min: 100,
  max: 600,
  maxWithViewBoxWidth: true,
};

export const horizontalAligns = [
  { icon: 'format-align-left', align: 'left' },
  { icon: 'format-align-center', align: 'center' },
  { icon: 'format-align-right', align: 'right' },
];

export const border: EditorField[] = [
  { type: 'shape', subType: 'size', name: 'borderWidth', subject: '边框宽度', min: 0, max: 10 },
  { type: 'shape', subType: 'color', name: 'borderColor', subject: '边框颜色', opacity: 255 },
  { type: 'shape', subType: 'size', name: 'borderRadius', subject: '边框圆角', min: 0, max: 50 },
];

export const borderData: Record<string, DataField> = {
  borderWidth: { default: 0, type: 'int' },
  borderColor: { default: '#ffffff', type: 'string' },
  borderRadius: { default: 0, type: 'int' },
};

/** The background and border of a text box, as a style for markup. */
export const boxStyle =
  'background-color:{backgroundColor};border-width:{borderWidth};border-color:{borderColor};border-radius:{borderRadius}';
