/*
 * Shows a paged list of events, each as a picture with a badge for the time left, its name and its
 * number of works. Pages come from the event service through the paged list hook, whose list,
 * loader and props feed either the refreshable list or, as long as there are no items, the empty
 * state. Each row works out its own badge from the end of its event, and a tap on it opens the
 * page of that event.
 */
import { useEffect } from 'react';
import { StyleSheet, View } from 'react-native';

import type { TalkSubject } from '@/api/events';
import { BasePage } from '@/kit/BasePage';
import { useNavigator } from '@/kit/screenHooks';
import { Text } from '@/kit/Text';
import { Touchable } from '@/kit/Touchable';
import { RetriedImage } from '@/platform/RetriedImage';
import { API } from '@/services/endpoints';
import type { NoParams } from '@/services/navigation/routes';
import { Tools } from '@/services/Tools';
import { Colors } from '@/theme/Colors';
import { Screen } from '@/theme/Screen';
import { Theme } from '@/theme/Theme';
import { EmptyList } from '@/widgets/EmptyList';
import { RefreshableView } from '@/widgets/RefreshableView';
import { usePagedList } from '@/widgets/usePagedList';

import { daysLeft } from './daysLeft';

/**
 * Merged into the shared route table, so that the name and parameters of this page are known to
 * the type checker.
 */
declare module '@/services/navigation/routes' {
  interface Routes {
    eventTopicsIndex: NoParams;
  }
}

/** Lists all events, those that are still running first. */
export default function EventTopicsIndex() {
  const navigator = useNavigator();
  // The empty dependency list reports one visit per mount instead of one per render.
  useEffect(() => Tools.UMeng.Event('EventTopicList'), []);
  const { list, loader, props } = usePagedList((page) =>
    post({ url: API.events.topics.index, data: { page } }).then(({ data }) => data),
  );
  // The event page falls back to the event's own `talk_subject` only if `subject` is undefined, so
  // an empty title would be passed on as it is.
  const show = ({ id, title }: TalkSubject) => navigator.push('worksEvents', { topicId: id, subject: title });
  return (
    <BasePage navItems={{ title: { text: '话题活动' } }}>
      {list.items.length > 0 ? (
        <RefreshableView
          {...props}
          style={styles.list}
          renderItem={({ item }) => <EventRow event={item} onPress={() => show(item)} />}
        />
      ) : (
        <EmptyList list={list} loader={loader} text="目前没有活动" type="text" />
      )}
    </BasePage>
  );
}

function EventRow({ event, onPress }: { event: TalkSubject; onPress: () => void }) {
  // Negative means over: grey badge, no number. An event ending in 25 hours gives 1, and one
  // ending in an hour gives 0, which still counts as running.
  const days = daysLeft(event.end_time, event.ends_at);
  return (
    <Touchable style={styles.row} onPress={onPress}>
      <RetriedImage source={{ uri: event.bangs_img }} style={styles.picture} />
      <View style={[styles.badge, days < 0 && styles.over]}>
        <Text style={[styles.days, days < 0 && styles.overText]}>{days < 0 ? '已结束' : `距结束${days}天`}</Text>
      </View>
      <View style={styles.words}>
        <Text style={styles.name} numberOfLines={1}>
          「{event.talk_subject}」
        </Text>
        <Text style={styles.count}>{event.works_count}个作品</Text>
      </View>
    </Touchable>
  );
}

/**
 * The picture needs an explicit height because a remote image has no size of its own before it
 * loads. The badge is positioned absolutely over its top left corner.
 */
const styles = StyleSheet.create({
  list: { flex: 1, backgroundColor: Theme.background },
  row: { marginBottom: 10, backgroundColor: Theme.backgroundLight },
  picture: { width: Screen.width, height: 0.544 * Screen.width },
  badge: {
    position: 'absolute',
    top: 0,
    left: 0,
    paddingHorizontal: 10,
    paddingVertical: 4,
    borderBottomRightRadius: 10,
    backgroundColor: Colors.goldenYellow,
  },
  over: { backgroundColor: '#5a5b60' },
  days: { fontSize: 12, color: '#191a1d' },
  overText: { color: '#fff' },
  words: { height: 44, flexDirection: 'row', alignItems: 'center', paddingHorizontal: 12 },
  name: { flex: 1, fontSize: 16, color: Theme.common.fontColor },
  count: { fontSize: 14, color: Colors.grey },
});
