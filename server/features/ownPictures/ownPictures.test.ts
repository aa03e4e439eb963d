import jsqr from 'jsqr';
import sharp from 'sharp';

import { sql } from '../../database';
import { api } from '../../endpoints';
import type { RunningService } from '../../service';
import { signInAs, startFresh } from '../../testCaller';

let running: RunningService;
beforeAll(async () => void (running = await startFresh()));
afterAll(() => running.close());

async function read(png: Buffer) {
  const { data, info } = await sharp(png).ensureAlpha().raw().toBuffer({ resolveWithObject: true });
  return jsqr(new Uint8ClampedArray(data), info.width, info.height)?.data;
}

it.each(['https://example.com/a?b=1', '微信号：墨宝 🌸', '长'.repeat(300)])(
  'encodes %j as a readable QR code',
  async (url) => {
    const { image } = await signInAs(running, 1).ask(api.qrImage, { url });
    expect(await read(Buffer.from(image, 'base64'))).toBe(url);
  },
);

it('refuses text that is too long for a QR code', async () => {
  await expect(signInAs(running, 1).ask(api.qrImage, { url: '长'.repeat(1200) })).rejects.toThrow();
});

it("stores a user's QR codes, which nobody else can delete", async () => {
  const [owner, other] = [signInAs(running, 4), signInAs(running, 2)];
  const { image } = await owner.ask(api.qrImage, { url: 'mine' });
  const { user } = await owner.ask(api.uploadQR, { base64Str: image, subject: ' 我的主页 ' });
  expect(user.qrs).toEqual([expect.objectContaining({ subject: '我的主页' })]);
  expect(await read(Buffer.from(await (await fetch(user.qrs[0].url)).arrayBuffer()))).toBe('mine');

  await expect(other.ask(api.deleteQR, { qr_id: user.qrs[0].id })).rejects.toThrow();
  expect((await other.ask(api.getUserInfo)).user.qrs).toEqual([]);
  await owner.ask(api.deleteQR, { qr_id: user.qrs[0].id });
  expect((await owner.ask(api.getUserInfo)).user.qrs).toEqual([]);
});

it('shows stickers only to their owner', async () => {
  const [owner, other] = [signInAs(running, 4), signInAs(running, 2)];
  const { image } = await owner.ask(api.qrImage, { url: 'sticker' });
  await owner.ask(api.users.uploadSticker, { base64Str: image, subject: '' });
  const { stickers } = await owner.ask(api.users.stickers);
  expect(stickers).toEqual([expect.objectContaining({ subject: '' })]);
  expect((await other.ask(api.users.stickers)).stickers).toEqual([]);
  await expect(other.ask(api.users.deleteSticker, { sticker_id: stickers[0].id })).rejects.toThrow();
  // The request that deletes QR codes can't delete a sticker.
  await expect(owner.ask(api.deleteQR, { qr_id: stickers[0].id })).rejects.toThrow();
  await owner.ask(api.users.deleteSticker, { sticker_id: stickers[0].id });
  expect((await owner.ask(api.users.stickers)).stickers).toEqual([]);
});

it('keeps the limit, also when many pictures are uploaded at the same time', async () => {
  const owner = signInAs(running, 6);
  const { image } = await owner.ask(api.qrImage, { url: 'logo' });
  const add = sql(
    running.service.db,
    "INSERT INTO ownPictures (userId, kind, path, subject) VALUES (6, 'logo', '/a', '')",
  );
  for (let kept = 0; kept < 48; kept++) add.run();
  const sent = await Promise.allSettled([1, 2, 3, 4].map(() => owner.ask(api.uploadLogo, { base64Str: image })));
  expect(sent.filter(({ status }) => status === 'fulfilled')).toHaveLength(2);
  expect((await owner.ask(api.getUserInfo)).user.logos).toHaveLength(50);
});

it("refuses files that aren't pictures", async () => {
  await expect(signInAs(running, 1).ask(api.uploadLogo, { base64Str: 'bm9uZQ==' })).rejects.toThrow();
});
