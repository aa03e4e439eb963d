/*
 * Drives the full-screen viewer of works in a real browser and compares what it shows with the
 * database of the service that runs in the same process. Most expectations start from rows that
 * `newest` read beforehand, and then wait until the page or the database has changed. The tests
 * share one app, so works that one of them deletes or makes private are gone from the public rows
 * of the next. Each test opens its own page.
 */
import type { Page } from 'playwright-core';
import sharp from 'sharp';

import { api } from '../server/endpoints';
import { publishAs, signInAs, until } from '../server/testCaller';
import { type OpenApp, openApp, openScreen, signIn } from './openApp';
import { phone } from './phoneWindows';
import { untilStill } from './untilStill';

let app: OpenApp;

beforeAll(async () => {
  app = await openApp();
});
afterAll(() => app?.close());

/**
 * The condition becomes part of the SQL text, so it must be a literal from this file. The id
 * decides between works of the same second, and `views` is the count at the time of the call,
 * which the tests add to.
 */
const newest = (condition: string) =>
  app.service.db
    .prepare(`SELECT id, userId, views FROM works WHERE isPublic = 1 AND ${condition} ORDER BY createdAt DESC, id DESC`)
    .all() as { id: number; userId: number; views: number }[];
/**
 * `pluck` returns the bare number instead of a row.
 */
const viewsOf = (id: number) => app.service.db.prepare('SELECT views FROM works WHERE id = ?').pluck().get(id);

/** Swipes to the next work, once the list of works has been loaded. */
async function leafOn(page: Page) {
  // The viewer can open with a single page. Until its content is wider than the element itself,
  // the wheel would have nothing to scroll to and the swipe would be lost.
  await page.waitForFunction(() => {
    const pages = document.elementFromPoint(200, 700)?.closest('[style*="scroll-snap-type"]');
    return pages && pages.scrollWidth > pages.clientWidth;
  });
  await page.mouse.move(200, 700);
  await page.mouse.wheel(300, 0);
}

test('the user swipes through works, and each visible work counts one more view', async () => {
  const [first, second] = newest('hasVideo = 0');
  const page = await app.openAs(2, 'fullScreenWorks', { tags: '最新', type: 'system' });
  await until(() => viewsOf(first.id) === first.views + 1);
  // The neighbour may be loaded already, but it hasn't been visible, so its count must be
  // unchanged.
  expect(viewsOf(second.id)).toBe(second.views);
  await leafOn(page);
  await until(() => viewsOf(second.id) === second.views + 1);
  await page.context().close();
});

test('a deleted work shows a message, and the user can swipe to the next work', async () => {
  const [gone, next] = newest('hasVideo = 0');
  const page = await app.openAs(2);
  const author = signInAs(app, gone.userId);
  // The record is fetched before the work is deleted, so the viewer opens with a copy of something
  // that no longer exists.
  const { works: item } = await author.ask(api.worksDetail, { works_id: gone.id });
  await author.ask(api.worksDelete, { works_id: gone.id });
  await openScreen(page, 'fullScreenWorks', { item, tags: '最新', type: 'system' });
  await page.getByText('该作品已被删除').waitFor();
  await leafOn(page);
  await until(() => viewsOf(next.id) === next.views + 1);
  await page.context().close();
});

test.each(['its id', 'its record'])(
  'a private work that was opened by %s disappears when its author signs out offline, and returns with them',
  async (key) => {
    // Only public works are found, so the second run gets another work than the one that the first
    // run has hidden.
    const { id, userId } = newest('hasVideo = 0')[0];
    app.service.db.prepare("UPDATE works SET isPublic = 0, title = '只给自己看' WHERE id = ?").run(id);
    const { works: record } = await signInAs(app, userId).ask(api.worksDetail, { works_id: id });
    const page = await app.openAs(userId, 'fullScreenWorks', { item: key === 'its id' ? { id } : record });
    const title = page.getByText('只给自己看').filter({ visible: true }).first();
    await title.waitFor();
    await page.getByRole('button', { name: '查看图片' }).first().click();
    const enlarged = page.getByRole('button', { name: '图片', exact: true });
    await enlarged.waitFor();
    // The page goes offline before the logout, so the work has to disappear without any answer
    // from the service.
    await page.context().setOffline(true);
    await page.evaluate(() => User.logout());
    await enlarged.waitFor({ state: 'detached' });
    await title.waitFor({ state: 'hidden' });
    await page.context().setOffline(false);
    await page.getByText('或登录后才能查看').waitFor();
    await signIn(app, page, userId);
    // The viewer was never opened again: the same screen has to fetch the work for the returned
    // author.
    await title.waitFor();
    await page.context().close();
  },
);

