/** The boxes of a layout that hold a component each, and which of them lie above which. */
import { findElement, type MarkupElement, type MarkupNode } from '@/templates/markup/tree';

import type { PlacedComponent, MarkupDocument } from './document';

interface Box {
  name: string;
  element: MarkupElement;
}

const nameIn = (element: MarkupElement) =>
  element.children
    .map((child) => typeof child !== 'string' && child.tag === 'component' && child.attributes.name)
    .find(Boolean);

/** In the order in which they are drawn. */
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

/** Stands where the component's tag says. If that only names a corner, the box `hangs` there on what lies around it. */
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
  // Its ground fills the box.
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

/** Other components stand in this part of a layout, or will be added there. */
const hasPlaces = (node: MarkupNode): boolean =>
  typeof node === 'string' ? node.includes(slot) : isComponent(node) || node.children.some(hasPlaces);

/**
 * Gives a box of its own to each component that stands on the page itself, or shares its box with others: what is done
 * with the box of a component must not reach these. Earlier versions of this app ignored the styles of tags on the page
 * and beside each other: where people `haveMoved` one of them to its place, all stay as they were.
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

/** Puts other nodes in the place of an element; with none it goes. All that doesn't lie around it stays the same. */
export function replaceNode(nodes: MarkupNode[], old: MarkupNode, ...fresh: MarkupNode[]): MarkupNode[] {
  const at = nodes.indexOf(old);
  if (at >= 0) return replaceAt(nodes, at, ...fresh);
  for (const [place, node] of nodes.entries()) {
    if (typeof node === 'string') continue;
    const children = replaceNode(node.children, old, ...fresh);
    if (children !== node.children) return replaceAt(nodes, place, { ...node, children });
  }
  return nodes;
}

/** Boxes that stand in a row or column are the ground of a page: another order would move them. */
const isFree = ({ element }: Box) => /position\s*:\s*absolute/.test(element.attributes.style ?? '');

/** Whatever came to lie below what nobody can take hold of would be lost. */
const isGround = ({ tag, definition }: PlacedComponent) =>
  tag.draggable === 'false' && !definition.html?.includes('<touchable');

/** Changes places with the next component that can be seen, above (1) or below (-1). Undefined when there is none. */
export function moveLayer(document: MarkupDocument, name: string, step: 1 | -1): MarkupDocument | undefined {
  const { layout, components } = document;
  const layers = boxesOf(layout).filter(
    (box) => isFree(box) && components[box.name] && !isGround(components[box.name]),
  );
  const at = layers.findIndex((box) => box.name === name);
  const [moved, other] = [layers[at]?.element, layers[at + step]?.element];
  if (!moved || !other) return undefined;
  const place: MarkupElement = { tag: '', attributes: {}, children: [] };
  const swapped = replaceNode(replaceNode(replaceNode(layout, moved, place), other, moved), place, other);
  return { ...document, layout: swapped };
}

/** Above what was added before. A template without a place for more has none. */
export function addBox(nodes: MarkupNode[], box: MarkupElement): MarkupNode[] {
  for (const [place, node] of nodes.entries()) {
    if (typeof node === 'string') {
      const at = node.indexOf(slot);
      if (at >= 0) return replaceAt(nodes, place, node.slice(0, at), box, node.slice(at));
      continue;
    }
    const children = addBox(node.children, box);
    if (children !== node.children) return replaceAt(nodes, place, { ...node, children });
  }
  return nodes;
}

/** The tag of a component in its box. */
export const tagIn = (box: MarkupElement) => findElement(box.children, 'component')!;
