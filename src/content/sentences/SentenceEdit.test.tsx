/*
 * Checks that the back button of the sentence editor asks first while the text differs from the
 * original sentence, and closes the screen directly once it matches again.
 */
import { act, fireEvent, screen } from '@testing-library/react-native';

import { alerts } from '@/platform/alerts';
import { NavigationStack } from '@/services/navigation/NavigationStack';

import { renderScreen } from '../../../test/renderScreen';
import SentenceEdit from './SentenceEdit';

test('asks for confirmation before changes to a sentence are lost, but not without changes', async () => {
  jest.useFakeTimers();
  // The replaced dialog does nothing, so no button is chosen and the screen stays open after the
  // first attempt.
  const ask = jest.spyOn(alerts, 'show').mockImplementation(() => undefined);
  const [pop, setOptions] = [jest.fn(), jest.fn()];
  renderScreen(<SentenceEdit item={{ id: 7, content: '江枫渔火', author: '张继' }} editMode />, { pop, setOptions });
  // Text fields only become editable shortly after they appear.
  await act(() => jest.advanceTimersByTimeAsync(300));
  const leave = () => fireEvent.press(screen.getByLabelText('返回'));
  fireEvent.changeText(screen.getByLabelText('句子内容'), '江枫渔火对愁眠');
  expect(setOptions).toHaveBeenCalledWith({ gestureEnabled: false });
  leave();
  expect(ask).toHaveBeenCalledWith('放弃修改吗？', expect.anything(), expect.anything());
  expect(pop).not.toHaveBeenCalled();
  // Typing the original text again makes the form count as unchanged, since it compares the
  // current text with the initial values.
  fireEvent.changeText(screen.getByLabelText('句子内容'), '江枫渔火');
  NavigationStack.justMoved.clear();
  leave();
  expect(pop).toHaveBeenCalledTimes(1);
  jest.useRealTimers();
});
