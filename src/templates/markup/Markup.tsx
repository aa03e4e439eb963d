/** Renders markup. The components for the tags are in `tags/`; this file lays out the text between them. */
import { type ComponentType, memo, type ReactNode } from 'react';
import { StyleSheet, Text, type TextStyle } from 'react-native';

import { keptInFont } from '@/platform/fontWeight';
import { withLastLine } from '@/platform/lastLine';
import { withRoom } from '@/platform/textShadow';

import { type MarkupStyle, parseCssStyle, splitStyle } from './cssStyle';
import { Box, standardTags } from './tags/standardTags';
import type { MarkupElement, MarkupNode } from './tree';

export interface TagProps {
  attributes: Record<string, string>;
  /** The parsed `style` attribute. */
  style: MarkupStyle;
  /** The style of the texts in this element, including inherited properties. */
  textStyle: TextStyle;
  /** The contents as markup nodes, for tags that render these in their own way. */
  nodes: MarkupNode[];
  /** The rendered contents. */
  children?: ReactNode;
}

export type Tags = Record<string, ComponentType<TagProps>>;

interface Props {
  nodes: MarkupNode[];
  /** Additional tags, which replace standard tags of the same name. */
  tags?: Tags;
}

export const Markup = memo(function Markup({ nodes, tags }: Props) {
  return drawContents(nodes, {}, { ...standardTags, ...tags });
});

/** The tags that are part of a line of text, with their default styles. */
const inlineTags = new Map<string, TextStyle>([
  ['span', {}],
  ['br', {}],
  ['b', { fontWeight: 'bold' }],
  ['strong', { fontWeight: 'bold' }],
  ['i', { fontStyle: 'italic' }],
  ['em', { fontStyle: 'italic' }],
  ['u', { textDecorationLine: 'underline' }],
]);

const isInline = (node: MarkupNode) => typeof node === 'string' || inlineTags.has(node.tag);

const inlineStyle = ({ tag, attributes }: MarkupElement): TextStyle => ({
  ...inlineTags.get(tag),
  ...parseCssStyle(attributes.style),
});

/**
 * Renders adjacent texts and inline tags as one paragraph, unless the box spreads its contents (`justify-content:
 * space-between`, for example). All other elements are rendered separately.
 */
function drawContents(nodes: MarkupNode[], textStyle: TextStyle, tags: Tags, isSpread = false): ReactNode {
  const groups: MarkupNode[][] = [];
  nodes.forEach((node, at) => {
    if (!isSpread && at > 0 && isInline(node) && isInline(nodes[at - 1])) groups.at(-1)!.push(node);
    else groups.push([node]);
  });
  return groups.map((group, key) =>
    isInline(group[0]) ? drawParagraph(group, textStyle, key) : drawElement(group[0], textStyle, tags, key),
  );
}

function drawElement(node: MarkupNode, textStyle: TextStyle, tags: Tags, key: number): ReactNode {
  if (typeof node === 'string') return node;
  const Tag = Object.hasOwn(tags, node.tag) ? tags[node.tag] : Box;
  const style = parseCssStyle(node.attributes.style);
  const inside = { ...textStyle, ...splitStyle(style).text };
  return (
    <Tag key={key} attributes={node.attributes} style={style} textStyle={inside} nodes={node.children}>
      {drawContents(node.children, inside, tags, style.justifyContent?.startsWith('space'))}
    </Tag>
  );
}

/** Removes the line breaks and indentation that only format the markup and aren't part of its text. */
const withoutIndents = (text: string) =>
  text.replace(/[ \t\n]+/g, (space, start: number) => {
    if (!space.includes('\n')) return space;
    return start === 0 || start + space.length === text.length ? '' : ' ';
  });

function drawParagraph(nodes: MarkupNode[], textStyle: TextStyle, key: number): ReactNode {
  const written = nodes.filter((node) => typeof node !== 'string' || withoutIndents(node) !== '');
  if (written.every((node) => typeof node === 'string' && node.trim() === '')) return null;
  const [first] = written;
  const alone = written.length === 1 && typeof first !== 'string' && first.tag !== 'br' ? first : undefined;
  const style = { ...textStyle, ...(alone && inlineStyle(alone)) };
  return (
    <Text key={key} allowFontScaling={false} style={withLastLine(withRoom([styles.text, keptInFont(style)]))}>
      {drawInline(alone?.children ?? written, style)}
    </Text>
  );
}

function drawInline(nodes: MarkupNode[], around: TextStyle): ReactNode {
  return nodes.map((node, key) => {
    if (typeof node === 'string') return withoutIndents(node);
    if (node.tag === 'br') return '\n';
    const style = inlineStyle(node);
    const { fontFamily, fontWeight } = { ...around, ...style };
    return (
      <Text key={key} style={withLastLine([style, keptInFont({ fontFamily, fontWeight })])}>
        {drawInline(node.children, { fontFamily, fontWeight })}
      </Text>
    );
  });
}

const styles = StyleSheet.create({
  /** Without the extra space that Android adds above and below, text has the same height on all systems. */
  text: { includeFontPadding: false },
});
