/** Tests of publishing works over HTTP, as the app does it. */
import { existsSync, mkdtempSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';

import sharp from 'sharp';

import { api } from '../../endpoints';
import { createService, type RunningService } from '../../service';
import { askAs, sendFile, signInAs, type TestPerson } from '../../testCaller';

const folder = mkdtempSync(join(tmpdir(), 'quillet-publishing-'));
let running: RunningService;
let author: TestPerson;
let reader: TestPerson;

const start = () => createService({ dataFolder: folder, port: 0 });

beforeAll(async () => {
  running = await start();
  author = signInAs(running, 2);
  reader = signInAs(running, 3);
});
afterAll(async () => {
  await running.close();
  rmSync(folder, { recursive: true });
});

/** Draws a picture with a dark bar. Two such pictures are similar if their bars are at nearly the same height. */
async function drawCard(top: number, quality = 90) {
  const card = sharp({ create: { width: 300, height: 400, channels: 3, background: '#eee' } });
  const bar = { create: { width: 200, height: 60, channels: 3 as const, background: '#222' } };
  return card
    .composite([{ input: bar, left: 50, top }])
    .jpeg({ quality })
    .toBuffer();
}

const send = async (bytes: Buffer, person = author, scene = 'works-1-0'): Promise<string> =>
  (await sendFile(running, person, { bytes, scene })).uri;

/** Publishes with the default values of the app's form. */
const publish = (request: object, person = author) =>
  person.ask(api.works.publish, {
    isPublic: true,
    mentions: [],
    tags: '',
    allowShare: 1,
    templateOption: 0,
    ...request,
  });

const fileOf = (address: string) => join(folder, new URL(address).pathname);

test('a published work has its files, texts and location, also after a restart', async () => {
  const image = await send(await drawCard(20));
  const place = { city: '杭州市', district: '西湖区', address: '西湖', longitude: 120.1, latitude: 30.2 };
  const { worksId, works } = await publish({
    imageFiles: [image],
    imageDescriptions: ['残雪'],
    title: '断桥',
    description: `给@[${reader.username}](id:${reader.user_id}) 看雪`,
    tags: '一日一诗, #雪,,雪',
    allowShare: 0,
    geolocation: { ...place, longitude: 120.10413, latitude: 30.19872, country: '中国' },
  });
  const choices = { title: '断桥', tags: ['一日一诗', '雪'], public: true, allowShare: false };
  const images = [{ description: '残雪' }];
  const kept = { id: worksId, ...choices, width: 300, height: 400, ...place, images };
  expect(works).toMatchObject(kept);

  await running.close();
  running = await start();
  const { works: found } = await askAs(running)(api.worksDetail, { works_id: worksId });
  expect(found).toMatchObject(kept);
  const picture = Buffer.from(await (await fetch(found.image)).arrayBuffer());
  expect(await sharp(picture).metadata()).toMatchObject({ width: 300, height: 400 });
  author = signInAs(running, 2);
  reader = signInAs(running, 3);
});

test("a photo doesn't reveal where it was taken, and is upright", async () => {
  const photo = sharp(await drawCard(20))
    .withMetadata({ orientation: 6 })
    .withExifMerge({ IFD3: { GPSLatitude: '30/1 15/1 0/1' } });
  const { works } = await publish({ imageFiles: [await send(await photo.jpeg().toBuffer())] });
  const kept = await sharp(fileOf(works.image)).metadata();
  expect(kept).toMatchObject({ width: 400, height: 300 });
  expect(kept.exif).toBeUndefined();
});

test('only the author can see a private work', async () => {
  for (const isPublic of [false, undefined, 'true']) {
    const { worksId } = await publish({ imageFiles: [await send(await drawCard(20))], isPublic });
    expect(await reader.ask(api.worksDetail, { works_id: worksId })).toEqual({});
    expect((await author.ask(api.worksDetail, { works_id: worksId })).works.public).toBe(false);
  }
});

test('followers and mentioned users are notified of a public work, but not of a private one', async () => {
  const notify = jest.spyOn(running.service, 'notify');
  const named = signInAs(running, 5);
  await reader.ask(api.users.follow, { follow_id: author.user_id });
  // The user 99999 has closed the account.
  const words = `@[${named.username}](id:${named.user_id}) 来看 @[旧友](id:99999)`;
  const mentions = [{ id: named.user_id }, { id: 7 }, { id: 99999 }];
  const tellOf = async (isPublic: boolean) => {
    notify.mockClear();
    const image = await send(await drawCard(20));
    const { worksId: works_id } = await publish({ imageFiles: [image], isPublic, description: words, mentions });
    await author.ask(api.worksCommentPost, { works_id, content: words, mentions });
    await author.ask(api.worksDelete, { works_id });
    const told = notify.mock.calls.map(([person, { eventType }]) => ({ person, eventType }));
    return {
      follower: told.flatMap(({ person, eventType }) => (person === reader.user_id ? eventType : [])),
      mentioned: told.flatMap(({ person, eventType }) => (eventType === 'mention' ? person : [])),
    };
  };
  expect(await tellOf(true)).toEqual({
    follower: ['new-works-v2', 'works-delete'],
    mentioned: [named.user_id, named.user_id],
  });
  expect(await tellOf(false)).toEqual({ follower: [], mentioned: [] });

  // Followers are notified once that the work was removed, although the request is sent twice.
  const show = async (isPublic: boolean) =>
    publish({ publicationId: 'shown', imageFiles: [await send(await drawCard(20))], isPublic });
  const { worksId: works_id } = await show(true);
  const hide = () => author.ask(api.works.setPublic, { works_id, public: false });
  for (const makePrivate of [hide, () => show(false)]) {
    await show(true);
    notify.mockClear();
    for (let time = 0; time < 2; time++) await makePrivate();
    const told = notify.mock.calls.filter(([person]) => person === reader.user_id);
    expect(told.map(([, { eventType }]) => eventType)).toEqual(['works-delete']);
  }
  notify.mockRestore();
});

test.each([
  [
    "users who aren't signed in",
    '请先登录',
    async (image: string) => askAs(running)(api.works.publish, { imageFiles: [image] }),
  ],
  ["somebody else's picture", '图片没有上传成功', (image: string) => publish({ imageFiles: [image] }, reader)],
  ['a work without pictures', '请选择要发布的图片或视频', () => publish({ imageFiles: [] })],
  ['a picture on another server', '图片没有上传成功', () => publish({ imageFiles: ['http://elsewhere.test/a.jpg'] })],
])('refuses %s', async (_what, message, ask) => {
  await expect(ask(await send(await drawCard(20)))).rejects.toThrow(message);
});

test('a repeated publication replaces the first one and leaves no unused files', async () => {
  const [lost, sent] = [await send(await drawCard(20)), await send(await drawCard(20))];
  const request = { publicationId: 'a', enableNFT: true };
  const first = await publish({ ...request, imageFiles: [lost], title: '初稿' });
  const again = await publish({ ...request, imageFiles: [sent], title: '定稿', tags: '春', isPublic: false });
  const works = { title: '定稿', tags: ['春'], public: false, image: sent };
  expect(again).toMatchObject({ worksId: first.worksId, works });
  expect([lost, sent].map((address) => existsSync(fileOf(address)))).toEqual([false, true]);

  // The id also comes from a draft that was restored from a backup, long after its work had been published.
  running.service.db.prepare('UPDATE works SET createdAt = createdAt - 3600 WHERE id = ?').run(first.worksId);
  const attempt = async (isUnanswered?: boolean): Promise<number> => {
    const imageFiles = [await send(await drawCard(300))];
    return (await publish({ publicationId: 'a', imageFiles, isUnanswered })).worksId;
  };
  const restored = await attempt(false);
  expect(restored).not.toBe(first.worksId);
  expect([await attempt(true), await attempt(false), await attempt()]).toEqual([restored, restored, restored]);

  const other = await publish({ publicationId: 'a', imageFiles: [await send(await drawCard(20), reader)] }, reader);
  expect(other.worksId).not.toBe(first.worksId);
  await author.ask(api.worksDelete, { works_id: first.worksId });
  expect(existsSync(fileOf(sent))).toBe(false);
});

test('the provenance of a picture is recorded once; similar pictures are refused, with their position in the work', async () => {
  const mint = async (cards: Buffer[], person = author) => {
    const imageFiles = await Promise.all(cards.map((card) => send(card, person)));
    return publish({ imageFiles, enableNFT: true }, person);
  };
  const { works } = await mint([await drawCard(100), await drawCard(200)]);
  const keys = works.images.map(({ nftKey }: any) => nftKey);
  expect([works.isNFT, new Set(keys).size]).toEqual([true, 2]);

  const touched = await sharp(await drawCard(200))
    .composite([{ input: { create: { width: 40, height: 40, channels: 3, background: '#222' } }, left: 250, top: 350 }])
    .jpeg()
    .toBuffer();
  await expect(mint([await drawCard(300), await drawCard(100, 50), touched], reader)).rejects.toMatchObject({
    isNFT: true,
    nfts: [
      { isNFT: false, hasSimilar: false },
      { isNFT: true, hasSimilar: false },
      { isNFT: false, hasSimilar: true },
    ],
  });
  await expect(mint([await drawCard(300)], reader)).resolves.toMatchObject({ works: { isNFT: true } });
});

test('a picture that is recorded for the first time gets no earlier date, even if it replaces an old one', async () => {
  const sendAgain = async (top: number, enableNFT: boolean) => {
    const imageFiles = [await send(await drawCard(top))];
    return (await publish({ publicationId: 'dated', imageFiles, enableNFT, isUnanswered: true })).works;
  };
  const { id, create_at } = await sendAgain(250, true);
  const old = create_at - 1_000_000;
  running.service.db.prepare('UPDATE works SET createdAt = ? WHERE id = ?').run(old, id);
  expect(await sendAgain(250, true)).toMatchObject({ id, create_at: old });
  expect(await sendAgain(280, false)).toMatchObject({ id, create_at: old });
  const replaced = await sendAgain(280, true);
  expect(replaced.id).toBe(id);
  expect(replaced.create_at).toBeGreaterThanOrEqual(create_at);
});

test('a template includes its pictures, and is only available to those whom the author allows', async () => {
  const template = {
    version: 'v2',
    defaultImage: { uri: 'file:///phone/a.jpg' },
    components: [
      { data: { uri: 'image0' } },
      { data: { text: 'image0', uri: 'login_background' } },
      { data: { uri: 'https://a.test/b.png' } },
    ],
  };
  const own = await send(await drawCard(20), author, 'works-template-1-0');
  const share = async (templateOption: number) => {
    const imageFiles = [await send(await drawCard(20))];
    const request = { imageFiles, templateOption, templates: [{ imageIdx: 0, template }], templateImages: [own] };
    return (await publish(request)).worksId;
  };
  const open = (person: TestPerson, works_id: number) => person.ask(api.works.templates, { works_id, imageIdx: 0 });

  const everybodys = await share(1);
  expect((await open(reader, everybodys)).template).toEqual({
    version: 'v2',
    defaultImage: { uri: '' },
    components: [{ data: { uri: own } }, template.components[1], template.components[2]],
  });
  expect((await open(author, everybodys)).ownPictures).toEqual([own]);
  expect((await open(reader, everybodys)).ownPictures).toEqual([]);
  const authors = await share(2);
  await expect(open(reader, authors)).rejects.toThrow('该作品没有公开模板');
  expect((await reader.ask(api.worksDetail, { works_id: authors })).works.templates).toEqual([]);
  await expect(open(author, authors)).resolves.toMatchObject({ template: { version: 'v2' } });

  // Both works need the picture, so it is only deleted with the second one.
  await author.ask(api.worksDelete, { works_id: everybodys });
  expect(existsSync(fileOf(own))).toBe(true);
  await author.ask(api.worksDelete, { works_id: authors });
  expect(existsSync(fileOf(own))).toBe(false);
});

test('a markup template is stored without other data that the app sends', async () => {
  const template = { template: { html: '' }, elements: [], predefinedElements: [] };
  const sent = { ...template, choices: { geolocation: { longitude: 120.1 } } };
  const imageFiles = [await send(await drawCard(20))];
  const request = { imageFiles, templateOption: 1, templates: [{ imageIdx: 0, template: sent }], templateImages: [] };
  const { worksId } = await publish(request);
  const taken = await reader.ask(api.works.templates, { works_id: worksId, imageIdx: 0 });
  expect(taken.template).toEqual(template);
});

test("a template shows its stickers also after the service's address has changed", async () => {
  const made = (origin: string) => ({
    components: [{ data: { uri: `${origin}/stickers/heart.png`, text: '"/stickers/"' } }],
    elements: [{ html: `<img src="${origin}/stickers/leaf.png" mask-image="a,${origin}/masks/fan.png">` }],
    shop: 'https://shop.test/stickers/a.png',
  });
  const imageFiles = [await send(await drawCard(23), author)];
  const templates = [{ imageIdx: 0, template: made('http://192.168.1.7:8687') }];
  const { worksId } = await author.ask(api.works.publish, { isPublic: true, imageFiles, templateOption: 1, templates });
  const taken = await reader.ask(api.works.templates, { works_id: worksId, imageIdx: 0 });
  expect(taken.template).toEqual(made(running.address));
});

test('templates contain no paths of local files, and only strings where apps expect text', async () => {
  const font = { id: 7, file: '..%2F..%2F..%2Ffiles' };
  const verse = { default: ['春'], dataType: 'sentence-content' };
  const by = { default: 'pH: 7' };
  const frame = { componentImage: { default: '', usual: { shown: '', value: 'content://media/33' } } };
  const made = {
    template: {
      ...{ html: 5, tips: { a: 1 }, preview: 7, sentence: { content: 5, source: 'pH: 7' } },
      components: { words: { data: { font: { applyFont: font }, verse, by } }, frame: { data: frame } },
    },
    elements: [{ data: { sentenceContent: { default: 2024 }, font: { default: { ...font, file: 'kai.ttf' } } } }],
  };
  const imageFiles = [await send(await drawCard(20))];
  const templates = [{ imageIdx: 0, template: made }];
  const { worksId } = await publish({ imageFiles, templateOption: 1, templates });
  const { template } = await reader.ask(api.works.templates, { works_id: worksId, imageIdx: 0 });
  expect(template).toEqual({
    template: {
      ...{ html: 5, tips: '', preview: '', sentence: { content: '5', source: 'pH: 7' } },
      components: {
        words: { data: { font: { applyFont: { ...font, file: '' } }, verse: { ...verse, default: '' }, by } },
        frame: { data: { componentImage: { default: '', usual: { shown: '', value: '' } } } },
      },
    },
    elements: [{ data: { sentenceContent: { default: '2024' }, font: { default: { ...font, file: 'kai.ttf' } } } }],
    predefinedElements: [],
  });
});

test('a template with thousands of components is refused', async () => {
  const imageFiles = [await send(await drawCard(20))];
  const many = Array.from({ length: 1001 }, () => ({ type: 'text' }));
  const html = '<div><component name="a"></div>';
  const share = (template: object) =>
    publish({ imageFiles, templateOption: 1, templates: [{ imageIdx: 0, template }] });
  for (const template of [{ version: 'v2', components: many }, { template: { html: html.repeat(1001) } }])
    await expect(share(template)).rejects.toThrow('模板太大了');
  await share({ template: { html: html.repeat(1000) } });
});

test('a template with strings that are too long is refused; one that is already stored opens without them', async () => {
  const imageFiles = [await send(await drawCard(20))];
  const share = (text: string, count = 1) => {
    const components = Array.from({ length: count }, () => ({ data: { text, note: text } }));
    return publish({ imageFiles, templateOption: 1, templates: [{ imageIdx: 0, template: { components } }] });
  };
  await expect(share(' '.repeat(300_000))).rejects.toThrow('模板太大了');
  await expect(share('花'.repeat(1000), 16)).rejects.toThrow('模板太大了');
  const { worksId } = await share('花'.repeat(1000), 15);

  const earlier = { note: ' '.repeat(900_000), text: '春'.repeat(900_000), html: '<'.repeat(900_000), name: '春' };
  const change = running.service.db.prepare('UPDATE worksTemplates SET template = ? WHERE worksId = ?');
  change.run(JSON.stringify(earlier), worksId);
  const { template } = await reader.ask(api.works.templates, { works_id: worksId, imageIdx: 0 });
  expect(template).toEqual({ note: '', text: '', html: '', name: '春' });
});

test("deleting a template doesn't delete files of other users that it refers to", async () => {
  const foreign = await send(await drawCard(20), reader);
  const template = { components: [{ data: { uri: foreign } }] };
  const imageFiles = [await send(await drawCard(20))];
  const request = { imageFiles, templateOption: 1, templates: [{ imageIdx: 0, template }], templateImages: [] };
  const { worksId } = await publish(request);
  await author.ask(api.worksDelete, { works_id: worksId });
  expect(existsSync(fileOf(foreign))).toBe(true);
});

test('recorded pictures are found by similarity, except those of private works', async () => {
  const check = async (card: Buffer) => {
    const { isNFT, hasSimilar, works, similars } = await reader.ask(api.works.nftCheck, {
      base64: card.toString('base64'),
    });
    const found = works.flatMap(({ images = [] }) => images).filter(({ nft = '' }) => similars.includes(nft));
    return [isNFT, hasSimilar, works.map(({ title }: any) => title), found.length];
  };
  const mint = async (value: number, title: string, isPublic: boolean) =>
    publish({ imageFiles: [await send(await drawCard(value))], enableNFT: true, title, isPublic });
  await mint(140, '在册', true);
  await mint(160, '私藏', false);
  expect(await check(await drawCard(140, 50))).toEqual([true, false, ['在册'], 1]);
  const faded = await sharp(await drawCard(140))
    .linear(0.6, 40)
    .jpeg()
    .toBuffer();
  expect(await check(faded)).toEqual([false, true, ['在册'], 1]);
  expect((await check(await drawCard(160)))[0]).toBe(false);
  await expect(askAs(running)(api.works.nftCheck, {})).rejects.toThrow('请先登录');
  await expect(check(Buffer.from('no picture'))).rejects.toThrow('图片打不开');
});

test("a repost shows the original work, can add a comment, and requires the author's permission", async () => {
  const imageFiles = async () => [await send(await drawCard(20))];
  const { worksId: works_id } = await publish({ imageFiles: await imageFiles(), title: '原作' });
  const wanted = { works_id, content: '好看', comment: true, mentions: [], sendId: 'repost' };
  const first = await reader.ask(api.works.forward, wanted);
  // The app repeats the request because the response was lost.
  expect((await reader.ask(api.works.forward, wanted)).worksId).toBe(first.worksId);
  const again = await reader.ask(api.works.forward, { works_id: first.worksId, comment: false, mentions: [] });
  const { works } = await author.ask(api.worksDetail, { works_id: again.worksId });
  expect(works).toMatchObject({ forwardWorks: { id: works_id, title: '原作' }, images: [{ width: 300 }] });
  const { comments } = await author.ask(api.worksComment, { works_id });
  expect(comments.map(({ content }: any) => content)).toEqual(['好看']);

  const closed = await publish({ imageFiles: await imageFiles(), allowShare: 0 });
  const forward = { works_id: closed.worksId, comment: false, mentions: [] };
  await expect(reader.ask(api.works.forward, forward)).rejects.toThrow('不允许分享');
});

test('the author of the original decides whether the pictures of a repost may be saved, and gets its tips', async () => {
  const sent = { imageFiles: [await send(await drawCard(20))], publicationId: 'open, then closed' };
  const { worksId: works_id } = await publish(sent);
  const { worksId } = await reader.ask(api.works.forward, { works_id, comment: false, mentions: [] });
  const permissions = async () => {
    const { works } = await reader.ask(api.worksDetail, { works_id: worksId });
    return [works.allowShare, works.allowTip];
  };
  expect(await permissions()).toEqual([true, false]);
  await publish({ ...sent, allowShare: 0 });
  expect(await permissions()).toEqual([false, false]);
});
