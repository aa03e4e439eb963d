import { Image, StyleSheet } from 'react-native';

import { Strip } from '@/kit/Strip';
import { Touchable } from '@/kit/Touchable';
import { pictureSource } from '@/templates/pictures';
import { Colors } from '@/theme/Colors';
import { useChosenInSight } from '@/widgets/useChosenInSight';

import { ControlRow } from './ControlRow';

interface Props<Choice> {
  /** Stands before them. */
  subject?: string;
  pictures: readonly Choice[];
  /** The place of the one that the component has; -1: none of these. */
  chosen: number;
  /** Pictures that are much wider than high. */
  isWide?: boolean;
  /** The pictures' own colours when absent. */
  tintColor?: string;
  onChoose: (picture: Choice, place: number) => void;
}

/** Other pictures that a component can show. */
export function PictureStrip<Choice extends { image: string }>(props: Props<Choice>) {
  const { subject, pictures, chosen, isWide, tintColor, onChoose } = props;
  const step = (isWide ? WIDE : SIDE) + 2 * EDGE + GAP;
  const inSight = useChosenInSight(chosen < 0 ? undefined : chosen * step, true);
  const strip = (
    <Strip {...inSight} contentContainerStyle={[styles.strip, subject !== undefined && styles.afterSubject]}>
      {pictures.map((picture, place) => (
        <Touchable
          key={place}
          role="radio"
          aria-label={`图案${place + 1}`}
          aria-checked={place === chosen}
          style={[styles.tile, place === chosen && styles.active]}
          onPress={() => onChoose(picture, place)}
        >
          <Image
            source={pictureSource(picture.image)}
            resizeMode="contain"
            tintColor={tintColor}
            style={isWide ? styles.wide : styles.picture}
          />
        </Touchable>
      ))}
    </Strip>
  );
  if (subject === undefined) return strip;
  return (
    <ControlRow subject={subject} style={styles.row} moreStyle={styles.noMore}>
      {strip}
    </ControlRow>
  );
}

const [SIDE, WIDE, GAP] = [42, 110, 8];
/** Around each. */
const EDGE = 5;

const styles = StyleSheet.create({
  strip: { gap: GAP, paddingHorizontal: 15, paddingVertical: 8 },
  afterSubject: { paddingLeft: 0 },
  row: { paddingRight: 0 },
  noMore: { display: 'none' },
  tile: { padding: EDGE - 1, borderWidth: 1, borderColor: 'transparent', borderRadius: 6 },
  active: { borderColor: Colors.goldenYellow },
  picture: { width: SIDE, height: SIDE },
  wide: { width: WIDE, height: SIDE },
});
