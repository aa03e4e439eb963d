/*
 * Breaks the network, the browser's storage, the service worker or the user's session on purpose,
 * and checks that the app explains the failure or recovers from it. One app, started before the
 * first test, serves them all, and each test opens its own page. Failures are injected with
 * request routes or with replaced browser functions, mostly put in place just before the step that
 * triggers them. Some routes fail a fixed number of times, others wait for a promise that the test
 * resolves when it wants the network to move on. Listeners for an event are likewise created
 * before the action that causes it.
 */
import type { BrowserContext } from 'playwright-core';
import sharp from 'sharp';

import { api } from '../server/endpoints';
import { until } from '../server/testCaller';
import { suppliedFonts } from '../src/services/suppliedFonts';
import { enterHome, type OpenApp, openApp, openScreen } from './openApp';
import { storedFiles } from './stored';
import { untilStill } from './untilStill';

let app: OpenApp;
beforeAll(async () => {
  app = await openApp();
});
// If the app failed to start, this still runs, with `app` undefined.
afterAll(() => app?.close());

/** Lets the first `times` requests for a file fail. */
const lose = (context: BrowserContext, file: string, times: number) =>
  context.route(file, (route) => route.abort(), { times });

// Just one request is lost, so the one that follows the click on the button gets through. The
// route is set before the page exists because the files are requested during the first load.
it.each(['**/settings.js', '**/app/first-*.js'])('offers to reload the app when %s failed to load', async (file) => {
  const context = await app.newContext();
  await lose(context, file, 1);
  const page = await context.newPage();
  await page.goto('/');
  await page.getByRole('button', { name: '加载失败，点击重试' }).click();
  await enterHome(page);
});

it('returns from a screen whose files no longer exist, and loads the new files after an update', async () => {
  const page = await app.openAs(0);
  // The screen is opened twice below and has to fail both times, hence two lost requests.
  await lose(page.context(), '**/app/About-*.js', 2);
  await openScreen(page, 'about');
  await page.getByText('点击重新加载').waitFor();
  await page.getByRole('button', { name: '返回' }).last().click();
  await page.getByText('点击重新加载').waitFor({ state: 'detached' });

  await openScreen(page, 'about');
  // Simulates an update: the next document names another first file, so that `first-a1b2.js`
  // becomes `first-NEWER.js`. `\w+` stops at the dot and leaves the extension alone. After this
  // one document the server's own answer is used again.
  await page.route(
    '/',
    async (route) => {
      const answer = await route.fetch();
      await route.fulfill({ response: answer, body: (await answer.text()).replace(/first-\w+/g, 'first-NEWER') });
    },
    { times: 1 },
  );
  // Listening has to begin before the click, or a quick reload could be over before anyone waits
  // for it.
  await Promise.all([page.waitForEvent('load'), page.getByText('点击重新加载').click()]);
  await page.getByRole('tab', { name: '首页', selected: true }).waitFor();
});

// The functions are inserted into a script as source text and run in the page, so they can't use
// anything from this module.
it.each([
  [
    'refuses to keep anything',
    () => ({
      // Stands in for a request that fails. The handler is called in a later task, as a real
      // request would do, and not in the middle of the assignment.
      set onerror(tell: () => void) {
        setTimeout(tell);
      },
    }),
  ],
  ['never opens its database', () => ({})],
])('shows the feed in a browser that %s', async (_, answer) => {
  const context = await app.newContext();
  // Runs before the page's own scripts, so the app finds the replaced function the first time it
  // opens a database.
  await context.addInitScript(`IDBFactory.prototype.open = ${answer}`);
  const page = await context.newPage();
  await page.goto('/');
  await page.getByText('同意', { exact: true }).click();
  await page.getByRole('button', { name: /点赞/ }).first().waitFor();
});

