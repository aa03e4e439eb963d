import dayjs from 'dayjs';
import { Image, StyleSheet, View } from 'react-native';

import { Text } from '@/kit/Text';
import { showMentions } from '@/models/mentionMarkup';
import type { WorksRecord } from '@/models/records';
import wordmark from '~assets/images/watermark.png';
import provenance from '~assets/images/watermark_nft.png';

import { thumbnail } from '../card/thumbnail';
import { QrCode } from './QrCode';
import { getShareLink } from './shareTexts';

interface Props {
  works: WorksRecord;
  index: number;
  /** All of it grows and shrinks with the width. */
  width: number;
  /** A picture whose origin is on record goes out as it is, not as a smaller copy. */
  isForOthers?: boolean;
  onLoad?: () => void;
  onError?: () => void;
}

/** The width for which the sizes below are given. */
const DRAWN_WIDTH = 390;
const MARGIN = 18;
const CODE = 66;

/** What is on record of a picture takes two lines more. */
const footHeight = ({ isNFT }: WorksRecord) => (isNFT ? 162 : 128);

/** How high a poster is for its width. */
export function posterShape(works: WorksRecord, index: number): number {
  const { width, height } = works.images![index];
  const ground = DRAWN_WIDTH - 2 * MARGIN;
  return (MARGIN + (ground * height) / width + footHeight(works)) / DRAWN_WIDTH;
}

/** Titles are lines of verse mostly, which stay whole: the longer, the smaller, and in two lines at last. */
function titleSize(title: string): number {
  const room = DRAWN_WIDTH - 2 * MARGIN - CODE - 24;
  return Math.max(Math.min(room / title.length, 23), 15);
}

const maskKey = (key = '') => `${key.slice(0, 3)}*******${key.slice(-3)}`;

/** A picture of a work as on a sheet of paper, with its name and a code that leads to its page. */
export function Poster({ works, index, width, isForOthers, onLoad, onError }: Props) {
  const { images = [], title, isNFT, create_at = 0, user } = works;
  const picture = images[index];
  const unit = width / DRAWN_WIDTH;
  const styles = stylesFor(unit);
  const uri = isNFT && isForOthers ? picture.image : thumbnail(picture.image, 1200, 600);
  const date = dayjs.unix(create_at);
  const name = title ? showMentions(title).trim().replace(/[。，]$/, '') : '';
  const size = titleSize(name) * unit;
  return (
    <View style={[styles.paper, { width, height: width * posterShape(works, index) }]}>
      <Image
        source={{ uri }}
        style={[styles.picture, { height: ((width - 2 * MARGIN * unit) * picture.height) / picture.width }]}
        resizeMode="cover"
        fadeDuration={0}
        onLoad={onLoad}
        onError={onError}
      />
      <View style={[styles.foot, { height: footHeight(works) * unit }]}>
        <View style={styles.words}>
          {name !== '' && (
            <Text withoutScale style={[styles.title, { fontSize: size, lineHeight: 1.35 * size }]} numberOfLines={2}>
              {name}
            </Text>
          )}
          <Text withoutScale style={styles.line} numberOfLines={1}>
            {user?.username} · {date.format(isNFT ? 'YYYY-M-DD HH:mm' : 'YYYY年M月D日')}
          </Text>
          {isNFT && (
            <Text withoutScale style={styles.line} numberOfLines={2}>
              密钥 {maskKey(picture.nftKey)}
              {'\n'}地址 QuilletAPP(QUILLET)
            </Text>
          )}
          <Image source={isNFT ? provenance : wordmark} style={isNFT ? styles.provenance : styles.wordmark} fadeDuration={0} />
        </View>
        <View style={styles.code}>
          <QrCode text={getShareLink(works)} size={CODE * unit} color={INK} />
          <Text withoutScale style={styles.hint}>扫码看作品</Text>
        </View>
      </View>
    </View>
  );
}

const INK = '#23262b';

const stylesFor = (unit: number) =>
  StyleSheet.create({
    paper: { paddingTop: MARGIN * unit, paddingHorizontal: MARGIN * unit, backgroundColor: '#fbf9f4' },
    picture: { width: '100%' },
    foot: { flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between' },
    words: { flex: 1, alignItems: 'flex-start', marginRight: 16 * unit },
    title: { fontFamily: 'Ma Shan Zheng', color: INK },
    line: { marginTop: 2 * unit, fontSize: 11 * unit, lineHeight: 16 * unit, color: '#23262b99' },
    wordmark: { width: 92 * unit, height: 16 * unit, marginTop: 9 * unit },
    provenance: { width: 130 * unit, height: 22 * unit, marginTop: 7 * unit },
    code: { alignItems: 'center' },
    hint: { marginTop: 5 * unit, fontSize: 9 * unit, lineHeight: 12 * unit, letterSpacing: unit, color: '#23262b99' },
  });
