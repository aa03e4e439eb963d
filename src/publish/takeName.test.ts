import { type KeptDraft, takeApart } from '@/templates/draftRecords';

const mockStored = new Map<string, string>();
/** The number of writes until the app is closed. */
let mockWritesLeft = Infinity;
const mockWrite = (change: () => void) =>
  mockWritesLeft-- > 0 ? Promise.resolve(change()) : new Promise<void>(() => undefined);

jest.mock('@/platform/keyValue', () => ({
  keyValue: {
    getItem: async (key: string) => mockStored.get(key) ?? null,
    setItem: (key: string, text: string) => mockWrite(() => mockStored.set(key, text)),
    removeItem: (key: string) => mockWrite(() => mockStored.delete(key)),
    getAllKeys: async () => [...mockStored.keys()],
  },
}));

async function startApp() {
  mockWritesLeft = Infinity;
  let app!: typeof import('./takeName') & typeof import('@/templates/drafts');
  let works!: typeof import('@/templates/comingWorks').comingWorks;
  await jest.isolateModulesAsync(async () => {
    app = { ...(await import('./takeName')), ...(await import('@/templates/drafts')) };
    works = (await import('@/templates/comingWorks')).comingWorks;
  });
  const publish = (draft: KeptDraft) => app.takeName(works.begin(takeApart(draft).work));
  const box = async () => (await app.Draft.query()).map(({ content }) => JSON.parse(content));
  return { ...app, works, publish, box };
}

const settled = () => new Promise((resolve) => setTimeout(resolve, 20));

const picture: KeptDraft = { version: 'v2', width: 3, height: 4, components: [], publicationId: 'first' };

test.each([0, 1, 2, 3])(
  'a picture becomes one work, and other drafts become others, if the app is closed after %i writes',
  async (writes) => {
    mockStored.clear();
    const app = await startApp();
    await app.putAside({ ...picture, width: 5 });
    await app.workingDraft.write(picture);
    const { keep } = await app.publish(picture);
    mockWritesLeft = writes;
    keep();
    await settled();

    const later = await startApp();
    const [published] = await later.workingDraft.readLeft();
    if (published) expect((await later.publish(published)).name).toBe('first');
    const [other] = await later.box();
    if (!published) expect((await later.publish(other)).name).not.toBe('first');
    expect(published === undefined).toBe(writes > 1);
  },
);

test('a picture that was saved during its publication stays one work if the response is lost, and stays in the draft box', async () => {
  mockStored.clear();
  const app = await startApp();
  await app.putAside(picture);
  await app.workingDraft.write(picture);
  const comingWork = app.works.begin(takeApart(picture).work);
  const { giveBack } = await app.takeName(comingWork);
  await app.saveInBox(comingWork, { ...picture, width: 5, ...app.works.get(comingWork) });
  await giveBack(true);

  const later = await startApp();
  const [unfinished] = await later.workingDraft.readLeft();
  await later.putAside(unfinished);
  const drafts = await later.box();
  expect(drafts.map((draft) => draft.width)).toEqual([3, 5]);
  expect((await later.publish(drafts[1])).name).toBe('first');
});

test('a picture that is saved several times during its publication has one more entry in the draft box', async () => {
  mockStored.clear();
  const { putAside, saveInBox, takeName, works, Draft } = await startApp();
  const widths = async () => (await Draft.query()).map(({ content }) => JSON.parse(content).width);
  const save = (comingWork: string, width: number) =>
    saveInBox(comingWork, { ...picture, width, ...works.get(comingWork) });
  const savedAt = await putAside(picture);
  const comingWork = works.begin({ publicationId: 'first', savedAt });
  await takeName(comingWork);
  await save(comingWork, 5);
  await save(comingWork, 6);
  expect(await widths()).toEqual([6, 3]);
  const [{ content, create_at }] = await Draft.query();
  await save(works.begin({ ...takeApart(JSON.parse(content) as KeptDraft).work, savedAt: create_at }), 7);
  expect(await widths()).toEqual([7, 3]);
});
