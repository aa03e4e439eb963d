import { StyleSheet, View } from 'react-native';

import { spokenAs } from '@/kit/spokenAs';
import { Text } from '@/kit/Text';
import { Colors } from '@/theme/Colors';
import { Theme } from '@/theme/Theme';

/** A badge with the number of unread messages, at the upper right corner of its container. Hidden if there are none. */
export function CountDisc({ count }: { count: number }) {
  if (count === 0) return null;
  return (
    <View {...spokenAs(`${count}条未读`)} style={styles.disc}>
      <Text withoutScale style={styles.count}>
        {count > 99 ? '···' : count}
      </Text>
    </View>
  );
}

const styles = StyleSheet.create({
  disc: {
    position: 'absolute',
    top: -5,
    right: -7,
    minWidth: 20,
    height: 20,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: 10,
    backgroundColor: Colors.red,
  },
  count: { fontSize: 11, fontWeight: 'bold', color: Theme.common.fontColor },
});
