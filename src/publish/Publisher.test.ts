/*
 * Runs the Publisher against a fake upload, a fake service and a fake album, and checks what is
 * sent, what is kept and what the author is told. Much of it concerns publication ids: an attempt
 * whose response was lost must be repeated under the same id, and a new work needs a new one. The
 * records of coming works and the drafts are the real modules, so state in them outlives a single
 * test, and tests that depend on it choose their own ids. The setup before each test replaces the
 * globals that the publisher uses.
 */
import { album } from '@/platform/album';
import { alerts } from '@/platform/alerts';
import { appState } from '@/platform/appState';
import { deployment } from '@/platform/deployment';
import { HttpError } from '@/platform/failures';
import { GarbledAnswer } from '@/services/openReply';
import { toastStore } from '@/services/toasts';
import { comingWorks } from '@/templates/comingWorks';
import { type KeptDraft, type PublishChoices, type PublishItem, takeApart } from '@/templates/draftRecords';
import { Draft, putAside, workingDraft } from '@/templates/drafts';

import { firstChoices } from './choices';
import { type FinishedPicture, Publisher } from './Publisher';

// Jest hoists these mocks above the imports, so the publisher already gets the fake modules when
// it is loaded.
jest.mock('@/platform/album', () => ({ album: { save: jest.fn() } }));
jest.mock('@/platform/videoStill', () => ({
  videoStill: async () => ({ uri: 'file:///still.jpg', width: 3, height: 4 }),
}));

const image: PublishItem = {
  type: 'works-photo',
  uri: 'file:///made.jpg',
  template: { version: 'v2', width: 3, height: 4, components: [] },
};
const upload = jest.fn();
const request = jest.fn();
const works = { id: 7, images: [] };

// Restoring comes first, because it would otherwise undo the spies set up below. By default
// everything succeeds: the upload returns one address per item, made from its uri, and the service
// knows publication ids. Removing the working draft is only recorded and has no effect.
beforeEach(() => {
  jest.restoreAllMocks();
  jest
    .mocked(album.save)
    .mockReset()
    .mockResolvedValue({} as never);
  upload
    .mockReset()
    .mockImplementation(async ({ items }) => items.map(({ uri }: PublishItem) => `http://a.test/${uri}`));
  request.mockReset().mockResolvedValue({ worksId: 7, works });
  globalThis.uploadMultiple = upload;
  globalThis.post = request;
  globalThis.User = { knowsPublications: true } as never;
  jest.spyOn(workingDraft, 'remove').mockResolvedValue();
});

/**
 * Each call begins another coming work, though always with the publication id 'own'. A test that
 * needs several attempts at one work has to keep the publisher.
 */
const publisherOf = (finished?: FinishedPicture) =>
  new Publisher({ hasWorksPhoto: true, image, ...finished }, comingWorks.begin({ publicationId: 'own' }));

/**
 * Starts from the first choices, so a test names only those that matter to it.
 */
const publish = (publisher: Publisher, changed: Partial<PublishChoices> = {}, enableNFT = false) =>
  publisher.publish({ items: [image], choices: { ...firstChoices({}), ...changed }, enableNFT });

/** Presses the button with this label in every alert from now on. */
const press = (wanted?: string) =>
  jest.spyOn(alerts, 'show').mockImplementation((_title, _text, buttons) => {
    // Throws if there is no button with this label or if it has no handler. With undefined no
    // labelled button matches, so an alert that nobody expected makes the attempt fail.
    buttons!.find(({ text }) => text === wanted)!.onPress!();
  });

/**
 * Is undefined as long as there has been no toast.
 */
const lastToast = () => toastStore.current().at(-1)?.content;

test('keeps the working draft after failures, and uses the same publication id for the next attempt', async () => {
  const publisher = publisherOf();
  upload.mockRejectedValueOnce(new Error('文件上传出错了，请重试'));
  await expect(publish(publisher)).rejects.toMatchObject({ title: '文件上传出错了，请重试' });
  request.mockRejectedValueOnce(new Error('Network Error'));
  await expect(publish(publisher)).rejects.toThrow('Network Error');
  expect(workingDraft.remove).not.toHaveBeenCalled();

  await expect(publish(publisher)).resolves.toEqual({ published: { worksId: 7, works }, saveOption: 1 });
  expect(jest.mocked(workingDraft.remove).mock.calls).toEqual([['own']]);
  await publish(publisher);
  // Four attempts make only three requests, because the first one failed during the upload. The
  // second attempt got no answer, so the third repeats its id and is marked as unanswered. After
  // that success, the fourth is a new work with an id of its own.
  const [lost, sent, next] = request.mock.calls.map(([{ data }]) => data.publicationId);
  expect([sent === lost, next === lost]).toEqual([true, false]);
  expect(request.mock.calls.map(([{ data }]) => data.isUnanswered)).toEqual([false, true, false]);
  // In spite of several attempts, the picture was saved to the album only once.
  expect(album.save).toHaveBeenCalledTimes(1);
});

