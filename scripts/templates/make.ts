/**
 * Generates the catalogue's templates for the photo editor, and renders their previews with the editor's own canvas:
 *
 *     node --import tsx scripts/templates/make.ts
 *
 * With names of templates, such as `留白`, it only renders these. A template keeps its id as long as it keeps its name.
 */
import { existsSync, mkdirSync, readdirSync, readFileSync, rmSync, writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';

import sharp from 'sharp';

import { launchBrowser } from '../../e2e/launchBrowser';
import { servePage } from '../../e2e/servePage';
import type { DrawnTemplate } from '../../server/features/templates/catalogue';
import { createService } from '../../server/service';
import type { Design } from './parts';

/**
 * These three functions exist in the page that is served below, not in Node. They may be called
 * only inside the callbacks of `evaluate`, which run in the browser, so whatever such a callback
 * needs has to be passed as an argument.
 */
declare const compose: () => Design[];
declare const draw: (template: object, service: string) => Promise<string>;
declare const bringFonts: (service: string) => Promise<unknown>;

const folder = join(__dirname, '../../assets/samples/templates');
const list = join(folder, 'templates.json');

/** The date that the previews of templates show. */
const day = new Date('2026-10-08T09:00:00+08:00');

async function make() {
  const names = process.argv.slice(2);
  mkdirSync(folder, { recursive: true });
  const before: DrawnTemplate[] = existsSync(list) ? JSON.parse(readFileSync(list, 'utf8')) : [];
  // These two templates were used for works before the catalogue existed, so their ids are fixed.
  const ids = new Map([['留白', 1], ['明信片', 2], ...before.map(({ name, id }): [string, number] => [name, id])]);
  // New ids count up from the highest known one, and from 101 at the lowest.
  let lastId = Math.max(100, ...ids.values());

  const dataFolder = join(tmpdir(), `quillet-templates-${process.pid}`);
  // Port 0 lets the system pick a free port, so the address has to be read from `running`.
  const running = await createService({ dataFolder, port: 0 });
  const sheet = await servePage("export * from './scripts/templates/page'");
  const browser = await launchBrowser();
  const context = await browser.newContext({ viewport: { width: 390, height: 844 }, deviceScaleFactor: 3 });

  async function openSheet() {
    const page = await context.newPage();
    page.on('pageerror', (error) => console.error(error.message));
    // The clock is set before the page loads, so that its scripts see the fixed day from the start
    // and the dates in previews don't change from run to run.
    await page.clock.setFixedTime(day);
    await page.goto(sheet.address);
    return page;
  }
  const first = await openSheet();
  await first.evaluate((service) => bringFonts(service), running.address);

  const designs = await first.evaluate(() => compose());
  const unknown = names.filter((name) => !designs.some((design) => design.name === name));
  // A mistyped name stops the run here, before a picture or the list is written.
  if (unknown.length > 0) throw new Error(`There is no template ${unknown.join(', ')}`);
  const templates = designs.map(({ name, tags, document }): DrawnTemplate => {
    const { width, height } = document;
    // The counter only moves for a name without an id, so known templates use up no numbers.
    return { id: ids.get(name) ?? ++lastId, name, tags, width, height, content: document };
  });

  const pictureOf = ({ id }: DrawnTemplate) => join(folder, `${id}.jpg`);
  // A template without a picture is rendered even if other names were given.
  const waiting = templates.filter((template) => names.length === 0 || names.includes(template.name) || !existsSync(pictureOf(template)));
  async function drawAll() {
    const page = await openSheet();
    // Three loops, each with its own page, empty this one list. `shift` takes an entry without
    // awaiting in between, so no template is drawn twice.
    for (let next = waiting.shift(); next; next = waiting.shift()) {
      const base64 = await page.evaluate(([template, service]) => draw(template, service), [next.content, running.address] as const);
      // The picture is scaled to fit into 1080 by 1440 with its proportions kept: 1440 by 1080
      // becomes 1080 by 810.
      const picture = sharp(Buffer.from(base64, 'base64')).resize({ width: 1080, height: 1440, fit: 'inside', withoutEnlargement: true });
      await picture.jpeg({ quality: 80, mozjpeg: true }).toFile(pictureOf(next));
    }
  }
  await Promise.all([drawAll(), drawAll(), drawAll()]);

  writeFileSync(list, `[\n${templates.map((template) => JSON.stringify(template)).join(',\n')}\n]\n`);
  // The markup templates keep their pictures in the same folder. Without their entries, the loop
  // below would delete those pictures along with the ones left by removed or renamed templates.
  const inMarkup: DrawnTemplate[] = JSON.parse(readFileSync(join(folder, 'markup.json'), 'utf8'));
  const kept = new Set([...templates, ...inMarkup].map(pictureOf));
  for (const file of readdirSync(folder)) if (file.endsWith('.jpg') && !kept.has(join(folder, file))) rmSync(join(folder, file));
  await browser.close();
  await sheet.close();
  await running.close();
  rmSync(dataFolder, { recursive: true });
}

void make();
