/*
 * Runs the working drafts and the draft box against two maps that stand for the key-value store
 * and the file system. Tests either save through the functions of `drafts`, or put JSON straight
 * into `mockStored` to imitate what an earlier start of the app left behind. They then compare
 * what is read back, or the contents of the maps. The modules stay loaded from one test to the
 * next, so state such as `isNew` and the works in `comingWorks` carries over; `findLater` loads
 * fresh modules to imitate a restart.
 */
import { files } from '@/platform/files';
import { keyValue } from '@/platform/keyValue';
import { toast } from '@/services/tools/feedback';

import { comingWorks } from './comingWorks';
import { decide, decideForAll, Draft, putAside, saveInBox, workingDraft } from './drafts';
import { isKept } from './keptPictures';

/**
 * Jest moves the `jest.mock` calls above the imports, and lets their factories refer to outer
 * variables whose names start with `mock`. The factories use both maps only inside functions,
 * because the maps don't exist yet when the imports run.
 */
const mockStored = new Map<string, string>();

/**
 * Maps each path to the content of its file. It isn't emptied before each test, so tests that
 * compare the whole content clear it first.
 */
const mockFiles = new Map<string, string>();

jest.mock('@/platform/files', () => ({
  files: {
    documentPath: 'file:///Containers/Data/Application/new/Documents',
    // Matches by prefix and returns the rest of each path, so files in deeper folders would be
    // listed, too.
    list: async (folder: string) =>
      [...mockFiles.keys()].flatMap((path) => (path.startsWith(`${folder}`) ? path.slice(folder.length) : [])),
    remove: async (path: string) => void mockFiles.delete(path),
    isLocal: (path: string) => /^(file:|\/)/.test(path),
    exists: async (path: string) => mockFiles.has(path),
    // Rejects if the source is missing, which is how a draft with a deleted photo meets a failing
    // copy.
    async copy(from: string, to: string) {
      if (!mockFiles.has(from)) throw new Error(`No such file: ${from}`);
      mockFiles.set(to, mockFiles.get(from)!);
    },
  },
}));
jest.mock('@/services/tools/feedback', () => ({ toast: jest.fn() }));
// Reading and writing are `jest.fn`, so that a test can make them reject, as locked or full
// storage would.
jest.mock('@/platform/keyValue', () => ({
  keyValue: {
    getItem: jest.fn(async (key: string) => mockStored.get(key) ?? null),
    setItem: jest.fn(async (key: string, text: string) => void mockStored.set(key, text)),
    removeItem: async (key: string) => void mockStored.delete(key),
    getAllKeys: async () => [...mockStored.keys()],
  },
}));

/**
 * The content has no publication id, so `save` finds no earlier entry of the same work, and these
 * entries don't replace each other.
 */
const entry = (create_at: number, subject = '') => new Draft({ create_at, subject, preview: '', content: '{}' });
const times = async () => (await Draft.query()).map(({ create_at }) => create_at);

// Empties the storage but doesn't reset mock implementations. A test that replaces one for more
// than a single call has to restore it.
beforeEach(() => mockStored.clear());

it('keeps the ten newest drafts, also if saved at the same time, and gives each a unique time', async () => {
  // Eleven saves start together with the times 0 to 10. They take turns, so none overwrites the
  // list of another, and the entry with time 0 drops out as the eleventh.
  await Promise.all(Array.from({ length: 11 }, (_, at) => entry(at).save()));
  expect(await times()).toEqual([10, 9, 8, 7, 6, 5, 4, 3, 2, 1]);

  // The time 10 is taken, so `freeTime` moves this entry to 11. Deleting 10 afterwards must leave
  // it in place, because the time is what identifies an entry.
  await entry(10, 'second').save();
  expect(await Draft.delete({ create_at: 10 })).toBe('delete OK');
  expect((await Draft.query())[0]).toEqual({ create_at: 11, subject: 'second', preview: '', content: '{}' });
});

