/** Parses markup into a tree, and converts trees back to markup. */
import { Parser } from 'htmlparser2';

import { longestMarkup } from '../textLimit';
import { deepest } from './placeholders';

export interface MarkupElement {
  tag: string;
  attributes: Record<string, string>;
  children: MarkupNode[];
}

/** A string is plain text: the character "<" in it doesn't begin a tag. */
export type MarkupNode = MarkupElement | string;

export function parseMarkup(text: string): MarkupNode[] {
  const root: MarkupElement = { tag: '', attributes: {}, children: [] };
  const open = [root];
  const parser = new Parser(
    {
      onopentag(tag, attributes) {
        const around = open.at(-1)!;
        const element = { tag, attributes, children: [] };
        const isWithin = open.length <= deepest;
        if (isWithin) around.children.push(element);
        // Elements beyond the maximum depth are dropped, and their contents are added to the element around them.
        open.push(isWithin ? element : around);
      },
      onclosetag: () => void open.pop(),
      ontext(part) {
        const { children } = open.at(-1)!;
        const before = children.at(-1);
        if (typeof before === 'string') children[children.length - 1] = before + part;
        else children.push(part);
      },
    },
    { recognizeSelfClosing: true },
  );
  parser.end(text.slice(0, longestMarkup));
  return root.children;
}

const escapes: Record<string, string> = { '&': '&amp;', '<': '&lt;', '>': '&gt;', '"': '&quot;' };

/** Escapes a text for markup, for use between tags or as the value of an attribute. */
export const escapeMarkup = (text: string) => text.replace(/[&<>"]/g, (character) => escapes[character]);

export function writeMarkup(nodes: MarkupNode[]): string {
  return nodes.map((node) => (typeof node === 'string' ? escapeMarkup(node) : writeElement(node))).join('');
}

function writeElement({ tag, attributes, children }: MarkupElement): string {
  const written = Object.entries(attributes).map(([name, value]) => ` ${name}="${escapeMarkup(value)}"`);
  const start = `<${tag}${written.join('')}>`;
  return tag === 'br' || tag === 'img' ? start : `${start}${writeMarkup(children)}</${tag}>`;
}

/** Returns the text in these nodes. Each `br` becomes a line break. */
export function textOf(nodes: MarkupNode[]): string {
  return nodes
    .map((node) => (typeof node === 'string' ? node : node.tag === 'br' ? '\n' : textOf(node.children)))
    .join('');
}

/** Returns the first element with this tag name, in document order. */
export function findElement(nodes: MarkupNode[], tag: string): MarkupElement | undefined {
  for (const node of nodes) {
    if (typeof node === 'string') continue;
    const found = node.tag === tag ? node : findElement(node.children, tag);
    if (found) return found;
  }
  return undefined;
}

/** Returns all elements with this tag name, in document order. */
export const findElements = (nodes: MarkupNode[], tag: string): MarkupElement[] =>
  nodes.flatMap((node) =>
    typeof node === 'string' ? [] : [...(node.tag === tag ? [node] : []), ...findElements(node.children, tag)],
  );
