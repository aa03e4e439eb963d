import { StyleSheet, View } from 'react-native';

import { Icons, type IoniconName } from '@/kit/Icons';
import { Strip } from '@/kit/Strip';
import { Text } from '@/kit/Text';
import { Touchable } from '@/kit/Touchable';
import type { PictureSize } from '@/platform/contracts';
import { Colors } from '@/theme/Colors';
import { Theme } from '@/theme/Theme';

import { chooseRatio, mirror, type Ratio, ratios, type Shape, turn } from './shape';

interface Props {
  picture: PictureSize;
  shape: Shape;
  onChange: (shape: Shape) => void;
}

export function CropPanel({ picture, shape, onChange }: Props) {
  return (
    <View style={styles.panel}>
      <View style={styles.buttons}>
        <TurnButton icon="md-refresh" title="旋转" onPress={() => onChange(turn(picture, shape))} />
        <TurnButton icon="md-swap" title="镜像" onPress={() => onChange(mirror(picture, shape))} />
      </View>
      <Strip style={styles.list} contentContainerStyle={styles.ratios}>
        {(Object.keys(ratios) as Ratio[]).map((ratio) => {
          const isChosen = ratio === shape.ratio;
          return (
            <Touchable
              key={ratio}
              role="radio"
              aria-checked={isChosen}
              style={[styles.ratio, isChosen && styles.chosen]}
              onPress={() => onChange(chooseRatio(picture, shape, ratio))}
            >
              <Text style={[styles.text, isChosen && styles.chosenText]}>{ratios[ratio].title}</Text>
            </Touchable>
          );
        })}
      </Strip>
    </View>
  );
}

function TurnButton({ icon, title, onPress }: { icon: IoniconName; title: string; onPress: () => void }) {
  return (
    <Touchable everyTap style={styles.button} onPress={onPress}>
      <Icons.Ionicons name={icon} size={24} color={Theme.common.fontColor} />
      <Text style={styles.text}>{title}</Text>
    </Touchable>
  );
}

const styles = StyleSheet.create({
  panel: { flex: 1, justifyContent: 'space-evenly' },
  buttons: { flexDirection: 'row', justifyContent: 'center', gap: 48 },
  button: { alignItems: 'center', gap: 6, minWidth: 56 },
  list: { flexGrow: 0 },
  ratios: { flexGrow: 1, justifyContent: 'center', gap: 2, paddingHorizontal: 10 },
  ratio: { height: 32, justifyContent: 'center', paddingHorizontal: 10, borderRadius: 16 },
  chosen: { backgroundColor: Colors.goldenYellow },
  text: { fontSize: 13, color: Theme.common.fontColor },
  chosenText: { color: Theme.editor.button.fontColor },
});