it('keeps one draft per work, also after the work was published and the draft belongs to the next one', async () => {
  const save = (publicationId: string, subject: string, at: number) =>
    new Draft({ ...entry(at, subject), content: JSON.stringify({ version: 'v2', publicationId }) }).save();
  const subjects = async () => (await Draft.query()).map(({ subject }) => subject);
  await save('a', 'begun', 1);
  await save('b', 'other', 2);
  await save('a', 'changed', 3);
  expect(await subjects()).toEqual(['changed', 'other']);
  // Rewrites the id inside the stored content from `a` to `next`. Without this, the save below
  // would find no entry of its work and add a third one.
  await Draft.changeWork('a', { publicationId: 'next' });
  await save('next', 'changed again', 4);
  expect(await subjects()).toEqual(['changed again', 'other']);
});

it('replaces only the entry of the same picture, even if others have the same publication id', async () => {
  // No entry has the time 0, so the first save of each work replaces nothing. `saveInBox` then
  // notes the real time in `comingWorks`, by which the next save of that work finds its own entry.
  const open = () => comingWorks.begin({ publicationId: 'a', savedAt: 0 });
  const save = (comingWork: string, width: number) =>
    saveInBox(comingWork, { ...pictureOf('a', width), ...comingWorks.get(comingWork) });
  const widths = async () => (await Draft.query()).map(({ content }) => JSON.parse(content).width);
  const [one, other] = [open(), open()];
  await save(one, 1);
  await save(other, 2);
  await save(one, 3);
  expect(await widths()).toEqual([3, 2]);
  // The app was closed before the working draft of a saved picture was deleted.
  await putAside({ ...pictureOf('b', 4), savedAt: 0 });
  // `savedAt` is 0 again, so the time can't point to the first entry. `save` drops it because the
  // publication id and the whole content are equal; `putAside` leaves `savedAt` out of the
  // content.
  await putAside({ ...pictureOf('b', 4), savedAt: 0 });
  expect(await widths()).toEqual([4, 3, 2]);
});

it('adds the choices with which a work is sent to its entry in the draft box, which keeps its own', async () => {
  const comingWork = comingWorks.begin({ publicationId: 'a', choices: { title: '断桥' } });
  await saveInBox(comingWork, { ...pictureOf('a', 1), ...comingWorks.get(comingWork) });
  // There is no promise to wait for, but the change is queued before the query below, which
  // therefore sees it. The entry has a title, so 断桥 stays; it has no `isPublic`, so it receives
  // `false`.
  decideForAll(comingWork, { title: '孤山', isPublic: false });
  const [{ content }] = await Draft.query();
  expect(JSON.parse(content).choices).toEqual({ title: '断桥', isPublic: false });
});

it("doesn't keep an entry of the draft box private once its author has made the work public", async () => {
  const choices = { title: '断桥', isPublic: false, templateOption: 0 } as const;
  const comingWork = comingWorks.begin({ publicationId: 'a', choices });
  await saveInBox(comingWork, { ...pictureOf('a', 1), choices });
  // Changes the work and its working draft, but not the entry in the box, which still says
  // `isPublic: false`.
  decide(comingWork, { isPublic: true });
  // The work is public by now, so the entry's own `false` becomes `undefined`, which
  // `JSON.stringify` leaves out. `templateOption` is 0 in the work as well, so the entry keeps its
  // 0.
  decideForAll(comingWork, { templateOption: 0 });
  const [{ content }] = await Draft.query();
  expect(JSON.parse(content).choices).toEqual({ title: '断桥', templateOption: 0 });
});

