import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';

import type { UserRecord } from '@/api/people';
import { Icons } from '@/kit/Icons';
import { Text } from '@/kit/Text';
import { Touchable } from '@/kit/Touchable';
import { Colors } from '@/theme/Colors';
import { Theme } from '@/theme/Theme';
import { FollowButton } from '@/widgets/FollowButton';
import { showUser, UserAvatar } from '@/widgets/UserAvatar';

interface Props {
  user: UserRecord;
  /** The text below the name. Defaults to the user's introduction. */
  line?: string;
  /** Called on a tap, instead of opening the user's page. */
  onPress?: () => void;
  /** The content at the right end of the row, such as buttons. */
  children?: ReactNode;
}

/** A row of a list with a user's avatar, name and introduction. */
export function UserRow({ user, line = user.introduction, onPress, children }: Props) {
  const open = onPress ?? (() => showUser(user));
  return (
    <View style={styles.row}>
      <Touchable style={styles.person} aria-label={user.username} onPress={open}>
        <UserAvatar user={user} width={48} vIconSize={13} style={styles.avatar} showUserIndex={open} />
        <View style={styles.words}>
          <Text style={styles.name} numberOfLines={1}>
            {user.username}
          </Text>
          {!!line && (
            <Text style={styles.line} numberOfLines={1}>
              {line}
            </Text>
          )}
        </View>
      </Touchable>
      {children}
    </View>
  );
}

/** A row with a user, and buttons to follow, unfollow or write to them. */
export function UserFollowItem({ user }: { user: UserRecord }) {
  return (
    <UserRow user={user}>
      <FollowButton
        followUser={user}
        icon={<Icons.Ionicons name="md-add" size={15} color={Colors.goldenYellow} />}
        showUnFollow
        showSendMessage
        containerStyle={[userButtons.button, userButtons.follow]}
        followedContainerStyle={styles.buttons}
        followedBoxStyle={userButtons.button}
        sendMessageBoxStyle={userButtons.button}
        textStyle={userButtons.text}
      />
    </UserRow>
  );
}

/** Shared styles for the buttons in lists of users. */
export const userButtons = StyleSheet.create({
  button: {
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    minWidth: 68,
    height: 30,
    marginLeft: 8,
    paddingHorizontal: 9,
    borderRadius: 15,
    borderWidth: 1,
    borderColor: '#47494e',
  },
  follow: { borderColor: Colors.goldenYellow },
  text: { marginLeft: 2, fontSize: 12, color: Theme.common.fontColor },
});

const styles = StyleSheet.create({
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    height: 76,
    paddingHorizontal: 16,
    borderBottomWidth: 1,
    borderBottomColor: Theme.common.borderColor,
  },
  person: { flex: 1, flexDirection: 'row', alignItems: 'center' },
  avatar: { width: 52, paddingLeft: 0 },
  words: { flex: 1, marginLeft: 8, marginRight: 10 },
  name: { fontSize: 15, lineHeight: 22, fontWeight: 'bold', color: Theme.common.fontColor },
  line: { fontSize: 12, lineHeight: 18, color: Colors.grey },

  /** Reversed, so that the button to unfollow a user is the last. */
  buttons: { flexDirection: 'row-reverse' },
});
