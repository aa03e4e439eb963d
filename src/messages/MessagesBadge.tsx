import { View } from 'react-native';

import { Text } from '@/kit/Text';
import { Colors } from '@/theme/Colors';
import { StyleSheet } from '@/theme/StyleSheet';
import { Theme } from '@/theme/Theme';

import { useUnread } from './unread';

/** How much is unread in all, at the messages tab. */
export function MessagesBadge() {
  const count = useUnread();
  if (count === 0) return null;
  return (
    <View aria-label={`${count}条未读`} style={styles.disc}>
      <Text withoutScale style={[styles.count, count > 99 && styles.long]}>
        {count > 999 ? '···' : count}
      </Text>
    </View>
  );
}

const styles = StyleSheet.create({
  disc: {
    position: 'absolute',
    top: 2,
    right: 6,
    minWidth: 16,
    height: 16,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: 8,
    backgroundColor: Colors.red,
  },
  count: { fontSize: 9, fontWeight: 'bold', color: Theme.common.fontColor },
  long: { fontSize: 7 },
});
