/** Endpoints for the mood wall. */
import type { PlainComment, Written } from './comments';
import { at, type Bases, type Page } from './endpoint';

/** The names of the moods by `current_mood`, which starts at 1. */
export const moodNames = ['开心', '感动', '心动', '难过', '疲惫', '生气', '想念', '平静'];

/** A mood on the wall. Only the author of an anonymous mood can see who wrote it. */
export interface MoodRecord {
  id: number;
  /** The author's id. Others receive 0 for an anonymous mood, and neither name nor avatar. */
  uid: number;
  user_name: string;
  avatar?: string;
  is_anonymous: boolean;
  content: string;
  /** The type of mood, 1 to 8. */
  current_mood: number;
  /** The style of the speech bubble, 1 to 10. */
  bubble: number;
  likes: number;
  is_like: boolean;
  comments: number;
  /** The number of unread comments; only the author receives it. */
  not_read_comments_count: number;
  /** The local time at which the mood was written, such as "2026-03-05 21:40:00". */
  created_at: string;
  city?: string;
  area?: string;
  address?: string;
}

/** A user who likes a mood (同感). */
export interface MoodLiker {
  id: number;
  uid: number;
  user_name: string;
  avatar: string;
}

/** A like that the user has received or given, with its mood. */
export interface MoodLikeRecord {
  /** The id of the like. */
  id?: number;
  /** The id of the mood. */
  mid: number;
  /** The id of the user whose avatar and name are shown: the person who liked, or the author of the mood. */
  cover_uid: number;
  user_name: string;
  avatar: string;
  is_anonymous: boolean;
  current_mood: number;
  content: string;
  likes: number;
  created_at: string;
}

/** A comment on a mood. The author of an anonymous mood also comments on it anonymously. */
export interface MoodCommentRecord extends PlainComment {
  /** The id of the comment's author, the same as `user_id`. */
  uid: number;
}

export interface MoodStatistics {
  mood_count: number;
  participants: number;
  not_read_likes_count: number;
  not_read_comments_count: number;
  /** The number of moods that the user hasn't seen yet. */
  not_read_count: number;
  /** The number of moods of each type. Only returned if the mode of the request is "full". */
  current_mood_statistics?: MoodShare[];
}

export interface MoodShare {
  current_mood: number;
  /** The name of this type of mood. */
  current_mood_text: string;
  count: number;
}

interface MoodPlace {
  longitude: number;
  latitude: number;
  country: string;
  province: string;
  city: string;
  area: string;
  address: string;
}

export interface NewMood extends Partial<MoodPlace> {
  content: string;
  is_anonymous: boolean;
  bubble: number;
  current_mood: number;
  /** Created by `sendOnce`. If a mood with the same id arrives again, the service doesn't add another one. */
  sendId: string;
}

export interface NewMoodComment {
  /** The id of the mood to comment on. */
  m_id: number;
  content: string;
  /** The id of the comment that this one replies to, or 0. */
  comment_id: number;
  attachments?: { uri: string; width: number; height: number; type: 'image' }[];
  sendId: string;
}

interface Like {
  id: number;
  /** 1 adds a like to the mood, 2 removes it. */
  type: 1 | 2;
}

/** These endpoints return their data in `result`. */
interface Result<Data> {
  result: Data;
}

export const moodsEndpoints = ({ eventsHost }: Bases) => ({
  moodWall: {
    list: at<Page & { mode: 'latest' | 'random' }, Result<MoodRecord[] | undefined>>(`${eventsHost}mood_wall/list`),
    statistics: at<{ mode?: 'full' }, Result<MoodStatistics>>(`${eventsHost}mood_wall/statistics`),
    publish: at<NewMood, object>(`${eventsHost}mood_wall/add_mood`),
    likes: at<Like, Result<{ likes: number }>>(`${eventsHost}mood_wall/likes`),
    myList: at<Page, Result<MoodRecord[] | undefined>>(`${eventsHost}mood_wall/my_list`),
    delete: at<{ id: number }, object>(`${eventsHost}mood_wall/del`),
    info: at<{ id: number }, Result<MoodRecord & { like?: MoodLiker[] }>>(`${eventsHost}mood_wall/info`),
    detail: at<{ id: number }, Result<MoodRecord & { like?: MoodLiker[] }>>(`${eventsHost}mood_wall/info`),
    myLiked: at<Page, Result<MoodLikeRecord[] | undefined>>(`${eventsHost}mood_wall/my_like_list`),
    myLikes: at<Page, Result<MoodLikeRecord[] | undefined>>(`${eventsHost}mood_wall/my_give_like_list`),
    /** Returns the comments on a mood. `first` is the id of the comment whose thread comes first in the list. */
    commentList: at<{ id: number; first?: number } & Page, Result<{ comment?: MoodCommentRecord[] } | undefined>>(
      `${eventsHost}mood_wall/comment_list`,
    ),
    postComment: at<NewMoodComment, Written>(`${eventsHost}mood_wall/add_comment`),
    deleteComment: at<{ comment_id: number }, object>(`${eventsHost}mood_wall/del_comment`),
    commentLikes: at<{ m_id: number; comment_id: number; type: 1 | 2 }, Result<{ likes: number }>>(
      `${eventsHost}mood_wall/comment_likes`,
    ),
  },
});
