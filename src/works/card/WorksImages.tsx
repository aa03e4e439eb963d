import { useState } from 'react';
import { Image, StyleSheet, View } from 'react-native';

import type { WorksImage, WorksRecord } from '@/api/works';
import { Icons } from '@/kit/Icons';
import { shapeOf } from '@/kit/pictureShape';
import { Text } from '@/kit/Text';
import { Constants } from '@/services/Constants';
import { Screen } from '@/theme/Screen';
import { MyImage } from '@/widgets/MyImage';
import { Pager } from '@/widgets/Pager';
import musicNote from '~assets/images/music_icon_circle.png';

import { musicOf, useMusic } from '../music/useMusic';
import { MusicPill } from '../music/WorksMusic';
import { CardTouchable } from './CardTouchable';
import { InlineVideoPlayer } from './InlineVideoPlayer';
import { MakeSameButton } from './MakeSameButton';
import { showPictures } from './showPictures';
import { cardPicture } from './thumbnail';

interface Props {
  item: WorksRecord;
  /** "detail" on the work's own page, where videos start to play immediately. */
  type?: 'detail';
  /**
   * `filter` and `selectedTag` identify the list that contains the work. Videos listen to its scroll events to know
   * whether they are visible.
   */
  filter?: string;
  selectedTag?: { name: string };
  /** Replaces the default action of a tap, which shows the pictures in full size. */
  showDetail?: (works: WorksRecord) => void;
  onSwiperIndexChanged?: (index: number) => void;
  /** The width of the pictures, in points. Defaults to the width of the screen. */
  width?: number;
}

/** The minimum height in points. Panoramas would otherwise be too low for the badges and buttons on them. */
const LOWEST = 80;

/**
 * The pictures and videos of a work. If there are several, the user swipes through them, and each is fitted into the
 * frame of the first.
 */
export function WorksImages(props: Props) {
  const { item, type, filter, selectedTag, showDetail, onSwiperIndexChanged, width = Screen.width } = props;
  const [index, setIndex] = useState(0);
  const { images = [] } = item;
  if (images.length === 0) return null;

  const shape = shapeOf(item.width && item.height ? { width: item.width, height: item.height } : images[0]);
  const size = { width, height: Math.max((width * shape.height) / shape.width, LOWEST) };

  const enlarge = (page: number) =>
    showDetail ? showDetail(item) : void showPictures(item, page, ({ image }) => cardPicture(image));
  const pages = images.map((picture, page) => (
    <View key={page} style={size}>
      {picture.video && Constants.videoPlayerEnabled ? (
        <InlineVideoPlayer {...size} {...{ item, type, filter, selectedTag, showDetail }} video={picture} />
      ) : (
        <CardTouchable aria-label="查看图片" onPress={() => enlarge(page)}>
          <Picture picture={picture} size={size} />
        </CardTouchable>
      )}
      <MakeSameButton item={item} index={page} from="item" />
    </View>
  ));

  const turn = (page: number) => {
    setIndex(page);
    onSwiperIndexChanged?.(page);
  };
  return (
    <View style={[size, globalThis.isAppPro && styles.pro]}>
      {images.length === 1 ? (
        pages
      ) : (
        <>
          <Pager width={width} style={{ height: size.height }} onPageChange={turn}>
            {pages}
          </Pager>
          <Text style={styles.badge}>
            <Text style={styles.current}>{index + 1}</Text>/{images.length}
          </Text>
        </>
      )}
      {!!musicOf(item) && <Music item={item} type={type} onPress={() => showDetail?.(item)} />}
    </View>
  );
}

function Picture({ picture, size }: { picture: WorksImage; size: { width: number; height: number } }) {
  // A picture with the frame's aspect ratio covers the frame completely. The tolerance allows for rounded pixel sizes.
  const isOfItsShape = Math.abs((picture.width * size.height) / (picture.height * size.width) - 1) < 0.01;
  const shape = shapeOf(picture);
  const height = (size.width * shape.height) / shape.width;
  const room = size.height - height;
  // In the middle of a very high frame, the picture would be below the screen, and the user would see an empty page.
  const place = room / 2 > Screen.height / 2 ? { width: size.width, height, marginBottom: room } : size;
  return (
    <MyImage
      source={{ uri: cardPicture(picture.image) }}
      style={place}
      resizeMode={isOfItsShape ? 'cover' : 'contain'}
      showReloadOnError
    />
  );
}

/** The title of the work's music. On the work's own page, the music can also be played. */
function Music({ item, type, onPress }: Pick<Props, 'item' | 'type'> & { onPress: () => void }) {
  const music = useMusic(item, type !== 'detail');
  if (!music) return null;
  if (type === 'detail') {
    return (
      <View style={styles.player}>
        <MusicPill music={music} isShown={false} />
      </View>
    );
  }
  return (
    <CardTouchable style={styles.music} onPress={onPress}>
      <Image source={musicNote} style={styles.note} />
      <Text style={[styles.title, { maxWidth: Screen.width - 180 }]} numberOfLines={1}>
        {music.title}
      </Text>
      <Icons.Ionicons name="ios-arrow-forward" size={14} color="#fff" />
    </CardTouchable>
  );
}

const styles = StyleSheet.create({
  pro: { marginTop: -8 },
  badge: {
    position: 'absolute',
    top: 10,
    right: 13,
    paddingHorizontal: 8,
    borderRadius: 4,
    overflow: 'hidden',
    fontSize: 13,
    lineHeight: 28,
    fontWeight: 'bold',
    color: '#fff',
    backgroundColor: 'rgba(0, 0, 0, 0.5)',
  },
  current: { fontSize: 16, color: '#fff' },
  player: { position: 'absolute', left: 10, bottom: 20 },
  music: {
    position: 'absolute',
    left: 10,
    bottom: 20,
    height: 30,
    paddingHorizontal: 10,
    borderRadius: 15,
    flexDirection: 'row',
    alignItems: 'center',
    backgroundColor: '#000000a0',
  },
  note: { width: 18, height: 18 },
  title: { marginHorizontal: 6, fontSize: 14, color: '#fff' },
});
