import { type Ref, useEffect, useState } from 'react';
import { StyleSheet, TextInput as PlatformTextInput, type TextInputProps as PlatformTextInputProps } from 'react-native';

import { Screen } from '@/theme/Screen';

export interface TextInputProps extends PlatformTextInputProps {
  ref?: Ref<PlatformTextInput>;
}

/**
 * A text field that takes typing shortly after it appeared, when the screen that holds it has come to
 * rest. `editable` false skips the wait: such a field takes typing at once.
 */
export function TextInput({ editable = true, style, ...props }: TextInputProps) {
  const [isEditable, setEditable] = useState(!editable);
  useEffect(() => {
    const timer = setTimeout(() => setEditable(true), Screen.isAndroid ? 300 : 200);
    return () => clearTimeout(timer);
  }, []);

  return <PlatformTextInput allowFontScaling={false} {...props} style={[styles.field, style]} editable={isEditable} />;
}

const styles = StyleSheet.create({
  // Leaves out a browser's own frame round the focused field: the cursor shows where one is.
  field: { outlineStyle: 'solid', outlineWidth: 0 },
});
