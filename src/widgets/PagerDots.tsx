import { type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native';

interface Props {
  count: number;
  page: number;
  /** An additional style for the row of dots, for example to change its distance from the pager's lower edge. */
  style?: StyleProp<ViewStyle>;
}

/** The dots at the lower edge of a pager that show which page is visible. They ignore touches. */
export function PagerDots({ count, page, style }: Props) {
  return (
    <View pointerEvents="none" style={[styles.row, style]}>
      {Array.from({ length: count }, (_, index) => (
        <View key={index} style={[styles.dot, index === page && styles.current]} />
      ))}
    </View>
  );
}

const styles = StyleSheet.create({
  row: { position: 'absolute', bottom: 10, left: 0, right: 0, flexDirection: 'row', justifyContent: 'center' },
  dot: { width: 6, height: 6, marginHorizontal: 4, borderRadius: 3, backgroundColor: '#ffffff50' },
  current: { backgroundColor: '#fff' },
});
