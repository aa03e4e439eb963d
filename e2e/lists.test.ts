/*
 * Shows long lists and nested pagers in a browser page and checks them by position and by the
 * events they log. The tests share `host` and `page`, and loading the address again before each
 * test resets the page's log, set of visible rows and handles. A test calls `show` in the page,
 * acts by pointer, wheel or handle, and then waits with `happened`. That call also empties the
 * log, so each result covers only what came after the previous call.
 */
import type { Page } from 'playwright-core';

import { drag, type Pointer } from './drag';
import type * as Lists from './lists';
import { servePage, type ServedPage } from './servePage';
import { untilStill } from './untilStill';

/**
 * These names have no value in Node. They are only for functions passed to `evaluate` and
 * `waitForFunction`, which run in the browser page; using one outside such a function throws a
 * ReferenceError.
 */
declare const handles: typeof Lists.handles;
declare const holdAnswers: typeof Lists.holdAnswers;
declare const log: typeof Lists.log;
declare const seen: typeof Lists.seen;
declare const server: typeof Lists.server;
declare const show: typeof Lists.show;

const pointers: Pointer[] = ['mouse', 'finger'];

let host: ServedPage;
let page: Page;

beforeAll(async () => {
  host = await servePage(`export * from './e2e/lists'`);
  // The width matches the 390 pixels that the list divides among its columns, and the swipes from
  // 360 to 30 cross almost all of it.
  page = await host.open({ viewport: { width: 390, height: 800 }, hasTouch: true });
});
afterAll(() => host?.close());
beforeEach(async () => {
  // A fresh load also restarts the numbering of responses, which is why the first rows end in `#1`
  // in every test.
  await page.goto(host.address);
});

/** Waits for an event. Returns all events since the last call. */
async function happened(event: string) {
  // The function runs in the page and can't see `event`, so the name is passed as an argument. An
  // event that is already in the log counts too.
  await page.waitForFunction((name) => log.includes(name), event);
  return page.evaluate(() => log.splice(0));
}

/**
 * The match must be exact, because `10 #1` also contains `0 #1`.
 */
const row = (text: string) => page.getByText(text, { exact: true });

test.each(pointers)(
  'a %s pulls a list down to refresh it; the rows stay until the new ones have loaded',
  async (by) => {
    await page.evaluate(() => show('List', { columns: 1 }));
    await row('0 #1').waitFor();
    await happened('page 1');

    // `drag` returns a function that lets go. A pull of 80 pixels is too short to refresh, so the
    // log, which was emptied above, must stay empty.
    await (
      await drag(page, by, [200, 100], [200, 180])
    )();
    await untilStill(page);
    expect(await page.evaluate(() => log)).toEqual([]);

    // This pull of 200 pixels is long enough. The pointer is still down while the row's position
    // is measured.
    const release = await drag(page, by, [200, 100], [200, 300]);
    expect((await row('0 #1').boundingBox())!.y).toBeGreaterThan(50);
    // Responses must be held before the pointer is released. `page 1` is logged when the request
    // starts, so the old rows can be checked while the response is pending.
    await page.evaluate(() => holdAnswers());
    await release();
    expect(await happened('page 1')).toEqual(['page 1']);
    expect(await row('0 #1').isVisible()).toBe(true);
    await page.evaluate(() => server.release());
    await row('0 #2').waitFor();
  },
);