test.each([
  ['a work', 'worksDetail', { worksId: 3 }, '查看图片'],
  ['a template', 'templateTag', { selectCategory: '极简' }, '留白'],
])(
  'the screen never turns dark while the picture of %s opens and is still loading',
  async (_, route, params, label) => {
    const page = await app.openAs(2, route, params);
    const picture = page.getByRole('button', { name: label, exact: true }).filter({ visible: true }).first();
    await picture.waitFor();
    // Pictures that are still arriving would change the brightness for reasons other than the
    // opening.
    await page.waitForFunction(() => Array.from(document.images).every(({ complete }) => complete));
    await untilStill(page);
    const brightness = async () => {
      const { channels } = await sharp(await page.screenshot())
        .greyscale()
        .stats();
      return channels[0].mean;
    };
    // On this scale, 0 is black and 255 is white. The screen must pass the limit before the click,
    // or a failure below would say nothing about the transition.
    expect(await brightness()).toBeGreaterThan(90);

    // No further pictures arrive. `page.route` would also block those that are visible, as it turns off the cache.
    const line = await page.context().newCDPSession(page);
    // The browser holds matching requests until they are continued, which nothing here does. The
    // picture therefore stays in its loading state instead of failing.
    await line.send('Fetch.enable', { patterns: [{ urlPattern: '*.jpg*' }] });
    await page.clock.install();
    // The clock can only be paused at a time that it hasn't passed yet, so the 10 seconds leave
    // room for the call itself.
    await page.clock.pauseAt(await page.evaluate(() => Date.now() + 10_000));
    await picture.click();
    await page.getByRole('button', { name: '图片', exact: true }).waitFor({ state: 'attached' });
    // Takes 20 screenshots, at 0 to 950 ms of the page's own time. However long a screenshot
    // takes, the animation waits for the next step.
    for (let time = 0; time < 1000; time += 50) {
      expect(await brightness()).toBeGreaterThan(90);
      await page.clock.runFor(50);
    }
    await page.context().close();
  },
);

test('a repost shows and shares the pictures of the original with their certificates, but is itself reported', async () => {
  const { db, person } = app.service;
  const files = db.prepare("SELECT image FROM worksImages WHERE image LIKE '%.jpg' LIMIT 2").pluck().all() as string[];
  const images = files.map((image) => ({ image, width: 3, height: 4, nftKey: 'a' }));
  const [author, reposter] = [5, 6].map((userId) => signInAs(app, userId));
  // Months count from 0, and the service gets seconds. Noon in UTC is still 15 January for time
  // zones from 12 hours behind to 11 hours ahead, so the date below doesn't depend on the machine.
  const works_id = publishAs(app, author, { images, createdAt: Date.UTC(2025, 0, 15, 12) / 1000 });
  const { worksId } = await reposter.ask(api.works.forward, { works_id, content: '看看这个', mentions: [] });
  const page = await app.openAs(2, 'fullScreenWorks', { item: { id: worksId }, singleMode: true });
  const button = (name: string | RegExp) => page.getByRole('button', { name, exact: true }).filter({ visible: true });

  await button('存证信息').first().click();
  await page.getByText('2025年01月15日').waitFor();
  // The certificate names user 5, the author of the original, although user 6 published the work
  // on the screen.
  await page.getByText('作者：').locator('..').getByText(person(5)!.username).waitFor();
  await button('关闭').click();

  // At this height the wheel moves the pictures of the work, not the works as at 700. The poster
  // must then contain the second picture.
  await page.mouse.move(200, 300);
  await page.mouse.wheel(300, 0);
  await untilStill(page);
  await button(/^分享/).click();
  await button('海报分享(点击预览)').locator(`img[src*="${files[1]}"]`).waitFor({ state: 'attached' });
  await button('举报').click();
  await page.getByText('频繁骚扰').click();
  await page.getByText('提交', { exact: true }).click();
  await page.getByText('您的投诉已经提交').waitFor();
  // The report counts against the repost and user 6, unlike the certificate.
  expect(db.prepare('SELECT worksId, reportedId FROM reports').all()).toEqual([{ worksId, reportedId: 6 }]);
  await page.context().close();
});

