import { Component, createRef } from 'react';
import type { StyleProp, TextStyle, ViewStyle } from 'react-native';

import type { MentionRecord } from '@/models/mentionMarkup';
import { elapsed } from '@/platform/clock';
import { MarkedInput } from '@/platform/MarkedInput';
import type { MarkedInputHandle, TextRange } from '@/platform/MarkedInput.types';
import { system } from '@/platform/system';
import { unsentTexts } from '@/services/unsentTexts';
import { Colors } from '@/theme/Colors';
import { Theme } from '@/theme/Theme';

import {
  deleteBack,
  type Draft,
  emptyDraft,
  fromMarkup,
  inOrder,
  insertMention,
  insertText,
  keptDraft,
  takeTyping,
  toMarkup,
  withoutSent,
} from './mentions/draft';

export interface WrittenText {
  /** The text as the field shows it, without markup. */
  displayText: string;
  /** The text to send, with its mentions as markup. */
  text: string;
  /** The mentioned users, in the order in which they were added. */
  mentions: MentionRecord[];
}

interface Props {
  /** The key under which unsent text is stored. The next field with the same key restores the text. */
  draftKey?: string;
  /** The initial text, with its mentions as markup. */
  initialText?: string;
  placeholder?: string;
  textStyle: TextStyle;
  /** The style of the field, which grows with its text up to `maxHeight`. */
  style?: StyleProp<ViewStyle>;
  onChange?: (written: WrittenText) => void;
  /**
   * Called when the user types "@". Let the user select a person, and pass the person to `onSuggestionTap`. Without
   * this callback, mentions are disabled.
   */
  onMentionTrigger?: () => void;
  onTextHeight?: (height: number) => void;
  onFocus?: () => void;
  onBlur?: () => void;
  /** Called when the user presses Enter to send the text (see `keyboard.sendOnEnter`). */
  onEnter?: () => void;
}

/**
 * The time in milliseconds after an edit in which another tap on an emoji or the delete key is ignored as accidental,
 * and in which phones still report the previous cursor position.
 */
const SETTLING = 100;

const isIPhoneApp = system.os === 'ios' && !system.isBrowser;

/**
 * A text field in which the user can mention people. A mention is highlighted, deleted as a whole, and becomes plain
 * text when the user edits it.
 *
 *     <MentionInput ref={this.editor} textStyle={styles.text} onChange={this.setText} onMentionTrigger={this.choose} />
 *     this.editor.current.onSuggestionTap({ id: 42, username: 'Lan' });
 */
export class MentionInput extends Component<Props, Draft> {
  override state = keptDraft(unsentTexts.get(this.props.draftKey ?? '')) ?? fromMarkup(this.props.initialText ?? '');

  private field = createRef<MarkedInputHandle>();
  /** The latest draft, which may not have been rendered yet. */
  private draft = this.state;
  /** The position of the "@" for which the user is selecting a person. */
  private trigger?: TextRange;
  private changedAt = 0;
  /** The text that has just been sent and is still in the field for a moment. */
  private sent?: string;
  private isGone = false;

  override componentDidMount() {
    this.isGone = false;
    EventEmitter.addListener('text-sent', this.onSent);
    EventEmitter.addListener('text-returned', this.onReturn);
    if (this.draft.text) this.report();
    else void this.restore();
  }

  override componentWillUnmount() {
    this.isGone = true;
    EventEmitter.removeListener('text-sent', this.onSent);
    EventEmitter.removeListener('text-returned', this.onReturn);
  }

  private onSent = (field: string) => void (field === this.props.draftKey && this.restore());

  private onReturn = (field: string) => {
    if (field !== this.props.draftKey) return;
    const draft = keptDraft(unsentTexts.get(field)) ?? emptyDraft;
    if (draft.text !== this.draft.text) this.write(draft);
  };

  private async restore() {
    const { draftKey } = this.props;
    const draft = draftKey && keptDraft(await unsentTexts.restore(draftKey));
    if (draft && !this.isGone && !this.draft.text) this.write(draft);
  }

