import sharp from 'sharp';

import { api } from '../../endpoints';
import { listPhotos, readPhoto } from '../../samples/pictures';
import type { RunningService } from '../../service';
import { askAs, signInAs, startFresh } from '../../testCaller';
import { fillLibrary } from './library';
import { inLines } from './lines';
import { tagsOf } from './pictureTags';

let running: RunningService;
beforeAll(async () => void (running = await startFresh()));
afterAll(() => running.close());

const paint = (background: string) =>
  sharp({ create: { width: 80, height: 60, channels: 3, background } })
    .jpeg()
    .toBuffer();

it.each([
  ['#0a0d1c', '夜色'],
  ['#f6f7f8', '雪'],
  ['#4a8f3c', '花草'],
  ['#2f74c9', '海边'],
  ['#e06a9c', '春天'],
  ['#d9731a', '秋天'],
  ['#7d7d7d', '城市'],
])('finds sentences for a picture in %s: %s', async (colour, word) => {
  const tags = await tagsOf(await paint(colour), 12);
  const words = tags.map(({ tag_name }) => tag_name);
  expect(words).toContain(word);
  const { sentences } = await askAs(running)(api.sentences, { tags });
  expect(sentences.length).toBeGreaterThan(10);
  expect(sentences[0].tags.split(',').some((tag: string) => words.includes(tag))).toBe(true);
});

it('finds different sentences for grey pictures, and those about other seasons last', async () => {
  const pictures = await Promise.all(['#6a6a6a', '#7d7d7d', '#838383'].map(paint));
  const tags = await Promise.all(pictures.map((picture) => tagsOf(picture, 12)));
  expect(tags.map((found) => found.map(({ tag_name }) => tag_name))).toEqual([['书法'], ['城市'], ['雨']]);

  const ask = askAs(running);
  const seen = (await ask(api.identify, { imageData: pictures[1].toString('base64') })).tags;
  const { sentences } = await ask(api.sentences, { tags: seen });
  const seasons = sentences.flatMap((each: any) => each.tags.match(/[春夏秋冬]天/g) ?? []);
  expect(new Set(seasons).size).toBeLessThan(2);
});

it('finds well-known verses about leisure for skin, wood and fur, the same ones all day', async () => {
  let time = Date.parse('2026-11-05T00:00:00+08:00') / 1000;
  const dated = await startFresh({ now: () => time });
  const ask = askAs(dated);
  const pictures = await Promise.all(['#ecc4a6', '#c98f68', '#8d5b3e', '#b5895f', '#5e4030', '#d8c49c'].map(paint));
  const findFirst = async (picture: Buffer) => {
    const { tags } = await ask(api.identify, { imageData: picture.toString('base64') });
    const [sentence] = (await ask(api.sentences, { tags })).sentences;
    expect(sentence.tags).toContain('闲适');
    expect(sentence.tags).not.toMatch(/孤独|雪/);
    return sentence.content;
  };
  const verses = await Promise.all(pictures.map(findFirst));
  expect(new Set(verses).size).toBeGreaterThan(3);
  time += 86399;
  expect(await Promise.all(pictures.map(findFirst))).toEqual(verses);
  await dated.close();
});

it('shows another verse each day, from midnight in China', async () => {
  let time = Date.parse('2026-04-01T00:00:00+08:00') / 1000;
  const dated = await startFresh({ now: () => time });
  const verse = async () => (await askAs(dated)(api.sentences)).headlines[0].content;
  const verses = new Set<string>();
  for (let day = 0; day < 30; day++) {
    const first = await verse();
    time += 86399;
    expect(await verse()).toBe(first);
    time += 1;
    verses.add(first);
  }
  await dated.close();
  expect(verses.size).toBe(30);
});

