import { useRef, useState } from 'react';
import type { BlurEvent } from 'react-native';

import { beginningOf, charactersOf, sharedLength, withoutUnseen } from '@/services/characters';

import type { TextInputProps } from './TextInput';

/**
 * Matches text up to its trailing letters, which a Chinese input method may still convert to characters. While the user
 * types pinyin, iPhones separate the syllables with U+2006, and their nine-key keyboard inserts ➋ to ➒.
 */
const settledPart = /^.*[^a-z'’\u2006\u278b-\u2792 ]/is;

/** Splits `typed` into the part that was added to `text` and the unchanged parts before and after it. */
function changeOf(text: string, typed: string) {
  const shorter = Math.min(text.length, typed.length);
  const start = sharedLength(text, typed, shorter);
  const end = typed.length - sharedLength(text, typed, shorter - start, true);
  return { head: typed.slice(0, start), added: typed.slice(start, end), tail: typed.slice(end) };
}

/**
 * Enforces the `maxLength` of a text field for users who type Chinese in pinyin. Phones' own `maxLength` counts the
 * letters before the input method has converted them, so the last characters couldn't be typed. This hook lets such
 * letters exceed the limit until the field loses the focus, and passes only the text that fits to `onChangeText`.
 */
export function useLimitedText({
  value = '',
  maxLength = Infinity,
  countsCharacters = false,
  onChangeText,
  onBlur,
  onTooLong,
}: TextInputProps) {
  const lengthOf = (text: string) => (countsCharacters ? charactersOf(withoutUnseen(text)).length : text.length);
  /**
   * The text that was last passed to `onChangeText`, and the same text without the letters that may still be converted.
   */
  const last = useRef({ reported: value, settled: value });
  const [waiting, setWaiting] = useState<{ typed: string; over: string }>();
  const shown = waiting?.over === value ? waiting.typed : value;

  function report(reported: string, settled = reported, typed = reported) {
    last.current = { reported, settled };
    setWaiting(typed === reported ? undefined : { typed, over: reported });
    if (reported !== value) onChangeText?.(reported);
  }

  /** Returns the typed text, with the latest addition cut to the space that is left. */
  function fitting(typed: string): string {
    const { head, added, tail } = changeOf(value, typed);
    const room = Math.max(maxLength - lengthOf(head) - lengthOf(tail), 0);
    const taken = countsCharacters ? charactersOf(added).slice(0, room).join('') : beginningOf(added, room);
    return head + taken + tail;
  }

  function change(typed: string) {
    const settled = value === last.current.reported ? last.current.settled : value;
    const { head, added, tail } = changeOf(settled, typed);
    const chosen = head + (settledPart.exec(added)?.[0] ?? '') + tail;
    if (!added || lengthOf(typed) <= maxLength) return report(typed, chosen);
    if (chosen !== typed && lengthOf(chosen) < maxLength) return report(fitting(typed), chosen, typed);
    // Converting pinyin never makes the text longer. If the text hasn't become longer, its letters have been converted,
    // so the text without them is restored.
    const before = typed.length > shown.length ? value : settled;
    report(onTooLong ? before : fitting(typed));
    onTooLong?.();
  }

  function leave(event: BlurEvent) {
    last.current = { reported: value, settled: value };
    setWaiting(undefined);
    if (shown !== value) onTooLong?.();
    onBlur?.(event);
  }

  return { value: shown, onChangeText: change, onBlur: leave };
}
