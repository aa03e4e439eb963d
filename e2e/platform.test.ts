import type { Page } from 'playwright-core';
import qrcode from 'qrcode-generator';
import sharp from 'sharp';

import type { Alerts, AudioControl, BackKey, NativeTools, QrReader, Sound, Tabs } from '@/platform/contracts';

import { servePage, type ServedPage } from './servePage';

declare const alerts: Alerts;
declare const audio: AudioControl;
declare const backKey: BackKey;
declare const nativeTools: NativeTools;
declare const qrCode: QrReader;
declare const tabs: Tabs;
declare let said: string[];

const modules = `
  export { alerts } from '@/platform/alerts';
  export { audio } from '@/platform/audio';
  export { backKey } from '@/platform/backKey';
  export { nativeTools } from '@/platform/nativeTools';
  export { qrCode } from '@/platform/qrCode';
  export { tabs } from '@/platform/tabs';
  export const said = [];
`;

let host: ServedPage;
let page: Page;

beforeAll(async () => {
  host = await servePage(modules);
});
afterAll(() => host?.close());

beforeEach(async () => {
  page = await host.open({}, '?before');
  await page.goto(host.address);
});

const isBefore = (address: URL) => address.search === '?before';

test('alerts are shown sequentially and close only by their buttons', async () => {
  await page.evaluate(() => {
    const say = (text: string) => ({ text, onPress: () => void said.push(text) });
    alerts.show('发现草稿', '要继续吗', [say('恢复'), say('先暂存'), say('删除')]);
    alerts.show('提示信息', '服务器开小差了', [say('取消'), say('确定')]);
    alerts.show('重新登录吗', '', [say('取消'), say('重新登录')]);
  });
  const dialog = page.getByRole('alertdialog');
  const frame = () => page.evaluate(() => getComputedStyle(document.activeElement!).outlineStyle);
  expect(await frame()).toBe('none');
  for (let press = 0; press < 3; press++) await page.keyboard.press('Escape');
  await page.goBack();
  await dialog.getByText('要继续吗').waitFor();

  await page.keyboard.press('Tab');
  expect(await frame()).toBe('solid');
  await page.keyboard.press('Enter');
  await dialog.getByText('服务器开小差了').waitFor();
  await page.keyboard.press('Escape');
  await dialog.getByText('重新登录吗').waitFor();
  await page.goBack();
  await dialog.waitFor({ state: 'detached' });
  expect(await page.evaluate(() => said)).toEqual(['先暂存', '取消', '取消']);
});

test('an alert asks again when a final answer comes before it can have been read', async () => {
  await page.clock.install();
  await page.clock.pauseAt(await page.evaluate(() => Date.now() + 10_000));
  await page.evaluate(() =>
    alerts.show('发现草稿', '', [{ text: '丢弃', onPress: () => void said.push('丢弃'), isFinal: true }]),
  );
  const discard = page.getByText('丢弃');
  for (const time of [250, 450, 600]) {
    expect(await page.evaluate(() => said)).toEqual([]);
    await page.clock.runFor(time);
    await discard.click();
  }
  await discard.waitFor({ state: 'detached' });
  expect(await page.evaluate(() => said)).toEqual(['丢弃']);
});

test('the back button calls the newest listener first, and leaves the page when no listener handles it', async () => {
  await page.mouse.click(50, 50);
  await page.evaluate(() => {
    let handles = 2;
    backKey.addListener(() => said.push('old') < 0);
    backKey.addListener(() => said.push('new') > 0 && handles-- > 0);
  });
  await page.goBack();
  await page.waitForFunction(() => window.history.state);
  await page.goBack();
  await page.waitForFunction(() => window.history.state);
  expect(await page.evaluate(() => said)).toEqual(['new', 'new']);
  await page.goBack();
  await page.waitForURL(isBefore);
});

test('the user can reopen the app after leaving it, or go further back', async () => {
  await page.mouse.click(50, 50);
  await page.evaluate(() => {
    backKey.addListener(() => {
      nativeTools.exitApp?.();
      return true;
    });
  });
  await page.goBack();
  await page.getByText('已退出').waitFor();
  const opened = page.waitForEvent('load');
  await page.getByText('重新打开').click();
  await opened;
  expect(await page.getByText('已退出').count()).toBe(0);
  await page.goBack();
  await page.waitForURL(isBefore);
});