describe('a draft that is open several times', () => {
  /** The titles of the works that have reached the service, by publication id. */
  const arrived = new Map<string, string>();
  const lost = new HttpError('no answer', 'TIMEOUT');
  // Counted up before each test, so that what is remembered about an id in one test can't affect
  // the next.
  let draft = 0;

  // Each call stands for one more copy of the same draft: a separate coming work that begins with
  // the same publication id. The returned function resolves with a failure instead of rejecting,
  // so a test can go on after a lost response.
  const open = () => {
    const comingWork = comingWorks.begin({ publicationId: `draft ${draft}` });
    const publisher = new Publisher({ hasWorksPhoto: true, image }, comingWork);
    return (title: string) => publish(publisher, { title }).catch((failure) => failure);
  };
  /** The next work reaches the service, but the response arrives only when the returned function is called. */
  const holdAnswer = () => {
    let answer!: (failure?: unknown) => void;
    request.mockImplementationOnce(async ({ data }) => {
      arrived.set(data.publicationId, data.title);
      const failure = await new Promise((resolve) => (answer = resolve));
      if (failure) throw failure;
      return { worksId: 7, works };
    });
    // Reads answer only when called, because it isn't assigned until the request has been made.
    // Tests therefore let the sending get that far first. Without a failure, the work counts as
    // published.
    return async (failure?: unknown) => answer(failure);
  };

  beforeEach(() => {
    arrived.clear();
    draft++;
    request.mockImplementation(async ({ data }) => {
      arrived.set(data.publicationId, data.title);
      return { worksId: 7, works };
    });
  });
  // A Map keeps the place of a key that is set again. A repetition under the same id thus changes
  // a title where it stands, and a new id adds one at the end.
  const titles = () => [...arrived.values()];

  // The third copy is opened after the id has been used successfully, and it still has to become a
  // work of its own.
  test('becomes two works when both are published', async () => {
    const [first, second] = [open(), open()];
    await first('one');
    await second('two');
    await open()('three');
    expect(titles()).toEqual(['one', 'two', 'three']);
  });

  test.each([
    ['two works when the second is published before the first response', undefined, ['one', 'two']],
    [
      'two works when the first response is lost, and another attempt replaces the first work',
      lost,
      ['one again', 'two'],
    ],
  ])('becomes %s', async (_, failure, expected) => {
    const [first, below] = [open(), open()];
    const answer = holdAnswer();
    const sending = first('one');
    // Lets the pending promises run until the request is waiting for its answer.
    await new Promise(setImmediate);
    // Opened while the first work is still on its way, unlike below, which was opened before
    // anything was sent. It must not take over the id that is in use.
    const above = open();
    await above('two');
    await answer(failure);
    await sending;
    // The repetition uses the id of the lost work, so 'one again' takes the place of 'one' in
    // front of 'two'.
    if (failure) await below('one again');
    expect(titles()).toEqual(expected);
  });

  test('becomes one work when the first response was lost, whichever copy is published again', async () => {
    const [first, below] = [open(), open()];
    const answer = holdAnswer();
    const sending = first('one');
    await new Promise(setImmediate);
    const above = open();
    await answer(lost);
    await sending;
    // This copy was opened before the loss was known, yet it takes over the unanswered id and
    // replaces 'one'. That settles the id, so the copy published after it becomes a second work.
    await above('two');
    expect(titles()).toEqual(['two']);
    await below('three');
    expect(titles()).toEqual(['two', 'three']);
  });

  test('keeps its publication id in the draft box, even if it was saved there before the first attempt failed', async () => {
    const comingWork = comingWorks.begin({ publicationId: `draft ${draft}`, defaultTags: '', savedAt: 0 });
    // The working draft has to exist beforehand, since it is read again at the end as it would be
    // after a restart.
    await workingDraft.write({ ...image.template!, ...comingWorks.get(comingWork) });
    const publisher = new Publisher({ hasWorksPhoto: true, image }, comingWork);
    const answer = holdAnswer();
    const sending = publish(publisher).catch(() => undefined);
    await new Promise(setImmediate);
    // Saved while the request is still open, so at this moment nobody knows that the response will
    // be lost. The mark has to reach the copy in the box afterwards.
    await publisher.saveDraft();
    await answer(lost);
    await sending;
    const works = async () => (await Draft.query()).map(({ content }) => takeApart(JSON.parse(content)).work);
    const box = await works();
    expect(box[0]).toMatchObject({ publicationId: `draft ${draft}`, isUnanswered: true });
    // After a restart, the app offers the working draft, and the user saves it in the draft box again.
    await putAside((await workingDraft.read())[0]);
    // Equal lists mean that the draft was recognised by its id: there is no second entry, and the
    // mark isn't lost.
    expect(await works()).toEqual(box);
  });
});

