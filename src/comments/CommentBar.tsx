import { useEffect } from 'react';

import { WorkingOverlay } from '@/kit/WorkingOverlay';
import type { CommentRecord } from '@/api/comments';
import { useUserId } from '@/models/useRecords';
import { MessageInput } from '@/widgets/MessageInput';

import type { Comments } from './useComments';

interface Props {
  comments: Comments;
  placeholder?: string;
  /** The screen has no navigation bar. */
  navBarHidden?: boolean;
  autoFocus?: boolean;
  onSent?: (comment: CommentRecord) => void;
  /** The user has turned to something else: the bar may go. What was typed stands in the next one. */
  onLeave?: () => void;
}

/** Where comments, and answers to them, are written. */
export function CommentBar({ comments, placeholder = '请输入评论内容', navBarHidden, autoFocus, onSent, onLeave }: Props) {
  const { source, answered, forgetAnswered, sendText, sendPictures, isSendingPictures } = comments;
  const userId = useUserId();
  useEffect(() => {
    EventEmitter.emit('set-place-holder', answered ? `回复${answered.comment.user.username}` : '');
  }, [answered]);

  return (
    <>
      <MessageInput
        key={userId}
        draftKey={`${userId} ${source.subject}`}
        placeholder={placeholder}
        position="absolute"
        navBarHidden={navBarHidden}
        autoFocus={autoFocus}
        simpleMode={!source.pictures}
        enableMention={source.hasMentions}
        showLoading
        sendMessage={async (text, onSuccess, mentions) => {
          const sent = await sendText(text, mentions);
          if (sent) {
            onSuccess();
            EventEmitter.emit('hide-keyboard');
            onSent?.(sent);
          }
          EventEmitter.emit('hide-loading');
        }}
        sendImages={async (pictures) => {
          const sent = await sendPictures(pictures);
          if (!sent) return;
          EventEmitter.emit('hide-keyboard');
          onSent?.(sent);
        }}
        onKeyboardHide={() => {
          forgetAnswered();
          onLeave?.();
        }}
      />
      {isSendingPictures && <WorkingOverlay text="" label="正在发送" />}
    </>
  );
}
