import type { ReactNode } from 'react';
import { View } from 'react-native';

import { Text } from '@/kit/Text';
import { StyleSheet } from '@/theme/StyleSheet';
import { Theme } from '@/theme/Theme';

/** What has come of the search for a picture's origin. */
export const ResultRow = ({ finding, children }: { finding: ReactNode; children?: ReactNode }) => (
  <View style={styles.row}>
    <Text style={styles.done}>追溯完成</Text>
    <Text style={styles.finding}>{finding}</Text>
    {children}
  </View>
);

const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'baseline', gap: 10, marginHorizontal: 20, marginTop: 20 },
  done: { fontSize: 25, fontWeight: '500', color: Theme.common.fontColor },
  finding: { flex: 1, fontSize: 13, color: Theme.common.fontColor },
});
