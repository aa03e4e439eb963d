import type { Page } from 'playwright-core';
import sharp from 'sharp';

import type { Album, Files, Http, KeyValueStore, Picker, Pictures } from '@/platform/contracts';

import { until } from '../server/testCaller';
import { servePage, type ServedPage } from './servePage';

declare const album: Album;
declare const files: Files;
declare const http: Http;
declare const keyValue: KeyValueStore;
declare const picker: Picker;
declare const pictures: Pictures;
declare const startWithFiles: (start: () => void) => void;

const modules = `
  export { album } from '@/platform/album';
  export { files } from '@/platform/files';
  export { http } from '@/platform/http';
  export { keyValue } from '@/platform/keyValue';
  export { picker } from '@/platform/picker';
  export { pictures } from '@/platform/pictures';
  export { startWithFiles } from '@/platform/fileServer';
`;

const sample = (at: number) => ({
  file: `${at}.jpg`,
  title: `山水 ${at}`,
  width: 3,
  height: 4,
  fileSize: 5,
  timestamp: 1000 - at,
  type: at % 10 === 0 ? 'video' : 'photo',
  playableDuration: 0,
});

let host: ServedPage;
let page: Page;
let sent = '';

beforeAll(async () => {
  host = await servePage(modules, {
    '/samples/album/index.json': (_request, response) =>
      response.end(JSON.stringify(Array.from({ length: 100 }, (_, at) => sample(at)))),
    '/whole': (_request, response) => response.setHeader('X-Kind', 'font').end('new'),
    '/cut-off': (_request, response) => {
      response.writeHead(200, { 'Content-Length': 100 }).write('half');
      setTimeout(() => response.destroy(), 50);
    },
    '/endless': (_request, response) => void response.writeHead(200).write('a beginning'),
    '/form': (request, response) => {
      sent = '';
      request.on('data', (part) => (sent += part)).on('end', () => response.writeHead(409).end('taken'));
    },
  });
});
afterAll(() => host?.close());

beforeEach(async () => {
  page = await host.open();
});
afterEach(() => page.context().close());

const png = async (color: string) =>
  (
    await sharp({ create: { width: 30, height: 20, channels: 3, background: color } })
      .png()
      .toBuffer()
  ).toString('base64');

/** Loads a stored picture as the app does. Returns its size and the visible colour. */
const look = () =>
  page.evaluate(async () => {
    const image = new Image();
    image.src = `${files.documentPath}/画/一 张.png`;
    await image.decode();
    const canvas = document.createElement('canvas').getContext('2d')!;
    canvas.drawImage(image, 0, 0);
    return [image.width, image.height, ...canvas.getImageData(5, 5, 1, 1).data.slice(0, 3)];
  });

test('a stored picture is shown by its path immediately, after a reload and after a forced reload', async () => {
  const write = (base64: string) =>
    page.evaluate((content) => files.writeBase64(`${files.documentPath}/画/一 张.png`, content), base64);
  await write(await png('#ff0000'));
  expect(await look()).toEqual([30, 20, 255, 0, 0]);

  await page.reload();
  expect(await look()).toEqual([30, 20, 255, 0, 0]);

  await write(await png('#0000ff'));
  const tools = await page.context().newCDPSession(page);
  const reloaded = page.waitForEvent('load');
  await tools.send('Page.reload', { ignoreCache: true });
  await reloaded;
  await page.evaluate(() => new Promise<void>((resolve) => startWithFiles(resolve)));
  expect(await look()).toEqual([30, 20, 0, 0, 255]);
});

