/** The menu of the selected component: its items, and the controls on their pages. */
import type { ImageSourcePropType } from 'react-native';

import type { EditorField, EditorFieldType } from '@/api/catalogue';
import { system } from '@/platform/system';
import aligns from '~assets/images/aligns.png';
import colors from '~assets/images/colors.png';
import fonts from '~assets/images/fonts.png';
import overlays from '~assets/images/overlays.png';
import shapes from '~assets/images/shapes.png';
import sizes from '~assets/images/sizes.png';
import strokes from '~assets/images/strokes.png';
import texts from '~assets/images/texts.png';

export type MenuKey =
  'fonts' | 'sizes' | 'textStyles' | 'aligns' | 'colors' | 'strokes' | 'shapes' | 'overlays' | 'texts';

export interface MenuItem {
  key: MenuKey;
  label: string;
  picture: ImageSourcePropType;
}

/** The items in the order in which the menu shows them. */
const items: MenuItem[] = [
  { key: 'fonts', label: '字体', picture: fonts },
  { key: 'sizes', label: '大小', picture: sizes },
  { key: 'textStyles', label: '文字', picture: sizes },
  { key: 'aligns', label: '对齐', picture: aligns },
  { key: 'colors', label: '颜色', picture: colors },
  { key: 'strokes', label: '描边', picture: strokes },
  { key: 'shapes', label: '形状', picture: shapes },
  { key: 'overlays', label: '投影', picture: overlays },
  { key: 'texts', label: '编辑', picture: texts },
];

const controls = ['size', 'color', 'align', 'list'] as const;
export type Control = (typeof controls)[number];

/**
 * The menu item for each type of field, and the control with which the user changes it there. Fonts and texts have
 * panels of their own, and therefore no control here.
 */
const kinds: Record<EditorFieldType, { item: MenuKey; control?: Control | 'bySubType' } | undefined> = {
  font: { item: 'fonts' },
  size: { item: 'sizes', control: 'size' },
  textStyle: { item: 'textStyles', control: 'bySubType' },
  align: { item: 'aligns', control: 'align' },
  'align-space': { item: 'aligns', control: 'size' },
  color: { item: 'colors', control: 'color' },
  stroke: { item: 'strokes', control: 'bySubType' },
  shape: { item: 'shapes', control: 'bySubType' },
  overlay: { item: 'overlays', control: 'bySubType' },
  text: { item: 'texts' },
  textarea: { item: 'texts' },
  options: { item: 'texts' },
  // The user changes pictures with a separate tool, and not in this menu.
  image: undefined,
};

/** Whether a field is meant for this operating system. Browsers count as iOS. */
const isHere = ({ platform }: EditorField) => !platform || (platform === 'android') === (system.os === 'android');

export const fieldsFor = (key: MenuKey, fields: EditorField[]): EditorField[] =>
  fields.filter((field) => kinds[field.type]?.item === key && isHere(field));

export const menuOf = (fields: EditorField[]): MenuItem[] =>
  items.filter(({ key }) => fieldsFor(key, fields).length > 0);

export function controlOf({ type, subType }: EditorField): Control | undefined {
  const control = kinds[type]?.control;
  return controls.find((name) => name === (control === 'bySubType' ? subType : control));
}

const hasOpacity = (field: EditorField) => controlOf(field) === 'color' && field.opacity !== undefined;

/** Whether a control needs a whole page. A page has space for two rows, and a colour with its opacity takes up both. */
const isWhole = (field: EditorField) =>
  hasOpacity(field) || field.fullSpan === true || field.colorType !== undefined || field.type === 'align';

/** Distributes the controls of a menu item among pages. */
export function pagesOf(key: MenuKey, fields: EditorField[]): EditorField[][] {
  const shown = fieldsFor(key, fields).filter(controlOf);
  // A list of pictures to choose from takes up the whole page.
  const list = shown.findLast((field) => controlOf(field) === 'list');
  if (list) return [[list]];

  const last = (field: EditorField) =>
    key !== 'colors' && hasOpacity(field) ? 2 : field.fullSpan || field.type === 'align' ? 0 : 1;
  const pages: EditorField[][] = [];
  for (const field of [...shown].sort((one, other) => last(one) - last(other))) {
    const page = pages.at(-1);
    if (page?.length === 1 && !isWhole(field) && !isWhole(page[0])) page.push(field);
    else pages.push([field]);
  }
  return pages;
}
