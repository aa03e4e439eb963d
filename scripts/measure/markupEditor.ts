/** Measures the markup editor with a template of ten photos and ten verses. */
import type { Page } from 'playwright-core';

import type { ComponentDefinition, TemplateBody } from '@/api/catalogue';

import { type OpenApp, openScreen } from '../../e2e/openApp';
import { knowMarkupEditor } from '../../e2e/stored';
import { listPhotos } from '../../server/samples/pictures';
import { drag, finishPicture, verses, watchPictures } from './editor';
import { median } from './median';

/**
 * An even number, so that as many moves go to the right as to the left.
 */
const picturesEach = 6;

/**
 * Even indices take photos 0 to 9 and odd ones verses 0 to 9. Index 5, for example, gets verse 2
 * in "Shouji", as 5 % 4 is 1, while index 7 gets verse 3 in the default font.
 */
function definition(index: number, photos: string[]): ComponentDefinition {
  if (index % 2 === 0) {
    return {
      html: `<touchable><img src="${photos[index / 2]}" width="83" height="90" resize-mode="cover" pan-zoom="false"></touchable>`,
    };
  }
  return {
    data: {
      text: { default: verses[(index - 1) / 2], type: 'string', nl2br: true },
      font: { default: index % 4 === 1 ? 'Shouji' : 'default', type: 'font' },
    },
    html: '<touchable><span style="font-size:14;color:#fff;font-family:{font}">{text}</span></touchable>',
  };
}

function template(photos: string[]): TemplateBody {
  const indices = Array.from({ length: 20 }, (_, index) => index);
  // Four columns and five rows: index 6 lies at left 14 + 2 * 86 = 186 and top 14 + 94 = 108. The
  // last row starts at 390, so its photo of height 90 ends exactly at the template's 480.
  const boxes = indices.map(
    (index) =>
      `<div style="position:absolute;left:${14 + (index % 4) * 86};top:${14 + Math.floor(index / 4) * 94}"><component name="part${index}"/></div>`,
  );
  // The keys must equal the names that the boxes refer to.
  return {
    name: 'twenty-parts',
    viewbox: { width: 360, height: 480 },
    components: Object.fromEntries(indices.map((index) => [`part${index}`, definition(index, photos)])),
    html: `<div style="width:360;height:480;background-color:#30405a">${boxes.join('')}</div>`,
  };
}

/** Presses the middle of the first photo. */
async function hold(page: Page) {
  // The place is read anew for each press, because earlier drags have moved the photo.
  const { x, y, width, height } = (await page
    .getByRole('group', { name: '画布', exact: true })
    .locator('img')
    .first()
    .boundingBox())!;
  const middle = { x: x + width / 2, y: y + height / 2 };
  await page.mouse.move(middle.x, middle.y);
  // The button stays down, so the caller has to release it.
  await page.mouse.down();
  return middle;
}

export async function measureMarkupEditor(app: OpenApp) {
  const page = await app.openAs(2);
  await knowMarkupEditor(page);
  // Has to run before the first `finishPicture`, which waits for the values recorded here. They
  // belong to this document and would be lost on a reload.
  await page.evaluate(watchPictures);
  const photos = listPhotos().map(({ file }) => `${app.address}/samples/photos/${file}`);
  await openScreen(page, 'photoWorking', { template: template(photos) });
  await page.waitForTimeout(3000);
  // `hold` is evaluated first, so the photo is already pressed when the drag begins. `drag`
  // releases it.
  const dragged = await drag(page, await hold(page));

  async function finishPictures(rest: number): Promise<number> {
    const times = [];
    for (let time = 0; time < picturesEach; time++) {
      const { x, y } = await hold(page);
      // Alternating directions make each turn a real change without pushing the photo further and
      // further away.
      await page.mouse.move(x + (time % 2 ? -20 : 20), y, { steps: 5 });
      await page.mouse.up();
      if (rest) await page.waitForTimeout(rest);
      times.push(await finishPicture(page));
    }
    return median(times);
  }
  const rested = await finishPictures(3000);
  const changed = await finishPictures(0);
  await page.context().close();
  return { dragged, rested, changed };
}
