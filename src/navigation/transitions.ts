/*
 * Defines two screen transitions with the movement of the library's iOS presets. `timing` is
 * spread last, so its 200 ms replace their own animation specs.
 */
import { type StackNavigationOptions, TransitionPresets } from '@react-navigation/stack';

const slide = { animation: 'timing', config: { duration: 200 } } as const;
const timing = { transitionSpec: { open: slide, close: slide } };

export const TransitionSlideFromRight: StackNavigationOptions = {
  ...TransitionPresets.SlideFromRightIOS,
  ...timing,
};

export const TransitionSlideFromBottom: StackNavigationOptions = {
  ...TransitionPresets.ModalSlideFromBottomIOS,
  ...timing,
};
