/*
 * Shows a dialog with two pages in a pager: the preset amounts, and a field for another amount. A
 * preset goes straight to `choose`, whereas typed text is first checked by `confirm`. Both ways
 * end in `onChoose`, and what happens with the amount is up to the caller. `isScene` decides how
 * the dialog closes, because an overlay is removed through `Siblings` and a screen through the
 * navigator.
 */
import { useRef, useState } from 'react';
import { Image, type TextInput as PlatformTextInput, StyleSheet, View } from 'react-native';

import { Icons } from '@/kit/Icons';
import { Text } from '@/kit/Text';
import { TextInput } from '@/kit/TextInput';
import { Touchable } from '@/kit/Touchable';
import { useKeyboardHeight } from '@/kit/useKeyboardHeight';
import { keyboard } from '@/platform/keyboard';
import { Navigator } from '@/services/navigation/Navigator';
import { Siblings } from '@/services/Siblings';
import { Colors } from '@/theme/Colors';
import { Screen } from '@/theme/Screen';
import { Theme } from '@/theme/Theme';
import { formToast } from '@/widgets/form/notices';
import { Pager, type PagerHandle } from '@/widgets/Pager';
import medal from '~assets/images/medal.png';

import { isAmountText } from './amounts';

interface Props {
  heading: string;
  /** The reward for the payment. It is shown below the heading, next to a medal. */
  reward?: string;
  /** The amounts that the user can choose from. All amounts in this component are in yuan. */
  presets: number[];
  /**
   * The lowest amount that can be typed; the amount itself is accepted. Presets aren't checked
   * against it, so callers must pass suitable ones.
   */
  least: number;
  /**
   * Called once the amount has passed the checks. An overlay has been told to close by then, but a
   * screen is still open.
   */
  onChoose: (amount: number) => void;
  /** Whether the component is a screen of its own. Otherwise it is an overlay. */
  isScene?: boolean;
}

/** Lets the user choose one of several amounts or, on a second page, enter a different one. */
export function AmountSheet({ heading, reward, presets, least, onChoose, isScene }: Props) {
  const pager = useRef<PagerHandle>(null);
  const field = useRef<PlatformTextInput>(null);
  // Kept as text, because a number couldn't hold unfinished input such as "12.". Changes that
  // `isAmountText` rejects never get here, so the field keeps its previous text.
  const [typed, setTyped] = useState('');

  const leave = () => (isScene ? new Navigator().pop() : Siblings.destroy());
  // Closes the overlay before the callback runs, so that the callback can open something else. A
  // screen isn't popped here: if the callback pushes another screen, the user can come back to
  // this one.
  function choose(amount: number) {
    if (!isScene) Siblings.destroy();
    onChoose(amount);
  }
  function confirm() {
    const amount = Number(typed);
    // `Number('')` is 0, so without this line an empty field would get the message about the
    // minimum.
    if (!typed) return;
    // Input can pass the field's filter and still not be a number, such as a single ".". This
    // check must come before the comparison: NaN < least is false, so NaN would be passed to
    // `choose`.
    if (Number.isNaN(amount)) formToast('请输入正确的金额');
    else if (amount < least) formToast(`请输入${least}元以上的金额`);
    else choose(amount);
  }

  // The heading and the close button are the same on both pages, so each is created once and used
  // twice.
  const head = (
    <>
      <Text style={styles.heading} numberOfLines={1}>
        {heading}
      </Text>
      {reward && (
        <View style={styles.row}>
          <Text style={styles.reward}>{reward}</Text>
          <Image source={medal} style={styles.medal} tintColor={Colors.goldenYellow} />
        </View>
      )}
    </>
  );
  const close = (
    <Touchable style={styles.close} aria-label="关闭" onPress={leave}>
      <Icons.Ionicons name="md-close" size={24} color={Colors.grey} />
    </Touchable>
  );
  // Becomes the bottom padding of the second page. The box is centered in what remains, so it
  // rises by half the height of the keyboard.
  const keyboardHeight = useKeyboardHeight();
  const page = [styles.page, { width: Screen.width, height: Screen.getHeight() }];
  // Swiping is off, so the pages turn only through the links below the amounts. The keyboard is
  // requested when page 1, the one with the field, is shown. The field grows with its text by 24
  // per character, but is at least 85 wide: 3 characters give 85, 4 give 96.
  return (
    <Pager
      ref={pager}
      canSwipe={false}
      style={{ height: Screen.getHeight() }}
      onPageChange={(shown) => shown === 1 && keyboard.callFor(field.current)}
    >
      <View style={page}>
        <View role="dialog" aria-label={heading} style={[styles.box, { width: Screen.width - 32 }]}>
          {head}
          <View style={styles.presets}>
            {presets.map((amount) => (
              <Touchable key={amount} style={[styles.preset, presetSize()]} onPress={() => choose(amount)}>
                <Text style={styles.presetText}>¥ {amount}</Text>
              </Touchable>
            ))}
          </View>
          <Touchable style={styles.link} onPress={() => pager.current?.turnBy(1)}>
            <Text style={styles.linkText}>其它金额</Text>
          </Touchable>
          {close}
        </View>
      </View>
      <View style={[page, { paddingBottom: keyboardHeight }]}>
        <View role="dialog" aria-label={heading} style={[styles.box, { width: Screen.width - 32 }]}>
          {head}
          <View style={styles.field}>
            <Text style={styles.sign}>¥</Text>
            <TextInput
              ref={field}
              aria-label="金额"
              value={typed}
              onChangeText={(text) => isAmountText(text) && setTyped(text)}
              placeholder="0.00"
              placeholderTextColor={Colors.grey}
              keyboardType="decimal-pad"
              style={[styles.input, { width: Math.max(85, 24 * typed.length) }]}
            />
          </View>
          <Touchable style={styles.link} onPress={() => pager.current?.turnBy(-1)}>
            <Text style={styles.linkText}>固定金额</Text>
          </Touchable>
          <Touchable style={styles.confirm} onPress={confirm}>
            <Text style={styles.confirmText}>确定</Text>
          </Touchable>
          {close}
        </View>
      </View>
    </Pager>
  );
}

