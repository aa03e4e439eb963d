import { memo, type ReactNode, useEffect, useState } from 'react';
import { StyleSheet, View } from 'react-native';

import type { WorksRecord } from '@/api/works';
import { Icons } from '@/kit/Icons';
import { useNavigator } from '@/kit/screenHooks';
import { Text } from '@/kit/Text';
import { Touchable } from '@/kit/Touchable';
import { ask } from '@/models/ask';
import { useUserId, useWorks } from '@/models/useRecords';
import { Works } from '@/models/Works';
import { avatarCopy } from '@/platform/pictureCopies';
import { RetriedImage } from '@/platform/RetriedImage';
import { API } from '@/services/endpoints';
import type { Navigator } from '@/services/navigation/Navigator';
import { openFromOutside } from '@/services/navigation/outside';
import { Colors } from '@/theme/Colors';
import { Theme } from '@/theme/Theme';
import { FollowButton } from '@/widgets/FollowButton';
import { MentionText } from '@/widgets/MentionText';
import { PostDate } from '@/widgets/PostDate';
import { SwipeDeleteRow } from '@/widgets/SwipeDeleteRow';
import { UserAvatar } from '@/widgets/UserAvatar';

import { blocksOf, wordsIn } from './html/blocks';
import { namesOf, type NoticeRow } from './rows';

interface Props {
  item: NoticeRow;
  /** Called when the service has deleted the notice. Without this callback, the row can't be deleted. */
  onDelete?: () => void;
}

/** A row with a notice. Its layout depends on the kind of notice. */
export const MessageItem = memo(function MessageItem({ item, onDelete }: Props) {
  const { id, type, relate_type, status } = item;
  const [isSeen, setSeen] = useState(false);
  const isNew = status === 'new' && !isSeen;

  function read() {
    if (!isNew) return;
    setSeen(true);
    // Live notices were already marked as read when their list was opened.
    if (!id) return;
    ask(API.messages.setStatus, { message_id: id }).then(
      () => EventEmitter.emit('on-system-notification', true),
      () => setSeen(false),
    );
  }
  const remove = () =>
    void post({ url: API.messages.delete, data: { message_id: id! } }).then(
      () => {
        onDelete!();
        EventEmitter.emit('on-system-notification', true);
      },
      // The request has already shown the error to the user.
      () => undefined,
    );

  const form = { item, isNew, read };
  let content: ReactNode = null;
  if (type === 'works-comment' || type === 'works-like') content = <WorksNotice {...form} />;
  else if (type === 'mention') content = <MentionNotice {...form} />;
  else if (type === 'system' && relate_type === 'followed') content = <FollowerNotice {...form} />;
  else if (type === 'system' && relate_type && relate_type in eventOpeners) content = <EventNotice {...form} />;
  if (!content || !onDelete) return content;
  return <SwipeDeleteRow onDelete={remove}>{content}</SwipeDeleteRow>;
});

interface FormProps {
  item: NoticeRow;
  isNew: boolean;
  read: () => void;
}

function showWork(navigator: Navigator, works: WorksRecord): void {
  const item = Works.getWorksItem(works.id, false) ?? works;
  navigator.push('fullScreenWorks', { item, works: [item], index: 0, singleMode: true });
}

/**
 * Opens a work and scrolls to a comment with its replies. Live notices don't contain the comment's id, but the latest
 * comments are at the top anyway.
 */
const showComment = (navigator: Navigator, worksId: number, { id }: { id: number }) =>
  navigator.push('worksDetail', { worksId, initial: 'comments', commentId: id || undefined });

