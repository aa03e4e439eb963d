/** The rows of payment screens, and the bar at the bottom with the total amount and a button. */
import type { ReactNode } from 'react';
import { type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native';

import { Text } from '@/kit/Text';
import { Touchable } from '@/kit/Touchable';
import { Colors } from '@/theme/Colors';
import { Screen } from '@/theme/Screen';
import { Theme } from '@/theme/Theme';
import { CheckMark } from '@/widgets/form/CheckBox';

import { priceOf } from './amounts';

/**
 * The caller's style comes last and so overrides the shared one, as when the order page adds a
 * bottom margin to its first row.
 */
export const Row = ({ style, children }: { style?: StyleProp<ViewStyle>; children: ReactNode }) => (
  <View style={[styles.row, style]}>{children}</View>
);

interface ChoiceProps {
  label: string;
  /**
   * The row keeps no state of its own. The parent has to see to it that at most one row of a group
   * is chosen.
   */
  isChosen: boolean;
  onPress: () => void;
  /** Content to the left of the label, such as a logo. */
  children?: ReactNode;
}

/**
 * The label takes up the free width, which pushes the check mark to the right edge. Pressing the
 * row that is already chosen calls `onPress` again, so the handler has to cope with repeats.
 */
export const ChoiceRow = ({ label, isChosen, onPress, children }: ChoiceProps) => (
  <Touchable role="radio" aria-checked={isChosen} style={styles.row} onPress={onPress}>
    {children}
    <Text style={styles.label}>{label}</Text>
    <CheckMark checked={isChosen} size={18} />
  </Touchable>
);

interface SumProps {
  /** The total amount in yuan. */
  sum: number;
  button: string;
  onPress: () => void;
  /** Content to the right of the total amount, such as an info icon. */
  children?: ReactNode;
}

/**
 * The button works whatever `sum` is, even 0, so `onPress` has to check the input itself, as the
 * withdrawal form does.
 */
export const SumBar = ({ sum, button, onPress, children }: SumProps) => (
  <View style={styles.foot}>
    <View style={styles.total}>
      <Text style={styles.text}>
        总计：<Text style={styles.red}>{priceOf(sum)}</Text>
      </Text>
      {children}
    </View>
    <Touchable style={styles.button} onPress={onPress}>
      <Text style={styles.buttonText}>{button}</Text>
    </Touchable>
  </View>
);

/**
 * Extra space at the bottom for iPhone X screens. It is added to the height of the bar and again
 * as padding in both halves, so 54 + 30 = 84 leaves 54 for the content, which stays centred above
 * the padding. Change these places together.
 */
const below = Screen.isIPhoneX ? 30 : 0;

const styles = StyleSheet.create({
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    height: 54,
    paddingHorizontal: 16,
    borderBottomWidth: 1,
    borderBottomColor: Theme.common.borderColor,
    backgroundColor: Theme.backgroundLight,
  },
  text: { fontSize: 16, color: Theme.common.fontColor },
  label: { flex: 1, fontSize: 16, color: Theme.common.fontColor },
  red: { color: Colors.red },
  foot: { height: 54 + below, flexDirection: 'row', backgroundColor: Theme.backgroundLight },
  total: { flex: 4, flexDirection: 'row', alignItems: 'center', paddingLeft: 16, paddingBottom: below },
  button: {
    flex: 3,
    paddingBottom: below,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: Colors.red,
  },
  buttonText: { fontSize: 18, color: '#fff' },
});
