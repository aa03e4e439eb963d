import { Component } from 'react';
import { ActivityIndicator, Animated, type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native';

import { Colors } from '@/theme/Colors';
import { Screen } from '@/theme/Screen';

interface Props {
  /** The bar that runs below a navigation bar, or a spinner. */
  mode?: 'progress-bar' | 'circle';
  /** How far the bar runs, in points: the width of the box that clips it. The screen's when absent. */
  width?: number;
  style?: StyleProp<ViewStyle>;
  /** Told how far the bar runs next, as a fraction of its way. */
  onUpdate?: (target: number) => void;
}

/** The fraction of the way that the bar nears and never reaches by itself. */
const LAST_STOP = 0.99;

/**
 * Nobody knows how long loading takes: the bar goes half of what is left, ever more slowly, until its
 * owner calls `finish`.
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
    // At last the steps are too small to see.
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
