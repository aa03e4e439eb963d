/** What becomes of a template that somebody has chosen. */
import type { TemplateRecord, WholeTemplate } from '@/api/templates';
import { pickFeatureSentence } from '@/models/featureSentences';
import type { PictureReference } from '@/models/pickedPictures';
import { bringFontsOf } from '@/services/fontDownload';
import { jsonStore } from '@/services/jsonStore';
import { NavigationStack } from '@/services/navigation/NavigationStack';
import { Navigator } from '@/services/navigation/Navigator';

/** Whom a list of templates is for. */
export interface TemplateTarget {
  /** A chosen one begins a new picture, though an editor is open. */
  startFromTemplate?: boolean;
  /** The editor whose picture takes the chosen one. Without it a new picture begins. */
  _parent?: { setTemplate?: (content: any) => void };
  /** Only those in markup; false: only the others. */
  poemMode?: boolean;
}

/** Those whose photo is to get sentences that suit it. */
const wantsSentences = ({ tags }: TemplateRecord) => tags?.includes('特殊句子');

export function applyTemplate(template: WholeTemplate, { startFromTemplate, _parent }: TemplateTarget) {
  recentTemplates.add(template.id).catch(() => undefined);
  const setTemplate = _parent?.setTemplate;
  if (startFromTemplate || !setTemplate || wantsSentences(template)) return beginWith(template);
  setTemplate(contentOf(template));
  leaveCatalogue();
}

const contentOf = ({ content, imageThumb }: WholeTemplate) => ({ ...content, preview: imageThumb });

/** Several of its screens may lie over the editor. */
function leaveCatalogue() {
  const open = NavigationStack.navigator?.openScreens() ?? [];
  const below = open.findLastIndex((route) => route !== 'templateList' && route !== 'templateTag');
  new Navigator().popN(open.length - 1 - below);
}

/** Asks for the photo that the new picture is to show. */
export function beginWith(template: WholeTemplate) {
  bringFontsOf(template.content);
  const onPicture = (photo: PictureReference, picker: Navigator) => void openEditor(template, photo, picker);
  new Navigator().push('imagePicker', { _parent: { onPicture } }, true);
}

/** The editor takes the picker's place. */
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

/** Ids of those used last, the newest first. */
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
