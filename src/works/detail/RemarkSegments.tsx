import { View } from 'react-native';

import { Touchable } from '@/kit/Touchable';
import { Colors } from '@/theme/Colors';
import { StyleSheet } from '@/theme/StyleSheet';
import { Theme } from '@/theme/Theme';

import { CommentCountButton, LikeButton } from '../card/countButtons';

interface Props {
  worksId: number;
  /** 0 the comments, 1 the likes. */
  segment: number;
  onChoose: (segment: number) => void;
}

const SEGMENTS_HEIGHT = 44;

/** How many comments and likes a work has, as the titles of the two lists. */
export function RemarkSegments({ worksId, segment, onChoose }: Props) {
  return (
    <View role="tablist" style={styles.row}>
      {[CommentCountButton, LikeButton].map((Count, place) => {
        const isActive = place === segment;
        return (
          <Touchable key={place} role="tab" aria-selected={isActive} style={styles.tab} onPress={() => onChoose(place)}>
            <Count worksId={worksId} textOnly skipPress textStyle={isActive ? styles.activeText : styles.text} />
            <View style={[styles.underline, isActive && styles.activeLine]} />
          </Touchable>
        );
      })}
    </View>
  );
}

const styles = StyleSheet.create({
  row: {
    height: SEGMENTS_HEIGHT,
    flexDirection: 'row',
    paddingHorizontal: 5,
    borderBottomWidth: 1,
    borderBottomColor: Theme.common.borderColor,
    backgroundColor: Theme.backgroundLight,
  },
  tab: { height: SEGMENTS_HEIGHT, alignItems: 'center', justifyContent: 'flex-end', paddingHorizontal: 12 },
  text: { fontSize: 15, color: Colors.grey },
  activeText: { fontSize: 15, fontWeight: 'bold', color: Theme.common.fontColor },
  underline: { width: 28, height: 3, marginTop: 8, borderRadius: 2 },
  activeLine: { backgroundColor: Colors.goldenYellow },
});
