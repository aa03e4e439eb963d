import { StyleSheet, View } from 'react-native';

import { Text } from '@/kit/Text';
import { Touchable } from '@/kit/Touchable';
import { Colors } from '@/theme/Colors';
import { Theme } from '@/theme/Theme';
import { shortCount } from '@/widgets/countText';

interface Props {
  /** The names of the lists, and how many items each contains. */
  counts: [name: string, count?: number][];
  /** The index of the visible list. */
  segment: number;
  onChoose: (segment: number) => void;
}

const HEIGHT = 44;

/** The tabs that switch between lists, such as comments and likes. */
export const RemarkTitles = ({ counts, segment, onChoose }: Props) => (
  <View role="tablist" style={styles.row}>
    {counts.map(([name, count = 0], index) => {
      const isActive = index === segment;
      return (
        <Touchable key={name} role="tab" aria-selected={isActive} style={styles.tab} onPress={() => onChoose(index)}>
          <Text style={isActive ? styles.activeText : styles.text}>{`${name} ${shortCount(count)}`}</Text>
          <View style={[styles.underline, isActive && styles.activeLine]} />
        </Touchable>
      );
    })}
  </View>
);

const styles = StyleSheet.create({
  row: {
    height: HEIGHT,
    flexDirection: 'row',
    paddingHorizontal: 5,
    borderBottomWidth: 1,
    borderBottomColor: Theme.common.borderColor,
    backgroundColor: Theme.backgroundLight,
  },
  tab: { height: HEIGHT, alignItems: 'center', justifyContent: 'flex-end', paddingHorizontal: 12 },
  text: { fontSize: 15, color: Colors.grey },
  activeText: { fontSize: 15, fontWeight: 'bold', color: Theme.common.fontColor },
  underline: { width: 28, height: 3, marginTop: 8, borderRadius: 2 },
  activeLine: { backgroundColor: Colors.goldenYellow },
});
