/** What phones do with text fields and the keyboard. React Native's own `TextInput` stands on it. */
import { Component, createElement } from 'react';
import { Dimensions, Platform, StyleSheet } from 'react-native';

import { viewsAround } from './drawn';
import { fail } from './failures';
import { emit, traffic } from './network';
import type { Placed } from './places';

const isAndroid = Platform.OS === 'android';
const ofReactNative = 'react-native/Libraries/Components/TextInput';

/** The field with the focus. */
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

/** What the keyboard leaves of a phone that is 640 points high. */
const leastRoom = 640 - keyboardHeight;

/** The fields that it lies over there, and how the views around each are laid out. */
export function lowFields(places: Map<object, Placed>) {
  const fields = [...places.values()].filter(
    (each) => each.view.memoizedProps.onChangeText && footOf(each) > leastRoom,
  );
  return fields.flatMap(({ view: { stateNode: field, return: parent, memoizedProps: props } }) => {
    const around = viewsAround(parent).map(({ memoizedProps }) => memoizedProps);
    // On iPhones a scrolling view makes room by itself when it was asked to.
    if (!isAndroid && around.some((each) => each.automaticallyAdjustKeyboardInsets)) return [];
    const name = props.placeholder ?? props['aria-label'];
    return [{ field, name, around: JSON.stringify(around.map(({ style }) => style)) }];
  });
}

/** Android's back key leaves the focus in the field. */
export const closeKeyboard = () => (isAndroid ? moveKeyboard(false) : focused?.leave());

/** The app hears of a field with the next frame: what was pressed has answered by then. */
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

/** Chinese is typed in letters, which stand in the text until its characters are chosen. */
const lettersOf = (characters: string) => [...characters].map(() => 'xi').join(isAndroid ? "'" : '\u2006');

export class Field extends Component<any> {
  private text = '';
  private selection = { start: 0, end: 0 };
  /** Where the letters stand that are still to become characters. */
  private composed?: { start: number; end: number };
  private changes = 0;
  private toldHeight?: number;
  private isGone = false;

  override componentDidMount() {
    this.takeText();
  }

  override componentDidUpdate() {
    // Android obeys orders to a field, such as where its cursor goes, before it changes the text.
    if (isAndroid) queueMicrotask(this.takeText);
    else this.takeText();
  }

  override componentWillUnmount() {
    this.isGone = true;
    if (focused === this) this.leave();
  }

  /** A text that isn't an answer to the latest change comes too late. */
  private takeText = () => {
    const { text = '', children, mostRecentEventCount } = this.props;
    if (mostRecentEventCount === this.changes) this.setText(text + wordsOf(children));
    this.tellHeight();
  };

  /** The cursor stays as far from the end as it was. */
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

  /** iPhones tell how high the text is only when the field itself gets another size. */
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

  /** The system itself keeps to `maxLength`, for letters as well as for characters. */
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

  /** Somebody types. Letters that the app has changed meanwhile aren't replaced by their characters any more. */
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
    if (field < Math.min(text, 2 * lineHeight)) fail(`"${this.props.placeholder}" shows one line of several`);
  }

  // ---------------------------------------------------------------- what the app can order

  /** By React Native, which leaves alone a field that has the focus already. */
  focus() {
    state.focusTextInput(this);
  }

  blur() {
    state.blurTextInput(this);
  }

  /** A field that doesn't take typing yet refuses. */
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
