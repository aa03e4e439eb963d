/*
 * Tests the editor's controls in a page with touch support. `open` shows a control, the tests work
 * it by its labels, and the page collects what it reports in the array `reports`, as a change
 * followed by whether it is final. `takeReports` and `takeFinals` empty that array, so a check
 * sees only what came after the last one. Delayed reports depend on the page's clock: `stopTime`
 * halts it, `rest` lets the delays pass, and `open` starts it again for the next control. The last
 * tests download fonts from local routes that can be late or damaged.
 */
import { createHash } from 'node:crypto';
import { readFileSync } from 'node:fs';

import type { Page } from 'playwright-core';

import type { FontRecord } from '@/api/fonts';

import { until } from '../server/testCaller';
import { drag, type Pointer } from './drag';
import type * as Panels from './editorPanels';
import { listFonts } from './listFonts';
import { servePage, type ServedPage } from './servePage';
import { untilStill } from './untilStill';

declare const Siblings: typeof Panels.Siblings;
declare const offerFonts: typeof Panels.offerFonts;
declare const reports: Panels.Report[];
declare const showControl: typeof Panels.showControl;

const font = readFileSync(require.resolve('@expo-google-fonts/cinzel/400Regular/Cinzel_400Regular.ttf'));
const md5 = createHash('md5').update(font).digest('hex');

let host: ServedPage;
let page: Page;
let isDamaged = false;
/** Sends the delayed response with the font file. */
let sendLate: (() => void) | undefined;

beforeAll(async () => {
  // `/late.ttf` answers only when a test calls `sendLate`. While `isDamaged` is true,
  // `/repaired.ttf` lacks its first byte, so its MD5 differs.
  host = await servePage(`export * from './e2e/editorPanels'`, {
    '/font.ttf': (_request, response) => response.end(font),
    '/late.ttf': (_request, response) => void (sendLate = () => response.end(font)),
    '/repaired.ttf': (_request, response) => response.end(isDamaged ? font.subarray(1) : font),
  });
  page = await host.open({ hasTouch: true });
  await page.clock.install();
});
afterAll(() => host?.close());

async function open(control: string, props: object) {
  // An earlier test may have stopped the clock, and the sheet might not finish opening while time
  // stands still.
  await page.clock.resume();
  await page.evaluate(([name, given]) => showControl(name as string, given as object), [control, props]);
  await page.getByLabel('撤销').waitFor();
  // Waits until the sheet has opened.
  await untilStill(page);
}

/**
 * Stops the page's clock, so that no control reports a delayed change until `rest` is called, however long the test
 * takes.
 */
const stopTime = async () => page.clock.pauseAt(await page.evaluate(() => Date.now() + 10_000));
const rest = () => page.clock.runFor(2000);

/** Returns the changes that controls have reported since the last call. */
const takeReports = () => page.evaluate(() => reports.splice(0));
/** Waits for final values and returns them. Controls report them after a delay. */
const takeFinals = async (count: number) => {
  // Waits for at least this many, and then returns all final values so far, so an unexpected extra
  // one makes the comparison fail.
  await page.waitForFunction((wanted) => reports.filter(([, final]) => final).length >= wanted, count);
  return finals(await takeReports());
};
const finals = (all: Panels.Report[]) => all.filter(([, final]) => final).map(([change]) => change);
const button = (name: string) => page.getByRole('button', { name, exact: true });
const choice = (name: string) => page.getByRole('radio', { name, exact: true });

