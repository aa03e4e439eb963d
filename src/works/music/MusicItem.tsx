import { type ReactNode, useState } from 'react';
import { Image, StyleSheet, View } from 'react-native';

import type { Media } from '@/api/music';
import { Icons } from '@/kit/Icons';
import { Text } from '@/kit/Text';
import { Touchable } from '@/kit/Touchable';
import { copyOf } from '@/platform/pictureCopies';
import { RetriedImage } from '@/platform/RetriedImage';
import { API } from '@/services/endpoints';
import { formatDuration } from '@/services/tools/dates';
import { Theme } from '@/theme/Theme';
import { useSend } from '@/widgets/form/useSend';
import { MusicPlayer } from '@/widgets/MusicPlayer';
import musicCover from '~assets/images/music_cover.png';
import starOff from '~assets/images/star_off.png';
import starOn from '~assets/images/star_on.png';

interface Props {
  item: Media;
  onSelected?: (music: Media) => void;
  /** Called with the updated record when the user has added the music to the favourites or removed it. */
  onChange: (music: Media) => void;
  /** With "detail", the cover has no play button. */
  mode?: 'detail';
}

/**
 * A piece of music in a list. A tap on the cover plays it, a tap on the text selects it, and a tap on the star adds it
 * to the favourites.
 */
export function MusicItem({ item, onSelected, onChange, mode }: Props) {
  const { title, tags, duration } = item;
  const isFavorite = item.is_favorite === true;
  const { send } = useSend();

  async function changeFavorite() {
    await post({ url: API.medias.favorite, data: { medias_id: item.id, type: isFavorite ? 2 : 1 } });
    onChange({ ...item, is_favorite: !isFavorite });
  }
  // The request has already shown its error.
  const toggleFavorite = () => send(changeFavorite, () => undefined);

  return (
    <View style={styles.row}>
      {mode === 'detail' ? <MusicCover icon={item.icon} /> : <MusicPreview music={item} />}
      <Touchable
        aria-label={onSelected && `使用${title}`}
        accessible={onSelected !== undefined}
        style={styles.texts}
        onPress={() => onSelected?.(item)}
      >
        <Text numberOfLines={1} style={styles.title}>
          {title}
        </Text>
        <Text numberOfLines={1} style={styles.tags}>
          {tags}
        </Text>
        {duration ? <Text style={styles.tags}>{formatDuration(duration)}</Text> : null}
      </Touchable>
      <Touchable
        role="switch"
        aria-label={`收藏${title}`}
        aria-checked={isFavorite}
        style={styles.star}
        onPress={toggleFavorite}
      >
        <Image source={isFavorite ? starOn : starOff} style={styles.starImage} />
      </Touchable>
    </View>
  );
}

/**
 * A cover with a play button. The audio file is loaded when the user first plays it, and stops when the cover unmounts.
 */
function MusicPreview({ music }: { music: Media }) {
  const [isPaused, setPaused] = useState(true);
  const [hasPlayed, setPlayed] = useState(false);

  function toggle() {
    setPaused(!isPaused);
    setPlayed(true);
  }

  return (
    <MusicCover icon={music.icon}>
      <Touchable aria-label={`${isPaused ? '播放' : '暂停'}${music.title}`} style={styles.mask} onPress={toggle}>
        <Icons.Ionicons name={isPaused ? 'ios-play' : 'ios-pause'} size={28} color="#fff" />
      </Touchable>
      {hasPlayed && <MusicPlayer uri={music.file_path} isPaused={isPaused} onStop={() => setPaused(true)} />}
    </MusicCover>
  );
}

/**
 * A URL that already has image processing parameters (`x-oss-process`) can't have others added. The default cover is
 * shown instead.
 */
const sourceOf = (icon?: string) =>
  icon && !icon.includes('x-oss-process') ? { uri: copyOf(icon, { width: 100 }) } : musicCover;

function MusicCover({ icon, children }: { icon?: string; children?: ReactNode }) {
  return (
    <View style={styles.cover}>
      <RetriedImage source={sourceOf(icon)} style={StyleSheet.absoluteFill} />
      {children}
    </View>
  );
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'center', height: 88, paddingLeft: 15 },
  texts: { flex: 1, height: 88, justifyContent: 'center', paddingLeft: 12 },
  title: { marginBottom: 2, fontSize: 16, fontWeight: 'bold', color: Theme.common.fontColor },
  tags: { fontSize: 12, color: '#999999' },
  star: { height: 64, justifyContent: 'center', paddingHorizontal: 15 },
  starImage: { width: 22, height: 21 },
  mask: {
    ...StyleSheet.absoluteFill,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: 'rgba(0, 0, 0, 0.3)',
  },
  cover: { width: 64, height: 64, borderRadius: 4, overflow: 'hidden' },
});
