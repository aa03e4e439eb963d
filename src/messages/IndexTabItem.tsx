import { useEffect, useState } from 'react';
import { Image, type ImageSourcePropType, StyleSheet, View } from 'react-native';

import { spokenAs } from '@/kit/spokenAs';
import { Text } from '@/kit/Text';
import { Colors } from '@/theme/Colors';
import { Screen } from '@/theme/Screen';
import { Theme } from '@/theme/Theme';

import { useUnread } from './unread';

interface Props {
  /** The route name of the tab. */
  sceneKey: string;
  title: string;
  selected: boolean;
  /** The icons of the tab when it isn't selected and when it is. */
  icons: readonly [ImageSourcePropType, ImageSourcePropType];
}

/** The content of a tab in the bottom tab bar. */
export function IndexTabItem({ sceneKey, title, selected, icons }: Props) {
  const isNotified = useMoodWallNews(sceneKey === 'IndexTab');

  if (sceneKey === 'IndexCreateWorks') {
    return (
      <View style={styles.cell}>
        <Image source={icons[0]} style={styles.create} resizeMode="contain" />
      </View>
    );
  }
  return (
    <View style={styles.cell}>
      <Text style={[styles.title, selected && styles.selected]}>{title}</Text>
      {sceneKey === 'IndexMessages' && <MessagesBadge />}
      {isNotified && <View style={styles.dot} />}
    </View>
  );
}

/** Returns whether the mood wall, which users open from the home tab, has unread likes or comments. */
function useMoodWallNews(isListening: boolean): boolean {
  const [hasNews, setHasNews] = useState(false);
  useEffect(() => {
    if (!isListening) return;
    const onNews = (_source: 'mood-wall', isUnread: boolean) => setHasNews(isUnread);
    EventEmitter.addListener('index-explore-notification', onNews);
    return () => EventEmitter.removeListener('index-explore-notification', onNews);
  }, [isListening]);
  return hasNews;
}

/** The badge of the messages tab, with the number of all unread messages and notices. */
function MessagesBadge() {
  const count = useUnread();
  if (count === 0) return null;
  return (
    <View {...spokenAs(`${count}条未读`)} style={styles.disc}>
      <Text withoutScale style={[styles.count, count > 99 && styles.long]}>
        {count > 999 ? '···' : count}
      </Text>
    </View>
  );
}

/**
 * Tab titles grow more than other texts on large screens, because `Text` multiplies font sizes by `Screen.sizeScale`,
 * too. The limits keep them legible on small phones and within the tab bar on very wide ones.
 */
const titleScale = Math.min(Math.max(Screen.sizeScale, 0.96), 1.2);

const styles = StyleSheet.create({
  cell: { minWidth: 60, height: 44, alignItems: 'center', justifyContent: 'center' },
  create: { width: 38, height: 28 },
  title: { fontSize: 15 * titleScale, color: Theme.tabBar.fontColor },
  selected: { color: Theme.tabBar.fontColorActive },
  dot: { position: 'absolute', top: 2, right: 13, width: 10, height: 10, borderRadius: 5, backgroundColor: '#FF5B12' },
  disc: {
    position: 'absolute',
    top: 2,
    right: 6,
    minWidth: 16,
    height: 16,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: 8,
    backgroundColor: Colors.red,
  },
  count: { fontSize: 9, fontWeight: 'bold', color: Theme.common.fontColor },
  long: { fontSize: 7 },
});
