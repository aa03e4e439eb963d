/** Removes placeholder texts that only ask the user to write or choose something from the finished picture. */
import { findElements, type MarkupNode, textOf, writeMarkup } from '@/templates/markup/tree';

import type { PlacedComponent, MarkupDocument } from './document';
import { changeText, changeValues, removeComponent } from './edits';
import { textComponent, textName } from './texts';
import { type Drawing, expandComponent, valuesOf } from './values';
import { isNewText } from './verse';

/** Whether a drawing consists only of boxes without any text or picture. */
export const showsNothing = (drawing: MarkupNode[]): boolean =>
  !textOf(drawing).trim() && !/<(?!\/|(div|span|vertical|touchable|display2?)\b)/.test(writeMarkup(drawing));

/** Sample texts beside the main text, which stay until the user replaces them. */
const samples = ['作者/来源', '二维码说明'];

export function withoutUnwritten(drawing: Drawing): MarkupDocument {
  const { document, moment } = drawing;
  const isNew = (component: PlacedComponent) => isNewText(valuesOf(component, document, moment).text);
  return Object.values(document.components).reduce((rest, component) => {
    const { name, definition } = component;
    if (isNew(component)) return removeComponent(rest, name);

    const shown = Object.entries(valuesOf(component, document, moment));
    const emptied = shown.flatMap(([key, value]) => (samples.includes(value) ? [[key, '']] : []));
    const written = emptied.length > 0 ? changeValues(rest, name, Object.fromEntries(emptied)) : rest;
    const nodes = /<text\b/.test(definition.html ?? '') ? expandComponent(component, drawing) : [];
    const texts = findElements(nodes, 'text').filter((tag) => isNew(textComponent(component, tag)));
    return texts.reduce((left, tag) => changeText(left, name, textName(name, tag), { text: '' }), written);
  }, document);
}
