import { ScrollView, StyleSheet, View } from 'react-native';

import { BasePage } from '@/kit/BasePage';
import { Text } from '@/kit/Text';
import type { NoParams } from '@/services/navigation/routes';
import { Theme } from '@/theme/Theme';

declare module '@/services/navigation/routes' {
  interface Routes {
    nftHelp: NoParams;
  }
}

// prettier-ignore
const answers: [question: string, answer: string][] = [
  ['什么是作品存证？', '发布作品时打开“作品存证”，每张图片都会得到一枚独一无二的数字印章：一串编号，连同作者、时间一起记录下来。以后谁想知道一张图片从哪里来，都可以查到。'],
  ['哪些图片可以存证？', '您自己拍摄、绘制或创作的图片。动图暂时不能存证。已经存过证的图片，或者与它们非常相似的图片，不能再存一次。'],
  ['怎样查询一张图片？', '点首页左上角的红色印章，选一张图片。如果数据库里有它，就会打开那件作品；如果只有相似的，就会把它们列出来。查询的图片不会被保存。'],
  ['存证后还能删除作品吗？', '可以。作品删除后，它的记录也随之消失，同一张图片可以重新存证。'],
  ['存证等于版权登记吗？', '不等于。存证记录的是作品在 Quillet 发布的时间和作者，可以作为线索，但不能代替有关部门的版权登记。'],
];

/** Explains what it means to record the origin of a picture. */
export default function NftHelp() {
  return (
    <BasePage navItems={{ title: { text: 'Quillet NFT' } }}>
      <ScrollView style={styles.page} contentContainerStyle={styles.text}>
        {answers.map(([question, answer]) => (
          <View key={question}>
            <Text style={styles.question}>{question}</Text>
            <Text style={styles.answer}>{answer}</Text>
          </View>
        ))}
      </ScrollView>
    </BasePage>
  );
}

const styles = StyleSheet.create({
  page: { flex: 1, backgroundColor: Theme.background },
  text: { padding: 20, paddingBottom: 60 },
  question: { marginTop: 20, marginBottom: 8, fontSize: 18, fontWeight: '500', color: '#FED714' },
  answer: { fontSize: 15, lineHeight: 26, color: Theme.common.fontColor },
});
