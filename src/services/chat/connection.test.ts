/*
 * Runs the connection on fake timers against a simulated socket or a ticket source that refuses,
 * so that hours of heartbeats, timeouts and retries pass quickly. The socket answers inside
 * `send`, which works because the connection registers a request before it sends the frame.
 */
import { Connection, Refused } from './connection';
import type { QuestionFrame } from './protocol';

jest.mock('@/platform/network', () => ({ network: { onChange: () => () => undefined } }));

/** Simulates the chat service's WebSocket, which responds to each request until `isSilent` is true. */
class Line {
  /**
   * The connection compares `readyState` with this constant of the global `WebSocket`, which this
   * class replaces. As 1 differs from 0, frames go out without waiting for `onopen`.
   */
  static readonly CONNECTING = 0;
  static opened: Line[] = [];
  static isSilent = false;
  readonly readyState = 1;
  onmessage?: (event: { data: string }) => void;
  close = jest.fn();

  constructor() {
    Line.opened.push(this);
  }

  send(frame: string) {
    const { number }: QuestionFrame = JSON.parse(frame);
    if (!Line.isSilent) this.onmessage?.({ data: JSON.stringify({ number, answer: { newest: 1 } }) });
  }
}

test('keeps the connection while the service responds, and replaces it when the service stops responding', async () => {
  jest.useFakeTimers();
  Object.assign(globalThis, { WebSocket: Line });
  const onConnected = jest.fn();
  const options = {
    server: 'http://chat.test',
    getTicket: async () => 'ticket',
    onNews: jest.fn(),
  };
  const connection = new Connection({ ...options, onConnected });
  await connection.connect();
  await jest.advanceTimersByTimeAsync(5 * 60_000);
  expect(Line.opened).toHaveLength(1);

  Line.isSilent = true;
  // The expectation is attached before the clock moves, so that the rejection is already handled
  // when the 10-second answer timer drops the connection.
  const question = expect(connection.ask('find', { limit: 1 })).rejects.toThrow('Not Connected');
  await jest.advanceTimersByTimeAsync(10_000);
  await question;
  expect(onConnected).toHaveBeenLastCalledWith(false);
  expect(Line.opened[0].close).toHaveBeenCalled();

  Line.isSilent = false;
  await jest.advanceTimersByTimeAsync(60_000);
  expect(onConnected).toHaveBeenLastCalledWith(true);
  connection.close();
  jest.useRealTimers();
});

test('requests tickets less and less often from a server that refuses them', async () => {
  jest.useFakeTimers();
  const getTicket = jest.fn(() => Promise.reject(new Refused('没有聊天')));
  const ignore = jest.fn();
  const options = { server: 'http://chat.test', onNews: ignore, onConnected: ignore };
  const connection = new Connection({ ...options, getTicket });
  await expect(connection.connect()).rejects.toThrow('没有聊天');
  await jest.advanceTimersByTimeAsync(24 * 3_600_000);
  // Pauses double from 1 second up to an hour, and chance shortens them by at most half. At the
  // fastest, 13 attempts fall into the first 2048 seconds and 46 more follow, one every 1800
  // seconds.
  expect(getTicket.mock.calls.length).toBeLessThan(70);
  connection.close();
  jest.useRealTimers();
});
