import { NavigationContext } from '@react-navigation/native';
import { createRef } from 'react';

import type { UserRecord } from '@/api/people';
import { Base, type SceneProps } from '@/kit/Base';
import type { MentionRecord } from '@/models/mentionMarkup';
import { nameOf } from '@/models/nameOf';
import type { PictureReference } from '@/models/pickedPictures';
import { backKey } from '@/platform/backKey';
import type { Unsubscribe } from '@/platform/contracts';
import { isOnButton } from '@/platform/focus';
import { keyboard } from '@/platform/keyboard';
import { Siblings } from '@/services/Siblings';
import { Tools } from '@/services/Tools';
import { Screen } from '@/theme/Screen';
import { Theme } from '@/theme/Theme';

import { openAlbum, systemPicture } from './choosePictures';
import { forgetDraft, MentionInput, type WrittenText } from './MentionInput';
import { AttachmentPanel } from './messageInput/AttachmentPanel';
import { AddButton, EmojiButton, SendButton } from './messageInput/BarButtons';
import { BarFrame } from './messageInput/BarFrame';
import { barHeight, HIGHEST_TEXT, PANEL_HEIGHT } from './messageInput/barLayout';
import { charFromEmojiObject, type EmojiEntry, EmojiPanel } from './messageInput/EmojiPanel';
import { HideNotice } from './messageInput/HideNotice';

interface Props {
  /** Sends the text, in which mentions stand as markup, and answers whether it has gone out. If not, it stays to be sent again. */
  sendMessage: (text: string, mentions?: MentionRecord[]) => boolean | Promise<boolean>;
  sendImages?: (images: PictureReference[]) => boolean | Promise<boolean>;
  /** What is being answered. The bar names its author, and takes the focus whenever this is another record. */
  answered?: { user?: Pick<UserRecord, 'username'> };
  /** An open panel stays for the next text. */
  keepsPanel?: boolean;
  /**
   * The user is done with the bar: it may go, and whom the text answered may be forgotten. Not called while
   * something typed is still to be sent, or while a person or pictures are being chosen.
   */
  onKeyboardHide?: () => void;
  /** Told how much of the screen's foot the keyboard or a panel covers. */
  setKeyboardHeight?: (height: number) => void;
  /** Told the height of the bar itself. */
  setTextInputHeight?: (height: number) => void;
  placeholder?: string;
  /** What was typed and not sent comes back with the next bar of this name. */
  draftKey?: string;
  /** "absolute": the bar lies over the foot of the screen's body. */
  position?: 'absolute';
  /** With `position`: the screen has no navigation bar. */
  navBarHidden?: boolean;
  /** Typing "@" opens the choice of a person to mention. */
  enableMention?: boolean;
  /** Words only: no emoji and no pictures. */
  simpleMode?: boolean;
  /** Takes the focus as soon as the screen has come to rest. */
  autoFocus?: boolean;
}

type Panel = 'emoji' | 'attachments';

interface State {
  txtContent: string;
  /** The open panel. */
  showType?: Panel;
  /** What the keyboard or a panel covers. */
  keyboardHeight: number;
  textContentHeight: number;
  /** The keyboard was put down for a text that is on its way. */
  isPosting: boolean;
}

/** Time in which the screen of a choice slides away. */
const RETURN = 300;

/**
 * The bar at the foot of comments and chats. It follows the keyboard, and emoji and attachments take the
 * keyboard's place, until the event "hide-keyboard" says that something else on the screen was touched.
 */
export class MessageInput extends Base<Props, State> {
  static override contextType = NavigationContext;

  private editor = createRef<MentionInput>();
  private written: WrittenText = { displayText: '', text: '', mentions: [] };
  /** The open panel, also before it is drawn. */
  private showType?: Panel;
  /** How much the phone's keyboard covers; 0 until it has been seen. */
  private storedHeight = 0;
  private isMentioning = false;
  /** What has been sent, while it stands in the field for another moment. */
  private sent?: string;
  private hideNotice = new HideNotice(() => this.props.onKeyboardHide?.());
  private subscriptions: Unsubscribe[] = [];
  private releaseBackKey?: Unsubscribe;

  constructor(props: Props & SceneProps) {
    super(props, { txtContent: '', keyboardHeight: 0, textContentHeight: 0, isPosting: false });
  }

