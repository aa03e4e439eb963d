import { useEffect, useEffectEvent, useState } from 'react';
import { TextInput, type TextInputProps, type TextInputSubmitEditingEvent } from 'react-native';

import { Screen } from '@/theme/Screen';

/**
 * A text field of several lines whose return key begins a new line and reports it with
 * `onSubmitEditing`. On Android `numberOfLines` is also the most it takes.
 */
export function MultilineTextInput(props: TextInputProps) {
  return Screen.isAndroid ? <AndroidInput {...props} /> : <TextInput {...props} />;
}

/** Some keyboards send one press of their return key several times. */
const BURST = 200;

/** Android's field either breaks the line or reports the key: this one reports, and breaks the line itself. */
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
      // At the end of the text the field keeps its cursor by itself.
      selection={cursor.end < text.length ? cursor : undefined}
      onSelectionChange={({ nativeEvent }) => setCursor(nativeEvent.selection)}
    />
  );
}
