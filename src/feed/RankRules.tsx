import { View } from 'react-native';

import { Text } from '@/kit/Text';
import { Touchable } from '@/kit/Touchable';
import { Colors } from '@/theme/Colors';
import { Screen } from '@/theme/Screen';
import { StyleSheet } from '@/theme/StyleSheet';
import { Theme } from '@/theme/Theme';

const rules = [
  '根据用户发布的作品获得的点赞量排名。',
  '日榜排名前100可以进入榜单，前10名获得更多曝光。',
  '周榜排名前100可以进入榜单，前10名除获得更多曝光，还会获得专属称号。',
  '日榜整点更新，每天23:59:59清零。',
  '周榜整点更新，每周日23:59:59清零。',
  '设置为不公开首页的用户将无法进入榜单。',
];

export function RankRules({ onClose }: { onClose: () => void }) {
  return (
    <View style={styles.page} pointerEvents="box-none">
      <View style={styles.box}>
        <Text style={styles.title}>排名规则</Text>
        <View style={styles.texts}>
          {rules.map((rule, place) => (
            <Text key={rule} style={styles.rule}>
              {place + 1}、{rule}
            </Text>
          ))}
          <Text style={styles.note}>注：作品入选精选每次可以获得100个赞奖励。</Text>
          <Text style={styles.rule}>（最终解释权归QuilletApp所有）</Text>
        </View>
        <Touchable style={styles.button} onPress={onClose}>
          <Text style={styles.buttonText}>我知道了</Text>
        </Touchable>
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  page: { flex: 1, alignItems: 'center', justifyContent: 'center' },
  box: { width: Screen.width - 40, borderRadius: 8, overflow: 'hidden', backgroundColor: Theme.backgroundLight },
  title: { marginVertical: 20, fontSize: 22, textAlign: 'center', color: Theme.common.fontColor },
  texts: { paddingHorizontal: 20, paddingBottom: 20 },
  rule: { fontSize: 16, lineHeight: 26, color: Theme.common.fontColor },
  note: { marginVertical: 10, fontSize: 14, color: Colors.grey },
  button: { height: 55, alignItems: 'center', justifyContent: 'center', backgroundColor: Colors.goldenYellow },
  buttonText: { fontSize: 20, color: '#191a1d' },
});
