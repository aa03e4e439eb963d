/** The app's list with a thousand works, scrolled from its top to its end. */
import type { OpenApp } from '../../e2e/openApp';
import { servePage } from '../../e2e/servePage';
import { listPhotos } from '../../server/samples/pictures';
import { recordWork, scriptMemory, workOfFrames } from './work';
import type * as List from './worksList';

declare const showWorks: typeof List.showWorks;

const count = 1000;

export async function measureList(app: OpenApp) {
  const host = await servePage(`export * from './scripts/measure/worksList'`);
  const page = await (await app.newContext()).newPage();
  await page.goto(host.address);
  const photos = listPhotos().map(({ file }) => `${app.address}/samples/photos/${file}`);
  await page.evaluate((works) => showWorks(works), { photos, count });

  const work = (number: number) => page.getByText(`${number} `).first();
  const scrollTo = async (number: number) => {
    for (let turn = 0; turn % 30 > 0 || !(await work(number).isVisible()); turn++) {
      await page.mouse.wheel(0, 250);
      await page.waitForTimeout(16);
    }
  };
  await work(0).waitFor();
  await page.mouse.move(200, 400);
  await scrollTo(100);
  const memoryAtFirst = await scriptMemory(page);
  const frames = workOfFrames(await recordWork(page, () => scrollTo(count - 1)));
  const memory = await scriptMemory(page);
  await page.close();
  host.close();
  return { longestFrame: Math.max(...frames), memoryAtFirst, memory };
}
