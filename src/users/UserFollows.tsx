import { StyleSheet } from 'react-native';

import type { UserRecord } from '@/api/people';
import { BarButton } from '@/kit/BarButton';
import { BasePage } from '@/kit/BasePage';
import { useNavigator } from '@/kit/screenHooks';
import { useAppEvent } from '@/kit/useAppEvent';
import { Theme } from '@/theme/Theme';
import { EmptyList } from '@/widgets/EmptyList';
import { RefreshableView } from '@/widgets/RefreshableView';
import { usePagedList } from '@/widgets/usePagedList';

import { UserFollowItem } from './UserRow';

interface Props {
  followType: 'follows' | 'followeds';
  /** The user whose follows or followers are listed. Defaults to the signed-in user. */
  _user?: Partial<UserRecord>;
}

declare module '@/services/navigation/routes' {
  interface Routes {
    userFollows: Props;
  }
}

/** Lists the users whom a user follows, or the user's followers. */
export default function UserFollows({ followType, _user }: Props) {
  const navigator = useNavigator();
  const isFollows = followType === 'follows';
  const user_id = _user?.user_id;
  const { list, loader, props } = usePagedList<UserRecord>((page) =>
    isFollows ? User.getFollows({ page, user_id }) : User.getFolloweds({ page, user_id }),
  );

  // A user who is unfollowed in this list stays in it, so that they can be followed again. Changes on other screens
  // show when the user comes back, or later if the response is late.
  useAppEvent('user-follow', (userIds) => {
    const isListed = list.items.some(({ user_id: id }) => userIds?.includes(id));
    if (navigator.isVisible() && isListed) loader.noteGone();
    else void loader.readAgain();
  });

  const add = <BarButton icon="md-add" label="搜索用户" onPress={() => navigator.push('userSearch')} />;
  return (
    <BasePage
      navItems={{
        title: { text: (user_id ? 'TA的' : '') + (isFollows ? '关注' : '粉丝') },
        rightItem: _user ? undefined : { component: add },
      }}
      isLoading={list.request?.reason === 'load'}
    >
      {list.items.length > 0 || list.request ? (
        <RefreshableView {...props} style={styles.list} renderItem={({ item }) => <UserFollowItem user={item} />} />
      ) : (
        <EmptyList list={list} loader={loader} text="没有关注的用户" />
      )}
    </BasePage>
  );
}

const styles = StyleSheet.create({
  list: { flex: 1, backgroundColor: Theme.background },
});
