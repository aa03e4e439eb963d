import { act, renderHook } from '@testing-library/react-native';
import { createElement, useState } from 'react';

import type { RendererProps, StylePanelProps } from '../component';
import { DelayedEdit } from '../controls/pendingEdits';
import type { DocumentComponent } from '../photo/document/types';
import { useComponentEdits } from './useComponentEdits';

const start: DocumentComponent = {
  id: 'a', type: 'text', data: { text: '月' }, style: { fontSize: 20, color: '#fff' }, position: { x: 1, y: 2 },
};
const saved = jest.fn();
const Panel = (_: StylePanelProps) => null;

/** A canvas that keeps the record. */
function draw() {
  return renderHook(() => {
    const [component, setComponent] = useState(start);
    const onComponentUpdate = (changed: DocumentComponent) => {
      saved(changed);
      setComponent(changed);
    };
    // `page` and `canvasScale` can be left out because the style of `start` has no width or
    // height, so the hook returns before it measures what is in sight.
    const props = { component, onComponentUpdate } as RendererProps;
    return { component, setComponent, ...useComponentEdits(props, (panel) => createElement(Panel, panel), { keyboardOffset: 330 }) };
  }).result;
}

beforeEach(() => saved.mockClear());

it('draws previews and records the final value alone', () => {
  const result = draw();
  act(() => result.current.onStyleUpdate({ fontSize: 30 }));
  act(() => result.current.onStyleUpdate({ color: '#000' }));
  // A preview replaces the earlier one of the same field as a whole: the font size goes from 30
  // back to the recorded 20 once only a colour is tried.
  expect(result.current.style).toEqual({ fontSize: 20, color: '#000' });
  expect(saved).not.toHaveBeenCalled();
  act(() => result.current.onStyleUpdate({ fontSize: 40 }, true));
  // The final value is merged into the record, not into the preview, so the colour '#000' that was
  // only tried is gone.
  expect(result.current.style).toEqual({ fontSize: 40, color: '#fff' });
  expect(saved.mock.calls).toEqual([[{ ...start, style: { fontSize: 40, color: '#fff' } }]]);
});

it('keeps changes of one moment, of the panel and of the frame', () => {
  const result = draw();
  // All four calls use the callbacks of one drawing, as happens when changes arrive before the
  // canvas draws again. The frame passes a record that still has font size 20, but only its
  // `position` differs from what was drawn, so the 40 saved just before survives.
  const { current } = result;
  act(() => {
    current.onStyleUpdate({ fontSize: 40 }, true);
    current.onStyleUpdate({ color: '#000' }, true);
    current.frame.onComponentUpdate({ ...current.component, position: { x: 5, y: 6 } });
    current.onContainerStyleUpdate({ padding: 0 }, true);
  });
  expect(result.current.component).toEqual({
    ...start, style: { fontSize: 40, color: '#000' }, position: { x: 5, y: 6 }, containerStyle: { padding: 0 },
  });
});

it('changes the record as it stands after an undo', () => {
  const result = draw();
  act(() => result.current.onStyleUpdate({ fontSize: 40 }, true));
  // Another object as the record makes the hook drop the one it had saved, so the next edit starts
  // from font size 20 and not 40.
  act(() => result.current.setComponent({ ...start }));
  act(() => result.current.onStyleUpdate({ color: '#000' }, true));
  expect(result.current.style).toEqual({ fontSize: 20, color: '#000' });
});

it('draws what an undo brings back, and not what was tried before it', () => {
  const result = draw();
  act(() => result.current.onStyleUpdate({ color: '#000' }));
  // The preview '#000' was tried over the earlier record object, so it no longer counts once this
  // one is drawn.
  act(() => result.current.setComponent({ ...start, style: { color: '#f00' } }));
  expect(result.current.style).toEqual({ color: '#f00' });
});

it('opens a panel that knows what was still held back', () => {
  const shown = jest.fn();
  EventEmitter.addListener('pe-show-editor', shown);
  const result = draw();
  // The text would wait 1000 ms. Focusing flushes it first, and the panel gets the record just
  // saved, although the canvas has not drawn it yet.
  new DelayedEdit((text: string) => result.current.onDataUpdate({ text }, true), 1000).set('花');
  act(() => result.current.frame.onFocus());
  const [panel, ...offsets] = shown.mock.lastCall!;
  expect(panel.props.component.data.text).toBe('花');
  expect(offsets).toEqual([0, 330]);
});
