/*
 * Uses the whole app in a browser, with its service and database, to create, capture, publish and
 * change pages made from templates. `app` lives for all tests, while `page` is replaced whenever a
 * test opens the app anew. Some tests continue on the page that the previous one left open: the
 * capture needs the restored draft, and the suggestions need the page with the long text. These
 * can't run alone or in another order. Results are checked on the canvas, in the files and texts
 * stored by the app, and in the database.
 */
import type { Locator, Page } from 'playwright-core';
import sharp from 'sharp';

import { findTemplates } from '../server/features/templates/catalogue';
import { until } from '../server/testCaller';
import { drag } from './drag';
import { type OpenApp, openApp, openScreen } from './openApp';
import { knowMarkupEditor, storedFiles, storedTexts } from './stored';
import { untilStill } from './untilStill';

let app: OpenApp;
let page: Page;

const poem = { content: '江流宛转绕芳甸，\n月照花林皆似霰。', author: '张若虚', source: '春江花月夜' };

/**
 * The locators are functions because `page` is reassigned. A locator created once would stay bound
 * to the page that was open at that time.
 */
const text = (words: string) => page.getByText(words, { exact: true });
const canvas = () => page.getByRole('group', { name: '画布', exact: true });
const photo = () => canvas().locator('img').first();
const portrait = () => canvas().locator('img[src*="/uploads/"]');
/**
 * Matches part of the text, since the poem continues on a second line, and takes the last match
 * because the words can occur more than once.
 */
const verse = () => page.getByText('江流宛转绕芳甸').last();
const button = (name: string) => page.getByRole('button', { name, exact: true }).last();

/**
 * Must run before a screen is opened that shows the place. The tests wait for the name of the city
 * that belongs to these coordinates.
 */
async function stayInSuzhou() {
  await page.context().grantPermissions(['geolocation']);
  await page.context().setGeolocation({ latitude: 31.3, longitude: 120.6 });
}

beforeAll(async () => {
  app = await openApp();
  page = await app.openAs(2);
  await knowMarkupEditor(page);
  await stayInSuzhou();
});
afterAll(() => app?.close());

const photoOf = (name: string) => ({ uri: `${app.address}/samples/photos/${name}.jpg`, width: 1440, height: 1080 });

/** Returns the position and size of an element once all pictures and fonts have loaded. */
async function lookAt(part: Locator) {
  await page.waitForFunction(
    () => document.fonts.status === 'loaded' && Array.from(document.images).every(({ complete }) => complete),
  );
  await untilStill(page);
  // The box is null for an element that isn't visible, so callers must only pass elements that are
  // shown.
  return (await part.boundingBox())!;
}

it('creates a page with a photo, a poem, the place and the weather, and restores it from the draft', async () => {
  const image = photoOf('bridge');
  await openScreen(page, 'photoIdentify', { orgImage: image, finalImage: image, poemMode: true, sentence: poem });
  await text('张若虚 - 春江花月夜').waitFor();
  await text('苏州').waitFor();

  // The portrait overlaps the corner of the photo. The test moves it, undoes the move and repeats it.
  const [start, below] = [await lookAt(portrait()), await lookAt(photo())];
  const drop = await drag(page, 'mouse', [start.x + 10, start.y + 10], [start.x + 160, below.y + 60]);
  await drop();
  await untilStill(page);
  const moved = await lookAt(portrait());
  expect(moved.x).toBeGreaterThan(start.x + 120);
  await button('撤销').click();
  expect((await lookAt(portrait())).x).toBeCloseTo(start.x, 0);
  // Waits until the stored draft has no horizontal offset of 10 or more, which means that the undo
  // has been saved. Otherwise the draft could still contain the first move, and the restored
  // position would prove nothing about the change made right before the reload.
  await until(async () => !/"offsetX":[1-9]\d/.test((await storedTexts(page))['template-draft'] ?? ''));

  // The page is closed directly after a change, and the app must offer the changed draft when it starts again.
  await button('重做').click();
  await page.reload();
  await text('恢复草稿箱内容').click();
  await text('张若虚 - 春江花月夜').waitFor();
  const restored = await lookAt(portrait());
  expect(restored.x).toBeCloseTo(moved.x, 0);
  expect(restored.y).toBeCloseTo(moved.y, 0);
});

it('captures a picture that looks like the canvas', async () => {
  const area = await lookAt(canvas());
  // The screenshot has to come first, because the button leads away from the canvas.
  const seen = await page.screenshot({ clip: area });
  await text('完成').click();
  await text('发布').last().waitFor();
  const [made] = (await storedFiles(page, /cache\/pictures\/.*jpg$/)).slice(-1);
  // Both pictures are scaled to this size, so that their buffers have equal length and can be
  // compared by index.
  const size = { width: Math.round(area.width), height: Math.round(area.height) };
  const [one, other] = await Promise.all(
    [seen, made].map((picture) =>
      sharp(picture)
        .resize({ ...size, fit: 'fill' })
        .blur(2)
        .removeAlpha()
        .raw()
        .toBuffer(),
    ),
  );
  let differing = 0;
  for (let at = 0; at < one.length; at++) if (Math.abs(one[at] - other[at]) > 40) differing++;
  expect(differing / one.length).toBeLessThan(0.01);
});

