import { act, screen } from '@testing-library/react-native';

import { Settings } from '@/services/Settings';

import { renderScreen } from '../../../test/renderScreen';
import { PhotoLibraryPage } from './PhotoLibrary';

const categoriesOf = (...names: string[]) => ({ category: names.map((display_name, id) => ({ id, display_name })) });

it('shows the stored categories after two seconds, and only stores those of a late response', async () => {
  jest.useFakeTimers();
  await Settings.setItem('photos-category', categoriesOf('花木'));
  let answer!: (reply: object) => void;
  globalThis.post = (({ data }: { data: { tag: string } }) =>
    new Promise((resolve) => data.tag === 'category' && (answer = resolve))) as never;
  renderScreen(<PhotoLibraryPage />, {});
  await act(() => jest.advanceTimersByTimeAsync(1900));
  expect(screen.queryByText('花木')).toBeNull();
  await act(() => jest.advanceTimersByTimeAsync(200));
  screen.getByText('花木');
  await act(async () => answer(categoriesOf('山水', '花木')));
  expect(screen.queryByText('山水')).toBeNull();
  expect(await Settings.getItem('photos-category')).toEqual(categoriesOf('山水', '花木'));
  jest.useRealTimers();
});
