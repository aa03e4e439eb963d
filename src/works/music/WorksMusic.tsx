import { useIsFocused } from '@react-navigation/native';
import { useState } from 'react';
import { Image, StyleSheet, View } from 'react-native';

import type { Media } from '@/api/music';
import { Icons } from '@/kit/Icons';
import { Text } from '@/kit/Text';
import { Touchable } from '@/kit/Touchable';
import { TurningImage } from '@/platform/TurningImage';
import { fetchPart } from '@/services/fetchPart';
import { Screen } from '@/theme/Screen';
import { Theme } from '@/theme/Theme';
import { MusicPlayer } from '@/widgets/MusicPlayer';
import musicNote from '~assets/images/music_icon.png';
import disc from '~assets/images/music_icon_circle.png';

interface Props {
  music: Media;
  /** Whether the work is visible. The music stops when the work is scrolled out of view. */
  isShown: boolean;
}

/** The sheet is loaded on demand, because this file belongs to the script that the feed loads first. */
const showMusic = async (music: Media) => (await fetchPart(() => import('./MusicSheet')))?.showMusic(music);

/** The duration of one rotation of the disc, in milliseconds. */
const TURN = 4000;

/** A small button for the music of a video, which plays together with the video. */
export function MusicPill({ music, isShown }: Props) {
  const atStart = { isShown, isPaused: !isShown, isAutomatic: true };
  const [playback, setPlayback] = useState(atStart);
  const { isPaused, isAutomatic } = playback;
  const isInFront = useIsFocused();
  if (playback.isShown !== isShown) setPlayback(atStart);
  else if (!isInFront && !isPaused) setPlayback({ ...playback, isPaused: true });
  const toggle = () => setPlayback({ isShown, isPaused: !isPaused, isAutomatic: false });
  return (
    <View style={styles.pill}>
      <Touchable aria-label={isPaused ? '播放音乐' : '暂停音乐'} style={styles.disc} onPress={toggle}>
        <TurningImage source={disc} isTurning={!isPaused} duration={TURN} style={styles.discImage} />
      </Touchable>
      <Touchable aria-label={music.title} style={styles.pillName} onPress={() => void showMusic(music)}>
        <Text style={[styles.pillTitle, { maxWidth: Screen.width - 180 }]} numberOfLines={1}>
          {music.title}
        </Text>
        <Icons.Ionicons name="ios-arrow-forward" size={14} color="#fff" />
      </Touchable>
      <MusicPlayer
        uri={music.file_path}
        {...{ isPaused, isAutomatic }}
        loop
        isWithVideo
        onStop={() => setPlayback((now) => ({ ...now, isPaused: true }))}
      />
    </View>
  );
}

/** A bar below the pictures of a work with their music. The music only plays when the viewer starts it. */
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
