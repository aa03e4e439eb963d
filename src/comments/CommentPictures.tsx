import { StyleSheet, View } from 'react-native';

import type { CommentPicture } from '@/api/comments';
import { shapeOf } from '@/kit/pictureShape';
import { Touchable } from '@/kit/Touchable';
import { RetriedImage } from '@/platform/RetriedImage';
import { Siblings } from '@/services/Siblings';
import { ImageLightBoxNew } from '@/widgets/ImageLightBoxNew';

/**
 * The pictures of a comment. A single picture keeps its aspect ratio. Several are shown as square tiles, three per row,
 * or two per row if there are four.
 */
export function CommentPictures({ attachments = [] }: { attachments?: CommentPicture[] }) {
  const pictures = attachments.filter(({ type }) => type === 'image');
  if (pictures.length === 0) return null;

  const enlarge = (index: number) => {
    const images = pictures.map(({ uri, uri_large, width, height }) => ({ uri: uri_large ?? uri, width, height }));
    Siblings.show(<ImageLightBoxNew images={images} index={index} enableOrientation />);
  };
  const { width, height } = shapeOf(pictures[0]);
  const whole =
    width > height ? { width: 247, height: (height * 247) / width } : { width: (width * 180) / height, height: 180 };
  const isSingle = pictures.length === 1;
  return (
    <View style={[styles.tiles, pictures.length === 4 && styles.square]}>
      {pictures.map(({ uri }, index) => (
        <Touchable key={uri} aria-label="查看图片" onPress={() => enlarge(index)}>
          <RetriedImage source={{ uri }} resizeMode="cover" style={[styles.picture, isSingle ? whole : styles.tile]} />
        </Touchable>
      ))}
    </View>
  );
}

const styles = StyleSheet.create({
  tiles: { flexDirection: 'row', flexWrap: 'wrap', maxWidth: 260, marginTop: 8 },
  square: { maxWidth: 175 },
  picture: { borderRadius: 4, backgroundColor: '#ffffff10' },
  tile: { width: 80, height: 80, marginRight: 5, marginBottom: 5 },
});
