/*
 * Checks that useResults switches the loading indicator off when its tab loses setLoading.
 */
import { renderHook } from '@testing-library/react-native';

import { useResults } from './useResults';

test('the loading indicator of a search disappears when the user turns to another tab', () => {
  const setLoading = jest.fn();
  // This promise never settles, so the search is still loading when the tab is hidden.
  const fetchPage = () => new Promise<[]>(() => undefined);
  const { rerender } = renderHook(
    (isVisible: boolean) => useResults(fetchPage, { keywords: '月', setLoading: isVisible ? setLoading : undefined }),
    { initialProps: true },
  );
  expect(setLoading).toHaveBeenLastCalledWith(true);
  rerender(false);
  expect(setLoading).toHaveBeenLastCalledWith(false);
});
