import { Component, createRef } from 'react';
import type { StyleProp, TextStyle, ViewStyle } from 'react-native';

import type { MentionRecord } from '@/models/mentionMarkup';
import { elapsed } from '@/platform/clock';
import { MarkedInput } from '@/platform/MarkedInput';
import type { MarkedInputHandle, TextRange } from '@/platform/MarkedInput.types';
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
  /** As the field shows it. */
  displayText: string;
  /** With its mentions in markup, to be sent. */
  text: string;
  /** The people mentioned, in the order in which they were chosen. */
  mentions: MentionRecord[];
}

interface Props {
  /** What was typed under this name and not sent stands in the field again when it comes back. */
  draftKey?: string;
  /** What stands in the field at first, with its mentions in markup. */
  initialText?: string;
  placeholder?: string;
  textStyle: TextStyle;
  /** The field grows with its text up to its `maxHeight`. */
  style?: StyleProp<ViewStyle>;
  onChange?: (written: WrittenText) => void;
  /** Somebody typed "@": choose a person and call `onSuggestionTap`. Without it nobody can be mentioned. */
  onMentionTrigger?: () => void;
  onTextHeight?: (height: number) => void;
  onFocus?: () => void;
  onBlur?: () => void;
}

/** For a text that has been sent. Its field may be gone, or go before it is cleared. */
export const forgetDraft = (draftKey: string) => unsentTexts.set(draftKey, undefined);

/** A second tap within this time is a slip, and phones still report where the cursor was before. */
const SETTLING = 100;

/**
 * A text field that mentions people. A mention stands out, is deleted whole, and turns into plain text
 * when somebody writes in it.
 *
 *     <MentionInput ref={this.editor} textStyle={styles.text} onChange={this.setText} onMentionTrigger={this.choose} />
 *     this.editor.current.onSuggestionTap({ id: 42, username: 'Lan' });
 */
export class MentionInput extends Component<Props, Draft> {
  override state = keptDraft(unsentTexts.get(this.props.draftKey ?? '')) ?? fromMarkup(this.props.initialText ?? '');

  private field = createRef<MarkedInputHandle>();
  /** The latest one, drawn or not. */
  private draft = this.state;
  /** The "@" that a person is being chosen for. */
  private trigger?: TextRange;
  private changedAt = 0;
  private isGone = false;

  override componentDidMount() {
    this.isGone = false;
    if (this.draft.text) this.report();
    else void this.restore();
  }

  override componentWillUnmount() {
    this.isGone = true;
  }

  private async restore() {
    const { draftKey } = this.props;
    const draft = draftKey && keptDraft(await unsentTexts.restore(draftKey));
    if (draft && !this.isGone && !this.draft.text) this.write(draft);
  }

  focus = () => this.field.current?.focus();

  clear = () => this.write(emptyDraft);

  /** After sending: what has been written since then stays. */
  clearSent(sent: string) {
    if (this.draft.text === sent) this.clear();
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
    const { placeholder, textStyle, style, onTextHeight, onFocus, onBlur } = this.props;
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
      />
    );
  }
}
