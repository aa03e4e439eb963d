/*
 * Checks which pictures of a work offer their template, and how a stored template is turned into
 * the parameters for a new picture. The first table passes works to `hasTemplate`. The other tests
 * give `markupParams` a template and compare the markup, elements, image and sentences that it
 * returns.
 */
import type { TemplateBody } from '@/api/catalogue';

import { hasTemplate } from './MakeSameButton';
import { markupParams } from './sameTemplate';

const picture = { image: 'a.jpg', width: 1, height: 1 };

// A number is one template for the work, so 57 counts with a single picture but not with three. A
// list holds picture indexes: [0, 2] matches 2 but not 1, and a missing index doesn't match [2].
test.each([
  [undefined, 0, 1, false],
  [0, 0, 1, false],
  [57, undefined, 1, true],
  [57, 0, 3, false],
  [[0, 2], 2, 3, true],
  [[0, 2], 1, 3, false],
  [[2], undefined, 1, false],
])('templates %j offer the picture at %s of %i: %s', (templates, index, count, isOffered) => {
  expect(hasTemplate({ id: 1, templates, images: Array(count).fill(picture) }, index)).toBe(isOffered);
});

const html = '<component name="Watermark2"></component><component name="Watermark-left"></component><component name="Title"></component>';

test('the first signature becomes one of its own, in the colour that it had', () => {
  // The new signature takes its suffix from the clock, so a fixed time makes its name predictable:
  // `Watermark99`.
  jest.spyOn(Date, 'now').mockReturnValue(99);
  // The colour holds markup characters and `$&`, which `String.replace` would expand in a
  // replacement string. It must arrive escaped in the attribute but unchanged in the element's
  // data.
  const watermarkData = { color: '"><b>$&', size: 20, opacity: 0.5, componentScale: 2, position: { offsetX: 1, offsetY: 2 } };
  const { template, elements } = markupParams({ html, watermarkData }, [{ name: 'Watermark' }, { name: 'Date' }]);
  expect(template.html).toBe(
    '<component name="Watermark99" default-color="&quot;&gt;&lt;b&gt;$&amp;"></component><component name="Watermark"></component><component name="Title"></component>',
  );
  expect(elements.map(({ name }) => name)).toEqual(['Date', 'Watermark99']);
  expect(elements[1]).toMatchObject({
    name: 'Watermark99', ignoreAppend: true, componentScale: 2, data: { size: { default: 20 }, color: { default: '"><b>$&' } },
  });
});

test('a template without a signature’s look, a picture or a sentence gets what every new picture has', () => {
  const { template, elements, image, sentences } = markupParams({ html });
  expect(template.html!.match(/name="Watermark"/g)).toHaveLength(2);
  expect(elements).toEqual([]);
  expect(image).toEqual({ uri: 'login_background', width: 750, height: 1334 });
  expect(sentences[0].author).toBe('张继');
});

test('the default template keeps the shape and the picture that it was used with', () => {
  const used = {
    type: 'default-template',
    viewbox: { width: 750, height: 1000 },
    defaultImage: { uri: 'https://a.test/a$&.jpg', width: 3, height: 4 },
    components: { image: { data: { componentImage: { default: 'login_background' } } } },
    html: '<div style="width:{viewboxWidth};height:{viewboxHeight}"></div>',
  } as unknown as TemplateBody;
  expect(markupParams(used).template).toMatchObject({
    type: null,
    adjustCanvas: 'backgroundColor',
    components: { image: { data: { componentImage: { default: 'https://a.test/a$&.jpg' } } } },
    html: '<div style="width:750;height:1000"></div>',
  });
});
