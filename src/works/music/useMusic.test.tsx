import { act, renderHook } from '@testing-library/react-native';

import type { WorksRecord } from '@/api/works';

import { useMusic } from './useMusic';

test('cards request their music only once, but again after an error and when it may have changed', async () => {
  jest.useFakeTimers();
  const request = jest.fn(async () => ({ data: { id: 3, title: '送别' } }));
  globalThis.post = request as unknown as typeof post;
  const show = async () => {
    const card = renderHook(() => useMusic({ id: 1, music: 3 } as WorksRecord, true));
    await act(async () => undefined);
    const title = card.result.current?.title;
    card.unmount();
    return title;
  };

  request.mockRejectedValueOnce(new Error('offline'));
  expect(await show()).toBeUndefined();
  expect([await show(), await show()]).toEqual(['送别', '送别']);
  expect(request).toHaveBeenCalledTimes(2);

  jest.advanceTimersByTime(3_600_000);
  request.mockResolvedValueOnce({ data: { id: 3, title: '长亭外' } });
  expect(await show()).toBe('长亭外');
  jest.useRealTimers();
});
