/*
 * Renders a picture on a bench, taps it, and checks which settings open and how they change the
 * document. `tap` takes the callbacks from the props of the panel's element, so the tests call
 * them directly instead of operating sliders. `read` fetches the current record again after an
 * edit.
 */
import { act, fireEvent, screen } from '@testing-library/react-native';
import { Image } from 'react-native';

import { renderOnBench } from '../../../../../test/renderOnBench';
import type { StylePanelProps } from '../../../component';
import { ImageComponent } from './ImageComponent';
import type { ImageRecord } from './record';

const picture: ImageRecord = {
  id: 'a',
  type: 'image',
  name: 'image',
  data: { uri: '/photo.jpg' },
  viewbox: { width: 400, height: 300 },
  position: { x: 0, y: 0 },
  style: { width: 400, height: 300 },
  containerStyle: {},
  shadowStyle: {},
};

/** Taps the picture. `edits` contains the callbacks of the panel that opens. */
async function tap(more: Partial<ImageRecord>) {
  const bench = renderOnBench({ ...picture, ...more }, (props) => <ImageComponent {...props} />);
  // Opened beforehand so that the test with a mask picture can see a panel being closed. Without
  // it, `panel` could be undefined from the start.
  bench.openPanel({ draw: () => null });
  await act(async () => fireEvent.press(screen.UNSAFE_getAllByType(Image)[0]));
  const read = () => bench.find('a') as ImageRecord;
  const edits =
    bench.state.panel &&
    (bench.state.panel.draw(bench.state.document) as { props: Required<StylePanelProps<ImageRecord>> }).props;
  // `edits` is undefined if the tap leaves no panel open, and the assertion hides that from the
  // type checker.
  return { bench, read, edits: edits! };
}

// Texts must match completely, so the row "阴影颜色", which stays mounted, doesn't count as the tab
// "阴影".
test.each([
  ['a photo', {}, ['样式', '阴影', '边框', '蒙板', '不透明度'], ['图片颜色', '贴纸编辑']],
  ['a frame whose colour can change', { canChangeColor: true }, ['图片颜色'], ['蒙板颜色']],
  ['a picture without shadow', { disableShadow: true }, ['样式', '边框', '蒙板'], ['阴影']],
  ['a sticker', { elementId: 3, canChangeColor: true }, ['大小', '颜色', '贴纸编辑'], ['不透明度', '边框']],
  ['a logo', { name: 'logo', canChangeColor: true }, ['大小', 'LOGO编辑'], ['颜色']],
])('opens the panel of %s', async (_, more, texts, missing) => {
  await tap(more);
  texts.forEach((text) => expect(screen.queryAllByText(text).length).toBeGreaterThan(0));
  missing.forEach((text) => expect(screen.queryByText(text)).toBeNull());
});

it('closes the open panel for a picture with a mask picture', async () => {
  const { bench } = await tap({ data: { uri: '/photo.jpg', maskImage: '/heart.png' } });
  expect(bench.state.panel).toBeUndefined();
});

it('changes border and picture in one undo step, each starting from the previous one', async () => {
  const { bench, read, edits } = await tap({});
  act(() => edits.onContainerStyleUpdate({ borderWidth: 60 }));
  expect(bench.state.steps).toHaveLength(1);
  act(() => {
    // The second edit must see the border of the first: 30 - 10 gives the picture a radius of 20.
    // With a record from before both edits it would be 30.
    edits.onContainerStyleUpdate({ borderWidth: 10 }, true);
    edits.onContainerStyleUpdate({ borderRadius: 30 }, true);
  });
  expect(bench.state.steps).toHaveLength(3);
  expect(read()).toMatchObject({
    containerStyle: { borderWidth: 10, borderRadius: 30 },
    style: { width: 380, height: 280, borderRadius: 20 },
  });
});

it('adds a border or shadow when the user chooses a colour for it', async () => {
  const { read, edits } = await tap({});
  act(() => edits.onContainerStyleUpdate({ borderColor: '#ffd012' }, true));
  act(() => edits.onShadowStyleUpdate({ shadowColor: '#375bf5' }, true));
  // The new border is 2% of 400, which is 8, so the width becomes 400 - 2 * 8 = 384.
  expect(read()).toMatchObject({
    containerStyle: { borderWidth: 8 },
    shadowStyle: { shadowColor: '#375bf5', shadowRadius: 6 },
    style: { width: 384 },
  });
  act(() => edits.onContainerStyleUpdate({ borderColor: '#000000' }, true));
  expect(read().containerStyle).toMatchObject({ borderWidth: 8, borderColor: '#000000' });
});

it('covers the picture with a colour until another picture is chosen', async () => {
  const { read, edits } = await tap({});
  act(() => edits.onDataUpdate({ maskColor: '#00000080' }, true));
  expect(read().data).toEqual({ uri: '/photo.jpg', maskColor: '#00000080', maskType: 'color' });
  act(() => edits.onDataUpdate({ uri: '/other.jpg' }, true));
  // The colour stays stored, but an empty `maskType` keeps it from being drawn.
  expect(read().data).toEqual({ uri: '/other.jpg', maskColor: '#00000080', maskType: '' });
});
