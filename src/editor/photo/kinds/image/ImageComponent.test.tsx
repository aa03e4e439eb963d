import { act, render, screen } from '@testing-library/react-native';
import { createElement, type ReactElement, useState } from 'react';

import type { RendererProps, StylePanelProps } from '../../../component';
import { ComponentFrame } from '../../../frame/ComponentFrame';
import { ImageComponent } from './ImageComponent';
import type { ImageRecord } from './record';

const page = { width: 1080, height: 1440 };
const picture: ImageRecord = {
  id: 'a', type: 'image', name: 'image', data: { uri: '/photo.jpg' }, viewbox: { width: 400, height: 300 },
  position: { x: 0, y: 0 }, style: { width: 400, height: 300 }, containerStyle: {}, shadowStyle: {},
};

const saved = jest.fn();
const shown = jest.fn();
const hidden = jest.fn();
EventEmitter.addListener('pe-show-editor', shown);
EventEmitter.addListener('pe-hide-editor', hidden);
beforeEach(() => jest.clearAllMocks());

/** Taps the picture on a canvas that keeps its record. Answers the panel that this asks for. */
async function tap(more: Partial<ImageRecord>) {
  function Canvas() {
    const [component, setComponent] = useState({ ...picture, ...more });
    const onComponentUpdate = (changed: ImageRecord) => {
      saved(changed);
      setComponent(changed);
    };
    return createElement(ImageComponent, { component, page, canvasScale: 1, onComponentUpdate } as RendererProps<ImageRecord>);
  }
  const canvas = render(<Canvas />);
  await act(async () => canvas.UNSAFE_getByType(ComponentFrame).props.onFocus());
  return shown.mock.lastCall?.[0] as ReactElement<Required<StylePanelProps<ImageRecord>>>;
}

test.each([
  ['a photo', {}, ['样式', '阴影', '边框', '蒙板', '不透明度'], ['图片颜色', '贴纸编辑']],
  ['a frame that takes a colour', { canChangeColor: true }, ['图片颜色'], ['蒙板颜色']],
  ['a picture without shadow', { disableShadow: true }, ['样式', '边框', '蒙板'], ['阴影']],
  ['a sticker', { elementId: 3, canChangeColor: true }, ['大小', '颜色', '贴纸编辑'], ['不透明度', '边框']],
  ['a logo', { name: 'logo', canChangeColor: true }, ['大小', 'LOGO编辑'], ['颜色']],
])('opens the panel of %s', async (_, more, texts, missing) => {
  render(await tap(more));
  await act(async () => undefined);
  texts.forEach((text) => expect(screen.queryAllByText(text).length).toBeGreaterThan(0));
  missing.forEach((text) => expect(screen.queryByText(text)).toBeNull());
});

it('closes the open panel for a picture with masks', async () => {
  await tap({ data: { uri: '/photo.jpg', maskImage: '/heart.png' } });
  expect(shown).not.toHaveBeenCalled();
  expect(hidden).toHaveBeenCalled();
});

it('changes border and picture in one step, and starts each from the one before', async () => {
  const { onContainerStyleUpdate } = (await tap({})).props;
  act(() => onContainerStyleUpdate({ borderWidth: 60 }));
  expect(saved).not.toHaveBeenCalled();
  act(() => {
    onContainerStyleUpdate({ borderWidth: 10 }, true);
    onContainerStyleUpdate({ borderRadius: 30 }, true);
  });
  expect(saved).toHaveBeenCalledTimes(2);
  expect(saved.mock.lastCall![0]).toMatchObject({
    containerStyle: { borderWidth: 10, borderRadius: 30 },
    style: { width: 380, height: 280, borderRadius: 20 },
  });
});

it('shows the size that a border leaves to the picture', async () => {
  const refreshed = jest.fn();
  EventEmitter.addListener('pe-refresh-editor', refreshed);
  const { onContainerStyleUpdate } = (await tap({})).props;
  act(() => onContainerStyleUpdate({ borderWidth: 10 }, true));
  act(() => onContainerStyleUpdate({ borderWidth: 20 }, true));
  expect(refreshed.mock.calls.map(([{ style }]) => style.width)).toEqual([380, 360]);
});

it('lays a colour over the picture until another picture is chosen', async () => {
  const { onDataUpdate } = (await tap({})).props;
  act(() => onDataUpdate({ maskColor: '#00000080' }, true));
  expect(saved.mock.lastCall![0].data).toEqual({ uri: '/photo.jpg', maskColor: '#00000080', maskType: 'color' });
  act(() => onDataUpdate({ uri: '/other.jpg' }, true));
  expect(saved.mock.lastCall![0].data).toEqual({ uri: '/other.jpg', maskColor: '#00000080', maskType: '' });
});
