/** Endpoints for events, which invite users to publish works on a topic, and for their rankings. */
import { at, type Bases, type Page } from './endpoint';
import type { UserRecord } from './people';
import type { WorksRecord } from './works';

export interface TopicRecord {
  id: number;
  /** The name of the topic. Works contain it between two "#" signs. */
  subject: string;
  works?: WorksRecord[];
  /** The time at which the topic was created, in Unix seconds. */
  create_at: number;
}

/** An event: people publish works with its tags for some weeks. */
export interface TalkSubject {
  id: number;
  /** The name of the event. */
  talk_subject: string;
  /** If the title is set, it is rendered over the event's picture. */
  title?: string;
  small_title: string;
  /** The tags of the event. They start with "中华之美" for the collection of that name. */
  tops: string;
  /** 2 if the event has a ranking of its authors. */
  is_top: number;
  /** The last day of the event, or a time on that day, in Chinese local time. */
  end_time: string;
  /**
   * The end of the event in Unix seconds. `end_time` has no time zone, so it would be another moment in other time
   * zones.
   */
  ends_at?: number;
  /** The header pictures, the second one for screens with a notch. */
  top_img: string;
  bangs_img: string;
  /** The picture on the button for taking part. */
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
  /** The position in the ranking from 1, or 0 for users who aren't ranked. */
  rank: number;
  scores: number;
}

/** The signed-in user's own position in a ranking. */
type OwnRank = Pick<EventRank, 'rank' | 'scores'>;

export const eventsEndpoints = ({ host, eventsHost, msHost }: Bases) => ({
  topics: {
    search: at<Page & { tags: string; type?: string }, { topics?: TopicRecord[] }>(`${host}topics/search`),
    detail: at<{ topic_id: number }, { topic: TopicRecord }>(`${host}topics/detail`),
  },
  topicWorksRank: at<{ topic_id: number }, OwnRank>(`${host}events/works/likes/rank`),
  /**
   * Returns the ranking of an event's authors, by default that of the current event. `rankType` is the unit of all
   * scores.
   */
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