it('reports pictures that failed to load, and includes them after a retry', async () => {
  page = await app.openAs(2);
  await knowMarkupEditor(page);
  // Matches the photo and the uploaded portrait. The same pattern is needed again below to remove
  // the route.
  const lost = /photos\/balloons|\/uploads\//;
  await page.route(lost, (route) => route.abort());
  await openScreen(page, 'photoWorking', { image: photoOf('balloons'), poemMode: true, sentences: [poem] });
  await verse().waitFor();
  // The progress indicator shows that pictures are still missing when the button is clicked.
  await page.getByRole('progressbar').waitFor();
  await text('完成').click();
  await text('有图片还没有加载出来，请检查网络后重试').waitFor();
  await text('确定').last().click();
  await page.unroute(lost);
  await text('完成').click();
  await text('发布').last().waitFor();
  const [made] = (await storedFiles(page, /cache\/pictures\/.*jpg$/)).slice(-1);
  // One position on the portrait, which lies on the white band, and one on the photo below the band.
  for (const [left, top] of [
    [101, 330],
    [560, 1300],
  ]) {
    const colors = await sharp(made).extract({ left, top, width: 1, height: 1 }).raw().toBuffer();
    // White has 255 in every channel, so one channel below 200 is enough to show that something
    // was drawn at this position.
    expect(Math.min(...colors)).toBeLessThan(200);
  }
});

it('keeps a long text within the page beside a portrait photo', async () => {
  page = await app.openAs(2);
  await knowMarkupEditor(page);
  // 14 characters repeated 4 times make 56, and the final one occurs nowhere else. Its position
  // shows where the text ends.
  const content = `${'山重水复疑无路柳暗花明又一村'.repeat(4)}终`;
  await openScreen(page, 'photoWorking', {
    image: { ...photoOf('bamboo'), width: 1080, height: 1440 },
    poemMode: true,
    sentences: [{ content }],
  });
  const [last, whole] = [await lookAt(text('终')), await lookAt(canvas())];
  expect(last.y + last.height).toBeLessThan(whole.y + whole.height);
});

it('suggests sentences that match the photo of a page', async () => {
  // Continues on the page with the long text.
  await text('智能加字').click();
  await text('智能匹配').waitFor();
});

it('lets others use the template with their own photo, without personal data of its author', async () => {
  const choices = { templateOption: 1 };
  page = await app.openAs(2);
  await knowMarkupEditor(page);
  await stayInSuzhou();
  await openScreen(page, 'photoWorking', { image: photoOf('bridge'), poemMode: true, sentences: [poem], choices });
  await text('苏州').waitFor();
  await text('完成').click();
  // Reads the highest id directly from the database. It is called anew each time, so it can be
  // polled.
  const newest = () => (app.service.db.prepare('SELECT max(id) AS id FROM works').get() as { id: number }).id;
  // Must be read before the click, or the new work might already be included and the wait would
  // never end.
  const before = newest();
  await text('发布').last().click();
  await until(() => newest() > before);
  const kept = app.service.db.prepare('SELECT template FROM worksTemplates WHERE worksId = ?').pluck().get(newest());
  // The poem must be there, which shows that the template was stored with content. Without this,
  // the next check would also pass for an empty template.
  expect(kept).toContain('江流宛转绕芳甸');
  // Neither the city, the longitude nor the personal name may occur in what is stored for others.
  expect(kept).not.toMatch(/苏州|120\.6|沈砚秋/);

  // Another user opens the work, so nothing from the author's own session can supply the missing
  // parts.
  page = await app.openAs(3);
  await knowMarkupEditor(page);
  await openScreen(page, 'worksDetail', { worksId: newest() });
  // The screen below contains works with the same button.
  await text('作品详情').waitFor();
  await untilStill(page);
  await text('制作同款').filter({ visible: true }).click();
  await button('撤销').waitFor();
  await verse().waitFor();
});

it('keeps the photo and the poem when the template changes', async () => {
  page = await app.openAs(2);
  await knowMarkupEditor(page);
  await openScreen(page, 'photoWorking', { image: photoOf('beach'), sentences: [poem] });
  await untilStill(page);
  await text('模板').filter({ visible: true }).last().click();
  await page.getByRole('button', { name: '竖笺' }).first().click();
  await text('使用模板').click();
  await text('张若虚 - 春江花月夜').last().waitFor();
  await lookAt(photo());
  expect(await photo().getAttribute('src')).toContain('beach');
});

