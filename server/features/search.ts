/** The search across users, photos and works, and the recommended search terms. */
import type { UserRecord } from '@/api/people';
import type { WorksRecord } from '@/api/works';

import { type Call, type Feature, on } from '../contracts';
import { sql } from '../database';
import { api } from '../endpoints';
import { text, whole } from '../input';
import { findPhotos, showPhoto } from './photoLibrary';
import { searchPeople } from './users';
import { searchWorks } from './works';
import { andNotBlocked, showFirstPictures } from './works/records';

/** The number of users and of photos among the results. The screens for users and for photos show all of them. */
const most = 10;

function withNewestWork(call: Call, people: UserRecord[]): (UserRecord & { works: WorksRecord[] })[] {
  const newest = sql<{ id: number }>(
    call.service.db,
    `SELECT id FROM works AS w WHERE userId = @author AND isPublic = 1 ${andNotBlocked(call)}
     ORDER BY createdAt DESC, id DESC LIMIT 1`,
  );
  const ids = people.map(({ user_id }) => newest.get({ author: user_id, viewer: call.userId })?.id ?? 0);
  const works = showFirstPictures(call, ids);
  return people.map((person, index) => ({
    ...person,
    works: [works.get(ids[index])].filter((each) => each !== undefined),
  }));
}

export const search: Feature = {
  name: 'search',
  endpoints: [
    on(api.searchAll, (data, call) => {
      const keywords = text(data.keywords);
      const { works } = searchWorks({ tags: keywords, type: 'keywords', page: data.page }, call);
      if (data.worksOnly === true || whole(data.page) > 1) return { users: [], photos: [], works };
      return {
        users: withNewestWork(call, searchPeople({ keywords }, call, most)),
        photos: findPhotos(keywords)
          .slice(0, most)
          .map((photo) => showPhoto(photo, call)),
        works,
      };
    }),

    on(api.search.recommendTags, (_data, call) => ({
      tags: sql<{ id: number; display_name: string }>(
        call.service.db,
        'SELECT id, name AS display_name FROM tags WHERE works > 0 ORDER BY works DESC, id LIMIT 10',
      ).all(),
    })),
  ],
};
