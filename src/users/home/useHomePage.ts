import { useRef, useState } from 'react';

import type { HomeCounts, PersonalDetails, UserRecord } from '@/api/people';
import { useAppEvent } from '@/kit/useAppEvent';
import { useLoad } from '@/kit/useLoad';
import { ask } from '@/models/ask';
import { followCache } from '@/models/followCache';
import { API } from '@/services/endpoints';
import { useDeletedWorks } from '@/widgets/useDeletedWorks';
import { usePagedList } from '@/widgets/usePagedList';
import { worksRow } from '@/works/card/tileLayout';

/** What a user's page shows besides the works: the user and the counts. */
export interface HomeInfo extends HomeCounts {
  user: UserRecord;
  /** Whether the viewer has blocked this user. */
  isBlacklist: boolean;
}

/** The lists on a user's page, in the order of their tabs. The service identifies a list by its index here. */
export const lists = [
  { title: '作品', count: 'total' },
  { title: 'NFT', count: 'nfts' },
  { title: '收藏', count: 'favorites' },
  { title: '私密', count: 'privates' },
] as const satisfies { title: string; count: keyof HomeCounts }[];

/** Returns the index of the list that a new work appears in: the private or the public works. */
export const listOf = (works?: { public?: boolean }) =>
  lists.findIndex(({ count }) => count === (works?.public === false ? 'privates' : 'total'));

const askDetails = (userId: number): Promise<PersonalDetails> =>
  ask(API.commonData.socialContactInfo, { userId }).then(({ data = {} }) => data);

/** Loads the data of a user's page. The component that calls this hook must be mounted anew for another user. */
export function useHomePage(userId: number, firstList: number) {
  const [list, setList] = useState(firstList);
  const [info, setInfo] = useState<HomeInfo>();
  const details = useLoad(() => askDetails(userId), userId);
  /** The numbers of the latest request and of the latest one that was answered. */
  const turns = useRef({ asked: 0, answered: 0 });

  async function askPage(page: number) {
    const { token } = User;
    const turn = ++turns.current.asked;
    const { works, noMoreData, hasFollowed, ...told } = await User.home({ page, user_id: userId, listType: list });
    // If another viewer has signed in since the request, the response is about the previous viewer's follows and
    // blocks. If a later request was answered first, the response is outdated.
    if (token === User.token && turn > turns.current.answered) {
      turns.current.answered = turn;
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
  // The works of a blocked user have been removed from the favourites.
  useAppEvent('user-unblocked', () => lists[list].count === 'favorites' && void loader.readAgain());

  /**
   * Updates the counts, which change while the page is open. If the number of works in the visible list has changed,
   * the list is loaded again, unless the user has scrolled past its first page.
   */
  async function renew() {
    const before = info?.[lists[list].count];
    const { count } = await askPage(1);
    if (before === undefined || count === before) return;
    if (loader.list.page <= 1) void loader.load();
    else loader.noteGone();
  }
  // If the request for new counts fails, the page keeps its previous data.
  const renewQuietly = () => void renew().catch(() => undefined);

  return { list, setList, info, setInfo, details, paged, renew: renewQuietly };
}
