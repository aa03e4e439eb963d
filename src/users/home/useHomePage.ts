import { useState } from 'react';

import type { HomeCounts, PersonalDetails, UserRecord } from '@/api/people';
import { useLoad } from '@/kit/useLoad';
import { ask } from '@/models/ask';
import { followCache } from '@/models/followCache';
import { API } from '@/services/endpoints';
import { useDeletedWorks } from '@/widgets/useDeletedWorks';
import { usePagedList } from '@/widgets/usePagedList';
import { worksRow } from '@/works/card/tileLayout';

/** What a page tells besides its works. */
export interface HomeInfo extends HomeCounts {
  user: UserRecord;
  /** The viewer has blocked this person. */
  isBlacklist: boolean;
}

/** The lists of a page in the order of their titles, which is also the service's name for them. */
export const lists = [
  { title: '作品', count: 'total' },
  { title: 'NFT', count: 'nfts' },
  { title: '收藏', count: 'favorites' },
  { title: '私密', count: 'privates' },
] as const satisfies { title: string; count: keyof HomeCounts }[];

/** Where a new work stands. */
export const listOf = (works?: { public?: boolean }) =>
  lists.findIndex(({ count }) => count === (works?.public === false ? 'privates' : 'total'));

const askDetails = (userId: number): Promise<PersonalDetails> =>
  ask(API.commonData.socialContactInfo, { userId }).then(({ data = {} }) => data);

/** One person's page. The component that uses it lives as long as that person is shown. */
export function useHomePage(userId: number, firstList: number) {
  const [list, setList] = useState(firstList);
  const [info, setInfo] = useState<HomeInfo>();
  const details = useLoad(() => askDetails(userId), userId);

  async function askPage(page: number) {
    const { token } = User;
    const { works, noMoreData, hasFollowed, ...told } = await User.home({ page, user_id: userId, listType: list });
    // What was said to the last viewer is not for the next.
    if (token === User.token) {
      followCache.set({ user_id: userId }, hasFollowed === true);
      setInfo(told);
    }
    return { works, noMoreData, count: told[lists[list].count] };
  }
  const paged = usePagedList(async (page) => {
    const { works, noMoreData } = await askPage(page);
    return { items: works.map((record) => worksRow(record)), hasMore: !(noMoreData ?? works.length === 0) };
  }, String(list));
  const { loader } = paged;
  useDeletedWorks(loader.remove);

  /** Counts change behind the page's back. Where works have come or gone, the list is read again, unless somebody reads far down. */
  async function renew() {
    if (!info) return;
    const before = info[lists[list].count];
    const { count } = await askPage(1);
    if (count === before) return;
    if (loader.list.page <= 1) void loader.load();
    else loader.noteGone();
  }
  // A failure leaves what was known.
  const renewQuietly = () => void renew().catch(() => undefined);

  return { list, setList, info, setInfo, details, paged, renew: renewQuietly };
}
