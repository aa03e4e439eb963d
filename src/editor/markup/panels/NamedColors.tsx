/*
 * Shows the traditional colours in a row that scrolls sideways and marks the one that equals the
 * given value. It keeps no choice itself: a press is reported to the parent, and the mark moves
 * when the new value comes back.
 */
import { StyleSheet, View } from 'react-native';

import { Strip } from '@/kit/Strip';
import { Text } from '@/kit/Text';
import { Touchable } from '@/kit/Touchable';
import { traditionalColors } from '@/templates/elements/traditionalColors';
import { Colors } from '@/theme/Colors';
import { Theme } from '@/theme/Theme';
import { useChosenInSight } from '@/widgets/useChosenInSight';

/**
 * `value` is a colour without opacity digits, or empty if none is to be marked. `index` is the
 * position in `traditionalColors`.
 */
interface Props {
  value: string;
  onChoose: (color: string, index: number) => void;
}

/**
 * Used for the styles as well as the scroll position, which would be wrong if only one of them
 * changed.
 */
const [side, gap] = [40, 10];

/** A list of traditional Chinese colours, with their names. */
export function NamedColors({ value, onChoose }: Props) {
  const chosen = traditionalColors.findIndex(({ color }) => color === value);
  // The colour at index 2 starts at 2 * (40 + 10) = 100 points. Without a match, no position is
  // given.
  const inSight = useChosenInSight(chosen < 0 ? undefined : chosen * (side + gap), true);
  return (
    <Strip {...inSight} contentContainerStyle={styles.strip}>
      {traditionalColors.map(({ name, color }, index) => (
        <Touchable
          key={name}
          role="radio"
          aria-label={name}
          aria-checked={index === chosen}
          onPress={() => onChoose(color, index)}
        >
          <View style={[styles.ring, index === chosen && styles.chosen]}>
            <View style={[styles.color, { backgroundColor: color }]} />
          </View>
          <Text maxScale={1} style={styles.name}>
            {name}
          </Text>
        </Touchable>
      ))}
    </Strip>
  );
}

/**
 * The ring's border is there even when transparent, so choosing a colour doesn't shift anything.
 */
const styles = StyleSheet.create({
  strip: { gap, paddingHorizontal: 15, paddingTop: 8 },
  ring: { width: side, height: side, padding: 2, borderWidth: 1, borderColor: 'transparent', borderRadius: 7 },
  // The border makes black visible on the dark panel.
  color: { flex: 1, borderWidth: 1, borderColor: '#ffffff30', borderRadius: 5 },
  chosen: { borderColor: Colors.goldenYellow },
  name: { marginTop: 4, fontSize: 12, textAlign: 'center', color: Theme.common.fontColor },
});
