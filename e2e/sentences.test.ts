/*
 * Tests the screen for finding, saving and writing sentences, and how a chosen sentence gets into
 * a picture. All tests share one app but open their own pages, so what user 2 saves in one test
 * stays in the service for the next. `editVerse` prepares the photo editor for the last two tests,
 * which change a verse and undo the change.
 */
import type { Page } from 'playwright-core';

import { until } from '../server/testCaller';
import { type OpenApp, openApp } from './openApp';
import { untilStill } from './untilStill';

let app: OpenApp;
beforeAll(async () => void (app = await openApp()));
afterAll(() => app?.close());

/**
 * The same words can also be in the document without being visible, so hidden matches are left
 * out.
 */
const visible = (page: Page, text: string) => page.getByText(text, { exact: true }).locator('visible=true');

async function search(page: Page, words: string) {
  const field = page.getByPlaceholder('请输入句子关键词').last();
  await field.fill(words);
  await field.press('Enter');
}

it('suggests sentences for a picture, finds others by text search, and saves favourites', async () => {
  // The suggestion is passed to the screen as a parameter, so the test doesn't depend on what the
  // service would suggest for a picture.
  const sentences = [{ id: 9001, content: '此图此句' }];
  const page = await app.openAs(2, 'sentenceSearch', { sentences });
  await visible(page, '此图此句').waitFor();
  await search(page, '静夜思');
  await page.getByText('疑是地上霜').locator('visible=true').waitFor();
  await visible(page, '收藏').first().click();
  await page.getByRole('button', { name: '收藏', pressed: true }).first().waitFor();
  // Without search words, the screen returns to the suggestions.
  await page.getByLabel('清空', { exact: true }).click();
  await visible(page, '此图此句').waitFor();
  await page.getByRole('tab', { name: '收藏' }).click();
  // Either line of the poem is accepted as the saved one. `first` is needed because `waitFor`
  // fails if a locator matches several elements.
  await page.getByText('疑是地上霜').or(page.getByText('低头思故乡')).locator('visible=true').first().waitFor();
});

it("saves the user's own sentences until they are deleted", async () => {
  const page = await app.openAs(2, 'sentenceSearch', { keyword: '明月' });
  await page.getByLabel('新建句子').click();
  await page.getByLabel('句子内容', { exact: true }).fill('今天的云很好看');
  await untilStill(page);
  await visible(page, '保存').click();
  await visible(page, '今天的云很好看').first().waitFor();
  await untilStill(page);
  await visible(page, '编辑').click();
  await page.getByLabel('句子内容', { exact: true }).fill('今天的雨也好看');
  await untilStill(page);
  await visible(page, '保存').click();
  await visible(page, '今天的雨也好看').first().waitFor();
  await untilStill(page);
  await visible(page, '删除').click();
  await visible(page, '确定').click();
  // This text stands for an empty list, so user 2 must have no other sentences of their own.
  await visible(page, '目前还没有原创的句子').waitFor();
});

it('asks guests to sign in to see their own sentences, and shows them afterwards', async () => {
  const page = await app.openAs(0, 'sentenceSearch');
  await page.getByRole('tab', { name: '收藏' }).click();
  await visible(page, '登录后，收藏和原创的句子都在这里').first().waitFor();
  // `isVisible` answers at once without waiting, so it has to follow the `waitFor` above.
  expect(await page.getByRole('tab', { name: '句子库' }).isVisible()).toBe(true);
});

it('creates a picture with the chosen sentence', async () => {
  const page = await app.openAs(2, 'sentenceSearch', { keyword: '枫桥夜泊 乌啼' });
  await visible(page, '引用').first().click();
  await page.locator('svg text').first().waitFor();
  // The verse may be spread over several SVG text elements, so they are joined before the
  // comparison.
  expect((await page.locator('svg text').allTextContents()).join('')).toContain('月落乌啼霜满天');
});

/** Opens a photo with a verse in the photo editor, and the text field with that verse. */
async function editVerse(): Promise<Page> {
  const sentence = { content: '停车坐爱枫林晚', author: '杜牧', source: '山行' };
  const image = { uri: '/samples/photos/beach.jpg', width: 1080, height: 1080 };
  const page = await app.openAs(2, 'photoEditorIndex', { image, sentences: [sentence] });
  await page.getByLabel('关闭提示').click();
  await untilStill(page);
  // A click by coordinates goes to whatever is on top at this point, as a user's click does. The
  // point is 20 pixels from the left edge of the verse and at half its height.
  const verse = (await page.locator('svg text', { hasText: '停车' }).first().boundingBox())!;
  await page.mouse.click(verse.x + 20, verse.y + verse.height / 2);
  await page.getByRole('tab', { name: '文本' }).click();
  return page;
}

it('replaces the name of the poet when another verse is chosen', async () => {
  const page = await editVerse();
  const written = async (words: string) => page.locator('svg text', { hasText: words }).first().waitFor();
  await visible(page, '从句子库中选取').click();
  await search(page, '枫桥夜泊 乌啼');
  await visible(page, '引用').first().click();
  // The line below the verse is made of the author and the source, so choosing another verse has
  // to replace both, and undo has to restore both.
  await written('--张继《枫桥夜泊》');
  await page.getByLabel('撤销').last().click();
  await written('--杜牧《山行》');
});

it('restores a verse with a single click on undo, also while the user is typing pinyin', async () => {
  const page = await editVerse();
  const field = page.locator('textarea:not([readonly])');
  const shows = (words: string) => until(async () => (await field.inputValue()) === words);
  // With everything selected, the composition replaces the whole verse, and the field contains
  // only "yue".
  await field.press('ControlOrMeta+a');
  const input = await page.context().newCDPSession(page);
  // `fill` would enter finished text. This command of the browser's debugging protocol leaves the
  // composition open, with the cursor after the third letter.
  await input.send('Input.imeSetComposition', { text: 'yue', selectionStart: 3, selectionEnd: 3 });
  await shows('yue');
  // The click takes the focus from the field, which ends the composition and changes the verse.
  await page.getByLabel('撤销').last().click();
  await shows('停车坐爱枫林晚');
});
