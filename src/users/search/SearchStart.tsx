/*
 * Offers things to search for or to open while no results are in front. Past and popular searches
 * both go to the caller through onSearch, whereas the libraries below them open screens of their
 * own. Popular searches are loaded from the service, and a failure replaces only their block with
 * a reload button.
 */
import { ScrollView, StyleSheet, View } from 'react-native';

import { Reload } from '@/kit/Reload';
import { useNavigator } from '@/kit/screenHooks';
import { Text } from '@/kit/Text';
import { Touchable } from '@/kit/Touchable';
import { useLoad } from '@/kit/useLoad';
import { ask } from '@/models/ask';
import type { SearchKind } from '@/models/searchHistory';
import { deployment } from '@/platform/deployment';
import { RetriedImage } from '@/platform/RetriedImage';
import { API } from '@/services/endpoints';
import type { Navigator } from '@/services/navigation/Navigator';
import { Colors } from '@/theme/Colors';
import { Screen } from '@/theme/Screen';
import { Theme } from '@/theme/Theme';
import { SearchHistory } from '@/widgets/SearchHistory';

interface Props {
  /**
   * Selects which stored history is shown, as each kind has a separate list.
   */
  kind: SearchKind;
  /** Hides the list of popular searches. */
  hideHot?: boolean;
  /**
   * Popular searches arrive as "#name#", which makes searchType treat them as the name of a topic.
   */
  onSearch: (keywords: string) => void;
}

/**
 * Takes the tags first and the navigator later, so that the result fits the open field of a
 * library.
 */
const photoTags = (tags: string, subject: string) => (navigator: Navigator) =>
  navigator.push('photoTags', { tags, subject });

/**
 * The name is also the file name of the banner: "photos" loads /app/explore/photos.png from the
 * image host. The title isn't drawn as text, but serves as the accessibility label.
 */
const libraries: { name: string; title: string; open(navigator: Navigator): void }[] = [
  { name: 'photos', title: '可商用图片', open: (navigator) => navigator.push('photoLibrary', {}) },
  { name: 'words', title: '句子库', open: (navigator) => navigator.push('sentenceSearch') },
  { name: 'calligraphy', title: '历代书画', open: (navigator) => navigator.push('calligraphyIndex') },
  { name: 'chinese', title: '中国色背景', open: photoTags('中国色', '中国色背景') },
  { name: 'posters', title: '传统老海报', open: photoTags('老海报', '传统老海报') },
  { name: 'emoji', title: '表情包底图', open: photoTags('表情包', '表情包底图') },
];

/** The number of popular searches, in two columns. */
const MOST_HOT = 10;
/** The height of a popular search in points. */
const ROW = 38;

/** Suggestions before a search: the user's search history, popular searches, and the picture and sentence libraries. */
export function SearchStart({ kind, hideHot, onSearch }: Props) {
  const navigator = useNavigator();
  // With hideHot no request is sent. The cut to MOST_HOT keeps the list within its reserved space:
  // ten entries in two columns fill 5 rows of 38 points, 190 in all. A missing list of tags counts
  // as empty.
  const hot = useLoad(async () =>
    hideHot ? [] : ((await ask(API.search.recommendTags)).tags ?? []).slice(0, MOST_HOT),
  );

  // With "handled", a tap on a suggestion works at once while the keyboard is open, instead of
  // only closing the keyboard.
  return (
    <ScrollView style={styles.panel} contentContainerStyle={styles.content} keyboardShouldPersistTaps="handled">
      <SearchHistory kind={kind} onSearch={onSearch} />
      {!hideHot && (
        <>
          <View style={styles.header}>
            <Text style={styles.title}>热门搜索</Text>
          </View>
          <View style={styles.hot}>
            {hot.hasFailed && <Reload style={styles.failed} onReload={hot.reload} />}
            {hot.value?.map(({ display_name: name }, index) => (
              <Touchable key={name} style={styles.hotRow} onPress={() => onSearch(`#${name}#`)}>
                <Text style={[styles.rank, index < 3 && styles.first]}>{index + 1}</Text>
                <Text style={styles.hotText} numberOfLines={1}>
                  {name}
                </Text>
              </Touchable>
            ))}
          </View>
        </>
      )}
      <View style={styles.header}>
        <Text style={styles.title}>热门图库</Text>
      </View>
      {libraries.map(({ name, title, open }) => (
        <Touchable key={name} aria-label={title} style={styles.banner} onPress={() => open(navigator)}>
          <RetriedImage
            source={{ uri: `${deployment.get('imageHost')}/app/explore/${name}.png` }}
            style={styles.picture}
          />
        </Touchable>
      ))}
    </ScrollView>
  );
}

/**
 * Leaves out the padding of 16 points on both sides. On a screen of 390 points a banner is 358
 * wide and 358 * 0.2535, about 91 points, high.
 */
const width = Screen.width - 32;

/**
 * The panel starts below the navigation bar, so that the search field stays visible and usable
 * above it.
 */
const styles = StyleSheet.create({
  panel: {
    position: 'absolute',
    top: Screen.navBarHeight,
    bottom: 0,
    left: 0,
    right: 0,
    backgroundColor: Theme.background,
  },
  content: { padding: 16, paddingBottom: 40 },
  header: { flexDirection: 'row', justifyContent: 'space-between', alignItems: 'center', height: 40 },
  title: { fontSize: 16, fontWeight: 'bold', color: Theme.common.fontColor },

  // Reserves the space for all popular searches, so that the libraries below don't move when these have loaded.
  hot: { flexDirection: 'row', flexWrap: 'wrap', minHeight: (MOST_HOT / 2) * ROW, marginBottom: 10 },
  failed: { height: (MOST_HOT / 2) * ROW },
  hotRow: { flexDirection: 'row', alignItems: 'center', width: '50%', height: ROW, paddingRight: 12 },
  rank: { minWidth: 26, paddingRight: 4, fontSize: 15, fontWeight: 'bold', color: Colors.grey },
  first: { color: Colors.goldenYellow },
  hotText: { flex: 1, fontSize: 14, fontWeight: 'bold', color: Theme.common.fontColor },

  banner: { marginBottom: 12, borderRadius: 8, overflow: 'hidden', backgroundColor: Theme.backgroundLight },
  picture: { width, height: width * 0.2535 },
});
