import { type Ref, useEffect, useImperativeHandle, useRef } from 'react';
import { StyleSheet, View } from 'react-native';

import type { Media } from '@/api/music';
import { API } from '@/services/endpoints';
import { Screen } from '@/theme/Screen';
import { EmptyList } from '@/widgets/EmptyList';
import { RefreshableView, type RefreshableViewHandle } from '@/widgets/RefreshableView';
import { usePagedList } from '@/widgets/usePagedList';

import { MusicItem } from './MusicItem';

interface Filter {
  tags?: string;
  keywords?: string;
}

export interface MusicListHandle {
  search(filter: Filter): void;
  /** Reloads the list with the current search. */
  reload(): void;
}

export interface MusicListProps {
  ref?: Ref<MusicListHandle>;
  /** "favorite" lists only the user's favourites. By default, the list contains all music. */
  type?: 'favorite';
  onSelected: (music: Media) => void;
  /** Called with true when the first page starts to load, and with false when it has loaded or failed. */
  setLoading: (isLoading: boolean) => void;
}

export function MusicList({ ref, type, onSelected, setLoading }: MusicListProps) {
  const url = type === 'favorite' ? API.medias.myFavorite : API.medias.search;
  const pagesOf = (filter?: Filter) => (page: number) =>
    post({ url, data: { type: 'audio', ...filter, page } }).then(({ data }): Media[] => data ?? []);

  const { list, loader, props } = usePagedList(pagesOf());
  const view = useRef<RefreshableViewHandle>(null);

  const goTop = () => view.current?.scrollTo({ y: 0, animated: false });
  useImperativeHandle(ref, () => ({
    search: (filter) => void loader.load(pagesOf(filter)).then(goTop),
    reload() {
      goTop();
      void loader.load();
    },
  }));

  function replace(changed: Media) {
    loader.edit((items) => items.map((item) => (item.id === changed.id ? changed : item)));
    if (type === 'favorite' && !changed.is_favorite) loader.noteGone();
  }

  const isLoading = list.request?.reason === 'load';
  useEffect(() => setLoading(isLoading), [isLoading, setLoading]);

  if (list.items.length === 0) {
    return (
      <View style={styles.list}>
        <EmptyList list={list} loader={loader} text={`没有找到${type === 'favorite' ? '收藏的' : ''}音乐`} />
      </View>
    );
  }
  return (
    <RefreshableView
      {...props}
      ref={view}
      style={styles.list}
      footerHeight={Screen.isIPhoneX ? 120 : 100}
      renderItem={({ item }) => <MusicItem item={item} onSelected={onSelected} onChange={replace} />}
    />
  );
}

const styles = StyleSheet.create({
  list: { flex: 1, overflow: 'hidden' },
});
