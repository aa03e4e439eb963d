/*
 * Shows a box with the given rules above the current screen and removes it when the button is
 * pressed. One function serves both as the button's handler and as the last argument to the
 * overlay service.
 */
import type { ReactElement } from 'react';
import { StyleSheet, View } from 'react-native';

import { Text } from '@/kit/Text';
import { Touchable } from '@/kit/Touchable';
import { Siblings } from '@/services/Siblings';
import { Colors } from '@/theme/Colors';
import { Screen } from '@/theme/Screen';
import { Theme } from '@/theme/Theme';

/** Opens an overlay that explains the rules of a ranking. */
export function showRules(rules: ReactElement) {
  const close = () => Siblings.destroy();
  // With "box-none", the page itself takes no touches, so those beside the box reach whatever lies
  // beneath.
  Siblings.show(
    <View style={styles.page} pointerEvents="box-none">
      <View style={styles.box}>
        <Text style={styles.title}>排名规则</Text>
        <View style={styles.texts}>{rules}</View>
        <Touchable style={styles.button} onPress={close}>
          <Text style={styles.buttonText}>我知道了</Text>
        </Touchable>
      </View>
    </View>,
    undefined,
    close,
  );
}

/**
 * The hidden overflow clips the button's square lower corners to the box's rounded ones.
 */
const styles = StyleSheet.create({
  page: { flex: 1, alignItems: 'center', justifyContent: 'center' },
  box: { width: Screen.width - 40, borderRadius: 8, overflow: 'hidden', backgroundColor: Theme.backgroundLight },
  title: { marginVertical: 20, fontSize: 22, textAlign: 'center', color: Theme.common.fontColor },
  texts: { paddingHorizontal: 20, paddingBottom: 20 },
  button: { height: 55, alignItems: 'center', justifyContent: 'center', backgroundColor: Colors.goldenYellow },
  buttonText: { fontSize: 20, color: '#191a1d' },
});
