import type { ReactNode } from 'react';
import { type ImageSourcePropType, type ImageStyle, type StyleProp, type TextStyle, View, type ViewStyle } from 'react-native';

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
  /** No picture, but the word and the count always. */
  textOnly?: boolean;
  /** Shows the count and takes no taps. */
  skipPress?: boolean;
}

interface Props extends CountLook {
  /** What the button does: "点赞". It stands in place of a count of 0. */
  label: string;
  /** Beside the count, with `textOnly`. */
  shortLabel?: string;
  count?: number;
  isActive?: boolean;
  /** In place of the count; null for none. */
  text?: ReactNode;
  onPress?: () => void;
}

/** A picture and how often people have done what it stands for. */
export function CountButton({ label, shortLabel = label, count = 0, isActive = false, text, onPress, ...look }: Props) {
  const { icon, activeIcon, tintColor, activeTintColor, textOnly, skipPress } = look;
  const source = isActive ? activeIcon : icon;
  const shown = textOnly ? `${shortLabel} ${shortCount(count)}` : count ? shortCount(count) : label;
  const content = (
    <>
      {!textOnly && source !== undefined && (
        <PlainImage
          source={source}
          style={look.iconStyle}
          tintColor={isActive ? activeTintColor : tintColor}
        />
      )}
      {text !== null && <Text style={look.textStyle}>{text ?? shown}</Text>}
    </>
  );
  if (skipPress) return <View style={look.containerStyle}>{content}</View>;
  return (
    <Touchable
      style={look.containerStyle}
      aria-label={`${isActive ? '已' : ''}${label} ${count}`}
      aria-selected={isActive}
      onPress={onPress}
    >
      {content}
    </Touchable>
  );
}
