/**
 * Converts the HTML of a notice to what phones can render: lines of text, pictures, and boxes around them. Scripts in
 * the HTML never run.
 */
import { StyleSheet, type TextStyle, type ViewStyle } from 'react-native';

import { type MarkupElement, type MarkupNode, parseMarkup } from '@/templates/markup/tree';
import { Colors } from '@/theme/Colors';

import {
  type Attributes,
  declarationsOf,
  hasEdges,
  type Look,
  lookOf,
  markerWidth,
  pageLook,
  wordStyle,
} from './looks';
import { contentAbove, readRows } from './tables';

export interface Piece {
  text: string;
  style: TextStyle;
  link?: Attributes;
}

/** A part of the page. Blocks are arranged from top to bottom. */
export type Block =
  | { pieces: Piece[]; style: TextStyle }
  | { picture: Attributes; link?: Attributes }
  | { blocks: Block[]; style: ViewStyle };

const namesOf = (names: string) => new Set(names.split(' '));

/** Elements that start a new line. All other elements are inline. */
const blockTags = namesOf(
  'address article aside blockquote caption center dd details div dl dt fieldset figcaption figure footer form ' +
    'h1 h2 h3 h4 h5 h6 header hr legend li main nav ol p pre section summary table ul',
);

/** Elements whose content isn't readable text. */
const unread = namesOf('audio head iframe object script select style svg template title video');

interface Words {
  text: string;
  look: Look;
}

/**
 * Returns the line height of a paragraph. On iOS, all lines of a paragraph have the same height, so most of the text
 * determines it, unless the largest text needs more.
 */
function lineHeightFor(line: Words[], around: Look): number {
  const { look: most } = line.reduce((longest, words) => (words.text.length > longest.text.length ? words : longest));
  const heights = [around, most].map(({ size, lineHeight }) => size * lineHeight);
  return Math.max(...heights, ...line.map(({ look }) => look.size * 1.25));
}

/** Returns a block with the text between two line breaks. */
function drawLine(words: Words[], around: Look): Block {
  const style: TextStyle = {
    fontSize: around.size,
    lineHeight: lineHeightFor(words, around),
    textAlign: around.align,
  };
  const { frame } = words[0].look;
  // Phones can't render borders and padding within a line, so a button only gets them if it is alone in its line.
  const isButton = frame && words.every(({ look }) => look.frame === frame);
  const pieces = words.map(({ text, look }) => ({
    text,
    style: wordStyle(isButton ? { ...look, background: undefined } : look),
    link: look.link,
  }));
  if (!isButton) return { pieces, style };
  const alignSelf = ({ center: 'center', right: 'flex-end' } as const)[String(around.align)] ?? 'flex-start';
  return { blocks: [{ pieces, style }], style: { ...frame, alignSelf } };
}

/** Collapses the margins between two blocks, as browsers do: only the larger margin counts. */
function movedUp(block: Block, before?: Block): Block {
  const free = before && 'blocks' in before && before.style.marginBottom;
  if (!free || !('blocks' in block) || !block.style.marginTop) return block;
  const marginTop = Math.max(Number(block.style.marginTop) - Number(free), 0);
  return { ...block, style: { ...block.style, marginTop } };
}

