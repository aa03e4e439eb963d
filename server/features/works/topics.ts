/** Topics, which are the tags of works. */
import { type Feature, on, Refusal, type Viewer } from '../../contracts';
import { sql } from '../../database';
import { api } from '../../endpoints';
import { page, text, whole } from '../../input';
import { matching } from '../../search';
import { andNotBlocked, showFirstPictures } from './records';

interface Topic {
  id: number;
  subject: string;
  create_at: number;
}

const columns = 'SELECT tags.id, tags.name AS subject, tags.createdAt AS create_at FROM tags';

/** Adds the two newest works of each topic. */
function withWorks(viewer: Viewer, topics: Topic[]) {
  const newest = sql<{ id: number }>(
    viewer.service.db,
    `SELECT worksId AS id FROM worksTags CROSS JOIN works AS w ON w.id = worksId
     WHERE tagId = @tagId AND isPublic = 1 ${andNotBlocked(viewer)} ORDER BY worksId DESC LIMIT 2`,
  );
  const ids = topics.map((topic) => newest.all({ tagId: topic.id, viewer: viewer.userId }).map(({ id }) => id));
  const works = showFirstPictures(viewer, ids.flat());
  return topics.map((topic, index) => ({ ...topic, works: ids[index].flatMap((id) => works.get(id) ?? []) }));
}

export const topics: Feature = {
  name: 'topics',
  endpoints: [
    on(api.topics.search, (data, call) => {
      const keywords = text(data.tags).replaceAll('#', '').trim();
      const found = sql<Topic>(
        call.service.db,
        `${columns} ${keywords && 'JOIN tagsText ON tagsText.rowid = tags.id AND tagsText MATCH @words'}
         WHERE works > 0 ORDER BY ${keywords && 'name = @keywords DESC,'} works DESC, id LIMIT @limit OFFSET @offset`,
      ).all({ keywords, words: matching(keywords), ...page(data) });
      return { topics: withWorks(call, found) };
    }),

    on(api.topics.detail, (data, call) => {
      const topic = sql<Topic>(call.service.db, `${columns} WHERE id = ? AND works > 0`);
      const found = topic.get(whole(data.topic_id));
      if (!found) throw new Refusal('没有找到该话题');
      return { topic: withWorks(call, [found])[0] };
    }),
  ],
};
