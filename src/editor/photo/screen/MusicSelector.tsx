import { useState } from 'react';
import { Image, StyleSheet, View } from 'react-native';

import type { Media } from '@/api/music';
import { Text } from '@/kit/Text';
import { Touchable } from '@/kit/Touchable';
import type { Navigator } from '@/services/navigation/Navigator';
import { Screen } from '@/theme/Screen';
import { Theme } from '@/theme/Theme';
import { MusicPlayer } from '@/widgets/MusicPlayer';
import addMusic from '~assets/images/btn_add_music.png';

import { MusicBars } from './MusicBars';

interface Props {
  navigator: Navigator;
  music: Media | null;
  onMusicSelected: (music: Media | null) => void;
}

/** Lets the user choose the music that the work is published with, and plays it in the editor. */
export function MusicSelector({ navigator, music, onMusicSelected }: Props) {
  const [paused, setPaused] = useState(false);

  function select() {
    if (!User.isLogin) return navigator.push('preLogin');
    const onSelected = (chosen: Media | null) => {
      if (!chosen) setPaused(true);
      onMusicSelected(chosen);
    };
    navigator.push('musicIndex', { onSelected, currentMusic: music });
  }

  if (!music) {
    return (
      <Touchable aria-label="选择音乐" style={styles.pill} onPress={select}>
        <Image source={addMusic} style={styles.note} />
        {!Screen.isZoomed && (
          <Text maxScale={1} style={styles.text}>
            选择音乐
          </Text>
        )}
      </Touchable>
    );
  }
  return (
    <View style={styles.pill}>
      <Touchable style={styles.track} onPress={select}>
        <MusicBars isPlaying={!paused} />
        <Text maxScale={1} numberOfLines={1} style={[styles.text, styles.title]}>
          {music.title}
        </Text>
      </Touchable>
      <Touchable onPress={() => setPaused(!paused)}>
        <Text maxScale={1} style={styles.text}>{`| ${paused ? '播放' : '暂停'}`}</Text>
      </Touchable>
      <MusicPlayer uri={music.file_path} isPaused={paused} loop onStop={() => setPaused(true)} />
    </View>
  );
}

const styles = StyleSheet.create({
  pill: {
    flexDirection: 'row',
    alignItems: 'center',
    height: 28,
    marginBottom: 4,
    paddingHorizontal: 12,
    borderRadius: 14,
    backgroundColor: '#00000060',
  },
  track: { flexDirection: 'row', alignItems: 'center' },
  note: { width: 16, height: 16, marginRight: 6 },
  text: { fontSize: 12, color: Theme.common.fontColor },
  title: { maxWidth: 90, marginHorizontal: 6 },
});
