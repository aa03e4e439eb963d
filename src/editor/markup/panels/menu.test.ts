/*
 * Checks which menu items a component's fields lead to, how their controls are split into pages,
 * and which values a chosen picture gives the component. Each test passes hand-made fields or
 * choices straight to the functions and compares names or values, so nothing is rendered.
 */
import type { EditorField } from '@/api/catalogue';

import { menuOf, type MenuKey, pagesOf } from './menu';
import { choiceValues } from './shapeChoice';

const field = (type: EditorField['type'], name: string, more?: Partial<EditorField>): EditorField => ({
  type,
  name,
  ...more,
});

it('offers each type of control once, in a fixed order, and none for another operating system', () => {
  const fields = [
    field('textarea', 'text'),
    field('color', 'ground'),
    field('color', 'color'),
    field('size', 'size'),
    field('font', 'font'),
  ];
  expect(menuOf(fields).map(({ key }) => key)).toEqual(['fonts', 'sizes', 'colors', 'texts']);
  // A field of type `image` has no menu item, and the colour for Android is left out because the
  // tests run as another system.
  expect(menuOf([field('image', 'photo'), field('color', 'color', { platform: 'android' })])).toEqual([]);
});

/**
 * The colour stands in the middle on purpose: it has an opacity and is sorted last, so `radius`
 * moves up and shares the page with `width`.
 */
const border = [
  field('shape', 'width', { subType: 'size' }),
  field('shape', 'color', { subType: 'color', opacity: 255 }),
  field('shape', 'radius', { subType: 'size' }),
];

it.each<[MenuKey, string[], EditorField[]]>([
  [
    'colors',
    ['color', 'ground'],
    [field('color', 'color', { opacity: 255 }), field('color', 'ground', { opacity: 255 })],
  ],
  [
    'aligns',
    ['align', 'line letter'],
    [field('align-space', 'line'), field('align', 'align'), field('align-space', 'letter')],
  ],
  // A colour with an opacity takes up a whole page, and comes last.
  ['shapes', ['width radius', 'color'], border],
  // A list of pictures to choose from takes up the whole page.
  ['shapes', ['picture'], [...border, field('shape', 'picture', { subType: 'list' })]],
])('lays out the controls of the item "%s" as %j', (key, pages, fields) => {
  expect(pagesOf(key, fields).map((page) => page.map(({ name }) => name).join(' '))).toEqual(pages);
});

it('keeps the colours of text and background different', () => {
  const choice = { image: 'card', paddingTop: 0, checkColor: 'color, ground' };
  // `checkColor` names the reference first and the value to correct second. Both colours count as
  // `#ffffff` here, so `ground` becomes `#000000`. The padding of 0 is kept, since only
  // `undefined` is skipped.
  expect(choiceValues('picture', choice, { color: '#ffffffff', ground: '#ffffff' })).toEqual({
    picture: 'card',
    vertical: '',
    horizontal: '',
    index: '',
    textPaddingTop: 0,
    ground: '#000000',
  });
  expect(choiceValues('picture', choice, { color: '#c04633', ground: '#ffffff' })).not.toHaveProperty('ground');
  // New elements have their colours in the short form, such as `#fff`.
  expect(choiceValues('picture', choice, { color: '#fff', ground: '#fff' })).toHaveProperty('ground', '#000000');
  const line = { image: 'line' };
  // The new picture has no `checkColor`, so the one of the replaced picture applies, and `ground`
  // goes from `#ffffff` back to the value of `color`.
  expect(choiceValues('picture', line, { color: '#000', ground: '#ffffff' }, choice)).toHaveProperty(
    'ground',
    '#000000',
  );
  expect(choiceValues('picture', line, { color: '#000', ground: '#ffffff' }, line)).not.toHaveProperty('ground');
});
