import { useState } from 'react';
import { StyleSheet, View } from 'react-native';

import type { WorksImage, WorksRecord } from '@/api/works';
import { shapeOf } from '@/kit/pictureShape';
import { Text } from '@/kit/Text';
import { Touchable } from '@/kit/Touchable';
import { Thumbnail } from '@/platform/Thumbnail';
import { Colors } from '@/theme/Colors';
import { Screen } from '@/theme/Screen';
import { MyImage } from '@/widgets/MyImage';
import { Pager } from '@/widgets/Pager';
import { FeaturedBadge } from '@/works/card/FeaturedBadge';
import { tilePicture } from '@/works/card/thumbnail';

import { ProvenanceBadge } from './Provenance';

/** Returns the URL of the picture copy that the page shows. */
export const pagePicture = ({ mediumThumb, image }: WorksImage) => mediumThumb ?? image;

const BOX_HEIGHT = 450;
/** The smallest ratio of width to height. Pictures that are taller only show their upper part. */
const SLIMMEST = 9 / 16;

/** Returns the size of a picture in its box. The box cuts off the lower part of taller pictures. */
export function sizeInBox(picture: WorksImage) {
  const { width, height } = shapeOf(picture);
  if (height <= width) return { width: Screen.width, height: BOX_HEIGHT };
  const shownWidth = BOX_HEIGHT * Math.max(width / height, SLIMMEST);
  return { width: shownWidth, height: (shownWidth * height) / width };
}

interface Props {
  /** The work that the pictures belong to. On the page of a repost, this is the original work. */
  works: WorksRecord;
  /** Whether the work on whose page the pictures are shown is featured. */
  isFeatured: boolean;
  /** Whether the page with the pictures is visible. */
  isShown: boolean;
  onTurn: (index: number) => void;
  onPress: (index: number) => void;
}

/** The pictures at the top of a work's page. */
export function PagePictures({ works, isFeatured, isShown, onTurn, onPress }: Props) {
  const [shown, setShown] = useState(0);
  const { images = [] } = works;
  if (images.length === 0) return null;

  const pages = images.map((picture, index) => (
    <View key={index} style={styles.box}>
      <Picture picture={picture} isFeatured={isFeatured} onPress={() => onPress(index)} />
      {picture.nftKey && <ProvenanceBadge works={works} picture={picture} isShown={isShown && index === shown} />}
    </View>
  ));
  const turn = (index: number) => {
    setShown(index);
    onTurn(index);
  };
  return (
    <View>
      {images.length === 1 ? (
        pages
      ) : (
        <>
          <Pager style={styles.pager} onPageChange={turn}>
            {pages}
          </Pager>
          <View style={styles.dots}>
            {images.map((_, index) => (
              <View key={index} style={[styles.dot, index === shown && styles.currentDot]} />
            ))}
          </View>
        </>
      )}
    </View>
  );
}

interface PictureProps {
  picture: WorksImage;
  isFeatured: boolean;
  onPress: () => void;
}

function Picture({ picture, isFeatured, onPress }: PictureProps) {
  const size = sizeInBox(picture);
  // The thumbnail fills its container, so the container gets the size at which the picture is shown.
  const { width, height } = shapeOf(picture);
  const scale = Math.min(size.width / width, size.height / height);
  const place = { width: scale * width, height: scale * height };
  // The badges are placed on the picture, not beside it.
  const right = (Screen.width - place.width) / 2 + 10;
  const top = Math.max(BOX_HEIGHT - place.height, 0) / 2 + 10;
  return (
    <>
      <Touchable aria-label="查看图片" onPress={onPress}>
        <View style={[size, styles.middle]}>
          <View style={place}>
            <Thumbnail uri={tilePicture(picture.image)} />
          </View>
          <MyImage
            source={{ uri: pagePicture(picture) }}
            style={[size, styles.over]}
            resizeMode="contain"
            showReloadOnError
          />
        </View>
      </Touchable>
      {isFeatured && <FeaturedBadge style={[styles.featured, { top, right }]} />}
      {size.height > BOX_HEIGHT && <Text style={[styles.long, { right }]}>长图</Text>}
    </>
  );
}

const styles = StyleSheet.create({
  box: { width: Screen.width, height: BOX_HEIGHT, alignItems: 'center', overflow: 'hidden' },
  middle: { alignItems: 'center', justifyContent: 'center' },
  over: { position: 'absolute', top: 0, left: 0 },
  pager: { height: BOX_HEIGHT },
  long: {
    position: 'absolute',
    top: 415,
    paddingHorizontal: 8,
    borderRadius: 10,
    overflow: 'hidden',
    fontSize: 12,
    lineHeight: 20,
    color: '#fff',
    backgroundColor: '#000000a0',
  },
  dots: { height: 20, flexDirection: 'row', alignItems: 'center', justifyContent: 'center' },
  dot: { width: 5, height: 5, marginHorizontal: 3, borderRadius: 3, backgroundColor: Colors.greyishBrown },
  currentDot: { backgroundColor: Colors.goldenYellow },
  featured: { position: 'absolute' },
});
