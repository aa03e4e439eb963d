import { useEffect, useState } from 'react';
import { Animated, Easing, Image, StyleSheet, View } from 'react-native';

import type { Media } from '@/api/music';
import { Icons } from '@/kit/Icons';
import { Text } from '@/kit/Text';
import { Touchable } from '@/kit/Touchable';
import { fetchPart } from '@/services/fetchPart';
import { Screen } from '@/theme/Screen';
import { Theme } from '@/theme/Theme';
import { MusicPlayer } from '@/widgets/MusicPlayer';
import musicNote from '~assets/images/music_icon.png';
import disc from '~assets/images/music_icon_circle.png';

interface Props {
  music: Media;
  /** Its work is in front of the viewer: what is out of sight is silent. */
  isShown: boolean;
}

/** The feed's cards know this file: the sheet comes when it is wanted. */
const showMusic = async (music: Media) => (await fetchPart(() => import('./MusicSheet')))?.showMusic(music);

/** In milliseconds. */
const TURN = 4000;

/** A turn every four seconds, which stops where it is and goes on from there. */
function useTurn(isTurning: boolean) {
  const [turn] = useState(() => new Animated.Value(0));
  useEffect(() => {
    if (!isTurning) return;
    const run = () =>
      Animated.timing(turn, { toValue: 1, duration: TURN, easing: Easing.linear, useNativeDriver: true }).start(
        ({ finished }) => {
          if (!finished) return;
          turn.setValue(0);
          run();
        },
      );
    run();
    return () => turn.stopAnimation();
  }, [turn, isTurning]);
  return turn.interpolate({ inputRange: [0, 1], outputRange: ['0deg', '360deg'] });
}

/** The music of a video, which plays along with it. */
export function MusicPill({ music, isShown }: Props) {
  const [isPaused, setPaused] = useState(!isShown);
  const [wasShown, setWasShown] = useState(isShown);
  if (wasShown !== isShown) {
    setWasShown(isShown);
    setPaused(!isShown);
  }
  const rotate = useTurn(!isPaused);
  return (
    <View style={styles.pill}>
      <Touchable
        aria-label={isPaused ? '播放音乐' : '暂停音乐'}
        style={styles.disc}
        onPress={() => setPaused(!isPaused)}
      >
        <Animated.Image source={disc} style={[styles.discImage, { transform: [{ rotate }] }]} />
      </Touchable>
      <Touchable aria-label={music.title} style={styles.pillName} onPress={() => void showMusic(music)}>
        <Text style={[styles.pillTitle, { maxWidth: Screen.width - 180 }]} numberOfLines={1}>
          {music.title}
        </Text>
        <Icons.Ionicons name="ios-arrow-forward" size={14} color="#fff" />
      </Touchable>
      <MusicPlayer uri={music.file_path} isPaused={isPaused} loop isWithVideo onStop={() => setPaused(true)} />
    </View>
  );
}

/** The music of pictures, across the foot of their page. It plays when the viewer wants it. */
export function MusicBar({ music, isShown }: Props) {
  const [isPaused, setPaused] = useState(true);
  if (!isShown && !isPaused) setPaused(true);
  return (
    <View style={styles.bar}>
      <Touchable style={styles.name} onPress={() => void showMusic(music)}>
        <Image source={musicNote} style={styles.note} />
        <Text style={styles.title} numberOfLines={1}>
          {music.title}
        </Text>
      </Touchable>
      <Touchable
        aria-label={isPaused ? '播放音乐' : '暂停音乐'}
        style={styles.play}
        onPress={() => setPaused(!isPaused)}
      >
        <Icons.Ionicons name={isPaused ? 'ios-play' : 'ios-pause'} size={18} color={Theme.worksItem.fontColor} />
      </Touchable>
      <MusicPlayer uri={music.file_path} isPaused={isPaused} loop onStop={() => setPaused(true)} />
    </View>
  );
}

const styles = StyleSheet.create({
  pill: { alignSelf: 'flex-start', flexDirection: 'row', borderRadius: 15, backgroundColor: '#000' },
  disc: { height: 30, justifyContent: 'center', paddingLeft: 10, paddingRight: 6 },
  discImage: { width: 18, height: 18 },
  pillName: { height: 30, flexDirection: 'row', alignItems: 'center', paddingRight: 10 },
  pillTitle: { marginRight: 6, fontSize: 13, color: '#fff' },
  bar: { height: 30, flexDirection: 'row', alignItems: 'center', backgroundColor: Theme.worksItem.musicBackground },
  name: { flex: 1, height: 30, flexDirection: 'row', alignItems: 'center', paddingLeft: 15 },
  note: { width: 16, height: 16, marginRight: 8 },
  title: { flex: 1, fontSize: 13, color: Theme.worksItem.fontColor },
  play: { height: 30, justifyContent: 'center', paddingHorizontal: 18 },
});
