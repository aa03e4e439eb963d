/*
 * Renders the rules of the ranking as a numbered list, followed by a note and a closing line.
 */
import { Text } from '@/kit/Text';
import { Colors } from '@/theme/Colors';
import { StyleSheet } from '@/theme/StyleSheet';
import { Theme } from '@/theme/Theme';

/**
 * The order here determines the printed numbers. Each text is also its React key, so no two may be
 * equal.
 */
const rules = [
  '根据用户发布的作品获得的点赞量排名。',
  '日榜排名前100可以进入榜单，前10名获得更多曝光。',
  '周榜排名前100可以进入榜单，前10名除获得更多曝光，还会获得专属称号。',
  '日榜整点更新，每天23:59:59清零。',
  '周榜整点更新，每周日23:59:59清零。',
  '设置为不公开首页的用户将无法进入榜单。',
];

export const RankRules = () => (
  <>
    {rules.map((rule, place) => (
      <Text key={rule} style={styles.rule}>
        {place + 1}、{rule}
      </Text>
    ))}
    <Text style={styles.note}>注：作品入选精选每次可以获得100个赞奖励。</Text>
    <Text style={styles.rule}>（最终解释权归QuilletApp所有）</Text>
  </>
);

const styles = StyleSheet.create({
  rule: { fontSize: 16, lineHeight: 26, color: Theme.common.fontColor },
  note: { marginVertical: 10, fontSize: 14, color: Colors.grey },
});