test('the browser rotates the disc of the music, which stops at its angle and completes its rotation from there', async () => {
  const page = await app.openAs(2, 'fullScreenWorks', { item: newest('hasVideo = 1 AND musicId > 0')[0] });
  await page.getByText('我知道了').click();
  const disc = page.getByRole('button', { name: /^(播放|暂停)音乐$/ });
  /** Returns the angle half-way through the current animation, and stops the animation there. */
  const angleHalfWay = () =>
    disc.evaluate((button) => {
      const [animation] = button.getAnimations({ subtree: true });
      animation.pause();
      animation.currentTime = 2000;
      // A rotation matrix holds the cosine in `a` and the sine in `b`. `atan2` returns -90 for
      // three quarters of a turn, which adding 360 makes 270, and the remainder keeps results
      // below 360.
      const { a, b } = new DOMMatrix(getComputedStyle((animation.effect as KeyframeEffect).target!).transform);
      return Math.round((Math.atan2(b, a) * 180) / Math.PI + 360) % 360;
    });
  expect(await angleHalfWay()).toBe(180);
  await disc.press('Enter');
  await page.getByRole('button', { name: '播放音乐' }).press('Enter');
  // The new animation runs from the angle of the stop to the full turn, so its middle is (180 +
  // 360) / 2 = 270. One that started over would give 180 again.
  expect(await angleHalfWay()).toBe(270);
  await page.context().close();
});

test('only one video plays at a time, and the back key closes overlays first', async () => {
  const [film] = newest('hasVideo = 1');
  const page = await app.openAs(2);
  const item = await page.evaluate(async ({ id, userId }) => {
    const { works } = await User.home({ page: 1, user_id: userId });
    // The JSON round trip leaves plain data, which can be passed out of the page and into the
    // screen's parameters.
    return JSON.parse(JSON.stringify(works.find((works) => works.id === id)));
  }, film);
  await openScreen(page, 'fullScreenWorks', { item, type: 'system' });

  /** Returns the videos that are playing, with their vertical positions. */
  const playing = () =>
    page.evaluate(() =>
      [...document.querySelectorAll('video')].flatMap((video) =>
        video.paused ? [] : [{ film: video.src, top: video.getBoundingClientRect().top }],
      ),
    );
  await page.getByText('我知道了').click();
  const first = await until(async () => (await playing())[0]);
  expect(first).toEqual({ film: item.images[0].video, top: 0 });

  const comments = page.getByRole('button', { name: /评论 \d/ }).first();
  await comments.click();
  const field = page.getByPlaceholder('请输入评论内容');
  await field.waitFor();
  await page.goBack();
  await field.waitFor({ state: 'detached' });
  // The button belongs to the viewer, so the back key has closed only the comments.
  await comments.waitFor();

  await page.mouse.move(200, 300);
  // Only a video that has come to rest at the top of the window counts, not one that is still
  // scrolling in.
  const next = async () => (await playing()).find(({ film, top }) => film !== first.film && top === 0);
  // A closing overlay can still receive the first turn of the wheel, so the test turns it repeatedly. `untilStill`
  // can't be used here, because the page never stops changing while a video is playing.
  while (!(await next())) {
    await page.mouse.wheel(0, 100);
    await page.waitForTimeout(700);
  }
  expect(await playing()).toHaveLength(1);

  // After the phone was rotated, the same video fits into the window together with its buttons.
  const second = await next();
  await page.setViewportSize({ width: 844, height: 390 });
  await until(async () => (await comments.boundingBox())!.y < 350);
  expect(await next()).toEqual(second);
  await page.setViewportSize(phone);
  // The button is lower than the whole rotated window was, so the upright layout is back.
  await until(async () => (await comments.boundingBox())!.y > 390);

  // While another screen covers the viewer, only the current video stays loaded.
  const videos = () => page.locator('video').count();
  // Neighbours must be loaded at this point, or the drop to one video below would prove nothing.
  expect(await videos()).toBeGreaterThan(1);
  await openScreen(page, 'about');
  await until(async () => (await videos()) === 1);
  await page.goBack();
  await until(async () => (await videos()) > 1);

  // The video also pauses when the user opens another screen for the second time.
  await page.getByRole('button', { name: '播放', exact: true }).click();
  await until(async () => (await playing()).length === 1);
  await openScreen(page, 'about');
  await until(async () => (await playing()).length === 0);
});
