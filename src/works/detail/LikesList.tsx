import type { UserRecord } from '@/api/people';
import { PersonRow } from '@/comments/PersonRow';
import { RemarkList, type RemarkListProps } from '@/comments/RemarkList';
import { useAppEvent } from '@/kit/useAppEvent';
import { ask } from '@/models/ask';
import { useUser, useWorks } from '@/models/useRecords';
import { API } from '@/services/endpoints';
import { usePagedList } from '@/widgets/usePagedList';

const keyed = (user: UserRecord) => ({ ...user, key: `${user.user_id}` });

/**
 * Loads the users who like a work, most recent first. While `isShown` is false, the list is empty and nothing is
 * requested.
 */
export function useLikes(worksId: number, isShown = true) {
  const { list, loader } = usePagedList(
    (page) => ask(API.worksDiggList, { works_id: worksId, page }).then(({ userlists }) => userlists?.map(keyed)),
    isShown ? '' : null,
  );
  useAppEvent('works-like', ({ message }) => {
    if (isShown && message?.works?.id === worksId) void loader.catchUp();
  });

  // The viewer appears in the list, or disappears from it, as soon as they tap the heart, before the service responds.
  const viewer = useUser();
  const isLiked = useWorks(worksId)?.isDigg;
  const others = viewer ? list.items.filter(({ user_id }) => user_id !== viewer.user_id) : list.items;
  const items = viewer && isLiked && list.page > 0 ? [keyed(viewer), ...others] : others;
  return { list: { ...list, items }, loader };
}

export type Likes = ReturnType<typeof useLikes>;

export const LikesList = ({ likes, ...place }: RemarkListProps & { likes: Likes }) => (
  <RemarkList {...place} {...likes} emptyText="目前还没有点赞用户" renderItem={(user) => <PersonRow user={user} />} />
);
