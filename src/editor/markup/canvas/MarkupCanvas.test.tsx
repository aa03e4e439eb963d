/*
 * Renders templates on the canvas and checks how taps, workbench calls and reported sizes change
 * the picture and the document behind it. `open` starts a document, gives it to a `MarkupBench`
 * and renders the canvas with that bench. The tests then drive the bench inside `act`, and read
 * the screen or `bench.state`. No real layout runs here, so tests about positions pass boxes and
 * measurements to the bench themselves. Their order matters: first the old box, then the new size,
 * then `keepPlace` with the new measurement.
 */
import { act, fireEvent, screen, waitFor } from '@testing-library/react-native';
import { StyleSheet, View } from 'react-native';
import Svg from 'react-native-svg';

import type { TemplateBody } from '@/api/catalogue';
import { localFont } from '@/content/fonts/fontChoices';
import { Config } from '@/services/Config';
import { Fonts } from '@/services/Fonts';
import type { MarkupDraft } from '@/templates/draftRecords';
import { ElementRegistry } from '@/templates/elements/ElementRegistry';

import { forOthers } from '@/templates/forOthers';

import { renderScreen } from '../../../../test/renderScreen';
import { BadgeDrawing } from '../../stamps/badges/BadgeDrawing';
import { BenchContext } from '../../workbench/bench';
import { draftOf } from '../draft';
import { startDocument } from '../edits';
import { MarkupBench } from '../MarkupBench';
import { fieldsOf } from '../values';
import { CroppedPicture } from './CroppedPicture';
import { MarkupCanvas } from './MarkupCanvas';

/**
 * `note` has no place of its own but reads `city2` from `card`, so a change of `card` must also
 * redraw `note`. The texts in `card` have names, and `a` also carries a spacing of 0 and a list of
 * disabled fields.
 */
const template: TemplateBody = {
  name: 'card',
  viewbox: { width: 300, height: 300 },
  components: {
    card: {
      data: { city2: { default: '某地' }, chineseStyle: { default: '' } },
      html: `<touchable><span>{city2}</span></touchable>
        <text name="a" width="80" font-size="9" letter-spacing="0" disable-fields="font, align">春 <b></text><text name="b">夏</text><text name="c"></text>`,
    },
    note: { data: { words: { default: '' } }, html: '<touchable><span>{component.card.city2}！</span></touchable>' },
  },
  html: '<div><div><component name="card"/></div><div><component name="note"/></div>{elements}</div>',
};

/**
 * Returns the bench, so that tests can change the document without going through the tools. The
 * date is fixed at 8 March 2024 (months count from 0), which keeps date-dependent drawings the
 * same on any day.
 */
function open(shown = template, isDraft = false) {
  globalThis.User = { username: '小满', avatar: '' } as never;
  const bench = new MarkupBench(startDocument({ template: shown, isDraft }), { date: new Date(2024, 2, 8) });
  renderScreen(
    <BenchContext value={bench}>
      <MarkupCanvas />
    </BenchContext>,
    {},
  );
  return bench;
}

// The city arrives as 苏州市 and is shown without 市. After the user has typed 姑苏, a later place must
// not overwrite it, which is why a second city is set before the last check.
it('shows the place once it is known, and the text that replaces it, also in components that refer to it', () => {
  const bench = open();
  act(() => bench.setMoment({ place: { city: '苏州市' } }));
  expect(screen.getByText('苏州！')).toBeTruthy();
  fireEvent.press(screen.getByText('苏州'));
  // `text` is undefined because the tap hit the component's own words, not one of its `text` tags.
  expect(bench.selection()).toEqual({ name: 'card', text: undefined });
  act(() => bench.setValues({ city2: '姑苏' }));
  act(() => bench.setMoment({ place: { city: '杭州市' } }));
  expect(screen.getByText('姑苏！')).toBeTruthy();
});

// Two entries are stored, so two taps must give them in order. The value is awaited because it
// reaches the document only some time after the tap.
it('shows the next almanac entry after each tap on the selected component', async () => {
  await Config.setItem('taboos', [{ taboo0: { type: 0, content: '登高' }, taboo1: { type: 1, content: '久坐' } }]);
  const bench = open();
  act(() => bench.addElement(ElementRegistry.Date4!));
  const line = () => Object.values(bench.state.document.components).at(-1)!.values.taboo;
  for (const expected of ['登高', '久坐']) {
    fireEvent.press(screen.getByText(/^[宜忌]$/));
    await waitFor(() => expect(line()).toBe(expected));
  }
});