it("doesn't overwrite the draft box if it can't be read", async () => {
  await entry(1).save();
  // Rejects every read until the implementation is replaced below. Saving and deleting must pass
  // the error on, since treating an unreadable box as empty would overwrite it, while `query`
  // answers with an empty list.
  jest.mocked(keyValue.getItem).mockRejectedValue(new Error('locked'));
  await expect(entry(2).save()).rejects.toThrow('locked');
  await expect(Draft.delete({ create_at: 1 })).rejects.toThrow('locked');
  expect(await Draft.query()).toEqual([]);
  jest.mocked(keyValue.getItem).mockImplementation(async (key) => mockStored.get(key) ?? null);
  expect(await times()).toEqual([1]);
});

it('finds the pictures of drafts after the documents folder has moved', async () => {
  const address = (folder: string) => `file:///Containers/Data/Application/${folder}/Documents/data/pictures/a.jpg`;
  const stored = {
    create_at: 1,
    subject: '',
    preview: address('old'),
    content: JSON.stringify({ uri: address('old') }),
  };
  // Written directly, because the entry must hold the absolute address of the old folder. The
  // mocked `documentPath` ends in `new/Documents`.
  mockStored.set('draft-box', JSON.stringify([stored]));
  expect(await Draft.query()).toEqual([
    { ...stored, preview: address('new'), content: JSON.stringify({ uri: address('new') }) },
  ]);
});

it("doesn't accept paths outside the pictures folder in another user's template", async () => {
  const names = ['../../shared.db', '..%2F..%2Fshared.db'];
  const content = JSON.stringify(names.map((name) => ({ uri: `https://a.test/data/pictures/${name}` })));
  mockStored.set('draft-box', JSON.stringify([{ create_at: 1, subject: '', preview: '', content }]));
  expect((await Draft.query())[0].content).toBe(content);
  const { documentPath } = jest.requireMock('@/platform/files').files;
  // Only the plain file name counts as a kept picture. A path that leaves the folder is refused,
  // also when its slashes are written as `%2F`.
  expect(['a.jpg', ...names].map((name) => isKept(`${documentPath}/data/pictures/${name}`))).toEqual([
    true,
    false,
    false,
  ]);
});

it('copies a photo only once if its draft is stored again after another draft was deleted', async () => {
  mockFiles.clear();
  mockFiles.set('file:///moon.jpg', 'moon');
  const draft = {
    version: 'v2' as const,
    publicationId: 'a',
    width: 3,
    height: 4,
    components: [],
    preview: 'file:///moon.jpg',
  };
  await workingDraft.write(draft);
  await workingDraft.remove('another');
  await workingDraft.write(draft);
  // One is the original and one the copy. A second copy for the same photo would make three.
  expect([...mockFiles.values()]).toEqual(['moon', 'moon']);
});

it('deletes pictures at the next start if an editor may have shown them when their draft was deleted', async () => {
  const [left, kept] = ['left', 'kept'].map((name) => `${files.documentPath}/data/pictures/${name}.jpg`);
  mockFiles.clear();
  mockFiles.set(left, 'left').set(kept, 'kept');
  mockStored.set('template-draft', JSON.stringify([{ version: 'v2', components: [], preview: kept }]));
  await workingDraft.readLeft();
  // `readLeft` doesn't wait for the deletion of unused pictures. The query takes its turn after
  // it, so the files are settled once it resolves.
  await Draft.query();
  expect([...mockFiles.values()]).toEqual(['kept']);
});

