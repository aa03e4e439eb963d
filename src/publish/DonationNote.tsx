import { ScrollView, StyleSheet, View } from 'react-native';

import { Icons } from '@/kit/Icons';
import { Text } from '@/kit/Text';
import { Touchable } from '@/kit/Touchable';
import { Siblings } from '@/services/Siblings';
import { Colors } from '@/theme/Colors';
import { Screen } from '@/theme/Screen';
import { Theme } from '@/theme/Theme';

const paragraphs = [
  'Quillet想做一件小事：让每个人都能为眼前的风景题上一句喜欢的话。',
  '模板、字体、组件、图库、文库和作品的存储空间，对每一位用户都是免费的。如果它曾给您带来一点快乐，欢迎支持我们把它做得更好。',
  '我们承诺：',
  '1. 捐赠完全自愿，不影响任何功能的使用；',
  '2. 金额8元起，每一份心意都同样珍贵；',
  '3. 每一笔捐赠都用于改进Quillet；',
  '4. 捐赠者将获得永久的捐赠勋章，是否展示由您决定。',
  '谢谢您读到这里，也谢谢您的每一件作品。',
];

/** Explains what donations are used for. */
export function DonationNote() {
  return (
    <View style={[styles.page, { height: Screen.getHeight() }]}>
      <View role="dialog" aria-label="捐赠说明" style={styles.card}>
        <Text style={styles.title}>捐赠说明</Text>
        <ScrollView style={styles.body}>
          {paragraphs.map((paragraph) => (
            <Text key={paragraph} style={styles.text}>
              {paragraph}
            </Text>
          ))}
          <Text style={[styles.text, styles.signature]}>Quillet编辑部</Text>
        </ScrollView>
        <Touchable style={styles.close} aria-label="关闭" onPress={() => Siblings.destroy()}>
          <Icons.Ionicons name="md-close" size={24} color={Colors.grey} />
        </Touchable>
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  page: { width: Screen.width, alignItems: 'center', justifyContent: 'center' },
  card: { width: Screen.width - 40, padding: 20, borderRadius: 8, backgroundColor: Theme.backgroundLight },
  title: { marginBottom: 14, fontSize: 22, textAlign: 'center', color: Theme.common.fontColor },
  body: { flexGrow: 0, maxHeight: Screen.height - 150 },
  text: { marginBottom: 8, fontSize: 14, lineHeight: 26, textAlign: 'justify', color: Theme.common.fontColor },
  signature: { marginTop: 20, textAlign: 'right' },
  close: { position: 'absolute', top: 12, right: 14 },
});
