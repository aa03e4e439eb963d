/*
 * Lays out the given tags as wrapping cells and, on a tap, reports the position of the tag before
 * pushing the search screen with the whole tag object.
 */
import { StyleSheet, View } from 'react-native';

import { useNavigator } from '@/kit/screenHooks';
import { Text } from '@/kit/Text';
import { Touchable } from '@/kit/Touchable';
import { Tools } from '@/services/Tools';
import { Theme } from '@/theme/Theme';

import type { EventTag } from '../list/feedRows';

/** Tags of current topics in two columns. Each opens the works with that tag. */
export function EventTags({ tags }: { tags: EventTag[] }) {
  const navigator = useNavigator();
  return (
    <View style={styles.grid}>
      {tags.map((tag, index) => (
        <Touchable
          key={tag.name}
          style={styles.cell}
          onPress={() => {
            // Positions are reported from 1, so the first tag sends "IndexTag1".
            Tools.UMeng.Event(`IndexTag${index + 1}`);
            navigator.push('worksSearch', { tag });
          }}
        >
          <Text style={styles.name} numberOfLines={1}>
            <Text style={styles.sign}># </Text>
            {tag.display_name}
          </Text>
        </Touchable>
      ))}
    </View>
  );
}

/**
 * Two cells of 45% fit in a line and a third doesn't, which makes the two columns. Through
 * flexGrow they fill the line, and with an odd number of tags the last cell takes the full width.
 */
const styles = StyleSheet.create({
  grid: { flexDirection: 'row', flexWrap: 'wrap', gap: 5, paddingHorizontal: 5, paddingBottom: 5 },
  cell: {
    flexGrow: 1,
    flexBasis: '45%',
    height: 38,
    justifyContent: 'center',
    paddingHorizontal: 12,
    borderRadius: 4,
    backgroundColor: Theme.worksItem.background,
  },
  name: { fontSize: 14, color: Theme.worksItem.fontColor },
  sign: { color: '#FED714' },
});
