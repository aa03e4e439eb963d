/*
 * Checks how an element's fields are sorted into menu entries and pages, and what choosing a shape
 * writes into a component. The fields come from the real registry, so a change to an element there
 * can change what is expected here.
 */
import type { EditorField } from '@/api/catalogue';
import { ElementRegistry } from '@/templates/elements/ElementRegistry';

import { menuOf, type MenuKey, pagesOf } from './menu';
import { choiceValues } from './shapeChoice';

const fieldsOf = (element: string) => ElementRegistry[element]!.fields!;

it('offers each kind of control once, in one order', () => {
  const labels = (fields: EditorField[]) => menuOf(fields).map(({ label }) => label);
  // Reversed fields give the same labels, so the order is the menu's own.
  expect(labels(fieldsOf('Text').toReversed())).toEqual(['字体', '大小', '对齐', '颜色', '形状', '编辑']);
  expect(labels([{ type: 'image', name: 'photo' }, { type: 'color', name: 'color', platform: 'android' }])).toEqual([]);
});

// Each string is one page, and names within it share that page.
it.each<[string, MenuKey, string[]]>([
  ['Text', 'colors', ['color', 'backgroundColor']],
  ['Text', 'aligns', ['align', 'lineHeight letterSpacing']],
  // A colour with its opacity takes a page, and comes last.
  ['Text', 'shapes', ['borderWidth borderRadius', 'borderColor']],
  ['ArtText1', 'textStyles', ['fontSize', 'align skewX', 'bold']],
  ['ArtText1', 'strokes', ['strokeWidth strokeColor', 'shadowRadius shadowColor']],
  ['Yinzhangs', 'shapes', ['backgroundImage']],
])('lays out the controls of %s: %s', (element, key, pages) => {
  const names = pagesOf(key, fieldsOf(element)).map((page) => page.map(({ name }) => name).join(' '));
  expect(names).toEqual(pages);
});

it('keeps letters and the picture below them apart', () => {
  const choice = { image: 'card', paddingTop: 0, checkColor: 'color, ground' };
  // Cut to seven characters, '#ffffffff' equals the ground's white, so the ground turns black. A
  // padding of 0 is still written, since only undefined is left out.
  expect(choiceValues('picture', choice, { color: '#ffffffff', ground: '#ffffff' })).toEqual({
    picture: 'card', vertical: '', horizontal: '', index: '', textPaddingTop: 0, ground: '#000000',
  });
  expect(choiceValues('picture', choice, { color: '#c04633', ground: '#ffffff' })).not.toHaveProperty('ground');
});
