import { type StyleProp, StyleSheet, type TextStyle } from 'react-native';

import type { WorksRecord } from '@/api/works';
import { Text } from '@/kit/Text';

/** In lists to discover from, and in those of featured works alone, the badge would say nothing. */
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
