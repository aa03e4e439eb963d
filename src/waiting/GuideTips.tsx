import { useEffect, useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { Text } from '@/kit/Text';
import { Touchable } from '@/kit/Touchable';
import { Config } from '@/services/Config';
import { Colors } from '@/theme/Colors';

interface Props {
  /** The subject of the tips. The tips for each subject are shown only once. */
  name: string;
  /** The tips in order. Each tap shows the next one. */
  tips: string[];
}

/** Speech bubbles that explain a screen to new users. They cover the screen that contains them. */
export function GuideTips({ name, tips }: Props) {
  const key = `guide-tips-${name}`;
  const [index, setIndex] = useState<number>();

  useEffect(() => {
    let isHere = true;
    Config.getItem(key).then(
      (seen) => isHere && !seen && setIndex(0),
      () => undefined,
    );
    return () => void (isHere = false);
  }, [key]);

  if (index === undefined || index >= tips.length) return null;

  function next() {
    setIndex(index! + 1);
    if (index === tips.length - 1) Config.setItem(key, true).catch(() => undefined);
  }
  return (
    <Touchable aria-label="下一条提示" style={styles.layer} onPress={next}>
      <View style={styles.bubble}>
        <Text style={styles.text}>{tips[index]}</Text>
      </View>
    </Touchable>
  );
}

const styles = StyleSheet.create({
  layer: {
    position: 'absolute',
    left: 0,
    top: 0,
    right: 0,
    bottom: 0,
    alignItems: 'center',
    justifyContent: 'flex-end',
    paddingBottom: 120,
  },
  bubble: {
    maxWidth: 280,
    paddingHorizontal: 16,
    paddingVertical: 12,
    borderRadius: 12,
    backgroundColor: Colors.goldenYellow,
  },
  text: { fontSize: 15, lineHeight: 22, color: '#191a1d' },
});
