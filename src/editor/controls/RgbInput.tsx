/*
 * Lets the user type a colour in a small box that slides in on mount and slides out again when the
 * user cancels or confirms. The typed text and the last valid colour are kept apart, so the chip
 * still shows a colour while the text is incomplete. Both ways out run through `hide`, and the
 * parent hears of a colour only after the box has left the screen.
 */
import { useEffect, useRef, useState } from 'react';
import { Animated, StyleSheet, type TextInput as PlatformTextInput, View } from 'react-native';

import { Icons } from '@/kit/Icons';
import { Text } from '@/kit/Text';
import { TextInput } from '@/kit/TextInput';
import { Touchable } from '@/kit/Touchable';
import { keyboard } from '@/platform/keyboard';
import { Theme } from '@/theme/Theme';
import { formToast } from '@/widgets/form/notices';

import { typedColor } from './colorValue';

interface Props {
  initColor: string;
  onConfirm: (color: string) => void;
  /** Called when the animation that hides the box has ended. */
  onHidden: () => void;
}

/**
 * The duration of the slide in either direction, in milliseconds.
 */
const SLIDE = 200;
/** The hidden box is 200 points above the screen. It slides down by 300 points. */
const [PARKED, TRAVEL] = [-200, 300];

/** A box that slides in from the top, in which the user types a colour as six hexadecimal digits. */
export function RgbInput({ initColor, onConfirm, onHidden }: Props) {
  const [txtValue, setTxtValue] = useState(initColor);
  const [inputColor, setValidColor] = useState(initColor);
  // The offset from the parked position: 0 is hidden, and at `TRAVEL` the top of the box is at
  // -200 + 300 = 100 points. The state initializer creates the value once, so re-renders don't
  // restart the movement.
  const [position] = useState(() => new Animated.Value(0));
  const field = useRef<PlatformTextInput>(null);

  useEffect(() => {
    const slide = Animated.timing(position, { toValue: TRAVEL, duration: SLIDE, useNativeDriver: true });
    slide.start();
    return () => slide.stop();
  }, [position]);

  // Slides the box back and calls `then` before `onHidden`, because the parent may unmount the box
  // in `onHidden`. Cancelling passes no `then`, so no colour is reported.
  function hide(then?: () => void) {
    keyboard.dismiss();
    Animated.timing(position, { toValue: 0, duration: SLIDE, useNativeDriver: true }).start(() => {
      then?.();
      onHidden();
    });
  }

  // The field must show exactly what was typed, even if it isn't a colour yet. Text that
  // `typedColor` rejects leaves the chip at the previous valid colour.
  function setInputColor(text: string) {
    setTxtValue(text);
    const color = typedColor(text);
    if (color) setValidColor(color);
  }

  function confirmInputColor() {
    // The text is parsed again instead of using `inputColor`, which may still hold an earlier
    // valid colour that no longer matches the field. If the text isn't a colour, the box stays
    // open with the text unchanged.
    const color = typedColor(txtValue);
    if (color) return hide(() => onConfirm(color));
    formToast('请输入正确的RGB值');
    keyboard.callFor(field.current);
  }

  return (
    <Animated.View style={[styles.box, { transform: [{ translateY: position }] }]}>
      <Text maxScale={1} style={styles.title}>
        请输入RGB值
      </Text>
      <View style={styles.row}>
        <View style={[styles.chip, { backgroundColor: inputColor || 'transparent' }]} />
        <TextInput
          ref={field}
          autoFocus
          value={txtValue}
          placeholder="请输入RGB值"
          placeholderTextColor={Theme.commentForm.placeholderColor}
          aria-label="RGB值"
          autoCapitalize="none"
          autoCorrect={false}
          selectTextOnFocus
          style={styles.input}
          onChangeText={setInputColor}
          onSubmitEditing={confirmInputColor}
        />
      </View>
      <View style={styles.buttons}>
        <Touchable aria-label="取消输入" style={styles.button} onPress={() => hide()}>
          <Icons.Ionicons name="md-close" size={20} color={Theme.common.fontColor} />
        </Touchable>
        <Touchable aria-label="确定输入" style={styles.button} onPress={confirmInputColor}>
          <Icons.Ionicons name="md-checkmark" size={20} color={Theme.common.fontColor} />
        </Touchable>
      </View>
    </Animated.View>
  );
}

const styles = StyleSheet.create({
  box: {
    position: 'absolute',
    top: PARKED,
    alignSelf: 'center',
    width: 200,
    height: 120,
    borderRadius: 10,
    backgroundColor: Theme.commentForm.inputBackground,
    boxShadow: '0 4px 20px rgba(0, 0, 0, 0.5)',
  },
  title: { marginTop: 10, fontSize: 13, textAlign: 'center', color: Theme.common.fontColor },
  row: { flex: 1, flexDirection: 'row', alignItems: 'center', gap: 10, paddingHorizontal: 15 },
  chip: { width: 25, height: 17, borderRadius: 3, borderWidth: 1, borderColor: '#fff' },
  input: {
    flex: 1,
    minWidth: 0,
    height: 36,
    paddingHorizontal: 8,
    borderRadius: 6,
    fontSize: 16,
    color: Theme.common.fontColor,
  },
  buttons: { flexDirection: 'row', justifyContent: 'space-between' },
  button: { width: 60, height: 40, alignItems: 'center', justifyContent: 'center' },
});
