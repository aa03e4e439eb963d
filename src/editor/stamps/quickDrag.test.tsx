/*
 * Checks that stamps and texts report where a drag ended even if it is over before React renders
 * again. Both components get the same props for position and change, and the same gesture is fired
 * at each.
 */
import { act, fireEvent, render, screen } from '@testing-library/react-native';
import { Text } from 'react-native';
import { GestureDetector, State } from 'react-native-gesture-handler';
import { fireGestureHandler } from 'react-native-gesture-handler/jest-utils';

import { FloatingText } from './composer/FloatingText';
import { newLook } from './look';
import { StampFrame } from './StampFrame';

const photo = { imageStyle: 0, width: 300, height: 400 };
const usualPlace = { x: 10, y: 20 };
const nothing = () => undefined;

it.each(['stamp', 'text'])('keeps the final position of a %s after a drag that ends before a render', (what) => {
  const onChange = jest.fn();
  // Neither the look nor the text has a position of its own, so both start at `usualPlace`.
  const shared = { usualPlace, photo, onChange, scale: 1, isSelected: false, onSelect: nothing };
  render(
    what === 'stamp' ? (
      <StampFrame {...shared} look={newLook}>
        {() => <Text>字</Text>}
      </StampFrame>
    ) : (
      <FloatingText
        {...shared}
        text={{ zoom: 1, align: 'left' }}
        size={{ width: 50, height: 20 }}
        isUpright={false}
        onSize={nothing}
        onEdit={nothing}
      >
        <Text>字</Text>
      </FloatingText>
    ),
  );
  // Nothing is laid out in a test, so the size of the content has to be reported by hand.
  fireEvent(screen.getByText('字'), 'layout', { nativeEvent: { layout: { x: 0, y: 0, width: 50, height: 20 } } });
  // Takes the first gesture of the first detector, so the test relies on both components listing
  // the pan gesture first.
  const [pan] = screen.UNSAFE_getAllByType(GestureDetector)[0].props.gesture.toGestureArray();
  // The drag ends before React renders.
  act(() =>
    fireGestureHandler(pan, [
      { state: State.BEGAN },
      { state: State.ACTIVE },
      { state: State.ACTIVE, translationX: 40, translationY: 60 },
      { state: State.END },
    ]),
  );
  // The start plus the translation: 10 + 40 = 50 and 20 + 60 = 80.
  expect(onChange).toHaveBeenCalledWith({ at: { x: 50, y: 80 } });
});
