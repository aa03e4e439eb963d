import { useEffect, useEffectEvent, useState } from 'react';
import { TextInput, type TextInputProps, type TextInputSubmitEditingEvent } from 'react-native';

import { Screen } from '@/theme/Screen';

/**
 * A text field with several lines. The return key inserts a line break and calls `onSubmitEditing`. On Android,
 * `numberOfLines` also limits the number of lines.
 */
export function MultilineTextInput(props: TextInputProps) {
  return Screen.isAndroid ? <AndroidInput {...props} /> : <TextInput {...props} />;
}

/** Milliseconds within which some keyboards report a single press of the return key several times. */
const BURST = 200;

/**
 * On Android, a `TextInput` either inserts a line break or reports the return key. This component lets it report the
 * key, and inserts the line break itself.
 */
function AndroidInput({ value, onChangeText, onSubmitEditing, blurOnSubmit, ...props }: TextInputProps) {
  const [ownText, setOwnText] = useState('');
  const [cursor, setCursor] = useState({ start: 0, end: 0 });
  const [submit, setSubmit] = useState<TextInputSubmitEditingEvent>();
  const text = value ?? ownText;

  function change(changed: string) {
    setOwnText(changed);
    onChangeText?.(changed);
  }

  const breakLine = useEffectEvent((event: TextInputSubmitEditingEvent) => {
    if (props.numberOfLines && text.split('\n').length >= props.numberOfLines) return;
    change(`${text.slice(0, cursor.end)}\n${text.slice(cursor.end)}`);
    onSubmitEditing?.(event);
    setCursor({ start: cursor.end + 1, end: cursor.end + 1 });
  });
  useEffect(() => {
    if (!submit) return;
    const timer = setTimeout(() => breakLine(submit), BURST);
    return () => clearTimeout(timer);
  }, [submit]);

  return (
    <TextInput
      multiline
      {...props}
      value={text}
      onChangeText={change}
      submitBehavior={blurOnSubmit ? 'blurAndSubmit' : 'submit'}
      onSubmitEditing={setSubmit}
      // At the end of the text, Android positions the cursor correctly without the `selection` prop.
      selection={cursor.end < text.length ? cursor : undefined}
      onSelectionChange={({ nativeEvent }) => setCursor(nativeEvent.selection)}
    />
  );
}