it('copies pictures from drafts of other versions once, and skips missing files', async () => {
  const app = 'file:///Containers/Data/Application';
  const photo = (uri: string) => ({ type: 'image', data: { uri } });
  const draft = {
    version: 'v2',
    components: [`${app}/old/Library/Caches/moon.jpg`, 'ph://snow', 'file:///gone.jpg', 'https://a.test/b.png'].map(
      photo,
    ),
  };
  const entry = { create_at: 1, subject: '', preview: 'ph://snow', content: JSON.stringify(draft) };
  mockFiles.set(`${app}/new/Library/Caches/moon.jpg`, 'moon').set('ph://snow', 'snow');
  mockStored.set('draft-box', JSON.stringify([entry]));
  mockStored.set('template-draft', JSON.stringify(draft));

  // Replaces each address by the content of its file, or leaves the address if there is no such
  // file, because the names of the copies aren't known here.
  const picturesOf = ({ components }: any) => components.map(({ data }: any) => mockFiles.get(data.uri) ?? data.uri);
  const expected = ['moon', 'snow', 'file:///gone.jpg', 'https://a.test/b.png'];
  expect((await workingDraft.read()).map(picturesOf)).toEqual([expected]);
  const [found] = await Draft.query();
  expect([mockFiles.get(found.preview), picturesOf(JSON.parse(found.content))]).toEqual(['snow', expected]);
  const copies = mockFiles.size;
  // The first query stored the new addresses, so the second one has nothing left to copy and the
  // number of files stays the same.
  expect(await Draft.query()).toEqual([found]);
  expect(mockFiles.size).toBe(copies);
});

const pictureOf = (publicationId: string, width = 3) => ({
  version: 'v2' as const,
  width,
  height: 4,
  components: [],
  publicationId,
});

/** Returns the drafts as the app finds them after a restart. */
async function findLater() {
  // The fresh copy of the module starts with `isNew` false; in the copy imported above, `readLeft`
  // returns an empty list after any `write`. Both copies use the same maps, which act as the
  // storage that outlives the restart.
  let later!: typeof workingDraft;
  await jest.isolateModulesAsync(async () => void ({ workingDraft: later } = await import('./drafts')));
  return later.readLeft();
}

it('offers unfinished pictures from before the restart, and none that were started since', async () => {
  // A single object instead of a list, which `readAt` accepts as well.
  mockStored.set('template-draft', JSON.stringify(pictureOf('stored alone')));
  await workingDraft.write(pictureOf('begun'));
  expect(await workingDraft.readLeft()).toEqual([]);
  expect(await findLater()).toEqual([pictureOf('begun'), pictureOf('stored alone')]);
});

it('gives a draft of an earlier version one id, by which it is found even if the id could not be stored', async () => {
  const { publicationId: _, ...old } = pictureOf('');
  const withoutId = JSON.stringify(old);
  const isFull = new DOMException('', 'QuotaExceededError');
  mockStored.set('template-draft', withoutId);
  jest.mocked(keyValue.setItem).mockRejectedValueOnce(isFull);
  const [found] = await findLater();
  expect(found).toEqual(pictureOf(expect.any(String) as never));
  expect(mockStored.get('template-draft')).toBe(withoutId);
  // The id is a hash of the draft's JSON, so the same stored text leads to the same id after each
  // start.
  expect(await findLater()).toEqual([found]);
  expect(JSON.parse(mockStored.get('template-draft')!)).toEqual([found]);

  const changed = { ...found, choices: { title: '雪' } };
  mockStored.set('template-draft', withoutId);
  // The stored draft has no id again. `changeWorking` derives it before it compares, so the
  // changed draft replaces the old one instead of joining it.
  await workingDraft.write(changed);
  expect(await findLater()).toEqual([changed]);
  mockStored.set('template-draft', withoutId);
  await workingDraft.remove(found.publicationId);
  expect(await findLater()).toEqual([]);
});

it('keeps the working draft of each of several open editors until its own work is finished', async () => {
  await workingDraft.write(pictureOf('below', 1));
  await workingDraft.write(pictureOf('above', 2));
  decide(comingWorks.begin({ publicationId: 'below' }), { title: '雪' });
  // `decide` doesn't return a promise. Its change is queued before this read, so it is stored when
  // the read resolves.
  await workingDraft.read();
  const below = { ...pictureOf('below', 1), choices: { title: '雪' } };
  expect(await findLater()).toEqual([pictureOf('above', 2), below]);
  // Writing moves a draft to the front, whereas the decision above changed it in its place.
  await workingDraft.write(below);
  expect(await findLater()).toEqual([below, pictureOf('above', 2)]);
  await workingDraft.remove('never changed');
  await workingDraft.remove('above');
  expect(await findLater()).toEqual([below]);
});