it('explains why there is no album in a browser that blocks cookies', async () => {
  const page = await app.openAs(0);
  await page.evaluate(() => {
    IDBFactory.prototype.open = () => {
      throw new DOMException('', 'SecurityError');
    };
  });
  // A database is deleted only after all connections to it have been closed. When this resolves,
  // the app has lost the connection it had, and since `open` was replaced first, it can't get a
  // new one.
  await page.evaluate(
    () => new Promise<void>((resolve) => (indexedDB.deleteDatabase('quillet').onsuccess = () => resolve())),
  );
  await openScreen(page, 'imagePickerLocal');
  await page.getByText('浏览器禁止保存数据').waitFor();
});

it('reloads a web page that failed to load', async () => {
  const page = await app.openAs(0);
  await lose(page.context(), '**/pages/help.html*', 1);
  await openScreen(page, 'webview', { url: `${app.address}/pages/help.html` });
  await page.getByText('点击重新加载').click();
  await page.frameLocator('iframe').getByText('使用帮助').waitFor();
});

it('reloads a payment page that failed to load', async () => {
  const page = await app.openAs(5, 'donateOrder', { amount: 8 });
  await lose(page.context(), '**/cashier/**', 1);
  await page.getByRole('button', { name: '支付', exact: true }).click();
  await page.getByRole('button', { name: '加载失败，点击重试' }).click();
  await page.frameLocator('iframe[title=收银台]').getByText('支付成功', { exact: true }).waitFor();
});

it('shows pictures and icons that failed to load once the network is back', async () => {
  const page = await app.openAs(0);
  let isBroken = true;
  // The flag is read at each request, so the same route first breaks the pictures and icons and
  // later lets them through.
  await page.context().route(/\.(jpe?g|webp|png|ttf)\b/, (route) => (isBroken ? route.abort() : route.fallback()));
  await openScreen(page, 'worksDetail', { worksId: 7 });
  await page.getByText('图片加载错误').waitFor();
  await page.locator('img[data-missing]').first().waitFor({ state: 'attached' });
  // From here on the test only waits: the app has to ask for the files again by itself.
  isBroken = false;
  await page.getByText('图片加载错误').waitFor({ state: 'detached' });
  await page.waitForFunction(() => document.querySelectorAll('img[data-missing]').length === 0);
  await page.waitForFunction(() =>
    Array.from(document.fonts).some(({ family, status }) => /ionicons/.test(family) && status === 'loaded'),
  );
});

it.each([
  ['隐私设置', '我的主页的图片列表仅自己可见', api.setUserConfigs, api.userConfigs],
  ['社交账号', '展示社交账号标签', api.commonData.tagSetting, api.commonData.socialContactInfo],
])('shows in %s what others can see if the response to a change is lost', async (row, label, change, read) => {
  const page = await app.openAs(2, row === '隐私设置' ? 'lab' : 'profile');
  if (row === '社交账号') await page.getByText(row, { exact: true }).click();
  await untilStill(page);
  const control = page.getByRole('switch', { name: label });
  const before = await control.isChecked();
  // The server carries out the change, but the browser sees a failed request. With `isOffline`
  // set, the connection is gone before the app hears of the failure, so it can't read the real
  // state straight away either.
  const loseAnswer = (isOffline: boolean) =>
    page.route(
      `**${change}`,
      async (route) => {
        await route.fetch();
        await page.context().setOffline(isOffline);
        await route.abort();
      },
      { times: 1 },
    );
  await loseAnswer(false);
  // If the switch was off, the server now has it on. The app has to read the setting again to find
  // out, and the switch must end up on.
  await Promise.all([page.waitForResponse(`**${read}`), control.click()]);
  await until(async () => (await control.isChecked()) !== before);

  // The second change turns the setting off again on the server. The app can learn this only after
  // the connection returns, and the switch must then be back at `before`.
  await loseAnswer(true);
  await control.click();
  await page.getByText('网络似乎不太给力～').last().waitFor();
  await page.context().setOffline(false);
  await until(async () => (await control.isChecked()) === before);
});

