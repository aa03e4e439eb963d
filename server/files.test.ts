/** Tests of uploading files: removing metadata, deleting unused files, and resized copies. */
import { once } from 'node:events';
import fs, {
  existsSync,
  mkdirSync,
  mkdtempSync,
  readdirSync,
  readFileSync,
  rmSync,
  statSync,
  utimesSync,
  writeFileSync,
} from 'node:fs';
import { request } from 'node:http';
import { tmpdir } from 'node:os';
import { extname, join } from 'node:path';
import { Writable } from 'node:stream';

import sharp, { type Sharp } from 'sharp';

import { trimCopies } from './copies';
import { api } from './endpoints';
import type { RunningService } from './service';
import { sendFile, signInAs, startFresh, type TestPerson } from './testCaller';

let running: RunningService;
let person: TestPerson;

beforeAll(async () => {
  running = await startFresh();
  person = signInAs(running, 2);
});
afterAll(() => running.close());

const fileOf = (address: string) => join(running.service.dataFolder, new URL(address).pathname);
const send = (bytes: Buffer, scene?: string) => sendFile(running, person, { bytes, scene });
const publish = (image: string) => person.ask(api.works.publish, { imageFiles: [image], isPublic: true });

/** A picture with a red half and a blue half. */
const drawing = () => {
  const half = { create: { width: 40, height: 80, channels: 3 as const, background: '#22c' } };
  return sharp({ create: { width: 80, height: 80, channels: 3, background: '#c22' } }).composite([
    { input: half, left: 0, top: 0 },
  ]);
};
const secret = 'GPS 30.25 120.17';
const box = (name: string, ...content: (string | Buffer)[]) => {
  const body = Buffer.concat(content.map((part) => Buffer.from(part as string)));
  const head = Buffer.alloc(8);
  head.writeUInt32BE(body.length + 8);
  head.write(name, 4, 'latin1');
  return Buffer.concat([head, body]);
};
const after = (bytes: Buffer, offset: number, piece: Buffer) =>
  Buffer.concat([bytes.subarray(0, offset), piece, bytes.subarray(offset)]);

describe('metadata is removed from', () => {
  const marked = (marker: number) => {
    const head = Buffer.from([0xff, marker, 0, secret.length + 2]);
    return Buffer.concat([head, Buffer.from(secret)]);
  };
  test.each<[string, () => Promise<Buffer>]>([
    [
      'a photo with all kinds of metadata',
      async () => {
        const photo = await drawing()
          .withExif({ IFD0: { Copyright: secret } })
          .jpeg()
          .toBuffer();
        const filling = Buffer.from([0xff, 0xff]);
        const notes = Buffer.concat([marked(0xed), marked(0xfe), filling, marked(0xe2)]);
        return Buffer.concat([after(photo, 2, notes), Buffer.from(secret)]);
      },
    ],
    [
      'a PNG with a text chunk',
      async () =>
        after(
          await drawing().png().toBuffer(),
          33,
          Buffer.concat([box('tEXt', secret), Buffer.alloc(4)]).fill(secret.length, 3, 4),
        ),
    ],
    [
      'a WebP with an EXIF orientation, which browsers ignore',
      () =>
        drawing()
          .withExif({ IFD0: { Copyright: secret, Orientation: '6' } })
          .webp({ lossless: true })
          .toBuffer(),
    ],
    [
      'an animated picture',
      async () => {
        const frames = await sharp([await drawing().png().toBuffer(), await drawing().negate().png().toBuffer()], {
          join: { animated: true },
        })
          .withExif({ IFD0: { Copyright: secret } })
          .webp({ lossless: true })
          .toBuffer();
        expect(frames.includes(secret)).toBe(true);
        return frames;
      },
    ],
    [
      'a GIF with a comment',
      async () => {
        const gif = await drawing().gif().toBuffer();
        const start = 13 + 3 * 2 ** ((gif[10] & 7) + 1) * (gif[10] >> 7);
        return after(
          gif,
          start,
          Buffer.concat([Buffer.from([0x21, 0xfe, secret.length]), Buffer.from(secret), Buffer.from([0])]),
        );
      },
    ],
  ])('%s', async (_what, make) => {
    const sent = await make();
    expect(sent.includes(secret)).toBe(true);
    const kept = readFileSync(fileOf((await send(sent)).uri));
    expect(kept.includes(secret)).toBe(false);
    const look = (bytes: Buffer) => sharp(bytes, { animated: true }).raw().toBuffer();
    expect((await look(kept)).equals(await look(sent))).toBe(true);
  });

  test('a video', async () => {
    const note = box('udta', box('\xa9xyz', secret));
    const video = Buffer.concat([
      box('ftyp', 'isom0000'),
      box('moov', box('mvhd', 'time'), box('trak', note), note),
      box('mdat', 'sound'),
    ]);
    const kept = readFileSync(fileOf((await send(video)).uri));
    expect(kept.includes('30.25')).toBe(false);
    expect([kept.length, kept.indexOf('sound')]).toEqual([video.length, video.indexOf('sound')]);
  });
});

