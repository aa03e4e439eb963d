/*
 * Draws a work as a tile for a two-column list: a picture with badges, then the text, then a row
 * with the author and the like button. The list passes only a row with an id, and the record comes
 * from the cache, so the tile follows changes to the work. Sizes come from `tileLayout`, and
 * `adjustHeight` is spread over the parts to make the tile higher or lower. The like button
 * reports to the tile, which shows the animated hearts above all its parts.
 */
import { memo, useState } from 'react';
import { StyleSheet, View } from 'react-native';

import type { WorksRecord } from '@/api/works';
import { Text } from '@/kit/Text';
import { Touchable } from '@/kit/Touchable';
import { useWorks } from '@/models/useRecords';
import { PlainImage } from '@/platform/PlainImage';
import { Thumbnail } from '@/platform/Thumbnail';
import { Constants } from '@/services/Constants';
import { Navigator } from '@/services/navigation/Navigator';
import { Colors } from '@/theme/Colors';
import { Theme } from '@/theme/Theme';
import { MentionText } from '@/widgets/MentionText';
import { PlayMark } from '@/widgets/PlayMark';
import { UserAvatar } from '@/widgets/UserAvatar';
import heartOff from '~assets/images/heart_off.png';
import heartOn from '~assets/images/heart_on.png';
import nftTag from '~assets/images/icon_nft.png';
import musicNote from '~assets/images/music_icon_circle.png';

import { musicOf } from '../music/useMusic';
import { AnimatedHearts } from './AnimatedHearts';
import { LikeButton } from './countButtons';
import { tilePicture } from './thumbnail';
import { GAP, hasAuthorRow, pictureHeight, text, textHeight, textLines, tileText, tileWidth } from './tileLayout';
import { PrivateMark } from './worksTexts';

/** A work's row in a list. The record of the work is read from the cache. */
export interface WorksRow {
  /**
   * Key under which the record is looked up in the cache. While the cache has no such record, the
   * tile renders nothing.
   */
  id: number;
  /** Points by which the tile is made higher, or lower if negative, so that both columns end at the same height. */
  adjustHeight?: number;
}

interface Props {
  item: WorksRow;
  /** Replaces the default action of a tap, which opens the work's page. */
  showDetail?: (works: WorksRecord) => void;
  /** Whether the list is on a tab of the home screen. Passed on to the work's page. */
  isAtIndex?: boolean;
}

/** A work as a tile in a list with two columns. */
export const WorksGridItem = memo(function WorksGridItem({ item, showDetail, isAtIndex }: Props) {
  const works = useWorks(item.id);
  const [hasHearts, showHearts] = useState(false);
  // Works without pictures get no tile. `Picture` relies on this check, because it reads the first
  // picture without testing for one. The check has to stay below the hooks, which must run on
  // every render.
  if (!works?.images?.length) return null;

  // A negative value pulls the text up over the picture: with -12 the margin is -12, the tile is
  // 12 points lower, and `raised` is 12. A positive value is halved, because the part that
  // receives it adds the space both above and below: with 10, `stretch` is 5. The text takes it if
  // there is any, otherwise the author row does, so it is never added twice.
  const { adjustHeight = 0 } = item;
  const open = () => {
    // The callback receives the whole record, whereas the page receives only the id.
    if (showDetail) showDetail(works);
    else new Navigator().push('worksDetail', { worksId: works.id, isAtIndex });
  };
  return (
    <Touchable style={[styles.tile, { width: tileWidth() }]} onPress={open}>
      <Picture works={works} raised={Math.max(-adjustHeight, 0)} />
      <View style={{ marginTop: Math.min(adjustHeight, 0) }}>
        <Words works={works} stretch={Math.max(adjustHeight, 0) / 2} />
        {hasAuthorRow(works) && (
          <Author
            works={works}
            stretch={textLines(works) ? 0 : Math.max(adjustHeight, 0) / 2}
            onAnimatedLike={showHearts}
          />
        )}
      </View>
      {hasHearts && <AnimatedHearts onAnimatedLike={showHearts} />}
    </Touchable>
  );
});

interface PartProps {
  /**
   * The record, which the tile has already read from the cache.
   */
  works: WorksRecord;
  /** Extra space above and below the content, in points, which makes the tile higher. */
  stretch: number;
}

/** The picture of a tile with its badges. `raised` is how far the text below covers the picture, in points. */
function Picture({ works, raised }: { works: WorksRecord; raised: number }) {
  const { status, forwardWorks, images = [] } = works;
  // Only the first picture is shown. An empty list would throw here, so the caller has to rule it
  // out.
  const [{ image, video }] = images;
  // A repost without words of its own has its mark 转发 on the picture. With a title or description,
  // `Words` shows the mark instead, so the two conditions must stay opposites. If the work is also
  // featured, `second` moves the mark from 6 to 46 points, to the right of 精选.
  const isPlainForward = forwardWorks && !works.title && !works.description;
  // Keeps the lower badges above the text that covers the picture: with `raised` at 12 they sit 19
  // points from the bottom edge instead of 7.
  const corner = { bottom: 7 + raised };
  return (
    <View style={{ height: pictureHeight(works) }}>
      {image && <Thumbnail uri={tilePicture(image)} />}
      {status === 1 && <Text style={[styles.badge, styles.featured, corner]}>精选</Text>}
      {isPlainForward && (
        <Text style={[styles.badge, styles.forward, corner, status === 1 && styles.second]}>转发</Text>
      )}
      {images.length > 1 && <Text style={[styles.badge, styles.several]}>多图</Text>}
      {!!musicOf(works) && (
        <View style={[styles.music, corner]}>
          <PlainImage source={musicNote} style={styles.note} />
        </View>
      )}
      {video && Constants.videoPlayerEnabled && <PlayMark style={styles.play} />}
    </View>
  );
}

