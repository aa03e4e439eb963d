import { StyleSheet, View } from 'react-native';

import type { UserRecord } from '@/api/people';
import { Text } from '@/kit/Text';
import { Touchable } from '@/kit/Touchable';
import { Theme } from '@/theme/Theme';
import { showUser, UserAvatar } from '@/widgets/UserAvatar';

/** A user in a list of likes. A tap opens the user's profile. */
export const PersonRow = ({ user }: { user: UserRecord }) => (
  <Touchable style={styles.row} onPress={() => showUser(user)}>
    <UserAvatar user={user} width={40} style={styles.avatar} />
    <View style={styles.line}>
      <Text style={styles.username} numberOfLines={1}>
        {user.username}
      </Text>
    </View>
  </Touchable>
);

const styles = StyleSheet.create({
  row: { height: 64, flexDirection: 'row', alignItems: 'center', paddingLeft: 15 },
  avatar: { paddingLeft: 0 },
  line: {
    flex: 1,
    height: 64,
    justifyContent: 'center',
    marginLeft: 12,
    borderBottomWidth: 1,
    borderBottomColor: Theme.common.borderColor,
  },
  username: { fontSize: 15, fontWeight: 'bold', color: Theme.common.fontColor },
});
