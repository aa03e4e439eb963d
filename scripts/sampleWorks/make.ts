/**
 * Renders the sample works with the app's own editor, from the sample photos and verses:
 *
 *     node --import tsx scripts/sampleWorks/make.ts
 *
 * With names of photos, such as `pier.jpg`, it only renders the works with these. Works listed in `chosen.ts` get a new
 * layout, the others are rendered from their documents in `works.json`.
 */
import { mkdirSync, readdirSync, rmSync, writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join, parse } from 'node:path';

import type { Page } from 'playwright-core';
import sharp from 'sharp';

import { suppliedFonts } from '@/services/suppliedFonts';

import { launchBrowser } from '../../e2e/launchBrowser';
import { servePage } from '../../e2e/servePage';
import { type DrawnWork, drawnWorks, worksFile, worksFolder } from '../../server/samples/drawnWorks';
import { everybody } from '../../server/samples/people';
import { listPhotos, photosFolder, type SamplePhoto } from '../../server/samples/pictures';
import { type Verse, verses } from '../../server/samples/verses';
import { createService } from '../../server/service';
import { chosen } from './chosen';
import type { Ground, Subject } from './subject';

/**
 * These three functions exist in the page that `servePage` provides, not in Node.js. They can only
 * be called inside `page.evaluate`, whose arguments and results are copied between the processes,
 * so everything they need must be passed as plain data.
 */
declare const layOut: (subject: Subject) => object;
declare const draw: (template: object, service: string) => Promise<string>;
declare const bringFonts: (service: string) => Promise<unknown>;

/**
 * Punctuation is removed so that a comma or full stop in both texts doesn't count as a shared
 * character.
 */
const characters = (text: string) => [...text.replace(/[，。？！；、：]/g, '')];

/** These photos are used for sample videos and for works with a provenance record. */
const shownElsewhere = ['moon-sea', 'snow-trees', 'sea-dusk', 'plum-snow', 'moon-gate', 'star-trails', 'lone-peak', 'tea-still'];

/** Rates how well a verse describes a photo. */
function fit(verse: Verse, photo: SamplePhoto): number {
  const said = new Set(characters(verse.text));
  const title = characters(photo.title);
  const shared = title.filter((character) => said.has(character)).length / title.length;
  // A word counts as soon as one of its characters occurs in the verse. With two such words, half
  // of the title's characters shared and one common tag, the rating is 4 + 4 + 1 = 9. A verse that
  // contains the whole title gets at least 20.
  const shown = photo.shows.filter((word) => [...word].some((character) => said.has(character))).length;
  const tags = photo.tags.filter((tag) => verse.tags.includes(tag)).length;
  return (verse.text.includes(photo.title) ? 20 : shared * 8) + shown * 2 + tags;
}

const choiceOf = (photo: string) => chosen[parse(photo).name];

/** Combines each photo with a different verse, starting with the best matches. */
function pairUp(photos: SamplePhoto[]): [SamplePhoto, Verse][] {
  const fitOf = (verse: Verse, photo: SamplePhoto) =>
    verse.text.startsWith(choiceOf(photo.file)?.verse ?? '–') ? 100 : fit(verse, photo);
  // Rates every photo with every verse. Going through the pairs from the best rating down, a pair
  // is skipped once its photo or verse is taken. Photos beyond the number of verses thus remain
  // without a work.
  const pairs = photos.flatMap((photo) => verses.map((verse) => ({ photo, verse, fit: fitOf(verse, photo) })));
  const taken = new Set<object>();
  const found: [SamplePhoto, Verse][] = [];
  for (const { photo, verse } of pairs.sort((one, other) => other.fit - one.fit)) {
    if (taken.has(photo) || taken.has(verse)) continue;
    taken.add(photo).add(verse);
    found.push([photo, verse]);
  }
  // The best matches come first, and this order decides the layout and variant of each work in
  // `composeAll`.
  return found;
}