test('keeps choices for the next work that are made while a work is being published', async () => {
  const comingWork = comingWorks.begin({ choices: { title: '初稿' } });
  const publisher = new Publisher({ hasWorksPhoto: true, image }, comingWork);
  const writeNext = async () => {
    // Runs inside the request, like an author who starts on the next work before the answer to
    // this one has arrived.
    comingWorks.change(comingWork, { choices: { title: '下一件' } });
    return { worksId: 7, works };
  };
  // The order matters. The first round leaves the title '下一件' behind, and the second, in which
  // nothing is changed meanwhile, has to clear it.
  for (const answer of [writeNext, async () => ({ worksId: 8, works })]) {
    request.mockImplementationOnce(answer);
    await publish(publisher);
    expect(comingWorks.get(comingWork).choices.title).toBe(answer === writeNext ? '下一件' : undefined);
  }
});

test('publishes a work even if it can’t be saved to the album, and reports that', async () => {
  jest.mocked(album.save).mockRejectedValue(new Error('denied'));
  // The outcome carries saveOption 0 instead of the chosen one, so the caller can tell that
  // nothing reached the album.
  await expect(publish(publisherOf())).resolves.toMatchObject({ saveOption: 0 });
  expect(lastToast()).toBe('保存图片到相册失败了，请在系统设置里允许Quillet访问相册');
});

test('doesn’t upload a picture that is only saved, and keeps its draft if saving fails', async () => {
  jest.mocked(album.save).mockRejectedValueOnce(new DOMException('', 'QuotaExceededError'));
  // A failure to save is told by a toast and ends without an outcome, not with a rejection. The
  // draft is then the only copy of the work that is left, so it must stay.
  await expect(publish(publisherOf(), { saveOption: 2 })).resolves.toBeUndefined();
  expect(lastToast()).toBe('存储空间不足，请清理后重试');
  expect(workingDraft.remove).not.toHaveBeenCalled();
  await expect(publish(publisherOf(), { saveOption: 2 })).resolves.toEqual({ saveOption: 2 });
  expect(workingDraft.remove).toHaveBeenCalledTimes(1);
  expect([upload, request].map(({ mock }) => mock.calls.length)).toEqual([0, 0]);
});

// With saveOption 2 alone nothing would be uploaded. Here enableNFT overrules it: the picture goes
// to the service, and the album isn't used.
test('always uploads pictures whose origin is recorded', async () => {
  await publish(publisherOf(), { saveOption: 2 }, true);
  expect(request.mock.lastCall[0].data).toMatchObject({
    enableNFT: true,
    imageFiles: ['http://a.test/file:///made.jpg'],
  });
  expect(album.save).not.toHaveBeenCalled();
});

test('uploads the template of a picture with the pictures in it, if other users may reuse it', async () => {
  const photo = {
    id: 'image',
    type: 'image' as const,
    data: { uri: 'file:///own.jpg' },
    style: { width: 3, height: 4 },
    viewbox: { width: 3, height: 4 },
  };
  const item = { ...image, template: { version: 'v2' as const, width: 3, height: 4, components: [photo] } };
  const send = async (templateOption: 0 | 1) => {
    const choices = { ...firstChoices({}), templateOption };
    await publisherOf().publish({ items: [item], choices, enableNFT: false });
    return request.mock.lastCall[0].data;
  };
  expect(await send(0)).toMatchObject({ templates: null, templateImages: null });
  // The template must not refer to a file on the author's device. The uri of the photo is replaced
  // by 'image0', and the uploaded picture is listed in templateImages. With templateOption 0, both
  // fields are null.
  expect(await send(1)).toMatchObject({
    templates: [{ imageIdx: 0, template: { components: [{ data: { uri: 'image0' } }] } }],
    templateImages: ['http://a.test/file:///own.jpg'],
  });
});

