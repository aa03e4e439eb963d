/*
 * Opens an overlay with a comment field that is lifted by the height of the keyboard.
 * `showCommentInput` checks the login and shows the box through `Siblings`. The typed text lives
 * in `useUnsentText` under a fixed key rather than in the component's state. A press on the send
 * button or the enter key goes through `submit`, which validates, then through `send` from
 * `useSend`, which runs `sendComment`. A tap on the area above the bar closes the overlay.
 */
import { useState } from 'react';
import { ActivityIndicator, StyleSheet, View } from 'react-native';

import type { WorksRecord } from '@/api/works';
import { useCloseOverlay } from '@/kit/overlayHooks';
import { Text } from '@/kit/Text';
import { TextInput } from '@/kit/TextInput';
import { Touchable } from '@/kit/Touchable';
import { useKeyboardHeight } from '@/kit/useKeyboardHeight';
import { Works } from '@/models/Works';
import { keepFocus } from '@/platform/focus';
import { keyboard } from '@/platform/keyboard';
import { system } from '@/platform/system';
import { visibleText } from '@/services/characters';
import { Navigator } from '@/services/navigation/Navigator';
import { Siblings } from '@/services/Siblings';
import { Tools } from '@/services/Tools';
import { unsentTexts } from '@/services/unsentTexts';
import { Colors } from '@/theme/Colors';
import { Screen } from '@/theme/Screen';
import { Theme } from '@/theme/Theme';
import { useSend } from '@/widgets/form/useSend';
import { useUnsentText } from '@/widgets/form/useUnsentText';

/**
 * Shared by `useUnsentText` and the lookup in `unsentTexts`. Both must use the same key, or the
 * check before closing would look at a different draft.
 */
const draftKey = 'comment';

/**
 * A text field above the keyboard, in which the user comments on a work without leaving the list.
 * `showCommentInput(works)` opens it.
 */
export function CommentInputBox({ item }: { item: WorksRecord }) {
  // An unsent comment is restored the next time the user writes one, even for a different work.
  const { text, sent, write, send: sendText } = useUnsentText(draftKey);
  const { send, isSending } = useSend();
  // Used for the height of the field in browsers only. It starts at 0, which the style raises to
  // one line of 24 points.
  const [textHeight, setTextHeight] = useState(0);
  const covered = useKeyboardHeight();
  const close = useCloseOverlay();

  // If posting fails, the await throws and the steps after it are skipped, so there is no success
  // message and the box stays open. Refreshing the work is neither awaited nor allowed to fail the
  // whole, because the comment has been posted by then.
  async function sendComment() {
    keyboard.dismiss();
    await sendText(() => new Works(item).postComment(text));
    Works.updateAndEmitWorks(item.id).catch(() => undefined);
    Tools.toast('评论已发送');
    // The user may be writing another comment by now.
    if (!unsentTexts.get(draftKey)) close();
  }
  // The first check keeps a second press from posting the comment twice. The login is checked here
  // too, as it may have ended while the box was open, and the box closes before the login page is
  // pushed. A text for which `visibleText` returns nothing leads to an alert instead of a request.
  function submit() {
    if (isSending) return;
    if (!User.isLogin) {
      close();
      new Navigator().push('preLogin');
    } else if (!visibleText(text)) {
      Tools.alert('请输入评论内容');
    } else {
      // The request shows its errors itself.
      void send(sendComment, () => undefined);
    }
  }

  // With the keyboard open, the bar sits directly on it and 10 points are enough. Without it,
  // iPhones with a notch get 30.
  const foot = covered > 0 ? 10 : footWithoutKeyboard;
  return (
    <View style={styles.layer}>
      <Touchable accessible={false} style={styles.rest} onPress={close} />
      <Touchable accessible={false} {...keepFocus} style={[styles.bar, { marginBottom: covered, paddingBottom: foot }]}>
        <View style={styles.box}>
          <TextInput
            autoFocus
            multiline
            placeholder={sent || '请输入评论内容'}
            placeholderTextColor={Theme.worksItem.fontColorLight}
            value={text}
            onChangeText={write}
            {...keyboard.sendOnEnter(submit)}
            onContentSizeChange={({ nativeEvent }) => setTextHeight(nativeEvent.contentSize.height)}
            // On phones the field grows by itself, and iOS doesn't call `onContentSizeChange` for fields with a fixed
            // height (`RCTTextInputComponentView.mm`).
            style={[styles.text, system.isBrowser && { height: Math.min(Math.max(textHeight, 24), mostHeight) }]}
          />
        </View>
        <Touchable style={styles.send} onPress={submit}>
          {isSending ? <ActivityIndicator color={Colors.grey} /> : <Text style={styles.sendText}>发送</Text>}
        </Touchable>
      </Touchable>
    </View>
  );
}

/**
 * Visitors who aren't logged in go to the login page before they can type anything.
 */
export function showCommentInput(works: WorksRecord): void {
  if (User.isLogin) Siblings.show(<CommentInputBox item={works} />);
  else new Navigator().push('preLogin');
}

const footWithoutKeyboard = Screen.isIOSNotch ? 30 : 10;
/**
 * Five lines of 24 points. In browsers, a content height of 72 is used as it is, and one of 200 is
 * cut to 120.
 */
const mostHeight = 120;

const { background, borderColor, inputBackground } = Theme.messageBox;

const styles = StyleSheet.create({
  layer: { flex: 1 },
  rest: { flex: 1 },
  bar: {
    flexDirection: 'row',
    alignItems: 'flex-end',
    padding: 10,
    borderTopWidth: StyleSheet.hairlineWidth,
    borderColor,
    backgroundColor: background,
  },
  box: {
    flex: 1,
    minHeight: 40,
    justifyContent: 'center',
    paddingHorizontal: 12,
    paddingVertical: 8,
    borderRadius: 8,
    backgroundColor: inputBackground,
  },
  text: { minHeight: 24, maxHeight: mostHeight, fontSize: 16, lineHeight: 24, color: Theme.common.fontColor },
  send: { height: 40, justifyContent: 'center', paddingLeft: 14, paddingRight: 4 },
  sendText: { fontSize: 16, color: Colors.goldenYellow },
});
