import { useEffect, useRef } from 'react';
import { Image, View } from 'react-native';

import { BasePage } from '@/kit/BasePage';
import { Reload } from '@/kit/Reload';
import { useNavigator } from '@/kit/screenHooks';
import { Text } from '@/kit/Text';
import { Touchable } from '@/kit/Touchable';
import { useLoad } from '@/kit/useLoad';
import { ask } from '@/models/ask';
import { useUser } from '@/models/useRecords';
import { API } from '@/services/endpoints';
import type { RankEntry } from '@/api/people';
import type { NoParams } from '@/services/navigation/routes';
import { Siblings } from '@/services/Siblings';
import { Tools } from '@/services/Tools';
import { Colors } from '@/theme/Colors';
import { Screen } from '@/theme/Screen';
import { StyleSheet } from '@/theme/StyleSheet';
import { Theme } from '@/theme/Theme';
import { Pager, type PagerHandle } from '@/widgets/Pager';
import { RefreshableView } from '@/widgets/RefreshableView';
import { SegmentTitle, type SegmentTitleHandle } from '@/widgets/SegmentTitle';
import { UserAvatar } from '@/widgets/UserAvatar';
import help from '~assets/images/btn_help.png';
import laurel from '~assets/images/rank_icon.png';

import { RankRules } from './RankRules';

declare module '@/services/navigation/routes' {
  interface Routes {
    userRank: NoParams;
  }
}

const periods = ['daily', 'weekly'] as const;
const unlisted = '未上榜';

/** Who was liked most, today and this week, and the viewer's own place. */
export default function UserRank() {
  const pager = useRef<PagerHandle>(null);
  const title = useRef<SegmentTitleHandle>(null);
  const viewer = useUser();
  const { value: ranking, isLoading, hasFailed, reload } = useLoad(() => ask(API.users.rank));
  useEffect(() => Tools.UMeng.Event('Rank'), []);

  const showRules = () => {
    const close = () => Siblings.destroy();
    Siblings.show(<RankRules onClose={close} />, undefined, close);
  };
  const segments = ['日榜', '周榜'].map((name) => ({ title: name }));
  const navItems = {
    title: { component: <SegmentTitle ref={title} items={segments} switchSegment={(page) => pager.current?.turnTo(page)} /> },
    rightItem: {
      component: (
        <Touchable aria-label="排名规则" hitSlop={11} onPress={showRules}>
          <Image source={help} style={styles.help} />
        </Touchable>
      ),
    },
  };
  if (hasFailed) {
    return (
      <BasePage navItems={navItems}>
        <Reload onReload={reload} />
      </BasePage>
    );
  }
  return (
    <BasePage navItems={navItems} isLoading={isLoading}>
      <Pager ref={pager} style={styles.pages} onPageChange={(page) => title.current?.onSegmentFocus(page)}>
        {periods.map((period) => {
          const entries = ranking?.[period] ?? [];
          const own = viewer && entries.find(({ user_id }) => String(user_id) === String(viewer.user_id));
          return (
            <View key={period} style={styles.page}>
              <RefreshableView
                data={entries.map((entry) => ({ ...entry, id: entry.user_id }))}
                renderItem={({ item }) => <RankRow entry={item} />}
                footerHeight={viewer && FOOTER}
              />
              {viewer && (
                <View style={styles.own}>
                  <RankRow
                    entry={{ ...viewer, likes: ranking?.currentUserLikes[period] ?? 0, rank: ranking && (own?.rank ?? unlisted) }}
                  />
                </View>
              )}
            </View>
          );
        })}
      </Pager>
    </BasePage>
  );
}

/** Gold, silver and bronze. */
const medals = ['#f4b245', '#afafaf', '#c56528'];

function RankRow({ entry }: { entry: Omit<RankEntry, 'rank'> & { rank?: number | string } }) {
  const navigator = useNavigator();
  const { rank, likes, username } = entry;
  const medal = typeof rank === 'number' && medals[rank - 1];
  return (
    <Touchable style={styles.row} onPress={() => navigator.push('userIndex', { _user: entry })}>
      <View style={styles.place}>
        {medal && <Image source={laurel} style={styles.laurel} tintColor={medal} />}
        <Text style={rank === unlisted ? styles.unlisted : styles.number}>{rank}</Text>
      </View>
      <UserAvatar user={entry} width={48} vIconSize={10} />
      <Text style={styles.name} numberOfLines={1}>
        {username}
      </Text>
      <Text style={styles.likes}>{likes}赞</Text>
    </Touchable>
  );
}

const HEIGHT = 72;
const FOOTER = HEIGHT + (Screen.isIPhoneX ? 18 : 0);

const styles = StyleSheet.create({
  help: { width: 22, height: 22 },
  pages: { flex: 1 },
  page: { flex: 1, backgroundColor: Theme.background },
  row: { height: HEIGHT, flexDirection: 'row', alignItems: 'center', paddingHorizontal: 12 },
  place: { width: 44, height: 25, alignItems: 'center', justifyContent: 'center' },
  laurel: { position: 'absolute', width: 28, height: 25 },
  number: { fontSize: 16, color: Theme.common.fontColor },
  unlisted: { fontSize: 12, color: Colors.grey },
  name: { flex: 1, marginHorizontal: 10, fontSize: 17, color: Theme.common.fontColor },
  likes: { fontSize: 15, color: Colors.grey },
  own: {
    position: 'absolute',
    left: 0,
    right: 0,
    bottom: 0,
    height: FOOTER,
    backgroundColor: Theme.backgroundLight,
    shadowColor: '#000001',
    shadowOpacity: 0.5,
    shadowRadius: 6,
  },
});
