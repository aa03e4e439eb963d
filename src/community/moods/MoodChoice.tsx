import { StyleSheet, View } from 'react-native';

import { moodNames } from '@/api/moods';
import { Text } from '@/kit/Text';
import { Touchable } from '@/kit/Touchable';
import { PlainImage } from '@/platform/PlainImage';

import { faintWriting, moodIcon, moodKinds, writing } from './look';
import { MoodWindow } from './MoodWindow';

/** A dialogue to choose one of eight moods, over the form for a new mood. */
export function MoodChoice({ onChoose }: { onChoose: (kind: number) => void }) {
  const faces = moodKinds.map((kind) => (
    <Touchable key={kind} aria-label={moodNames[kind - 1]} style={styles.cell} onPress={() => onChoose(kind)}>
      <PlainImage source={moodIcon(kind)} style={styles.face} />
    </Touchable>
  ));
  return (
    <MoodWindow width={252} header={<Text style={styles.title}>选择心情</Text>}>
      <View style={styles.grid}>
        {faces.slice(0, 4)}
        <View style={styles.cell}>
          <Text withoutScale style={styles.question}>
            当前心情
          </Text>
        </View>
        {faces.slice(4)}
      </View>
    </MoodWindow>
  );
}

const styles = StyleSheet.create({
  title: { fontSize: 18, color: writing },
  grid: { flexDirection: 'row', flexWrap: 'wrap', padding: 15 },
  cell: { width: 48, height: 48, margin: 13, alignItems: 'center', justifyContent: 'center' },
  face: { width: 48, height: 48 },
  question: { width: 44, fontSize: 20, lineHeight: 24, textAlign: 'center', color: faintWriting },
});
