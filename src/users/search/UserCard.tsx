/*
 * Draws a user as a card of fixed size: avatar and follow button at the top, then the name, then a
 * picture or a short text in its place. A tap on the card opens the user's home screen, while the
 * follow button handles its own taps.
 */
import { StyleSheet, View } from 'react-native';

import type { UserRecord } from '@/api/people';
import type { WorksRecord } from '@/api/works';
import { Icons } from '@/kit/Icons';
import { Text } from '@/kit/Text';
import { Touchable } from '@/kit/Touchable';
import { RetriedImage } from '@/platform/RetriedImage';
import type { Navigator } from '@/services/navigation/Navigator';
import { Colors } from '@/theme/Colors';
import { Theme } from '@/theme/Theme';
import { FollowButton } from '@/widgets/FollowButton';
import { UserAvatar } from '@/widgets/UserAvatar';

interface Props {
  /**
   * The works are optional, so a plain user record fits as well.
   */
  item: UserRecord & { works?: WorksRecord[] };
  navigator: Navigator;
}

/** A user in the search results, with a picture of their newest work. */
export function UserCard({ item, navigator }: Props) {
  // The first work in the list supplies the picture. The result is undefined if the works are
  // missing or empty, or if the first work has no image; later works aren't tried.
  const picture = item.works?.[0]?.images?.[0]?.mediumThumb;
  // The follow button is a sibling of the touchable area and not its child, so that pressing it
  // doesn't also open the home screen. It is laid over the top row, whose height of 66 points it
  // shares.
  return (
    <View style={styles.card}>
      <Touchable aria-label={item.username} onPress={() => navigator.push('userHome', { _user: item })}>
        <View style={styles.top}>
          <UserAvatar user={item} width={36} />
        </View>
        <Text style={styles.name} numberOfLines={1}>
          {item.username}
        </Text>
        {picture ? (
          <RetriedImage source={{ uri: picture }} style={styles.picture} />
        ) : (
          <View style={[styles.picture, styles.empty]}>
            <Text style={styles.none}>{User.blacklists?.includes(item.user_id) ? '已屏蔽' : '还没有发布过作品'}</Text>
          </View>
        )}
      </Touchable>
      <View style={styles.follow}>
        <FollowButton
          followUser={item}
          showSendMessage
          icon={<Icons.Ionicons name="md-add" size={14} color={Colors.goldenYellow} />}
          containerStyle={styles.button}
          sendMessageBoxStyle={styles.button}
          textStyle={styles.buttonText}
        />
      </View>
    </View>
  );
}

/**
 * The heights depend on each other: 66 for the top, 44 for the name and 158 for the picture make
 * the 268 of the card. The border lies inside that size, so the picture sticks out slightly and is
 * clipped by the hidden overflow.
 */
const styles = StyleSheet.create({
  card: {
    width: 158,
    height: 268,
    borderWidth: 1,
    borderColor: Theme.common.borderColor,
    borderRadius: 6,
    overflow: 'hidden',
    backgroundColor: Theme.backgroundLight,
  },
  top: { height: 66, justifyContent: 'center', alignItems: 'flex-start', paddingHorizontal: 10 },
  follow: { position: 'absolute', top: 0, right: 10, height: 66, justifyContent: 'center' },
  button: {
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    minWidth: 60,
    height: 28,
    paddingHorizontal: 8,
    borderRadius: 14,
    borderWidth: 1,
    borderColor: Colors.goldenYellow,
  },
  buttonText: { fontSize: 12, color: Theme.common.fontColor },
  name: {
    height: 44,
    paddingHorizontal: 14,
    paddingTop: 4,
    fontSize: 15,
    fontWeight: 'bold',
    color: Theme.common.fontColor,
  },
  picture: { width: 158, height: 158 },
  empty: { alignItems: 'center', justifyContent: 'center', backgroundColor: Theme.background },
  none: { fontSize: 12, color: Colors.grey },
});
