/** Measures the full-screen viewer while it is swiped through two hundred works. */
import type { OpenApp } from '../../e2e/openApp';
import { addManyWorks } from '../../server/features/works/samples';
import { recordWork, scriptMemory, workOfFrames } from './work';

const count = 200;

export async function measureViewer(app: OpenApp) {
  addManyWorks(app.service, count);
  const page = await app.openAs(2, 'fullScreenWorks', { tags: '最新', type: 'system' });
  await page.getByRole('button', { name: '查看图片' }).first().waitFor();
  // Wheel events go to the element under the pointer, so it has to be over the viewer before
  // `leafTo` scrolls.
  await page.mouse.move(200, 700);
  /** Returns the scroll position of the works, in pages. */
  const place = () =>
    page.evaluate(() => {
      const strips = [...document.querySelectorAll('div')].filter(
        ({ style }) => style.scrollSnapType === 'x mandatory',
      );
      // Several strips can snap horizontally. The one with the widest content counts as the strip
      // of works.
      const widest = strips.reduce((one, other) => (other.scrollWidth > one.scrollWidth ? other : one));
      return Math.round(widest.scrollLeft / widest.clientWidth);
    });
  const leafTo = async (work: number) => {
    // Reads the position again after each turn of the wheel, so a turn that didn't reach the next
    // page is simply followed by another.
    for (let at = await place(); at < work; at = await place()) {
      await page.mouse.wheel(300, 0);
      await page.waitForTimeout(200);
    }
  };
  // The first twenty works are left out of the recording, and the memory after them is the
  // baseline for comparison.
  await leafTo(20);
  const memoryAtFirst = await scriptMemory(page);
  const frames = workOfFrames(await recordWork(page, () => leafTo(count)));
  const memory = await scriptMemory(page);
  await page.close();
  return { longestFrame: Math.max(...frames), memoryAtFirst, memory };
}