it('finds sentences that suit a photo of the library', async () => {
  const ask = askAs(running);
  const photo = listPhotos().find(({ shows }) => shows.includes('红叶'))!;
  const cut = await sharp(await readPhoto(photo.file))
    .extract({ left: 20, top: 20, width: 1000, height: 1380 })
    .resize(600)
    .jpeg()
    .toBuffer();
  const { tags } = await ask(api.identify, { imageData: cut.toString('base64') });
  const [sentence] = (await ask(api.sentences, { tags })).sentences;
  expect(sentence.content).toMatch(/红叶|枫|霜叶/);
  const { photos } = await ask(api.getPhotoLibrary, { sentence });
  expect(
    listPhotos()
      .find(({ file }) => file === photos[0].id)!
      .shows.join(),
  ).toMatch(/红叶|枫叶/);
});

it('shows a verse about spring in spring', async () => {
  const ask = askAs(running);
  const [sentence] = (await ask(api.sentences, { keyword: '几处早莺争暖树' })).sentences;
  const [{ id }] = (await ask(api.getPhotoLibrary, { sentence })).photos;
  const { tags, categories, shows } = listPhotos().find(({ file }) => file === id)!;
  expect([...tags, ...categories, ...shows]).toContain('春天');
});

it('finds sentences by search term and category, page by page, and returns popular ones if no tag matches', async () => {
  const ask = askAs(running);
  const find = async (question: object) => (await ask(api.sentences, question)).sentences;

  expect(await find({ keyword: '床前明月光，疑是' })).toMatchObject([{ author: '李白', source: '静夜思' }]);
  for (const [keyword, author] of [
    ['床前明月光疑是地上霜', '李白'],
    ['剪不断理还乱', '李煜'],
    ['大江东去浪淘尽', '苏轼'],
    ['无言独上西楼月如钩', '李煜'],
  ])
    expect(await find({ keyword })).toMatchObject([{ author }]);
  expect((await find({ keyword: '李清照' })).every(({ author }: any) => author === '李清照')).toBe(true);
  expect(await find({ keyword: '没有人写过的话' })).toEqual([]);

  const { hotTags } = await ask(api.sentences);
  for (const { name } of hotTags) {
    const tags = name.split(',').map((tag_name: string) => ({ tag_name, tag_confidence: 100 }));
    expect((await find({ tags })).length).toBe(20);
  }
  const [first, second] = await Promise.all([find({ page: 1 }), find({ page: 2 })]);
  expect(new Set([...first, ...second].map(({ id }) => id)).size).toBe(40);
  expect((await find({ tags: 'nonsense' })).length).toBe(20);
  expect((await find({ tags: [null, { tag_name: '火星车' }] })).length).toBe(20);
});

it('finds the well-known verses by author and title, typed without a space', async () => {
  const find = async (keyword: string) => (await askAs(running)(api.sentences, { keyword })).sentences;
  const known = running.service.db
    .prepare("SELECT DISTINCT author, source FROM sentences WHERE renown = 2 AND isVerse AND author <> ''")
    .all() as { author: string; source: string }[];
  expect(known.length).toBeGreaterThan(400);
  const isMissing = async ({ author, source }: (typeof known)[number]) =>
    !(await find(author + source)).some((each: any) => each.author === author && each.source === source);
  const missing = await Promise.all(known.map(isMissing));
  expect(known.filter((_, index) => missing[index])).toEqual([]);
  // Sentences with the words as typed come first.
  expect((await find('花落花开'))[0].content).toContain('花落花开');
});

it.each([
  ['中秋节', '中秋', true],
  ['中秋節', '中秋', true],
  ['情节', '情', false],
])('a search for %s finds what contains %s: %s', async (keyword, short, isFound) => {
  const ask = askAs(running);
  const { sentences } = await ask(api.sentences, { keyword });
  expect(sentences.some(({ content }: any) => content.includes(short) && !content.includes('节'))).toBe(isFound);
});

