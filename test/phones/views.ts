/** What phones do with single views, and browsers don't. */
import { Platform, StyleSheet } from 'react-native';

import { describe, type Drawn, isText, isView, nameOf, viewsAround, within } from './drawn';
import { unknownStyles } from './styles';
import { keepsFinger, losesFinger, takesFinger } from './touch';

/** Not by navigation, which says so of a whole screen below one that doesn't slide. */
function isClosed(style: any) {
  const { display, visibility } = StyleSheet.flatten(style) ?? {};
  return display === 'none' && !visibility;
}

const takesGestures = ({ memoizedProps }: Drawn) => memoizedProps?.gesture !== undefined;

/** Buttons that VoiceOver doesn't find: it goes into no view that is one thing to it. */
function buttonsWithin({ type, memoizedProps: { accessible, 'aria-label': label }, child }: Drawn): Drawn[] {
  if (!accessible || type === 'Text') return [];
  return within(child).filter((each) => isView(each) && takesFinger(each) && ![label, ''].includes(nameOf(each)));
}

export function faultsOfView(drawn: Drawn): string[] {
  const { type, memoizedProps: props } = drawn;
  if (isText(drawn)) {
    const [around] = viewsAround(drawn);
    return /^Text(Input)?$/.test(String(around.type)) ? [] : [`"${props}" stands outside a Text, in ${around.type}`];
  }
  const faults = unknownStyles(type as string, props.style);
  if (losesFinger(drawn)) faults.push(`The pages around ${describe(drawn)} scroll in its place`);
  if (keepsFinger(drawn))
    faults.push(`${describe(drawn)} has the finger in place of what scrolls in it, or can be selected`);
  // With this prop a plain view comes into the phone's window and goes, and so does all that lies in it.
  if (type === 'View' && props['aria-hidden'] === false && props.collapsable !== false)
    faults.push(`"aria-hidden" changes on a view without "collapsable"`);
  if (Platform.OS === 'android') return faults;

  // A tap on the clock brings the one list to its top that wants it. Of several none goes.
  if (type === 'RCTScrollView' && props.horizontal && props.scrollsToTop !== false)
    faults.push(`The tap on the clock is also meant for ${describe(drawn)}, which scrolls sideways`);
  faults.push(...buttonsWithin(drawn).map((button) => `VoiceOver doesn't find ${describe(button)}`));
  // IPhones take away the views of what lies in it, and the gesture library doesn't find them again.
  if (isClosed(props.style) && within(drawn.child).some(takesGestures))
    faults.push(`"display: none" holds what takes gestures`);
  return faults;
}