test.each([1, 2])(
  '1,000 rows in %d columns scroll to their end, few of them in the page at a time',
  async (columns) => {
    await page.evaluate((count) => show('List', { columns: count }), columns);
    await row('0 #1').waitFor();
    await page.mouse.move(200, 400);
    // The third page is empty, so requesting it means that both pages of 500 rows have been
    // reached. The last row is then 500 + 499 = 999, from response 2.
    for (let turn = 0; !(await page.evaluate(() => log.includes('page 3'))); turn++) {
      await page.mouse.wheel(0, 600);
      if (turn % 20 === 0) expect(await page.getByText(/ #\d$/).count()).toBeLessThan(80);
    }
    await row('999 #2').waitFor();
    expect(await happened('page 3')).toEqual(['page 1', 'page 2', 'page 3']);

    await page.evaluate(() => handles.list!.scrollTo({ y: 0, animated: false }));
    await row('0 #1').waitFor();
    expect((await row('0 #1').boundingBox())!.y).toBeCloseTo(0, 0);
  },
);

test('a list reports its visible rows', async () => {
  await page.evaluate(() => show('List', { columns: 1 }));
  await row('0 #1').waitFor();
  await page.evaluate(() => handles.list!.scrollTo({ y: 3000, animated: false }));
  await page.waitForFunction(() => {
    const rows = Array.from(document.querySelectorAll('#root div')).filter(({ textContent }) =>
      / #1$/.test(textContent!),
    );
    // Ancestors of the rows can match the pattern as well, so only elements without children
    // count. The parent has the height of the row and decides whether it is in sight.
    const inSight = rows.filter((element) => {
      const { top, bottom } = element.parentElement!.getBoundingClientRect();
      return element.children.length === 0 && bottom > 0 && top < window.innerHeight;
    });
    const ids = inSight.map(({ textContent }) => parseInt(textContent!, 10));
    // Row 0 must have left the set first. Equal sizes and every id being present then mean that
    // both sets are the same.
    return !seen.has(0) && ids.length > 0 && ids.length === seen.size && ids.every((id) => seen.has(id));
  });
});

test.each(pointers)('a %s swipes pages, the inner pager first; distant pages are unmounted', async (by) => {
  await page.evaluate(() => show('Pages', { canSwipe: true }));
  expect(await happened('+丙')).toEqual(['+甲', '+乙', '+丙']);
  const swipe = async (y: number) => (await drag(page, by, [360, y], [30, y]))();

  await swipe(50);
  expect(await happened('inner 1')).toEqual(['inner 1']);
  // The inner pager has two pages and is now on its last one, so the same swipe turns the outer
  // pager.
  await swipe(50);
  expect((await happened('-甲')).filter((event) => event.startsWith('outer'))).toEqual(['outer 2']);
  expect(await page.getByText(/^[甲乙丙丁戊]$/).allTextContents()).toEqual(['乙', '丙', '丁']);
});

test('all pages are in reach from the first touch until the pager stops, then only the visible one', async () => {
  await page.evaluate(() => show('Pages', { canSwipe: true }));
  await happened('+丙');
  const inReach = () =>
    page.evaluate(() => {
      const { children } = document.querySelector('#root [style*="scroll-snap-type"]')!;
      // Five pages give four hyphens, with a plus for each page that isn't inert: `-+---` means
      // that only the second one can be reached.
      return Array.from(children as HTMLCollectionOf<HTMLElement>, ({ inert }) => (inert ? '' : '+')).join('-');
    });
  expect(await inReach()).toBe('-+---');
  const release = await drag(page, 'finger', [360, 150], [30, 150]);
  expect(await inReach()).toBe('+-+-+-+-+');
  await release();
  await happened('outer 2');
  expect(await inReach()).toBe('--+--');
});

test('a mouse selects text in a pager without turning its pages, even if it leaves the pager', async () => {
  const wide = await host.open({ viewport: { width: 1000, height: 800 } });
  await wide.evaluate(() => show('Pages', { canSwipe: true }));
  await untilStill(wide);
  const { x, y, height } = (await wide.getByText('乙').boundingBox())!;
  // The browser tries to scroll the pager in every frame.
  const hasTried = wide.evaluate(
    () =>
      new Promise<void>((resolve) => {
        let attempts = 0;
        // Scroll events of elements don't bubble, so the document only notices them while
        // capturing.
        document.addEventListener('scroll', () => ++attempts === 3 && resolve(), true);
      }),
  );
  // The listener is requested before the drag and awaited after it; the button stays down until
  // three attempts were seen.
  const release = await drag(wide, 'mouse', [x + 1, y + height / 2], [990, y + height / 2]);
  await hasTried;
  await release();
  await untilStill(wide);
  expect(await wide.evaluate(() => String(getSelection()))).toBe('乙');
  expect(await wide.evaluate(() => log.filter((event) => event.startsWith('outer')))).toEqual([]);

  // A context menu that was opened with the control key doesn't keep the pager on its page.
  const menuClick = { pointerType: 'mouse', ctrlKey: true, clientX: x + 1, clientY: y + height / 2 };
  await wide.getByText('乙').dispatchEvent('pointerdown', menuClick);
  await wide.mouse.move(x, y);
  await wide.mouse.wheel(300, 0);
  await wide.waitForFunction(() => log.includes('outer 2'));
  await wide.close();
});

test('an empty list that receives rows starts at the first one', async () => {
  await page.evaluate(() => show('LateRows', undefined));
  await row('0 #1').waitFor();
  await untilStill(page);
  expect((await row('0 #1').boundingBox())!.y).toBeCloseTo(0, 0);
});

test("code switches pages, also in a pager that the user can't swipe", async () => {
  await page.evaluate(() => show('Pages', { canSwipe: false }));
  await happened('+丙');
  await (
    await drag(page, 'mouse', [360, 150], [30, 150])
  )();
  await untilStill(page);
  expect(await page.evaluate(() => log)).toEqual([]);

  await page.evaluate(() => handles.pager!.turnBy(3, false));
  expect(await happened('-乙')).toContain('outer 4');
  expect((await page.getByText('戊').boundingBox())!.x).toBe(0);
  await page.evaluate(() => {
    handles.pager!.turnBy(-1);
    // The second call comes while the first turn is under way and must count from its target: 4 -
    // 1 - 1 = 2. Counting from the page still shown would end at 3.
    handles.pager!.turnBy(-1);
  });
  await happened('outer 2');
});

test('pages that change their height during a swipe still snap into place', async () => {
  await page.evaluate(() => show('Pages', { canSwipe: false }));
  await happened('+丙');
  await page.evaluate(async () => {
    const pager = document.querySelector<HTMLElement>('#root [style*="scroll-snap-type"]')!;
    handles.pager!.turnBy(1);
    // One frame passes so that the turn has begun before the height changes.
    await new Promise(requestAnimationFrame);
    pager.style.height = '300px';
  });
  await happened('outer 2');
});
