import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';

import { Text } from '@/kit/Text';
import { Theme } from '@/theme/Theme';

/** The result of a search for the origin of a picture. */
export const ResultRow = ({ finding, children }: { finding: ReactNode; children?: ReactNode }) => (
  <>
    <View style={styles.row}>
      <Text style={styles.done}>追溯完成</Text>
      <Text style={styles.finding}>{finding}</Text>
      {children}
    </View>
    <Text style={styles.note}>*如发现作品被人盗用，请及时联系“持有者”进行转让，如“持有者”拒不转让请联系客服。</Text>
  </>
);

const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'baseline', gap: 10, marginHorizontal: 20, marginTop: 20 },
  done: { fontSize: 25, fontWeight: '500', color: Theme.common.fontColor },
  finding: { flex: 1, fontSize: 13, color: Theme.common.fontColor },
  note: { marginTop: 12, marginHorizontal: 20, fontSize: 12.5, color: Theme.common.fontColorLight },
});
