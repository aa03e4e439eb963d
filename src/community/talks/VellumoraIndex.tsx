import { StyleSheet, View } from 'react-native';

import type { TalkPeriod } from '@/api/talks';
import { BasePage } from '@/kit/BasePage';
import { useNavigator } from '@/kit/screenHooks';
import { Text } from '@/kit/Text';
import { Touchable } from '@/kit/Touchable';
import { RetriedImage } from '@/platform/RetriedImage';
import { API } from '@/services/endpoints';
import type { NoParams } from '@/services/navigation/routes';
import { Colors } from '@/theme/Colors';
import { Screen } from '@/theme/Screen';
import { Theme } from '@/theme/Theme';
import { EmptyList } from '@/widgets/EmptyList';
import { RefreshableView } from '@/widgets/RefreshableView';
import { usePagedList } from '@/widgets/usePagedList';

declare module '@/services/navigation/routes' {
  interface Routes {
    vellumoraIndex: NoParams;
  }
}

/** Lists the pictures of all weeks, the latest first. */
export default function VellumoraIndex() {
  const navigator = useNavigator();
  const { list, loader, props } = usePagedList((page) =>
    post({ url: API.vellumora.index, data: { page } }).then(({ result }) => result),
  );
  const open = (item: TalkPeriod) => navigator.push('vellumoraDetail', { item });
  return (
    <BasePage navItems={{ title: { text: '一图一句' } }}>
      {list.items.length > 0 ? (
        <RefreshableView
          {...props}
          style={styles.list}
          renderItem={({ item }) => <PeriodRow period={item} onPress={() => open(item)} />}
        />
      ) : (
        <EmptyList list={list} loader={loader} text="目前没有内容" type="text" />
      )}
    </BasePage>
  );
}

const PeriodRow = ({ period, onPress }: { period: TalkPeriod; onPress: () => void }) => (
  <Touchable style={styles.row} onPress={onPress}>
    <RetriedImage source={{ uri: period.images_url }} style={styles.picture} />
    <View style={styles.words}>
      <Text style={styles.title} numberOfLines={1}>
        {period.title}
      </Text>
      <Text style={styles.light}>{period.participation_number}条内容</Text>
    </View>
    <Text style={[styles.light, styles.date]}>
      第{period.number_periods}期·{period.add_date}
    </Text>
  </Touchable>
);

const styles = StyleSheet.create({
  list: { flex: 1, backgroundColor: Theme.background },
  row: { marginBottom: 10, paddingBottom: 12, backgroundColor: Theme.backgroundLight },
  picture: { width: Screen.width, height: 0.44 * Screen.width },
  words: { flexDirection: 'row', alignItems: 'center', paddingTop: 10, paddingHorizontal: 12 },
  title: { flex: 1, fontSize: 16, color: Theme.common.fontColor },
  light: { fontSize: 12, color: Colors.grey },
  date: { marginTop: 4, paddingHorizontal: 12 },
});
