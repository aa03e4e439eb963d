import type { NoticeType, UnreadNotices } from '@/api/notices';
import type { IoniconName } from '@/kit/Icons';

export type NoticeFilter = 'comment' | 'like' | 'system' | 'mention' | 'followed';

interface NoticeKind {
  title: string;
  /** The name of this kind in the service's requests. */
  type: NoticeType;
  count: keyof UnreadNotices;
  icon: IoniconName;
  colour: string;
}

/** The kinds of notices, by the `filter` parameter of their list. */
export const noticeKinds: Record<NoticeFilter, NoticeKind> = {
  system: { title: '通知', type: 'system', count: 'systems', icon: 'md-notifications', colour: '#3f6f86' },
  like: { title: '点赞', type: 'works-like', count: 'likes', icon: 'md-heart', colour: '#b5483a' },
  comment: { title: '评论', type: 'works-comment', count: 'comments', icon: 'md-text', colour: '#5c8a6b' },
  followed: { title: '关注', type: 'followed', count: 'followeds', icon: 'md-person', colour: '#c08a35' },
  mention: { title: '@我', type: 'mention', count: 'mentions', icon: 'md-at', colour: '#6a5a8c' },
};
