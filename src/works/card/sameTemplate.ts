/** How the template of somebody's work becomes the beginning of an own picture. */
import type { WorksRecord } from '@/api/works';
import { beginWith } from '@/content/templates/chosenTemplate';
import { ask } from '@/models/ask';
import { API } from '@/services/endpoints';
import { bringFontsOf } from '@/services/fontDownload';
import { Navigator } from '@/services/navigation/Navigator';
import { photosIn, withCopiesOf } from '@/templates/ownPhotos';

/** The work was made with a template of the catalogue, whose id it carries; otherwise it lists the pictures that have one. */
const catalogueId = ({ templates }: WorksRecord) => (Array.isArray(templates) ? 0 : Number(templates) || 0);

export const openTemplate = (works: WorksRecord, index = 0) =>
  catalogueId(works) > 0 ? openFromCatalogue(catalogueId(works)) : openFromWorks(works, index);

const broken = { result: 'error', message: '抱歉，模板数据错误' };

async function openFromCatalogue(templateId: number) {
  const { template } = await ask(API.templates.info, { templateId });
  if (!template?.content) throw broken;
  beginWith(template);
}

/** What the work's own editor has kept: a document of the photo editor, or a template of the markup editor with what was added. */
async function openFromWorks({ id, user }: WorksRecord, index: number) {
  const { template: sent, ownPictures } = await ask(API.works.templates, { works_id: id, imageIdx: index });
  if (!sent) throw broken;
  // Other servers don't say whose pictures these are. Those in the user's own work mostly are the user's.
  const photos = ownPictures ?? (user?.user_id === User.user_id ? photosIn(sent) : []);
  const kept: any = await withCopiesOf(photos, sent);
  const template = kept.template ?? kept;
  bringFontsOf(template);
  if (template.version === 'v2') new Navigator().push('photoEditorIndex', { template });
  else
    new Navigator().push('photoWorking', {
      template,
      elements: [...(kept.predefinedElements ?? []), ...(kept.elements ?? [])],
    });
}
