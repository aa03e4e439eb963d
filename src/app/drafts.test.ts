/*
 * Tests how left-over drafts are offered at the start and what each answer does with them.
 * `checkDraft` reads the drafts from a stubbed store and passes its buttons to a mocked alert. The
 * tests then press a button by its label and look at the calls to `putAside`, `remove`, `push` and
 * the toast. `restoreDraft` is also called directly, to check the route and parameters for each
 * kind of draft.
 */
import { Alert } from 'react-native';

import { alerts } from '@/platform/alerts';
import { NavigationStack } from '@/services/navigation/NavigationStack';
import { Tools } from '@/services/Tools';

import { checkDraft, draftStore, restoreDraft } from './drafts';

jest.mock('@/platform/alerts', () => ({ alerts: { show: jest.fn() } }));
jest.mock('@/services/Tools', () => ({ Tools: { toast: jest.fn() } }));

const readLeft = jest.fn();
const remove = jest.fn();
const putAside = jest.fn();

const template = { html: '', defaultImage: { uri: 'quillet/a.jpg', width: 3, height: 4 } };
const toasts = () => jest.mocked(Tools.toast).mock.calls.map(([text]) => text);
const push = jest.fn();

/**
 * Presses a button of the latest question. The handlers start asynchronous work that they don't
 * return to the alert, so the wait for `setImmediate` lets the resolved promises finish before the
 * test checks the results.
 */
async function choose(button: string) {
  const [, , buttons] = jest.mocked(alerts.show).mock.lastCall!;
  buttons!.find(({ text }) => text === button)!.onPress!();
  await new Promise(setImmediate);
}

beforeEach(() => {
  jest.clearAllMocks();
  draftStore.load = async () => ({ workingDraft: { readLeft, remove }, putAside }) as never;
  // `clearAllMocks` forgets calls but keeps implementations, so the default draft is set again
  // here. Otherwise the answer of an earlier test would remain.
  readLeft.mockResolvedValue([{ template, elements: [], predefinedElements: [] }]);
  NavigationStack.justMoved.clear();
  NavigationStack.navigator = { push } as never;
});

it('shows no question without a working draft, or when the drafts module fails to load', async () => {
  readLeft.mockResolvedValue([]);
  await checkDraft();
  // A failed import is turned into a null store, so `checkDraft` returns quietly instead of
  // rejecting.
  draftStore.load = async () => Promise.reject(new Error('Network Error'));
  await checkDraft();
  expect(alerts.show).not.toHaveBeenCalled();
});

it('moves the draft to the draft box, and removes the working draft only after that succeeded', async () => {
  await checkDraft();
  await choose('先暂存');
  expect(putAside).toHaveBeenCalledWith({ template, elements: [], predefinedElements: [] });
  expect(remove).toHaveBeenCalledTimes(1);
  expect(toasts()).toContain('已保存至“我的”->“草稿箱”');

  jest.clearAllMocks();
  // The rejection skips `remove` inside `file`, so the working draft is still there for another
  // attempt.
  putAside.mockRejectedValueOnce(new Error('The disk is full'));
  await checkDraft();
  await choose('先暂存');
  expect(remove).not.toHaveBeenCalled();
  expect(toasts()).not.toContain('已保存至“我的”->“草稿箱”');
});

it('keeps the publication id of a draft, also in the draft box', async () => {
  const draft = { version: 'v2' as const, width: 3, height: 4, components: [] };
  readLeft.mockResolvedValue([{ ...draft, publicationId: 'a' }]);
  await checkDraft();
  await choose('恢复草稿箱内容');
  expect(push).toHaveBeenLastCalledWith('photoEditorIndex', { template: draft, publicationId: 'a' });
  // Presses a button of the same question again, since `checkDraft` ran only once. Restoring shows
  // no toast, so the list below holds just the one for saving.
  await choose('先暂存');
  expect(putAside).toHaveBeenCalledWith({ ...draft, publicationId: 'a' });
  expect(toasts()).toEqual(['已保存至“我的”->“草稿箱”']);
});

it('moves the drafts of covered editors to the draft box, and offers to restore the draft of the editor on top', async () => {
  // The editor on top comes first in the list. The other two are reversed before they are moved,
  // so `back` is stored before `middle`, and `front` is left for the question.
  const [front, middle, back] = ['front', 'middle', 'back'].map((publicationId) => ({
    version: 'album',
    publicationId,
  }));
  readLeft.mockResolvedValue([front, middle, back]);
  await checkDraft();
  expect(putAside.mock.calls).toEqual([[back], [middle]]);
  expect(remove.mock.calls).toEqual([['back'], ['middle']]);
  await choose('丢弃草稿箱内容');
  expect(remove).toHaveBeenLastCalledWith('front');
});

it('asks again if the user discards the draft before the question can have been read', async () => {
  jest.useFakeTimers();
  const native = jest.spyOn(Alert, 'alert').mockImplementation(() => undefined);
  // Uses the real `show` for one question, because the protection against hasty taps is in there
  // and not in `checkDraft`. `discard` looks up the latest native alert each time, so after the
  // repeat it presses the button of the second question.
  jest.mocked(alerts.show).mockImplementationOnce(jest.requireActual('@/platform/alerts').alerts.show);
  const discard = () => native.mock.lastCall![2]!.find(({ text }) => text === '丢弃草稿箱内容')!.onPress!();
  await checkDraft();
  // A tap after 250 ms changes nothing and shows the question a second time. The next tap comes
  // 600 ms after that repeat and is accepted.
  jest.advanceTimersByTime(250);
  discard();
  expect([remove, putAside].flatMap(({ mock }) => mock.calls)).toEqual([]);
  expect(native).toHaveBeenCalledTimes(2);
  jest.advanceTimersByTime(600);
  discard();
  expect(remove).toHaveBeenCalledTimes(1);
  expect(native).toHaveBeenCalledTimes(2);
  jest.useRealTimers();
});

it('opens each kind of draft in the editor that created it', () => {
  restoreDraft({ version: 'v2', width: 3, height: 4, components: [] });
  expect(push).toHaveBeenLastCalledWith('photoEditorIndex', {
    template: expect.objectContaining({ version: 'v2' }),
    publicationId: expect.any(String),
  });

  NavigationStack.justMoved.clear();
  restoreDraft({ template, elements: [], predefinedElements: [] });
  expect(push).toHaveBeenLastCalledWith(
    'photoWorking',
    expect.objectContaining({ template, publicationId: expect.any(String) }),
  );

  NavigationStack.justMoved.clear();
  const choices = { title: '雪' };
  // Without a video the route is `worksPublishImages`, and the stored publication id is kept
  // instead of a new one.
  restoreDraft({ version: 'album', publicationId: 'a', choices });
  expect(push).toHaveBeenLastCalledWith('worksPublishImages', { startFromPublish: true, publicationId: 'a', choices });

  NavigationStack.justMoved.clear();
  // An object of type `works-photo` among the pictures is passed on as `image`, and it replaces
  // the `startFromPublish` flag.
  const image = { uri: 'composed.jpg', type: 'works-photo' };
  restoreDraft({ version: 'album', choices: { pictures: [image] } });
  expect(push.mock.lastCall[1]).toMatchObject({ hasWorksPhoto: true, image });

  restoreDraft(null);
  expect(toasts()).toEqual(['抱歉，草稿箱数据错误，无法恢复']);
});
