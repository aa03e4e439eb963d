/*
 * Lets a user write to the support team and read the answers. A first message is written in a
 * form, later ones in a bar below the conversation, and both go through the same check and the
 * same submit function. Submitting posts the text, updates the paged list and thanks the user. The
 * list's state in turn decides whether the form or the conversation is shown, so a successful
 * first message switches the view without any navigation.
 */
import { useRef, useState } from 'react';
import { StyleSheet, View } from 'react-native';

import type { FeedbackRecord } from '@/api/application';
import { BasePage } from '@/kit/BasePage';
import { useNavigator } from '@/kit/screenHooks';
import { Text } from '@/kit/Text';
import { TextInput } from '@/kit/TextInput';
import { Touchable } from '@/kit/Touchable';
import { nameOf } from '@/models/nameOf';
import { alerts } from '@/platform/alerts';
import { deployment } from '@/platform/deployment';
import { visibleText } from '@/services/characters';
import { API } from '@/services/endpoints';
import type { NoParams } from '@/services/navigation/routes';
import { sendOnce } from '@/services/sendOnce';
import { toast } from '@/services/tools/feedback';
import { Colors } from '@/theme/Colors';
import { Theme } from '@/theme/Theme';
import { FormButton } from '@/widgets/form/FormButton';
import { FormLogo, FormPage } from '@/widgets/form/FormPage';
import { useSend } from '@/widgets/form/useSend';
import { useUnsentText } from '@/widgets/form/useUnsentText';
import { MessageInput } from '@/widgets/MessageInput';
import { PostDate } from '@/widgets/PostDate';
import { RefreshableView, type RefreshableViewHandle } from '@/widgets/RefreshableView';
import { usePagedList } from '@/widgets/usePagedList';
import { UserAvatar } from '@/widgets/UserAvatar';

import { contactSupport } from './support';

declare module '@/services/navigation/routes' {
  interface Routes {
    feedback: NoParams;
  }
}

/**
 * The storage key of unsent text. The form and the message bar share it, so text begun in one can be finished in the
 * other.
 */
const draftKey = 'feedback';

/**
 * Defined outside the component, so the hook receives the same function on each render.
 */
const fetchPage = async (page: number) => (await post({ url: API.getFeedbacks, data: { page } })).feedbacks;

/** The user's conversation with the support team, or a form for the first message. */
export default function Feedback() {
  const navigator = useNavigator();
  const rows = useRef<RefreshableViewHandle>(null);
  // The second argument is null for a visitor and becomes an empty string on the first render
  // after signing in.
  const { list, loader, props } = usePagedList(fetchPage, User.isLogin ? '' : null);
  // Remembers the state at mounting and deliberately ignores a later sign-in. Reading User.isLogin
  // afresh would lose the information that the form was already in use.
  const [wasVisitor] = useState(!User.isLogin);
  // The message being answered. Each tap on "reply" stores a new copy of the item, so even a
  // second tap on the same row changes the state, and submit can tell the two taps apart.
  const [replied, setReplied] = useState<FeedbackRecord>();
  const { send, isSending } = useSend();

  /** Returns whether the text can be sent. Otherwise shows the user what is missing. */
  function isReady(text: string): boolean {
    // Refuses silently while a message is under way, so a second tap can't send another one.
    if (isSending) return false;
    // The text is checked before the sign-in, so a visitor with an empty form isn't sent to the
    // sign-in page. A visitor with text is sent there, but the result is still false: nothing is
    // submitted until the user taps again.
    if (!visibleText(text)) alerts.show(' ', '请输入您的意见内容');
    else if (!User.isLogin) navigator.push('preLogin');
    else return true;
    return false;
  }

  /** Sends a message and appends it to the conversation. Resolves with true if the service has received it. */
  async function submit(text: string): Promise<boolean> {
    // Kept outside the callback because the outcome of the request matters here, not that of the
    // steps following it.
    let hasArrived = false;
    await send(
      async () => {
        const data = { feedback: visibleText(text) };
        // sendOnce receives the message without an id and supplies the id for the request. The id
        // has to reach the server unchanged, so it is added to the posted data only.
        const { feedback } = await sendOnce(data, (sendId) => post({ url: API.feedback, data: { ...data, sendId } }));
        // Set directly after the response. If loading the list fails afterwards, the message still
        // counts as received and the caller isn't told to treat it as unsent.
        hasArrived = true;
        // The edit works on the items present at that moment, so changes made during the request
        // are kept. Without a record in the response, the whole list is loaded instead.
        if (feedback) loader.edit((items) => [...items, feedback]);
        else await loader.load();
        // Clears the answered message only if it is still the one from when sending began. If the
        // user was answering A and tapped "reply" on B meanwhile, latest is B and stays.
        setReplied((latest) => (latest === replied ? undefined : latest));
        const thanks = '非常感谢，您的意见已经提交';
        // The user may have left the page during the request. A dialog would then interrupt
        // another screen, so a toast is shown.
        if (navigator.navigator?.isFocused()) alerts.show(' ', thanks);
        else toast(thanks);
      },
      // The request has already shown the error to the user.
      () => undefined,
    );
    return hasArrived;
  }

  function remove({ id }: FeedbackRecord) {
    // The row disappears only after the server has confirmed the deletion, so a failure needs no
    // undoing.
    const confirm = () =>
      post({ url: API.deleteFeedbacks, data: { feedback_id: id } }).then(
        () => loader.remove(id),
        // The request has already shown the error. The message may have been deleted nevertheless, so load the list
        // again.
        loader.readAgain,
      );
    alerts.show('删除确认', '你确信要删除该内容吗？', [{ text: '取消' }, { text: '确定', onPress: confirm }]);
  }

  async function sendMessage(text: string) {
    // Submitting is skipped if the check fails, and the result is then false, just as for a
    // message that didn't arrive.
    const hasArrived = isReady(text) && (await submit(text));
    // Runs after submit has added the message to the list, so the end includes it. The first
    // message comes from the form, which calls submit directly and doesn't scroll.
    if (hasArrived) rows.current?.scrollToEnd({ animated: true });
    return hasArrived;
  }

  // A visitor who has begun to write before signing in keeps the form while the conversation loads.
  const isFirst = list.items.length === 0 && (!list.request || wasVisitor);
  // For a user who was signed in from the start, neither form nor list appears during the first
  // load, so the form doesn't flash up before an existing conversation. Once there are items, the
  // conversation replaces the form, and deleting the last one brings the form back.
  return (
    <BasePage
      navItems={{
        title: { text: '意见反馈' },
        rightItem: { text: '在线客服' },
        onRight: () => void contactSupport(navigator),
      }}
      isLoading={isSending || list.request?.reason === 'load'}
    >
      {isFirst && <FirstFeedback isReady={isReady} onSubmit={submit} onChat={() => void contactSupport(navigator)} />}
      {list.items.length > 0 && (
        <>
          <RefreshableView
            {...props}
            ref={rows}
            style={styles.list}
            renderItem={({ item }) => (
              <FeedbackRow item={item} onReply={() => setReplied({ ...item })} onDelete={() => remove(item)} />
            )}
          />
          <MessageInput
            simpleMode
            draftKey={draftKey}
            answered={replied}
            placeholder="请输入意见反馈内容"
            sendMessage={sendMessage}
          />
        </>
      )}
    </BasePage>
  );
}

