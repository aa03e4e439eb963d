import { useState } from 'react';

import { useBack } from '@/kit/screenHooks';
import { searchHistory, type SearchKind } from '@/models/searchHistory';
import { keyboard } from '@/platform/keyboard';

/** A screen's search: what is typed, what was searched for, and whether earlier searches lie over the results. */
export function useSearch(kind: SearchKind, initialKeywords = '') {
  const [text, setText] = useState(initialKeywords);
  const [keywords, setKeywords] = useState(initialKeywords.trim());
  const [hasHistory, showHistory] = useState(keywords === '');
  useBack(() => {
    if (!hasHistory || keywords === '') return false;
    showHistory(false);
    return true;
  });

  function start(typed = text) {
    keyboard.dismiss();
    const wanted = typed.trim();
    if (!wanted) return;
    setText(typed);
    setKeywords(wanted);
    showHistory(false);
    // A search that can't be kept is a search all the same.
    void searchHistory.add(kind, wanted).catch(() => undefined);
  }
  return { text, setText, keywords, hasHistory, showHistory, start };
}

/** How the service is to take the words: the name of a topic stands between two "#". */
export const searchType = (keywords: string) => (keywords.startsWith('#') ? 'tags' : 'keywords');
