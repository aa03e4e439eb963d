/**
 * Takes the picture of three screens for the README: the home feed, the photo editor and a published work. Build the
 * app first:
 *
 *     node --import tsx scripts/buildBrowserApp.ts
 *     node --import tsx scripts/pictures/screens.ts
 */
import { join } from 'node:path';

import type { Page } from 'playwright-core';
import sharp, { type OverlayOptions } from 'sharp';

import { phone } from '../../e2e/phoneWindows';
import { untilStill } from '../../e2e/untilStill';
import { withApp } from '../../e2e/withApp';

const file = join(__dirname, '../../docs/screens.webp');
const gap = 30;
const radius = 28;

/** A screenshot with round corners, once all pictures and fonts have loaded. */
async function takeScreen(page: Page): Promise<Buffer> {
  await page.waitForFunction(
    () => document.fonts.status === 'loaded' && Array.from(document.images).every(({ complete }) => complete),
  );
  await untilStill(page);
  const corners = Buffer.from(`<svg width="${phone.width}" height="${phone.height}"><rect width="100%" height="100%" rx="${radius}"/></svg>`);
  const screen = sharp(await page.screenshot()).resize(phone.width, phone.height);
  return screen.ensureAlpha().composite([{ input: corners, blend: 'dest-in' }]).png().toBuffer();
}

void withApp(async (app) => {
  const feed = await app.openAs(2);
  const work = await app.openAs(2, 'worksDetail', { worksId: 3 });
  const editor = await app.openAs(2, 'worksDetail', { worksId: 1 });
  await editor.getByText('制作同款').filter({ visible: true }).click();
  const hint = editor.getByRole('button', { name: '下一条提示' });
  for (await hint.waitFor(); await hint.isVisible(); await untilStill(editor)) await hint.click();
  // Selects the verse, which opens its panel.
  await editor.mouse.click(115, 432);
  const screens = await Promise.all([feed, editor, work].map(takeScreen));
  const placed = screens.map((input, index): OverlayOptions => ({ input, left: index * (phone.width + gap), top: 0 }));
  const size = { width: 3 * phone.width + 2 * gap, height: phone.height };
  const sheet = sharp({ create: { ...size, channels: 4, background: '#00000000' } });
  await sheet.composite(placed).webp({ quality: 80 }).toFile(file);
}).then(() => process.exit(0));
