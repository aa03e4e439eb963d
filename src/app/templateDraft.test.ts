import type { ComponentDefinition, TemplateBody } from '@/api/catalogue';
import type { LegacyDraft } from '@/templates/draftRecords';

import { editorParams } from './templateDraft';

const watermark = { name: 'Watermark', data: { size: { default: 12 }, opacity: {}, color: {}, font: {} } } as ComponentDefinition;

const draft = (template: TemplateBody): LegacyDraft => ({
  template: { html: '', ...template },
  elements: [{ name: 'B1' }],
  predefinedElements: [],
});

it('carries the settings of a watermark into the first one of the markup', () => {
  const html = '<a name="Watermark12"/><a name="Watermark3"/>';
  const settings = { size: 20, color: '#fff', position: { offsetX: 1, offsetY: 0 }, rotateDeg: { angle: 30 } };
  const { template, elements } = editorParams(draft({ html, watermarkData: settings }), watermark);
  expect(template.html).toBe('<a name="preset-watermark" default-color="#fff"/><a name="Watermark"/>');
  expect(elements).toHaveLength(2);
  expect(elements[1]).toMatchObject({
    name: 'preset-watermark',
    ignoreAppend: true,
    rotateDeg: { angle: 30 },
    data: { size: { default: 20 }, color: { default: '#fff' } },
  });
  expect(watermark.data?.size.default).toBe(12);
});

it('finds a preset watermark that is there already, and adds none without settings', () => {
  const html = '<a name="preset-watermark" default-color="#000"/>';
  const again = editorParams(draft({ html, watermarkData: { opacity: 0.5 } }), watermark);
  expect(again.template.html).toBe(html);
  expect(again.elements).toHaveLength(2);
  expect(editorParams(draft({ html }), watermark).elements).toHaveLength(1);
});

it('opens a bare draft on the quiet landscape with a verse', () => {
  const { image, sentences } = editorParams(draft({}), watermark);
  expect(image).toEqual({ uri: 'login_background', width: 750, height: 1334 });
  expect(sentences[0].content?.split('\n')).toHaveLength(4);
});
