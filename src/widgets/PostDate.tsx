import { memo, useSyncExternalStore } from 'react';
import { type StyleProp, type TextStyle, View, type ViewStyle } from 'react-native';

import { Text } from '@/kit/Text';
import { onAgesChange } from '@/platform/ageUpdates';
import { getPostDate } from '@/services/tools/dates';

interface Props {
  /** The time in Unix seconds. Nothing is shown if it is undefined or 0. */
  date?: number;
  style?: StyleProp<ViewStyle>;
  textStyle?: StyleProp<TextStyle>;
  prefix?: string;
}

/** Shows how long ago something was published. It only re-renders when that text changes. */
export const PostDate = memo(function PostDate({ date, style, textStyle, prefix = '' }: Props) {
  const age = useSyncExternalStore(onAgesChange, () => date && getPostDate(date));
  if (!age) return null;
  return (
    <View style={style}>
      <Text style={textStyle}>{prefix + age}</Text>
    </View>
  );
});
