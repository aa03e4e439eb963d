import { useEffect, useState } from 'react';

import { useUserId } from '@/models/useRecords';
import { unsentTexts } from '@/services/unsentTexts';

import { keptDraft } from '../mentions/draft';

/**
 * The state of a plain text field whose text is stored until `forget` is called. The text is restored after the user
 * has left the screen, reloaded the page or signed in.
 */
export function useUnsentText(name: string) {
  const userId = useUserId();
  const kept = () => keptDraft(unsentTexts.get(name))?.text ?? '';
  const [text, setText] = useState(kept);
  const [writer, setWriter] = useState(userId);
  // If another user signs in while the screen is open, the field must show the text of that user.
  if (writer !== userId) {
    setWriter(userId);
    setText(kept());
  }
  useEffect(() => {
    void unsentTexts
      .restore<string>(name)
      .then((stored) => setText((typed) => typed || (keptDraft(stored)?.text ?? '')));
  }, [name, userId]);

  function write(typed: string) {
    setText(typed);
    unsentTexts.set(name, typed || undefined);
  }
  return { text, write, forget: () => unsentTexts.set(name, undefined) };
}
