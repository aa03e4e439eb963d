/** How the template of somebody's work becomes the beginning of an own picture. */
import type { ComponentDefinition, TemplateBody } from '@/api/catalogue';
import type { WorksRecord } from '@/api/works';
import { beginWith } from '@/content/templates/chosenTemplate';
import { ask } from '@/models/ask';
import { fallbackSentence } from '@/models/featureSentences';
import { quietLandscape } from '@/models/pickedPictures';
import { API } from '@/services/endpoints';
import { bringFontsOf } from '@/services/fontDownload';
import { Navigator } from '@/services/navigation/Navigator';
import { ElementRegistry } from '@/templates/elements/ElementRegistry';
import { escapeMarkup } from '@/templates/markup/tree';
import { deepCopy } from '@/templates/plainRecords';

/** The work was made with a template of the catalogue, whose id it carries; otherwise it lists the pictures that have one. */
const catalogueId = ({ templates }: WorksRecord) => (Array.isArray(templates) ? 0 : Number(templates) || 0);

export const openTemplate = (works: WorksRecord, index = 0) =>
  catalogueId(works) > 0 ? openFromCatalogue(catalogueId(works)) : openFromWorks(works.id, index);

const broken = { result: 'error', message: '抱歉，模板数据错误' };

async function openFromCatalogue(templateId: number) {
  const { template } = await ask(API.templates.info, { templateId });
  if (!template?.content) throw broken;
  beginWith(template);
}

/** What the work's own editor has kept: a document of the photo editor, or a template of the markup editor with what was added. */
async function openFromWorks(worksId: number, index: number) {
  const { template: kept }: { template?: any } = await ask(API.works.templates, { works_id: worksId, imageIdx: index });
  if (!kept) throw broken;
  const template = kept.template ?? kept;
  bringFontsOf(template);
  if (template.version === 'v2') new Navigator().push('photoEditorIndex', { template });
  else new Navigator().push('photoWorking', markupParams(template, [...(kept.predefinedElements ?? []), ...(kept.elements ?? [])]));
}

/** What the markup editor opens with. */
export function markupParams(body: TemplateBody, added: ComponentDefinition[] = []) {
  const image = body.defaultImage ?? quietLandscape;
  const { template, signature } = withOwnSignature(withFixedCanvas(body));
  return {
    image,
    imageStyle: 0,
    sentences: [body.sentence ?? fallbackSentence],
    template,
    elements: signature ? [...added.filter(({ name }) => !/^Watermark/.test(name ?? '')), signature] : added,
  };
}

/** The default template takes the shape of the user's picture. Here it keeps the one that it was given. */
function withFixedCanvas(body: TemplateBody): TemplateBody {
  if (body.type !== 'default-template') return body;
  const { viewbox, defaultImage } = body;
  const template = deepCopy(body);
  const picture: any = template.components?.image?.data?.componentImage;
  if (defaultImage && picture?.default === quietLandscape.uri) picture.default = defaultImage.uri;
  return {
    ...template,
    type: null,
    adjustCanvas: 'backgroundColor',
    html: template.html?.replaceAll('{viewboxWidth}', `${viewbox?.width}`).replaceAll('{viewboxHeight}', `${viewbox?.height}`),
  };
}

const signatureName = /(\sname=)(["'])Watermark[^"']*\2/g;

/**
 * Signatures were numbered in the picture that the template comes from. The first one becomes a component
 * of its own, which looks as it did there and shows the new author's name.
 */
function withOwnSignature(template: TemplateBody): { template: TemplateBody; signature?: ComponentDefinition } {
  const html = template.html?.replace(signatureName, '$1$2Watermark$2');
  const look = template.watermarkData;
  if (!html || !look || html.search(signatureName) < 0) return { template: { ...template, html } };

  const name = `Watermark${Date.now()}`;
  const colour = look.color ? ` default-color="${escapeMarkup(look.color)}"` : '';
  const signature: any = deepCopy(ElementRegistry.Watermark);
  for (const field of ['size', 'color', 'opacity'] as const) {
    if (look[field] !== undefined) signature.data[field].default = look[field];
  }
  if (look.font) signature.data.font.applyFont = look.font;
  const { position, rotateDeg, componentScale } = look;
  return {
    template: { ...template, html: html.replace(/\sname=(["'])Watermark\1/, () => ` name="${name}"${colour}`) },
    // Its tag stands in the markup already.
    signature: { ...signature, name, ignoreAppend: true, ...(position && { position, rotateDeg, componentScale }) },
  };
}
