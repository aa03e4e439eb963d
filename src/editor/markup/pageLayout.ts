/** Fills in the measurements of the page in a template's layout, which can then be rendered. */
import { choosePlatform } from '@/templates/markup/conditions';
import { textOfValue } from '@/templates/markup/encoding';
import { myEval } from '@/templates/markup/expression';
import { fillPlaceholders } from '@/templates/markup/placeholders';
import type { MarkupNode } from '@/templates/markup/tree';
import { entryOf } from '@/templates/plainRecords';

import { withAllowedPictures } from './allowedPictures';
import type { MarkupDocument } from './document';
import { colorsOf } from './moment';
import { canvasScale, shownSize, isWhole } from './size';

/**
 * The distance between the signature and the edges of the photo, in units of the view box. It is 18 points on the screen
 * until the user enlarges the canvas, which is then shown at a smaller scale.
 */
export const signatureMargin = ({ template: { originViewbox, viewbox } }: Pick<MarkupDocument, 'template'>) =>
  18 / canvasScale(isWhole(originViewbox) ? originViewbox : viewbox);

type Page = Pick<MarkupDocument, 'template' | 'layout' | 'picture'>;

function measuresOf(document: Page): Record<string, unknown> {
  const { viewbox, originViewbox, adjustWidth = 0, adjustHeight = 0 } = document.template;
  const margin = signatureMargin(document);
  const shown = isWhole(originViewbox) ? shownSize(originViewbox) : undefined;
  return {
    width: shown?.width,
    height: shown?.height,
    viewboxWidth: viewbox?.width,
    viewboxHeight: viewbox?.height,
    watermarkBottom: margin,
    watermarkRight: margin,
    adjustWidth,
    adjustHeight,
    ...colorsOf(document.picture),
    // The boxes of added elements are in front of this slot, which itself is rendered empty.
    elements: '',
  };
}

/** Returns a function that fills in the placeholders in a string of the layout. */
function filler(document: Page): (text: string) => string {
  const measures = measuresOf(document);
  const value = (name: string): unknown => {
    const expression = /^compute\(([^]*)\)$/.exec(name)?.[1];
    return expression === undefined
      ? entryOf(measures, name)
      : myEval(expression, { field: () => undefined, placeholder: value }) || 0;
  };
  return (text) =>
    fillPlaceholders(choosePlatform(text), (name) => {
      const found = value(name);
      return found === undefined ? undefined : textOfValue(found);
    });
}

export const fillOnPage = (document: Page, text: string): string =>
  text.includes('{') ? filler(document)(text) : text;

export function pageLayout(document: Page): MarkupNode[] {
  const fill = filler(document);
  const fillNode = (node: MarkupNode): MarkupNode => {
    if (typeof node === 'string') return fill(node);
    const attributes = Object.entries(node.attributes).map(([name, text]) => [name, fill(text)]);
    return { ...node, attributes: Object.fromEntries(attributes), children: node.children.map(fillNode) };
  };
  return withAllowedPictures(document.layout.map(fillNode), []);
}
