import { DeviceEventEmitter } from 'react-native';

import { keyboard } from './keyboard';

jest.mock('./system', () => ({ system: { os: 'android', windowSize: () => ({ height: 900 }) } }));

it("reports that Android's keyboard has closed, although its position excludes the system bars", () => {
  const onChange = jest.fn();
  keyboard.onChange(onChange);
  DeviceEventEmitter.emit('keyboardDidShow', { endCoordinates: { screenY: 560 } });
  DeviceEventEmitter.emit('keyboardDidHide', { endCoordinates: { screenY: 900 - 52 - 48 } });
  expect(onChange.mock.calls).toEqual([[560], [null]]);
});
