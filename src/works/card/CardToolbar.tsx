/*
 * Renders one of two rows under a work. If `isAppPro` is set or the work is private, the row has
 * the date and either the owner's delete and share buttons or the private mark. Otherwise it has
 * four count buttons that share one look and take equal widths. Liking and favouring get no press
 * handler from here, while commenting and sharing are passed up to the card through callbacks.
 */
import { StyleSheet, View } from 'react-native';

import type { WorksRecord } from '@/api/works';
import { Icons } from '@/kit/Icons';
import { PlainImage } from '@/platform/PlainImage';
import { Colors } from '@/theme/Colors';
import { Theme } from '@/theme/Theme';
import { PostDate } from '@/widgets/PostDate';
import bin from '~assets/images/delete2.png';
import heartOff from '~assets/images/heart2_off.png';
import heartOn from '~assets/images/heart2_on.png';
import speech from '~assets/images/message_square.png';
import arrow from '~assets/images/share4.png';
import starOff from '~assets/images/star_off.png';
import starOn from '~assets/images/star_on.png';

import { CardTouchable } from './CardTouchable';
import { CommentCountButton, FavoriteButton, LikeButton, ShareCountButton } from './countButtons';
import { PrivateMark } from './worksTexts';

interface Props {
  works: WorksRecord;
  /**
   * Matters only with `isAppPro`, where it decides whether the delete and share buttons appear.
   */
  isOwn: boolean;
  onPress: () => void;
  onComment: () => void;
  onShare: () => void;
  onDelete: () => void;
  /**
   * Passed through to `LikeButton` unchanged.
   */
  onAnimatedLike: (isShown: boolean) => void;
}

/**
 * The buttons to like, favour, comment on and share a public work, with their counts. Private works are only marked as
 * private.
 */
export function CardToolbar({ works, isOwn, onPress, onComment, onShare, onDelete, onAnimatedLike }: Props) {
  const { id: worksId } = works;
  // `isAppPro` takes this branch for public and private works alike, so it is tested again inside.
  // With it, a work of someone else shows just the date, since React renders nothing for false.
  // Without it, the work must be private here, and `PrivateMark` follows the date.
  if (globalThis.isAppPro || !works.public) {
    return (
      <View style={styles.row}>
        <PostDate date={works.create_at} textStyle={styles.light} />
        {globalThis.isAppPro ? (
          isOwn && (
            <View style={styles.icons}>
              <CardTouchable aria-label="删除" style={styles.icon} onPress={onDelete}>
                <PlainImage source={bin} style={styles.bin} />
              </CardTouchable>
              <CardTouchable aria-label="分享" style={styles.icon} onPress={onShare}>
                <PlainImage source={arrow} style={styles.arrow} />
              </CardTouchable>
            </View>
          )
        ) : (
          <PrivateMark
            worksId={worksId}
            icon={<Icons.Ionicons name="md-contacts" size={16} color={Colors.grey} />}
            containerStyle={styles.private}
            textStyle={[styles.light, styles.word]}
          />
        )}
      </View>
    );
  }
  // Spread into each button before its own icon props. `as const` keeps the property types narrow
  // and read-only.
  const look = {
    worksId,
    tintColor: Theme.worksItem.fontColor,
    containerStyle: styles.slot,
    textStyle: styles.count,
  } as const;
  // The row takes taps that miss the buttons, such as those on its side padding.
  // `accessible={false}` keeps the row from becoming a single element for screen readers, which
  // would hide the buttons inside it.
  return (
    <CardTouchable accessible={false} style={styles.row} onPress={onPress}>
      <LikeButton
        {...look}
        icon={heartOff}
        activeIcon={heartOn}
        iconStyle={styles.heart}
        onAnimatedLike={onAnimatedLike}
      />
      <FavoriteButton {...look} icon={starOff} activeIcon={starOn} iconStyle={styles.star} />
      <CommentCountButton {...look} icon={speech} activeIcon={speech} iconStyle={styles.speech} onPress={onComment} />
      <ShareCountButton {...look} icon={arrow} iconStyle={styles.arrow} onPress={onShare} />
    </CardTouchable>
  );
}

/**
 * `slot` is as high as `row`, 44 points, so the buttons can be tapped over the full height of the
 * toolbar. Change both heights together.
 */
const styles = StyleSheet.create({
  row: { height: 44, flexDirection: 'row', alignItems: 'center', paddingHorizontal: 15 },
  slot: { flex: 1, height: 44, flexDirection: 'row', alignItems: 'center', justifyContent: 'center' },
  count: { marginLeft: 6, fontSize: 12, color: Theme.worksItem.fontColor },
  heart: { width: 21, height: 17 },
  star: { width: 18, height: 17 },
  speech: { width: 18, height: 18 },
  arrow: { width: 17, height: 17 },
  light: { fontSize: 12, color: Colors.grey },
  private: { flexDirection: 'row', alignItems: 'center', marginLeft: 12 },
  word: { marginLeft: 4 },
  icons: { flex: 1, flexDirection: 'row', justifyContent: 'flex-end' },
  icon: { width: 44, height: 44, alignItems: 'center', justifyContent: 'center' },
  bin: { width: 16, height: 18 },
});
