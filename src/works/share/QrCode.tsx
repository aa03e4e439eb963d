import qrcode from 'qrcode-generator';
import Svg, { Path } from 'react-native-svg';

interface Props {
  /** An address; a phone's camera opens it. */
  text: string;
  size: number;
  color: string;
}

/** A square that phones read. Whatever stands around it has to leave it some empty ground. */
export function QrCode({ text, size, color }: Props) {
  const code = qrcode(0, 'M');
  code.addData(text, 'Byte');
  code.make();
  const count = code.getModuleCount();
  const places = Array.from({ length: count }, (_, place) => place);
  // A little higher than its row: no light shines between two dots.
  const dots = places.flatMap((row) =>
    places.filter((column) => code.isDark(row, column)).map((column) => `M${column} ${row}h1.02v1.02h-1.02z`),
  );
  return (
    <Svg width={size} height={size} viewBox={`0 0 ${count} ${count}`}>
      <Path d={dots.join('')} fill={color} />
    </Svg>
  );
}