it('shows in 隐私设置 what others can see after two changes in a row have failed', async () => {
  const page = await app.openAs(3, 'lab');
  await untilStill(page);
  const control = page.getByRole('switch', { name: '我的主页的图片列表仅自己可见' });
  const before = await control.isChecked();
  await page.route(`**${api.userConfigs}`, (route) => route.abort());
  // The promise's executor runs immediately, so by the time `fail` is called below it is the
  // function that resolves the promise.
  let fail = () => {};
  const hasFailed = new Promise<void>((resolve) => (fail = resolve));
  // No change reaches the server: requests wait for `fail` and are then aborted. The server
  // therefore keeps the value `before` throughout.
  await page.route(`**${api.setUserConfigs}`, (route) => hasFailed.then(() => route.abort()));
  await control.click();
  await until(async () => (await control.isChecked()) !== before);
  await untilStill(page);
  await control.click();
  await until(async () => (await control.isChecked()) === before);
  // Created before `fail` is called, because the reading that follows the failures may fail at
  // once.
  const readAgain = page.waitForEvent('requestfailed', (request) => request.url().endsWith(api.userConfigs));
  fail();
  await readAgain;
  await untilStill(page);
  expect(await control.isChecked()).toBe(before);
});

it('shows a picture that failed for more than two minutes as soon as the network is back', async () => {
  const page = await app.openAs(0);
  const context = page.context();
  await context.route('**/*.jpg*', (route) => route.abort());
  // Installed before the screen opens, so that the timers which repeat the requests run on the
  // simulated clock.
  await page.clock.install();
  await openScreen(page, 'worksDetail', { worksId: 7 });
  const picture = page.locator('img[data-missing]').first();
  const address = await picture.getAttribute('src');
  let failures = 0;
  // Adds 1 for a failed request of this picture and 0 for others. The attribute may hold a path
  // without a host, so only the end of the URL is compared.
  page.on('requestfailed', (request) => void (failures += Number(request.url().endsWith(address!))));
  await until(async () => {
    await page.clock.runFor(30_000);
    return failures >= 8;
  });
  // Going offline and back makes the browser report that it is online. The route is removed in
  // between, so a request sent in response to that event already reaches the server.
  await context.setOffline(true);
  await context.unroute('**/*.jpg*');
  await context.setOffline(false);
  await page.waitForFunction(() => document.querySelectorAll('img[data-missing]').length === 0);
});

it("shows and captures the user's own photos after the service worker failed to load or was deleted", async () => {
  const context = await app.newContext();
  await lose(context, '**/files-worker.js', 1);
  const page = await context.newPage();
  await page.goto('/');
  await enterHome(page);
  // A width above 0 means that the picture has been decoded; an `img` whose file is missing would
  // have a width of 0.
  const ownPhoto = () =>
    page.waitForFunction(() =>
      Array.from(document.images).some(({ src, naturalWidth }) => src.includes('/local-files/') && naturalWidth > 0),
    );
  await page.getByRole('tab', { name: '创作' }).click();
  await page.getByText('图片', { exact: true }).click();
  // Accepts any failed request in this context. Awaiting it after the photo has been chosen proves
  // that the loss took place before the photo is expected to appear.
  const lost = context.waitForEvent('requestfailed');
  const [chooser] = await Promise.all([page.waitForEvent('filechooser'), page.getByText('添加图片').click()]);
  const photo = sharp({ create: { width: 300, height: 400, channels: 3, background: '#3ee490' } });
  await chooser.setFiles({ name: '山.jpg', mimeType: 'image/jpeg', buffer: await photo.jpeg().toBuffer() });
  await lost;
  await ownPhoto();

  await page.getByText('下一步(1)').click();
  await page.getByLabel('关闭提示').click();
  await page.getByText('下一步', { exact: true }).last().click();
  await page.getByText('保存到相册').last().waitFor();
  const [made] = await storedFiles(page, /cache\/pictures\/.*jpg$/);
  // The photo's colour has 228 for green and 62 for red, a difference of 166, while white or grey
  // areas add none. With such surroundings, a mean above 100 requires the photo to fill more than
  // about 60% of the picture.
  const [red, green] = (await sharp(made).stats()).channels;
  expect(green.mean - red.mean).toBeGreaterThan(100);

  // Safari can delete the service worker without deleting the stored files.
  await page.evaluate(async () => (await navigator.serviceWorker.getRegistration())!.unregister());
  // An unregistered worker goes on serving the pages it controls until they are unloaded, so the
  // app is without it only after this reload.
  await page.reload();
  await openScreen(page, 'imagePickerLocal');
  await ownPhoto();
});

