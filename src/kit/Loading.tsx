import { Component } from 'react';
import { ActivityIndicator, Animated, type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native';

import { Colors } from '@/theme/Colors';
import { Screen } from '@/theme/Screen';

interface Props {
  /** Whether to show the progress bar below a navigation bar, or a spinner. */
  mode?: 'progress-bar' | 'circle';
  /**
   * The length of the full progress bar in points, which is the width of the box that clips it. Defaults to the width
   * of the screen.
   */
  width?: number;
  style?: StyleProp<ViewStyle>;
  /** Called with the next position of the progress bar, as a fraction of its full length. */
  onUpdate?: (target: number) => void;
}

/** The fraction of its full length that the progress bar approaches but never reaches before `finish` is called. */
const LAST_STOP = 0.99;

/**
 * A loading indicator. The duration of a load isn't known in advance, so the progress bar repeatedly covers half of the
 * remaining distance, more and more slowly, until its owner calls `finish`.
 */
export class Loading extends Component<Props> {
  private progress = new Animated.Value(0);
  private duration = 500;
  private target = 0;
  private isFinished = false;

  override componentDidMount() {
    if (this.props.mode === 'progress-bar') this.runOn();
  }

  override componentWillUnmount() {
    this.isFinished = true;
    this.progress.stopAnimation();
  }

  finish() {
    this.isFinished = true;
    this.run(1, 300);
  }

  private runOn = () => {
    // Stop the animation when the remaining steps of the progress bar are too small to see.
    if (this.isFinished || LAST_STOP - this.target < 0.001) return;
    this.duration *= 1.2;
    this.target += 0.5 * (LAST_STOP - this.target);
    this.props.onUpdate?.(this.target);
    this.run(this.target, this.duration, this.runOn);
  };

  private run(toValue: number, duration: number, onEnd?: () => void) {
    Animated.timing(this.progress, { toValue, duration, useNativeDriver: true }).start(onEnd);
  }

  override render() {
    const { mode, width = Screen.width, style } = this.props;
    if (mode !== 'progress-bar') {
      return (
        <View style={[styles.spinner, { width: Screen.width }]}>
          <ActivityIndicator size="large" color={Colors.grey} />
        </View>
      );
    }
    const translateX = Animated.multiply(this.progress, width);
    const place = { width: Screen.width, marginLeft: -Screen.width, transform: [{ translateX }] };
    return <Animated.View style={[styles.bar, place, style]} />;
  }
}

const styles = StyleSheet.create({
  bar: { height: 2, backgroundColor: Colors.goldenYellow },
  spinner: { position: 'absolute', top: 150, flexDirection: 'row', justifyContent: 'center' },
});