test('photos and animations with stray bytes between their parts are accepted, without their metadata', async () => {
  const photo = await drawing()
    .withExif({ IFD0: { Copyright: secret } })
    .jpeg()
    .toBuffer();
  const frames = await Promise.all([drawing().png().toBuffer(), drawing().negate().png().toBuffer()]);
  const delay = [100, 200];
  const animation = await sharp(frames, { join: { animated: true } })
    .gif({ delay })
    .toBuffer();
  for (const [sent, shown] of [
    [after(photo, photo.indexOf(Buffer.from([0xff, 0xdb])), Buffer.alloc(2)), { format: 'jpeg', height: 80 }],
    [after(animation, animation.length - 1, Buffer.from(secret)), { format: 'gif', pages: 2, delay }],
  ] as const) {
    const kept = readFileSync(fileOf((await send(sent)).uri));
    expect(kept.includes(secret)).toBe(false);
    expect(await sharp(kept).metadata()).toMatchObject(shown);
  }
});

test('a ticket permits uploading one file, and none after signing out', async () => {
  const bytes = await drawing().jpeg().toBuffer();
  const sendBy = (token: string) => sendFile(running, { ...person, token }, { bytes });
  const { ticket } = await person.ask(api.users.uploadTicket);
  expect(ticket).not.toContain(person.token);
  const { uri } = await sendBy(ticket);
  expect(running.service.files.ownPath(uri, person.user_id)).toBeDefined();
  await expect(sendBy(ticket)).resolves.toMatchObject({ message: '请先登录' });

  const leaver = signInAs(running, person.user_id);
  const unused = (await leaver.ask(api.users.uploadTicket)).ticket;
  running.service.signOut(leaver.user_id, leaver.token);
  await expect(sendBy(unused)).resolves.toMatchObject({ message: '请先登录' });
});

test('files and their resized copies are deleted with the record that needs them', async () => {
  const [unused, attached, published] = await Promise.all(
    [1, 2, 3].map(async () => (await send(await drawing().jpeg().toBuffer())).uri as string),
  );
  const { worksId: works_id } = await publish(published);
  const { comment } = await person.ask(api.worksCommentPost, { works_id, imageFiles: [attached] });
  await fetch(`${published}?x-oss-process=image/resize,w_64`);
  const copies = join(running.service.dataFolder, 'copies');
  expect(readdirSync(copies)).toHaveLength(1);

  const avatar = async (picture: Sharp) => {
    const base64Str = (await picture.jpeg().toBuffer()).toString('base64');
    return fileOf((await person.ask(api.changeAvatar, { base64Str })).user.avatar);
  };
  const before = await avatar(drawing());
  const now = await avatar(drawing().negate());
  expect([before, now].map(existsSync)).toEqual([false, true]);

  await person.ask(api.worksCommentDelete, { comment_id: comment.id });
  expect(existsSync(fileOf(attached))).toBe(false);
  await person.ask(api.worksDelete, { works_id });
  expect([published, unused].map((uri) => existsSync(fileOf(uri)))).toEqual([false, true]);
  expect(readdirSync(copies)).toEqual([]);
});

