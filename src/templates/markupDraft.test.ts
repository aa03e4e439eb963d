/*
 * Checks how the editor's state is folded into a draft, and how hidden components are cut from the
 * layout. The helpers build the two sides that must agree: `place` writes the markup of a
 * component, and `placed` wraps snapshots as the canvas holds them. The first two tests run the
 * whole of `markupDraft`; the last one calls only the cutting step, which changes the template
 * that it is given.
 */
import { markupDraft, saveDraftFilterRemove } from './markupDraft';
import type { ComponentSnapshot } from './records';

const place = (name: string, style = 'top:1') => `<div style="${style}" rel="${name}"><component name="${name}" /></div>`;

/**
 * The keys differ from the names on purpose: snapshots must be found by the component's `name`,
 * not by its key on the canvas.
 */
const placed = (snapshots: Record<string, ComponentSnapshot>) =>
  Object.fromEntries(Object.entries(snapshots).map(([name, data]) => [`t:${name}`, { name, getComponentData: () => data }]));

it('folds into the template what the user changed, and leaves out what is hidden', () => {
  // This font has a file, so it must end up in `applyFont` and leave `default` alone.
  const font = { id: 43, name: '隶书', file: 'a.ttf' };
  const template = {
    html: `<div>${place('title')}${place('gone')}{elements}</div>`,
    components: { title: { data: { text: { default: 'old' }, font: { default: 'default' } } }, gone: {} },
  };
  // The empty text must replace 'old', since only undefined counts as unchanged. The null entry
  // stands for a component that went away and must be skipped.
  const draft = markupDraft(
    {
      template,
      childComponents: {
        ...placed({
          title: { text: '', font, componentScale: 2, subComponentData: [] },
          gone: { hidden: true },
          Date1: { color: '#fff', position: { offsetX: 1, offsetY: 2 } },
          Date2: { hidden: true },
          Watermark1: { size: 12, color: '#000', componentScale: 1 },
        }),
        't:removed': null,
      },
      elements: [{ name: 'Date1', data: { color: {} } }, { name: 'Date2' }],
    },
    { picture: { uri: 'a.jpg', width: 3, height: 4 }, sentence: { content: '春' }, templateCanvas: { adjustWidth: 40 } },
  );

  // No `adjustHeight` was passed, so it becomes 0.
  expect(draft?.template).toMatchObject({
    html: `<div>${place('title')}{elements}</div>`,
    components: { title: { componentScale: 2, data: { text: { default: '' }, font: { default: 'default', applyFont: font } } } },
    watermarkData: { size: 12, color: '#000', componentScale: 1 },
    defaultImage: { uri: 'a.jpg', width: 3, height: 4 },
    sentence: { content: '春' },
    adjustWidth: 40,
    adjustHeight: 0,
    ignoreDefaultSentence: true,
  });
  // `toMatchObject` tolerates additional keys, so only this line proves that `gone` was deleted.
  expect(Object.keys(draft!.template.components!)).toEqual(['title']);
  // `Date2` is hidden and drops out. The colour of `Date1` had no default and receives the one
  // from its snapshot.
  expect(draft?.elements).toEqual([
    expect.objectContaining({ name: 'Date1', position: { offsetX: 1, offsetY: 2 }, ignoreDefaultColor: true, data: { color: { default: '#fff' } } }),
  ]);
  // The draft is made from a deep copy, so the canvas's template keeps its old text.
  expect(template.components.title.data.text.default).toBe('old');
  expect(markupDraft({ elements: [] }, {})).toBeUndefined();
});

it('opens with the built-in font that took the place of a downloaded one', () => {
  // Only the earlier font has a file. The chosen one has none, so it replaces both `applyFont` and
  // `default`.
  const [earlier, chosen] = [{ id: 43, name: '隶书', file: 'a.ttf' }, { id: 1, name: 'Quillet', family: 'Heiti SC' }];
  const template = { components: { title: { data: { font: { default: 'default', applyFont: earlier } } } } };
  const draft = markupDraft({ template, childComponents: placed({ title: { font: chosen } }), elements: [] }, {});
  expect(draft?.template.components?.title.data).toEqual({ font: { default: chosen, applyFont: chosen } });
});

// Each row holds a title, the layout, and what remains after `x` is hidden. A block goes along
// with `x` only if it holds no other component and no `{elements}`. In the last row `x2` stays,
// because the search for the name includes its closing quote.
it.each([
  ['in two blocks', `<div a><div b>${place('x')}</div>${place('y')}</div>`, `<div a><div b></div>${place('y')}</div>`],
  ['with a closing tag', `<div a><div b><component name='x'></component></div></div>`, '<div a></div>'],
  ['beside another one', `<div a><component name="x"/><component name="y"/></div>`, '<div a><component name="y"/></div>'],
  ['beside the place of added ones', '<div a><component name="x"/>{elements}</div>', '<div a>{elements}</div>'],
  ['nowhere', place('x2'), place('x2')],
])('cuts a hidden component %s', (_, html, rest) => {
  const template = { html };
  saveDraftFilterRemove(template, { x: { hidden: true } });
  expect(template.html).toBe(rest);
});
