/** The size of a template, and the size at which the screen shows it. */
import type { EditorField, TemplateBody, Viewbox } from '@/api/catalogue';
import { parseCssStyle } from '@/templates/markup/cssStyle';
import type { MarkupNode } from '@/templates/markup/tree';
import { Screen } from '@/theme/Screen';

import type { MarkupDocument, MarkupPicture } from './document';

/** The height of the tools below the canvas, in points. It is larger while a page of the menu is open. */
export const toolsHeight = 120;
export const toolsHeightWithPage = 170;

/** The height of the title bar above the canvas and of a small margin, in points. */
const barsHeight = 40 + (Screen.isNotch ? 30 : 0) + (Screen.isAndroid ? Screen.statusBarHeight - 20 : 0);

const highestCanvas = (tools = toolsHeight) => Screen.getHeight() - tools - barsHeight;

export interface ShownSize extends Viewbox {
  /** Points on the screen per unit of the view box. */
  scale: number;
}

/**
 * The margin on each side of the canvas, in points: space for the handles of a component that is as wide as the canvas.
 */
const sideMargin = 12;

/**
 * Returns the size at which a template is shown. Landscape templates fill the width of the screen, portrait ones the
 * height above the tools.
 */
export function shownSize({ width, height }: Viewbox, tools?: number): ShownSize {
  const most = highestCanvas(tools);
  const widest = Screen.width - 2 * sideMargin;
  const shownWidth = Math.floor(width >= height ? widest : Math.min((width / height) * most, widest));
  const scale = shownWidth / width;
  return { width: shownWidth, height: Math.floor(height * scale), scale };
}

/** Returns the space above a canvas that is lower than the available height, in points. */
export const canvasMargin = ({ height = 0 }: Partial<Viewbox> = {}, tools?: number): number =>
  Math.max((highestCanvas(tools) - height) / 2, 0);

/**
 * Whether both sides of a view box are known. Some templates lack one side until it has been measured after the layout.
 */
export const isWhole = (viewbox?: Partial<Viewbox>): viewbox is Viewbox => Boolean(viewbox?.width && viewbox.height);

/** Returns the maximum value of a control on a page of this size, or undefined if there is none. */
export const mostOf = (
  { max, maxWithViewBoxWidth, maxWithViewBoxHeight }: EditorField,
  { width, height }: Viewbox,
): number | undefined => (maxWithViewBoxWidth && width + 20) || (maxWithViewBoxHeight && height + 20) || max;

const lengthOf = (value: unknown) =>
  typeof value === 'number' || typeof value === 'string'
    ? Math.max(parseFloat(String(value)), 0) || undefined
    : undefined;

/** The usual width of a template in units, and the usual ratio of height to width. */
const [usualWidth, usualShape] = [375, 4 / 3];

/**
 * Converts the sizes in a template to numbers. A side that the view box lacks is taken from the root element of the
 * layout, or measured after the layout. A page that contains only absolutely positioned boxes can't be measured, and
 * gets the usual proportions.
 */
export function withPage(template: TemplateBody, layout: MarkupNode[]): TemplateBody {
  const { viewbox, autoresize, adjustWidth, adjustHeight } = template;
  const room = {
    ...(adjustWidth !== undefined && { adjustWidth: lengthOf(adjustWidth) ?? 0 }),
    ...(adjustHeight !== undefined && { adjustHeight: lengthOf(adjustHeight) ?? 0 }),
  };
  const given = { width: lengthOf(viewbox?.width), height: lengthOf(viewbox?.height) };
  const [root] = layout.filter((node) => typeof node !== 'string');
  if (template.type === 'default-template' || isWhole(given) || autoresize || !root)
    return { ...template, ...room, ...(viewbox && { viewbox: given as Viewbox }) };
  const style = parseCssStyle(root.attributes.style);
  const width = given.width ?? lengthOf(style.width) ?? usualWidth;
  const isMeasured = root.children.some(
    (node) => typeof node !== 'string' && !/position\s*:\s*absolute/.test(node.attributes.style ?? ''),
  );
  const height = given.height ?? lengthOf(style.height) ?? (isMeasured ? undefined : width * usualShape);
  return {
    ...template,
    ...room,
    viewbox: { width, height } as Viewbox,
    ...(height === undefined && { autoresize: 'height' }),
  };
}

export const canvasScale = (viewbox?: Viewbox) => (isWhole(viewbox) ? shownSize(viewbox).scale : 1);

export const scaleOf = ({ template }: Pick<MarkupDocument, 'template'>) => canvasScale(template.viewbox);

export const isDefaultTemplate = ({ template }: MarkupDocument) => template.type === 'default-template';

/**
 * Returns the view box for a photo: one unit for three pixels of the photo, unless the canvas would then be narrower
 * than the screen.
 */
function viewboxFor({ width = 1, height = 1 }: MarkupPicture): Viewbox {
  const [unitsWide, unitsHigh] = [Math.floor(width / 3), Math.floor(height / 3)];
  return unitsWide < Screen.width
    ? { width: Screen.width, height: (height / width) * Screen.width }
    : { width: unitsWide, height: unitsHigh };
}

/** Gives the default template the proportions of its photo, plus the space that the user has added around it. */
export function fitToPicture(document: MarkupDocument): MarkupDocument {
  const { picture, template, components } = document;
  if (!isDefaultTemplate(document) || !picture?.width || !picture.height) return document;
  const originViewbox = viewboxFor(picture);
  const { width, height } = originViewbox;
  // The photo is slightly larger than the canvas, so that the background can't be seen at its edges.
  const values = { ...components.image?.values, width: Math.ceil(width) + 2, height: Math.ceil(height) + 2 };
  return enlarge({
    ...document,
    template: { ...template, originViewbox },
    components: components.image ? { ...components, image: { ...components.image, values } } : components,
  });
}

/** Adds the space that the user has set around the photo of the default template. */
export function enlarge(document: MarkupDocument): MarkupDocument {
  const { template } = document;
  const { originViewbox, adjustWidth = 0, adjustHeight = 0 } = template;
  if (!isDefaultTemplate(document) || !originViewbox) return document;
  const viewbox = { width: originViewbox.width + adjustWidth, height: originViewbox.height + adjustHeight };
  return { ...document, template: { ...template, viewbox } };
}
