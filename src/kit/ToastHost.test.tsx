import { act, render, screen } from '@testing-library/react-native';
import { AccessibilityInfo, StyleSheet } from 'react-native';
import type { ReactTestRendererJSON } from 'react-test-renderer';

import { keyboard } from '@/platform/keyboard';
import { system } from '@/platform/system';
import { showBanner } from '@/services/toasts';
import { toast } from '@/services/tools/feedback';
import { Screen } from '@/theme/Screen';

import { ToastHost } from './ToastHost';

afterEach(() => {
  act(() => void jest.runAllTimers());
  jest.useRealTimers();
  jest.restoreAllMocks();
});

it('shows a toast above the keyboard', () => {
  jest.useFakeTimers();
  const onChange = jest.spyOn(keyboard, 'onChange');
  render(<ToastHost />);
  const [moveKeyboard] = onChange.mock.calls[0];
  act(() => toast('网络似乎不太给力～'));
  const bottom = () => {
    const [row] = (screen.toJSON() as ReactTestRendererJSON).children as ReactTestRendererJSON[];
    return StyleSheet.flatten(row.props.style).bottom;
  };
  act(() => moveKeyboard(Screen.height - 300));
  expect(bottom()).toBeGreaterThan(300);
  act(() => moveKeyboard(null));
  expect(bottom()).toBe(60);
});

it.each([
  ['ios', ['验证码不正确', '林知夏，你好']],
  // Android reads the toast itself, because of `aria-live`.
  ['android', []],
] as const)('announces each toast and banner once on %s', (os, expected) => {
  jest.useFakeTimers();
  jest.replaceProperty(system, 'os', os);
  const announce = jest.mocked(AccessibilityInfo.announceForAccessibilityWithOptions).mockClear();
  render(<ToastHost />);
  act(() => toast('验证码不正确'));
  act(() => void showBanner({ title: '林知夏', line: '你好', onPress: () => undefined }));
  expect(announce.mock.calls.map(([words]) => words)).toEqual(expected);
});
