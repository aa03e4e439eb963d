/*
 * Switches between the tabs and checks that text typed in the library survives.
 */
import { act, fireEvent, screen } from '@testing-library/react-native';

import { renderScreen } from '../../../test/renderScreen';
import { PickerTabs } from './PickerTabs';

beforeEach(() => jest.useFakeTimers());
afterEach(() => jest.useRealTimers());

it('keeps the state of the library while the album is shown', async () => {
  // Answers each request with empty lists, which is enough for the library to render.
  globalThis.post = jest.fn(async (): Promise<any> => ({ category: [], photos: [] }));
  renderScreen(<PickerTabs Album={() => null} />, {});
  // Searches anew at each call, because the field comes and goes with the tabs.
  const field = () => screen.queryByPlaceholderText('请输入图片关键词');
  async function open(title: string) {
    fireEvent.press(screen.getAllByText(title).at(-1)!);
    // Text fields only become editable shortly after they appear.
    await act(() => jest.advanceTimersByTimeAsync(300));
  }

  await open('图库');
  fireEvent.changeText(field()!, '雪');
  await open('相册');
  // The library is hidden here, not unmounted, or the text would be lost.
  expect(field()).toBeNull();
  await open('图库');
  expect(field()?.props.value).toBe('雪');
});
