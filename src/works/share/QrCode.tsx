import qrcode from 'qrcode-generator';
import Svg, { Path } from 'react-native-svg';

interface Props {
  /** The content of the code: a URL, which opens when a phone scans the code. */
  text: string;
  size: number;
  color: string;
}

/** Draws a QR code. Scanners need an empty margin around it, which the parent view has to provide. */
export function QrCode({ text, size, color }: Props) {
  const code = qrcode(0, 'M');
  code.addData(text, 'Byte');
  code.make();
  const count = code.getModuleCount();
  const indices = Array.from({ length: count }, (_, index) => index);
  // The squares are slightly larger than their grid cells. Otherwise thin gaps would be visible between them.
  const dots = indices.flatMap((row) =>
    indices.filter((column) => code.isDark(row, column)).map((column) => `M${column} ${row}h1.02v1.02h-1.02z`),
  );
  return (
    <Svg width={size} height={size} viewBox={`0 0 ${count} ${count}`}>
      <Path d={dots.join('')} fill={color} />
    </Svg>
  );
}
