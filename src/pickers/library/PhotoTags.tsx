import { View } from 'react-native';

import { BasePage } from '@/kit/BasePage';
import { useNavigator } from '@/kit/screenHooks';
import { Text } from '@/kit/Text';
import { Colors } from '@/theme/Colors';
import { Screen } from '@/theme/Screen';
import { StyleSheet } from '@/theme/StyleSheet';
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

/** The photos of one tag below a card that says what they are. */
export default function PhotoTags({ tags, subject, describe, from, _parent }: Props) {
  const navigator = useNavigator();
  const { opacity, follow } = useBarFade();
  const header = (
    <View style={styles.header}>
      <View style={styles.ground} />
      <View style={styles.card}>
        <Text style={styles.subject}>{subject}</Text>
        {describe && <Text style={styles.describe}>{describe}</Text>}
      </View>
    </View>
  );
  return (
    <BasePage navBarHidden statusBarStyle="light">
      <PhotoList
        tag={tags}
        header={header}
        from={from}
        _parent={_parent}
        onScroll={({ nativeEvent }) => follow(nativeEvent.contentOffset.y)}
      />
      <FadingBar title={subject} opacity={opacity} onBack={() => navigator.pop()} />
    </BasePage>
  );
}

const top = Screen.navBarHeight;

const styles = StyleSheet.create({
  header: { height: top + 120, marginBottom: 10 },
  ground: { height: top + 70, backgroundColor: '#2b4aa0' },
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
