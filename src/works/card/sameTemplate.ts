/** Opens the template of a published work in the editor, so that the viewer can make a similar picture (制作同款). */
import type { WorksRecord } from '@/api/works';
import { beginWith } from '@/content/templates/chosenTemplate';
import { ask } from '@/models/ask';
import { API } from '@/services/endpoints';
import { bringFontsOf } from '@/services/fontDownload';
import type { Navigator } from '@/services/navigation/Navigator';
import { copyPhotos, photosIn } from '@/templates/ownPhotos';

/**
 * Returns the id of the catalogue template that a work was made with, or 0 if its templates are stored with the work.
 * In that case `templates` lists the indexes of the pictures that have one.
 */
const catalogueId = ({ templates }: WorksRecord) => (Array.isArray(templates) ? 0 : Number(templates) || 0);

/** `navigator` belongs to the screen on which the user has tapped the button. */
export const openTemplate = (navigator: Navigator, works: WorksRecord, index = 0) =>
  catalogueId(works) > 0 ? openFromCatalogue(navigator, catalogueId(works)) : openFromWorks(navigator, works, index);

const broken = { result: 'error', message: '抱歉，模板数据错误' };

async function openFromCatalogue(navigator: Navigator, templateId: number) {
  const { template } = await ask(API.templates.info, { templateId });
  if (!template?.content) throw broken;
  beginWith(template, navigator);
}

/**
 * Opens the template that is stored with a work: a document of the photo editor (version "v2"), or a template of the
 * markup editor with the elements that its author added.
 */
async function openFromWorks(navigator: Navigator, { id, user }: WorksRecord, index: number) {
  const { template: kept, ownPictures }: { template?: any; ownPictures?: string[] } = await ask(API.works.templates, {
    works_id: id,
    imageIdx: index,
  });
  if (!kept) throw broken;
  // Not all servers return `ownPictures`, the list of pictures that belong to the user. Without it, all photos in the
  // user's own work are assumed to be the user's.
  const photos = ownPictures ?? (user?.user_id === User.user_id ? photosIn(kept) : []);
  void copyPhotos(photos);
  const template = kept.template ?? kept;
  bringFontsOf(template);
  if (template.version === 'v2') navigator.push('photoEditorIndex', { template });
  else
    navigator.push('photoWorking', {
      template,
      elements: [...(kept.predefinedElements ?? []), ...(kept.elements ?? [])],
    });
}
