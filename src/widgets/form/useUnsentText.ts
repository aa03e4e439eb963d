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
  const [written, setWritten] = useState(() => ({ userId, text: kept() }));
  // If another user signs in while the screen is open, the field must show the text of that user.
  if (written.userId !== userId) setWritten({ userId, text: kept() });
  useEffect(() => {
    void unsentTexts.restore<string>(name).then((stored) => {
      const text = keptDraft(stored)?.text;
      if (text) setWritten((typed) => (typed.userId === userId && typed.text ? typed : { userId, text }));
    });
  }, [name, userId]);

  function write(text: string) {
    setWritten({ userId, text });
    unsentTexts.set(name, text || undefined);
  }
  return { text: written.text, write, forget: () => unsentTexts.set(name, undefined) };
}