test('a picture that is being published again is kept when the earlier work is deleted meanwhile', async () => {
  const { files } = running.service;
  const { uri } = await send(await drawing().jpeg().toBuffer());
  const { worksId: works_id } = await publish(uri);
  const read = jest.spyOn(files, 'read').mockImplementationOnce(async (path) => {
    await person.ask(api.worksDelete, { works_id });
    return files.read(path);
  });
  await publish(uri);
  expect(read).toHaveBeenCalledTimes(2);
  expect(existsSync(fileOf(uri))).toBe(true);
});

test('the cleanup at start deletes unfinished uploads and those that were never published, but no unknown files', async () => {
  const { service } = running;
  const { uri } = await send(await drawing().jpeg().toBuffer());
  const kept = (await send(await drawing().jpeg().toBuffer())).uri;
  await publish(kept);
  const folder = join(service.dataFolder, 'uploads');
  const list = () => readdirSync(folder, { recursive: true }).filter((name) => extname(`${name}`));
  const unknown = [join(folder, 'holiday.jpg'), fileOf(uri).replace(/.{8}\.jpg$/, '01234567.jpg')];
  for (const file of unknown) writeFileSync(file, 'photo');
  const before = list();
  // The record is never added, as if the service had crashed.
  await service.files.save(await drawing().jpeg().toBuffer());
  expect(list()).toHaveLength(before.length + 1);
  // Files that were uploaded yesterday are kept, because the app may still publish them.
  service.db.exec('UPDATE files SET createdAt = createdAt - 86400');
  await service.files.sweep();
  expect(list()).toEqual(before);
  service.db.exec('UPDATE files SET createdAt = 0');
  await service.files.sweep();
  expect([fileOf(uri), fileOf(kept), ...unknown].map(existsSync)).toEqual([false, true, true, true]);
});

test("a file that can't be deleted is tried again at the next start, and not after each request", async () => {
  const log = jest.spyOn(console, 'error').mockImplementation();
  const { uri } = await send(await drawing().jpeg().toBuffer());
  const { worksId: works_id } = await publish(uri);
  const file = fileOf(uri);
  rmSync(file);
  mkdirSync(file);
  await person.ask(api.worksDelete, { works_id });
  await person.ask(api.getConfig);
  expect(log).toHaveBeenCalledTimes(1);
  log.mockRestore();
  rmSync(file, { recursive: true });
  writeFileSync(file, 'photo');
  await running.service.files.sweep();
  expect(existsSync(file)).toBe(false);
});

test('a full disk is reported as such, after the whole file has been received', async () => {
  const log = jest.spyOn(console, 'error').mockImplementation();
  const error = Object.assign(new Error('no space left'), { code: 'ENOSPC' });
  const disk = jest
    .spyOn(fs, 'createWriteStream')
    .mockImplementation(() => new Writable({ write: (_chunk, _encoding, done) => done(error) }) as fs.WriteStream);
  await expect(send(await drawing().jpeg().toBuffer())).resolves.toMatchObject({
    message: expect.stringContaining('磁盘已满'),
  });
  expect(log).toHaveBeenCalledWith(expect.stringContaining(running.service.dataFolder));

  const headers = {
    Authorization: `Bearer ${person.user_id} ${person.token}`,
    'Content-Type': 'multipart/form-data; boundary=edge',
  };
  const sending = request(running.address + api.users.uploadFile, { method: 'POST', headers });
  sending.write('--edge\r\nContent-Disposition: form-data; name="file"; filename="a.mp4"\r\n\r\n');
  sending.end(Buffer.alloc(20_000_000));
  await once(sending, 'finish');
  sending.destroy();
  disk.mockRestore();
  log.mockRestore();
});

