import { type OpenApp, openScreen } from '../../e2e/openApp';
import { knowMarkupEditor, storedFiles } from '../../e2e/stored';

/** Where the sample pictures were made. */
const lake = { latitude: 30.25, longitude: 120.15 };

/** Opens a page in the markup editor and returns the finished picture. */
export async function takeMarkup(app: OpenApp, params: object): Promise<Buffer> {
  const page = await app.openAs(2);
  await knowMarkupEditor(page);
  await page.context().grantPermissions(['geolocation']);
  await page.context().setGeolocation(lake);
  await openScreen(page, 'photoWorking', params);
  // The editor needs a moment to determine the place and the weather.
  await page.waitForTimeout(2500);
  await page.getByText('完成', { exact: true }).last().click();
  await page.getByText('发布', { exact: true }).last().waitFor();
  const taken = (await storedFiles(page, /cache\/pictures\/.*jpg$/)).at(-1)!;
  await page.context().close();
  return taken;
}
