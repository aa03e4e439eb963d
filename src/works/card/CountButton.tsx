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

/** What every button with a count takes of the place where it stands. */
export interface CountLook {
  icon?: ImageSourcePropType;
  /** Shown once the viewer has liked the work, favoured it, and so on. */
  activeIcon?: ImageSourcePropType;
  iconStyle?: StyleProp<ImageStyle>;
  tintColor?: string;
  activeTintColor?: string;
  textStyle?: StyleProp<TextStyle>;
  containerStyle?: StyleProp<ViewStyle>;
}

interface Props extends CountLook {
  /** What the button does: "点赞". It stands in place of a count of 0. */
  label: string;
  count?: number;
  isActive?: boolean;
  /** In place of the count; null for none. */
  text?: ReactNode;
  onPress?: () => void;
}

/** A picture and how often people have done what it stands for. */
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
