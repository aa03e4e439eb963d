import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';

import { Touchable } from '@/kit/Touchable';
import { Colors } from '@/theme/Colors';

interface Props {
  color: string;
  selected: boolean;
  /** The name for screen readers. By default it is the hexadecimal code of the colour. */
  label?: string;
  /** The colour of a border, for colours that can't be seen on the panel's background. */
  edge?: string;
  /** The content that replaces the coloured circle. */
  children?: ReactNode;
  onPress: () => void;
}

/** A round colour to choose. Its touch area includes the space around it. */
export function Swatch({ color, selected, label = color, edge, children, onPress }: Props) {
  // The golden yellow ring that marks the chosen colour can't be seen around yellow.
  const selectedRing = color === '#ffd012' ? '#fff' : Colors.goldenYellow;
  return (
    <Touchable role="radio" aria-label={label} aria-checked={selected} style={styles.room} onPress={onPress}>
      <View style={[styles.ring, selected && { borderColor: selectedRing }]}>
        {children ?? (
          <View
            style={[
              styles.circle,
              { backgroundColor: color },
              edge && !selected && [styles.edge, { borderColor: edge }],
            ]}
          />
        )}
      </View>
    </Touchable>
  );
}

const styles = StyleSheet.create({
  room: { flex: 1, height: 40, alignItems: 'center', justifyContent: 'center' },
  ring: { padding: 2, borderWidth: 1, borderColor: 'transparent', borderRadius: 13 },
  circle: { width: 20, height: 20, borderRadius: 10 },
  edge: { borderWidth: 1 },
});
