/** Topics: the tags that works carry. */
import { type Feature, on, Refusal, type Viewer } from '../../contracts';
import { sql } from '../../database';
import { api } from '../../endpoints';
import { page, text, whole } from '../../input';
import { showWorks } from './records';

interface Topic {
  id: number;
  subject: string;
  create_at: number;
}

/** Topics without a public work stay unseen: a tag of private works alone would tell of them. */
const columns = `
  SELECT tags.id, tags.name AS subject, tags.createdAt AS create_at FROM tags
  JOIN worksTags ON tagId = tags.id JOIN works ON works.id = worksId AND isPublic = 1`;

function withWorks(viewer: Viewer, topic: Topic) {
  const newest = sql<{ id: number }>(
    viewer.service.db,
    `SELECT works.id FROM worksTags JOIN works ON works.id = worksId
     WHERE tagId = ? AND isPublic = 1 ORDER BY works.createdAt DESC LIMIT 2`,
  );
  return {
    ...topic,
    works: showWorks(
      viewer,
      newest.all(topic.id).map(({ id }) => id),
    ),
  };
}

export const topics: Feature = {
  name: 'topics',
  endpoints: [
    on(api.topics.search, (data, call) => {
      const keywords = text(data.tags).replaceAll('#', '').trim().toLowerCase();
      const found = sql<Topic>(
        call.service.db,
        `${columns} WHERE instr(lower(tags.name), @keywords) > 0
         GROUP BY tags.id ORDER BY tags.name = @keywords DESC, COUNT(*) DESC LIMIT @limit OFFSET @offset`,
      ).all({ keywords, ...page(data) });
      return { topics: found.map((topic) => withWorks(call, topic)) };
    }),

    on(api.topics.detail, (data, call) => {
      const topic = sql<Topic>(call.service.db, `${columns} WHERE tags.id = ? GROUP BY tags.id`);
      const found = topic.get(whole(data.topic_id));
      if (!found) throw new Refusal('没有找到该话题');
      return { topic: withWorks(call, found) };
    }),
  ],
};
