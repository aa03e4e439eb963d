import { act, fireEvent, render, screen } from '@testing-library/react-native';

import { Settings } from '@/services/Settings';
import { Siblings } from '@/services/Siblings';
import { Tools } from '@/services/Tools';

import { CheckInButton } from './CheckInButton';

jest.mock('@/services/Settings', () => ({ Settings: { getItem: jest.fn(), setItem: jest.fn(async () => undefined) } }));
jest.mock('@/services/Tools', () => ({ Tools: { toast: jest.fn(), formatDate: () => '2026-12-25' } }));
jest.mock('@/kit/Touchable', () => {
  const { Pressable } = jest.requireActual('react-native');
  return { Touchable: Pressable };
});

const request = jest.fn();
const press = async (button: Parameters<typeof fireEvent.press>[0]) => act(async () => void fireEvent.press(button));

async function openDialogue() {
  const { root } = render(<CheckInButton />);
  await press(root);
}

beforeEach(() => {
  jest.clearAllMocks();
  Siblings.destroy();
  jest.mocked(Settings.getItem).mockResolvedValue('2026-12-25');
  globalThis.User = { isLogin: true, user_id: 7 } as typeof User;
  globalThis.post = request;
});

it('checks in for the day and shows the new number of consecutive days', async () => {
  request.mockResolvedValueOnce({ result: 'success', data: { sign_day: 0, this_day_sign_in: 0 } });
  await openDialogue();
  render(Siblings.siblings[0].element as React.ReactElement);
  expect(screen.queryByText(/已连续签到/)).toBeNull();

  request.mockRejectedValueOnce({ msg: '今天来晚了' });
  await press(screen.getByText('立即签到'));
  expect(Tools.toast).toHaveBeenLastCalledWith('今天来晚了', { position: 'center' });

  request.mockResolvedValueOnce({ data: { sign_day: 1, this_day_sign_in: true } });
  await press(screen.getByText('立即签到'));
  expect(screen.getByText('今日已签到')).toBeTruthy();
  expect(screen.getByText('1')).toBeTruthy();
});

it('shows a message if the service returns no record', async () => {
  request.mockResolvedValueOnce({ data: {} });
  await openDialogue();
  expect(Siblings.siblings).toHaveLength(0);
  expect(Tools.toast).toHaveBeenCalledWith('获取签到记录出了点问题，请重试', { position: 'center' });
});

it('notifies the service once a day', async () => {
  jest.useFakeTimers();
  render(<CheckInButton />);
  await act(() => jest.advanceTimersByTimeAsync(1000));
  expect(request).not.toHaveBeenCalled();

  jest.mocked(Settings.getItem).mockResolvedValue('2026-12-24');
  request.mockResolvedValue({});
  render(<CheckInButton />);
  await act(() => jest.advanceTimersByTimeAsync(1000));
  expect(request).toHaveBeenCalledTimes(1);
  expect(Settings.setItem).toHaveBeenCalledWith('sign-7days-start', '2026-12-25');
  jest.useRealTimers();
});
