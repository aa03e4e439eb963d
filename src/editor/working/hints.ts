/** What only tells people to write or choose something is no part of their picture. */
import { findElements, type MarkupElement, type MarkupNode, textOf, writeMarkup } from '@/templates/markup/tree';

import { badgeOf } from '../stamps/badges/catalogue';
import type { PlacedComponent, WorkingDocument } from './document';
import { changeText, changeValues, removeComponent } from './edits';
import { textComponent, textName } from './texts';
import { type Drawing, expandComponent, isNewText, valuesOf } from './values';

/** Only boxes for words, and no words in them. */
export const showsNothing = (drawing: MarkupNode[]): boolean =>
  !textOf(drawing).trim() && !/<(?!\/|(div|span|vertical|touchable|display2?)\b)/.test(writeMarkup(drawing));

/** What stands beside the words until somebody writes there, too. */
const samples = ['作者/来源', '二维码说明'];

/** A badge says so when it lacks the user's code, logo or place. */
function lacksSomething({ attributes }: MarkupElement): boolean {
  const kind = badgeOf(attributes.name)?.specialType;
  if (kind === 'geolocation') return !User.location?.city;
  return (kind === 'qr' || kind === 'logo') && !User[kind];
}

export function withoutHints(drawing: Drawing): WorkingDocument {
  const { document, moment } = drawing;
  const isNew = (component: PlacedComponent) => isNewText(valuesOf(component, document, moment).text);
  return Object.values(document.components).reduce((rest, component) => {
    const { name, definition } = component;
    const nodes = /<(hint|text|svg)\b/.test(definition.html ?? '') ? expandComponent(component, drawing) : [];
    const isUnfilled =
      findElements(nodes, 'hint').some(({ attributes }) => attributes.always) ||
      findElements(nodes, 'svg').some(lacksSomething);
    if (isNew(component) || isUnfilled) return removeComponent(rest, name);

    const shown = Object.entries(valuesOf(component, document, moment));
    const emptied = shown.flatMap(([key, value]) => (samples.includes(value) ? [[key, '']] : []));
    const written = emptied.length > 0 ? changeValues(rest, name, Object.fromEntries(emptied)) : rest;
    const texts = findElements(nodes, 'text').filter((tag) => isNew(textComponent(component, tag)));
    return texts.reduce((left, tag) => changeText(left, name, textName(name, tag), { text: '' }), written);
  }, document);
}
