/*
 * Checks that a pager scrolls back to its current page when its width changes, but not on its
 * first layout.
 */
import { fireEvent, render, screen } from '@testing-library/react-native';
import { ScrollView } from 'react-native';

import { Pager } from '@/widgets/Pager';

it('stays on its page when the screen is rotated', () => {
  const pager = (width: number) => (
    <Pager width={width} startPage={1}>
      {[0, 1, 2]}
    </Pager>
  );
  const scrollTo = jest.spyOn(ScrollView.prototype, 'scrollTo').mockImplementation();
  render(pager(390));
  const strip = () => screen.UNSAFE_getByType(ScrollView);
  const lay = (width: number) => fireEvent(strip(), 'contentSizeChange', width, 300);
  lay(3 * 390);
  expect(scrollTo).not.toHaveBeenCalled();
  screen.rerender(pager(844));
  // The new width must be rendered first, because the handler compares it with the last one: page
  // 1 moves from 390 to 844.
  lay(3 * 844);
  expect(scrollTo).toHaveBeenLastCalledWith({ x: 844, animated: false });
});
