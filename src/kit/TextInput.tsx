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
  /**
   * Called when the user enters more than `maxLength`. The whole change is rejected then. Without this callback, the
   * field accepts as much of it as fits.
   */
  onTooLong?: () => void;
  /** `maxLength` counts characters as users see them instead of UTF-16 code units, of which an emoji has several. */
  countsCharacters?: boolean;
}

/** How long a phone's native text field takes to become editable, in milliseconds. Before that, it can't be focused. */
const NOTICE = 50;

/**
 * A text field that becomes editable shortly after it appears, when the opening animation of its screen has ended. With
 * `editable={false}` there is no such delay, and the field is editable immediately.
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
  // Browsers can enforce `maxLength` themselves, because they don't count text that an input method is still composing.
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
  // Only the `autoFocus` of the first render counts. Later the user may be typing in another field.
  const [wantsFocus] = useState(autoFocus);
  useEffect(() => {
    if (!wantsFocus || !isEditable) return;
    const timer = setTimeout(() => {
      field.current?.focus();
      // Browsers place the cursor at the beginning of multi-line text, so it is moved to the end.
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
  // The outline hides the browser's focus ring, because the cursor already shows which field is focused. Without
  // `minWidth`, browsers keep a field about twenty characters wide even in a narrow row. Android's default padding
  // would clip the text of low fields.
  field: { outlineStyle: 'solid', outlineWidth: 0, minWidth: 0, padding: 0 },
});
