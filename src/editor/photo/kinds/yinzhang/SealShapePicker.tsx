/*
 * Shows every stone of `shapeList` as a tile and reports the index of the one that is tapped, then
 * asks for the panel to be closed.
 */
import { ScrollView, StyleSheet } from 'react-native';

import { Touchable } from '@/kit/Touchable';
import { RetriedImage } from '@/platform/RetriedImage';
import { Fonts } from '@/services/Fonts';
import { shapeList } from '@/templates/elements/sealShapes';
import { pictureSource } from '@/templates/pictures';
import { SealText } from '@/templates/SealText';
import { Screen } from '@/theme/Screen';

import { defaultSealText, sealTextColor } from './record';

interface Props {
  onAddYinzhang: (shapeIndex: number) => void;
  /** Closes the panel that contains the picker. */
  onHide: () => void;
}

/** The stones that the user can choose from for a new seal. */
export function SealShapePicker({ onAddYinzhang, onHide }: Props) {
  // The tiles use the same default text, font and colour rule as `createYinzhang`, so each one
  // previews the seal that a tap creates. If these defaults change there, the font here must
  // follow.
  return (
    <ScrollView contentContainerStyle={styles.grid}>
      {shapeList.map(({ index, image }) => (
        <Touchable
          key={index}
          aria-label={`印章${index + 1}`}
          style={styles.tile}
          onPress={() => {
            onAddYinzhang(index);
            onHide();
          }}
        >
          <RetriedImage source={pictureSource(image)} resizeMode="contain" style={styles.stone} />
          <SealText
            text={defaultSealText}
            family={Fonts.getFonts().Zhuanti.family}
            color={sealTextColor(index)}
            shapeIndex={index}
            size={side}
          />
        </Touchable>
      ))}
    </ScrollView>
  );
}

const gap = 15;
/**
 * Five tiles and four gaps fill a row between the two paddings of 15. A screen width of 390 gives
 * (390 − 30 − 60) / 5 = 60. Rounding up instead could push the fifth tile into the next row.
 */
const side = Math.floor((Screen.width - 30 - 4 * gap) / 5);

const styles = StyleSheet.create({
  grid: {
    flexDirection: 'row',
    flexWrap: 'wrap',
    columnGap: gap,
    rowGap: 6,
    paddingHorizontal: 15,
    paddingVertical: 4,
  },
  tile: { width: side, height: side },
  stone: { position: 'absolute', width: side, height: side },
});
