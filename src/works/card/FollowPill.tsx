import { StyleSheet } from 'react-native';

import type { UserRecord } from '@/api/people';
import { Colors } from '@/theme/Colors';
import { FollowButton } from '@/widgets/FollowButton';

interface Props {
  user: UserRecord;
  /** Whether to show a button that opens a chat once the user is followed. */
  showSendMessage?: boolean;
}

/** The button beside an author's name that follows the author. */
export const FollowPill = ({ user, showSendMessage }: Props) => (
  <FollowButton
    followUser={user}
    showSendMessage={showSendMessage}
    containerStyle={styles.pill}
    followedContainerStyle={styles.pill}
    sendMessageBoxStyle={styles.inside}
    textStyle={styles.text}
  />
);

const styles = StyleSheet.create({
  pill: {
    height: 28,
    minWidth: 60,
    paddingHorizontal: 10,
    borderRadius: 14,
    borderWidth: 1,
    borderColor: Colors.goldenYellow,
    alignItems: 'center',
    justifyContent: 'center',
  },
  inside: { height: 26, justifyContent: 'center' },
  text: { fontSize: 13, color: Colors.goldenYellow },
});