test("files are stored and shown in a private window that can't store blobs", async () => {
  await page.evaluate(
    async (content) => {
      const { put } = IDBObjectStore.prototype;
      IDBObjectStore.prototype.put = function (value, key) {
        if (value instanceof Blob) throw new DOMException('', 'UnknownError');
        return put.call(this, value, key);
      };
      await files.writeBase64(`${files.documentPath}/new`, content);
      await files.move(`${files.documentPath}/new`, `${files.documentPath}/画/一 张.png`);
    },
    await png('#00ff00'),
  );
  expect(await look()).toEqual([30, 20, 0, 255, 0]);
  expect(await page.evaluate(() => files.size(`${files.documentPath}/画/一 张.png`))).toBeGreaterThan(50);
});

test('range requests of videos return the requested part of a file', async () => {
  const parts = await page.evaluate(async () => {
    const path = `${files.documentPath}/film.mp4`;
    await files.writeText(path, '0123456789');
    const ask = async (range: string) => {
      const part = await fetch(path, { headers: { Range: range } });
      return [part.status, part.headers.get('Content-Range'), part.headers.get('Content-Type'), await part.text()];
    };
    return [await ask('bytes=2-4'), await ask('bytes=7-'), await ask('bytes=-2'), (await ask('bytes=10-'))[0]];
  });
  expect(parts).toEqual([
    [206, 'bytes 2-4/10', 'video/mp4', '234'],
    [206, 'bytes 7-9/10', 'video/mp4', '789'],
    [206, 'bytes 8-9/10', 'video/mp4', '89'],
    416,
  ]);
});

test("a failed or cancelled download doesn't change the folder", async () => {
  const outcome = await page.evaluate(async () => {
    const folder = `${files.documentPath}/cache/fonts`;
    const target = `${folder}/a.ttf`;
    await files.writeText(target, 'old');
    const failures: string[] = [];
    for (const url of ['/nothing', '/cut-off', 'http://127.0.0.1:1/']) {
      await files.download(url, target).done.catch(({ message }) => failures.push(message));
    }
    const endless = files.download('/endless', target, { onProgress: () => endless.cancel() });
    await endless.done.catch(({ message }) => failures.push(message));
    const kept = [await files.list(folder), await files.readText(target)];
    const { status, headers } = await files.download('/whole', target).done;
    return { failures, kept, done: [status, headers['x-kind'], await files.readText(target)] };
  });
  expect(outcome).toEqual({
    failures: ['The server answered with status 404', 'Network Error', 'Network Error', 'The download was cancelled'],
    kept: [['a.ttf'], 'old'],
    done: [200, 'font', 'new'],
  });
});

test('folders are moved and deleted with their contents, and no path leads outside', async () => {
  const outcome = await page.evaluate(async () => {
    const root = files.documentPath;
    await files.writeText(`${root}/a/deep/one`, '1');
    await files.writeText(`${root}/b/old`, 'x');
    await files.writeText(`${root}/a2`, 'neighbour');
    await files.move(`${root}/a`, `${root}/b`);
    const moved = [
      await files.exists(`${root}/a`),
      await files.list(`${root}/b`),
      await files.readText(`${root}/b/deep/one`),
    ];
    const refused = await Promise.allSettled([
      files.move(`${root}/nothing`, `${root}/b`),
      files.move(`${root}/b`, `${root}/b/inside`),
      files.writeText(`${root}/b/../../private/x`, ''),
      files.writeText(`${root}/b/%2e%2e/x`, ''),
    ]);
    await files.remove(`${root}/b`);
    return { moved, refused: refused.map(({ status }) => status), left: await files.list(root) };
  });
  expect(outcome).toEqual({ moved: [false, ['deep'], '1'], refused: Array(4).fill('rejected'), left: ['a2'] });
});

test('text files are written in the order of the calls', async () => {
  await page.evaluate(() => {
    for (let at = 0; at < 50; at++) void keyValue.setItem('login', String(at));
    void keyValue.removeItem('login');
    return keyValue.setItem('login', 'last');
  });
  await page.reload();
  expect(await page.evaluate(async () => [await keyValue.getItem('login'), await keyValue.getItem('none')])).toEqual([
    'last',
    null,
  ]);
});

