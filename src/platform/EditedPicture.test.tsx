/*
 * Checks that the drawing leaves no gap beside a picture whose width isn't a whole number of
 * points.
 */
import { render } from '@testing-library/react-native';
import { StyleSheet } from 'react-native';
import { Image } from 'react-native-svg';

import { EditedPicture } from './EditedPicture';

it('fills its view with the picture, even if the size is a fraction of a point', () => {
  const size = { width: 1000, height: 700 };
  const colors = [1, 0, 0, 0, 0, 1, 0, 0, 0, 0, 1, 0];
  const edit = { isMirrored: false, turns: 0, area: { x: 0, y: 0, ...size }, colors };
  const picture = { ...size, format: 'JPEG', full: 'a.jpg', preview: 'b.jpg' } as const;
  const screen = render(<EditedPicture {...{ picture, edit }} width={100.7} height={70.49} />);

  const widths = [];
  // Walks outwards from the image, so the width of the SVG comes before that of the view around
  // it. Only native views, whose type is a string, count.
  for (let view = screen.UNSAFE_getByType(Image).parent; view; view = view.parent) {
    const { width } = StyleSheet.flatten(view.props.style) ?? {};
    if (typeof view.type === 'string' && width) widths.push(width);
  }
  expect(widths).toEqual(['100%', 100.7]);
});
