import { act, fireEvent, render, screen } from '@testing-library/react-native';
import { useState } from 'react';

import type { SentenceRecord } from '@/api/sentences';
import { Navigator } from '@/services/navigation/Navigator';

import { newComposition } from './composition';
import { TextWords } from './TextTools';

jest.useFakeTimers();

it('replaces the author together with the verse when a verse is chosen from the library', () => {
  const push = jest.spyOn(Navigator.prototype, 'push').mockReturnValue(undefined);
  const given = { imageStyle: 0, photo: { uri: 'a.jpg', width: 900, height: 1200 } };
  let sentence: SentenceRecord | undefined = { content: '行到水穷处', author: '王维', source: '终南别业' };
  function Composer() {
    const [composition, change] = useState(newComposition({ ...given, sentence }, { width: 390, height: 500 }));
    sentence = composition.sentence;
    return <TextWords name="content" composition={composition} onChange={change} />;
  }
  render(<Composer />);
  fireEvent.press(screen.getByText('从句子库中选取'));
  const [[, library]] = push.mock.calls as unknown as [string, { setSentence: (chosen: SentenceRecord) => void }][];
  const chosen = { id: 7, content: '白日依山尽', author: '王之涣' };
  act(() => library.setSentence(chosen));
  act(() => jest.runAllTimers());
  expect(sentence).toEqual(chosen);
});
