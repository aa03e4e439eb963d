import { useState } from 'react';
import { StyleSheet, View } from 'react-native';

import type { WorksRecord } from '@/api/works';
import { Text } from '@/kit/Text';
import { Touchable } from '@/kit/Touchable';
import { picturedWork } from '@/models/originals';
import { useUserId } from '@/models/useRecords';
import { RetriedImage } from '@/platform/RetriedImage';
import { Screen } from '@/theme/Screen';
import { Pager } from '@/widgets/Pager';
import { ZoomImageViewer } from '@/widgets/ZoomImageViewer';
import { thumbnail } from '@/works/card/thumbnail';

import { pagePicture } from './PagePictures';
import { Shade } from './Shade';

interface Props {
  works: WorksRecord;
  /** Hides the texts and buttons over the pictures. The user can then zoom, share and save the pictures. */
  isPure: boolean;
  onPure: () => void;
  onDoublePress: () => void;
}

/** The pictures of a work in the video feed. */
export function FeedPictures({ works, isPure, onPure, onDoublePress }: Props) {
  const { images = [], allowShare, isNFT, user } = picturedWork(works);
  const isOwn = useUserId() === user?.user_id;
  const [index, setIndex] = useState(0);
  const frame = { width: Screen.width, height: Screen.getHeight() };
  if (isPure) {
    const canShare = allowShare === true || isOwn;
    return (
      <ZoomImageViewer
        {...frame}
        imageUrls={images.map((picture) => ({ ...picture, url: picture.image, placeholder: pagePicture(picture) }))}
        index={index}
        enableDownload={canShare}
        allowShare={canShare}
        refusal="该作品发布者设置了不允许分享下载"
        isNFT={isNFT}
        onChange={setIndex}
        onCancel={onPure}
      />
    );
  }
  return (
    <View style={frame}>
      <Pager startPage={index} canSwipe={images.length > 1} style={frame} onPageChange={setIndex}>
        {images.map((picture, page) => (
          <Touchable key={page} aria-label="查看图片" onPress={onPure} onDoublePress={onDoublePress}>
            <RetriedImage source={{ uri: pagePicture(picture) }} resizeMode="contain" style={frame} />
          </Touchable>
        ))}
      </Pager>
      <Shade />
      {images.length > 1 && (
        <>
          <Text style={styles.counter}>
            {index + 1}/{images.length}
          </Text>
          <View style={styles.row}>
            {images.map(({ image }, page) => (
              <RetriedImage
                key={page}
                source={{ uri: thumbnail(image, 50, 50) }}
                style={[styles.thumb, page === index && styles.current]}
              />
            ))}
          </View>
        </>
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  counter: { position: 'absolute', top: Screen.statusBarHeight + 12, right: 18, fontSize: 15, color: '#fff' },
  row: {
    position: 'absolute',
    left: 0,
    right: 0,
    bottom: Screen.isIPhoneX ? 30 : 20,
    flexDirection: 'row',
    justifyContent: 'center',
    gap: 6,
  },
  thumb: { width: 15, height: 15, borderRadius: 4, opacity: 0.6 },
  current: { opacity: 1 },
});
