import { type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native';

import { Colors } from '@/theme/Colors';
import { Theme } from '@/theme/Theme';

import { Icons } from './Icons';
import { Text } from './Text';
import { Touchable } from './Touchable';
import { useNetworkReturn } from './useNetworkReturn';

interface Props {
  onReload: () => void;
  /** Called when the network is available again. By default, `onReload` is called. */
  onReturn?: () => void;
  style?: StyleProp<ViewStyle>;
}

/**
 * Fills the space of content that failed to load. Retries when the user taps, and when the network is available again.
 */
export function Reload({ onReload, onReturn = onReload, style }: Props) {
  useNetworkReturn(onReturn);
  return (
    <View style={[styles.page, style]}>
      <Touchable useGH={false} activeOpacity={0.6} style={styles.button} onPress={onReload}>
        <Icons.Ionicons name="md-refresh" size={40} color="#ccc" />
        <Text style={styles.text}>点击重新加载</Text>
      </Touchable>
    </View>
  );
}

const styles = StyleSheet.create({
  page: { flex: 1, alignItems: 'center', justifyContent: 'center', backgroundColor: Theme.background },
  button: { alignItems: 'center' },
  text: { marginTop: 10, fontSize: 14, color: Colors.grey },
});