it('changes a single text within a drawing, with the controls that the drawing allows', () => {
  const bench = open();
  fireEvent.press(screen.getByText('春'));
  // The id of a text is made of the component's name and the text's own name, so that equal names
  // in two components don't clash.
  expect(bench.selection()).toEqual({ name: 'card', text: 'card-Text-a' });
  const fields = fieldsOf(bench.selection()!, bench.state);
  expect(fields.map(({ name }) => name)).toEqual(expect.arrayContaining(['size', 'width', 'text']));
  expect(fields.map(({ name }) => name)).not.toContain('font');
  // The drawing sets the spacing to 0. The default must stay 0 and not be treated as if it were
  // absent.
  expect(fields.find(({ name }) => name === 'letterSpacing')?.default).toBe(0);
  act(() => bench.setValues({ text: '秋' }));
  expect(screen.getByText('秋')).toBeTruthy();
  expect(screen.getByText('夏')).toBeTruthy();
  act(bench.undo);
  expect(screen.getByText('春')).toBeTruthy();
});

// The third text is named `2` on purpose: if texts without names were numbered by position, the
// second could get the same name, and a change of one would show up in both. Each word must
// therefore appear exactly once.
it('changes only one of several texts without names', () => {
  const texts = '<text>春</text><text>夏</text><text name="2">秋</text>';
  const bench = open({ ...template, components: { card: { html: `<touchable>${texts}</touchable>` } } });
  fireEvent.press(screen.getByText('夏'));
  act(() => bench.setValues({ text: '冬' }));
  for (const words of ['春', '冬', '秋']) expect(screen.getAllByText(words)).toHaveLength(1);
});

it('renders each text in the font of its own data entry, also if the font was loaded later', async () => {
  const brush = { id: 66, name: '毛笔', file: 'brush.otf' };
  // Stands in for the real loading: it registers the font in `Fonts.loadedFonts` under its file
  // name, with the family `Brush`, before the promise resolves.
  jest
    .spyOn(Fonts, 'loadFont')
    .mockImplementation(
      async (font) => (Fonts.loadedFonts[font.file!] = { ...font, family: 'Brush', traditionalChinese: false }),
    );
  const data = { title: { type: 'font', default: '' }, note: { type: 'font', default: brush } } as const;
  const words = (entry: string) => `<div><span style="font-family:{${entry}}">${entry}</span></div>`;
  const html = `<touchable>${words('title')}${words('note')}</touchable>`;
  const bench = open({ ...template, components: { card: { data, html } } });
  // Lets the pending promises finish, so that `brush` is loaded after the first render and the
  // drawing has to pick it up.
  await act(async () => undefined);
  fireEvent.press(screen.getByText('title'));
  // Changes the entry `title` alone. The text that uses `note` must keep `Brush`.
  act(() => bench.setFont('title', localFont('Shufa')));
  const families = ['title', 'note'].map((text) => StyleSheet.flatten(screen.getByText(text).props.style).fontFamily);
  expect(families).toEqual(['Liu Jian Mao Cao', 'Brush']);
});

// At full size the gradient would have 30000 × 20000 = 600 million pixels. It must stay below 25
// million, but keep its ratio of 1.5 so that it isn't distorted.
it('limits the number of pixels of a huge gradient, so that phones have enough memory for it', () => {
  const shade = `<linear-gradient style="width:30000;height:20000" linear='{"colors":["#000","#fff"]}'/>`;
  open({ ...template, components: { card: { html: `<touchable>${shade}</touchable>` } } });
  const box = screen.UNSAFE_getAllByType(View).find(({ props }) => StyleSheet.flatten(props.style)?.width === 30000)!;
  // Layout events don't occur by themselves in tests, so the size of the box is reported by hand.
  fireEvent(box, 'layout', { nativeEvent: { layout: { x: 0, y: 0, width: 30000, height: 20000 } } });
  const { width, height } = screen.UNSAFE_getByType(Svg).props;
  expect([width / height, width * height < 25e6]).toEqual([expect.closeTo(1.5), true]);
});