it('reports full storage only once until a change can be saved again', async () => {
  const fail = () => jest.mocked(keyValue.setItem).mockRejectedValueOnce(new DOMException('', 'QuotaExceededError'));
  // The first failure shows the message and the second is silent. The successful write resets
  // `isToldUnkept`, so the last failure shows it again, which makes two messages.
  const steps = [fail, fail, () => {}, fail];
  for (const step of steps) {
    step();
    await workingDraft.write(pictureOf('changed'));
  }
  expect(jest.mocked(toast).mock.calls).toEqual(Array(2).fill(['修改没有自动保存：存储空间不足，请清理后重试']));
});

it('shows drafts with their text and picture', async () => {
  const text = (words: string) => ({ type: 'art-text', data: { text: words } }) as never;
  const [shown, other] = [[], [text('--王维'), text('春')]].map((components) => ({
    version: 'v2' as const,
    width: 3,
    height: 4,
    components,
  }));
  // The texts come from `pages`, here an empty page and one with both texts. The line starting
  // with `--` moves behind the verse although it is stored first, and the user's photo takes
  // precedence over `catalogue.jpg`.
  await putAside({ ...shown, preview: 'catalogue.jpg', defaultImage: { uri: 'a.jpg' }, pages: [shown, other] });
  const components = { part2: { data: { text: { default: '月落乌啼', dataType: 'sentence-content' as const } } } };
  await putAside({
    template: { preview: 'catalogue.jpg', defaultImage: { uri: 'b.jpg' }, components },
    elements: [],
    predefinedElements: [],
  });
  // Without a title, the description becomes the subject, with its mention reduced to the name.
  await putAside({ version: 'album', choices: { description: '和@[Lan](id:42)看雪', pictures: [{ uri: 'c.jpg' }] } });
  expect(await Draft.query()).toMatchObject([
    { subject: '和@Lan看雪', preview: 'c.jpg' },
    { subject: '月落乌啼', preview: 'b.jpg' },
    { subject: '春\n--王维\n', preview: 'a.jpg' },
  ]);
});

it("accepts values of any type as the text and preview of another user's template", async () => {
  const words = [2024, ['春'], { 春: 1 }, true];
  for (const [at, word] of words.entries()) {
    // The text is recognised here by the field name `sentenceContent`; the test above relies on
    // `dataType` instead.
    const components = { verse: { data: { sentenceContent: { default: word } } } };
    const template = { preview: at, components } as object;
    await putAside({ template, elements: [], predefinedElements: [] });
  }
  const shown = (await Draft.query()).map(({ subject, preview }) => [subject, preview]);
  // Newest first. Numbers and booleans become text, while lists and objects give an empty string.
  // The first preview is 0, which `entryOf` treats as missing, hence the empty string beside 2024.
  expect(shown).toEqual([
    ['true', '3'],
    ['', '2'],
    ['', '1'],
    ['2024', ''],
  ]);

  // An entry as earlier versions of the app stored it.
  mockStored.set('draft-box', JSON.stringify([{ create_at: 1, subject: 7, preview: [], content: '{}' }]));
  // The constructor of `Draft` converts the values on reading, so old entries reach the draft box
  // as strings, too.
  expect(await Draft.query()).toEqual([{ create_at: 1, subject: '7', preview: '', content: '{}' }]);
});

it('finds the pictures of a draft with a very long text', async () => {
  const preview = 'file:///Containers/Data/Application/old/Documents/data/pictures/a.jpg';
  // The subject has a million characters, and `query` searches the JSON of the whole list for
  // pictures, so the search has to cope with one very long string.
  await new Draft({ ...entry(1, '花'.repeat(1_000_000)), preview }).save();
  expect((await Draft.query())[0].preview).toBe(
    'file:///Containers/Data/Application/new/Documents/data/pictures/a.jpg',
  );
});
