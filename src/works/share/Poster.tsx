import dayjs from 'dayjs';
import { Image, StyleSheet, View } from 'react-native';

import type { WorksRecord } from '@/api/works';
import { shapeOf } from '@/kit/pictureShape';
import { Text } from '@/kit/Text';
import { isDrawable } from '@/platform/pictureCopies';
import { Screen } from '@/theme/Screen';
import copyright from '~assets/images/copyright.png';
import wordmark from '~assets/images/watermark.png';
import provenance from '~assets/images/watermark_nft.png';

import { thumbnail } from '../card/thumbnail';

interface Props {
  works: WorksRecord;
  index: number;
  /**
   * Whether the poster will be shared, not only previewed. For works with a provenance record (`isNFT`), it then
   * contains the original picture instead of a smaller copy.
   */
  isForOthers?: boolean;
  onLoad?: () => void;
  onError?: () => void;
}

const ROW = 16;
const PROVENANCE = 27;
const PADDING = 12;

/** The width of the picture copy on most posters, in pixels. */
const COPY_WIDTH = 1200;

/** Returns the width of a poster's file, in pixels. A file wider than its picture would only use more memory. */
export function posterWidth({ images, isNFT }: WorksRecord, index: number): number {
  const { width } = images![index];
  return isNFT ? width : Math.min(width, COPY_WIDTH);
}

function pictureHeight({ images }: WorksRecord, index: number): number {
  const { width, height } = shapeOf(images![index]);
  return (Screen.width * height) / width;
}

/** Returns the height of a poster, in points. Posters are as wide as the screen. */
export const posterHeight = (works: WorksRecord, index: number) =>
  pictureHeight(works, index) + 2 * PADDING + (works.isNFT ? 2 * ROW + 5 + PROVENANCE : ROW);

/** A picture of a work with its author's name below it, or with its provenance record if it has one. */
export function Poster({ works, index, isForOthers, onLoad, onError }: Props) {
  const { images = [], isNFT, user } = works;
  const picture = images[index];
  const uri = isNFT && isForOthers ? picture.image : thumbnail(picture.image, COPY_WIDTH, 600);
  const height = pictureHeight(works, index);
  const width = posterWidth(works, index);
  const canBeWhole = isDrawable({ width, height: (width * height) / Screen.width });
  return (
    <View style={[styles.poster, { height: posterHeight(works, index) }]}>
      <Image
        source={{ uri }}
        style={{ width: Screen.width, height }}
        // With `auto`, Android loads high pictures at half their resolution.
        resizeMethod={canBeWhole ? 'none' : 'auto'}
        fadeDuration={0}
        onLoad={onLoad}
        onError={onError}
      />
      <View style={styles.strip}>
        {isNFT ? (
          <Record works={works} nftKey={picture.nftKey} />
        ) : (
          <View style={styles.row}>
            <Image source={wordmark} style={styles.wordmark} fadeDuration={0} />
            <View style={styles.author}>
              <Image source={copyright} style={styles.copyright} fadeDuration={0} />
              <Text withoutScale style={styles.name} numberOfLines={1}>
                {user?.username}
              </Text>
            </View>
          </View>
        )}
      </View>
    </View>
  );
}

const maskKey = (key = '') => `${key.slice(0, 3)}*******${key.slice(-3)}`;

function Record({ works: { user, create_at = 0 }, nftKey }: { works: WorksRecord; nftKey?: string }) {
  const rows = [
    [
      ['创作者：', user?.username],
      ['时   间：', dayjs.unix(create_at).format('YYYY-M-DD HH:mm')],
    ],
    [
      ['密   钥：', maskKey(nftKey)],
      ['地   址：', 'QuilletAPP(QUILLET)'],
    ],
  ];
  return (
    <>
      {rows.map((row, index) => (
        <View key={index} style={styles.row}>
          {row.map(([label, value], column) => (
            <Text key={label} withoutScale style={[styles.entry, column === 0 && styles.first]} numberOfLines={1}>
              <Text withoutScale style={styles.label}>
                {label}
              </Text>
              {value}
            </Text>
          ))}
        </View>
      ))}
      <Image source={provenance} style={styles.provenance} fadeDuration={0} />
    </>
  );
}

const styles = StyleSheet.create({
  poster: { width: Screen.width, backgroundColor: '#fff' },
  strip: { paddingVertical: PADDING, paddingHorizontal: 15 },
  row: { height: ROW, flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between' },
  wordmark: { width: 92, height: 16 },
  author: { flexShrink: 1, flexDirection: 'row', alignItems: 'center', marginLeft: 20 },
  copyright: { width: 13, height: 13, marginRight: 4 },
  name: { flexShrink: 1, fontSize: 14, lineHeight: ROW, color: '#000' },
  entry: { flexShrink: 0, fontSize: 11, lineHeight: ROW, color: '#000' },
  /** Long names are truncated, so that the text to their right stays complete. */
  first: { flexShrink: 1, marginRight: 10 },
  label: { fontSize: 11, color: '#00000080' },
  provenance: { width: 160, height: PROVENANCE, marginTop: 5 },
});
