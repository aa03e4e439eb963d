/*
 * Plays through the queue of `alerts` with a simulated screen: `shown` holds what the user sees,
 * `bringInFront` moves the app between background and foreground, and `press` answers the oldest
 * alert. The queue and `shown` outlive each test, so every test must answer all its alerts.
 */
import { Alert } from 'react-native';

import { alerts } from './alerts';
import { appState } from './appState';
import type { AlertButton } from './contracts';
import { system } from './system';

jest.mock('./system', () => ({ system: { os: 'android' } }));
jest.mock('./appState', () => ({ appState: { onChange: jest.fn(), current: jest.fn() } }));
/**
 * `alerts.ts` registers its listener during the import, after its own imports have run, so the
 * last call is the one it made.
 */
const [tell] = jest.mocked(appState.onChange).mock.lastCall!;

/**
 * The alerts on the screen. Android shows only one at a time, and both systems lose alerts that are requested in the
 * background.
 */
let shown: { title: string; buttons: AlertButton[] }[] = [];
jest.spyOn(Alert, 'alert').mockImplementation((title, _, buttons = []) => {
  if (appState.current() === 'background') return;
  shown = [...(system.os === 'android' ? [] : shown), { title, buttons: buttons as AlertButton[] }];
});

function bringInFront(isThere: boolean) {
  const state = isThere ? 'active' : 'background';
  // The state must change before the listener runs, because showing an alert asks for the current
  // state.
  jest.mocked(appState.current).mockReturnValue(state);
  tell(state);
}

/**
 * The alert leaves the screen before its handler runs, since the handler may show the next one.
 */
const press = () => shown.shift()!.buttons[0].onPress?.();

it.each(['android', 'ios'] as const)(
  'shows alerts on %s that were requested in the background, and none twice',
  (os) => {
    jest.replaceProperty(system, 'os', os);
    const answers: string[] = [];
    const ask = (title: string) => alerts.show(title, '', [{ text: '好', onPress: () => answers.push(title) }]);

    ask('草稿');
    bringInFront(false);
    ask('发布');
    ask('付款');
    bringInFront(true);
    // On iOS all three alerts are open by now. On Android only the first is, and each answer
    // brings up the next.
    while (shown.length > 0) press();
    expect(answers).toEqual(['草稿', '发布', '付款']);

    bringInFront(false);
    bringInFront(true);
    expect(shown).toEqual([]);
  },
);

it('shows one alert after another on Android, and no duplicates', () => {
  jest.replaceProperty(system, 'os', 'android');
  alerts.show('草稿', '', [{ text: '好' }]);
  alerts.show('新版本', '', [{ text: '好' }]);
  expect(shown[0].title).toBe('草稿');
  press();
  expect(shown[0].title).toBe('新版本');
  press();

  alerts.show('服务器维护中');
  alerts.show('服务器维护中');
  press();
  expect(shown).toEqual([]);
});

it.each(['android', 'ios'] as const)(
  'asks again on %s when a final answer comes before the alert can have been read',
  (os) => {
    jest.useFakeTimers();
    jest.replaceProperty(system, 'os', os);
    const discard = jest.fn();
    bringInFront(false);
    alerts.show('草稿', '', [{ text: '丢弃', onPress: discard, isFinal: true }]);
    jest.advanceTimersByTime(1000);
    bringInFront(true);
    // An early answer shows the alert again and restarts the reading time. Without the restart,
    // the second press would come after 700 ms, longer than the 600 ms that suffice below.
    for (const time of [250, 450]) {
      jest.advanceTimersByTime(time);
      press();
    }
    jest.advanceTimersByTime(1000);
    // Another app or a system dialog covers the alert.
    bringInFront(false);
    bringInFront(true);
    press();
    expect(discard).not.toHaveBeenCalled();
    jest.advanceTimersByTime(600);
    press();
    expect(discard).toHaveBeenCalledTimes(1);
    expect(shown).toEqual([]);
    jest.useRealTimers();
  },
);
