import { Alert, type AlertButton } from 'react-native';

import { alerts } from './alerts';
import { appState } from './appState';

jest.mock('./system', () => ({ system: { os: 'android' } }));
jest.mock('./appState', () => ({ appState: { onChange: jest.fn() } }));
const [tell] = jest.mocked(appState.onChange).mock.lastCall!;

/** On Android's screen, which has room for one. */
let shown: { title: string; buttons: AlertButton[] } | undefined;
let isInFront = true;
jest.spyOn(Alert, 'alert').mockImplementation((title, _, buttons = []) => {
  if (isInFront) shown = { title, buttons };
});

function bringInFront(isThere: boolean) {
  isInFront = isThere;
  tell(isThere ? 'active' : 'background');
}

function press() {
  const [button] = shown!.buttons;
  shown = undefined;
  button.onPress!();
}

it('asks one thing after the other on Android, and again what nobody could see', () => {
  const answers: string[] = [];
  const ask = (title: string) => alerts.show(title, '', [{ text: '好', onPress: () => answers.push(title) }]);

  ask('草稿');
  ask('新版本');
  expect(shown?.title).toBe('草稿');
  press();
  expect(shown?.title).toBe('新版本');
  press();

  alerts.show('服务器维护中');
  alerts.show('服务器维护中');
  press();
  expect(shown).toBeUndefined();

  bringInFront(false);
  ask('发布');
  ask('付款');
  expect(shown).toBeUndefined();
  bringInFront(true);
  press();
  press();
  expect(answers).toEqual(['草稿', '新版本', '发布', '付款']);
});
