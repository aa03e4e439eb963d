import type { TextStyle } from 'react-native';

import { type MarkupStyle, parseCssStyle, splitStyle } from '@/templates/markup/cssStyle';
import { type MarkupElement, type MarkupNode, parseMarkup } from '@/templates/markup/tree';

export type Attributes = Record<string, string>;

interface Piece {
  text: string;
  style: TextStyle;
  link?: Attributes;
}

/** A paragraph, or a picture between two. */
export type Block =
  { pieces: Piece[]; style: MarkupStyle } | { picture: Attributes; style: MarkupStyle; link?: Attributes };

const looks: Record<string, TextStyle> = {
  b: { fontWeight: 'bold' },
  strong: { fontWeight: 'bold' },
  i: { fontStyle: 'italic' },
  em: { fontStyle: 'italic' },
  u: { textDecorationLine: 'underline' },
  span: {},
  font: {},
  a: {},
  h1: { fontSize: 22, lineHeight: 34, fontWeight: 'bold' },
  h2: { fontSize: 20, lineHeight: 30, fontWeight: 'bold' },
  h3: { fontSize: 18, lineHeight: 28, fontWeight: 'bold' },
  p: {},
  div: {},
  ul: {},
  ol: {},
  li: {},
  section: {},
  center: { textAlign: 'center' },
};

const inline = ['b', 'strong', 'i', 'em', 'u', 'span', 'font', 'a'];

/**
 * HTML as paragraphs and pictures. Of elements that aren't known here the content stays, but for those
 * whose content is no text.
 */
function readBlocks(html: string): Block[] {
  const blocks: Block[] = [];
  let open: Extract<Block, { pieces: Piece[] }> | undefined;

  function add(text: string, style: TextStyle, box: MarkupStyle, link?: Attributes) {
    if (!open) {
      // What separates the tags of the source.
      if (text.trim() === '' && text !== '\n') return;
      open = { pieces: [], style: box };
      blocks.push(open);
    }
    open.pieces.push({ text, style, link });
  }

  function walk(nodes: MarkupNode[], style: TextStyle, box: MarkupStyle, link?: Attributes) {
    for (const node of nodes) {
      if (typeof node === 'string') add(node.replace(/\s+/g, ' '), style, box, link);
      else if (node.tag === 'br') add('\n', style, box, link);
      else if (!['script', 'style', 'title', 'head'].includes(node.tag)) enter(node, style, box, link);
    }
  }

  function enter({ tag, attributes, children }: MarkupElement, style: TextStyle, box: MarkupStyle, link?: Attributes) {
    const own = splitStyle(parseCssStyle(attributes.style));
    if (tag === 'img') {
      open = undefined;
      if (attributes.src) blocks.push({ picture: attributes, style: own.box, link });
      return;
    }
    const next = { ...style, ...looks[tag], ...own.text };
    const inner = tag === 'a' ? attributes : link;
    if (inline.includes(tag)) return walk(children, next, box, inner);
    open = undefined;
    if (tag === 'li') add('· ', next, own.box, inner);
    walk(children, next, own.box, inner);
    open = undefined;
  }

  walk(parseMarkup(html), {}, {});
  return blocks;
}

/** A plain text is written as it stands. */
export const blocksOf = (content: string) =>
  readBlocks(content.includes('<div') ? content : content.replaceAll('\n', '<br>'));
