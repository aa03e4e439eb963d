/*
 * Checks the layout of the app in unusually small windows. The first test takes a work from
 * choosing a picture through editing its text to publishing, with room for half the usual pixels.
 * The second one widens a window after the app has been laid out. Each opens its own context,
 * because the screen size and the pixel ratio are fixed when a context is created.
 */
import { enterHome, type OpenApp, openApp, signIn } from './openApp';
import { untilStill } from './untilStill';

let app: OpenApp;

beforeAll(async () => {
  app = await openApp();
});
afterAll(() => app?.close());

it('supports editing and publishing in a page zoomed to 200%', async () => {
  // Zooming a window of 390 by 844 to 200% leaves 195 by 422 CSS pixels, each drawn with two
  // device pixels per side.
  const size = { width: 195, height: 422 };
  const page = await (await app.newContext({ viewport: size, screen: size, deviceScaleFactor: 2 })).newPage();
  const button = (name: string) => page.getByRole('button', { name, exact: true }).last();
  await page.goto('/');
  await enterHome(page);
  await signIn(app, page, 2);

  // The text is at least as large as on a small phone.
  const letters = page.getByRole('tab', { name: '首页' }).getByText('首页');
  expect(await letters.evaluate((text) => parseFloat(getComputedStyle(text).fontSize))).toBeGreaterThanOrEqual(13);

  await page.getByRole('tab', { name: '创作' }).click();
  await button('图片').click();
  await page.getByRole('checkbox', { name: '选择窗前疏影.jpg' }).click();
  await button('下一步(1)').click();
  await button('关闭提示').click();
  await untilStill(page);
  // The text is part of a drawing, so the test clicks at its position, 10 pixels from the left
  // edge and half-way down.
  const verse = (await page.locator('svg text').first().boundingBox())!;
  await page.mouse.click(verse.x + 10, verse.y + verse.height / 2);
  await page.getByRole('tab', { name: '文本' }).click();
  await page.getByRole('textbox', { name: '文本内容' }).fill('明月松间照');
  await button('关闭').click();
  await page.locator('svg').getByText('明月松间照').first().waitFor();
  await button('下一步').click();
  await button('发布').click();
  await button('继续编辑').waitFor();
});

it('keeps its layout when a narrow window is made wider', async () => {
  // The screen is wide from the start and only the window is narrow, as on a computer.
  const [viewport, screen] = [300, 1280].map((width) => ({ width, height: 800 }));
  const page = await (await app.newContext({ viewport, screen })).newPage();
  await page.goto('/');
  await enterHome(page);
  await page.setViewportSize(screen);
  // The column keeps the width for which its content was laid out.
  expect(await page.locator('#root').evaluate((column) => column.clientWidth)).toBe(300);
});