function WorksNotice({ item, isNew, read }: FormProps) {
  const navigator = useNavigator();
  const userId = useUserId();
  const { works, mood, talkText, comment, create_at, fromUsers } = item;
  const known = useWorks(works?.id ?? 0) ?? works;
  const elsewhere = talkText ?? mood;
  const isOwn = elsewhere ? talkText?.isOwn : !known?.user || known.user.user_id === userId;
  const owned = talkText ? '评论了你写的句子' : '评论了你的作品';
  const open = () => {
    read();
    if (talkText) navigator.push('vellumoraComments', { worksId: talkText.id, commentId: comment?.id });
    else if (mood) navigator.push('moodWallDetail', { moodId: mood.id, commentId: comment?.id });
    else if (works && comment) showComment(navigator, works.id, comment);
    else if (works) showWork(navigator, works);
  };
  return (
    <Touchable style={styles.row} onPress={open}>
      <Avatars item={item} isNew={isNew} />
      <View style={styles.words}>
        <View style={styles.people}>
          <Text style={[styles.names, styles.shortened]} numberOfLines={1}>
            {namesOf(fromUsers)}
          </Text>
          {fromUsers.length > 5 && <Text style={[styles.names, styles.whole]}>等{fromUsers.length}人</Text>}
        </View>
        <Text style={styles.content} numberOfLines={2}>
          {comment ? <MentionText text={comment.content || '[图片]'} showDetail={false} /> : '为你点赞～'}
        </Text>
        <PostDate
          date={create_at}
          prefix={comment ? `${isOwn ? owned : '回复了你的评论'}  ` : ''}
          textStyle={styles.date}
        />
      </View>
      {elsewhere ? (
        <RetriedImage source={{ uri: elsewhere.picture }} style={[styles.thumb, styles.elsewhere]} />
      ) : (
        <Thumb works={works} size={62} />
      )}
    </Touchable>
  );
}

function FollowerNotice({ item, isNew, read }: FormProps) {
  const navigator = useNavigator();
  const [person] = item.fromUsers;
  if (!person) return null;
  const open = () => {
    read();
    navigator.push('userIndex', { _user: person });
  };
  return (
    <Touchable style={styles.row} onPress={open}>
      <Avatars item={item} isNew={isNew} />
      <View style={styles.words}>
        <Text style={styles.title} numberOfLines={1}>
          {person.username}
        </Text>
        <Text style={styles.line} numberOfLines={1}>
          {person.introduction}
        </Text>
        <PostDate date={item.create_at} prefix="关注了你  " textStyle={styles.date} />
      </View>
      <FollowButton
        followUser={person}
        followText="回关"
        onUse={read}
        showUnFollow
        showSendMessage
        containerStyle={[styles.button, styles.follow]}
        followedContainerStyle={styles.buttons}
        followedBoxStyle={styles.button}
        sendMessageBoxStyle={styles.button}
        textStyle={styles.buttonText}
      />
    </Touchable>
  );
}

/** Opens the target of a notice about an event, by the notice's `relate_type`. */
const eventOpeners: Record<string, (item: NoticeRow, navigator: Navigator) => void> = {
  'event-url': ({ url }) => void (url && openFromOutside('webview', { url, hideNavBar: true })),
  'event-works': ({ works_id }, navigator) => works_id && navigator.push('worksDetail', { worksId: works_id }),
  'event-text': (item, navigator) => item.content && navigator.push('messageDetail', { item }),
  'event-html': (item, navigator) => item.content && navigator.push('messageDetail', { item }),
};

function EventNotice({ item, isNew, read }: FormProps) {
  const navigator = useNavigator();
  const open = () => {
    read();
    eventOpeners[item.relate_type!](item, navigator);
  };
  return (
    <Touchable style={styles.row} onPress={open}>
      <View style={[styles.square, styles.event]}>
        <Icons.Ionicons name="md-megaphone" size={30} color={Colors.goldenYellow} />
        {isNew && <View style={styles.dot} />}
      </View>
      <View style={styles.words}>
        <Text style={styles.title} numberOfLines={1}>
          {item.subject}
        </Text>
        <Text style={styles.line} numberOfLines={1}>
          {wordsIn(blocksOf(item.content ?? ''))}
        </Text>
        <PostDate date={item.create_at} textStyle={styles.date} />
      </View>
    </Touchable>
  );
}

function MentionNotice({ item, isNew, read }: FormProps) {
  const navigator = useNavigator();
  const { works, forwardWorks, comment, relate_type, fromUsers } = item;
  const [person] = fromUsers;
  const target = forwardWorks ?? works;
  let headline: ReactNode = <MentionText text={works?.description} />;
  if (relate_type === 'works-comment')
    headline = comment ? <MentionText text={comment.content || '[图片]'} /> : '在评论里 @ 了你';
  else if (forwardWorks && !works?.description) headline = '转发作品';
  const open = () => {
    read();
    if (works && comment) showComment(navigator, works.id, comment);
    else if (target) void showWork(navigator, target);
  };
  return (
    <Touchable style={styles.block} onPress={open}>
      <View style={styles.head}>
        <UserAvatar user={person} width={40} style={styles.small} />
        <View style={styles.words}>
          <Text style={styles.title} numberOfLines={1}>
            {person?.username}
          </Text>
          <PostDate
            date={item.create_at}
            prefix={relate_type === 'works-comment' ? '在评论里 @ 了你  ' : '在作品里 @ 了你  '}
            textStyle={styles.date}
          />
        </View>
      </View>
      <Text style={styles.headline}>{headline}</Text>
      {target && (
        <View style={styles.target}>
          <Thumb works={target} size={80} />
          <View style={styles.words}>
            <Text style={styles.title} numberOfLines={1}>
              @{target.user?.username}
            </Text>
            <Text style={styles.line} numberOfLines={2}>
              <MentionText text={target.description} />
            </Text>
          </View>
        </View>
      )}
      {isNew && <View style={[styles.dot, styles.blockDot]} />}
    </Touchable>
  );
}

