/**
 * The pictures in stored drafts. The operating system may delete the file of a picture that the user has picked, so a
 * draft gets a copy in the app's own folder. The copy is deleted when no stored record refers to it any more. Copies
 * that were read since the app started are kept until the next start, because an editor may still show them or restore
 * them by undo.
 *
 * These functions must not run at the same time, which `drafts.ts` ensures: a picture is copied before the draft that
 * refers to it is stored.
 */
import { endingOf, plainFileName, typeOf, uniqueName } from '@/platform/fileNames';
import { files } from '@/platform/files';
import { tabs } from '@/platform/tabs';
import { unnamedFiles } from '@/platform/unnamedFiles';

import { changePictures } from './changePictures';

const place = '/data/pictures/';
const folder = `${files.documentPath}${place}`;

/** Whether an address is a copy in this folder. The random names of the copies can't be guessed by other users. */
export const isKept = (address: string) =>
  address.startsWith(folder) && plainFileName(address.slice(folder.length)) !== null;

/** Local files with the content of pictures on servers, by the URL of the picture. */
const downloads = new Map<string, string>();

/** From now on, drafts with this picture contain a copy of it. For pictures that may be deleted on the server. */
export const keepDownload = (address: string, file: string) => void downloads.set(address, file);

/**
 * Whether a draft needs a copy of this picture. The user picked it on the device, or it may be deleted on the server.
 * Other pictures on servers and those that are bundled with the app aren't copied.
 */
const isPicked = (address: string) =>
  downloads.has(address) ||
  (!address.includes(place) &&
    (/^(file|ph|content|assets-library|blob):/.test(address) || address.startsWith(files.documentPath)));

/**
 * The copies that were made since the app started, by the address of the original. A draft that is stored again doesn't
 * need a second copy.
 */
const copies = new Map<string, string>();

async function keep(address: string): Promise<string> {
  const made = copies.get(address);
  // The copy may have been deleted in the meantime.
  if (made && (await files.exists(made))) return made;
  const copy = `${folder}${uniqueName()}${endingOf(typeOf(address))}`;
  await files.copy(downloads.get(address) ?? address, copy);
  copies.set(address, copy);
  return copy;
}

/**
 * Copies the pictures in a JSON string, and returns the string with the addresses of the copies. A picture that can't
 * be read keeps its address.
 */
export async function keepPictures(json: string): Promise<string> {
  const texts = json.match(/"(?:[^"\\]|\\.)*"/g) ?? [];
  const picked = [...new Set(texts.map((text) => text.slice(1, -1)))].filter(isPicked);
  const kept = await Promise.all(picked.map((address) => keep(address).catch(() => address)));
  return picked.reduce((text, address, at) => text.replaceAll(`"${address}"`, () => `"${kept[at]}"`), json);
}

/** On iOS, an update of the app changes the path of its folder, but not the files in it. */
const ownPlace = /^.*\/Containers\/Data\/Application\/[^/]+/;
const inOwnPlace = (address: string) => {
  const [place] = ownPlace.exec(folder) ?? [];
  return place ? address.replace(ownPlace, place) : address;
};

/**
 * Copies the pictures in a draft, and returns the draft with the addresses of the copies. Other versions of the app
 * left pictures in temporary places, which editors don't accept. If there is nothing to copy, the same draft is
 * returned.
 */
export async function takePictures<Draft>(draft: Draft): Promise<Draft> {
  const picked = new Set<string>();
  changePictures(draft, (address) => {
    if (isPicked(address) || (files.isLocal(address) && !address.includes(place))) picked.add(address);
    return address;
  });
  const kept = new Map<string, string>();
  for (const address of picked)
    await keep(inOwnPlace(address)).then(
      (copy) => kept.set(address, copy),
      () => undefined,
    );
  return kept.size > 0 ? changePictures(draft, (address) => kept.get(address) ?? address) : draft;
}

/** The file names of the copies in drafts that were read since the app started. */
const opened = new Set<string>();

/** Updates the paths of copied pictures in a JSON string, because an update of the app can move its folder. */
export const findPictures = (json: string) =>
  // The search starts only at quotation marks. Starting at every character would take seconds on a phone if a text is
  // long.
  json.replace(/"[^"\\]*\/data\/pictures\/([^"\\]*)/g, (address, name: string) => {
    // A template from another user may contain any file name here.
    if (!plainFileName(name)) return address;
    opened.add(name);
    return `"${folder}${name}`;
  });

export async function removeUnusedPictures(): Promise<void> {
  await tabs.number();
  // Other browser tabs may have editors that show these pictures.
  if ((await tabs.openNumbers()).length > 1) return;
  const names = (await files.list(folder)).filter((name) => !opened.has(name));
  const unused = await unnamedFiles(names.map((name) => folder + name));
  await Promise.all(unused.map((path) => files.remove(path)));
}