test('uploads a preview picture with a video only for servers that can’t create one', async () => {
  const video = { uri: 'file:///rain.mp4', width: 3, height: 4 };
  const send = async () => {
    await publisherOf().publish({ items: [], video, choices: firstChoices({}), enableNFT: false });
    const { imageFiles, videoStill } = request.mock.lastCall[0].data;
    return { imageFiles, videoStill };
  };
  expect(await send()).toEqual({ imageFiles: ['http://a.test/file:///rain.mp4'], videoStill: undefined });
  // Answers 'true' to whatever setting is asked for, which switches the publisher to sending its
  // own still. The video itself is sent the same way in both cases.
  jest.spyOn(deployment, 'get').mockReturnValue('true');
  expect(await send()).toEqual({
    imageFiles: ['http://a.test/file:///rain.mp4'],
    videoStill: 'http://a.test/file:///still.jpg',
  });
});

test.each([
  ['is published again automatically if the server supports publication ids', true, undefined, 2],
  ['is published again if the author confirms it', undefined, '再次发布', 2],
  ['isn’t published again if the author declines', undefined, '取消', 1],
])('a work whose response was lost in the background %s', async (_, known, pressed, times) => {
  jest.useFakeTimers();
  globalThis.User = { knowsPublications: known } as never;
  const ask = press(pressed);
  // Only the first look at the app state finds it in the background. The later ones find it
  // active, as if the author had come back.
  jest.spyOn(appState, 'current').mockReturnValueOnce('background').mockReturnValue('active');
  request.mockRejectedValueOnce(new HttpError('cut off', 'NETWORK'));
  const outcome = publish(publisherOf()).catch(() => 'failed');
  // Moves the fake clock while the outcome is still pending. Waiting for the outcome first could
  // take forever, because no timer fires by itself here.
  await jest.advanceTimersByTimeAsync(2000);
  expect(await outcome).toEqual(times === 2 ? expect.objectContaining({ saveOption: 1 }) : 'failed');
  expect([request.mock.calls.length, ask.mock.calls.length]).toEqual([times, pressed ? 1 : 0]);
  // With two requests the last one is the repetition and carries the mark. If the author declines,
  // the last one is also the first, which had nothing unanswered before it.
  expect(request.mock.lastCall![0].data.isUnanswered).toBe(times === 2);
  jest.useRealTimers();
});

test('a work whose response was lost counts as unanswered, even if the service refuses the automatic repetition', async () => {
  jest.useFakeTimers();
  const comingWork = comingWorks.begin();
  const { publicationId } = comingWorks.get(comingWork);
  await workingDraft.write({ ...image.template!, ...comingWorks.get(comingWork) });
  jest.spyOn(appState, 'current').mockReturnValueOnce('background').mockReturnValue('active');
  // The connection breaks during the first request, and the service refuses the second, which is
  // sent without a question.
  request.mockRejectedValueOnce(new HttpError('cut off', 'NETWORK')).mockRejectedValueOnce({ result: 'fail' });
  const outcome = publish(new Publisher({ hasWorksPhoto: true, image }, comingWork)).catch((failure) => failure);
  await jest.advanceTimersByTimeAsync(2000);
  expect(await outcome).toEqual({ result: 'fail' });
  const [draft] = await workingDraft.read();
  // The refusal says nothing about the first request, which may have arrived. Both the record in
  // memory and the stored draft therefore keep the id and the mark.
  expect([comingWorks.get(comingWork), draft]).toMatchObject(Array(2).fill({ publicationId, isUnanswered: true }));
  jest.useRealTimers();
});

