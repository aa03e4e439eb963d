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
import { navigationHandle } from '@/services/navigation/NavigationHandle';
import { Siblings } from '@/services/Siblings';
import { Tools } from '@/services/Tools';
import { Screen } from '@/theme/Screen';
import { Theme } from '@/theme/Theme';

import { openAlbum, systemPicture } from './choosePictures';
import { MentionInput, type WrittenText } from './MentionInput';
import { AttachmentPanel } from './messageInput/AttachmentPanel';
import { AddButton, EmojiButton, SendButton } from './messageInput/BarButtons';
import { BarFrame } from './messageInput/BarFrame';
import { barHeight, HIGHEST_TEXT, PANEL_HEIGHT } from './messageInput/barLayout';
import { charFromEmojiObject, type EmojiEntry, EmojiPanel } from './messageInput/EmojiPanel';
import { HideNotice } from './messageInput/HideNotice';

interface Props {
  /**
   * Sends the text, which contains its mentions as markup. Returns whether the message was sent. If it wasn't, the
   * field gets the text back, so that the user can send it again.
   */
  sendMessage: (text: string, mentions?: MentionRecord[]) => boolean | Promise<boolean>;
  /** Called when a text that is being sent has left the field. */
  onSending?: () => void;
  sendImages?: (images: PictureReference[]) => boolean | Promise<boolean>;
  /**
   * The comment or message to which the user is replying. The placeholder names its author, and the field gets the
   * focus whenever this record changes.
   */
  answered?: { user?: Pick<UserRecord, 'username'> };
  /** Keeps the emoji panel open after a message has been sent. */
  keepsPanel?: boolean;
  /**
   * Called when the user has finished with the message bar. The screen can then hide the bar, or discard the record to
   * which the user was replying. Not called while a message is being sent, or while the user is selecting a person or
   * pictures.
   */
  onKeyboardHide?: () => void;
  /** Called with the height that the keyboard or a panel covers at the bottom of the screen, in points. */
  setKeyboardHeight?: (height: number) => void;
  /** Called with the height of the bar itself, in points. */
  setTextInputHeight?: (height: number) => void;
  placeholder?: string;
  /** The key under which unsent text is stored. The next message bar with the same key restores the text. */
  draftKey: string;
  /** "absolute" places the bar over the bottom of the screen's body. */
  position?: 'absolute';
  /** Must be true if the screen has no navigation bar. Only used with `position`. */
  navBarHidden?: boolean;
  /** Opens the list of users when the user types "@", to mention one of them. */
  enableMention?: boolean;
  /** Only allows text: hides the buttons for emojis and pictures. */
  simpleMode?: boolean;
  /**
   * Lets users with a mouse send the text with the Enter key (see `keyboard.sendOnEnter`). For short texts, such as
   * comments and chat messages.
   */
  sendsOnEnter?: boolean;
  /** Focuses the field when the opening animation of the screen has ended. */
  autoFocus?: boolean;
}

type Panel = 'emoji' | 'attachments';

interface State {
  txtContent: string;
  /** The panel that is open below the message bar. */
  showType?: Panel;
  /** The height that the keyboard or a panel covers, in points. */
  keyboardHeight: number;
  textContentHeight: number;
  /** Whether a message is being sent that has already left the field. */
  isPosting: boolean;
}

/** How long the closing animation of a selection screen takes, in milliseconds. */
const RETURN = 300;

/**
 * The bar for writing comments and chat messages at the bottom of a screen. It moves up with the keyboard. The emoji
 * and attachment panels replace the keyboard, until the event "hide-keyboard" reports that the user has touched
 * something else on the screen.
 */
export class MessageInput extends Base<Props, State> {
  static override contextType = NavigationContext;

  private editor = createRef<MentionInput>();
  private written: WrittenText = { displayText: '', text: '', mentions: [] };
  /** The panel that is open below the message bar, even if it hasn't been rendered yet. */
  private showType?: Panel;
  /** The height of the phone's keyboard in points, or 0 until it has opened for the first time. */
  private storedHeight = 0;
  private isMentioning = false;
  /** The text that has just been sent and is still in the field for a moment. */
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
    if (screen) {
      this.navigator.setNavigator(navigationHandle(screen));
      this.subscriptions.push(screen.addListener('focus', this.onReturn));
    }
    EventEmitter.addListener('hide-keyboard', this.onHideEvent);
    if (this.props.answered) this.focus();
    // Before the field gets the focus, the user may have opened the emoji or attachment panel, which must stay open.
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

