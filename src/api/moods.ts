/** The mood wall. */
import type { PlainComment, Written } from './comments';
import { at, type Bases, type Page } from './endpoint';

/** Of the kinds of moods, which count from 1. */
export const moodNames = ['开心', '感动', '心动', '难过', '疲惫', '生气', '想念', '平静'];

/** A mood on the wall. Of an anonymous one only its author learns who wrote it. */
export interface MoodRecord {
  id: number;
  /** The author; 0 for others when it is anonymous, and then there are neither name nor picture. */
  uid: number;
  user_name: string;
  avatar: string;
  is_anonymous: boolean;
  content: string;
  /** The kind of mood, 1 to 8. */
  current_mood: number;
  /** The speech bubble, 1 to 10. */
  bubble: number;
  likes: number;
  is_like: boolean;
  comments: number;
  /** For the author: comments not yet seen. */
  not_read_comments_count: number;
  /** Such as "2026-03-05 21:40:00", the local time. */
  created_at: string;
  city: string;
  area: string;
  address: string;
}

/** Somebody who feels the same. */
export interface MoodLiker {
  id: number;
  uid: number;
  user_name: string;
  avatar: string;
}

/** A like that the user's moods got, or that the user gave, with the mood that it belongs to. */
export interface MoodLikeRecord {
  /** Of the like. */
  id?: number;
  /** The mood. */
  mid: number;
  /** Whose page the picture and the name open: the one who likes, or the author. */
  cover_uid: number;
  user_name: string;
  avatar: string;
  is_anonymous: boolean;
  current_mood: number;
  content: string;
  likes: number;
  created_at: string;
}

/** By the author of an anonymous mood, below that mood, it is anonymous, too. */
export interface MoodCommentRecord extends PlainComment {
  /** The author once more. */
  uid: number;
}

export interface MoodStatistics {
  mood_count: number;
  participants: number;
  not_read_likes_count: number;
  not_read_comments_count: number;
  /** Whether there is anything on the wall that the user hasn't seen. */
  not_read_count: number;
  /** By kind, when "full" was asked for. */
  current_mood_statistics?: MoodShare[];
}

export interface MoodShare {
  current_mood: number;
  /** The kind's name. */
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
  /** Made by the app (`sendOnce`): a mood that comes again with the same one is there already. */
  sendId: string;
}

export interface NewMoodComment {
  /** The mood. */
  m_id: number;
  content: string;
  /** The comment answered, or 0. */
  comment_id: number;
  attachments?: { uri: string; width: number; height: number; type: 'image' }[];
  sendId: string;
}

interface Like {
  id: number;
  /** 1 adds it, 2 takes it back. */
  type: 1 | 2;
}

/** What these endpoints answer stands in `result`. */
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
    commentList: at<{ id: number } & Page, Result<{ comment?: MoodCommentRecord[] } | undefined>>(
      `${eventsHost}mood_wall/comment_list`,
    ),
    postComment: at<NewMoodComment, Written>(`${eventsHost}mood_wall/add_comment`),
    deleteComment: at<{ comment_id: number }, object>(`${eventsHost}mood_wall/del_comment`),
    commentLikes: at<{ m_id: number; comment_id: number; type: 1 | 2 }, Result<{ likes: number }>>(
      `${eventsHost}mood_wall/comment_likes`,
    ),
  },
});
