import { useRef } from 'react';

import { useNavigator } from '@/kit/screenHooks';
import type { MentionRecord } from '@/models/mentionMarkup';
import { keyboard } from '@/platform/keyboard';
import type { MentionInput } from '@/widgets/MentionInput';

/** In which the screen of a choice slides away. */
const RETURN = 300;

/** A text field in which people are mentioned, and the way to choose one for it. */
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
