import { type OpenApp, openApp } from './openApp';
import { untilStill } from './untilStill';

let app: OpenApp;
beforeAll(async () => {
  app = await openApp();
});
afterAll(() => app?.close());

test('a photo of the library is kept, found among the favourites, and taken into the editor', async () => {
  const library = await app.openAs(2, 'photos', { tag: '花草', photoLibraryMode: true });
  await library.getByLabel('图片', { exact: true }).first().click();
  await library.getByText('收藏', { exact: true }).filter({ visible: true }).first().click();
  await library.getByText('收藏成功').waitFor();

  const favorites = await app.openAs(2, 'favorites');
  await favorites.getByRole('tab', { name: '图片' }).click();
  await favorites.getByLabel('图片', { exact: true }).click();
  await untilStill(favorites);
  await favorites.getByText('制作', { exact: true }).click();
  await favorites.getByText('下一步', { exact: true }).waitFor();
});
