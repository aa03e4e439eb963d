import { alerts } from '@/platform/alerts';
import { HttpError } from '@/platform/failures';
import { network } from '@/platform/network';
import { wait } from '@/platform/promises';

import { NotRepeated, sendOnce } from './sendOnce';

test("asks the user before it repeats a request, if the server doesn't recognise repeated requests", async () => {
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

test('uses the same id while a request is running, and a new one after a request that never left the device', async () => {
  globalThis.User = { knowsPublications: true } as never;
  const names: string[] = [];
  const send = (answer: Promise<void>) =>
    sendOnce({ content: '晚安' }, (sendId) => (names.push(sendId), answer)).catch(() => undefined);
  await Promise.all([send(wait(10)), send(wait(10))]);
  expect(names[1]).toBe(names[0]);

  const connection = jest.spyOn(network, 'isConnected').mockResolvedValue(false);
  await send(Promise.reject(new HttpError('Network Error', 'NETWORK')));
  connection.mockRestore();
  await send(Promise.resolve());
  expect(new Set(names).size).toBe(3);
});
