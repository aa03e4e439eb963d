/*
 * Supplies the sentence categories to the screens, from local storage at first and then from the
 * service, whose answer is stored for the next start.
 */
import { useEffect, useState } from 'react';

import type { SentenceCategory } from '@/api/sentences';
import { ask } from '@/models/ask';
import { API } from '@/services/endpoints';
import { Settings } from '@/services/Settings';

const key = 'sentence-category3';

export const hot: SentenceCategory = { id: 0, display_name: '热门' };

/** The category for sentences that match the user's picture. */
export const matched: SentenceCategory = { id: -1, display_name: '智能匹配' };

const read = (): Promise<SentenceCategory[]> =>
  Settings.getAnswer<{ category?: SentenceCategory[] }>(key).then(
    (kept) => kept?.category ?? [],
    () => [],
  );

/**
 * Reports the categories from local storage, then those from the service. If the service responds first, the stored
 * categories are ignored.
 */
async function loadCategories(report: (categories: SentenceCategory[]) => void): Promise<void> {
  // Set before the fresh list is reported; a storage read that finishes later sees it and stays
  // silent.
  let isFresh = false;
  const kept = read().then((categories) => !isFresh && categories.length > 0 && report(categories));
  try {
    const { hotTags } = await ask(API.sentences);
    // An answer without tags counts as neither fresh nor failed, so the stored categories can
    // still appear.
    if (!hotTags) return;
    isFresh = true;
    const category = [hot, ...hotTags];
    report(category);
    Settings.setItem(key, { category }).catch(() => undefined);
  } finally {
    // Waits for the stored categories even if the request fails, so they are reported before the
    // error reaches the caller.
    await kept;
  }
}

export function useCategories() {
  const [categories, setCategories] = useState<SentenceCategory[]>([]);
  const [hasFailed, setFailed] = useState(false);
  function reload() {
    setFailed(false);
    loadCategories(setCategories).catch(() => setFailed(true));
  }
  // `void` keeps the promise from being returned, since React expects an effect to return a
  // cleanup function or nothing.
  useEffect(() => void loadCategories(setCategories).catch(() => setFailed(true)), []);
  return { categories, hasFailed, reload };
}
