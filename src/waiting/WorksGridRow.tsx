/*
 * Places two stacks of works side by side. The caller decides which work goes into which column;
 * nothing here measures or balances them, so equal heights depend on that split.
 */
import { StyleSheet, View } from 'react-native';

import type { WorksRecord } from '@/api/works';
import { Theme } from '@/theme/Theme';
import { WorksGridItem, type WorksRow } from '@/works/card/WorksGridItem';

/**
 * Ids must be unique within a column, where they serve as React keys.
 */
interface Props {
  item: { left: WorksRow[]; right: WorksRow[] };
  showDetail?: (works: WorksRecord) => void;
}

/** A list row that shows works in two columns of the same height. */
export function WorksGridRow({ item, showDetail }: Props) {
  return (
    <View style={styles.row}>
      {(['left', 'right'] as const).map((column) => (
        <View key={column}>
          {item[column].map((works) => (
            <WorksGridItem key={works.id} item={works} showDetail={showDetail} />
          ))}
        </View>
      ))}
    </View>
  );
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row', paddingHorizontal: 2.5, backgroundColor: Theme.backgroundLight },
});