it("shows the user's own photos as soon as the service worker has loaded on a slow network", async () => {
  const page = await app.openAs(0, 'imagePickerLocal');
  let load = () => {};
  const hasLoaded = new Promise<void>((resolve) => (load = resolve));
  // Holds the worker's script back until `load` is called, without failing the request.
  await page.context().route('**/files-worker.js', (route) => hasLoaded.then(() => route.continue()));
  await page.clock.install();
  const [chooser] = await Promise.all([page.waitForEvent('filechooser'), page.getByText('添加图片').click()]);
  const photo = sharp({ create: { width: 300, height: 400, channels: 3, background: '#3ee490' } });
  await chooser.setFiles({ name: '山.jpg', mimeType: 'image/jpeg', buffer: await photo.jpeg().toBuffer() });
  let failures = 0;
  // Without the worker, requests for the user's files go to the server, which answers them. They
  // count as failed attempts although the requests themselves succeed, so `response` is the event
  // to listen to.
  page.on('response', (response) => void (failures += Number(response.url().includes('/local-files/'))));
  // The sixth attempt is followed by a pause of half a minute.
  await until(async () => {
    // Small steps end the loop soon after the sixth answer, near the beginning of the long pause.
    await page.clock.runFor(1000);
    return failures >= 6;
  });
  load();
  const shown = page.locator('img[src*="/local-files/"]:not([data-missing])');
  // The limit of 10 seconds is shorter than the pause of 30. The photo can meet it only if the app
  // reacts to the worker's arrival instead of waiting for its next attempt.
  await shown.first().waitFor({ state: 'attached', timeout: 10_000 });
});

it('reports an expired session once, and opens the sign-in screen', async () => {
  const page = await app.openAs(5, 'worksDetail', { worksId: 7 });
  // The block list sends a new request as soon as the user is signed out. This must not cause a second alert.
  await openScreen(page, 'blacklist');
  // The list must have received its first answer while the session was still valid.
  await page.getByText('您没有屏蔽任何用户').waitFor();
  app.service.db.prepare('DELETE FROM sessions WHERE userId = 5').run();
  // The app may already have noticed the expired session through one of its own requests.
  await page.evaluate((url) => post({ url, alertOnError: false }).catch(() => undefined), api.profile);
  // The locator has to match a single element: reading its text throws if two alerts are open.
  const alert = page.getByRole('alertdialog');
  expect(await alert.textContent()).toContain('登录已失效，请重新登录');
  await alert.getByText('确定', { exact: true }).click();
  await page.getByLabel('返回').last().click();
  // The work was opened beneath the block list. The pattern fits the button whether or not the
  // user has liked the work, for example `点赞 3` and `已点赞 3`.
  await page
    .getByRole('button', { name: /^(已)?点赞 \d+$/ })
    .last()
    .click();
  await page.getByText('手机号快速登录注册').waitFor();
});

