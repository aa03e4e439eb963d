import { StyleSheet } from 'react-native';

import { Strip } from '@/kit/Strip';
import { Touchable } from '@/kit/Touchable';
import { RetriedImage } from '@/platform/RetriedImage';
import { pictureSource } from '@/templates/pictures';
import { Colors } from '@/theme/Colors';
import { useChosenInSight } from '@/widgets/useChosenInSight';

import { ControlRow } from './ControlRow';

interface Props<Choice> {
  /** The label in front of the pictures. */
  subject?: string;
  pictures: readonly Choice[];
  /** The index of the component's current picture, or -1 if it isn't in the list. */
  chosen: number;
  /** For pictures that are much wider than high. */
  isWide?: boolean;
  /** The colour in which the pictures are drawn. By default they keep their own colours. */
  tintColor?: string;
  onChoose: (picture: Choice, index: number) => void;
}

/** A horizontal list of pictures from which the user chooses one for a component. */
export function PictureStrip<Choice extends { image: string }>(props: Props<Choice>) {
  const { subject, pictures, chosen, isWide, tintColor, onChoose } = props;
  const step = (isWide ? WIDE : SIDE) + 2 * EDGE + GAP;
  const inSight = useChosenInSight(chosen < 0 ? undefined : chosen * step, true);
  const strip = (
    <Strip {...inSight} contentContainerStyle={[styles.strip, subject !== undefined && styles.afterSubject]}>
      {pictures.map((picture, index) => (
        <Touchable
          key={index}
          role="radio"
          aria-label={`图案${index + 1}`}
          aria-checked={index === chosen}
          style={[styles.tile, index === chosen && styles.active]}
          onPress={() => onChoose(picture, index)}
        >
          <RetriedImage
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
/** The space between a picture and the border of its tile, in points. */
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