const longestPhrase = 9;

function phrasesOf(text: string): string[] {
  const phrases = text.split(/[，。？！；、：]/).filter(Boolean);
  return phrases.flatMap((phrase) => {
    // Long phrases are divided evenly instead of being cut at the limit: eleven characters make
    // two parts of six and five, not nine and two.
    const count = Math.ceil(phrase.length / longestPhrase);
    const length = Math.ceil(phrase.length / count);
    return Array.from({ length: count }, (_, index) => phrase.slice(index * length, (index + 1) * length));
  });
}

/** Measures parts of the photo: `light` is the average brightness, `busy` how much neighbouring areas differ. */
async function look(file: string) {
  // Every photo is squeezed into the same grid of 36 by 48, whatever its proportions, so the parts
  // below have the same coordinates for all of them.
  const small = sharp(join(photosFolder, file)).resize(36, 48, { fit: 'fill' });
  const { data } = await small.clone().greyscale().raw().toBuffer({ resolveWithObject: true });
  const ground = (x: number, y: number, width: number, height: number): Ground => {
    let [sum, change, count] = [0, 0, 0];
    // Both loops stop one short of the edge, because each spot is compared with its right and
    // lower neighbours, which must lie in the same part.
    for (let row = y; row < y + height - 1; row++) {
      for (let column = x; column < x + width - 1; column++) {
        const spot = data[row * 36 + column];
        sum += spot;
        change += Math.abs(spot - data[row * 36 + column + 1]) + Math.abs(spot - data[(row + 1) * 36 + column]);
        count++;
      }
    }
    // Both values are relative to 255, and `busy` is multiplied by four. An average change of 20
    // gives 20 / 255 * 4 ≈ 0.31, just above the 0.3 at which `layoutFor` avoids a ground.
    return { light: sum / count / 255, busy: (change / count / 255) * 4 };
  };
  const { dominant } = await small.stats();
  // Darkens the dominant colour so that its strongest channel is at most 70, then adds 12 to each.
  // The colour 140, 100, 60 is halved and becomes 82, 62, 42, or `#523e2a`. Light text stays
  // readable on it, and `calendar` relies on this upper limit.
  const strength = Math.min(1, 70 / Math.max(dominant.r, dominant.g, dominant.b, 1));
  const shade = `#${[dominant.r, dominant.g, dominant.b].map((part) => Math.round(part * strength + 12).toString(16).padStart(2, '0')).join('')}`;
  const grounds = { left: ground(1, 3, 13, 30), right: ground(22, 3, 13, 30), top: ground(3, 2, 30, 14), bottom: ground(3, 32, 30, 14) };
  return { grounds, shade };
}

/**
 * The layouts alternate, so that neighbouring works look different. Those that keep the size of the photo suit any
 * proportions.
 */
const order = ['columns', 'caption', 'framed', 'columns', 'title', 'calendar', 'columns', 'shaded', 'caption', 'diary'];
/**
 * These layouts have fixed pages of 1080 by 1440, where a wide photo would lose much of its sides.
 */
const upright = new Set(['framed', 'calendar', 'shaded']);

/**
 * The number of new works for each person, in the order of `everybody`. It isn't loaded from
 * earlier works.
 */
const writers = everybody.map(() => 0);

/** Chooses the author with the fewest works among those who are interested in the verse's topics. */
function writerOf({ tags }: Verse): number {
  // Each shared topic makes up for one and a half works. Someone with three works and two shared
  // topics has 3 - 3 = 0 and comes before someone with one work and none. On a tie, the first
  // person wins.
  const wish = everybody.map(({ likes }, index) => writers[index] - 1.5 * tags.filter((tag) => likes.includes(tag)).length);
  const index = wish.indexOf(Math.min(...wish));
  writers[index]++;
  return index;
}