test.each([
  ['a timeout', new HttpError('no answer', 'TIMEOUT')],
  ['an HTML page from a proxy', new GarbledAnswer('<html>')],
])(
  'after %s, a work is published again only if the author confirms it, on servers without publication ids',
  async (_, lost) => {
    // Without knowsPublications, the publisher can't rely on the service to recognise a
    // repetition, so the author has to decide.
    globalThis.User = {} as never;
    const comingWork = comingWorks.begin({ publicationId: 'own' });
    const made = { ...image.template!, ...comingWorks.get(comingWork) };
    await workingDraft.write(made);
    await putAside(made);
    let drafts: KeptDraft[] = [];
    // Reads the drafts in the middle of the request, before the failure is known. They are what an
    // app that is closed at this moment would find after its restart.
    request.mockImplementationOnce(async () => {
      const box = (await Draft.query()).map(({ content }) => JSON.parse(content));
      drafts = [...(await workingDraft.read()), ...box];
      throw lost;
    });
    const open = (id: string) => new Publisher({ hasWorksPhoto: true, image }, id);
    await expect(publish(open(comingWork))).rejects.toBe(lost);
    press('取消');
    // The working draft comes first in the list, followed by those in the box. Both are begun
    // again as new coming works, as after a restart.
    const [restarted, boxed] = drafts.map((draft) => comingWorks.begin(takeApart(draft).work));
    // The live work and both restored ones have to ask. Declining ends without an outcome, and the
    // count below stays at the one request that was lost.
    for (const id of [comingWork, restarted, boxed]) await expect(publish(open(id))).resolves.toBeUndefined();
    expect(request).toHaveBeenCalledTimes(1);

    const ask = press('再次发布');
    // Spying on alerts.show again returns the same mock, which still holds the calls of the
    // declined questions.
    ask.mockClear();
    // If the service refuses this attempt, the earlier attempt may still have succeeded.
    const refusal = { result: 'fail' };
    request.mockRejectedValueOnce(refusal);
    await expect(publish(open(restarted))).rejects.toBe(refusal);
    for (let time = 0; time < 2; time++) await publish(open(restarted));
    // The refused attempt asks once, the next one asks again and succeeds, and the last is a new
    // work that needs no question: two questions. With the lost request at the beginning, that
    // makes four requests.
    expect([ask.mock.calls.length, request.mock.calls.length]).toEqual([2, 4]);
  },
);

test('sends the chosen options for privacy and sharing', async () => {
  await publish(publisherOf(), { isPublic: true, shareOption: 0 });
  await publish(publisherOf(), { isPublic: false, shareOption: 1 });
  // The two values run in opposite directions: shareOption 0 is sent as allowShare 1, and
  // shareOption 1 as 0.
  const sent = request.mock.calls.map(([{ data }]) => [data.isPublic, data.allowShare]);
  expect(sent).toEqual([
    [true, 1],
    [false, 0],
  ]);
});

test('publishes every work as private in the pro edition, also if the author leaves that edition during the upload', async () => {
  globalThis.isAppPro = true;
  // The edition changes in the middle of the upload. The work stays private only if the publisher
  // has settled this before the upload begins, not when it builds the request.
  upload.mockImplementationOnce(async () => {
    globalThis.isAppPro = false;
    return ['http://a.test/made.jpg'];
  });
  await publish(publisherOf(), { isPublic: true });
  expect(request.mock.lastCall[0].data.isPublic).toBe(false);
});

/**
 * Here the default image lies inside template, while a document of the photo editor has it at the
 * top. The preview has to be found in both.
 */
const markupDocument = { template: { defaultImage: { uri: 'file:///a.jpg' } }, elements: [], predefinedElements: [] };

test.each([
  ['photo', { ...image.template, defaultImage: { uri: 'file:///a.jpg' } }],
  ['markup', markupDocument],
])('saves a draft of the %s editor to the draft box, with its publication id', async (_editor, made) => {
  // The first save fails and the second succeeds. saveDraft answers the failure with false and a
  // toast instead of rejecting.
  const save = jest.spyOn(Draft.prototype, 'save').mockRejectedValueOnce(new Error('full')).mockResolvedValue(1);
  const publisher = publisherOf({ image: { ...image, template: made } as PublishItem });
  await expect(publisher.saveDraft()).resolves.toBe(false);
  expect(lastToast()).toBe('草稿没有保存成功，请重试');
  await expect(publisher.saveDraft()).resolves.toBe(true);
  // The contexts of the mock are the drafts on which save was called. The last one belongs to the
  // attempt that succeeded.
  const [kept] = save.mock.contexts.slice(-1) as Draft[];
  expect([kept.preview, JSON.parse(kept.content)]).toMatchObject([
    'file:///a.jpg',
    { ...made, publicationId: expect.any(String) },
  ]);
});
