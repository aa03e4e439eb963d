import { jsonStore } from '@/services/jsonStore';
import type { PublishItem } from '@/templates/draftRecords';

import { arranged, arrangement, firstChoices, typedTitle, withSaveOption } from './choices';
import { keepChoices, restoreChoices } from './keptChoices';
import { templateSheet } from './optionSheets';
import { chooseTag, tagHistory } from './tags';

test('restores the stored options, of which a form opened only to publish changes just the privacy', async () => {
  await expect(restoreChoices(false)).resolves.toEqual({});
  await keepChoices({ ...firstChoices({}), isPublic: false, saveOption: 2, templateOption: 3 }, false);
  await expect(restoreChoices(false)).resolves.toEqual({ isPublic: false, saveOption: 2, templateOption: 3 });
  await expect(restoreChoices(true)).resolves.toMatchObject({ saveOption: 0 });
  await keepChoices(firstChoices({}), true);
  await expect(restoreChoices(false)).resolves.toEqual({ isPublic: true, saveOption: 2, templateOption: 3 });
});

test.each([
  [2, 1, 0],
  [2, 3, 3],
  [1, 3, 0],
  [0, 2, 2],
] as const)(
  'with save option %d, template option %d becomes %d, and only valid options are offered',
  (saveOption, templateOption, kept) => {
    expect(withSaveOption(saveOption, templateOption)).toEqual({ saveOption, templateOption: kept });
    const [{ options }] = templateSheet({ ...firstChoices({}), saveOption }).options;
    expect(options.some(({ value }) => value === templateOption)).toBe(kept === templateOption);
  },
);

test('pictures keep their order when the editor replaces its files', () => {
  const picture = (uri: string) => ({ uri });
  const [one, two, album] = ['one', 'two', 'album'].map(picture);
  const kept = arrangement([two, album, one], [one, two]);
  const anew = ['first', 'second', 'third'].map(picture);
  const uris = (most: number, finished = anew) => arranged(finished, kept, most).map(({ uri }) => uri);
  expect(uris(12)).toEqual(['second', 'album', 'first', 'third']);
  expect(uris(4)).toEqual(uris(12));
  expect(uris(3)).toEqual(['second', 'first', 'third']);
  expect(uris(12, anew.slice(0, 1))).toEqual(['album', 'first']);
});

test('a removed page stays removed, unless no page of the editor would be left', () => {
  const [one, two, album] = ['one', 'two', 'album'].map((uri) => ({ uri }));
  const uris = (pictures: PublishItem[], finished: PublishItem[]) =>
    arranged(finished, arrangement(pictures, [one, two]), 12).map(({ uri }) => uri);
  expect(uris([album, two], [one, two])).toEqual(['album', 'two']);
  expect(uris([album, two], [one, two, { uri: 'new' }])).toEqual(['album', 'two', 'new']);
  expect(uris([album], [one, two])).toEqual(['album', 'one', 'two']);
});

const tooMany = { refusal: '最多可选择5个标签' };
const tooHot = { refusal: '最多可设置2个热门话题' };

test.each([
  [' #西湖,', ['雪'], ['雪', '西湖']],
  ['雪', ['雪'], ['雪']],
  ['#', ['雪'], ['雪']],
  ['热3', ['热1', '热2'], tooHot],
  ['雪', ['热1', '热2'], ['热1', '热2', '雪']],
  ['6', ['1', '2', '3', '4', '5'], tooMany],
])('adds the tag "%s" to %j', (tag, chosen, result) =>
  expect(chooseTag(tag, chosen, ['热1', '热2', '热3'])).toEqual(result),
);

test('stores the last ten tags, the newest first', async () => {
  const history = [...'cadefghijk'];
  await jsonStore.set('works-publish-history-tags', history);
  await tagHistory.add(['a', 'b']);
  await expect(tagHistory.read()).resolves.toEqual([...'abcdefghij']);
});

test('removes line breaks from a title', () => expect(typedTitle('断桥\n残雪\n')).toBe('断桥 残雪'));
