/**
 * Stores the templates from which published pictures were made. In a template that the app sends, the user's own
 * pictures are replaced by "image0", "image1" and so on; the pictures themselves are uploaded separately.
 */
import { plainFileName } from '@/platform/fileNames';
import { changePictures } from '@/templates/changePictures';
import type { WorkingDraft } from '@/templates/draftRecords';
import { forOthers } from '@/templates/forOthers';
import { textOfValue } from '@/templates/markup/encoding';
import { textLimit } from '@/templates/textLimit';

import { Refusal, type Viewer } from '../../contracts';

/** The maximum length of a template's JSON, in characters. No template that was made by hand is this large. */
const largestTemplate = 1_000_000;
/**
 * An editor needs minutes to open a template with thousands of components. The largest ones that users have made have
 * some hundreds.
 */
const mostComponents = 1000;

function countComponents(template: { components?: unknown; pages?: unknown }, text: string): number {
  const pages = [template, ...(Array.isArray(template.pages) ? template.pages : [])];
  const onPages = pages.flatMap((page) => (Array.isArray(page?.components) ? page.components : []));
  return onPages.length + (text.match(/<component\b/gi)?.length ?? 0);
}

/**
 * Whether a picture in a template can be loaded by everybody: a URL, the name of a picture that is built into the app,
 * or a placeholder such as "{userAvatar}".
 */
const isPublic = (address: string) => /^(https?:.*|[\w-]*|\{[\w.]+\})$/i.test(address);

/**
 * Removes private data that earlier versions of the app sent with templates. A template of an unknown structure is
 * returned unchanged.
 */
export function withoutMore(sent: object): object {
  try {
    return forOthers(sent as WorkingDraft);
  } catch {
    return sent;
  }
}

/**
 * Returns the JSON to store. Inserts the uploaded pictures, and removes the addresses of files on the author's device.
 */
export function keepTemplate(template: object, pictures: string[], { address }: Viewer): string {
  const uploads = address('/uploads/');
  const kept = changePictures(withoutMore(template), (named) => {
    const [, index] = /^image(\d+)$/.exec(named) ?? [];
    if (index) return pictures[Number(index)] ?? '';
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
 * Finds the URLs of this service's own files. They are stored as a path, or with the host under which the author
 * reached the service. They occur as whole strings, in lists, and in attributes of markup.
 */
const ownFolder =
  /((?:^|[",])\s*)(?:http:\/\/(?:localhost|\d+\.\d+\.\d+\.\d+)(?::\d+)?)?(?=\/(?:uploads|samples|stickers|masks|fonts)\/)/g;

/** Some older apps crash when one of these fields of a template isn't a string. */
const texts = ['tips', 'preview', 'uri'];

/**
 * Corrects values that make older apps crash. Templates can come from anybody, and older apps use them without
 * validation.
 */
function harmless(field: string, value: any): unknown {
  if (field === 'file') return plainFileName(value) ?? '';
  if (texts.includes(field)) return textOfValue(value);
  // The draft box of some older apps can't be opened when this isn't a string.
  const words = field === 'sentence' ? 'content' : field === 'sentenceContent' || value?.dataType ? 'default' : '';
  return value?.[words] === undefined ? value : { ...value, [words]: textOfValue(value[words]) };
}

/**
 * Addresses of files on a device. The slash after the colon is required, because a user's text can start with "pH: 7".
 */
const onPhone = /^((file|content|ph|assets-library):\/|blob:)/i;

/**
 * Prepares a stored template for the viewer: inserts URLs that the viewer's device can reach, and removes addresses of
 * files on the author's device.
 */
export function readTemplate(kept: string, { address }: Viewer): object {
  const origin = address('/').slice(0, -1);
  const addressOf = (text: string) => (onPhone.test(text) ? '' : text.replace(ownFolder, `$1${origin}`));
  const isDrawable = textLimit();
  const read = (field: string, text: string) => {
    // Earlier versions of the service stored strings that are too long to be drawn.
    if (!isDrawable(field, text)) return '';
    return field === 'text' ? text : addressOf(text);
  };
  return JSON.parse(kept, (field, value) => harmless(field, typeof value === 'string' ? read(field, value) : value));
}
