import { CommentItem } from './CommentItem';
import { RemarkList, type RemarkListProps } from './RemarkList';
import type { Comments } from './useComments';

/** A list of comments, newest first. */
export function CommentList({ comments, ...place }: RemarkListProps & { comments: Comments }) {
  const { source, list, loader, actions } = comments;
  return (
    <RemarkList
      {...place}
      list={list}
      loader={loader}
      emptyText={source.emptyText ?? '目前没有评论'}
      renderItem={(comment) => <CommentItem comment={comment} actions={actions} />}
    />
  );
}
