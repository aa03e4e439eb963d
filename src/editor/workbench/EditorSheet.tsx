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
  /** The middle of the header. */
  headerMain?: ReactNode;
  /** What the sheet is up by beside the height of a keyboard; as much as before it when absent. */
  textInputOffset?: number;
  /** The panel looks after the keyboard itself. */
  skipKeyboardEvent?: boolean;
  /** Hears to which height a keyboard has raised the sheet, in points from the top; undefined: it has gone. */
  onRaise?: (top?: number) => void;
  children?: ReactNode;
}

interface State {
  /** What can't be seen takes no part in the layout, nor can a tab key get there. */
  asleep: boolean;
  /** Most sheets never are: what is on them is made when they open for the first time. */
  wasShown: boolean;
  /** What a keyboard on a low phone leaves no room for. */
  lack: number;
}

/** A hidden sheet rests with its lower edge this far below the screen's; raised by as much, all of it shows. */
export const SHEET_REST = 500;

export const SHEET_HEIGHT = Screen.isIPhoneX ? 325 : 315;

const SLIDE = 200;

function keyboardHeight(top: number | null) {
  const height = top === null ? 0 : Screen.height - top;
  return height > 0 && Screen.isIOSNotch ? height - 15 : height;
}

/** The sheet at the foot of the editor that holds a panel. Its owner raises and lowers it. */
export class EditorSheet extends Component<Props, State> {
  override state = { asleep: true, wasShown: false, lack: 0 };

  private offset = new Animated.Value(0);
  private showStatus = false;
  /** Where its owner has put it, and where it returns when a keyboard goes. */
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

  /** Slides the sheet so many points from its rest; up is negative. */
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
  /** In browsers alone: what doesn't fit into a narrow one is reached all the same. */
  scrolled: { overflow: 'scroll' },
  grip: { alignSelf: 'center', width: 30, height: 2, marginTop: 5, borderRadius: 1, backgroundColor: '#5f5f5f' },
});
