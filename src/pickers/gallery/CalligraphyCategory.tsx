/*
 * Shows pictures in a grid of two columns, loaded page by page either for a category or for search
 * words. The parameters choose the request, and each response also updates the state behind the
 * title and the header. The grid is only rendered once it has items; until then an indicator, a
 * message or a reload button takes its place. Pressing a tile passes the picture on to the detail
 * screen, which can show it before its own request has finished.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';

import type { ArtCategory, ArtPhoto } from '@/api/photos';
import { BasePage } from '@/kit/BasePage';
import { LoadingIndicator } from '@/kit/LoadingIndicator';
import { NoData } from '@/kit/NoData';
import { Reload } from '@/kit/Reload';
import { useNavigator } from '@/kit/screenHooks';
import { Text } from '@/kit/Text';
import { ask } from '@/models/ask';
import { RetriedImage } from '@/platform/RetriedImage';
import { API } from '@/services/endpoints';
import { Colors } from '@/theme/Colors';
import { Screen } from '@/theme/Screen';
import { Theme } from '@/theme/Theme';
import { FadingBar, useBarFade } from '@/widgets/FadingBar';
import { PhotoTile, tileHeight } from '@/widgets/PhotoTile';
import { RefreshableView } from '@/widgets/RefreshableView';
import { usePagedList } from '@/widgets/usePagedList';

import { isForLists } from './artPhotos';

/**
 * The parameters of a screen that shows a category of the gallery. If `mode` is "search", it shows the search results
 * for keywords or a tag.
 */
interface Props {
  selectCategory?: ArtCategory;
  keywords?: string;
  tag?: string;
  mode?: 'search';
}

declare module '@/services/navigation/routes' {
  interface Routes {
    calligraphyCategory: Props;
  }
}

/**
 * An entry of the grid. The height is calculated from the picture's data when a page arrives,
 * before its tile is rendered.
 */
interface Row {
  id: string | number;
  height: number;
  item: ArtPhoto;
}

export default function CalligraphyCategory({ selectCategory, keywords, tag, mode }: Props) {
  const navigator = useNavigator();
  const { opacity, follow } = useBarFade();
  // Starts with the category passed by the previous screen, so that the title and banner can
  // appear early, and is replaced when a response contains a category.
  const [category, setCategory] = useState(selectCategory);
  const [count, setCount] = useState(0);
  // Empty keywords fall back to the tag. These words decide which request is sent, whereas `mode`
  // only decides which header is shown, so a search has to pass both.
  const words = keywords || tag;

  const { list, loader, props } = usePagedList<Row>(async (page) => {
    const { search, byPid } = API.artPhotos;
    const { data } = words
      ? await ask(search, { page, keywords: words, type: tag ? 'tag' : '' })
      : await ask(byPid, { page, category_id: selectCategory?.cid ?? 0 });
    // Without a total in the response, the number of pictures on this page is used, counted before
    // the filter below.
    const { photo = [], photo_count = photo.length } = data;
    setCount(photo_count);
    if (data.category) setCategory(data.category);
    const items = photo.filter(isForLists).map((item) => ({ id: item.id, height: tileHeight(item), item }));
    // This looks at the unfiltered pictures. A page whose pictures are all unsuitable for lists
    // adds no items but doesn't end the list; only a page without pictures does.
    return { items, hasMore: photo.length > 0 };
  });

  const title = words ?? category?.cname;
  const header = () =>
    mode === 'search' ? (
      <View style={[styles.header, styles.result]}>
        <Text style={styles.words}>{words}</Text>
        <Text style={styles.count}>{`共搜索到 ${count} 条记录`}</Text>
      </View>
    ) : (
      <RetriedImage source={{ uri: Screen.isNotch ? category?.banns : category?.bann }} style={styles.header} />
    );
  // Tells an empty list that is still waiting for its first page from one whose request has ended.
  // Without this, the message that nothing was found would show during loading.
  const isFirst = list.page === 0 && list.request !== null;
  const reload = () => void loader.load();
  // An empty result and a failed request both leave the list without items; only the recorded
  // failure tells them apart.
  const nothing =
    list.failure === undefined ? <NoData text="没有搜索到图片" onReload={reload} /> : <Reload onReload={reload} />;
  const empty = isFirst ? <LoadingIndicator size="large" color={Colors.grey} /> : nothing;
  return (
    <BasePage navBarHidden statusBarStyle="light">
      <FadingBar title={title} opacity={opacity} onBack={() => navigator.pop()} />
      {list.items.length > 0 && (
        <RefreshableView
          {...props}
          enableGrid
          numColumns={2}
          style={styles.page}
          refreshingOffset={25}
          ListHeaderComponent={header}
          onScroll={({ nativeEvent }) => follow(nativeEvent.contentOffset.y)}
          renderItem={({ item: { item } }) => (
            <PhotoTile
              label={item.name ?? title}
              address={item.img_path}
              width={item.width}
              height={item.height}
              onPress={() => navigator.push('calligraphyDetail', { item })}
            />
          )}
        />
      )}
      {list.items.length === 0 && empty}
    </BasePage>
  );
}

const styles = StyleSheet.create({
  page: { flex: 1, backgroundColor: Theme.background },
  header: { width: Screen.width, height: Screen.navBarHeight + 100, marginBottom: 10 },
  result: { justifyContent: 'flex-end', padding: 16, backgroundColor: Theme.backgroundLight },
  words: { fontSize: 26, lineHeight: 36, fontWeight: 'bold', color: Theme.common.fontColor },
  count: { marginTop: 6, fontSize: 13, color: Colors.grey },
});
