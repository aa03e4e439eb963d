import dayjs from 'dayjs';
import { StyleSheet, View } from 'react-native';

import type { MoodRecord } from '@/api/moods';
import { Text } from '@/kit/Text';
import { PlainImage } from '@/platform/PlainImage';
import { Colors } from '@/theme/Colors';
import { Theme } from '@/theme/Theme';
import location from '~assets/images/location.png';

import { moodIcon } from './look';
import { LikeButton, pill } from './MoodButtons';

const weekdays = ['日', '一', '二', '三', '四', '五', '六'];

/** Returns the city, district and street of a mood. Some addresses already begin with the city. */
function placeOf({ city = '', area = '', address = '' }: MoodRecord): string {
  const district = city + area;
  const isWhole = Boolean(city) && address.startsWith(city);
  return isWhole ? address : district + address;
}

/** The text of a mood in the style of a diary page. */
export function MoodText({ mood, onLiked }: { mood: MoodRecord; onLiked: () => void }) {
  const time = dayjs(mood.created_at);
  const place = placeOf(mood);
  return (
    <View style={styles.page}>
      <View style={styles.head}>
        <View>
          <Text style={styles.date}>{time.format('M月D日')}</Text>
          <Text style={styles.weekday}>星期{weekdays[time.day()]}</Text>
        </View>
        <PlainImage source={moodIcon(mood.current_mood)} style={styles.icon} />
      </View>
      <Text selectable style={styles.text}>
        {mood.content}
      </Text>
      <LikeButton mood={mood} style={[pill, styles.like]} onLiked={onLiked} />
      <View style={styles.foot}>
        <Text style={styles.small} numberOfLines={1}>
          {mood.created_at}
        </Text>
        {place !== '' && (
          <View style={styles.place}>
            <PlainImage source={location} tintColor={Colors.grey} style={styles.pin} />
            <Text style={[styles.small, styles.placeName]} numberOfLines={1}>
              {place}
            </Text>
          </View>
        )}
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  page: {
    padding: 20,
    borderBottomWidth: 8,
    borderBottomColor: Theme.backgroundLight,
    backgroundColor: Theme.background,
  },
  head: { flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between' },
  date: { fontSize: 30, lineHeight: 40, color: Theme.common.fontColor },
  weekday: { fontSize: 14, color: Colors.grey },
  icon: { width: 31, height: 31 },
  text: { marginVertical: 20, fontSize: 16, lineHeight: 24, textAlign: 'justify', color: Theme.common.fontColor },
  like: { alignSelf: 'center' },
  foot: { flexDirection: 'row', justifyContent: 'space-between', marginTop: 24, gap: 20 },
  small: { fontSize: 12, color: Colors.grey },
  placeName: { flexShrink: 1 },
  place: { flex: 1, justifyContent: 'flex-end', flexDirection: 'row', alignItems: 'center' },
  pin: { width: 10, height: 12, marginRight: 4 },
});