  override componentDidMount() {
    super.componentDidMount();
    this.subscriptions = [keyboard.onChange(this.onKeyboardChange)];
    const screen = this.screen;
    if (screen) this.subscriptions.push(screen.addListener('focus', this.onReturn));
    EventEmitter.addListener('hide-keyboard', this.onHideEvent);
    if (this.props.answered) this.focus();
    // Somebody quicker may have opened a panel by then.
    if (this.props.autoFocus) this.setTimeout(() => this.showType || this.focus(), 500);
  }

  override componentDidUpdate({ answered }: Props) {
    if (this.props.answered && this.props.answered !== answered) this.focus();
  }

  override componentWillUnmount() {
    super.componentWillUnmount();
    for (const unsubscribe of this.subscriptions) unsubscribe();
    this.releaseBackKey?.();
    EventEmitter.removeListener('hide-keyboard', this.onHideEvent);
  }

  private get screen() {
    return this.context as React.ContextType<typeof NavigationContext>;
  }

  /** On the screen that the user sees. An overlay stands outside the navigation. */
  private get isInFront() {
    return this.screen?.isFocused() ?? true;
  }

  // ---------------------------------------------------------------- keyboard and panels

  private focus = () => this.editor.current?.focus();

  private setKeyboardHeight(keyboardHeight: number) {
    this.setState({ keyboardHeight });
    this.props.setKeyboardHeight?.(keyboardHeight);
  }

  private onKeyboardChange = (top: number | null) => {
    const covered = top === null ? 0 : Math.max(0, Screen.height - top - (Screen.isIOSNotch ? 15 : 0));
    // The keyboard makes room for a panel, or comes late and shows how high the panel should be.
    if (this.showType && (this.storedHeight || !covered)) return;
    if (covered) this.storedHeight = covered;
    this.setKeyboardHeight(this.isInFront ? covered : 0);
    if (!this.isInFront) return;
    if (top === null) this.hideNotice.keyboardDown();
    else this.hideNotice.keyboardUp();
    this.showPosting();
  };

  private setPanel(showType?: Panel) {
    this.releaseBackKey?.();
    this.releaseBackKey = showType && backKey.addListener(this.onBackKey);
    this.showType = showType;
    this.setState({ showType });
  }

  private onBackKey = () => {
    const isSeen = this.isInFront && !Siblings.hasSiblings();
    if (isSeen) this.onHideKeyboard();
    return isSeen;
  };

  private openPanel(panel: Panel) {
    this.setPanel(panel);
    keyboard.dismiss();
    this.setKeyboardHeight(this.storedHeight || PANEL_HEIGHT);
  }

  showEmoji = () => this.openPanel('emoji');

  showAttachments = () => this.openPanel('attachments');

  showKeyboard = () => {
    this.setPanel();
    this.focus();
  };

  private onInputFocus = () => {
    this.isMentioning = false;
    this.setPanel();
    if (User.isLogin) return;
    keyboard.dismiss();
    this.setKeyboardHeight(0);
    this.navigator.push('preLogin');
  };

  /** Closes an open panel; the keyboard is its screen's own business. */
  onHideKeyboard = (notify = true) => {
    if (this.showType) {
      keyboard.dismiss();
      this.setPanel();
      this.setKeyboardHeight(0);
      if (notify) this.hideNotice.keyboardDown();
    } else if (notify) {
      this.hideNotice.turnAway();
    }
  };

  private onHideEvent = () => {
    if (this.isInFront) this.onHideKeyboard();
  };

  // ---------------------------------------------------------------- writing and sending

  private onChangeText = (written: WrittenText) => {
    this.written = written;
    this.setState({ txtContent: written.text });
  };

  private onTextHeight = (height: number) => {
    const textContentHeight = Math.min(height, HIGHEST_TEXT);
    if (textContentHeight === this.state.textContentHeight) return;
    this.setState({ textContentHeight });
    this.props.setTextInputHeight?.(barHeight(textContentHeight));
  };

  insertEmoji = (entry: EmojiEntry) => this.editor.current?.insertString(charFromEmojiObject(entry));

  deleteText = () => this.editor.current?.deleteString();

  sendMessage = async () => {
    const { displayText, text, mentions } = this.written;
    if (displayText === this.sent) return;
    const { sendMessage, enableMention, draftKey } = this.props;
    // The button goes with the text: who came to it by the tab key goes on in the field.
    const cameByKeys = isOnButton();
    this.hideNotice.startPost();
    if (await sendMessage(text, enableMention ? mentions : undefined)) {
      // At once: the bar may go before its field is cleared.
      if (draftKey) forgetDraft(draftKey);
      this.clearSent(displayText);
      this.hideNotice.succeed();
      this.finish();
    } else {
      this.hideNotice.endPost();
    }
    if (cameByKeys) this.focus();
    this.showPosting();
  };

