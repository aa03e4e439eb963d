/** The boxes of a layout, each of which contains one component, and the order in which they cover each other. */
import { findElement, type MarkupElement, type MarkupNode } from '@/templates/markup/tree';
import { entryOf } from '@/templates/plainRecords';

import type { PlacedComponent, MarkupDocument } from './document';

interface Box {
  name: string;
  element: MarkupElement;
}

const nameIn = (element: MarkupElement) =>
  element.children
    .map((child) => typeof child !== 'string' && child.tag === 'component' && child.attributes.name)
    .find(Boolean);

/** Returns the boxes in drawing order: later ones are drawn on top of earlier ones. */
export function boxesOf(nodes: MarkupNode[]): Box[] {
  return nodes.flatMap((node) => {
    if (typeof node === 'string') return [];
    const name = nameIn(node);
    return name ? [{ name, element: node }] : boxesOf(node.children);
  });
}

export const boxOf = (nodes: MarkupNode[], name: string) => boxesOf(nodes).find((box) => box.name === name)?.element;

const isPlace = (declaration: string) =>
  /^\s*(position|left|right|top|bottom|z-?index|align-?self|flex(-?grow|-?shrink|-?basis)?|((min|max)-?)?(width|height))\s*:/i.test(
    declaration,
  );

/**
 * Creates a box for a component, with the position from the style of the component's tag. If the tag only names a
 * corner and `hangs` is true, the box is placed in that corner of the surrounding element.
 */
function ownBox(component: MarkupElement, hangs: boolean): MarkupElement {
  const { style = '', ...attributes } = component.attributes;
  const declarations = style.split(';').filter((each) => each.trim());
  const place = declarations.filter(isPlace);
  const corner =
    hangs && /right|bottom/.test(attributes.align)
      ? ['left', 'right', 'top', 'bottom'].filter((side) => attributes.align.includes(side))
      : [];
  if (corner.length > 0 && place.length === 0) place.push('position:absolute', ...corner.map((side) => `${side}:0`));
  const look = declarations.filter((each) => !isPlace(each));
  // Makes the component's background fill its box.
  if (look.length > 0) look.push('flex-grow:1');
  const tag = { ...attributes, ...(look.length > 0 && { style: look.join(';') }) };
  return {
    tag: 'div',
    attributes: place.length > 0 ? { style: place.join(';') } : {},
    children: [{ ...component, attributes: tag }],
  };
}

const isComponent = (node: MarkupElement) => node.tag === 'component';

const slot = '{elements}';

/** Whether this part of a layout contains components, or the slot for elements that the user adds. */
const hasPlaces = (node: MarkupNode): boolean =>
  typeof node === 'string' ? node.includes(slot) : isComponent(node) || node.children.some(hasPlaces);

/**
 * Gives a separate box to each component that stands directly on the page or shares its box with others, because
 * changes to the box of one component must not affect others.
 *
 * Earlier versions of this app ignored the position in the styles of these components. If the user `haveMoved` one of
 * them in such a version, all of them keep the positions that they had there.
 */
export function withOwnBoxes(nodes: MarkupNode[], haveMoved: (name: string) => boolean, depth = 0): MarkupNode[] {
  const parts = nodes.filter((node) => typeof node !== 'string').filter(isComponent);
  const isAlone = depth > 1 && parts.length === 1;
  const isBox = isAlone && nodes.filter(hasPlaces).length === 1;
  const isAsBefore = !isAlone && parts.some(({ attributes }) => haveMoved(attributes.name));
  return nodes.map((node) => {
    if (typeof node === 'string') return node;
    if (!isComponent(node)) return { ...node, children: withOwnBoxes(node.children, haveMoved, depth + 1) };
    if (isBox) return node;
    const { style: _, ...attributes } = node.attributes;
    return isAsBefore ? { tag: 'div', attributes: {}, children: [{ ...node, attributes }] } : ownBox(node, !isAlone);
  });
}

const replaceAt = (nodes: MarkupNode[], at: number, ...fresh: MarkupNode[]) => [
  ...nodes.slice(0, at),
  ...fresh,
  ...nodes.slice(at + 1),
];

