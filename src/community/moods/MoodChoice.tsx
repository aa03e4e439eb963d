import { StyleSheet, View } from 'react-native';

import { moodNames } from '@/api/moods';
import { Icons } from '@/kit/Icons';
import { Text } from '@/kit/Text';
import { Touchable } from '@/kit/Touchable';
import { PlainImage } from '@/platform/PlainImage';
import { Siblings } from '@/services/Siblings';

import { faintWriting, moodIcon, moodKinds, paper, writing } from './look';

/** Eight faces around a question, over the form. */
export function MoodChoice({ onChoose }: { onChoose: (kind: number) => void }) {
  const faces = moodKinds.map((kind) => (
    <Touchable key={kind} aria-label={moodNames[kind - 1]} style={styles.cell} onPress={() => onChoose(kind)}>
      <PlainImage source={moodIcon(kind)} style={styles.face} />
    </Touchable>
  ));
  return (
    <View style={styles.layer} pointerEvents="box-none">
      <View style={styles.card}>
        <View style={styles.header}>
          <Text style={styles.title}>选择心情</Text>
          <Touchable aria-label="关闭" hitSlop={10} onPress={() => Siblings.destroy()}>
            <Icons.Ionicons name="md-close" size={26} color={writing} />
          </Touchable>
        </View>
        <View style={styles.grid}>
          {faces.slice(0, 4)}
          <View style={styles.cell}>
            <Text withoutScale style={styles.question}>
              当前心情
            </Text>
          </View>
          {faces.slice(4)}
        </View>
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  layer: { flex: 1, alignItems: 'center', justifyContent: 'center' },
  card: { width: 252, borderRadius: 8, backgroundColor: paper },
  header: {
    height: 50,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'space-between',
    paddingHorizontal: 15,
    borderBottomWidth: 1,
    borderBottomColor: '#0000001a',
  },
  title: { fontSize: 18, color: writing },
  grid: { flexDirection: 'row', flexWrap: 'wrap', padding: 15 },
  cell: { width: 48, height: 48, margin: 13, alignItems: 'center', justifyContent: 'center' },
  face: { width: 48, height: 48 },
  question: { width: 44, fontSize: 20, lineHeight: 24, textAlign: 'center', color: faintWriting },
});