/** Returns a tenth of a second of silence as a WAV file. */
function silence(): Buffer {
  const wave = Buffer.alloc(844);
  wave.write('RIFF\0\0\0\0WAVEfmt ', 'latin1');
  wave.writeUInt32LE(836, 4);
  for (const [at, value] of [
    [16, 16],
    [24, 8000],
    [28, 8000],
    [40, 800],
  ])
    wave.writeUInt32LE(value, at);
  for (const [at, value] of [
    [20, 1],
    [22, 1],
    [32, 1],
    [34, 8],
  ])
    wave.writeUInt16LE(value, at);
  wave.write('data', 36);
  return wave.fill(128, 44);
}

test('a sound is not downloaded before it is played', async () => {
  const loaded = new Set<string>();
  await page.route('**/*.wav', (route, request) => {
    loaded.add(new URL(request.url()).pathname);
    return route.fulfill({ contentType: 'audio/wav', body: silence() });
  });
  await page.mouse.click(50, 50);
  await page.evaluate(() => {
    audio.open('/seen.wav');
    return new Promise((onStop) => audio.open('/heard.wav', { onStop }).play());
  });
  expect([...loaded]).toEqual(['/heard.wav']);
});

test('playing a sound without a file reports an error, and the next attempt loads it again', async () => {
  let isThere = false;
  await page.route('**/tune.wav', (route) =>
    route.fulfill(isThere ? { contentType: 'audio/wav', body: silence() } : { status: 404 }),
  );
  await page.mouse.click(50, 50);
  await page.evaluate(() => {
    const sound = audio.open('/tune.wav', { onStop: (hasFailed) => void said.push(hasFailed ? 'failed' : 'ended') });
    Object.assign(window, { sound });
  });
  const play = async () => {
    await page.evaluate(() => {
      said.length = 0;
      (window as unknown as { sound: Sound }).sound.play();
    });
    await page.waitForFunction(() => said.length > 0);
    return page.evaluate(() => said);
  };
  expect(await play()).toEqual(['failed']);
  expect(await play()).toEqual(['failed']);
  isThere = true;
  expect(await play()).toEqual(['ended']);
});

test('a sound pauses while the page is in the background', async () => {
  await page.mouse.click(50, 50);
  const hide = (isHidden: boolean) =>
    page.evaluate((hidden) => {
      Object.defineProperty(document, 'hidden', { value: hidden, configurable: true });
      document.dispatchEvent(new Event('visibilitychange'));
    }, isHidden);
  const element = await page.evaluateHandle(
    (uri) => {
      const made = new Audio(uri);
      window.Audio = function () {
        return made;
      } as never;
      audio.open(uri, { loop: true }).play();
      return made;
    },
    `data:audio/wav;base64,${silence().toString('base64')}`,
  );
  const isPaused = () => element.evaluate(({ paused }) => paused);
  expect(await isPaused()).toBe(false);
  await hide(true);
  expect(await isPaused()).toBe(true);
  await hide(false);
  expect(await isPaused()).toBe(false);
});

test.each(['black', 'white'])('reads a code in %s on a transparent background', async (color) => {
  const code = qrcode(0, 'M');
  code.addData('quillet:42');
  code.make();
  const picture = code
    .createSvgTag({ cellSize: 6, margin: 24 })
    .replace(/<rect[^>]*>/, '')
    .replace('black', color);
  const png = await sharp(Buffer.from(picture)).png().toBuffer();
  await page.route('**/card.png', (route) => route.fulfill({ contentType: 'image/png', body: png }));
  expect(await page.evaluate(() => qrCode.read('/card.png'))).toBe('quillet:42');
});

test('a browser that refuses locks holds nothing back', async () => {
  const isHeld = await page.evaluate(async () => {
    LockManager.prototype.request = () => Promise.reject(new DOMException('Access denied', 'SecurityError'));
    return (await tabs.hold('publication')) === null;
  });
  expect(isHeld).toBe(false);
});
