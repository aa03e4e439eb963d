import { BusyOverlay } from '@/kit/BusyOverlay';
import { useUserId } from '@/models/useRecords';
import { MessageInput } from '@/widgets/MessageInput';

import type { Comments, Sent } from './useComments';

interface Props {
  comments: Comments;
  placeholder?: string;
  /** The screen has no navigation bar. */
  navBarHidden?: boolean;
  autoFocus?: boolean;
  /** The list has what was sent. */
  onSent?: (isReply: boolean) => void;
  /** The user has turned to something else: the bar may go. What was typed stands in the next one. */
  onLeave?: () => void;
}

/** Where comments, and answers to them, are written. */
export function CommentBar({
  comments,
  placeholder = '请输入评论内容',
  navBarHidden,
  autoFocus,
  onSent,
  onLeave,
}: Props) {
  const { source, answered, forgetAnswered, sendText, sendPictures, isSendingPictures } = comments;
  const userId = useUserId();
  /** Whether it has gone out. */
  function finish(sent?: Sent): boolean {
    void sent?.shown.then(() => onSent?.(sent.isReply));
    return sent !== undefined;
  }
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
        sendMessage={async (text, mentions) => finish(await sendText(text, mentions))}
        sendImages={async (pictures) => finish(await sendPictures(pictures))}
        onKeyboardHide={() => {
          forgetAnswered();
          onLeave?.();
        }}
      />
      {isSendingPictures && <BusyOverlay text="" label="正在发送" />}
    </>
  );
}
