/**
 * What published pictures were made of. The app sends a template with the names "image0", "image1" … in
 * the places of the phone's own pictures, and those pictures beside it.
 */
import type { Viewer } from './contracts';

function changePictures(json: string, change: (address: string) => string) {
  return JSON.parse(json, (field, value) => {
    if (field === 'uri' && typeof value === 'string') return change(value);
    // So the markup template editor's records name them.
    if (field === 'componentImage' && typeof value?.default === 'string') {
      return { ...value, default: change(value.default) };
    }
    return value;
  });
}

/** The text to keep: with the pictures that were sent along, and without addresses that lead nowhere but on the phone. */
export function keepTemplate(template: object, pictures: string[], { address }: Viewer): string {
  const uploads = address('/uploads/');
  const kept = changePictures(JSON.stringify(template), (named) => {
    const [, place] = /^image(\d+)$/.exec(named) ?? [];
    if (place) return pictures[Number(place)] ?? '';
    if (named.startsWith(uploads)) return named.slice(address('/').length - 1);
    return /^(https?:.*|[\w-]*)$/i.test(named) ? named : '';
  });
  return JSON.stringify(kept);
}

export const readTemplate = (kept: string, { address }: Viewer): object =>
  changePictures(kept, (named) => (named.startsWith('/uploads/') ? address(named) : named));
