import { useEffect, useRef } from 'react';
import { StyleSheet, type TextInput as PlatformTextInput, View } from 'react-native';

import { Text } from '@/kit/Text';
import { TextInput } from '@/kit/TextInput';
import { Touchable } from '@/kit/Touchable';
import { useKeyboardHeight } from '@/kit/useKeyboardHeight';
import { Screen } from '@/theme/Screen';
import { Theme } from '@/theme/Theme';

/** Milliseconds until the screen has slid in. The text field gets the focus after that. */
const ARRIVAL = 500;

/** iPhones with a notch show the home indicator at the bottom of the screen. */
const footRoom = Screen.isIOSNotch ? 20 : 0;

interface Props {
  text: string;
  onChange: (text: string) => void;
  onSave: () => void;
}

/** The text field for a new tag, directly above the keyboard. */
export function TagInput({ text, onChange, onSave }: Props) {
  const field = useRef<PlatformTextInput>(null);
  const keyboardHeight = useKeyboardHeight();
  useEffect(() => {
    const timer = setTimeout(() => field.current?.focus(), ARRIVAL);
    return () => clearTimeout(timer);
  }, []);

  return (
    <View style={[styles.bar, { paddingBottom: Math.max(keyboardHeight, footRoom) }]}>
      <Text style={styles.mark}>#</Text>
      <TextInput
        ref={field}
        aria-label="新建标签"
        placeholder="新建标签"
        placeholderTextColor="#8a8a8a"
        returnKeyType="done"
        submitBehavior="submit"
        value={text}
        onChangeText={onChange}
        onSubmitEditing={onSave}
        style={styles.field}
      />
      <Touchable style={styles.save} onPress={onSave}>
        <Text style={styles.saveText}>保存</Text>
      </Touchable>
    </View>
  );
}

const { background, fontColor } = Theme.editor.button;

const styles = StyleSheet.create({
  bar: {
    flexDirection: 'row',
    alignItems: 'center',
    paddingTop: 7,
    paddingHorizontal: 16,
    backgroundColor: Theme.backgroundLight,
  },
  mark: { marginBottom: 7, fontSize: 18, color: Theme.common.fontColor },
  field: {
    flex: 1,
    minWidth: 0,
    height: 40,
    marginHorizontal: 8,
    marginBottom: 7,
    fontSize: 16,
    color: Theme.common.fontColor,
  },
  save: {
    height: 32,
    marginBottom: 7,
    paddingHorizontal: 16,
    borderRadius: 16,
    justifyContent: 'center',
    backgroundColor: background,
  },
  saveText: { fontSize: 14, fontWeight: '500', color: fontColor },
});
