import { useEffect, useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { Text } from '@/kit/Text';

/** A hint in place of an empty list of conversations or messages. */
export const Hint = ({ text }: { text: string }) => (
  <View style={styles.empty} pointerEvents="none">
    <Text style={styles.hint}>{text}</Text>
  </View>
);

/** Milliseconds without a connection until the user sees a hint. The chat continues to connect. */
const PATIENCE = 5000;

export function Unreachable() {
  const [isLate, setLate] = useState(false);
  useEffect(() => {
    const timer = setTimeout(() => setLate(true), PATIENCE);
    return () => clearTimeout(timer);
  }, []);
  return isLate && <Hint text={'暂时连接不上，正在重试…\n连上以后，对话会自动出现'} />;
}

const styles = StyleSheet.create({
  empty: { position: 'absolute', top: 260, left: 40, right: 40 },
  hint: { fontSize: 13, lineHeight: 22, textAlign: 'center', color: '#ffffff99' },
});