  focus = () => this.field.current?.focus();

  /**
   * Sends the text with `request`, and clears the field for the next text, unless the request has failed by then.
   * `onCleared` is called at that moment, even if the field has closed by then. A text that couldn't be sent comes
   * back.
   */
  async send<Result>(request: () => Promise<Result>, onCleared?: () => void): Promise<Result> {
    const { draftKey = '' } = this.props;
    const { draft } = this;
    if (!draft.text) return request();
    this.sent = draft.text;
    let isBack = false;
    setTimeout(() => {
      this.sent = undefined;
      if (isBack) return;
      if (!this.isGone) this.clearSent(draft.text);
      onCleared?.();
    }, SETTLING);
    try {
      return await unsentTexts.send(draftKey, draft, request);
    } finally {
      // Checked before the user can continue a text that has failed at once.
      isBack = unsentTexts.get(draftKey) === draft;
    }
  }

  /**
   * Clears the field after its text has been sent, but keeps what the user has written since then. If an earlier text
   * that couldn't be sent has come back meanwhile, the field shows it.
   */
  private clearSent(sent: string) {
    const { draftKey = '' } = this.props;
    if (this.draft.text === sent) this.write(keptDraft(unsentTexts.get(draftKey)) ?? emptyDraft);
    else this.field.current?.afterComposition(() => this.write(withoutSent(this.draft, sent)));
  }

  insertString = (text: string) => this.edit((draft) => insertText(draft, text));

  deleteString = () => this.edit(deleteBack);

  onSuggestionTap = (user: MentionRecord) =>
    this.write(insertMention(this.draft, this.trigger ?? this.draft.selection, user));

  private get isSettling() {
    return elapsed() - this.changedAt < SETTLING;
  }

  private edit(change: (draft: Draft) => Draft) {
    if (this.props.onMentionTrigger && this.isSettling) return;
    this.changedAt = elapsed();
    this.write(change(this.draft));
  }

  private write(draft: Draft) {
    this.draft = draft;
    this.trigger = undefined;
    this.setState(draft);
    const { draftKey } = this.props;
    if (draftKey) unsentTexts.set(draftKey, draft.text ? draft : undefined);
    this.report();
  }

  private report() {
    const { text, mentions } = this.draft;
    this.props.onChange?.({
      displayText: text,
      text: toMarkup(this.draft),
      mentions: mentions.map(({ id, username }) => ({ id, username })),
    });
  }

  private onType = (text: string, cursor: number) => {
    if (text === this.draft.text) return;
    // When the keyboard closes, iOS can still correct the last word of a sent text. This isn't the next text.
    if (isIPhoneApp && this.sent && !text.startsWith(this.sent)) return;
    const { draft, inserted } = takeTyping(this.draft, text, cursor);
    this.write(draft);
    if (inserted !== '@' || !this.props.onMentionTrigger) return;
    this.trigger = { start: cursor - 1, end: cursor };
    this.props.onMentionTrigger();
  };

  private onSelect = (selection: TextRange) => {
    if (!this.isSettling) this.draft = { ...this.draft, selection };
  };

  override render() {
    const { placeholder, textStyle, style, onTextHeight, onFocus, onBlur, onEnter } = this.props;
    const { text, selection, mentions } = this.state;
    return (
      <MarkedInput
        ref={this.field}
        text={text}
        selection={selection}
        marks={inOrder(mentions)}
        markColor={Colors.blue}
        ground={Theme.commentForm.inputBackground}
        textStyle={textStyle}
        style={style}
        placeholder={placeholder}
        placeholderColor={Theme.commentForm.placeholderColor}
        onChange={this.onType}
        onSelect={this.onSelect}
        onTextHeight={onTextHeight}
        onFocus={onFocus}
        onBlur={onBlur}
        onEnter={onEnter}
      />
    );
  }
}
