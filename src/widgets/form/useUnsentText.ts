import { useEffect, useState } from 'react';

import { useUserId } from '@/models/useRecords';
import { unsentTexts } from '@/services/unsentTexts';

import { keptDraft } from '../mentions/draft';

/** The text of a plain field. It stands there again after Back, a reload or a sign-in, until `forget` is called. */
export function useUnsentText(name: string) {
  const userId = useUserId();
  const kept = () => keptDraft(unsentTexts.get(name))?.text ?? '';
  const [text, setText] = useState(kept);
  const [writer, setWriter] = useState(userId);
  // The screen may be there already when another person signs in.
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
