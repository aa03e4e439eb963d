import { useId } from 'react';
import { StyleSheet, View } from 'react-native';
import Svg, { Defs, LinearGradient, Rect, Stop } from 'react-native-svg';

import { BasePage } from '@/kit/BasePage';
import { useNavigator } from '@/kit/screenHooks';
import { Text } from '@/kit/Text';
import { Colors } from '@/theme/Colors';
import { Screen } from '@/theme/Screen';
import { Theme } from '@/theme/Theme';
import { FadingBar, useBarFade } from '@/widgets/FadingBar';

import type { PhotoTarget } from './choosePhoto';
import { PhotoList } from './PhotoList';

interface Props extends PhotoTarget {
  tags: string;
  subject: string;
  describe?: string;
}

declare module '@/services/navigation/routes' {
  interface Routes {
    photoTags: Props;
  }
}

const top = Screen.navBarHeight;

/** A screen with the photos for a tag, below a card with a title and description. */
export default function PhotoTags({ tags, subject, describe, from, _parent }: Props) {
  const navigator = useNavigator();
  const { opacity, follow } = useBarFade();
  const id = useId().replace(/\W/g, '');
  const header = (
    <View style={styles.header}>
      <Svg width={Screen.width} height={top + 70}>
        <Defs>
          <LinearGradient id={id} x1="0" y1="0" x2="1" y2="0">
            <Stop offset="0" stopColor="#487dff" />
            <Stop offset="1" stopColor="#123eff" />
          </LinearGradient>
        </Defs>
        <Rect width="100%" height="100%" fill={`url(#${id})`} />
      </Svg>
      <View style={styles.card}>
        <Text style={styles.subject}>{subject}</Text>
        {describe && <Text style={styles.describe}>{describe}</Text>}
      </View>
    </View>
  );
  return (
    <BasePage navBarHidden statusBarStyle="default">
      <FadingBar title={subject} opacity={opacity} onBack={() => navigator.pop()} />
      <PhotoList
        tag={tags}
        header={header}
        from={from}
        _parent={_parent}
        onScroll={({ nativeEvent }) => follow(nativeEvent.contentOffset.y)}
      />
    </BasePage>
  );
}

const styles = StyleSheet.create({
  header: { height: top + 120, marginBottom: 10 },
  card: {
    position: 'absolute',
    left: 10,
    right: 10,
    bottom: 10,
    height: 88,
    justifyContent: 'center',
    paddingHorizontal: 15,
    borderRadius: 4,
    backgroundColor: Theme.backgroundLight,
  },
  subject: { fontSize: 22, lineHeight: 30, color: Theme.common.fontColor },
  describe: { marginTop: 8, fontSize: 14, color: Colors.grey },
});
