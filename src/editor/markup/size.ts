/** How large a template is, and how large it is shown. */
import type { EditorField, TemplateBody, Viewbox } from '@/api/catalogue';
import { parseCssStyle } from '@/templates/markup/cssStyle';
import type { MarkupNode } from '@/templates/markup/tree';
import { Screen } from '@/theme/Screen';

import type { MarkupDocument, MarkupPicture } from './document';

/** Points that the tools take below the canvas; more while a page of the menu is open. */
export const toolsHeight = 120;
export const toolsHeightWithPage = 170;

/** Around the canvas: the bar above it and a little air. */
const barsHeight = 40 + (Screen.isNotch ? 30 : 0) + (Screen.isAndroid ? Screen.statusBarHeight - 20 : 0);

const highestCanvas = (tools = toolsHeight) => Screen.getHeight() - tools - barsHeight;

export interface ShownSize extends Viewbox {
  /** Points on the screen for a unit of the view box. */
  scale: number;
}

/** Room for the handles beside a component that is as wide as the canvas. */
const sideMargin = 12;

/** Wide templates take the width of the screen, high ones what is free above the tools. */
export function shownSize({ width, height }: Viewbox, tools?: number): ShownSize {
  const most = highestCanvas(tools);
  const widest = Screen.width - 2 * sideMargin;
  const shownWidth = Math.floor(width >= height ? widest : Math.min((width / height) * most, widest));
  const scale = shownWidth / width;
  return { width: shownWidth, height: Math.floor(height * scale), scale };
}

/** Points above a canvas that is lower than its room. */
export const canvasMargin = ({ height = 0 }: Partial<Viewbox> = {}, tools?: number): number =>
  Math.max((highestCanvas(tools) - height) / 2, 0);

/** A side that is measured once the template is laid out is still missing then. */
export const isWhole = (viewbox?: Partial<Viewbox>): viewbox is Viewbox => Boolean(viewbox?.width && viewbox.height);

/** The largest value that a field takes on such a page; undefined: it has no bound. */
export const mostOf = (
  { max, maxWithViewBoxWidth, maxWithViewBoxHeight }: EditorField,
  { width, height }: Viewbox,
): number | undefined => (maxWithViewBoxWidth && width + 20) || (maxWithViewBoxHeight && height + 20) || max;

const lengthOf = (value: unknown) =>
  typeof value === 'number' || typeof value === 'string'
    ? Math.max(parseFloat(String(value)), 0) || undefined
    : undefined;

/** The width for which templates are drawn, and a usual shape. */
const [usualWidth, usualShape] = [375, 4 / 3];

/**
 * The template's page in numbers. What its view box leaves out has the size of the layout's root, or is measured; a
 * page on which everything hangs on the edges can't be.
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

/** Three pixels of the picture are a unit, unless it is so small that the canvas would be narrower than the screen. */
function viewboxFor({ width = 1, height = 1 }: MarkupPicture): Viewbox {
  const [unitsWide, unitsHigh] = [Math.floor(width / 3), Math.floor(height / 3)];
  return unitsWide < Screen.width
    ? { width: Screen.width, height: (height / width) * Screen.width }
    : { width: unitsWide, height: unitsHigh };
}

/** The default template takes the shape of the picture in it, and what the user has added around that. */
export function fitToPicture(document: MarkupDocument): MarkupDocument {
  const { picture, template, components } = document;
  if (!isDefaultTemplate(document) || !picture?.width || !picture.height) return document;
  const originViewbox = viewboxFor(picture);
  const { width, height } = originViewbox;
  // A little more than the canvas: its ground must not show beside the picture.
  const values = { ...components.image?.values, width: Math.ceil(width) + 2, height: Math.ceil(height) + 2 };
  return enlarge({
    ...document,
    template: { ...template, originViewbox },
    components: components.image ? { ...components, image: { ...components.image, values } } : components,
  });
}

/** With the room around the picture that the user has asked for. */
export function enlarge(document: MarkupDocument): MarkupDocument {
  const { template } = document;
  const { originViewbox, adjustWidth = 0, adjustHeight = 0 } = template;
  if (!isDefaultTemplate(document) || !originViewbox) return document;
  const viewbox = { width: originViewbox.width + adjustWidth, height: originViewbox.height + adjustHeight };
  return { ...document, template: { ...template, viewbox } };
}
