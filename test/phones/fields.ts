/** Simulates the native part of text fields and the keyboard. React Native's own `TextInput` runs on top of it. */
import { Component, createElement } from 'react';
import { Dimensions, Platform, StyleSheet } from 'react-native';

import { viewsAround } from './drawn';
import { fail } from './failures';
import { emit, traffic } from './network';
import type { Placed } from './places';

const isAndroid = Platform.OS === 'android';
const ofReactNative = 'react-native/Libraries/Components/TextInput';

/** The focused text field. */
let focused: Field | undefined;

export const keyboard = { isUp: false };

const keyboardHeight = 336;

export function moveKeyboard(isUp: boolean) {
  if (isUp === keyboard.isUp) return;
  keyboard.isUp = isUp;
  const notice = { endCoordinates: { screenY: Dimensions.get('window').height - (isUp ? keyboardHeight : 0) } };
  if (!isAndroid) emit('keyboardWillChangeFrame', notice);
  emit(isUp ? 'keyboardDidShow' : 'keyboardDidHide', notice);
}

const footOf = ({ y, height, around }: Placed): number => y + (around ? footOf({ ...around, height }) : height);

/** The height above the keyboard on a phone that is 640 points high, in points. */
const leastRoom = 640 - keyboardHeight;

/**
 * Returns the text fields that the keyboard would cover on such a phone, with the styles of the views around each of
 * them.
 */
export function lowFields(places: Map<object, Placed>) {
  const fields = [...places.values()].filter(
    (each) => each.view.memoizedProps.onChangeText && footOf(each) > leastRoom,
  );
  return fields.flatMap(({ view: { stateNode: field, return: parent, memoizedProps: props } }) => {
    const around = viewsAround(parent).map(({ memoizedProps }) => memoizedProps);
    // On iOS, a scroll view with `automaticallyAdjustKeyboardInsets` makes the field visible by itself.
    if (!isAndroid && around.some((each) => each.automaticallyAdjustKeyboardInsets)) return [];
    const name = props.placeholder ?? props['aria-label'];
    return [{ field, name, around: JSON.stringify(around.map(({ style }) => style)) }];
  });
}

/** Closes the keyboard as the user does. On Android this is the back key, after which the field is still focused. */
export const closeKeyboard = () => (isAndroid ? moveKeyboard(false) : focused?.leave());

/** Calls a listener in the next frame, as phones do. By then the press that caused the event has been handled. */
function later(tell: () => void) {
  traffic.open++;
  setTimeout(() => {
    traffic.open--;
    tell();
  }, 16);
}

const wordsOf = (node: any): string =>
  Array.isArray(node)
    ? node.map(wordsOf).join('')
    : typeof node === 'string'
      ? node
      : wordsOf(node?.props.children ?? '');

/**
 * Returns the pinyin for Chinese characters. While the user types, it is part of the text until the characters are
 * chosen.
 */
const lettersOf = (characters: string) => [...characters].map(() => 'xi').join(isAndroid ? "'" : '\u2006');

export class Field extends Component<any> {
  private text = '';
  private selection = { start: 0, end: 0 };
  /** The range of the pinyin that the keyboard hasn't converted to characters yet. */
  private composed?: { start: number; end: number };
  private changes = 0;
  private toldHeight?: number;
  private isGone = false;

  override componentDidMount() {
    this.takeText();
  }

  override componentDidUpdate() {
    // Android executes commands such as moving the cursor before it updates the text.
    if (isAndroid) queueMicrotask(this.takeText);
    else this.takeText();
  }

  override componentWillUnmount() {
    this.isGone = true;
    if (focused === this) this.leave();
  }

  /** Takes the text from the props. Phones ignore text that was rendered before the latest change by the user. */
  private takeText = () => {
    const { text = '', children, mostRecentEventCount } = this.props;
    if (mostRecentEventCount === this.changes) this.setText(text + wordsOf(children));
    this.tellHeight();
  };

  /** Replaces the text. The distance between the cursor and the end of the text stays the same. */
  private setText(text: string) {
    if (text === this.text) return;
    this.place(text.length - this.text.length + this.selection.start);
    this.text = text;
    this.composed = undefined;
  }

