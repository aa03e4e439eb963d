import { AppEventBus } from './events';

const calls: string[] = [];
const first = () => calls.push('first');
const second = () => calls.push('second');

beforeEach(() => calls.splice(0));

test('calls listeners synchronously and in order, and calls a function twice that was added twice', () => {
  const bus = new AppEventBus();
  bus.addListener('user-follow', first);
  bus.addListener('user-follow', second);
  bus.addListener('user-follow', first);
  bus.emit('user-follow');
  expect(calls).toEqual(['first', 'second', 'first']);

  bus.removeListener('user-follow', first);
  bus.removeListener('user-follow', () => calls.push('a new function'));
  calls.splice(0);
  bus.emit('user-follow');
  expect(calls).toEqual(['second', 'first']);
});

test('still calls the next listener when a listener removes itself during an event', () => {
  const bus = new AppEventBus();
  const once = () => {
    calls.push('once');
    bus.removeListener('user-follow', once);
  };
  bus.addListener('user-follow', once);
  bus.addListener('user-follow', second);
  bus.emit('user-follow');
  bus.emit('user-follow');
  expect(calls).toEqual(['once', 'second', 'second']);
});

test('calls all listeners, even if there are more than the limit for the warning', () => {
  jest.spyOn(console, 'log').mockImplementation(() => undefined);
  const bus = new AppEventBus();
  bus.setMaxListeners(50);
  for (let count = 0; count < 51; count++) bus.addListener('works-item-viewable-12', () => calls.push('12'));
  bus.emit('works-item-viewable-13', true, 'all:');
  expect(calls).toEqual([]);
  bus.emit('works-item-viewable-12', true, 'all:');
  expect(calls).toHaveLength(51);
});
