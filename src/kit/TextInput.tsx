import { type Ref, useEffect, useImperativeHandle, useRef, useState } from 'react';
import {
  StyleSheet,
  TextInput as PlatformTextInput,
  type TextInputProps as PlatformTextInputProps,
} from 'react-native';

import { system } from '@/platform/system';
import { Screen } from '@/theme/Screen';

import { insertWhole } from './insertWhole';
import { useLimitedText } from './useLimitedText';

export interface TextInputProps extends PlatformTextInputProps {
  ref?: Ref<PlatformTextInput>;
  /** What goes beyond `maxLength` is refused whole, and told. Without it the field takes as much as it has room for. */
  onTooLong?: () => void;
  /** `maxLength` counts characters as people see them, and not UTF-16 units, of which an emoji has several. */
  countsCharacters?: boolean;
}

/** In which a phone learns that a field takes typing. Until then it gives it no focus. */
const NOTICE = 50;

/**
 * A text field that takes typing shortly after it appeared, when the screen that holds it has come to
 * rest. `editable` false skips the wait: such a field takes typing at once.
 */
export function TextInput({
  ref,
  editable = true,
  autoFocus,
  multiline,
  style,
  onTooLong,
  countsCharacters,
  ...props
}: TextInputProps) {
  const { maxLength } = props;
  const limited = useLimitedText({ ...props, onTooLong, countsCharacters });
  const field = useRef<PlatformTextInput>(null);
  useImperativeHandle(ref, () => field.current!, []);
  // Browsers leave out by themselves what is still being composed.
  const browserLimit = system.isBrowser && !onTooLong ? maxLength : undefined;
  useEffect(() => {
    if (browserLimit === undefined) return;
    return insertWhole(field.current as unknown as HTMLInputElement, browserLimit);
  }, [browserLimit]);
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
      {...(maxLength !== undefined && limited)}
      maxLength={browserLimit}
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
