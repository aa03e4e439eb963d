import dayjs from 'dayjs';
import { StyleSheet, View } from 'react-native';

import type { MoodRecord } from '@/api/moods';
import { BasePage } from '@/kit/BasePage';
import { useNavigator } from '@/kit/screenHooks';
import { Text } from '@/kit/Text';
import { Touchable } from '@/kit/Touchable';
import { ask, reasonOf } from '@/models/ask';
import { alerts } from '@/platform/alerts';
import { PlainImage } from '@/platform/PlainImage';
import { API } from '@/services/endpoints';
import type { NoParams } from '@/services/navigation/routes';
import { Tools } from '@/services/Tools';
import { Colors } from '@/theme/Colors';
import { Screen } from '@/theme/Screen';
import { Theme } from '@/theme/Theme';
import { EmptyList } from '@/widgets/EmptyList';
import { RefreshableView } from '@/widgets/RefreshableView';
import { SwipeDeleteRow } from '@/widgets/SwipeDeleteRow';
import { usePagedList } from '@/widgets/usePagedList';
import location from '~assets/images/location.png';

import { faintWriting, moodColor, moodIcon, paper, writing } from './look';
import { LikeButton } from './MoodButtons';
import { sharedMoods, takeMood, useMood } from './moods';

declare module '@/services/navigation/routes' {
  interface Routes {
    moodWallMy: NoParams;
  }
}

const fetchPage = async (page: number) => {
  const { result } = await ask(API.moodWall.myList, { page });
  return result?.map(takeMood);
};

const monthOf = ({ created_at: time }: MoodRecord) => dayjs(time).month() + 1;

/** Returns the rows of the list: the moods, and a row with the month above the first mood of each month. */
const withMonths = (moods: MoodRecord[]) =>
  moods.flatMap((mood, index) => {
    const isNew = index === 0 || monthOf(mood) !== monthOf(moods[index - 1]);
    const row = { id: mood.id, month: undefined };
    return isNew ? [{ id: `month ${mood.id}`, month: monthOf(mood) }, row] : [row];
  });

/** Lists the moods that the user has published, grouped by month. */
export default function MoodWallMy() {
  const { list, loader, props } = usePagedList(fetchPage);

  async function remove(id: number) {
    try {
      await ask(API.moodWall.delete, { id });
      loader.remove(id);
      sharedMoods.set(id, undefined);
    } catch (failure) {
      Tools.toast(reasonOf(failure, '删除出了点问题，请重试'), { position: 'center' });
      // The mood may have been deleted although the request failed.
      void loader.readAgain();
    }
  }
  const askToRemove = (id: number) =>
    alerts.show('删除确认', '您确信要删除该条心情吗？', [
      { text: '取消' },
      { text: '确定', onPress: () => void remove(id) },
    ]);

  return (
    <BasePage navItems={{ title: { text: '我的心情' } }} statusBarStyle="default">
      {list.items.length === 0 ? (
        <EmptyList list={list} loader={loader} type="text" text="您还没有发布过心情" />
      ) : (
        <RefreshableView
          {...props}
          data={withMonths(list.items)}
          style={styles.page}
          renderItem={({ item: { id, month } }) =>
            month ? <Text style={styles.month}>{month}月</Text> : <MyMood id={Number(id)} onDelete={askToRemove} />
          }
        />
      )}
    </BasePage>
  );
}

function MyMood({ id, onDelete }: { id: number; onDelete: (id: number) => void }) {
  const navigator = useNavigator();
  const mood = useMood(id);
  if (!mood) return null;
  const time = dayjs(mood.created_at);
  const { city = '', area = '' } = mood;
  const place = city + area;
  const unread = mood.not_read_comments_count;
  return (
    <SwipeDeleteRow onDelete={() => onDelete(id)}>
      <Touchable
        style={[styles.card, { backgroundColor: moodColor(mood.current_mood) ?? paper }]}
        onPress={() => navigator.push('moodWallDetail', { moodId: id })}
      >
        <View style={styles.date}>
          <Text withoutScale style={styles.day}>
            {time.date()}
          </Text>
          <Text withoutScale style={styles.weekday}>
            {time.format('ddd').toUpperCase()}
          </Text>
          <PlainImage source={moodIcon(mood.current_mood)} style={styles.icon} />
        </View>
        <View style={styles.body}>
          <View style={styles.words}>
            <Text style={styles.text} numberOfLines={4}>
              {mood.content}
            </Text>
          </View>
          <View style={styles.foot}>
            {place !== '' && (
              <View style={styles.place}>
                <PlainImage source={location} tintColor={faintWriting} style={styles.pin} />
                <Text style={styles.placeName} numberOfLines={1}>
                  {place}
                </Text>
              </View>
            )}
            <LikeButton mood={mood} style={styles.like} />
          </View>
        </View>
        {unread > 0 && (
          <View style={styles.badge}>
            <Text style={styles.badgeText}>{unread}条评论</Text>
          </View>
        )}
      </Touchable>
    </SwipeDeleteRow>
  );
}

const styles = StyleSheet.create({
  page: { flex: 1 },
  month: { marginLeft: 24, marginTop: 10, fontSize: 20, lineHeight: 30, color: Theme.common.fontColor },
  card: {
    width: Screen.width - 40,
    height: 172,
    marginHorizontal: 20,
    marginVertical: 10,
    flexDirection: 'row',
    borderRadius: 8,
  },
  date: {
    width: 104,
    alignItems: 'center',
    justifyContent: 'center',
    borderRightWidth: 1,
    borderRightColor: '#0000001f',
  },
  day: { fontSize: 40, lineHeight: 48, color: writing },
  weekday: { marginBottom: 8, fontSize: 18, color: writing },
  icon: { width: 32, height: 32 },
  body: { flex: 1, paddingHorizontal: 14 },
  words: { height: 128, justifyContent: 'center' },
  text: { fontSize: 16, lineHeight: 24, textAlign: 'justify', color: writing },
  foot: { flexDirection: 'row', alignItems: 'center' },
  place: { flex: 1, flexDirection: 'row', alignItems: 'center' },
  pin: { width: 12, height: 14, marginRight: 4 },
  placeName: { flex: 1, fontSize: 13, color: faintWriting },
  like: { marginLeft: 'auto' },
  badge: {
    position: 'absolute',
    right: -6,
    top: -8,
    paddingHorizontal: 8,
    paddingVertical: 2,
    borderRadius: 10,
    backgroundColor: Colors.red,
  },
  badgeText: { fontSize: 11, color: '#fff' },
});
