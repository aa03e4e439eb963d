/** Renders a badge without any interaction. */
import { useContext } from 'react';
import { type ImageSourcePropType, StyleSheet, View } from 'react-native';
import { G, Path } from 'react-native-svg';

import { PlacedTexts } from '@/editor/photo/kinds/PlacedTexts';
import { useUser } from '@/models/useRecords';
import { ComingPicture } from '@/platform/ComingPicture';
import { LetterDrawing } from '@/platform/LetterDrawing';
import { Constants } from '@/services/Constants';

import type { Size } from '../../component';
import type { AlmanacLine } from '../almanac';
import { HintsShown } from '../StampFrame';
import type { BadgeRecord } from './catalogue';
import type { DrawnBadge } from './dayBadges';

interface Props {
  badge: BadgeRecord;
  box: Size;
  color: string;
  day: Date;
  taboo?: AlmanacLine;
}

/**
 * The user's own picture comes first, then the placeholder for a missing one, then the bundled
 * pictures, then the written date. A badge with none of these leaves an empty box of the full
 * size.
 */
export function BadgeDrawing({ badge, box, color, day, taboo }: Props) {
  const user = useUser();
  const { specialType, pictures, write } = badge;
  const own = (specialType === 'logo' && user?.logo) || (specialType === 'qr' && user?.qr);
  let drawing;
  if (own) drawing = <Whole source={{ uri: own }} box={box} />;
  else if (specialType === 'logo' || specialType === 'qr')
    drawing = <NoPicture kind={specialType} width={box.width} color={color} />;
  else if (pictures) {
    // The position of the colour in `Constants.colors` selects the picture. An unknown colour
    // gives -1, which is raised to 0, the first picture. The remainder keeps the index in range:
    // with two pictures, position 3 selects picture 1, and a single picture serves all colours.
    const tone = Math.max((Constants.colors as string[]).indexOf(color), 0) % pictures.length;
    drawing = <Whole source={pictures[tone]} box={box} />;
  } else if (write) drawing = <Written badge={write({ day, taboo })} box={box} color={color} />;
  return <View style={[styles.box, box]}>{drawing}</View>;
}

const Whole = ({ source, box }: { source: ImageSourcePropType; box: Size }) => (
  <ComingPicture source={source} resizeMode="contain" style={box} />
);

function Written({ badge, box, color }: { badge: DrawnBadge; box: Size; color: string }) {
  // Takes the greatest width at which the drawing fits the box in both directions. A drawing of
  // 100 × 50 in a box of 60 × 20 gets the width 20 × 100 / 50 = 40, because the height is the
  // tighter limit.
  const width = Math.min(box.width, (box.height * badge.box.width) / badge.box.height);
  return <PlacedTexts {...badge} width={width} color={color} hasGlow />;
}

/**
 * Three nested squares with sides of 28, 18 and 10. They look like a frame around a filled square
 * only because the path is filled with `evenodd`, which leaves the middle one hollow.
 */
const finder = (x: number, y: number) =>
  `M${x} ${y}h28v28h-28zM${x + 5} ${y + 5}v18h18v-18zM${x + 9} ${y + 9}h10v10h-10z`;
const signs = {
  qr: {
    path: `${finder(4, 4)}${finder(68, 4)}${finder(4, 52)}M38 4h8v14h-8zM52 10h8v20h-8zM38 26h8v8h-8zM40 42h14v8h-14zM62 40h8v8h-8zM78 40h18v8h-18zM40 58h8v22h-8zM56 54h12v12h-12zM74 56h8v8h-8zM88 54h8v14h-8zM56 72h20v8h-20zM84 74h12v6h-12z`,
    words: '请上传二维码',
  },
  logo: {
    path: 'M18 4h64c0 8 6 14 14 14v44c-8 0-14 6-14 14H18c0-8-6-14-14-14V18c8 0 14-6 14-14zM22 8c-2 7-7 12-14 14v36c7 2 12 7 14 14h56c2-7 7-12 14-14V22c-7-2-12-7-14-14zM26 25h48v1.6h-48zM26 54h48v1.6h-48z',
    words: '请上传 LOGO',
  },
};

/**
 * The placeholder for a missing logo or QR code. Its text asks the user to upload one, which a double tap on the badge
 * does.
 */
function NoPicture({ kind, width, color }: { kind: 'logo' | 'qr'; width: number; color: string }) {
  // The box around the placeholder keeps its size, so hiding the hint doesn't shift the badge.
  if (!useContext(HintsShown)) return null;
  const { path, words } = signs[kind];
  // The coordinates belong to a square of 100 units, like those of the signs. The signs end at y
  // 80, which leaves room for the words below. At a width of 52 the path is scaled by 0.52.
  const texts = [{ text: words, x: 50, y: 92, size: 14 }];
  if (kind === 'logo') texts.push({ text: 'LOGO', x: 50, y: 40, size: 20 });
  return (
    <View>
      <LetterDrawing size={{ width, height: width }} reach={0}>
        <G transform={`scale(${width / 100})`}>
          <Path d={path} fill={color} fillRule="evenodd" />
        </G>
      </LetterDrawing>
      <PlacedTexts box={{ width: 100, height: 100 }} texts={texts} width={width} color={color} hasGlow />
    </View>
  );
}

const styles = StyleSheet.create({
  box: { alignItems: 'center', justifyContent: 'center' },
});
