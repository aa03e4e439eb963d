/*
 * Loads works page by page, from a search or from the user's favourites, and shows them as cards.
 * The records themselves go into the Works store, while the list holds only their ids. Scroll
 * offsets and a stop signal are sent as events on one shared channel, which controls the videos in
 * the cards.
 */
import { useCallback, useEffect, useState } from 'react';
import { StyleSheet } from 'react-native';

import type { WorksRecord } from '@/api/works';
import { tellSeen } from '@/feed/list/tellSeen';
import { LoadingIndicator } from '@/kit/LoadingIndicator';
import { useFocus, useNavigator } from '@/kit/screenHooks';
import { useAppEvent } from '@/kit/useAppEvent';
import { Works } from '@/models/Works';
import { Colors } from '@/theme/Colors';
import { EmptyList } from '@/widgets/EmptyList';
import { RefreshableView } from '@/widgets/RefreshableView';
import { useDeletedWorks } from '@/widgets/useDeletedWorks';
import { WorksCard } from '@/works/card/WorksCard';

import { type ResultsProps, useResults } from './useResults';
import { searchType } from './useSearch';

interface Props extends ResultsProps {
  /** Searches only works with this system tag. */
  systemTags?: string;
  /** Lists the user's favourite works instead of searching. */
  favorite?: boolean;
  /**
   * False while the list is mounted but hidden, for example behind another tab. Without a value
   * the list counts as visible.
   */
  isFocused?: boolean;
}

const stopVideos = () => EventEmitter.emit('works-list-scroll-search-', 'stop-video');

/** Lists works as cards in a single column. */
export function WorksResults({ systemTags, favorite, isFocused = true, ...props }: Props) {
  const { keywords } = props;
  const navigator = useNavigator();
  const query = { tags: keywords, systemTags, type: searchType(keywords) };
  const filter = favorite ? 'favorite' : '';
  const {
    list,
    loader,
    props: listProps,
    isFirst,
  } = useResults(async (page) => {
    // The favourites ignore the keywords and the system tag.
    const { works } = favorite
      ? await Works.getWorksList({ page, filter })
      : await Works.search({ ...query, page, withComments: true });
    // Each record must be stored before its id is returned, since the list item carries nothing
    // else for a card to show.
    return works.map((record) => {
      Works.setWorksList(record, false, true);
      return { id: record.id };
    });
  }, props);
  useDeletedWorks(loader.remove);
  // A removed favourite matters only to the list of favourites; search results still match without
  // it.
  useAppEvent('favorite-removed', () => favorite && loader.noteGone());
  // Returns stopVideos as the cleanup, so it runs when the screen loses focus. The effect below
  // covers a change of tab, during which the screen keeps its focus.
  useFocus(() => stopVideos);
  useEffect(() => {
    if (!isFocused) stopVideos();
  }, [isFocused]);

  // Created once and kept in state, so that the cards get the same object on every render.
  const [parent] = useState(() => ({ onRefresh: () => void loader.readAgain() }));
  // The query is a new object on each render. Taking the plain string out of it lets useCallback
  // keep showDetail until a value really changes.
  const { type } = query;
  const showDetail = useCallback(
    (item: WorksRecord) => navigator.push('fullScreenWorks', { item, type, tags: keywords, systemTags, filter }),
    [navigator, type, keywords, systemTags, filter],
  );

  if (isFirst) return <LoadingIndicator size="large" color={Colors.grey} />;
  if (list.items.length === 0) return <EmptyList list={list} loader={loader} type="text" text="没有搜索到相关内容" />;
  return (
    <RefreshableView
      {...listProps}
      key={keywords}
      style={styles.list}
      footerHeight={40}
      scrollEventThrottle={16}
      onScroll={({ nativeEvent }) => {
        // The list can glide on after the user has left it, and would start its videos again.
        if (isFocused) EventEmitter.emit('works-list-scroll-search-', nativeEvent.contentOffset.y);
      }}
      onViewableItemsChanged={({ changed }) => tellSeen(changed, 'search:')}
      renderItem={({ item }) => (
        <WorksCard item={item} filter="search" parent={parent} _parent={parent} showDetail={showDetail} />
      )}
    />
  );
}

const styles = StyleSheet.create({ list: { flex: 1 } });
