import { memo, useEffect, useReducer } from 'react';
import { type StyleProp, type TextStyle, View, type ViewStyle } from 'react-native';

import { Text } from '@/kit/Text';
import { onServiceTime, serviceTime } from '@/platform/clock';
import { getPostDate } from '@/services/tools/dates';

interface Props {
  /** The time in Unix seconds. Nothing is shown if it is undefined or 0. */
  date?: number;
  style?: StyleProp<ViewStyle>;
  textStyle?: StyleProp<TextStyle>;
  prefix?: string;
}

/** Shows how long ago something was published. During the first hour, the text is updated every ten seconds. */
export const PostDate = memo(function PostDate({ date, style, textStyle, prefix = '' }: Props) {
  const [drawn, redraw] = useReducer((count: number) => count + 1, 0);
  useEffect(() => onServiceTime(redraw), []);
  useEffect(() => {
    if (!date || serviceTime() / 1000 - date >= 3600) return;
    const timer = setTimeout(redraw, 10000);
    return () => clearTimeout(timer);
  }, [date, drawn]);

  if (!date) return null;
  return (
    <View style={style}>
      <Text style={textStyle}>{prefix + getPostDate(date)}</Text>
    </View>
  );
});
