import { StyleSheet } from 'react-native';

import type { UserRecord } from '@/api/people';
import { Icons } from '@/kit/Icons';
import { Text } from '@/kit/Text';
import { useFollowed, useUserId } from '@/models/useRecords';
import { Colors } from '@/theme/Colors';
import { FollowButton } from '@/widgets/FollowButton';

import { userButtons, UserRow } from '../UserRow';

/** A row with a friend: a user who follows the signed-in user and is followed back. */
export function FriendRow({ user }: { user: UserRecord }) {
  return (
    <UserRow user={user}>
      <FollowButton
        followUser={user}
        showSendMessageOnly
        sendMessageBoxStyle={userButtons.button}
        textStyle={userButtons.text}
      />
    </UserRow>
  );
}

/** A row with a user who was found in the address book. `name` is the contact's name there. */
export function ContactRow({ user, name }: { user: UserRecord; name: string }) {
  const isFollowed = useFollowed(user.user_id);
  const isOwn = useUserId() === user.user_id;
  return (
    <UserRow user={user} line={`通讯录名称：${name}`}>
      {isFollowed && !isOwn ? (
        <Text style={styles.followed}>已关注</Text>
      ) : (
        <FollowButton
          followUser={user}
          icon={<Icons.Ionicons name="md-add" size={15} color={Colors.goldenYellow} />}
          containerStyle={[userButtons.button, userButtons.follow]}
          textStyle={userButtons.text}
        />
      )}
    </UserRow>
  );
}

const styles = StyleSheet.create({
  followed: { width: 72, textAlign: 'center', fontSize: 12, color: Colors.grey },
});
