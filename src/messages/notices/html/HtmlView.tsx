import { useEffect, useState } from 'react';
import { Image, StyleSheet, View, type ViewStyle } from 'react-native';

import { Text } from '@/kit/Text';
import { Touchable } from '@/kit/Touchable';
import { RetriedImage } from '@/platform/RetriedImage';
import { parseCssStyle, splitStyle } from '@/templates/markup/cssStyle';

import type { Block } from './blocks';
import type { Attributes } from './looks';

interface Props {
  blocks: Block[];
  onLink: (link: Attributes) => void;
}

/** Renders the blocks of an HTML text, one below the other. */
export function HtmlView({ blocks, onLink }: Props) {
  return blocks.map((block, index) => <BlockView key={index} block={block} onLink={onLink} />);
}

function BlockView({ block, onLink }: { block: Block } & Pick<Props, 'onLink'>) {
  if ('picture' in block) {
    const { picture, link } = block;
    const image = <Picture attributes={picture} />;
    return link ? <Touchable onPress={() => onLink(link)}>{image}</Touchable> : image;
  }
  if ('blocks' in block) {
    return (
      <View style={block.style}>
        <HtmlView blocks={block.blocks} onLink={onLink} />
      </View>
    );
  }
  return (
    <Text style={block.style}>
      {block.pieces.map(({ text, style, link }, index) => (
        <Text key={index} style={style} role={link && 'link'} onPress={link && (() => onLink(link))}>
          {text}
        </Text>
      ))}
    </Text>
  );
}

/** A picture that fills the width of its container and keeps its aspect ratio. */
function Picture({ attributes: { src, alt, style } }: { attributes: Attributes }) {
  const address = src.trim();
  const [shape, setShape] = useState<number>();
  useEffect(() => {
    let isThere = true;
    // If the size can't be determined, the picture is fitted into a container of fixed height.
    Image.getSize(
      address,
      (width, height) => isThere && width > 0 && height > 0 && setShape(width / height),
      () => undefined,
    );
    return () => void (isThere = false);
  }, [address]);
  return (
    <View style={[boxOf(style), styles.picture]}>
      <RetriedImage
        source={{ uri: address }}
        aria-label={alt}
        resizeMode="contain"
        style={shape ? { aspectRatio: shape } : styles.unknown}
      />
    </View>
  );
}

/**
 * Returns the style of the container around a picture. Leaves out width and height, and automatic margins, which would
 * make the picture narrower.
 */
function boxOf(text: string): ViewStyle {
  const { width, height, ...box } = splitStyle(parseCssStyle(text)).box;
  return Object.fromEntries(Object.entries(box).filter(([, value]) => value !== 'auto'));
}

const styles = StyleSheet.create({
  picture: { overflow: 'hidden' },
  unknown: { height: 200 },
});
