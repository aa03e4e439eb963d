import { StyleSheet, View, type ViewStyle } from 'react-native';

import { type ControlProps, ControlRow } from '@/editor/controls/ControlRow';
import { Touchable } from '@/kit/Touchable';
import { Colors } from '@/theme/Colors';

/** The positions to choose from. `mark` is the position of the small white mark in its tile of 32 × 30 points. */
const positions: Record<string, { label: string; mark: ViewStyle }> = {
  'bottom-left': { label: '左下', mark: { bottom: 5, left: 5 } },
  'bottom-center': { label: '下方居中', mark: { bottom: 5, left: 11 } },
  'bottom-right': { label: '右下', mark: { bottom: 5, right: 5 } },
  'top-left': { label: '左上', mark: { top: 5, left: 5 } },
  'top-center': { label: '上方居中', mark: { top: 5, left: 11 } },
  'top-right': { label: '右上', mark: { top: 5, right: 5 } },
};

/** A control for an element's position: a corner of the picture, or the centre of its upper or lower edge. */
export function PositionPicker({ name, subject, value, onChange }: ControlProps<string>) {
  return (
    <ControlRow subject={subject}>
      <View role="radiogroup" aria-label={subject} style={styles.tiles}>
        {Object.entries(positions).map(([position, { label, mark }]) => {
          const selected = position === value;
          return (
            <Touchable
              key={position}
              role="radio"
              aria-label={label}
              aria-checked={selected}
              style={[styles.tile, selected && styles.selected]}
              onPress={() => onChange?.({ [name]: position }, true)}
            >
              <View style={[styles.mark, mark]} />
            </Touchable>
          );
        })}
      </View>
    </ControlRow>
  );
}

const styles = StyleSheet.create({
  tiles: { flex: 1, flexDirection: 'row', justifyContent: 'space-between' },
  tile: {
    width: 34,
    height: 32,
    borderWidth: 1,
    borderColor: 'transparent',
    borderRadius: 5,
    backgroundColor: '#2b2d30',
  },
  selected: { borderColor: Colors.goldenYellow },
  mark: { position: 'absolute', width: 8, height: 5, borderRadius: 1, backgroundColor: '#fff' },
});
