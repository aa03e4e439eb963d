import { Image, type ImageSourcePropType } from 'react-native';

import { Icons } from '@/kit/Icons';
import { Text } from '@/kit/Text';
import { Touchable } from '@/kit/Touchable';
import { Colors } from '@/theme/Colors';
import { StyleSheet } from '@/theme/StyleSheet';
import { Theme } from '@/theme/Theme';

interface Props {
  picture: ImageSourcePropType;
  label: string;
  value?: string;
  onPress: () => void;
}

/** A choice with what it is now; a press leads to where it is changed. */
export function OptionRow({ picture, label, value, onPress }: Props) {
  return (
    <Touchable style={styles.row} onPress={onPress}>
      <Image source={picture} style={styles.picture} />
      <Text style={styles.label}>{label}</Text>
      <Text numberOfLines={1} maxScale={1.15} style={styles.value}>
        {value}
      </Text>
      <Icons.Ionicons name="ios-arrow-forward" size={16} color={Theme.common.fontColorLight} />
    </Touchable>
  );
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'center', height: 50, marginHorizontal: 15, gap: 10 },
  picture: { width: 20, height: 20 },
  label: { fontSize: 15, color: Theme.common.fontColor },
  value: { flex: 1, fontSize: 14, textAlign: 'right', color: Colors.grey },
});
