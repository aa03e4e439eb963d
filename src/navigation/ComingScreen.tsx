import { View } from 'react-native';

import { Base, type SceneProps } from '@/kit/Base';
import { Text } from '@/kit/Text';
import { Colors } from '@/theme/Colors';
import { StyleSheet } from '@/theme/StyleSheet';
import { Theme } from '@/theme/Theme';

interface Props extends SceneProps {
  /** What users will find here. */
  title: string;
  /** Shown as a tab of the home screen: there is nothing to go back to. */
  isAtIndex?: boolean;
}

/** Stands in for every screen that isn't built yet. */
export class ComingScreen extends Base<Props> {
  override navItems = { title: { text: this.props.title }, leftItem: { hide: this.props.isAtIndex } };

  override getView() {
    return (
      <View style={styles.page}>
        <Text style={styles.verse}>山重水复疑无路{'\n'}柳暗花明又一村</Text>
        <Text style={styles.hint}>“{this.props.title}”正在路上</Text>
      </View>
    );
  }
}

const styles = StyleSheet.create({
  page: { flex: 1, alignItems: 'center', paddingTop: 140, backgroundColor: Theme.background },
  verse: { fontSize: 20, lineHeight: 38, letterSpacing: 4, color: Theme.common.fontColor },
  hint: { marginTop: 28, fontSize: 14, color: Colors.grey },
});
