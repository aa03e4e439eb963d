import { StyleSheet } from 'react-native';

import { Theme } from '@/theme/Theme';

import { type IoniconName, Icons } from './Icons';
import { Touchable } from './Touchable';

interface Props {
  icon: IoniconName;
  /** The accessibility label, which says what the button does. */
  label: string;
  size?: number;
  onPress: () => void;
}

/** An icon button for a navigation bar, with enough space around the icon for a finger. */
export function BarButton({ icon, label, size = 26, onPress }: Props) {
  return (
    <Touchable aria-label={label} style={styles.button} onPress={onPress}>
      <Icons.Ionicons name={icon} size={size} color={Theme.navBar.fontColor} />
    </Touchable>
  );
}

const styles = StyleSheet.create({
  /** The negative margin aligns the icon itself, not its touch area, with the content below the bar. */
  button: { width: 44, height: 44, marginHorizontal: -9, alignItems: 'center', justifyContent: 'center' },
});
