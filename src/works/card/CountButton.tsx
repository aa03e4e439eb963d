import type { ReactNode } from 'react';
import {
  type ImageSourcePropType,
  type ImageStyle,
  type StyleProp,
  type TextStyle,
  type ViewStyle,
} from 'react-native';

import { Text } from '@/kit/Text';
import { Touchable } from '@/kit/Touchable';
import { PlainImage } from '@/platform/PlainImage';
import { shortCount } from '@/widgets/countText';

/** The style of a button with a count, which depends on where the button is shown. */
export interface CountLook {
  icon?: ImageSourcePropType;
  /** The icon while the button is active, for example after the viewer has liked the work. */
  activeIcon?: ImageSourcePropType;
  iconStyle?: StyleProp<ImageStyle>;
  tintColor?: string;
  activeTintColor?: string;
  textStyle?: StyleProp<TextStyle>;
  containerStyle?: StyleProp<ViewStyle>;
}

interface Props extends CountLook {
  /** The name of the action, such as 点赞 (like). The button shows the name instead of a count of 0. */
  label: string;
  count?: number;
  isActive?: boolean;
  /** Content to show instead of the count. With null, the button only has an icon. */
  text?: ReactNode;
  onPress?: () => void;
}

/** An icon button that shows how many users have performed its action, such as liking a work. */
export function CountButton({ label, count = 0, isActive = false, text, onPress, ...look }: Props) {
  const { icon, activeIcon, tintColor, activeTintColor } = look;
  const source = isActive ? activeIcon : icon;
  return (
    <Touchable
      style={look.containerStyle}
      aria-label={`${isActive ? '已' : ''}${label} ${count}`}
      aria-selected={isActive}
      onPress={onPress}
    >
      {source !== undefined && (
        <PlainImage source={source} style={look.iconStyle} tintColor={isActive ? activeTintColor : tintColor} />
      )}
      {text !== null && <Text style={look.textStyle}>{text ?? (count ? shortCount(count) : label)}</Text>}
    </Touchable>
  );
}
