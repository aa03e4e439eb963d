import { StyleSheet } from 'react-native';

import type { UserRecord } from '@/api/people';
import { Colors } from '@/theme/Colors';
import { FollowButton } from '@/widgets/FollowButton';

interface Props {
  user: UserRecord;
  /** Offers to write to somebody who is followed. */
  showSendMessage?: boolean;
}

/** Follows an author, beside the name. */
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
