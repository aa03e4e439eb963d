/*
 * Maps tag names of the markup to the components that draw them. Each component receives the
 * attributes as strings, converts them itself, and combines them with the style that it is given.
 * Tags that show lettering read their text from the nodes or from an attribute, not from rendered
 * children. `Box` is exported separately and isn't in the map.
 */
import { type ImageResizeMode, StyleSheet, View } from 'react-native';

import { Icons } from '@/kit/Icons';
import { ComingPicture } from '@/platform/ComingPicture';
import { VerticalText } from '@/widgets/VerticalText';

import { shapeList } from '../../elements/sealShapes';
import { pictureSource } from '../../pictures';
import { SealText } from '../../SealText';
import { parseCssStyle, splitStyle } from '../cssStyle';
import type { TagProps, Tags } from '../Markup';
import { textOf } from '../tree';
import { ArtText } from './ArtText';

export const Box = ({ style, children }: TagProps) => <View style={splitStyle(style).box}>{children}</View>;

/** Parses the number at the beginning of an attribute. Returns undefined if there is none. */
const numberOf = (text = '') => (/^-?[\d.]/.test(text) ? parseFloat(text) : undefined);

function Picture({ attributes, style }: TagProps) {
  const { src, 'tint-color': tintColor, 'resize-mode': resizeMode = 'cover' } = attributes;
  // `numberOf` drops units, so `120px` becomes 120. A missing size stays undefined and leaves the
  // dimension to `style`, which comes later in the list and wins.
  const size = { width: numberOf(attributes.width), height: numberOf(attributes.height) };
  const borderRadius = numberOf(attributes['border-radius']);
  // Without an address an empty view keeps the picture's place, so that the layout around it
  // doesn't shift.
  if (!src) return <View style={[size, style]} />;
  return (
    <ComingPicture
      source={pictureSource(src)}
      resizeMode={resizeMode as ImageResizeMode}
      style={[size, { borderRadius, tintColor }, style as object]}
    />
  );
}

function Columns({ attributes, style, textStyle, nodes }: TagProps) {
  // The inherited line height is left out, so it never reaches the vertical text. The tag's own
  // `font-style` comes after the inherited style and overrides it.
  const { lineHeight: _, ...inherited } = textStyle;
  const text = textOf(nodes).trim();
  if (!text) return null;
  return (
    <VerticalText
      text={text}
      style={style}
      fontStyle={[inherited, parseCssStyle(attributes['font-style'])]}
      direction={attributes.direction}
      useViewWrapper={attributes.version === '2.0'}
    />
  );
}

function Line({ attributes, style }: TagProps) {
  const angle = numberOf(attributes.rotate);
  // The comparison with undefined lets an angle of 0 through, which then replaces a transform in
  // `style`. `45deg` is read as 45 and written as `45deg` again.
  return <View style={[style, angle !== undefined && { transform: [{ rotate: `${angle}deg` }] }]} />;
}

function Glyph({ attributes, style }: TagProps) {
  const { type, name, size, color } = attributes;
  // `hasOwn` also rejects names that every object inherits, such as `constructor`, which a plain
  // lookup would return as if it were an icon set.
  if (!Object.hasOwn(Icons, type)) return null;
  const Icon = Icons[type as 'IconFonts'];
  return <Icon name={name as 'feather'} size={numberOf(size)} color={color} style={style} />;
}

/**
 * `Seal` can be named here before its declaration because function declarations are hoisted.
 */
export const standardTags: Tags = {
  img: Picture,
  vertical: Columns,
  line: Line,
  icons: Glyph,
  'art-text': ArtText,
  yinzhang: Seal,
};

/** A seal of 100 by 100 units: a few characters on a coloured stone. */
function Seal({ attributes }: TagProps) {
  // A missing index or one that is no number becomes 0, the first shape.
  const shapeIndex = Number(attributes.index) || 0;
  const {
    // The picture of the stone. It is missing if another version of the app stored a picture from a server that isn't
    // allowed here; the stone is then chosen by `index`.
    'background-image': stone = '',
    'tint-color': tintColor,
    'font-family': font = '',
    text,
    color,
  } = attributes;
  // A stored stone wins over the index. An index beyond the list, such as 999, shows the first
  // shape's picture, while `SealText` still receives 999.
  return (
    <View style={styles.seal}>
      <ComingPicture
        source={pictureSource(stone || (shapeList[shapeIndex] ?? shapeList[0]).image)}
        resizeMode="contain"
        style={[styles.stone, { tintColor }]}
      />
      <SealText text={text} family={font.split(';')[0]} color={color} shapeIndex={shapeIndex} size={100} />
    </View>
  );
}

const styles = StyleSheet.create({
  seal: { width: 100, height: 100 },
  stone: { position: 'absolute', width: 100, height: 100 },
});
