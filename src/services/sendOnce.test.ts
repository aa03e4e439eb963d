import { alerts } from '@/platform/alerts';
import { HttpError } from '@/platform/failures';

import { NotRepeated, sendOnce } from './sendOnce';

test('a server that knows no names gets what may have arrived again only if the user wants it', async () => {
  globalThis.User = {} as never;
  const press = (wanted: string) =>
    jest.spyOn(alerts, 'show').mockImplementationOnce((_title, _text, buttons) => {
      buttons!.find(({ text }) => text === wanted)!.onPress!();
    });
  const request = jest.fn(async (_sendId: string) => 'there');
  const send = () => sendOnce({ content: '好' }, request);

  request.mockRejectedValueOnce({ result: 'error', message: '评论太频繁了' });
  await expect(send()).rejects.toMatchObject({ result: 'error' });
  request.mockRejectedValueOnce(new HttpError('no answer', 'TIMEOUT'));
  await expect(send()).rejects.toThrow('no answer');
  const ask = press('取消');
  await expect(send()).rejects.toThrow(NotRepeated);
  press('再次发送');
  request.mockRejectedValueOnce({ result: 'error', message: '评论太频繁了' });
  await expect(send()).rejects.toMatchObject({ result: 'error' });
  press('再次发送');
  await expect(send()).resolves.toBe('there');
  await expect(send()).resolves.toBe('there');
  expect([ask.mock.calls.length, request.mock.calls.length]).toEqual([3, 5]);
});
