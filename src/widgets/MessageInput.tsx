import { NavigationContext } from '@react-navigation/native';
import { createRef } from 'react';

import { Base, type SceneProps } from '@/kit/Base';
import type { MentionRecord } from '@/models/mentionMarkup';
import type { PictureReference } from '@/models/pickedPictures';
import { backKey } from '@/platform/backKey';
import type { Unsubscribe } from '@/platform/contracts';
import { keyboard } from '@/platform/keyboard';
import { Tools } from '@/services/Tools';
import { Screen } from '@/theme/Screen';
import { Theme } from '@/theme/Theme';

import { openAlbum, systemPicture } from './choosePictures';
import { forgetDraft, MentionInput, type WrittenText } from './MentionInput';
import { AttachmentPanel } from './messageInput/AttachmentPanel';
import { AddButton, EmojiButton, SendButton } from './messageInput/BarButtons';
import { bars, isInFront } from './messageInput/barInFront';
import { BarFrame } from './messageInput/BarFrame';
import { barHeight, PANEL_HEIGHT, TextHeight } from './messageInput/barLayout';
import { charFromEmojiObject, type EmojiEntry, EmojiPanel } from './messageInput/EmojiPanel';
import { HideNotice } from './messageInput/HideNotice';

interface Props {
  /**
   * Sends the text, in which mentions stand as markup. Call `onSuccess` when it has gone out; a failure is
   * told by the event "hide-loading", and the text stays to be sent again.
   */
  sendMessage?: (text: string, onSuccess: () => void, mentions?: MentionRecord[]) => void;
  sendImages?: (images: PictureReference[]) => void;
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
  /** Shows while a text is being posted that the keyboard was put down for. */
  showLoading?: boolean;
}

type Panel = 'emoji' | 'attachments';

interface State {
  txtContent: string;
  /** The open panel. */
  showType?: Panel;
  /** What the keyboard or a panel covers. */
  keyboardHeight: number;
  textContentHeight: number;
  /** In place of the prop `placeholder`. */
  textPlaceHolder: string;
  isPosting: boolean;
}

/** Time in which the screen of a choice slides away. */
const RETURN = 300;

/**
 * The bar at the foot of comments and chats. It follows the keyboard, and emoji and attachments take the
 * keyboard's place. Its screen sends what was written, and steers it by events: "set-place-holder",
 * "hide-keyboard" and "hide-loading".
 */
export class MessageInput extends Base<Props, State> {
  static override contextType = NavigationContext;

  private editor = createRef<MentionInput>();
  private written: WrittenText = { displayText: '', text: '', mentions: [] };
  private textHeight = new TextHeight();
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
    super(props, { txtContent: '', keyboardHeight: 0, textContentHeight: 0, textPlaceHolder: '', isPosting: false });
  }

  override componentDidMount() {
    super.componentDidMount();
    bars.add(this);
    this.subscriptions = [keyboard.onChange(this.onKeyboardChange)];
    const screen = this.screen;
    if (screen) this.subscriptions.push(screen.addListener('focus', this.onReturn));
    EventEmitter.addListener('hide-keyboard', this.onHideEvent);
    EventEmitter.addListener('hide-loading', this.onHideLoading);
    EventEmitter.addListener('set-place-holder', this.onSetPlaceHolder);
    if (this.props.autoFocus) this.setTimeout(this.focus, 500);
  }

  override componentWillUnmount() {
    super.componentWillUnmount();
    bars.delete(this);
    for (const unsubscribe of this.subscriptions) unsubscribe();
    this.releaseBackKey?.();
    EventEmitter.removeListener('hide-keyboard', this.onHideEvent);
    EventEmitter.removeListener('hide-loading', this.onHideLoading);
    EventEmitter.removeListener('set-place-holder', this.onSetPlaceHolder);
  }

  get screen() {
    return this.context as React.ContextType<typeof NavigationContext>;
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
    const isHere = isInFront(this);
    this.setKeyboardHeight(isHere ? covered : 0);
    if (!isHere) return;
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
    this.onHideKeyboard();
    return true;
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
    if (isInFront(this)) this.onHideKeyboard();
  };

  private onSetPlaceHolder = (textPlaceHolder: string, focus = false) => {
    if (!isInFront(this)) return;
    this.setState({ textPlaceHolder });
    if (textPlaceHolder || focus) this.focus();
  };

  // ---------------------------------------------------------------- writing and sending

  private onChangeText = (written: WrittenText) => {
    this.written = written;
    this.setState({ txtContent: written.text });
  };

  private onTextHeight = (height: number) => {
    if (!this.textHeight.take(height)) return;
    this.setState({ textContentHeight: height });
    this.props.setTextInputHeight?.(barHeight(height));
  };

  insertEmoji = (entry: EmojiEntry) => this.editor.current?.insertString(charFromEmojiObject(entry));

  deleteText = () => this.editor.current?.deleteString();

  sendMessage = () => {
    const { displayText, text, mentions } = this.written;
    if (displayText === this.sent) return;
    this.hideNotice.startPost();
    this.props.sendMessage?.(text, () => this.onSendSuccess(displayText), this.props.enableMention ? mentions : undefined);
  };

  private onSendSuccess(sent: string) {
    const { draftKey } = this.props;
    // At once: the bar may go before its field is cleared.
    if (draftKey) forgetDraft(draftKey);
    this.setState({ textPlaceHolder: '' });
    this.sent = sent;
    this.setTimeout(() => {
      if (this.sent === sent) this.sent = undefined;
      this.editor.current?.clearSent(sent);
    }, 100);
    this.hideNotice.succeed();
    this.showPosting();
  }

  onHideLoading = () => {
    this.hideNotice.endPost();
    this.showPosting();
  };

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
    setTimeout(() => this.props.sendImages?.(images), 100);
  };

  // ---------------------------------------------------------------- drawing

  private renderButtons() {
    const { simpleMode, showLoading } = this.props;
    const { txtContent, showType, isPosting } = this.state;
    const sendButton = (
      <SendButton isPosting={isPosting && showLoading === true} isPlain={simpleMode} onPress={this.sendMessage} />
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
    const { placeholder, draftKey, position, navBarHidden, enableMention, simpleMode } = this.props;
    const { keyboardHeight, textContentHeight, textPlaceHolder } = this.state;
    return (
      <BarFrame
        isOver={position === 'absolute'}
        navBarHidden={navBarHidden}
        textHeight={textContentHeight}
        offset={keyboardHeight}
        fieldWidth={Screen.width - (simpleMode ? 70 : 110)}
        buttons={this.renderButtons()}
        panel={this.renderPanel()}
      >
        <MentionInput
          ref={this.editor}
          draftKey={draftKey}
          placeholder={textPlaceHolder || placeholder || '发送消息'}
          textStyle={textStyle}
          style={{ height: Math.max(textStyle.lineHeight, textContentHeight) }}
          onChange={this.onChangeText}
          onMentionTrigger={enableMention ? this.onMentionTrigger : undefined}
          onTextHeight={this.onTextHeight}
          onFocus={this.onInputFocus}
        />
      </BarFrame>
    );
  }
}

const textStyle = { fontSize: 16, lineHeight: 20, color: Theme.common.fontColor };
