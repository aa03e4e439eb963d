import { type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native';

import { Colors } from '@/theme/Colors';
import { Screen } from '@/theme/Screen';
import { Theme } from '@/theme/Theme';

import { Icons } from './Icons';
import { Text } from './Text';
import { Touchable } from './Touchable';

interface Props {
  text?: string;
  /** "text" shows two lines of text without an icon, and a tap anywhere on them reloads the data. */
  type?: 'text' | 'icon';
  style?: StyleProp<ViewStyle>;
  /** The label of the button. Needed if a tap does something other than reloading, such as signing in. */
  button?: string;
  onReload?: () => void;
  /** The screen whose `reload` method is called if there is no `onReload`. */
  parent?: { reload?: () => void };
}

/** The placeholder of lists and searches that have no results. */
export function NoData({ text = '目前没有数据', type, style, button = '点击刷新', onReload, parent }: Props) {
  const reload = () => (onReload ? onReload() : parent?.reload?.());

  if (type === 'text') {
    return (
      <Touchable style={[styles.textBox, { width: Screen.width }, style]} onPress={reload}>
        <Text style={styles.text}>{text}</Text>
        <Text style={styles.hint}>{button}</Text>
      </Touchable>
    );
  }
  return (
    <View style={[styles.iconBox, { width: Screen.width, height: Screen.height }, style]}>
      <View style={styles.circle}>
        <Icons.Ionicons name="md-bulb" size={50} color={Theme.common.fontColor} />
      </View>
      <Text style={styles.message}>{text}</Text>
      <Touchable useGH={false} activeOpacity={0.6} style={styles.button} onPress={reload}>
        <Text style={styles.buttonText}>{button}</Text>
      </Touchable>
    </View>
  );
}

const styles = StyleSheet.create({
  textBox: { alignItems: 'center', paddingVertical: 100 },
  text: { fontSize: 16, color: Theme.common.fontColor },
  hint: { marginTop: 20, fontSize: 12, color: Colors.grey },
  iconBox: { alignItems: 'center', paddingTop: 80, backgroundColor: Theme.background },
  circle: {
    width: 80,
    height: 80,
    borderRadius: 40,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: Theme.backgroundLight,
  },
  message: { marginTop: 20, fontSize: 13, color: Colors.grey },
  button: { marginTop: 20, paddingVertical: 8, paddingHorizontal: 16, borderWidth: 1, borderColor: '#f0f0f0' },
  buttonText: { fontSize: 13, color: Colors.grey },
});