/** Converts the content of an element to blocks. */
export function readBlocks(children: MarkupNode[], around: Look): Block[] {
  const blocks: Block[] = [];
  let line: Words[] = [];

  function add(source: string, look: Look) {
    // Collapses spaces and line breaks to a single space, as browsers do. Non-breaking spaces stay.
    let text = look.keepsSpaces ? source : source.replace(/[ \t\r\n\f]+/g, ' ');
    if (!look.keepsSpaces && (line.at(-1)?.text ?? ' ').endsWith(' ')) text = text.replace(/^ /, '');
    if (look.isOfBullets) text = text.replace(/\S/g, '•');
    if (text && look.size >= 1) line.push({ text, look });
  }

  function endLine(isBroken = false) {
    const last = line.at(-1);
    if (last) last.text = last.text.replace(/ $/, '');
    const words = line.filter(({ text }) => text);
    if (words.length === 0 && isBroken) words.push({ text: '\u00a0', look: around });
    if (words.length > 0 && blocks.length === 0 && around.indent) {
      words[0].text = '\u3000'.repeat(around.indent) + words[0].text;
    }
    if (words.length > 0) blocks.push(drawLine(words, around));
    line = [];
  }

  function read(nodes: MarkupNode[], look: Look) {
    for (const node of nodes) {
      if (typeof node === 'string' && look.keepsSpaces) {
        node.split('\n').forEach((text, index) => {
          if (index > 0) endLine(true);
          add(text, look);
        });
      } else if (typeof node === 'string') add(node, look);
      else if (node.tag === 'br') endLine(true);
      else if (!unread.has(node.tag)) enter(node, look);
    }
  }

  function enter(element: MarkupElement, outer: Look) {
    const { tag, attributes } = element;
    const declared = declarationsOf(element);
    const { display = '' } = declared;
    if (display === 'none') return;
    if (tag === 'img') {
      endLine();
      if (attributes.src?.trim()) blocks.push({ picture: attributes, link: outer.link });
      return;
    }
    const { look, box } = lookOf(element, declared, outer);
    if (/^(block|flex|grid|table)$/.test(display) || (blockTags.has(tag) && display !== 'inline')) {
      endLine();
      for (const block of readBox(element, { ...look, background: undefined, frame: undefined }, box))
        blocks.push(movedUp(block, blocks.at(-1)));
      return;
    }
    const frame = hasEdges(box) ? box : look.frame;
    read(element.children, { ...look, background: (box.backgroundColor as string) ?? look.background, frame });
  }

  read(children, around);
  endLine();
  return blocks;
}

function readBox({ tag, attributes, children }: MarkupElement, look: Look, style: ViewStyle): Block[] {
  let blocks: Block[];
  if (tag === 'table') blocks = readTable(children, look, Number(attributes.border) > 0);
  else if (tag === 'li') blocks = readItem(children, look);
  else blocks = readBlocks(children, look);
  return Object.keys(style).length > 0 ? [{ blocks, style }] : blocks;
}

const edge = StyleSheet.hairlineWidth;
const cellEdges: ViewStyle = {
  borderColor: Colors.grey,
  borderTopWidth: edge,
  borderRightWidth: edge,
  borderBottomWidth: edge,
  borderLeftWidth: edge,
};

function readTable(children: MarkupNode[], look: Look, hasEdges: boolean): Block[] {
  const rows = readRows(children).map(({ element, cells }, index): Block => {
    const row = lookOf(element, declarationsOf(element), look);
    const blocks = cells.map((cell): Block => {
      const own = lookOf(cell.element, declarationsOf(cell.element), row.look);
      const style: ViewStyle = { padding: 4, justifyContent: 'center', ...(hasEdges && cellEdges), ...own.box };
      // Adjacent cells share a border. A cell that continues in the next row has no border in between.
      if (style.borderRightWidth && cell.column > 0) style.borderLeftWidth = 0;
      if (cell.isRest || (style.borderBottomWidth && index > 0)) style.borderTopWidth = 0;
      if (cell.rowsLeft > 0) style.borderBottomWidth = 0;
      return {
        blocks: cell.isRest ? [] : readBlocks(cell.element.children, own.look),
        style: { ...style, flex: cell.width },
      };
    });
    return { blocks, style: { ...row.box, flexDirection: 'row' } };
  });
  return [...readBlocks(contentAbove(children), look), ...rows];
}

function readItem(children: MarkupNode[], { marker = () => '•', ...look }: Look): Block[] {
  const blocks = readBlocks(children, look);
  const text = marker();
  if (!text) return blocks;
  const mark = { blocks: [drawLine([{ text, look }], look)], style: { minWidth: markerWidth } };
  return [{ blocks: [mark, { blocks, style: { flex: 1 } }], style: { flexDirection: 'row' } }];
}

const isHtml = (content: string) => /<(\/p|br|div|h\d|img|li|section|table)\b/i.test(content);

/** Converts HTML to blocks. Plain text keeps its line breaks. */
export const blocksOf = (content: string) =>
  readBlocks(parseMarkup(isHtml(content) ? content : content.replaceAll('\n', '<br>')), pageLook);

/** Returns the text of all blocks as a single line. */
export const wordsIn = (blocks: Block[]): string =>
  blocks
    .map((block) => {
      if ('picture' in block) return '';
      return 'blocks' in block ? wordsIn(block.blocks) : block.pieces.map(({ text }) => text).join('');
    })
    .join(' ')
    .replace(/\s+/g, ' ')
    .trim();
