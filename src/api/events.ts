/** Topics that people are invited to, with their works and rankings. */
import { at, type Bases, type Page } from './endpoint';
import type { UserRecord } from './people';
import type { WorksRecord } from './works';

export interface TopicRecord {
  id: number;
  /** The name, which works carry between two "#" signs. */
  subject: string;
  works?: WorksRecord[];
  /** Unix seconds. */
  create_at: number;
}

/** An event: people publish works with its tags for some weeks. */
export interface TalkSubject {
  id: number;
  /** The name. */
  talk_subject: string;
  /** Where it is given, the name stands on the picture. */
  title?: string;
  small_title: string;
  /** The tags, which begin with "中华之美" for the collection of that name. */
  tops: string;
  /** 2 with a ranking of its authors. */
  is_top: number;
  /** The last day, or a time in it, as local time. */
  end_time: string;
  /** The same as a moment, in Unix seconds: it is another day elsewhere. */
  ends_at?: number;
  /** The picture above the works, and the one for screens with a notch. */
  top_img: string;
  bangs_img: string;
  /** The button that leads to taking part. */
  partake_img: string;
  explain_url: string;
  winning_url: string;
  share_url: string;
  share_describe: string;
  top_rule: string;
  works_count: number;
}

export interface EventRank {
  user: UserRecord;
  /** From 1; 0 for somebody who isn't ranked. */
  rank: number;
  scores: number;
}

/** The user's own place. */
type OwnRank = Pick<EventRank, 'rank' | 'scores'>;

export const eventsEndpoints = ({ host, eventsHost, msHost }: Bases) => ({
  topics: {
    search: at<Page & { tags: string; type?: string }, { topics?: TopicRecord[] }>(`${host}topics/search`),
    detail: at<{ topic_id: number }, { topic: TopicRecord }>(`${host}topics/detail`),
  },
  topicWorksRank: at<{ topic_id: number }, OwnRank>(`${host}events/works/likes/rank`),
  /** Without an id: of the event that is running. `rankType` is the unit of all scores. */
  topicWorksTop: at<{ topic_id?: number }, OwnRank & { list?: EventRank[]; rankType?: string }>(
    `${host}events/works/likes/top`,
  ),
  talkInfo: at<{ id: number }, { result: TalkSubject }>(`${eventsHost}talk_subject/info`),
  events: {
    quit: `${host}events/read2019/quit`,
    topics: {
      index: at<Page, { data?: TalkSubject[] }>(`${msHost}events/talk_subject/list`),
    },
  },
});
