/*
 * Lists the sentences of one shelf and pages through them. Category and keyword are joined into
 * one question string that drives the paged list; it is null for a signed-out user on a private
 * shelf, who gets a login prompt instead. The first page of the hot category is also written to
 * local storage, so that the next start has something to show while the service is still
 * answering. App events from elsewhere bring the private shelves up to date.
 */
import { type ComponentProps, useEffect, useState } from 'react';
import { StyleSheet } from 'react-native';

import type { ListedSentence, SentenceCategory, SentencePage } from '@/api/sentences';
import { LoadingIndicator } from '@/kit/LoadingIndicator';
import { NoData } from '@/kit/NoData';
import { useNavigator } from '@/kit/screenHooks';
import { useAppEvent } from '@/kit/useAppEvent';
import { ask } from '@/models/ask';
import { useUserId } from '@/models/useRecords';
import { API } from '@/services/endpoints';
import { Settings } from '@/services/Settings';
import { Colors } from '@/theme/Colors';
import { Theme } from '@/theme/Theme';
import { EmptyList } from '@/widgets/EmptyList';
import { usePagedList } from '@/widgets/usePagedList';

import { hot } from './categories';
import { SentenceList } from './SentenceList';

const shelves = {
  library: { url: API.sentences, empty: '没有搜索到结果' },
  favorites: { url: API.favoriteSentences, empty: '目前还没有收藏的句子' },
  own: { url: API.users.words, empty: '目前还没有原创的句子' },
};

interface Props extends Pick<ComponentProps<typeof SentenceList>, 'onSelect' | 'onTag'> {
  /** Which sentences to list: the whole library, the user's favourites, or those that the user wrote. */
  shelf: keyof typeof shelves;
  category?: SentenceCategory;
  keyword?: string;
  /** Whether to list only verses. */
  poemMode?: boolean;
}

const firstPageKey = 'sentences-index';

/**
 * Splits the category name at commas, so "sea, wind," becomes the two tags "sea" and "wind"; the
 * empty piece after the last comma is dropped. A category without a name, such as `hot`, gives no
 * tags at all.
 */
const tagsOf = ({ name = '' }: SentenceCategory) =>
  name
    .split(',')
    .map((tag) => tag.trim())
    .filter(Boolean)
    .map((tag_name) => ({ tag_name, tag_confidence: 100 }));

/**
 * Moves the `source` of a user's own sentence to `author`. Users mostly enter a name there, which shouldn't be shown in
 * the book title marks 《》.
 */
const bySomebody = ({ source, ...sentence }: ListedSentence): ListedSentence => ({ ...sentence, author: source });

/** A paged list of sentences: those of a category, search results, favourites, or those that the user wrote. */
export function Sentences({ shelf, category = hot, keyword = '', poemMode, onSelect, onTag }: Props) {
  const navigator = useNavigator();
  const isPrivate = shelf !== 'library';
  const isSignedOut = useUserId() === 0;
  // Compares ids rather than objects, because a category that was read from storage or from the
  // service is a different object from the constant.
  const isHot = !isPrivate && category.id === hot.id && keyword === '';
  const [headline, setHeadline] = useState<ListedSentence>();
  const kept = useKeptPage(isHot);

  // Category 3 with the keyword "sea" gives "3 sea". The same string is the React key of the list
  // below, so a new question mounts a new list instead of reusing the old one.
  const question = isPrivate && isSignedOut ? null : `${category.id} ${keyword}`;
  const { list, loader, props } = usePagedList(async (page) => {
    const answer = await ask(shelves[shelf].url, { page, keyword, tags: tagsOf(category), poemMode });
    const { sentences = [], headlines } = answer;
    // A first page without headlines clears the previous headline. An empty page isn't stored, so
    // it can't overwrite a useful one, and a failed write is ignored because the list works
    // without it.
    if (isHot && page === 1) {
      setHeadline(headlines?.[0]);
      if (sentences.length > 0) Settings.setItem(firstPageKey, answer).catch(() => undefined);
    }
    return shelf === 'own' ? sentences.map(bySomebody) : sentences;
  }, question);

  // The null check keeps the loader idle for a signed-out user, who has no list to bring up to
  // date.
  useAppEvent('user-words-updated', () => void (shelf === 'own' && question !== null && loader.readAgain()));
  useAppEvent('favorite-sentence-added', () => void (shelf === 'favorites' && question !== null && loader.catchUp()));
  useAppEvent('favorite-removed', () => shelf === 'favorites' && loader.noteGone());

  if (question === null)
    return <NoData text="登录后，收藏和原创的句子都在这里" button="登录" onReload={() => navigator.push('preLogin')} />;
  // Until page 1 has arrived, the stored page supplies both the sentences and the headline, so the
  // two come from the same answer.
  const isOpening = list.page === 0;
  const { sentences = [], headlines } =
    isOpening && kept ? kept : { sentences: list.items, headlines: isHot && headline ? [headline] : [] };
  // The spinner is only for the time before the first answer. After a failure or an empty answer,
  // `EmptyList` takes over.
  if (sentences.length === 0) {
    if (isOpening && list.failure === undefined) return <LoadingIndicator size="small" color={Colors.grey} />;
    return <EmptyList list={list} loader={loader} text={keyword ? '没有搜索到结果' : shelves[shelf].empty} />;
  }
  // The headline is taken out of the rows by its id, so a sentence that the service sends in both
  // places appears once.
  const [first] = headlines ?? [];
  return (
    <SentenceList
      key={question}
      {...props}
      style={styles.list}
      data={sentences.filter(({ id }) => id !== first?.id)}
      headline={first}
      onSelect={onSelect}
      onTag={onTag}
      onDeleted={shelf === 'own' ? ({ id }) => loader.remove(id!) : undefined}
    />
  );
}

/** Returns the first page of the library from the previous session, which is shown until the service responds. */
function useKeptPage(isWanted: boolean): SentencePage | undefined {
  const [kept, setKept] = useState<SentencePage>();
  useEffect(() => {
    if (isWanted)
      Settings.getAnswer<SentencePage>(firstPageKey).then(
        (page) => page?.sentences && setKept(page),
        () => undefined,
      );
  }, [isWanted]);
  // The state may still hold the page after the user has moved to another category or typed a
  // keyword, so it is held back here.
  return isWanted ? kept : undefined;
}

const styles = StyleSheet.create({
  list: { flex: 1, backgroundColor: Theme.background },
});
