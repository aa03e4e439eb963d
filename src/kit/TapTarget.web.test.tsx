/** @jest-environment jsdom */
import { act } from 'react';

import { TapTarget } from './TapTarget.web';

jest.mock('react-native', () => jest.requireActual('react-native-web'));
jest.mock('@/platform/system', () => ({ besideColumn: () => 50 }));

const page = document.createElement('div');
document.body.append(page);
const root = jest.requireActual('react-dom/client').createRoot(page);

const calls: string[] = [];
const say = (what: string) => () => void calls.push(what);
const element = (id: string) => page.querySelector<HTMLElement>(`[data-testid="${id}"]`)!;

function pointer(type: string, id: string, x: number) {
  const event = new MouseEvent(type, { bubbles: true, clientX: x, clientY: 7, detail: 1 });
  act(() => void element(id).dispatchEvent(Object.assign(event, { isPrimary: true, pointerType: 'mouse' })));
}

/**
 * Simulates a press that lasts `held` milliseconds and moves `moved` points to the right. Returns the callbacks that
 * were called.
 */
function press(id: string, held = 0, moved = 0, x = 60) {
  pointer('pointerdown', id, x);
  jest.advanceTimersByTime(held);
  pointer('pointermove', id, x + moved);
  pointer('pointerup', id, x + moved);
  pointer('click', id, x + moved);
  return calls.splice(0);
}

/** The current time, which must increase from test to test, because the code compares the timestamps of events. */
let now = 0;

beforeEach(() => {
  globalThis.IS_REACT_ACT_ENVIRONMENT = true;
  jest.useFakeTimers({ now: (now += 10_000) });
  // jsdom uses a separate clock for event timestamps, which fake timers don't change.
  jest.spyOn(Event.prototype, 'timeStamp', 'get').mockImplementation(() => Date.now());
  act(() =>
    root.render(
      <TapTarget hitSlop={5} testID="mask" accessible={false} onPress={say('mask')}>
        <TapTarget hitSlop={5} testID="row" onPress={say('row')}>
          <TapTarget hitSlop={5} testID="plain" aria-selected onPress={say('plain')} />
          <TapTarget hitSlop={5} testID="step" everyTap onPress={say('step')} />
          <TapTarget hitSlop={5} testID="text" onPress={say('text')} onDoublePress={say('edit')} />
          <TapTarget
            hitSlop={5}
            testID="all"
            onPress={say('tap')}
            onDoublePress={say('double')}
            onLongPress={({ x, y }) => calls.push(`long at ${x}, ${y}`)}
          />
          <input data-testid="input" />
        </TapTarget>
        <TapTarget hitSlop={5} testID="held" onPress={say('tap')} onLongPress={say('long')} />
      </TapTarget>,
    ),
  );
});
afterEach(() => {
  jest.runAllTimers();
  jest.useRealTimers();
});

it.each([
  ['plain', 399, 8, ['plain']],
  ['plain', 450, 0, []],
  ['plain', 0, 9, []],
  ['row', 0, 0, ['row']],
  ['mask', 0, 0, ['mask']],
  ['input', 0, 0, []],
  // The innermost target refuses a slow tap, and the target around it handles the tap.
  ['all', 250, 0, ['row']],
  // A surface (`accessible={false}`) doesn't handle a tap that a target on it has refused.
  ['held', 250, 0, []],
  ['all', 500, 0, ['long at 10, 7']],
  ['all', 500, 6, ['long at 10, 7']],
])('a press on "%s" for %d ms that moves %d points calls %j', (id, held, moved, expected) => {
  expect(press(id, held, moved)).toEqual(expected);
});

it.each([
  ['all', 0, 'tap', 'double'],
  // This target has no `onLongPress`, so a slow tap is still a tap.
  ['text', 350, 'text', 'edit'],
])('distinguishes double taps on "%s" from single taps, which wait for a second one', (id, held, single, double) => {
  expect(press(id)).toEqual([]);
  expect(press(id)).toEqual([double]);
  press(id, held);
  jest.advanceTimersByTime(300);
  expect(calls.splice(0)).toEqual([single]);
});

it.each([
  ['ignores a second quick tap, even if another view is there by then', 'plain', 'row', 299, 0, ['plain']],
  ['accepts a second tap after 300 ms', 'plain', 'row', 300, 0, ['plain', 'row']],
  ['accepts a second quick tap at another position', 'plain', 'row', 100, 40, ['plain', 'row']],
  ['accepts all quick taps with `everyTap`', 'step', 'step', 100, 0, ['step', 'step']],
  ['ignores a quick tap with `everyTap` if the first tap hit another target', 'plain', 'step', 100, 0, ['plain']],
])('%s', (_, first, second, pause, aside, expected) => {
  const [before] = press(first);
  jest.advanceTimersByTime(pause);
  expect([before, ...press(second, 0, 0, 60 + aside)]).toEqual(expected);
});

it('is a button for keyboard users and screen readers, unless it is a surface', () => {
  expect([element('plain'), element('mask')].map((each) => each.getAttribute('role'))).toEqual(['button', null]);
  // In ARIA, only elements such as tabs and options can be selected.
  expect(['pressed', 'selected'].map((state) => element('plain').getAttribute(`aria-${state}`))).toEqual([
    'true',
    null,
  ]);
  const enter = new KeyboardEvent('keydown', { key: 'Enter', bubbles: true });
  act(() => void element('plain').dispatchEvent(enter));
  act(() => element('row').click());
  expect(calls.splice(0)).toEqual(['plain', 'row']);
});
