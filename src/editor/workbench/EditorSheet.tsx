import { Component, type ReactNode } from 'react';
import { Animated, StyleSheet, View } from 'react-native';

import { FrontView } from '@/kit/FrontView';
import type { IoniconName } from '@/kit/Icons';
import { outOfSight } from '@/kit/Kept';
import { keyboard } from '@/platform/keyboard';
import { Screen } from '@/theme/Screen';
import { Theme } from '@/theme/Theme';

import { SheetHeader } from './SheetHeader';

interface Props {
  showHeader?: boolean;
  rightIcon?: IoniconName;
  onHide?: () => void;
  /** The content in the middle of the header. */
  headerMain?: ReactNode;
  /**
   * While the keyboard is open, the sheet is raised by the keyboard's height plus this distance, in points. By default
   * the distance by which it was raised before.
   */
  textInputOffset?: number;
  /** Disables the adjustment to the keyboard, for panels that handle the keyboard themselves. */
  skipKeyboardEvent?: boolean;
  /**
   * Called when the keyboard opens or closes. `top` is the distance between the top edges of the screen and of the
   * raised sheet, in points; it is undefined when the keyboard closes.
   */
  onRaise?: (top?: number) => void;
  children?: ReactNode;
}

interface State {
  /** A hidden sheet takes no part in the layout and can't receive keyboard focus. */
  asleep: boolean;
  /** Whether the sheet has ever been open. Its content isn't rendered before, because most sheets are never opened. */
  wasShown: boolean;
  /**
   * By how many points the sheet is shortened while the keyboard is open, so that it fits below the navigation bar of a
   * short screen.
   */
  lack: number;
}

/**
 * How many points the lower edge of a hidden sheet lies below that of the screen. A sheet raised by this distance is
 * completely visible.
 */
export const SHEET_REST = 500;

export const SHEET_HEIGHT = Screen.isIPhoneX ? 325 : 315;

const SLIDE = 200;

function keyboardHeight(top: number | null) {
  const height = top === null ? 0 : Screen.height - top;
  return height > 0 && Screen.isIOSNotch ? height - 15 : height;
}

/**
 * The sheet at the bottom of an editor that contains a panel. The parent opens and closes it with `showEditor` and
 * `hideEditor`.
 */
export class EditorSheet extends Component<Props, State> {
  override state = { asleep: true, wasShown: false, lack: 0 };

  private offset = new Animated.Value(0);
  private showStatus = false;
  /** The offset that the parent has set. The sheet returns to it when the keyboard closes. */
  private place = 0;
  private ignoreKeyboard?: () => void;

  override componentDidMount() {
    if (!this.props.skipKeyboardEvent) this.ignoreKeyboard = keyboard.onChange(this.followKeyboard);
  }

  override componentWillUnmount() {
    this.ignoreKeyboard?.();
    this.offset.stopAnimation();
  }

  private slide(toValue: number, onEnd?: () => void) {
    Animated.timing(this.offset, { toValue, duration: SLIDE, useNativeDriver: true }).start(
      ({ finished }) => finished && onEnd?.(),
    );
  }

  private followKeyboard = (keyboardTop: number | null) => {
    if (!this.showStatus) return;
    const { textInputOffset, onRaise } = this.props;
    const height = keyboardHeight(keyboardTop);
    const rise = ((height && textInputOffset) || -this.place) + height;
    this.slide(-rise);
    const top = Screen.height + SHEET_REST - SHEET_HEIGHT - rise;
    const lack = height ? Math.max(0, Screen.navBarHeight - top) : 0;
    this.setState({ lack });
    onRaise?.(height ? top + lack : undefined);
  };

  /** Opens the sheet `offset` points away from its hidden position. Negative values move it up. */
  showEditor = (offset = 0) => {
    this.showStatus = true;
    this.place = offset;
    this.setState({ asleep: false, wasShown: true, lack: 0 });
    this.slide(offset);
  };

  hideEditor = () => {
    this.showStatus = false;
    this.slide(0, () => this.setState({ asleep: true }));
  };

  override render() {
    const { showHeader, rightIcon = 'md-close', onHide, headerMain, children } = this.props;
    const { asleep, wasShown, lack } = this.state;
    if (!wasShown) return null;
    return (
      <FrontView
        isOpen={!asleep}
        style={[
          styles.sheet,
          { height: SHEET_HEIGHT - lack, transform: [{ translateY: this.offset }] },
          Screen.isZoomed && styles.scrolled,
          asleep && outOfSight,
        ]}
      >
        <View style={styles.grip} />
        {showHeader && (
          <SheetHeader rightIcon={rightIcon} onHide={onHide}>
            {headerMain}
          </SheetHeader>
        )}
        {children}
      </FrontView>
    );
  }
}

const styles = StyleSheet.create({
  sheet: {
    position: 'absolute',
    left: 0,
    right: 0,
    bottom: -SHEET_REST,
    borderTopLeftRadius: 10,
    borderTopRightRadius: 10,
    backgroundColor: Theme.backgroundLight,
  },
  /** If the user has zoomed the page in a browser, the sheet can be too narrow for its content, which then scrolls. */
  scrolled: { overflow: 'scroll' },
  grip: { alignSelf: 'center', width: 30, height: 2, marginTop: 5, borderRadius: 1, backgroundColor: '#5f5f5f' },
});
