/**
 * Pictures that stored drafts show. A picked picture lies where the machine may clear it away, so a
 * draft gets a copy in a folder of ours. The copy goes when nothing that is stored names it any more;
 * one that was read stays for this run of the app, since an editor may be showing it or bring it back by an undo.
 *
 * Only one of these steps may run at a time (`drafts.ts` sees to that): a picture is copied before the
 * draft that names it is stored.
 */
import { endingOf, plainFileName, typeOf, uniqueName } from '@/platform/fileNames';
import { files } from '@/platform/files';
import { tabs } from '@/platform/tabs';
import { unnamedFiles } from '@/platform/unnamedFiles';

import { changePictures } from './changePictures';

const place = '/data/pictures/';
const folder = `${files.documentPath}${place}`;

/** A copy of a picture that this user picked. Its name can't be guessed by others. */
export const isKept = (address: string) =>
  address.startsWith(folder) && plainFileName(address.slice(folder.length)) !== null;

/** Pictures from other hosts and those that ship with the app stay where they are. */
const isPicked = (address: string) =>
  !address.includes(place) &&
  (/^(file|ph|content|assets-library|blob):/.test(address) || address.startsWith(files.documentPath));

/** Copies made since the start, so that a draft that is stored again needs no second one. */
const copies = new Map<string, string>();

async function keep(address: string): Promise<string> {
  const made = copies.get(address);
  // It may have been cleared away.
  if (made && (await files.exists(made))) return made;
  const copy = `${folder}${uniqueName()}${endingOf(typeOf(address))}`;
  await files.copy(address, copy);
  copies.set(address, copy);
  return copy;
}

/** The same JSON text with lasting addresses. A picture that can't be read any more keeps its own. */
export async function keepPictures(json: string): Promise<string> {
  const texts = json.match(/"(?:[^"\\]|\\.)*"/g) ?? [];
  const picked = [...new Set(texts.map((text) => text.slice(1, -1)))].filter(isPicked);
  const kept = await Promise.all(picked.map((address) => keep(address).catch(() => address)));
  return picked.reduce((text, address, at) => text.replaceAll(`"${address}"`, () => `"${kept[at]}"`), json);
}

/** An update gives the app a new place on iPhones, with the same files below it. */
const ownPlace = /^.*\/Containers\/Data\/Application\/[^/]+/;
const inOwnPlace = (address: string) => {
  const [place] = ownPlace.exec(folder) ?? [];
  return place ? address.replace(ownPlace, place) : address;
};

/**
 * The same draft with lasting addresses. Other versions of the app have left pictures wherever the phone had them, and
 * an editor opens none of those. The draft itself comes back when it names no such picture.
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

/** Names of copies that stored drafts have brought back. */
const opened = new Set<string>();

/** An update of the app can move the folder of its documents: addresses in a stored text follow it. */
export const findPictures = (json: string) =>
  // Looked for from each quote on alone: from each character it takes a phone seconds where a text is long.
  json.replace(/"[^"\\]*\/data\/pictures\/([^"\\]*)/g, (address, name: string) => {
    // A stranger's template may name anything.
    if (!plainFileName(name)) return address;
    opened.add(name);
    return `"${folder}${name}`;
  });

export async function removeUnusedPictures(): Promise<void> {
  await tabs.place();
  // An editor there may show any of them.
  if ((await tabs.openPlaces()).length > 1) return;
  const names = (await files.list(folder)).filter((name) => !opened.has(name));
  const unused = await unnamedFiles(names.map((name) => folder + name));
  await Promise.all(unused.map((path) => files.remove(path)));
}
