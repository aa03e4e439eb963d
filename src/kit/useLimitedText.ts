import { useRef, useState } from 'react';
import type { BlurEvent } from 'react-native';

import { beginningOf, charactersOf, sharedLength } from '@/services/characters';

import type { TextInputProps } from './TextInput';

/**
 * A text up to its last letters, which an input method may still turn into characters. iPhones separate their syllables
 * by a space of their own, and write ➋ to ➒ for the keys of a keyboard with nine.
 */
const settledPart = /^.*[^a-z'’\u2006\u278b-\u2792 ]/is;

/** What was typed into a text, and what stands around it. */
function changeOf(text: string, typed: string) {
  const shorter = Math.min(text.length, typed.length);
  const start = sharedLength(text, typed, shorter);
  const end = typed.length - sharedLength(text, typed, shorter - start, true);
  return { head: typed.slice(0, start), added: typed.slice(start, end), tail: typed.slice(end) };
}

/**
 * The text of a field with a `maxLength`. Phones count letters that are still to become characters, so that the last
 * characters can't be written by pinyin, and don't tell of them. Here such letters may stand too far out until the
 * field is left, and only what fits is reported.
 */
export function useLimitedText({
  value = '',
  maxLength = Infinity,
  countsCharacters = false,
  onChangeText,
  onBlur,
  onTooLong,
}: TextInputProps) {
  const lengthOf = (text: string) => (countsCharacters ? charactersOf(text).length : text.length);
  /** What was reported last, and the same without the letters that may change yet. */
  const last = useRef({ reported: value, settled: value });
  const [waiting, setWaiting] = useState<{ typed: string; over: string }>();
  const shown = waiting?.over === value ? waiting.typed : value;

  function report(reported: string, settled = reported, typed = reported) {
    last.current = { reported, settled };
    setWaiting(typed === reported ? undefined : { typed, over: reported });
    if (reported !== value) onChangeText?.(reported);
  }

  /** Without what was typed last and has no room. */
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
    // Letters that have become characters are gone: these are never more.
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
