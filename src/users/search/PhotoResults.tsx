/*
 * Asks the photo library for the keywords and lays the photos out in a two-column grid. The answer
 * is treated as one complete page, and the cell height of each photo is worked out before
 * rendering. A tap opens the photo's detail screen.
 */
import { Image } from 'react-native';

import { LoadingIndicator } from '@/kit/LoadingIndicator';
import { NoData } from '@/kit/NoData';
import { useNavigator } from '@/kit/screenHooks';
import { Touchable } from '@/kit/Touchable';
import { ask } from '@/models/ask';
import { API } from '@/services/endpoints';
import { Colors } from '@/theme/Colors';
import { Screen } from '@/theme/Screen';
import { StyleSheet } from '@/theme/StyleSheet';
import { Theme } from '@/theme/Theme';
import { RefreshableView } from '@/widgets/RefreshableView';

import { type ResultsProps, useResults } from './useResults';

const GAP = 5;
/**
 * On a screen 390 points wide, each photo gets (390 - 15) / 2 = 187.5 points.
 */
const width = (Screen.width - 3 * GAP) / 2;

/** Photos of the library. */
export function PhotoResults(props: ResultsProps) {
  const navigator = useNavigator();
  const { list, loader, props: listProps, isFirst } = useResults(async () => {
    const { photos = [] } = await ask(API.getPhotoLibrary, { tag: props.keywords.replaceAll('#', '') });
    // The height covers the margins of GAP / 2 above and below the photo, and the image subtracts
    // them again. A photo of 1000 × 1500 gives 281.25 + 5 = 286.25.
    const items = photos.map((photo) => ({ id: photo.id, photo, height: (width * photo.height) / photo.width + GAP }));
    return { items, hasMore: false };
  }, props);

  if (isFirst) return <LoadingIndicator size="large" color={Colors.grey} />;
  // A failed first load ends here too, because isFirst is false as soon as there is a failure.
  if (list.items.length === 0) return <NoData text="没有搜索到图片" onReload={() => void loader.load()} />;
  return (
    <RefreshableView
      {...listProps}
      key={props.keywords}
      style={styles.list}
      enableGrid
      numColumns={2}
      renderItem={({ item }) => (
        <Touchable onPress={() => navigator.push('photoDetail', { image: item.photo })}>
          <Image source={{ uri: item.photo.imageThumb }} style={[styles.photo, { height: item.height - GAP }]} />
        </Touchable>
      )}
    />
  );
}

const styles = StyleSheet.create({
  list: { flex: 1 },
  photo: { width, margin: GAP / 2, borderRadius: 4, backgroundColor: Theme.backgroundLight },
});
