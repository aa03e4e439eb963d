import { act, fireEvent, render, screen } from '@testing-library/react-native';

import { TextStylePanel } from './TextStylePanel';

jest.mock('../../../workbench/SheetHeader', () => ({ SheetHeader: ({ children }: { children: unknown }) => children }));
jest.useFakeTimers();

it('keeps the new text when the user switches tabs', () => {
  const changed = jest.fn();
  const page = { width: 1080, height: 1440, components: [] };
  const component = { id: 'a', type: 'text' as const, data: { text: '旧' }, style: {} };
  render(<TextStylePanel component={component} page={page} onDataUpdate={changed} />);
  const open = (tab: string) => fireEvent.press(screen.getByText(tab));

  open('文本');
  // Text fields are rendered only after the sheet has stopped moving.
  act(() => jest.advanceTimersByTime(300));
  fireEvent.changeText(screen.getByLabelText('文本内容'), '新');
  fireEvent(screen.getByLabelText('文本内容'), 'blur');
  expect(changed).toHaveBeenCalledWith({ text: '新' }, true);
  open('样式');
  open('文本');
  expect(screen.getByLabelText('文本内容').props.value).toBe('新');
});
