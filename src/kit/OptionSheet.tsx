import { Component, createRef } from 'react';
import { Animated, type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native';

import { Siblings } from '@/services/Siblings';
import { Screen } from '@/theme/Screen';
import { Theme } from '@/theme/Theme';

import { Text } from './Text';
import { Touchable } from './Touchable';

export interface SheetOption {
  /** An option without one gets no row. */
  subject?: string;
  onPress?: () => void;
}

/** A heading above the options. */
export interface SheetConfig {
  subject?: string;
  description?: string;
}

interface Props {
  options?: SheetOption[];
  config?: SheetConfig;
  style?: StyleProp<ViewStyle>;
}

/** How far the sheet rises, however high it is. */
const RISE = 300;

/**
 * A sheet of choices that rises from the bottom edge, with a cancel button below:
 *
 *     OptionSheet.show([{ subject: '拍照', onPress: takePhoto }, { subject: '从相册选择', onPress: pick }]);
 */
export class OptionSheet extends Component<Props> {
  /** The sheet shown last. */
  static actionSheet = createRef<OptionSheet>();

  static show(options?: SheetOption[], config?: SheetConfig, style?: StyleProp<ViewStyle>): void {
    OptionSheet.actionSheet = createRef();
    Siblings.show(<OptionSheet ref={OptionSheet.actionSheet} options={options} config={config} style={style} />);
  }

  static hide(): void {
    OptionSheet.actionSheet.current?.hide();
    setTimeout(() => Siblings.destroy(), 500);
  }

  private position = new Animated.Value(0);
  private rising?: ReturnType<typeof setTimeout>;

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
    clearTimeout(this.rising);
    this.slide(0, 200, ({ finished }) => finished && Siblings.destroy());
  };

  optionPress(option: SheetOption) {
    option.onPress?.();
    this.hide();
  }

  private renderHeader() {
    const { subject, description } = this.props.config ?? {};
    if (!subject) return null;
    return (
      <View style={styles.header}>
        <Text style={styles.subject}>{subject}</Text>
        {description && <Text style={styles.description}>{description}</Text>}
      </View>
    );
  }

  private renderOption = (option: SheetOption, index: number) => {
    if (!option.subject) return null;
    return (
      <Touchable key={`item:${index}`} style={styles.row} onPress={() => this.optionPress(option)}>
        <Text style={styles.text}>{option.subject}</Text>
      </Touchable>
    );
  };

  override render() {
    const { options = [], style } = this.props;
    const width = Screen.width;
    const translateY = this.position.interpolate({ inputRange: [0, 1], outputRange: [RISE, 0] });
    return (
      <Touchable accessible={false} style={styles.layer} onPress={this.hide}>
        <Animated.View style={[styles.sheet, { width, transform: [{ translateY }] }, style]}>
          <View style={styles.box}>
            {this.renderHeader()}
            {options.map(this.renderOption)}
          </View>
          <Touchable style={[styles.box, styles.cancel]} onPress={this.hide}>
            <Text style={styles.text}>取消</Text>
          </Touchable>
        </Animated.View>
      </Touchable>
    );
  }
}

const { fontColor, background, borderColor } = Theme.actionSheet;

const styles = StyleSheet.create({
  layer: { flex: 1 },
  sheet: { position: 'absolute', left: 0, bottom: 0, padding: 10, paddingBottom: Screen.isIPhoneX ? 40 : 50 },
  box: { borderRadius: 12, overflow: 'hidden', backgroundColor: background },
  header: { alignItems: 'center', padding: 12, borderBottomWidth: 1, borderBottomColor: borderColor },
  subject: { fontSize: 14, fontWeight: 'bold', color: fontColor },
  description: { marginTop: 4, fontSize: 12, color: fontColor },
  row: {
    height: 57,
    alignItems: 'center',
    justifyContent: 'center',
    borderBottomWidth: 1,
    borderBottomColor: borderColor,
  },
  text: { fontSize: 20, color: fontColor },
  cancel: { marginTop: 10, height: 57, alignItems: 'center', justifyContent: 'center' },
});
