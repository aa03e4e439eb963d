import type { ReactElement } from 'react';
import { StyleSheet } from 'react-native';

import type { UserRecord } from '@/api/people';
import type { GeoPoint } from '@/api/places';
import { Text } from '@/kit/Text';
import { Colors } from '@/theme/Colors';
import { EmptyList } from '@/widgets/EmptyList';
import { RefreshableView } from '@/widgets/RefreshableView';
import { usePagedList } from '@/widgets/usePagedList';

import { UserFollowItem } from './UserRow';

interface Props {
  /** The name to search for. With an empty string, the service recommends users. */
  keywords: string;
  /** Lists the users near this position instead of searching by name. */
  geolocation?: GeoPoint;
  /** A view above the list that scrolls with it. */
  header?: ReactElement;
}

/** Lists users found by name or position, or recommended by the service. */
export function UserList({ keywords, geolocation, header }: Props) {
  const { list, loader, props } = usePagedList<UserRecord>(
    (page) => User.searchUser({ keywords, page, geolocation }),
    keywords,
  );
  const isEmpty = list.items.length === 0;
  if (isEmpty && !header) return <EmptyList list={list} loader={loader} text="没有找到用户，请换个关键词试试" />;
  const isRecommended = !keywords && !geolocation && !isEmpty;
  return (
    <RefreshableView
      {...props}
      key={keywords}
      style={styles.list}
      footerHeight={80}
      ListHeaderComponent={() => (
        <>
          {header}
          {isRecommended && <Text style={styles.title}>您可能感兴趣的人</Text>}
        </>
      )}
      renderItem={({ item }) => <UserFollowItem user={item} />}
    />
  );
}

const styles = StyleSheet.create({
  list: { flex: 1 },
  title: { paddingHorizontal: 16, paddingTop: 16, paddingBottom: 6, fontSize: 13, color: Colors.grey },
});
