import { StyleSheet } from 'react-native';

import type { UserRecord } from '@/api/people';
import { NoData } from '@/kit/NoData';
import { Text } from '@/kit/Text';
import { useUserId } from '@/models/useRecords';
import { Navigator } from '@/services/navigation/Navigator';
import { Colors } from '@/theme/Colors';
import { EmptyList } from '@/widgets/EmptyList';
import { RefreshableView } from '@/widgets/RefreshableView';
import { usePagedList } from '@/widgets/usePagedList';

import { FriendRow } from './FriendRows';

/** Lists the users who follow the signed-in user and are followed back. */
export function MutualFriends() {
  const userId = useUserId();
  const { list, loader, props } = usePagedList<UserRecord>(
    (page, last) => User.getFriends({ lastId: page === 1 ? 0 : last?.id }),
    userId ? '' : null,
  );
  if (list.items.length === 0) {
    if (!userId)
      return <NoData text="登录后就能看到好友" button="登录" onReload={() => new Navigator().push('preLogin')} />;
    return <EmptyList list={list} loader={loader} text="目前没有好友" />;
  }
  return (
    <RefreshableView
      {...props}
      style={styles.list}
      ListHeaderComponent={() => <Text style={styles.header}>我的好友（相互关注）</Text>}
      renderItem={({ item }) => <FriendRow user={item} />}
    />
  );
}

const styles = StyleSheet.create({
  list: { flex: 1 },
  header: { paddingHorizontal: 16, paddingVertical: 14, fontSize: 13, color: Colors.grey },
});
