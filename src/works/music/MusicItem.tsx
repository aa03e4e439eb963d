import { useRef } from 'react';
import { Image, StyleSheet, View } from 'react-native';

import { Text } from '@/kit/Text';
import { Touchable } from '@/kit/Touchable';
import type { Media } from '@/api/music';
import { API } from '@/services/endpoints';
import { formatDuration } from '@/services/tools/duration';
import { Theme } from '@/theme/Theme';
import starOff from '~assets/images/star_off.png';
import starOn from '~assets/images/star_on.png';

import { MusicCover } from './MusicCover';
import { MusicPreview } from './MusicPreview';

interface Props {
  item: Media;
  onSelected?: (music: Media) => void;
  /** Takes the record with its new star. */
  onChange: (music: Media) => void;
  /** "detail": the music isn't played here. */
  mode?: 'detail';
}

/** A piece of music in a list: its cover plays it, its text chooses it, its star keeps it. */
export function MusicItem({ item, onSelected, onChange, mode }: Props) {
  const { title, tags, duration } = item;
  const isFavorite = item.is_favorite === true;
  const isAsking = useRef(false);

  async function toggleFavorite() {
    if (isAsking.current) return;
    isAsking.current = true;
    try {
      await post({ url: API.medias.favorite, data: { medias_id: item.id, type: isFavorite ? 2 : 1 } });
      onChange({ ...item, is_favorite: !isFavorite });
    } catch {
      // The request has told the user.
    }
    isAsking.current = false;
  }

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

const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'center', height: 88, paddingLeft: 15 },
  texts: { flex: 1, height: 88, justifyContent: 'center', paddingLeft: 12 },
  title: { marginBottom: 2, fontSize: 16, fontWeight: 'bold', color: Theme.common.fontColor },
  tags: { fontSize: 12, color: '#999999' },
  star: { height: 64, justifyContent: 'center', paddingHorizontal: 15 },
  starImage: { width: 22, height: 21 },
});
