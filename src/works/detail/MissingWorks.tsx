import { StyleSheet } from 'react-native';

import { Text } from '@/kit/Text';
import { useUserId } from '@/models/useRecords';
import { Colors } from '@/theme/Colors';

/** Replaces a work that the service doesn't return. Guests may see their own private works again after signing in. */
export const MissingWorks = () => (
  <Text style={styles.text}>{useUserId() ? '该作品已被删除' : '该作品已被删除，或登录后才能查看'}</Text>
);

const styles = StyleSheet.create({
  text: { marginTop: 100, textAlign: 'center', fontSize: 16, color: Colors.grey },
});