const day = 86_400_000;
/**
 * A fixed day, so that new runs give the same dates. `subjectOf` goes back from it by `index * 7 %
 * 43` days, which spreads neighbouring works: index 7 is 49 % 43 = 6 days earlier. The dates only
 * repeat after 43 works.
 */
const lastDay = Date.parse('2026-12-24T08:00:00+08:00');

/** Text is only placed on the photo if it is readable there. */
function layoutFor(photo: SamplePhoto, grounds: Subject['grounds'], index: number): string {
  const isWide = photo.width > photo.height;
  const wanted = order[index % order.length];
  const layout = (isWide && upright.has(wanted)) || (wanted === 'title' && photo.title.length > 5) ? 'caption' : wanted;
  const { left, right, top, bottom } = grounds;
  const [one, other] = layout === 'columns' ? [left, right] : [top, bottom];
  // Only these three layouts write directly on the photo. If even the calmer of their two grounds
  // is too busy, a wide photo gets the labels of `diary`, and others a layout with the text beside
  // or below the photo.
  if (!['columns', 'caption', 'title'].includes(layout) || Math.min(one.busy, other.busy) < 0.3) return layout;
  return isWide ? 'diary' : ['framed', 'shaded', 'calendar'][index % 3];
}

async function subjectOf([photo, verse]: [SamplePhoto, Verse], index: number, earlier?: DrawnWork) {
  const { file, width, height, title } = photo;
  const choice = choiceOf(file);
  // A work that is laid out again keeps its author and date, and `writerOf` isn't called, so its
  // counts don't change.
  const person = earlier?.person ?? writerOf(verse);
  const ground = await look(file);
  // `variant` moves on by one more after each round of `order`. Otherwise, works 9 and 19, both
  // `diary`, would pick the same of two fonts; now their variants are 9 and 20.
  const subject: Subject = {
    ...ground,
    photo: { uri: `/samples/photos/${file}`, width, height },
    title,
    text: verse.text,
    phrases: phrasesOf(verse.text),
    author: verse.author,
    source: verse.source,
    seal: everybody[person].username.slice(-2),
    date: earlier?.date ?? new Date(lastDay - ((index * 7) % 43) * day).toISOString(),
    layout: choice?.layout ?? layoutFor(photo, ground.grounds, index),
    isAlone: choice?.isAlone,
    variant: Math.floor(index / order.length) + index,
  };
  return { subject, person, photo, verse };
}

/** A work without its rendered picture. */
type Document = Omit<DrawnWork, 'width' | 'height'>;

async function compose(page: Page, pair: [SamplePhoto, Verse], index: number, earlier?: DrawnWork): Promise<Document> {
  const { subject, person, photo, verse } = await subjectOf(pair, index, earlier);
  const template = await page.evaluate((one) => layOut(one), subject);
  // Only these layouts show a date, so it isn't recorded for the others.
  const date = ['framed', 'calendar', 'diary'].includes(subject.layout) ? subject.date : undefined;
  console.log(`${photo.file}: ${subject.layout}`);
  // The verse is stored as its index, so changing the order of `verses` would give existing works
  // other verses.
  return { photo: photo.file, verse: verses.indexOf(verse), person, date, template };
}

/** Creates new works for all photos. */
async function composeAll(page: Page): Promise<Document[]> {
  const photos = listPhotos().filter(({ file }) => !shownElsewhere.includes(parse(file).name));
  const documents: Document[] = [];
  for (const [index, pair] of pairUp(photos).entries()) documents.push(await compose(page, pair, index));
  return documents;
}

/** Fonts occasionally get more characters and a new file, so the documents are updated to the current files. */
function withFontsOfToday(template: object): object {
  const fonts = suppliedFonts((path) => path);
  // `JSON.parse` calls this for every key at any depth. Built-in fonts are plain strings without
  // an `id` and stay as they are, as do fonts that are no longer supplied.
  const renew = (key: string, value: any) => (key === 'font' ? (fonts.find(({ id }) => id === value.id) ?? value) : value);
  return JSON.parse(JSON.stringify(template), renew);
}

