/*
 * Pages through the topics that match the keywords and shows each as a row with its name and
 * pictures. useResults supplies the list and its state, and a tap on a topic opens a search for
 * the works under its name.
 */
import { StyleSheet, View } from 'react-native';

import type { TopicRecord } from '@/api/events';
import { Icons } from '@/kit/Icons';
import { LoadingIndicator } from '@/kit/LoadingIndicator';
import { useNavigator } from '@/kit/screenHooks';
import { Text } from '@/kit/Text';
import { Touchable } from '@/kit/Touchable';
import { Topic } from '@/models/Topic';
import { RetriedImage } from '@/platform/RetriedImage';
import { Colors } from '@/theme/Colors';
import { Screen } from '@/theme/Screen';
import { Theme } from '@/theme/Theme';
import { EmptyList } from '@/widgets/EmptyList';
import { RefreshableView } from '@/widgets/RefreshableView';

import { type ResultsProps, useResults } from './useResults';
import { searchType } from './useSearch';

/** The topics that match a search, each with some of its works. */
export function TopicResults(props: ResultsProps) {
  const { keywords } = props;
  const navigator = useNavigator();
  const {
    list,
    loader,
    props: listProps,
    isFirst,
  } = useResults<TopicRecord>(async (page) => {
    // The "#" signs stay in the keywords, because searchType reads them: "#月#" is searched as
    // "tags", "月" as "keywords".
    const { topics } = await Topic.search({ tags: keywords, type: searchType(keywords), page });
    return topics;
  }, props);

  // The order matters: an empty list means "nothing found" only after the first page has arrived
  // or failed.
  if (isFirst) return <LoadingIndicator size="large" color={Colors.grey} />;
  if (list.items.length === 0) return <EmptyList list={list} loader={loader} text="没有搜索到相关内容" />;
  // The key changes with the keywords, so React builds a new list for a new search instead of
  // reusing the old one with its scroll position. The subject is wrapped in "#" to mark it as a
  // topic's name for the next screen.
  return (
    <RefreshableView
      {...listProps}
      key={keywords}
      style={styles.list}
      footerHeight={40}
      renderItem={({ item }) => (
        <TopicItem topic={item} onPress={() => navigator.push('worksSearch', { tags: `#${item.subject}#` })} />
      )}
    />
  );
}

/**
 * Draws one topic. The works are optional, and a work without a medium thumbnail falls back to its
 * full image.
 */
function TopicItem({ topic, onPress }: { topic: TopicRecord; onPress: () => void }) {
  return (
    <Touchable style={styles.topic} aria-label={topic.subject} onPress={onPress}>
      <View style={styles.header}>
        <Text style={styles.title} numberOfLines={1}>
          <Text style={styles.mark}># </Text>
          {topic.subject}
        </Text>
        <Icons.Ionicons name="ios-arrow-forward" size={18} color={Colors.grey} />
      </View>
      <View style={styles.works}>
        {topic.works?.map(({ id, mediumThumb, image }) => (
          <RetriedImage key={id} source={{ uri: mediumThumb ?? image }} style={styles.picture} />
        ))}
      </View>
    </Touchable>
  );
}

/**
 * Two pictures fill a row: the 40 points are the padding of 16 on both sides and the gap of 8. On
 * a screen of 390 points each picture is 175 wide and 140 high.
 */
const width = (Screen.width - 40) / 2;

const styles = StyleSheet.create({
  list: { flex: 1 },
  topic: { marginBottom: 8, paddingHorizontal: 16, paddingBottom: 16, backgroundColor: Theme.backgroundLight },
  header: { flexDirection: 'row', alignItems: 'center', height: 46 },
  title: { flex: 1, fontSize: 16, fontWeight: 'bold', color: Theme.common.fontColor },
  mark: { color: Colors.goldenYellow },
  works: { flexDirection: 'row', gap: 8 },
  picture: { width, height: 0.8 * width, borderRadius: 4, backgroundColor: Theme.background },
});
