import { useState } from 'react';
import { StyleSheet, View } from 'react-native';

import type { WorksRecord } from '@/api/works';
import { BasePage } from '@/kit/BasePage';
import { useClose, useNavigator } from '@/kit/screenHooks';
import { Text } from '@/kit/Text';
import { Touchable } from '@/kit/Touchable';
import { TypingScroll } from '@/kit/TypingScroll';
import { ask } from '@/models/ask';
import { useUserId } from '@/models/useRecords';
import { keyboard } from '@/platform/keyboard';
import { RetriedImage } from '@/platform/RetriedImage';
import { API } from '@/services/endpoints';
import { sendOnce } from '@/services/sendOnce';
import { Colors } from '@/theme/Colors';
import { Theme } from '@/theme/Theme';
import { CheckMark } from '@/widgets/form/CheckBox';
import { useSend } from '@/widgets/form/useSend';
import { MentionInput, type WrittenText } from '@/widgets/MentionInput';
import { MentionText } from '@/widgets/MentionText';

import { useMentions } from './useMentions';

interface Props {
  item: WorksRecord;
}

declare module '@/services/navigation/routes' {
  interface Routes {
    worksForward: Props;
  }
}

/** The form to repost a work to the user's followers, with a text by the user. */
export default function WorksForward({ item }: Props) {
  // The key resets the form if another user signs in while the screen is open.
  return <Repost key={useUserId()} item={item} />;
}

function Repost({ item }: Props) {
  const navigator = useNavigator();
  const close = useClose();
  const { textField, mention } = useMentions();
  const [written, setWritten] = useState<Partial<WrittenText>>({});
  const [sent, setSent] = useState<string>();
  const [isComment, setComment] = useState(false);
  const { send, isSending } = useSend();
  const draftKey = `forward ${item.id}`;

  function take(changed: WrittenText) {
    setWritten(changed);
    if (changed.text) setSent(undefined);
  }

  function forward() {
    keyboard.dismiss();
    if (!User.isLogin) return navigator.push('preLogin');
    return send(async () => {
      const { text: content, mentions = [], displayText } = written;
      setSent(displayText);
      const data = { works_id: item.id, content, comment: isComment, mentions };
      // A request with the same text is the same repost, even if the user changes the option to comment before another
      // attempt.
      await textField.current!.send(() =>
        sendOnce({ draftKey, content }, (sendId) => ask(API.works.forward, { ...data, sendId })),
      );
      EventEmitter.emit('publish-works');
      if (navigator.navigator?.isFocused()) navigator.push('IndexUserHome');
      else close();
    });
  }

  return (
    <BasePage navItems={{ title: { text: '' }, rightItem: { text: '转发' }, onRight: forward }} isLoading={isSending}>
      <TypingScroll style={styles.page} pointerEvents={isSending ? 'none' : 'auto'}>
        <MentionInput
          ref={textField}
          draftKey={draftKey}
          placeholder={sent || '写点什么'}
          textStyle={styles.text}
          style={styles.field}
          onChange={take}
          onMentionTrigger={mention}
        />
        <View style={styles.works}>
          <RetriedImage source={{ uri: item.images?.[0]?.mediumThumb }} style={styles.picture} />
          <View style={styles.words}>
            <Text numberOfLines={1} style={styles.author}>{`@${item.user?.username ?? ''}`}</Text>
            {item.description !== '' && (
              <Text numberOfLines={2} style={styles.description}>
                <MentionText text={item.description} showDetail={false} />
              </Text>
            )}
          </View>
        </View>
        <Touchable
          role="checkbox"
          aria-checked={isComment}
          aria-label="同时评论"
          style={styles.comment}
          onPress={() => setComment(!isComment)}
        >
          <CheckMark size={18} checked={isComment} activeColor="#191A1D" activeBackgroundColor={Colors.goldenYellow} />
          <Text style={styles.commentText}>同时评论</Text>
        </Touchable>
      </TypingScroll>
    </BasePage>
  );
}

const styles = StyleSheet.create({
  page: { flex: 1, padding: 24, backgroundColor: Theme.background },
  field: { minHeight: 90, maxHeight: 200, marginBottom: 30, backgroundColor: Theme.background },
  text: { fontSize: 18, lineHeight: 24, color: Theme.common.fontColor },
  works: { flexDirection: 'row', backgroundColor: Theme.backgroundLight },
  picture: { width: 104, height: 104 },
  words: { flex: 1, padding: 12 },
  author: { fontSize: 17, color: Theme.common.fontColor },
  description: { marginTop: 8, fontSize: 16, lineHeight: 22, color: Colors.grey },
  comment: {
    flexDirection: 'row',
    alignItems: 'center',
    alignSelf: 'flex-start',
    gap: 8,
    marginTop: 16,
    paddingVertical: 8,
  },
  commentText: { fontSize: 14, color: Colors.grey },
});
