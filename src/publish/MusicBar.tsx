import { useState } from 'react';
import { Image, StyleSheet, View } from 'react-native';

import type { Media } from '@/api/music';
import { Icons } from '@/kit/Icons';
import { useNavigator } from '@/kit/screenHooks';
import { Text } from '@/kit/Text';
import { Touchable } from '@/kit/Touchable';
import { TintedImage } from '@/platform/TintedImage';
import { Theme } from '@/theme/Theme';
import { MusicPlayer } from '@/widgets/MusicPlayer';
import musicPicture from '~assets/images/pre_publish_music.png';
import remove from '~assets/images/pre_publish_music_delete.png';

import type { PublishForm } from './usePublishForm';

/** The row to choose background music for a work. The music plays while the author fills in the form. */
export function MusicBar({ choices: { selectedMusic: music }, decide }: PublishForm) {
  const navigator = useNavigator();
  const [isPaused, setPaused] = useState(false);
  const { fontColor, fontColorLight } = Theme.common;

  function setMusic(selectedMusic: Media | null) {
    decide({ selectedMusic });
    setPaused(!selectedMusic);
  }
  const choose = () =>
    User.isLogin
      ? navigator.push('musicIndex', { onSelected: setMusic, currentMusic: music })
      : navigator.push('preLogin');
  return (
    <View style={styles.row}>
      <View style={styles.bar}>
        <Touchable style={styles.choice} aria-label={`选择音乐 ${music?.title ?? ''}`} onPress={choose}>
          <TintedImage source={musicPicture} style={styles.picture} tintColor={music ? fontColor : fontColorLight} />
          <Text numberOfLines={1} style={styles.title}>
            {music?.title}
          </Text>
          {!music && (
            <>
              <Text style={[styles.text, styles.quiet]}>添加音乐</Text>
              <Icons.Ionicons name="ios-arrow-forward" size={16} color={fontColorLight} style={styles.arrow} />
            </>
          )}
        </Touchable>
        {music && (
          <Touchable style={styles.play} onPress={() => setPaused(!isPaused)}>
            <Text style={styles.text}>{isPaused ? '播放' : '暂停'}</Text>
          </Touchable>
        )}
      </View>
      {music && (
        <Touchable aria-label="删除音乐" onPress={() => setMusic(null)}>
          <Image source={remove} style={styles.remove} />
        </Touchable>
      )}
      {music && <MusicPlayer uri={music.file_path} isPaused={isPaused} loop onStop={() => setPaused(true)} />}
    </View>
  );
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'center', gap: 10, marginHorizontal: 15, marginVertical: 8 },
  bar: {
    flex: 1,
    flexDirection: 'row',
    height: 40,
    borderRadius: 20,
    backgroundColor: Theme.worksItem.musicBackground,
  },
  choice: { flex: 1, flexDirection: 'row', alignItems: 'center', paddingLeft: 14 },
  play: { justifyContent: 'center', paddingRight: 14 },
  picture: { width: 18, height: 18 },
  title: { flex: 1, marginHorizontal: 10, fontSize: 14, color: Theme.common.fontColor },
  text: { fontSize: 14, color: Theme.common.fontColor },
  quiet: { color: Theme.common.fontColorLight },
  arrow: { marginLeft: 8, marginRight: 14 },
  remove: { width: 27, height: 27 },
});
