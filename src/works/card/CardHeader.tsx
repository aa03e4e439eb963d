/*
 * Renders a row with the author's avatar, name and introduction, followed by the follow and menu
 * buttons if the caller passes `onMore`. The viewer's own record comes from `useUser` and is laid
 * over the author's when both have the same id. Taps on the avatar and on the names both lead to
 * the author's page through `showAuthor`. `CardTexts` renders the same header without `onMore` for
 * the original work of a repost.
 */
import { StyleSheet, View } from 'react-native';

import type { UserRecord } from '@/api/people';
import { Text } from '@/kit/Text';
import { useUser } from '@/models/useRecords';
import { PlainImage } from '@/platform/PlainImage';
import { Navigator } from '@/services/navigation/Navigator';
import { Colors } from '@/theme/Colors';
import { Theme } from '@/theme/Theme';
import { UserAvatar } from '@/widgets/UserAvatar';
import more from '~assets/images/btn_more.png';

import { CardTouchable } from './CardTouchable';
import { FollowPill } from './FollowPill';

interface Props {
  user: UserRecord;
  _parent?: { onRefresh?(): void };
  /** Opens the menu with more actions. Without this callback, the menu button and the follow button are hidden. */
  onMore?: () => void;
}

/** The top of a work's card, with the work's author. */
export function CardHeader({ user, _parent, onMore }: Props) {
  // Can be undefined. The optional chaining below then makes the comparison fail, and the author
  // is shown as loaded with the work.
  const viewer = useUser();
  // The viewer may have changed their name or avatar since the work was loaded.
  const author = viewer?.user_id === user.user_id ? { ...user, ...viewer } : user;
  // Hands over `user` as it came with the work, not the merged `author`. `_parent` goes along as a
  // navigation parameter.
  const showAuthor = () => new Navigator().push('userIndex', { _user: user, _parent });
  return (
    <View style={styles.row}>
      <CardTouchable style={styles.author} onPress={showAuthor}>
        <UserAvatar user={author} width={42} vIconSize={10} showUserIndex={showAuthor} />
        <View style={styles.names}>
          <Text style={styles.username} numberOfLines={1}>
            {author.username}
          </Text>
          {author.introduction && (
            <Text style={styles.introduction} numberOfLines={1}>
              {author.introduction}
            </Text>
          )}
        </View>
      </CardTouchable>
      {onMore && (
        <>
          <FollowPill user={user} />
          <CardTouchable aria-label="更多操作" style={styles.more} onPress={onMore}>
            <PlainImage source={more} style={styles.dots} />
          </CardTouchable>
        </>
      )}
    </View>
  );
}

/**
 * Has to stay above `styles`, which reads it while the module loads.
 */
const { fontColor } = Theme.worksItem;

const styles = StyleSheet.create({
  row: { height: 65, flexDirection: 'row', alignItems: 'center', paddingLeft: 7 },
  author: { flex: 1, flexDirection: 'row', alignItems: 'center' },
  names: { flex: 1, marginLeft: 4, marginRight: 10 },
  username: { fontSize: 15, fontWeight: 'bold', color: fontColor },
  introduction: { marginTop: 3, fontSize: 12, color: Colors.grey },
  more: { width: 50, height: 50, alignItems: 'center', justifyContent: 'center' },
  dots: { width: 20, height: 4 },
});
