import { BusyOverlay } from '@/kit/BusyOverlay';
import { useUserId } from '@/models/useRecords';
import { MessageInput } from '@/widgets/MessageInput';

import type { Comments, Sent } from './useComments';

interface Props {
  comments: Comments;
  placeholder?: string;
  /** Whether the screen has no navigation bar. */
  navBarHidden?: boolean;
  autoFocus?: boolean;
  /**
   * Called when a new comment is being sent, so that the parent can scroll to the place where it will appear. After the
   * response, the user may be reading something else.
   */
  onSending?: (isReply: boolean) => void;
  /** Called when a new comment has been sent and the list contains it. */
  onSent?: () => void;
  /**
   * Called when the keyboard closes, so that the parent can hide the bar. Unsent text is restored when the bar is shown
   * again.
   */
  onLeave?: () => void;
}

/** The bar with the input field for comments and replies. */
export function CommentBar({
  comments,
  placeholder = '请输入评论内容',
  navBarHidden,
  autoFocus,
  onSending,
  onSent,
  onLeave,
}: Props) {
  const { source, answered, forgetAnswered, sendText, sendPictures, isSendingPictures } = comments;
  const userId = useUserId();
  /** Returns whether the comment was sent. Also calls `onSent` once the list contains the comment. */
  function finish(sent?: Sent): boolean {
    void sent?.shown.then(onSent);
    return sent !== undefined;
  }
  const tellSending = () => onSending?.(answered !== undefined);
  return (
    <>
      <MessageInput
        key={userId}
        draftKey={source.subject}
        placeholder={placeholder}
        answered={answered}
        position="absolute"
        navBarHidden={navBarHidden}
        autoFocus={autoFocus}
        simpleMode={!source.pictures}
        enableMention={source.hasMentions}
        sendsOnEnter
        sendMessage={async (text, mentions) => finish(await sendText(text, mentions))}
        sendImages={async (pictures) => {
          tellSending();
          return finish(await sendPictures(pictures));
        }}
        onSending={tellSending}
        onKeyboardHide={() => {
          forgetAnswered();
          onLeave?.();
        }}
      />
      {isSendingPictures && <BusyOverlay text="" label="正在发送" />}
    </>
  );
}
