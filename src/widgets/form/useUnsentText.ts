import { useEffect, useState } from 'react';

import { useUserId } from '@/models/useRecords';
import { unsentTexts } from '@/services/unsentTexts';

import { keptDraft } from '../mentions/draft';

/** The text of a plain field. It stands there again after Back, a reload or a sign-in, until `forget` is called. */
export function useUnsentText(name: string) {
  const userId = useUserId();
  const [text, setText] = useState(() => keptDraft(unsentTexts.get(name))?.text ?? '');
  useEffect(() => {
    void unsentTexts.restore<string>(name).then((kept) => setText((typed) => typed || (keptDraft(kept)?.text ?? '')));
  }, [name, userId]);

  function write(typed: string) {
    setText(typed);
    unsentTexts.set(name, typed || undefined);
  }
  return { text, write, forget: () => unsentTexts.set(name, undefined) };
}