function Words({ works, stretch }: PartProps) {
  // Without lines the block disappears completely, and `WorksGridItem` gives the extra height to
  // the author row. Both must use `textLines` for this decision.
  const lines = textLines(works);
  if (lines === 0) return null;
  // The height grows by twice `stretch` and the top padding by once, which leaves the other half
  // below the text. The NFT tag and the mark 转发 move down by the same amount to stay level with
  // the text. The tag ends at 6 + 28 = 34 points, so the mark starts at 45 when both are shown.
  return (
    <View style={[styles.words, { height: textHeight(works) + 2 * stretch, paddingTop: text.padding + stretch }]}>
      <Text style={styles.text} numberOfLines={lines}>
        <MentionText text={tileText(works)} />
      </Text>
      {works.isNFT && <PlainImage source={nftTag} style={[styles.nft, { top: 9 + stretch }]} />}
      {works.forwardWorks && (works.title || works.description) && (
        <Text withoutScale style={[styles.forwardMark, { top: 7 + stretch, left: works.isNFT ? 45 : 5 }]}>
          转发
        </Text>
      )}
    </View>
  );
}

function Author({ works, stretch, onAnimatedLike }: PartProps & { onAnimatedLike: (isShown: boolean) => void }) {
  // Only public works can be liked from the tile. A private one shows its mark in the same place.
  // The row is 36 points high with paddings of 6 and 10, which leaves 20 for the avatar. With
  // `stretch` at 5 it is 46 high with paddings of 11 and 15, so 20 remain.
  const { id, user } = works;
  return (
    <View style={[styles.author, { paddingTop: 6 + stretch, paddingBottom: 10 + stretch, height: 36 + 2 * stretch }]}>
      <UserAvatar user={user} width={20} vIconSize={7} style={styles.avatar} />
      <Text style={styles.username} numberOfLines={1}>
        {user?.username}
      </Text>
      {works.public ? (
        <LikeButton
          worksId={id}
          icon={heartOff}
          activeIcon={heartOn}
          iconStyle={styles.heart}
          tintColor={Theme.worksItem.fontColorLight}
          textStyle={styles.count}
          containerStyle={styles.like}
          onAnimatedLike={onAnimatedLike}
        />
      ) : (
        <PrivateMark worksId={id} textOnly textStyle={styles.count} />
      )}
    </View>
  );
}

/**
 * Some values here depend on each other. Half of `GAP` as the margin on each side puts a full
 * `GAP` between neighbouring tiles. The negative margins of `like` cancel the paddings of 6 and 10
 * that `Author` sets, and its own paddings put the icon back in line, so a change to one has to be
 * made in the other.
 */
const styles = StyleSheet.create({
  tile: {
    margin: GAP / 2,
    borderRadius: 4,
    overflow: 'hidden',
    backgroundColor: Theme.worksItem.background,
  },

  badge: {
    position: 'absolute',
    paddingHorizontal: 5,
    paddingVertical: 2,
    borderRadius: 4,
    overflow: 'hidden',
    fontSize: 12,
    color: '#fff',
  },
  featured: { left: 6, backgroundColor: '#f4147a' },
  forward: { left: 6, backgroundColor: '#666' },
  second: { left: 46 },
  several: { top: 7, right: 6, backgroundColor: '#00000099' },
  music: {
    position: 'absolute',
    right: 6,
    width: 20,
    height: 20,
    borderRadius: 10,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: '#000',
  },
  note: { width: 16, height: 16 },
  play: { position: 'absolute', top: '50%', left: '50%', margin: -25 },

  words: { paddingHorizontal: text.padding },
  text: { fontSize: text.size, lineHeight: text.lineHeight, fontWeight: 'bold', color: Theme.worksItem.fontColor },
  nft: { position: 'absolute', left: 6, width: 28, height: 12 },
  forwardMark: {
    position: 'absolute',
    paddingHorizontal: 4,
    borderRadius: 3,
    fontSize: 11,
    lineHeight: 16,
    color: Colors.goldenYellow,
    backgroundColor: '#00000090',
  },

  author: { flexDirection: 'row', alignItems: 'center', paddingHorizontal: 6 },
  avatar: { paddingLeft: 0 },
  username: { flex: 1, marginHorizontal: 4, fontSize: 12, color: Theme.worksItem.fontColorLight },
  /** The touch area has the full height of the row, so that the small icon is easy to hit. */
  like: {
    flexDirection: 'row',
    alignItems: 'center',
    marginTop: -6,
    marginBottom: -10,
    paddingTop: 6,
    paddingBottom: 10,
    paddingLeft: 8,
  },
  heart: { width: 18, height: 17 },
  count: { paddingLeft: 5, fontSize: 12, color: Theme.worksItem.fontColorLight },
});
