/*
 * Puts a bar of category tabs above a pager and keeps the two in step. The visible category isn't
 * stored here: a tap on a tab or a page change reports an id through `onShow`, the parent passes
 * it back as `shownId`, and the index derived from it marks the tab and turns the pager. The
 * matching sentences come ready from the parent, while the other pages are `Sentences` lists, one
 * for each category.
 */
import { useEffect, useRef } from 'react';
import { StyleSheet, View } from 'react-native';

import type { ListedSentence } from '@/api/sentences';
import { LoadingIndicator } from '@/kit/LoadingIndicator';
import { Reload } from '@/kit/Reload';
import { Colors } from '@/theme/Colors';
import { Theme } from '@/theme/Theme';
import { CategoryTabs } from '@/widgets/CategoryTabs';
import { Pager, type PagerHandle } from '@/widgets/Pager';

import { matched, useCategories } from './categories';
import { SentenceList } from './SentenceList';
import { Sentences } from './Sentences';

interface Props extends Pick<Parameters<typeof Sentences>[0], 'onSelect' | 'onTag'> {
  /** Sentences that match the user's picture. They form the first category. */
  matches: ListedSentence[];
  /** The id of the visible category. Defaults to the first category. */
  shownId?: number;
  onShow: (id: number) => void;
}

/** The sentence library, with one page per category. */
export function SentenceCategories({ matches, shownId, onShow, onSelect, onTag }: Props) {
  const pager = useRef<PagerHandle>(null);
  const { categories, hasFailed, reload } = useCategories();
  // Tabs and pages are both built from this array, so one index fits both. With matches, `matched`
  // takes index 0 and the first loaded category moves to 1; without them, that category is at 0.
  const all = matches.length > 0 ? [matched, ...categories] : categories;

  // `findIndex` returns -1 if `shownId` is undefined or its category isn't in the array, and the
  // maximum turns that into 0, the first page.
  const shown = Math.max(
    all.findIndex(({ id }) => id === shownId),
    0,
  );
  // Keeps the same category visible if the service has changed the order of the categories.
  useEffect(() => pager.current?.turnTo(shown, false), [shown]);

  return (
    <View style={styles.page}>
      <View style={styles.bar}>
        <CategoryTabs
          categories={all.map(({ id, display_name: displayName }) => ({ id, displayName }))}
          active={shown}
          onSelect={(index) => onShow(all[index].id)}
        />
      </View>
      {all.length === 0 &&
        (hasFailed ? <Reload onReload={reload} /> : <LoadingIndicator size="small" color={Colors.grey} />)}
      <Pager ref={pager} style={styles.page} onPageChange={(index) => onShow(all[index].id)}>
        {all.map((category) =>
          category === matched ? (
            <SentenceList key={category.id} style={styles.page} data={matches} onSelect={onSelect} onTag={onTag} />
          ) : (
            <Sentences key={category.id} shelf="library" category={category} onSelect={onSelect} onTag={onTag} />
          ),
        )}
      </Pager>
    </View>
  );
}

const styles = StyleSheet.create({
  page: { flex: 1, backgroundColor: Theme.background },
  bar: {
    paddingVertical: 4,
    borderBottomWidth: 1,
    borderBottomColor: Theme.common.borderColor,
    backgroundColor: Theme.backgroundLight,
  },
});