  private clearSent(sent: string) {
    this.sent = sent;
    this.setTimeout(() => {
      if (this.sent === sent) this.sent = undefined;
      this.editor.current?.clearSent(sent);
    }, 100);
  }

  private finish() {
    if (!this.props.keepsPanel) this.onHideKeyboard();
  }

  private showPosting() {
    this.setState({ isPosting: this.hideNotice.awaitsPost });
  }

  // ---------------------------------------------------------------- choosing a person or pictures

  private onMentionTrigger = () => {
    this.isMentioning = true;
    this.hideNotice.owe();
    keyboard.dismiss();
    this.navigator.push('selectAtUsers', { onUserSelected: this.onUserSelected });
  };

  private onUserSelected = (user: MentionRecord) => {
    this.setTimeout(() => {
      this.focus();
      this.editor.current?.onSuggestionTap(user);
    }, RETURN);
  };

  /** Who chose nobody goes on writing behind the "@". */
  private onReturn = () => {
    if (this.isMentioning) this.setTimeout(this.focus, RETURN);
  };

  private leaveForPictures() {
    this.hideNotice.owe();
    this.onHideKeyboard(false);
  }

  showImagePicker = () => {
    this.leaveForPictures();
    openAlbum(this.navigator, { allowMax: 9, from: 'chat', _parent: this });
  };

  showCamera = async () => {
    this.leaveForPictures();
    // Development builds run on machines without a camera.
    const photo = await systemPicture(Tools.isDebug() ? 'library' : 'camera');
    if (photo) this.onImagesSelected([photo]);
  };

  /** Also called by the album. What was chosen goes out even if the bar has gone meanwhile. */
  onImagesSelected = (images: PictureReference[]) => {
    setTimeout(async () => (await this.props.sendImages?.(images)) && this.finish(), 100);
  };

  // ---------------------------------------------------------------- drawing

  private renderButtons() {
    const { simpleMode } = this.props;
    const { txtContent, showType, isPosting } = this.state;
    const sendButton = (
      <SendButton isPosting={isPosting} isPlain={simpleMode} onPress={() => void this.sendMessage()} />
    );
    if (simpleMode) return sendButton;
    return (
      <>
        <EmojiButton isOpen={showType === 'emoji'} onOpen={this.showEmoji} onKeyboard={this.showKeyboard} />
        {txtContent ? sendButton : <AddButton onPress={this.showAttachments} />}
      </>
    );
  }

  private renderPanel() {
    const height = this.storedHeight || PANEL_HEIGHT;
    switch (this.state.showType) {
      case 'emoji':
        return <EmojiPanel key={height} height={height} onPick={this.insertEmoji} onDelete={this.deleteText} />;
      case 'attachments':
        return <AttachmentPanel onAlbum={this.showImagePicker} onCamera={this.showCamera} />;
    }
  }

  /** Without the frame of a screen: the bar's place counts from the body that it stands in. */
  override render() {
    const { answered, placeholder = '发送消息', draftKey, position, navBarHidden, enableMention } = this.props;
    const { keyboardHeight, textContentHeight } = this.state;
    return (
      <BarFrame
        isOver={position === 'absolute'}
        navBarHidden={navBarHidden}
        textHeight={textContentHeight}
        offset={keyboardHeight}
        buttons={this.renderButtons()}
        panel={this.renderPanel()}
      >
        <MentionInput
          ref={this.editor}
          draftKey={draftKey}
          placeholder={answered ? `回复${nameOf(answered.user)}` : placeholder}
          textStyle={textStyle}
          style={fieldStyle}
          onChange={this.onChangeText}
          onMentionTrigger={enableMention ? this.onMentionTrigger : undefined}
          onTextHeight={this.onTextHeight}
          onFocus={this.onInputFocus}
        />
      </BarFrame>
    );
  }
}

// Of a fixed height, iPhones wouldn't tell that the text has grown.
const fieldStyle = { minHeight: 20, maxHeight: HIGHEST_TEXT };
const textStyle = { fontSize: 16, lineHeight: 20, color: Theme.common.fontColor };
