/** What the home feed shows in addition to works. */
import { type Feature, on } from '../../contracts';
import { api } from '../../endpoints';
import { listCovers } from './insertedRows';
import { likesByDay, likesByPeriod, likesOfDeleted, likesOnlyTaken, rankPeople } from './ranking';
import { addGalleryWorks, addIllustrations, fillTopics } from './samples';

export const feed: Feature = {
  name: 'feed',
  tables: [likesByDay, likesByPeriod, likesOnlyTaken, likesOfDeleted],
  samples: [addGalleryWorks, addIllustrations, fillTopics],
  endpoints: [
    on(api.informationFlow, (_data, call) => ({ data: listCovers(call) })),
    on(api.users.rank, (_data, call) => rankPeople(call)),
  ],
};
