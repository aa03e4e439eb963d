/**
 * What published pictures were made of. The app sends a template with the names "image0", "image1" … in
 * the places of the phone's own pictures, and those pictures beside it.
 */
import { changePictures } from '@/templates/changePictures';
import type { MarkupDraft } from '@/templates/draftRecords';
import { Refusal, type Viewer } from '../../contracts';

/** Characters; nobody draws so much by hand. */
const largestTemplate = 1_000_000;

/** Of the web, the name of a picture that ships with the app, or the place of the photo to come. */
const isPublic = (address: string) => /^(https?:.*|[\w-]*|\{[\w.]+\})$/i.test(address);

/** A template in markup with what was added to it. Apps have sent more: what its author decided, down to the place. */
const withoutMore = (sent: Partial<MarkupDraft>) =>
  sent.template
    ? { template: sent.template, elements: sent.elements, predefinedElements: sent.predefinedElements }
    : sent;

/** The text to keep: with the pictures that were sent along, and without addresses that lead nowhere but on the phone. */
export function keepTemplate(template: object, pictures: string[], { address }: Viewer): string {
  const uploads = address('/uploads/');
  const kept = changePictures(withoutMore(template), (named) => {
    const [, place] = /^image(\d+)$/.exec(named) ?? [];
    if (place) return pictures[Number(place)] ?? '';
    if (named.startsWith(uploads)) return named.slice(address('/').length - 1);
    return isPublic(named) ? named : '';
  });
  const text = JSON.stringify(kept);
  if (text.length > largestTemplate) throw new Refusal('模板太大了，请删去一些内容');
  return text;
}

/** An upload, or what the templates and the sample works are made of. */
const isOwnFile = (value: unknown) =>
  typeof value === 'string' && /^\/(uploads|samples|stickers|masks|fonts)\//.test(value);

export const readTemplate = (kept: string, { address }: Viewer): object =>
  JSON.parse(kept, (field, value) => (field !== 'text' && isOwnFile(value) ? address(value) : value));