it('hides hints in the finished picture, and removes only texts that still have their placeholder', () => {
  const bench = open();
  const { Rectangle, Text, Image, Location, QR } = ElementRegistry;
  const badge = { name: 'Badge', html: '<svg name="C1"></svg><svg name="B6"></svg>' };
  for (const element of [Text, Image, Location, badge, QR, Rectangle])
    act(() => bench.addElement(element!, element === Rectangle));
  expect(screen.getByText(/单击设置矩形格式/)).toBeTruthy();
  expect(screen.getByText(/未获取到地址/)).toBeTruthy();
  expect(screen.getByText('二维码说明')).toBeTruthy();
  act(bench.clearSelected);
  // Removes the added `Text`, which nobody has written in. The other elements stay even though
  // some of them still show hints, which `showHints(false)` then hides.
  act(() => bench.removeUnwritten());
  act(() => bench.showHints(false));
  expect(screen.queryByText(/单击|未获取|说明|请上传/)).toBeNull();
  // Removes the number from each generated name, so that the list can be compared without knowing
  // the numbers.
  const left = Object.keys(bench.state.document.components).map((name) => name.replace(/\d+/, ''));
  expect(left).toEqual(['card', 'note', 'Image', 'Location', 'Badge', 'QR', 'Rectangle']);
});

// The changes to `a` and `b` are two seconds apart and become one step. The change to `c` follows
// `b` by only 200 ms, but `chineseStyle` was changed in between, so it gets its own step. Three
// undos therefore lead from `c` back to no values at all.
it('combines quick changes of the same value into one undo step, but not across a change of another value', () => {
  const now = jest.spyOn(Date, 'now').mockReturnValue(10_000);
  const bench = open();
  const change = (values: object, time: number) => {
    now.mockReturnValue(time);
    act(() => bench.setValuesOf({ name: 'card' }, values));
  };
  change({ city2: 'a' }, 10_000);
  change({ city2: 'b' }, 12_000);
  change({ chineseStyle: 'x' }, 12_100);
  change({ city2: 'c' }, 12_200);
  act(bench.undo);
  expect(bench.state.document.components.card.values).toEqual({ city2: 'b', chineseStyle: 'x' });
  act(bench.undo);
  act(bench.undo);
  expect(bench.state.document.components.card.values).toEqual({});
  now.mockRestore();
});

it('keeps the line breaks of text that is enlarged with a slider or a pinch', () => {
  const data = { size: 20, width: 100, letterSpacing: 1, lineHeight: 0 };
  const words = (text: string) => ({
    data: {
      ...Object.fromEntries(Object.entries(data).map(([name, value]) => [name, { default: value }])),
      text: { default: text, room: 30 },
    },
    html: '<span>{text}</span>',
  });
  const bench = open({
    viewbox: { width: 300, height: 300 },
    components: { verse: words('春'), poem: words('春夏秋冬'.repeat(4)) },
    html: '<div><component name="verse"/><component name="poem"/></div>',
  });
  const verse = () => bench.state.document.components.verse.values;
  act(() => bench.select('verse'));
  // From size 20 to 40 everything doubles: width 100 becomes 200 and spacing 1 becomes 2. The
  // sizes 30 and 50 on the way must leave no trace, so the result depends on the values at the
  // start.
  for (const size of [30, 50, 40]) act(() => bench.setValues({ size }, size === 40));
  expect(verse()).toEqual({ size: 40, width: 200, letterSpacing: 2 });
  // At size 80 the width would be 400 and at 90 it would be 450, so both stop at the page's 300.
  // Size 20 must give 100 again, which fails if the width is derived from the limited 300.
  const widths = [80, 90, 20].map((size) => {
    act(() => bench.setValues({ size }));
    return verse().width;
  });
  // The edge of the page limits the width, until the text gets its former size again.
  expect(widths).toEqual([300, 300, 100]);
  act(() => bench.grow(bench.state.document.components.poem, 1.5));
  expect(bench.state.document.components.poem.values).toMatchObject({ size: 17 });
});

// The box grows from 100 × 20 to 200 × 40. Keeping the centre needs an offset of -50 and -10. In a
// column only the horizontal centre is kept, as the top edge belongs below the text above. In a
// row nothing is moved, because neighbours lie on both sides.
it.each([
  ['that has its own position on its centre', 'position:absolute', { x: -50, y: -10 }],
  ['in a column below the text above it', '', { x: -50, y: 0 }],
  ['in a row beside its neighbours', 'flex-direction:row', { x: 0, y: 0 }],
])('keeps an enlarged text %s', (_, style, offset) => {
  const data = { size: { default: 20 }, align: { default: 'center' } };
  const bench = open({
    viewbox: { width: 300, height: 300 },
    components: { verse: { data, html: '<span>春</span>' } },
    html: `<div><div style="${style}"><component name="verse"/></div></div>`,
  });
  const verse = () => bench.state.document.components.verse;
  const small = { x: 100, y: 50, width: 100, height: 20 };
  act(() => bench.select('verse'));
  act(() => bench.takeBox({ id: 'verse', ...small, rotate: 0, isDragging: false }));
  act(() => bench.setNumber({ name: 'verse' }, { size: 40 }, true));
  // The new measurement still has the old top left corner, as a layout gives it before any
  // correction. `keepPlace` has to turn the difference in size into an offset.
  act(() => bench.keepPlace(verse(), () => ({ ...small, width: 200, height: 40 })));
  expect(verse().offset).toEqual(offset);
});

