import { AppEventBus } from './events';

const calls: string[] = [];
const first = () => calls.push('first');
const second = () => calls.push('second');

beforeEach(() => calls.splice(0));

test('listeners run at once and in order, a function added twice runs twice', () => {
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

test('a listener that leaves during an emit does not cost its neighbour the event', () => {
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

test('more listeners than the threshold are all called', () => {
  jest.spyOn(console, 'log').mockImplementation(() => undefined);
  const bus = new AppEventBus();
  bus.setMaxListeners(50);
  for (let count = 0; count < 51; count++) bus.addListener('works-item-viewable-12', () => calls.push('12'));
  bus.emit('works-item-viewable-13', true, 'all:');
  expect(calls).toEqual([]);
  bus.emit('works-item-viewable-12', true, 'all:');
  expect(calls).toHaveLength(51);
});
