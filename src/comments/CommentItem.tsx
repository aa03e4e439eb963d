import { memo, useState } from 'react';
import { ActivityIndicator, StyleSheet, View } from 'react-native';

import type { CommentRecord } from '@/api/comments';
import { Text } from '@/kit/Text';
import { Touchable } from '@/kit/Touchable';
import { nameOf } from '@/models/nameOf';
import { useUserId } from '@/models/useRecords';
import { PlainImage } from '@/platform/PlainImage';
import { Colors } from '@/theme/Colors';
import { Theme } from '@/theme/Theme';
import { MentionText } from '@/widgets/MentionText';
import { PostDate } from '@/widgets/PostDate';
import { UserAvatar } from '@/widgets/UserAvatar';
import heartOff from '~assets/images/heart2_off.png';
import heartOn from '~assets/images/heart2_on.png';
import speech from '~assets/images/message_square.png';

import { CommentPictures } from './CommentPictures';
import type { CommentActions } from './useComments';

interface Props {
  comment: CommentRecord;
  actions: CommentActions;
}

/** A comment with its replies. A tap opens the comment's own page or, if there is none, hides the keyboard. */
export const CommentItem = memo(function CommentItem({ comment, actions }: Props) {
  const { user, reply, replyList = [] } = comment;
  return (
    <Touchable
      accessible={false}
      style={styles.row}
      onPress={() => (actions.open ? actions.open(comment) : EventEmitter.emit('hide-keyboard'))}
    >
      <UserAvatar user={user} width={30} style={styles.avatar} />
      <View style={styles.body}>
        <View style={styles.head}>
          <Text style={styles.username} numberOfLines={1}>
            {nameOf(user)}
          </Text>
          <LikeControl comment={comment} actions={actions} />
        </View>
        {(comment.content || reply) && (
          <Text selectable style={styles.content}>
            {reply && (
              <>
                <Text style={styles.replied}>回复</Text>
                {nameOf(reply.user)}：
              </>
            )}
            <MentionText text={comment.content} />
          </Text>
        )}
        <CommentPictures attachments={comment.attachments} />
        <Foot comment={comment} actions={actions} />
        {replyList.length > 0 && (
          <View style={styles.thread}>
            {replyList.map((answer) => (
              <Reply key={answer.id} comment={answer} actions={actions} />
            ))}
            {!!comment.next_reply && <MoreReplies comment={comment} actions={actions} />}
          </View>
        )}
      </View>
    </Touchable>
  );
});

function MoreReplies({ comment, actions }: Props) {
  const [isLoading, setLoading] = useState(false);
  async function load() {
    setLoading(true);
    await actions.showReplies(comment);
    setLoading(false);
  }
  if (isLoading) return <ActivityIndicator size="small" color={light} style={styles.more} />;
  return (
    <Touchable style={styles.more} onPress={() => void load()}>
      <Text style={styles.moreText}>展开更多回复</Text>
    </Touchable>
  );
}

function Reply({ comment, actions }: Props) {
  const { user, reply, content, attachments } = comment;
  return (
    <View style={styles.reply}>
      <View style={styles.replyHead}>
        <UserAvatar user={user} width={20} style={styles.replyAvatar} />
        <Text style={styles.username} numberOfLines={1}>
          {nameOf(user)}
          {reply && (
            <>
              <Text style={styles.replied}> 回复 </Text>
              {nameOf(reply.user)}
            </>
          )}
        </Text>
      </View>
      <View style={styles.replyBody}>
        {!!content && (
          <Text selectable style={styles.content}>
            <MentionText text={content} />
          </Text>
        )}
        <CommentPictures attachments={attachments} />
        <Foot comment={comment} actions={actions} hasLike />
      </View>
    </View>
  );
}

/** The date of a comment, and the buttons to reply to it, delete it and like it. */
function Foot({ comment, actions, hasLike }: Props & { hasLike?: boolean }) {
  // If a comment has its own page, replies to it can only be deleted there.
  const canRemove = actions.mayRemove(comment, useUserId()) && !(actions.open && comment.root_id);
  return (
    <View style={styles.foot}>
      <PostDate date={comment.create_at} textStyle={styles.light} />
      {actions.open ? (
        <Touchable
          aria-label={`评论 ${comment.comments ?? 0}`}
          style={styles.answer}
          onPress={() => actions.open?.(comment)}
        >
          <PlainImage source={speech} style={styles.speech} />
          {Boolean(comment.comments) && <Text style={styles.light}>{comment.comments}</Text>}
        </Touchable>
      ) : (
        <Touchable style={styles.answer} onPress={() => actions.reply(comment)}>
          <Text style={styles.light}>回复</Text>
        </Touchable>
      )}
      <View style={styles.rest} />
      {canRemove && (
        <Touchable style={styles.delete} onPress={() => actions.askToRemove(comment)}>
          <Text style={styles.light}>删除</Text>
        </Touchable>
      )}
      {hasLike && <LikeControl comment={comment} actions={actions} />}
    </View>
  );
}

function LikeControl({ comment, actions }: Props) {
  const { hasLiked = false, likes = 0 } = comment;
  return (
    <Touchable
      aria-label={`赞这条评论 ${likes}`}
      aria-selected={hasLiked}
      style={styles.like}
      hitSlop={10}
      onPress={() => void actions.like(comment)}
    >
      <PlainImage source={hasLiked ? heartOn : heartOff} style={styles.heart} />
      {likes > 0 && <Text style={styles.light}>{likes}</Text>}
    </Touchable>
  );
}

const light = '#ffffff80';

const styles = StyleSheet.create({
  row: { flexDirection: 'row', paddingHorizontal: 15, paddingTop: 14 },
  avatar: { paddingLeft: 0 },
  body: { flex: 1, marginLeft: 8 },
  head: { minHeight: 24, flexDirection: 'row', alignItems: 'center' },
  username: { flex: 1, fontSize: 13, fontWeight: 'bold', color: light },
  content: { marginTop: 3, fontSize: 15, lineHeight: 22, color: Theme.comment.contentColor },
  replied: { color: Theme.comment.replyColor },
  light: { fontSize: 12, color: light },
  foot: { minHeight: 30, flexDirection: 'row', alignItems: 'center' },
  answer: { flexDirection: 'row', alignItems: 'center', paddingHorizontal: 14, paddingVertical: 7 },
  speech: { width: 16, height: 16, marginRight: 4, opacity: 0.5 },
  rest: { flex: 1 },
  delete: { paddingHorizontal: 6, paddingVertical: 7 },
  like: { minWidth: 36, flexDirection: 'row', alignItems: 'center', justifyContent: 'flex-end', paddingVertical: 4 },
  heart: { width: 16, height: 14, marginRight: 5 },
  thread: { marginTop: 4, paddingHorizontal: 10, paddingVertical: 8, borderRadius: 8, backgroundColor: '#ffffff0a' },
  more: { height: 32, alignItems: 'flex-start', justifyContent: 'center' },
  moreText: { fontSize: 13, color: Colors.goldenYellow },
  reply: { marginBottom: 5 },
  replyHead: { flexDirection: 'row', alignItems: 'center', gap: 4 },
  replyAvatar: { paddingLeft: 0 },
  replyBody: { marginLeft: 28 },
});
