import type { Page } from 'playwright-core';
import sharp from 'sharp';

import { supplyAlbum } from './album';
import { drag } from './drag';
import { type OpenApp, openApp, openScreen } from './openApp';
import { recordClip } from './recordClip';
import { untilStill } from './untilStill';

let app: OpenApp;
let page: Page;

const text = (words: string) => page.getByText(words, { exact: true });
const picture = (name: string) => page.getByRole('button', { name: `${name}.jpg`, exact: true });
const badge = (name: string) => page.getByRole('checkbox', { name: `选择${name}.jpg` });

const paint = (background: string) =>
  sharp({ create: { width: 300, height: 400, channels: 3, background } })
    .jpeg()
    .toBuffer();

beforeAll(async () => {
  app = await openApp();
  page = await app.openAs(0);
  await supplyAlbum(page.context(), Array(300).fill(await paint('#375bf5')));
});
afterAll(() => app?.close());

it('opens the album from the create button', async () => {
  await page.getByRole('tab', { name: '创作' }).click();
  await text('图片').click();
  await picture('照片0').waitFor();
});

it('numbers the chosen pictures in order, also after one is deselected', async () => {
  for (const name of ['照片3', '照片0', '照片4']) await badge(name).click();
  await page.getByRole('button', { name: '移除照片3.jpg' }).click();
  await text('下一步(2)').waitFor();
  expect(await badge('照片0').textContent()).toBe('1');
  expect(await badge('照片4').textContent()).toBe('2');
  expect(await badge('照片3').textContent()).toBe('');
});

it('shows a picture in full size, where it can be chosen', async () => {
  await picture('照片5').click();
  await text('选择').click();
  await text('下一步(3)').waitFor();
});

it("adds and selects a picture from the computer, also when another file can't be added", async () => {
  const [chooser] = await Promise.all([page.waitForEvent('filechooser'), text('添加图片').click()]);
  await chooser.setFiles([
    { name: 'own.jpg', mimeType: 'image/jpeg', buffer: await paint('#3ee490') },
    { name: 'broken.jpg', mimeType: 'image/jpeg', buffer: Buffer.from('?') },
  ]);
  await text('下一步(4)').waitFor();
  expect(await badge('own').textContent()).toBe('4');
});

it('uses the first frame of an animation, renders SVG files in high resolution, and explains why a file is rejected', async () => {
  const add = async (name: string, mimeType: string, buffer: Buffer) => {
    await untilStill(page);
    const [chooser] = await Promise.all([page.waitForEvent('filechooser'), text('添加图片').click()]);
    await chooser.setFiles({ name, mimeType, buffer });
  };
  const frames = ['#e43e84', '#375bf5'].map((background) => ({
    create: { width: 60, height: 60, channels: 3 as const, background },
  }));
  await add(
    '烟花.gif',
    'image/gif',
    await sharp(await Promise.all(frames.map((frame) => sharp(frame).png().toBuffer())), { join: { animated: true } })
      .gif()
      .toBuffer(),
  );
  await text('下一步(5)').waitFor();
  await add(
    '印章.svg',
    'image/svg+xml',
    Buffer.from('<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 30 50"><path d="M0 0h30v50z"/></svg>'),
  );
  await text('下一步(6)').waitFor();
  await add('改名.png', 'image/png', await paint('#3ee490'));
  await text('下一步(7)').waitFor();
  const own = await page.evaluate(
    () =>
      new Promise<any[]>((resolve) => {
        indexedDB.open('quillet').onsuccess = ({ target }: any) => {
          const all = target.result.transaction('album').objectStore('album').getAll();
          all.onsuccess = () => resolve(all.result);
        };
      }),
  );
  expect(own.slice(-3)).toMatchObject([
    { filename: '烟花.png', width: 60, height: 60 },
    { filename: '印章.png', width: 1200, height: 2000 },
    { filename: '改名.jpg', width: 300, height: 400 },
  ]);

  const photo = await paint('#3ee490');
  const webp = await sharp(photo).webp().toBuffer();
  const film = (tracks: string) => Buffer.from(`\0\0\0\x10ftypisom\0\0\0\0\0\0\0\x10moov${tracks}hvc1`);
  const cutOff = Buffer.from('\0\0\x10\0mdat12345678');
  const dot = { create: { width: 8, height: 90, channels: 3 as const, background: '#3ee490' } };
  const refused: [name: string, type: string, Buffer, words: string][] = [
    ['半张.jpg', 'image/jpeg', photo.subarray(0, photo.length - 20), '这张图片不完整，请重新下载或换一张'],
    ['半张.webp', 'image/webp', webp.subarray(0, webp.length - 20), '这张图片不完整，请重新下载或换一张'],
    ['手机.heic', 'image/heic', Buffer.from('ftypheic'), '浏览器打不开HEIC图片，请转成JPG'],
    ['细线.png', 'image/png', await sharp(dot).png().toBuffer(), '这张图片太小了（8 × 90），请换一张大一些的'],
    ['半段.mp4', 'video/mp4', Buffer.concat([film('vide'), cutOff]), '这段视频不完整，请重新下载或换一段'],
    ['网页.webm', 'video/webm', await recordClip(page), '不支持这种格式的视频，请转成H.264编码的MP4'],
    ['改名.jpg', 'image/jpeg', Buffer.from('\0\0\0\x18ftypheic'), '浏览器打不开HEIC图片，请转成JPG'],
    ['录音.mp4', 'video/mp4', film('soun'), '这个文件只有声音，没有画面，请换一段视频'],
    ['手机.mov', 'video/quicktime', film('vide'), '浏览器播放不了HEVC编码的视频，请转成H.264编码的MP4'],
  ];
  for (const [name, type, content, words] of refused) {
    await add(name, type, content);
    await text(words).waitFor();
  }
  await text('下一步(7)').waitFor();
});

it('returns the chosen pictures after scrolling through the whole album', async () => {
  await picture('照片0').hover();
  while ((await picture('照片299').count()) === 0) {
    await page.mouse.wheel(0, 2000);
    await page.waitForTimeout(50);
  }
  await text('下一步(7)').click();
  await text('添加图片').waitFor({ state: 'detached' });
});

it('deselects the picture in front in the preview, also directly after a swipe', async () => {
  const editor = await app.openAs(0);
  await supplyAlbum(editor.context(), Array(3).fill(await paint('#375bf5')));
  await openScreen(editor, 'imagePickerLocal', { multiple: true, allowMax: 9, _parent: {} });
  for (const name of ['照片0', '照片1']) await editor.getByRole('checkbox', { name: `选择${name}.jpg` }).click();
  await editor.getByText('预览', { exact: true }).click();
  await editor.getByText('1/2', { exact: true }).waitFor();
  await untilStill(editor);
  const drop = await drag(editor, 'mouse', [380, 300], [20, 300]);
  await drop();
  await editor.getByRole('checkbox', { name: '选择', exact: true }).click();
  await editor.getByText('完成', { exact: true }).last().click();
  await editor.getByText('1/9', { exact: true }).waitFor();
  expect(await editor.getByRole('checkbox', { name: '选择照片0.jpg' }).textContent()).toBe('1');
});
