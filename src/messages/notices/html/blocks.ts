/** A notice's HTML as what phones can draw: lines of words, pictures, and boxes around them. Nothing of it runs. */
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

/** Each stands below the one before. */
export type Block =
  | { pieces: Piece[]; style: TextStyle }
  | { picture: Attributes; link?: Attributes }
  | { blocks: Block[]; style: ViewStyle };

const namesOf = (names: string) => new Set(names.split(' '));

/** What begins a line; all other elements stand in one. */
const blockTags = namesOf(
  'address article aside blockquote caption center dd details div dl dt fieldset figcaption figure footer form ' +
    'h1 h2 h3 h4 h5 h6 header hr legend li main nav ol p pre section summary table ul',
);

/** Their contents are no words to read. */
const unread = namesOf('audio head iframe object script select style svg template title video');

interface Words {
  text: string;
  look: Look;
}

/** iPhones have one height for all lines of a paragraph: that of most words, if the largest have room in it. */
function lineHeightFor(line: Words[], around: Look): number {
  const { look: most } = line.reduce((longest, words) => (words.text.length > longest.text.length ? words : longest));
  const heights = [around, most].map(({ size, lineHeight }) => size * lineHeight);
  return Math.max(...heights, ...line.map(({ look }) => look.size * 1.25));
}

/** The words between two breaks. */
function drawLine(words: Words[], around: Look): Block {
  const style: TextStyle = {
    fontSize: around.size,
    lineHeight: lineHeightFor(words, around),
    textAlign: around.align,
  };
  const { frame } = words[0].look;
  // Inside a line phones draw no edges: a button has them where it stands alone.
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

/** Two margins that meet are one, as high as the higher. */
function movedUp(block: Block, before?: Block): Block {
  const free = before && 'blocks' in before && before.style.marginBottom;
  if (!free || !('blocks' in block) || !block.style.marginTop) return block;
  const marginTop = Math.max(Number(block.style.marginTop) - Number(free), 0);
  return { ...block, style: { ...block.style, marginTop } };
}

/** What stands in an element. */
export function readBlocks(children: MarkupNode[], around: Look): Block[] {
  const blocks: Block[] = [];
  let line: Words[] = [];

  function add(source: string, look: Look) {
    // Blanks and breaks of the source are one blank; those that somebody has entered to stay are others.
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
        node.split('\n').forEach((text, place) => {
          if (place > 0) endLine(true);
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
  const rows = readRows(children).map(({ element, cells }, place): Block => {
    const row = lookOf(element, declarationsOf(element), look);
    const blocks = cells.map((cell): Block => {
      const own = lookOf(cell.element, declarationsOf(cell.element), row.look);
      const style: ViewStyle = { padding: 4, justifyContent: 'center', ...(hasEdges && cellEdges), ...own.box };
      // Neighbours share an edge, and a cell that goes on in the next row has none there.
      if (style.borderRightWidth && cell.column > 0) style.borderLeftWidth = 0;
      if (cell.isRest || (style.borderBottomWidth && place > 0)) style.borderTopWidth = 0;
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

/** A plain text is written as it stands. */
export const blocksOf = (content: string) =>
  readBlocks(parseMarkup(isHtml(content) ? content : content.replaceAll('\n', '<br>')), pageLook);

/** All words in one line. */
export const wordsIn = (blocks: Block[]): string =>
  blocks
    .map((block) => {
      if ('picture' in block) return '';
      return 'blocks' in block ? wordsIn(block.blocks) : block.pieces.map(({ text }) => text).join('');
    })
    .join(' ')
    .replace(/\s+/g, ' ')
    .trim();
