/*
 * Loads the daily and the weekly ranking with one request and shows them as two pages. The tabs in
 * the navigation bar and the pager steer each other through refs: a tap on a tab turns the page,
 * and a turned page moves the focus of the tabs. A button beside the tabs opens the rules. If the
 * request fails, a reload button takes the place of both pages.
 */
import { useEffect, useRef } from 'react';
import { Image, StyleSheet } from 'react-native';

import { BasePage } from '@/kit/BasePage';
import { Reload } from '@/kit/Reload';
import { Text } from '@/kit/Text';
import { Touchable } from '@/kit/Touchable';
import { useLoad } from '@/kit/useLoad';
import { ask } from '@/models/ask';
import { useUser } from '@/models/useRecords';
import { API } from '@/services/endpoints';
import type { NoParams } from '@/services/navigation/routes';
import { Tools } from '@/services/Tools';
import { Colors } from '@/theme/Colors';
import { Theme } from '@/theme/Theme';
import { Pager, type PagerHandle } from '@/widgets/Pager';
import { RankList } from '@/widgets/RankList';
import { SegmentTitle, type SegmentTitleHandle } from '@/widgets/SegmentTitle';
import { showRules } from '@/widgets/showRules';
import help from '~assets/images/btn_help.png';

declare module '@/services/navigation/routes' {
  interface Routes {
    userRank: NoParams;
  }
}

/**
 * These are the keys of the lists and of `currentUserLikes` in the response. Their order must
 * match the names in `segments`, because tabs and pages are matched by index alone.
 */
const periods = ['daily', 'weekly'] as const;

/** The users with the most likes today and this week, and the signed-in user's own rank. */
export default function UserRank() {
  const pager = useRef<PagerHandle>(null);
  const title = useRef<SegmentTitleHandle>(null);
  const viewer = useUser();
  const { value: ranking, isLoading, hasFailed, reload } = useLoad(() => ask(API.users.rank));
  useEffect(() => Tools.UMeng.Event('Rank'), []);

  const segments = ['日榜', '周榜'].map((name) => ({ title: name }));
  const navItems = {
    title: {
      component: <SegmentTitle ref={title} items={segments} switchSegment={(page) => pager.current?.turnTo(page)} />,
    },
    rightItem: {
      component: (
        <Touchable aria-label="排名规则" hitSlop={11} onPress={() => showRules(<RankRules />)}>
          <Image source={help} style={styles.help} />
        </Touchable>
      ),
    },
  };
  // No pager is mounted in this case, so `pager.current` is null and the optional call in
  // `navItems` ignores taps on the tabs.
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
          // Empty until the response has arrived, so the pager and its pages exist from the first
          // render.
          const entries = ranking?.[period] ?? [];
          // Compared as strings, so that an id matches whether it is held as a number or as text.
          const own = viewer && entries.find(({ user_id }) => String(user_id) === String(viewer.user_id));
          // The viewer's rank is undefined while the ranking is missing, 0 when it has arrived
          // without the viewer, and otherwise the rank of the entry found above. The likes come
          // from a separate field, so a viewer outside the list still gets a score. Without a
          // viewer, `own` is passed on empty.
          return (
            <RankList
              key={period}
              entries={entries.map((entry) => ({ user: entry, rank: entry.rank, score: `${entry.likes}赞` }))}
              own={
                viewer && {
                  user: viewer,
                  rank: ranking && (own?.rank ?? 0),
                  score: `${ranking?.currentUserLikes?.[period] ?? 0}赞`,
                }
              }
            />
          );
        })}
      </Pager>
    </BasePage>
  );
}

const rules = [
  '根据用户发布的作品获得的点赞量排名。',
  '日榜排名前100可以进入榜单，前10名获得更多曝光。',
  '周榜排名前100可以进入榜单，前10名除获得更多曝光，还会获得专属称号。',
  '日榜整点更新，每天23:59:59清零。',
  '周榜整点更新，每周日23:59:59清零。',
  '设置为不公开首页的用户将无法进入榜单。',
];

/**
 * Defined below its use, which works because the page reads it only when the help button is
 * tapped, after the module has loaded.
 */
const RankRules = () => (
  <>
    {rules.map((rule, index) => (
      <Text key={rule} style={styles.rule}>
        {index + 1}、{rule}
      </Text>
    ))}
    <Text style={styles.note}>注：作品入选精选每次可以获得100个赞奖励。</Text>
    <Text style={styles.rule}>（最终解释权归QuilletApp所有）</Text>
  </>
);

const styles = StyleSheet.create({
  help: { width: 22, height: 22 },
  pages: { flex: 1 },
  rule: { fontSize: 16, lineHeight: 26, color: Theme.common.fontColor },
  note: { marginVertical: 10, fontSize: 14, color: Colors.grey },
});