/**
 * Sizes the presets for three in a row. The 92 are the 32 by which the box is narrower than the
 * screen, two gaps of 10, and 40 of free space at the sides. On a screen 392 wide, a preset is 100
 * wide and 56 high. Three take 320 of the box's 360, and a fourth would wrap. Change this together
 * with the box width and the `gap` in `presets`.
 */
function presetSize() {
  const width = (Screen.width - 92) / 3;
  return { width, height: 0.56 * width };
}

const styles = StyleSheet.create({
  page: { alignItems: 'center', justifyContent: 'center' },
  box: {
    paddingTop: 28,
    borderRadius: 12,
    overflow: 'hidden',
    alignItems: 'center',
    backgroundColor: Theme.backgroundLight,
  },
  heading: { maxWidth: '80%', fontSize: 20, color: Theme.common.fontColor },
  row: { flexDirection: 'row', alignItems: 'center', marginTop: 8 },
  reward: { fontSize: 14, color: Colors.grey },
  medal: { width: 14, height: 14, marginLeft: 4 },
  presets: { flexDirection: 'row', flexWrap: 'wrap', justifyContent: 'center', gap: 10, marginTop: 24 },
  preset: { alignItems: 'center', justifyContent: 'center', borderWidth: 1, borderRadius: 6, borderColor: Colors.red },
  presetText: { fontSize: 18, color: Colors.red },
  link: { paddingVertical: 20, paddingHorizontal: 30 },
  linkText: { fontSize: 14, color: Colors.grey },
  field: { flexDirection: 'row', alignItems: 'center', marginTop: 30, marginBottom: 14 },
  sign: { marginRight: 8, fontSize: 30, color: Theme.common.fontColor },
  input: { height: 50, fontSize: 36, color: Theme.common.fontColor },
  confirm: {
    width: '100%',
    height: 54,
    alignItems: 'center',
    justifyContent: 'center',
    borderTopWidth: 1,
    borderTopColor: Theme.common.borderColor,
  },
  confirmText: { fontSize: 18, color: Colors.red },
  close: { position: 'absolute', top: 10, right: 12 },
});