test('forms keep the order of their fields, and errors name their cause', async () => {
  const outcome = await page.evaluate(async () => {
    const path = `${files.documentPath}/photo.jpg`;
    await files.writeText(path, 'pixels');
    const parts = [
      { name: 'file', path, filename: '照片.jpg' },
      { name: 'oss', value: '' },
      { name: '_userid', value: '7' },
    ];
    const answer = await http.postForm('/form', parts, { headers: { 'Content-Type': 'multipart/form-data' } });
    const failure = ({ message, code }: Error & { code: string }) => [code, message];
    return {
      answer: [answer.status, answer.text],
      failures: [
        await http.postForm('/form', [{ name: 'file', path: `${path}x`, filename: 'x' }]).catch((e) => failure(e)[0]),
        await http.post('http://127.0.0.1:1/', '').catch(failure),
        await http.post('/endless', '', { timeout: 60 }).catch(failure),
      ],
    };
  });
  expect(outcome).toEqual({
    answer: [409, 'taken'],
    failures: ['FILE', ['NETWORK', 'Network Error'], ['TIMEOUT', 'timeout of 60 ms exceeded']],
  });
  expect(sent).toMatch(
    /name="file"; filename="照片.jpg"\r\nContent-Type: image\/jpeg\r\n\r\npixels[^]*name="oss"[^]*name="_userid"\r\n\r\n7/,
  );
});

test('the album lists saved pictures first, and its pages stay consistent while pictures are added', async () => {
  const base64 = await png('#00ff00');
  const download = page.waitForEvent('download');
  await page.evaluate(async (content) => {
    await files.writeBase64(`${files.documentPath}/made.png`, content);
    await album.save(`${files.documentPath}/made.png`);
  }, base64);
  expect((await download).suggestedFilename()).toMatch(/^Quillet-.*\.png$/);

  await page.reload();
  const { names, sizes, counts } = await page.evaluate(async () => {
    const names: string[] = [];
    const sizes: number[] = [];
    let cursor: string | null | undefined;
    while (cursor !== null) {
      const { assets, cursor: next } = await album.assets({ type: 'Photos', first: 40, after: cursor });
      names.push(...assets.map(({ filename }) => filename));
      sizes.push(assets.length);
      cursor = next;
      await album.save(`${files.documentPath}/made.png`);
    }
    const albums = await album.albums();
    const counts = albums.map(async ({ id, title }) => [title, await album.count('Photos', id)]);
    return { names, sizes, counts: await Promise.all(counts) };
  });
  expect(sizes).toEqual([40, 40, 11]);
  expect(new Set(names).size).toBe(91);
  expect(names.slice(0, 2)).toEqual([expect.stringContaining('Quillet'), '山水 1.jpg']);
  expect(counts).toEqual([
    ['Quillet', 4],
    ['示例图片', 90],
  ]);
});

test('temporary files of earlier sessions are deleted, unless a record refers to them or another tab may show them', async () => {
  const base64 = await png('#00ff00');
  /** The album stores its own copy of the picture and a thumbnail. */
  const [named] = await page.evaluate(async (content) => {
    await files.writeBase64(`${files.documentPath}/made.png`, content);
    await album.save(`${files.documentPath}/made.png`);
    const make = () => pictures.resize(`${files.documentPath}/made.png`, { maxSide: 10 });
    const made = [await make(), await make()].map(({ uri }) => uri);
    await keyValue.setItem('draft', JSON.stringify(made[0]));
    return made;
  }, base64);
  const other = await page.context().newPage();
  await other.goto(host.address);
  await other.evaluate(() => pictures.cacheSize());

  await page.reload();
  const clear = () =>
    page.evaluate(async () => {
      await pictures.clearLeft();
      return files.list(`${files.cachePath}/pictures`);
    });
  const fresh = await page.evaluate(async () => {
    pictures.findLeft();
    await pictures.cacheSize();
    return (await pictures.resize(`${files.documentPath}/made.png`, { maxSide: 10 })).uri;
  });
  expect(await clear()).toHaveLength(5);
  await other.close();
  const cacheSize = () => page.evaluate(() => pictures.cacheSize());
  await until(cacheSize);
  const kept = await clear();
  expect(kept).toHaveLength(4);
  expect(await cacheSize()).toBe(0);
  expect(kept).toEqual(expect.arrayContaining([named, fresh].map((path) => path.split('/').at(-1))));
});

