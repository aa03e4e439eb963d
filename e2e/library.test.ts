import { until } from '../server/testCaller';
import { type OpenApp, openApp, openScreen } from './openApp';
import { storedTexts } from './stored';
import { untilStill } from './untilStill';

let app: OpenApp;
beforeAll(async () => {
  app = await openApp();
});
afterAll(() => app?.close());

test('a library photo is added to the favourites and opened in the editor', async () => {
  const library = await app.openAs(2, 'photos', { tag: '花草', photoLibraryMode: true });
  await library.getByLabel('图片', { exact: true }).first().click();
  await library.getByText('收藏', { exact: true }).filter({ visible: true }).first().click();
  await library.getByText('收藏成功').waitFor();

  const favorites = await app.openAs(2, 'favorites');
  await favorites.getByRole('tab', { name: '图片' }).click();
  await untilStill(favorites);
  await favorites.getByLabel('图片', { exact: true }).click();
  await untilStill(favorites);
  await favorites.getByText('制作', { exact: true }).click();
  await favorites.getByText('下一步', { exact: true }).waitFor();
});

test('the first page of the library and of the sentences is available offline', async () => {
  const page = await app.openAs(2, 'photos', { tag: '花草' });
  const photo = page.getByLabel('图片', { exact: true }).filter({ visible: true }).first();
  const sentence = page.getByText('每日一句').filter({ visible: true });
  await photo.waitFor();
  await openScreen(page, 'sentenceSearch');
  await sentence.waitFor();
  await until(async () => 'settings-sentences-index' in (await storedTexts(page)));
  await page.reload();

  await page.route('**/api/**', (route) => route.abort());
  const lost = () => page.waitForEvent('requestfailed');
  await Promise.all([lost(), openScreen(page, 'photos', { tag: '花草' })]);
  await untilStill(page);
  await photo.waitFor();
  await Promise.all([lost(), openScreen(page, 'sentenceSearch')]);
  await untilStill(page);
  await sentence.waitFor();
});
