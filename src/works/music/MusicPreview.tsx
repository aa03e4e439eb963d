import { useState } from 'react';
import { StyleSheet } from 'react-native';

import { Icons } from '@/kit/Icons';
import { Touchable } from '@/kit/Touchable';
import type { Media } from '@/api/music';
import { MusicPlayer } from '@/widgets/MusicPlayer';

import { MusicCover } from './MusicCover';

/** A cover that plays its music. The sound is fetched at the first play, and goes with the cover. */
export function MusicPreview({ music }: { music: Media }) {
  const [isPaused, setPaused] = useState(true);
  const [hasPlayed, setPlayed] = useState(false);

  function toggle() {
    setPaused(!isPaused);
    setPlayed(true);
  }

  return (
    <MusicCover icon={music.icon}>
      <Touchable aria-label={`${isPaused ? '播放' : '暂停'}${music.title}`} style={styles.mask} onPress={toggle}>
        <Icons.Ionicons name={isPaused ? 'ios-play' : 'ios-pause'} size={28} color="#fffffe" />
      </Touchable>
      {hasPlayed && <MusicPlayer uri={music.file_path} isPaused={isPaused} onStop={() => setPaused(true)} />}
    </MusicCover>
  );
}

const styles = StyleSheet.create({
  mask: {
    ...StyleSheet.absoluteFill,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: 'rgba(0, 0, 0, 0.3)',
  },
});
