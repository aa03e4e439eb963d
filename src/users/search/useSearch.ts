import { useState } from 'react';

import { useBack } from '@/kit/screenHooks';
import { searchHistory, type SearchKind } from '@/models/searchHistory';
import { keyboard } from '@/platform/keyboard';

/**
 * The state of a search screen: the typed text, the keywords of the last search, and whether the search history covers
 * the results.
 */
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
    // The search runs even if it can't be saved in the history.
    void searchHistory.add(kind, wanted).catch(() => undefined);
  }
  return { text, setText, keywords, hasHistory, showHistory, start };
}

/** Tells the service how to interpret the keywords: the name of a topic is enclosed in "#". */
export const searchType = (keywords: string) => (keywords.startsWith('#') ? 'tags' : 'keywords');
