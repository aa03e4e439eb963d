import { View } from 'react-native';

import { BasePage } from '@/kit/BasePage';
import { Text } from '@/kit/Text';
import { Colors } from '@/theme/Colors';
import { StyleSheet } from '@/theme/StyleSheet';
import { Theme } from '@/theme/Theme';

interface Props {
  /** What users will find here. */
  title: string;
  /** Shown as a tab of the home screen: there is nothing to go back to. */
  isAtIndex?: boolean;
}

/** Stands in for every screen that isn't built yet. */
export function ComingScreen({ title, isAtIndex }: Props) {
  return (
    <BasePage navItems={{ title: { text: title }, leftItem: { hide: isAtIndex } }}>
      <View style={styles.page}>
        <Text style={styles.verse}>山重水复疑无路{'\n'}柳暗花明又一村</Text>
        <Text style={styles.hint}>“{title}”正在路上</Text>
      </View>
    </BasePage>
  );
}

const styles = StyleSheet.create({
  page: { flex: 1, alignItems: 'center', paddingTop: 140, backgroundColor: Theme.background },
  verse: { fontSize: 20, lineHeight: 38, letterSpacing: 4, color: Theme.common.fontColor },
  hint: { marginTop: 28, fontSize: 14, color: Colors.grey },
});
