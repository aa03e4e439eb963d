/*
 * Draws an event post from two sources: the row gives the author, pictures, tags and link, and the
 * work record with the same id gives the counts, comments and date. Taps on comments and likes
 * push screens with that record, while a tap on a picture may open the post's web page. Several
 * pictures go into a pager, whose current page is passed to a badge with the page number. The
 * height of the first picture sets the height of all.
 */
import { useRef, useState } from 'react';
import { StyleSheet, View } from 'react-native';

import type { WorksImage } from '@/api/works';
import { Icons } from '@/kit/Icons';
import { shapeOf } from '@/kit/pictureShape';
import { useNavigator } from '@/kit/screenHooks';
import { Text } from '@/kit/Text';
import { Touchable } from '@/kit/Touchable';
import { useWorks } from '@/models/useRecords';
import { RetriedImage } from '@/platform/RetriedImage';
import { openFromOutside } from '@/services/navigation/outside';
import { Colors } from '@/theme/Colors';
import { Screen } from '@/theme/Screen';
import { Theme } from '@/theme/Theme';
import { Pager } from '@/widgets/Pager';
import { PostDate } from '@/widgets/PostDate';
import { UserAvatar } from '@/widgets/UserAvatar';
import { Comment } from '@/works/card/CardRemarks';
import { CommentCountButton, LikeButton, ShareCountButton } from '@/works/card/countButtons';
import { WorksDescription } from '@/works/card/WorksDescription';
import { shareWorks } from '@/works/share/shareWorks';
import heartOff from '~assets/images/heart2_off.png';
import heartOn from '~assets/images/heart2_on.png';
import speech from '~assets/images/message_square.png';
import arrow from '~assets/images/share4.png';

import type { EventRow } from '../list/feedRows';

/** A post about an event, across the full width. Its likes and comments are those of the work with the same id. */
export default function EventCard({ row }: { row: EventRow }) {
  const navigator = useNavigator();
  const works = useWorks(row.id);
  const { user, images = [], tags = [], url } = row;
  // Without an author or a work record the card is left out. The hooks stay above this return, so
  // their order is the same once the record is there.
  if (!user || !works) return null;

  // Both screens receive the work record, not the row, which has other fields.
  const open = (route: 'worksComment' | 'worksLikes') => navigator.push(route, { item: works });
  // For any other open type the expression is just false, and the tap does nothing.
  const showPage = () => row['open-type'] === 'webview' && openFromOutside('webview', { url, hideNavBar: true });
  // Shared by the comment, share and like buttons. "as const" keeps the literal type 'contain' for
  // resizeMode, which would otherwise widen to string.
  const look = {
    worksId: row.id,
    containerStyle: styles.button,
    textStyle: styles.count,
    resizeMode: 'contain',
  } as const;
  // Of 12 latest comments the first 5 are shown. The footer takes its number from comments.total
  // instead, so it can be higher than the number of comments on the card.
  const comments = works.latestComments?.slice(0, 5) ?? [];
  return (
    <View style={styles.card}>
      <View style={styles.header}>
        <UserAvatar user={user} width={42} vIconSize={10} showUserIndex={() => undefined} />
        <View style={styles.names}>
          <Text style={styles.subject} numberOfLines={1}>
            {user.subject}
          </Text>
          {user.introduction && (
            <Text style={styles.light} numberOfLines={1}>
              {user.introduction}
            </Text>
          )}
        </View>
      </View>
      {images.length > 0 && <EventImages images={images} onPress={showPage} />}
      <WorksDescription item={works} filter="discover" />
      <View style={styles.tags}>
        {(tags as string[]).map((tag) => (
          <Touchable key={tag} onPress={() => navigator.push('worksSearch', { tags: `#${tag}#`, mode: 'search' })}>
            <Text style={styles.tag}># {tag}</Text>
          </Touchable>
        ))}
      </View>
      <View style={styles.toolbar}>
        <CommentCountButton
          {...look}
          icon={speech}
          activeIcon={speech}
          iconStyle={styles.icon}
          onPress={() => open('worksComment')}
        />
        <View style={styles.button}>
          <Icons.Ionicons name="ios-eye-outline" size={20} color={Theme.worksItem.fontColor} />
          <Text style={styles.count}>{works.views || ''}</Text>
        </View>
        <View style={styles.space} />
        <ShareCountButton
          {...look}
          icon={arrow}
          iconStyle={styles.icon}
          iconOnly
          onPress={() => void shareWorks(works)}
        />
        <LikeButton {...look} icon={heartOff} activeIcon={heartOn} iconStyle={styles.icon} />
      </View>
      {comments.length > 0 && (
        <Touchable style={styles.comments} onPress={() => open('worksComment')}>
          {comments.map((comment) => (
            <Comment key={comment.id} comment={comment} />
          ))}
        </Touchable>
      )}
      <View style={styles.footer}>
        <Touchable onPress={() => open('worksComment')}>
          <Text style={styles.light}>共{works.comments?.total ?? 0}条评论</Text>
        </Touchable>
        <PostDate date={works.create_at} style={styles.date} textStyle={styles.light} />
        <View style={styles.space} />
        <Touchable onPress={() => works.digg && open('worksLikes')}>
          <Text style={styles.light}>{works.digg ?? 0}个赞</Text>
        </Touchable>
      </View>
    </View>
  );
}

