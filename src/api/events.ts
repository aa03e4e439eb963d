/** Topics that people are invited to, with their works and rankings. */
import { at, type Bases, type Page } from './endpoint';
import type { WorksRecord } from './works';

export interface TopicRecord {
  id: number;
  /** The name, which works carry between two "#" signs. */
  subject: string;
  works: WorksRecord[];
  /** Unix seconds. */
  create_at: number;
}

export const eventsEndpoints = ({ host, eventsHost, msHost }: Bases) => ({
  topics: {
    search: at<Page & { tags: string; type?: string }, { topics: TopicRecord[] }>(`${host}topics/search`),
    detail: at<{ topic_id: number }, { topic: TopicRecord }>(`${host}topics/detail`),
  },
  topicWorksRank: `${host}events/works/likes/rank`,
  topicWorksTop: `${host}events/works/likes/top`,
  talkInfo: `${eventsHost}talk_subject/info`,
  events: {
    quit: `${host}events/read2019/quit`,
    topics: {
      index: `${msHost}events/talk_subject/list`,
    },
  },
});
