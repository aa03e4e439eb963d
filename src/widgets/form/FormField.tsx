import { NavigationContext } from '@react-navigation/native';
import { type ReactNode, type Ref, type RefObject, useContext, useImperativeHandle, useRef, useState } from 'react';
import { type TextInput as PlatformTextInput, View } from 'react-native';

import { Icons } from '@/kit/Icons';
import { TextInput, type TextInputProps } from '@/kit/TextInput';
import { Touchable } from '@/kit/Touchable';
import { keyboard } from '@/platform/keyboard';
import { Colors } from '@/theme/Colors';

import { AuthFormStyles } from './AuthFormStyles';

export interface FieldHandle {
  focus(): void;
  /** Focuses the field after a response, unless the user is already typing in another field or has left the screen. */
  focusIfIdle(): void;
}

export interface FormFieldProps extends Omit<TextInputProps, 'ref' | 'value' | 'onChangeText'> {
  ref?: Ref<FieldHandle>;
  value: string;
  onChangeText: (text: string) => void;
  placeholder: string;
  /** The field that gets the focus when the user presses "next" on the keyboard. */
  next?: RefObject<FieldHandle | null>;
  /** Called when the user presses "done" on the keyboard. Only used for the last field. */
  onSubmit?: () => void;
  /** Hides the characters until the user taps the eye icon. */
  isSecret?: boolean;
  /** A control at the right end of the field. Replaces the button that clears the field. */
  control?: ReactNode;
}

/** A single-line text field of a form. Its underline turns yellow while the field has the focus. */
export function FormField(props: FormFieldProps) {
  const { ref, next, onSubmit, isSecret = false, control, style, ...input } = props;
  const field = useRef<PlatformTextInput>(null);
  const focus = () => keyboard.callFor(field.current);
  const screen = useContext(NavigationContext);
  const focusIfIdle = () => !keyboard.isWriting() && (screen?.isFocused() ?? true) && focus();
  useImperativeHandle(ref, () => ({ focus, focusIfIdle }));
  const [hasFocus, setFocus] = useState(false);
  const [isHidden, setHidden] = useState(isSecret);

  function clear() {
    input.onChangeText('');
    focus();
  }

  return (
    <View style={[AuthFormStyles.inputBox, hasFocus && AuthFormStyles.inputFocus, style]}>
      <TextInput
        aria-label={input.placeholder}
        placeholderTextColor="#8a8a8a"
        autoCapitalize="none"
        autoCorrect={false}
        returnKeyType={next ? 'next' : 'done'}
        // The number pad of iPhones has no return key, so iOS adds a button above the keyboard. Its default label is in
        // English.
        inputAccessoryViewButtonLabel={next ? '下一项' : '完成'}
        submitBehavior={next ? 'submit' : 'blurAndSubmit'}
        {...input}
        ref={field}
        secureTextEntry={isHidden}
        style={AuthFormStyles.textInput}
        onFocus={() => setFocus(true)}
        onBlur={() => setFocus(false)}
        onSubmitEditing={() => (next ? next.current?.focus() : onSubmit?.())}
      />
      {isSecret && input.value !== '' && (
        <Touchable
          style={AuthFormStyles.eyeButton}
          accessibilityLabel={isHidden ? '显示密码' : '隐藏密码'}
          onPress={() => setHidden(!isHidden)}
        >
          <Icons.Ionicons name={isHidden ? 'ios-eye-off' : 'ios-eye'} size={23} color={Colors.grey} />
        </Touchable>
      )}
      {control}
      {!control && input.value !== '' && (
        <Touchable style={AuthFormStyles.clearButton} accessibilityLabel="清空" onPress={clear}>
          <Icons.Ionicons name="ios-close-circle-outline" size={20} color={Colors.grey} />
        </Touchable>
      )}
    </View>
  );
}