/** The avatar of the user who has caused the notice. If there are several, those of the first four. */
function Avatars({ item: { fromUsers }, isNew }: Pick<FormProps, 'item' | 'isNew'>) {
  return (
    <View style={styles.square}>
      {fromUsers.length < 2 ? (
        <UserAvatar user={fromUsers[0]} width={54} vIconSize={13} style={styles.single} />
      ) : (
        <View style={styles.several}>
          {fromUsers.slice(0, 4).map(({ user_id, avatar }) => (
            <RetriedImage key={user_id} source={{ uri: avatarCopy(avatar) }} style={styles.tiny} />
          ))}
        </View>
      )}
      {isNew && <View style={styles.dot} />}
    </View>
  );
}

/** A small picture of a work. Live notices only contain the work's id, so the work is loaded if necessary. */
function Thumb({ works, size }: { works?: WorksRecord; size: number }) {
  const id = works?.id ?? 0;
  const thumb = (useWorks(id) ?? works)?.thumb ?? works?.thumb;
  const isMissing = id > 0 && !thumb;
  useEffect(() => {
    if (isMissing) Works.getWorks(id, false).catch(() => undefined);
  }, [id, isMissing]);
  return (
    <RetriedImage source={thumb ? { uri: thumb } : undefined} style={[styles.thumb, { width: size, height: size }]} />
  );
}

const styles = StyleSheet.create({
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    minHeight: 88,
    paddingHorizontal: 16,
    paddingVertical: 12,
    borderBottomWidth: 1,
    borderBottomColor: Theme.common.borderColor,
    backgroundColor: Theme.background,
  },
  square: { width: 58, height: 58 },
  event: { alignItems: 'center', justifyContent: 'center', borderRadius: 12, backgroundColor: '#2b2618' },
  single: { width: 58, height: 58, paddingLeft: 0 },
  several: { width: 58, flexDirection: 'row', flexWrap: 'wrap', gap: 3 },
  tiny: { width: 27, height: 27, borderRadius: 13.5, backgroundColor: Theme.backgroundLight },
  dot: { position: 'absolute', top: -2, right: 0, width: 12, height: 12, borderRadius: 6, backgroundColor: Colors.red },
  words: { flex: 1, marginHorizontal: 12 },
  people: { flexDirection: 'row' },
  shortened: { flexShrink: 1 },
  // Only browsers shrink texts by default.
  whole: { flexShrink: 0 },
  names: { fontSize: 12, lineHeight: 18, color: '#ffffff99' },
  title: { fontSize: 15, lineHeight: 22, color: Theme.common.fontColor },
  content: { fontSize: 15, lineHeight: 21, color: Theme.common.fontColor },
  line: { fontSize: 13, lineHeight: 19, color: '#ffffff99' },
  date: { fontSize: 12, lineHeight: 19, color: '#ffffff77' },
  elsewhere: { width: 62, height: 62 },
  thumb: { borderRadius: 6, backgroundColor: Theme.backgroundLight },

  buttons: { flexDirection: 'column-reverse', gap: 6 },
  button: {
    minWidth: 76,
    height: 28,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    paddingHorizontal: 8,
    borderRadius: 14,
    borderWidth: 1,
    borderColor: '#47494e',
  },
  follow: { borderColor: Colors.goldenYellow },
  buttonText: { fontSize: 12, color: Theme.common.fontColor },

  block: { marginBottom: 10, padding: 16, backgroundColor: Theme.backgroundLight },
  head: { flexDirection: 'row', alignItems: 'center' },
  small: { width: 44, height: 44, paddingLeft: 0 },
  headline: { marginVertical: 10, fontSize: 15, lineHeight: 23, color: Theme.common.fontColor },
  target: {
    flexDirection: 'row',
    alignItems: 'center',
    padding: 10,
    borderRadius: 8,
    backgroundColor: Theme.background,
  },
  blockDot: { top: 10, right: 18 },
});
