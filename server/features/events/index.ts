/**
 * Events: for a few weeks, users publish works with a certain tag. The authors are ranked by the likes of these works.
 */
import { type Feature, on } from '../../contracts';
import { api } from '../../endpoints';
import { serveEventPages } from './page';
import { currentEvent, findEvent, listEvents, ownRank, rankAuthors, showEvent } from './records';
import { eventTables, keepEventsRunning } from './rounds';

export const events: Feature = {
  name: 'events',
  tables: [eventTables],
  samples: [keepEventsRunning],
  routes: serveEventPages,
  endpoints: [
    on(api.events.topics.index, (data, call) => ({ data: listEvents(call, data) })),
    on(api.talkInfo, (data, call) => ({ result: showEvent(findEvent(call, data.id), call) })),
    on(api.topicWorksRank, (data, call) => ownRank(call, findEvent(call, data.topic_id).id)),
    on(api.topicWorksTop, (data, call) => {
      const { id } = data.topic_id ? findEvent(call, data.topic_id) : currentEvent(call);
      return { list: rankAuthors(call, id), ...ownRank(call, id), rankType: '赞' };
    }),
  ],
};
