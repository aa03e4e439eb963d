/** Applies a template that the user has chosen, either to the picture in the open editor or to a new one. */
import type { TemplateRecord, WholeTemplate } from '@/api/templates';
import { pickFeatureSentence } from '@/models/featureSentences';
import type { PictureReference } from '@/models/pickedPictures';
import { bringFontsOf } from '@/services/fontDownload';
import { jsonStore } from '@/services/jsonStore';
import { NavigationStack } from '@/services/navigation/NavigationStack';
import type { Navigator } from '@/services/navigation/Navigator';

/** Which templates a list contains, and what a chosen template is used for. */
export interface TemplateTarget {
  /** Whether the chosen template starts a new picture even if an editor is open. */
  startFromTemplate?: boolean;
  /** The editor that receives the chosen template. Without it, the template starts a new picture. */
  _parent?: { setTemplate?: (content: any) => void };
  /**
   * With true, only templates of the markup editor are listed; with false, only those of the photo editor. By default,
   * both are listed.
   */
  poemMode?: boolean;
}

/** Templates with the tag 特殊句子 always start a new picture, for whose photo the app suggests matching sentences. */
const wantsSentences = ({ tags }: TemplateRecord) => tags?.includes('特殊句子');

/** `navigator` belongs to the screen of the catalogue on which the user has chosen the template. */
export function applyTemplate(
  template: WholeTemplate,
  { startFromTemplate, _parent }: TemplateTarget,
  navigator: Navigator,
) {
  recentTemplates.add(template.id).catch(() => undefined);
  const setTemplate = _parent?.setTemplate;
  if (startFromTemplate || !setTemplate || wantsSentences(template)) return beginWith(template, navigator);
  setTemplate(contentOf(template));
  leaveCatalogue(navigator);
}

const contentOf = ({ content, imageThumb }: WholeTemplate) => ({ ...content, preview: imageThumb });

/** Closes the screens of the catalogue, of which several may be open on top of the editor. */
function leaveCatalogue(navigator: Navigator) {
  const open = NavigationStack.navigator?.openScreens() ?? [];
  const below = open.findLastIndex((route) => route !== 'templateList' && route !== 'templateTag');
  navigator.popN(open.length - 1 - below);
}

/** Starts a new picture with a template, and opens the album so that the user can choose a photo for it. */
export function beginWith(template: WholeTemplate, navigator: Navigator) {
  bringFontsOf(template.content);
  const onPicture = (photo: PictureReference, picker: Navigator) => void openEditor(template, photo, picker);
  navigator.push('imagePicker', { _parent: { onPicture } });
}

/** Opens the editor in place of the album. */
async function openEditor(template: WholeTemplate, image: PictureReference, picker: Navigator) {
  const content = contentOf(template);
  if (wantsSentences(template)) {
    const picture = { ...image, tags: template.tags, template: content };
    return picker.replace('photoIdentify', {
      orgImage: picture,
      preImage: picture,
      finalImage: picture,
      imageStyle: 0,
      force: true,
    });
  }
  const sentences = [template.defaultSentence ?? (await pickFeatureSentence())];
  picker.replace(content.html ? 'photoWorking' : 'photoEditorIndex', { image, sentences, template: content });
}

const [recentKey, mostRecent] = ['recent-templates', 10];

/** The ids of the templates that were used most recently, newest first. */
export const recentTemplates = {
  async read(): Promise<number[]> {
    const ids = await jsonStore.get<number[]>(recentKey).catch(() => null);
    return Array.isArray(ids) ? ids : [];
  },
  add: (id: number) =>
    jsonStore.update<number[]>(recentKey, (ids) => {
      const others = Array.isArray(ids) ? ids.filter((other) => other !== id) : [];
      return [id, ...others].slice(0, mostRecent);
    }),
};