interface RowProps {
  item: FeedbackRecord;
  onReply: () => void;
  onDelete: () => void;
}

function FeedbackRow({ item, onReply, onDelete }: RowProps) {
  // Decides both the label and the action of the row's button: own messages can be deleted, those
  // of others answered.
  const isOwn = item.user_id === User.user_id;
  // Only answers written by somebody else are tinted. An own message keeps the plain background
  // even if it has a reply.
  return (
    <View style={[styles.row, !isOwn && item.reply && styles.answer]}>
      <UserAvatar user={item.user} width={38} />
      <View style={styles.text}>
        <Text style={styles.content}>
          <Text style={styles.name}>{nameOf(item.user)}</Text>
          {item.reply && <Text> 回复 {nameOf(item.reply.user)}</Text>}
          {`  ${item.content}`}
        </Text>
        <View style={styles.foot}>
          <PostDate date={item.create_at} textStyle={styles.date} />
          <Touchable hitSlop={10} onPress={isOwn ? onDelete : onReply}>
            <Text style={styles.button}>{isOwn ? '删除' : '回复'}</Text>
          </Touchable>
        </View>
      </View>
    </View>
  );
}

interface FirstProps {
  isReady: (text: string) => boolean;
  /**
   * Has to resolve with true only if the service has received the text.
   */
  onSubmit: (text: string) => Promise<boolean>;
  onChat: () => void;
}

function FirstFeedback({ isReady, onSubmit, onChat }: FirstProps) {
  // Uses the same key as the message bar, so unsent text survives the change from the form to the
  // conversation.
  const { text, sent, write, send } = useUnsentText(draftKey);
  // The button is active for any text that isn't empty, even if it has no visible characters. The
  // stricter check is made on the tap, where isReady can tell the user what is missing.
  return (
    <FormPage>
      <FormLogo />
      <TextInput
        autoFocus
        multiline
        placeholder={sent || '请输入您的宝贵意见'}
        placeholderTextColor={Colors.grey}
        value={text}
        onChangeText={write}
        style={styles.field}
      />
      <FormButton
        title="提交"
        isActive={text !== ''}
        onPress={() => isReady(text) && void send(() => onSubmit(text))}
      />
      <View style={styles.ways}>
        <Text style={styles.date}>您也可以通过以下方式和我们联系：</Text>
        <Text selectable style={styles.way}>{`Email: ${deployment.get('contactEmail')}`}</Text>
        <Text style={styles.way} onPress={onChat}>
          在线客服：Quillet小二
        </Text>
      </View>
    </FormPage>
  );
}

/**
 * The tint of answers has an alpha value as its last two digits: hexadecimal 14 is 20 of 255, or
 * about 8 percent, so the page's background shows through.
 */
const styles = StyleSheet.create({
  list: { flex: 1, backgroundColor: Theme.background },
  row: {
    flexDirection: 'row',
    paddingVertical: 12,
    paddingLeft: 8,
    paddingRight: 16,
    borderBottomWidth: 1,
    borderBottomColor: Theme.setting.borderColor,
  },
  answer: { backgroundColor: '#fed71414' },
  text: { flex: 1, marginLeft: 8 },
  content: { fontSize: 14, lineHeight: 22, color: Theme.setting.fontColor },
  name: { fontWeight: 'bold' },
  foot: { flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between', marginTop: 6 },
  date: { fontSize: 12, color: Colors.grey },
  button: { fontSize: 12, lineHeight: 20, color: Colors.goldenYellow },
  field: {
    minHeight: 100,
    marginHorizontal: 54,
    marginBottom: 30,
    paddingVertical: 8,
    fontSize: 16,
    lineHeight: 24,
    color: Theme.common.fontColor,
    borderBottomWidth: 1,
    borderBottomColor: Colors.goldenYellow,
    textAlignVertical: 'top',
  },
  ways: { marginTop: 40, alignItems: 'center' },
  way: { fontSize: 14, lineHeight: 28, color: Colors.goldenYellow },
});