/**
 * Replaces an element of a layout with other nodes, or removes it if there are none. Nodes that don't contain the
 * element remain the same objects.
 */
export function replaceNode(nodes: MarkupNode[], old: MarkupNode, ...fresh: MarkupNode[]): MarkupNode[] {
  const at = nodes.indexOf(old);
  if (at >= 0) return replaceAt(nodes, at, ...fresh);
  for (const [index, node] of nodes.entries()) {
    if (typeof node === 'string') continue;
    const children = replaceNode(node.children, old, ...fresh);
    if (children !== node.children) return replaceAt(nodes, index, { ...node, children });
  }
  return nodes;
}

/**
 * Boxes in a row or column are the basic layout of a page. They can't change their order, because that would move them.
 */
const isFree = ({ element }: Box) => /position\s*:\s*absolute/.test(element.attributes.style ?? '');

/**
 * Whether a component belongs to the background, because it can be neither dragged nor tapped. The user couldn't reach
 * a component below it.
 */
const isGround = ({ tag, definition }: PlacedComponent) =>
  tag.draggable === 'false' && !definition.html?.includes('<touchable');

/** Returns the visible boxes whose order the user can change. */
export const layersOf = ({ layout, components }: Pick<MarkupDocument, 'layout' | 'components'>): Box[] =>
  boxesOf(layout).filter((box) => {
    const component = entryOf(components, box.name);
    return component && isFree(box) && !isGround(component);
  });

/**
 * Swaps a component with the next visible one above (1) or below (-1). Returns undefined if there is none. From then
 * on, new elements are added on top of all components that can be moved: one that was moved up must not cover them.
 */
export function moveLayer(document: MarkupDocument, name: string, step: 1 | -1): MarkupDocument | undefined {
  const { layout } = document;
  const layers = layersOf(document);
  const at = layers.findIndex((box) => box.name === name);
  const [moved, other] = [layers[at]?.element, layers[at + step]?.element];
  if (!moved || !other) return undefined;
  const place: MarkupElement = { tag: '', attributes: {}, children: [] };
  const swapped = replaceNode(replaceNode(replaceNode(layout, moved, place), other, moved), place, other);
  return { ...document, layout: withSlotAbove(swapped, layers) };
}

/**
 * Changes the siblings of the slot for elements. `change` gets them with the index of the text that contains the slot.
 * Returns the same nodes if the template has no slot.
 */
function changeAtSlot(
  nodes: MarkupNode[],
  change: (siblings: MarkupNode[], index: number, text: string) => MarkupNode[],
): MarkupNode[] {
  for (const [index, node] of nodes.entries()) {
    if (typeof node === 'string') {
      if (node.includes(slot)) return change(nodes, index, node);
      continue;
    }
    const children = changeAtSlot(node.children, change);
    if (children !== node.children) return replaceAt(nodes, index, { ...node, children });
  }
  return nodes;
}

/**
 * Adds a box on top of the elements that were added before. Returns the same nodes if the template has no slot for
 * elements.
 */
export const addBox = (nodes: MarkupNode[], box: MarkupElement): MarkupNode[] =>
  changeAtSlot(nodes, (siblings, index, text) => {
    const at = text.indexOf(slot);
    return replaceAt(siblings, index, text.slice(0, at), box, text.slice(at));
  });

/** Moves the slot for elements up if some of these boxes are above it, so that they don't cover new elements. */
export const withSlotAbove = (nodes: MarkupNode[], boxes: Box[]): MarkupNode[] =>
  changeAtSlot(nodes, (siblings, index, text) => {
    const names = boxes.map(({ name }) => name);
    const top = siblings.findLastIndex((node) => boxesOf([node]).some(({ name }) => names.includes(name)));
    if (top < index) return siblings;
    const below = replaceAt(siblings.slice(0, top + 1), index, text.replace(slot, ''));
    return [...below, slot, ...siblings.slice(top + 1)];
  });

/** The `component` tag in a component's box. */
export const tagIn = (box: MarkupElement) => findElement(box.children, 'component')!;
