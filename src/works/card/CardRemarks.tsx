/*
 * Stacks up to three blocks under a work: its newest comments, a line that opens the comment
 * field, and a row of details. Each block has its own condition, so a private work on its own page
 * renders an empty box. The blocks sit inside one `CardTouchable`, and the innermost target takes
 * a tap: the comments call `onComments`, the writing line calls `showCommentInput`, and the rest
 * of the box calls `onPress`. `Comment` is exported for use outside the card as well.
 */
import { StyleSheet, View } from 'react-native';

import type { Remark } from '@/api/comments';
import type { GeoPoint } from '@/api/places';
import type { WorksRecord } from '@/api/works';
import { Text } from '@/kit/Text';
import { nameOf } from '@/models/nameOf';
import { useUser } from '@/models/useRecords';
import { avatarCopy } from '@/platform/pictureCopies';
import { PlainImage } from '@/platform/PlainImage';
import { Constants } from '@/services/Constants';
import { Colors } from '@/theme/Colors';
import { Screen } from '@/theme/Screen';
import { Theme } from '@/theme/Theme';
import { MentionText } from '@/widgets/MentionText';
import { PostDate } from '@/widgets/PostDate';
import pin from '~assets/images/location.png';

import { CardTouchable } from './CardTouchable';
import { showCommentInput } from './CommentInputBox';
import { DistanceText, originals, placeText, ViewsText } from './worksTexts';

interface Props {
  works: WorksRecord;
  /** Whether the card is on the work's own page, which lists all comments below the card. */
  isOnOwnPage: boolean;
  /**
   * Without it, the details have no distance.
   */
  currentLocation?: GeoPoint;
  onPress: () => void;
  onComments: () => void;
}

/** The bottom of a work's card: the latest comments, a button to write one, and where and when the work was made. */
export function CardRemarks({ works, isOnOwnPage, currentLocation, onPress, onComments }: Props) {
  // Takes the last two entries and keeps their order: from [a, b, c] it shows b, then c. A missing
  // list counts as empty, and an empty result also hides the link with the total.
  const newest = isOnOwnPage ? [] : (works.latestComments ?? []).slice(-2);
  return (
    <CardTouchable accessible={false} style={styles.box} onPress={() => onPress()}>
      {newest.length > 0 && (
        <CardTouchable style={styles.comments} onPress={onComments}>
          {newest.map((comment) => (
            <Comment key={comment.id} comment={comment} />
          ))}
          <Text style={styles.light}>查看{works.comments?.total}条评论</Text>
        </CardTouchable>
      )}
      {!isOnOwnPage && works.public && <WriteLine onPress={() => showCommentInput(works)} />}
      {works.public && <Details works={works} currentLocation={currentLocation} />}
    </CardTouchable>
  );
}

/**
 * A comment without text shows [图片] (picture) instead. The separators are string expressions
 * because JSX would drop plain spaces at the ends of a line. The name of the person replied to
 * appears only if the reply still carries a user.
 */
export const Comment = ({ comment: { user, reply, content } }: { comment: Remark }) => (
  <Text style={styles.comment} numberOfLines={2}>
    <Text style={styles.commenter}>{nameOf(user)}</Text>
    {reply?.user && (
      <>
        {' 回复 '}
        <Text style={styles.commenter}>{reply.user.username}</Text>
      </>
    )}
    {'  '}
    <MentionText text={content || '[图片]'} />
  </Text>
);

/**
 * `||` rather than `??` makes the default picture replace an empty avatar string too, not just a
 * missing one.
 */
function WriteLine({ onPress }: { onPress: () => void }) {
  const avatar = useUser()?.avatar || Constants.defaultUserAvatar;
  return (
    <CardTouchable style={styles.write} onPress={onPress}>
      <PlainImage fit="cover" source={{ uri: avatarCopy(avatar) }} style={styles.avatar} />
      <Text style={styles.light}>我要评论...</Text>
    </CardTouchable>
  );
}

/**
 * A row that wraps if its parts don't fit. The place name gets at most half the screen's width
 * less 40 points, so on a screen 390 points wide it is cut off after 155.
 */
function Details({ works, currentLocation }: Pick<Props, 'works' | 'currentLocation'>) {
  // A work without `original` uses entry 0 of `originals`. If the entry is missing or empty, no
  // label is rendered.
  const { id, original = 0, create_at, longitude, latitude } = works;
  const place = placeText(works);
  // Compared with undefined because 0 is a valid coordinate, on the equator or the prime meridian,
  // and a test for truthiness would reject it.
  const hasPlace = longitude !== undefined && latitude !== undefined;
  return (
    <View style={styles.details}>
      {place && (
        <View style={styles.place}>
          <PlainImage source={pin} style={styles.pin} />
          <Text style={[styles.light, { maxWidth: Screen.width / 2 - 40 }]} numberOfLines={1}>
            {place}
          </Text>
        </View>
      )}
      {originals[original] && <Text style={[styles.light, styles.detail]}>{originals[original]}</Text>}
      <PostDate date={create_at} style={styles.detail} textStyle={styles.light} />
      <ViewsText worksId={id} textStyle={styles.light} />
      {currentLocation && hasPlace && (
        <DistanceText
          currentLocation={currentLocation}
          item={{ longitude, latitude }}
          textStyle={[styles.light, styles.distance]}
        />
      )}
    </View>
  );
}

const { fontColor } = Theme.worksItem;

const styles = StyleSheet.create({
  box: { paddingHorizontal: 15 },
  comments: { paddingTop: 10 },
  comment: { marginBottom: 4, fontSize: 14, lineHeight: 20, color: fontColor },
  commenter: { fontWeight: 'bold', color: Colors.grey },
  light: { fontSize: 12, color: Colors.grey },
  write: { flexDirection: 'row', alignItems: 'center', paddingTop: 12 },
  avatar: { width: 20, height: 20, marginRight: 8, borderRadius: 10 },
  details: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', rowGap: 4, paddingTop: 12 },
  place: { flexDirection: 'row', alignItems: 'center', marginRight: 10 },
  pin: { width: 11, height: 13, marginRight: 4, opacity: 0.6 },
  detail: { marginRight: 10 },
  distance: { flex: 1, textAlign: 'right' },
});