describe('a slider', () => {
  beforeEach(() => open('ValueSlider', { name: 'fontSize', subject: '字号', maxValue: 100, value: 50 }));

  async function slide(by: Pointer, x: number, y: number) {
    const area = (await page.getByRole('slider').boundingBox())!;
    const [left, top] = [area.x + area.width / 2, area.y + area.height / 2];
    return drag(page, by, [left, top], [left + x, top + y]);
  }

  test.each(['mouse', 'finger'] as const)(
    'reports previews during a drag with a %s, and the final value on release',
    async (by) => {
      const release = await slide(by, 60, 0);
      const previews = await takeReports();
      expect(previews.length).toBeGreaterThan(5);
      expect(finals(previews)).toEqual([]);
      await release();
      // The last move of a touch can arrive together with its end, so it may not be among the previews.
      const all = [...previews, ...(await takeReports())];
      // The last entry is the final report, so the one before it is the last preview. Both must
      // have the same value.
      const { fontSize } = all.at(-2)![0];
      expect(fontSize).toBeGreaterThan(70);
      expect(finals(all)).toEqual([{ fontSize }]);
      expect(all.at(-1)![1]).toBe(true);
    },
  );

  test('lets the panel scroll when a finger moves vertically', async () => {
    // The 60 pixels upwards outweigh the 5 sideways, so the gesture belongs to the panel and the
    // slider reports nothing, not even on release.
    await (
      await slide('finger', 5, -60)
    )();
    expect(await takeReports()).toEqual([]);
  });

  test('reports the final value once its buttons and keys are idle, or when the panel closes', async () => {
    await stopTime();
    await button('增大字号').click();
    await page.getByRole('slider').press('ArrowRight');
    // Each press adds 0.1 and is previewed at once. Both share one final report after the pause,
    // with the last value.
    expect(await takeReports()).toEqual([[{ fontSize: 50.1 }], [{ fontSize: 50.2 }]]);
    await rest();
    expect(await takeReports()).toEqual([[{ fontSize: 50.2 }, true]]);
    await button('减小字号').click();
    // The clock still stands, so closing the panel itself must send the pending value. Subtracting
    // 0.1 from 50.2 may not give exactly 50.1, therefore `closeTo`.
    await button('关闭').click();
    expect(finals(await takeReports())).toEqual([{ fontSize: expect.closeTo(50.1) }]);
  });
});

test('a chosen colour gets the opacity of its row, and without a colour nothing is reported', async () => {
  await open('ColorRow', { name: 'color', subject: '颜色', usualOpacity: 50 });
  await stopTime();
  await button('减小不透明度').click();
  await rest();
  expect(await takeReports()).toEqual([]);
  await choice('#ffd012').click();
  // 50 percent opacity is 0.5 × 255 = 127.5, rounded to 128, or 80 in hexadecimal. It is appended
  // to the six digits of the colour.
  expect(await takeReports()).toEqual([[{ color: '#ffd01280' }, true]]);

  await open('ColorRow', { name: 'color', enableNone: true, includeOpacity: false });
  await choice('无').click();
  await choice('#ffd012').click();
  expect(finals(await takeReports())).toEqual([{ color: null }, { color: '#ffd012' }]);
});

// Both endings follow one preview. Cancelling reports the starting colour again without making it
// final, while confirming repeats the chosen colour as final.
test.each([
  ['取消', [{ color: '#375bf5ff' }, false]],
  ['确定', [{ color: '#34f1f3ff' }, true]],
])('the palette previews colours, and "%s" ends with %j', async (end, last) => {
  await open('ColorRow', { name: 'color', subject: '颜色', value: '#375bf5' });
  await button('更多颜色').click();
  await choice('#34f1f3').click();
  await button(end).click();
  expect(await takeReports()).toEqual([[{ color: '#34f1f3ff' }, false], last]);
  // Closing the palette closes all overlays.
  await button(end).waitFor({ state: 'detached' });
});

test('closing the palette with the back key keeps the previewed colour', async () => {
  await open('ColorRow', { name: 'color', subject: '颜色', value: '#375bf5' });
  await button('更多颜色').click();
  await choice('#34f1f3').click();
  // Neither of the palette's buttons is pressed here, yet the last preview has to become final
  // when the overlays are destroyed.
  await page.evaluate(() => Siblings.destroy());
  await button('确定').waitFor({ state: 'detached' });
  expect(finals(await takeReports())).toEqual([{ color: '#34f1f3ff' }]);
});

test('the height follows the width while they are linked', async () => {
  // The height is off by a tiny fraction, so the ratio isn't exactly the 2 : 1 of the viewbox. The
  // sizes must start out linked all the same.
  const size = { value: { width: 300, height: 150.00000001 }, viewbox: { width: 200, height: 100 } };
  await open('WidthHeightSliders', { ...size, maxWidth: 1080, maxHeight: 1440 });
  await stopTime();
  // While linked, the height button changes nothing. Only the width grows by 1, from 300 to 301,
  // and the height becomes 301 ÷ 2 = 150.5.
  await button('增大图片高度').click();
  await button('增大图片宽度').click();
  await rest();
  expect(await takeFinals(1)).toEqual([{ width: 301, height: 150.5 }]);
  await page.getByRole('switch').click();
  await button('增大图片高度').click();
  await button('增大图片宽度').click();
  await rest();
  expect(await takeFinals(2)).toEqual([{ height: 151.5 }, { width: 302 }]);
});

