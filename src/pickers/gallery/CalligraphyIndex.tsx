/*
 * Loads all categories with some of their pictures in a single request and shows each as a title
 * above a horizontal strip. The title leads to the whole category, a picture to its detail screen
 * and the search box to the search. Scrolling drives the opacity of the title bar, which lies over
 * the list. The header belongs to the list and is there even without categories, so a failed
 * request still leaves the search within reach.
 */
import { StyleSheet, View } from 'react-native';

import { BasePage } from '@/kit/BasePage';
import { Icons } from '@/kit/Icons';
import { Reload } from '@/kit/Reload';
import { useNavigator } from '@/kit/screenHooks';
import { Strip } from '@/kit/Strip';
import { Text } from '@/kit/Text';
import { Touchable } from '@/kit/Touchable';
import { useLoad } from '@/kit/useLoad';
import { ask } from '@/models/ask';
import { deployment } from '@/platform/deployment';
import { RetriedImage } from '@/platform/RetriedImage';
import { API } from '@/services/endpoints';
import type { NoParams } from '@/services/navigation/routes';
import { Colors } from '@/theme/Colors';
import { Screen } from '@/theme/Screen';
import { Theme } from '@/theme/Theme';
import { FadingBar, useBarFade } from '@/widgets/FadingBar';
import { STRIP, StripTile } from '@/widgets/PhotoTile';
import { RefreshableView } from '@/widgets/RefreshableView';

import { isForLists } from './artPhotos';

/**
 * Adds the route to the shared interface by declaration merging, so that its name and parameters
 * are known to the type checker. This screen takes none.
 */
declare module '@/services/navigation/routes' {
  interface Routes {
    calligraphyIndex: NoParams;
  }
}

/**
 * Put together once, when the module is loaded. On screens with a notch the name ends in
 * "index-header-notch.png", on others in "index-header.png".
 */
const headerPicture = `${deployment.get('imageHost')}/resources/calligraphy/index-header${Screen.isNotch ? '-notch' : ''}.png`;

/** The gallery of historical paintings and calligraphy, with a row of pictures for each category. */
export default function CalligraphyIndex() {
  const navigator = useNavigator();
  // `follow` receives the vertical scroll offset of the list, and `opacity` is handed to the bar.
  const { opacity, follow } = useBarFade();
  // `reload` belongs to the button shown after a failure, `refresh` to pulling down the list. Each
  // has its own loading flag, and both flags are passed to the page.
  const { value, isLoading, isRefreshing, hasFailed, reload, refresh } = useLoad(
    async () => (await ask(API.artPhotos.category)).data,
  );
  // Gives each group an `id` taken from its category, as the groups are the rows of the list.
  // Before the response arrives, or if there is none, the list is empty and shows just its header.
  const groups = (value ?? []).map((group) => ({ id: group.category.cid, ...group }));

  // The reload button is part of the header because the list has no rows to show after a failed
  // first request.
  const header = () => (
    <View>
      <RetriedImage source={{ uri: headerPicture }} style={styles.picture} />
      <Touchable style={styles.search} onPress={() => navigator.push('calligraphySearch')}>
        <Icons.Ionicons name="ios-search" size={18} color={Theme.searchBox.borderColor} />
        <Text style={styles.hint}>请输入图片关键词</Text>
      </Touchable>
      {hasFailed && (
        <View style={styles.failed}>
          <Reload onReload={reload} />
        </View>
      )}
    </View>
  );
  // The bar comes after the list because later siblings are drawn on top; in the reverse order the
  // header picture would cover it. Pictures unsuitable for lists are left out of the strips, and a
  // group without pictures gets an empty strip.
  return (
    <BasePage navBarHidden statusBarStyle="light" isLoading={isLoading} isRefreshing={isRefreshing}>
      <RefreshableView
        data={groups}
        style={styles.page}
        isRefreshing={isRefreshing}
        onRefresh={refresh}
        refreshingOffset={25}
        footerHeight={40}
        ListHeaderComponent={header}
        onScroll={({ nativeEvent }) => follow(nativeEvent.contentOffset.y)}
        renderItem={({ item: { category, photo: photos = [] } }) => (
          <View>
            <Touchable
              style={styles.title}
              onPress={() => navigator.push('calligraphyCategory', { selectCategory: category })}
            >
              <Text style={styles.name}>{category.cname}</Text>
              <Text style={styles.all}>查看全部</Text>
            </Touchable>
            <Strip contentContainerStyle={styles.strip}>
              {photos.filter(isForLists).map((item) => (
                <StripTile
                  key={item.id}
                  label={item.name ?? category.cname}
                  address={item.img_path}
                  width={item.width}
                  height={item.height}
                  onPress={() => navigator.push('calligraphyDetail', { item })}
                />
              ))}
            </Strip>
          </View>
        )}
      />
      <FadingBar title="历代艺术品高清精选图库" opacity={opacity} onBack={() => navigator.pop()} />
    </BasePage>
  );
}

/**
 * The search box is 40 points high and moved up by 20, so its upper half overlaps the header
 * picture. Its radius of 20 makes the ends semicircular.
 */
const styles = StyleSheet.create({
  page: { flex: 1, backgroundColor: Theme.background },
  picture: { width: Screen.width, height: Screen.navBarHeight + 100 },
  failed: { marginTop: 100 },
  search: {
    flexDirection: 'row',
    alignItems: 'center',
    height: 40,
    marginTop: -20,
    marginHorizontal: 16,
    paddingHorizontal: 14,
    borderRadius: 20,
    backgroundColor: Theme.searchBox.background,
  },
  hint: { marginLeft: 8, fontSize: 14, color: Theme.searchBox.borderColor },
  title: {
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'space-between',
    height: 52,
    paddingHorizontal: 16,
  },
  name: { fontSize: 17, fontWeight: 'bold', color: Theme.common.fontColor },
  all: { fontSize: 12, color: Colors.grey },
  strip: { gap: 12, height: STRIP, paddingHorizontal: 16 },
});