it('shows a page that is as long as its text, also when its template is chosen again', async () => {
  const [{ id }] = findTemplates('竖笺');
  // The template has a width but no height of its own. Its block of 450 at a width of 300 must
  // give a page with a ratio of 450 / 300 = 1.5.
  const template = { autoresize: 'height', viewbox: { width: 300 }, html: '<div><div style="height:450"></div></div>' };
  const store = app.service.db.prepare('INSERT INTO templates (id, content) VALUES (?, ?)');
  store.run(id, JSON.stringify(template));
  page = await app.openAs(2);
  await knowMarkupEditor(page);
  await openScreen(page, 'photoWorking', { image: photoOf('beach'), sentences: [poem] });
  // The second round chooses the template that is already in use, and the page must keep its
  // height.
  for (let choice = 0; choice < 2; choice++) {
    await untilStill(page);
    await text('模板').filter({ visible: true }).last().click();
    await page.getByRole('button', { name: '竖笺' }).first().click();
    await text('使用模板').click();
    await button('撤销').waitFor();
    const { width, height } = await lookAt(canvas());
    // With one digit, the ratio may deviate by less than 0.05, so 1.46 passes and 1.4 doesn't.
    expect(height / width).toBeCloseTo(1.5, 1);
  }
  // The database is shared by all tests in this run, so the row would otherwise change the
  // template for later ones.
  app.service.db.exec('DELETE FROM templates');
});

it("removes the poet's name when the user writes another text, and restores both on undo", async () => {
  page = await app.openAs(2);
  await knowMarkupEditor(page);
  await openScreen(page, 'photoWorking', { image: photoOf('bridge'), poemMode: true, sentences: [poem] });
  await lookAt(verse());
  await verse().click();
  await button('编辑').click();
  const field = (name: string) => page.getByRole('textbox', { name, exact: true });
  await field('文本内容').fill('今天的桥真好看');
  // The name is cleared in reaction to the new text. Confirming before that could save the old
  // name with it.
  await until(async () => (await field('作者/来源').inputValue()) === '');
  await text('确定').last().click();
  await untilStill(page);
  // `count` doesn't wait, so the canvas must have settled before.
  expect(await canvas().getByText('张若虚').count()).toBe(0);
  // A single undo must bring back both the text and the name.
  await button('撤销').click();
  await text('张若虚 - 春江花月夜').waitFor();
  await verse().waitFor();
});

it('edits the default photo that replaces a missing one', async () => {
  page = await app.openAs(2);
  await knowMarkupEditor(page);
  await openScreen(page, 'photoWorking', {
    image: { uri: 'login_background', width: 750, height: 1334 },
    sentences: [poem],
  });
  await untilStill(page);
  // The address is remembered because the edited photo is recognised only by having a different
  // one.
  const before = await photo().getAttribute('src');
  await text('图片').filter({ visible: true }).last().click();
  await text('编辑图片').click();
  await untilStill(page);
  await text('镜像').click();
  await untilStill(page);
  await text('完成').filter({ visible: true }).last().click();
  await until(async () => (await photo().getAttribute('src')) !== before);
});

it('keeps a text at the top of the page when the photo is rotated to landscape format', async () => {
  page = await app.openAs(2);
  await knowMarkupEditor(page);
  const image = { uri: `${app.address}/samples/photos/bamboo.jpg`, width: 1080, height: 1440 };
  await openScreen(page, 'photoWorking', { image, sentences: [poem] });
  const [start, whole] = [await lookAt(verse()), await lookAt(canvas())];
  // The pointer holds the text 10 pixels below its top edge and ends 20 pixels below the top of
  // the canvas, so the text comes to lie about 10 pixels from the top.
  await (
    await drag(page, 'mouse', [start.x + 40, start.y + 10], [start.x + 40, whole.y + 20])
  )();
  // A click beside the canvas clears the selection of the text.
  await page.mouse.click(4, whole.y + whole.height / 2);
  await text('图片').filter({ visible: true }).last().click();
  await text('编辑图片').click();
  await untilStill(page);
  await text('旋转').filter({ visible: true }).last().click();
  await untilStill(page);
  await text('完成').filter({ visible: true }).last().click();
  // Rotating the portrait photo makes the canvas lower. Waiting for a loss of more than 50 pixels
  // ensures that the new layout is measured and not the old one.
  await until(async () => (await canvas().boundingBox())!.height < whole.height - 50);
  // The canvas may have moved, so it is measured again. One pixel is allowed for rounding.
  expect((await lookAt(verse())).y).toBeGreaterThanOrEqual((await lookAt(canvas())).y - 1);
  await button('撤销').click();
  // After the undo, the text must be near the top of the canvas as it was before the rotation, so
  // the old measurement applies.
  expect((await lookAt(verse())).y).toBeLessThan(whole.y + 60);
});