test('a preset shadow is reported as one change, after pending changes of the sliders', async () => {
  await open('ShadowPresetPanel', { component: {} });
  await button('高级').click();
  await button('增大阴影半径').click();
  // The radius change of 0.1 can still be waiting here. It has to come out before the preset, or
  // it could overwrite the preset's radius of 6.
  await choice('左下阴影').click();
  expect(await takeFinals(2)).toEqual([
    { shadowRadius: 0.1 },
    { shadowRadius: 6, shadowOffsetX: -3, shadowOffsetY: 3 },
  ]);
  expect(await page.getByRole('slider', { name: '阴影位移(X)' }).getAttribute('aria-valuetext')).toBe('-3.0');
});

test('a text is previewed at each keystroke, reported after a pause, and limited in length', async () => {
  await open('TextField', { name: 'text', subject: '文本内容', value: '单击修改文字', maxLength: 4 });
  const field = page.getByPlaceholder('请输入内容');
  // This value counts as a placeholder, so the field starts empty instead of showing its six
  // characters.
  expect(await field.inputValue()).toBe('');
  await stopTime();
  await field.pressSequentially('春夏秋');
  expect((await takeReports()).at(-1)).toEqual([{ text: '春夏秋' }, false]);
  await field.pressSequentially('冬');
  await rest();
  expect(await takeFinals(1)).toEqual([{ text: '春夏秋冬' }]);
  await field.pressSequentially('夜');
  await page.getByText('请输入 4 个以内的文字').waitFor();
  expect(await field.inputValue()).toBe('春夏秋冬');

  // Simulates an input method, which first inserts pinyin and then replaces it with characters.
  await field.fill('春夏秋');
  await field.pressSequentially('yue');
  // Six characters exceed the limit of 4, but the field keeps them, because the letters are still
  // to be replaced by a single character.
  expect(await field.inputValue()).toBe('春夏秋yue');
  await field.fill('春夏秋月');
  await field.blur();
  expect((await takeReports()).at(-1)).toEqual([{ text: '春夏秋月' }, true]);
});

const fontRecord = (id: number, path: string, digest = md5): FontRecord => ({
  id,
  name: `字体${id}`,
  file: `${id}.ttf`,
  url: `${host.address}${path}`,
  md5: digest,
  filesize: '0.1M',
  type: 'ttf',
});

/**
 * Has to be called before the click that starts the download, since it only notices later events.
 */
const hasFetched = (file: string) => page.waitForEvent('requestfinished', (request) => request.url().endsWith(file));

test('of two fonts being downloaded, the last chosen one is used; a damaged font is rejected', async () => {
  const fonts = [fontRecord(1, 'late.ttf'), fontRecord(2, 'font.ttf'), fontRecord(3, 'font.ttf', 'other')];
  await listFonts(page, fonts);
  await open('FontList', { fonts });
  await choice('字体3').click();
  await page.getByText('文件校验失败，请重新下载').waitFor();
  const late = hasFetched('late.ttf');
  await choice('字体1').click();
  await choice('字体2').click();
  expect(await takeFinals(1)).toEqual([{ font: expect.objectContaining({ id: 2, family: 'font-字体2-2-ttf' }) }]);
  // The first font arrives after the second is in use. It must not replace the later choice, so no
  // report follows.
  (await until(() => sendLate))();
  await late;
  await untilStill(page);
  expect(await takeReports()).toEqual([]);
  // Nothing calls `sendLate` again, so this choice has to work with the file that has already been
  // fetched.
  await choice('字体1').click();
  expect(await takeFinals(1)).toEqual([{ font: expect.objectContaining({ id: 1 }) }]);
});

test('the missing fonts of a picture are downloaded together, and a failed download can be retried', async () => {
  isDamaged = true;
  const missing = [fontRecord(11, 'font.ttf'), fontRecord(12, 'repaired.ttf')];
  await listFonts(page, missing);
  await page.evaluate((fonts) => {
    reports.length = 0;
    for (const { id } of fonts) EventEmitter.addListener(`font-downloaded-${id}`, () => reports.push([{ id }]));
    offerFonts(fonts);
  }, missing);
  const damaged = hasFetched('repaired.ttf');
  // Two files of 0.1M each make 0.2M. The retry shows the same total, although one of them was
  // already correct.
  await button('立即下载(0.2M)').click();
  await damaged;
  await page.getByText('文件校验失败，请重新下载').last().waitFor();
  isDamaged = false;
  await untilStill(page);
  await button('重新下载(0.2M)').click();
  await page.getByRole('dialog').waitFor({ state: 'detached' });
  const told = (await takeReports()).map(([{ id }]) => id);
  // The two downloads can finish in either order, hence the sorting. Each font must be announced
  // exactly once, even with the retry.
  expect(told.sort()).toEqual([11, 12]);
});
