import { type StyleProp, StyleSheet, type TextStyle } from 'react-native';

import type { WorksRecord } from '@/api/works';
import { Text } from '@/kit/Text';

/**
 * Whether to show the badge 精选 on a work. The badge is redundant in the "discover" list and in lists that contain only
 * featured works.
 */
export const isFeatured = ({ status }: WorksRecord, list: { filter?: string; featureMode?: boolean }) =>
  status === 1 && list.filter !== 'discover' && !list.featureMode;

export const FeaturedBadge = ({ style }: { style?: StyleProp<TextStyle> }) => (
  <Text style={[styles.badge, style]}>精选</Text>
);

const styles = StyleSheet.create({
  badge: {
    paddingHorizontal: 5,
    borderRadius: 4,
    overflow: 'hidden',
    fontSize: 12,
    lineHeight: 18,
    color: '#fff',
    backgroundColor: '#f4147a',
  },
});