test("the response with a smaller copy doesn't tell when the copy was first requested", async () => {
  const { uri } = await send(await drawing().jpeg().toBuffer());
  const { status, headers } = await fetch(`${uri}?x-oss-process=image/resize,w_64`);
  expect([status, headers.get('last-modified'), headers.get('etag')]).toEqual([200, null, null]);
});

test("requests for many sizes can't fill the disk", async () => {
  const { uri } = await send(await drawing().resize(3000).jpeg().toBuffer());
  const folder = join(running.service.dataFolder, 'copies');
  for (let width = 1; width <= 200; width++)
    await fetch(`${uri}?x-oss-process=image/resize,w_${width}/quality,q_${width % 70}`);
  const [name] = readdirSync(folder);
  expect(readdirSync(join(folder, name)).length).toBeLessThan(8);

  const old = mkdtempSync(join(tmpdir(), 'quillet-copies-'));
  const picture = 'a'.repeat(40);
  const copies = ['1', '2', '3'].map((digit) => join(picture, `${digit.repeat(40)}.jpg`));
  mkdirSync(join(old, picture));
  for (const [day, name] of ['holiday.jpg', ...copies].entries()) {
    writeFileSync(join(old, name), Buffer.alloc(100));
    utimesSync(join(old, name), day * 86400, day * 86400);
  }
  await trimCopies(old, 200);
  expect(['holiday.jpg', ...copies].map((name) => existsSync(join(old, name)))).toEqual([true, false, true, true]);
  rmSync(old, { recursive: true });
});

test("truncated or unusual pictures aren't sent in full size to lists", async () => {
  const whole = await drawing().resize(5000, 5000, { fit: 'fill' }).jpeg({ progressive: true }).toBuffer();
  const lastScan = whole.subarray(whole.lastIndexOf(Buffer.from([0xff, 0xda])), -2);
  const sendSmall = async (bytes: Buffer) => `${(await send(bytes)).uri}?x-oss-process=image/resize,w_300`;
  const cut = await fetch(await sendSmall(whole.subarray(0, whole.length / 2)));
  expect(await sharp(await cut.arrayBuffer()).metadata()).toMatchObject({ width: 300 });
  // A progressive JPEG whose last scan is repeated. Browsers decode every scan; the service must not.
  const odd = Buffer.concat([whole.subarray(0, -2), ...Array<Buffer>(9).fill(lastScan), whole.subarray(-2)]);
  const address = await sendSmall(odd);
  const refuse = async () => {
    const { status, headers } = await fetch(address);
    expect([status, headers.get('cache-control')]).toEqual([404, null]);
  };
  await refuse();

  // The failed attempt is remembered for ten minutes, because each one takes seconds, and many users may open the same
  // list.
  const copies = join(running.service.dataFolder, 'copies');
  const mark = readdirSync(copies, { recursive: true })
    .map((name) => join(copies, `${name}`))
    .find((file) => statSync(file).isFile() && statSync(file).size === 0)!;
  const isTriedAgain = async (minutes: number) => {
    const time = Math.floor(Date.now() / 1000) - minutes * 60;
    utimesSync(mark, time, time);
    await refuse();
    return statSync(mark).mtimeMs !== time * 1000;
  };
  expect([await isTriedAgain(5), await isTriedAgain(15)]).toEqual([false, true]);
});

test('SVG files are refused', async () => {
  const svg = Buffer.from('<svg xmlns="http://www.w3.org/2000/svg" width="9" height="9"/>').toString('base64');
  await expect(person.ask(api.changeAvatar, { base64Str: svg })).rejects.toThrow('这张图片无法使用');
});

it.each(['album/sea-noon', 'photos/lake-dusk'])(
  'still serves %s at the URL in older drafts, also in smaller sizes',
  async (photo) => {
    const reply = await fetch(`${running.address}/samples/${photo}.jpg?x-oss-process=image/resize,w_360`);
    expect((await sharp(await reply.arrayBuffer()).metadata()).width).toBeLessThan(400);
  },
);