async function composeChosen(page: Page, works: DrawnWork[]): Promise<Document[]> {
  const documents: Document[] = [];
  for (const work of works) {
    const choice = choiceOf(work.photo);
    // Here the index is the place in the list of photos, not the rank of the match as in
    // `composeAll`, so a work may get another variant than when it was created.
    const index = listPhotos().findIndex(({ file }) => file === work.photo);
    const verse = choice && verses.find(({ text }) => text.startsWith(choice.verse))!;
    documents.push(verse ? await compose(page, [listPhotos()[index], verse], index, work) : { ...work, template: withFontsOfToday(work.template) });
  }
  return documents;
}

function findWorks(names: string[]): DrawnWork[] {
  const works = drawnWorks().filter(({ photo }) => names.includes(photo));
  const unknown = names.filter((name) => !works.some(({ photo }) => photo === name));
  if (unknown.length > 0) throw new Error(`No sample work shows ${unknown.join(', ')}`);
  return works;
}

function deletePicturesWithout(works: DrawnWork[]) {
  const kept = new Set(works.map(({ photo }) => photo));
  for (const file of readdirSync(worksFolder)) if (file.endsWith('.jpg') && !kept.has(file)) rmSync(join(worksFolder, file));
}

async function make() {
  const names = process.argv.slice(2);
  // Unknown names throw here, before the service and the browser start and before any file is
  // changed.
  const named = findWorks(names);
  mkdirSync(worksFolder, { recursive: true });

  const dataFolder = join(tmpdir(), `quillet-works-${process.pid}`);
  // Port 0 lets the system choose a free one. The service gets a temporary data folder, named
  // after this process, which is deleted at the end.
  const running = await createService({ dataFolder, port: 0 });
  const sheet = await servePage("export * from './scripts/sampleWorks/page'");
  const browser = await launchBrowser();
  const context = await browser.newContext({ viewport: { width: 390, height: 844 }, deviceScaleFactor: 2 });

  async function openSheet() {
    const page = await context.newPage();
    page.on('pageerror', (error) => console.error(error.message));
    await page.goto(sheet.address);
    return page;
  }
  const first = await openSheet();
  await first.evaluate((service) => bringFonts(service), running.address);

  const waiting = names.length > 0 ? await composeChosen(first, named) : await composeAll(first);
  // With names, the other works are kept from the earlier list and the new ones are added. Without
  // names, the list starts empty and is replaced as a whole.
  const works = names.length > 0 ? drawnWorks().filter(({ photo }) => !names.includes(photo)) : [];
  async function drawAll() {
    const page = await openSheet();
    // The three calls of `drawAll` share this queue. Nothing is awaited between taking a document
    // and checking it, so no document is drawn twice.
    for (let next = waiting.shift(); next; next = waiting.shift()) {
      const base64 = await page.evaluate(([template, service]) => draw(template, service), [next.template, running.address] as const);
      const picture = sharp(Buffer.from(base64, 'base64'));
      const { width = 0, height = 0 } = await picture.metadata();
      await picture.jpeg({ quality: 82, mozjpeg: true }).toFile(join(worksFolder, next.photo));
      const { photo, verse, person, date, template } = next;
      works.push({ photo, width, height, verse, person, date, template });
    }
  }
  await Promise.all([drawAll(), drawAll(), drawAll()]);

  // The three pages finish in varying order, so sorting keeps `works.json` stable between runs.
  works.sort((one, other) => one.verse - other.verse);
  writeFileSync(worksFile, `[\n${works.map((work) => JSON.stringify(work)).join(',\n')}\n]\n`);
  // Uses the complete list, including works that weren't rendered in this run, so only pictures
  // without any work are deleted.
  deletePicturesWithout(works);
  await browser.close();
  await sheet.close();
  await running.close();
  rmSync(dataFolder, { recursive: true });
}

void make();