  private place(start: number, end = start) {
    this.selection = { start: Math.max(0, start), end: Math.max(0, end) };
  }

  private get heights() {
    const style: any = StyleSheet.flatten(this.props.style);
    const { lineHeight = 20, minHeight = 0, maxHeight = Infinity } = style;
    const text = lineHeight * this.text.split('\n').length;
    return { lineHeight, text, field: style.height ?? Math.min(Math.max(text, minHeight), maxHeight) };
  }

  /** Reports the height of the content. iOS reports it only when the size of the field itself changes. */
  private tellHeight() {
    const { text, field } = this.heights;
    const told = isAndroid ? text : field;
    if (told === this.toldHeight) return;
    this.toldHeight = told;
    this.tell('onContentSizeChange', { contentSize: { width: 300, height: text } });
  }

  private tell(event: string, content: object = {}) {
    const { text, selection } = this;
    later(() => this.isGone || this.props[event]?.({ nativeEvent: { text, selection, ...content } }));
  }

  /** Replaces a part of the text. The system itself enforces `maxLength`, also for pinyin that isn't converted yet. */
  private replace({ start, end }: { start: number; end: number }, typed: string) {
    const { maxLength = Infinity } = this.props;
    const taken = typed.slice(0, Math.max(0, maxLength - this.text.length + end - start));
    this.text = this.text.slice(0, start) + taken + this.text.slice(end);
    this.place(start + taken.length);
    const eventCount = ++this.changes;
    this.tell('onChange', { eventCount });
    this.tell('onSelectionChange');
    this.tellHeight();
    return { start, end: start + taken.length };
  }

  /**
   * Types text as a user does. If the app changes the text while the user enters pinyin, the chosen characters no
   * longer replace the pinyin.
   */
  async type(typed: string, settle: () => Promise<void>) {
    for (const part of typed.split(/(\p{Script=Han}+)/u)) {
      if (/\p{Script=Han}/u.test(part)) {
        this.composed = this.replace(this.selection, lettersOf(part));
        await settle();
      }
      if (part) this.replace(this.composed ?? this.selection, part);
      this.composed = undefined;
      await settle();
    }
    const { lineHeight, text, field } = this.heights;
    if (field < Math.min(text, 2 * lineHeight))
      fail(`The field "${this.props.placeholder}" shows only one of several lines`);
  }

  /** Deletes the whole text, as a user does. */
  erase() {
    this.replace({ start: 0, end: this.text.length }, '');
  }

  // ---------------------------------------------------------------- methods that the app calls

  /** Focuses the field. React Native ignores the call if the field is focused already. */
  focus() {
    state.focusTextInput(this);
  }

  blur() {
    state.blurTextInput(this);
  }

  /** Focuses the field. A field that isn't editable yet ignores the command. */
  enter() {
    if (this.props.editable === false) return;
    if (focused !== this) {
      focused?.tell('onBlur');
      focused = this;
      this.tell('onFocus');
    }
    moveKeyboard(true);
  }

  leave() {
    if (focused !== this) return;
    focused = undefined;
    this.tell('onBlur');
    moveKeyboard(false);
  }

  setTextAndSelection(changes: number, text: string | null, start: number, end: number) {
    if (changes !== this.changes) return;
    if (text !== null && text !== undefined) this.setText(text);
    if (start >= 0) this.place(Math.min(start, this.text.length), Math.min(end, this.text.length));
  }

  override render() {
    return createElement('TextInput', this.props);
  }
}

const Commands = {
  focus: (field: Field) => field.enter(),
  blur: (field: Field) => field.leave(),
  setTextAndSelection: (field: Field, ...order: Parameters<Field['setTextAndSelection']>) =>
    field.setTextAndSelection(...order),
};
for (const name of ['AndroidTextInput', 'RCTSingelineTextInput', 'RCTMultilineTextInput']) {
  jest.doMock(`${ofReactNative}/${name}NativeComponent`, () => ({ __esModule: true, default: Field, Commands }));
}
jest.doMock(`${ofReactNative}/TextInput`, () => jest.requireActual(`${ofReactNative}/TextInput`));
const { default: state } = jest.requireActual(`${ofReactNative}/TextInputState`);
