import { type ReactElement, type Ref, useEffect, useImperativeHandle, useState } from 'react';
import { Animated, Easing, StyleSheet, View } from 'react-native';

import { SheetCard, type SheetCardProps, type SheetConfig, type SheetOption } from '@/kit/SheetCard';
import { Siblings } from '@/services/Siblings';
import { Screen } from '@/theme/Screen';

export interface ActionOption extends SheetOption {
  /** Called when the user taps an option that has no `onPress`. */
  onPressed?: () => void;
}

export interface ActionSheetHandle {
  /**
   * "show" opens the sheet, any other value closes it. Without new options or a new heading, the previous ones are
   * shown.
   */
  toggleActionSheet(mode?: string, options?: ActionOption[], config?: SheetConfig): void;
}

/**
 * A sheet of options that a screen renders once and opens with different options each time:
 *
 *     <ActionSheet ref={this.sheet} />
 *     this.sheet.current?.toggleActionSheet('show', [{ subject: '全部已读', onPress: this.readAll }]);
 */
export function ActionSheet({ ref }: { ref: Ref<ActionSheetHandle> }) {
  const [sheet] = useState(() => new Sheet());
  useImperativeHandle(ref, () => sheet, [sheet]);
  useEffect(() => sheet.close, [sheet]);
  return null;
}

class Sheet implements ActionSheetHandle {
  private options: ActionOption[] = [];
  private config: SheetConfig = {};
  private element?: ReactElement;

  toggleActionSheet(mode?: string, options = this.options, config = this.config) {
    this.options = options;
    this.config = config;
    this.close();
    if (mode !== 'show') return;
    this.element = <RisingCard options={options} config={config} onChoose={this.choose} onCancel={this.close} />;
    Siblings.show(this.element, { backgroundColor: 'transparent' }, this.close);
  }

  close = () => {
    if (this.element && Siblings.siblings.at(-1)?.element === this.element) Siblings.destroy(true);
    this.element = undefined;
  };

  /** Closes the sheet before it calls the option's callback, which may open another overlay. */
  private choose = ({ onPress, onPressed }: ActionOption) => {
    this.close();
    (onPress ?? onPressed)?.();
  };
}

/** The content of an option sheet. The background darkens, and the card with the options slides up from the bottom. */
export function RisingCard(props: SheetCardProps<ActionOption>) {
  const [progress] = useState(() => new Animated.Value(0));
  useEffect(() => {
    Animated.timing(progress, { toValue: 1, duration: 300, easing: Easing.linear, useNativeDriver: true }).start();
  }, [progress]);
  const opacity = progress.interpolate({ inputRange: [0, 0.7], outputRange: [0, 1], extrapolate: 'clamp' });
  const translateY = progress.interpolate({ inputRange: [0, 0.3, 1], outputRange: [300, 300, 0] });
  return (
    <View style={styles.layer}>
      <Animated.View style={[styles.mask, { opacity }]} />
      <Animated.View style={{ transform: [{ translateY }] }}>
        <SheetCard {...props} />
      </Animated.View>
    </View>
  );
}

const styles = StyleSheet.create({
  layer: { flex: 1, justifyContent: 'flex-end', padding: 10, paddingBottom: Screen.isIPhoneX ? 30 : 10 },
  mask: { ...StyleSheet.absoluteFill, backgroundColor: 'rgba(0, 0, 0, 0.5)' },
});