test('a chosen photo is upright, has its size and camera data, and can be cropped and scaled down', async () => {
  const photo = sharp({ create: { width: 400, height: 300, channels: 3, background: '#ff0000' } });
  const exif = { IFD2: { FNumber: '28/10', ExposureTime: '1/125', ISOSpeedRatings: '100' } };
  const buffer = await photo.jpeg().withExif(exif).withMetadata({ orientation: 6 }).toBuffer();

  const choosing = page.waitForEvent('filechooser');
  const picking = page.evaluate(async () => {
    const picked = (await picker.library())!;
    const { uri } = picked;
    const made = [
      await pictures.resize(uri, { maxSide: 100 }),
      await pictures.resizeTo(uri, { width: 50, height: 50, format: 'PNG' }),
      await pictures.crop(uri, { x: 280, y: 0, width: 100, height: 100 }),
    ];
    const sizes = await Promise.all(made.map((picture) => pictures.measure(picture.uri)));
    return { picked, sizes, texts: await pictures.exif(made[1].uri) };
  });
  await (await choosing).setFiles({ name: '山.jpg', mimeType: 'image/jpeg', buffer });
  const { picked, sizes, texts } = await picking;
  expect(picked).toMatchObject({ fileName: '山.jpg', fileSize: buffer.length, width: 300, height: 400, type: 'photo' });
  expect(picked.exif).toMatchObject({ FNumber: 2.8, ExposureTime: 1 / 125, ISOSpeedRatings: 100 });
  expect(sizes).toEqual([
    { width: 75, height: 100 },
    { width: 50, height: 50 },
    { width: 20, height: 100 },
  ]);
  expect(texts).toEqual({});
});

test.each([true, false])(
  'a photo is drawn upright where bitmaps know its EXIF orientation: %s',
  async (canTurnBitmaps) => {
    if (!canTurnBitmaps) {
      // Simulates Safari before version 16.4. The rows of this photo have different colours, so the test would notice a
      // picture that is upside down.
      await page.addInitScript(() => {
        const { createImageBitmap } = window;
        window.createImageBitmap = ((source: Blob) =>
          createImageBitmap(source, { imageOrientation: 'flipY' })) as typeof createImageBitmap;
        Reflect.deleteProperty(window, 'OffscreenCanvas');
      });
      await page.reload();
    }
    const top = { create: { width: 60, height: 20, channels: 3 as const, background: '#f00' } };
    const photo = sharp({ create: { width: 60, height: 40, channels: 3, background: '#00f' } })
      .composite([{ input: top, left: 0, top: 0 }])
      .jpeg()
      .withMetadata({ orientation: 3 });
    const drawn = await page.evaluate(
      async (content) => {
        await files.writeBase64(`${files.documentPath}/photo.jpg`, content);
        const { uri } = await pictures.resize(`${files.documentPath}/photo.jpg`, { maxSide: 30, format: 'PNG' });
        return files.readBase64(uri);
      },
      (await photo.toBuffer()).toString('base64'),
    );
    const pixels = await sharp(Buffer.from(drawn, 'base64')).removeAlpha().raw().toBuffer();
    expect([...pixels.subarray(0, 3), ...pixels.subarray(-3)].map((value) => Math.round(value / 255))).toEqual([
      ...[0, 0, 1],
      ...[1, 0, 0],
    ]);
  },
);
