/**
 * What published pictures were made of. The app sends a template with the names "image0", "image1" … in
 * the places of the phone's own pictures, and those pictures beside it.
 */
import { plainFileName } from '@/platform/fileNames';
import { changePictures } from '@/templates/changePictures';
import type { WorkingDraft } from '@/templates/draftRecords';
import { forOthers } from '@/templates/forOthers';
import { textOfValue } from '@/templates/markup/encoding';
import { textLimit } from '@/templates/textLimit';

import { Refusal, type Viewer } from '../../contracts';

/** Characters; nobody draws so much by hand. */
const largestTemplate = 1_000_000;
/** With thousands of them an editor keeps a phone busy for minutes; people have made some hundreds. */
const mostComponents = 1000;

function countComponents(template: { components?: unknown; pages?: unknown }, text: string): number {
  const pages = [template, ...(Array.isArray(template.pages) ? template.pages : [])];
  const onPages = pages.flatMap((page) => (Array.isArray(page?.components) ? page.components : []));
  return onPages.length + (text.match(/<component\b/gi)?.length ?? 0);
}

/** Of the web, the name of a picture that ships with the app, or the place of the photo to come. */
const isPublic = (address: string) => /^(https?:.*|[\w-]*|\{[\w.]+\})$/i.test(address);

/** Apps have sent more than others are to have. What isn't made as an editor makes it says nothing that we know of. */
export function withoutMore(sent: object): object {
  try {
    return forOthers(sent as WorkingDraft);
  } catch {
    return sent;
  }
}

/** The text to keep: with the pictures that were sent along, and without addresses that lead nowhere but on the phone. */
export function keepTemplate(template: object, pictures: string[], { address }: Viewer): string {
  const uploads = address('/uploads/');
  const kept = changePictures(withoutMore(template), (named) => {
    const [, place] = /^image(\d+)$/.exec(named) ?? [];
    if (place) return pictures[Number(place)] ?? '';
    if (named.startsWith(uploads)) return named.slice(address('/').length - 1);
    return isPublic(named) ? named : '';
  });
  const isDrawable = textLimit();
  let isTooLarge = false;
  const text = JSON.stringify(kept, (field, value) => {
    isTooLarge ||= typeof value === 'string' && !isDrawable(field, value);
    return value;
  });
  if (isTooLarge || text.length > largestTemplate || countComponents(kept, text) > mostComponents)
    throw new Refusal('模板太大了，请删去一些内容，或选择不保存模板');
  return text;
}

/**
 * An upload, or what the templates and the sample works are made of: as a path, or by the address that the service had
 * for the author. It stands alone, in a list, or in an attribute of markup.
 */
const ownFolder =
  /((?:^|[",])\s*)(?:http:\/\/(?:localhost|\d+\.\d+\.\d+\.\d+)(?::\d+)?)?(?=\/(?:uploads|samples|stickers|masks|fonts)\/)/g;

/** Apps show these as they come, and some end when one is no text. */
const texts = ['tips', 'preview', 'uri'];

/** A template may be anybody's, and phones keep old apps for years, which take it as it is. */
function harmless(field: string, value: any): unknown {
  if (field === 'file') return plainFileName(value) ?? '';
  if (texts.includes(field)) return textOfValue(value);
  // Its words stand in the draft box, which some apps can't open any more when they are none.
  const words = field === 'sentence' ? 'content' : field === 'sentenceContent' || value?.dataType ? 'default' : '';
  return value?.[words] === undefined ? value : { ...value, [words]: textOfValue(value[words]) };
}

/** Somebody's words may begin with "pH: 7". */
const onPhone = /^((file|content|ph|assets-library):\/|blob:)/i;

/** With the addresses by which this viewer reaches the service, and none that lead into a phone. */
export function readTemplate(kept: string, { address }: Viewer): object {
  const origin = address('/').slice(0, -1);
  const addressOf = (text: string) => (onPhone.test(text) ? '' : text.replace(ownFolder, `$1${origin}`));
  const isDrawable = textLimit();
  const read = (field: string, text: string) => {
    // Earlier versions of the service have kept these.
    if (!isDrawable(field, text)) return '';
    return field === 'text' ? text : addressOf(text);
  };
  return JSON.parse(kept, (field, value) => harmless(field, typeof value === 'string' ? read(field, value) : value));
}