it('each user has their own favourite sentences', async () => {
  const [one, other] = [signInAs(running, 2), signInAs(running, 3)];
  const [{ id }] = (await one.ask(api.sentences, { keyword: '静夜思' })).sentences;
  await one.ask(api.addFavoriteSentence, { word_id: id });
  await one.ask(api.addFavoriteSentence, { word_id: id });
  expect((await one.ask(api.favoriteSentences)).sentences).toMatchObject([{ id, isFavorite: true }]);
  expect((await one.ask(api.favoriteSentences, { keyword: '黄鹤楼' })).sentences).toEqual([]);
  expect((await other.ask(api.favoriteSentences)).sentences).toEqual([]);
  expect((await other.ask(api.sentences, { keyword: '静夜思' })).sentences[0].isFavorite).toBe(false);
  await one.ask(api.removeFavoriteSentence, { word_id: id });
  expect((await one.ask(api.favoriteSentences)).sentences).toEqual([]);
  await expect(one.ask(api.addFavoriteSentence, { word_id: 10 ** 9 })).rejects.toThrow('没有找到该句子');
  await expect(askAs(running)(api.addFavoriteSentence, { word_id: id })).rejects.toThrow('请先登录');
});

it("corrects a sentence without changing its id, so that it stays among the users' favourites", async () => {
  const { ask } = signInAs(running, 2);
  const { db } = running.service;
  const [{ id, content }] = (await ask(api.sentences, { keyword: '轻舟已过万重山' })).sentences;
  await ask(api.addFavoriteSentence, { word_id: id });
  db.prepare('UPDATE sentences SET content = ? WHERE id = ?').run('两岸猿声啼不尽，\n轻舟已过万重山。', id);
  fillLibrary(running.service);
  expect((await ask(api.favoriteSentences)).sentences).toMatchObject([{ id, content }]);
  expect((await ask(api.sentences, { keyword: '啼不住' })).sentences).toMatchObject([{ id }]);
});

it('keeps a removed sentence for users who have it among their favourites', async () => {
  const { ask } = signInAs(running, 2);
  const { db } = running.service;
  const add = db.prepare(
    `INSERT INTO sentences (content, author, source, tags, renown, isVerse) VALUES (?, '', '', '', 2, 1)`,
  );
  const [kept, other] = ['坏了的一句。', '坏了的另一句。'].map((content) => Number(add.run(content).lastInsertRowid));
  await ask(api.addFavoriteSentence, { word_id: kept });
  fillLibrary(running.service);
  expect((await ask(api.favoriteSentences, { keyword: '坏了' })).sentences).toMatchObject([{ id: kept }]);
  expect((await ask(api.sentences, { keyword: '坏了' })).sentences).toEqual([]);
  expect(db.prepare('SELECT 1 FROM sentences WHERE id = ?').get(other)).toBeUndefined();
});

it('lets users write their own sentences, which nobody else can see or change', async () => {
  const [one, other] = [signInAs(running, 2), signInAs(running, 3)];
  const words = { content: ' 今天的云很好看 ', source: '', sendId: 'once' };
  await one.ask(api.users.createWords, words);
  await one.ask(api.users.createWords, words);
  const list = async () => (await one.ask(api.users.words)).sentences;
  const [{ id, ...own }, ...more] = await list();
  expect(own).toEqual({ content: '今天的云很好看', source: '', create_at: expect.any(Number) });
  expect(more).toEqual([]);

  await one.ask(api.users.editWords, { words_id: id, content: '今天的雨也好看', source: '我' });
  await expect(other.ask(api.users.editWords, { words_id: id, content: '乱写' })).rejects.toThrow();
  await expect(other.ask(api.users.deleteWords, { words_id: id })).rejects.toThrow();
  await expect(one.ask(api.users.createWords, { content: ' \n ' })).rejects.toThrow('请输入句子内容');
  expect(await list()).toMatchObject([{ content: '今天的雨也好看', source: '我' }]);
  expect((await other.ask(api.users.words)).sentences).toEqual([]);
  await one.ask(api.users.deleteWords, { words_id: id });
  expect(await list()).toEqual([]);
});

it.each([
  ['山一程，水一程，身向榆关那畔行，夜深千帐灯。', '山一程，水一程，\n身向榆关那畔行，\n夜深千帐灯。'],
  ['关关雎鸠，在河之洲。', '关关雎鸠，\n在河之洲。'],
  ['日日是好日。', '日日是好日。'],
])('splits %s into lines', (text, lines) => expect(inLines(text)).toBe(lines));
