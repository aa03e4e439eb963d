/*
 * Checks that the bar takes its first state from `TemplateData`, then follows history events, but
 * only those for the selected page.
 */
import { act, render, screen, within } from '@testing-library/react-native';
import { Image } from 'react-native';

import { TemplateData } from '@/templates/TemplateData';

import { UndoRedoBar } from './UndoRedoBar';

/**
 * A button counts as possible when its icon is tinted white.
 */
const isPossible = (label: string) =>
  within(screen.getByLabelText(label)).UNSAFE_getByType(Image).props.tintColor === '#fff';

it('tells what can be undone and redone on the page on show', () => {
  globalThis.templateSelectIndex = 1;
  TemplateData.setTemplateHistoryItem({ histories: 3, currentIndex: 3 }, 1);
  render(<UndoRedoBar />);
  const possible = () => [isPossible('撤销'), isPossible('重做')];
  expect(possible()).toEqual([true, false]);

  act(() => EventEmitter.emit('pe-update-template-history', { histories: 3, currentIndex: 2 }, 1));
  expect(possible()).toEqual([true, true]);
  // This event is for page 0 while page 1 is selected. If the bar applied it, neither button would
  // stay possible.
  act(() => EventEmitter.emit('pe-update-template-history', { histories: 1, currentIndex: 1 }, 0));
  expect(possible()).toEqual([true, true]);
  // Index 1 is the oldest of the three states, so only redo is left.
  act(() => EventEmitter.emit('pe-update-template-history', { histories: 3, currentIndex: 1 }, 1));
  expect(possible()).toEqual([false, true]);
});
