import type { Page } from 'playwright-core';
import sharp from 'sharp';

import type { DocumentComponent, PhotoDocument } from '@/editor/photo/document/types';
import type { capture as Capture } from '@/platform/capture';
import type { keepBlob as KeepBlob } from '@/platform/fileStore.web';

import type * as Canvas from './canvasPage';
import type { files as Files } from './overlays';
import { servePage, type ServedPage } from './servePage';
import { untilStill } from './untilStill';

declare const capture: typeof Capture;
declare const edit: typeof Canvas.edit;
declare const editor: typeof Canvas.editor;
declare const files: typeof Files;
declare const keepBlob: typeof KeepBlob;

/** A green picture whose left half is transparent. */
const half = `<svg xmlns="http://www.w3.org/2000/svg" width="200" height="200"><path d="M100 0H200V200H100Z" fill="#0a0"/></svg>`;
const noise = { type: 'gaussian', mean: 128, sigma: 60 } as const;

let host: ServedPage;
let page: Page;

beforeAll(async () => {
  const pictures = {
    '/half.png': await sharp(Buffer.from(half)).png().toBuffer(),
    '/blue.png': await sharp({ create: { width: 300, height: 200, channels: 3, background: '#00f' } })
      .png()
      .toBuffer(),
    '/large.jpg': await sharp({ create: { width: 2400, height: 1600, channels: 3, background: '#888', noise } })
      .jpeg()
      .toBuffer(),
  };
  const imports = ['./e2e/canvasPage', '@/platform/capture', '@/platform/fileStore.web'].map(
    (from) => `export * from '${from}';`,
  );
  host = await servePage(
    imports.join('\n'),
    Object.fromEntries(
      Object.entries(pictures).map(([path, file]) => [path, (_request, response) => response.end(file)]),
    ),
  );
  page = await host.open({ deviceScaleFactor: 2 });
});
afterAll(() => host?.close());

const picture = (id: string, x: number, y: number, more: Partial<DocumentComponent>) =>
  ({
    id,
    type: 'image',
    data: { uri: '/blue.png' },
    position: { x, y },
    style: { width: 200, height: 200 },
    ...more,
  }) as DocumentComponent;

/** Shows components at a scale at which one pixel of the screen is one pixel of the document. */
const show = (components: DocumentComponent[]) =>
  page.evaluate((document) => edit(document, null), {
    width: 720,
    height: 720,
    backgroundColor: '#ffffff',
    components,
  } satisfies PhotoDocument);

async function takePicture() {
  const file = await page.evaluate(async () => {
    const { uri } = await capture.view(editor.canvas!.documentView, { width: 720, height: 720 });
    return files.readBase64(uri);
  });
  return Buffer.from(file, 'base64');
}

const pixelsOf = (file: Buffer) => sharp(file).removeAlpha().raw().toBuffer();

it('captures shadows, borders, tints and masks as shown', async () => {
  const shadow = { shadowRadius: 20, shadowOffsetX: 100, shadowOffsetY: 0 };
  await show([
    picture('shadow', 20, 20, { data: { uri: '/half.png' }, shadowStyle: { ...shadow, shadowColor: '#ff0000' } }),
    picture('glow', 400, 20, { shadowStyle: shadow, rotate: 90 }),
    picture('border', 20, 300, { containerStyle: { borderWidth: 20, borderColor: '#ff0000', borderRadius: 60 } }),
    picture('tint', 300, 300, { data: { uri: '/half.png' }, style: { width: 200, height: 200, tintColor: '#ff00ff' } }),
    picture('masks', 20, 560, {
      data: {
        uri: '/blue.png',
        maskImage: '/half.png',
        maskTintColor: 'templateBackgroundColor',
        maskColor: '#ff000080',
        maskType: 'color',
      },
      style: { width: 140, height: 140 },
    }),
  ]);
  await page.waitForLoadState('networkidle');
  await untilStill(page);

  const shown = await pixelsOf(await page.screenshot({ clip: { x: 15, y: 15, width: 360, height: 360 } }));
  const saved = await pixelsOf(await takePicture());
  const colorAt = (x: number, y: number) => [...saved.subarray(3 * (720 * y + x), 3 * (720 * y + x) + 3)];
  const places: [string, number, number, number[]][] = [
    ['the picture lies on its shadow', 200, 120, [0, 170, 0]],
    ['a shadow takes its colour, and the picture’s place', 290, 120, [255, 0, 0]],
    ['what is transparent throws none', 60, 120, [255, 255, 255]],
    ['a shadow without a colour has the picture’s, and turns with it', 500, 250, [0, 0, 255]],
    ['a border lies around the picture', 30, 420, [255, 0, 0]],
    ['and is round', 24, 304, [255, 255, 255]],
    ['the picture is in the border', 140, 420, [0, 0, 255]],
    ['a tint takes what is opaque', 450, 400, [255, 0, 255]],
    ['a colour covers the picture', 40, 630, [128, 0, 127]],
    ['a mask has the colour of the page', 140, 630, [255, 255, 255]],
  ];
  expect(places.map(([what, x, y]) => [what, colorAt(x, y)])).toEqual(places.map(([what, , , color]) => [what, color]));
  const differences = saved.map((value, at) => Math.abs(value - shown[at]));
  expect(differences.reduce((sum, value) => sum + value, 0) / saved.length).toBeLessThan(0.5);
});

it('loads a large photo only at the resolution that the finished picture needs', async () => {
  const uri = await page.evaluate(async () => keepBlob(await (await fetch('/large.jpg')).blob(), '.jpg'));
  await show([picture('photo', 0, 0, { data: { uri }, style: { width: 600, height: 300 } })]);
  const photo = page.locator('img[src*="local-files"]');
  await photo.waitFor();
  const sizeOf = (image: HTMLImageElement) => image.decode().then(() => [image.naturalWidth, image.naturalHeight]);
  const [width, height] = (await photo.evaluate(sizeOf as never)) as number[];
  expect(width).toBeGreaterThanOrEqual(600);
  expect(width).toBeLessThan(1000);
  expect(width / height).toBeCloseTo(1.5, 1);
  const saved = await sharp(await takePicture())
    .extract({ left: 0, top: 0, width: 600, height: 300 })
    .stats();
  expect(saved.channels[0].stdev).toBeGreaterThan(10);
});
