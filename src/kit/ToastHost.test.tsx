import { act, render, screen } from '@testing-library/react-native';
import { StyleSheet } from 'react-native';
import type { ReactTestRendererJSON } from 'react-test-renderer';

import { keyboard } from '@/platform/keyboard';
import { toast } from '@/services/tools/feedback';
import { Screen } from '@/theme/Screen';

import { ToastHost } from './ToastHost';

afterEach(() => jest.useRealTimers());

it('shows a notice above the keyboard', () => {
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
