import { render, screen } from '@testing-library/react-native';
import { StyleSheet } from 'react-native';

import { textShadow } from '@/platform/textShadow';

import { VerticalText } from './VerticalText';

jest.mock('@/platform/system', () => ({ system: { os: 'android', pixelRatio: 3 } }));

it('keeps the positions of its columns on Android when the text has a shadow', () => {
  render(<VerticalText text="春" fontStyle={{ fontSize: 20, ...textShadow({ radius: 6 }) }} />);
  const { paddingLeft, marginLeft, paddingTop, marginTop } = StyleSheet.flatten(screen.getByText(/春/).props.style);
  // Android clips shadows in the horizontal padding of a text, so there are spaces beside the character instead.
  const [space] = screen.getAllByText('\u2003');
  expect({ paddingLeft, marginLeft }).toEqual({ paddingLeft: 0, marginLeft: 5 - space.props.style.fontSize });
  expect(paddingTop + marginTop).toBe(0);
  expect(paddingTop).toBeGreaterThanOrEqual(6);
});
