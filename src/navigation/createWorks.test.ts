/*
 * Tests the create menu by acting as the user: `choose` presses an option of the mocked sheet, and
 * the tests then call `onNext` from the pushed params, as the album picker would. The results show
 * in `picker.replace` and in `comingWorks`, which isn't mocked. That store and the id that
 * `createWorks` remembers outlive a single test, so a video chosen in one test can affect the
 * next.
 */
import { OptionSheet } from '@/kit/OptionSheet';
import { NavigationStack } from '@/services/navigation/NavigationStack';
import { Permissions } from '@/services/Permissions';
import { comingWorks } from '@/templates/comingWorks';

import { showCreateSheet } from './createWorks';

jest.mock('@/kit/OptionSheet', () => ({ OptionSheet: { show: jest.fn() } }));
jest.mock('@/services/Permissions', () => ({
  ...jest.requireActual('@/services/Permissions'),
  Permissions: { requestPhotos: jest.fn(async () => 'ok') },
}));
jest.mock('@/services/Tools', () => ({ Tools: { UMeng: { Event: jest.fn() } } }));
jest.mock('@/services/Images', () => ({ Images: { resolveAsset: (uri: string) => uri.replace('ph:', 'asset:') } }));

const push = jest.fn();
const picker = { replace: jest.fn() };

/** Chooses an option of the creation menu and returns the params of the picker that it opens. */
async function choose(subject: string) {
  showCreateSheet();
  const [options] = jest.mocked(OptionSheet.show).mock.lastCall!;
  options!.find((option) => option.subject === subject)!.onPress!();
  // The options wait 300 or 500 ms and then for the permission. The async variant also lets
  // promises settle, so the push has happened when this returns.
  await jest.advanceTimersByTimeAsync(1000);
  return push.mock.lastCall?.[1];
}

beforeEach(() => {
  jest.useFakeTimers();
  jest.clearAllMocks();
  NavigationStack.navigator = { push } as never;
  NavigationStack.justMoved.clear();
});
afterEach(() => jest.useRealTimers());

it.each([
  [['a'], { isBatch: false, image: 'a' }],
  [['a', 'b', 'c'], { isBatch: true, images: ['a', 'b', 'c'] }],
])('opens the editor with %j from the picker', async (images, params) => {
  const { onNext } = await choose('图片');
  expect(push).toHaveBeenLastCalledWith('imagePickerNft', expect.objectContaining({ allowMax: 12, skipGifs: true }));
  onNext(images, picker);
  expect(picker.replace).toHaveBeenLastCalledWith('photoEditorIndex', params);
});

it('opens the publish screen with a video, and reuses the work if the response to its publication was lost', async () => {
  const { onNext } = await choose('视频');
  onNext([{ uri: 'ph:1', filename: '1.mov' }], picker);
  const [route, { startFromPublish, comingWork }] = picker.replace.mock.lastCall!;
  expect([route, startFromPublish]).toEqual(['worksPublish', true]);
  expect(comingWorks.get(comingWork).choices).toEqual({ video: { uri: 'asset:1', filename: '1.mov' } });
  comingWorks.change(comingWork, { isUnanswered: true });
  // The order matters. 'ph:1' matches the unanswered work and gets its id back. The first 'ph:2'
  // is a different video and begins a new work. Nobody marked that one as unanswered, so the
  // second 'ph:2' begins another: three different ids in all.
  const [again, other, otherAgain] = ['ph:1', 'ph:2', 'ph:2'].map((uri) => {
    onNext([{ uri, filename: '1.mov' }], picker);
    return picker.replace.mock.lastCall![1].comingWork;
  });
  expect(again).toBe(comingWork);
  expect(new Set([comingWork, other, otherAgain]).size).toBe(3);
});

it('offers the text of a video for the next one, but not while the first is being published, nor to another user', async () => {
  const { onNext } = await choose('视频');
  const textOfNext = () => {
    onNext([{ uri: 'ph:3', filename: '3.mov' }], picker);
    const { comingWork } = picker.replace.mock.lastCall![1];
    return { comingWork, description: comingWorks.get(comingWork).choices.description };
  };
  // Each call of `textOfNext` chooses a video again, so this puts the text on a newly begun work.
  const write = () => comingWorks.change(textOfNext().comingWork, { choices: { description: '听雨' } });
  write();
  const next = textOfNext();
  expect(next.description).toBe('听雨');
  comingWorks.takeName(comingWorks.get(next.comingWork));
  expect(textOfNext().description).toBeUndefined();
  // The work begun during the publication has no text. Writing one again ensures that only the
  // logout can explain why it is missing below.
  write();
  EventEmitter.emit('user-logout');
  expect(textOfNext().description).toBeUndefined();
});

it('opens no picker when access to the album is denied', async () => {
  // Rejects a single request. `isAllowed` is the real function here, so the test covers how it
  // treats the rejection.
  jest.mocked(Permissions.requestPhotos).mockRejectedValueOnce('error');
  await choose('图片');
  expect(push).not.toHaveBeenCalled();
});
