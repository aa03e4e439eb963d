import { memo, useEffect, useState } from 'react';
import { type StyleProp, type TextStyle, View, type ViewStyle } from 'react-native';

import { Text } from '@/kit/Text';
import { getPostDate } from '@/services/tools/dates';

interface Props {
  /** Unix seconds. Without a date nothing is shown. */
  date?: number;
  style?: StyleProp<ViewStyle>;
  textStyle?: StyleProp<TextStyle>;
  prefix?: string;
}

/** How long ago something was written. While that is minutes, the text keeps up with the clock. */
export const PostDate = memo(function PostDate({ date, style, textStyle, prefix = '' }: Props) {
  const [, redraw] = useState(0);
  useEffect(() => {
    if (!date || Date.now() / 1000 - date >= 3600) return;
    const timer = setInterval(() => redraw((count) => count + 1), 10000);
    return () => clearInterval(timer);
  }, [date]);

  if (!date) return null;
  return (
    <View style={style}>
      <Text style={textStyle}>{prefix + getPostDate(date)}</Text>
    </View>
  );
});
