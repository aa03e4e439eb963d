import { ScrollView, StyleSheet, View } from 'react-native';

import type { MoodShare } from '@/api/moods';
import { BasePage } from '@/kit/BasePage';
import { Reload } from '@/kit/Reload';
import { Text } from '@/kit/Text';
import { useLoad } from '@/kit/useLoad';
import { PlainImage } from '@/platform/PlainImage';
import { API } from '@/services/endpoints';
import type { NoParams } from '@/services/navigation/routes';
import { Colors } from '@/theme/Colors';
import { Screen } from '@/theme/Screen';
import { Theme } from '@/theme/Theme';

import { moodColor, moodIcon } from './look';
import { RoseChart } from './RoseChart';

declare module '@/services/navigation/routes' {
  interface Routes {
    moodWallStatistics: NoParams;
  }
}

/** Shows how many moods of each kind are on the wall. */
export default function MoodWallStatistics() {
  const load = () => post({ url: API.moodWall.statistics, data: { mode: 'full' } }).then(({ result }) => result);
  const { value, isLoading, hasFailed, reload } = useLoad(load);
  return (
    <BasePage navItems={{ title: { text: '统计' } }} statusBarStyle="default" isLoading={isLoading}>
      {hasFailed && <Reload onReload={reload} />}
      {value && (
        <ScrollView style={styles.page} contentContainerStyle={styles.content}>
          <RoseChart shares={value.current_mood_statistics ?? []} />
          <View style={styles.totals}>
            <Text style={styles.text}>当前心情：{value.mood_count}条</Text>
            <Text style={styles.text}>参与人数：{value.participants}人</Text>
          </View>
          {value.current_mood_statistics?.map((share) => (
            <Bar key={share.current_mood} share={share} total={value.mood_count} />
          ))}
        </ScrollView>
      )}
    </BasePage>
  );
}

function Bar({ share: { current_mood: kind, count }, total }: { share: MoodShare; total: number }) {
  const width = total > 0 ? (count / total) * (Screen.width - 130) : 0;
  return (
    <View style={styles.row}>
      <PlainImage source={moodIcon(kind)} style={styles.icon} />
      <View style={[styles.bar, { width, backgroundColor: moodColor(kind) }]} />
      <Text style={styles.count}>{count}条</Text>
    </View>
  );
}

const styles = StyleSheet.create({
  page: { flex: 1, backgroundColor: Theme.background },
  content: { paddingHorizontal: 24, paddingBottom: 40 },
  totals: {
    flexDirection: 'row',
    justifyContent: 'space-between',
    marginBottom: 15,
    paddingTop: 14,
    borderTopWidth: 1,
    borderTopColor: Colors.border,
  },
  text: { fontSize: 12, color: Theme.common.fontColor },
  row: { flexDirection: 'row', alignItems: 'center', paddingVertical: 5 },
  icon: { width: 24, height: 24, marginRight: 14 },
  bar: { height: 10, borderRadius: 5 },
  count: { flex: 1, textAlign: 'right', fontSize: 12, color: Theme.common.fontColor },
});