it('keeps an enlarged element on the page, and returns it to its place with its former size', () => {
  const bench = open();
  act(() => bench.addElement(ElementRegistry.Date4!));
  const date = () => Object.values(bench.state.document.components).at(-1)!;
  const { name } = date();
  // Plays the part of the layout: the corner follows the offset, and the size follows the scale.
  const measure = () => {
    const { offset, scale } = date();
    // At a scale of 1, the layout makes this element only as wide as its text.
    return { x: 20 + offset.x, y: 100 + offset.y, width: scale === 1 ? 100 : 235 * scale, height: 60 * scale };
  };
  // Does one slider step in the order that the bench needs: the box before the change, the new
  // scale, then the correction with the new box.
  const slide = (componentScale: number) => {
    act(() => bench.takeBox({ id: name, ...measure(), rotate: 0, isDragging: false }));
    act(() => bench.setNumber({ name }, { componentScale }, true));
    act(() => bench.keepPlace(date(), measure));
    return [measure().x, measure().y].map(Math.round);
  };
  // The growth counts from a width of 235, not 100: at 1.1 the left edge moves by 11.75, from 20
  // to 8. At 1.2 it would be -3.5 and stops at the page's edge, 0. At 2 the element is 470 wide,
  // more than the page, so it is centred: (300 - 470) / 2 = -85. Back at 1 it returns to 20 and
  // 100.
  const seen = [1.1, 1.2, 2, 6, 1].map(slide);
  expect(seen).toEqual([
    [8, 97],
    [0, 94],
    [-85, 70],
    [-555, -30],
    [20, 100],
  ]);

  // An element that sticks out keeps its centre.
  act(() => bench.change(name, { offset: { x: -60, y: -110 } }));
  // The element starts at -40 and -10. At 0.5 it loses 117.5 in width and 30 in height, and half
  // of each moves the corner to 19 and 5. The page's edges don't limit it here, as the -157 at
  // scale 2 shows.
  expect([0.5, 2, 1].map(slide)).toEqual([
    [19, 5],
    [-157, -40],
    [-40, -10],
  ]);
});

// A box of 600 on a page of 300 would be moved to -150 if it were centred like an enlarged
// element. Then the words would jump, so the left edge must stay at 20.
it('keeps the words of an added text in place while its box gets wider than the page', () => {
  const bench = open();
  act(() => bench.addElement(ElementRegistry.Text!));
  const text = () => Object.values(bench.state.document.components).at(-1)!;
  const { name } = text();
  const measure = () => ({ x: 20 + text().offset.x, y: 20, width: text().values.width ?? 200, height: 40 });
  act(() => bench.takeBox({ id: name, ...measure(), rotate: 0, isDragging: false }));
  act(() => bench.setNumber({ name }, { width: 600 }, true));
  act(() => bench.keepPlace(text(), measure));
  expect(measure()).toMatchObject({ x: 20, width: 600 });
});

// The reported 340 must survive the second change of the text. If writing reset the length to the
// template's 300, nothing would report 340 again.
it('keeps the length of a page that follows its text while the user is typing', () => {
  const bench = open({ ...template, autoresize: 'height' });
  const write = (city2: string) => act(() => bench.writeValues({ name: 'card' }, { city2 }));
  write('姑苏城外');
  act(() => bench.takeLength(340));
  // The view of the page doesn't report a length that hasn't changed.
  write('姑苏城外寒');
  expect(bench.size().height).toBe(340);
});

// The other template has no `card`, so undo must bring back the components and their values
// together with the old markup.
it('restores the picture when a change of template is undone', () => {
  const bench = open();
  act(() => bench.setValuesOf({ name: 'card' }, { city2: '姑苏' }));
  act(() =>
    bench.setTemplate({ name: 'other', viewbox: { width: 300, height: 300 }, html: '<div><span>空</span></div>' }),
  );
  expect(screen.queryByText('姑苏')).toBeNull();
  act(bench.undo);
  expect(screen.getByText('姑苏')).toBeTruthy();
  act(bench.redo);
  expect(screen.getByText('空')).toBeTruthy();
});