/**
 * Returns the height of a picture in points. An upright picture is as high as the screen is wide. All pictures of a
 * post are scaled to fit the height of the first.
 */
function heightOf(picture: WorksImage): number {
  const { width, height } = shapeOf(picture);
  // On a screen 400 points wide, a picture of 300 × 400 gets 400 - 20 = 380 points, and one of 800
  // × 600 gets 400 * 600 / 800 = 300. A square picture takes the second branch and gets the full
  // 400.
  return width < height ? Screen.width - 20 : (Screen.width * height) / width;
}

/**
 * Needs at least one picture, since the height is read from the first; EventCard checks this
 * before rendering it.
 */
function EventImages({ images, onPress }: { images: WorksImage[]; onPress: () => void }) {
  const [page, setPage] = useState(0);
  // The pager has one fixed height for all its pages. Pictures with other proportions are fitted
  // inside it by "contain", which leaves empty space instead of cropping them.
  const height = heightOf(images[0]);
  const pictures = images.map((image, index) => (
    <Touchable key={index} style={styles.frame} aria-label="活动图片" onPress={onPress}>
      <RetriedImage
        source={{ uri: image.mediumThumb ?? image.image }}
        style={{ width: Screen.width, height }}
        resizeMode="contain"
      />
    </Touchable>
  ));
  // A single picture needs neither pager nor badge. The state hook above must still run before
  // this return.
  if (images.length === 1) return pictures[0];
  return (
    <View>
      <Pager style={{ height: height + 15 }} onPageChange={setPage}>
        {pictures}
      </Pager>
      <PageBadge page={page} count={images.length} />
    </View>
  );
}

/** Shows the number of the visible picture. A tap shows a tip about swiping to the others. */
function PageBadge({ page, count }: { page: number; count: number }) {
  const [hasTip, showTip] = useState(false);
  // A ref keeps the timer across renders without causing one.
  const end = useRef<ReturnType<typeof setTimeout>>(undefined);
  function press() {
    // Stops the timer of the previous tap. After taps at 0, 1 and 2 seconds the tip is shown,
    // hidden and shown again, and it should stay until second 5; the first timer would hide it at
    // second 3. On the first tap there is no timer, and clearing undefined does nothing.
    clearTimeout(end.current);
    end.current = setTimeout(() => showTip(false), 3000);
    // A second tap while the tip is visible hides it at once. The timer then sets false again,
    // which changes nothing.
    showTip(!hasTip);
  }
  // The row is anchored at its right edge and the tip comes first, so the tip extends to the left
  // and the badge keeps its place. Pages count from 0, so the first of 4 pictures reads "1/4".
  return (
    <View style={styles.badgeRow}>
      {hasTip && <Text style={[styles.badgeText, styles.tip]}>看到这个图标，可以左右滑动看多图 ›</Text>}
      <Touchable style={styles.badge} onPress={press}>
        <Icons.Ionicons name="ios-images" size={14} color="#fff" />
        <Text style={styles.badgeText}>
          {' '}
          {page + 1}/{count}
        </Text>
      </Touchable>
    </View>
  );
}

const { fontColor, fontColorLight, background } = Theme.worksItem;

/**
 * The tags stay on one line of fixed height, and those that don't fit are cut off. An element with
 * the style "space" takes the remaining width and so pushes what follows it to the right edge.
 */
const styles = StyleSheet.create({
  card: { marginBottom: 10, backgroundColor: background },
  header: { height: 60, flexDirection: 'row', alignItems: 'center', paddingHorizontal: 7 },
  names: { flex: 1, marginLeft: 6 },
  subject: { fontSize: 15, fontWeight: 'bold', color: fontColor },
  light: { fontSize: 12, color: fontColorLight },
  frame: { paddingTop: 5, paddingBottom: 10 },
  badgeRow: { position: 'absolute', top: 10, right: 13, flexDirection: 'row', alignItems: 'center' },
  badge: {
    flexDirection: 'row',
    alignItems: 'center',
    height: 28,
    paddingHorizontal: 8,
    borderRadius: 4,
    backgroundColor: '#00000080',
  },
  badgeText: { fontSize: 13, color: '#fff' },
  tip: { marginRight: 6, padding: 6, borderRadius: 4, overflow: 'hidden', backgroundColor: '#000000b0' },
  tags: { height: 34, flexDirection: 'row', alignItems: 'center', gap: 12, paddingHorizontal: 15, overflow: 'hidden' },
  tag: { fontSize: 13, color: Colors.goldenYellow },
  toolbar: { height: 40, flexDirection: 'row', alignItems: 'center', paddingHorizontal: 15 },
  button: { flexDirection: 'row', alignItems: 'center', height: 40, marginRight: 18 },
  count: { marginLeft: 6, fontSize: 12, color: fontColor },
  icon: { width: 20, height: 18 },
  space: { flex: 1 },
  comments: { paddingHorizontal: 15, paddingBottom: 10 },
  footer: { height: 35, flexDirection: 'row', alignItems: 'center', paddingHorizontal: 15 },
  date: { marginLeft: 10 },
});
