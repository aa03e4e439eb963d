import type { TopicRecord } from '@/api/events';
import { API } from '@/services/endpoints';
import { Tools } from '@/services/Tools';

import { ask } from './ask';
import { modelOf } from './Model';
import { Works } from './Works';

export class Topic extends modelOf<TopicRecord>() {
  getPostDate() {
    return Tools.getPostDate(this.create_at);
  }

  updateViews() {
    return ask(API.works.updateViews, { works_id: this.id });
  }

  static async getTopicsList({ page, filter }: { page: number; filter?: string }) {
    const url = filter === 'follows' ? API.followWorks : API.works.works;
    const { works, events, promotion } = await ask(url, { page, filter });
    return { works: Works.listOf(works), events, promotion };
  }

  /** `type` says whether `tags` contains typed keywords or a selected tag. */
  static async search(data: { tags: string; type: 'keywords' | 'tags'; page: number }) {
    const { topics = [] } = await ask(API.topics.search, data);
    return { topics: topics.map((record: TopicRecord) => new Topic(record)) as Topic[] };
  }

  static async getTopic(topicId: number, alertOnError = true): Promise<Topic> {
    const { topic } = await post({ url: API.topics.detail, data: { topic_id: topicId }, alertOnError });
    if (!topic) throw new Error('没有找到该话题');
    return new Topic(topic);
  }

  static getCategory = () => ask(API.works.category);
}
