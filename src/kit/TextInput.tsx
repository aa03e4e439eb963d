import { type Ref, useEffect, useImperativeHandle, useRef, useState } from 'react';
import {
  StyleSheet,
  TextInput as PlatformTextInput,
  type TextInputProps as PlatformTextInputProps,
} from 'react-native';

import { Screen } from '@/theme/Screen';

export interface TextInputProps extends PlatformTextInputProps {
  ref?: Ref<PlatformTextInput>;
}

/** In which a phone learns that a field takes typing. Until then it gives it no focus. */
const NOTICE = 50;

/**
 * A text field that takes typing shortly after it appeared, when the screen that holds it has come to
 * rest. `editable` false skips the wait: such a field takes typing at once.
 */
export function TextInput({ ref, editable = true, autoFocus, multiline, style, ...props }: TextInputProps) {
  const field = useRef<PlatformTextInput>(null);
  useImperativeHandle(ref, () => field.current!, []);
  const [isEditable, setEditable] = useState(!editable);
  useEffect(() => {
    const timer = setTimeout(() => setEditable(true), Screen.isAndroid ? 300 : 200);
    return () => clearTimeout(timer);
  }, []);
  // Said when the field appears. Later somebody may be typing elsewhere.
  const [wantsFocus] = useState(autoFocus);
  useEffect(() => {
    if (!wantsFocus || !isEditable) return;
    const timer = setTimeout(() => {
      field.current?.focus();
      // Browsers begin in front of a text of several lines.
      const area = field.current as unknown as Partial<HTMLTextAreaElement> | null;
      if (multiline) area?.setSelectionRange?.(area.value!.length, area.value!.length);
    }, NOTICE);
    return () => clearTimeout(timer);
  }, [wantsFocus, isEditable, multiline]);

  return (
    <PlatformTextInput
      allowFontScaling={false}
      {...props}
      multiline={multiline}
      ref={field}
      style={[styles.field, style]}
      editable={isEditable}
    />
  );
}

const styles = StyleSheet.create({
  // Leaves out a browser's own frame round the focused field: the cursor shows where one is. In a narrow row
  // the field gives way; browsers would keep it twenty letters wide. Android's own padding would cut low fields off.
  field: { outlineStyle: 'solid', outlineWidth: 0, minWidth: 0, padding: 0 },
});
