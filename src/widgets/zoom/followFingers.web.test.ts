/** @jest-environment jsdom */
import type { FingerListener } from './FingerArea.types';
import { followFingers } from './followFingers.web';

it('reports the right speed for a short swipe, although its first part could have been a tap', () => {
  jest.useFakeTimers();
  // jsdom uses a separate clock for event timestamps, which fake timers don't change.
  jest.spyOn(Event.prototype, 'timeStamp', 'get').mockImplementation(() => Date.now());
  const area = document.createElement('div');
  document.body.append(area);
  const listener: jest.Mocked<FingerListener> = {
    touch: jest.fn(),
    pan: jest.fn(),
    pinch: jest.fn(),
    release: jest.fn(),
  };
  followFingers(area, listener);
  const send = (type: string, clientX: number) =>
    area.dispatchEvent(Object.assign(new MouseEvent(type, { bubbles: true, clientX }), { pointerId: 1 }));

  send('pointerdown', 200);
  for (const x of [185, 170, 155, 140]) {
    jest.advanceTimersByTime(16);
    send('pointermove', x);
  }
  send('pointerup', 140);
  expect(listener.release).toHaveBeenCalledWith({ x: -15 / 16, y: 0 });
});
