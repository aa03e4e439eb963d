/** How the working draft of the markup template editor is opened again. */
import type { ComponentDefinition } from '@/api/catalogue';
import { fallbackSentence } from '@/models/featureSentences';
import { quietLandscape } from '@/models/pickedPictures';
import type { LegacyDraft } from '@/templates/draftRecords';

/** What the editor's screen is opened with. */
export function editorParams(draft: LegacyDraft, watermark: ComponentDefinition) {
  const { template, elements } = withWatermark(draft, watermark);
  return {
    image: template.defaultImage ?? quietLandscape,
    imageStyle: 0,
    sentences: [template.sentence ?? fallbackSentence],
    template,
    elements,
    predefinedElements: draft.predefinedElements,
  };
}

/** The first watermark of the markup becomes a preset one, which carries the settings it was left with. */
function withWatermark({ template, elements }: LegacyDraft, watermark: ComponentDefinition) {
  const html = (template.html ?? '').replace(/name="Watermark[^"]*"/g, 'name="Watermark"');
  const settings = template.watermarkData;
  if (!settings || !/name="(Watermark"|preset-watermark)/.test(html)) {
    return { template: { ...template, html }, elements };
  }

  const { size, font, opacity, color, position, rotateDeg, componentScale } = settings;
  const colour = color ? `default-color="${color.replaceAll('"', '&quot;')}"` : '';
  const { data = {} } = watermark;
  const preset = {
    ...watermark,
    name: 'preset-watermark',
    ignoreAppend: true,
    data: {
      ...data,
      ...(size && { size: { ...data.size, default: size } }),
      ...(font && typeof font === 'object' ? { font: { ...data.font, applyFont: font } } : {}),
      ...(opacity && { opacity: { ...data.opacity, default: opacity } }),
      ...(color && { color: { ...data.color, default: color } }),
    },
    ...(position ? { position, rotateDeg, componentScale } : {}),
  };
  return {
    template: { ...template, html: html.replace('name="Watermark"', () => `name="preset-watermark" ${colour}`) },
    elements: [...elements, preset],
  };
}
