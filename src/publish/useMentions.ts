import { useRef } from 'react';

import { useNavigator } from '@/kit/screenHooks';
import type { MentionRecord } from '@/models/mentionMarkup';
import { keyboard } from '@/platform/keyboard';
import type { MentionInput } from '@/widgets/MentionInput';

/** Milliseconds until the screen to choose a user has closed with its animation. */
const RETURN = 300;

/** Provides the ref for a text field with mentions, and a function that lets the author choose a user to mention. */
export function useMentions() {
  const navigator = useNavigator();
  const textField = useRef<MentionInput>(null);

  function mention() {
    keyboard.dismiss();
    const onUserSelected = (user: MentionRecord) =>
      setTimeout(() => {
        textField.current?.onSuggestionTap(user);
        textField.current?.focus();
      }, RETURN);
    navigator.push('selectAtUsers', { onUserSelected });
  }
  return { textField, mention };
}
