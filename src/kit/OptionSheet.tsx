import { Component, createRef } from 'react';
import { Animated, type StyleProp, StyleSheet, type ViewStyle } from 'react-native';

import { Siblings } from '@/services/Siblings';
import { Screen } from '@/theme/Screen';

import { OverlayContext } from './overlayHooks';
import { SheetCard, type SheetConfig, type SheetOption } from './SheetCard';
import { Touchable } from './Touchable';

interface Props {
  options?: SheetOption[];
  config?: SheetConfig;
  style?: StyleProp<ViewStyle>;
}

/** The distance in points that the sheet slides up when it opens, regardless of its height. */
const RISE = 300;

/**
 * A sheet of options that slides up from the bottom of the screen, with a cancel button below the options:
 *
 *     OptionSheet.show([{ subject: '拍照', onPress: takePhoto }, { subject: '从相册选择', onPress: pick }]);
 */
export class OptionSheet extends Component<Props> {
  /** The option sheet that was opened last. */
  static actionSheet = createRef<OptionSheet>();

  static show(options?: SheetOption[], config?: SheetConfig, style?: StyleProp<ViewStyle>): void {
    OptionSheet.actionSheet = createRef();
    Siblings.show(<OptionSheet ref={OptionSheet.actionSheet} options={options} config={config} style={style} />);
  }

  static hide(): void {
    OptionSheet.actionSheet.current?.hide();
  }

  static override contextType = OverlayContext;

  private position = new Animated.Value(0);
  private rising?: ReturnType<typeof setTimeout>;
  /** While the sheet slides out, a second tap on an option is ignored. */
  private isLeaving = false;

  override componentDidMount() {
    this.rising = setTimeout(() => this.slide(1, 300), 200);
  }

  override componentWillUnmount() {
    clearTimeout(this.rising);
    this.position.stopAnimation();
  }

  private slide(toValue: number, duration: number, onEnd?: Animated.EndCallback) {
    Animated.timing(this.position, { toValue, duration, useNativeDriver: true }).start(onEnd);
  }

  hide = () => {
    this.isLeaving = true;
    clearTimeout(this.rising);
    this.slide(0, 200, ({ finished }) => finished && Siblings.close(this.context as number));
  };

  optionPress(option: SheetOption) {
    if (this.isLeaving) return;
    option.onPress?.();
    this.hide();
  }

  override render() {
    const { options = [], config, style } = this.props;
    const width = Screen.width;
    const translateY = this.position.interpolate({ inputRange: [0, 1], outputRange: [RISE, 0] });
    return (
      <Touchable accessible={false} style={styles.layer} onPress={this.hide}>
        <Animated.View style={[styles.sheet, { width, transform: [{ translateY }] }, style]}>
          <SheetCard
            options={options}
            config={config}
            onChoose={(option) => this.optionPress(option)}
            onCancel={this.hide}
          />
        </Animated.View>
      </Touchable>
    );
  }
}

const styles = StyleSheet.create({
  layer: { flex: 1 },
  sheet: { position: 'absolute', left: 0, bottom: 0, padding: 10, paddingBottom: Screen.isIPhoneX ? 40 : 50 },
});
