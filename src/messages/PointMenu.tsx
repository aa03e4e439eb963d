import { StyleSheet, View } from 'react-native';

import { Text } from '@/kit/Text';
import { Touchable } from '@/kit/Touchable';
import { Siblings } from '@/services/Siblings';
import { Screen } from '@/theme/Screen';
import { Theme } from '@/theme/Theme';

interface Choice {
  text: string;
  onPress: () => void;
}

const HEIGHT = 44;
const MARGIN = 8;

/** Shows a menu above the position of a long press. */
export function showPointMenu(point: { x: number; y: number }, choices: Choice[]): void {
  const close = () => Siblings.destroy();
  close();
  const width = choices.reduce((sum, { text }) => sum + 32 + text.length * 15, 0);
  const left = Math.min(Math.max(point.x - width / 2, MARGIN), Screen.width - width - MARGIN);
  const top = Math.max(point.y - HEIGHT - 24, Screen.statusBarHeight + MARGIN);
  const menu = (
    <View style={[styles.place, { left, top }]}>
      <View role="menu" style={[styles.bar, { width }]}>
        {choices.map(({ text, onPress }, index) => (
          <Touchable
            key={text}
            role="menuitem"
            style={[styles.choice, index > 0 && styles.next, { flexGrow: text.length }]}
            onPress={() => {
              close();
              onPress();
            }}
          >
            <Text withoutScale style={styles.text}>
              {text}
            </Text>
          </Touchable>
        ))}
      </View>
      <View style={[styles.arrow, { marginLeft: Math.min(Math.max(point.x - left - 7, 12), width - 26) }]} />
    </View>
  );
  Siblings.show(menu, { backgroundColor: 'transparent' }, close, null, true);
}

const ground = '#3a3c42';

const styles = StyleSheet.create({
  place: { position: 'absolute' },
  bar: { height: HEIGHT, flexDirection: 'row', borderRadius: 8, backgroundColor: ground },
  choice: { alignItems: 'center', justifyContent: 'center' },
  next: { borderLeftWidth: 1, borderColor: '#ffffff30' },
  text: { fontSize: 14, color: Theme.common.fontColor },
  arrow: {
    width: 0,
    borderLeftWidth: 7,
    borderRightWidth: 7,
    borderTopWidth: 7,
    borderColor: 'transparent',
    borderTopColor: ground,
  },
});
