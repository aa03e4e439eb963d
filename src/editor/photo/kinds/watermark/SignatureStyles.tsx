/** The styles in which the user's name can be signed on a picture. Their keys are stored in the user's settings. */
import type { ComponentType, ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';

import { IconFonts } from '@/kit/IconFonts';
import { ComingPicture } from '@/platform/ComingPicture';
import { Fonts } from '@/services/Fonts';
import { ArtTextRenderer } from '@/templates/artText/ArtTextRenderer';
import { pictureSource } from '@/templates/pictures';

export interface SignatureLineProps {
  /** The factor by which the whole signature is scaled. Undefined and 0 count as 1. */
  scale?: number;
  /** The colour and font of the signature. By default, it is white in the app's default font. */
  style?: { color?: string; fontFamily?: string };
  /** The text of the signature: a name, optionally followed by a line break and a second line. */
  children?: string;
}

interface Look {
  scale: number;
  color: string;
  fontFamily?: string;
}

function lookOf({ scale, style }: SignatureLineProps): Look {
  const color = style?.color || '#fff';
  return { scale: scale || 1, color, fontFamily: style?.fontFamily ?? Fonts.getDefaultFont().family };
}

/** Draws the text as SVG, so that it has exactly the same position in the finished picture as on the screen. */
const Words = ({ text, look: { scale, color, fontFamily } }: { text: string; look: Look }) => (
  <ArtTextRenderer
    text={text}
    alignment="left"
    room={{ side: 0, top: 0.2, bottom: 0.2 }}
    look={{ color }}
    fontFamily={fontFamily}
    fontWeight="normal"
    fontSize={10 * scale}
    lineHeight={1.4}
  />
);

/**
 * Creates a style that puts a mark before the name. If there is a second line, the mark is vertically centred beside
 * both.
 */
export function behind(mark: (look: Look) => ReactNode): ComponentType<SignatureLineProps> {
  return function SignatureLine(props) {
    const look = lookOf(props);
    return (
      <View style={styles.line}>
        <View style={[styles.mark, { marginRight: 2 * look.scale }]}>{mark(look)}</View>
        <Words text={props.children ?? ''} look={look} />
      </View>
    );
  };
}

const word = (written: string) => behind((look) => <Words text={written} look={look} />);

const picture = (name: string, size: number) =>
  behind(({ scale, color }) => (
    <ComingPicture
      source={pictureSource(name)}
      resizeMode="contain"
      tintColor={color}
      style={{ width: size * scale, height: size * scale }}
    />
  ));

/** The app's own lettering, without the user's name. */
function AppMark(props: SignatureLineProps) {
  const { scale, color } = lookOf(props);
  const size = { width: 40 * scale, height: 10 * scale };
  return (
    <ComingPicture source={pictureSource('signature-words')} resizeMode="contain" tintColor={color} style={size} />
  );
}

/** The styles in menu order. */
export const SignatureStyles = {
  Watermark0: AppMark,
  Watermark1: word('by.'),
  Watermark2: word('@'),
  Watermark3: behind(({ scale, color }) => <IconFonts name="feather" size={13 * scale} color={color} />),
  Watermark4: behind(({ scale }) => (
    <ComingPicture
      source={pictureSource('signature-seal')}
      resizeMode="contain"
      style={{ width: 12 * scale, height: 12 * scale }}
    />
  )),
  Watermark5: picture('signature-plum', 13),
  Watermark6: picture('signature-moon', 12),
} satisfies Record<string, ComponentType<SignatureLineProps>>;

export type SignatureStyle = keyof typeof SignatureStyles;

const styles = StyleSheet.create({
  line: { flexDirection: 'row' },
  mark: { alignItems: 'center', justifyContent: 'center' },
});
