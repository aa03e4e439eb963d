import { behind, SignatureStyles } from '@/editor/photo/kinds/watermark/SignatureStyles';
import { IconFonts } from '@/kit/IconFonts';
import type { WaterMarkSettings } from '@/services/Config';

const { Watermark0, Watermark1, Watermark2, Watermark3, Watermark4, Watermark5, Watermark6 } = SignatureStyles;
const Mountain = behind(({ scale, color }) => <IconFonts name="mountain" size={13 * scale} color={color} />);

/** The styles of the signature. `type` in the user's settings is the number of a style, starting with 1. */
const styles = [Watermark0, Watermark2, Watermark3, Mountain, Watermark1, Watermark4, Watermark5, Watermark6];

interface Props extends Omit<WaterMarkSettings, 'enabled'> {
  color?: string;
  /** The factor by which the signature is enlarged, because the picture is rendered larger than it is shown. */
  scale?: number;
}

/** The user's name on a picture, in one of eight styles. */
export function SignatureMark({ type, username, signature, color, scale = 1 }: Props) {
  const Signature = styles[type - 1] ?? Watermark2;
  const isShort = Signature === Watermark1 || Signature === Watermark2;
  return (
    <Signature scale={1.1 * scale} style={{ color }}>
      {[username, !isShort && signature].filter(Boolean).join('\n')}
    </Signature>
  );
}