  /** Whether the bar's screen is visible. An overlay is outside of the navigation and always counts as visible. */
  private get isInFront() {
    return this.screen?.isFocused() ?? true;
  }

  // ---------------------------------------------------------------- keyboard and panels

  private focus = () => {
    if (this.isInFront) this.editor.current?.focus();
  };

  private setKeyboardHeight(keyboardHeight: number) {
    this.setState({ keyboardHeight });
    this.props.setKeyboardHeight?.(keyboardHeight);
  }

  private onKeyboardChange = (top: number | null) => {
    const covered = top === null ? 0 : Math.max(0, Screen.height - top - (Screen.isIOSNotch ? 15 : 0));
    // While a panel is open, keyboard events are ignored, because the keyboard is only closing to make space for the
    // panel. But the first event that reports the keyboard's height is needed, because the panel gets the same height.
    if (this.showType && (this.storedHeight || !covered)) return;
    if (covered) this.storedHeight = covered;
    this.setKeyboardHeight(this.isInFront ? covered : 0);
    if (!this.isInFront) return;
    if (top === null) this.hideNotice.keyboardDown();
    else this.hideNotice.keyboardUp();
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
    // The panel replaces the keyboard, even if the keyboard has closed because a message is being sent.
    this.hideNotice.keyboardUp();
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
    // Keyboards are reported when they have opened. If a message is sent before that, the bar must stay.
    this.hideNotice.keyboardUp();
    this.setPanel();
    if (User.isLogin) return;
    keyboard.dismiss();
    this.setKeyboardHeight(0);
    this.navigator.push('preLogin');
  };

  /** Closes an open panel. Doesn't close the keyboard, because the screen does that itself. */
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
    this.sent = displayText;
    // The response may come before `onCleared`, and the new props then no longer contain the answered comment.
    const { sendMessage, onSending, enableMention } = this.props;
    const cameByKeys = isOnButton();
    let isAnswered = false;
    const onCleared = () => {
      if (this.sent === displayText) this.sent = undefined;
      this.setState({ isPosting: !isAnswered });
      onSending?.();
      this.finish();
      // The send button disappears with the text. Users who reached it by the tab key continue in the text field.
      if (cameByKeys) this.focus();
    };
    this.hideNotice.startPost();
    const request = async () => sendMessage(text, enableMention ? mentions : undefined);
    if (await this.editor.current!.send(request, onCleared)) {
      this.hideNotice.succeed();
    } else {
      this.sent = undefined;
      this.hideNotice.endPost();
    }
    isAnswered = true;
    this.setState({ isPosting: false });
  };

  /** Does the same as the send button while there is one, but not before the previous text has left the field. */
  private onEnter = () => {
    const { txtContent, isPosting } = this.state;
    const hasButton = !isPosting && (txtContent || this.props.simpleMode);
    if (!hasButton || this.sent !== undefined) return;
    void this.sendMessage();
    // Comments close the keyboard when they are sent. With a physical keyboard, the user can continue to write.
    this.focus();
  };

  private finish() {
    if (!this.props.keepsPanel) this.onHideKeyboard();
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

  /** If the user returns without selecting a person, the field gets the focus again and the "@" stays. */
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
    // Development builds use the photo library, because simulators have no camera.
    const photo = await systemPicture(Tools.isDebug() ? 'library' : 'camera');
    if (photo) this.onImagesSelected([photo]);
  };

  /** Also called by the album screen. The pictures are sent even if the bar has been unmounted meanwhile. */
  onImagesSelected = (images: PictureReference[]) => {
    setTimeout(async () => (await this.props.sendImages?.(images)) && this.finish(), 100);
  };

  // ---------------------------------------------------------------- rendering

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
        {txtContent || isPosting ? sendButton : <AddButton onPress={this.showAttachments} />}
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

  /**
   * Overrides the screen frame of `Base`, because the bar's position is relative to the body of the screen that
   * contains it.
   */
  override render() {
    const { answered, placeholder = '发送消息', draftKey, position, navBarHidden } = this.props;
    const { enableMention, sendsOnEnter } = this.props;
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
          onEnter={sendsOnEnter ? this.onEnter : undefined}
        />
      </BarFrame>
    );
  }
}

// If the field had a fixed height, iOS wouldn't report that its text has grown (`RCTTextInputComponentView.mm`).
const fieldStyle = { minHeight: 20, maxHeight: HIGHEST_TEXT };
const textStyle = { fontSize: 16, lineHeight: 20, color: Theme.common.fontColor };