// The offset follows each new measurement: a width of 100 gives (300 - 100) / 2 = 100, and a width
// of 40 gives 130. Once the user has moved the component, measurements no longer change it.
it('centres a component in its container until the user moves it', () => {
  const bench = open({
    viewbox: { width: 300, height: 300 },
    components: { title: { html: '<span>题</span>' } },
    html: '<div><component name="title" align="center" container-width="300" container-height="60"/></div>',
  });
  const title = () => bench.state.document.components.title;
  const measure = (width: number) => act(() => bench.centre(title(), { width, height: 20 }));
  measure(100);
  measure(40);
  expect(title().offset).toEqual({ x: 130, y: 20 });
  // Centring is not a change by the user, so it must not add an undo step.
  expect(bench.state.steps).toHaveLength(1);
  act(() => bench.change('title', { offset: { x: 10, y: 20 } }));
  measure(100);
  expect(title().offset).toEqual({ x: 10, y: 20 });
});

// Covers a badge within a component (`day`) and one directly in the page's markup, which the
// document lists as `badge-1`.
it('selects a component by a tap on its photo or badge, and stores the colour that further taps choose', () => {
  const badge = '<svg name="B5" width="60" height="100"></svg>';
  const bench = open({
    viewbox: { width: 300, height: 300 },
    components: { photo: { html: '<img src="{image}" width="90" height="60">' }, day: { html: badge } },
    html: `<div><div><component name="photo"/><component name="day"/></div>${badge}<svg name="Z9"></svg></div>`,
  });
  const photo = () => screen.UNSAFE_getByType(CroppedPicture);
  for (const uri of ['/one.jpg', '/two.jpg']) {
    act(() => bench.setPicture({ uri, width: 90, height: 60 }));
    expect(photo().props.address).toBe(uri);
  }
  fireEvent.press(photo());
  expect(bench.selection()?.name).toBe('photo');
  const names = ['day', 'badge-1'];
  const colours = () => names.map((name) => bench.state.document.components[name].badge?.colorStyle);
  // The first tap only selects the badge, the second changes its colour. The index works because
  // `names` has the same order as the badges on the page.
  names.forEach((name, at) => {
    const tap = () => fireEvent.press(screen.UNSAFE_getAllByType(BadgeDrawing)[at]);
    tap();
    expect(bench.selection()?.name).toBe(name);
    tap();
  });
  expect(colours()).toEqual([1, 1]);
  // The draft is made before the undo, so it contains both colours. A document started from its
  // template must get the colour of `badge-1` back.
  const { template: kept } = draftOf(bench.state.document, bench.state.moment);
  act(bench.undo);
  expect(colours()).toEqual([1, undefined]);
  expect(startDocument({ template: kept }).components['badge-1'].badge).toEqual({ colorStyle: 1 });
});

// The draft was made in 2023 in 苏州市, while the bench in `open` starts in 2024 without a place. A
// reopened draft must show the former, and a template prepared with `forOthers` the latter.
it('keeps day and place in the badges of a draft, and shows other users their own', () => {
  const badges: TemplateBody = { html: '<div><svg name="B5"></svg><svg name="B6"></svg></div>' };
  const moment = { date: new Date(2023, 9, 31), place: { city: '苏州市', district: '姑苏区' } };
  const draft = draftOf(startDocument({ template: badges }), moment);
  const shown = (kept: MarkupDraft, isDraft: boolean) => {
    open(kept.template, isDraft);
    const { day } = screen.UNSAFE_getByType(BadgeDrawing).props;
    return [day.getFullYear(), screen.queryByText(/苏州市/) !== null];
  };
  expect([shown(draft, true), shown(forOthers(draft) as MarkupDraft, false)]).toEqual([
    [2023, true],
    [2024, false],
  ]);
});

// The second bench is never given a place, so what it shows can only come from the draft.
it('shows the same place in a badge before and after its draft is reopened', () => {
  const bench = open({ html: '<div><svg name="B6"></svg></div>' });
  act(() => bench.setMoment({ place: { city: '苏州市', district: '姑苏区', address: '平江路' } }));
  const shown = () => screen.getByText(/苏州市/).props.children;
  const before = shown();
  open(draftOf(bench.state.document, bench.state.moment).template, true);
  expect(shown()).toBe(before);
});