it('never captures a picture with a fallback font without asking, nor with missing pictures', async () => {
  const page = await app.openAs(2);
  let arrive = () => {};
  const line = new Promise<void>((resolve) => (arrive = resolve));
  // Keeps both fonts waiting until `arrive` is called, so the first attempt to capture meets
  // unfinished downloads.
  await page.context().route(/fonts\/.*\.ttf|app\/seal-.*\.otf/, async (route) => {
    await line;
    await route.fallback();
  });
  const font = suppliedFonts((path) => app.address + path).find(({ name }) => name === '宋体');
  // Each of the two characters is a single horizontal stroke, which makes the shape of the font
  // measurable below.
  const verse = {
    type: 'text',
    position: { x: 40, y: 40 },
    width: 400,
    height: 100,
    data: { text: '一一', font },
    style: { fontSize: 150, color: '#000' },
  };
  const seal = {
    id: 'seal',
    type: 'yinzhang',
    position: { x: 400, y: 160 },
    data: { text: '墨宝', font: 'Zhuanti', shapeIndex: 0 },
    style: { color: '#ffffff' },
    containerStyle: { width: 70, height: 70 },
  };
  const template = { version: 'v2', width: 480, height: 240, backgroundColor: '#fff', components: [verse, seal] };
  const stone = /seal-0/;
  // Fails until the route is removed. Once the fonts have arrived, this is the one obstacle left,
  // and the second message must name it.
  await page.route(stone, (route) => route.abort());
  await openScreen(page, 'photoEditorIndex', { template });
  await page.getByLabel('关闭提示').click();
  const next = page.getByText('下一步', { exact: true }).last();
  await next.click();
  await page.getByText('图片上的字体还没有下载完').waitFor();
  // The app can't be used to capture a seal without its font, so the editor doesn't offer to continue with another one.
  await page.getByText('取消下载').waitFor();
  arrive();
  await page.getByText('有图片还没有加载出来，请检查网络后重试').waitFor();
  await page.getByText('确定', { exact: true }).click();
  await page.unroute(stone);
  await next.click();
  await page.getByText('保存到相册').last().waitFor();
  const [made] = await storedFiles(page, /cache\/pictures\/.*jpg$/);
  // The seal's position and size in the template. They can be used as pixels because the captured
  // picture is expected to have the template's 480 by 240.
  const corner = { left: 400, top: 160, width: 70, height: 70 };
  // `stats` describes the input of a pipeline and ignores operations such as `extract`, so the
  // corner is written to a buffer and opened again.
  const [red, green] = (await sharp(await sharp(made).extract(corner).toBuffer()).stats()).channels;
  // A seal without its stone would leave the white background, where red and green are equal.
  expect(red.mean - green.mean).toBeGreaterThan(50);
  // The verse has been captured in its own font: only in a font with serifs does the width of this stroke vary so much.
  const { data, info } = await sharp(made).greyscale().raw().toBuffer({ resolveWithObject: true });
  // A raw greyscale picture has one byte per pixel: at a width of 480, row 3 takes bytes 1440 to
  // 1919. What remains of each row is its dark pixels.
  const rows = Array.from({ length: info.height }, (_, row) =>
    data.subarray(row * info.width, (row + 1) * info.width).filter((shade) => shade < 60),
  );
  // Rows without dark pixels are dropped. Otherwise the minimum would be 0 and the comparison
  // below would hold for any font.
  const widths = rows.map(({ length }) => length).filter(Boolean);
  // If the widest row has 240 dark pixels, some row must have fewer than 60. A stroke of even
  // width would have nearly the same number in each.
  expect(Math.min(...widths)).toBeLessThan(Math.max(...widths) / 4);
});

it('corrects traditional characters once the dictionary has been downloaded', async () => {
  const page = await app.openAs(2);
  await lose(page.context(), '**/app/traditionalPhrases-*.js', 1);
  // `干` has several traditional forms, and the right one depends on the word. In `饼干` it is `乾`,
  // which takes a dictionary of phrases to decide.
  const seal = {
    id: 'seal',
    type: 'yinzhang',
    position: { x: 40, y: 40 },
    data: { text: '饼干', font: suppliedFonts((path) => app.address + path).find(({ name }) => name === '宋体') },
    style: { color: '#ffffff' },
    containerStyle: { width: 150, height: 150 },
  };
  const lost = page.waitForEvent('requestfailed', (request) => request.url().includes('traditionalPhrases'));
  const template = { version: 'v2', width: 480, height: 240, backgroundColor: '#fff', components: [seal] };
  await openScreen(page, 'photoEditorIndex', { template });
  await lost;
  // Nothing is clicked after the loss, so the app must have requested the dictionary again by
  // itself.
  await page.getByText('乾').waitFor();
});
