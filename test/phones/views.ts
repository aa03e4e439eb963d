/** The problems that single views cause on phones, but not in browsers. */
import { Platform, StyleSheet } from 'react-native';

import { describe, type Drawn, isText, isView, nameOf, viewsAround, within } from './drawn';
import { isRemotePicture } from './pictures';
import { unknownStyles } from './styles';
import { keepsFinger, losesFinger, takesFinger } from './touch';

/**
 * Returns whether the app has hidden a view with "display: none". React Navigation does this, too, with screens below
 * another one, and sets `visibility` as well.
 */
function isClosed(style: any) {
  const { display, visibility } = StyleSheet.flatten(style) ?? {};
  return display === 'none' && !visibility;
}

const takesGestures = ({ memoizedProps }: Drawn) => memoizedProps?.gesture !== undefined;

/**
 * Returns the buttons that VoiceOver can't reach, because it treats an accessible view and everything inside it as one
 * element.
 */
function buttonsWithin({ type, memoizedProps: { accessible, 'aria-label': label }, child }: Drawn): Drawn[] {
  if (!accessible || type === 'Text') return [];
  return within(child).filter((each) => isView(each) && takesFinger(each) && ![label, ''].includes(nameOf(each)));
}

export function faultsOfView(drawn: Drawn): string[] {
  const { type, memoizedProps: props } = drawn;
  if (isText(drawn)) {
    const [around] = viewsAround(drawn);
    return /^Text(Input)?$/.test(String(around.type))
      ? []
      : [`"${props}" is rendered outside of a Text, in ${around.type}`];
  }
  const faults = unknownStyles(type as string, props.style);
  if (losesFinger(drawn)) faults.push(`${describe(drawn)} can't be scrolled: the pager around it takes the touch`);
  if (keepsFinger(drawn))
    faults.push(`${describe(drawn)} takes touches from the list or the selectable text inside it`);
  // When this prop changes, a plain view is added to the native views or removed from them, and all its children are
  // mounted again.
  if (type === 'View' && props['aria-hidden'] === false && props.collapsable !== false)
    faults.push(`"aria-hidden" changes on a view without "collapsable"`);
  if (isRemotePicture(drawn) && !props.onError)
    faults.push(`${describe(drawn)} stays empty if the network fails once, because it isn't a RetriedImage`);
  if (Platform.OS === 'android') return faults;

  // A tap on the status bar scrolls a list to its top, but only if exactly one scroll view accepts this.
  if (type === 'RCTScrollView' && props.horizontal && props.scrollsToTop !== false)
    faults.push(`A tap on the status bar scrolls no list, because ${describe(drawn)} lacks scrollsToTop={false}`);
  faults.push(...buttonsWithin(drawn).map((button) => `VoiceOver can't reach ${describe(button)}`));
  // iOS removes the native views inside a view with "display: none", and react-native-gesture-handler doesn't find them
  // again afterwards.
  if (isClosed(props.style) && within(drawn.child).some(takesGestures))
    faults.push(`${describe(drawn)} has "display: none" and contains a gesture recogniser`);
  return faults;
}
